"""Holds the wheel of the speedboat: an otter who takes bends as suggestions."""

import math

from face import lidded_eye, open_mouth
from kit import blob, box, circle, curve, ellipse, fill, limb, mix, paint, paint_joined, polygon, stroke, with_clip
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_DARK, BLUE_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT, INK, NIGHT, NIGHT_DARK,
    NIGHT_LIGHT, RED, RED_DARK,
)
from rig import chain, joint
from singer import Arm, Singer

FUR, FUR_DARK = mix("#9A6B4F", AMBER_DARK, 0.15), mix("#5E3F49", NIGHT, 0.1)
PALE, PALE_DARK = mix(CREAM, "#E2BE98", 0.35), mix(CREAM_DARK, "#B98A6A", 0.4)
WOOD, WOOD_DARK = mix(AMBER_DARK, "#8C4A3A", 0.45), mix("#8C4A3A", NIGHT, 0.4)
WHEEL = 132, -208


def tail(context, pose):
    points = chain((-30, -90), 150 + pose.tail * 0.5, [24 + pose.tail * 0.5, 18 + pose.tail * 0.5], [70, 74, 60])
    paint(context, limb(points, [76, 64, 46, 18]), FUR, FUR_DARK)


def legs(context, pose):
    for x, lift in ((-42 + pose.foot_left, pose.lift_left), (42 + pose.foot_right, pose.lift_right)):
        paint(context, limb([(x * 0.8, -110), (x, -26 - lift)], [62, 42]), FUR, FUR_DARK)
        paint(context, limb([(x - 10, -14 - lift), (x + 34, -12 - lift)], [31, 29]), FUR, FUR_DARK)


def trunk(context, pose):
    """Long as a sausage, in a white jacket with gold stripes."""
    shape = blob([(0, -404), (68, -366), (82, -250), (92, -140), (64, -66), (0, -54), (-66, -66), (-92, -140),
                  (-80, -250),
                  (-66, -366)], 0.95)
    paint(context, shape, FUR, FUR_DARK, shift=(-14, -8))
    with_clip(context, shape, lambda: fill(context, ellipse(16, -170, 56, 150), PALE))
    left = polygon([(-110, -420), (6, -396), (-14, -240), (-34, -150), (-110, -150)], [4, 4, 40, 16, 4])
    right = polygon([(110, -420), (26, -396), (40, -240), (58, -150), (110, -150)], [4, 4, 40, 16, 4])
    for part in (left, right):
        with_clip(context, shape, lambda: paint(context, part, CREAM_LIGHT, CREAM_DARK, shift=(-8, -4)))
    for y in (-280, -236):
        paint(context, circle(-24, y, 8), AMBER, AMBER_DARK, shift=(-2, -3), outline=4)
    scarf = limb([(-58, -368), (8, -346), (66, -370)], [28, 34, 28])
    end = chain((-48, -360), 190 + pose.tail * 0.8, [-20 + pose.tail * 0.5, 24 + pose.tail * 0.5], [46, 44, 40])
    blown = limb(end, [24, 30, 32, 28])  # by the wind of the ride
    paint_joined(context, [(blown, RED, RED_DARK), (scarf, RED, RED_DARK)])


def head(context, pose):
    shift, drop = pose.turn * 30, pose.nod * 15
    for side in (-1, 1):
        paint(context, circle(side * 84 - shift * 0.3, -40 - pose.ears * 0.2, 21), FUR, FUR_DARK)
    skull = blob([(0, -78), (74, -62), (106, 6), (84, 58), (0, 78), (-84, 58), (-106, 6), (-74, -62)])
    paint(context, skull, FUR, FUR_DARK)
    edge = (0, 0), (56, 6), (84, 40), (40, 90), (-40, 90), (-84, 40), (-56, 6)
    muzzle = blob([(shift * 1.1 + x, y + drop) for x, y in edge])
    with_clip(context, skull, lambda: fill(context, muzzle, PALE))
    _mouth(context, pose, shift * 1.5, 34 + drop)
    _glasses(context, pose, shift * 1.2, -8 + drop)
    _cap(context, pose)


