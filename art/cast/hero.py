"""The hero of the hand-held game: a white horse who got rid of his prince. He has eight pixels of hair and knows it."""

from dataclasses import replace

from kit import box, circle, curve, ellipse, fill, limb, paint, paint_joined, polygon, stroke, with_clip
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_DARK, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN_DARK, INK, NIGHT, 
    NIGHT_LIGHT, RED, RED_DARK,
)
from pixels import BLOSSOM_LIGHT
from rig import chain, joint, turned
from singer import Arm, Singer

COAT, COAT_DARK = BLUE_DARK, NIGHT
CAPE = RED
HIDE, HIDE_DARK = CREAM_LIGHT, CREAM_DARK
HAIR, HAIR_DARK = AMBER_LIGHT, AMBER
SIZE = 1.28  # a hero's head


def side_of(pose):
    return 1 if pose.turn >= 0 else -1


def cape(context, pose):
    sway = pose.tail * 0.8 - pose.lean * 2
    hem = [(-130 + sway, -60), (-96 + sway, -84), (-62 + sway, -56), (-40, -96)]
    paint(context, polygon([(-40, -330), (40, -330), (40, -150), *hem[::-1]], [20, 20, 20, 4, 4, 4, 4]), RED, RED_DARK)


def legs(context, pose):
    for x, step, lift in ((30, pose.foot_right, pose.lift_right), (-30, pose.foot_left, pose.lift_left)):
        foot = x + step * 0.8
        leg = limb([(x * 0.8, -160), ((x + foot) / 2, -90), (foot, -34 - lift)], [58, 46, 40])
        paint(context, leg, CREAM, CREAM_DARK)
        hoof = polygon([(foot - 22, -40 - lift), (foot + 22, -40 - lift), (foot + 32, -lift), (foot - 28, -lift)], 3)
        paint(context, hoof, NIGHT_LIGHT, NIGHT)


def trunk(context, pose):
    coat = polygon([(-58, -330), (58, -330), (66, -240), (80, -118), (-80, -118), (-64, -240)], [34, 34, 20, 8, 8, 20])
    paint(context, coat, COAT, COAT_DARK)
    with_clip(context, coat, lambda: fill(context, box(-90, -138, 180, 30, 1), AMBER))
    fill(context, polygon([(-6, -330), (46, -330), (20, -262)], 2), CREAM_LIGHT)
    for y in (-240, -210, -180):
        fill(context, box(10, y, 14, 12, 1), AMBER_LIGHT)
    belt = box(-72, -194, 66, 12, 1)
    with_clip(context, coat, lambda: fill(context, belt, COAT_DARK))


def epaulettes(context, pose):
    for x in (-62, 50):
        paint(context, limb([(x - 16, -312), (x + 22, -312)], [26, 26]), AMBER, AMBER_DARK)


def rose(context, pose):
    """As long as he is in a good mood."""
    with joint(context, 14, -10, pose.prop * 0.5 - 10):
        stroke(context, curve([(0, 30), (0, -40)]), INK, 18)
        stroke(context, curve([(0, 30), (0, -40)]), GREEN_DARK, 7)
        if pose.cross:
            return
        paint(context, circle(0, -58, 24), RED, RED_DARK)
        stroke(context, curve([(-8, -64), (0, -56), (10, -64)]), RED_DARK, 5)


def hoof(hand, direction, colours):
    return [(circle(*turned((hand[0] + 18, hand[1]), direction, hand), 22), *colours)]


def _locks(context, pose, side):
    """What flows behind him. When he is cross it stands on end."""
    lift = -70 if pose.cross else 0
    for start, angle, length, widths in (
        ((-34, -40), 150, 46, (70, 76, 58, 12)), ((-44, 10), 118, 42, (64, 70, 54, 12)),
    ):
        points = chain(start, angle - lift - pose.ears * 0.6, [-16, -34, 44], [length] * 3)
        shape = limb([(x * side, y) for x, y in points], widths)
        paint(context, shape, HAIR, HAIR_DARK)


def _quiff(context, pose, side):
    if pose.cross:
        for x, angle, length in ((34, -46, 30), (-38, -144, 36), (16, -72, 34), (-12, -112, 38)):
            flame = limb(_mirrored(chain((x, -70), angle, [-18, 40], [length] * 3), side), [62, 58, 40, 6])
            paint(context, flame, HAIR, HAIR_DARK)
        return
    points = chain((-26, -54), -62 + pose.ears * 0.4, [44, 48, 60, 46], [44, 44, 42, 32])
    wave = limb([(x * side, y) for x, y in points], [52, 74, 72, 52, 26])
    paint(context, wave, HAIR, HAIR_DARK)
    shine = [(x * side, y - 14) for x, y in points[1:4]]
    with_clip(context, wave, lambda: stroke(context, curve(shine), CREAM_LIGHT, 5))


