#!/usr/bin/python3
"""The harbour at dusk: the background of the menus.

One view, drawn once: in colour for the main menu, in light grey for the screens that tint it, in blue
for the awards; its quay is the band behind the figures of the story menu.
"""

import math
import random

import cairo
import numpy
from PIL import Image

from kit import (Canvas, blob, box, circle, curve, ellipse, fill, joined, limb, mix, paint, polygon, save_picture,
                 stroke, with_clip)
from palette import (AMBER, AMBER_LIGHT, BLUE, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN, INK, NIGHT,
                     NIGHT_LIGHT, PURPLE, RED, RED_DARK)
from rig import joint

WIDTH, HEIGHT = 1280, 1024
HORIZON = 560
LINE = 4                      # things further away have a finer outline

SKY = ["#22346A", "#36427F", "#55509A", "#8060A8", "#B36FA4", "#E0838F", "#F7A578", "#FFCB85"]
WATER = ["#C9799A", "#8C64A6", "#5A579E", "#3D4C8C", "#2C3F79", "#22346A", "#1B2B59"]
WALLS = ["#7D6BB8", "#B4668C", "#4C7FB0", "#C47C62", "#4F9490", "#8A72A8", "#A5597A", "#5C71B5"]


def wavy(y, swing, length, phase):
    """Everything below a gently waving line."""
    points = [(x, y + swing * math.sin(x / length + phase)) for x in range(-80, WIDTH + 81, 40)]

    def trace(context):
        curve(points)(context)
        context.line_to(WIDTH + 80, HEIGHT + 80)
        context.line_to(-80, HEIGHT + 80)
        context.close_path()
    return trace


# Far away: sky, sun, hills

def sky(context):
    fill(context, box(0, 0, WIDTH, HEIGHT, 0), SKY[0])
    for i, colour in enumerate(SKY[1:]):
        fill(context, wavy(178 + i * 54, 13, 150 + 17 * i, i * 1.9), colour)
    scatter = random.Random(4)
    for _ in range(70):
        x, y = scatter.uniform(0, WIDTH), scatter.uniform(10, 350)
        fill(context, circle(x, y, scatter.choice((1.3, 1.8, 2.6))), CREAM_LIGHT, 0.85 - y / 500)
    for x, y, size in ((212, 262, 1.0), (905, 236, 1.15), (1130, 322, 0.8), (480, 342, 0.72)):
        cloud(context, x, y, size)


def cloud(context, x, y, size):
    for shift, tone, alpha in ((9, "#8D5FA6", 0.55), (0, "#F2A3A6", 0.75)):
        puffs = [limb([(x - 92 * size, y + shift), (x, y + shift - 3), (x + 92 * size, y + shift)],
                      [9 * size, 28 * size, 8 * size]),
                 limb([(x - 42 * size, y + shift - 14 * size), (x + 4 * size, y + shift - 19 * size),
                       (x + 48 * size, y + shift - 12 * size)], [10 * size, 25 * size, 9 * size])]
        for puff in puffs:
            fill(context, puff, tone, alpha)


def sun(context):
    for radius, alpha in ((176, 0.22), (134, 0.35)):
        fill(context, circle(640, HORIZON - 6, radius), AMBER_LIGHT, alpha)
    fill(context, circle(640, HORIZON - 6, 92), "#FFE9B0")


def hills(context):
    for points, colour in (
            ([(-60, 520), (90, 452), (260, 486), (420, 532), (560, 566), (560, 700), (-60, 700)], "#8E5C9E"),
            ([(1340, 500), (1200, 440), (1050, 478), (900, 530), (720, 566), (720, 700), (1340, 700)], "#8E5C9E"),
            ([(-60, 480), (60, 470), (190, 516), (330, 552), (430, 572), (430, 700), (-60, 700)], "#5F4C8F"),
            ([(1340, 470), (1230, 476), (1080, 520), (960, 556), (850, 574), (850, 700), (1340, 700)], "#5F4C8F")):
        fill(context, blob(points, 0.8), colour)


