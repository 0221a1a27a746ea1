#!/usr/bin/python3
"""The awards: enamel badges, one for each achievement, and a dull one for those not yet earned."""

import math

from kit import (Canvas, blob, box, circle, curve, ellipse, fill, limb, mix, paint, polygon, save_picture,
                 stroke, with_clip)
from make_menu_parts import padlock
from make_notes import arrow, star
from palette import (AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_DARK, BLUE_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN,
                     GREEN_DARK, GREEN_LIGHT, INK, NIGHT, NIGHT_LIGHT, PURPLE, PURPLE_DARK, RED, RED_DARK,
                     RED_LIGHT)
from rig import joint

LINE = 5
SOFT = (-4, -5)


def badge(field, draw, rim=(AMBER, AMBER_DARK)):
    canvas = Canvas(150, 150)
    context = canvas.context
    context.translate(75, 75)
    paint(context, circle(0, 0, 67), *rim, (-5, -7), 6)
    inner = circle(0, 0, 54)
    stroke(context, inner, INK, 8)
    fill(context, inner, mix(field, NIGHT, 0.28))
    with_clip(context, inner, lambda: fill(context, circle(-4, -6, 54), field))
    draw(context, inner)
    return canvas


def note_sign(context, x, y, size, angle):
    stem = limb([(8, 0), (8, -36), (20, -30), (25, -18)], [6, 7, 8, 4])
    head = ellipse(0, 2, 12, 9, -20)
    with joint(context, x, y, angle, size, size):
        for part in (stem, head):
            stroke(context, part, INK, 2 * LINE / size)
        for part in (stem, head):
            fill(context, part, CREAM_LIGHT)


def moon(context, field):
    """Friday night: the moon has come to dance."""
    with_clip(context, field, lambda: [fill(context, circle(x, y, 2.4), CREAM_LIGHT) for x, y in
                                       ((-36, -22), (-20, -40), (34, -34), (40, 8), (-42, 14), (22, 38))])
    crescent = blob([(6, -36), (-22, -26), (-32, 2), (-18, 30), (12, 36), (28, 24), (6, 18), (-6, 0), (-2, -20)], 0.9)
    paint(context, crescent, AMBER_LIGHT, AMBER, SOFT, LINE)
    stroke(context, curve([(-22, -4), (-17, -8), (-12, -5)]), INK, 4)
    stroke(context, curve([(-18, 10), (-11, 13), (-5, 9)]), INK, 4)
    paint(context, polygon([(-20, -28), (8, -36), (-14, -58)], 3), RED, RED_DARK, (-3, -3), LINE)
    note_sign(context, 20, -2, 0.72, 10)


def lighthouse(context, field):
    with_clip(context, field, lambda: [fill(context, polygon([(0, -24), (side * 80, -54), (side * 80, 0)], 0), AMBER_LIGHT, 0.7)
                                       for side in (-1, 1)])
    tower = polygon([(-13, -12), (13, -12), (20, 42), (-20, 42)], 4)
    paint(context, tower, CREAM, CREAM_DARK, (-8, 0), LINE)
    with_clip(context, tower, lambda: [fill(context, box(-30, y, 60, 12, 0), RED) for y in (-4, 20)])
    paint(context, box(-11, -34, 22, 20, 4), AMBER_LIGHT, AMBER, (-5, 0), LINE)
    paint(context, polygon([(-17, -33), (0, -50), (17, -33)], 4), RED, RED_DARK, SOFT, LINE)


def woolly_giant(context, field):
    """Who waves from behind the keeper's garden."""

    def scene():
        for x, y, radius in ((0, 34, 38), (-24, 12, 20), (22, 10, 21), (0, -6, 24), (-10, -20, 13), (11, -20, 14)):
            fill(context, circle(x, y, radius), NIGHT)
        fill(context, limb([(26, 20), (42, 2), (40, -24)], [15, 13, 13]), NIGHT)

    with_clip(context, field, scene)
    for x in (-10, 10):
        fill(context, circle(x, -5, 7), AMBER_LIGHT)
        fill(context, circle(x + 2, -4, 3.2), INK)
    stroke(context, curve([(-9, 11), (0, 16), (9, 11)]), AMBER_LIGHT, 4)


