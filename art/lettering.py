"""Draws our lettering: a soft square nib follows the lines of `glyphs.py`, then ink goes round it.

`word` sets a line of text as one picture; `Pen` holds all that makes a style: size, nib, colours.
"""

import math
from dataclasses import dataclass, replace

import cairo
import numpy
from PIL import Image
from scipy import ndimage

import glyphs
from palette import CREAM, CREAM_DARK, INK, OUTLINE

FINE = 4  # shapes are drawn this much larger, then shrunk


@dataclass(frozen=True)
class Pen:
    height: float = 46.4          # of a capital's lines, without the nib's own width
    nib: tuple = (7.3, 5.8)       # half width, half height
    tilt: float = -14             # of the nib, in degrees
    squareness: float = 3.2
    outline: float = OUTLINE
    colour: str = CREAM
    shade: str = CREAM_DARK
    shadow: tuple = (2.4, 3.6)    # how far the shadow reaches in from the lower right
    ink: str = INK
    rims: tuple = ()              # (width, colour) of bands round the outline, the outermost first
    gap: float = 5                # between letters of a word
    width: float = 1.06           # 1 sets letters as narrow as they are listed

    def sized(self, factor, **changes):
        return replace(self, height=self.height * factor, nib=(self.nib[0] * factor, self.nib[1] * factor),
                       shadow=(self.shadow[0] * factor, self.shadow[1] * factor), **changes)

    @property
    def reach(self):
        """How far ink goes beyond the lines: to the sides, up and down."""
        across, down = (max(abs(point[axis]) for point in _nib(self)) for axis in (0, 1))
        return across + self.outline, down + self.outline

    @property
    def unit(self):
        return self.height / 100


def strokes_of(name, small=False):
    """The strokes of a character or of one of the named signs, as (weight, points)."""
    if name in glyphs.ACCENTED:
        return _accented(name, small)
    weight = glyphs.SLENDER.get(name, 1)
    for table in (glyphs.SMALL if small else glyphs.CAPITALS, glyphs.DIGITS, glyphs.SYMBOLS):
        if name in table:
            return [(weight, stroke) for stroke in table[name]]
    raise KeyError(name)


def _accented(name, small):
    base, mark = glyphs.ACCENTED[name]
    strokes = strokes_of(base, small)
    middle = sum(extent(strokes)) / 2
    if small and base == "i":
        strokes = strokes[:1]  # the mark takes the place of the dot
    height = glyphs.MARK_HEIGHTS[mark][small]
    return strokes + [(glyphs.MARK_WEIGHT, [(x + middle, y + height) for x, y in stroke])
                      for stroke in glyphs.MARKS[mark]]


def extent(strokes):
    across = [x for _, stroke in strokes for x, _ in stroke]
    return min(across), max(across)


class Wobble:
    """Shakes points a little and smoothly, as a hand does that draws the same letter again."""

    def __init__(self, seed, amount):
        random = numpy.random.default_rng(seed)
        self.phase, self.amount = random.uniform(0, math.tau, 6), amount
        self.turn = random.uniform(-1, 1) * 0.012 * amount

    def __call__(self, x, y):
        p, amount = self.phase, self.amount
        return (x + amount * (math.sin(y / 31 + p[0]) + 0.6 * math.sin(x / 17 + p[1])) - self.turn * (y - 50),
                y + amount * (math.sin(x / 29 + p[2]) + 0.6 * math.sin(y / 19 + p[3])) + self.turn * (x - 28))


def mask_of(strokes, pen, size, origin, wobble=None):
    """Where the nib leaves colour: a boolean array, FINE times larger than `size`."""
    width, height = (math.ceil(side) * FINE for side in size)
    surface = cairo.ImageSurface(cairo.FORMAT_A8, width, height)
    context = cairo.Context(surface)
    context.set_antialias(cairo.ANTIALIAS_NONE)
    context.scale(FINE, FINE)
    context.translate(*origin)
    nib = _nib(pen)
    for weight, stroke in strokes:
        for x, y, pressure in _footsteps(stroke, pen, wobble):
            for i, (nib_x, nib_y) in enumerate(nib):
                reach = weight * pressure
                (context.line_to if i else context.move_to)(x + nib_x * reach, y + nib_y * reach)
            context.close_path()
            context.fill()
    surface.flush()
    pixels = numpy.frombuffer(surface.get_data(), numpy.uint8).reshape(height, surface.get_stride())
    return pixels[:, :width] > 127


def _nib(pen, count=28):
    turn = math.radians(pen.tilt)
    points = []
    for i in range(count):
        x, y = glyphs._on_oval(0, 0, *pen.nib, math.tau * i / count, pen.squareness)
        points.append((x * math.cos(turn) - y * math.sin(turn), x * math.sin(turn) + y * math.cos(turn)))
    return points


