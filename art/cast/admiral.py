"""Commands the kitchen table: a tin admiral with a key in his back and a teaspoon for a sabre."""

import math

from face import lidded_eye
from kit import blob, box, circle, curve, ellipse, fill, limb, mix, paint, polygon, stroke, with_clip
from palette import (
    AMBER, AMBER_DARK, BLUE, BLUE_DARK, CREAM, CREAM_DARK, CREAM_LIGHT, INK, NIGHT, NIGHT_DARK, NIGHT_LIGHT,
    RED, RED_DARK, RED_LIGHT,
)
from rig import joint
from singer import Arm, Singer

COAT, COAT_DARK = mix(BLUE_DARK, NIGHT_LIGHT, 0.35), mix(BLUE_DARK, NIGHT, 0.7)
TIN, TIN_DARK = mix(CREAM_LIGHT, NIGHT_LIGHT, 0.2), mix(CREAM_DARK, NIGHT_LIGHT, 0.55)
FACE, FACE_DARK = mix(CREAM, RED_LIGHT, 0.28), mix(CREAM_DARK, RED, 0.25)


def key(context, pose):
    """Turns a little with every beat."""
    with joint(context, -84, -238, 180 + pose.lean):
        paint(context, box(-10, -10, 74, 20, 4), AMBER_DARK)
        wide = 0.35 + 0.65 * abs(math.cos(math.pi * pose.beat))
        with joint(context, 66, 0, 0, 1, wide):
            for side in (-1, 1):
                paint(context, ellipse(26, side * 44, 36, 42), AMBER, AMBER_DARK)
                fill(context, ellipse(26, side * 46, 15, 18), INK)
            paint(context, ellipse(12, 0, 22, 22), AMBER, AMBER_DARK)


def legs(context, pose):
    for x, lift in ((-38 + pose.foot_left, pose.lift_left), (40 + pose.foot_right, pose.lift_right)):
        leg = limb([(x * 0.9, -160), (x, -34 - lift)], [60, 50])
        paint(context, leg, CREAM_LIGHT, CREAM_DARK)
        with_clip(context, leg, lambda: stroke(context, curve([(x * 0.9 + 14, -170), (x + 12, -30)]), AMBER, 8))
        boot = polygon([(x - 30, -70 - lift), (x + 28, -70 - lift), (x + 52, -2 - lift), (x - 30, -2 - lift)],
                       [6, 6, 16, 6])
        paint(context, boot, NIGHT, NIGHT_DARK)


def trunk(context, pose):
    shape = polygon([(-70, -362), (74, -362), (104, -290), (82, -192), (104, -120), (-100, -120), (-76, -192),
                     (-98, -290)],
                    [26, 26, 40, 26, 10, 10, 26, 40])
    paint(context, shape, COAT, COAT_DARK, shift=(-15, -6))

    def uniform():
        fill(context, polygon([(-30, -370), (50, -370), (34, -190), (-10, -190)], 4), RED)
        for y in (-328, -290, -252):
            stroke(context, curve([(-24, y), (44, y)]), AMBER, 9)
        fill(context, polygon([(-110, -208), (110, -208), (110, -172), (-110, -172)], 2), CREAM_LIGHT)
        stroke(context, curve([(-110, -128), (110, -128)]), AMBER, 10)
        fill(context, polygon([(-78, -350), (-62, -350), (-74, -230), (-88, -230)], 6), CREAM_LIGHT, 0.5)  # tin shines

    with_clip(context, shape, uniform)
    for x, y in ((-84, -140), (84, -140), (-60, -216), (62, -216)):
        fill(context, circle(x, y, 5), INK)  # rivets
    paint(context, circle(60, -300, 15), AMBER, AMBER_DARK, outline=5)
    paint(context, box(-20, -210, 52, 42, 6), AMBER, AMBER_DARK, outline=5)
    fill(context, box(-8, -198, 28, 18, 3), RED_DARK)


def epaulette(context, x, pose):
    for i in range(5):
        fringe = x - 36 + i * 18
        stroke(context, curve([(fringe, -346), (fringe + pose.prop * 0.15, -312)]), INK, 15)
        stroke(context, curve([(fringe, -346), (fringe + pose.prop * 0.15, -312)]), AMBER, 7)
    paint(context, limb([(x - 30, -350), (x + 30, -350)], [30, 30]), AMBER, AMBER_DARK, shift=(-3, -6))


def epaulettes(context, pose):
    epaulette(context, -78, pose)
    epaulette(context, 84, pose)


