"""The fox carries the owl away from the tin army. Neither stops singing."""

from dataclasses import replace
from types import SimpleNamespace

import owl
from figure import Move
from fox import REST
from fox_clothes import OUTFITS
from fox_moves import fox_moves, loosen
from owl import draw_bird
from owl_clothes import OUTFITS as OWL_OUTFITS
from rig import heavy, joint, movement, quick, soft

ARMS = dict(raised=0, held=False, paw_x=100, paw_y=-64, elbow=34, hand_x=170, hand_y=-54)
LOOKS = {"happy": dict(beak=0.9, lids=0.0), "tight": dict(eyes="tight"), "wide": dict(eyes="scared", lids=0.0),
         "dizzy": dict(eyes="scared", lids=0.0), "closed": dict(lids=0.8)}

OWL = replace(OWL_OUTFITS["gf-tankmen"], hat=owl.nothing)


def owl_beside(pose, **changes):
    """She feels what he feels."""
    look = dict(turn=-0.5, tilt=pose.tilt * -0.3, kick_left=pose.scarf * 0.4, kick_right=pose.scarf * 0.6)
    return SimpleNamespace(**{**owl.REST, **look, **LOOKS.get(pose.eyes, {}), **changes})


def in_his_arms(context, pose):
    wings = dict(left_x=-104, left_y=-120, right_x=120, right_y=-96)
    with joint(context, 128, -48 - pose.fall, -pose.lean * 0.4 + pose.tail * 0.1, 0.58, 0.58):
        draw_bird(context, owl_beside(pose, **wings), OWL)


def at_his_side(context, pose):
    """Once he has sat down, she keeps a wing on his shoulder."""
    comfort = dict(right_x=110, right_y=-60, left_x=-180 if pose.sink else -120, left_y=-130,
                   nod=0.3 if pose.sink else 0)
    with joint(context, 172, -6 - pose.sink, -pose.lean, 0.62, 0.62):
        draw_bird(context, owl_beside(pose, **comfort), OWL)


CARRYING = replace(OUTFITS["bf-tin"], horn=None, carried=in_his_arms)
BESIDE = replace(OUTFITS["bf-tin"], carried=at_his_side)


def _catch():
    """She has jumped from the drum."""
    poses = movement(
        {**REST, "fall": 0}, 16,
        [
            (0, dict(eyes="wide", fall=420, nod=-0.6, tilt=10), heavy),
            (4, dict(eyes="wide", fall=0, squash=0.05), quick),
            (6, dict(eyes="tight", squash=0.24, head_y=10, foot_left=-50, foot_right=50), quick),
            (10, dict(eyes="happy", squash=-0.04), soft),
            (15, {}, soft),
        ],
    )
    return loosen(poses)


def rescue_moves():
    moves = [*fox_moves(), Move("bfCatch", "BF catches GF", _catch(), drawn=(0, 1, 2, 3, 4, 6, 8, 10, 13))]
    for move in moves:
        for pose in move.poses:
            if pose.raised > 0.5:
                pose.mouth, pose.mood = 0.9, 1
            pose.fall = getattr(pose, "fall", 0)
            pose.lean *= 0.6
            if pose.turn > 0:  # past her head
                pose.turn, pose.head_x = 0.45, -26
            vars(pose).update(ARMS)
    return moves
