"""Keeps the light on the cliff: an old bat who goes to bed when others get up, and has been woken."""

from face import lidded_eye, open_mouth
from kit import blob, circle, curve, ellipse, fill, limb, mix, paint, polygon, stroke, with_clip
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_DARK, CREAM, CREAM_DARK, CREAM_LIGHT, INK, NIGHT_LIGHT,
    PURPLE_DARK, RED, RED_DARK, RED_LIGHT,
)
from rig import chain, joint
from singer import Arm, Singer, hand_of

FUR, FUR_DARK = mix("#7B6486", CREAM_DARK, 0.12), mix("#4B3D63", PURPLE_DARK, 0.15)
SKIN, SKIN_DARK = mix(RED_LIGHT, FUR, 0.55), mix(RED_DARK, FUR_DARK, 0.65)
SHIRT, SHIRT_DARK = CREAM_LIGHT, mix(CREAM_DARK, NIGHT_LIGHT, 0.3)


def wings(context, pose):
    """The skin between his arms and his shirt."""
    for arm, angle, reach, side in ((FAR, pose.far, pose.far_reach, -1), (NEAR, pose.near, pose.near_reach, 1)):
        (x, y), hand = arm.shoulder, hand_of(arm, angle, reach)
        hip = side * 92, -110
        scallops = [
            (hand[0] * part + hip[0] * (1 - part), hand[1] * part + hip[1] * (1 - part) + 34) for part in (0.66, 0.33)
        ]
        paint(context, polygon([(x, y - 16), hand, scallops[0], scallops[1], hip], [10, 8, 26, 26, 10]), SKIN,
              SKIN_DARK)
        for tip in scallops:
            stroke(context, curve([(x, y), tip]), SKIN_DARK, 5)


def slippers(context, pose):
    for x, lift in ((-46 + pose.foot_left, pose.lift_left), (52 + pose.foot_right, pose.lift_right)):
        paint(context, limb([(x, -60), (x, -20 - lift)], [26, 24]), FUR, FUR_DARK)
        paint(context, limb([(x - 12, -16 - lift), (x + 30, -14 - lift)], [32, 28]), RED, RED_DARK)
        paint(context, circle(x + 34, -26 - lift, 13), CREAM, CREAM_DARK, outline=5)


def trunk(context, pose):
    hem = [(128, -52), (84, -38), (40, -52), (-4, -38), (-48, -52), (-92, -38), (-124, -56)]
    shape = polygon([(-58, -372), (62, -372), (104, -230), *hem, (-96, -230)], [30, 30, 60, *[16] * 7, 60])
    paint(context, shape, SHIRT, SHIRT_DARK, shift=(-14, -8))
    for x in (-78, -38, 2, 42, 82):
        with_clip(context, shape,
                  lambda: stroke(context, curve([(x * 0.5, -380), (x, -200), (x * 1.3, -30)]), BLUE, 7, 0.55))
    for y in (-310, -264, -218):
        paint(context, circle(14, y, 8), BLUE, BLUE_DARK, outline=4)
    collar = [polygon([(8, -372), (side * 52 + 8, -366), (side * 42 + 8, -330)], 6) for side in (-1, 1)]
    for part in collar:
        paint(context, part, SHIRT, SHIRT_DARK, outline=5)


def head(context, pose):
    shift, drop = pose.turn * 26, pose.nod * 14
    for side in (-1, 1):
        with joint(context, side * 62 - shift * 0.3, -46, side * (30 + pose.ears * 0.8)):
            ear = polygon([(-46, 34), (-50, -70), (side * 16, -164), (48, -70), (44, 34)], [10, 50, 12, 50, 10])
            paint(context, ear, FUR, FUR_DARK)
            paint(context, polygon([(-24, 20), (-26, -62), (side * 10, -124), (26, -62), (24, 20)], [6, 34, 8, 34, 6]),
                  SKIN, SKIN_DARK, outline=0)
    skull = blob([(0, -86), (66, -68), (96, -2), (78, 54), (0, 78), (-78, 54), (-96, -2), (-66, -68)])
    paint(context, skull, FUR, FUR_DARK)
    for side in (-1, 1):
        x = shift * 1.2 + side * 40
        lidded_eye(context, pose, x, -12 + drop, side, FUR_DARK, 24, AMBER_LIGHT)
    _mouth(context, pose, shift * 1.5, 30 + drop * 1.3)
    for side in (-1, 1):  # brows like curtains
        x, y = shift * 1.2 + side * 42, -46 + drop - pose.mouth * 8
        paint(context, limb([(x - side * 18, y - 2), (x + side * 8, y - 8), (x + side * 36, y + 10)], [15, 21, 9]),
              CREAM_LIGHT, CREAM_DARK, outline=5)
    _nightcap(context, pose)


