#!/usr/bin/python3
"""Small parts of the menus: padlock and arrows of the story menu, check boxes, icons for mods and credits."""

import math

from kit import (Canvas, box, circle, curve, ellipse, fill, joined, limb, mix, paint, polygon, save_picture,
                 stroke, with_clip, write_sheet)
from lettering import Pen, word
from palette import (AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_DARK, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN, GREEN_DARK,
                     INK, NIGHT, NIGHT_LIGHT, RED, RED_DARK)


# Story menu

def padlock(sway=0.0):
    canvas = Canvas(76, 92)
    context = canvas.context
    context.translate(38, 10)
    context.rotate(math.radians(sway))
    context.translate(-38, -10)
    bow = curve([(20, 46), (19, 26), (38, 12), (57, 26), (56, 46)])
    stroke(context, bow, INK, 22)
    stroke(context, bow, CREAM_DARK, 10)
    paint(context, box(9, 38, 58, 46, 12), AMBER, AMBER_DARK, (-6, -8), 6)
    hole = joined(circle(37, 56, 6.5), polygon([(34, 57), (40, 57), (43, 73), (31, 73)], 2))
    fill(context, hole, INK)
    return canvas


def difficulty_arrow(right, pushed):
    canvas = Canvas(54, 88)
    context = canvas.context
    if right:
        context.translate(54, 0)
        context.scale(-1, 1)
    size = 0.86 if pushed else 1
    points = [(8, 44), (40, 9), (46, 16), (46, 72), (40, 79)]
    shape = polygon([(27 + (x - 27) * size, 44 + (y - 44) * size) for x, y in points], [9, 7, 5, 5, 7])
    shift = (5, -6) if right else (-5, -6)
    if pushed:
        paint(context, shape, AMBER_LIGHT, AMBER, shift, 6)
    else:
        paint(context, shape, AMBER, AMBER_DARK, shift, 6)
    return canvas


def story_frames():
    frames = [("lock0000", padlock())]
    for side in ("left", "right"):
        frames.append((f"arrow {side}0000", difficulty_arrow(side == "right", False)))
        frames.append((f"arrow push {side}0000", difficulty_arrow(side == "right", True)))
    return frames


# Check boxes: a square porthole, in which a light goes on.
# The game draws each animation so many pixels further left and up; all boxes must end on one place.

BOX_SIDE = 114
BOX_SHIFTS = {"off": (0, 2), "ticking": (34, 25), "on": (3, 12), "unticking": (25, 28)}
BOX_MIDDLE = 55, 46
CHECK_SIZE, CHECK_MARGIN = 240, 60       # sparks fly beyond the frame
CHECK_SPACE = CHECK_MARGIN, CHECK_MARGIN, 100, 100


def check_box(animation, light, tick, size=1.0, spread=0.0):
    """`light` 0 to 1 is how bright it is, `tick` how far the tick is drawn, `spread` how far sparks have flown."""
    canvas = Canvas(CHECK_SIZE, CHECK_SIZE)
    context = canvas.context
    context.translate(*(CHECK_MARGIN + middle + shift for middle, shift in zip(BOX_MIDDLE, BOX_SHIFTS[animation])))
    if 0 < spread < 1:
        for i in range(8):
            angle = math.tau * (i + 0.5) / 8
            near, far = 62 + 14 * spread, 66 + 24 * spread
            ray = curve([(near * math.cos(angle), near * math.sin(angle)), (far * math.cos(angle), far * math.sin(angle))])
            stroke(context, ray, INK, 15 * (1 - spread) + 4)
            stroke(context, ray, AMBER_LIGHT, 8 * (1 - spread) + 1)
    context.scale(size, size)
    half = BOX_SIDE / 2 - 7
    paint(context, box(-half, -half, half * 2, half * 2, 22), CREAM, CREAM_DARK, (-7, -9), 7)
    inner = half - 15
    field = box(-inner, -inner, inner * 2, inner * 2, 13)
    stroke(context, field, INK, 9)
    fill(context, field, mix(NIGHT, GREEN_DARK, light))
    with_clip(context, field, lambda: fill(context, box(-inner + 8, -inner + 10, inner * 2, inner * 2, 12),
                                           mix(NIGHT_LIGHT, GREEN, light)))
    if tick > 0:
        mark = tick_line(tick)
        stroke(context, mark, INK, 34)
        stroke(context, mark, CREAM_LIGHT, 20)
    return canvas, CHECK_SPACE


