#!/usr/bin/python3
"""The letters of all menus and dialogues: assets/images/alphabet.

Each is drawn three times by a slightly shaking hand, so that a text lives. The game sets bold letters
by their tops and plain ones by their bottoms, then lifts some by a fixed number of pixels; a frame's
space makes up for that lift, so that every sign ends where it stands in `glyphs.py`.
"""

import math
import zlib

import glyphs
from kit import write_sheet
from lettering import Pen, Wobble, extent, inked, mask_of, strokes_of

BOLD = Pen()
PLAIN = Pen(height=46, nib=(5.2, 4.4), outline=4, shadow=(1.4, 2.2), width=1.02)

BOLD_LIFTS = {
    "á": 36, "ó": 36, "í": 35, "ê": 35, "ô": 35, "é": 34, "ú": 32, "õ": 30, "ã": 28, "â": 28, "ñ": 27, "ï": 23,
    "ü": 20, "reverse exclamation": 16, "reverse question": 13, "exclamation": 10, "ç": 5, "(": 5, ")": 5,
    "question": 4, "<": 4, ">": 4, "&": 2, "start quote": -5, "end quote": -5, "+": -12, "-": -30, "period": -44,
}
PLAIN_LIFTS = {
    "apostrophe": 32, "quote": 32, "ª": 30, "º": 30, "*": 28, "^": 28, "start quote": 24, "end quote": 24,
    "-": 16, "~": 16, "+": 7, ":": 2, "]": -1, ";": -2, "comma": -6,
}

DRAWINGS, HOLD = 3, 3      # each drawing stays for so many frames
MARGIN = 40                # room above and below the capitals
OVERLAP = 5                # neighbours share part of their outlines


def letter_frames(name, style, pen, small, space):
    """All frames of one animation; `space` tells (top, height) from the upper edge of the capitals."""
    strokes = strokes_of(name, small)
    left, right = (side * pen.unit * pen.width for side in extent(strokes))
    reach_x, reach_y = pen.reach
    width = math.ceil(right - left + 2 * reach_x) + 2
    origin = reach_x + 1 - left, MARGIN + reach_y
    frames = []
    for drawing in range(DRAWINGS):
        wobble = Wobble(zlib.crc32(f"{name} {style} {drawing}".encode()), 0.9 if pen is BOLD else 0.6)
        picture = inked(mask_of(strokes, pen, (width, 2 * MARGIN + 72), origin, wobble), pen)
        frames.append((picture, (OVERLAP // 2 + 1, MARGIN + space[0], width - OVERLAP - 2, space[1])))
    return [(f"{name} {style}{i:04}", *frames[i // HOLD]) for i in range(DRAWINGS * HOLD)]


def capital_height(pen):
    return round(pen.height + 2 * pen.reach[1])


def bold(name):
    lift = BOLD_LIFTS.get(name, 0)
    return letter_frames(name, "bold", BOLD, False, (-lift, capital_height(BOLD) + lift))


def plain(name, style, small=False):
    lift = 0 if style != "normal" else PLAIN_LIFTS.get(name, 0)
    return letter_frames(name, style, PLAIN, small, (0, capital_height(PLAIN) - lift))


def all_frames():
    frames = []
    for letter in [*glyphs.CAPITALS, *glyphs.ACCENTED]:
        frames += bold(letter) + plain(letter, "uppercase") + plain(letter, "lowercase", small=True)
    for sign in [*glyphs.DIGITS, *glyphs.SYMBOLS]:
        frames += bold(sign) + plain(sign, "normal")
    return frames


if __name__ == "__main__":
    write_sheet("alphabet", all_frames())
