"""The drum kit. Each drum is a function of force (0 to 1) that returns one stroke."""

from dataclasses import dataclass
from functools import lru_cache

import numpy as np

from dsp import RATE, add, bandpass, fade_ends, highpass, noise, pan, saturate, seconds
from singers import colour, sing


KIT = {}            # name in the scores -> its stroke
PLACES = {}         # and where it stands


@dataclass(frozen=True)
class Place:
    level: float
    room: float = 0.08      # share that is sent into a small room, and into the hall
    hall: float = 0.0


def drum(level, room=0.08, hall=0.0, name=None):
    """Puts a stroke into the kit; bands add their own in the same way."""
    def add(stroke):
        key = name or stroke.__name__
        assert key not in KIT, f"two drums are called {key}"
        KIT[key], PLACES[key] = lru_cache(None)(stroke), Place(level, room, hall)
        return KIT[key]
    return add


def timeline(length):
    return np.arange(seconds(length)) / RATE


def sine(curve):
    return np.sin(2 * np.pi * np.cumsum(curve) / RATE)


def metal(t, seed):
    """Many square-ish tones that don't agree: the heart of every cymbal."""
    out = np.zeros(len(t))
    for f in (2050, 3113, 3742, 4211, 5437, 6327, 7919, 9043):
        out += np.sign(np.sin(2 * np.pi * f * (1 + seed * 0.003) * t))
    return out / 8


@drum(0.75, room=0.02)
def kick(force):
    t = timeline(0.32)
    body = sine(48 + 130 * np.exp(-t * 38) + 260 * np.exp(-t * 220)) * np.exp(-t * 9)
    click = highpass(noise(len(t), 1), 1500) * np.exp(-t * 400) * 0.3
    return fade_ends(saturate(body * 1.25 + click, 1.7), 0.0005, 0.05) * force


@drum(0.6, room=0.22, hall=0.06)
def snare(force):
    t = timeline(0.3)
    skin = sine(185 + 90 * np.exp(-t * 60)) * np.exp(-t * 24) + 0.5 * np.sin(2 * np.pi * 331 * t) * np.exp(-t * 34)
    wires = bandpass(noise(len(t), 2), 1200, 9000) * (np.exp(-t * 17) + 0.6 * np.exp(-t * 90))
    return fade_ends(saturate(skin * 0.75 + wires * 1.5, 1.5), 0.0005, 0.06) * force


@drum(0.5, room=0.25, hall=0.06)
def clap(force):
    t = timeline(0.28)
    shape = sum(np.exp(-np.maximum(0, t - d) * 130) * (t >= d) for d in (0, 0.011, 0.021)) * 0.5
    shape += np.exp(-np.maximum(0, t - 0.028) * 19) * (t >= 0.028)
    left, right = (bandpass(noise(len(t), s), 900, 3800, 2) * shape for s in (3, 4))
    return np.stack((left + right * 0.4, right + left * 0.4)) * force * 1.1


@drum(0.4, room=0.25)
def rim(force):
    t = timeline(0.08)
    out = np.sin(2 * np.pi * 1710 * t) * np.exp(-t * 90) + np.sin(2 * np.pi * 480 * t) * np.exp(-t * 70)
    return fade_ends(out + highpass(noise(len(t), 5), 3000) * np.exp(-t * 500), 0.0003, 0.01) * force * 0.5


@drum(0.42)
def hat(force):
    t = timeline(0.09)
    out = highpass(metal(t, 0) + 0.7 * noise(len(t), 6), 7000, 3) * np.exp(-t * (75 - 25 * force))
    return pan(fade_ends(out, 0.0005, 0.02), 0.25) * force * 0.55


@drum(0.34)
def open_hat(force):
    t = timeline(0.34)
    out = highpass(metal(t, 1) + 0.8 * noise(len(t), 7), 6500, 3) * np.exp(-t * 10)
    return pan(fade_ends(out, 0.001, 0.05), 0.25) * force * 0.5


@drum(0.38)
def shaker(force):
    t = timeline(0.1)
    shape = np.minimum(1, t / 0.022) * np.exp(-np.maximum(0, t - 0.022) * 55)
    return pan(bandpass(noise(len(t), 8), 5000, 11000) * shape, -0.35) * force * 0.7


@drum(0.3)
def tambourine(force):
    t = timeline(0.22)
    jingle = sum(np.sin(2 * np.pi * f * t) * np.exp(-t * (16 + i * 3)) for i, f in enumerate((6120, 7350, 8410, 9870)))
    out = jingle * 0.3 + highpass(noise(len(t), 9), 6000) * np.exp(-t * 35)
    return pan(fade_ends(out, 0.001, 0.04), -0.4) * force * 0.4


@drum(0.4)
def ride(force):
    t = timeline(0.7)
    out = highpass(metal(t, 2), 4500) * np.exp(-t * 6) * 0.6 + np.sin(2 * np.pi * 3650 * t) * np.exp(-t * 22) * 0.25
    return pan(fade_ends(out, 0.0005, 0.1), 0.4) * force * 0.5


@drum(0.38, room=0.15, hall=0.06)
def crash(force):
    t = timeline(2.2)
    sides = [highpass(metal(t, 3 + s) * 0.6 + noise(len(t), 10 + s), 3200, 2) * np.exp(-t * 2.3) for s in (0, 1)]
    return fade_ends(np.stack(sides), 0.002, 0.4) * force * 0.42


def tom(name, tone, side, level):
    @drum(level, name=name)
    def stroke(force):
        t = timeline(0.4)
        out = sine(tone * (1 + 0.7 * np.exp(-t * 30))) * np.exp(-t * 9)
        out += bandpass(noise(len(t), int(tone)), 300, 3000) * np.exp(-t * 60) * 0.3
        return pan(fade_ends(saturate(out, 1.4), 0.0005, 0.05), side) * force * 0.85


tom("high_tom", 190, -0.4, 0.55)
tom("mid_tom", 140, 0.05, 0.55)
tom("low_tom", 98, 0.45, 0.6)


@drum(0.5)
def rise(force):
    """Wind that swells for two seconds; written where it ends."""
    t = timeline(2.0)
    sides = [highpass(noise(len(t), 20 + s), 1500, 1) * (t / 2) ** 3 for s in (0, 1)]
    return fade_ends(np.stack(sides), 0.05, 0.01) * force * 0.3


@drum(0.55, room=0.2)
def knock(force):
    """A fist on an empty barrel."""
    t = timeline(0.25)
    out = sine(92 + 60 * np.exp(-t * 50)) * np.exp(-t * 16) + 0.4 * np.sin(2 * np.pi * 243 * t) * np.exp(-t * 30)
    return fade_ends(saturate(out, 1.5), 0.0008, 0.04) * force * 0.8


@drum(0.7, room=0.25, hall=0.25)
def crowd(force):
    """Hey! Everybody on the quay, almost at once."""
    out = np.zeros((2, seconds(0.5)))
    people = ("dad", 52), ("gf", 69), ("dad", 57), ("clack", 76), ("gf", 64), ("bf", 72), ("dad", 60)
    for i, (who, pitch) in enumerate(people):
        shout = colour(who, sing(who, pitch, 0.15, "he"))
        add(out, pan(shout, (i - 3) / 4), seconds(0.005 * (i * 3 % 7)), 0.35)
    return out * force
