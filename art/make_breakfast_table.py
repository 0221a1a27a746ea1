#!/usr/bin/python3
"""Draws the breakfast table on which the tin admiral parades his wind-up mice."""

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
from make_harbour import LINE, boat
from palette import AMBER, BLUE, BLUE_DARK, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN_DARK, INK, NIGHT, RED
from planes import canvas_of
from rig import joint
from townsfolk import BEAT, Pose, held

AIR = "#BFD9CF"  # morning light on everything that stands further back
TIN, TIN_DARK = "#9FB4C4", "#64798F"
COATS = ("#C9524F", "#3F7FA6", "#D09A3E", "#4F9273", "#C9524F")


def far(colour, amount):
    return mix(colour, AIR, amount)


# The kitchen


def kitchen():
    canvas = canvas_of("tank", "tankSky")
    context = canvas.context
    fill(context, box(-800, -800, 3200, 2800, 0), "#A9CDC2")
    for x in range(-800, 2400, 120):
        fill(context, box(x, -800, 56, 2800, 0), "#B5D6CA")
    pane = box(330, -190, 640, 560, 14)
    paint(context, pane, "#CFEAF0", outline=LINE)

    def harbour_morning():
        fill(context, circle(800, 30, 66), "#FFF3C9")
        fill(context, box(300, 210, 700, 300, 0), "#8CC4CE")
        fill(context, blob([(300, 220), (430, 168), (600, 216), (600, 260), (300, 260)], 0.8), "#8FBFA8")
        boat(context, 740, 268, 0.6, "#E08A6C", CREAM)

    with_clip(context, pane, harbour_morning)
    for line in (((650, -190), (650, 370)), ((330, 60), (970, 60))):
        stroke(context, curve(line), CREAM_LIGHT, 18)
    stroke(context, pane, CREAM_LIGHT, 24)
    for side in (-1, 1):
        cloth = [
            (650 + side * 400, -220),
            (650 + side * 190, -220),
            (650 + side * 250, 60),
            (650 + side * 330, 210),
            (650 + side * 410, 220),
        ]
        paint(context, polygon(cloth, [0, 0, 90, 30, 10]), "#E9A58F", "#CF8779", (-10, 0), LINE)
    return canvas


def bubbles():
    """From the washing-up."""
    canvas, dice = Canvas(900, 420), random.Random(4)
    for _ in range(13):
        x, y, radius = dice.uniform(50, 850), dice.uniform(50, 370), dice.uniform(12, 36)
        fill(canvas.context, circle(x, y, radius), CREAM_LIGHT, 0.25)
        stroke(canvas.context, circle(x, y, radius), CREAM_LIGHT, 3.5, 0.85)
        stroke(canvas.context, curve([(x - radius * 0.6, y), (x - radius * 0.4, y - radius * 0.45)]), CREAM_LIGHT, 5)
    return canvas


def dresser():
    canvas = canvas_of("tank", "tankMountains")
    context = canvas.context
    paint(
        context,
        blob([(-170, 700), (-170, 440), (-60, 360), (110, 350), (240, 420), (260, 700)], 0.8),
        far("#C98A4B", 0.4),
        far("#A56C43", 0.4),
        (-8, -14),
        LINE,
    )
    for x in (-80, 10, 100):  # a loaf as high as a hill
        stroke(context, curve([(x, 392), (x + 44, 440)]), far(CREAM, 0.3), 15)
    paint(
        context,
        blob([(1060, 720), (1030, 520), (1110, 410), (1270, 410), (1350, 520), (1320, 720)], 0.9),
        far("#5B87A8", 0.4),
        far("#41688C", 0.4),
        (-14, -8),
        LINE,
    )
    paint(context, limb([(1040, 560), (960, 510), (930, 440)], [52, 34, 26]), far("#5B87A8", 0.4), outline=LINE)
    stroke(context, curve([(1090, 420), (1120, 300), (1260, 300), (1290, 420)]), INK, 26)
    stroke(context, curve([(1090, 420), (1120, 300), (1260, 300), (1290, 420)]), far("#7A5044", 0.4), 17)
    return canvas