def tick_line(part):
    corners = [(-30, 0), (-8, 24), (42, -40)]
    first = min(1, part / 0.35)
    points = [corners[0], tuple(a + (b - a) * first for a, b in zip(corners[0], corners[1]))]
    if part > 0.35:
        second = (part - 0.35) / 0.65
        points.append(tuple(a + (b - a) * second for a, b in zip(corners[1], corners[2])))

    def trace(context):
        for point in points:
            context.line_to(*point)
    return trace


def check_frames():
    frames = [("checkbox00000", *check_box("off", 0, 0))]
    ticking = [(0.2, 0, 0.88, 0), (0.5, 0.3, 0.84, 0), (0.8, 0.65, 0.98, 0.1), (1, 1, 1.1, 0.25), (1, 1, 1.08, 0.45),
               (1, 1, 1.03, 0.65), (1, 1, 0.99, 0.85), (1, 1, 1, 0)]
    frames += [(f"checkbox anim{i:04}", *check_box("ticking", *step)) for i, step in enumerate(ticking)]
    frames.append(("checkbox finish0000", *check_box("on", 1, 1)))
    unticking = [(0.9, 0.85, 0.92), (0.6, 0.5, 0.88), (0.3, 0.2, 0.95), (0.1, 0, 1.04), (0, 0, 1.02), (0, 0, 1)]
    return frames + [(f"checkbox anim reverse{i:04}", *check_box("unticking", *step)) for i, step in enumerate(unticking)]


# Icons of 150 x 150

def unknown_mod():
    """A parcel that nobody has opened yet."""
    canvas = Canvas(150, 150)
    context = canvas.context
    paint(context, box(17, 30, 116, 106, 12), "#C98F5E", "#94603F", (-9, -10), 7)
    with_clip(context, box(17, 30, 116, 106, 12), lambda: (
        fill(context, box(62, 20, 26, 130, 0), AMBER_LIGHT), stroke(context, curve([(17, 62), (133, 62)]), "#94603F", 5)))
    for side in (-1, 1):
        paint(context, limb([(75, 30), (75 + 22 * side, 12), (75 + 30 * side, 26), (75, 31)], [6, 13, 13, 6]), RED, RED_DARK,
              (-2, -3), 6)
    picture = canvas.image()
    picture.alpha_composite(word("?", Pen().sized(1.15, outline=7), (150, 150)), (0, 22))
    return picture


def keeper():
    """The one who made the engine run: a mole with a lamp on the helmet, whom nobody has seen by day."""
    canvas = Canvas(150, 150)
    context = canvas.context
    paint(context, circle(75, 75, 66), BLUE, BLUE_DARK, (-7, -9), 7)
    with_clip(context, circle(75, 75, 66), lambda: mole(context))
    stroke(context, circle(75, 75, 69), INK, 7)
    return canvas


def mole(context):
    paint(context, ellipse(75, 150, 62, 48), RED, RED_DARK, (-6, -6), 6)
    paint(context, ellipse(75, 90, 47, 42), "#6E5A8E", "#4E3F72", (-6, -7), 6)
    paint(context, ellipse(75, 104, 27, 19), CREAM, CREAM_DARK, (-3, -4), 5)
    paint(context, ellipse(75, 92, 12, 8.5), "#FF8FA3", RED, (-2, -2), 5)
    for x in (51, 99):
        paint(context, circle(x, 82, 12), CREAM_LIGHT, outline=5)
        fill(context, circle(x + 2, 83, 5), INK)
    stroke(context, curve([(66, 112), (75, 118), (85, 112)]), INK, 5)
    paint(context, polygon([(26, 68), (34, 38), (75, 22), (116, 38), (124, 68)], [6, 18, 26, 18, 6]), AMBER, AMBER_DARK,
          (-7, -6), 6)
    paint(context, circle(75, 50, 13), CREAM_LIGHT, AMBER_LIGHT, (-3, -4), 6)


def letters():
    """For those who drew the letters that the game writes with."""
    canvas = Canvas(150, 150)
    context = canvas.context
    paint(context, circle(75, 75, 66), GREEN, GREEN_DARK, (-7, -9), 7)
    stroke(context, circle(75, 75, 69), INK, 7)
    picture = canvas.image()
    picture.alpha_composite(word("A", Pen().sized(1.25, outline=7), (150, 150)), (0, 2))
    return picture


if __name__ == "__main__":
    write_sheet("campaign_menu_UI_assets", story_frames())
    write_sheet("checkboxanim", check_frames())
    save_picture("unknownMod.png", unknown_mod())
    save_picture("credits/keeper.png", keeper())
    save_picture("credits/letters.png", letters())
