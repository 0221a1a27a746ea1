"""Voices made of harmonics that pass through the resonances of a throat.

Every note is a syllable of its own, so that the ear finds every arrow of the chart.
"""

from dataclasses import dataclass
from functools import lru_cache

import numpy as np

from dsp import RATE, as_heard, bandpass, bell, chipped, hertz, highpass, noise, saturate, seconds

FRAME = 64

# The first five resonances of a vowel, in hertz, for a throat of middle size.
VOWELS = {
    "a": (780, 1250, 2600, 3500, 4500),
    "e": (480, 1900, 2600, 3500, 4500),
    "i": (310, 2050, 2900, 3600, 4500),
    "o": (470, 880, 2500, 3400, 4500),
    "u": (330, 780, 2300, 3300, 4500),
}
WIDTHS = (75, 100, 140, 200, 280)
HIGHER = ((5600, 380), (6700, 450), (7800, 520))    # the same in every vowel: the air in a voice
# Where the mouth is when a consonant opens: lips, tongue tip, back of the tongue.
STARTS = {"b": (0.45, 0.6, 0.9), "d": (0.5, 1700, 1.0), "g": (0.5, 2100, 0.85), "h": (1, 1, 1)}


@dataclass(frozen=True)
class Singer:
    throat: float           # scales all resonances: above 1 is a small animal
    tilt: float             # how fast the harmonics fall off; small is bright
    breath: float           # share of air
    syllables: tuple        # for left, down, up and right, so that an ear can tell the arrows apart
    scoop: float            # semitones below the note where it begins
    vibrato: float          # semitones
    attack: float
    drive: float = 0.0      # a tin megaphone in front of the mouth
    chest: float = 0.0      # decibels around the lowest resonance of the body
    presence: float = 0.0   # decibels where an ear finds a voice in a crowd
    widen: float = 1.0      # softer resonances
    octave: int = 0         # the scores write all singers in the same range
    steps: int = 0          # plays as few samples as an old game's chip: each is held for so many


SINGERS = {
    "bf": Singer(1.12, 1.2, 0.05, ("de", "bo", "da", "bi"), 0.7, 0.55, 0.006, drive=1.6, presence=1.0, widen=2.2),
    "gf": Singer(1.08, 0.75, 0.22, ("du", "ho", "da", "hu"), 0.4, 0.4, 0.009, widen=1.5, presence=7.0),
    "dad": Singer(0.88, 0.15, 0.06, ("do", "go", "ba", "da"), 0.7, 0.6, 0.007, chest=2.0, presence=9.0, octave=-1),
    "clack": Singer(1.25, 1.3, 0.03, ("de", "go", "ga", "di"), 0.3, 0.25, 0.004, drive=2.2, presence=1.0, widen=1.8),
}


def resonances(singer, syllable, times):
    """Resonance frequencies over time, shape (5, frames)."""
    target = np.array(VOWELS[syllable[1]]) * singer.throat
    start = target.copy()
    for i, place in enumerate(STARTS[syllable[0]]):
        start[i] = place * singer.throat if place > 10 else target[i] * place
    glide = np.exp(-times / 0.009)
    return target[:, None] + (start - target)[:, None] * glide


def open_mouth(centres, frequency):
    """Nobody sings above the lowest resonance: the mouth opens with the pitch, or only a whistle would be left."""
    opened = centres.copy()
    opened[0] = np.maximum(centres[0], 1.35 * frequency)
    opened[1] = np.maximum(centres[1], 1.35 * opened[0])
    return opened


def throat_response(frequencies, centres, widen):
    """What a row of resonators does to each frequency, shape (harmonics, frames)."""
    out = np.ones(frequencies.shape, complex)
    for centre, width in zip(centres, WIDTHS):
        c = centre[None, :]
        out *= c ** 2 / (c ** 2 - frequencies ** 2 + 1j * frequencies * width * widen)
    for centre, width in HIGHER:
        out *= centre ** 2 / (centre ** 2 - frequencies ** 2 + 1j * frequencies * width * widen)
    return out


def voiced(frequency, centres, samples, tilt, widen=1.0):
    """A throat that hums: `frequency` and `centres` have a value per frame. Also returns the phase of the cords."""
    frames = np.arange(len(frequency)) * FRAME
    k = np.arange(1, int(min(90, 12500 / frequency.min())) + 1)
    f = k[:, None] * frequency[None, :]
    response = throat_response(f, centres, widen) / k[:, None] ** tilt / (1 + (f / 9000) ** 4)
    n = np.arange(samples)
    angle = 2 * np.pi * np.cumsum(np.interp(n, frames, frequency)) / RATE
    turn = np.exp(1j * angle)
    wave, power = np.zeros(samples), turn.copy()
    for row in response:
        wave += np.interp(n, frames, row.real) * power.real - np.interp(n, frames, row.imag) * power.imag
        power *= turn
    return wave, angle