def jars():
    canvas = canvas_of("tank", "tankBuildings")
    context = canvas.context
    for x, top, width, content, lid in (
        (-190, 400, 130, "#C8475A", RED),
        (330, 470, 112, "#E0A43E", GREEN_DARK),
        (1000, 490, 112, "#7B5C9A", BLUE),
        (1390, 380, 140, "#6DA35C", RED),
    ):
        glass = box(x, top, width, 400, 20)
        paint(context, glass, far("#D9ECEC", 0.25), outline=LINE)
        with_clip(context, glass, lambda: fill(context, box(x + 9, top + 60, width - 18, 400, 8), far(content, 0.3)))
        paint(context, box(x + 24, top + 118, width - 48, 66, 6), far(CREAM, 0.15), outline=LINE - 1)
        paint(
            context,
            box(x - 5, top - 24, width + 10, 38, 8),
            far(lid, 0.35),
            far(mix(lid, NIGHT, 0.3), 0.3),
            (0, -12),
            LINE,
        )
    return canvas


def sugar_wall():
    canvas = canvas_of("tank", "tankRuins")
    context = canvas.context
    paint(context, box(-900, 712, 3400, 700, 0), far("#C98E62", 0.25), far("#A06C52", 0.25), (0, -660), LINE)
    for row, (left, count) in enumerate(((-210, 5), (-210, 4), (-176, 2))):
        for i in range(count):
            paint(
                context,
                box(left + i * 74, 650 - row * 70, 70, 68, 7),
                far(CREAM_LIGHT, 0.16),
                far(CREAM_DARK, 0.3),
                (-9, -9),
                LINE,
            )
    for i in range(5):
        paint(
            context,
            ellipse(1250 + i % 2 * 12, 700 - i * 31, 92, 23),
            far("#C98E55", 0.15),
            far("#9C6A48", 0.15),
            (0, -9),
            LINE,
        )
    paint(context, circle(1500, 630, 92), far("#E88A3C", 0.12), far("#BF6440", 0.12), (-12, -12), LINE)
    return canvas


def steam(step):
    canvas = Canvas(420, 760)
    for i in range(9):
        part = (i + step / 4) / 9
        x = 210 + 54 * math.sin(part * 9)
        fill(
            canvas.context,
            circle(x, 740 - part * 660, 24 + 60 * part),
            CREAM_LIGHT,
            0.3 * (1 - part) * min(1, part * 6),
        )
    return canvas


# The mice


def mouse(context, x, foot, size, coat, pose=Pose(), stride=0.0, asleep=False):
    """Tin, with a key in the back; looks left."""
    line = LINE / size * 0.9
    with joint(context, x, foot, pose.lean, size, size * pose.squash):
        for side in (-1, 1):
            paint(
                context,
                limb([(side * 20, -36), (side * 20 + stride * side * 26, -6)], [22, 24]),
                TIN_DARK,
                outline=line,
            )
        context.translate(0, -pose.lift)
        with joint(context, 54, -78, 40 * stride):
            stroke(context, curve([(-18, 0), (14, 0)]), INK, 12)
            for side in (-1, 1):
                stroke(context, circle(24, side * 14, 12), INK, 13)
                stroke(context, circle(24, side * 14, 12), AMBER, 6)
        paint(
            context,
            blob([(-44, -24), (-40, -104), (0, -120), (40, -104), (44, -24), (0, -14)], 0.9),
            coat,
            mix(coat, NIGHT, 0.3),
            (-8, -5),
            line,
        )
        fill(context, circle(-14, -78, 5), CREAM)
        fill(context, circle(-14, -52, 5), CREAM)
        paint(
            context,
            limb([(-26, -94), (-54, -78 - 54 * pose.arms)], [21, 18]),
            coat,
            mix(coat, NIGHT, 0.3),
            (-4, -4),
            line,
        )
        for ear in (-34, 40):
            paint(context, circle(ear, -186, 27), TIN, TIN_DARK, outline=line)
            fill(context, circle(ear, -186, 15), "#E9B5B0")
        paint(
            context,
            blob([(-74, -134), (-40, -178), (10, -188), (46, -154), (30, -116), (-24, -112)], 0.9),
            TIN,
            TIN_DARK,
            (-6, -7),
            line,
        )
        paint(context, circle(-74, -134, 9), RED, outline=line * 0.8)
        if asleep or pose.shut:
            stroke(context, curve([(-40, -148), (-30, -142), (-20, -148)]), INK, 5)
        else:
            fill(context, ellipse(-30, -148, 6, 9), INK)
        paint(
            context, polygon([(-48, -178), (4, -234), (52, -180)], 4), CREAM, CREAM_DARK, (-12, 0), line
        )  # yesterday's news
        stroke(context, curve([(-22, -190), (26, -190)]), INK, 3, 0.5)


