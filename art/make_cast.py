#!/usr/bin/python3
"""Draws everybody who sings against the fox: sheet, character file, health icon and the figure of the story menu.

make_cast.py [NAME …] draws only these.
"""

import sys
from dataclasses import dataclass
from types import SimpleNamespace
from typing import Callable

from cast import admiral, conductor, icicle, keeper, monster, puffin, skipper, squirrel, stallkeepers, walrus
from figure import Stand, bar_colour, draw_frames, write_character
from images import lit
from kit import Canvas
from make_icons import drop, write_icon
from make_menu_figures import write_menu_figure
from make_owl import POSITION as OWL_POSITION, STAND as OWL_STAND
from palette import CLIFF_LIGHT, KITCHEN_LIGHT, MARKET_LIGHT, POWER_CUT_LIGHT, ROOF_LIGHT, SUNSET_LIGHT
from rig import joint
from singer import REST, draw_singer
from singer_moves import singer_moves

FEET = 180, 735  # seen from the corner that a stage gives to the opponent
AIM = 326, 336  # where the camera looks from there
ADMIRAL_STAND = Stand(1000, 800, (500, 740), 0.9, (320, 105, 360, 695))  # his scenes aim from his frame's corner
FACE = 140, 96  # room for a face: the score line covers the rest of an icon
LOSING = dict(eyes="tight", mouth=0.7, ears=24, lids=0, tilt=-5)


@dataclass(frozen=True)
class Role:
    colour: str  # in the health bar
    light: str
    draw: Callable  # (context, pose)
    moves: list
    faces: tuple  # the singers on the icon
    stand: Stand = Stand(1000, 800, (500, 740), 0.9)
    menu: float = 0.56  # size in the story menu; 0 for those who aren't there


def solo(singer, colour, light, **more):
    def draw(context, pose):
        draw_singer(context, pose, singer)

    return Role(colour, light, draw, singer_moves(singer), (singer,), **more)


def roles():
    return {
        "stallkeepers": Role(
            walrus.HIDE, MARKET_LIGHT, stallkeepers.draw, stallkeepers.moves(), (walrus.SINGER, puffin.SINGER),
            Stand(1200, 700, (580, 640), 0.87), 0.46,
        ),
        "icicle": solo(icicle.SINGER, icicle.ICE, POWER_CUT_LIGHT, menu=0),
        "keeper": solo(keeper.SINGER, keeper.FUR, CLIFF_LIGHT),
        "monster": solo(monster.SINGER, monster.WOOL, CLIFF_LIGHT, menu=0),
        "conductor": solo(conductor.SINGER, conductor.COAT, ROOF_LIGHT),
        "skipper": solo(skipper.SINGER, skipper.FUR, SUNSET_LIGHT),
        "admiral": solo(admiral.SINGER, admiral.COAT, KITCHEN_LIGHT, stand=ADMIRAL_STAND),
    }


def write_figure(name, role):
    stand = role.stand
    left, top, width, height = stand.frame
    position = [FEET[0] - stand.feet[0] + left, FEET[1] - stand.feet[1] + top]
    middle = position[0] + width / 2 + 150, position[1] + height / 2 - 100  # what the game looks at
    write_character(
        name, "characters/" + name, role.moves,
        draw_frames(role.draw, role.moves, stand, lambda image, pose: lit(image, role.light)),
        position=position, camera_position=[round(aim - at) for aim, at in zip(AIM, middle)],
        healthbar_colors=bar_colour(role.colour),
    )


def draw_face(context, singer, losing, room):
    """The head alone, as large as the room (x, y, width, height) allows."""
    pose = SimpleNamespace(**{**REST, **singer.poses.get("rest", {}), **(LOSING if losing else {})})
    trial = Canvas(800, 800)
    with joint(trial.context, 400, 400, pose.tilt):
        singer.head(trial.context, pose)
    left, top, right, bottom = trial.image().getbbox()
    x, y, width, height = room
    scale = min(width / (right - left), height / (bottom - top))
    place = x + width / 2 + (400 - (left + right) / 2) * scale, y + height + (400 - bottom) * scale
    with joint(context, *place, pose.tilt, scale, scale):
        singer.head(context, pose)


def write_squirrel():
    """Takes the owl's place on the drum. The scene before the song reckons with these distances between the two."""
    moves, beside = squirrel.moves(), (107, -140)
    stand = Stand(700, 980, (OWL_STAND.feet[0] - beside[0], OWL_STAND.feet[1] - beside[1]), OWL_STAND.scale)
    write_character(
        "pico-speaker", "characters/pico-speaker", moves,
        draw_frames(squirrel.draw, moves, stand, lambda image, pose: lit(image, KITCHEN_LIGHT)),
        position=[place + offset for place, offset in zip(OWL_POSITION, beside)],
        healthicon="gf", healthbar_colors=bar_colour(squirrel.FUR),
    )


def write_face(name, role):
    def face(context, losing):
        width = FACE[0] / len(role.faces)
        for number, singer in enumerate(role.faces):
            draw_face(context, singer, losing, (5 + number * width, 5, width, FACE[1]))
        if losing:
            with joint(context, 18, 24, 0, 0.6, 0.6):
                drop(context, 0, 0)

    write_icon("icon-" + name, face)


def write_menu(name, role):
    by_name = {move.name: move for move in role.moves}
    write_menu_figure(name, "Menu_" + name, role.draw, [by_name["idle"], by_name["hey"]], 160, role.menu)


def main(names):
    cast = roles()
    for name in names or (*cast, "pico-speaker"):
        if name == "pico-speaker":
            write_squirrel()
            continue
        write_figure(name, cast[name])
        write_face(name, cast[name])
        if cast[name].menu:
            write_menu(name, cast[name])


if __name__ == "__main__":
    main(sys.argv[1:])
