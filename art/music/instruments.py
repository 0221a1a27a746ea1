"""The band. Each instrument is a function (pitch as MIDI number, seconds, force 0 to 1) that returns one note."""

from functools import lru_cache

import numpy as np

import singers
from dsp import RATE, bandpass, bell, fade_ends, hertz, lowpass, noise, saturate, seconds

TABLE = 4096
BAND = {}           # name in the scores -> instrument
MIDDLE = {}         # and the pitch around which it plays, where its loudness is measured


def instrument(middle=70):
    """Puts an instrument into the band; the weeks' bands add their own in the same way."""
    def add(play):
        assert play.__name__ not in BAND, f"two instruments are called {play.__name__}"
        BAND[play.__name__], MIDDLE[play.__name__] = lru_cache(None)(play), middle
        return BAND[play.__name__]
    return add


def timeline(length):
    return np.arange(seconds(length)) / RATE


def wave_table(amplitudes):
    spectrum = np.zeros(TABLE // 2 + 1, complex)
    count = min(len(amplitudes), TABLE // 2)
    spectrum[1:count + 1] = -0.5j * TABLE * np.asarray(amplitudes[:count])
    return np.append(np.fft.irfft(spectrum), 0.0)


def play_table(table, frequency, samples, start=0.0):
    """`frequency` is a number or a curve with a value per sample."""
    steps = np.broadcast_to(np.asarray(frequency, float), samples) * (TABLE / RATE)
    position = (np.cumsum(steps) - steps + start * TABLE) % TABLE
    index = position.astype(int)
    table = table.copy()
    table[-1] = table[0]
    return table[index] + (table[index + 1] - table[index]) * (position - index)


def envelope(t, length, attack, release, sustain=1.0, decay=0.2):
    rise = np.minimum(1, t / max(attack, 1e-4))
    body = sustain + (1 - sustain) * np.exp(-np.maximum(0, t - attack) / decay)
    fall = np.clip((length + release - t) / max(release, 1e-4), 0, 1)
    return rise * body * fall ** 1.5


def partials_below(frequency, ceiling=15000, most=80):
    return np.arange(1, max(2, min(most, int(ceiling / frequency)) + 1))


def swept_saw(midi, length, cutoffs, resonance=0.0, detune=(0.0,), tilt=1.0, frame=256):
    """Saw waves through a low-pass filter that moves: `cutoffs` gives hertz for seconds."""
    base = hertz(midi)
    k = partials_below(base, 13000, 60)
    samples = seconds(length)
    frames = np.arange(0, samples + frame, frame)
    cutoff = cutoffs(frames / RATE)[None, :]
    x = (k[:, None] * base) / cutoff
    response = 1 / np.sqrt((1 - x ** 2) ** 2 + (x * (1.4 - resonance)) ** 2)
    amplitudes = response * (1.0 / k[:, None] ** tilt)
    n = np.arange(samples)
    voices = [np.zeros(samples) for _ in detune]
    for row, harmonic in zip(amplitudes, k):
        if row.max() < 1e-4:
            continue
        curve = np.interp(n, frames, row)
        for voice, cents in zip(voices, detune):
            angle = 2 * np.pi * base * 2 ** (cents / 1200) * harmonic * n / RATE
            voice += curve * np.sin(angle + cents * harmonic)
    return voices


@instrument(38)
def bass(midi, length, force):
    """Round and plucked, like a big wooden bass with a bit of amplifier."""
    total = length + 0.06
    t = timeline(total)
    base = hertz(midi)
    out = np.zeros(len(t))
    for k in partials_below(base, 3800, 24):
        level = abs(np.sin(np.pi * k * 0.19)) / k ** (1.15 - 0.25 * force)
        out += level * np.exp(-t * (1.6 + 1.15 * k)) * np.sin(2 * np.pi * base * k * t)
    out += 0.75 * np.sin(2 * np.pi * base * t) * np.exp(-t * 1.3)
    knock = lowpass(noise(len(t), midi), 1800) * np.exp(-t * 160) * 0.35
    out = saturate((out + knock) * 0.9, 1.6)
    return out * envelope(t, length, 0.003, 0.05) * (0.55 + 0.45 * force)


@instrument(38)
def deep_bass(midi, length, force):
    """Electric and growling, for the songs that mean it."""
    total = length + 0.05
    voices = swept_saw(midi, total, lambda t: 260 + 1900 * force * np.exp(-t * 9), 0.5, (-5.0, 6.0), 1.0)
    t = timeline(total)
    out = sum(voices) * 0.4 + 0.8 * np.sin(2 * np.pi * hertz(midi) * t)
    return saturate(out, 1.8) * envelope(t, length, 0.004, 0.04, 0.75, 0.25) * (0.6 + 0.4 * force)


def reed_table(frequency, edge):
    k = partials_below(frequency, 11000, 60)
    f = k * frequency
    body = 0.5 + 1.4 * np.exp(-((f - 850) / 500) ** 2) + 1.1 * np.exp(-((f - 2300) / 900) ** 2)
    odd = np.where(k % 2 == 1, 1.0, 0.62)
    return wave_table(odd * body / k ** (1.25 - 0.3 * edge))


@instrument()
def accordion(midi, length, force):
    """Two reeds that beat against each other, and one an octave below."""
    total = length + 0.07
    t = timeline(total)
    base = hertz(midi)
    table, low = reed_table(base, force), reed_table(base / 2, 0.2)
    swell = 0.85 + 0.15 * np.minimum(1, t / 0.25)
    left = play_table(table, base * 2 ** (7 / 1200), len(t)) + 0.35 * play_table(low, base / 2, len(t), 0.3)
    right = play_table(table, base * 2 ** (-6 / 1200), len(t), 0.37) + 0.35 * play_table(low, base / 2, len(t), 0.3)
    breath = bandpass(noise(len(t), midi), 1500, 5000) * 0.03
    shape = envelope(t, length, 0.018, 0.06, 0.82, 0.18) * swell * (0.45 + 0.55 * force)
    return np.stack((left + breath, right + breath)) * shape * 0.32


@instrument(60)
def keys(midi, length, force):
    """Electric piano: soft bars with a bell in the stroke."""
    total = length + 0.18
    t = timeline(total)
    base = hertz(midi)
    bite = (0.5 + 1.5 * force) * np.exp(-t * (5 + midi / 20)) + 0.25
    out = np.sin(2 * np.pi * base * t + bite * np.sin(2 * np.pi * base * t))
    out += 0.16 * force * np.sin(2 * np.pi * base * 7.01 * t) * np.exp(-t * 22)
    out *= np.exp(-t * (0.9 + (midi - 40) / 40)) * envelope(t, length, 0.002, 0.16)
    sway = 0.18 * np.sin(2 * np.pi * 4.6 * t)
    return np.stack((out * (1 + sway), out * (1 - sway))) * (0.4 + 0.6 * force) * 0.6


@instrument(58)
def pad(midi, length, force):
    """Warm and wide: many saws behind a soft filter."""
    total = length + 0.5
    t = timeline(total)
    base = hertz(midi)
    k = partials_below(base, 7000, 40)
    cutoff = 700 + 900 * force
    table = wave_table(1 / k / np.sqrt(1 + (k * base / cutoff) ** 4))
    sides = [np.zeros(len(t)), np.zeros(len(t))]
    for i, cents in enumerate((-13, -7, -2, 3, 8, 12)):
        drift = 1 + 0.0012 * np.sin(2 * np.pi * (0.21 + 0.07 * i) * t + i)
        sides[i % 2] += play_table(table, base * 2 ** (cents / 1200) * drift, len(t), i * 0.17)
    return np.stack(sides) * envelope(t, length, 0.12, 0.5) * 0.2


@instrument(58)
def guitar(midi, length, force):
    """Nylon strings, plucked with the thumb."""
    total = length + 0.08
    t = timeline(total)
    base = hertz(midi)
    out = np.zeros(len(t))
    for k in partials_below(base, 9000, 40):
        stretch = k * np.sqrt(1 + 0.00006 * k * k)
        level = np.sin(np.pi * k * 0.23) / k ** (1.5 - 0.4 * force)
        out += level * np.exp(-t * (1.8 + 0.55 * k + midi / 60)) * np.sin(2 * np.pi * base * stretch * t)
    out += bandpass(noise(len(t), midi), 900, 4500) * np.exp(-t * 220) * 0.25
    return bell(out, 210, 3) * envelope(t, length, 0.0015, 0.07) * (0.4 + 0.6 * force) * 0.9


@instrument()
def marimba(midi, length, force):
    total = max(length, 0.5)
    t = timeline(total)
    base = hertz(midi)
    out = np.sin(2 * np.pi * base * t) * np.exp(-t * (5 + midi / 12))
    out += 0.35 * force * np.sin(2 * np.pi * base * 3.93 * t) * np.exp(-t * 28)
    out += 0.12 * force * np.sin(2 * np.pi * base * 9.1 * t) * np.exp(-t * 60)
    return fade_ends(out, 0.001, 0.05) * (0.4 + 0.6 * force) * 0.9


@instrument()
def brass(midi, length, force):
    """A small section; it opens like a mouth."""
    total = length + 0.09

    def opening(t):
        return 500 + (1500 + 2600 * force) * np.minimum(1, t / 0.045) * (0.55 + 0.45 * np.exp(-t * 4))

    a, b, c = swept_saw(midi, total, opening, 0.15, (-9.0, 1.0, 8.0), 0.95)
    shape = envelope(timeline(total), length, 0.018, 0.08, 0.85, 0.2)
    return np.stack((a + 0.7 * b, c + 0.7 * b)) * shape * (0.4 + 0.6 * force) * 0.3


@instrument()
def whistle(midi, length, force):
    """Somebody whistles on the pier."""
    total = length + 0.07
    t = timeline(total)
    bend = -0.35 * np.exp(-t * 45) + 0.14 * np.sin(2 * np.pi * 5.3 * t) * np.clip((t - 0.15) / 0.2, 0, 1)
    curve = hertz(midi) * 2 ** (bend / 12)
    angle = 2 * np.pi * np.cumsum(curve) / RATE
    out = np.sin(angle) + 0.12 * np.sin(2 * angle) + 0.05 * np.sin(3 * angle)
    air = bandpass(noise(len(t), midi), hertz(midi) * 0.9, min(hertz(midi) * 1.2, 15000)) * 0.25
    return (out + air) * envelope(t, length, 0.025, 0.06, 0.9) * (0.4 + 0.6 * force) * 0.55


@instrument()
def synth(midi, length, force):
    """Bright and wide, for hooks over a full band."""
    total = length + 0.12
    voices = swept_saw(midi, total, lambda t: 1400 + 4200 * force * np.exp(-t * 5), 0.35,
                       (-14.0, -6.0, 0.0, 7.0, 13.0), 1.0)
    left, right = voices[0] + voices[2] + voices[3], voices[1] + voices[2] + voices[4]
    shape = envelope(timeline(total), length, 0.005, 0.11, 0.75, 0.2)
    return np.stack((left, right)) * shape * (0.4 + 0.6 * force) * 0.2


@instrument(38)
def foghorn(midi, length, force):
    total = length + 0.4
    t = timeline(total)
    a, b = swept_saw(midi, total, lambda s: 180 + 900 * force * np.minimum(1, s / 0.3), 0.5, (-6.0, 7.0), 0.9)
    grit = 1 + 0.12 * lowpass(noise(len(t), midi), 60) * 8
    return np.stack((a, b)) * grit * envelope(t, length, 0.14, 0.4, 0.9, 0.5) * 0.45


@instrument()
def ship_bell(midi, length, force):
    total = max(length, 1.6)
    t = timeline(total)
    base = hertz(midi)
    out = np.zeros(len(t))
    for ratio, level, fall in ((0.5, .3, 1.2), (1, 1, 1.8), (1.19, .5, 2.4), (1.56, .35, 3), (2, .6, 3.2),
                               (2.66, .4, 5), (3.76, .25, 8), (5.1, .15, 12)):
        out += level * np.exp(-t * fall) * np.sin(2 * np.pi * base * ratio * t + ratio)
    return fade_ends(out, 0.001, 0.2) * force * 0.35


@instrument()
def owl(midi, length, force):
    """The owl hums along."""
    return singers.colour("gf", singers.sing("gf", midi, length, "hu", force))
