"""The player: a small fox with a scarf and a tin megaphone. Drawn facing left, feet at (0, 0)."""

import math
from dataclasses import dataclass
from typing import Callable

from face import bow, dizzy_eye, sparkling_dot
from kit import (
    blob, box, circle, curve, drop_shadow, ellipse, fill, joined, limb, mix, paint, paint_joined, polygon, stroke,
    with_clip,
)
from palette import (
    AMBER, AMBER_DARK, BLUE, BLUE_DARK, BLUE_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT, DAYLIGHT, INK, NIGHT_DARK,
    NIGHT_LIGHT, RED, RED_DARK,
)
from rig import chain, elbow, joint, turned
from sound import sound_waves

FUR, FUR_DARK = mix(AMBER, RED, 0.42), mix(AMBER_DARK, RED_DARK, 0.45)
SOCK, SOCK_DARK = mix(NIGHT_DARK, RED_DARK, 0.38), mix(NIGHT_DARK, RED_DARK, 0.2)
TIN, TIN_DARK = mix(CREAM_LIGHT, NIGHT_LIGHT, 0.22), mix(CREAM_DARK, NIGHT_LIGHT, 0.55)

REST = dict(
    x=0, hop=0, squash=0, lean=0, sink=0,  # whole body; sink lowers it onto its feet, 42 sits
    turn=-0.62, nod=0, tilt=0, head_x=0, head_y=0,  # head: turn -1 looks left, 1 right; nod 1 looks down
    eyes="open", brow=0, mouth=0.0, mood=1.0,  # mood 1 smiles, -1 frowns
    ears=0, tail=0, scarf=0,  # loose parts, degrees
    raised=0.0, aim=150, phone_x=-70, phone_y=-96, elbow=-16,  # megaphone: raised 1 = at the mouth; aim in degrees
    held=True, hat=False, paw_x=-52, paw_y=-80,  # he may let go of it, or wear it; where the empty paw is
    hand_x=62, hand_y=-86,  # the other paw
    foot_left=-34, foot_right=34, lift_left=0, lift_right=0, waves=0.0,
    wave_colour=CREAM,  # sound: 0 none, then from 0.01 (at the bell) to 1 (gone)
    sweat=0.0,  # drop at the temple: 0 none, then from 0.01 to 1 (gone)
    shadow=True, pale=False,
)

HIP, NECK = (0, -62), (0, -150)
TRUNK = polygon([(-30, -160), (30, -160), (60, -80), (50, -36), (-50, -36), (-60, -80)], [20, 20, 40, 34, 34, 40])


def bare(context, trunk):
    paint(context, trunk, FUR, FUR_DARK)
    with_clip(context, trunk, lambda: fill(context, ellipse(-16, -82, 34, 52), CREAM))


def nothing(context, pose):
    pass


@dataclass(frozen=True)
class Outfit:
    """What he wears. Colours are (colour, shade), the scarf has a third for its stripes."""

    scarf: tuple = (BLUE, BLUE_DARK, BLUE_LIGHT)
    sleeves: tuple = (FUR, FUR_DARK)
    trousers: tuple = (FUR, FUR_DARK)
    paws: str = SOCK
    horn: tuple = (TIN, TIN_DARK)  # nothing for a fox who has his hands full
    stripe: tuple = (RED, RED_DARK)  # of the megaphone
    coat: Callable = bare  # paints the trunk's shape: (context, trunk)
    hat: Callable = nothing  # on his forehead, (0, 0) is the middle of the head: (context, pose)
    luggage: Callable = nothing  # behind his back, from the hip: (context, pose)
    carried: Callable = nothing  # before his chest: (context, pose)
    light: str = DAYLIGHT


