"""Sells eggnog beside the walrus, from the top of a barrel. A small bird with a large opinion."""

from face import lidded_eye
from kit import blob, box, curve, ellipse, fill, limb, mix, paint, paint_joined, polygon, stroke, with_clip
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN, GREEN_DARK, INK, NIGHT, NIGHT_DARK,
    NIGHT_LIGHT, RED, RED_DARK,
)
from radios import WOOD, WOOD_DARK
from rig import joint
from singer import Arm, Singer, feathers

PLUME, PLUME_DARK = mix(NIGHT, INK, 0.25), NIGHT_DARK
BILL, BILL_DARK = mix(RED, AMBER, 0.45), mix(RED_DARK, AMBER_DARK, 0.3)
BARREL = 130  # high


def barrel(context, pose):
    shape = blob([(-84, -BARREL), (84, -BARREL), (104, -BARREL / 2), (84, 0), (-84, 0), (-104, -BARREL / 2)], 0.7)
    paint(context, shape, mix(WOOD, AMBER_DARK, 0.35), WOOD_DARK)

    def staves():
        for x in (-62, -22, 20, 60):
            stroke(context, curve([(x * 0.9, -BARREL), (x * 1.15, -BARREL / 2), (x * 0.9, 0)]), WOOD_DARK, 5)
        for y in (-BARREL + 24, -24):
            stroke(context, curve([(-120, y - 4), (0, y + 6), (120, y - 4)]), INK, 26)
            stroke(context, curve([(-120, y - 4), (0, y + 6), (120, y - 4)]), NIGHT_LIGHT, 15)

    with_clip(context, shape, staves)
    paint(context, box(-44, -98, 88, 44, 6), CREAM, CREAM_DARK, outline=5)
    stroke(context, curve([(-28, -82), (28, -82)]), INK, 5)
    stroke(context, curve([(-28, -69), (12, -69)]), INK, 5)


def feet(context, pose):
    for side, lift in ((-1, pose.lift_left), (1, pose.lift_right)):
        x, y = side * 32, -BARREL - 4 - lift
        toes = [limb([(x, y - 10), (x + toe, y)], [16, 14]) for toe in (-14, 22, 4)]
        paint_joined(context, [(toe, BILL, BILL_DARK) for toe in toes], shift=(0, -5))


def trunk(context, pose):
    y = -BARREL
    shape = blob([(0, y - 196), (66, y - 150), (78, y - 70), (46, y - 10), (-46, y - 10), (-82, y - 70),
                  (-64, y - 150)])
    paint(context, shape, PLUME, PLUME_DARK)
    with_clip(context, shape, lambda: fill(context, ellipse(22, y - 76, 62, 84), CREAM_LIGHT))
    scarf = limb([(-54, y - 164), (10, y - 146), (66, y - 166)], [30, 36, 30])
    end = limb([(-40, y - 150), (-58, y - 108 + pose.tail * 0.1), (-52 - pose.tail * 0.4, y - 66)], [26, 30, 34])
    paint_joined(context, [(end, GREEN, GREEN_DARK), (scarf, GREEN, GREEN_DARK)])


def head(context, pose):
    shift, drop = pose.turn * 26, pose.nod * 14
    skull = blob([(0, -88), (68, -66), (90, -2), (66, 58), (0, 76), (-66, 58), (-90, -2), (-68, -66)])
    paint(context, skull, PLUME, PLUME_DARK)
    with_clip(context, skull, lambda: fill(context, ellipse(shift * 1.4, 8 + drop, 74, 50), CREAM_LIGHT))
    for side in (-1, 1):
        x = shift * 1.3 + side * 42
        lidded_eye(context, pose, x, -14 + drop, side, mix(CREAM_DARK, NIGHT_LIGHT, 0.4), 17, CREAM_LIGHT)
    _bill(context, pose, shift * 1.5, 20 + drop)
    _paper_cap(context, pose)


def _bill(context, pose, x, y):
    """Seen from the side it is a rainbow, from the front a wedge."""
    side, length = (1 if pose.turn >= 0 else -1), 46 + 62 * abs(pose.turn)
    gape = pose.mouth * 22
    if gape > 2:
        lower = polygon([(-12, 6), (length * 0.84, 14), (2, 38)], [6, 8, 14])
        with joint(context, x, y, side * gape * 1.3, side, 1):
            paint(context, lower, BILL_DARK)
            fill(context, polygon([(0, 8), (length * 0.6, 13), (4, 24)], 5), mix(RED_DARK, NIGHT, 0.5))
    with joint(context, x, y, -side * gape, side, 1):
        upper = polygon([(-20, -30), (length * 0.36, -38), (length, 14), (-14, 20)], [12, 34, 7, 12])
        paint(context, upper, BILL, BILL_DARK, shift=(0, -10))
        with_clip(context, upper, lambda: fill(context, box(-40, -60, 40, 100, 1), NIGHT_LIGHT))
        with_clip(context, upper, lambda: stroke(context, curve([(2, -50), (8, 30)]), AMBER_LIGHT, 9))
        with_clip(context, upper, lambda: stroke(context, curve([(30, -50), (34, 30)]), BILL_DARK, 5))


def _paper_cap(context, pose):
    with joint(context, -4 + pose.turn * 6, -78, -6 + pose.ears * 0.2):
        paint(context, polygon([(-46, 2), (-50, -34), (50, -40), (46, -2)], [6, 10, 10, 6]), CREAM_LIGHT, CREAM_DARK)
        stroke(context, curve([(-44, -9), (44, -13)]), RED, 9)


def ladle(context, pose):
    with joint(context, 0, 0, 24 + pose.prop):
        stroke(context, curve([(0, 26), (0, -84)]), INK, 19)
        stroke(context, curve([(0, 26), (0, -84)]), CREAM_DARK, 8)
        paint(context, polygon([(-26, -112), (26, -112), (17, -80), (-17, -80)], [4, 4, 16, 16]), CREAM_DARK,
              mix(CREAM_DARK, NIGHT, 0.4))


WING = (PLUME, PLUME_DARK)
SINGER = Singer(
    trunk=trunk, head=head, neck=(4, -BARREL - 232), beside=barrel, legs=feet, width=230,
    hip=-BARREL - 30, voice=126,
    near=Arm((62, -BARREL - 120), 96, WING, WING, (40, 40, 30), feathers, held=ladle),
    far=Arm((-62, -BARREL - 124), 92, WING, WING, (40, 40, 30), feathers),
    poses=dict(
        rest=dict(lids=0.15, near=40, far=126), dip=dict(near=50), rise=dict(near=10, hop=10),
        UP=dict(hop=14, near=-28), cheer=dict(near=-36),
    ),
)
