"""The band on the back seat of the speedboat: a guitar with sea water in its reverb, a cheap organ, an engine in E.
The frogs on the other boat know one word and sing it in four parts.
"""

import numpy as np

from drums import drum
from dsp import RATE, add, bandpass, bell, fade_ends, hertz, noise, pan, saturate, seconds
from instruments import envelope, instrument, partials_below, play_table, swept_saw, timeline, wave_table
from singers import SINGERS, Singer, colour, sing
from song import Layer

SINGERS["skipper"] = Singer(1.04, 0.9, 0.06, ("de", "go", "ba", "di"), 0.9, 0.5, 0.006, drive=1.3, presence=4.0, octave=-1)
SINGERS["frog"] = Singer(0.78, 0.35, 0.05, ("go", "bo", "ba", "ga"), 2.5, 0.1, 0.004, chest=2.0, presence=4.0, widen=1.4)


@instrument()
def surf(midi, length, force):
    """A thin string near the bridge, and a spring that answers it."""
    total = length + 0.35
    t = timeline(total)
    base = hertz(midi)
    out = np.zeros(len(t))
    for k in partials_below(base, 8000, 36):
        level = np.sin(np.pi * k * 0.13) / k ** (1.15 - 0.2 * force)
        out += level * np.exp(-t * (1.6 + 0.5 * k)) * np.sin(2 * np.pi * base * k * t)
    out = saturate(out * envelope(t, length, 0.001, 0.05) * 1.4, 1.4)
    spring = np.zeros(len(t))
    for n in range(1, 8):
        add(spring, bandpass(out, 500 + 130 * n, 2600, 1) * (-0.62) ** n, seconds(0.031 * n))
    shake = 1 - 0.35 * (0.5 + 0.5 * np.sin(2 * np.pi * 7.2 * t))
    return (out * shake + spring * 0.7) * (0.4 + 0.6 * force) * 0.8


@instrument(middle=62)
def combo(midi, length, force):
    """A transistor organ that was never switched off."""
    t = timeline(length + 0.03)
    k = partials_below(hertz(midi), 9000, 40)
    table = wave_table(np.where(np.isin(k, (1, 2, 4, 8, 16)), 1.0, 0.25) / k ** 0.8)
    curve = hertz(midi) * 2 ** (0.12 * np.sin(2 * np.pi * 6.6 * t) / 12)
    return play_table(table, curve, len(t)) * envelope(t, length, 0.004, 0.02) * (0.5 + 0.5 * force) * 0.3


@instrument(middle=38)
def engine(midi, length, force):
    """Two cylinders a hair apart, tuned."""
    a, b = swept_saw(midi, length + 0.04, lambda s: 420 + 1500 * force * np.exp(-s * 7), 0.4, (-8.0, 8.0), 0.95)
    t = timeline(length + 0.04)
    chug = 0.8 + 0.2 * np.sign(np.sin(2 * np.pi * hertz(midi) / 4 * t))
    return saturate((0.4 * (a + b) + 0.9 * np.sin(2 * np.pi * hertz(midi) * t)) * chug, 1.7) * envelope(t, length, 0.004,
        0.03) * 0.9


@instrument(middle=58)
def frogs(midi, length, force):
    """Ribbit: the throat opens and shuts some thirty times a second, and jumps up at the end."""
    voice = colour("frog", sing("frog", midi, length, "ga", force))
    t = np.arange(len(voice)) / RATE
    rattle = np.clip(0.35 + np.sin(2 * np.pi * (29 + 12 * t / t[-1]) * t), 0, 1)
    sides = [voice * (0.25 + 0.9 * np.roll(rattle, shift)) for shift in (0, 400)]
    return np.stack(sides) * np.where(t > 0.62 * length, 1.25, 1.0)


@drum(level=0.4, room=0.25)
def claves(force):
    """Two pieces of the mast."""
    t = timeline(0.12)
    out = np.sin(2 * np.pi * 2480 * t) * np.exp(-t * 60) + 0.3 * np.sin(2 * np.pi * 5130 * t) * np.exp(-t * 110)
    return pan(fade_ends(out, 0.0003, 0.02), 0.45) * force * 0.5


@drum(level=0.45, room=0.1, hall=0.2)
def splash(force):
    """The bow comes down on a wave."""
    t = timeline(0.9)
    sides = [bandpass(noise(len(t), 71 + s), 450, 6500) * np.minimum(1, t / 0.012) * np.exp(-t * 5.5) for s in (0, 1)]
    thud = np.sin(2 * np.pi * np.cumsum(60 + 70 * np.exp(-t * 30)) / RATE) * np.exp(-t * 12)
    return fade_ends(np.stack(sides) * 1.3 + thud * 0.7, 0.001, 0.1) * force


@drum(level=0.35, room=0.1)
def honk(force):
    """Two horns on the windscreen, a third apart."""
    t = timeline(0.3)
    out = sum(np.sign(np.sin(2 * np.pi * f * t)) for f in (392, 494, 588)) / 3
    return pan(bell(out * envelope(t, 0.22, 0.01, 0.06), 1400, 5), 0.3) * force * 0.4


ONCE = "x" + "." * 127

CHUG = Layer("engine", bass="1.1.1.1.1.1.5.8.", level=1, ducked=0.3)
ROLL_ON = Layer("bass", bass="1---5-8-1---5-<-", level=0.5)
SKANK = Layer("combo", chords="..x...x...x...x.", level=-8, side=0.35, shorten=0.4)
ORGAN = Layer("combo", chords="x---------------", level=-13, side=0.3)
TWANG = Layer("surf", chords="x..x..x...x.x...", level=-8, side=-0.35)
WAKE = Layer("synth", broken="x.x.x.x.x.x.x.x.", level=-12, echo=0.3, shorten=0.5, side=0.2)
SKY = Layer("pad", chords="x---------------", level=-12, ducked=0.6)

SURF = dict(kick="x.....x.x.......", snare="....x..x....x...", ride="x.x.x.x.x.x.x.x.", tambourine="....x.......x...")
TOMTOM = dict(kick="x.......x.......", low_tom="x..x..x.x..x..x.", high_tom="....x.......x...", shaker="..x...x...x...x.",
              claves="x..x..x...x.x...")
RACE = dict(kick="x...x...x...x...", snare="....x.......x..o", open_hat="..x...x...x...x.", hat="x.x.x.x.x.x.x.x.")
SKA = dict(kick="x.......x.......", snare="....x.......x...", hat="x.xxx.xxx.xxx.xx", claves="..x.x...x..x..x.")
FILL = dict(kick="x...x...x...x...", snare="x.xxx.xx........", high_tom="........xx......", mid_tom="..........xx....",
    low_tom="............xxxx")