def _mirrored(points, side):
    return [(x * side, y) for x, y in points]


def head(context, pose):
    side, gape = side_of(pose), pose.mouth
    with joint(context, 0, 0, (pose.nod * 16 + 4) * side, SIZE, SIZE):
        _locks(context, pose, side)
        for x in (-16, -44):
            ear = _mirrored([(x - 16, -36), (x - 20, -132), (x + 18, -56)], side)
            paint(context, polygon(ear, [4, 6, 4]), HIDE, HIDE_DARK)
        neck = limb(_mirrored([(-20, 6), (-14, 76)], side), [76, 80])
        jaw = polygon(_mirrored([(10, 20), (70, 34), (96, 44 + gape * 26), (84, 62 + gape * 26), (10, 58)], side), 8)
        paint_joined(context, [(neck, HIDE, HIDE_DARK), (jaw, HIDE, HIDE_DARK)])
        if gape > 0.2:
            fill(context, polygon(_mirrored([(36, 30), (110, 40), (90, 46 + gape * 22), (40, 50)], side), 2), INK)
            fill(context, limb(_mirrored([(54, 44 + gape * 8), (78, 44 + gape * 14)], side), [12, 12]), RED)
        profile = [(-50, -56), (28, -56), (112, -6), (124, 30), (106, 50), (38, 46), (-20, 52), (-56, 20)]
        skull = polygon(_mirrored(profile, side), [24, 30, 16, 12, 12, 30, 30, 30])
        paint(context, skull, HIDE, HIDE_DARK, (-5, -8))
        with_clip(context, skull, lambda: fill(context, ellipse(side * 122, 26, 26, 50, side * -16), BLOSSOM_LIGHT))
        fill(context, box(side * 108 - 5, 10, 10, 10, 0), INK)
        _eye(context, pose, side)
        _quiff(context, pose, side)


def _eye(context, pose, side):
    x = side * 24
    if pose.eyes == "happy":
        stroke(context, curve([(x - 18, -10), (x, -24), (x + 18, -10)]), INK, 6)
        return
    if pose.eyes == "tight":
        stroke(context, curve([(x - 14 * side, -28), (x + 10 * side, -14), (x - 14 * side, 0)], 0), INK, 6)
        return
    fill(context, box(x - 12, -32, 24, 36, 1), INK)
    fill(context, box(x - 7, -27, 8, 10, 0), CREAM_LIGHT)
    fill(context, box(x - 7, -12, 14, 10, 0), BLUE)
    if pose.cross:
        stroke(context, curve([(x - 20 * side, -46), (x + 20 * side, -28)]), INK, 10)
        return
    stroke(context, curve([(x - 22 * side, -26), (x - 12 * side, -34), (x + 14 * side, -34)]), INK, 6)  # lashes
    with_clip(context, box(x - 12, -32, 24, 36, 1),
              lambda: fill(context, box(x - 20, -40, 40, 8 + pose.lids * 24, 0), HIDE_DARK))


ARM = dict(length=120, sleeve=(COAT, COAT_DARK), skin=(NIGHT_LIGHT, NIGHT), widths=(50, 44, 40), hand=hoof)
HERO = Singer(
    trunk=trunk, head=head, neck=(2, -446), legs=legs, back=cape, front=epaulettes, hip=-140, width=250, voice=190,
    near=Arm((54, -296), held=rose, **ARM), far=Arm((-52, -296), **ARM),
    poses={
        "rest": dict(turn=0.6, cross=0, near=24, near_reach=0.8, near_bend=0.3, far=126, far_reach=0.7, far_bend=-0.3),
        "dip": dict(squash=0.08, head_y=12, near=46, nod=0.7, lids=0.8),
        "rise": dict(squash=-0.03, head_y=-6, near=2, near_reach=0.95, nod=-0.7, tilt=-4, lids=0.6, lift_right=14),
        "UP": dict(near=8, near_reach=0.9, far=-128, far_reach=0.9), "DOWN": dict(near=48, far=150),
        "cheer": dict(near=-6, near_reach=1.0, far=-128, eyes="happy", mouth=1.0),
    },
)
CROSS = replace(
    HERO,
    poses={
        **HERO.poses, "rest": {**HERO.poses["rest"], "cross": 1, "near": 60, "far": 120, "far_reach": 0.9, "nod": 0.2},
        "dip": dict(squash=0.07, head_y=10, near=70, far=110, nod=0.5),
        "rise": dict(squash=-0.03, head_y=-6, near=40, far=140, nod=0.1, lift_right=24),
    },
)
