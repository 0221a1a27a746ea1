#!/usr/bin/python3
"""Draws the heron: the first opponent's sheet and character file."""

from figure import Stand, bar_colour, draw_frames, write_character
from heron import FEATHER, draw_heron
from heron_moves import heron_moves

SCALE = 0.85  # small enough for his face to stay below the receptors
STAND = Stand(952, 782, (468, 714), SCALE)  # wide poses need much room around him


def main():
    moves = heron_moves()
    write_character(
        "dad",
        "characters/DADDY_DEAREST",
        moves,
        draw_frames(draw_heron, moves, STAND),
        position=[-300, -20],
        camera_position=[0, 65],
        healthbar_colors=bar_colour(FEATHER),
    )


if __name__ == "__main__":
    main()
