"""The owl who runs the sound from a stack of old radios. Seen from the front, the stack's ground line at (0, 0)."""

import math

from kit import (
    blob, circle, curve, drop_shadow, ellipse, fill, limb, mix, paint, paint_joined, polygon, stroke, with_clip,
)
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT, INK, NIGHT, PURPLE, PURPLE_DARK, PURPLE_LIGHT, RED,
    RED_DARK,
)
from radios import draw_radios
from rig import chain, elbow, joint
from sound import sound_waves

PLUME, PLUME_DARK = mix(PURPLE, CREAM_DARK, 0.18), mix(PURPLE_DARK, NIGHT, 0.15)
SOFT, SOFT_DARK = mix(PURPLE_LIGHT, CREAM, 0.55), mix(PURPLE_LIGHT, PURPLE_DARK, 0.35)

REST = dict(
    sway=0, hop=0, squash=0, lean=0,  # whole bird, on her seat
    head_x=0, head_y=0, tilt=0, turn=0.0, nod=0.0,  # turn -1 looks left, 1 right; nod 1 looks down
    lids=0.22, eyes="open", beak=0.0,  # lids 0 wide awake, 1 asleep; beak 1 wide open
    left_x=-128, left_y=-70, right_x=128, right_y=-70,  # wing tips, seen from the seat
    kick_left=0, kick_right=0, tufts=0,  # feet and ear tufts, degrees
    thump=0.0, needle=0.0,  # the radios
    waves=0.0, wave_angle=0, wave_colour=CREAM,
)

SEAT = (-20, -334)


def draw_owl(context, pose):
    drop_shadow(context, 2, 0, 566, 40)
    draw_radios(context, pose.thump, pose.needle)
    with joint(context, SEAT[0], SEAT[1] + pose.thump * 5):
        draw_bird(context, pose)


def draw_bird(context, pose):
    """The owl alone, perched on (0, 0)."""
    with joint(context, pose.sway, -pose.hop, pose.lean, 1 + pose.squash * 0.8, 1 - pose.squash):
        _tail(context)
        _body(context)
        _feet(context, pose)
        _wings(context, pose)
        with joint(context, pose.head_x, -176 + pose.head_y, pose.tilt):
            draw_owl_head(context, pose)


def _tail(context):
    paint(context, limb([(30, -20), (70, 12), (84, 40)], [50, 44, 30]), PLUME_DARK)


def _body(context):
    shape = blob([(0, -206), (84, -160), (108, -70), (66, -4), (0, 6), (-66, -4), (-108, -70), (-84, -160)], 1.0)
    paint(context, shape, PLUME, PLUME_DARK)
    belly = ellipse(-4, -62, 74, 72)
    with_clip(context, shape, lambda: fill(context, belly, SOFT))
    for row, count in ((-92, 3), (-64, 4), (-36, 3)):
        for i in range(count):
            x = -4 + (i - (count - 1) / 2) * 34
            stroke(context, curve([(x - 9, row), (x, row + 8), (x + 9, row)]), SOFT_DARK, 5)


def _feet(context, pose):
    for side, kick in ((-1, pose.kick_left), (1, pose.kick_right)):
        with joint(context, side * 42, -4, kick):
            toes = [limb([(0, 4), (toe * 0.8, 20), (toe, 30)], [20, 17, 13]) for toe in (-15, 15, 0)]
            paint_joined(context, [(toe, AMBER, AMBER_DARK) for toe in toes], shift=(-3, -5))


def _wings(context, pose):
    for side, x, y in ((-1, pose.left_x, pose.left_y), (1, pose.right_x, pose.right_y)):
        shoulder, tip = (side * 86, -142), (x, y)
        bend = elbow(shoulder, tip, -side * 20)
        direction = math.degrees(math.atan2(y - bend[1], x - bend[0]))
        feathers = [
            limb(chain(tip, direction + spread, [spread * 0.3], [24, 22]), [44, 38, 22]) for spread in (40, -40, 0)
        ]
        arm = limb([shoulder, bend, tip], [58, 78, 60])
        paint_joined(context, [(part, PLUME, PLUME_DARK) for part in (*feathers, arm)])


# Head


