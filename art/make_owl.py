#!/usr/bin/python3
"""Draws the owl: the girlfriend's sheet and character file."""

from figure import Stand, bar_colour, draw_frames, write_character
from owl import PLUME, draw_owl
from owl_moves import owl_moves

ROOM = 80, 140  # around the resting figure of 700 x 650, for raised wings
STAND = Stand(700 + 2 * ROOM[0], 650 + 2 * ROOM[1], (350 + ROOM[0], 650 + ROOM[1]), 0.78)


def main():
    moves = owl_moves()
    write_character(
        "gf",
        "characters/GF_assets",
        moves,
        draw_frames(draw_owl, moves, STAND),
        position=[-ROOM[0], -ROOM[1]],
        camera_position=[-80, 50],
        healthbar_colors=bar_colour(PLUME),
    )


if __name__ == "__main__":
    main()