def lookout(pose):
    """A mouse on the pepper mill, who has the best view of the butter."""
    canvas = Canvas(420, 760)
    context = canvas.context
    paint(
        context,
        polygon([(130, 760), (166, 480), (150, 360), (270, 360), (254, 480), (290, 760)], [0, 50, 20, 20, 50, 0]),
        "#A9694A",
        "#7C4A42",
        (-16, 0),
        LINE,
    )
    for y in (440, 560):
        stroke(context, curve([(156, y), (264, y)]), "#7C4A42", 9)
    paint(context, ellipse(210, 356, 80, 24), "#C98A5C", "#9C6248", (0, -7), LINE)
    mouse(context, 210, 352, 1.05, COATS[1], pose)
    return canvas


def airship(step):
    """A sardine tin under three balloons. Drawn nose up by 15 degrees, which the game takes back at the top."""
    canvas = Canvas(520, 460)
    sway = math.sin(step * math.tau / 6)
    with joint(canvas.context, 260, 250, -15):
        context = canvas.context
        for x, y, colour in ((-96, -150, RED), (92, -146, AMBER), (0, -172, BLUE)):
            x += 7 * sway
            stroke(context, curve([(x, y + 50), (x * 0.8, 60)]), INK, 4)
            paint(context, ellipse(x, y, 48, 56), colour, mix(colour, NIGHT, 0.25), (-7, -8), LINE)
            stroke(context, curve([(x - 25, y - 6), (x - 19, y - 27), (x - 7, y - 37)]), CREAM_LIGHT, 6, 0.8)
        mouse(context, 0, 104, 0.72, COATS[0], Pose(lift=2 * sway, arms=0.9))
        tin = box(-150, 62, 300, 92, 30)
        paint(context, tin, TIN, TIN_DARK, (0, -34), LINE)
        paint(context, limb([(-142, 64), (-190, 30)], [15, 24]), TIN, outline=LINE)  # the lid, rolled up
        paint(context, ellipse(0, 108, 62, 22), BLUE, BLUE_DARK, (0, -7), LINE)
        paint(context, polygon([(46, 108), (80, 88), (80, 128)], 5), BLUE, outline=LINE)
        fill(context, circle(-37, 104, 5), INK)
    return canvas


def runners():
    """Runs; then the spring is empty, and the mouse sits down and sleeps."""
    frames = []
    for step in range(4):
        canvas = Canvas(725, 420)
        mouse(canvas.context, 210, 400, 1.5, COATS[2], Pose(lift=9 * (step % 2), lean=-5), math.cos(math.pi * step / 2))
        frames += [(f"tankman running{step * 3 + i:04}", canvas, (0, 0, 420, 420)) for i in range(3)]
    for variant, coat in ((1, COATS[2]), (2, COATS[3])):
        for step, (lean, squash, slide) in enumerate(
            ((-8, 1, 0), (4, 0.96, 30), (13, 0.88, 52), (10, 0.78, 60), (8, 0.76, 60), (8, 0.78, 60))
        ):
            canvas = Canvas(725, 420)
            mouse(canvas.context, 210 + slide, 400, 1.5, coat, Pose(lean=lean, squash=squash), 0.5, asleep=step > 1)
            if step > 3:
                for i in range(step - 3):
                    x, y = 372 + i * 46, 130 - i * 46
                    stroke(
                        canvas.context,
                        polygon([(x, y), (x + 26, y), (x, y + 28), (x + 28, y + 28), (x, y + 28), (x + 26, y)], 0),
                        INK,
                        7,
                    )
            frames += [(f"John Shot {variant}{step * 4 + i:04}", canvas, (0, 0, 725, 420)) for i in range(4)]
    return frames