def tram(context, _):
    for x in (-18, 18):
        paint(context, circle(x, 36, 8), NIGHT_LIGHT, outline=4)
    paint(context, box(-34, -34, 68, 68, 16), GREEN_DARK, mix(GREEN_DARK, NIGHT, 0.4), (0, -12), LINE)
    paint(context, box(-25, -22, 50, 26, 7), AMBER_LIGHT, AMBER, (0, -8), 4)
    paint(context, circle(0, 19, 7), CREAM_LIGHT, outline=4)
    stroke(context, curve([(0, -36), (8, -46)]), INK, 5)


def whale(context, field):
    def scene():
        body = blob([(-42, 30), (-28, -4), (4, -16), (34, 0), (46, 34), (0, 60)], 0.9)
        paint(context, body, BLUE, BLUE_DARK, (-4, -8), LINE)
        paint(context, polygon([(-80, 26), (80, 26), (80, 80), (-80, 80)], 0), GREEN_DARK, outline=LINE)

    with_clip(context, field, scene)
    fill(context, ellipse(28, 12, 3.5, 5), INK)
    for side in (-1, 1):
        water = curve([(2, -17), (2 + side * 5, -37), (2 + side * 16, -40), (2 + side * 20, -29)])
        stroke(context, water, INK, 11)
        stroke(context, water, CREAM_LIGHT, 5)


def lobster_pots(context, _):
    """The tower on the winter market."""
    for count, foot in ((3, 42), (2, 17), (1, -8)):
        for i in range(count):
            x = (i - (count - 1) / 2) * 25
            paint(context, box(x - 12, foot - 23, 24, 23, 9), AMBER_DARK, outline=4)
            for lean in (-6, 6):
                stroke(context, curve([(x - lean, foot - 19), (x + lean, foot - 4)]), CREAM, 2)
    for x, y, colour in ((-20, 19, RED), (4, 21, BLUE), (24, 17, GREEN), (-10, -5, AMBER_LIGHT), (12, -7, RED)):
        paint(context, circle(x, y, 4.5), colour, outline=2.5)
    paint(context, star(0, -39, 12, 5, 5, -math.pi / 2 + math.pi / 5), AMBER_LIGHT, outline=4)


def handheld(context, _):
    """The game from the flea market: a shell with a porthole for a screen and a pearl to press."""
    rim = [(-16, 40), (-40, 12), (-42, -14), (-27, -33), (0, -42), (27, -33), (42, -14), (40, 12), (16, 40)]
    shell = blob(rim, 0.9)
    paint(context, shell, RED_LIGHT, RED, SOFT, LINE)
    with_clip(context, shell, lambda: [stroke(context, curve([(x * 0.3, 42), (x, -44)]), RED, 4) for x in (-44, -22, 22, 44)])
    paint(context, circle(0, -10, 22), NIGHT, outline=LINE)
    for x, y in ((-12, -16), (6, -16), (-12, -4), (-6, 2), (0, 2), (6, -4)):
        fill(context, box(x, y, 6, 6, 0), AMBER_LIGHT)
    paint(context, circle(0, 27, 8), CREAM_LIGHT, CREAM_DARK, (-2, -2), 4)


def paper_hat(context, _):
    """A wind-up mouse on parade."""
    for x in (-29, 29):
        paint(context, circle(x, -4, 15), CREAM_DARK, outline=LINE)
        fill(context, circle(x, -4, 7), RED_LIGHT)
    paint(context, blob([(-30, 8), (0, -16), (30, 8), (14, 36), (0, 41), (-14, 36)], 0.9), CREAM, CREAM_DARK, SOFT, LINE)
    for x in (-11, 11):
        fill(context, ellipse(x, 10, 4, 6), INK)
    paint(context, circle(0, 27, 6), RED, outline=3.5)
    paint(context, polygon([(-37, -8), (0, -46), (37, -8)], 4), CREAM_LIGHT, BLUE_LIGHT, (-8, 0), LINE)
    stroke(context, curve([(-12, -19), (14, -19)]), INK, 3)


