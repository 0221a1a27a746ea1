"""How the heron moves: unhurried while he waits, an opera singer when it is his turn."""

from types import SimpleNamespace

from figure import Move
from heron import REST
from palette import BLUE, GREEN, PURPLE, RED
from rig import heavy, movement, past, quick, soft, swing
from sound import add_waves

SING = {
    "LEFT": dict(
        x=-26, lean=-13, neck_1=-72, neck_2=-112, neck_3=-150, neck_4=-182, beak=180, wing_x=-128, wing_y=-430,
        wing_bend=-22, lamp_x=-112, lamp_y=-300, foot_left=-74, wave_colour=PURPLE,
    ),
    "DOWN": dict(
        sink=84, lean=16, neck_1=-46, neck_2=0, neck_3=46, neck_4=78, reach=0.86, beak=74, wing_x=-96, wing_y=-556,
        wing_bend=-22, foot_left=-60, foot_right=52, wave_colour=BLUE,
    ),
    "UP": dict(
        sink=56, lean=-5, neck_1=-74, neck_2=-86, neck_3=-94, neck_4=-90, reach=0.62, beak=-76, wing_x=146, wing_y=-560,
        lamp_x=-160, lamp_y=-520, wave_colour=GREEN,
    ),
    "RIGHT": dict(
        x=8, sink=58, lean=12, neck_1=-52, neck_2=-34, neck_3=-12, neck_4=-4, reach=0.72, beak=2, wing_x=168,
        wing_y=-350, foot_right=96, wave_colour=RED,
    ),
}

SING_DRAWN = 0, 1, 4, 6


def heron_moves():
    return [
        Move("idle", "Dad idle dance", _idle(), drawn=(0, 1, 2, 4, 6, 8, 10, 12, 14)),
        *(Move("sing" + side, "Dad Sing Note " + side, _sing(pose), drawn=SING_DRAWN) for side, pose in SING.items()),
        Move("hey", "Dad Hey", _hey(), drawn=(0, 3, 4, 5, 7, 8, 9, 11, 13)),
    ]


def _loosen(poses, loop=False):
    """Crest, tail and lantern trail behind the head and the body."""

    def sideways(pose):
        return pose.x + pose.lean * 3

    def upwards(pose):
        return pose.hop - pose.sink - pose.squash * 300

    def head(pose):
        return (pose.neck_2 + pose.neck_3 + pose.neck_4) * 0.35

    before = SimpleNamespace(**REST)
    for part, driver, amount, stiffness in (
        ("crest", head, 0.5, 0.25),
        ("crest", upwards, 0.5, 0.25),
        ("tail", upwards, 0.4, 0.3),
        ("lamp_swing", sideways, 0.7, 0.14),
        ("lamp_swing", upwards, 0.25, 0.14),
    ):
        swing(poses, part, driver, amount, stiffness, 0.2, before, loop)
    return poses


def _idle():
    """He nods to the beat and lets his lantern swing."""
    poses = movement(
        REST, 18,
        [
            (0, {}, soft),
            (
                4,
                dict(
                    sink=74, neck_1=-24, neck_2=-84, neck_3=-134, neck_4=-70, reach=0.93, beak=19, wing_x=82,
                    wing_y=-312, lamp_x=-142, lamp_y=-376, lamp_swing=38, lean=5, crest=-8,
                ),
                quick,
            ),
            (
                10,
                dict(
                    sink=30, neck_1=-36, neck_2=-94, neck_3=-116, neck_4=-86, reach=1.04, beak=-2, wing_x=104,
                    wing_y=-346, lamp_x=-126, lamp_y=-408, lamp_swing=-34, lift_right=18, lean=-3, glow=0.9,
                ),
                soft,
            ),
            (14, dict(sink=48, lamp_swing=12), soft),
            (17, {}, soft),
        ],
    )
    for number in (9, 10, 11):
        poses[number].lid = 0.92
    return _loosen(poses, loop=True)


def _sing(side):
    full = {"open": 1.0, "lid": 0.2, "fan": 1.0, "glow": 1.0, "beak": side["beak"]}
    poses = movement(
        REST, 12,
        [
            (0, {**past(REST, side, 0.85), **full}, quick),
            (2, {**past(REST, side, 1.1), **full}, quick),
            (5, {**past(REST, side, 0.95), **full, "open": 0.85}, soft),
            (8, {**side, **full}, soft),
            (11, {**past(REST, side, 0.98), **full, "open": 0.8, "lid": 0.35}, soft),
        ],
    )
    add_waves(poses)
    return _loosen(poses)


def _hey():
    """Lifts his lantern as if he had won already."""
    salute = dict(
        lamp_x=-186, lamp_y=-590, lamp_bend=-30, glow=1.0, neck_1=-50, neck_2=-90, neck_3=-112, neck_4=-84, beak=-16,
        lid=0.1, open=0.9, fan=1.0, wing_x=106, wing_y=-384, wing_bend=34,
    )
    poses = movement(
        REST, 16,
        [
            (0, dict(sink=74, lamp_y=-350), quick),
            (2, dict(sink=84, lamp_y=-340), quick),
            (6, dict(salute, sink=26, hop=14), quick),
            (9, dict(salute, sink=60), heavy),
            (12, dict(salute, sink=42), soft),
            (15, dict(salute, open=0.4), soft),
        ],
    )
    return _loosen(poses)