def table():
    canvas = canvas_of("tank", "tankGround")
    context = canvas.context
    top = 742
    fill(context, box(-800, top, 3400, 1400, 0), "#E8E2D0")
    vanishing = (660, 180)
    for i in range(-16, 17):  # a checked cloth
        if i % 2:
            near = [(660 + (i + side) * 190, 1300) for side in (0, 1)]
            ends = [
                (vanishing[0] + (x - vanishing[0]) * (top - vanishing[1]) / (1300 - vanishing[1]), top) for x, _ in near
            ]
            fill(context, polygon([ends[0], ends[1], near[1], near[0]], 0), "#C96A62", 0.34)
    for y, height in ((762, 26), (824, 36), (908, 50), (1022, 70), (1170, 96)):
        fill(context, box(-800, y, 3400, height, 0), "#C96A62", 0.34)
    stroke(context, curve([(-800, top), (2600, top)]), INK, LINE)
    dice = random.Random(3)
    for _ in range(26):
        fill(
            context,
            ellipse(dice.uniform(-400, 1700), dice.uniform(790, 1180), dice.uniform(5, 12), dice.uniform(4, 7)),
            "#B9814E",
        )
    paint(context, limb([(-270, 800), (-90, 812), (0, 806)], [20, 20, 15]), TIN, TIN_DARK, (0, -6), LINE)
    paint(context, ellipse(-310, 800, 66, 24), TIN, TIN_DARK, (0, -8), LINE)
    return canvas


def spectators(coats):
    """Seen from behind their hats, low at the lower edge."""

    def draw(pose):
        canvas = Canvas(460, 600)
        for i, coat in enumerate(coats):
            mouse(
                canvas.context,
                104 + i * 190,
                420,
                1.5,
                mix(coat, NIGHT, 0.3),
                Pose(pose.lift * 0.9, pose.lean * (1, -1)[i % 2], pose.arms, pose.squash),
            )
        return canvas

    return draw


if __name__ == "__main__":
    pictures = {
        "tankSky": kitchen,
        "tankClouds": bubbles,
        "tankMountains": dresser,
        "tankBuildings": jars,
        "tankRuins": sugar_wall,
        "tankGround": table,
    }
    for key, draw in pictures.items():
        save_picture(key + ".png", draw())
    sheets = {
        "smokeLeft": [(f"SmokeBlurLeft{step * 3 + i:04}", steam(step)) for step in range(4) for i in range(3)],
        "smokeRight": [(f"SmokeRight{step * 3 + i:04}", steam(step + 0.5)) for step in range(4) for i in range(3)],
        "tankWatchtower": held("watchtower gradient color", BEAT, 9, lookout),
        "tankRolling": [(f"BG tank w lighting{step * 2 + i:04}", airship(step)) for step in range(6) for i in range(2)],
        "tankmanKilled1": runners(),
    }
    for number in range(6):
        prefix = "foreground" if number == 2 else "fg"
        sheets[f"tank{number}"] = held(prefix, BEAT, 9, spectators(COATS[number % 4 :][: 1 if number == 1 else 2]))
    for key, frames in sheets.items():
        write_sheet(key, frames)
    write_json(
        "stages/tank.json",
        {
            "directory": "",
            "defaultZoom": 0.9,
            "isPixelStage": False,
            "boyfriend": [810, 100],
            "girlfriend": [400, 97],
            "opponent": [60, 100],
            "hide_girlfriend": False,
            "camera_boyfriend": [0, 80],
            "camera_opponent": [100, 60],
            "camera_girlfriend": [0, 0],
            "camera_speed": 1,
            "world_rating_position": [660, 125],
        },
    )
