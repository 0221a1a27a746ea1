#!/usr/bin/python3
"""Draws what the example mod shows beside its crab: the tide, the week's title, his portrait, menu figure and award."""

import json
import math

from awards import badge
from crab import DECK, HEIGHT, MOD, POSES, REST, WIDTH, crab, crate, idle, portrait
from images import rimmed
from kit import Canvas, curve, fill, mix, save_picture, stroke, with_clip, write_sheet
from lettering import Pen
from menuwords import fitted
from palette import BLUE, BLUE_DARK, BLUE_LIGHT, CREAM, INK, NIGHT, PURPLE_DARK, PURPLE_LIGHT

IMAGES = MOD / "images"
TALK = 4, 20, 30, 12, 26, 8  # how high the mouth is open, two frames each


def write_json(path, record):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(json.dumps(record, indent="\t") + "\n")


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
    save_picture(str(IMAGES / "tide.png"), tide())
    save_picture(str(IMAGES / "storymenu" / "crab-shanty.png"), fitted("Crab shanty", Pen(width=1.08).sized(1.3), 372))
    save_picture(str(IMAGES / "achievements" / "sideways_star.png"), badge(BLUE, star_of_the_side))

    write_sheet(str(IMAGES / "menucharacters" / "Menu_Clack"), menu_frames(), colours=128)
    write_json(IMAGES / "menucharacters" / "clack.json", {
        "idle_anim": "clack idle", "image": "Menu_Clack", "position": [90, 110], "flipX": False, "scale": 1,
        "confirm_anim": "clack idle"})

    frames, expressions = faces()
    write_sheet(str(IMAGES / "dialogue" / "clack"), frames, colours=128)
    write_json(IMAGES / "dialogue" / "clack.json", {
        "image": "clack", "dialogue_pos": "left", "position": [0, -93], "scale": 1, "no_antialiasing": False,
        "animations": expressions})


if __name__ == "__main__":
    main()