def draw_fox(context, pose, outfit=Outfit()):
    hip = (HIP[0], HIP[1] + pose.sink)
    if pose.shadow:
        drop_shadow(context, pose.x + 26, 2, 270 - pose.hop)
    with joint(context, pose.x, -pose.hop, 0, 1 + pose.squash * 0.8, 1 - pose.squash):
        with joint(context, HIP[0], HIP[1] + pose.sink * 0.4, pose.lean * 0.25):
            _tail(context, pose)
        with joint(context, *hip, pose.lean):
            _scarf_ends(context, pose, outfit.scarf)
            outfit.luggage(context, pose)
        if not pose.sink:
            _legs(context, pose, outfit)
        with joint(context, *hip, pose.lean):
            context.translate(-HIP[0], -HIP[1])
            _free_arm(context, pose, outfit)
            outfit.coat(context, TRUNK)
            head = (NECK[0] + pose.head_x, NECK[1] - 84 + pose.head_y)
            _collar(context, outfit.scarf)
            with joint(context, *head, pose.tilt):
                draw_fox_head(context, pose, outfit)
            outfit.carried(context, pose)
            _megaphone_arm(context, pose, head, outfit)
        if pose.sink:
            _legs(context, pose, outfit)  # whoever sits has them in front


def _tail(context, pose):
    swing = pose.tail
    points = chain(
        (18, 18), 12 + swing * 0.4, [-30 + swing * 0.3, -42 + swing * 0.35, -34 + swing * 0.4], [62, 62, 62, 54]
    )
    widths = [34, 70, 92, 78, 12]
    shape = limb(points, widths)
    paint(context, shape, FUR, FUR_DARK)
    with_clip(context, shape, lambda: paint(context, _tail_tip(points), CREAM, CREAM_DARK, outline=0))


def _tail_tip(points):
    """The cream end of the tail, with a jagged edge towards the fur."""
    (ax, ay), (bx, by) = points[3], points[4]
    angle = math.degrees(math.atan2(by - ay, bx - ax))
    edge = [(-26, -70), (-4, -34), (-24, -12), (2, 10), (-22, 34), (-4, 70), (120, 70), (120, -70)]
    return polygon([turned((ax + x, ay + y), angle, (ax, ay)) for x, y in edge], 7)


def _scarf_ends(context, pose, colours):
    wool, shade, stripes = colours
    for start, angle, length in (((14, -92), 14, 40), ((10, -86), 38, 32)):
        points = chain(
            start, angle + pose.scarf, [pose.scarf * 0.5 - 14, pose.scarf * 0.5 + 16], [length, length, length]
        )
        shape = limb(points, [24, 30, 34, 38])
        paint(context, shape, wool, shade)
        (ax, ay), (bx, by) = points[2], points[3]
        stripe = curve(
            [
                (ax + (bx - ax) * 0.55 - (by - ay), ay + (by - ay) * 0.55 + (bx - ax)),
                (ax + (bx - ax) * 0.55 + (by - ay), ay + (by - ay) * 0.55 - (bx - ax)),
            ]
        )
        with_clip(context, shape, lambda: stroke(context, stripe, stripes, 9))


def _legs(context, pose, outfit):
    hip_x, hip_y = HIP[0], HIP[1] + pose.sink
    for side, foot, lift in ((1, pose.foot_right, pose.lift_right), (-1, pose.foot_left, pose.lift_left)):
        hip = (hip_x + side * 24, hip_y + 6)
        ankle = (foot, -16 - lift)
        leg = limb([hip, elbow(hip, ankle, -6), ankle], [44, 36, 30])
        shoe = limb([(foot + 8, -13 - lift), (foot - 16, -12 - lift)], [28, 25])
        paint_joined(context, [(leg, *outfit.trousers), (shoe, outfit.paws, None)])
        with_clip(context, leg, lambda: fill(context, ellipse(foot, -8 - lift, 30, 24), outfit.paws))


def _collar(context, colours):
    shape = limb([(-50, -142), (-4, -126), (50, -144)], [38, 46, 38])
    paint(context, shape, *colours[:2])


def _free_arm(context, pose, outfit):
    shoulder, hand = (38, -130), (pose.hand_x, pose.hand_y)
    _arm(context, shoulder, elbow(shoulder, hand, -12), hand, outfit)


