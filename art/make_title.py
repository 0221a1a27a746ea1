#!/usr/bin/python3
"""The title screen: logo, backdrop, layout; the web portal's sign of the intro; the loading screen; and a coconut."""

import json
import math
from types import SimpleNamespace

import fox
import palette
from kit import (Canvas, blob, box, circle, curve, ellipse, fill, paint, polygon, save_picture, shifted, stroke,
                 with_clip, write_sheet)
from lettering import Pen, word
from make_harbour import LINE, lantern_string, nightfall, view
from palette import (AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_DARK, BLUE_LIGHT, CREAM, CREAM_LIGHT, INK,
                     RED, RED_DARK)
from sheets import IMAGES

MENU_TEMPO = 102

LOGO_SIZE, LOGO_FRAMES = (700, 500), 12
LETTER_TINTS = [(getattr(palette, name), getattr(palette, name + "_DARK")) for name in ("RED", "AMBER", "GREEN", "BLUE",
                                                                                      "PURPLE")]


# A boat full of letters

def hull(context):
    side = polygon([(30, 268), (672, 252), (610, 440), (96, 440)], [14, 16, 60, 60])
    paint(context, side, RED, RED_DARK, (-8, -22), 9)

    def stripe():
        fill(context, polygon([(0, 250), (700, 232), (700, 278), (0, 296)], 0), CREAM)
        fill(context, polygon([(0, 296), (700, 278), (700, 284), (0, 302)], 0), RED_DARK)
    with_clip(context, side, stripe)


def surf(context, time):
    """Two rows of waves that roll once round in a beat."""
    for row, (top, colour, foam) in enumerate(((428, BLUE_DARK, BLUE), (450, BLUE, BLUE_LIGHT))):
        shift = 82 * (time if row else 1 - time)
        crests = []
        for i in range(-2, 11):
            x = i * 82 + shift
            crests += [(x, top + 12), (x + 41, top - 8)]
        inside = [(x, y) for x, y in crests if 44 < x < 656]
        shape = blob([(26, top + 16), *inside, (674, top + 16), (640 - 26 * row, top + 38), (60 + 26 * row, top + 38)], 0.8)
        paint(context, shape, colour, outline=8)
        with_clip(context, shape, lambda: stroke(context, curve(inside), foam, 9))


def logo(time):
    """`time` runs from 0, the beat, to 1, when all is at rest again."""
    calm = math.exp(-3.6 * time)
    canvas = Canvas(*LOGO_SIZE)
    context = canvas.context
    context.translate(350, 440)
    context.rotate(math.radians(-2.4 * calm * math.cos(5 * time)))
    context.scale(0.96 + 0.04 * calm, 0.96 + 0.02 * calm)
    context.translate(-350, -440)
    hull(context)
    context.identity_matrix()
    context.scale(2, 2)
    surf(context, time)
    picture = canvas.image()
    name = Pen(width=1.1).sized(1.5, outline=9, rims=((5, INK), (6, AMBER_LIGHT)), gap=7)
    letters = word("Humdinger", name, (700, 250), lambda part: (
        34 * math.sin(math.pi * part) + 18 * calm * math.sin(math.pi * (3 * part + time)), 16 * (part - 0.5)), LETTER_TINTS)
    picture.alpha_composite(letters, (0, round(54 - 10 * calm)))
    place = Pen(width=1.16).sized(1.16, outline=8, colour=CREAM_LIGHT, gap=9)
    picture.alpha_composite(word("Harbour", place, (700, 110), lambda part: (5 * part, -1.4)), (0, round(310 - 5 * calm)))
    return picture


# The backdrop: the harbour an hour later, seen from the planks where the town sings

def backdrop():
    canvas = Canvas(1280, 1024)
    context = canvas.context
    context.save()
    context.translate(0, -150)
    view(context)
    context.restore()
    nightfall(context, "#B0A4E4")
    lantern_string(context, (-20, 10), (640, 16), 30, 7, 1.1)
    lantern_string(context, (640, 16), (1300, 10), 30, 7, 1.1, 2)
    paint(context, box(-20, 590, 1320, 460, 0), "#6F5A94", outline=LINE + 1)
    for i in range(19):
        x = 640 + (i - 9) * 96
        stroke(context, curve([(x, 592), (640 + (x - 640) * 2.0, 1024)]), "#46407C", 5)
    for y in (640, 730, 880):
        stroke(context, curve([(0, y), (1280, y)]), "#5B4E8A", 4)
    return canvas