def _mouth(context, pose, x, y):
    gape = pose.mouth * 46
    if gape > 4:
        open_mouth(context, x, y, 34, 14 + gape)
    else:
        stroke(context, curve([(x - 26, y + 10), (x - 8, y + 14), (x, y + 8), (x + 8, y + 14), (x + 26, y + 10)]), INK,
               6)
    for side in (-1, 1):
        paint(context, polygon([(x + side * 16 - 7, y + 6), (x + side * 16 + 7, y + 6), (x + side * 16, y + 26)], 2),
              CREAM_LIGHT, None, outline=4)
    paint(context, polygon([(x - 26, y - 4), (x, y - 26), (x + 26, y - 4), (x, y + 9)], [9, 9, 9, 6]), SKIN, SKIN_DARK,
          outline=5)
    for side in (-1, 1):
        fill(context, ellipse(x + side * 9, y - 6, 4, 5), INK)


def _nightcap(context, pose):
    with joint(context, pose.turn * 8, -76, -4):
        fall = chain((-6, -58), -150 - pose.tail * 0.5, [-38 - pose.tail * 0.6, -46 - pose.tail * 0.6, -12],
                     [56, 54, 50, 44])
        tail = limb([(4, -52), *fall], [106, 80, 60, 44, 30, 20])
        paint(context, tail, BLUE, BLUE_DARK)
        for one, other in ((1, 2), (3, 4)):
            (ax, ay), (bx, by) = fall[one], fall[other]
            middle = (ax + bx) / 2, (ay + by) / 2
            across = (by - ay) * 0.9, -(bx - ax) * 0.9
            band = curve([(middle[0] - across[0], middle[1] - across[1]),
                          (middle[0] + across[0], middle[1] + across[1])])
            with_clip(context, tail, lambda: stroke(context, band, CREAM, 16))
        paint(context, circle(*fall[-1], 20), CREAM_LIGHT, CREAM_DARK)
        paint(context, limb([(-70, 6), (0, -10), (70, 6)], [32, 34, 32]), CREAM_LIGHT, CREAM_DARK)


def candle(context, pose):
    with joint(context, 8, -4, -pose.lean * 0.8 + pose.prop * 0.15):
        for radius, alpha in ((86, 0.1), (58, 0.16)):
            fill(context, circle(0, -96, radius + 8 * pose.beat), AMBER_LIGHT, alpha)
        paint(context, polygon([(-17, -72), (17, -72), (18, -8), (-18, -8)], 4), CREAM_LIGHT, CREAM_DARK)
        stroke(context, curve([(0, -72), (1, -84)]), INK, 6)
        flame = 26 + 12 * pose.beat
        tip = (-pose.prop * 0.7, -84 - flame)
        paint(context, polygon([(-13, -88), tip, (13, -88), (0, -74)], [10, 3, 10, 10]), AMBER_LIGHT, AMBER, outline=5)
        paint(context, limb([(-38, -6), (38, -6)], [20, 20]), AMBER, AMBER_DARK)


ARM = (FUR, FUR_DARK)
NEAR = Arm((62, -320), 170, ARM, ARM, (38, 30, 26), held=candle)
FAR = Arm((-58, -322), 170, ARM, ARM, (38, 30, 26))
SINGER = Singer(
    trunk=trunk, head=head, neck=(14, -432), legs=slippers, back=wings, near=NEAR, far=FAR, width=300, hip=-90,
    voice=140,
    poses=dict(
        rest=dict(lids=0.5, near=34, near_reach=0.8, near_bend=0.3), dip=dict(near=40, near_reach=0.76, lids=0.8),
        rise=dict(near=24, lids=0.95, mouth=0.5, nod=-0.4, tilt=-7), LEFT=dict(near=58, near_reach=0.8),
        DOWN=dict(near=14),
        UP=dict(near=-36), RIGHT=dict(near=-6), cheer=dict(near=-46),
    ),
)
