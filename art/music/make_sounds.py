#!/usr/bin/python3
"""Makes the short sounds: ./make_sounds.py [name ...]

Each module in `sounds/` holds a table of them; a name is a module's or a sound's.
"""

import importlib
import sys

import numpy as np

from build import ASSETS, HERE
from dsp import RATE, fade_ends, gain, loudness
from mastering import save

LOUDNESS, PEAK = -15.5, -5.0        # what is short or sharp reaches the peak first, and stays softer


def level(sound):
    """Equally loud for all, without the silence behind."""
    highest = np.abs(sound).max()
    loud = np.flatnonzero(np.abs(sound).max(axis=0) > 0.002 * highest)
    return fade_ends(sound[:, :loud[-1] + 1] * min(gain(PEAK) / highest, gain(LOUDNESS - loudness(sound))), 0.0005, 0.01)


if __name__ == "__main__":
    wanted = sys.argv[1:]
    for module in sorted(p.stem for p in (HERE / "sounds").glob("*.py")):
        for key, make in importlib.import_module(f"sounds.{module}").SOUNDS.items():
            if not wanted or module in wanted or key in wanted:
                sound = level(make())
                save(sound, ASSETS / "sounds" / f"{key}.ogg", 4, key)
                print(f"{key:22} {sound.shape[1] / RATE:5.2f} s")
