"""Runs the night tram: a tom-cat who has never been late and lets everybody know."""

from face import lidded_eye, open_mouth
from kit import blob, box, circle, curve, ellipse, fill, limb, mix, paint, paint_joined, polygon, stroke, with_clip
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN_LIGHT, INK, NIGHT, NIGHT_DARK, NIGHT_LIGHT,
    RED,
    RED_DARK, RED_LIGHT,
)
from rig import chain, joint
from singer import Arm, Singer

FUR, FUR_DARK = mix("#AEB4CE", CREAM, 0.15), mix(NIGHT_LIGHT, CREAM_DARK, 0.3)
STRIPE = mix(NIGHT_LIGHT, NIGHT, 0.3)
COAT, COAT_DARK = mix(RED_DARK, NIGHT, 0.12), mix(RED_DARK, NIGHT, 0.5)
BRASS, BRASS_DARK = AMBER, AMBER_DARK


def tail(context, pose):
    """A question mark that nobody dares to answer."""
    points = chain((-50, -150), 168 + pose.tail * 0.6, [40 + pose.tail * 0.4, 46, 34 - pose.tail, 50 - pose.tail],
                   [70, 70, 74, 62, 44])
    shape = limb(points, [38, 44, 46, 44, 40, 30])
    paint(context, shape, FUR, FUR_DARK)
    for (ax, ay), (bx, by) in zip(points[1:], points[2:]):
        for part in (0.2, 0.7):
            x, y = ax + (bx - ax) * part, ay + (by - ay) * part
            across = (by - ay) * 0.5, -(bx - ax) * 0.5
            ring = curve([(x - across[0], y - across[1]), (x + across[0], y + across[1])])
            with_clip(context, shape, lambda: stroke(context, ring, STRIPE, 11))


def legs(context, pose):
    for x, lift in ((-40 + pose.foot_left, pose.lift_left), (40 + pose.foot_right, pose.lift_right)):
        paint(context, limb([(x * 0.7, -170), (x, -90), (x, -26 - lift)], [50, 44, 36]), NIGHT, NIGHT_DARK)
        paint(context, limb([(x - 8, -15 - lift), (x + 30, -13 - lift)], [32, 28]), INK, None)
        fill(context, limb([(x - 8, -21 - lift), (x + 6, -21 - lift)], [7, 7]), NIGHT_LIGHT)


def trunk(context, pose):
    shape = polygon([(-64, -366), (66, -366), (88, -240), (78, -190), (112, -104), (-100, -104), (-72, -190),
                     (-80, -250)],
                    [30, 30, 30, 30, 12, 12, 30, 30])
    paint(context, shape, COAT, COAT_DARK, shift=(-13, -6))

    def cut():
        stroke(context, curve([(10, -380), (12, -240), (16, -90)]), COAT_DARK, 6)
        stroke(context, curve([(-110, -112), (120, -112)]), BRASS, 10)

    with_clip(context, shape, cut)
    for y in (-314, -272, -230):
        for x in (-16, 40):
            paint(context, circle(x, y, 9), BRASS, BRASS_DARK, shift=(-3, -3), outline=4)
    strap = limb([(-54, -352), (10, -270), (74, -186)], [14, 14, 14])
    paint(context, strap, AMBER_DARK, None, outline=5)
    paint(context, box(46, -204, 78, 62, 10), AMBER_DARK, mix(AMBER_DARK, NIGHT, 0.4))
    paint(context, box(62, -226, 36, 26, 3), CREAM_LIGHT, CREAM_DARK, outline=4)
    for x in (-46, 50):  # collar
        paint(context, polygon([(2, -352), (x, -374), (x * 1.16, -342)], 6), CREAM_LIGHT, CREAM_DARK, outline=5)