def portal_sign():
    """A harbour in the clouds: the sign of the web portal that the intro thanks."""
    size = 620, 420
    canvas = Canvas(*size)
    context = canvas.context
    puffs = [ellipse(310, 240, 232, 52), circle(176, 216, 58), circle(262, 192, 74), circle(316, 196, 74),
             circle(372, 198, 68), circle(456, 222, 50)]
    for puff in puffs:
        stroke(context, puff, INK, 16)
    for puff in puffs:
        fill(context, puff, BLUE_LIGHT)
    for puff in puffs:
        with_clip(context, puff, lambda: fill(context, shifted(puff, -4, -16), CREAM_LIGHT))
    balloon = ellipse(312, 74, 76, 58)
    for x in (276, 348):
        stroke(context, curve([(x, 112), (312 + (x - 312) * 0.7, 166)]), INK, 6)
    paint(context, balloon, AMBER, AMBER_DARK, (-10, -10), 8)

    def ribs():
        for bend in (-0.55, 0.55):
            stroke(context, curve([(312 + 14 * bend, 12), (312 + 72 * bend, 74), (312 + 14 * bend, 136)]), AMBER_DARK, 5)
    with_clip(context, balloon, ribs)
    boat_hull = polygon([(246, 156), (382, 156), (352, 200), (274, 200)], [7, 7, 18, 18])
    paint(context, boat_hull, RED, RED_DARK, (-5, -12), 8)
    picture = canvas.image()
    pen = Pen(width=1.08).sized(1.3, outline=9, colour=BLUE, shade=BLUE_DARK, rims=((5, INK), (5, CREAM_LIGHT)), gap=1)
    picture.alpha_composite(word("Skyharbor", pen, (620, 150), lambda part: (-14 * math.sin(math.pi * part), 0)), (0, 262))
    return picture


def porthole():
    """The loading screen: the harbour comes nearer."""
    middle, glass = 320, circle(320, 320, 256)
    canvas = Canvas(2 * middle, 2 * middle)
    context = canvas.context
    paint(context, circle(middle, middle, 308), AMBER, AMBER_DARK, (-8, -12), 9)
    for i in range(12):
        angle = math.radians(30 * i + 15)
        paint(context, circle(middle + 284 * math.cos(angle), middle + 284 * math.sin(angle), 9), AMBER_LIGHT, outline=5)

    def outside():
        context.translate(-608, -150)
        view(context)
        context.translate(608 + 268, 150 + 620)
        context.scale(1.3, 1.3)
        fox.draw_fox(context, SimpleNamespace(**{**fox.REST, "turn": 0.5, "eyes": "happy", "mouth": 0.6, "shadow": False}))
    with_clip(context, glass, outside)
    stroke(context, glass, INK, 12)
    return canvas


def coconut():
    canvas = Canvas(320, 320)
    context = canvas.context
    fill(context, box(0, 0, 320, 320, 0), "#F7A578")
    fill(context, ellipse(160, 268, 116, 18), "#C9799A")
    paint(context, circle(160, 156, 112), "#8C5A4A", "#5F3B40", (-14, -16), 8)
    for i in range(26):
        angle, reach = i * 2.4, 96 * math.sqrt((i + 0.5) / 26)
        x, y = 156 + reach * math.cos(angle), 152 + reach * math.sin(angle)
        stroke(context, curve([(x - 7, y - 4), (x + 7, y + 3)]), "#B98468", 4)
    for x, y in ((132, 118), (184, 112), (160, 152)):
        fill(context, ellipse(x, y, 13, 15), INK)
    return canvas


LAYOUT = {"titlex": 0, "titley": 30, "startx": 140, "starty": 616, "gfx": 610, "gfy": 60,
          "backgroundSprite": "titleBG", "bpm": MENU_TEMPO}


if __name__ == "__main__":
    write_sheet("logoBumpin", [(f"logo bumpin{i:04}", logo(i / (LOGO_FRAMES - 1))) for i in range(LOGO_FRAMES)])
    save_picture("titleBG.png", backdrop())
    save_picture("skyharbor_logo.png", portal_sign())
    save_picture("tembray.png", porthole())
    coconut().image().convert("RGB").save(IMAGES / "coconut.jpg", quality=88)
    (IMAGES / "gfDanceTitle.json").write_text(json.dumps(LAYOUT, indent="\t"))