def shipwreck(context, field):
    def scene():
        context.save()
        context.rotate(0.55)
        stroke(context, curve([(2, 8), (2, -42)]), INK, 6)
        paint(context, polygon([(7, -40), (7, -4), (30, -6)], 3), CREAM, CREAM_DARK, SOFT, LINE)
        paint(context, polygon([(-40, 2), (36, 2), (22, 30), (-28, 30)], [5, 5, 12, 12]), RED, RED_DARK, (-3, -10), LINE)
        context.restore()
        waves = blob([(-80, 16), (-50, 8), (-32, 18), (-14, 8), (4, 18), (22, 8), (42, 18), (80, 8), (80, 80), (-80, 80)], 0.9)
        paint(context, waves, BLUE, BLUE_DARK, (0, -30), LINE)
    with_clip(context, field, scene)
    for x, y, radius in ((-22, -22, 5), (-31, -6, 4), (-17, -38, 3)):
        paint(context, circle(x, y, radius), BLUE_LIGHT, outline=3)


def perfect(context, _):
    paint(context, star(0, 3, 50, 24, 5, -math.pi / 2 + math.pi / 5), AMBER_LIGHT, AMBER, SOFT, LINE)
    for x in (-9, 9):
        fill(context, ellipse(x, -2, 4, 6), INK)
    smile = polygon([(-12, 10), (12, 10), (7, 21), (-7, 21)], [3, 3, 8, 8])
    paint(context, smile, RED, outline=3.5)


def swimming_frog(context, field):
    """Has met the whale so often that they are on first-name terms."""
    for x in (-14, 14):
        paint(context, circle(x, -29, 12), GREEN, outline=LINE)
    paint(context, blob([(-30, -6), (0, -30), (30, -6), (22, 22), (-22, 22)], 0.9), GREEN, GREEN_DARK, SOFT, LINE)
    for x in (-14, 14):
        fill(context, circle(x, -29, 7), CREAM_LIGHT)
        fill(context, circle(x, -28, 3.5), INK)
    stroke(context, curve([(-15, -7), (0, 1), (15, -7)]), INK, 4.5)
    ring = ellipse(0, 25, 34, 11)
    stroke(context, ring, INK, 22)
    stroke(context, ring, RED, 13)
    for side in (-1, 1):
        stroke(context, curve([(side * 28, 30), (side * 36, 23)]), CREAM_LIGHT, 11)


def long_note(context, field):
    """A mouth that will not stop."""
    paint(context, blob([(-14, -28), (10, -30), (24, -8), (20, 20), (-2, 34), (-26, 22), (-34, 0), (-28, -20)]), RED, RED_DARK, SOFT, LINE)
    paint(context, ellipse(-5, 2, 17, 21), "#5B1B3F", outline=4)
    with_clip(context, ellipse(-5, 2, 17, 21), lambda: (fill(context, ellipse(-5, 22, 15, 12), "#FF8FA3"),
                                                        fill(context, box(-20, -22, 30, 9, 3), CREAM_LIGHT)))
    ribbon = curve([(-2, 4), (16, -4), (30, 6), (48, -6), (64, 2)])
    stroke(context, ribbon, INK, 21)
    stroke(context, ribbon, AMBER, 11)
    stroke(context, ribbon, AMBER_LIGHT, 4)


def coffee(context, _):
    paint(context, circle(28, 10, 14), CREAM, outline=LINE)
    paint(context, circle(28, 10, 5), PURPLE_DARK, outline=3)
    paint(context, polygon([(-34, -16), (28, -16), (23, 36), (-29, 36)], [4, 4, 14, 14]), CREAM, CREAM_DARK, SOFT, LINE)
    paint(context, ellipse(-3, -16, 31, 8), "#7A4B3F", outline=LINE)
    bolt = polygon([(2, -50), (-24, 6), (-6, 4), (-12, 40), (18, -12), (0, -10), (14, -46)], 3)
    paint(context, bolt, AMBER, AMBER_DARK, (-4, -3), LINE)


