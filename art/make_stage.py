#!/usr/bin/python3
"""Draws the first stage: the quay at dusk, where the town settles everything by singing."""

import random
from dataclasses import dataclass

import make_harbour as harbour
from figure import write_json
from kit import (
    Canvas, blob, box, circle, curve, ellipse, fill, limb, mix, paint, polygon, save_picture, stroke, with_clip,
)
from lanterns import lantern_rope, paper_lantern
from make_harbour import LINE, WALLS, awning, boat, house, lighthouse, nightfall, quay_wall, window_light
from palette import (
    AMBER, AMBER_LIGHT, BLUE_DARK, CREAM, CREAM_DARK, CREAM_LIGHT, INK, NIGHT, NIGHT_DARK, NIGHT_LIGHT, PURPLE_DARK, RED, RED_DARK,
)
from rig import joint

HORIZON, SUN = 712, 1292  # in the backdrop
WIDE = 1.8  # the open sky and sea, against the harbour view of the menus
ROOFS = ["#54407E", "#A14863", "#3E5C96", "#3F3B7A"]
VIOLET, ROSE, CORAL = mix(PURPLE_DARK, NIGHT_LIGHT, 0.45), mix(RED, PURPLE_DARK, 0.38), mix(RED, AMBER, 0.45)
LANTERN = mix(RED, AMBER, 0.3)


@dataclass
class Hour:
    """The same harbour at another time."""

    sky: list                   # its colours, from above to the horizon
    sea: str                    # what the light makes of the sea
    land: str = "#FFFFFF"       # and of clouds, hills and sea together
    stars: float = 1            # how clearly they are seen
    moon: tuple = None          # where it stands; without one the sun is low


HOURS = {
    "": Hour([NIGHT, mix(NIGHT, VIOLET, 0.4), mix(NIGHT, VIOLET, 0.85), mix(VIOLET, ROSE, 0.45),
              mix(VIOLET, ROSE, 0.9), mix(ROSE, CORAL, 0.7), mix(CORAL, AMBER, 0.55)], "#C9C4F0"),
    "-night": Hour(["#1A2350", "#1F2C62", "#263877", "#2E478D", "#3859A4", "#456EB8", "#5A87CA"], "#DADCFF", "#8391D8",
                   1.5, (1130, 350)),
    "-dawn": Hour(["#5673C4", "#7387D2", "#9D9BDA", "#D3A6CF", "#F5B1B4", "#FFC79B", "#FFE2A0"], "#FFFFFF", stars=0.3),
}
BANDS = (0, 250, 370, 470, 555, 622, 672)  # where the colours of the sky begin


# The backdrop


def backdrop(hour):
    canvas = Canvas(2300, 1200)
    context = canvas.context
    _sky(context, hour)
    with joint(context, SUN - 640 * WIDE, HORIZON - harbour.HORIZON * WIDE, 0, WIDE, WIDE):
        harbour.hills(context)
        harbour.water(context, 640 + (hour.moon[0] - SUN) / WIDE if hour.moon else 640)
    for top, colour in ((HORIZON + 32, hour.sea), (0, hour.land)):
        with joint(context, 0, top, 0, WIDE, WIDE):
            nightfall(context, colour)
    if hour.moon:
        _moon(context, *hour.moon)
    _far_bank(context)
    _town(context)
    return canvas


def _sky(context, hour):
    """Deeper colours than in the menus: the singers stand before it."""
    dice = random.Random(7)
    fill(context, box(0, 0, 2300, 1200, 0), hour.sky[0])
    for y, colour in zip(BANDS[1:], hour.sky[1:]):
        edge = [(x, y + dice.uniform(-10, 10)) for x in range(-200, 2600, 200)]
        fill(context, polygon([*edge, (2500, 1200), (-100, 1200)], 60), colour)
    for _ in range(80):
        x, y = dice.uniform(0, 2300), dice.uniform(0, 400)
        fill(context, circle(x, y, dice.uniform(1.4, 3.4)), CREAM, min(1, hour.stars * 0.8 * (1 - y / 460)))
    if not hour.moon:
        with joint(context, SUN, HORIZON, 0, 1.5, 1.5):
            context.translate(-640, -harbour.HORIZON)
            harbour.sun(context)
    for x, y, size in ((320, 420, 1.5), (1040, 330, 1.3), (1600, 400, 1.6), (2130, 300, 1.4)):
        harbour.cloud(context, x, y, size)


