#!/usr/bin/python3
"""Draws the tram stop on the bay at night. The sails of the moored boats glow, each beat in another colour."""

import random

from PIL import Image

from figure import write_json
from kit import (
    Canvas,
    blob,
    box,
    circle,
    curve,
    ellipse,
    fill,
    joined,
    limb,
    mix,
    paint,
    polygon,
    save_picture,
    stroke,
    with_clip,
)
from make_harbour import LINE, lantern
from palette import AMBER, AMBER_LIGHT, CREAM, CREAM_DARK, INK, NIGHT, RED, RED_DARK
from planes import canvas_of
from rig import joint
from townsfolk import Guest, Pose, guest

WATER, SAIL_CLOTH = 520, "#39406F"
WAGON, WAGONS, TRAIN_HEIGHT = 1200, 3, 410
BOATS = (
    (250, 640, 0.95),
    (560, 590, 0.7),
    (790, 570, 0.56),
    (1010, 596, 0.72),
    (1270, 650, 1.0),
    (60, 572, 0.55),
    (1490, 584, 0.6),
)


def sky():
    canvas = canvas_of("philly", "philly/sky")
    context, dice = canvas.context, random.Random(6)
    fill(
        context, box(-500, -500, 3000, 2500, 0), "#000000"
    )  # tall screens see above the picture: there it is black too
    for y, colour in (
        (150, "#05060F"),
        (172, "#0B0D22"),
        (206, "#131635"),
        (256, "#1C1F48"),
        (322, "#282A5B"),
        (392, "#363369"),
        (456, "#453D77"),
    ):
        edge = [(x, y + dice.uniform(-9, 9)) for x in range(-400, 2200, 180)]
        fill(context, polygon([*edge, (2300, 1600), (-500, 1600)], 60), colour)
    for _ in range(120):
        x, y = dice.uniform(-100, 1700), dice.uniform(165, 440)
        fill(context, circle(x, y, dice.uniform(1.2, 3)), CREAM, 0.8)
    for radius, alpha in ((118, 0.08), (100, 0.12)):
        fill(context, circle(930, 286, radius), CREAM, alpha)
    moon = circle(930, 286, 84)  # half past: the right half shines
    fill(context, moon, "#555189")
    with_clip(context, moon, lambda: fill(context, box(930, 190, 100, 200, 0), "#F7E7C4"))
    return canvas


def sails(x, foot, size):
    """Both sails of a boat whose hull lies on the water at (x, foot)."""

    def at(points):
        return [(x + across * size, foot + up * size) for across, up in points]

    return (
        polygon(at([(12, -330), (18, -50), (150, -50)]), [4, 4, 14]),
        polygon(at([(-10, -290), (-12, -54), (-108, -58)]), [4, 4, 14]),
    )


def bay():
    canvas = canvas_of("philly", "philly/city")
    context, dice = canvas.context, random.Random(4)
    for points, colour in (
        ([(-300, 480), (0, 400), (230, 452), (420, 512), (520, 560), (-300, 600)], "#302E60"),
        ([(2100, 440), (1640, 392), (1400, 440), (1200, 520), (1130, 560), (2100, 600)], "#302E60"),
    ):
        fill(context, blob(points, 0.8), colour)
    for x, y in ((20, 452), (66, 440), (120, 456), (182, 474), (1360, 478), (1430, 458), (1492, 440), (1560, 436)):
        fill(context, box(x, y, 9, 12, 2), AMBER, 0.9)
    for y, colour in ((WATER, "#3B3A74"), (560, "#31336A"), (616, "#282C5E"), (700, "#202550")):
        fill(context, box(-400, y, 2800, 900, 0), colour)
    for i in range(15):
        y = WATER + 12 + i * 13
        reach = 40 + i * 4 + dice.uniform(-12, 12)
        stroke(context, curve([(930 - reach, y), (930 + reach, y)]), "#F7E7C4", 5, 0.6 - i * 0.03)
    for number, (x, foot, size) in enumerate(sorted(BOATS, key=lambda boat: boat[1])):
        _boat(context, x, foot, size, ("#5A3E69", "#2F5C78", "#6A4458")[number % 3])
    return canvas


