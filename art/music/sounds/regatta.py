"""Speedboats, and what a low bridge does to dancers: they bump, they squeal, they swim."""

import numpy as np

from bands.boat import honk, splash
from drums import knock
from dsp import RATE, add, bandpass, noise, pan, seconds
from foley import in_room, slide, timeline
from singers import colour, sing


def boat(pitch, horn):
    """It is past before one has turned the head."""
    t = timeline(2.0)
    near = np.exp(-((t - 0.8) / 0.32) ** 2)
    curve = pitch * np.where(t < 0.8, 1.0, 0.0) + pitch * 0.8 * (t >= 0.8)
    motor = np.sign(np.sin(2 * np.pi * np.cumsum(curve) / RATE)) * 0.4
    spray = bandpass(noise(len(t), int(pitch)), 900, 7000) * np.exp(-((t - 1.0) / 0.4) ** 2)
    place = np.clip((t - 0.8) * 2.2, -1, 1)
    out = (motor * near + spray * 0.9) * np.stack((1 - 0.8 * np.clip(place, 0, 1), 1 + 0.8 * np.clip(place, -1, 0)))
    if horn:
        add(out, honk(1.0), seconds(0.45), 0.7)
    return out


def overboard():
    """Five of them, one after the other."""
    out = np.zeros((2, seconds(2.6)))
    for i, pitch in enumerate((76, 79, 74, 81, 77)):
        start = 0.11 * i
        add(out, pan(knock(1.0), (i - 2) / 3), seconds(start), 0.7)
        squeal = colour("clack", sing("clack", pitch, 0.35, "hi"))
        n = np.arange(len(squeal))
        add(out, pan(np.interp(n * (1 - 0.25 * n / len(squeal)), n, squeal), (i - 2) / 3), seconds(start + 0.04), 0.8)
        add(out, splash(1.0), seconds(start + 0.5), 0.5)
    for i in range(6):
        add(out, pan(slide(0.08, 300 + 70 * i, 650 + 90 * i, 28), (-1) ** i * 0.4), seconds(1.5 + 0.12 * i), 0.25)
    return in_room(out, 0.2)


SOUNDS = {"carPass0": lambda: boat(112, False), "carPass1": lambda: boat(140, True), "dancerdeath": overboard}
