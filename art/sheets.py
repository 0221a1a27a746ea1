#!/usr/bin/python3
"""Sheets: many frames packed into one picture, with an XML list that says where each lies.

Run with finished sheets (paths without ending) to look at them: sheets.py assets/images/characters/keeper -o look.png
"""

import argparse
import random
import shutil
import subprocess
import sys
import xml.etree.ElementTree as ElementTree
from pathlib import Path
from xml.sax.saxutils import quoteattr

from PIL import Image, ImageDraw, ImageFont

from images import as_image

for tool in ("pngquant", "optipng"):
    if not shutil.which(tool):
        sys.exit(f"{tool} is missing: apt install {tool}")

ASSETS = Path(__file__).resolve().parent.parent / "assets"
IMAGES = ASSETS / "images"  # the paths of sheets and pictures are below it, whole ones excepted
LARGEST_SIDE = 8192
COMMON_SIDE = 4096  # every graphics card takes this; larger sheets only if nothing else fits
GAP = 2  # keeps a smoothed frame from showing its neighbour's edge
SHUFFLES = 60000  # shared among the frames: with many small ones a sheet is tight anyway
SIZES = (  # the largest frames are packed first, and none of these measures is the best for every sheet
    lambda width, height: (height, width),
    lambda width, height: (width, height),
    lambda width, height: width * height,
)


def write_sheet(path, frames, colours=256, dither=False, seamless=()):
    """Writes `path`.png and .xml from (name, picture) pairs, listed in this order.

    Equal frames are stored once. `colours` 0 keeps all colours; dithering is for soft gradients.
    A pair may have a third part, (x, y, width, height): the space that the game reckons with,
    where the picture reaches over it or stays within. Frames named in `seamless` are set one above the
    other in the game: their first and last rows go on past the edge, or smoothing would show gaps.
    """
    trimmed = [(name, *_trim(as_image(picture), *space)) for name, picture, *space in frames]
    distinct = {_identity(image): image for name, image, frame in trimmed}
    places, width, height = pack({key: image.size for key, image in distinct.items()})
    sheet = Image.new("RGBA", (width, height))
    for key, image in distinct.items():
        sheet.paste(image, places[key])
    for key, image in {_identity(image): image for name, image, _ in trimmed if name in seamless}.items():
        x, y = places[key]
        sheet.paste(image.crop((0, 0, image.width, 1)), (x, y - 1))
        sheet.paste(image.crop((0, image.height - 1, image.width, image.height)), (x, y + image.height))
    save_picture(f"{path}.png", sheet, colours, dither)
    _write_list(path, [(name, places[_identity(image)], image.size, frame) for name, image, frame in trimmed])


def save_picture(path, picture, colours=256, dither=False):
    """Writes a PNG as small as it gets without visible loss."""
    path = IMAGES / path
    path.parent.mkdir(parents=True, exist_ok=True)
    as_image(picture).save(path)
    if colours:
        # status 98 and 99: the palette would be larger or visibly worse, the full picture stays
        command = ["pngquant", "--force", "--skip-if-larger", "--strip", "--speed", "1", "--quality", "80-100",
                   "--output", path, str(colours), path] + ([] if dither else ["--nofs"])
        status = subprocess.run(command).returncode
        if status not in (0, 98, 99):
            raise RuntimeError(f"pngquant failed on {path} with status {status}")
    subprocess.run(["optipng", "-quiet", "-o2", "-strip", "all", path], check=True)


def read_sheet(path, whole=False):
    """The (name, image) pairs of a finished sheet, each frame at its untrimmed size.

    Where pictures reach over that, they are cut, unless they are to be `whole`.
    """
    sheet = Image.open(IMAGES / f"{path}.png").convert("RGBA")
    frames = []
    for entry in ElementTree.parse(IMAGES / f"{path}.xml").getroot():
        number = {key: int(value) for key, value in entry.items() if key != "name"}
        x, y, width, height = (number[key] for key in ("x", "y", "width", "height"))
        left, top = -number.get("frameX", 0), -number.get("frameY", 0)
        right, bottom = number.get("frameWidth", width), number.get("frameHeight", height)
        if whole:
            right, bottom = max(right, left + width) - min(left, 0), max(bottom, top + height) - min(top, 0)
            left, top = max(left, 0), max(top, 0)
        frame = Image.new("RGBA", (right, bottom))
        frame.paste(sheet.crop((x, y, x + width, y + height)), (left, top))
        frames.append((entry.get("name"), frame))
    return frames


