"""The fuse box of the fish hall."""

import numpy as np

from bands.market import mugs
from dsp import add, bandpass, noise, seconds
from drums import kick, knock, rim
from foley import in_room, slide, timeline
from studio import stereo


def hum(length, shape):
    """Neon tubes: the mains, its odd overtones and a little sizzle."""
    t = timeline(length)
    tone = sum(np.sign(np.sin(2 * np.pi * 100 * k * t)) / k for k in (1, 3)) * 0.15
    return stereo((tone + bandpass(noise(len(t), 3), 3000, 9000) * 0.2) * shape(t))


def lever(out, start):
    """A switch as long as an arm."""
    for late, drum, force in ((0, rim, 0.6), (0.05, knock, 1.0), (0.055, kick, 0.9), (0.06, mugs, 0.3)):
        add(out, stereo(drum(force)), seconds(start + late))


def off():
    out = np.zeros((2, seconds(2.4)))
    add(out, hum(0.3, lambda t: 0.5 + 0 * t), 0)
    lever(out, 0.25)
    add(out, stereo(slide(1.6, 190, 28, 1.6, 0.6)), seconds(0.32), 0.6)
    return in_room(out, 0.6)


def on():
    out = np.zeros((2, seconds(2.2)))
    lever(out, 0)
    flicker = ((0.12, 0.05), (0.24, 0.04), (0.42, 0.1), (0.6, 1.4))
    add(out, hum(2.1, lambda t: sum((t > a) * (t < a + b) for a, b in flicker) * np.clip((2.1 - t) / 1.2, 0, 1)), 0, 0.7)
    for start, _ in flicker:
        add(out, stereo(mugs(0.35)), seconds(start))
    return in_room(out, 0.6)


SOUNDS = {"Lights_Shut_off": off, "Lights_Turn_On": on}
