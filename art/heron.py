"""The first opponent: a heron, keeper of the lighthouse, who has never lost. Drawn facing right, feet at (0, 0)."""

import math

from kit import (
    blob, box, circle, curve, drop_shadow, ellipse, fill, limb, mix, paint, paint_joined, polygon, stroke, with_clip,
)
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, BLUE_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT, INK, NIGHT, NIGHT_DARK, NIGHT_LIGHT,
    RED, RED_DARK,
)
from rig import chain, elbow, joint
from sound import sound_waves

FEATHER, FEATHER_DARK = mix(BLUE_LIGHT, NIGHT_LIGHT, 0.4), mix(BLUE_LIGHT, NIGHT_LIGHT, 0.75)
SHANK, THROAT = mix(AMBER_DARK, NIGHT, 0.3), mix(RED_DARK, NIGHT_DARK, 0.5)

REST = dict(
    x=0, hop=0, squash=0, lean=0, sink=44,  # whole body; sink bends the knees
    neck_1=-30, neck_2=-92, neck_3=-128, neck_4=-80,  # directions of the neck's four links, -90 is up
    reach=1.0, beak=8, open=0.0, bill=1.0,  # length of the neck; direction, gape and length of the beak
    lid=0.45, brow=0.0,  # 0 wide awake, 1 asleep
    wing_x=96, wing_y=-330, wing_bend=26, fan=0.0,  # tip of the near wing; fan spreads its feathers
    lamp_x=-132, lamp_y=-392, lamp_swing=0, lamp_bend=-26, glow=0.55, foot_left=-38, foot_right=40, lift_left=0,
    lift_right=0, crest=0, tail=0,  # loose parts, degrees
    waves=0.0, wave_colour=CREAM,
)

HEAD = 1.14
HIP, SHOULDER = (0, -262), (34, -462)


def draw_heron(context, pose):
    drop_shadow(context, pose.x, 2, 250 - pose.hop * 0.8)
    with joint(context, pose.x, -pose.hop, 0, 1 + pose.squash * 0.7, 1 - pose.squash):
        _legs(context, pose)
        with joint(context, HIP[0], HIP[1] + pose.sink, pose.lean):
            context.translate(-HIP[0], -HIP[1])
            _tail(context, pose)
            _lamp_wing(context, pose)
            neck = chain(
                SHOULDER, pose.neck_1,
                [pose.neck_2 - pose.neck_1, pose.neck_3 - pose.neck_2, pose.neck_4 - pose.neck_3],
                [62 * pose.reach] * 4,
            )
            _neck(context, neck)
            _body(context)
            draw_heron_head(context, pose, neck[-1])
            _near_wing(context, pose)


def _legs(context, pose):
    for side, foot, lift in ((-1, pose.foot_left, pose.lift_left), (1, pose.foot_right, pose.lift_right)):
        hip, ankle = (HIP[0] + side * 24, HIP[1] + 20 + pose.sink), (foot, -70 - lift)
        paint(context, limb([hip, elbow(hip, ankle, 10), ankle], [20, 17, 15]), SHANK)
        _boot(context, foot, lift)


def _boot(context, x, lift):
    shaft = limb([(x, -88 - lift), (x + 2, -22 - lift)], [42, 40])
    toe = limb([(x, -17 - lift), (x + 36, -15 - lift)], [34, 30])
    paint_joined(context, [(toe, AMBER, AMBER_DARK), (shaft, AMBER, AMBER_DARK)])
    with_clip(context, shaft, lambda: fill(context, box(x - 40, -98 - lift, 80, 15, 1), AMBER_LIGHT))


def _body(context):
    """A jersey striped like his tower."""
    shape = blob(
        [(34, -502), (84, -440), (92, -350), (52, -262), (0, -236), (-56, -262), (-84, -340), (-52, -430)], 1.05
    )
    paint(context, shape, CREAM, CREAM_DARK, shift=(-16, -8))
    for y in (-466, -382, -298):
        band = polygon([(-140, y + 12), (150, y - 8), (150, y + 34), (-140, y + 54)], 2)
        with_clip(context, shape, lambda: _band(context, shape, band))


def _band(context, shape, band):
    fill(context, band, RED_DARK)
    context.translate(-16, -8)
    context.new_path()
    shape(context)
    context.clip()
    context.translate(16, 8)
    fill(context, band, RED)


def _tail(context, pose):
    for angle, length in ((146, 74), (164, 84), (184, 70)):
        points = chain((-40, -290), angle + pose.tail - 22, [pose.tail * 0.5], [length * 0.6, length * 0.6])
        paint(context, limb(points, [34, 36, 14]), FEATHER, FEATHER_DARK)


def _neck(context, points):
    shape = limb(points, [70, 50, 40, 36, 36])
    paint(context, shape, CREAM, CREAM_DARK, shift=(-8, -4))
    streak = [((a + c) / 2 + 4, (b + d) / 2 + 4) for (a, b), (c, d) in zip(points, points[1:])]
    context.set_dash([16, 14])
    with_clip(context, shape, lambda: stroke(context, curve(streak), NIGHT_LIGHT, 7))
    context.set_dash([])


def _near_wing(context, pose):
    shoulder, tip = (8, -440), (pose.wing_x, pose.wing_y)
    _wing(context, shoulder, elbow(shoulder, tip, pose.wing_bend), tip, pose.fan)


