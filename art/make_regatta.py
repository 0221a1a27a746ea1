#!/usr/bin/python3
"""Draws the regatta at sunset: a frog choir on a raft of barrels, and the whale who gives it a lift."""

import math
import random

from figure import write_json
from kit import (
    Canvas,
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
from make_harbour import LINE
from palette import AMBER, AMBER_LIGHT, BLUE, BLUE_DARK, CREAM, CREAM_DARK, CREAM_LIGHT, INK, NIGHT, RED, RED_DARK
from planes import canvas_of
from rig import joint
from townsfolk import BEAT, Guest, Pose, guest

FOAM, SEA, SEA_DARK = "#E4F6EC", "#2F8C96", "#22687E"
WHALE, BELLY = "#4C6FA8", "#C9DCE8"
HAZE = "#7FA59A", 0.26  # what lies between the raft and the speedboat
FLIGHT = 14  # frames that lost things are in the air


def sunset():
    canvas = canvas_of("limo", "limo/limoSunset")
    context, dice = canvas.context, random.Random(2)
    fill(context, box(-600, -400, 3000, 2400, 0), "#3F7F9A")
    for y, colour in ((110, "#5E9AA2"), (200, "#8CB3A0"), (290, "#C4C592"), (370, "#F0CB7C"), (440, "#FBB866")):
        edge = [(x, y + dice.uniform(-12, 12)) for x in range(-500, 2400, 190)]
        fill(context, polygon([*edge, (2500, 1700), (-600, 1700)], 60), colour)
    for radius, alpha in ((210, 0.2), (150, 0.3), (98, 1)):
        fill(context, circle(1010, 470, radius), "#FFF0BC", alpha)
    for points in (
        [(-500, 470), (60, 430), (250, 462), (400, 530), (-500, 560)],
        [(1270, 530), (1450, 440), (1640, 420), (2200, 480), (2200, 560)],
    ):
        fill(context, blob(points, 0.8), "#5C8C8E")
    for row, colour in enumerate(("#E8B070", "#9DAE8C", "#5C9E9A", "#3F929A", SEA, "#2A7C8C", SEA_DARK)):
        y = 516 + 15 * row + 8 * row * row
        fill(
            context,
            polygon([*((x, y + 5 * (x // 120 % 2)) for x in range(-500, 2400, 120)), (2400, 1700), (-500, 1700)], 30),
            colour,
        )
    for i in range(16):
        reach = 64 + dice.uniform(-20, 26)
        stroke(
            context, curve([(1010 - reach, 530 + i * 15), (1010 + reach, 530 + i * 15)]), "#FFF0BC", 6, 0.75 - i * 0.04
        )
    return canvas


# The raft and its choir


def raft(step):
    canvas = canvas_of("limo", "limo/bgLimo")
    context = canvas.context
    left, deck = -20, 596
    for x in range(left + 30, 2060, 132):
        paint(context, ellipse(x + 60, deck + 64, 62, 44), "#C2703F" if x % 264 else "#3B7F8C", NIGHT, (-6, -12), LINE)
        stroke(context, curve([(x + 60, deck + 22), (x + 60, deck + 104)]), INK, 4)
    paint(context, box(left, deck - 12, 2000, 42, 8), "#D9A066", "#A66C4C", (0, -18), LINE)
    for x in range(left + 80, 2000, 96):
        stroke(context, curve([(x, deck - 8), (x, deck + 24)]), "#8C5A48", 4)
    wave = [(x, deck + 88 + 11 * math.sin(x / 52 + step * math.tau / 3)) for x in range(left - 60, 2120, 30)]
    fill(context, polygon([*wave, (2120, deck + 150), (left - 60, deck + 150)], 12), SEA)
    stroke(context, curve(wave), FOAM, 9)
    return canvas


def frog(context, x, foot, pose, number=0):
    guest(context, x, foot, 0.98, Guest("frog", (CREAM, "#F0D9A8")[number % 2], "", "", BLUE), pose, HAZE)
    ring = ellipse(x, foot - 38 - pose.lift, 68, 22, pose.lean)
    stroke(context, ring, INK, 25 + 2 * LINE)
    stroke(context, ring, mix(RED, *HAZE), 25)
    for side in (-1, 1):
        stroke(
            context,
            curve([(x + side * 50, foot - 30 - pose.lift), (x + side * 64, foot - 41 - pose.lift)]),
            mix(CREAM, *HAZE),
            21,
        )


def choir():
    frames = []
    for side, first in ((-1, 0), (1, 15)):
        for (start, pose), end in zip(BEAT, (2, 4, 6, 8, 15)):
            canvas = Canvas(350, 430)
            frog(
                canvas.context,
                175 + side * 14,
                424,
                Pose(pose.lift, side * (pose.lean + 5), pose.arms + 0.15, pose.squash, pose.shut, start < 8),
            )
            frames += [(f"bg dancer sketch PINK{first + i:04}", canvas.image()) for i in range(start, end)]
    return frames


# The lift


def whale():
    canvas = Canvas(800, 420)
    context = canvas.context
    context.translate(40, 0)
    paint(
        context, limb([(150, 330), (70, 230), (58, 130)], [130, 66, 40]), WHALE, mix(WHALE, NIGHT, 0.3), (0, -9), LINE
    )
    for side in (-1, 1):
        paint(context, limb([(58, 124), (58 + side * 40, 84), (58 + side * 50, 60)], [36, 44, 16]), WHALE, outline=LINE)
    body = blob([(96, 330), (200, 180), (420, 112), (620, 160), (722, 290), (700, 480), (120, 480)], 0.95)
    paint(context, body, WHALE, mix(WHALE, NIGHT, 0.3), (-6, -14), LINE)
    with_clip(context, body, lambda: fill(context, ellipse(640, 470, 260, 118), BELLY))
    fill(context, ellipse(612, 262, 11, 15), INK)
    fill(context, circle(616, 256, 4), CREAM_LIGHT)
    stroke(context, curve([(590, 330), (650, 346), (708, 322)]), INK, 6)
    fill(context, ellipse(572, 300, 24, 13), RED, 0.35)
    return canvas


def spout():
    """Blown from the whale's back; the game sets this picture 180 left and 80 above the whale's."""
    canvas = Canvas(820, 230)
    context = canvas.context
    x, foot = 180 + 520, 80 + 140
    for side in (-1, 1):
        for lift, reach in ((150, 62), (116, 92)):
            water = curve(
                [
                    (x, foot),
                    (x + side * 10, foot - lift),
                    (x + side * reach * 0.7, foot - lift - 16),
                    (x + side * reach, foot - lift + 34),
                ]
            )
            stroke(context, water, INK, 22)
            stroke(context, water, "#BFE9EE", 14)
    return canvas


def riders():
    """Two of the choir on the whale's back. Their pictures begin 230 and 145 pixels left of the whale's."""
    frames = []
    for number in range(6):
        lift = 12 * abs(math.sin(math.pi * number / 3))
        for name, at, foot, above in (
            ("Henchmen on rail", 230 + 290, 130 + 168, 80),
            ("henchmen death", 145 + 420, 128, 260),
        ):
            canvas = Canvas(760, 480)  # reaches `above` over the frame that the game places
            with joint(canvas.context, at, foot + above, 0, 0.85, 0.85):
                frog(canvas.context, 0, 0, Pose(lift=lift, arms=1, lean=5 - number, shut=True, singing=True), number=at)
            frames += [(f"{name}{number * 2 + i:04}", canvas, (0, above, 760, 330)) for i in range(2)]
    return frames


def _cap(context):
    paint(context, blob([(-34, 6), (-40, -22), (0, -38), (40, -22), (34, 6)]), CREAM, CREAM_DARK, outline=LINE)
    paint(context, limb([(-34, 8), (34, 8)], [17, 17]), BLUE, BLUE_DARK, (0, -4), LINE)


def _towel(context):
    paint(
        context, polygon([(-46, -26), (44, -32), (48, 26), (-42, 32)], 7), AMBER, mix(AMBER, RED, 0.4), (-5, -5), LINE
    )
    for x in (-22, 2, 26):
        stroke(context, curve([(x, -26), (x + 3, 26)]), CREAM, 7)


def _songbook(context):
    paint(
        context,
        polygon([(-40, -24), (0, -14), (40, -24), (40, 26), (0, 36), (-40, 26)], 4),
        CREAM,
        CREAM_DARK,
        (-5, -4),
        LINE,
    )
    stroke(context, curve([(0, -12), (0, 34)]), INK, 4)


def lost_things():
    """What stays behind when a choir leaves in a hurry."""
    frames = []
    for name, thing in (("head", _cap), ("arm", _towel), ("leg", _songbook)):
        for variant, side in (("", 1), (" 2", -1)):
            for number in range(FLIGHT):
                part = number / (FLIGHT - 1)
                canvas = Canvas(420, 620)
                with joint(
                    canvas.context, 210 + side * 130 * part, 190 - 480 * part + 880 * part**2, side * 420 * part
                ):
                    thing(canvas.context)
                frames.append((f"hench {name} spin{variant} PINK{number:04}", canvas))
    return frames


def splash():
    frames, drops = [], 11
    for number, reach in enumerate((0.35, 0.7, 0.95, 1.1, 1.18)):
        canvas = Canvas(420, 420)
        for i in range(drops):
            angle, far = math.tau * i / drops, 165 * reach * (0.8 + 0.2 * (i % 3) / 2)
            radius = 30 * (1.25 - reach)
            fill(
                canvas.context, circle(210 + math.cos(angle) * far, 210 + math.sin(angle) * far, radius + 9), "#6CC3CE"
            )
            fill(canvas.context, circle(210 + math.cos(angle) * far, 210 + math.sin(angle) * far, radius + 3), FOAM)
        frames += [(f"blood{number * 2 + i:04}", canvas) for i in range(2)]
    return frames + [("blood0010", Canvas(420, 420))]


# Who passes, and where the singers stand


def bathtub():
    """A pelican out of competition."""
    canvas = Canvas(980, 600)
    context = canvas.context
    for i, reach in enumerate((330, 250, 160)):
        fill(
            context, limb([(330, 560), (330 - reach * 0.6, 520 - i * 26), (330 - reach, 560)], [20, 46, 14]), FOAM, 0.9
        )
    paint(context, limb([(560, 420), (540, 300), (590, 210)], [120, 74, 50]), CREAM, CREAM_DARK, outline=LINE)
    paint(context, ellipse(606, 190, 48, 40), CREAM, CREAM_DARK, outline=LINE)
    paint(
        context,
        blob([(640, 180), (800, 212), (740, 268), (646, 224)], 0.9),
        AMBER,
        mix(AMBER, RED, 0.4),
        (0, -12),
        LINE,
    )
    paint(context, ellipse(618, 178, 26, 18), "#BFE9EE", outline=LINE)
    fill(context, circle(624, 180, 6), INK)
    stroke(context, curve([(560, 172), (594, 176)]), INK, 9)
    paint(context, limb([(548, 268), (440, 250), (360, 280)], [26, 24, 8]), RED, RED_DARK, (0, -6), LINE)
    tub = blob([(330, 390), (780, 376), (760, 500), (690, 566), (420, 566), (346, 510)], 0.8)
    paint(context, tub, CREAM_LIGHT, "#B9CBD6", (-8, -18), LINE)
    paint(context, limb([(320, 392), (790, 376)], [28, 28]), CREAM_LIGHT, "#B9CBD6", (0, -8), LINE)
    paint(context, box(270, 372, 52, 120, 10), "#4A5F86", NIGHT, outline=LINE)
    fill(context, limb([(340, 576), (560, 560), (830, 578)], [22, 36, 14]), FOAM)
    return canvas


def speedboat(step):
    """Long, low, varnished; the deck is where the singers stand."""
    canvas = canvas_of("limo", "limo/limoDrive")
    context, deck = canvas.context, 896
    phase = step * math.tau / 3
    paint(context, box(-64, 610, 12, 170, 4), CREAM_DARK, outline=LINE)
    flag = [
        (-52, 614),
        (4, 624 + 7 * math.sin(phase)),
        (60, 614 + 9 * math.sin(phase + 2)),
        (56, 664 + 9 * math.sin(phase + 2)),
        (4, 672),
        (-52, 662),
    ]
    paint(context, polygon(flag, 8), AMBER, mix(AMBER, RED, 0.4), (0, -10), LINE)
    shield = polygon([(1350, 800), (1290, 650), (1326, 644), (1476, 812)], 8)
    paint(context, shield, "#BFE9EE", "#8CC8D2", (-14, 0), LINE)
    hull = [(-90, deck), (1500, deck), (1706, deck + 16), (1630, 1000), (1540, 1080), (-60, 1080)]
    paint(context, polygon(hull, [14, 30, 20, 60, 30, 30]), "#B5563F", "#7C3A42", (0, -70), LINE)
    with_clip(context, polygon(hull, 14), lambda: fill(context, box(-120, 944, 1900, 20, 0), CREAM))
    surface = polygon([(-60, 756), (1440, 756), (1690, deck + 12), (-92, deck + 12)], [14, 40, 14, 14])
    paint(context, surface, "#D99E66", outline=LINE)

    def planks():
        for y in (780, 812, 852):
            stroke(context, curve([(-100, y), (1800, y)]), "#B87C54", 4)
        fill(context, box(-120, deck - 6, 1900, 30, 0), "#A8684A")

    with_clip(context, surface, planks)
    stroke(context, surface, INK, LINE)
    for x in (180, 520, 860, 1200):  # one porthole is looked through
        paint(context, circle(x, 1002, 21), AMBER_LIGHT if x != 860 else "#6FAF6B", outline=LINE * 1.8)
    for side in (-7, 8):
        fill(context, circle(860 + side, 998, 4), INK)
    for row, (y, colour) in enumerate(((1046, FOAM), (1066, "#58AEB2"), (1100, SEA), (1146, SEA_DARK))):
        crest = [(x, y + (15 - 2 * row) * math.sin(x / 70 + phase + row)) for x in range(-260, 1900, 35)]
        fill(context, polygon([*crest, (1900, 1400), (-260, 1400)], 10), colour)
    return canvas


def looped(prefix, draw, each=3):
    return [
        (f"{prefix}{step * each + i:04}", picture)
        for step in range(3)
        for picture in [draw(step).image()]
        for i in range(each)
    ]


if __name__ == "__main__":
    for key, draw in {
        "limo/limoSunset": sunset,
        "gore/metalPole": whale,
        "gore/coldHeartKiller": spout,
        "limo/fastCarLol": bathtub,
    }.items():
        save_picture(key + ".png", draw())
    sheets = {
        "limo/bgLimo": looped("background limo pink", raft),
        "limo/limoDancer": choir(),
        "gore/noooooo": riders() + lost_things(),
        "gore/stupidBlood": splash(),
        "limo/limoDrive": looped("Limo stage", speedboat),
    }
    for key, frames in sheets.items():
        write_sheet(key, frames)
    write_json(
        "stages/limo.json",
        {
            "directory": "",
            "defaultZoom": 0.95,
            "isPixelStage": False,
            "boyfriend": [890, 100],
            "girlfriend": [520, 105],
            "opponent": [220, 100],
            "hide_girlfriend": False,
            "camera_boyfriend": [0, 72],
            "camera_opponent": [60, 60],
            "camera_girlfriend": [0, 0],
            "camera_speed": 1,
            "world_rating_position": [790, 125],
        },
    )
