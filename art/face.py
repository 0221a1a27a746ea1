"""Eyes and mouths that many faces share."""

import math

from kit import circle, curve, ellipse, fill, mix, paint, polygon, stroke, with_clip
from palette import AMBER, CREAM_LIGHT, INK, NIGHT, RED, RED_DARK

THROAT = mix(RED_DARK, NIGHT, 0.55)


def bow(x, y, half_width, depth):
    """A shallow arc: shut eyes, lips."""
    return curve([(x + half_width * t, y + depth * (0.5 - t * t)) for t in (-1, -0.6, -0.2, 0.2, 0.6, 1)])


def open_mouth(context, x, y, half_width, depth, teeth=lambda: None):
    """Hangs from its upper edge at `y`, a tongue on its floor. `teeth` draws inside."""
    floor = y + depth
    corners = [(x - half_width, y), (x + half_width, y), (x + half_width * 0.68, floor), (x - half_width * 0.68, floor)]
    shape = polygon(corners, [8, 8, 24, 24])
    paint(context, shape, THROAT)
    with_clip(context, shape, lambda: fill(context, ellipse(x, floor + 4, half_width * 0.62, 20), RED))
    with_clip(context, shape, teeth)


def lidded_eye(context, pose, x, y, side, lid_colour, radius=40, iris=AMBER):
    """`pose.lids` is 0 for wide awake, 1 for asleep; `pose.eyes` can be happy, tight or scared instead.

    `side` is -1 for the left eye, 1 for the right: lids sink towards the nose.
    """
    size = radius / 40
    if pose.eyes == "happy":
        arc = [(x + 26 * t * size, y + (14 - 26 * (1 - t * t)) * size) for t in (-1, -0.6, -0.2, 0.2, 0.6, 1)]
        stroke(context, curve(arc), INK, 9 * size**0.5)
        return
    if pose.eyes == "tight":
        angle = [(side * 20, -18), (-side * 18, 0), (side * 20, 18)]
        stroke(context, curve([(x + a * size, y + b * size) for a, b in angle], 0), INK, 9 * size**0.5)
        return
    fill(context, circle(x, y, radius + 5), INK)
    ball = circle(x, y, radius)
    fill(context, ball, iris)
    look_x, look_y = x + pose.turn * 10 * size, y + pose.nod * 10 * size
    pupil = (11 if pose.eyes == "scared" else 22) * size
    fill(context, circle(look_x, look_y, pupil), INK)
    fill(context, circle(look_x - 8 * size, look_y - 9 * size, pupil * 0.36), CREAM_LIGHT)
    lid, slant, reach = y - radius + pose.lids * radius * 2, side * 5 * size, 1.5 * radius
    cover = polygon(
        [(x - reach, y - radius * 2), (x + reach, y - radius * 2), (x + reach, lid + slant),
         (x - reach, lid - slant)], 1
    )
    edge = curve([(x - reach, lid - slant), (x + reach, lid + slant)])
    with_clip(context, ball, lambda: fill(context, cover, lid_colour))
    with_clip(context, ball, lambda: stroke(context, edge, INK, 6))


def dizzy_eye(context, x, y):
    turns = [(x + math.cos(i * 0.8) * i * 1.15, y + math.sin(i * 0.8) * i * 1.15) for i in range(17)]
    stroke(context, curve(turns), INK, 5)


def sparkling_dot(context, x, y, size=1.0):
    """A small friendly eye."""
    fill(context, ellipse(x, y, 14 * size, 21 * size), INK)
    fill(context, ellipse(x - 4 * size, y - 8 * size, 5.5 * size, 7 * size), CREAM_LIGHT)
    fill(context, ellipse(x + 5 * size, y + 9 * size, 3 * size, 3.5 * size), CREAM_LIGHT, 0.7)