def head(context, pose):
    shift, drop = pose.turn * 26, pose.nod * 12
    gape = pose.mouth * 46
    jaw = polygon([(shift - 52, 34), (shift + 52, 34), (shift + 46, 84 + gape), (shift - 46, 84 + gape)],
                  [4, 4, 24, 24])
    if gape > 4:
        paint(context, box(shift - 56, 20, 112, 40 + gape, 8), mix(RED_DARK, NIGHT, 0.6))
        jaw = polygon([(shift - 48, 40 + gape), (shift + 48, 40 + gape), (shift + 42, 88 + gape),
                       (shift - 42, 88 + gape)],
                      [4, 4, 24, 24])
    paint(context, jaw, CREAM_LIGHT, CREAM_DARK)  # beard and chin are one piece of tin
    if gape > 4:
        fill(context, box(shift - 34, 40 + gape, 68, 13, 4), TIN_DARK)
    skull = polygon([(-84, -84), (84, -84), (94, 4), (82, 52), (-82, 52), (-94, 4)], [20, 20, 30, 22, 22, 30])
    paint(context, skull, FACE, FACE_DARK, shift=(-13, -5))
    for side in (-1, 1):
        paint(context, limb([(side * 88 - shift * 0.2, -36), (side * 92 - shift * 0.2, 14)], [28, 24]), CREAM_LIGHT,
              CREAM_DARK)
        fill(context, circle(shift + side * 56, 14 + drop, 15), RED, 0.75)
        lidded_eye(context, pose, shift * 1.1 + side * 34, -18 + drop, side, FACE_DARK, 20, CREAM_LIGHT)
        brow = curve([(shift * 1.1 + side * 14, -46 + drop), (shift * 1.1 + side * 56, -54 + drop + pose.lids * 8)])
        stroke(context, brow, INK, 11)
    for side in (-1, 1):  # a moustache that could steer a ship
        curl = [(shift * 1.3, 30 + drop), (shift * 1.2 + side * 44, 40 + drop),
                (shift + side * 92, 24 + drop - pose.mouth * 8),
                (shift + side * 98, -4 + drop - pose.mouth * 10 - pose.ears * 0.2)]
        paint(context, limb(curl, [24, 32, 18, 6]), CREAM_LIGHT, CREAM_DARK, shift=(-3, -6))
    paint(context, circle(shift * 1.5, 12 + drop, 18), RED, RED_DARK)
    _hat(context, pose)


def _hat(context, pose):
    with joint(context, pose.turn * 8, -72, 3 + pose.ears * 0.1):
        with joint(context, 46, -84, 20 + pose.ears):
            paint(context, limb([(0, 10), (18, -30), (52, -50), (80, -38)], [26, 42, 38, 14]), RED, RED_DARK)
        hat = blob([(-156, 14), (-118, -32), (-50, -88), (0, -100), (50, -88), (118, -32), (156, 14), (0, -10)], 0.9)
        paint(context, hat, NIGHT, NIGHT_DARK, shift=(-8, -10))
        stroke(context, curve([(-138, -6), (-54, -76), (0, -87), (54, -76), (138, -6)]), AMBER, 8)
        paint(context, circle(0, -46, 22), CREAM_LIGHT, CREAM_DARK, outline=5)
        fill(context, circle(0, -46, 12), BLUE)
        fill(context, circle(0, -46, 5), RED)


def tin_ball(hand, direction, colours):
    return [(circle(*hand, 27), *colours)]


def teaspoon(context, pose):
    with joint(context, 0, 0, pose.near * 0.55 + 8):
        paint(context, limb([(-26, 0), (96, 0)], [15, 11]), TIN, TIN_DARK, shift=(0, -4))
        paint(context, ellipse(124, 0, 40, 25), TIN, TIN_DARK, shift=(-5, -6))
        fill(context, ellipse(118, -5, 20, 9), CREAM_LIGHT)


SLEEVE, GLOVE = (COAT, COAT_DARK), (TIN, TIN_DARK)
SINGER = Singer(
    trunk=trunk, head=head, neck=(12, -446), legs=legs, back=key, front=epaulettes, width=330, hip=-140, voice=160,
    near=Arm((88, -312), 150, SLEEVE, GLOVE, (42, 40, 38), tin_ball, held=teaspoon),
    far=Arm((-80, -312), 150, SLEEVE, GLOVE, (42, 40, 38), tin_ball),
    poses=dict(
        rest=dict(lids=0.3, near=32, near_bend=0.12, far=100, far_bend=-0.12),
        dip=dict(near=40, squash=0.045, tilt=2), rise=dict(near=18, lift_right=26, far=122, squash=-0.02),
        LEFT=dict(near=66, near_reach=0.8, lean=-9), RIGHT=dict(lean=9),
    ),
)
