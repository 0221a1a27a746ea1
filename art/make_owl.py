#!/usr/bin/python3
"""Draws the owl: the girlfriend's sheets and character files. make_owl.py [NAME …] draws only these."""

import sys

from figure import Stand, bar_colour, draw_frames, write_character
from images import lit
from owl import PLUME, Outfit, draw_owl
from owl_clothes import OUTFITS
from owl_moves import owl_moves, windy_moves

ROOM = 80, 140  # around the resting figure of 700 x 650, for raised wings
STAND = Stand(700 + 2 * ROOM[0], 650 + 2 * ROOM[1], (350 + ROOM[0], 650 + ROOM[1]), 0.78)
POSITION = [-ROOM[0], -ROOM[1]]


def write_singer(name, sheet, outfit):
    moves = owl_moves() + (windy_moves() if name == "gf-roof" else [])
    write_character(
        name, sheet, moves,
        draw_frames(
            lambda context, pose: draw_owl(context, pose, outfit), moves, STAND,
            lambda image, pose: lit(image, outfit.light),
        ),
        healthicon="gf",
        position=POSITION,
        camera_position=[-80, 50],
        healthbar_colors=bar_colour(PLUME),
    )


def main(names):
    for name in names or ("gf", *OUTFITS):
        if name == "gf":
            write_singer("gf", "characters/GF_assets", Outfit())
        else:
            write_singer(name, "characters/" + name, OUTFITS[name])


if __name__ == "__main__":
    main(sys.argv[1:])
