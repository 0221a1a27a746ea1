"""Pixel art for the world inside the hand-held game: 32 colours, whole pixels, outlines one pixel wide.

A `PixelCanvas` takes the same shapes as `kit.Canvas`, so whoever exists as a drawing can enter the game:

    canvas = PixelCanvas(60, 70, 1 / GRID)   # shapes are given in the game's pixels, GRID of them make one here
    draw_fox(canvas.context, pose)
"""

import math

import cairo
import numpy
from PIL import Image

import palette
from kit import rgba

GRID = 6  # the game enlarges all this so many times
TURNS = 7.5  # degrees: parts turn by steps, else their edges crawl
INK = palette.INK
SKY, SKY_LIGHT = "#7CC8F2", "#C9F0F7"
BLOSSOM_DARK, BLOSSOM, BLOSSOM_LIGHT = "#D9568F", "#FF94BB", "#FFD2DF"
BARK, BARK_DARK = "#9C5A54", "#5E3350"
LEAF_DARK = "#17615E"
STONE, STONE_DARK = "#A9B4D6", "#6E7CAD"
FUR, FUR_DARK = "#FF8D57", "#CE522B"

COLOURS = (
    INK, palette.NIGHT_DARK, palette.NIGHT, palette.NIGHT_LIGHT, STONE_DARK, STONE,
    palette.CREAM_DARK, palette.CREAM, palette.CREAM_LIGHT,
    palette.PURPLE_DARK, palette.PURPLE, palette.PURPLE_LIGHT, palette.BLUE_DARK, palette.BLUE, SKY, SKY_LIGHT,
    LEAF_DARK, palette.GREEN_DARK, palette.GREEN, palette.GREEN_LIGHT,
    palette.RED_DARK, palette.RED, BLOSSOM_DARK, BLOSSOM, BLOSSOM_LIGHT,
    palette.AMBER_DARK, palette.AMBER, palette.AMBER_LIGHT, FUR_DARK, FUR, BARK_DARK, BARK,
)


class PixelContext(cairo.Context):
    """A cairo context without half measures: parts stand on whole pixels, and lines are one pixel wide or more."""

    def __new__(cls, surface):
        return super().__new__(cls, surface)

    def __init__(self, surface):
        self.surface = surface
        self.set_antialias(cairo.ANTIALIAS_NONE)
        self.set_line_join(cairo.LINE_JOIN_ROUND)
        self.set_line_cap(cairo.LINE_CAP_ROUND)

    def translate(self, x, y):
        super().translate(*self.device_to_user(*(round(place) for place in self.user_to_device(x, y))))

    def rotate(self, radians):
        step = math.radians(TURNS)
        super().rotate(round(radians / step) * step)

    def stroke(self):
        path, width = self.copy_path_flat(), self.get_line_width() * math.hypot(*self.user_to_device_distance(1, 0))
        closed = any(kind == cairo.PATH_CLOSE_PATH for kind, _ in path)
        if closed and width < 3 and self.get_source().get_rgba()[:3] == rgba(INK)[:3]:
            self._put(grown(self._filled(path)))
        elif width < 1.6:
            self._put(self._line(path))
        else:
            super().stroke()
        self.new_path()

    def _filled(self, path):
        mask = cairo.ImageSurface(cairo.FORMAT_A8, self.surface.get_width(), self.surface.get_height())
        context = cairo.Context(mask)
        context.set_antialias(cairo.ANTIALIAS_NONE)
        context.set_matrix(self.get_matrix())
        context.append_path(path)
        context.fill()
        return _alpha(mask) > 127

    def _line(self, path):
        """One pixel after the other, none of them only round a corner."""
        mask = numpy.zeros((self.surface.get_height(), self.surface.get_width()), bool)
        for line in _polylines(path, self.user_to_device):
            for x, y in _without_corners(_steps(line)):
                if 0 <= y < mask.shape[0] and 0 <= x < mask.shape[1]:
                    mask[y, x] = True
        return mask

    def _put(self, mask):
        height, width = mask.shape
        stride = cairo.ImageSurface.format_stride_for_width(cairo.FORMAT_A8, width)
        rows = numpy.zeros((height, stride), numpy.uint8)
        rows[:, :width] = mask * 255
        self.save()
        self.identity_matrix()
        self.mask_surface(cairo.ImageSurface.create_for_data(rows, cairo.FORMAT_A8, width, height, stride), 0, 0)
        self.restore()


