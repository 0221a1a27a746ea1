"""Keeps the cocoa stall in the winter market: much walrus, small cap."""

from face import lidded_eye, open_mouth
from kit import blob, circle, curve, ellipse, fill, limb, mix, paint, paint_joined, polygon, stroke, with_clip
from palette import (
    BLUE, BLUE_DARK, CREAM, CREAM_DARK, CREAM_LIGHT, INK, NIGHT, PURPLE_DARK, RED, RED_DARK,
)
from rig import joint
from singer import Arm, Singer, flipper

HIDE, HIDE_DARK = mix("#B07A66", CREAM_DARK, 0.15), mix("#7E4C50", PURPLE_DARK, 0.15)
MUZZLE, MUZZLE_DARK = mix("#E3BFA2", CREAM, 0.3), mix("#B98A78", CREAM_DARK, 0.2)


def trunk(context, pose):
    shape = blob([(0, -400), (112, -330), (164, -190), (176, -70), (120, -4), (0, 4), (-126, -4), (-178, -70),
                  (-160, -200), (-108, -330)])
    paint(context, shape, HIDE, HIDE_DARK, shift=(-16, -12))
    apron = polygon([(-70, -280), (104, -280), (168, -150), (150, 0), (-120, 0), (-126, -150)],
                    [14, 14, 40, 40, 40, 40])

    def stripes():
        fill(context, apron, CREAM)
        for x in range(-130, 190, 50):
            stroke(context, curve([(x * 0.75 + 10, -290), (x, -150), (x, 10)]), BLUE, 22)
        fill(context, polygon([(120, -290), (190, -150), (170, 20), (110, 20), (124, -150)], 20), NIGHT, 0.22)

    with_clip(context, shape, lambda: with_clip(context, apron, stripes))
    with_clip(context, shape, lambda: stroke(context, apron, INK, 6))
    paint(context, polygon([(-24, -120), (78, -120), (70, -56), (-16, -56)], [6, 6, 18, 18]), BLUE, BLUE_DARK,
          outline=5)


def legs(context, pose):
    for side, foot, lift in ((-1, pose.foot_left, pose.lift_left), (1, pose.foot_right, pose.lift_right)):
        x = side * 86 + 10 + foot
        paint(context, limb([(x - 14, -14 - lift), (x + 16, -12 - lift), (x + 56, -11 - lift)], [34, 38, 26]), HIDE,
              HIDE_DARK)


def head(context, pose):
    shift, drop = pose.turn * 30, pose.nod * 16
    skull = blob([(0, -96), (70, -74), (104, -6), (96, 62), (0, 96), (-96, 62), (-104, -6), (-70, -74)])
    paint(context, skull, HIDE, HIDE_DARK)
    for side in (-1, 1):
        x = shift * 1.1 + side * 44
        lidded_eye(context, pose, x, -22 + drop, side, HIDE_DARK, 19, CREAM_LIGHT)
        stroke(context, curve([(x - 22, -50 + drop - side * 5 - pose.brow * 6), (x + 22, -50 + drop + side * 5)]), INK,
               15)
    _mouth_and_tusks(context, pose, shift * 1.5, 26 + drop * 1.4)
    _cap(context, pose)


def _mouth_and_tusks(context, pose, x, y):
    gape = pose.mouth * 52
    if gape > 4:
        open_mouth(context, x, y + 16, 42, 24 + gape)
    for side in (-1, 1):
        tusk = limb([(x + side * 34, y + 24), (x + side * 40, y + 74), (x + side * 30, y + 112)], [25, 20, 7])
        paint(context, tusk, CREAM_LIGHT, CREAM_DARK, shift=(-4, 0))
    cheeks = [ellipse(x + side * 40, y + 12 - pose.mouth * 8, 50, 38, side * 14) for side in (-1, 1)]
    paint_joined(context, [(cheek, MUZZLE, MUZZLE_DARK) for cheek in cheeks])
    for side in (-1, 1):
        for dot_x, dot_y in ((28, 4), (48, 14), (52, -4)):
            fill(context, circle(x + side * dot_x, y + dot_y - pose.mouth * 8, 4), INK)
        for row in (0, 1):
            start = x + side * 76, y + 10 + row * 14 - pose.mouth * 8
            stroke(context, curve([start, (start[0] + side * 30, start[1] + 4 + row * 10 - pose.ears * 0.3)]), INK, 5)
    paint(context, ellipse(x, y - 22 - pose.mouth * 8, 24, 15), INK)


def _cap(context, pose):
    with joint(context, -6 + pose.turn * 10, -84, -8 + pose.ears * 0.12):
        crown = blob([(-74, -4), (-66, -40), (0, -58), (64, -38), (72, -4)])
        paint(context, crown, RED, RED_DARK)
        paint(context, limb([(-70, 0), (0, -6), (74, 0)], [26, 28, 26]), RED, RED_DARK, shift=(0, -7))
        paint(context, circle(0, -58, 10), CREAM, None)


def mug(context, pose):
    """Full of cocoa, and never spilt."""
    with joint(context, 6, -14, -pose.lean + pose.prop * 0.4):
        stroke(context, ellipse(34, -22, 18, 20), INK, 22)
        stroke(context, ellipse(34, -22, 18, 20), CREAM, 10)
        paint(context, polygon([(-32, -54), (32, -54), (28, 6), (-28, 6)], [5, 5, 14, 14]), CREAM, CREAM_DARK)
        paint(context, ellipse(0, -54, 32, 9), mix(HIDE_DARK, INK, 0.3), None)
        for x, lean in ((-9, 1), (11, -1)):
            steam = curve([(x, -70), (x + lean * 8, -86), (x - lean * 6, -102), (x + lean * 4, -118 - pose.beat * 10)])
            stroke(context, steam, CREAM_LIGHT, 7, 0.75)


SINGER = Singer(
    trunk=trunk, head=head, neck=(22, -372), legs=legs, width=420, hip=-90, voice=150,
    near=Arm((134, -222), 170, (HIDE, HIDE_DARK), (HIDE, HIDE_DARK), (70, 64, 46), flipper),
    far=Arm((-122, -236), 180, (HIDE, HIDE_DARK), (HIDE, HIDE_DARK), (70, 64, 46), flipper, held=mug),
    poses=dict(
        rest=dict(near=74, far=128, far_reach=0.7, far_bend=-0.35),
        dip=dict(far=126, far_reach=0.72, squash=0.06), rise=dict(far=136, far_reach=0.74),
        UP=dict(far=214, near=-48), LEFT=dict(far=186), RIGHT=dict(x=4, lean=6),
    ),
)
