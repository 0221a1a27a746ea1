#!/usr/bin/python3
"""What the play field shows in letters: ratings, combo, digits and the count-in."""

import math

import palette
from kit import Canvas, curve, ellipse, fill, limb, mix, paint, polygon, save_picture, stroke, with_clip
from lettering import Pen, word
from palette import (AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_DARK, BLUE_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT,
                     GREEN, GREEN_DARK, INK)

RATING_SIZE = (400, 150)
RATING_OUTLINE = 8.5          # ratings are shown at 0.7 of their size


def over(canvas, letters):
    """Letters in front of a drawing of the same size."""
    picture = canvas.image()
    picture.alpha_composite(letters)
    return picture


# Ratings: how well the lighthouse can be seen.

def burst(x, y, reach_x, reach_y, rays, depth, radius):
    """A flat sun with so many rays, wider than it is high."""
    corners = []
    for i in range(rays * 2):
        angle, reach = math.pi * i / rays, (1 if i % 2 else depth)
        corners.append((x + reach_x * reach * math.cos(angle), y + reach_y * reach * math.sin(angle)))
    return polygon(corners, radius)


def beams(context):
    middle = RATING_SIZE[0] / 2, RATING_SIZE[1] / 2
    paint(context, burst(*middle, 192, 67, 15, 0.74, 4), AMBER_LIGHT, "#F7C766", (-4, -5), 6)
    fill(context, burst(*middle, 150, 50, 15, 0.74, 3), CREAM_LIGHT)


def twinkles(context):
    for x, y, size in ((30, 30, 22), (368, 112, 24), (352, 24, 14), (52, 122, 12)):
        corners = []
        for i in range(8):
            reach, angle = (size if i % 2 else size * 0.34), math.tau * i / 8 + math.tau / 8
            corners.append((x + reach * math.cos(angle), y + reach * math.sin(angle)))
        paint(context, polygon(corners, 2), CREAM_LIGHT, outline=6)


def waves(context):
    points = [(24 + 22 * i, 128 + 5 * (-1) ** i) for i in range(17)]
    stroke(context, curve(points), INK, 22)
    stroke(context, curve(points), BLUE_LIGHT, 8)


def fog(context):
    for x, y, length in ((40, 36, 170), (200, 24, 150), (20, 118, 190), (226, 126, 150)):
        bank = limb([(x, y), (x + length / 2, y - 5), (x + length, y)], [20, 28, 18])
        paint(context, bank, "#C9CCE4", "#A3A8CC", (0, -6), 6)


def drips(context):
    for x, y, size in ((62, 122, 1.0), (128, 130, 0.75), (262, 128, 1.05), (330, 118, 0.8)):
        drop = limb([(x, y - 20 * size), (x, y - 6 * size), (x, y + 4 * size)], [3 * size, 12 * size, 19 * size])
        paint(context, drop, BLUE, BLUE_DARK, (-3, -3), 6)


RATINGS = {
    "marv": ("Beaming!", AMBER, AMBER_DARK, beams, 0.74, lambda part: (9 * math.sin(math.pi * part), 8 * (part - 0.5))),
    "sick": ("Bright!", GREEN, GREEN_DARK, twinkles, 0.84, lambda part: (5 * math.sin(math.pi * part), 5 * (part - 0.5))),
    "good": ("Steady", BLUE, BLUE_DARK, waves, 0.86, lambda part: (9, 0)),
    "bad": ("Foggy", "#A79BD6", "#7A6FB4", fog, 0.9, lambda part: (3 * math.sin(9 * part), 7 * math.sin(7 * part))),
    "shit": ("Soggy", "#7FA0C4", "#55749E", drips, 0.9, lambda part: (12 - 16 * math.sin(math.pi * part), 10 * (0.5 - part))),
}


def rating(text, colour, shade, behind, size, place):
    pen = Pen(width=1.1).sized(1.5 * size, outline=RATING_OUTLINE, colour=colour, shade=shade)
    canvas = Canvas(*RATING_SIZE)
    behind(canvas.context)
    return over(canvas, word(text, pen, RATING_SIZE, place))


def digit(name):
    pen = Pen(width=1.14).sized(1.42, outline=11)
    return word(name, pen, (90, 110))


# The count-in: three lanterns light up one after another.

COUNT_SIZE = (600, 350)


def lantern(number, colour):
    plain, dark, light = (getattr(palette, colour + ending) for ending in ("", "_DARK", "_LIGHT"))
    canvas = Canvas(*COUNT_SIZE)
    context = canvas.context
    x, y = COUNT_SIZE[0] / 2, 172
    for spread, alpha in ((174, 0.22), (150, 0.3)):
        fill(context, ellipse(x, y, spread * 1.12, spread * 0.96), light, alpha)
    stroke(context, curve([(x, 2), (x, 40)]), INK, 10)
    body = ellipse(x, y, 138, 116)
    paint(context, body, plain, dark, (-12, -14), 8)

    def paper():
        fill(context, ellipse(x - 6, y - 6, 104, 88), mix(plain, light, 0.5))
        for bend in (-1, -0.5, 0, 0.5, 1):
            rib = curve([(x + 30 * bend, y - 122), (x + 132 * bend, y), (x + 30 * bend, y + 122)])
            stroke(context, rib, dark, 4, 0.5)
    with_clip(context, body, paper)
    for top in (y - 126, y + 104):
        cap = polygon([(x - 52, top), (x + 52, top), (x + 46, top + 24), (x - 46, top + 24)], 8)
        paint(context, cap, AMBER, AMBER_DARK, (-6, -7), 8)
    for side in (-16, 0, 16):
        paint(context, limb([(x + side * 0.6, y + 134), (x + side, y + 164)], [8, 10]), AMBER, outline=5)
    pen = Pen(width=1.12).sized(2.75, outline=9, colour=CREAM_LIGHT)
    return over(canvas, word(number, pen, (600, 344)))


def go():
    canvas = Canvas(*COUNT_SIZE)
    context = canvas.context
    middle = COUNT_SIZE[0] / 2, COUNT_SIZE[1] / 2
    paint(context, burst(*middle, 286, 164, 18, 0.76, 9), AMBER, AMBER_DARK, (-9, -11), 8)
    fill(context, burst(*middle, 229, 131, 18, 0.76, 7), AMBER_LIGHT)
    pen = Pen(width=1.16).sized(3.3, outline=10, gap=10)
    tints = [(palette.RED, palette.RED_DARK), (palette.BLUE, palette.BLUE_DARK), (palette.GREEN, palette.GREEN_DARK)]
    return over(canvas, word("go!", pen, COUNT_SIZE, lambda part: (8 * math.sin(math.pi * part), 14 * (part - 0.5)), tints))


if __name__ == "__main__":
    for name, details in RATINGS.items():
        save_picture(f"{name}.png", rating(*details))
    combo_pen = Pen(width=1.1).sized(1.32, outline=RATING_OUTLINE, colour=CREAM, shade=CREAM_DARK)
    save_picture("combo.png", word("Combo", combo_pen, (350, 110)))
    for name in "0123456789":
        save_picture(f"num{name}.png", digit(name))
    for name, colour in (("3", "PURPLE"), ("2", "BLUE"), ("1", "GREEN")):
        save_picture(f"{name}.png", lantern(name, colour))
    save_picture("go.png", go())
