"""The band in the lighthouse keeper's parlour: a pump organ, a spinet with moths in it, a musical saw, and the weather."""

import numpy as np

from drums import drum
from dsp import bandpass, fade_ends, hertz, lowpass, noise, pan
from instruments import envelope, instrument, partials_below, play_table, timeline, wave_table
from singers import SINGERS, Singer
from song import Layer

SINGERS["keeper"] = Singer(0.94, 0.7, 0.14, ("de", "ho", "ha", "hi"), 0.9, 0.8, 0.009, presence=4.0, octave=-1)
SINGERS["monster"] = Singer(0.66, 0.25, 0.12, ("go", "bo", "ba", "ha"), 2.2, 0.9, 0.014, chest=4.0, presence=8.0, octave=-2)


@instrument(middle=62)
def organ(midi, length, force):
    """Somebody pumps it with one foot; the air never quite suffices."""
    t = timeline(length + 0.08)
    base = hertz(midi)
    k = partials_below(base, 7000, 40)
    table = wave_table((0.6 + 0.4 * (k % 2)) / k ** (1.1 - 0.2 * force))
    sag = 1 - 0.0025 * np.exp(-t * 9) + 0.0012 * np.sin(2 * np.pi * 3.1 * t)
    left = play_table(table, base * sag, len(t)) + 0.5 * play_table(table, 2 * base * sag, len(t), 0.2)
    right = play_table(table, base * sag * 1.0035, len(t), 0.4) + 0.4 * play_table(table, base / 2 * sag, len(t))
    wheeze = bandpass(noise(len(t), midi), 900, 4000) * 0.04
    return np.stack((left + wheeze, right + wheeze)) * envelope(t, length, 0.03, 0.07, 0.9) * (0.5 + 0.5 * force) * 0.3


@instrument(middle=69)
def spinet(midi, length, force):
    """Quills on wire, and the click when they fall back."""
    t = timeline(length + 0.12)
    base = hertz(midi)
    out = np.zeros(len(t))
    for k in partials_below(base, 12000, 45):
        out += np.sin(np.pi * k * 0.11) / k ** 1.05 * np.exp(-t * (2.2 + 0.4 * k)) * np.sin(2 * np.pi * base * k * t)
    out += bandpass(noise(len(t), midi), 2500, 8000) * np.exp(-t * 350) * 0.4
    return out * envelope(t, length, 0.0008, 0.1) * (0.6 + 0.4 * force) * 0.5


@instrument(middle=76)
def saw(midi, length, force):
    """A carpenter's saw between somebody's knees: every note is bent into place and trembles there."""
    t = timeline(length + 0.25)
    bend = -2.0 * np.exp(-t * 12) + 0.45 * np.sin(2 * np.pi * 6.1 * t) * np.minimum(1, t / 0.25)
    angle = 2 * np.pi * np.cumsum(hertz(midi) * 2 ** (bend / 12)) / 44100
    out = np.sin(angle) + 0.07 * np.sin(2.76 * angle)
    return out * envelope(t, length, 0.06, 0.25) * (0.4 + 0.6 * force) * 0.5


@drum(level=0.35, room=0.3)
def hush(force):
    """Sh!"""
    t = timeline(0.26)
    shape = np.minimum(1, t / 0.02) * np.exp(-np.maximum(0, t - 0.07) * 22)
    return fade_ends(bandpass(noise(len(t), 31), 2600, 7500, 2) * shape, 0.002, 0.05) * force * 1.4


@drum(level=0.4, room=0.3)
def clock(force):
    """The long-case clock on the stairs."""
    t = timeline(0.09)
    tone = 1250 if force > 0.8 else 940
    out = np.sin(2 * np.pi * tone * t) * np.exp(-t * 95) + bandpass(noise(len(t), 32), 2000, 6000) * np.exp(-t * 300) * 0.5
    return pan(fade_ends(out, 0.0003, 0.02), 0.4) * force * 0.6


@drum(level=0.8, room=0.1, hall=0.5)
def thunder(force):
    t = timeline(3.2)
    roll = lowpass(noise(len(t), 33), 130) * (np.exp(-t * 1.3) + 0.7 * np.exp(-(t - 0.7) ** 2 * 12))
    crack = bandpass(noise(len(t), 34), 300, 3000) * np.exp(-t * 16) * 0.35
    return fade_ends(np.stack((roll * 5 + crack, np.roll(roll, 900) * 5 + crack)), 0.004, 0.8) * force * 0.5


@drum(level=0.35, hall=0.3)
def gust(force):
    """Wind that tries the shutters."""
    t = timeline(1.6)
    swell = np.sin(np.pi * t / 1.6) ** 2
    sides = [bandpass(noise(len(t), 35 + s), 350, 1100, 2) * swell for s in (0, 1)]
    return np.stack(sides) * force * 1.2


ONCE = "x" + "." * 127

CREEP = Layer("bass", bass="1...5...1...5.<.", level=0, shorten=0.5)
BOUNCE = Layer("bass", bass="1--1--5.1--.8.<.", level=-1)
PUMP = Layer("organ", chords="..x...x...x...x.", level=-9, side=0.3, shorten=0.6)
CHORD = Layer("organ", chords="x---------------", level=-12, room=0.35)
MOTHS = Layer("spinet", chords="x..x..x...x.x...", level=-9, side=-0.35, shorten=0.6)
WEB = Layer("spinet", broken="x.x.x.x.x.x.x.x.", level=-10, side=0.35, octave=1, echo=0.2)

TIPTOE = dict(clock="x...o...x...o...", rim="..o.......o.....", kick="x...............")
SHUFFLE = dict(kick="x.....x.x.......", snare="....x.......x..o", clock="x.o.x.o.x.o.x.o.", hush="x...............")
FILL = dict(kick="x...x...x...x...", snare="....x..x.x.xxxxx", low_tom="x.....x.........")

JIG_BASS = Layer("bass", bass="1-----5---1-", level=0, shorten=0.7)
JIG_PUMP = Layer("organ", chords="..x.x...x.x.", level=-9, side=0.3, shorten=0.45)
JIG_MOTHS = Layer("spinet", broken="x.x.x.x.x.x.", level=-9, side=-0.35, octave=1)
JIG = dict(kick="x.....x.....", snare="....o.....x.", shaker="x.o.o.x.o.o.", knock="x.....x...x.")
GALE = dict(kick="x.....x...x.", snare="......x.....", tambourine="x.x.x.x.x.x.", clap="......x.....")
JIG_FILL = dict(kick="x.....x.....", snare="x.x.x.x.xxxx", low_tom="x...x...x...")

FEET = Layer("deep_bass", bass="1-----1.5---1---", level=0, room=0.15)
STOMP = dict(kick="x.....x.........", snare="........x.......", low_tom="x.............x.", hat="..x...x...x...x.")
WOOL = dict(kick="x...x...x...x...", snare="....x..o....x..o", tambourine="..x...x...x...x.", hat="x.x.x.x.x.x.x.x.")
