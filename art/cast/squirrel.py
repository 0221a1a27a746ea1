"""Defends the drum with a drinking straw and dried peas. Whom he hits falls over, and gets up again after the song."""

import math

from face import lidded_eye
from figure import Move
from kit import blob, circle, curve, ellipse, fill, limb, mix, paint, paint_joined, polygon, stroke, with_clip
from palette import (
    CREAM, CREAM_DARK, CREAM_LIGHT, GREEN, GREEN_DARK, INK, NIGHT, NIGHT_LIGHT, RED, RED_DARK,
)
from rig import chain, joint, movement, quick, soft
from seats import TIN_DRUM
from singer import REST, Arm, Singer, draw_singer
from singer_moves import loosen

FUR, FUR_DARK = "#A5573F", mix("#6B3140", NIGHT, 0.15)
PALE = mix("#E3A679", CREAM, 0.3)
TIN, TIN_DARK = mix(CREAM_LIGHT, NIGHT_LIGHT, 0.22), mix(CREAM_DARK, NIGHT_LIGHT, 0.55)
STRAW = 150


def tail(context, pose):
    """More tail than squirrel, and always behind him."""
    back = -1 if pose.turn > 0 else 1
    with joint(context, 0, 0, 0, back, 1):
        points = chain((10, -24), 14 + pose.tail * 0.4, [-62 + pose.tail * 0.4, -44, -58 + pose.tail, 70],
                       [64, 84, 78, 44, 30])
        paint(context, limb(points, [40, 84, 104, 92, 66, 26]), FUR, FUR_DARK)
        curl = [((x * 2 + nx) / 3 - 6, (y * 2 + ny) / 3) for (x, y), (nx, ny) in zip(points[1:], points[2:])]
        stroke(context, curve(curl), PALE, 13, 0.8)


def feet(context, pose):
    for x, lift in ((-34 + pose.foot_left, pose.lift_left), (34 + pose.foot_right, pose.lift_right)):
        paint(context, limb([(x - 8, -12 - lift), (x + 24, -11 - lift)], [28, 24]), FUR, FUR_DARK, shift=(-3, -6))


def trunk(context, pose):
    shape = blob([(0, -176), (50, -140), (66, -60), (40, -14), (-40, -14), (-66, -60), (-50, -140)])
    paint(context, shape, FUR, FUR_DARK)
    with_clip(context, shape, lambda: fill(context, ellipse(6, -60, 40, 52), CREAM))
    paint(context, limb([(-44, -140), (4, -122), (50, -142)], [28, 36, 28]), RED, RED_DARK)
    paint(context, polygon([(-34, -134), (40, -134), (6, -84)], [8, 8, 10]), RED, RED_DARK)


def head(context, pose):
    shift, drop = pose.turn * 24, pose.nod * 10
    for side in (-1, 1):
        with joint(context, side * 58 - shift * 0.4, -48, side * (16 + pose.ears * 0.6)):
            tuft = polygon([(-26, 20), (-22, -44), (-9, -66), (0, -92), (9, -66), (22, -44), (26, 20)],
                           [6, 20, 3, 2, 3, 20, 6])
            paint(context, tuft, FUR, FUR_DARK)
            fill(context, polygon([(-10, 14), (0, -40), (12, 14)], 6), PALE)
    skull = blob([(0, -74), (62, -56), (84, 4), (58, 56), (0, 70), (-58, 56), (-84, 4), (-62, -56)])
    paint(context, skull, FUR, FUR_DARK)
    for side in (-1, 1):
        lidded_eye(context, pose, shift * 1.2 + side * 34, -8 + drop, side, FUR_DARK, 19, CREAM_LIGHT)
    _thimble(context, pose)
    mouth = shift * 1.9, 32 + drop
    with joint(context, *mouth, pose.aim - pose.tilt - pose.lean):
        _straw(context, pose)
    puff = 20 + pose.puff * 12
    cheeks = [circle(mouth[0] - 0.3 * shift + side * 17, mouth[1] + 2, puff) for side in (-1, 1)]
    paint_joined(context, [(cheek, CREAM, CREAM_DARK) for cheek in cheeks], shift=(-3, -4))
    paint(context, ellipse(mouth[0], mouth[1] - 17, 13, 9), INK, None, outline=3)


