#!/usr/bin/python3
"""Draws the winter market in the fish hall: warm stalls under a cold glass roof."""

import random
import sys

from figure import write_json
from kit import (
    blob,
    box,
    circle,
    curve,
    ellipse,
    fill,
    limb,
    mix,
    paint,
    polygon,
    save_picture,
    stroke,
    with_clip,
    write_sheet,
)
from make_harbour import LINE, house, lantern, lantern_string
from palette import (
    AMBER,
    AMBER_DARK,
    AMBER_LIGHT,
    BLUE,
    CREAM,
    CREAM_DARK,
    CREAM_LIGHT,
    GREEN,
    GREEN_DARK,
    INK,
    NIGHT,
    PURPLE,
    RED,
    RED_DARK,
)
from planes import canvas_of
from rig import joint
from townsfolk import BEAT, CHEER, KINDS, Guest, Pose, guest, held, swayed

IRON, IRON_LIGHT = "#2C4A66", "#4A7390"
TILE, TILE_DARK = "#3A6680", "#2D5370"
WOOD, WOOD_DARK = "#7D5361", "#5A3C54"
AIR = "#2B4566"  # what lies between the near and the far
COATS = ("#8F3D55", "#2F6F6A", "#A8663C", "#4A5A94", "#6B4A86", "#3F7CA0")
BALCONY = 318  # the gallery's floor


def arch(left, right, foot, top):
    """A door or window with a round head."""
    middle, radius = (left + right) / 2, (right - left) / 2

    def trace(context):
        context.move_to(left, foot)
        context.line_to(left, top + radius)
        context.arc(middle, top + radius, radius, 3.14159, 0)
        context.line_to(right, foot)
        context.close_path()

    return trace


# The hall


