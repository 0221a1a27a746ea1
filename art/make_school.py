#!/usr/bin/python3
"""Draws the school inside the hand-held game, and the same place when its memory leaks."""

import math
import random

from PIL import Image

from cast.glitch import broken_rows
from game_folk import crowd_frames, draw_crowd
from kit import box, circle, ellipse, fill, polygon, with_clip
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_DARK, BLUE_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN, GREEN_DARK,
    GREEN_LIGHT, INK, NIGHT, NIGHT_DARK, NIGHT_LIGHT, PURPLE, PURPLE_DARK, RED, RED_DARK,
)
from pixels import (
    BARK, BARK_DARK, BLOSSOM, BLOSSOM_DARK, BLOSSOM_LIGHT, GRID, LEAF_DARK, PixelCanvas, SKY, SKY_LIGHT, STONE,
    STONE_DARK, enlarged, recoloured,
)
from sheets import IMAGES, save_picture, write_sheet

WIDTH, HEIGHT = 350, 190  # of sky, school, street and petals: the game gives them one width
YARD = 116  # where the yard begins, in school and street


def rectangle(context, x, y, width, height, colour):
    fill(context, box(x, y, width, height, 0), colour)


def dots(context, places, colour):
    for x, y in places:
        rectangle(context, x, y, 1, 1, colour)


# Sky and sea


