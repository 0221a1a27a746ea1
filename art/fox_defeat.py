"""The fox runs out of breath: he drops his megaphone, sits down and needs a word of courage."""

from figure import Move
from fox import REST as STANDING
from fox_moves import loosen
from palette import AMBER
from rig import heavy, movement, quick, soft, swing

REST = {**STANDING, "shadow": False}  # all is dark around him
GASP = dict(eyes="wide", mood=-1, mouth=1, turn=-0.3)
FLUNG = dict(GASP, held=False, paw_x=-104, paw_y=-164, elbow=10, hand_x=104, hand_y=-164)
SLUMPED = dict(
    sink=44, held=False, hat=True, phone_x=20, phone_y=-400, aim=84, paw_x=-40, paw_y=-50, hand_x=50, hand_y=-56,
    elbow=-14, foot_left=-64, foot_right=60, ears=50, eyes="closed", mood=-1, head_y=10, tail=-25, scarf=30, turn=-0.5,
)


def defeat_moves():
    return [
        Move("firstDeath", "BF dies", _collapse(), drawn=(*range(28), *range(28, 38, 2))),
        Move("deathLoop", "BF Dead Loop", _sighs(), loop=True, drawn=(*range(0, 30, 2),)),
        Move("deathConfirm", "BF Dead confirm", _courage(), drawn=(*range(18), *range(18, 26, 2))),
    ]


def _collapse():
    """The megaphone flies off, he sits down hard, and it comes back as a hat."""
    poses = movement(
        REST, 38,
        [
            (0, dict(GASP, squash=0.1, phone_y=-120), quick),
            (3, dict(GASP, squash=-0.1, hop=26, phone_x=-60, phone_y=-190, aim=200, hand_x=90, hand_y=-180), quick),
            (4, dict(FLUNG, hop=30, squash=-0.08, phone_x=-60, phone_y=-250, aim=230), quick),
            (10, dict(FLUNG, squash=0.02, tilt=-6, phone_x=-20, phone_y=-450, aim=500), heavy),
            (14, dict(FLUNG, eyes="dizzy", mouth=0.4, tilt=9, head_x=8, phone_x=0, phone_y=-505, aim=620), soft),
            (
                18,
                dict(FLUNG, eyes="dizzy", mouth=0.4, tilt=-9, head_x=-8, sink=6, phone_x=10, phone_y=-515, aim=720),
                soft,
            ),
            (
                22,
                {**SLUMPED, "eyes": "dizzy", "hat": False, "squash": 0.14, "phone_x": 16, "phone_y": -490, "aim": 790},
                heavy,
            ),
            (
                25,
                {**SLUMPED, "eyes": "dizzy", "hat": False, "squash": -0.03, "phone_x": 18, "phone_y": -452, "aim": 804},
                soft,
            ),
            (27, {**SLUMPED, "eyes": "tight", "squash": 0.13, "head_y": 24, "phone_y": -386, "aim": 804}, heavy),
            (31, {**SLUMPED, "squash": -0.02, "aim": 804}, soft),
            (37, {**SLUMPED, "aim": 804}, soft),
        ],
    )
    return loosen(poses)


def _sighs():
    poses = movement(
        REST, 30,
        [
            (0, SLUMPED, soft),
            (13, {**SLUMPED, "squash": -0.035, "head_y": 4, "phone_y": -407, "ears": 44}, soft),
            (22, {**SLUMPED, "squash": 0.035, "head_y": 15, "phone_y": -394, "tilt": 2, "ears": 56}, soft),
            (30, SLUMPED, soft),
        ],
    )
    swing(poses, "scarf", lambda pose: pose.squash * 200, 0.8, loop=True)
    return poses


def _courage():
    """Hat off, up, and one call that the whole harbour hears."""
    call = dict(
        raised=1, elbow=14, eyes="happy", turn=-0.9, aim=190, x=-10, lean=-8, wave_colour=AMBER, hand_x=84, hand_y=-150
    )
    poses = movement(
        REST, 26,
        [
            (0, {**SLUMPED, "eyes": "open", "ears": 0}, quick),
            (3, {**SLUMPED, "eyes": "open", "ears": 0, "squash": 0.16, "mood": 1, "phone_y": -372}, quick),
            (
                7,
                dict(
                    hop=64, squash=-0.1, eyes="happy", mouth=1, phone_x=-90, phone_y=-240, aim=240, hand_x=90,
                    hand_y=-200,
                ),
                quick,
            ),
            (11, dict(squash=0.15, eyes="open", phone_y=-120, brow=1, aim=190), heavy),
            (13, {**call, "lean": -16, "x": -18}, quick),
            (17, {**call, "lean": -7}, soft),
            (20, {**call, "lean": -9}, soft),
            (25, call, soft),
        ],
    )
    for number in range(13, 26):
        poses[number].waves = 0.05 + (number - 13) % 6 * 0.18
    return loosen(poses)
