"""The small people of the hand-held game, who have cheered for its hero for thirty years. About 24 pixels high."""

import random

from kit import box, circle, ellipse, fill, joined, paint, polygon
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN, GREEN_DARK, GREEN_LIGHT, INK, PURPLE,
    PURPLE_DARK, RED, RED_DARK,
)
from pixels import BLOSSOM, BLOSSOM_DARK, BLOSSOM_LIGHT, SKY, SKY_LIGHT, STONE, STONE_DARK
from rig import joint

LIGHT = -1, -2  # where the shade leaves off
SPACING = 23


def _part(context, shape, colour, shade):
    paint(context, shape, colour, shade, LIGHT, outline=1)


def slime(context):
    _part(context, polygon([(-10, 0), (-9, -9), (-3, -15), (0, -19), (3, -15), (9, -9), (10, 0)], 2), GREEN, GREEN_DARK)
    fill(context, box(-5, -11, 2, 3, 0), GREEN_LIGHT)
    return 0, -6


def mushroom(context):
    _part(context, box(-6, -11, 12, 11, 2), CREAM, CREAM_DARK)
    _part(context, polygon([(-11, -10), (-9, -17), (-3, -21), (3, -21), (9, -17), (11, -10)], 2), RED, RED_DARK)
    for x, y in ((-6, -15), (1, -19), (5, -14)):
        fill(context, box(x, y, 3, 3, 0), CREAM_LIGHT)
    return 0, -6


def ghost(context):
    hem = [(10, 0), (7, -3), (4, 0), (0, -3), (-4, 0), (-7, -3), (-10, 0)]
    _part(context, polygon([(-10, -12), (-6, -20), (6, -20), (10, -12), *hem], 0), CREAM_LIGHT, SKY_LIGHT)
    return 0, -12


def chick(context):
    _part(context, joined(circle(0, -8, 9), circle(0, -14, 7)), AMBER_LIGHT, AMBER)
    _part(context, polygon([(-2, -19), (0, -25), (2, -19)], 0), RED, RED_DARK)
    return 0, -13


def cactus(context):
    for x, y in ((-10, -14), (9, -17)):
        _part(context, box(x - 2, y, 5, 10, 2), GREEN_DARK, GREEN_DARK)
    _part(context, box(-6, -23, 13, 23, 5), GREEN, GREEN_DARK)
    fill(context, box(-2, -26, 5, 4, 0), BLOSSOM_DARK)
    fill(context, box(-1, -27, 3, 6, 0), BLOSSOM)
    return 0, -13


def knight(context):
    _part(context, box(-7, -10, 14, 10, 2), PURPLE, PURPLE_DARK)
    _part(context, box(-8, -21, 16, 12, 4), STONE, STONE_DARK)
    fill(context, polygon([(-1, -22), (-1, -28), (7, -26), (9, -22), (4, -24)], 0), RED)
    fill(context, box(-6, -17, 12, 6, 0), CREAM)
    return 0, -14


def rabbit(context):
    for x in (-6, 2):
        _part(context, box(x, -28, 4, 13, 2), BLOSSOM_LIGHT, BLOSSOM)
    _part(context, joined(box(-6, -9, 12, 9, 3), ellipse(0, -12, 9, 7)), BLOSSOM_LIGHT, BLOSSOM)
    return 0, -12


def drop(context):
    _part(context, polygon([(-9, -2), (-9, -10), (0, -24), (9, -10), (9, -2), (5, 0), (-5, 0)], 2), SKY, PURPLE)
    fill(context, box(-5, -12, 2, 4, 0), SKY_LIGHT)
    return 0, -7


KINDS = slime, rabbit, mushroom, ghost, chick, knight, drop, cactus


def _face(context, x, y, mood, blinks):
    if mood == "afraid":
        for side in (-4, 2):
            fill(context, box(x + side, y - 3, 3, 4, 0), CREAM_LIGHT)
            fill(context, box(x + side + 1, y - 2, 1, 2, 0), INK)
        fill(context, box(x - 1, y + 2, 3, 2, 0), INK)
        return
    for side in (-4, 3):
        if blinks:
            fill(context, box(x + side - 1, y - 1, 1, 1, 0), INK)
            fill(context, box(x + side, y - 2, 1, 1, 0), INK)
            fill(context, box(x + side + 1, y - 1, 1, 1, 0), INK)
        else:
            fill(context, box(x + side, y - 2, 2, 3, 0), INK)
    fill(context, box(x - 1, y + 1, 3, 2 if blinks else 1, 0), RED_DARK)


def _heart_on_a_stick(context, x, y):
    fill(context, box(x, y, 1, 14, 0), AMBER_DARK)
    tip = polygon([(x - 5, y - 2), (x + 6, y - 2), (x + 0.5, y + 4)], 0)
    _part(context, joined(circle(x - 2, y - 3, 3), circle(x + 3, y - 3, 3), tip), BLOSSOM, BLOSSOM_DARK)


def draw_crowd(context, width, ground, lean=0, hop=0, squash=0.0, mood="happy"):
    """A row of them. `lean` is -1 or 1; every other one hops a little less."""
    chance = random.Random(5)
    for number, x in enumerate(range(12, width - 8, SPACING)):
        kind = KINDS[number % len(KINDS)]
        own_hop, depth, fan = hop * (1, 0.6)[number % 2], chance.randrange(0, 5), chance.random() < 0.5
        fill(context, ellipse(x, ground - depth, 9, 2), INK, 0.35)
        with joint(context, x + lean * 2, ground - depth - own_hop, lean * 7.5, 1 + squash, 1 - squash):
            if fan and mood == "happy":
                _heart_on_a_stick(context, 11, -23)
            face = kind(context)
            _face(context, *face, mood, hop > 2)


def crowd_frames(draw):
    """Two beats of 15 frames: `draw` gives a picture for (lean, hop, squash)."""
    frames = []
    for start, lean in ((0, -1), (15, 1)):
        steps = ((-lean, 0, 0.1), (lean, 5, 0.0), (lean, 2, 0.0), (lean, 0, 0.0))
        pictures = [draw(*step) for step in steps]
        frames += [(start + i, pictures[min(i // 2, 3)]) for i in range(15)]
    return frames
