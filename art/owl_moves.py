"""How the owl moves: she keeps the beat, so she never quite stops."""

from types import SimpleNamespace

from figure import Move
from owl import REST
from palette import BLUE, GREEN, PURPLE, RED
from rig import heavy, movement, past, quick, soft, swing
from sound import add_waves

LEANING = dict(
    sway=-13, lean=-7, head_x=-7, tilt=-9, turn=-0.35, left_x=-140, left_y=-84, right_x=150, right_y=-150, needle=-0.5
)

SING = {
    "LEFT": dict(
        sway=-16, lean=-9, tilt=-6, turn=-1.0, left_x=-186, left_y=-84, needle=-0.8, wave_angle=180, wave_colour=PURPLE
    ),
    "DOWN": dict(
        squash=0.1, nod=1.0, head_y=22, left_x=-160, left_y=-20, right_x=160, right_y=-20, wave_angle=90,
        wave_colour=BLUE,
    ),
    "UP": dict(
        squash=-0.06, nod=-1.0, head_y=-14, hop=6, left_x=-146, left_y=-262, right_x=146, right_y=-262, wave_angle=-90,
        wave_colour=GREEN,
    ),
    "RIGHT": dict(
        sway=16, lean=9, tilt=6, turn=1.0, right_x=186, right_y=-84, needle=0.8, wave_angle=0, wave_colour=RED
    ),
}

DANCE_DRAWN = 0, 1, 2, 4, 5, 6, 7, 8, 11
SING_DRAWN = 0, 1, 4


def mirrored(pose):
    """The same pose to the other side."""
    swap = {
        "left_x": "right_x", "right_x": "left_x", "left_y": "right_y", "right_y": "left_y", "kick_left": "kick_right",
        "kick_right": "kick_left",
    }
    signed = {"sway", "lean", "head_x", "tilt", "turn", "needle", "left_x", "right_x", "kick_left", "kick_right"}
    return {swap.get(name, name): -value if name in signed else value for name, value in pose.items()}


def owl_moves():
    return [
        Move("danceLeft", "GF Dancing Beat Left", dance(mirrored(LEANING), LEANING), drawn=DANCE_DRAWN),
        Move("danceRight", "GF Dancing Beat Right", dance(LEANING, mirrored(LEANING)), drawn=DANCE_DRAWN),
        *(Move("sing" + side, "GF " + side + " NOTE", _sing(pose), drawn=SING_DRAWN) for side, pose in SING.items()),
        Move("cheer", "GF Cheer", _cheer(), drawn=(0, 3, 4, 5, 7, 8, 9, 11, 13)),
        Move("sad", "gf sad", _sad(), drawn=(0, 1, 4, 7)),
        Move("scared", "GF FEAR", _scared(), loop=True),
        *(Move("sing" + side + "miss", "gf sad") for side in SING),
    ]


