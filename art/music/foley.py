"""Tools for short sounds: what the modules in `sounds/` are made of."""

import numpy as np

from drums import KIT
from dsp import RATE, add, bandpass, fade_ends, noise, reverb, seconds
from instruments import BAND
from studio import SMALL_ROOM, stereo


def timeline(length):
    return np.arange(seconds(length)) / RATE


def played(length, *notes):
    """(seconds, instrument, pitch, length, force) ... -> sound"""
    out = np.zeros((2, seconds(length)))
    for start, instrument, pitch, size, force in notes:
        add(out, stereo(BAND[instrument](pitch, size, force)), seconds(start))
    return out


def struck(length, *strokes):
    """(seconds, drum, force) ... -> sound"""
    out = np.zeros((2, seconds(length)))
    for start, drum, force in strokes:
        add(out, stereo(KIT[drum](force)), seconds(start))
    return out


def in_room(sound, share=0.25):
    return sound + share * reverb(sound, SMALL_ROOM)


def slide(length, first, last, fall, bend=1.0):
    """A tone that glides from one pitch in hertz to another."""
    t = timeline(length)
    curve = first * (last / first) ** ((t / length) ** bend)
    angle = 2 * np.pi * np.cumsum(curve) / RATE
    return (np.sin(angle) + 0.25 * np.sin(2 * angle)) * np.exp(-t * fall)


def tick(tone, fall, grit, low=2000):
    t = timeline(0.09)
    scratch = bandpass(noise(len(t), 4), low, 12000) * np.exp(-t * 300) * grit
    return stereo(fade_ends(tone(t) * np.exp(-t * fall) + scratch))
