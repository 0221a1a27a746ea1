#!/usr/bin/python3
"""Draws the cone of a spotlight, the smoke in it, and the beam of the lighthouse. The game adds them up like light."""

import random

import cairo
from PIL import ImageFilter

from images import as_image
from kit import Canvas, ellipse, fill, mix, polygon, rgba
from palette import AMBER, AMBER_LIGHT, CREAM, NIGHT_LIGHT
from sheets import save_picture


LIGHT = mix(AMBER_LIGHT, AMBER, 0.35)
MIST = mix(NIGHT_LIGHT, CREAM, 0.4)


def cone():
    """From above the stage down to a pool around somebody's feet."""
    canvas = Canvas(500, 1000)
    for inset, strength in ((0, 0.28), (34, 0.24), (72, 0.2)):
        sides = [(210 + inset / 3, -40), (290 - inset / 3, -40), (478 - inset, 948), (22 + inset, 948)]
        fill(canvas.context, polygon(sides, 0), LIGHT, strength)
    fill(canvas.context, ellipse(250, 948, 228, 42), CREAM, 0.5)
    fill(canvas.context, ellipse(250, 948, 168, 28), CREAM, 0.4)
    return as_image(canvas).filter(ImageFilter.GaussianBlur(5))


def beam():
    """What the lamp of a lighthouse throws to the right: two cones that end in the dark."""
    canvas = Canvas(1400, 300)
    for half, strength in ((140, 0.4), (80, 0.45)):
        fade = cairo.LinearGradient(0, 0, 1400, 0)
        fade.add_color_stop_rgba(0, *rgba(AMBER_LIGHT, strength))
        fade.add_color_stop_rgba(1, *rgba(AMBER_LIGHT, 0))
        polygon([(0, 144), (1400, 150 - half), (1400, 150 + half), (0, 156)], 0)(canvas.context)
        canvas.context.set_source(fade)
        canvas.context.fill()
    return canvas


def bank():
    canvas = Canvas(1600, 300)
    dice = random.Random(3)
    for _ in range(130):
        x = dice.uniform(100, 1500)
        reach = min(1, 1.15 - abs(x - 800) / 800)  # thin at both ends
        y = 215 - dice.uniform(0, 105) * reach
        radius = dice.uniform(30, 62) * (0.5 + reach / 2)
        fill(canvas.context, ellipse(x, y, radius * 2.1, radius), MIST, 0.017)
    return as_image(canvas).filter(ImageFilter.GaussianBlur(14))


if __name__ == "__main__":
    save_picture("spotlight.png", cone())
    save_picture("smoke.png", bank())
    save_picture("beam.png", beam(), colours=0)
