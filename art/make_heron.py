#!/usr/bin/python3
"""Draws the heron: the first opponent's sheet and character file."""

from figure import Stand, bar_colour, draw_frames, write_character
from heron import FEATHER, draw_heron
from heron_moves import heron_moves

ROOM = 360, 80  # around the resting figure of 400 x 760, for wide poses
STAND = Stand(400 + 2 * ROOM[0], 760 + 2 * ROOM[1], (190 + ROOM[0], 760 + ROOM[1]))


def main():
    moves = heron_moves()
    write_character(
        "dad",
        "characters/DADDY_DEAREST",
        moves,
        draw_frames(draw_heron, moves, STAND),
        position=[-ROOM[0], -ROOM[1]],
        camera_position=[0, 65],
        healthbar_colors=bar_colour(FEATHER),
    )


if __name__ == "__main__":
    main()
