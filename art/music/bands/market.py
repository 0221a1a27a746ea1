"""The winter market's band: a tuba that has had its dinner, a clarinet that has had something else, celesta, sleigh bells.

When the power fails, only the celesta and the ice are left.
"""

import numpy as np

from drums import drum
from dsp import bandpass, fade_ends, hertz, highpass, noise, pan
from instruments import envelope, instrument, partials_below, play_table, swept_saw, timeline, wave_table
from singers import SINGERS, Singer
from song import Layer

SINGERS["walrus"] = Singer(0.74, 0.2, 0.07, ("go", "bo", "ba", "da"), 1.2, 0.6, 0.009, chest=3.0, presence=9.0, octave=-2)
SINGERS["puffin"] = Singer(1.3, 1.15, 0.04, ("de", "go", "ga", "di"), 0.4, 0.3, 0.005, drive=1.2, presence=1.0, widen=1.6)
SINGERS["icicle"] = Singer(1.02, 1.0, 0.2, ("de", "ho", "ha", "di"), 0.1, 0.7, 0.008, presence=2.0, widen=1.4)


@instrument(middle=38)
def tuba(midi, length, force):
    """Opens slowly and fills the whole hall."""
    a, b = swept_saw(midi, length + 0.08, lambda t: 160 + 750 * force * np.minimum(1,
        t / 0.05) * (0.5 + 0.5 * np.exp(-t * 6)),
                     0.4, (-3.0, 4.0), 0.9)
    t = timeline(length + 0.08)
    body = np.sin(2 * np.pi * hertz(midi) * t)
    return (0.4 * (a + b) + 0.7 * body) * envelope(t, length, 0.014, 0.07, 0.8, 0.2) * (0.5 + 0.5 * force)


@instrument()
def clarinet(midi, length, force):
    """Slides into its notes like a guest who has been at the eggnog."""
    t = timeline(length + 0.06)
    k = partials_below(hertz(midi), 9000, 30)
    table = wave_table(np.where(k % 2 == 1, 1.0, 0.12 + 0.02 * k) / k ** (1.5 - 0.4 * force))
    bend = -0.7 * np.exp(-t * 28) + 0.25 * np.sin(2 * np.pi * 5.2 * t) * np.clip((t - 0.2) / 0.3, 0, 1)
    out = play_table(table, hertz(midi) * 2 ** (bend / 12), len(t))
    air = bandpass(noise(len(t), midi), 1500, 6000) * 0.04
    return (out + air) * envelope(t, length, 0.016, 0.05, 0.85) * (0.4 + 0.6 * force) * 0.5


@instrument(middle=76)
def celesta(midi, length, force):
    t = timeline(max(length, 0.9))
    base = hertz(midi)
    out = np.sin(2 * np.pi * base * t) * np.exp(-t * 4.5)
    out += 0.3 * force * np.sin(2 * np.pi * base * 4.0 * t) * np.exp(-t * 13)
    out += 0.1 * np.sin(2 * np.pi * base * 6.27 * t) * np.exp(-t * 40)
    return fade_ends(out, 0.001, 0.1) * (0.4 + 0.6 * force) * 0.7


@instrument(middle=76)
def glass(midi, length, force):
    """A wet finger on the rim of a frozen glass."""
    t = timeline(length + 0.5)
    base = hertz(midi)
    sides = []
    for cents in (-6, 6):
        wave = np.sin(2 * np.pi * base * 2 ** (cents / 1200) * t) + 0.25 * np.sin(2 * np.pi * base * 2.76 * t + cents)
        sides.append(wave * (1 + 0.3 * np.sin(2 * np.pi * 4.1 * t + cents)))
    return np.stack(sides) * envelope(t, length, 0.05, 0.5) * (0.4 + 0.6 * force) * 0.35


@drum(level=0.3, room=0.15)
def sleigh(force):
    """A strap of little bells, shaken once."""
    t = timeline(0.3)
    out = np.zeros(len(t))
    for n in range(14):
        start = 0.004 * n + 0.0015 * (n % 3)
        tone = 3900 + 437 * (n * 5 % 14)
        out += np.sin(2 * np.pi * tone * t) * np.exp(-np.maximum(0, t - start) * (20 + n)) * (t >= start)
    return pan(fade_ends(highpass(out, 3000), 0.001, 0.05), -0.25) * force * 0.14


@drum(level=0.4, room=0.2)
def mugs(force):
    """Two of them, held together."""
    t = timeline(0.35)
    out = sum(np.sin(2 * np.pi * f * t) * np.exp(-t * d) for f, d in ((2210, 22), (3180, 26), (4790, 34), (1340, 40)))
    return pan(fade_ends(out, 0.0004, 0.05), 0.35) * force * 0.25


@drum(level=0.35, room=0.5, hall=0.4)
def drip(force):
    """Water that falls from the ceiling into a bucket."""
    t = timeline(0.16)
    tone = 900 + 1500 * np.minimum(1, t / 0.05) ** 2
    return pan(np.sin(2 * np.pi * np.cumsum(tone) / 44100) * np.exp(-t * 38), -0.5) * force * 0.6


ONCE = "x" + "." * 127

OOM = Layer("tuba", bass="1---5---1---5-<-", level=0.5, shorten=0.6)
RUN = Layer("tuba", bass="1---3---5---8-5-", level=0.5, shorten=0.7)
PAH = Layer("accordion", chords="..x...x...x...x.", level=-10, side=0.35, shorten=0.5)
STRUM = Layer("guitar", chords="..x...x...x.o.x.", level=-8, side=-0.4)
TWINKLE = Layer("celesta", broken="x.x.x.x.x.x.x.x.", level=-11, octave=1, side=0.3, echo=0.2)
SNOW = Layer("pad", chords="x---------------", level=-14, ducked=0.4)

STROLL = dict(kick="x.......x.......", rim="....x.......x...", sleigh="x.o.x.o.x.o.x.o.")
PARTY = dict(kick="x.....x.x.....x.", snare="....x.......x..o", sleigh="x.x.x.x.x.x.x.x.", clap="....x.......x...")
FILL = dict(kick="x...x...x...x...", snare="x..x..x.x.x.xxxx", sleigh="x.x.x.x.x.x.x.x.")

WALTZ_OOM = Layer("tuba", bass="1-----------5-----------", level=-1, shorten=0.4)
WALTZ_PAH = Layer("accordion", chords="....x...x...", level=-9, side=0.35, shorten=0.45)
WALTZ_STRUM = Layer("guitar", chords="....x...x...", level=-9, side=-0.4)
SWAY = dict(kick="x...........", rim="....x...o...", sleigh="x...x...x...")
SWING_THE_MUGS = dict(kick="x...........", snare="....o...x...", sleigh="x.x.x.x.x.x.", mugs="x.......................")
WALTZ_FILL = dict(kick="x...x...x...", snare="x.x.x.xxxxxx")