def _mouth(context, pose, x, y):
    gape = pose.mouth * 44
    if gape > 4:
        open_mouth(context, x, y + 2, 40, 12 + gape, lambda: fill(context, box(x - 13, y, 26, 16, 4), CREAM_LIGHT))
    else:
        stroke(context, curve([(x - 30, y + 16), (x - 6, y + 22), (x + 26, y + 12), (x + 38, y + 2)]), INK, 6)  # a grin
    for side in (-1, 1):
        for row in (0, 1):
            start = x + side * 40, y + 2 + row * 10
            stroke(context, curve([start, (start[0] + side * 40, start[1] + row * 10 - 4)]), INK, 4)
    paint(context, ellipse(x, y - 16, 25, 17), INK, None)
    fill(context, ellipse(x - 7, y - 22, 7, 4), CREAM, 0.8)


def _glasses(context, pose, x, y):
    """They slip when something surprises him."""
    slipped = pose.eyes in ("tight", "scared")
    if slipped or pose.eyes == "happy":
        for side in (-1, 1):
            lidded_eye(context, pose, x + side * 40, y, side, FUR_DARK, 22, CREAM_LIGHT)
    lift = -34 if pose.eyes == "happy" else 26 if slipped else -4
    with joint(context, x, y + lift, 10 if slipped else 0):
        stroke(context, curve([(-96, -14), (96, -14)]), INK, 9)
        for side in (-1, 1):
            lens = polygon([(side * 8, -20), (side * 76, -20), (side * 68, 20), (side * 34, 28), (side * 12, 12)],
                           [6, 10, 18, 16, 12])
            paint(context, lens, NIGHT_LIGHT, NIGHT, shift=(0, -14))
            with_clip(context, lens,
                      lambda: stroke(context, curve([(side * 42 - 22, 24), (side * 42 + 14, -26)]), BLUE_LIGHT, 10))


def _cap(context, pose):
    with joint(context, pose.turn * 10 - 4, -60, -8 + pose.ears * 0.12):
        paint(context, blob([(-92, -36), (-58, -70), (6, -74), (70, -60), (92, -30), (50, -14), (-60, -14)]),
              CREAM_LIGHT, CREAM_DARK)
        paint(context, limb([(-62, -6), (0, -14), (62, -6)], [30, 32, 30]), NIGHT, NIGHT_DARK)
        peak = pose.turn * 26
        paint(context, limb([(-52 + peak, 10), (peak, 16), (56 + peak, 10)], [15, 21, 15]), INK, None)
        with joint(context, peak * 0.7, -30):
            stroke(context, curve([(0, -17), (0, 12)]), AMBER, 7)
            stroke(context, curve([(-14, 2), (0, 14), (14, 2)]), AMBER, 7)


def wheel(context, pose):
    """On its column, turned by whoever leans on it."""
    x, y = WHEEL
    paint(context, polygon([(x - 30, 0), (x - 14, y), (x + 22, y), (x + 48, 0)], [6, 10, 10, 6]), CREAM_LIGHT,
          CREAM_DARK)
    paint(context, box(x - 44, -34, 110, 34, 8), BLUE, BLUE_DARK)
    with joint(context, x, y, 0, 0.62, 1):
        for i in range(6):
            turn = math.radians(i * 60 + pose.lean * 5 + pose.prop * 1.5)
            spoke = curve([(0, 0), (math.cos(turn) * 118, math.sin(turn) * 118)])
            stroke(context, spoke, INK, 24)
            stroke(context, spoke, WOOD, 12)
        stroke(context, circle(0, 0, 84), INK, 32)
        stroke(context, circle(0, 0, 84), WOOD_DARK, 20)
        stroke(context, circle(-2, -3, 84), WOOD, 13)
        paint(context, circle(0, 0, 24), AMBER, AMBER_DARK)
        fill(context, circle(-4, -5, 8), AMBER_LIGHT)


SLEEVE, PAW = (CREAM_LIGHT, CREAM_DARK), (FUR, FUR_DARK)
SINGER = Singer(
    trunk=trunk, head=head, neck=(18, -444), beside=wheel, legs=legs, back=tail,
    width=330, hip=-110, voice=142,
    near=Arm((60, -330), 172, SLEEVE, PAW, (42, 38, 34)),
    far=Arm((-58, -330), 176, SLEEVE, PAW, (42, 38, 34)),
    poses=dict(
        rest=dict(near=48, near_reach=0.88, near_bend=0.15, far=112, far_reach=0.7, far_bend=-0.4),
        dip=dict(near=58, squash=0.06, lean=10, tilt=-5), rise=dict(near=40, lean=-9, tilt=6),
        LEFT=dict(near=40, near_reach=0.95), DOWN=dict(near=60), UP=dict(near=-30),
        RIGHT=dict(near=6, far=52, far_reach=1.0),
    ),
)
