"""What fox and owl look like inside the hand-held game: on their way to its school."""

from fox import Outfit as FoxOutfit
from kit import box, circle, curve, fill, limb, paint, polygon, stroke, with_clip
from owl import Outfit as OwlOutfit
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, BLUE_DARK, CREAM_LIGHT, GREEN, GREEN_DARK, GREEN_LIGHT, NIGHT,
    NIGHT_DARK, NIGHT_LIGHT, RED, RED_DARK,
)
from pixels import BLOSSOM, BLOSSOM_DARK, BLOSSOM_LIGHT, LEAF_DARK, STONE, STONE_DARK
from radios import Seat
from rig import joint


def school_cap(context, pose):
    with joint(context, pose.turn * 10, -70, pose.turn * 6):
        dome = polygon([(-74, 6), (-62, -50), (0, -72), (62, -50), (74, 6)], [6, 40, 50, 40, 6])
        paint(context, dome, BLUE_DARK, NIGHT)
        peak = limb([(pose.turn * 30, 6), (pose.turn * 120, 14)], [26, 22])
        paint(context, peak, NIGHT_LIGHT, NIGHT)
        fill(context, box(pose.turn * 34 - 12, -38, 24, 24, 0), AMBER_LIGHT)


def satchel(context, pose):
    paint(context, box(8, -112, 84, 96, 14), RED, RED_DARK)
    fill(context, box(14, -72, 74, 6, 0), RED_DARK)
    fill(context, box(40, -78, 14, 22, 0), AMBER_LIGHT)


def blossom(context, pose):
    """Behind the ear that hears the crowd."""
    with joint(context, 74 + pose.turn * 6, -106, 0):
        for x, y in ((-20, -4), (20, -4), (0, -22), (-12, 18), (12, 18)):
            paint(context, circle(x, y, 15), BLOSSOM_LIGHT, BLOSSOM)
        for x, y in ((-20, -4), (20, -4), (0, -22), (-12, 18), (12, 18)):
            fill(context, circle(x, y, 12), BLOSSOM_LIGHT)
        fill(context, box(-9, -9, 18, 18, 0), BLOSSOM_DARK)


def _handheld(context, thump, needle):
    """A game inside the game, on two cartridges."""
    for x, y, colour, shade in ((-12, 0, RED, RED_DARK), (10, -48, AMBER, AMBER_DARK)):
        paint(context, box(-220 + x, y - 48, 440, 48, 4), colour, shade, (0, -10))
        fill(context, box(-150 + x, y - 36, 200, 18, 0), CREAM_LIGHT)
    with joint(context, 0, -96, 0, 1, 1 - 0.03 * thump):
        paint(context, box(-276, -220, 552, 220, 40), STONE, STONE_DARK)
        paint(context, box(-120, -196, 240, 168, 8), NIGHT, NIGHT_DARK)
        screen = box(-96, -174, 192, 122, 0)
        fill(context, screen, GREEN_DARK)
        with_clip(context, screen, lambda: _dancing_bars(context, thump, needle))
        for width, height in ((84, 30), (30, 84)):
            paint(context, box(-198 - width / 2, -112 - height / 2, width, height, 0), NIGHT_LIGHT)
        for width, height in ((84, 30), (30, 84)):
            fill(context, box(-198 - width / 2, -112 - height / 2, width, height, 0), NIGHT_LIGHT)
        for x, y, pressed in ((172, -92, thump), (226, -136, 1 - thump)):
            paint(context, circle(x, y, 22), RED if pressed < 0.6 else AMBER_LIGHT, RED_DARK, (-4, -6))
        for x in (156, 180, 204):
            stroke(context, curve([(x, -30), (x + 14, -48)]), STONE_DARK, 6)


def _dancing_bars(context, thump, needle):
    for i, share in enumerate((0.5, 0.9, 0.7, 1.0, 0.6, 0.8)):
        height = 24 + 72 * share * (thump if i % 2 else 1 - thump * 0.6) + 14 * needle * (i - 2.5) / 2.5
        fill(context, box(-84 + i * 30, -58 - height, 24, height + 6, 0), GREEN_LIGHT if i % 2 else GREEN)
    fill(context, box(-96, -58, 192, 6, 0), LEAF_DARK)


HANDHELD = Seat(_handheld, (0, -322), 560)
FOX = FoxOutfit(scarf=(GREEN, GREEN_DARK, GREEN_LIGHT), hat=school_cap, luggage=satchel)
OWL = OwlOutfit(phones=(BLOSSOM, BLOSSOM_DARK), hat=blossom, seat=HANDHELD)