def _lamp_wing(context, pose):
    shoulder, tip = (-20, -436), (pose.lamp_x, pose.lamp_y)
    with joint(context, *tip, pose.lamp_swing):
        _lantern(context, pose.glow)
    _wing(context, shoulder, elbow(shoulder, tip, pose.lamp_bend), tip, 0.1)


def _wing(context, shoulder, bend, tip, fan):
    """An arm of feathers; the last three are his fingers."""
    direction = math.degrees(math.atan2(tip[1] - bend[1], tip[0] - bend[0]))
    fingers = [
        limb(
            chain(tip, direction + spread * (1 + fan * 2.2), [spread * 0.4], [28 + 12 * fan, 22 + 14 * fan]),
            [30, 30, 17],
        )
        for spread in (18, -18, 0)
    ]
    arm = limb([shoulder, bend, tip], [62, 56, 34])
    paint_joined(context, [(finger, FEATHER, FEATHER_DARK) for finger in fingers] + [(arm, FEATHER, FEATHER_DARK)])


def _lantern(context, glow):
    """Hangs from the wing tip at the origin."""
    if glow > 0.1:
        fill(context, circle(0, 66, 78), AMBER, 0.12 * glow)
        fill(context, circle(0, 66, 58), AMBER_LIGHT, 0.2 * glow)
    stroke(context, curve([(-20, 42), (-16, 12), (0, 2), (16, 12), (20, 42)]), INK, 8)
    paint(context, box(-24, 40, 48, 56, 9), mix(AMBER, AMBER_LIGHT, glow), AMBER)
    fill(context, ellipse(0, 72, 8, 14), CREAM_LIGHT)
    paint(context, box(-28, 34, 56, 12, 5), NIGHT_LIGHT)
    paint(context, box(-30, 92, 60, 14, 5), NIGHT_LIGHT)


# Head


def draw_heron_head(context, pose, place):
    upright = -1 if math.cos(math.radians(pose.beak)) < 0 else 1  # looks back over his shoulder, not upside down
    with joint(context, *place, pose.beak, HEAD, HEAD * upright):
        _crest(context, pose)
        if pose.waves:
            sound_waves(context, 180, pose.waves, pose.wave_colour, 1.25)
        with joint(context, 30, 0, 0, pose.bill, 1):
            context.translate(-30, 0)
            _beak(context, pose.open)
        skull = ellipse(10, -8, 50, 40, 4)
        paint(context, skull, CREAM, CREAM_DARK, shift=(-4, -9))
        with_clip(context, skull, lambda: fill(context, ellipse(-14, -22, 60, 13, -8), NIGHT))
        _eye(context, pose)
        _cap(context, pose.glow)


def _beak(context, gape):
    upper = polygon([(34, -24), (88, -18), (168, 2), (90, 10), (34, 12)], [8, 30, 5, 30, 8])
    lower = polygon([(30, 0), (90, 0), (156, 7), (88, 19), (30, 22)], [8, 30, 5, 30, 8])
    if gape > 0.05:
        fill(context, polygon([(30, -6), (104, -6 - gape * 12), (112, 20 + gape * 32), (30, 20)], 6), INK)
        fill(context, polygon([(34, 0), (98, -4 - gape * 8), (100, 14 + gape * 24), (34, 14)], 6), THROAT)
        fill(context, limb([(40, 8), (90, 8 + gape * 12)], [12, 8]), RED)
    with joint(context, 34, 4, gape * 26):
        context.translate(-34, -4)
        paint(context, lower, AMBER_DARK)
    with joint(context, 34, 0, -gape * 16):
        context.translate(-34, 0)
        paint(context, upper, AMBER, AMBER_DARK, shift=(0, -8))
        stroke(context, curve([(62, -9), (76, -7)]), INK, 4)


def _eye(context, pose):
    x, y = 22, -8
    fill(context, circle(x, y, 19), INK)
    ball = circle(x, y, 14.5)
    fill(context, ball, AMBER_LIGHT)
    fill(context, circle(x + 4, y + 2, 7), INK)
    fill(context, circle(x + 2, y - 1, 2.4), CREAM_LIGHT)
    edge = y - 15 + pose.lid * 30
    with_clip(context, ball, lambda: fill(context, box(x - 20, y - 40, 40, edge - y + 40, 1), FEATHER))
    stroke(context, curve([(x - 17, edge - pose.brow * 4), (x + 18, edge + pose.brow * 4)]), INK, 5)


def _cap(context, glow):
    """A keeper's cap with a lamp room of its own."""
    paint(context, polygon([(-22, -70), (16, -70), (13, -94), (-19, -94)], 3), mix(AMBER, AMBER_LIGHT, glow), AMBER)
    paint(context, polygon([(-27, -92), (21, -92), (-3, -118)], [5, 5, 10]), RED, RED_DARK, shift=(-5, -3))
    crown = polygon([(-50, -40), (-56, -68), (-12, -78), (38, -70), (40, -42)], [8, 16, 14, 16, 8])
    paint(context, crown, NIGHT, NIGHT_DARK)
    paint(context, limb([(-48, -38), (4, -37), (68, -34)], [15, 17, 11]), NIGHT_LIGHT, None)
    paint(context, circle(16, -57, 6), AMBER, None, outline=4)


def _crest(context, pose):
    for angle, length in ((196, 60), (180, 74)):
        points = chain(
            (-24, -20), angle + pose.crest, [-14 + pose.crest * 0.5, -16 + pose.crest * 0.5], [length * 0.7] * 3
        )
        paint(context, limb(points, [20, 17, 12, 5]), NIGHT, None)
