#!/usr/bin/python3
"""Draws the fox: the player's sheets and character files. make_fox.py [NAME …] draws only these."""

import sys

from figure import Stand, bar_colour, draw_frames, write_character
from fox import FUR, Outfit, draw_fox
from fox_clothes import OUTFITS
from fox_defeat import defeat_moves
from fox_moves import fox_moves
from images import lit, paled, rimmed
from palette import NIGHT_LIGHT
from rescue import BESIDE, CARRYING, rescue_moves

ROOM = 130, 130  # around the resting figure of 410 x 410, for wide poses
STAND = Stand(410 + 2 * ROOM[0], 410 + 2 * ROOM[1], (205 + ROOM[0], 410 + ROOM[1]))
HEADROOM = 120  # the megaphone flies higher when he loses
DEFEAT_STAND = Stand(STAND.width, STAND.height + 2 * HEADROOM, (STAND.feet[0], STAND.feet[1] + HEADROOM))
POSITION = [-ROOM[0], 350 - ROOM[1]]
SETTINGS = dict(flip_x=True, healthicon="bf", healthbar_colors=bar_colour(FUR))


def write_singer(name, sheet, outfit, moves):
    def finish(image, pose):
        image = lit(image, outfit.light)
        return paled(image) if pose.pale else image

    frames = draw_frames(lambda context, pose: draw_fox(context, pose, outfit), moves, STAND, finish)
    write_character(name, sheet, moves, frames, position=POSITION, camera_position=[0, -50], **SETTINGS)


def write_defeat(name, sheet, outfit):
    moves = defeat_moves()
    frames = draw_frames(
        lambda context, pose: draw_fox(context, pose, outfit), moves, DEFEAT_STAND,
        lambda image, pose: rimmed(image, NIGHT_LIGHT, 4),  # all is black around him
    )
    place = [POSITION[0], POSITION[1] - HEADROOM]
    write_character(name, sheet, moves, frames, position=place, **SETTINGS)


def figures():
    """What to call for each name."""
    return {
        "bf": lambda: write_singer("bf", "characters/BOYFRIEND", Outfit(), fox_moves()),
        "bf-dead": lambda: write_defeat("bf-dead", "characters/BOYFRIEND_DEAD", Outfit()),
        "bf-holding-gf": lambda: write_singer("bf-holding-gf", "characters/bf-holding-gf", CARRYING, rescue_moves()),
        "bf-holding-gf-dead": lambda: write_defeat("bf-holding-gf-dead", "characters/bf-holding-gf-dead", BESIDE),
        **{
            name: lambda name=name, outfit=outfit: write_singer(name, "characters/" + name, outfit, fox_moves())
            for name, outfit in OUTFITS.items()
        },
        **{
            f"{name}-dead": lambda name=name, outfit=outfit: write_defeat(f"{name}-dead", f"characters/{name}-dead", outfit)
            for name, outfit in OUTFITS.items()
        },
    }


def main(names):
    every = figures()
    for name in names or every:
        every[name]()


if __name__ == "__main__":
    main(sys.argv[1:])
