"""The hand-held game from the flea market: two pulse waves, one triangle, some noise, and nothing that rings on."""

import numpy as np

from drums import drum, sine
from dsp import add, chipped, fade_ends, hertz, noise, pan, seconds
from instruments import envelope, instrument, partials_below, play_table, timeline, wave_table
from singers import SINGERS, Singer, colour, sing
from song import Layer

SINGERS["pixel_fox"] = Singer(1.12, 1.2, 0.02, ("de", "bo", "da", "bi"), 0.4, 0.4, 0.004, drive=1.4, presence=1.0,
    widen=2.0, steps=4)
SINGERS["pixel_owl"] = Singer(1.08, 0.75, 0.05, ("du", "ho", "da", "hu"), 0.3, 0.3, 0.006, presence=6.0, widen=1.5, steps=4)
SINGERS["hero"] = Singer(0.92, 0.9, 0.05, ("de", "ho", "ha", "di"), 1.2, 1.0, 0.008, presence=4.0, widen=1.4, octave=-1,
    steps=4)
SINGERS["cross_hero"] = Singer(0.9, 1.0, 0.05, ("de", "go", "ba", "di"), 0.5, 0.5, 0.004, drive=1.8, presence=3.0,
    widen=1.6, octave=-1, steps=5)
SINGERS["glitch"] = Singer(0.8, 1.0, 0.03, ("de", "go", "ga", "di"), 3.0, 0.0, 0.002, drive=2.2, presence=2.0, widen=1.6,
    octave=-1, steps=9)
PLAYERS = {"bf": "pixel_fox", "gf": "pixel_owl"}


def pulse_table(frequency, width):
    k = partials_below(frequency, 14000, 70)
    return wave_table(np.sin(np.pi * k * width) / k)


def pulse(midi, length, force, width, vibrato=0.25):
    t = timeline(length + 0.02)
    bend = vibrato * np.sin(2 * np.pi * 6.5 * t) * (t > 0.18)
    out = play_table(pulse_table(hertz(midi), width), hertz(midi) * 2 ** (bend / 12), len(t))
    loud = np.ceil(15 * (0.55 + 0.45 * np.exp(-t * 5))) / 15       # a chip knows sixteen volumes
    return out * loud * envelope(t, length, 0.001, 0.015) * (0.4 + 0.6 * force) * 0.5


@instrument()
def lead(midi, length, force):
    return pulse(midi, length, force, 0.25)


@instrument()
def reed(midi, length, force):
    """The thin one, for second voices."""
    return pulse(midi, length, force, 0.125)


@instrument(middle=64)
def chip_chord(midi, length, force):
    return pulse(midi, length, force, 0.5, 0.0)


@instrument(middle=38)
def triangle(midi, length, force):
    """A triangle in sixteen steps: the bass of every game of that year."""
    t = timeline(length + 0.02)
    place = np.cumsum(np.full(len(t), hertz(midi) / 44100)) % 1
    stairs = np.round((2 * np.abs(2 * place - 1) - 1) * 7.5) / 7.5
    return stairs * envelope(t, length, 0.001, 0.02) * (0.6 + 0.4 * force)


def rustle(length, held, fall, seed):
    t = timeline(length)
    return fade_ends(noise(len(t), seed)[np.arange(len(t)) // held * held] * np.exp(-t * fall), 0.0003, 0.01)


@drum(level=0.8, room=0.0)
def pixel_kick(force):
    t = timeline(0.16)
    return fade_ends(chipped(np.sign(sine(45 + 260 * np.exp(-t * 45))) * np.exp(-t * 16), 3, 15), 0.0003, 0.02) * force * 0.9


@drum(level=0.5, room=0.03)
def pixel_snare(force):
    return rustle(0.18, 5, 22, 41) * force


@drum(level=0.34, room=0.0)
def pixel_hat(force):
    return pan(rustle(0.05, 2, 75, 42), 0.2) * force * 0.8


@drum(level=0.35, room=0.05)
def pixel_crash(force):
    return rustle(0.9, 3, 5, 43) * force * 0.7


@drum(level=0.35, room=0.0)
def coin(force):
    """Somebody has found a coin."""
    t = timeline(0.3)
    tone = np.where(t < 0.06, 988, 1319)
    return pan(np.sign(np.sin(2 * np.pi * np.cumsum(tone) / 44100)) * np.exp(-np.maximum(0, t - 0.06) * 14),
        -0.3) * force * 0.3


@drum(level=0.6, room=0.1)
def swoon(force):
    """Eight pixels of crowd sigh and fall over."""
    out = np.zeros((2, seconds(0.9)))
    for i, pitch in enumerate((76, 79, 83, 72)):
        voice = colour("pixel_owl", sing("pixel_owl", pitch, 0.55, "ha"))
        n = np.arange(len(voice))
        add(out, pan(np.interp(n * (1 - 0.28 * n / len(voice)), n, voice), (i - 1.5) / 2), seconds(0.03 * i), 0.5)
    return out * force


ONCE = "x" + "." * 127

BASS = Layer("triangle", bass="1.1.8.1.1.1.5.8.", level=0, room=0.0, shorten=0.8)
WALK = Layer("triangle", bass="1---5---8---5-<-", level=0, room=0.0, shorten=0.7)
DRIVE = Layer("triangle", bass="1.8.1.8.1.8.1.8.", level=1, room=0.0, shorten=0.8)
RIPPLE = Layer("reed", broken="xxxxxxxxxxxxxxxx", level=-9, room=0.0, echo=0.15, side=0.3)
COMP = Layer("chip_chord", chords="..x...x...x...x.", level=-8, room=0.0, side=-0.3, shorten=0.4)

BEAT = dict(pixel_kick="x.....x.x.......", pixel_snare="....x.......x...", pixel_hat="x.x.x.x.x.x.x.x.")
BOSSA = dict(pixel_kick="x.....xxx.....xx", pixel_snare="x..x...x..x.x...", pixel_hat="x.xxx.xxx.xxx.xx")
RUN = dict(pixel_kick="x..x..x...x..x..", pixel_snare="....x..x....x..x", pixel_hat="xxx.xxx.xxx.xxx.")
FLOOR = dict(pixel_kick="x...x...x...x...", pixel_snare="....x.......x.xx", pixel_hat="..x...x...x...x.")
FILL = dict(pixel_kick="x...x...x...x...", pixel_snare="x..x..x.x.xxxxxx")