def draw_owl_head(context, pose):
    shift = pose.turn * 25
    for side in (-1, 1):
        with joint(context, side * 86 - shift * 0.3, -74, side * (30 + pose.tufts)):
            tuft = polygon([(-36, 30), (-30, -44), (side * 10, -104), (30, -44), (36, 30)], [8, 30, 8, 30, 8])
            paint(context, tuft, PLUME, PLUME_DARK)
            fill(context, polygon([(-16, 10), (side * 5, -66), (18, 10)], 10), PLUME_DARK)
    behind = 0 if abs(pose.turn) < 0.2 else (1 if pose.turn > 0 else -1)  # the ear that she turned away
    if behind:
        _ear_cup(context, pose, behind)
    skull = blob([(0, -112), (92, -92), (134, -14), (104, 66), (0, 88), (-104, 66), (-134, -14), (-92, -92)], 1.0)
    paint(context, skull, PLUME, PLUME_DARK)
    with_clip(context, skull, lambda: _face(context, pose, shift))
    _headband(context, behind)
    for side in (-1, 1):
        if side != behind:
            _ear_cup(context, pose, side)
    _beak(context, pose, shift)


def _face(context, pose, shift):
    drop = pose.nod * 18
    for side in (-1, 1):
        fill(context, ellipse(shift + side * 50, 6 + drop, 62, 66), SOFT)
    fill(context, polygon([(shift - 26, -54 + drop), (shift + 26, -54 + drop), (shift, 0 + drop)], 4), PLUME)
    for side in (-1, 1):
        _eye(context, pose, shift * 1.25 + side * 50, 0 + drop, side)


def _eye(context, pose, x, y, side):
    if pose.eyes == "happy":
        stroke(context, curve([(x + 26 * t, y + 14 - 26 * (1 - t * t)) for t in (-1, -0.6, -0.2, 0.2, 0.6, 1)]), INK, 9)
        return
    if pose.eyes == "tight":
        stroke(context, curve([(x + side * 20, y - 18), (x - side * 18, y), (x + side * 20, y + 18)], 0), INK, 9)
        return
    radius = 40
    fill(context, circle(x, y, radius + 5), INK)
    ball = circle(x, y, radius)
    fill(context, ball, AMBER)
    look_x, look_y = x + pose.turn * 10, y + pose.nod * 10
    pupil = 11 if pose.eyes == "scared" else 22
    fill(context, circle(look_x, look_y, pupil), INK)
    fill(context, circle(look_x - 8, look_y - 9, pupil * 0.36), CREAM_LIGHT)
    lid = y - radius + pose.lids * radius * 2
    cover = polygon([(x - 60, y - 80), (x + 60, y - 80), (x + 60, lid + side * 5), (x - 60, lid - side * 5)], 1)
    with_clip(context, ball, lambda: fill(context, cover, PLUME_DARK))
    with_clip(
        context, ball, lambda: stroke(context, curve([(x - 60, lid - side * 5), (x + 60, lid + side * 5)]), INK, 6)
    )


def _beak(context, pose, shift):
    x, y = shift * 1.6, 24 + pose.nod * 22
    gape = pose.beak * 30
    if gape > 2:
        lower = polygon(
            [(x - 17, y + 6), (x + 17, y + 6), (x + 9, y + 20 + gape), (x - 9, y + 20 + gape)], [4, 4, 10, 10]
        )
        paint(context, lower, mix(RED_DARK, NIGHT, 0.4), outline=5)
        with_clip(context, lower, lambda: fill(context, ellipse(x, y + 20 + gape, 12, 12), RED))
    paint(
        context,
        polygon([(x - 20, y - 8), (x, y - 18), (x + 20, y - 8), (x, y + 30)], [9, 9, 9, 6]),
        AMBER_LIGHT, AMBER,
        shift=(-6, -4),
        outline=5,
    )
    if pose.waves:
        with joint(context, x, y + 12, pose.wave_angle):
            sound_waves(context, 186, pose.waves, pose.wave_colour, 1.1)


def _headband(context, behind):
    left, right = -142 if behind < 0 else -130, 142 if behind > 0 else 130
    band = curve([(left, -16), (-112, -88), (-50, -126), (0, -132), (50, -126), (112, -88), (right, -16)])
    stroke(context, band, INK, 30)
    stroke(context, band, RED, 18)


def _ear_cup(context, pose, side):
    x = side * 134 + pose.turn * 22 * (1 if side * pose.turn < 0 else -0.2)
    width = 25 + 9 * abs(pose.turn)
    paint(context, ellipse(x, 4, width, 42), RED, RED_DARK, shift=(-5, -6))
    fill(context, ellipse(x, 4, width * 0.42, 22), CREAM)