def _thimble(context, pose):
    with joint(context, pose.turn * 8, -58, -5 + pose.ears * 0.1):
        paint(context, polygon([(-50, 2), (-38, -66), (0, -80), (38, -66), (50, 2)], [5, 26, 30, 26, 5]), TIN, TIN_DARK)
        for y, row in ((-22, (-28, -10, 8, 26)), (-42, (-22, -4, 14))):
            for x in row:
                fill(context, circle(x, y, 4), TIN_DARK)
        paint(context, limb([(-54, 4), (0, -3), (54, 4)], [16, 17, 16]), TIN, TIN_DARK, shift=(0, -5))


def _straw(context, pose):
    straw = limb([(8, 0), (STRAW, 0)], [17, 17])
    paint(context, straw, CREAM_LIGHT, CREAM_DARK, shift=(0, -5))
    for x in range(20, STRAW, 28):
        with_clip(context, straw, lambda: stroke(context, curve([(x, 14), (x + 14, -14)]), RED, 9))
    if pose.pea:
        paint(context, circle(STRAW + 20 + pose.pea * 110, 0, 13), GREEN, GREEN_DARK, shift=(-3, -4), outline=5)
    if 0 < pose.pea < 0.7:
        for angle in (-34, 0, 34):
            turn = math.radians(angle)
            near, far = 22 + pose.pea * 24, 40 + pose.pea * 44
            puff = curve([(STRAW + near * math.cos(turn), near * math.sin(turn)),
                          (STRAW + far * math.cos(turn), far * math.sin(turn))])
            stroke(context, puff, INK, 16)
            stroke(context, puff, CREAM_LIGHT, 7)


ARM = (FUR, FUR_DARK)
SINGER = Singer(
    trunk=trunk, head=head, neck=(4, -222), legs=feet, back=tail, width=150, hip=-40,
    near=Arm((44, -122), 100, ARM, ARM, (28, 26, 22)), far=Arm((-44, -122), 100, ARM, ARM, (28, 26, 22)),
)


def draw(context, pose):
    """On the drum that the owl has left."""
    TIN_DRUM.draw(context, pose.beat, 0)
    with joint(context, TIN_DRUM.perch[0], TIN_DRUM.perch[1] + 14 + pose.beat * 5, 0, 1.2, 1.2):
        draw_singer(context, pose, SINGER)


def _shot(side, **jump):
    """The pea is on its way in the first frame. The last three frames go on until the next shot."""
    aim = 172 if side < 0 else 8
    rest = {**REST, "pea": 0.0, "puff": 0.0, "aim": aim, "turn": side * 0.9, "lids": 0.25}
    aiming = dict(near=aim - 30 * side, near_reach=0.9, far=aim + 20 * side, far_reach=0.95)
    recoil = dict(aiming, x=-side * 16, lean=-side * 9, puff=1.0, eyes="tight", beat=1.0, **jump)
    poses = movement(
        rest, 12,
        [
            (0, dict(recoil, pea=0.12), quick),
            (3, dict(recoil, pea=1.0, beat=0.4), soft),
            (6, dict(aiming, squash=0.09), quick),
            (9, aiming, soft),
            (10, dict(aiming, squash=0.035, head_y=3), soft),
            (11, dict(aiming, squash=0.015), soft),
        ],
    )
    for pose in poses[4:]:
        pose.pea = 0
    return loosen(poses, rest)


def moves():
    jump = dict(hop=52, squash=-0.06, foot_left=-14, foot_right=16, lift_left=10)
    shots = (-1, {}), (-1, jump), (1, {}), (1, jump)
    return [
        Move(f"shoot{number}", f"Pico shoot {number}", _shot(side, **more), drawn=(0, 1, 2, 4, 6, 9, 10, 11))
        for number, (side, more) in enumerate(shots, 1)
    ]
