"""How the fox moves."""

from types import SimpleNamespace

from figure import Move
from fox import REST
from palette import BLUE, GREEN, PURPLE, RED
from rig import heavy, movement, past, quick, soft, swing
from sound import add_waves

SING = {
    "LEFT": dict(
        x=-22, lean=-14, turn=-0.9, tilt=-2, aim=184, foot_left=-66, hand_x=80, hand_y=-140, wave_colour=PURPLE
    ),
    "DOWN": dict(
        squash=0.2, lean=-10, turn=-0.8, nod=0.9, tilt=-14, aim=112, foot_left=-50, foot_right=50, hand_x=86,
        hand_y=-110, wave_colour=BLUE,
    ),
    "UP": dict(
        squash=-0.09, lean=6, turn=-0.95, nod=-0.6, tilt=38, aim=248, hop=8, hand_x=76, hand_y=-60, wave_colour=GREEN
    ),
    "RIGHT": dict(x=22, lean=14, turn=0.95, aim=-4, foot_right=66, hand_x=70, wave_colour=RED),
}

SING_DRAWN = 0, 1, 3, 6
MISS_DRAWN = 0, 2, 5, 8
FLINCH = 8, -8, 6, -5, 3, -2
STAGGER = 0, 7, -7, 6, -6, 4, -3


def fox_moves():
    return [
        Move("idle", "BF idle dance", _idle(), drawn=(0, 1, 2, 4, 6, 8, 10, 12, 14)),
        *(Move("sing" + side, "BF NOTE " + side + "0", _sing(pose), drawn=SING_DRAWN) for side, pose in SING.items()),
        *(
            Move("sing" + side + "miss", "BF NOTE " + side + " MISS", _miss(pose), drawn=MISS_DRAWN, shake=FLINCH)
            for side, pose in SING.items()
        ),
        Move("hey", "BF HEY!!", _hey(), drawn=(0, 3, 4, 5, 7, 8, 9, 10, 12)),
        Move("hurt", "BF hit", _hurt(), drawn=(0, 2, 4, 6, 8, 10), shake=STAGGER),
        Move("scared", "BF idle shaking", _scared(), loop=True),
    ]


def loosen(poses, strength=1.0, loop=False, before=SimpleNamespace(**REST)):
    """Ears, tail and scarf trail behind the head and the body."""

    def sideways(pose):
        return pose.x + pose.lean * 2.4 + pose.head_x

    def upwards(pose):
        return pose.hop - pose.squash * 220 - pose.head_y

    for part, driver, amount, stiffness in (
        ("tail", upwards, 0.5, 0.16),
        ("tail", sideways, 0.35, 0.16),
        ("scarf", upwards, 0.9, 0.24),
        ("scarf", sideways, 0.6, 0.24),
        ("ears", upwards, 0.5, 0.4),
    ):
        swing(poses, part, driver, amount * strength, stiffness, 0.26, before, loop)
    return poses


def _idle():
    poses = movement(
        REST, 18,
        [
            (0, {}, soft),
            (3, dict(squash=0.085, head_y=7, tilt=-3, phone_y=-84, aim=140, hand_y=-78, elbow=-22), quick),
            (
                9,
                dict(squash=-0.04, head_y=-5, tilt=4, phone_y=-112, phone_x=-76, aim=164, hand_y=-98, lift_left=9),
                soft,
            ),
            (15, dict(squash=0.012, head_y=1), soft),
            (17, {}, soft),
        ],
    )
    poses[7].eyes = poses[8].eyes = "closed"
    return loosen(poses, loop=True)


def _sing(side):
    """The very first frame is nearly there: a pressed key must be answered at once."""
    pose = dict(side, raised=1, eyes="happy", elbow=14)
    full = dict(raised=1, elbow=14, eyes="happy")
    poses = movement(
        REST, 11,
        [
            (0, {**past(REST, pose, 0.82), **full, "aim": pose["aim"], "turn": pose["turn"]}, quick),
            (1, {**past(REST, pose, 1.13), **full, "turn": pose["turn"]}, quick),
            (4, {**past(REST, pose, 0.93), **full}, soft),
            (7, {**pose, **full}, soft),
            (10, {**past(REST, pose, 0.98), **full}, soft),
        ],
    )
    add_waves(poses)
    return loosen(poses, 0.8)


def _miss(side):
    """The pose breaks off half way: the megaphone squeals and he flinches."""
    wince = dict(eyes="tight", mood=-1, ears=46, raised=0.25, elbow=-14, mouth=0.75)
    poses = movement(
        REST, 12,
        [
            (0, {**past(REST, side, 0.7), **wince, "mouth": 0.3}, quick),
            (2, {**past(REST, side, 0.85), **wince, "head_y": 9, "tilt": side.get("tilt", 0) * 0.6 + 8}, quick),
            (6, {**past(REST, side, 0.55), **wince, "head_y": 5}, soft),
            (11, {**past(REST, side, 0.4), **wince, "mouth": 0.4, "head_y": 5}, soft),
        ],
    )
    for number, pose in enumerate(poses):
        pose.sweat = min(0.1 + number * 0.11, 1) if number < 9 else 0
        pose.pale = True
    return loosen(poses, 0.6)


def _hey():
    cheer = dict(
        raised=0, phone_x=-166, phone_y=-222, aim=248, elbow=-26, hand_x=92, hand_y=-206, mouth=1, eyes="happy",
        turn=-0.4, tilt=6,
    )
    poses = movement(
        REST, 15,
        [
            (0, dict(squash=0.16, head_y=8, eyes="happy", phone_y=-86), quick),
            (2, dict(squash=0.2, head_y=10, eyes="happy", phone_y=-80, hand_y=-70), quick),
            (6, dict(cheer, hop=58, squash=-0.08, lift_left=16, lift_right=6), quick),
            (10, dict(cheer, squash=0.13, head_y=4), heavy),
            (12, dict(cheer, squash=-0.03), soft),
            (14, cheer, soft),
        ],
    )
    return loosen(poses)


def _hurt():
    poses = movement(
        REST, 14,
        [
            (
                0,
                dict(
                    x=14, lean=12, hop=12, eyes="wide", mouth=0.8, mood=-1, tilt=12, hand_x=96, hand_y=-170,
                    phone_x=-110, phone_y=-150, aim=205,
                ),
                quick,
            ),
            (
                3,
                dict(
                    x=34, lean=20, hop=22, eyes="tight", mouth=1, mood=-1, tilt=18, hand_x=104, hand_y=-190,
                    phone_x=-118, phone_y=-170, aim=215, lift_left=20, ears=30,
                ),
                quick,
            ),
            (7, dict(x=26, lean=8, squash=0.13, eyes="tight", mouth=0.6, mood=-1, ears=40), heavy),
            (13, dict(x=6, eyes="dizzy", mood=-1, mouth=0.2, ears=36, tilt=-4), soft),
        ],
    )
    for number, pose in enumerate(poses):
        pose.pale = number < 7
    return loosen(poses)


def _scared():
    fear = dict(
        eyes="wide", mood=-1, mouth=0.25, ears=52, squash=0.1, head_y=8, hand_x=34, hand_y=-132, phone_x=-46,
        phone_y=-120, aim=120, elbow=-20, foot_left=-22, foot_right=22,
    )
    poses = movement(REST, 6, [(0, fear, soft), (5, fear, soft)])
    for number, pose in enumerate(poses):
        pose.x, pose.tail, pose.tilt = (-3, 3, -2, 4, -4, 2)[number], (-26, -20)[number % 2], (-1, 1)[number % 2]
    return poses
