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

ROOM = 130, 130  # around the resting figure of 410 x 410, for wide poses
STAND = Stand(410 + 2 * ROOM[0], 410 + 2 * ROOM[1], (205 + ROOM[0], 410 + ROOM[1]))
HEADROOM = 120  # the megaphone flies higher when he loses
DEFEAT_STAND = Stand(STAND.width, STAND.height + 2 * HEADROOM, (STAND.feet[0], STAND.feet[1] + HEADROOM))
POSITION = [-ROOM[0], 350 - ROOM[1]]
SETTINGS = dict(flip_x=True, healthicon="bf", healthbar_colors=bar_colour(FUR))


def write_singer(name, sheet, outfit):
    def finish(image, pose):
        image = lit(image, outfit.light)
        return paled(image) if pose.pale else image

    moves = fox_moves()
    frames = draw_frames(lambda context, pose: draw_fox(context, pose, outfit), moves, STAND, finish)
    write_character(name, sheet, moves, frames, position=POSITION, camera_position=[0, -50], **SETTINGS)


def write_defeat():
    moves = defeat_moves()
    frames = draw_frames(draw_fox, moves, DEFEAT_STAND, lambda image, pose: rimmed(image, NIGHT_LIGHT, 4))  # on black
    place = [POSITION[0], POSITION[1] - HEADROOM]
    write_character("bf-dead", "characters/BOYFRIEND_DEAD", moves, frames, position=place, **SETTINGS)


def main(names):
    for name in names or ("bf", "bf-dead", *OUTFITS):
        if name == "bf":
            write_singer("bf", "characters/BOYFRIEND", Outfit())
        elif name == "bf-dead":
            write_defeat()
        else:
            write_singer(name, "characters/" + name, OUTFITS[name])


if __name__ == "__main__":
    main(sys.argv[1:])
