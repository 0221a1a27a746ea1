#!/usr/bin/python3
"""Draws the first stage: a harbour quay at dusk."""

import os
import random

from figure import ASSETS, write_json
from waterfront import cloud, glints, house, lantern_string, lighthouse, paper_lantern, reflection, sailing_boat
from kit import Canvas, box, circle, curve, ellipse, fill, limb, mix, polygon, save_picture, stroke, with_clip
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, BLUE_DARK, CREAM, CREAM_DARK, CREAM_LIGHT, NIGHT, NIGHT_DARK, NIGHT_LIGHT,
    PURPLE_DARK, RED, RED_DARK,
)

HORIZON = 712  # in the backdrop
DUSK = mix(PURPLE_DARK, NIGHT_LIGHT, 0.45)
ROSE = mix(RED, PURPLE_DARK, 0.38)
CORAL = mix(RED, AMBER, 0.45)
LANTERN = mix(RED, AMBER, 0.3)


def backdrop():
    canvas = Canvas(2300, 1200)
    context, dice = canvas.context, random.Random(7)
    _sky(context, dice)
    _far_shore(context, dice)
    _water(context, dice)
    _town(context, dice)
    return canvas


def _sky(context, dice):
    fill(context, box(0, 0, 2300, 1200, 0), NIGHT)
    bands = [
        (250, mix(NIGHT, DUSK, 0.4)),
        (370, mix(NIGHT, DUSK, 0.85)),
        (470, mix(DUSK, ROSE, 0.45)),
        (555, mix(DUSK, ROSE, 0.9)),
        (622, mix(ROSE, CORAL, 0.7)),
        (672, mix(CORAL, AMBER, 0.55)),
    ]
    for y, colour in bands:
        wave = [(x, y + dice.uniform(-9, 9)) for x in range(-100, 2500, 200)]
        fill(context, polygon([*wave, (2500, 1200), (-100, 1200)], 60), colour)
    for _ in range(90):
        x, y = dice.uniform(0, 2300), dice.uniform(0, 400) ** 1.0
        fill(context, circle(x, y, dice.uniform(1.2, 3.4)), CREAM_LIGHT, 0.8 * (1 - y / 460))
    for radius, alpha in ((250, 0.14), (190, 0.2), (135, 1)):
        fill(context, circle(1330, HORIZON - 8, radius), AMBER_LIGHT, alpha)
    for x, y, size, colour, alpha in (
        (300, 470, 92, ROSE, 0.75),
        (1010, 400, 80, mix(DUSK, ROSE, 0.4), 0.8),
        (1560, 486, 104, ROSE, 0.7),
        (2110, 380, 90, mix(DUSK, ROSE, 0.3), 0.85),
        (760, 590, 62, CORAL, 0.8),
        (1790, 610, 56, CORAL, 0.8),
    ):
        cloud(context, x, y, size, colour, alpha)


def _far_shore(context, dice):
    hills = [(-50, HORIZON), (-50, 610), (200, 590), (420, 640), (640, 628), (900, 676), (1080, HORIZON)]
    fill(context, polygon(hills, 60), mix(DUSK, NIGHT, 0.35))
    rock = [
        (1640, HORIZON + 6),
        (1700, 676),
        (1790, 652),
        (1900, 660),
        (1990, 690),
        (2080, 684),
        (2400, 640),
        (2400, HORIZON + 6),
    ]
    fill(
        context,
        polygon([(1720, HORIZON + 4), (1790, 676), (1930, 668), (2040, HORIZON + 4)], 18),
        mix(NIGHT, DUSK, 0.25),
    )
    fill(context, polygon(rock[4:], 14), mix(DUSK, NIGHT, 0.5))
    beam = polygon([(1862, 440), (-100, 60), (-100, 330)], 1)
    fill(context, beam, AMBER_LIGHT, 0.1)
    fill(context, polygon([(1862, 440), (2300, 380), (2300, 520)], 1), AMBER_LIGHT, 0.13)
    lighthouse(context, 1862, 676, 216)


