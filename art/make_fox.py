#!/usr/bin/python3
"""Draws the fox: the player's sheets and character files."""

from figure import Stand, bar_colour, draw_frames, write_character
from fox import FUR, draw_fox
from fox_defeat import defeat_moves
from fox_moves import fox_moves
from images import paled, rimmed
from palette import NIGHT_LIGHT

ROOM = 130, 130  # around the resting figure of 410 x 410, for wide poses
STAND = Stand(410 + 2 * ROOM[0], 410 + 2 * ROOM[1], (205 + ROOM[0], 410 + ROOM[1]))
HEADROOM = 120  # the megaphone flies higher when he loses
DEFEAT_STAND = Stand(STAND.width, STAND.height + 2 * HEADROOM, (STAND.feet[0], STAND.feet[1] + HEADROOM))
POSITION = [-ROOM[0], 350 - ROOM[1]]


def main():
    settings = dict(flip_x=True, healthicon="bf", healthbar_colors=bar_colour(FUR))
    moves = fox_moves()
    frames = draw_frames(draw_fox, moves, STAND, lambda image, pose: paled(image) if pose.pale else image)
    write_character(
        "bf", "characters/BOYFRIEND", moves, frames, position=POSITION, camera_position=[0, -50], **settings
    )

    moves = defeat_moves()
    frames = draw_frames(draw_fox, moves, DEFEAT_STAND, lambda image, pose: rimmed(image, NIGHT_LIGHT, 4))  # on black
    write_character(
        "bf-dead",
        "characters/BOYFRIEND_DEAD",
        moves, frames,
        position=[POSITION[0], POSITION[1] - HEADROOM],
        **settings
    )


if __name__ == "__main__":
    main()
