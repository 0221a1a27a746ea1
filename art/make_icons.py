#!/usr/bin/python3
"""Draws the health icons: each a strip with the normal and the losing face, looking to the right.

The score line covers the lower third: heads stay in the upper 100 rows.
"""

from types import SimpleNamespace

from PIL import Image

import fox
import heron
import owl
from images import black_inked, rimmed
from kit import Canvas, circle, curve, ellipse, fill, limb, paint, polygon, stroke
from palette import AMBER, AMBER_DARK, BLUE, BLUE_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT, INK, NIGHT, NIGHT_LIGHT, RED
from rig import joint
from sheets import save_picture

SIZE = 150


def fox_face(context, losing, y=66, scale=0.38, **more):
    mood = dict(eyes="tight", mood=-1, mouth=0.7, ears=30, sweat=0.15, tilt=-4) if losing else dict(eyes="open")
    pose = SimpleNamespace(**{**fox.REST, "turn": 0.62, **mood, **more})
    with joint(context, 74, y, pose.tilt, scale, scale):
        fox.draw_fox_head(context, pose)


def old_fox_face(context, losing):
    """The fox as he will be one day: spectacles and a white beard."""
    fox_face(context, losing, eyes="closed" if losing else "open", sweat=0, mouth=0, tilt=0)
    with joint(context, 74, 66, 0, 0.38, 0.38):
        beard = polygon(
            [(8, 82), (60, 76), (104, 78), (96, 112), (84, 106), (66, 146), (46, 112), (26, 122)],
            [8, 4, 8, 6, 4, 6, 4, 6],
        )
        paint(context, beard, CREAM_LIGHT, CREAM_DARK)
        for side, x in ((-1, -30), (1, 62)):
            fill(context, limb([(x - 20, -54 + side * 3), (x + 20, -54 - side * 3)], [15, 15]), CREAM_LIGHT)
            stroke(context, circle(x, -18, 30), INK, 14)
            stroke(context, circle(x, -18, 30), AMBER, 6)
        stroke(context, curve([(3, -20), (16, -26), (29, -20)]), INK, 9)


def heron_face(context, losing):
    mood = dict(lid=0.0, open=1.0, beak=-8, brow=-1) if losing else dict(lid=0.45, beak=6)
    pose = SimpleNamespace(**{**heron.REST, "crest": -58, "glow": 1.0, "bill": 0.68, **mood})
    with joint(context, 8, -5, 0, 0.45, 0.45):
        paint(context, limb([(94, 206), (97, 186), (92, 176)], [54, 50, 40]), CREAM, CREAM_DARK)
        heron.draw_heron_head(context, pose, (92, 168))
        if losing:
            drop(context, 40, 60)


def owl_face(context, losing):
    mood = dict(eyes="tight", tufts=16, beak=0.5) if losing else dict(lids=0.22)
    pose = SimpleNamespace(**{**owl.REST, "turn": 0.3, **mood})
    with joint(context, 75, 67, 0, 0.37, 0.37):
        owl.draw_owl_head(context, pose)


def lantern_face(context, losing):
    """Nobody we know: a paper lantern that looks back."""
    context.translate(18, 1)
    context.scale(0.76, 0.76)
    colour = NIGHT_LIGHT if losing else AMBER
    stroke(context, curve([(75, 6), (75, 24)]), INK, 7)
    paint(context, ellipse(75, 78, 58, 50), colour, NIGHT if losing else AMBER_DARK, shift=(-5, -6))
    for height in (-26, 26):
        stroke(context, curve([(24, 78 + height), (75, 78 + height * 1.35), (126, 78 + height)]), INK, 3, 0.4)
    for y in (24, 126):
        paint(context, limb([(54, y), (96, y)], [11, 11]), RED, None, outline=4)
    for x in (60, 102):
        if losing:
            stroke(context, _cross(x, 72, 8), INK, 6)
        else:
            fill(context, ellipse(x, 72, 7, 11), INK)
            fill(context, circle(x - 2, 68, 2.6), CREAM_LIGHT)
    stroke(context, curve([(70, 96), (81, 91 if losing else 101), (92, 96)]), INK, 5)


def _cross(x, y, reach):
    def trace(context):
        curve([(x - reach, y - reach), (x + reach, y + reach)])(context)
        curve([(x + reach, y - reach), (x - reach, y + reach)])(context)

    return trace


def drop(context, x, y):
    drop = polygon([(x, y - 30), (x + 16, y + 4), (x, y + 20), (x - 16, y + 4)], [3, 14, 14, 14])
    paint(context, drop, BLUE_LIGHT, BLUE, shift=(-4, -4))


FACES = {"bf": fox_face, "bf-old": old_fox_face, "dad": heron_face, "gf": owl_face, "icon-face": lantern_face}


def write_icon(name, draw, outline=3):
    """`draw` takes (context, losing). Scaled faces have thin lines, so an outline goes around them."""
    strip = Image.new("RGBA", (2 * SIZE, SIZE))
    for place, losing in enumerate((False, True)):
        canvas = Canvas(SIZE, SIZE)
        draw(canvas.context, losing)
        strip.paste(rimmed(canvas.image(), INK, outline) if outline else canvas.image(), (place * SIZE, 0))
    save_picture(f"icons/{name}.png", black_inked(strip))


def main():
    for name, draw in FACES.items():
        write_icon(name, draw, 0 if name == "icon-face" else 3)


if __name__ == "__main__":
    main()
