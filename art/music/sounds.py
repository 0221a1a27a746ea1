#!/usr/bin/python3
"""Makes the short sounds of menus and play: ./sounds.py"""

import sys

import numpy as np

import studio
from build import ASSETS
from drums import KIT
from dsp import RATE, add, bandpass, fade_ends, gain, noise, pan, reverb, seconds
from instruments import BAND
from singers import colour, say, sing
from studio import SMALL_ROOM, stereo

PEAK = -5.0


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


def count(word, pitch):
    """The fox counts in, dry and close, so that every word is clear."""
    voice = stereo(say("bf", pitch, word))
    out = np.zeros((2, seconds(0.6)))
    add(out, voice, 0, 1.0)
    return in_room(out, 0.08)


def missed(pitch, syllable, fall):
    """A note that slips off the tongue."""
    t = timeline(0.3)
    voice = sing("bf", pitch, 0.22, syllable)
    n = np.arange(len(voice))
    slipping = np.interp(n * (1 - fall * n / len(voice)), n, voice) * np.exp(-n / RATE * 8)
    out = np.zeros((2, len(t)))
    add(out, stereo(slipping), 0, 2.0)
    add(out, stereo(KIT["knock"](0.7)), 0, 0.5)
    return out


def hummed(pitch, syllable):
    """The owl sings one arrow."""
    return stereo(colour("gf", sing("gf", pitch, 0.16, syllable)))


def lost():
    """The voice goes, the megaphone follows, the water closes over both."""
    out = np.zeros((2, seconds(2.6)))
    add(out, stereo(slide(0.9, 900, 110, 1.5, 0.7)), 0, 0.35)
    voice = sing("bf", 74, 0.8, "bo")
    n = np.arange(len(voice))
    add(out, stereo(np.interp(n * (1 - 0.5 * n / len(voice)), n, voice)), 0, 1.3)
    splash = np.stack([bandpass(noise(seconds(1.2), side), 500, 4000) for side in (1, 2)])
    add(out, splash * np.exp(-timeline(1.2) * 5) * np.minimum(1, timeline(1.2) / 0.015), seconds(0.75), 1.2)
    add(out, stereo(KIT["low_tom"](1.0)), seconds(0.75), 1.0)
    add(out, stereo(BAND["foghorn"](33, 1.0, 0.7)), seconds(0.8), 0.8)
    for i in range(9):
        add(out, pan(slide(0.07, 320 + 60 * i, 700 + 90 * i, 30), (-1) ** i * 0.5), seconds(1.2 + 0.11 * i), 0.25)
    return in_room(out, 0.5)


def tick(tone, fall, grit, low=2000):
    t = timeline(0.09)
    scratch = bandpass(noise(len(t), 4), low, 12000) * np.exp(-t * 300) * grit
    return stereo(fade_ends(tone(t) * np.exp(-t * fall) + scratch))


SOUNDS = {
    "scrollMenu": lambda: in_room(played(0.28, (0, "marimba", 81, 0.1, 0.8)) + struck(0.28, (0, "rim", 0.35)), 0.2),
    "confirmMenu": lambda: in_room(played(
        1.5, (0, "accordion", 69, 0.1, 0.9), (0.11, "accordion", 74, 0.1, 0.9), (0.22, "accordion", 78, 0.5, 1.0),
        (0.22, "accordion", 81, 0.5, 0.8), (0.22, "ship_bell", 86, 1.2, 0.9), (0, "bass", 38, 0.2, 0.9),
        (0.22, "bass", 50, 0.5, 0.9)) + struck(1.5, (0.22, "tambourine", 0.9)), 0.35),
    "cancelMenu": lambda: in_room(played(0.6, (0, "marimba", 76, 0.1, 0.8), (0.09, "marimba", 69, 0.2, 0.7),
                                         (0.09, "bass", 45, 0.1, 0.5)), 0.3),
    "volumeUp": lambda: played(0.3, (0, "owl", 76, 0.07, 1.0), (0.08, "owl", 81, 0.1, 1.0)),
    "volumeDown": lambda: played(0.3, (0, "owl", 76, 0.07, 1.0), (0.08, "owl", 71, 0.1, 1.0)),
    "intro3": lambda: count("th r ee", 66),
    "intro2": lambda: count("t h oo", 66),
    "intro1": lambda: count("w uh n", 66),
    "introGo": lambda: count("g gh oh ou", 69) + struck(0.6, (0, "tambourine", 0.7)),
    "missnote1": lambda: missed(66, "do", 0.35),
    "missnote2": lambda: missed(63, "ba", 0.45),
    "missnote3": lambda: missed(61, "go", 0.3),
    "mtt_loss_sfx": lost,
    "hitsounds/vorp": lambda: stereo(slide(0.08, 280, 1250, 28)),
    "hitsounds/tessalune": lambda: tick(
        lambda t: np.sin(2 * np.pi * 2637 * t) + 0.5 * np.sin(2 * np.pi * 5919 * t), 55, 0.2),
    "hitsounds/quarvell": lambda: tick(lambda t: np.sin(2 * np.pi * 880 * t * np.exp(-t * 4)), 75, 0.6, 900),
    "hitsounds/zeb!rundo": lambda: tick(lambda t: np.sign(np.sin(2 * np.pi * 410 * t)) * 0.4, 60, 1.2, 2500),
    "hitsound": lambda: tick(lambda t: np.sin(2 * np.pi * 1320 * t), 60, 0.5),
    "Metronome_Tick": lambda: tick(lambda t: np.sin(2 * np.pi * 1760 * t) + np.sin(2 * np.pi * 2637 * t), 70, 0.3),
    "GF_1": lambda: hummed(69, "du"),
    "GF_2": lambda: hummed(65, "ho"),
    "GF_3": lambda: hummed(77, "da"),
    "GF_4": lambda: hummed(72, "hu"),
    "dialogue": lambda: struck(0.06, (0, "rim", 0.6)),
    "dialogueClose": lambda: played(0.25, (0, "marimba", 72, 0.1, 0.8), (0.06, "marimba", 79, 0.1, 0.8)),
}


def level(sound):
    """The same peak for all, without the silence behind."""
    loud = np.flatnonzero(np.abs(sound).max(axis=0) > 0.002 * np.abs(sound).max())
    return fade_ends(sound[:, :loud[-1] + 1] * gain(PEAK) / np.abs(sound).max(), 0.0005, 0.01)


if __name__ == "__main__":
    for key, make in SOUNDS.items():
        if not sys.argv[1:] or key in sys.argv[1:]:
            sound = level(make())
            studio.save(sound, ASSETS / "sounds" / f"{key}.ogg", 4, key)
            print(f"{key:22} {sound.shape[1] / RATE:5.2f} s")
