"""The band that gets off the last tram: a slapped bass, a muted trumpet, an electric piano, and the rails under it."""

import numpy as np

from drums import drum
from dsp import bandpass, bell, fade_ends, hertz, noise, pan, saturate
from instruments import envelope, instrument, partials_below, play_table, swept_saw, timeline, wave_table
from singers import SINGERS, Singer
from song import Layer

SINGERS["conductor"] = Singer(0.9, 0.6, 0.09, ("de", "ho", "ba", "da"), 1.4, 0.7, 0.008, drive=1.1, presence=5.0, octave=-1)


@instrument(middle=38)
def slap(midi, length, force):
    """Thumb on the low string, a finger under the high ones."""
    t = timeline(length + 0.05)
    a, b = swept_saw(midi, length + 0.05, lambda s: 240 + 2600 * force * np.exp(-s * 16), 0.55, (-2.0, 2.0), 1.0)
    pop = bandpass(noise(len(t), midi), 1800, 5000) * np.exp(-t * 260) * force
    body = np.sin(2 * np.pi * hertz(midi) * t) * np.exp(-t * 1.5)
    return saturate(0.35 * (a + b) + body + 0.3 * pop, 1.5) * envelope(t, length, 0.002, 0.04, 0.7,
        0.2) * (0.5 + 0.5 * force)


@instrument()
def trumpet(midi, length, force):
    """With a rubber plunger: each note says "wah"."""
    t = timeline(length + 0.06)
    k = partials_below(hertz(midi), 10000, 45)
    open_, shut = (wave_table(np.exp(-((k * hertz(midi) - centre) / width) ** 2) / k ** 0.35 + 0.15 / k)
                   for centre, width in ((1500, 900), (700, 420)))
    bend = -0.6 * np.exp(-t * 30) + 0.3 * np.sin(2 * np.pi * 5.4 * t) * np.clip((t - 0.2) / 0.3, 0, 1)
    curve = hertz(midi) * 2 ** (bend / 12)
    wah = np.minimum(1, t / 0.09) * (0.6 + 0.4 * np.exp(-t * 3))
    out = play_table(open_, curve, len(t)) * wah + play_table(shut, curve, len(t)) * (1 - wah)
    return out * envelope(t, length, 0.012, 0.05, 0.85) * (0.4 + 0.6 * force) * 0.5


@instrument()
def vibes(midi, length, force):
    """Metal bars with a little motor under them."""
    t = timeline(max(length + 0.3, 0.8))
    base = hertz(midi)
    out = np.sin(2 * np.pi * base * t) * np.exp(-t * 2.6)
    out += 0.25 * force * np.sin(2 * np.pi * base * 3.98 * t) * np.exp(-t * 16)
    sway = 0.3 * np.sin(2 * np.pi * 5.1 * t)
    return fade_ends(np.stack((out * (1 + sway), out * (1 - sway))), 0.001, 0.2) * (0.4 + 0.6 * force) * 0.6


@drum(level=0.4, room=0.2)
def rails(force):
    """Wheels over a joint: two of them, close together."""
    t = timeline(0.22)
    out = np.zeros(len(t))
    for start, tone in ((0, 210), (0.07, 180)):
        late = np.maximum(0, t - start)
        hit = np.sin(2 * np.pi * tone * late) * np.exp(-late * 45) + bandpass(noise(len(t), tone), 900,
            3500) * np.exp(-late * 120) * 0.7
        out += hit * (t >= start)
    return pan(fade_ends(out, 0.0005, 0.03), 0.3) * force * 0.7


@drum(level=0.4, room=0.2, hall=0.2)
def ding(force):
    """The conductor's foot on the bell."""
    t = timeline(0.9)
    out = sum(level * np.sin(2 * np.pi * f * t) * np.exp(-t * fall)
              for f, level, fall in ((1568, 1, 5), (3160, 0.5, 8), (4870, 0.35, 14), (2093, 0.2, 7)))
    return pan(fade_ends(out, 0.0005, 0.1), -0.4) * force * 0.4


@drum(level=0.3, room=0.2)
def spark(force):
    """The wire over the tram: tzk!"""
    t = timeline(0.12)
    out = bandpass(noise(len(t), 61), 4000, 14000, 2) * np.exp(-t * 70) * (np.sin(2 * np.pi * 100 * t) > -0.3)
    return pan(bell(fade_ends(out, 0.0003, 0.02), 7000, 4), 0.5) * force * 1.6


ONCE = "x" + "." * 127

SLAP = Layer("slap", bass="1--1.8..1-.1.8<.", level=0.5)
WALK = Layer("bass", bass="1---3---5---8-<-", level=0)
PIANO = Layer("keys", chords="x..x..x...x..x..", level=-7, side=0.3, shorten=0.7)
GLOW = Layer("pad", chords="x---------------", level=-13, ducked=0.5)
HORNS = Layer("brass", chords="......x.......x.", level=-9, side=-0.3, shorten=0.7)
LAMPS = Layer("vibes", broken="x..x..x...x..x..", level=-9, octave=1, side=0.35, echo=0.2)

ROLLING = dict(kick="x.....x..x......", snare="....x.......x..o", hat="x.xxx.xxx.xxx.xx", rails="x.......x.......")
STREET = dict(kick="x.......x.......", rim="....x.......x...", shaker="x.oox.oox.oox.oo", rails="x.......x.......")
FAST = dict(kick="x...x...x...x...", snare="....x..o....x.o.", open_hat="..x...x...x...x.", rails="x.x...x.x.......")
HALF = dict(kick="x.........x.....", snare="........x.......", hat="x...x...x...x.x.", rim="..............o.")
FILL = dict(kick="x...x...x...x...", snare="..x..x..x.xxx.xx", ding="x...x...........")
