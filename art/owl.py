"""The owl who runs the sound. Seen from the front, her seat's ground line at (0, 0)."""

import math
from dataclasses import dataclass
from typing import Callable

from face import lidded_eye
from kit import (
    blob, curve, drop_shadow, ellipse, fill, limb, mix, paint, paint_joined, polygon, stroke, with_clip,
)
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, CREAM, CREAM_DARK, DAYLIGHT, INK, NIGHT, PURPLE, PURPLE_DARK, PURPLE_LIGHT, RED,
    RED_DARK,
)
from radios import RADIOS, Seat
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
    wind=0.0,  # 1 blows the scarf to the left
    thump=0.0, needle=0.0,  # the radios
    waves=0.0, wave_angle=0, wave_colour=CREAM,
)


def nothing(context, pose):
    pass


@dataclass(frozen=True)
class Outfit:
    """What she wears and sits on. Colours are (colour, shade)."""

    plume: tuple = (PLUME, PLUME_DARK)
    soft: tuple = (SOFT, SOFT_DARK)  # face and belly
    phones: tuple = (RED, RED_DARK)
    coat: Callable = nothing  # over the body, under the wings: (context, pose)
    scarf: Callable = nothing  # under the chin, (0, 0) is the head's foot: (context, pose)
    hat: Callable = nothing  # over the headphones, (0, 0) is the middle of the head: (context, pose)
    seat: Seat = RADIOS
    light: str = DAYLIGHT


def draw_owl(context, pose, outfit=Outfit()):
    seat = outfit.seat
    drop_shadow(context, 2, 0, seat.width, 40)
    seat.draw(context, pose.thump, pose.needle)
    with joint(context, seat.perch[0], seat.perch[1] + pose.thump * 5):
        draw_bird(context, pose, outfit)


def draw_bird(context, pose, outfit=Outfit()):
    """The owl alone, perched on (0, 0)."""
    with joint(context, pose.sway, -pose.hop, pose.lean, 1 + pose.squash * 0.8, 1 - pose.squash):
        paint(context, limb([(30, -20), (70, 12), (84, 40)], [50, 44, 30]), outfit.plume[1])  # tail
        _body(context, outfit)
        outfit.coat(context, pose)
        _feet(context, pose)
        _wings(context, pose, outfit.plume)
        with joint(context, pose.head_x, -176 + pose.head_y):
            outfit.scarf(context, pose)
            context.rotate(math.radians(pose.tilt))
            draw_owl_head(context, pose, outfit)


def _body(context, outfit):
    shape = blob([(0, -206), (84, -160), (108, -70), (66, -4), (0, 6), (-66, -4), (-108, -70), (-84, -160)], 1.0)
    paint(context, shape, *outfit.plume)
    belly = ellipse(-4, -62, 74, 72)
    with_clip(context, shape, lambda: fill(context, belly, outfit.soft[0]))
    for row, count in ((-92, 3), (-64, 4), (-36, 3)):
        for i in range(count):
            x = -4 + (i - (count - 1) / 2) * 34
            stroke(context, curve([(x - 9, row), (x, row + 8), (x + 9, row)]), outfit.soft[1], 5)


def _feet(context, pose):
    for side, kick in ((-1, pose.kick_left), (1, pose.kick_right)):
        with joint(context, side * 42, -4, kick):
            toes = [limb([(0, 4), (toe * 0.8, 20), (toe, 30)], [20, 17, 13]) for toe in (-15, 15, 0)]
            paint_joined(context, [(toe, AMBER, AMBER_DARK) for toe in toes], shift=(-3, -5))


def _wings(context, pose, colours):
    for side, x, y in ((-1, pose.left_x, pose.left_y), (1, pose.right_x, pose.right_y)):
        shoulder, tip = (side * 86, -142), (x, y)
        bend = elbow(shoulder, tip, -side * 20)
        direction = math.degrees(math.atan2(y - bend[1], x - bend[0]))
        feathers = [
            limb(chain(tip, direction + spread, [spread * 0.3], [24, 22]), [44, 38, 22]) for spread in (40, -40, 0)
        ]
        arm = limb([shoulder, bend, tip], [58, 78, 60])
        paint_joined(context, [(part, *colours) for part in (*feathers, arm)])


# Head


def draw_owl_head(context, pose, outfit=Outfit()):
    plume, shade = outfit.plume
    shift = pose.turn * 25
    for side in (-1, 1):
        with joint(context, side * 86 - shift * 0.3, -74, side * (30 + pose.tufts)):
            tuft = polygon([(-36, 30), (-30, -44), (side * 10, -104), (30, -44), (36, 30)], [8, 30, 8, 30, 8])
            paint(context, tuft, plume, shade)
            fill(context, polygon([(-16, 10), (side * 5, -66), (18, 10)], 10), shade)
    behind = 0 if abs(pose.turn) < 0.2 else (1 if pose.turn > 0 else -1)  # the ear that she turned away
    if behind:
        _ear_cup(context, pose, behind, outfit.phones)
    skull = blob([(0, -112), (92, -92), (134, -14), (104, 66), (0, 88), (-104, 66), (-134, -14), (-92, -92)], 1.0)
    paint(context, skull, plume, shade)
    with_clip(context, skull, lambda: _face(context, pose, shift, outfit))
    _headband(context, behind, outfit.phones[0])
    for side in (-1, 1):
        if side != behind:
            _ear_cup(context, pose, side, outfit.phones)
    _beak(context, pose, shift)
    outfit.hat(context, pose)


def _face(context, pose, shift, outfit):
    drop = pose.nod * 18
    for side in (-1, 1):
        fill(context, ellipse(shift + side * 50, 6 + drop, 62, 66), outfit.soft[0])
    fill(context, polygon([(shift - 26, -54 + drop), (shift + 26, -54 + drop), (shift, 0 + drop)], 4), outfit.plume[0])
    for side in (-1, 1):
        lidded_eye(context, pose, shift * 1.25 + side * 50, drop, side, outfit.plume[1])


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


def _headband(context, behind, colour):
    left, right = -142 if behind < 0 else -130, 142 if behind > 0 else 130
    band = curve([(left, -16), (-112, -88), (-50, -126), (0, -132), (50, -126), (112, -88), (right, -16)])
    stroke(context, band, INK, 30)
    stroke(context, band, colour, 18)


def _ear_cup(context, pose, side, colours):
    x = side * 134 + pose.turn * 22 * (1 if side * pose.turn < 0 else -0.2)
    width = 25 + 9 * abs(pose.turn)
    paint(context, ellipse(x, 4, width, 42), *colours, shift=(-5, -6))
    fill(context, ellipse(x, 4, width * 0.42, 22), CREAM)