def _water(context, dice):
    fill(context, box(0, HORIZON, 2300, 500, 0), mix(NIGHT, BLUE_DARK, 0.3))
    for y, share in ((HORIZON + 34, 0.2), (HORIZON + 84, 0.1), (HORIZON + 150, 0)):
        fill(
            context,
            polygon(
                [
                    (-50, y),
                    *[(x, y + dice.uniform(-6, 6)) for x in range(100, 2300, 240)],
                    (2400, y),
                    (2400, 1200),
                    (-50, 1200),
                ],
                50,
            ),
            mix(NIGHT, BLUE_DARK, share),
        )
    glints(context, dice, (0, HORIZON + 6, 2300, 980), NIGHT_LIGHT, 150, 110, 0.7)
    reflection(context, dice, 1330, HORIZON + 5, 900, 250, AMBER_LIGHT, 0.75)
    reflection(context, dice, 1862, HORIZON + 8, 860, 60, CREAM, 0.5)
    sailing_boat(context, 1085, HORIZON + 32, 92, mix(RED_DARK, NIGHT, 0.3), CREAM_DARK)
    sailing_boat(context, 1570, HORIZON + 18, 62, mix(NIGHT, BLUE_DARK, 0.4), mix(CREAM_DARK, ROSE, 0.4))


def _town(context, dice):
    """Crowds down the hill to the water on the left, a few houses on the right."""
    walls = [
        mix(NIGHT_LIGHT, PURPLE_DARK, 0.35),
        mix(NIGHT_LIGHT, RED_DARK, 0.35),
        mix(NIGHT_LIGHT, BLUE_DARK, 0.4),
        mix(NIGHT_LIGHT, AMBER_DARK, 0.3),
    ]
    rows = [(-60, 900, 640, 96, 0.35, 120), (-90, 790, 716, 112, 0.18, 150), (2060, 2330, 700, 100, 0.3, 110)]
    for left, right, ground, width, haze, tall in rows:
        x = left
        while x < right:
            wide = width * dice.uniform(0.8, 1.25)
            drop = max(0, (x - right + 420) / 420) * 40 if left < 0 else 0
            wall = mix(dice.choice(walls), NIGHT, haze)
            house(
                context, dice, x,
                ground + 14,
                wide,
                tall * dice.uniform(0.8, 1.3) - drop,
                wall,
                mix(wall, NIGHT_DARK, 0.55),
            )
            x += wide + dice.choice((-4, 2, 10))
    fill(context, polygon([(-50, 722), (850, 722), (930, 742), (870, 760), (-50, 760)], 6), mix(NIGHT, NIGHT_DARK, 0.6))
    for x in range(30, 880, 74):
        reflection(context, dice, x + dice.uniform(-12, 12), 770, 900, dice.uniform(26, 48), AMBER, 0.55)


def quay():
    """Planks that run towards the horizon, a rim with bollards, light pools of the lanterns."""
    canvas = Canvas(2150, 350)
    context, dice = canvas.context, random.Random(3)
    plank, gap = mix(NIGHT_LIGHT, PURPLE_DARK, 0.22), mix(NIGHT, NIGHT_DARK, 0.5)
    top = 62
    fill(context, box(0, top, 2150, 300, 0), plank)
    vanishing = (1075, -620)

    def along(x, y):
        return vanishing[0] + (x - vanishing[0]) * (y - vanishing[1]) / (350 - vanishing[1])

    for x in range(-700, 2900, 92):
        shade = mix(plank, dice.choice((NIGHT, CREAM_DARK, PURPLE_DARK)), dice.uniform(0.02, 0.13))
        fill(
            context,
            polygon(
                [(along(x, top), top), (along(x + 92, top), top), (along(x + 92, 360), 360), (along(x, 360), 360)], 0
            ),
            shade,
        )
        stroke(context, curve([(along(x, top), top), (along(x, 360), 360)]), gap, 5)
        for y in (top + 40 + dice.uniform(0, 60), 230 + dice.uniform(0, 80)):
            stroke(context, curve([(along(x, y), y), (along(x + 92, y), y)]), gap, 4)
            for nail in (14, 78):
                fill(context, ellipse(along(x + nail, y + 11), y + 11, 4, 2.6), gap)
    for width, height in ((900, 130), (720, 96), (520, 64)):
        fill(context, ellipse(1150, 196, width, height), AMBER_LIGHT, 0.045)
    fill(context, box(0, 282, 2150, 80, 0), NIGHT_DARK, 0.18)
    fill(context, box(0, 320, 2150, 40, 0), NIGHT_DARK, 0.22)
    _rim(context, top)
    return canvas


