#!/usr/bin/python3
"""Draws everybody inside the hand-held game, in whole pixels: sheets, character files, icons and the menu figure.

make_pixel_cast.py [NAME …] draws only these.
"""

import sys
from dataclasses import dataclass, replace
from types import SimpleNamespace
from typing import Callable

from PIL import Image

import fox
import owl
from cast import glitch, hero
from figure import Stand, bar_colour, draw_frames, write_character, write_json
from fox_defeat import defeat_moves
from fox_moves import fox_moves
from images import black_inked, paled
from make_cast import draw_face
from make_icons import drop
from owl_moves import owl_moves
from palette import NIGHT_LIGHT, PURPLE
from pixel_clothes import FOX, OWL
from pixels import FUR, GRID, INK, PixelCanvas, enlarged, limited, rimmed
from rig import joint
from sheets import save_picture, write_sheet
from singer import draw_singer
from singer_moves import singer_moves

SINGERS_FEET, FOX_FEET, OWL_FEET = (180, 760), (205, 760), (350, 650)  # seen from the places that a stage gives them
ICON, ICON_GRID = 50, 3
MENU_GRID = 4


def same(image, pose):
    return image


@dataclass(frozen=True)
class Role:
    draw: Callable  # (context, pose)
    moves: list
    stand: Stand  # in whole pixels
    feet: tuple  # in the game's
    face: Callable = None  # on the icon: (context, losing)
    finish: Callable = same
    settings: dict = None


def stand(width, height, feet, scale=1.0, tall=True):
    """The game looks for a figure's middle now in its frame, now in the enlarged one. Those are the same point when the
    frame has no size. Only singers keep its height: spotlights stand at its lower edge, and nobody asks for their middle.
    """
    space = (width // 2, 0, 0, height) if tall else (width // 2, height // 2, 0, 0)
    return Stand(width, height, feet, scale / GRID, space)


def in_strong_frames(moves):
    """Few pictures, held longer, and steps of whole pixels."""

    def drawn(move):
        count = len(move.poses)
        return (0, 2, 5)[:count] if move.name.startswith("sing") else tuple(range(0, count, 3 if count > 6 else 2))

    return [replace(move, drawn=drawn(move), shake=tuple(round(push / GRID) for push in move.shake)) for move in moves]


def solo(singer, colour, size=0.78, **more):
    def face(context, losing):
        draw_face(context, singer, losing, (4, 4, 142, 104))

    return Role(
        lambda context, pose: draw_singer(context, pose, singer), in_strong_frames(singer_moves(singer)),
        stand(124, 132, (60, 124), size), SINGERS_FEET, face, **more,
        settings=dict(healthbar_colors=bar_colour(colour)),
    )


def fox_face(context, losing):
    mood = dict(eyes="tight", mood=-1, mouth=0.7, ears=30, tilt=-4) if losing else {}
    with joint(context, 74, 66, 0, 0.42, 0.42):
        fox.draw_fox_head(context, SimpleNamespace(**{**fox.REST, "turn": 0.62, **mood}), FOX)


def owl_face(context, losing):
    mood = dict(eyes="tight", tufts=16, beak=0.5) if losing else {}
    with joint(context, 75, 70, 0, 0.42, 0.42):
        owl.draw_owl_head(context, SimpleNamespace(**{**owl.REST, "turn": 0.3, **mood}), OWL)


def draw_fox(context, pose):
    fox.draw_fox(context, pose, FOX)


def draw_owl(context, pose):
    owl.draw_owl(context, pose, OWL)


def leaking(image, pose):
    """Every picture of the bug is broken in a way of its own."""
    return glitch.broken_rows(image, round(pose.hop * 100 + pose.x * 10 + pose.lean * 7 + pose.beat * 50))


def roles():
    player = dict(flip_x=True, healthicon="bf-pixel", healthbar_colors=bar_colour(FUR))
    return {
        "hero-pixel": solo(hero.HERO, hero.HAIR_DARK),
        "hero-pixel-angry": solo(hero.CROSS, hero.CAPE),
        "glitch-pixel": solo(glitch.GLITCH, glitch.SKIN, finish=leaking),
        "bf-pixel": Role(
            draw_fox, in_strong_frames(fox_moves()), stand(124, 116, (62, 104), 0.84), FOX_FEET, fox_face,
            lambda image, pose: limited(paled(image)) if pose.pale else image,
            player,
        ),
        "bf-pixel-dead": Role(
            draw_fox, in_strong_frames(defeat_moves()), stand(124, 144, (62, 108), 0.84, tall=False), FOX_FEET,
            finish=lambda image, pose: rimmed(image, NIGHT_LIGHT), settings=player,
        ),
        "gf-pixel": Role(
            draw_owl, in_strong_frames(owl_moves()), stand(120, 136, (60, 128), 0.66, tall=False), OWL_FEET, owl_face,
            settings=dict(healthbar_colors=bar_colour(PURPLE)),
        ),
    }


def write_figure(name, role):
    left, top, *size = role.stand.frame
    write_character(
        name, "characters/" + name, role.moves,
        draw_frames(role.draw, role.moves, role.stand, role.finish, PixelCanvas),
        position=[foot + (start - at) * GRID for foot, start, at in zip(role.feet, (left, top), role.stand.feet)],
        offsets=[(1 - GRID) * side // 2 for side in size],  # the game enlarges frames about their middle
        scale=GRID, no_antialiasing=True, **role.settings,
    )


def write_icon(name, face):
    strip = Image.new("RGBA", (2 * ICON, ICON))
    for place, losing in enumerate((False, True)):
        canvas = PixelCanvas(ICON, ICON, 1 / ICON_GRID)
        face(canvas.context, losing)
        if losing:
            with joint(canvas.context, 16, 26, 0, 0.7, 0.7):
                drop(canvas.context, 0, 0)
        strip.paste(rimmed(canvas.image(), INK), (place * ICON, 0))
    save_picture(f"icons/icon-{name}.png", black_inked(enlarged(strip, ICON_GRID)))


def write_menu_figure(name, role):
    by_name = {move.name: move for move in role.moves}
    shown = [replace(by_name["idle"], frames="M idle"), replace(by_name["hey"], frames="M hey")]
    stand = replace(role.stand, scale=0.88 / GRID, space=())
    frames = draw_frames(
        role.draw, shown, stand, lambda image, pose: enlarged(role.finish(image, pose), MENU_GRID), PixelCanvas
    )
    frames = [(name, image, tuple(side * MENU_GRID for side in space)) for name, image, space in frames]
    write_sheet("menucharacters/Menu_" + name, frames)
    feet = [at * MENU_GRID for at in role.stand.feet]
    write_json(
        f"images/menucharacters/{name}.json",
        {
            "idle_anim": "M idle", "image": "Menu_" + name, "position": [feet[0] - 160, feet[1] - 352],
            "flipX": False, "scale": 1, "confirm_anim": "M hey",
        },
    )


def main(names):
    every = roles()
    for name in names or every:
        write_figure(name, every[name])
        if every[name].face:
            write_icon(name, every[name].face)
        if name == "hero-pixel":
            write_menu_figure(name, every[name])


if __name__ == "__main__":
    main(sys.argv[1:])
