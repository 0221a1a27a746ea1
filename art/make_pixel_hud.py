#!/usr/bin/python3
"""Draws what the play field shows inside the hand-held game: arrows, holds, ratings, digits and the count-in."""

import math

import numpy
from PIL import Image

import palette
from kit import box, fill, rgba
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_DARK, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN, GREEN_DARK, GREEN_LIGHT,
    INK, NIGHT, NIGHT_DARK, PURPLE, PURPLE_DARK, PURPLE_LIGHT,
)
from pixel_letters import word_mask
from pixels import (
    FUR, FUR_DARK, GRID, PixelCanvas, STONE, STONE_DARK, doubled, enlarged, grown, painted,
)
from sheets import save_picture, write_sheet

UP = """
.................
........#........
.......###.......
......#####......
.....#######.....
....#########....
...###########...
..#############..
.###############.
..#############..
.....#######.....
.....#######.....
.....#######.....
.....#######.....
.....#######.....
.....#######.....
................."""
FLAME = """
.................
.................
.................
.................
........#........
.......###.......
......#####......
.....#######.....
.......###.......
.......###.......
.......###.......
.......###.......
.......###.......
.................
.................
.................
................."""
TURNS = 1, 2, 0, 3  # quarters to the left that bring it to left, down, up, right
CELL = 17


def mask_from(drawing):
    return numpy.array([[mark == "#" for mark in row] for row in drawing.split()])


def worn(mask, times=1):
    """The mask without its outermost pixels."""
    for _ in range(times):
        mask = ~grown(~mask)
    return mask


def lit(mask, x, y):
    """Pixels whose neighbour in this direction lies outside."""
    return mask & ~numpy.roll(mask, (-y, -x), (0, 1))


def shaded(mask):
    return lit(mask, 1, 0) | lit(mask, 0, 1)


def note(mask, tones, flame):
    """A paper lantern: dark edge, light where the sun comes from, its flame in the middle."""
    plain, dark, light = tones
    return painted(
        (grown(mask), INK), (mask, plain), (shaded(mask), dark), (lit(mask, -1, 0) | lit(mask, 0, -1), light),
        (flame, CREAM_LIGHT),
    )


def receptor(mask, _, flame):
    return painted(
        (grown(mask), INK), (mask, STONE), (shaded(mask), STONE_DARK), (worn(mask), NIGHT), (flame, NIGHT_DARK)
    )


def pressed(mask, tones, flame):
    small = worn(mask)
    return painted((mask, INK), (small, tones[1]), (flame, tones[0]))


def flash(mask, tones, flame):
    return painted((grown(mask), tones[2]), (mask, CREAM_LIGHT))


def glow(mask, tones, flame):
    return painted((grown(mask), INK), (mask, tones[2]), (flame, CREAM_LIGHT))


def burnt(mask, tones, flame):
    rows, columns = numpy.indices(mask.shape)
    cross = worn(mask, 2) & ((abs(rows - columns) < 2) | (abs(rows + columns - CELL + 1) < 2))
    return painted(
        (grown(mask), INK), (mask, FUR), (worn(mask), NIGHT_DARK), (grown(cross) & worn(mask), FUR_DARK),
        (cross, AMBER_LIGHT),
    )


def arrows(rows):
    sheet = Image.new("RGBA", (4 * CELL, len(rows) * CELL))
    for row, draw in enumerate(rows):
        for lane, turns in enumerate(TURNS):
            mask, flame = (numpy.rot90(mask_from(drawing), turns) for drawing in (UP, FLAME))
            sheet.paste(draw(mask, LANES[lane], flame), (lane * CELL, row * CELL))
    return sheet


def holds(lanes):
    """Bodies above, ends below, 7 x 6 each. All rows of a body are alike: the game stretches them."""
    sheet = Image.new("RGBA", (28, 12))
    for lane, (plain, dark, light) in enumerate(lanes):
        for x, colour in enumerate((INK, light, plain, plain, plain, dark, INK)):
            for y in range(12):
                inset = max(0, y - 8)
                if inset <= x <= 6 - inset:
                    edge = y > 8 and x in (inset, 6 - inset) or y == 11
                    tone = tuple(round(255 * part) for part in rgba(INK if edge else colour))
                    sheet.putpixel((lane * 7 + x, y), tone)
    return sheet


SPLASH, SPLASH_TIMES = 56, (0.15, 0.4, 0.6, 0.78, 0.92)