def head(context, pose):
    shift, drop = pose.turn * 28, pose.nod * 15
    for side in (-1, 1):
        with joint(context, side * 66 - shift * 0.3, -52, side * (14 + pose.ears)):
            paint(context, polygon([(-38, 30), (side * 8, -88), (38, 30)], [8, 10, 8]), FUR, FUR_DARK)
            fill(context, polygon([(-17, 22), (side * 5, -48), (19, 22)], [6, 8, 6]), RED_LIGHT)
    right = [(40, -82), (98, -52), (112, 12), (136, 40), (108, 44), (110, 66), (78, 68), (36, 84)]
    radii = [50, 50, 12, 6, 6, 6, 8, 40]
    skull = polygon(right + [(-x, y) for x, y in reversed(right)], radii + radii[::-1])
    paint(context, skull, FUR, FUR_DARK)

    def markings():
        for side in (-1, 1):
            for y in (4, 28):
                stroke(context, curve([(side * 140, y), (side * 84 + shift * 0.4, y + 5)]), STRIPE, 10)

    with_clip(context, skull, markings)
    for side in (-1, 1):
        x = shift * 1.2 + side * 44
        lidded_eye(context, pose, x, -8 + drop, side, FUR_DARK, 26, GREEN_LIGHT)
    _mouth(context, pose, shift * 1.6, 38 + drop)
    _cap(context, pose)


def _mouth(context, pose, x, y):
    gape = pose.mouth * 46
    if gape > 4:
        open_mouth(context, x, y, 34, 16 + gape)
        for side in (-1, 1):
            fill(context,
                 polygon([(x + side * 20 - 7, y + 4), (x + side * 20 + 7, y + 4), (x + side * 20, y + 24)], 1),
                 CREAM_LIGHT)
    cheeks = [ellipse(x + side * 22, y + 2 - pose.mouth * 6, 30, 22, side * 10) for side in (-1, 1)]
    paint_joined(context, [(cheek, CREAM_LIGHT, CREAM_DARK) for cheek in cheeks], shift=(-4, -5))
    for side in (-1, 1):
        for row in (-1, 1):
            start = x + side * 40, y + row * 6 - pose.mouth * 6
            stroke(context, curve([start, (start[0] + side * 56, start[1] + row * 10 - pose.ears * 0.2)]), INK, 4)
    paint(context, polygon([(x - 15, y - 22), (x + 15, y - 22), (x, y - 4)], 6), RED_LIGHT, RED, shift=(-3, -4),
          outline=5)


def _cap(context, pose):
    with joint(context, pose.turn * 10, -66, -3 + pose.ears * 0.1):
        paint(context, blob([(-92, -36), (-60, -68), (0, -76), (60, -68), (92, -36), (60, -16), (-60, -16)]), COAT,
              COAT_DARK)
        band = limb([(-62, -8), (0, -16), (62, -8)], [32, 34, 32])
        paint(context, band, NIGHT, NIGHT_DARK)
        stroke(context, curve([(-66, -20), (0, -29), (66, -20)]), BRASS, 5)
        peak = pose.turn * 24
        paint(context, limb([(-54 + peak, 10), (peak, 16), (54 + peak, 10)], [15, 21, 15]), INK, None)
        paint(context, circle(peak * 0.7, -32, 15), BRASS, BRASS_DARK, outline=5)
        fill(context, circle(peak * 0.7, -32, 5), AMBER_LIGHT)


def ticket_punch(context, pose):
    """Clicks on the beat."""
    with joint(context, 6, 0, pose.near * 0.5 - 24):
        for side in (-1, 1):
            with joint(context, 20, 0, side * (18 - 15 * pose.beat)):
                jaw = limb([(-34, side * 12), (8, side * 4), (58, side * 9)], [13, 16, 18])
                paint(context, jaw, CREAM_DARK, mix(CREAM_DARK, NIGHT, 0.4), outline=5)
        paint(context, circle(22, 0, 8), BRASS, None, outline=4)


SLEEVE, FUR_PAIR = (COAT, COAT_DARK), (CREAM_LIGHT, CREAM_DARK)
SINGER = Singer(
    trunk=trunk, head=head, neck=(14, -434), legs=legs, back=tail, width=280, hip=-150, voice=146,
    near=Arm((66, -322), 172, SLEEVE, FUR_PAIR, (42, 38, 34), held=ticket_punch),
    far=Arm((-60, -322), 172, SLEEVE, FUR_PAIR, (42, 38, 34)),
    poses=dict(
        rest=dict(lids=0.42, near=36, near_reach=0.74, near_bend=0.35, far=108, far_reach=0.8, far_bend=-0.3),
        dip=dict(near=48, near_reach=0.7, lids=0.6), rise=dict(near=24),
        LEFT=dict(near=70, near_reach=0.7),
    ),
)
