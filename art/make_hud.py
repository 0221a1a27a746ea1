#!/usr/bin/python3
"""Frames of the bars, and the pattern tiles that drift behind menus."""

import cairo

from kit import Canvas, box, ellipse, fill, polygon, save_picture
from palette import CREAM_LIGHT, INK

WHITE = "#FFFFFF"


def health_bar():
    """The game lays the coloured bar over it, 4 pixels from each edge; the editor tints all of it."""
    canvas = Canvas(604, 20)
    fill(canvas.context, box(0, 0, 604, 20, 6), INK)
    fill(canvas.context, box(2, 2, 600, 16, 4), CREAM_LIGHT)
    return canvas


def time_bar():
    canvas = Canvas(400, 19)
    fill(canvas.context, box(0, 0, 400, 19, 6), WHITE)
    return canvas


# The tiles: a checkerboard of rounded fields, out of which a lantern and a boat are cut.

TILE = 200


def lantern_sign(x, y):
    return [ellipse(x, y, 25, 21), box(x - 11, y - 31, 22, 7, 3), box(x - 11, y + 24, 22, 7, 3)]


def boat_sign(x, y):
    hull = polygon([(x - 31, y + 8), (x + 31, y + 8), (x + 20, y + 26), (x - 20, y + 26)], 6)
    return [hull, polygon([(x - 3, y - 30), (x - 3, y + 2), (x - 26, y + 2)], 4),
            polygon([(x + 4, y - 24), (x + 4, y + 2), (x + 23, y + 2)], 4)]


def checker(alpha):
    canvas = Canvas(TILE, TILE)
    context = canvas.context
    for x, y, sign in ((50, 50, lantern_sign), (150, 150, boat_sign)):
        fill(context, box(x - 46, y - 46, 92, 92, 20), WHITE, alpha)
        context.set_operator(cairo.OPERATOR_CLEAR)
        for part in sign(x, y):
            fill(context, part, WHITE)
        context.set_operator(cairo.OPERATOR_OVER)
    return canvas


if __name__ == "__main__":
    save_picture("healthBar.png", health_bar())
    save_picture("timeBar.png", time_bar())
    save_picture("Substate_Checker.png", checker(0.2))
    save_picture("Free_Checker.png", checker(0.26))
