#!/usr/bin/python3
"""Draws the fish hall after the power has failed: moonlight, and ice that has woken up."""

import random

from figure import write_json
from kit import blob, box, circle, curve, ellipse, fill, limb, mix, paint, polygon, save_picture, stroke, with_clip
from make_harbour import LINE
from make_market import arch
from palette import AMBER, CREAM_LIGHT, INK, RED
from planes import canvas_of
from rig import joint

DARK, WALL, IRON = "#0E2036", "#16324A", "#27506A"
ICE, ICE_DARK, ICE_LIGHT = "#7FD6DE", "#3C8FA8", "#D8FBF6"
MOON = "#E4F7E8"


def crystal(context, x, foot, width, height, lean=0.0, glow=0.0):
    """A pillar of ice with one bright and one dark side."""
    with joint(context, x, foot, lean):
        if glow:
            fill(context, ellipse(0, -height / 2, width * 1.3, height * 0.7), ICE, glow)
        shape = [
            (-width / 2, 10),
            (-width / 2, -height * 0.72),
            (-width * 0.08, -height),
            (width / 2, -height * 0.64),
            (width / 2, 10),
        ]
        paint(context, polygon(shape, 3), ICE_DARK, outline=LINE)
        fill(context, polygon([shape[0], shape[1], shape[2], (0, 10)], 2), ICE)
        fill(
            context,
            polygon(
                [
                    (-width * 0.36, -6),
                    (-width * 0.36, -height * 0.68),
                    (-width * 0.2, -height * 0.78),
                    (-width * 0.2, -6),
                ],
                2,
            ),
            ICE_LIGHT,
            0.7,
        )


def icicles(context, left, right, top, longest, seed):
    dice, x = random.Random(seed), left
    while x < right:
        width = dice.uniform(15, 34)
        length = dice.uniform(0.25, 1) * longest
        paint(
            context,
            polygon([(x, top), (x + width, top), (x + width * 0.5, top + length)], [0, 0, 3]),
            ICE_DARK,
            outline=LINE - 1,
        )
        fill(context, polygon([(x, top), (x + width * 0.45, top), (x + width * 0.48, top + length * 0.92)], 0), ICE)
        x += width + dice.choice((0, 0, 14, 40))


def hall():
    canvas = canvas_of("mallEvil", "christmas/evilBG")
    context = canvas.context
    fill(context, box(-900, -900, 3200, 2600, 0), WALL)
    _moonlit_window(context)
    for x in (-560, -150, 1300, 1710):
        _dark_arch(context, x)
    for x in (-210, 196, 1166, 1574):
        paint(context, box(x, -500, 44, 1300, 4), IRON, DARK, (-16, 0), LINE)
    paint(context, box(-900, 330, 3200, 40, 4), IRON, DARK, (0, -18), LINE)
    icicles(context, -800, 230, 366, 104, 4)
    icicles(context, 1170, 2200, 366, 104, 9)
    _counter(context, -330, 11)
    _counter(context, 1130, 23)
    return canvas


def _moonlit_window(context):
    pane = arch(262, 1148, 640, -330)
    paint(context, pane, "#1E5266", outline=LINE * 2)

    def night():
        for radius, alpha in ((430, 0.16), (300, 0.2), (210, 0.24)):
            fill(context, circle(905, 60, radius), ICE, alpha)
        fill(context, circle(905, 60, 112), MOON)
        for x, y, radius in ((868, 24, 20), (942, 84, 26), (886, 112, 12)):
            fill(context, circle(x, y, radius), "#BFE3D2")
        for height, colour in ((430, "#17455A"), (500, "#10344A")):
            fill(
                context,
                blob(
                    [
                        (100, height + 40),
                        (380, height - 30),
                        (640, height + 16),
                        (900, height - 44),
                        (1200, height + 30),
                        (1200, 800),
                        (100, 800),
                    ],
                    0.7,
                ),
                colour,
            )

    with_clip(context, pane, night)
    for x in (484, 705, 926):
        stroke(context, curve([(x, -330), (x, 640)]), DARK, 11)
    for y in (60, 300, 500):
        stroke(context, curve([(262, y), (1148, y)]), DARK, 11)
    stroke(context, pane, IRON, 15)
    for x, reach in ((262, 150), (1148, -150)):  # frost creeps in from the corners
        for i in range(5):
            end = x + reach * (1 - i * 0.16), 640 - 66 * i
            stroke(
                context, curve([(x, 600 - 76 * i), ((x + end[0]) / 2, end[1] - 20), end]), ICE_LIGHT, 6 - i * 0.7, 0.6
            )


def _dark_arch(context, x):
    pane = arch(x, x + 330, 300, -230)
    paint(context, pane, "#173E54", outline=LINE)
    fill(context, arch(x + 26, x + 304, 300, -196), "#1C4A60")
    stroke(context, curve([(x + 165, -220), (x + 165, 300)]), DARK, 9)
    stroke(context, curve([(x, 80), (x + 330, 80)]), DARK, 9)


def _counter(context, x, seed):
    """The catch of the day is awake, and astonished."""
    dice = random.Random(seed)
    fill(context, ellipse(x + 230, 610, 330, 150), ICE, 0.2)
    for i in range(5):
        left = x + i * 96
        lift = dice.uniform(0, 34)
        block = box(left, 540 - lift, 90, 112 + lift, 9)
        paint(context, block, ICE_DARK, outline=LINE)
        fill(context, box(left + 5, 545 - lift, 66, 100 + lift, 8), ICE, 0.75)
        _fish(context, left + 44, 596 - lift, dice.choice((-1, 1)), dice.choice(("#E39A6A", "#8E9BD0", "#D77A8C")))
        stroke(context, curve([(left + 14, 560 - lift), (left + 14, 590 - lift)]), ICE_LIGHT, 7)
    paint(context, box(x - 30, 646, 540, 180, 8), "#1C3C54", DARK, (0, -130), LINE)
    icicles(context, x - 20, x + 500, 650, 70, seed)