@lru_cache(None)
def sing(name, midi, length, syllable, accent=1.0, slide=0):
    """One note; its loudest point comes within a few milliseconds of its start.

    `slide` is the way from the note before, in semitones; a part of it is still heard.
    """
    singer = SINGERS[name]
    release = 0.032
    samples = seconds(length + release)
    frames = np.arange(0, samples + FRAME, FRAME)
    ft = frames / RATE
    late = np.clip((ft - 0.16) / 0.45, 0, 1) ** 1.5
    start = -singer.scoop - 0.25 * np.clip(slide, -4, 4)
    bend = start * np.exp(-ft / 0.016) + singer.vibrato * late * np.sin(2 * np.pi * 5.6 * (ft - 0.16))
    bend -= 0.5 * np.clip((ft - length) / release, 0, 1)
    frequency = hertz(midi) * 2 ** (bend / 12)
    throat = open_mouth(resonances(singer, syllable, ft), frequency)
    wave, angle = voiced(frequency, throat, samples, singer.tilt, singer.widen)
    wave /= np.sqrt((wave ** 2).mean()) + 1e-9
    heard = as_heard(colour(name, wave * 0.2))[: seconds(min(length, 0.25))]
    wave *= 0.2 / (np.sqrt((heard ** 2).mean()) + 1e-9)
    t = np.arange(samples) / RATE
    if singer.breath:
        vowel = np.array(VOWELS[syllable[1]]) * singer.throat
        air = noise(samples, midi)
        air = bandpass(air, vowel[0] * 0.7, vowel[0] * 1.5) + bandpass(air, vowel[1] * 0.8, min(vowel[2] * 1.6, 12000))
        wave += air * singer.breath * (1 + np.cos(angle)) * 1.6
    burst = bandpass(noise(samples, midi + 1), 1500 * singer.throat, 6000) * np.exp(-t * 260)
    wave += burst * (0.5 if syllable[0] == "h" else 1.4)

    shape = np.minimum(1, t / singer.attack) * (0.68 + 0.55 * np.exp(-t / 0.07))
    shape *= np.clip((length + release - t) / release, 0, 1) ** 1.3
    return wave * shape * accent * 0.2


# Speech sounds: seconds, the five resonances, voice, hiss, and the range of the hiss in hertz.
SOUNDS = {
    "th": (0.055, (400, 1500, 2700, 3500, 4500), 0.0, 0.25, (5000, 10000)),
    "r": (0.03, (340, 1250, 1700, 3000, 4500), 0.8, 0.0, None),
    "ee": (0.18, (320, 2250, 3000, 3600, 4500), 1.0, 0.0, None),
    "t": (0.03, (320, 1900, 2700, 3500, 4500), 0.0, 3.0, (3500, 8500)),
    "h": (0.02, (330, 1800, 2600, 3500, 4500), 0.0, 2.0, (1500, 5000)),
    "oo": (0.25, (310, 1100, 2300, 3300, 4500), 1.0, 0.0, None),
    "w": (0.06, (330, 600, 2150, 3300, 4500), 0.7, 0.0, None),
    "uh": (0.14, (680, 1350, 2390, 3500, 4500), 1.0, 0.0, None),
    "n": (0.1, (250, 1450, 2500, 3300, 4500), 0.45, 0.0, None),
    "g": (0.03, (250, 1900, 2100, 3300, 4500), 0.0, 2.5, (1500, 2600)),
    "gh": (0.04, (330, 1600, 2150, 3300, 4500), 0.8, 0.0, None),
    "oh": (0.17, (540, 1050, 2500, 3400, 4500), 1.0, 0.0, None),
    "ou": (0.06, (330, 900, 2300, 3300, 4500), 1.0, 0.0, None),
}
SPEECH_TILT = 0.8


def say(name, midi, sounds, fall=2.0):
    """A spoken word, gliding from sound to sound; the pitch falls as in speech."""
    singer = SINGERS[name]
    parts = [SOUNDS[s] for s in sounds.split()]
    ends = np.cumsum([p[0] for p in parts])
    total = ends[-1] + 0.05
    samples = seconds(total)
    ft = np.arange(0, samples + FRAME, FRAME) / RATE
    middles = ends - np.array([p[0] for p in parts]) / 2
    centres = np.stack([np.interp(ft, middles, [p[1][i] for p in parts]) for i in range(5)]) * singer.throat
    pitch = midi + 1.0 - fall * (ft / total) ** 1.5
    wave, _ = voiced(hertz(pitch), centres, samples, SPEECH_TILT, singer.widen)

    t = np.arange(samples) / RATE
    index = np.minimum(np.searchsorted(ends, t), len(parts) - 1)
    smooth = np.hanning(seconds(0.02)) / np.hanning(seconds(0.02)).sum()
    loud = np.convolve(np.array([p[2] for p in parts])[index], smooth, "same")
    wave *= loud * np.clip((total - t) / 0.07, 0, 1) * 0.2 / np.sqrt((wave ** 2).mean())
    for i, part in enumerate(parts):
        if part[3]:
            hiss = bandpass(noise(samples, i), *part[4], 2)
            wave += hiss * np.convolve(part[3] * (index == i), smooth, "same") * 0.25
    return colour(name, wave)


def colour(name, voice):
    """What stands between the mouth and the audience."""
    singer = SINGERS[name]
    if singer.steps:
        voice = chipped(voice, singer.steps)
    if singer.drive:
        horn = bell(highpass(voice, 260), 1700, 3, 0.9)
        voice = 0.6 * saturate(horn * 1.2, singer.drive) + 0.4 * voice
    if singer.chest:
        voice = bell(voice, 190, singer.chest, 0.8)
    return highpass(bell(voice, 2700, singer.presence, 0.7), 90)
