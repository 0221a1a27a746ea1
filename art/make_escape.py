#!/usr/bin/python3
"""Draws how the owl gets off the drum, and who takes her place, for the scene before the last song of week 7."""

import owl
from atlas import Atlas, element, keyframe, move
from cast import squirrel
from figure import Move, Stand, draw_frames
from images import lit
from kit import curve, paint, polygon, stroke
from make_breakfast_table import mouse
from make_owl import STAND
from owl_clothes import OUTFITS
from owl_moves import DANCE_DRAWN, LEANING, dance, mirrored
from palette import CREAM_LIGHT, INK, KITCHEN_LIGHT, NIGHT_LIGHT, RED, RED_DARK, RED_LIGHT
from rig import heavy, joint, movement, quick, soft
from seats import TIN_DRUM
from sheets import write_sheet
from singer import REST as STANDING, draw_singer
from townsfolk import Pose

PRISONER = OUTFITS["gf-tankmen"]
WIDE = Stand(1340, 1250, (620, 1194), STAND.scale)
# Where the drum stands in the pictures, seen from the sprites' corners
TURNING, LEAVING, ARRIVING = (427, 808), (651, 1253), (1172, 1194)


def guards(context, pose):
    """Two mice with forks. `fallen` 1 lies on the back, `away` 1 has run off."""
    for side, coat in ((-1, RED_DARK), (1, NIGHT_LIGHT)):
        x = side * (318 + pose.away * 700)
        with joint(context, x, 6, side * pose.fallen * 82, side, 1):
            with joint(context, -62, 0, -8 + pose.fallen * 30):
                stroke(context, curve([(0, 0), (0, -250)]), INK, 17)
                stroke(context, curve([(0, 0), (0, -250)]), CREAM_LIGHT, 7)
                for prong in (-17, 0, 17):
                    stroke(context, curve([(prong, -250), (prong, -306)]), INK, 15)
                    stroke(context, curve([(prong, -250), (prong, -306)]), CREAM_LIGHT, 6)
                stroke(context, curve([(-17, -250), (17, -250)]), CREAM_LIGHT, 8)
            mouse(context, 0, 0, 1.05, coat, Pose(squash=1 - pose.thump * 0.05, arms=0.2, shut=pose.fallen > 0.5))


def prisoner(context, pose):
    """The owl on the drum, or `fly_x`, `fly_y` away from it."""
    PRISONER.seat.draw(context, pose.thump, 0)
    with joint(context, PRISONER.seat.perch[0] + pose.fly_x, PRISONER.seat.perch[1] - pose.fly_y + pose.thump * 5):
        owl.draw_bird(context, pose, PRISONER)
    guards(context, pose)


REST = {**owl.REST, "fly_x": 0, "fly_y": 0, "fallen": 0.0, "away": 0.0}


def under_guard():
    poses = dance(mirrored(LEANING), LEANING) + dance(LEANING, mirrored(LEANING))
    for pose in poses:
        vars(pose).update(fly_x=0, fly_y=0, fallen=0.0, away=0.0)
    drawn = (*DANCE_DRAWN, *(15 + number for number in DANCE_DRAWN))
    return Move("dance", "GF Dancing at Gunpoint", poses, drawn=drawn)


def turning():
    """Somebody whistles. She knows that whistle."""
    return Move("turn", "GF STARTS TO TURN PART 1", movement(
        REST, 27,
        [
            (0, dict(lids=0.4), soft),
            (4, dict(eyes="scared", squash=-0.06, head_y=-12, tufts=-20, turn=0.8, nod=-0.8), quick),
            (12, dict(eyes="open", lids=0, turn=0.8, nod=-0.9, tilt=8), soft),
            (17, dict(eyes="open", lids=0.5, turn=-0.6), quick),
            (26, dict(eyes="happy", turn=0.0, squash=0.05), soft),
        ],
    ), drawn=(0, 1, 2, 4, 10, 13, 15, 17, 21))


def leaving():
    """Peas fly, the guards fall, and so does she, but upwards."""
    up = dict(left_x=-176, left_y=-240, right_x=176, right_y=-240, eyes="happy", beak=0.9, fallen=1.0)
    down = {**up, "left_x": -186, "left_y": -30, "right_x": 186, "right_y": -30}
    return Move("leave", "GF STARTS TO TURN PART 2", movement(
        REST, 28,
        [
            (0, dict(squash=0.16, eyes="happy", fallen=0.15), quick),
            (4, dict(squash=0.2, eyes="happy", fallen=0.9, head_y=10), heavy),
            (8, dict(up, fly_y=90, fly_x=20, squash=-0.08), quick),
            (12, dict(down, fly_y=190, fly_x=80, away=0.1), soft),
            (16, dict(up, fly_y=240, fly_x=190, away=0.5), soft),
            (20, dict(down, fly_y=330, fly_x=330, away=1.0), soft),
            (27, dict(up, fly_y=480, fly_x=640, away=1.0), soft),
        ],
    ), drawn=(0, 2, 3, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24, 26))


