"""A body for whoever sings against the fox: trunk, head and props are a record. Faces right, feet at (0, 0)."""

import math
from dataclasses import dataclass, field
from typing import Callable

from kit import circle, drop_shadow, limb, paint_joined
from palette import CREAM
from rig import chain, elbow, joint, turned
from sound import sound_waves

REST = dict(
    x=0, hop=0, squash=0, lean=0,  # whole body
    head_x=0, head_y=0, tilt=0, turn=0.45, nod=0,  # turn -1 looks left, 1 right; nod 1 looks down
    eyes="open", lids=0.3, brow=0, mouth=0.0,
    near=68, near_reach=0.85, near_bend=0.2,  # arms: direction (0 right, 90 down), share of their length, elbow
    far=116, far_reach=0.85, far_bend=-0.2,
    foot_left=0, foot_right=0, lift_left=0, lift_right=0,  # steps away from where they stand
    ears=0, tail=0, prop=0,  # loose parts, degrees
    beat=0.0,  # 1 on the beat, then fading: for whatever ticks, glows or turns
    waves=0.0, wave_angle=0, wave_colour=CREAM,
)


def nothing(context, pose):
    pass


def paw(hand, direction, colours):
    return [(circle(*turned((hand[0] + 14, hand[1]), direction, hand), 23), *colours)]


def feathers(hand, direction, colours):
    """Three fingers of a wing."""
    return [
        (limb(chain(hand, direction + spread, [spread * 0.4], [26, 24]), [30, 30, 17]), *colours)
        for spread in (22, -22, 0)
    ]


def flipper(hand, direction, colours):
    return [(limb(chain(hand, direction, [14], [24, 30]), [50, 56, 26]), *colours)]


@dataclass(frozen=True)
class Arm:
    shoulder: tuple
    length: float
    sleeve: tuple  # colour, shade
    skin: tuple
    widths: tuple = (46, 42, 34)
    hand: Callable = paw  # gives its parts: (hand, direction, colours)
    held: Callable = nothing  # in the hand, which is at (0, 0): (context, pose)


@dataclass(frozen=True)
class Singer:
    """Functions draw (context, pose). Trunk, back and front stand on the ground line, the head is round (0, 0)."""

    trunk: Callable
    head: Callable
    neck: tuple  # the middle of the head
    near: Arm
    far: Arm
    beside: Callable = nothing  # what stands there and does not move with the singer
    legs: Callable = nothing  # do not lean with the body
    back: Callable = nothing
    front: Callable = nothing
    hip: float = -120  # height at which the body leans
    width: float = 280  # of the shadow
    voice: float = 130  # how far from the middle of the head the sound begins
    poses: dict = field(default_factory=dict)  # what this one does otherwise: movement -> changes to its pose


def draw_singer(context, pose, singer):
    drop_shadow(context, pose.x, 2, singer.width - pose.hop * 0.6)
    singer.beside(context, pose)
    with joint(context, pose.x, -pose.hop, 0, 1 + pose.squash * 0.7, 1 - pose.squash):
        singer.legs(context, pose)
        with joint(context, 0, singer.hip, pose.lean):
            context.translate(0, -singer.hip)
            singer.back(context, pose)
            _arm(context, singer.far, pose, pose.far, pose.far_reach, pose.far_bend)
            singer.trunk(context, pose)
            with joint(context, singer.neck[0] + pose.head_x, singer.neck[1] + pose.head_y, pose.tilt):
                singer.head(context, pose)
                if pose.waves:
                    context.rotate(math.radians(pose.wave_angle - pose.tilt - pose.lean))
                    sound_waves(context, singer.voice, pose.waves, pose.wave_colour, 1.25)
            _arm(context, singer.near, pose, pose.near, pose.near_reach, pose.near_bend)
            singer.front(context, pose)


def hand_of(arm, angle, reach):
    """Where the hand is when the arm points to `angle`, stretched to a share of its length."""
    return turned((arm.shoulder[0] + arm.length * reach, arm.shoulder[1]), angle, arm.shoulder)


def _arm(context, arm, pose, angle, reach, bend):
    hand = hand_of(arm, angle, reach)
    middle = elbow(arm.shoulder, hand, bend * arm.length)
    fingers = math.degrees(math.atan2(hand[1] - middle[1], hand[0] - middle[0]))
    with joint(context, *hand):
        arm.held(context, pose)
    sleeve = limb([arm.shoulder, middle, hand], arm.widths)
    paint_joined(context, [*arm.hand(hand, fingers, arm.skin), (sleeve, *arm.sleeve)])
