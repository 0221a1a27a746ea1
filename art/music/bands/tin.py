"""The tin admiral's military band: wound up with one key, oiled at Christmas, a piccolo that leads and a drum that obeys."""

import numpy as np

from drums import drum, sine
from dsp import bandpass, bell, fade_ends, hertz, highpass, noise, pan, saturate
from instruments import envelope, instrument, partials_below, play_table, swept_saw, timeline, wave_table
from singers import SINGERS, Singer
from song import Layer

SINGERS["admiral"] = Singer(0.86, 0.8, 0.05, ("de", "go", "da", "ba"), 0.9, 0.5, 0.006, drive=2.2, presence=4.0, octave=-1)


@instrument(middle=79)
def piccolo(midi, length, force):
    """The smallest soldier has the highest rank."""
    t = timeline(length + 0.04)
    bend = -0.3 * np.exp(-t * 60) + 0.2 * np.sin(2 * np.pi * 6.4 * t) * np.clip((t - 0.15) / 0.2, 0, 1)
    angle = 2 * np.pi * np.cumsum(hertz(midi) * 2 ** (bend / 12)) / 44100
    air = bandpass(noise(len(t), midi), 2500, 9000) * (0.05 + 0.3 * np.exp(-t * 90))
    return (np.sin(angle) + 0.3 * np.sin(2 * angle) + air) * envelope(t, length, 0.008, 0.03,
        0.9) * (0.4 + 0.6 * force) * 0.5


@instrument(middle=74)
def toy_piano(midi, length, force):
    """Twelve steel rods in a painted box."""
    t = timeline(max(length, 0.6))
    base = hertz(midi)
    out = sum(level * np.sin(2 * np.pi * base * ratio * t) * np.exp(-t * fall)
              for ratio, level, fall in ((1, 1, 6), (2.74, 0.45, 11), (5.4, 0.3, 22), (8.9, 0.15, 40)))
    knock = bandpass(noise(len(t), midi), 700, 2500) * np.exp(-t * 200) * 0.4
    return fade_ends(out + knock, 0.0005, 0.08) * (0.4 + 0.6 * force) * 0.6


@instrument(middle=58)
def tin_horn(midi, length, force):
    """Stamped out of one sheet, and one hears it."""
    a, b = swept_saw(midi, length + 0.06, lambda s: 700 + 2200 * force * np.minimum(1, s / 0.03), 0.3, (-6.0, 6.0), 0.9)
    out = bell(bell(saturate((a + b) * 0.5, 1.6), 1250, 6, 2.0), 2900, 4, 2.0)
    return highpass(out, 160) * envelope(timeline(length + 0.06), length, 0.008, 0.05, 0.85) * (0.4 + 0.6 * force) * 0.5


@instrument(middle=40)
def sousaphone(midi, length, force):
    t = timeline(length + 0.06)
    k = partials_below(hertz(midi), 2500, 24)
    table = wave_table(1 / k ** (1.6 - 0.4 * force))
    return play_table(table, hertz(midi), len(t)) * envelope(t, length, 0.01, 0.05, 0.8, 0.15) * (0.5 + 0.5 * force)


@drum(level=0.5, room=0.15)
def tin_drum(force):
    """A tight skin the size of a coin."""
    t = timeline(0.2)
    out = sine(310 + 120 * np.exp(-t * 70)) * np.exp(-t * 34) + bandpass(noise(len(t), 81), 2200,
        9500) * np.exp(-t * 26) * 0.9
    return fade_ends(out, 0.0004, 0.03) * force


@drum(level=0.85, room=0.1)
def big_drum(force):
    t = timeline(0.45)
    out = sine(58 + 50 * np.exp(-t * 28)) * np.exp(-t * 8) + bandpass(noise(len(t), 82), 80, 700) * np.exp(-t * 45) * 0.6
    return fade_ends(saturate(out, 1.4), 0.0006, 0.06) * force


@drum(level=0.5, room=0.2)
def cork(force):
    """Pop! The string keeps it from going far."""
    t = timeline(0.14)
    out = sine(380 + 900 * np.exp(-((t - 0.012) / 0.01) ** 2)) * np.exp(-t * 42) + bandpass(noise(len(t), 83), 500,
        4000) * np.exp(-t * 220)
    return pan(fade_ends(out, 0.0004, 0.02), 0.35) * force


@drum(level=0.35, room=0.1)
def ratchet(force):
    """One turn of the key."""
    t = timeline(0.3)
    teeth = sum(np.exp(-np.maximum(0, t - 0.037 * n) * 420) * (t >= 0.037 * n) for n in range(8))
    return pan(bandpass(noise(len(t), 84), 1400, 6500) * teeth, -0.4) * force * 1.6


ONCE = "x" + "." * 127

OOM = Layer("sousaphone", bass="1---5---1---5-<-", level=1, shorten=0.55)
GALLOP = Layer("sousaphone", bass="1---5---1---5---", level=1, shorten=0.45)
DRIVE = Layer("deep_bass", bass="1.1.1.8.1.1.5.8.", level=0, ducked=0.3)
PAH = Layer("tin_horn", chords="..x...x...x...x.", level=-8, side=0.3, shorten=0.45)
RODS = Layer("toy_piano", broken="x.x.x.x.x.x.x.x.", level=-10, octave=1, side=-0.35)
STABS = Layer("brass", chords="x.....x.....x-..", level=-9, side=-0.25)
SHINE = Layer("pad", chords="x---------------", level=-14, ducked=0.5)

MARCH = dict(big_drum="x.......x.......", tin_drum="....x.oo....x.xx", ratchet="x" + "." * 31)
PARADE = dict(big_drum="x.......x.......", tin_drum="x.xxx.xxx.xxx.xx", tambourine="....x.......x...",
    clap="....x.......x...")
CHARGE = dict(kick="x...x...x...x...", tin_drum="..x.x.x...x.x.xx", hat="x.x.x.x.x.x.x.x.", snare="....x.......x...")
ROLL = dict(big_drum="x...x...x.......", tin_drum="xxxxxxxxxxxxxxxx", ratchet="x.......x.......")
