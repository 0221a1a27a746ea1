"""What the lightning shows on the cliff: large, woolly and alone, but for a sock."""

import math

from face import lidded_eye, open_mouth
from kit import blob, circle, curve, ellipse, fill, joined, limb, mix, paint, paint_joined, polygon, stroke, with_clip
from palette import (
    AMBER_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN_DARK, INK, NIGHT, PURPLE_DARK, RED, RED_DARK,
)
from rig import joint
from singer import Arm, Singer

WOOL, WOOL_DARK = mix(GREEN_DARK, CREAM, 0.4), mix(GREEN_DARK, NIGHT, 0.35)
SKIN, SKIN_DARK = mix(PURPLE_DARK, CREAM_DARK, 0.35), mix(PURPLE_DARK, NIGHT, 0.4)


def fleece(x, y, radius_x, radius_y, curls):
    """A round shape with curls all along its edge."""
    size = math.tau * (radius_x + radius_y) / 2 / curls * 0.62
    edge = [math.tau * i / curls for i in range(curls)]
    return joined(
        ellipse(x, y, radius_x, radius_y),
        *(circle(x + radius_x * math.cos(turn), y + radius_y * math.sin(turn), size) for turn in edge),
    )


def feet(context, pose):
    for x, lift in ((-96 + pose.foot_left, pose.lift_left), (96 + pose.foot_right, pose.lift_right)):
        toes = [ellipse(x + toe, -16 - lift, 25, 19) for toe in (-34, 34, 0)]
        paint_joined(context, [(toe, SKIN, SKIN_DARK) for toe in toes])


def trunk(context, pose):
    shape = fleece(0, -246, 206 + pose.beat * 4, 208, 17)
    paint(context, shape, WOOL, WOOL_DARK, shift=(-26, -20))

    def curls():
        for i, (x, y) in enumerate(((-150, -300), (-170, -200), (-110, -120), (-60, -190), (20, -110), (100, -150),
                                    (150, -230), (-30, -60), (60, -200), (-100, -240))):
            stroke(context, curve([(x - 18, y), (x - 4, y + 14), (x + 16, y + 4)]), WOOL_DARK, 8, 0.8)

    with_clip(context, shape, curls)
    _driftwood(context, pose)


def _driftwood(context, pose):
    """Things that got caught in him over the years."""
    with joint(context, -120, -150, 14):
        arms = [point for i in range(5) for point in (
            (36 * math.cos(i * math.tau / 5), 36 * math.sin(i * math.tau / 5)),
            (15 * math.cos((i + 0.5) * math.tau / 5), 15 * math.sin((i + 0.5) * math.tau / 5)))]
        paint(context, polygon(arms, [10, 4] * 5), RED, RED_DARK, outline=5)
    with joint(context, 158, -356, 38 + pose.tail * 0.5):
        stroke(context, curve([(0, 20), (0, -78)]), INK, 15)
        stroke(context, curve([(0, 20), (0, -78)]), CREAM_DARK, 5)
        paint(context, polygon([(4, -78), (62, -64), (4, -44)], 4), RED, RED_DARK, outline=5)


def head(context, pose):
    shift, drop = pose.turn * 40, pose.nod * 22
    for side in (-1, 1):
        horn = limb([(side * 92, -66), (side * 138, -102), (side * 134, -150), (side * 104, -158)], [46, 38, 25, 8])
        paint(context, horn, CREAM, CREAM_DARK)
        with joint(context, side * 124 - shift * 0.3, -14, side * (24 + pose.ears)):
            paint(context, limb([(0, 0), (side * 44, 14), (side * 74, 40)], [40, 50, 30]), WOOL, WOOL_DARK)
    crown = fleece(0, -6, 122, 98, 13)
    paint(context, crown, WOOL, WOOL_DARK, shift=(-14, -12))
    face = blob([(shift * 0.7 + x, y + drop * 0.6) for x, y in (
        (0, -56), (74, -40), (100, 14), (70, 72), (0, 92), (-70, 72), (-100, 14), (-74, -40))])
    with_clip(context, crown, lambda: paint(context, face, SKIN, SKIN_DARK, shift=(-8, -8)))
    for side in (-1, 1):
        lidded_eye(context, pose, shift * 1.1 + side * 42, -14 + drop, side, SKIN_DARK, 24, AMBER_LIGHT)
    _mouth(context, pose, shift * 1.2, 46 + drop)
    paint(context, ellipse(shift * 1.4, 22 + drop, 30, 20), mix(SKIN_DARK, INK, 0.4), INK, shift=(-5, -5))
    _fringe(context, pose, shift, drop)


