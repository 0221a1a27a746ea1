#!/usr/bin/python3
"""Words of the menus: main menu entries, the title's press-enter line, difficulties, week titles."""

import math

import palette
from kit import Canvas, save_picture, write_sheet
from lettering import Pen, Wobble, word
from make_harbour import lantern
from palette import AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, CREAM, GREEN, PURPLE, RED

ENTRIES = {"story_mode": "Story mode", "freeplay": "Freeplay", "mods": "Mods", "awards": "Awards",
           "credits": "Credits", "donate": "Donate", "options": "Options"}
ENTRY_HEIGHT = 130
PLAIN_ENTRY = Pen(width=1.1).sized(1.2)
CHOSEN_ENTRY = Pen(width=1.1).sized(1.36, outline=7, colour=AMBER_LIGHT, shade=AMBER)


def entry_frames(name, text):
    """Both animations in one size, because the game sets them by their corners."""
    size = word(text, CHOSEN_ENTRY).width + 236, ENTRY_HEIGHT
    frames = []
    for i in range(3):
        picture = word(text, PLAIN_ENTRY, size, wobble=Wobble(i, 0.8))
        frames += [(f"{name} basic{i * 4 + step:04}", picture) for step in range(4)]
    for i in range(8):
        picture = chosen(text, size, i / 8)
        frames += [(f"{name} white{i * 2 + step:04}", picture) for step in range(2)]
    return frames


def chosen(text, size, time):
    """A wave runs through the letters, between two lanterns that swing."""
    canvas = Canvas(*size)
    for x, colour, phase in ((62, RED, 0), (size[0] - 62, BLUE, 0.5)):
        context = canvas.context
        context.save()
        context.translate(x, 22)
        context.rotate(0.16 * math.sin(math.tau * (time + phase)))
        lantern(context, 0, 43, 1.5, colour)
        context.restore()
    picture = canvas.image()
    picture.alpha_composite(word(text, CHOSEN_ENTRY, size, lambda part: (
        5 * math.sin(math.tau * (time - part)), 3 * math.cos(math.tau * (time - part)))))
    return picture


# The title's line is white, since the game tints it; the rim behind it keeps its colour.

ENTER_TEXT, ENTER_SIZE = "Press enter to sing", (1000, 84)
ENTER_PEN = Pen(width=1.0).sized(0.98, colour="#FFFFFF", shade="#C9D0E8")


def enter_frames():
    frames = []
    for i in range(3):
        picture = word(ENTER_TEXT, ENTER_PEN, ENTER_SIZE, wobble=Wobble(i, 0.8))
        frames += [(f"ENTER IDLE{i * 4 + step:04}", picture) for step in range(4)]
    bright = ((palette.RED, palette.RED_DARK), (AMBER, AMBER_DARK), (GREEN, palette.GREEN_DARK),
              (BLUE, palette.BLUE_DARK), (PURPLE, palette.PURPLE_DARK))
    for i in range(5):
        picture = word(ENTER_TEXT, ENTER_PEN, ENTER_SIZE, lambda part: (3 * math.sin(9 * part + i * math.tau / 5), 0),
                       bright[i:] + bright[:i])
        frames += [(f"ENTER PRESSED{i * 3 + step:04}", picture) for step in range(3)]
    rim = ENTER_PEN.sized(1, colour=CREAM, shade=CREAM, ink=CREAM, outline=ENTER_PEN.outline + 4)
    frames.append(("ENTER RIM0000", word(ENTER_TEXT, rim, ENTER_SIZE)))
    still = ENTER_PEN.sized(1, colour=AMBER_LIGHT, shade=AMBER)
    return frames + [("ENTER FREEZE0000", word(ENTER_TEXT, still, ENTER_SIZE))]


DIFFICULTIES = {"easy": (GREEN, palette.GREEN_DARK), "normal": (AMBER, AMBER_DARK), "hard": (RED, palette.RED_DARK)}
WEEKS = {"tutorial": "First lesson", "week1": "The keeper", "week2": "Cliff light", "week3": "Last tram home",
         "week4": "Full throttle", "week5": "Winter market", "week6": "Inside the game", "week7": "The tin admiral"}


def fitted(text, pen, limit):
    """The word as large as `pen` has it, or smaller if it would be wider than `limit`."""
    width = word(text, pen).width
    return word(text, pen if width <= limit else pen.sized(limit / width * 0.985))


if __name__ == "__main__":
    for name, text in ENTRIES.items():
        write_sheet(f"mainmenu/menu_{name}", entry_frames(name, text))
    write_sheet("titleEnter", enter_frames())
    for name, (colour, shade) in DIFFICULTIES.items():
        save_picture(f"menudifficulties/{name}.png", word(name, Pen(width=1.08, colour=colour, shade=shade).sized(0.95)))
    save_picture("Menu_Tracks.png", word("Tracks", Pen(colour=AMBER_LIGHT, shade=AMBER).sized(0.72, outline=5)))
    for name, text in WEEKS.items():
        save_picture(f"storymenu/{name}.png", fitted(text, Pen(width=1.08).sized(1.3), 372))