def _footsteps(stroke, pen, wobble, pressure=(1.05, 0.96)):
    """Close points along a stroke; the hand presses more where it begins, unless it comes back there."""
    if math.dist(stroke[0], stroke[-1]) < 0.1:
        pressure = (1, 1)
    points = [(wobble(x, y) if wobble else (x, y)) for x, y in stroke]
    points = [(x * pen.unit * pen.width, y * pen.unit) for x, y in points]
    lengths = [math.dist(a, b) for a, b in zip(points, points[1:])]
    whole, walked = sum(lengths) or 1, 0
    for (start, end), length in zip(zip(points, points[1:]), lengths):
        steps = max(1, int(length * 2))
        for step in range(steps + 1):
            part = step / steps
            along = (walked + length * part) / whole
            yield (start[0] + (end[0] - start[0]) * part, start[1] + (end[1] - start[1]) * part,
                   pressure[0] + (pressure[1] - pressure[0]) * along)
        walked += length


def inked(mask, pen, tints=()):
    """A mask as a picture: colour, shadow along the lower right edges, outline, rims round that.

    `tints` are parts of it in other colours: (mask, colour, shade).
    """
    mask = soften(mask)
    away = ndimage.distance_transform_edt(~mask)
    rims = (*pen.rims, (pen.outline, pen.ink))
    widths = [sum(width for width, _ in rims[i:]) for i in range(len(rims))]
    layers = [(away <= width * FINE, colour) for width, (_, colour) in zip(widths, rims)]
    shadow_x, shadow_y = (round(reach * FINE) for reach in pen.shadow)
    lit = numpy.zeros_like(mask)
    lit[:mask.shape[0] - shadow_y, :mask.shape[1] - shadow_x] = mask[shadow_y:, shadow_x:]
    for part, colour, shade in tints or [(mask, pen.colour, pen.shade)]:
        part = soften(part) if tints else part
        layers += [(part, shade), (part & lit, colour)]
    return flatten(layers, mask.shape)


def soften(mask):
    """Rounds the inner corners where strokes meet."""
    return ndimage.gaussian_filter(mask.astype(numpy.float32), 0.9 * FINE) > 0.5


def flatten(layers, shape):
    """Boolean layers and their colours as one picture, FINE times smaller."""
    colour, alpha = numpy.zeros(shape + (3,), numpy.float32), numpy.zeros(shape, numpy.float32)
    for layer, tone in layers:
        colour[layer] = [int(tone[i:i + 2], 16) for i in (1, 3, 5)]
        alpha[layer] = 255
    height, width = shape[0] // FINE, shape[1] // FINE
    blocks = (height, FINE, width, FINE)
    alpha_small = alpha[:height * FINE, :width * FINE].reshape(blocks).mean(axis=(1, 3))
    weighted = (colour * alpha[:, :, None])[:height * FINE, :width * FINE].reshape(blocks + (3,)).mean(axis=(1, 3))
    straight = weighted / numpy.maximum(alpha_small, 1)[:, :, None]
    return Image.fromarray(numpy.round(numpy.dstack([straight, alpha_small])).astype(numpy.uint8), "RGBA")


def word(text, pen, size=None, place=lambda part: (0, 0), tints=None, wobble=None):
    """A line of capitals as one picture, in the middle of `size` if that is given.

    `place` lifts and turns each letter: it gets 0 for the first and 1 for the last, and returns
    (pixels up, degrees). `tints` are pairs (colour, shade) for the letters in turn.
    """
    letters, pen_x = [], 0
    nib = pen.reach[0] - pen.outline
    for i, character in enumerate(text.lower()):
        if character == " ":
            pen_x += 0.42 * pen.height
            continue
        strokes = strokes_of(glyphs.SIGN_NAMES.get(character, character))
        left, right = extent(strokes)
        width = (right - left) * pen.unit * pen.width + 2 * nib
        up, angle = place(i / max(1, len(text) - 1))
        letters.append(_moved(strokes, (pen_x + nib) / pen.unit / pen.width - left, -up / pen.unit, angle))
        pen_x += width + pen.gap
    border = sum(width for width, _ in pen.rims)
    reach_x, reach_y = (reach + border + 2 for reach in pen.reach)
    heights = [y * pen.unit for strokes in letters for _, stroke in strokes for _, y in stroke]
    needed = pen_x - pen.gap + 2 * (reach_x - nib), max(heights) - min(heights) + 2 * reach_y
    size = size or needed
    origin = ((size[0] - needed[0]) / 2 + reach_x - nib, (size[1] - needed[1]) / 2 + reach_y - min(heights))
    masks = [mask_of(strokes, pen, size, origin, wobble) for strokes in letters]
    parts = [(mask, *tints[i % len(tints)]) for i, mask in enumerate(masks)] if tints else ()
    return inked(numpy.logical_or.reduce(masks), pen, parts)


def _moved(strokes, x, y, angle):
    left, right = extent(strokes)
    middle, turn = (left + right) / 2, math.radians(angle)

    def move(point_x, point_y):
        across, down = point_x - middle, point_y - 50
        return (middle + x + across * math.cos(turn) - down * math.sin(turn),
                50 + y + across * math.sin(turn) + down * math.cos(turn))
    return [(weight, [move(*point) for point in stroke]) for weight, stroke in strokes]