def contact_sheet(path, frames, columns=8, cell=200, background="#6B7FA8"):
    """All frames side by side with their names, to judge them by eye."""
    font = ImageFont.load_default()
    rows = -(-len(frames) // columns)
    sheet = Image.new("RGBA", (columns * cell, rows * (cell + 14)), background)
    draw = ImageDraw.Draw(sheet)
    for i, (name, picture) in enumerate(frames):
        x, y = i % columns * cell, i // columns * (cell + 14)
        image = as_image(picture)
        scale = min((cell - 4) / image.width, (cell - 4) / image.height, 1)
        image = image.resize((max(1, round(image.width * scale)), max(1, round(image.height * scale))), Image.LANCZOS)
        sheet.alpha_composite(image, (x + (cell - image.width) // 2, y + (cell - image.height) // 2))
        draw.rectangle((x, y, x + cell - 1, y + cell + 13), outline="#54658C")
        draw.text((x + 4, y + cell), name, fill="white", font=font)
    sheet.convert("RGB").save(path)


def _trim(image, space=None):
    """The visible part, and (x, y, width, height) of the whole frame as seen from it."""
    visible = image.getchannel("A").getbbox() or (0, 0, 1, 1)
    x, y, width, height = space or (0, 0, image.width, image.height)
    return image.crop(visible), (x - visible[0], y - visible[1], width, height)


def _identity(image):
    return image.size, image.tobytes()


def pack(sizes, step=5):
    """Places for all frames in the smallest sheet found, as ({key: (x, y)}, width, height)."""
    area = sum((width + GAP) * (height + GAP) for width, height in sizes.values())
    widest = max(width for width, _ in sizes.values()) + GAP
    limits = {min(max(widest, int(area ** 0.5 * percent / 100)), LARGEST_SIDE) for percent in range(60, 200, step)}
    orders = [sorted(sizes, key=lambda key: size(*sizes[key]), reverse=True) for size in SIZES]
    attempts = [(_pack_within(sizes, limit, order), limit, order) for limit in sorted(limits) for order in orders]
    attempts = sorted((attempt for attempt in attempts if attempt[0][2] <= LARGEST_SIDE), key=_cost)
    if not attempts:
        raise ValueError(f"these frames need more than {LARGEST_SIDE} x {LARGEST_SIDE} pixels")
    best = min((_improved(sizes, attempt) for attempt in attempts[:4]), key=_cost)
    if max(best[0][1:]) > COMMON_SIDE and step > 1:
        return pack(sizes, 1)  # among more widths there may be one that fits
    return best[0]


def _cost(attempt):
    """What makes a sheet dear: a side beyond the common one, then its area."""
    (_, width, height), *_ = attempt
    return max(width, height) > COMMON_SIDE, width * height


def _improved(sizes, best):
    """Lets frames change places at random as long as the sheet gets no larger."""
    chance = random.Random(1)  # the same frames give the same sheet
    for _ in range(SHUFFLES // len(sizes)):
        _, limit, order = best
        order = list(order)
        order.insert(chance.randrange(len(order)), order.pop(chance.randrange(len(order))))
        attempt = _pack_within(sizes, limit, order), limit, order
        if attempt[0][2] <= LARGEST_SIDE:
            best = min(attempt, best, key=_cost)
    return best


def _pack_within(sizes, limit, order):
    """Fills the lowest gap again and again, with the first frame in `order` that is narrow enough."""
    skyline = [(0, 0, limit)]  # (x, y, width), from left to right
    places, waiting = {}, list(order)
    while waiting:
        number = min(range(len(skyline)), key=lambda i: skyline[i][1])
        x, y, room = skyline[number]
        key = next((key for key in waiting if sizes[key][0] + GAP <= room), None)
        if key is None:
            beside = skyline[max(number - 1, 0) : number] + skyline[number + 1 : number + 2]
            skyline[number] = x, min(top for _, top, _ in beside), room
        else:
            waiting.remove(key)
            places[key] = x, y
            width, height = sizes[key][0] + GAP, sizes[key][1] + GAP
            skyline[number : number + 1] = [(x, y + height, width), (x + width, y, room - width)]
        skyline = _joined(skyline)
    right = max(places[key][0] + width for key, (width, _) in sizes.items())
    bottom = max(places[key][1] + height for key, (_, height) in sizes.items())
    return places, right, bottom


def _joined(skyline):
    """Neighbours of one height become one gap."""
    joined = []
    for x, y, width in skyline:
        if joined and joined[-1][1] == y:
            joined[-1] = joined[-1][0], y, joined[-1][2] + width
        elif width:
            joined.append((x, y, width))
    return joined


def _write_list(path, entries):
    with open(IMAGES / f"{path}.xml", "w", encoding="utf-8") as file:
        file.write('<?xml version="1.0" encoding="utf-8"?>\n')
        file.write(f"<TextureAtlas imagePath={quoteattr(Path(path).name + '.png')}>\n")
        for name, (x, y), (width, height), frame in entries:
            untrimmed = frame == (0, 0, width, height)
            whole = "" if untrimmed else ' frameX="%d" frameY="%d" frameWidth="%d" frameHeight="%d"' % frame
            file.write(f'\t<SubTexture name={quoteattr(name)} x="{x}" y="{y}" '
                       f'width="{width}" height="{height}"{whole}/>\n')
        file.write("</TextureAtlas>\n")


if __name__ == "__main__":
    arguments = argparse.ArgumentParser(description=__doc__.splitlines()[0])
    arguments.add_argument("sheets", nargs="+", type=Path)
    arguments.add_argument("-o", "--output", default="contact.png")
    arguments.add_argument("--columns", type=int, default=8)
    arguments.add_argument("--cell", type=int, default=200)
    chosen = arguments.parse_args()
    every_frame = [frame for sheet in chosen.sheets for frame in read_sheet(sheet.resolve(), whole=True)]
    contact_sheet(chosen.output, every_frame, chosen.columns, chosen.cell)