def windy_moves():
    """For a place where trams thunder by."""
    gust = dict(
        wind=1.0, eyes="tight", lean=-10, sway=-8, head_x=-10, tilt=-10, tufts=-46, squash=0.05, turn=-0.3, left_x=-150,
        left_y=-50, right_x=64, right_y=-286,
    )
    blown = movement(REST, 6, [(0, gust, soft), (5, gust, soft)])
    for number, pose in enumerate(blown):
        pose.wind, pose.tufts = (1.0, 1.14, 0.92)[number // 2], (-46, -34, -52)[number // 2]
        pose.tilt += (0, 2, -1)[number // 2]
    settling = movement(
        REST, 12,
        [
            (0, {**gust, "eyes": "open", "lids": 0.1}, soft),
            (4, dict(wind=-0.3, tufts=30, lids=0.0, lean=4, nod=0.2), quick),
            (8, dict(wind=0.1, tufts=-10, lids=0.4), soft),
            (11, {}, soft),
        ],
    )
    return [
        Move("hairBlow", "GF Dancing Beat Hair blowing", blown, loop=True, drawn=(0, 2, 4)),
        Move("hairFall", "GF Dancing Beat Hair Landing", settling, drawn=(0, 2, 4, 6, 9)),
    ]


def _loosen(poses, before):
    def upwards(pose):
        return pose.hop - pose.head_y - pose.squash * 200

    def sideways(pose):
        return pose.sway * 2 + pose.lean * 3

    before = SimpleNamespace(**{**REST, **before})
    swing(poses, "tufts", upwards, 0.6, 0.3, 0.25, before)
    for foot in ("kick_left", "kick_right"):
        swing(poses, foot, sideways, 0.3, 0.2, 0.2, before)
    return poses


def dance(start, end):
    """One beat: the speakers kick, she dips and comes up on the other side."""
    poses = movement(
        REST, 15,
        [
            (0, past(REST, start, 0.72), soft),
            (3, {**past(REST, end, 0.2), "squash": 0.08, "head_y": 13, "nod": 0.35, "lids": 0.5}, quick),
            (8, {**past(REST, end, 1.12), "squash": -0.025, "head_y": -4}, soft),
            (14, end, soft),
        ],
    )
    for number, thump in enumerate((0.55, 1, 0.8, 0.55, 0.35, 0.2, 0.1)):
        poses[number].thump = thump
    return _loosen(poses, start)


def _sing(side):
    full = dict(beak=1.0, lids=0.0, thump=0.5, turn=side.get("turn", 0))
    poses = movement(
        REST, 10,
        [
            (0, {**past(REST, side, 0.85), **full}, quick),
            (1, {**past(REST, side, 1.1), **full, "thump": 1}, quick),
            (4, {**past(REST, side, 0.95), **full, "beak": 0.8}, soft),
            (7, {**side, **full, "thump": 0.1}, soft),
            (9, {**side, **full, "beak": 0.85, "thump": 0}, soft),
        ],
    )
    add_waves(poses)
    return _loosen(poses, {})


def _cheer():
    joy = dict(eyes="happy", beak=1.0, left_x=-168, left_y=-250, right_x=168, right_y=-250)
    poses = movement(
        REST, 15,
        [
            (0, dict(squash=0.12, head_y=12, eyes="happy"), quick),
            (2, dict(squash=0.16, head_y=16, eyes="happy"), quick),
            (6, dict(joy, hop=46, squash=-0.06, tilt=-6), quick),
            (9, dict(joy, squash=0.1, head_y=8), heavy),
            (11, dict(joy, squash=-0.02, tilt=5), soft),
            (14, joy, soft),
        ],
    )
    poses[9].thump, poses[10].thump, poses[11].thump = 1, 0.6, 0.3
    return _loosen(poses, {})


def _sad():
    """Her head sinks between her shoulders."""
    sorrow = dict(
        nod=0.9, head_y=20, squash=0.07, tilt=7, left_x=-112, left_y=-52, right_x=112, right_y=-52, lids=0.52, tufts=34
    )
    return _loosen(
        movement(
            REST, 11,
            [
                (0, {**past(REST, sorrow, 0.4), "eyes": "tight"}, quick),
                (3, {**past(REST, sorrow, 1.2), "eyes": "tight"}, quick),
                (7, {**past(REST, sorrow, 0.95), "eyes": "open"}, soft),
                (10, {**sorrow, "eyes": "open"}, soft),
            ],
        ),
        {},
    )


def _scared():
    fear = dict(
        eyes="scared", lids=0, tufts=-16, squash=0.07, head_y=12, left_x=-52, left_y=-104, right_x=52, right_y=-104
    )
    poses = movement(REST, 4, [(0, fear, soft), (3, fear, soft)])
    for number, pose in enumerate(poses):
        pose.sway, pose.tilt = (-4, 4)[number % 2], (-2, 1)[number % 2]
    return poses