def hall():
    canvas = canvas_of("mall", "christmas/bgWalls")
    context = canvas.context
    fill(context, box(-1300, -900, 3400, 2600, 0), TILE_DARK)
    fill(context, box(-1300, -900, 3400, 1140, 0), "#243F63")
    for x in range(-1060, 2000, 400):
        _window(context, x, random.Random(x))
    _roof(context)
    for y in range(262, 1300, 52):
        for x in range(-1200, 2000, 104):
            tile = box(x + (y // 52 % 2) * 52, y, 98, 46, 5)
            fill(context, tile, mix(TILE, TILE_DARK, (x * 7 + y * 3) % 5 / 5), 0.55)
    return canvas


def _window(context, x, dice):
    """Outside it snows on the harbour."""
    pane = arch(x, x + 330, 250, -170)
    paint(context, pane, "#33588A", outline=LINE * 2)

    def outside():
        for y, colour in ((-60, "#416B9C"), (60, "#5A86B0"), (150, "#7FA8C6")):
            fill(context, ellipse(x + 165, y + 190, 320, 190), colour)
        for left in range(x - 20, x + 330, 92):
            height = dice.choice((50, 70, 96))
            house(context, left, 236, 78, height, "#4A6E96", "#D7E6F0", dice.choice(("gable", "steep")), left, 60)
        for _ in range(46):
            fill(
                context,
                circle(x + dice.uniform(0, 330), dice.uniform(-160, 240), dice.uniform(2, 5)),
                CREAM_LIGHT,
                0.85,
            )

    with_clip(context, pane, outside)
    for part in (0.33, 0.67):
        stroke(context, curve([(x + 330 * part, -160), (x + 330 * part, 250)]), IRON, 9)
    for y in (0, 130):
        stroke(context, curve([(x, y), (x + 330, y)]), IRON, 9)
    stroke(context, pane, IRON_LIGHT, 12)
    fill(context, blob([(x - 8, 252), (x + 60, 226), (x + 180, 238), (x + 290, 222), (x + 338, 252)], 0.8), "#DCEBF5")


def _roof(context):
    """Glass with snow on it, carried by iron ribs."""
    fill(context, box(-1300, -900, 3400, 690, 0), "#1D3355")
    for x in range(-1260, 2100, 200):
        fill(context, polygon([(x, -232), (x + 184, -232), (x * 0.8 + 250, -800), (x * 0.8 + 110, -800)], 4), "#2E5078")
        fill(context, blob([(x + 8, -234), (x + 60, -290), (x + 130, -270), (x + 178, -234)], 0.8), "#A9C6DB", 0.5)
    paint(context, box(-1300, -236, 3400, 34, 6), IRON_LIGHT, IRON, (0, -16), LINE)


# The gallery with everything below it


def gallery():
    canvas = canvas_of("mall", "christmas/bgEscalator")
    context = canvas.context
    _under_gallery(context)
    for x in (-980, -560, -140, 280, 1000, 1420, 1840):
        _column(context, x)
    _balcony(context)
    _slide(context, -200, 640)
    _slide(context, 1350, 640, mirrored=True)
    return canvas


def _under_gallery(context):
    """Stalls in the half dark; only their lamps are bright."""
    fill(context, box(-1400, BALCONY + 20, 3600, 1300, 0), "#243C5C")
    stalls = (
        (-960, RED_DARK),
        (-590, GREEN_DARK),
        (-130, "#B9653C"),
        (250, "#6B4A86"),
        (640, "#2F6F8F"),
        (1020, RED_DARK),
        (1390, GREEN_DARK),
        (1760, "#B9653C"),
    )
    for number, (x, colour) in enumerate(stalls):
        colour = mix(colour, AIR, 0.35)
        fill(context, box(x + 12, 440, 296, 200, 8), "#3A4A66")
        fill(context, ellipse(x + 160, 470, 150, 78), AMBER, 0.24)
        fill(context, ellipse(x + 160, 462, 92, 52), AMBER_LIGHT, 0.26)
        _wares(context, x, number)
        paint(context, box(x, 592, 320, 96, 6), mix(WOOD, AIR, 0.35), mix(WOOD_DARK, AIR, 0.3), (0, -58), LINE)
        for i in range(8):
            strip = polygon(
                [
                    (x - 8 + i * 42, 398),
                    (x + 34 + i * 42, 398),
                    (x + 34 + i * 42, 440),
                    (x + 13 + i * 42, 452),
                    (x - 8 + i * 42, 440),
                ],
                [0, 0, 6, 6, 6],
            )
            paint(context, strip, colour if i % 2 else mix(CREAM, AIR, 0.32), outline=LINE - 1)
        lantern(context, x + 160, 478, 0.85, AMBER)


def _wares(context, x, number):
    if number % 3 == 0:  # smoked fish on a string
        for i in range(6):
            fish = ellipse(x + 46 + i * 46, 520, 11, 30)
            stroke(context, curve([(x + 46 + i * 46, 452), (x + 46 + i * 46, 492)]), INK, 3)
            paint(
                context,
                polygon([(x + 36 + i * 46, 566), (x + 46 + i * 46, 544), (x + 56 + i * 46, 566)], 3),
                "#A8825E",
                outline=3,
            )
            paint(context, fish, "#C09A68", "#94704F", (-4, 0), 3)
    elif number % 3 == 1:  # mittens
        for i in range(5):
            colour = mix((RED, BLUE, AMBER, GREEN, PURPLE)[i], AIR, 0.3)
            paint(context, limb([(x + 56 + i * 52, 496), (x + 56 + i * 52, 530)], [24, 30]), colour, outline=3)
            paint(context, limb([(x + 68 + i * 52, 518), (x + 78 + i * 52, 506)], [12, 12]), colour, outline=3)
    else:  # jars of sweets
        for i in range(5):
            paint(
                context,
                box(x + 36 + i * 52, 534, 40, 56, 9),
                mix((AMBER, RED, GREEN, BLUE, PURPLE)[i], AIR, 0.25),
                None,
                outline=3,
            )
            fill(context, box(x + 34 + i * 52, 528, 44, 11, 4), mix(CREAM, AIR, 0.2))


def _column(context, x):
    paint(context, box(x, BALCONY, 30, 420, 4), IRON_LIGHT, IRON, (-12, 0), LINE)
    for side in (-1, 1):
        stroke(
            context,
            curve([(x + 15, BALCONY + 90), (x + 15 + side * 26, BALCONY + 40), (x + 15 + side * 74, BALCONY + 24)]),
            INK,
            16,
        )
        stroke(
            context,
            curve([(x + 15, BALCONY + 90), (x + 15 + side * 26, BALCONY + 40), (x + 15 + side * 74, BALCONY + 24)]),
            IRON_LIGHT,
            8,
        )


def _balcony(context):
    rail = BALCONY - 92
    for x in range(-1380, 2200, 44):
        fish = ellipse(x + 22, BALCONY - 44, 8, 20)
        stroke(context, curve([(x, rail), (x, BALCONY)]), IRON, 8)
        fill(context, fish, IRON)  # the railing is cast in the shape of sprats
        fill(context, polygon([(x + 12, BALCONY - 12), (x + 22, BALCONY - 30), (x + 32, BALCONY - 12)], 2), IRON)
    paint(context, box(-1400, rail - 10, 3600, 17, 7), "#8C6A5E", "#694B50", (0, -8), LINE)
    paint(context, box(-1400, BALCONY - 6, 3600, 40, 4), IRON_LIGHT, IRON, (0, -20), LINE)
    for x in range(-1380, 2200, 60):
        fill(context, circle(x, BALCONY + 8, 4.5), IRON)
    for x in range(-1400, 2100, 420):
        lantern_string(context, (x, BALCONY + 32), (x + 420, BALCONY + 32), 13, 6, 0.5, x // 420)


def _slide(context, x, foot, mirrored=False):
    """A helter-skelter down from the gallery; somebody is always on it."""
    with joint(context, x, foot, 0, -1 if mirrored else 1):
        for i in (2, 1, 0):
            y = -112 * i
            paint(
                context,
                limb([(-96, y - 92), (4, y - 62), (106, y - 30)], [42, 46, 42]),
                "#B7566A",
                "#7F3B5A",
                (0, -14),
                LINE,
            )
            if i:
                paint(
                    context,
                    limb([(106, y - 30), (0, y + 6), (-96, y + 20)], [42, 30, 42]),
                    "#8A4560",
                    "#6B3350",
                    (0, -10),
                    LINE,
                )
        paint(context, box(-17, -420, 34, 430, 6), "#C9B48E", "#93806E", (-12, 0), LINE)
        paint(context, polygon([(-104, -394), (0, -474), (104, -394)], 12), "#C25A4E", "#8B3F55", (-12, -6), LINE)
        paint(context, limb([(4, -62), (106, -30), (150, -8)], [46, 42, 38]), "#B7566A", "#7F3B5A", (0, -14), LINE)
        guest(
            context,
            78,
            -38,
            0.46,
            Guest("mouse", "#D9A13D", "bobble", BLUE),
            Pose(arms=1, lean=14, shut=True, singing=True),
            (AIR, 0.15),
        )


# The tower of lobster pots


def tower():
    """What this town decorates in winter: every boat lends a pot, the oldest crew puts up the starfish."""
    canvas = canvas_of("mall", "christmas/christmasTree")
    context = canvas.context
    middle = 590
    for radius, alpha in ((300, 0.07), (200, 0.08)):
        fill(context, circle(middle, 230, radius * 0.92), AMBER_LIGHT, alpha)
    rows = ((5, 690), (4, 585), (4, 480), (3, 375), (3, 270), (2, 165), (1, 62))
    for count, foot in rows:
        for i in range(count):
            _pot(context, middle + (i - (count - 1) / 2) * 98, foot, i + foot)
    _garland(context, middle)
    _starfish(context, middle, -88)
    return canvas


def _pot(context, x, foot, seed):
    shape = arch(x - 49, x + 49, foot, foot - 100)
    paint(context, shape, "#3C5B5F", outline=LINE)

    def net():
        fill(context, ellipse(x, foot - 34, 44, 38), AMBER, 0.34)
        for step in range(-4, 6):
            stroke(context, curve([(x - 60 + step * 22, foot), (x + step * 22, foot - 110)]), "#8FA08A", 2.6)
            stroke(context, curve([(x + 60 - step * 22, foot), (x - step * 22, foot - 110)]), "#8FA08A", 2.6)

    with_clip(context, shape, net)
    for height in (0, -44):
        stroke(context, curve([(x - 46, foot + height - 4), (x + 46, foot + height - 4)]), "#A07A56", 8)
    stroke(context, shape, "#A07A56", 6)
    if seed % 7 == 3:  # a lobster who likes it in there
        fill(context, ellipse(x, foot - 30, 17, 13), RED)
        for side in (-1, 1):
            fill(context, circle(x + side * 22, foot - 44, 9), RED)
            fill(context, circle(x + side * 7, foot - 38, 4), CREAM)
            fill(context, circle(x + side * 7, foot - 38, 2), INK)


def _garland(context, middle):
    colours = (AMBER, RED, BLUE, GREEN, AMBER)
    for turn, (y, reach) in enumerate(((70, 84), (175, 130), (282, 160), (388, 176), (494, 214), (600, 236))):
        rope = [(middle - reach, y - 22), (middle, y + 26), (middle + reach, y - 34)]
        stroke(context, curve(rope), INK, 14)
        stroke(context, curve(rope), "#6FAF7B", 8)
        for i in range(3 + turn // 2):
            part = (i + 0.5) / (3 + turn // 2)
            x, drop = middle - reach + 2 * reach * part, 48 * (1 - (2 * part - 1) ** 2)
            lantern(context, x, y - 16 + drop, 0.62, colours[(i + turn) % 5])


def _starfish(context, x, y):
    fill(context, circle(x, y, 92), AMBER_LIGHT, 0.25)
    arms = []
    for i in range(5):
        with joint(context, x, y, i * 72):
            arms.append(i)
            paint(context, limb([(0, 0), (0, -34), (0, -62)], [46, 32, 17]), "#FFC95C", outline=LINE)
    for i in arms:
        with joint(context, x, y, i * 72):
            fill(context, limb([(0, 0), (0, -34), (0, -62)], [46, 32, 17]), "#FFC95C")
            for spot in (-30, -46):
                fill(context, circle(0, spot, 4), AMBER_DARK)
    for side in (-1, 1):
        fill(context, ellipse(x + side * 11, y - 5, 4.5, 6.5), INK)
    stroke(context, curve([(x - 10, y + 9), (x, y + 15), (x + 10, y + 9)]), INK, 4)


# The people


def _guests(seed, count):
    dice, kinds = random.Random(seed), list(KINDS)
    for i in range(count):
        yield i, Guest(
            kinds[(i * 3 + seed) % len(kinds)],
            dice.choice(COATS),
            dice.choice(("bobble", "bobble", "brim", "")),
            dice.choice((RED_DARK, "#2F7F86", "#C98A3C", "#5566A8")),
            dice.choice(("", CREAM_DARK, AMBER_DARK, "#5FA8C0")),
        )


def gallery_crowd(pose):
    canvas = canvas_of("mall", "christmas/upperBop")
    for i, who in _guests(5, 17):
        guest(canvas.context, -210 + i * 108, 318 + i * 37 % 14, 0.72, who, swayed(pose, i), (AIR, 0.3))
    return canvas


def hall_crowd(pose):
    """Small and dim where the singers' faces are, large at both edges."""
    canvas = canvas_of("mall", "christmas/bottomBop")
    people = sorted(_guests(12, 13), key=lambda entry: abs(entry[0] - 6))
    for i, who in people:
        edge = abs(i - 6) / 6
        guest(
            canvas.context,
            668 + (i - 6) * 141,
            772 + 12 * (i % 2),
            0.86 + 0.5 * edge**1.6,
            who,
            swayed(pose, i),
            (AIR, 0.42 - 0.2 * edge),
        )
    return canvas


def waiter(pose):
    """A seal with more cups than is wise."""
    canvas = canvas_of("mall", "christmas/santa")
    context = canvas.context
    x, foot, tilt = -545, 880, pose.lean * 1.6
    guest(
        context, x, foot, 1.7, Guest("seal", "#B4485C", "", "", CREAM), Pose(lift=pose.lift * 0.3, lean=pose.lean * 0.6)
    )
    apron = blob(
        [(x - 58, foot - 150), (x + 58, foot - 150), (x + 76, foot - 16), (x, foot - 2), (x - 76, foot - 16)], 0.8
    )
    paint(context, apron, CREAM, CREAM_DARK, (-9, -5), LINE)
    with joint(context, x + 6, foot - 400 - pose.lift * 0.5, tilt):
        paint(context, limb([(-116, 0), (0, 5), (116, 0)], [15, 17, 15]), "#B0714D", "#7D4E45", (0, -6), LINE)
        for level in range(4):
            for i in range(4 - level):
                cup_x = (i - (3 - level) / 2) * 54 + pose.lean * level * 0.9
                _cup(context, cup_x, -9 - level * 43, (RED, BLUE, AMBER, GREEN)[(i + level) % 4])
    return canvas


def _cup(context, x, foot, colour):
    stroke(context, circle(x + 21, foot - 18, 9), INK, 11)
    stroke(context, circle(x + 21, foot - 18, 9), colour, 5)
    paint(
        context,
        polygon([(x - 22, foot - 38), (x + 22, foot - 38), (x + 17, foot), (x - 17, foot)], 5),
        colour,
        mix(colour, NIGHT, 0.3),
        (-6, 0),
        LINE - 1,
    )
    fill(context, ellipse(x, foot - 37, 19, 5), CREAM_LIGHT)


# The floor


def floor():
    canvas = canvas_of("mall", "christmas/fgSnow")
    context = canvas.context
    top, vanishing = 742, (560, 250)

    def along(x, y):
        return vanishing[0] + (x - vanishing[0]) * (y - vanishing[1]) / (900 - vanishing[1]), y

    fill(context, box(-700, top, 2600, 600, 0), "#5A7F98")
    rows = (top, 778, 822, 878, 950, 1044, 1170, 1330)
    for row, (near, far) in enumerate(zip(rows[1:], rows)):
        for x in range(-2200, 3300, 150):
            if (x // 150 + row) % 2:
                fill(
                    context,
                    polygon([along(x, far), along(x + 150, far), along(x + 150, near), along(x, near)], 0),
                    "#4D7089",
                )
    for width, height, alpha in ((700, 96, 0.05), (480, 62, 0.07)):
        fill(context, ellipse(590, 850, width, height), AMBER_LIGHT, alpha)
    drift = [(x, top - 12 + (x * 13 // 10) % 19) for x in range(-700, 1900, 90)]
    for depth, colour in ((44, "#9DBDD2"), (28, "#DCEBF5")):
        fill(context, polygon([*drift, *((x, y + depth + x * 7 % 17) for x, y in reversed(drift))], 26), colour)
    stroke(context, curve(drift, 0.8), INK, LINE)
    dice = random.Random(2)
    for _ in range(26):  # what the boots brought in
        x, y = dice.uniform(-600, 1700), dice.uniform(820, 1180)
        fill(context, ellipse(x, y, dice.uniform(20, 62), dice.uniform(5, 12)), "#DCEBF5", 0.5)
    for step in range(9):  # a bird crossed the hall
        for toe in (-24, 0, 24):
            with joint(context, -560 + step * 74, 990 + (step % 2) * 20, 90 + toe):
                stroke(context, curve([(0, 0), (0, -18)]), "#33526E", 4)
    return canvas


PICTURES = {
    "christmas/bgWalls": hall,
    "christmas/bgEscalator": gallery,
    "christmas/christmasTree": tower,
    "christmas/fgSnow": floor,
}
SHEETS = {
    "christmas/upperBop": [("Upper Crowd Bob", BEAT, 14, gallery_crowd)],
    "christmas/bottomBop": [
        ("Bottom Level Boppers Idle", BEAT, 14, hall_crowd),
        ("Bottom Level Boppers HEY", CHEER, 14, hall_crowd),
    ],
    "christmas/santa": [("santa idle in fear", BEAT, 14, waiter)],
}


def main(wanted):
    for key, draw in PICTURES.items():
        if not wanted or key in wanted:
            save_picture(key + ".png", draw())
    for key, animations in SHEETS.items():
        if not wanted or key in wanted:
            frames = [
                frame for prefix, moments, length, draw in animations for frame in held(prefix, moments, length, draw)
            ]
            write_sheet(key, frames)
    write_json(
        "stages/mall.json",
        {
            "directory": "",
            "defaultZoom": 0.8,
            "isPixelStage": False,
            "boyfriend": [770, 100],
            "girlfriend": [400, 88],
            "opponent": [-150, 100],
            "hide_girlfriend": False,
            "camera_boyfriend": [0, 90],
            "camera_opponent": [170, 50],
            "camera_girlfriend": [0, 0],
            "camera_speed": 1,
            "world_rating_position": [640, 100],
        },
    )


if __name__ == "__main__":
    main(sys.argv[1:])