class PixelCanvas:
    def __init__(self, width, height, scale=1):
        self.surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, width, height)
        self.context = PixelContext(self.surface)
        self.context.scale(scale, scale)

    def image(self, colours=COLOURS):
        """The picture in these colours alone."""
        self.surface.flush()
        size = self.surface.get_width(), self.surface.get_height()
        pixels = numpy.frombuffer(self.surface.get_data(), numpy.uint8).reshape(size[1], size[0], 4).astype(float)
        alpha = pixels[:, :, 3:]
        straight = pixels[:, :, 2::-1] * 255 / numpy.maximum(alpha, 1)
        return limited(Image.fromarray(numpy.concatenate([straight, alpha], 2).round().astype(numpy.uint8)), colours)


def grown(mask):
    """One pixel more on each side, none across the corners."""
    grown = mask.copy()
    grown[1:] |= mask[:-1]
    grown[:-1] |= mask[1:]
    grown[:, 1:] |= mask[:, :-1]
    grown[:, :-1] |= mask[:, 1:]
    return grown


def doubled(mask):
    """Twice as large, with slopes instead of stairs: a corner fills where two neighbours agree against the others."""
    mask = numpy.pad(mask, 1)
    here, up, down, left, right = mask[1:-1, 1:-1], mask[:-2, 1:-1], mask[2:, 1:-1], mask[1:-1, :-2], mask[1:-1, 2:]
    result = numpy.zeros((here.shape[0] * 2, here.shape[1] * 2), bool)
    for (y, x), (one, other, against, too) in {
        (0, 0): (up, left, down, right), (0, 1): (up, right, down, left),
        (1, 0): (down, left, up, right), (1, 1): (down, right, up, left),
    }.items():
        result[y::2, x::2] = numpy.where((one == other) & (one != against) & (other != too), one, here)
    return result


def painted(*layers):
    """A picture from (mask, colour) layers, the last on top."""
    picture = numpy.zeros((*layers[0][0].shape, 4), numpy.uint8)
    for mask, colour in layers:
        picture[mask] = [round(part * 255) for part in rgba(colour)]
    return Image.fromarray(picture, "RGBA")


def limited(image, colours=COLOURS):
    """The same picture with each colour replaced by its nearest relative."""
    tones = numpy.array([rgba(colour)[:3] for colour in colours]) * 255
    pixels = numpy.asarray(image.convert("RGBA"))
    found, places = numpy.unique(pixels[:, :, :3].reshape(-1, 3), axis=0, return_inverse=True)
    eye = numpy.array([0.55, 0.8, 0.45])  # green differences are seen best
    nearest = (((found[:, None] - tones[None]) * eye) ** 2).sum(2).argmin(1)
    result = numpy.dstack([tones[nearest][places.reshape(-1)].reshape(*pixels.shape[:2], 3), pixels[:, :, 3]])
    result[pixels[:, :, 3] == 0] = 0
    return Image.fromarray(result.astype(numpy.uint8), "RGBA")


def recoloured(image, replacements):
    """The same pixels under other numbers: what a wrong palette does."""
    pixels = numpy.asarray(image.convert("RGBA")).copy()
    before = pixels[:, :, :3].copy()
    for colour, other in replacements.items():
        tone, new = ([round(part * 255) for part in rgba(name)[:3]] for name in (colour, other))
        pixels[(before == tone).all(axis=2), :3] = new
    return Image.fromarray(pixels, "RGBA")


def rimmed(image, colour):
    """The picture with a line of one pixel around it."""
    solid = numpy.asarray(image.getchannel("A")) > 128
    rim = Image.new("RGBA", image.size, colour)
    rim.putalpha(Image.fromarray((grown(solid) * 255).astype(numpy.uint8)))
    return Image.alpha_composite(rim, image)


def enlarged(image, times=GRID):
    return image.resize((image.width * times, image.height * times), Image.NEAREST)


def _alpha(surface):
    surface.flush()
    rows = numpy.frombuffer(surface.get_data(), numpy.uint8).reshape(surface.get_height(), surface.get_stride())
    return rows[:, : surface.get_width()]


def _polylines(path, place):
    lines = []
    for kind, points in path:
        if kind == cairo.PATH_MOVE_TO:
            lines.append([])
        if kind == cairo.PATH_CLOSE_PATH:
            lines[-1].append(lines[-1][0])
        else:
            lines[-1].append(tuple(math.floor(value) for value in place(*points)))
    return [line for line in lines if line]


def _steps(line):
    steps = [line[0]]
    for (ax, ay), (bx, by) in zip(line, line[1:]):
        count = max(abs(bx - ax), abs(by - ay))
        steps += [(round(ax + (bx - ax) * i / count), round(ay + (by - ay) * i / count)) for i in range(1, count + 1)]
    return steps


def _without_corners(steps):
    kept = []
    for step in steps:
        if kept and kept[-1] == step:
            continue
        if len(kept) > 1 and abs(kept[-2][0] - step[0]) == 1 and abs(kept[-2][1] - step[1]) == 1:
            kept.pop()
        kept.append(step)
    return kept