def _rim(context, top):
    beam = mix(NIGHT_LIGHT, CREAM_DARK, 0.28)
    fill(context, box(-20, top - 16, 2190, 30, 5), mix(beam, NIGHT_DARK, 0.55))
    fill(context, box(-20, top - 16, 2190, 17, 5), beam)
    posts = (120, 560, 1010, 1180, 1630, 2040)
    for start, end in zip(posts, posts[1:]):
        sag = 30 if end - start > 300 else 12
        stroke(
            context,
            curve([(start, top - 26), ((start + end) / 2, top - 26 + sag), (end, top - 26)], 1.3),
            NIGHT_DARK, 13,
        )
        stroke(
            context,
            curve([(start, top - 27), ((start + end) / 2, top - 27 + sag), (end, top - 27)], 1.3),
            CREAM_DARK, 7,
        )
    for x in posts:
        fill(context, limb([(x, top + 2), (x, top - 34)], [40, 34]), NIGHT_DARK)
        fill(context, limb([(x - 3, top), (x - 3, top - 35)], [28, 25]), mix(NIGHT, NIGHT_LIGHT, 0.45))
        fill(context, limb([(x - 14, top - 46), (x + 14, top - 46)], [20, 20]), NIGHT_DARK)
        fill(context, limb([(x - 14, top - 48), (x + 10, top - 48)], [13, 13]), NIGHT_LIGHT)


def lamp():
    """A great paper lantern on a rope."""
    canvas = Canvas(390, 400)
    context = canvas.context
    stroke(context, curve([(195, -10), (195, 110)]), NIGHT_DARK, 8)
    paper_lantern(context, 195, 104, 126, LANTERN)
    return canvas


def sails():
    """Furled sails frame the view, with lanterns between the masts."""
    canvas = Canvas(2640, 1500)
    context = canvas.context
    lantern_string(context, (330, 356), (1320, 372), 116, (AMBER, LANTERN, AMBER, LANTERN, AMBER), 60)
    lantern_string(context, (1320, 372), (2310, 356), 116, (AMBER, LANTERN, AMBER, LANTERN, AMBER), 60)
    for side in (1, -1):
        context.save()
        if side < 0:
            context.translate(2640, 0)
            context.scale(-1, 1)
        _sail(context)
        context.restore()
    return canvas


def _sail(context):
    cloth, fold = mix(NIGHT_DARK, RED_DARK, 0.3), mix(NIGHT_DARK, RED_DARK, 0.17)
    shape = polygon(
        [(-60, -60), (470, -60), (430, 260), (330, 560), (216, 780), (196, 830), (250, 1060), (268, 1560), (-60, 1560)],
        [0, 0, 90, 140, 60, 40, 120, 0, 0],
    )
    fill(context, shape, cloth)

    def folds():
        for x, width in ((40, 40), (150, 46), (262, 44), (372, 40)):
            line = curve(
                [
                    (x * 1.15, -60),
                    (x * 1.1, 260),
                    (x * 0.78, 560),
                    (x * 0.5 + 20, 800),
                    (x * 0.62, 1060),
                    (x * 0.7, 1560),
                ]
            )
            stroke(context, line, fold, width)

    with_clip(context, shape, folds)
    fill(context, limb([(-20, 806), (110, 816), (216, 798)], [46, 50, 44]), CREAM_DARK)
    fill(context, limb([(-20, 800), (110, 809), (212, 792)], [22, 26, 20]), CREAM)


def main():
    for name, picture in (
        ("stageback", backdrop()),
        ("stagefront", quay()),
        ("stage_light", lamp()),
        ("stagecurtains", sails()),
    ):
        save_picture(os.path.join(ASSETS, "images", name + ".png"), picture)
    write_json(
        "stages/stage.json",
        {
            "directory": "", "defaultZoom": 0.9, "isPixelStage": False,
            "boyfriend": [850, 100],
            "girlfriend": [400, 130],
            "opponent": [50, 100],
            "hide_girlfriend": False,
            "camera_boyfriend": [0, 0],
            "camera_opponent": [0, 0],
            "camera_girlfriend": [0, 0],
            "camera_speed": 1,
        },
    )


if __name__ == "__main__":
    main()
