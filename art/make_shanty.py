#!/usr/bin/python3
"""Draws all that the example mod shows: its crab on the stage, in menus and talks, the tide, the week's title, an award."""

import math

from crab import DECK, HEIGHT, POSES, REST, SHELL, WIDTH, crab, crate, idle, picture, portrait, sung
from figure import bar_colour, write_json
from images import rimmed
from kit import Canvas, box, circle, curve, fill, mix, paint, save_picture, stroke, with_clip, write_sheet
from lettering import Pen
from make_awards import badge
from make_menu_words import fitted
from palette import BLUE, BLUE_DARK, BLUE_LIGHT, CREAM, INK, NIGHT, NIGHT_LIGHT, PURPLE_DARK, PURPLE_LIGHT
from sheets import ASSETS

MOD = ASSETS.parent / "examples/crab-shanty"
IMAGES = MOD / "images"
TALK = 4, 20, 30, 12, 26, 8  # how high the mouth is open, two frames each


# Clack on the stage

def write_singer():
    frames = [(f"crab idle{i:04d}", picture(*step)) for i, step in enumerate(idle())]
    for lane, goal in POSES.items():
        frames += [(f"crab {lane}{i:04d}", picture(*step)) for i, step in enumerate(sung(goal))]
    write_sheet(IMAGES / "characters/clack", frames, colours=128)
    write_json(MOD / "characters/clack.json", {
        "animations": [animation("idle", "crab idle")] + [animation(f"sing{lane.upper()}", f"crab {lane}") for lane in POSES],
        "image": "characters/clack", "scale": 1, "position": [-160, 84], "camera_position": [0, 0],
        "healthicon": "clack", "healthbar_colors": bar_colour(SHELL),
        "sing_duration": 4, "flip_x": False, "no_antialiasing": False,
    })


def animation(name, frames):
    return {"anim": name, "name": frames, "fps": 24, "loop": False, "indices": [], "offsets": [0, 0]}


def faces_on_icon():
    canvas = Canvas(300, 150)
    for i, (pose, lid) in enumerate(((REST | dict(mw=30, mh=18), 0.0), (REST | dict(mw=20, mh=12, y=8, gy=6), 0.55))):
        portrait(canvas.context, 75 + 150 * i, 96, 0.56, pose, lid)
    return canvas


def picture_of_the_mod():
    canvas = Canvas(150, 150)
    paint(canvas.context, box(6, 6, 138, 138, 24), NIGHT_LIGHT, NIGHT)
    portrait(canvas.context, 75, 92, 0.44, POSES["up"] | dict(y=0, squash=1.0), 0.0)
    return canvas


def bubble():
    canvas = Canvas(96, 96)
    context = canvas.context
    fill(context, circle(48, 48, 42), BLUE_LIGHT, 0.35)
    stroke(context, circle(48, 48, 42), CREAM, 5, 0.9)
    stroke(context, curve([(22, 46), (28, 30), (44, 21)]), CREAM, 8)
    fill(context, circle(66, 66, 6), CREAM, 0.8)
    return canvas


# The water, which lies before everybody

TIDE = 2400, 460
WAVE = 300  # pixels from one to the next