def _arm(context, shoulder, bend, hand, outfit):
    arm = limb([shoulder, bend, hand], [28, 27, 25])
    paint_joined(context, [(arm, *outfit.sleeves), (circle(*hand, 17), outfit.paws, None)])


def _megaphone_arm(context, pose, head, outfit):
    mouth = turned((head[0] + pose.turn * 108, head[1] + 56 + pose.nod * 24), pose.tilt, head)
    grip = tuple(rest + (raised - rest) * pose.raised for rest, raised in zip((pose.phone_x, pose.phone_y), mouth))
    upright = -1 if math.cos(math.radians(pose.aim)) < 0 else 1  # the handle hangs below, wherever the bell points
    with joint(context, *(grip if outfit.horn else mouth), pose.aim, 1, upright):
        if pose.waves:
            sound_waves(context, 128 if outfit.horn else 40, pose.waves, pose.wave_colour)
        if outfit.horn:
            _megaphone(context, pose.hat, outfit)
    hand = turned((grip[0] + 34, grip[1] + upright * 24), pose.aim, grip) if pose.held else (pose.paw_x, pose.paw_y)
    shoulder = (-36, -126)
    _arm(context, shoulder, elbow(shoulder, hand, pose.elbow), hand, outfit)


def _megaphone(context, hat, outfit):
    """Points along +x from its mouthpiece at the origin."""
    cone = polygon([(6, -12), (40, -15), (96, -46), (96, 46), (40, 15), (6, 12)], [4, 8, 4, 4, 8, 4])
    paint(context, box(-4, -15, 16, 30, 6), *outfit.stripe)
    paint(context, cone, *outfit.horn, shift=(0, -12))
    with_clip(context, cone, lambda: fill(context, box(50, -60, 14, 120, 1), outfit.stripe[0]))
    paint(context, ellipse(98, 0, 17, 50), outfit.horn[0], None)
    if not hat:
        fill(context, ellipse(99, 0, 10, 40), SOCK_DARK)


# Head


def draw_fox_head(context, pose, outfit=Outfit()):
    _ears(context, pose)
    skull, muzzle = _skull(pose.turn), _muzzle(pose)
    quiff = polygon(
        [(-26, -80), (-20, -112), (-4, -98), (8, -122), (20, -98), (34, -106), (34, -80)], [4, 6, 6, 6, 6, 6, 4]
    )
    paint_joined(context, [(quiff, FUR, None), (skull, FUR, FUR_DARK), (muzzle, CREAM, None)])
    with_clip(context, skull, lambda: _face_mask(context, pose))
    fill(context, muzzle, CREAM)
    _mouth(context, pose)
    fill(context, ellipse(*_nose(pose), 17, 13), INK)
    fill(context, ellipse(_nose(pose)[0] - 5, _nose(pose)[1] - 5, 5, 3), CREAM, 0.8)
    _eyes(context, pose)
    outfit.hat(context, pose)
    if pose.sweat:
        drop = polygon([(0, -26), (13, 2), (0, 16), (-13, 2)], [3, 12, 12, 12])
        with joint(context, 96 + pose.sweat * 26, -62 + pose.sweat * pose.sweat * 40, -20):
            paint(context, drop, BLUE_LIGHT, BLUE, shift=(-4, -4))


def _skull(turn):
    right = [(46, -94), (108, -52), (113, 10), (148, 36), (113, 44), (122, 74), (84, 72), (44, 92)]
    radii = [75, 60, 16, 6, 6, 6, 8, 40]
    points = [(x * (1 - 0.1 * turn), y) for x, y in right]
    mirrored = [(-x * (1 + 0.1 * turn), y) for x, y in reversed(right)]
    return polygon(points + mirrored, radii + radii[::-1])