def splash(tones, variant, time):
    """Sparks that fly off a receptor; its middle is free at once."""
    canvas = PixelCanvas(SPLASH, SPLASH)
    plain, dark, light = tones
    count, middle = (8, 10)[variant - 1], SPLASH / 2
    for i in range(count):
        angle = math.tau * (i + 0.5 * (variant - 1)) / count
        reach = 9 + 17 * time * (1, 0.8)[i % 2]
        size = max(1, round((5 if i % 2 else 4) * (1.1 - time)))
        x, y = (round(middle + reach * part - size / 2) for part in (math.cos(angle), math.sin(angle)))
        fill(canvas.context, box(x - 1, y - 1, size + 2, size + 2, 0), INK if time < 0.8 else dark)
        fill(canvas.context, box(x, y, size, size, 0), (light, plain)[i % 2])
    return enlarged(canvas.image())


def splashes():
    return [
        (f"note splash {colour} {variant}{i:04}", splash(tones, variant, time), (0, 0, SPLASH * GRID, SPLASH * GRID))
        for colour, tones in zip(("purple", "blue", "green", "red"), LANES)
        for variant in (1, 2)
        for i, time in enumerate(SPLASH_TIMES)
    ]


LANES = [tuple(getattr(palette, colour + ending) for ending in ("", "_DARK", "_LIGHT"))
         for colour in ("PURPLE", "BLUE", "GREEN", "RED")]
RATINGS = {
    "marv": ("BEAMING!", AMBER, AMBER_DARK, AMBER_LIGHT), "sick": ("BRIGHT!", GREEN, GREEN_DARK, GREEN_LIGHT),
    "good": ("STEADY", BLUE, BLUE_DARK, palette.BLUE_LIGHT), "bad": ("FOGGY", PURPLE, PURPLE_DARK, PURPLE_LIGHT),
    "shit": ("SOGGY", STONE, STONE_DARK, CREAM), "combo": ("COMBO", CREAM, CREAM_DARK, CREAM_LIGHT),
}


def lettered(mask, colour, shade, light):
    """Letters with a thick edge, light above and shaded below."""
    mask = numpy.pad(mask, 2)
    rows = numpy.indices(mask.shape)[0]
    below = numpy.roll(grown(mask), 1, 0)
    return painted(
        (grown(mask) | below, INK), (mask, colour), (mask & (rows < 4), light), (mask & (rows == 8), shade)
    )


def digit(name):
    """As narrow as its outline allows: the game sets them close."""
    mask = numpy.pad(word_mask(name), 1)
    foot = numpy.indices(mask.shape)[0] == 7
    return painted((grown(mask), INK), (mask, CREAM_LIGHT), (mask & foot, CREAM_DARK))


def count(text, colour, shade, light):
    """Letters four times as large, their stairs smoothed."""
    mask = doubled(doubled(numpy.pad(word_mask(text), 1)))
    mask = numpy.pad(mask, 3)
    rows = numpy.indices(mask.shape)[0]
    edge = grown(grown(mask))
    edge |= numpy.roll(edge, 2, 0)
    return painted(
        (edge, INK), (mask, colour), (mask & (rows < mask.shape[0] * 0.45), light),
        (mask & ~numpy.roll(mask, -2, 0), shade), (lit(mask, 0, -1), CREAM_LIGHT),
    )


def main():
    save_picture("pixelUI/NOTE_assets.png", arrows((receptor, note, pressed, flash, glow)))
    save_picture("pixelUI/HURTNOTE_assets.png", arrows((receptor, burnt, pressed, flash, glow)))
    save_picture("pixelUI/NOTE_assetsENDS.png", holds(LANES))
    save_picture("pixelUI/HURTNOTE_assetsENDS.png", holds([(NIGHT_DARK, FUR_DARK, FUR)] * 4))
    write_sheet("pixelUI/noteSplashes", splashes())
    for name, (text, *tones) in RATINGS.items():
        save_picture(f"pixelUI/{name}-pixel.png", lettered(word_mask(text), *tones))
    for name in "0123456789":
        save_picture(f"pixelUI/num{name}-pixel.png", digit(name))
    go = AMBER, AMBER_DARK, AMBER_LIGHT
    for name, text, lane in (("ready", "2", LANES[1]), ("set", "1", LANES[2]), ("date", "GO!", go)):
        save_picture(f"pixelUI/{name}-pixel.png", count(text, *lane))


if __name__ == "__main__":
    main()