def _moon(context, x, y):
    for radius, alpha in ((168, 0.07), (118, 0.1)):
        fill(context, circle(x, y, radius), CREAM, alpha)
    fill(context, circle(x, y, 66), CREAM_LIGHT)
    for right, down, size in ((-21, -16, 14), (24, 10, 18), (-10, 31, 9)):
        fill(context, circle(x + right, y + down, size), CREAM_DARK, 0.4)


def _far_bank(context):
    """The lighthouse, whose keeper is out singing."""
    rock = blob(
        [(1640, 790), (1668, 742), (1760, 722), (1880, 706), (2010, 716), (2120, 700), (2360, 690), (2380, 800)], 0.8
    )
    paint(context, rock, "#4B4A86", "#35386F", (-6, -20), LINE)
    with joint(context, 1850, 716, 0, 0.92, 0.92):
        with joint(context, 0, -294, 0, WIDE, 0.9):
            harbour.beam(context, 0, 0)
        context.translate(0, -612)
        lighthouse(context, 0, 612)
    house(context, 2030, 730, 104, 92, mix(WALLS[4], NIGHT, 0.2), ROOFS[2], "gable", 41, foot=0)
    house(context, 2160, 730, 120, 128, mix(WALLS[0], NIGHT, 0.2), ROOFS[1], "steep", 44, foot=0)
    boat(context, 1500, 770, 0.8, "#3E8FC4", CREAM, mirrored=True)


def _town(context):
    """Two rows of houses on the left, down to the water."""
    dice = random.Random(11)
    for row, (left, right, base, haze) in enumerate(((-20, 720, 650, 0.5), (-60, 840, 748, 0.22))):
        x = left
        while x < right:
            width = dice.choice((94, 112, 128)) * (1.15 if row else 1)
            height = dice.choice((96, 138, 190)) * (1.1 if row else 1) * (0.75 if x > right - 200 else 1)
            kind = dice.choice(("gable", "steep", "gable", "flat"))
            wall = mix(dice.choice(WALLS), NIGHT, haze)
            house(context, x, base, width, height, wall, mix(dice.choice(ROOFS), NIGHT, haze), kind, int(x) + 200, 60)
            if row and dice.random() < 0.5:
                awning(context, x + 4, base - 42, width - 8, dice.choice((RED, BLUE_DARK, AMBER)))
            x += width + dice.choice((2, 8, 16))
    quay_wall(context, -60, 900, 760, 40)
    for x in range(40, 880, 96):
        window_light(context, x, 862, AMBER, x)
    boat(context, 1010, 812, 0.95, RED)


# The floor


def quay():
    """Planks that run towards the horizon, a rim with bollards, the lanterns' light."""
    canvas = Canvas(2150, 530)
    context = canvas.context
    top, vanishing = 62, (1075, -620)

    def along(x, y):
        return vanishing[0] + (x - vanishing[0]) * (y - vanishing[1]) / (350 - vanishing[1]), y

    _planks(context, along, top)
    for width, height in ((900, 130), (720, 96), (520, 64)):
        fill(context, ellipse(1150, 196, width, height), AMBER_LIGHT, 0.045)
    for edge, alpha in ((300, 0.16), (360, 0.2), (430, 0.25)):
        fill(context, box(0, edge, 2150, 300, 0), NIGHT_DARK, alpha)
    _rim(context, top)
    return canvas


def _planks(context, along, top):
    dice = random.Random(3)
    wood, gap = mix(NIGHT_LIGHT, PURPLE_DARK, 0.22), mix(NIGHT, NIGHT_DARK, 0.5)
    for x in range(-700, 2900, 92):
        shade = mix(wood, dice.choice((NIGHT, CREAM_DARK, PURPLE_DARK)), dice.uniform(0.02, 0.13))
        fill(context, polygon([along(x, top), along(x + 92, top), along(x + 92, 560), along(x, 560)], 0), shade)
        stroke(context, curve([along(x, top), along(x, 560)]), gap, 5)
        for y in (top + 40 + dice.uniform(0, 60), 230 + dice.uniform(0, 80), 400 + dice.uniform(0, 60)):
            stroke(context, curve([along(x, y), along(x + 92, y)]), gap, 4)
            for nail in (14, 78):
                fill(context, ellipse(*along(x + nail, y + 11), 4, 2.6), gap)


