#!/usr/bin/python3
"""Draws the scenes before the songs of the tin admiral: how he talks, and how the owl gets away."""

import sys
from functools import lru_cache
from types import SimpleNamespace

from cast import admiral
from figure import Stand, draw_frames, Move
from images import lit
from music.spoken import mouth_at
from palette import KITCHEN_LIGHT
from rig import past
from sheets import write_sheet
from singer import REST, draw_singer

FRAMES = 24  # a second
STAND = Stand(900, 760, (420, 720), 0.9)  # as large as he sings
FEET = 240, 835  # in the world: where the stage lets him sing
STATE = {**REST, **admiral.SINGER.poses["rest"]}

POSES = {
    "stand": {},
    "point": dict(near=2, near_reach=1.0, lean=7, turn=0.8, lids=0.2),
    "threaten": dict(near=-62, near_reach=1.0, lean=-5, turn=0.7, tilt=-4, lids=0.05),
    "scorn": dict(turn=-0.6, tilt=-6, lids=0.62, near=66, near_reach=0.7, far=60, far_reach=0.75),
    "stamp": dict(squash=0.1, near=58, far=124, nod=0.5, lids=0.1, foot_right=18),
    "despair": dict(near=-74, far=-106, near_reach=0.95, far_reach=0.95, nod=-0.8, tilt=-8, lids=0.0),
    "whisper": dict(lean=14, head_x=16, turn=0.9, lids=0.45, near=96, near_reach=0.6, far=80, far_reach=0.6),
    "left step": dict(lift_left=40, near=20, far=150, tilt=-4, squash=-0.02),
    "right step": dict(lift_right=40, near=66, far=96, tilt=4, squash=-0.02),
    "listen": dict(turn=0.9, tilt=8, lids=0.35, far=-30, far_reach=0.55, far_bend=-0.5),
    "stare": dict(eyes="scared", lids=0, head_y=-10, tilt=-6, lean=-6, near=40, far=130),
    "sulk": dict(eyes="tight", turn=-0.5, nod=0.4, squash=0.04, near=96, far=84, near_reach=0.6, far_reach=0.6),
}


def march(start, end, beat=0.5):
    """(time, pose) for steps on the spot."""
    steps = int((end - start) / beat)
    return [(start + i * beat, ("left step", "right step")[i % 2]) for i in range(steps)]


# Sheet, frames' name, corner in the world, spoken line, from and to which of its seconds, poses by time
TALKS = {
    "ugh": [
        ("TANK TALK 1 P1", (-20, 320), "wellWellWell", 0, 6, [
            (0, "stand"), (0.9, "scorn"), (1.7, "point"), (2.6, "threaten"), (3.4, "listen"), (5.2, "stare")]),
        ("TANK TALK 1 P2", (-20, 320), "killYou", 0, 6, [
            (0, "stamp"), (1.1, "threaten"), (2.3, "despair"), (3.3, "sulk"), (4.1, "threaten"), (5.2, "stand")]),
    ],
    "guns": [
        ("TANK TALK 2", (20, 330), "tankSong2", 0, 11.5, [
            *march(0, 4.5), (4.5, "point"), (6.2, "whisper"), *march(7.5, 9.5), (9.5, "threaten"), (10.8, "stand")]),
    ],
    "stress": [
        ("TANK TALK 3", (-74, 306), "stressCutscene", 0, 19.5, [
            (0, "stamp"), (1.8, "point"), (3.5, "despair"), (5.3, "whisper"), (7.5, "threaten"), (9.5, "stamp"),
            (11.3, "scorn"), (13.3, "point"), (14.8, "listen"), (17.6, "stare")]),
    ],
    "stress2": [
        ("TANK TALK 3", (16, 312), "stressCutscene", 19.5, 35.5, [
            (19.5, "stare"), (21.1, "point"), (22.7, "threaten"), (24.5, "stamp"), (26.5, "despair"), (28.5, "point"),
            (30, "sulk"), (31.2, "listen"), (32.5, "threaten"), (34.4, "stand")]),
    ],
}


@lru_cache(None)
def picture(before, now, step, mouth):
    """He swings over the mark on his way from one pose to the next: steps 0 and 1, then he holds."""
    start, end = {**STATE, **POSES[before]}, {**STATE, **POSES[now]}
    pose = past(start, end, (0.55, 1.13, 1)[step])
    pose.update(mouth=mouth, beat=0.5 if step == 1 else 0)
    draw = lambda context, pose: draw_singer(context, pose, admiral.SINGER)
    shown = Move("", "", [SimpleNamespace(**pose)], drawn=(0,))
    return draw_frames(draw, [shown], STAND, lambda image, _: lit(image, KITCHEN_LIGHT))[0][1]


def talk(name, corner, line, start, end, cues):
    """(name, image, space) for every frame of a speech."""
    # the frame that the game reckons with begins where the sprite does
    space = STAND.feet[0] - (FEET[0] - corner[0]), STAND.feet[1] - (FEET[1] - corner[1]), 560, 560
    frames, before, now, since = [], cues[0][1], cues[0][1], 99
    for number in range(round((end - start) * FRAMES)):
        time = start + number / FRAMES
        pose = [pose for cue, pose in cues if cue <= time + 1e-6][-1]
        if pose != now:
            before, now, since = now, pose, 0
        step = min(since // 2, 2)
        mouth = mouth_at(line, time) if step == 2 else 0.5 if mouth_at(line, time) else 0.0
        frames.append((f"{name}{number:04d}", picture(before if step < 2 else now, now, step, mouth), space))
        since += 1
    return frames


def main(names):
    for sheet in names or TALKS:
        frames = [frame for speech in TALKS[sheet] for frame in talk(*speech)]
        write_sheet("cutscenes/" + sheet, frames)


if __name__ == "__main__":
    main(sys.argv[1:])