def _mouth(context, pose, x, y):
    gape = 8 + pose.mouth * 50
    if pose.mouth > 0.15:
        open_mouth(context, x, y, 58, gape)
    else:
        stroke(context, curve([(x - 44, y + 12), (x, y + 4), (x + 44, y + 12)]), INK, 7)
    for side in (-1, 1):
        tooth = polygon([(x + side * 30 - 12, y + gape * 0.9 + 4), (x + side * 30 - 8, y + gape * 0.9 - 20),
                         (x + side * 30 + 8, y + gape * 0.9 - 20), (x + side * 30 + 12, y + gape * 0.9 + 4)], 5)
        paint(context, tooth, CREAM_LIGHT, None, outline=5)


def _fringe(context, pose, shift, drop):
    """Falls over his eyes until he sings."""
    rise = -16 - pose.mouth * 24
    locks = []
    for x, fall in ((-84, 6), (84, 8), (-44, -8), (44, -4), (0, -14)):
        tip = x * 0.8 + shift * 0.9, max(rise + fall + drop, -66)
        locks.append(limb([(x, -88), ((x + tip[0]) / 2, (tip[1] - 88) / 2), tip], [54, 48, 18]))
    paint_joined(context, [(lock, WOOL, None) for lock in locks])


def mitten(hand, direction, colours):
    return [(fleece(*hand, 28, 28, 7), *colours)]


def sock(context, pose):
    """His friend. It knows all the words."""
    with joint(context, 10, -8, 8 - pose.lean + pose.prop * 0.3):
        gape = 6 + pose.mouth * 22
        body = limb([(-10, 40), (-4, -30), (4, -84)], [52, 54, 58])
        jaw = limb([(4, -66 + gape * 0.2), (52, -62 + gape)], [34, 28])
        snout = limb([(0, -92), (54, -92 - gape * 0.5)], [50, 38])
        paint_joined(context, [(jaw, RED, RED_DARK), (body, RED, RED_DARK), (snout, RED, RED_DARK)])
        for y in (-8, -36):
            with_clip(context, body, lambda: stroke(context, curve([(-50, y), (50, y + 4)]), CREAM, 12))
        for x in (2, 30):
            paint(context, circle(x, -116 - gape * 0.3, 13), CREAM_LIGHT, None, outline=5)
            fill(context, circle(x + 3, -115 - gape * 0.3, 4.5), INK)
        for x in (-22, -10, 2):
            stroke(context, curve([(x, -116), (x - 6, -142), (x + 4, -156)]), INK, 14)
            stroke(context, curve([(x, -116), (x - 6, -142), (x + 4, -156)]), AMBER_LIGHT, 6)


ARM = (WOOL, WOOL_DARK)
SINGER = Singer(
    trunk=trunk, head=head, neck=(26, -392), legs=feet, width=500, hip=-60, voice=190,
    near=Arm((170, -270), 190, ARM, ARM, (84, 76, 62), mitten, held=sock),
    far=Arm((-176, -280), 190, ARM, ARM, (84, 76, 62), mitten),
    poses=dict(
        rest=dict(lids=0.35, near=30, near_reach=0.72, near_bend=0.3, far=122, brow=1),
        dip=dict(near=38, near_reach=0.7, far=112, squash=0.06),
        rise=dict(near=10, near_reach=0.8, far=132, mouth=0.3, tilt=-5, lift_left=14),
        LEFT=dict(near=62, near_reach=0.7, lean=-8), DOWN=dict(near=10, squash=0.11), UP=dict(near=-52, near_reach=0.9),
        RIGHT=dict(near=-14, lean=8), cheer=dict(near=-56, near_reach=0.9),
    ),
)
