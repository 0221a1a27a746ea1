"""The night tram, heard from the roof above its line."""

import numpy as np

from bands.tram import ding, rails, spark
from dsp import RATE, add, bandpass, lowpass, noise, seconds
from foley import in_room, timeline

ARRIVES, GONE = 4.7, 6.7     # seconds; the picture follows the sound


def train():
    """Two rings far away, wheels that come nearer, everything at once, and a wire that still hums."""
    length = 7.4
    out = np.zeros((2, seconds(length)))
    for start in (0.0, 0.35):
        add(out, ding(1.0), seconds(start), 0.25)
    at = 0.9
    while at < GONE + 0.3:
        near = np.exp(-((at - (ARRIVES + GONE) / 2) / 1.3) ** 2)
        add(out, rails(1.0), seconds(at), 0.12 + 1.6 * near)
        at += 0.27 - 0.08 * near
    t = timeline(length)
    near = np.exp(-((t - (ARRIVES + GONE) / 2) / 1.05) ** 2)
    for side in (0, 1):
        rumble = lowpass(noise(len(t), 91 + side), 160) * 5 + bandpass(noise(len(t), 93 + side), 300, 2600) * 0.7
        out[side] += rumble * near * 0.8
    pitch = 520 * np.where(t < (ARRIVES + GONE) / 2, 1.06, 0.94)
    out += np.sin(2 * np.pi * np.cumsum(pitch) / RATE) * near ** 2 * 0.1
    for start in (ARRIVES + 0.2, ARRIVES + 0.9, GONE):
        add(out, spark(1.0), seconds(start), 0.8)
    return in_room(out, 0.15)


SOUNDS = {"train_passes": train}
