"""Weather for the lighthouse keeper's windows."""

import numpy as np

from bands.cliff import gust, thunder
from dsp import add, seconds


def struck(near):
    """Near: a crack that wakes the house. Far: it rolls away over the water."""
    out = np.zeros((2, seconds(4.5)))
    add(out, thunder(1.0), 0, near)
    add(out, thunder(0.6)[::-1], seconds(0.5), 1.2 - near / 2)
    add(out, thunder(0.5), seconds(1.3), 1.3 - near)
    add(out, gust(0.4), seconds(1.0))
    return out


SOUNDS = {"thunder_1": lambda: struck(1.0), "thunder_2": lambda: struck(0.5)}