def sky():
    canvas = PixelCanvas(WIDTH, HEIGHT)
    context = canvas.context
    rectangle(context, 0, 0, WIDTH, HEIGHT, SKY)
    rectangle(context, 0, 46, WIDTH, 30, SKY_LIGHT)
    for row, gap in ((45, 2), (44, 4), (42, 4)):  # the one place where two colours meet softly
        dots(context, [(x, row) for x in range(row % gap, WIDTH, gap)], SKY_LIGHT)
    for x, y, size in ((30, 26, 1.0), (112, 40, 0.7), (176, 20, 1.2), (262, 34, 0.9), (330, 24, 1.0)):
        _cloud(context, x, y, size)
    rectangle(context, 0, 70, WIDTH, HEIGHT, BLUE)
    rectangle(context, 0, 70, WIDTH, 1, BLUE_LIGHT)
    chance = random.Random(4)
    for _ in range(110):
        y = chance.randrange(72, 130)
        rectangle(context, chance.randrange(WIDTH), y, 2 + (y - 70) // 8, 1, chance.choice((BLUE_LIGHT, BLUE_DARK)))
    _boat(context, 24, 70)
    _island(context, 186, 70)
    return canvas.image()


def _cloud(context, x, y, size):
    def puffs():
        for colour, lift in ((SKY_LIGHT, 0), (CREAM_LIGHT, -2)):
            for a, b, radius in ((-15, 2, 6), (-6, -2, 9), (7, -1, 8), (16, 3, 5)):
                fill(context, ellipse(x + a * size, y + b * size + lift, radius * size, radius * size * 0.8), colour)

    with_clip(context, box(x - 40, y - 40, 80, 40 + round(4 * size), 0), puffs)  # flat below


def _boat(context, x, horizon):
    fill(context, polygon([(x, horizon - 14), (x, horizon - 3), (x - 8, horizon - 3)], 0), CREAM_LIGHT)
    fill(context, polygon([(x + 2, horizon - 11), (x + 2, horizon - 3), (x + 7, horizon - 3)], 0), BLOSSOM)
    rectangle(context, x - 8, horizon - 2, 16, 2, RED_DARK)
    rectangle(context, x - 6, horizon, 12, 1, RED_DARK)


def _island(context, x, horizon):
    fill(context, ellipse(x, horizon, 20, 7), GREEN_DARK)
    fill(context, ellipse(x - 3, horizon - 1, 15, 5), GREEN)
    rectangle(context, x - 24, horizon, 48, 8, BLUE)
    rectangle(context, x - 20, horizon, 40, 1, CREAM)


# The school, whose tower is a lighthouse


def school():
    canvas = PixelCanvas(WIDTH, HEIGHT)
    context = canvas.context
    _wing(context, 62, 74, 150)
    _tower(context, 198, 36)
    _gate_house(context, 118, 66)
    for x in range(40, 250, 9):  # a hedge hides where the walls begin
        fill(context, circle(x, YARD - 2 - x % 2, 7), LEAF_DARK)
    for x in range(40, 250, 9):
        fill(context, circle(x - 1, YARD - 4 - x % 2, 5), GREEN_DARK)
    rectangle(context, 30, YARD + 2, 230, 12, LEAF_DARK)
    return canvas.image()


def _roof(context, x, y, width, height, overhang=4):
    """Rows of tiles, each a little wider than the one above."""
    for row in range(height):
        inset = round((height - row) * 0.5)
        rectangle(context, x - overhang + inset, y + row, width + 2 * (overhang - inset), 1,
                  (STONE_DARK, NIGHT_LIGHT, NIGHT_LIGHT)[row % 3])
    for row in range(1, height, 3):
        inset = round((height - row) * 0.5)
        start = x - overhang + inset + (row // 3 % 2) * 3
        dots(context, [(tile, row + y) for tile in range(start + 2, x + width + overhang - inset, 6)], NIGHT)
    rectangle(context, x - overhang, y + height, width + 2 * overhang, 1, INK)


def _window(context, x, y, open_up=False):
    rectangle(context, x - 1, y - 1, 12, 15, BARK_DARK)
    rectangle(context, x, y, 10, 13, BLUE_LIGHT)
    fill(context, polygon([(x, y + 8), (x + 8, y), (x + 10, y), (x + 10, y + 3), (x, y + 13)], 0), SKY_LIGHT)
    rectangle(context, x, y + 6, 10, 1, BARK_DARK)
    rectangle(context, x + 4, y, 1, 13, BARK_DARK)
    rectangle(context, x - 2, y + 14, 14, 2, CREAM_LIGHT)
    if open_up:  # somebody waters flowers there
        dots(context, [(x - 1, y + 13), (x + 3, y + 12), (x + 7, y + 13), (x + 10, y + 12)], RED)
        dots(context, [(x + 1, y + 13), (x + 5, y + 13), (x + 9, y + 13)], GREEN_DARK)


def _wing(context, x, y, width):
    rectangle(context, x, y + 6, width, YARD - y, CREAM)
    rectangle(context, x, y + 6, 1, YARD - y, BARK_DARK)
    rectangle(context, x + width - 1, y + 6, 1, YARD - y, BARK_DARK)
    rectangle(context, x + 1, YARD - 12, width - 2, 14, CREAM_DARK)
    _roof(context, x, y - 10, width, 16)
    rectangle(context, x + 1, y + 7, width - 2, 2, CREAM_DARK)  # the roof's shadow
    for number, left in enumerate(range(x + 8, x + width - 10, 17)):
        _window(context, left, y + 14, open_up=number % 3 == 1)


def _gate_house(context, x, y):
    rectangle(context, x, y + 4, 34, YARD - y, CREAM_LIGHT)
    for side in (x, x + 33):
        rectangle(context, side, y + 4, 1, YARD - y, BARK_DARK)
    _roof(context, x, y - 8, 34, 12)
    fill(context, circle(x + 17, y + 12, 6), BARK_DARK)
    fill(context, circle(x + 17, y + 12, 5), CREAM_LIGHT)
    rectangle(context, x + 17, y + 9, 1, 4, INK)
    rectangle(context, x + 17, y + 12, 3, 1, INK)
    rectangle(context, x + 7, y + 24, 20, 30, BARK_DARK)
    rectangle(context, x + 8, y + 25, 18, 30, BARK)
    rectangle(context, x + 17, y + 25, 1, 30, BARK_DARK)
    dots(context, [(x + 15, y + 38), (x + 19, y + 38)], AMBER_LIGHT)


def _tower(context, x, y):
    rectangle(context, x - 11, y + 16, 22, YARD - y, INK)
    for row in range(y + 16, YARD, 10):
        rectangle(context, x - 10, row, 20, 10, RED if (row - y) // 10 % 2 else CREAM_LIGHT)
        rectangle(context, x + 5, row, 5, 10, RED_DARK if (row - y) // 10 % 2 else CREAM_DARK)
    rectangle(context, x - 13, y + 14, 26, 3, INK)
    rectangle(context, x - 12, y + 14, 24, 2, STONE_DARK)
    rectangle(context, x - 8, y + 4, 16, 10, INK)
    rectangle(context, x - 7, y + 4, 14, 10, AMBER_LIGHT)
    rectangle(context, x - 3, y + 4, 6, 10, CREAM_LIGHT)
    for post in (x - 4, x + 3):
        rectangle(context, post, y + 4, 1, 10, AMBER_DARK)
    for row in range(6):
        rectangle(context, x - 3 - row, y - 2 + row, 6 + 2 * row, 1, RED_DARK if row > 3 else RED)
    rectangle(context, x - 1, y - 6, 2, 4, INK)


# The yard


def street():
    canvas = PixelCanvas(WIDTH, HEIGHT)
    context = canvas.context
    chance = random.Random(7)
    rectangle(context, 0, YARD, WIDTH, HEIGHT, GREEN_DARK)
    for _ in range(260):
        x, y = chance.randrange(WIDTH), chance.randrange(YARD, YARD + 12)
        rectangle(context, x, y, 1, 2, GREEN)
    for x in range(0, WIDTH, 3):  # blades along the edge
        rectangle(context, x, YARD - 1 - chance.randrange(2), 2, 3, GREEN_DARK)
    rectangle(context, 0, YARD + 10, WIDTH, HEIGHT, BARK)
    rectangle(context, 0, YARD + 11, WIDTH, HEIGHT, CREAM)
    rows = ((YARD + 11, 7, 22), (YARD + 18, 10, 30), (YARD + 28, 14, 42), (YARD + 42, 20, 58), (YARD + 62, 20, 76))
    for number, (top, height, width) in enumerate(rows):  # slabs grow towards us
        rectangle(context, 0, top + height - 1, WIDTH, 1, CREAM_DARK)
        for x in range(number % 2 * width // 2, WIDTH, width):
            rectangle(context, x, top, 1, height - 1, CREAM_DARK)
            if chance.random() < 0.3:
                rectangle(context, x + 3, top + 2, width // 3, 1, CREAM_LIGHT)
    for _ in range(90):  # petals that have arrived
        x, y = chance.randrange(WIDTH), chance.randrange(YARD + 6, HEIGHT - 2)
        rectangle(context, x, y, 2, 1, BLOSSOM)
        rectangle(context, x + 1, y - 1, 1, 1, BLOSSOM_LIGHT)
    for x in range(6, WIDTH, 46):
        _tulips(context, x, YARD + 5, chance)
    return canvas.image()


def _tulips(context, x, y, chance):
    for step in range(3):
        colour = chance.choice((RED, AMBER, PURPLE))
        rectangle(context, x + step * 5, y - 3 + step % 2, 1, 5, LEAF_DARK)
        rectangle(context, x + step * 5 - 1, y - 6 + step % 2, 3, 3, colour)


# Cherry trees


def crown(context, x, y, width, height, seed):
    """Many small bunches: dark ones below, light ones where the sun comes from."""
    chance = random.Random(seed)
    bunches = []
    for _ in range(width * height // 26):
        angle, reach = chance.uniform(0, math.tau), chance.random() ** 0.5
        bunches.append((math.cos(angle) * reach, math.sin(angle) * reach, chance.choice((3, 4, 4, 5))))
    for colour, shift, limit in (
        (BLOSSOM_DARK, (1, 2), 9), (BLOSSOM, (0, 0), 0.75), (BLOSSOM_LIGHT, (-2, -3), -0.35),
    ):
        for a, b, radius in bunches:
            if a * 0.5 + b < limit:
                size = radius if colour != BLOSSOM_LIGHT else radius - 2
                fill(context, circle(x + a * width / 2 + shift[0], y + b * height / 2 + shift[1], size), colour)


def trunk(context, x, top, foot, width):
    side = polygon([(x - width / 2, top), (x + width / 2, top), (x + width / 2, foot - 4), (x + width, foot),
                    (x - width, foot), (x - width / 2, foot - 4)], 0)
    fill(context, side, BARK_DARK)
    rectangle(context, round(x - width / 2) + 1, top, max(width // 3, 1), foot - top, BARK)


def trees_behind():
    canvas = PixelCanvas(280, 130)
    trees = (26, 46, 50, 34), (70, 58, 36, 26), (192, 56, 38, 26), (236, 44, 56, 36)
    for seed, (x, y, width, height) in enumerate(trees):
        trunk(canvas.context, x, y, 98, 6)
        crown(canvas.context, x, y, width, height, seed)
    return canvas.image()


FOLIAGE = 490, 320


def foliage(sway):
    """Branches that hang into the picture from both sides, above the notes."""
    canvas = PixelCanvas(*FOLIAGE)
    context = canvas.context
    for seed, (x, y, width, height) in enumerate(
        ((108, 156, 70, 46), (146, 146, 60, 30), (186, 138, 50, 26), (240, 132, 70, 26), (292, 140, 56, 28),
         (330, 150, 66, 40), (372, 160, 60, 60), (88, 190, 36, 40))
    ):
        shift = round(sway * (1 if seed % 2 else 0.6))
        crown(context, x + shift, y, width, height, seed + 20)
    return canvas.image()


def write_foliage():
    """Nineteen frames, four pictures: the wind comes and goes."""
    pictures = [foliage(sway) for sway in (0, 1, 2, 1)]
    width, height = FOLIAGE
    sheet = Image.new("RGBA", (width * 2, height * 2))
    places = [(0, 0), (width, 0), (0, height), (width, height)]
    for picture, place in zip(pictures, places):
        sheet.paste(picture, place)
    save_picture("weeb/weebTrees.png", sheet)
    order = [0] * 5 + [1] * 4 + [2] * 5 + [3] * 5
    lines = (f"trees_{number} = {places[picture][0]} {places[picture][1]} {width} {height}\n"
             for number, picture in enumerate(order))
    (IMAGES / "weeb/weebTrees.txt").write_text("".join(lines))


# Petals


FALL, DRIFT, PETAL_STEPS, PETAL_HOLD = 64, 30, 32, 3  # after a fall each petal is where another one began


def petals():
    chance = random.Random(11)
    flakes = [(chance.randrange(-60, WIDTH + 200), chance.randrange(FALL), chance.random()) for _ in range(18)]
    frames = []
    for step in range(PETAL_STEPS):
        canvas, time = PixelCanvas(WIDTH, HEIGHT), step / PETAL_STEPS
        for x, y, phase in flakes:
            for lap in range(-1, 4):
                left = round(x - DRIFT * (lap + time) + 3 * math.sin((time + phase) * math.tau))
                top = round(y + FALL * (lap + time))
                wide = math.sin((time * 2 + phase) * math.tau) > 0  # they turn as they fall
                rectangle(canvas.context, left, top, 3 if wide else 2, 1 if wide else 2, BLOSSOM)
                rectangle(canvas.context, left, top, 1, 1, BLOSSOM_LIGHT)
        picture = canvas.image()
        frames += [(f"PETALS ALL{step * PETAL_HOLD + i:04}", picture, (0, 0, WIDTH, HEIGHT)) for i in range(PETAL_HOLD)]
    return frames


# The crowd


CROWD = 300, 98


def crowd():
    frames = []
    for name, mood in (("BG girls group", "happy"), ("BG fangirls dissuaded", "afraid")):

        def picture(lean, hop, squash, mood=mood):
            canvas = PixelCanvas(*CROWD)
            draw_crowd(canvas.context, CROWD[0], 92, lean, hop if mood == "happy" else 0, squash, mood)
            return canvas.image()

        frames += [(f"{name}{number:04}", image, (0, 0, *CROWD)) for number, image in crowd_frames(picture)]
    return frames


# The same place with broken memory


EVIL = 320, 260
VIEW = 100, 220  # how far the camera has moved when it looks between the singers
WRONG_PALETTE = {
    SKY: NIGHT_DARK, SKY_LIGHT: NIGHT, CREAM_LIGHT: BARK_DARK, BLUE: PURPLE_DARK, BLUE_LIGHT: PURPLE, BLUE_DARK: NIGHT,
    CREAM: NIGHT_LIGHT, CREAM_DARK: NIGHT, GREEN_DARK: NIGHT, GREEN: PURPLE_DARK, LEAF_DARK: NIGHT_DARK,
    BLOSSOM: RED_DARK, BLOSSOM_LIGHT: RED, BLOSSOM_DARK: BARK_DARK, RED: GREEN_DARK, RED_DARK: LEAF_DARK,
    STONE_DARK: GREEN_DARK, NIGHT_LIGHT: LEAF_DARK, NIGHT: GREEN, AMBER_LIGHT: GREEN_LIGHT, AMBER_DARK: GREEN_DARK,
    BARK: NIGHT_DARK, BARK_DARK: INK, AMBER: GREEN, PURPLE: GREEN_DARK,
}
GHOSTLY = {
    **{colour: BLOSSOM_DARK for colour in (RED_DARK, AMBER, PURPLE_DARK, STONE_DARK, CREAM_DARK, PURPLE, GREEN_DARK)},
    **{
        colour: BLOSSOM
        for colour in (RED, AMBER_LIGHT, BLOSSOM_LIGHT, STONE, CREAM, SKY, SKY_LIGHT, GREEN, GREEN_LIGHT)
    },
}


def remembered_school():
    """All layers as one picture, where the evil school stands."""
    place = [start - side * (GRID - 1) / 2 for start, side in zip((400, 200), EVIL)]
    return recoloured(layers_within(EVIL, seen(place, (0.8, 0.9))), WRONG_PALETTE)


def seen(place, scroll):
    """Where something stands on the screen when the camera looks between the singers."""
    return [start - moved * factor for start, moved, factor in zip(place, VIEW, scroll)]


def layers_within(size, corner):
    """What lies behind the singers, from a corner on the screen."""
    picture = Image.new("RGBA", size, SKY)
    for layer, place, scroll in (
        (sky(), (0, 0), (0.1, 0.1)), (school(), (-200, 0), (0.6, 0.9)), (street(), (-200, 0), (0.95, 0.95)),
        (trees_behind(), (-30, 130), (0.9, 0.9)),
    ):
        left, top = (round((at - start) / GRID) for at, start in zip(seen(place, scroll), corner))
        _tile_across(picture, layer, left, top)
    return picture


def _tile_across(picture, layer, left, top):
    """Memory is read on and on: a layer that ends begins again."""
    whole = Image.new("RGBA", picture.size)
    for x in range(left - layer.width, picture.width, layer.width):
        whole.paste(layer, (x, top))
    picture.alpha_composite(whole)


def evil_school():
    """A loop of pictures, each broken a little differently."""
    memory, pictures = remembered_school(), []
    chance = random.Random(13)
    lost = [(chance.randrange(0, EVIL[0], 16), chance.randrange(96, 180, 8)) for _ in range(20)]
    for step in range(6):
        picture = memory.copy()
        for number, (x, y) in enumerate(lost):  # tiles that stand where others belong
            size = (8, 16, 24)[number % 3]
            source = (x * 7 + step // 3 * 16 * (number % 2)) % (EVIL[0] - 24), 100 + (y * 5) % 90
            picture.paste(memory.crop((*source, source[0] + size, source[1] + 8)), (x, y))
        pictures.append(_leaning_rows(picture, step / 6))
    return pictures


def _leaning_rows(picture, time):
    result = Image.new("RGBA", picture.size)
    for y in range(picture.height):
        wave = 2.4 * math.sin(y / 13 + time * math.tau) if y < 198 else 0  # the ground holds still
        shift = round(wave) + (9 if 128 + round(time * 30) <= y < 131 + round(time * 30) else 0)
        row = picture.crop((0, y, picture.width, y + 1))
        for lap in (-1, 0, 1):
            result.paste(row, (shift + lap * picture.width, y))
    return result


def ghouls():
    """What is left of the crowd: it comes up, sings along and is forgotten again."""
    frames = []
    for number in range(26):
        canvas = PixelCanvas(*CROWD)
        rise = min(number, 25 - number, 5) / 5
        draw_crowd(canvas.context, CROWD[0], 92, (-1, 1)[number // 4 % 2], 3 * (number // 2 % 2), 0.0, "afraid")
        picture = recoloured(canvas.image(), GHOSTLY)
        hidden = round((1 - rise) * 34)
        picture = picture.crop((0, 0, CROWD[0], CROWD[1] - 6 - hidden))
        whole = Image.new("RGBA", CROWD)
        whole.paste(picture, (0, hidden))
        frames.append((f"BG freaks glitch instance{number:04}", broken_rows(whole, number // 2), (0, 0, *CROWD)))
    return frames


def main():
    for name, draw in (("Sky", sky), ("School", school), ("Street", street), ("TreesBack", trees_behind)):
        save_picture(f"weeb/weeb{name}.png", draw())
    write_foliage()
    write_sheet("weeb/petals", petals())
    write_sheet("weeb/bgFreaks", crowd())
    pictures = evil_school()
    save_picture("weeb/animatedEvilSchool_low.png", pictures[0])
    loop = [picture for picture in pictures for _ in range(4)]
    write_sheet("weeb/animatedEvilSchool", [(f"background 2{i:04}", picture) for i, picture in enumerate(loop)])
    write_sheet("weeb/bgGhouls", ghouls())
    band = enlarged(layers_within((214, 65), (0, 200))).crop((0, 0, 1280, 386))
    save_picture("menubackgrounds/menu_school.png", band)


if __name__ == "__main__":
    main()
