#!/usr/bin/python3
"""Draws the figures of the story menu and the dancer of the title screen."""

from dataclasses import replace

from figure import Move, Stand, draw_frames, write_json
from fox import draw_fox
from fox_moves import fox_moves
from heron import draw_heron
from heron_moves import heron_moves
from images import rimmed
from kit import circle, drop_shadow, fill, mix
from owl import draw_bird, draw_owl
from owl_moves import DANCE_DRAWN, LEANING, dance, mirrored, owl_moves
from palette import AMBER, AMBER_LIGHT, INK, PURPLE_DARK, RED
from radios import draw_table_set
from rig import joint
from sheets import write_sheet

ROOM = 90, 110  # left, right and above the 320 x 370 that the story menu leaves each figure
TITLE_STAND = Stand(650, 600, (325, 552))
TWO_BEATS = *DANCE_DRAWN, *(15 + number for number in DANCE_DRAWN)


def owl_on_a_radio(context, pose):
    drop_shadow(context, 0, 0, 330)
    draw_table_set(context, pose.thump, pose.needle)
    with joint(context, 0, -138):
        draw_bird(context, pose)


def owl_before_the_sun(context, pose):
    """The sinking sun makes her a poster, whatever backdrop the title has."""
    rings = (mix(RED, PURPLE_DARK, 0.3), mix(RED, AMBER, 0.45), AMBER, AMBER_LIGHT)
    for radius, colour in zip((262, 234, 200, 160), rings):
        fill(context, circle(0, -282, radius), colour)
    with joint(context, 0, 0, 0, 0.78, 0.78):
        draw_owl(context, pose)


def moves_named(moves, **names):
    """The moves of a figure under their menu names: idle='M BF Idle'."""
    by_name = {move.name: move for move in moves}
    return [replace(by_name[name], frames=frames) for name, frames in names.items()]


def write_menu_figure(name, sheet, draw, moves, feet_x, scale):
    stand = Stand(320 + 2 * ROOM[0], 370 + ROOM[1], (feet_x + ROOM[0], 352 + ROOM[1]), scale)
    frames = draw_frames(draw, moves, stand, lambda image, pose: rimmed(image, INK, 2))  # small figures have thin lines
    write_sheet("menucharacters/" + sheet, frames)
    write_json(
        f"images/menucharacters/{name}.json",
        {
            "idle_anim": moves[0].frames,
            "image": sheet,
            "position": list(ROOM),
            "flipX": False, "scale": 1,
            "confirm_anim": moves[1].frames,
        },
    )


def main():
    fox = moves_named(fox_moves(), idle="M BF Idle", hey="M BF Hey")
    write_menu_figure("bf", "Menu_BF", draw_fox, fox, 154, 0.7)

    heron = moves_named(heron_moves(), idle="M Dad Idle", hey="M Dad Hey")
    write_menu_figure("dad", "Menu_Dad", draw_heron, heron, 150, 0.48)

    sway = dance(LEANING, mirrored(LEANING)) + dance(mirrored(LEANING), LEANING)
    owl = [Move("idle", "M GF Idle", sway, drawn=TWO_BEATS), *moves_named(owl_moves(), cheer="M GF Cheer")]
    write_menu_figure("gf", "Menu_GF", owl_on_a_radio, owl, 160, 0.64)

    title = [
        Move(
            "gfDance", "gfDance", dance(mirrored(LEANING), LEANING) + dance(LEANING, mirrored(LEANING)), drawn=TWO_BEATS
        )
    ]
    frames = draw_frames(owl_before_the_sun, title, TITLE_STAND)
    write_sheet("gfDanceTitle", frames + [("gfDance0030", frames[-1][1])])


if __name__ == "__main__":
    main()