def _face_mask(context, pose):
    """The cream cheeks, shaded on the right."""
    x, y = pose.turn * 40, 46 + pose.nod * 12
    cheeks = joined(
        ellipse(x - 70, y + 10, 72, 38, 20), ellipse(x + 70, y + 10, 72, 38, -20), ellipse(x, y + 26, 60, 44)
    )
    fill(context, cheeks, CREAM)
    with_clip(
        context, cheeks,
        lambda: fill(context, polygon([(10, 96), (70, 66), (160, 20), (160, 110), (10, 120)], 10), CREAM_DARK),
    )


def _nose(pose):
    return pose.turn * 118, 28 + pose.nod * 26


def _muzzle(pose):
    x, y = _nose(pose)
    return limb(
        [(pose.turn * 34, 50 + pose.nod * 10), (pose.turn * 80, 46 + pose.nod * 18), (x * 0.97, y + 8)], [60, 52, 32]
    )


def _mouth(context, pose):
    nose_x, nose_y = _nose(pose)
    x, y = nose_x * 0.8, nose_y + 28
    if pose.mouth > 0.05:
        _open_mouth(context, x, y, pose)
        return
    if pose.raised > 0.5:
        return  # the mouthpiece covers it
    half = 13 - 3 * abs(pose.turn)
    for side in (-1, 1):
        stroke(context, bow(x + side * half, y, half, 11 * pose.mood), INK, 5)


def _open_mouth(context, x, y, pose):
    width, height = 24, 6 + 30 * pose.mouth
    if pose.mood > 0:
        shape = polygon(
            [(x - width, y - 6), (x + width, y - 6), (x + width * 0.6, y + height), (x - width * 0.6, y + height)],
            [6, 6, 20, 20],
        )
    else:
        shape = blob([(x - width, y + height * 0.7), (x, y - 8), (x + width, y + height * 0.7), (x, y + height * 0.6)])
    paint(context, shape, SOCK_DARK, outline=5)
    with_clip(context, shape, lambda: fill(context, ellipse(x, y + height, width * 0.8, height * 0.45), RED))


def _ears(context, pose):
    for side in (1, -1):
        with joint(context, side * 64 - pose.turn * 14, -60, side * (18 + pose.ears)):
            ear = polygon([(-40, 26), (-30, -62), (2 * side, -100), (30, -62), (40, 26)], [8, 30, 9, 30, 8])
            paint(context, ear, FUR, FUR_DARK)
            tip = polygon([(-60, -56), (-14, -64), (0, -54), (16, -64), (60, -56), (40, -130), (-40, -130)], 5)
            with_clip(context, ear, lambda: fill(context, tip, SOCK))
            fill(context, polygon([(-19, 30), (0, -38), (19, 30)], [6, 12, 6]), CREAM)


def _eyes(context, pose):
    for side in (-1, 1):
        x = pose.turn * 30 + side * 46 * (1 + 0.16 * pose.turn * side * -1)
        y = -16 + pose.nod * 16
        EYES[pose.eyes](context, x, y, side)
        if pose.brow:
            stroke(
                context,
                curve([(x - side * 16, y - 28 + pose.brow * 7), (x + side * 12, y - 30 - pose.brow * 5)]),
                INK, 7,
            )


def _happy_eye(context, x, y, side):
    stroke(context, bow(x, y, 16, -15), INK, 8)


def _closed_eye(context, x, y, side):
    stroke(context, bow(x, y, 16, 10), INK, 8)


def _tight_eye(context, x, y, side):
    stroke(context, curve([(x + side * 13, y - 12), (x - side * 12, y), (x + side * 13, y + 12)], 0), INK, 8)


def _wide_eye(context, x, y, side):
    fill(context, ellipse(x, y, 20, 25), INK)
    fill(context, ellipse(x, y, 15, 20), CREAM_LIGHT)
    fill(context, ellipse(x, y + 2, 5, 7), INK)


def _dizzy_eye(context, x, y, side):
    dizzy_eye(context, x, y)


def _open_eye(context, x, y, side):
    sparkling_dot(context, x, y)


EYES = {
    "open": _open_eye, "happy": _happy_eye, "closed": _closed_eye, "tight": _tight_eye, "wide": _wide_eye,
    "dizzy": _dizzy_eye,
}