def _boat(context, x, foot, size, colour):
    stroke(context, curve([(x, foot - 20 * size), (x, foot - 350 * size)]), INK, 9 * size)
    for sail in sails(x, foot, size):
        paint(context, sail, SAIL_CLOTH, outline=LINE * 0.8)
    hull = polygon(
        [
            (x - 130 * size, foot - 38 * size),
            (x + 160 * size, foot - 46 * size),
            (x + 112 * size, foot + 10 * size),
            (x - 96 * size, foot + 10 * size),
        ],
        [6, 6, 22 * size, 22 * size],
    )
    paint(context, hull, colour, mix(colour, NIGHT, 0.45), (-3, -14 * size), LINE * 0.8)
    fill(context, circle(x, foot - 356 * size, 6 * size), AMBER_LIGHT)


def glowing_sails():
    """Only the light: white, so that the game can colour it."""
    canvas = canvas_of("philly", "philly/window")
    context = canvas.context
    for x, foot, size in BOATS:
        for sail in sails(x, foot, size):
            fill(context, sail, "#FFFFFF", 0.9)
        for step in range(5):
            reach = (96 - step * 15) * size
            stroke(
                context,
                curve(
                    [(x - reach + 12, foot + (24 + step * 15) * size), (x + reach + 12, foot + (24 + step * 15) * size)]
                ),
                "#FFFFFF",
                7 * size,
                0.5 - step * 0.08,
            )
    return canvas


def waiting_room():
    """The railing of the pier; whoever missed the tram before sleeps at the edges."""
    canvas = canvas_of("philly", "philly/behindTrain")
    context = canvas.context
    for x in range(-100, 2000, 120):
        paint(context, box(x, 612, 13, 160, 4), "#454A80", "#2C3061", (-5, 0), LINE)
    for y in (618, 676):
        paint(context, limb([(-100, y), (2000, y)], [11, 11]), "#5A5F96", "#3B4078", (0, -4), LINE)
    for x in (170, 1716):
        paint(context, box(x - 8, 210, 16, 560, 4), "#343968", "#23274F", (-6, 0), LINE)
        stroke(context, curve([(x, 250), (x + 60, 226), (x + 108, 240)]), INK, 12)
        for radius, alpha in ((120, 0.07), (74, 0.13)):
            fill(context, circle(x + 108, 284, radius), AMBER, alpha)
        lantern(context, x + 108, 274, 1.5, AMBER)
    stroke(context, curve([(-100, 224), (170, 214), (940, 238), (1716, 214), (2000, 226)], 0.7), INK, 4)
    for x, people in (
        (290, (("badger", "#69466E", "brim", "#35527E"), ("mouse", "#3B7280", "bobble", "#A8485C"))),
        (1560, (("duck", "#7A5040", "brim", "#4B4A86"), ("rabbit", "#4A5A94", "", ""))),
    ):
        for i, (kind, coat, hat, hat_colour) in enumerate(people):
            guest(
                context,
                x - 52 + i * 112,
                740,
                0.8,
                Guest(kind, coat, hat, hat_colour),
                Pose(lean=7 - 14 * i, shut=True),
                (NIGHT, 0.25),
            )
        paint(context, box(x - 130, 694, 260, 20, 6), "#8A6270", "#62475F", (0, -8), LINE)
    return canvas


def tram():
    """Three wagons, no two alike, so that the eye sees which way they run."""
    canvas = Canvas(WAGON * WAGONS, TRAIN_HEIGHT)
    for number, colour in enumerate(("#2F8A86", "#B8554E", "#3E6FB0")):
        with joint(canvas.context, number * WAGON, 0):
            _wagon(canvas.context, colour, number)
    return canvas