def waves(y, swing, shift):
    return [(x, y - swing * math.sin(math.tau * (x + shift) / WAVE)) for x in range(-WAVE, TIDE[0] + WAVE, WAVE // 8)]


def tide():
    canvas = Canvas(*TIDE)
    context = canvas.context
    for y, swing, shift, colour, alpha in ((28, 12, 0, PURPLE_LIGHT, 0.35), (48, 14, 110, mix(BLUE, PURPLE_DARK, 0.35), 0.55),
                                           (120, 10, 40, mix(BLUE_DARK, NIGHT, 0.45), 0.5)):
        line = waves(y, swing, shift)

        def below(context):
            curve(line)(context)
            context.line_to(TIDE[0] + WAVE, TIDE[1] + 9)
            context.line_to(-WAVE, TIDE[1] + 9)
            context.close_path()
        fill(context, below, colour, alpha)
    for colour, width in ((INK, 16), (CREAM, 7)):
        stroke(context, curve(waves(48, 14, 110)), colour, width)
    for x in range(40, TIDE[0], 190):
        y = 190 + 77 * (x // 190 % 3)
        stroke(context, curve([(x, y), (x + 34, y - 6), (x + 78, y + 2)]), BLUE_LIGHT, 6, 0.5)
    return canvas


# Clack in the menus and in talks

MENU = 500, 480, 0.5    # canvas and size; 90 and 110 pixels lie outside of the place that the menu gives him


def menu_frames():
    frames = []
    for i, (pose, lid) in enumerate(idle()):
        canvas = Canvas(*MENU[:2])
        canvas.context.translate(250 - MENU[2] * WIDTH / 2, 462 - MENU[2] * HEIGHT)
        canvas.context.scale(MENU[2], MENU[2])
        crate(canvas.context)
        crab(canvas.context, pose, lid)
        small = rimmed(canvas.image(), INK, 2)  # has thin lines
        frames += [(f"clack idle{2 * i + j:04d}", small) for j in (0, 1)]
    return frames


PORTRAIT = 760, 620     # its lower edge lies behind the speech bubble
FACES = {
    "talk": REST | dict(open=24),
    "proud": REST | dict(lx=-205, ly=-150, lt=-30, rx=205, ry=-150, rt=30, open=40, gy=-5, lean=-4),
}


def face(pose, height):
    canvas = Canvas(*PORTRAIT)
    context = canvas.context
    context.translate(PORTRAIT[0] / 2 - 1.35 * WIDTH / 2, 432 - 1.35 * (DECK - 78))
    context.scale(1.35, 1.35)
    crab(context, pose | dict(mh=height), legs=False)
    return canvas


def faces():
    """-> the frames, and the expressions that consist of them"""
    frames, records = [], []
    for name, pose in FACES.items():
        frames += [(f"clack {name} loop{2 * i + j:04d}", face(pose, mouth)) for i, mouth in enumerate(TALK) for j in (0, 1)]
        frames.append((f"clack {name} idle0000", face(pose, 4)))
        records.append({"anim": name, "loop_name": f"clack {name} loop", "loop_offsets": [0, 0],
                        "idle_name": f"clack {name} idle", "idle_offsets": [0, 0]})
    return frames, records


def star_of_the_side(context, field):
    """Clack, with a star between his claws."""
    with_clip(context, field, lambda: portrait(context, 0, 26, 0.36, POSES["up"] | dict(y=0, squash=1.0), 0.0))


def main():
    write_singer()
    save_picture(IMAGES / "icons/icon-clack.png", faces_on_icon())
    save_picture(IMAGES / "bubble.png", bubble())
    save_picture(MOD / "pack.png", picture_of_the_mod())
    save_picture(IMAGES / "tide.png", tide())
    save_picture(IMAGES / "storymenu/crab-shanty.png", fitted("Crab shanty", Pen(width=1.08).sized(1.3), 372))
    save_picture(IMAGES / "achievements/sideways_star.png", badge(BLUE, star_of_the_side))

    write_sheet(IMAGES / "menucharacters/Menu_Clack", menu_frames(), colours=128)
    write_json(IMAGES / "menucharacters/clack.json", {
        "idle_anim": "clack idle", "image": "Menu_Clack", "position": [90, 110], "flipX": False, "scale": 1,
        "confirm_anim": "clack idle"})

    frames, expressions = faces()
    write_sheet(IMAGES / "dialogue/clack", frames, colours=128)
    write_json(IMAGES / "dialogue/clack.json", {
        "image": "clack", "dialogue_pos": "left", "position": [0, -93], "scale": 1, "no_antialiasing": False,
        "animations": expressions})


if __name__ == "__main__":
    main()