# The town

def window(context, x, y, width, height, lit=True):
    pane = box(x, y, width, height, 4)
    stroke(context, pane, INK, LINE * 1.6)
    fill(context, pane, AMBER_LIGHT if lit else NIGHT_LIGHT)
    if lit:
        with_clip(context, pane, lambda: fill(context, box(x, y + height * 0.58, width, height, 0), AMBER))
    cross = joined(curve([(x + width / 2, y), (x + width / 2, y + height)]),
                   curve([(x, y + height * 0.45), (x + width, y + height * 0.45)]))
    stroke(context, cross, INK, 2.4)


def house(context, x, base, width, height, colour, roof, kind="gable", seed=0, foot=30):
    """A house with its left lower corner at (x, base); its walls reach `foot` further down."""
    choice = random.Random(seed)
    top, shade = base - height, mix(colour, NIGHT, 0.38)
    if kind == "gable":
        peak = width * 0.52
        paint(context, box(x + width * 0.66, top - peak * 0.78, 17, 44, 3), mix(roof, NIGHT, 0.2), outline=LINE)
        cover = polygon([(x - 11, top + 5), (x + width / 2, top - peak), (x + width + 11, top + 5)], [5, 9, 5])
    elif kind == "steep":
        peak = width * 0.86
        cover = polygon([(x - 9, top + 5), (x + width * 0.24, top - peak * 0.62), (x + width * 0.5, top - peak),
                         (x + width * 0.76, top - peak * 0.62), (x + width + 9, top + 5)], [5, 7, 9, 7, 5])
    else:
        peak = 34
        cover = polygon([(x - 9, top + 5), (x + 9, top - peak), (x + width - 9, top - peak), (x + width + 9, top + 5)], 7)
    paint(context, box(x, top, width, height + foot, 3), colour, shade, (-width * 0.16, 0), LINE)
    paint(context, cover, roof, mix(roof, NIGHT, 0.35), (-9, -9), LINE)
    if kind != "flat":
        round_window = circle(x + width / 2, top - peak * 0.3, width * 0.085)
        stroke(context, round_window, INK, LINE * 1.6)
        fill(context, round_window, AMBER_LIGHT)
    columns = max(1, int((width - 14) // 42))
    pane, gap = 22, (width - columns * 22) / (columns + 1)
    for row in range(int((height - 24) // 52)):
        for column in range(columns):
            window(context, x + gap + column * (pane + gap), top + 20 + row * 52, pane, 29, choice.random() < 0.78)


def awning(context, x, y, width, colour):
    stripes = 6
    for i in range(stripes):
        left = x + width * i / stripes
        strip = polygon([(left, y), (left + width / stripes, y), (left + width / stripes + 2, y + 26),
                         (left + width / stripes / 2 + 1, y + 32), (left, y + 26)], [0, 0, 4, 4, 4])
        paint(context, strip, colour if i % 2 else CREAM, outline=LINE - 1)


def lantern(context, x, y, size, colour, glow=True):
    if glow:
        fill(context, circle(x, y, 36 * size), mix(colour, CREAM_LIGHT, 0.4), 0.26)
    body = ellipse(x, y, 19 * size, 16 * size)
    paint(context, body, colour, mix(colour, NIGHT, 0.3), (-3 * size, -4 * size), LINE * max(size, 0.7))
    fill(context, ellipse(x - 1, y - 1, 10 * size, 9 * size), mix(colour, CREAM_LIGHT, 0.72))
    for side in (-18, 14):
        fill(context, box(x - 8 * size, y + side * size, 16 * size, 5 * size, 2), INK)


def lantern_string(context, start, end, sag, count, size, first=0):
    points = []
    for i in range(25):
        part = i / 24
        points.append((start[0] + (end[0] - start[0]) * part,
                       start[1] + (end[1] - start[1]) * part + sag * 4 * part * (1 - part)))
    stroke(context, curve(points), INK, 3)
    for i in range(count):
        x, y = points[round((i + 0.5) / count * 24)]
        lantern(context, x, y + 19 * size, size, (AMBER, RED, BLUE, GREEN, PURPLE)[(i + first) % 5])


def quay_wall(context, left, right, top, slope):
    """A stone wall that ends with a slope towards the open water."""
    ends = (left, right + slope) if slope > 0 else (left + slope, right)
    wall = polygon([(left, top), (right, top), (ends[1], top + 84), (ends[0], top + 84)], 8)
    paint(context, wall, "#4B4A86", "#35386F", (0, -44), LINE)

    def stones():
        for row in range(3):
            for i in range(20):
                x = left - 60 + i * 62 + 31 * (row % 2)
                stroke(context, box(x, top + 18 + row * 24, 58, 20, 6), "#2C2F62", 2.5, 0.55)
    with_clip(context, wall, stones)
    paint(context, box(min(left, right) - 6, top - 9, abs(right - left) + 12, 17, 7), "#8E83B8", "#6A6199", (0, -8), LINE)


def left_town(context):
    row = [(-34, 470, 104, 150, 5, "steep"), (78, 470, 92, 118, 2, "gable"), (178, 470, 84, 92, 6, "flat")]
    for i, (x, base, width, height, colour, kind) in enumerate(row):
        house(context, x, base + 60, width, height, mix(WALLS[colour], NIGHT, 0.25), "#3E3A78", kind, i + 20)
    row = [(-26, 128, 152, 0, "gable"), (110, 112, 196, 3, "steep"), (230, 124, 128, 4, "gable"), (364, 78, 92, 1, "flat")]
    for i, (x, width, height, colour, kind) in enumerate(row):
        house(context, x, 640, width, height, WALLS[colour], ("#54407E", "#A14863", "#3E5C96", "#3F3B7A")[i], kind, i + 3)
    awning(context, 236, 584, 112, RED)
    awning(context, -20, 584, 116, BLUE)
    quay_wall(context, -40, 462, 636, 34)


def beam(context, x, y):
    for reach, alpha in ((1.0, 0.09), (0.6, 0.12)):
        light = polygon([(x, y), (x - 1300, y - 250 * reach), (x - 1300, y + 60 * reach)], 0)
        fill(context, light, AMBER_LIGHT, alpha)


def lighthouse(context, x, base):
    tower = polygon([(x - 34, 352), (x + 34, 352), (x + 52, base), (x - 52, base)], 4)
    paint(context, tower, CREAM, outline=LINE)

    def bands():
        for top in (384, 468, 552):
            fill(context, polygon([(x - 80, top), (x + 80, top + 10), (x + 80, top + 50), (x - 80, top + 40)], 0), RED)
        fill(context, polygon([(x + 12, 340), (x + 80, 340), (x + 80, base), (x + 20, base)], 0), NIGHT, 0.3)
    with_clip(context, tower, bands)
    paint(context, box(x - 46, 342, 92, 13, 6), "#8E83B8", "#6A6199", (0, -6), LINE)
    paint(context, box(x - 25, 294, 50, 48, 8), AMBER_LIGHT, AMBER, (-10, 0), LINE)
    fill(context, circle(x - 4, 318, 12), CREAM_LIGHT)
    stroke(context, joined(curve([(x - 9, 296), (x - 9, 340)]), curve([(x + 10, 296), (x + 10, 340)])), INK, 3)
    paint(context, polygon([(x - 35, 297), (x, 258), (x + 35, 297)], [6, 9, 6]), RED, RED_DARK, (-8, -6), LINE)
    stroke(context, curve([(x, 258), (x, 244)]), INK, 5)
    for y in (424, 510):
        window(context, x - 10, y, 19, 26)


def right_shore(context):
    rock = blob([(870, 690), (884, 628), (950, 612), (1030, 596), (1140, 588), (1240, 566), (1330, 560), (1340, 700)], 0.8)
    paint(context, rock, "#4B4A86", "#35386F", (-6, -20), LINE)
    lighthouse(context, 1096, 612)
    house(context, 1176, 640, 98, 88, WALLS[4], "#3E5C96", "gable", 41, foot=0)
    house(context, 962, 650, 76, 58, WALLS[7], "#A14863", "gable", 42, foot=0)


# The water

def water(context, glitter=640):
    """The light that stands over the sea glitters at that x."""
    surface = wavy(HORIZON + 8, 0, 100, 0)
    fill(context, surface, WATER[0])
    for i, colour in enumerate(WATER[1:]):
        fill(context, wavy(HORIZON + 24 + 20 * i + 9 * i * i, 3 + i, 60 + 16 * i, 2.1 * i), colour)
    scatter = random.Random(8)
    for i in range(17):
        y = HORIZON + 17 + 9 * i + i * i * 0.9
        length = 86 - 3 * i + scatter.uniform(-14, 14)
        x = glitter + scatter.uniform(-10, 10) * (1 + i * 0.25)
        stripe(context, x, y, length, 5 + i * 0.35, AMBER_LIGHT if i < 9 else AMBER, 0.95 - i * 0.035)
    for i in range(64):
        x, y = scatter.uniform(20, WIDTH - 20), scatter.uniform(HORIZON + 60, 1000)
        depth = (y - HORIZON) / 440
        stripe(context, x, y, 16 + 44 * depth, 3 + 3 * depth, mix(WATER[2], "#7F8AD0", 0.6), 0.5)


def stripe(context, x, y, length, width, colour, alpha=1.0):
    stroke(context, curve([(x - length / 2, y), (x + length / 2, y)]), colour, width, alpha)


def window_light(context, x, top, colour, seed):
    """A warm window seen again in the waves."""
    scatter = random.Random(seed)
    for i in range(6):
        stripe(context, x + scatter.uniform(-5, 5), top + i * 15, 26 - 3 * i + scatter.uniform(-4, 4), 5, colour,
               0.75 - 0.09 * i)


def boat(context, x, y, size, colour, sail=None, mirrored=False):
    context.save()
    context.translate(x, y)
    context.scale(-size if mirrored else size, size)
    for i, length in enumerate((150, 110, 64)):
        stripe(context, 4, 41 + i * 12, length, 6, mix(colour, NIGHT, 0.45), 0.6 - 0.12 * i)
    stroke(context, curve([(0, 0), (0, -118)]), INK, 7)
    if sail:
        paint(context, polygon([(8, -112), (8, -14), (74, -14)], [4, 4, 8]), sail, mix(sail, NIGHT, 0.25), (-9, -6), LINE)
    else:
        paint(context, box(-34, -44, 52, 46, 6), CREAM, CREAM_DARK, (-10, 0), LINE)
        window(context, -22, -32, 24, 18)
    hull = polygon([(-88, -4), (92, -8), (66, 38), (-64, 38)], [8, 8, 20, 20])
    paint(context, hull, colour, mix(colour, NIGHT, 0.35), (-4, -17), LINE)
    with_clip(context, hull, lambda: fill(context, box(-100, -10, 210, 13, 0), CREAM))
    stroke(context, hull, INK, LINE)
    lantern(context, -50, -26, 0.62, AMBER)
    context.restore()


def jetty(context):
    """Planks at the lower edge, seen only on tall screens."""
    for x in (70, 330, 950, 1210):
        paint(context, box(x - 17, 850, 34, 190, 8), "#6B4A74", "#4B3763", (-10, 0), LINE)
    for i in range(9):
        paint(context, box(-14 + i * 146, 896, 143, 42, 6), "#9A6A86" if i % 2 else "#A87590", "#7A5178", (0, -12), LINE)


def tune(context, x, y, size, angle):
    """A note that somebody sings behind a window."""
    stem = joined(limb([(8, 0), (8, -34)], [5, 5]), limb([(8, -33), (19, -25), (21, -13)], [8, 7, 4]))
    with joint(context, x, y, angle, size, size):
        for shape in (ellipse(0, 1, 10.5, 8, -20), stem):
            fill(context, shape, CREAM_LIGHT)


def view(context):
    sky(context)
    beam(context, 1096, 318)
    sun(context)
    hills(context)
    water(context)
    right_shore(context)
    left_town(context)
    for x, y, size, angle in ((388, 486, 0.8, -12), (426, 446, 1.0, 10), (398, 398, 0.7, -6), (1228, 470, 0.75, 9),
                              (1206, 430, 0.6, -8)):
        tune(context, x, y, size, angle)


def nightfall(context, colour):
    """All that is drawn so far, seen in weaker light."""
    context.set_operator(cairo.OPERATOR_MULTIPLY)
    fill(context, box(-10, -10, WIDTH + 20, HEIGHT + 20, 0), colour)
    context.set_operator(cairo.OPERATOR_OVER)


def harbour():
    canvas = Canvas(WIDTH, HEIGHT)
    context = canvas.context
    view(context)
    for x, top, colour in ((24, 736, AMBER), (122, 742, AMBER_LIGHT), (206, 738, AMBER), (290, 742, AMBER_LIGHT),
                           (402, 738, AMBER), (1096, 716, AMBER_LIGHT), (1220, 712, AMBER)):
        window_light(context, x, top, colour, x)
    boat(context, 250, 790, 0.92, RED, None)
    boat(context, 1010, 772, 0.9, "#3E8FC4", CREAM)
    lantern_string(context, (-20, 176), (1096, 246), 62, 12, 1.0)
    lantern_string(context, (1096, 246), (1330, 178), 16, 2, 1.0, 2)
    jetty(context)
    return canvas


# The same view for other places

def promenade():
    """The band behind the figures of the story menu, who stand on its planks."""
    width, height = 1280, 386
    canvas = Canvas(width, height)
    context = canvas.context
    context.save()
    context.translate(0, -338)
    view(context)
    context.restore()
    nightfall(context, "#E6DEF8")
    lantern_string(context, (-20, 4), (width / 2, 10), 22, 7, 0.9)
    lantern_string(context, (width / 2, 10), (width + 20, 4), 22, 7, 0.9, 2)
    paint(context, box(-20, 322, width + 40, 90, 0), "#A87590", "#7A5178", (0, -52), LINE)
    for i in range(17):
        x = 640 + (i - 8) * 84
        stroke(context, curve([(x, 324), (640 + (x - 640) * 1.12, 360)]), "#7A5178", 4)
    return canvas


def recoloured(picture, tones):
    """Brightness 0 to 255 becomes a colour between the evenly spaced `tones`."""
    light = numpy.asarray(picture.convert("L"), numpy.float32)
    steps = numpy.linspace(0, 255, len(tones))
    channels = [numpy.interp(light, steps, [int(tone[i:i + 2], 16) for tone in tones]) for i in (1, 3, 5)]
    return Image.fromarray(numpy.round(numpy.dstack(channels)).astype(numpy.uint8), "RGB")


if __name__ == "__main__":
    picture = harbour().image()
    save_picture("menuBG.png", picture)
    save_picture("menuDesat.png", recoloured(picture, ["#A2A2A2", "#C8C8C8", "#E2E2E2", "#FFFFFF"]))
    save_picture("menuBGBlue.png", recoloured(picture, ["#1D3F86", "#2A6DC0", "#4FA6E8", "#B5E5FF"]))
    save_picture("menubackgrounds/menu_stage.png", promenade())