def _fish(context, x, y, side, colour):
    with joint(context, x, y, 0, side, 1):
        paint(context, polygon([(20, 0), (40, -17), (40, 17)], 4), colour, outline=3)
        paint(context, ellipse(0, 0, 29, 20), colour, mix(colour, DARK, 0.3), (-3, -5), 3)
        fill(context, circle(-11, -4, 9.5), CREAM_LIGHT)
        fill(context, circle(-12, -4, 4), INK)
        fill(context, ellipse(-24, 8, 4, 5), INK)


def tower():
    """The lobster pots have frozen into a peak; the starfish on top keeps a woolly hat on."""
    canvas = canvas_of("mallEvil", "christmas/evilTree")
    context = canvas.context
    fill(context, ellipse(672, 330, 290, 470), ICE, 0.11)
    fill(context, ellipse(672, 330, 200, 370), ICE, 0.13)
    for x, width, height, lean in (
        (560, 104, 520, -13),
        (780, 104, 560, 12),
        (604, 118, 700, -6),
        (738, 118, 690, 5),
        (672, 140, 800, 0),
        (506, 96, 360, -18),
        (836, 96, 350, 18),
        (590, 88, 410, -7),
        (758, 88, 430, 8),
    ):
        crystal(context, x, 860, width, height, lean)
    for x, y in ((672, 310), (612, 450), (734, 430)):  # pots, caught inside
        fill(context, arch(x - 34, x + 34, y, y - 72), "#2B6074", 0.75)
        stroke(context, arch(x - 34, x + 34, y, y - 72), ICE_LIGHT, 3, 0.5)
        fill(context, circle(x, y - 30, 11), AMBER, 0.85)
    _star(context, 668, 40)
    return canvas


def _star(context, x, y):
    for layer in range(2):
        for i in range(5):
            with joint(context, x, y, i * 72):
                arm = limb([(0, 0), (0, -30), (0, -56)], [42, 29, 16])
                fill(context, arm, "#9BE3DC") if layer else paint(context, arm, "#9BE3DC", outline=LINE)
    for side in (-1, 1):
        fill(context, circle(x + side * 10, y - 3, 7.5), CREAM_LIGHT)
        fill(context, circle(x + side * 10, y - 3, 3.2), INK)
    fill(context, ellipse(x, y + 13, 4.5, 6), INK)
    paint(
        context,
        blob([(x - 25, y - 28), (x - 14, y - 62), (x + 14, y - 62), (x + 25, y - 28)], 0.8),
        RED,
        "#C42B54",
        (-4, -4),
        LINE - 1,
    )
    paint(context, circle(x, y - 66, 9), CREAM_LIGHT, outline=LINE - 1)


def floor():
    canvas = canvas_of("mallEvil", "christmas/evilSnow")
    context = canvas.context
    top = 740
    fill(context, box(-400, top, 2400, 700, 0), "#2A6A82")
    for y, colour in ((792, "#24607A"), (872, "#1F5570"), (970, "#1A4862")):
        fill(
            context,
            polygon(
                [(-400, y), (200, y - 12), (800, y + 10), (1400, y - 8), (2000, y), (2000, 1500), (-400, 1500)], 60
            ),
            colour,
        )
    for width, height, alpha in ((430, 50, 0.16), (270, 31, 0.2), (150, 17, 0.3)):  # the moon on the ice
        fill(context, ellipse(660, 826, width, height), MOON, alpha)
    dice = random.Random(8)
    for _ in range(15):
        x, y = dice.uniform(-200, 1500), dice.uniform(800, 1080)
        crack = [
            (x, y),
            (x + dice.uniform(30, 60), y + dice.uniform(-9, 9)),
            (x + dice.uniform(80, 150), y + dice.uniform(-5, 18)),
        ]
        stroke(context, polygon(crack[:2] + crack[2:] + crack[1:2], 0), ICE, 3, 0.4)
    edge = [(x, top - (x * 17 // 10) % 17) for x in range(-400, 2000, 80)]
    rim = polygon([*edge, *((x, y + 34 + x % 11) for x, y in reversed(edge))], 16)
    paint(context, rim, ICE_LIGHT, "#9AD9DE", (0, -13), LINE)
    for x, width, height, lean in ((-150, 60, 38, -8), (-96, 42, 26, 7), (1400, 62, 38, 9), (1344, 42, 24, -8)):
        crystal(context, x, 764, width, height, lean)
    return canvas


if __name__ == "__main__":
    for key, draw in {"evilBG": hall, "evilTree": tower, "evilSnow": floor}.items():
        save_picture(f"christmas/{key}.png", draw())
    write_json(
        "stages/mallEvil.json",
        {
            "directory": "",
            "defaultZoom": 0.86,
            "isPixelStage": False,
            "boyfriend": [960, 100],
            "girlfriend": [580, 88],
            "opponent": [260, 100],
            "hide_girlfriend": False,
            "camera_boyfriend": [0, 80],
            "camera_opponent": [60, 60],
            "camera_girlfriend": [0, 0],
            "camera_speed": 1,
            "world_rating_position": [800, 115],
        },
    )