# The squirrel


def arriving(context, pose):
    """Comes down under a napkin."""
    TIN_DRUM.draw(context, pose.beat, 0)
    with joint(context, TIN_DRUM.perch[0], TIN_DRUM.perch[1] + 14 - pose.height + pose.beat * 5, pose.sway, 1.2, 1.2):
        if pose.napkin:
            _napkin(context, pose)
        draw_singer(context, pose, squirrel.SINGER)


def _napkin(context, pose):
    with joint(context, pose.drift, -pose.drift * 0.7, pose.drift * 0.2):
        for x in (-130, 130):
            if not pose.drift:
                stroke(context, curve([(x, -420), (x * 0.2, -150)]), INK, 6)
        cloth = polygon([(-170, -400), (-110, -500), (0, -530), (110, -500), (170, -400), (84, -424), (0, -404),
                         (-84, -424)],
                        [8, 50, 60, 50, 8, 30, 20, 30])
        paint(context, cloth, CREAM_LIGHT, RED_LIGHT)
        for x in (-84, 0, 84):
            stroke(context, curve([(x, -412), (x * 0.6, -500)]), RED, 9)


def arrival():
    rest = {
        **STANDING, "pea": 0.0, "puff": 0.0, "aim": 8, "turn": 0.9, "lids": 0.2, "height": 0, "sway": 0, "napkin": True,
        "drift": 0,
    }
    hang = dict(near=-38, near_reach=1.0, far=-142, far_reach=1.0, aim=60)
    aiming = dict(near=-22, near_reach=0.9, far=28, far_reach=0.95)
    left = dict(aiming, turn=-0.9, aim=172, near=202, far=152)
    poses = movement(
        rest, 66,
        [
            (0, dict(hang, height=520, sway=-9), soft),
            (9, dict(hang, height=360, sway=9), soft),
            (18, dict(hang, height=160, sway=-7), soft),
            (24, dict(hang, height=0), heavy),
            (27, dict(squash=0.22, eyes="tight", beat=1.0, drift=160), quick),
            (32, dict(aiming, squash=-0.06, hop=20, drift=460), quick),
            (36, dict(aiming, squash=0.04, drift=900), quick),
            (44, dict(aiming, drift=900), soft),
            (47, dict(left, squash=0.05, drift=900), quick),
            (55, dict(left, drift=900), soft),
            (58, dict(aiming, squash=0.05, drift=900), quick),
            (65, dict(aiming, drift=900), soft),
        ],
    )
    for pose in poses[36:]:
        pose.napkin = False
    drawn = (*range(0, 24, 3), 24, 25, 27, 29, 31, 33, 36, 40, 45, 46, 48, 56, 57, 59, 62)
    return Move("arrive", "Pico Badass", poses, drawn=drawn)


# Writing


def frames_of(draw, move, stand, corner=None):
    """`corner` is where the drum stands for the game, seen from the frame's corner."""
    frames = draw_frames(draw, [move], stand, lambda image, pose: lit(image, KITCHEN_LIGHT))
    if corner is None:
        return frames
    space = stand.feet[0] - corner[0], stand.feet[1] - corner[1], 860, 930
    return [(name, image, space) for name, image, _ in frames]


def write_atlas(folder, label, frames):
    """Whole pictures, each held until the next."""
    pictures, keyframes = {}, []
    for _, image, (left, top, *_) in frames:
        name = next((name for name, (known, _) in pictures.items() if known is image), None)
        if name is None:
            name = f"{len(pictures):04d}"
            pictures[name] = image, image.getbbox()
        elif keyframes[-1]["elements"][0]["name"] == name:
            keyframes[-1]["duration"] += 1
            continue
        x, y, *_ = pictures[name][1]
        keyframes.append(keyframe([element(name, move(x - left, y - top))], label=None if keyframes else label))
    visible = {name: image.crop(box) for name, (image, box) in pictures.items()}
    Atlas(visible, {label: [(label, keyframes)]}).write(folder, label)


def main():
    write_sheet("characters/gfTankmen", frames_of(prisoner, under_guard(), STAND))
    turn = frames_of(prisoner, turning(), WIDE, TURNING) + frames_of(prisoner, leaving(), WIDE, LEAVING)
    write_sheet("cutscenes/stressGF", turn)
    write_atlas("cutscenes/stressPico", "Pico Badass", frames_of(arriving, arrival(), WIDE, ARRIVING))


if __name__ == "__main__":
    main()
