"""Sound as numpy arrays: mono is (samples,), stereo is (2, samples)."""

import numpy as np
from scipy import ndimage, signal

RATE = 44100
OCTAVES = 42.5 * 2.0 ** np.arange(9)      # their middles, in hertz


def seconds(count):
    return int(round(count * RATE))


def hertz(midi):
    return 440.0 * 2.0 ** ((midi - 69) / 12.0)


def decibels(gain):
    return 20 * np.log10(max(gain, 1e-9))


def gain(db):
    return 10.0 ** (db / 20.0)


def noise(length, seed=0):
    return np.random.default_rng(seed).uniform(-1, 1, length)


def lowpass(sound, cutoff, order=2):
    return signal.sosfilt(signal.butter(order, cutoff, "low", fs=RATE, output="sos"), sound)


def highpass(sound, cutoff, order=2):
    return signal.sosfilt(signal.butter(order, cutoff, "high", fs=RATE, output="sos"), sound)


def bandpass(sound, low, high, order=1):
    return signal.sosfilt(signal.butter(order, (low, high), "band", fs=RATE, output="sos"), sound)


def bell(sound, centre, db, width=1.0):
    """Peaking equaliser; `width` is its Q."""
    amount = 10 ** (db / 40)
    w = 2 * np.pi * centre / RATE
    alpha = np.sin(w) / (2 * width)
    b = np.array([1 + alpha * amount, -2 * np.cos(w), 1 - alpha * amount])
    a = np.array([1 + alpha / amount, -2 * np.cos(w), 1 - alpha / amount])
    return signal.lfilter(b / a[0], a / a[0], sound)


def pan(mono, position):
    """-1 is left, 1 is right, at constant power."""
    angle = (position + 1) * np.pi / 4
    return np.stack((mono * np.cos(angle), mono * np.sin(angle))) * np.sqrt(2) * 0.9


def add(target, sound, start, level=1.0):
    """Mixes a sound into a longer one; what reaches past its ends is cut off."""
    if start < 0:
        sound, start = sound[..., -start:], 0
    room = target.shape[-1] - start
    if room > 0:
        part = sound[..., :room]
        target[..., start:start + part.shape[-1]] += part * level


def fade_ends(sound, into=0.002, out=0.01):
    sound = sound.copy()
    n, m = min(seconds(into), sound.shape[-1]), min(seconds(out), sound.shape[-1])
    if n:
        sound[..., :n] *= np.linspace(0, 1, n)
    if m:
        sound[..., -m:] *= np.linspace(1, 0, m)
    return sound


def room(length, brightness=6000, early=0.012, seed=7):
    """Impulse response of a room: a short silence, then noise that dies away, its highs first."""
    samples = seconds(length)
    t = np.arange(samples) / RATE
    sides = []
    for side in (0, 1):
        raw = noise(samples, seed + side)
        dark = lowpass(raw, brightness / 4) * np.exp(-t * 6.9 / length)
        light = highpass(lowpass(raw, brightness), brightness / 4) * np.exp(-t * 13 / length)
        tail = dark * 1.6 + light
        tail[:seconds(early)] *= np.linspace(0, 1, seconds(early)) ** 2
        sides.append(tail)
    response = highpass(np.stack(sides), 180)
    return (response / np.sqrt((response ** 2).sum(axis=1, keepdims=True))).astype(np.float32)


def reverb(stereo, response):
    wet = signal.oaconvolve(stereo, response, axes=1)
    return wet[:, :stereo.shape[1]]


def echo(stereo, delay, feedback=0.35, repeats=4, cutoff=3500):
    """Repeats that grow darker and swap sides."""
    out = np.zeros_like(stereo)
    step = seconds(delay)
    copy = stereo
    for n in range(1, repeats + 1):
        copy = lowpass(copy[::-1], cutoff) * (1 if n == 1 else feedback)
        add(out, copy, step * n)
    return out


def wobble(stereo, rate=0.6, depth=0.0022):
    """Chorus: mixes in a copy whose delay swings, a little different on each side."""
    n = np.arange(stereo.shape[1])
    out = np.empty_like(stereo)
    for side in (0, 1):
        delay = (0.012 + depth * np.sin(2 * np.pi * rate * n / RATE + side * np.pi / 2)) * RATE
        out[side] = stereo[side] + 0.7 * np.interp(n - delay, n, stereo[side], left=0)
    return out * 0.7


def octaves(sound):
    """How a sound's energy is shared among octaves, in decibels."""
    frequencies, power = signal.welch(np.atleast_2d(sound).mean(axis=0), RATE, nperseg=8192)
    shares = [power[(frequencies > f / 1.41) & (frequencies < f * 1.41)].sum() for f in OCTAVES]
    return 10 * np.log10(np.array(shares) / sum(shares) + 1e-9)


def saturate(sound, drive):
    return np.tanh(sound * drive) / np.tanh(drive)


def chipped(sound, held, levels=24):
    """Few samples and few levels, as an old game's chip would play it; the edges are rounded as by a small speaker."""
    places = np.arange(sound.shape[-1]) // held * held
    coarse = np.round(sound[..., places] * levels) / levels
    return lowpass(coarse, 9000, 1)


def limiting(peak, ceiling, release=0.08):
    """The gain that keeps peaks below the ceiling; it looks ahead, so that nothing is clipped."""
    need = np.minimum(1, ceiling / np.maximum(peak, 1e-9))
    ahead = seconds(0.004)
    held = ndimage.minimum_filter1d(need, 2 * ahead + 1)
    recover = seconds(release)
    slow = ndimage.uniform_filter1d(ndimage.minimum_filter1d(held, recover), recover)
    smooth = ndimage.uniform_filter1d(np.minimum(slow, held), ahead)
    return np.minimum(smooth, 1)


def limit(stereo, ceiling):
    return np.clip(stereo * limiting(np.abs(stereo).max(axis=0), ceiling), -ceiling, ceiling)


def compress(stereo, threshold_db, ratio, attack=0.01, release=0.15):
    level = ndimage.uniform_filter1d((stereo ** 2).mean(axis=0), seconds(attack))
    level_db = 10 * np.log10(np.maximum(level, 1e-10))
    over = np.maximum(0, level_db - threshold_db) * (1 - 1 / ratio)
    return stereo * gain(-ndimage.uniform_filter1d(over, seconds(release)))


def as_heard(sound):
    """What is left of a sound for an ear, which hears basses less and the upper middle more (ITU-R BS.1770)."""
    shelf = ([1.53512485958697, -2.69169618940638, 1.19839281085285], [1, -1.69065929318241, 0.73248077421585])
    return signal.lfilter([1, -2, 1], [1, -1.99004745483398, 0.99007225036621], signal.lfilter(*shelf, sound))


def loudness(stereo):
    """Loudness as broadcasters measure it, pauses left out."""
    stereo = np.atleast_2d(stereo)
    power = (as_heard(stereo) ** 2).sum(axis=0) * (2 / len(stereo))
    block, hop = seconds(0.4), seconds(0.1)
    sums = np.concatenate(([0], np.cumsum(power)))
    starts = np.arange(0, max(1, len(power) - block), hop)
    blocks = (sums[np.minimum(starts + block, len(power))] - sums[starts]) / block
    level = -0.691 + 10 * np.log10(np.maximum(blocks, 1e-12))
    heard = blocks[level > -70]
    if not len(heard):
        return -70.0
    gate = -0.691 + 10 * np.log10(heard.mean()) - 10
    heard = blocks[level > max(gate, -70)]
    return -0.691 + 10 * np.log10(heard.mean())