def two_keys(context, _):
    for x, y, colour, dark, angle in ((-21, 6, PURPLE, PURPLE_DARK, -90), (21, -6, RED, RED_DARK, 90)):
        paint(context, box(x - 20, y - 16, 40, 42, 9), mix(dark, NIGHT, 0.35), outline=LINE)
        paint(context, box(x - 20, y - 20, 40, 37, 9), colour, dark, (0, -6), LINE)
        context.save()
        context.translate(x - 13, y - 16.5)
        context.scale(26 / 160, 26 / 160)
        fill(context, arrow(angle), CREAM_LIGHT)
        context.restore()
    heart = blob([(0, -28), (8, -38), (17, -31), (0, -12), (-17, -31), (-8, -38)], 0.9)
    paint(context, heart, RED_LIGHT, RED, (-3, -3), 4)


def toaster(context, _):
    for x, lift in ((-13, -40), (9, -33)):
        paint(context, polygon([(x - 13, lift), (x + 13, lift), (x + 13, 0), (x - 13, 0)], 8), "#E9A65C", "#B9713C", SOFT, LINE)
    paint(context, polygon([(-38, -14), (34, -14), (38, 32), (-42, 32)], [16, 16, 8, 8]), BLUE_LIGHT, "#7FA6D6", SOFT, LINE)
    paint(context, box(34, -2, 12, 9, 4), RED, outline=4)
    for x in (-15, 9):
        fill(context, ellipse(x, 6, 4, 5.5), INK)
    stroke(context, curve([(-10, 16), (-3, 20), (4, 16)]), INK, 4)


def bug(context, _):
    for side in (-1, 1):
        for y, reach in ((-10, -18), (4, 4), (16, 26)):
            stroke(context, curve([(-4 + 10 * side, y), (-4 + 24 * side, (y + reach) / 2), (-4 + 30 * side, reach + 3)]), INK, 5)
    paint(context, circle(-4, -20, 12), NIGHT_LIGHT, outline=LINE)
    body = ellipse(-4, 6, 20, 24)
    paint(context, body, GREEN, GREEN_DARK, SOFT, LINE)
    stroke(context, curve([(-4, -16), (-4, 28)]), INK, 4)
    for x, y in ((-14, 0), (6, 0), (-12, 15), (4, 15)):
        fill(context, circle(x, y, 3.6), INK)
    lens = circle(2, 0, 33)
    fill(context, lens, BLUE_LIGHT, 0.28)
    stroke(context, curve([(28, 27), (45, 45)]), INK, 20)
    stroke(context, curve([(28, 27), (45, 45)]), AMBER, 10)
    stroke(context, lens, INK, 14)
    stroke(context, lens, CREAM, 6)


AWARDS = {
    "mirdal_tavis_play": (NIGHT_LIGHT, moon), "week1_nomiss": (BLUE, lighthouse), "week2_nomiss": (PURPLE, woolly_giant),
    "week3_nomiss": (NIGHT_LIGHT, tram), "week4_nomiss": (AMBER_LIGHT, whale), "week5_nomiss": (BLUE_LIGHT, lobster_pots),
    "week6_nomiss": (PURPLE, handheld), "week7_nomiss": (RED, paper_hat), "ur_bad": (GREEN_LIGHT, shipwreck),
    "ur_good": (BLUE, perfect), "roadkill_enthusiast": (BLUE_LIGHT, swimming_frog), "oversinging": (BLUE, long_note),
    "hype": (PURPLE, coffee), "two_keys": (GREEN, two_keys), "toastie": (RED, toaster), "debugger": (PURPLE, bug),
}


def locked(context, _):
    lock = padlock().surface
    context.save()
    context.translate(-34, -43)
    context.scale(0.45, 0.45)
    context.set_source_surface(lock, 0, 0)
    context.paint()
    context.restore()


if __name__ == "__main__":
    for tag, (field, draw) in AWARDS.items():
        save_picture(f"achievements/{tag}.png", badge(field, draw))
    save_picture("achievements/lockedachievement.png", badge(NIGHT, locked, ("#6C7299", "#4A4F78")))
