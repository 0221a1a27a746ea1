"""How opponents move: the same score for everybody, each with accents of his own."""

from types import SimpleNamespace

from figure import Move
from palette import BLUE, GREEN, PURPLE, RED
from rig import heavy, movement, past, quick, soft, swing
from singer import REST
from sound import add_waves

SING = {
    "LEFT": dict(
        x=-26, lean=-11, turn=-0.95, tilt=-5, near=146, near_reach=0.75, near_bend=0.3, far=190, far_reach=1.0,
        foot_left=-30, wave_angle=180, wave_colour=PURPLE,
    ),
    "DOWN": dict(
        squash=0.14, nod=1.0, head_y=6, tilt=4, near=56, near_reach=0.95, near_bend=-0.15, far=128, far_reach=0.95,
        far_bend=0.2, foot_left=-22, foot_right=22, wave_angle=78, wave_colour=BLUE,
    ),
    "UP": dict(
        squash=-0.07, nod=-1.0, head_y=-14, tilt=-10, near=-58, near_reach=1.0, near_bend=-0.15, far=-122,
        far_reach=1.0, far_bend=0.15, wave_angle=-82, wave_colour=GREEN,
    ),
    "RIGHT": dict(
        x=26, lean=12, turn=1.0, tilt=5, near=6, near_reach=1.0, near_bend=-0.06, far=150, far_reach=0.8,
        foot_right=34, wave_angle=0, wave_colour=RED,
    ),
}
DIP = dict(squash=0.075, head_y=12, tilt=4, near=78, far=106, lids=0.45, nod=0.25)
RISE = dict(squash=-0.035, head_y=-8, tilt=-4, near=52, far=130, lift_right=10, near_reach=0.92, far_reach=0.92)
CHEER = dict(near=-62, near_reach=1.0, far=-118, far_reach=1.0, eyes="happy", mouth=1.0, tilt=-5)

IDLE_DRAWN = 0, 1, 2, 4, 6, 8, 10, 12, 14
SING_DRAWN = 0, 1, 4, 6
HEY_DRAWN = 0, 3, 4, 5, 7, 8, 9, 11, 13


def singer_moves(singer, ending=""):
    """Idle, the four notes and a cheer. `ending` sets apart who shares a sheet with somebody else."""
    rest = {**REST, **singer.poses.get("rest", {})}

    def pose(name, usual):
        return {**usual, **singer.poses.get(name, {})}

    return [
        Move("idle", "idle" + ending, _idle(rest, pose("dip", DIP), pose("rise", RISE)), drawn=IDLE_DRAWN),
        *(
            Move("sing" + side, f"sing {side}{ending}", _sing(rest, pose(side, usual)), drawn=SING_DRAWN)
            for side, usual in SING.items()
        ),
        Move("hey", "hey" + ending, _hey(rest, pose("cheer", CHEER)), drawn=HEY_DRAWN),
    ]


def loosen(poses, rest, loop=False):
    """Ears, tail and what hangs in a hand trail behind the body."""

    def sideways(pose):
        return pose.x * 1.4 + pose.lean * 3 + pose.head_x

    def upwards(pose):
        return pose.hop - pose.squash * 260 - pose.head_y

    before = SimpleNamespace(**rest)
    for part, driver, amount, stiffness in (
        ("ears", upwards, 0.5, 0.3),
        ("ears", sideways, 0.2, 0.3),
        ("tail", upwards, 0.45, 0.2),
        ("tail", sideways, 0.4, 0.18),
        ("prop", sideways, 0.5, 0.14),
        ("prop", upwards, 0.2, 0.14),
    ):
        swing(poses, part, driver, amount, stiffness, 0.24, before, loop)
    return poses


def _tick(poses):
    for number, beat in enumerate((1, 0.85, 0.65, 0.5, 0.35, 0.25, 0.15, 0.08)):
        poses[number].beat = beat


def _idle(rest, dip, rise):
    poses = movement(
        rest, 18, [(0, {}, soft), (3, dip, quick), (9, rise, soft), (15, dict(squash=0.01, head_y=2), soft),
                   (17, {}, soft)]
    )
    _tick(poses)
    return loosen(poses, rest, loop=True)


def _sing(rest, side):
    """The first frame is nearly there, the second beyond it; then the note is held."""
    full = {"mouth": 1.0, "lids": 0.12, "turn": side.get("turn", 0.45), **{k: side[k] for k in ("eyes",) if k in side}}
    poses = movement(
        rest, 12,
        [
            (0, {**past(rest, side, 0.85), **full}, quick),
            (2, {**past(rest, side, 1.12), **full}, quick),
            (5, {**past(rest, side, 0.94), **full, "mouth": 0.8}, soft),
            (8, {**side, **full}, soft),
            (11, {**past(rest, side, 0.98), **full, "mouth": 0.75}, soft),
        ],
    )
    add_waves(poses)
    _tick(poses)
    return loosen(poses, rest)


def _hey(rest, cheer):
    crouch = dict(squash=0.15, head_y=14, eyes="happy")
    poses = movement(
        rest, 16,
        [
            (0, crouch, quick),
            (2, {**crouch, "squash": 0.18}, quick),
            (6, {**cheer, "hop": 44, "squash": -0.07}, quick),
            (9, {**cheer, "squash": 0.12, "head_y": 8}, heavy),
            (12, {**cheer, "squash": -0.02}, soft),
            (15, cheer, soft),
        ],
    )
    _tick(poses)
    return loosen(poses, rest)