def _rim(context, top):
    beam = mix(NIGHT_LIGHT, CREAM_DARK, 0.28)
    paint(context, box(-20, top - 14, 2190, 26, 5), beam, mix(beam, NIGHT_DARK, 0.5), (0, -12), LINE)
    posts = (120, 560, 1010, 1180, 1630, 2040)
    for start, end in zip(posts, posts[1:]):
        sag = 30 if end - start > 300 else 12
        rope = curve([(start, top - 26), ((start + end) / 2, top - 26 + sag), (end, top - 26)], 1.3)
        stroke(context, rope, INK, 8 + 2 * LINE)
        stroke(context, rope, CREAM_DARK, 8)
    for x in posts:
        paint(context, limb([(x, top + 2), (x, top - 32)], [32, 28]), NIGHT_LIGHT, NIGHT, (-7, 0), LINE)
        paint(context, limb([(x - 13, top - 40), (x + 13, top - 40)], [15, 15]), NIGHT_LIGHT, NIGHT, (-4, -5), LINE)


# What hangs and stands before it


def lamp():
    canvas = Canvas(390, 400)
    stroke(canvas.context, curve([(195, -10), (195, 110)]), INK, 8)
    paper_lantern(canvas.context, 195, 104, 126, LANTERN)
    return canvas


def sails():
    """Two sails, tied back like curtains, and lanterns on a rope between them."""
    canvas = Canvas(2640, 1640)
    context = canvas.context
    for start, end in (((330, 356), (1320, 372)), ((1320, 372), (2310, 356))):
        lantern_rope(context, start, end, 116, (AMBER, LANTERN, AMBER, LANTERN, AMBER), 60)
    stroke(context, curve([(1320, -20), (1320, 372)]), INK, LINE)
    _sail(context)
    with joint(context, canvas.width, 0, 0, -1, 1):
        _sail(context)
    return canvas


def _sail(context):
    cloth, fold = mix(NIGHT_DARK, RED_DARK, 0.3), mix(NIGHT_DARK, RED_DARK, 0.17)
    edge = [(470, -60), (430, 260), (330, 560), (216, 780), (196, 830), (250, 1060), (272, 1700)]
    shape = polygon([(-60, -60), *edge, (-60, 1700)], [0, 0, 90, 140, 60, 40, 120, 0, 0])
    paint(context, shape, cloth)

    def folds():
        for x, width in ((40, 40), (150, 46), (262, 44), (372, 40)):
            drop = [(1.15, -60), (1.1, 260), (0.78, 560), (0.56, 800), (0.62, 1060), (0.7, 1700)]
            stroke(context, curve([(x * part, y) for part, y in drop]), fold, width)

    with_clip(context, shape, folds)
    paint(context, limb([(-20, 804), (110, 813), (214, 796)], [34, 38, 32]), CREAM, CREAM_DARK, (0, -9))


def main():
    pictures = {f"stageback{name}": backdrop(hour) for name, hour in HOURS.items()}
    pictures |= {"stagefront": quay(), "stage_light": lamp(), "stagecurtains": sails()}
    for name, picture in pictures.items():
        save_picture(name + ".png", picture)
    write_json(
        "stages/stage.json",
        {
            "directory": "", "defaultZoom": 0.8, "isPixelStage": False,
            "boyfriend": [850, 100],
            "girlfriend": [430, 60],
            "opponent": [50, 100],
            "hide_girlfriend": False,
            "camera_boyfriend": [-60, 26],
            "camera_opponent": [110, 0],
            "camera_girlfriend": [70, 70],
            "camera_speed": 1,
            "world_rating_position": [600, 30],
        },
    )


if __name__ == "__main__":
    main()