def _wagon(context, colour, number):
    for x in (190, 330, 870, 1010):
        paint(context, circle(x, 374, 31), "#4A4F7C", "#2B2F57", (-5, -5), LINE)
        fill(context, circle(x, 374, 9), CREAM_DARK)
    stroke(context, curve([(-20, 346), (30, 346)]), INK, 16)
    stroke(context, curve([(1170, 346), (1220, 346)]), INK, 16)
    paint(context, box(90, 14, 1020, 50, 18), mix(colour, NIGHT, 0.45), outline=LINE)
    paint(context, box(18, 44, 1164, 320, 46), colour, mix(colour, NIGHT, 0.35), (0, -44), LINE)
    fill(context, box(26, 226, 1148, 20, 0), CREAM)
    riders = [
        ("cat", "bear", "", "frog", "duck"),
        ("rabbit", "", "seal", "mouse", ""),
        ("", "badger", "duck", "", "cat"),
    ][number]
    for i, kind in enumerate(riders):
        x = 176 + i * 176
        pane = box(x, 84, 146, 126, 16)
        paint(context, pane, AMBER_LIGHT, AMBER, (0, -44), LINE)
        if kind:
            with_clip(
                context,
                pane,
                lambda: guest(
                    context,
                    x + 73,
                    300,
                    0.78,
                    Guest(kind, ("#8F3D55", "#3F7CA0", "#6B4A86")[i % 3]),
                    Pose(shut=i % 2 == 0),
                    (NIGHT, 0.3),
                ),
            )
        stroke(context, pane, INK, LINE)
    for x in (58, 1066):
        paint(context, box(x, 88, 80, 250, 14), mix(colour, CREAM, 0.2), mix(colour, NIGHT, 0.2), (-12, 0), LINE)
        paint(context, box(x + 14, 106, 52, 98, 9), AMBER_LIGHT, AMBER, (0, -34), LINE - 1)
    if number == 1:  # somebody's supper travels alone
        paint(context, box(560, 262, 92, 46, 6), CREAM, CREAM_DARK, (0, -8), LINE - 1)
        paint(context, ellipse(606, 285, 22, 11), RED, RED_DARK, (-2, -3), 3)
        paint(context, polygon([(626, 285), (642, 274), (642, 296)], 3), RED, outline=3)


def pier():
    canvas = canvas_of("philly", "philly/street")
    context, dice = canvas.context, random.Random(5)
    top = 746
    fill(context, box(-200, top, 2400, 700, 0), "#3D4177")
    rows = (top + 44, 830, 878, 936, 1006, 1096)
    for row, (y, below) in enumerate(zip(rows, rows[1:])):
        width = 74 + row * 16
        for i in range(-2, 2300 // width):
            stone = box(i * width + row % 2 * width / 2, y + 4, width - 7, below - y - 7, 13)
            fill(context, stone, mix("#4A4E88", "#343869", dice.random()))
    for x in (290, 1840):
        fill(context, ellipse(x, 870, 330, 66), AMBER, 0.13)
        fill(context, ellipse(x, 866, 200, 38), AMBER, 0.15)
    for y, width in ((762, 7), (786, 9)):
        stroke(context, curve([(-200, y + 4), (2200, y + 4)]), INK, width + 4)
        stroke(context, curve([(-200, y), (2200, y)]), "#A9A6CB", width)
    stroke(context, curve([(-200, top), (2200, top)]), INK, LINE)
    for x, y in ((700, 1000), (1500, 960)):  # tickets for yesterday's last tram
        with joint(context, x, y, x % 40):
            fill(context, box(-17, -9, 34, 18, 3), CREAM_DARK, 0.8)
    return canvas


def glow():
    """White below, nothing above."""
    picture = Image.new("RGBA", (16, 400))
    for y in range(400):
        picture.paste((255, 255, 255, round(255 * (y / 399) ** 1.5)), (0, y, 16, y + 1))
    return picture


def speck():
    """A tiny sail."""
    canvas = Canvas(30, 30)
    fill(canvas.context, circle(15, 15, 14), "#FFFFFF", 0.25)
    fill(
        canvas.context,
        joined(polygon([(16, 4), (16, 20), (25, 20)], 2), polygon([(14, 7), (14, 20), (7, 20)], 2)),
        "#FFFFFF",
    )
    return canvas


if __name__ == "__main__":
    pictures = {
        "sky": sky,
        "city": bay,
        "window": glowing_sails,
        "behindTrain": waiting_room,
        "train": tram,
        "street": pier,
        "particle": speck,
    }
    for name, draw in pictures.items():
        save_picture(f"philly/{name}.png", draw())
    save_picture("philly/gradient.png", glow(), colours=0)
    write_json(
        "stages/philly.json",
        {
            "directory": "",
            "defaultZoom": 0.95,
            "isPixelStage": False,
            "boyfriend": [1060, 100],
            "girlfriend": [680, 130],
            "opponent": [400, 100],
            "hide_girlfriend": False,
            "camera_boyfriend": [0, 76],
            "camera_opponent": [60, 60],
            "camera_girlfriend": [0, 0],
            "camera_speed": 1,
            "world_rating_position": [940, 150],
        },
    )
