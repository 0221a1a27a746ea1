#!/usr/bin/python3
"""Notes and receptors: paper lanterns folded into arrows, which light up when they are sung.

Writes NOTE_assets, noteSplashes and the four sample notes of the colour page.
"""

import itertools
import math

import palette
from kit import Canvas, blob, fill, joined, limb, mix, paint, polygon, save_picture, shifted, stroke, with_clip, write_sheet
from palette import CREAM_LIGHT, INK, NIGHT, NIGHT_DARK, NIGHT_LIGHT

SIDE, MIDDLE = 160, 80
OUTLINE = 8.5                 # arrows are shown at 0.7 of their size
LANES = [("purple", "left", -90), ("blue", "down", 180), ("green", "up", 0), ("red", "right", 90)]
FLICKER = (0, 1, 2, 1)        # the flame's size, over and over
FLICKER_HOLD = 6

ARROW = [(80, 8), (152, 81), (115, 95), (110, 149), (50, 149), (45, 95), (8, 81)]
ARROW_CORNERS = [18, 21, 9, 17, 17, 9, 21]


def tones(colour):
    return tuple(getattr(palette, colour.upper() + ending) for ending in ("", "_DARK", "_LIGHT"))


def arrow(angle, size=1.0, middle=(MIDDLE, MIDDLE)):
    """The arrow's shape, turned from `up` by `angle` and scaled about its middle."""
    turn = math.radians(angle)

    def place(x, y):
        x, y = (x - MIDDLE) * size, (y - MIDDLE) * size
        return (middle[0] + x * math.cos(turn) - y * math.sin(turn),
                middle[1] + x * math.sin(turn) + y * math.cos(turn))
    return polygon([place(*point) for point in ARROW], [corner * size for corner in ARROW_CORNERS])


def flame(angle, size):
    """The light inside, a little behind the tip."""
    turn = math.radians(angle)
    return arrow(angle, size, (MIDDLE - 3 * math.sin(turn), MIDDLE + 3 * math.cos(turn)))


def ribs(context, angle, colour, alpha):
    """The hoops that hold a lantern's paper."""
    context.save()
    context.translate(MIDDLE, MIDDLE)
    context.rotate(math.radians(angle))
    for height, bend in ((-26, 12), (6, 13), (38, 12)):
        def hoop(path, height=height, bend=bend):
            path.move_to(-80, height - bend)
            path.curve_to(-40, height + bend, 40, height + bend, 80, height - bend)
        stroke(context, hoop, colour, 4, alpha)
    context.restore()


def shine(context, angle):
    """One light stroke on the upper left, whichever way the arrow points."""
    context.new_path()
    arrow(angle, 0.78)(context)
    outline = _even_steps([points for kind, points in context.copy_path_flat() if points])
    lit = [(x - MIDDLE) + (y - MIDDLE) * 1.15 < -48 for x, y in outline]
    starts = [i for i in range(len(lit)) if lit[i] and not lit[i - 1]]
    runs = [list(itertools.takewhile(lambda i: lit[i % len(lit)], itertools.count(start))) for start in starts]

    def light(path):
        for i in max(runs, key=len):
            path.line_to(*outline[i % len(lit)])
    stroke(context, light, CREAM_LIGHT, 5.5, 0.85)


def _even_steps(points):
    """A closed line as points one pixel apart."""
    steps = []
    for start, end in zip(points, points[1:]):
        count = max(1, round(math.dist(start, end)))
        steps += [tuple(a + (b - a) * i / count for a, b in zip(start, end)) for i in range(count)]
    return steps


def note(colour, angle, flicker=1):
    plain, dark, light = tones(colour)
    canvas = Canvas(SIDE, SIDE)
    context, shape = canvas.context, arrow(angle)
    paint(context, shape, plain, dark, (-6, -8), OUTLINE)

    def inside():
        fill(context, flame(angle, 0.60 + 0.025 * flicker), mix(plain, light, 0.55))
        fill(context, flame(angle, 0.34 + 0.03 * flicker), CREAM_LIGHT)
        ribs(context, angle, dark, 0.55)
    with_clip(context, shape, inside)
    shine(context, angle)
    return canvas


def receptor(angle):
    canvas = Canvas(SIDE, SIDE)
    context, shape = canvas.context, arrow(angle)
    paint(context, shape, "#8C9CC8", "#5F70A4", (-6, -8), OUTLINE)
    hollow = arrow(angle, 0.7)
    fill(context, hollow, NIGHT)
    with_clip(context, hollow, lambda: (fill(context, shifted(hollow, 5, 7), mix(NIGHT, NIGHT_LIGHT, 0.45)),
                                        ribs(context, angle, NIGHT_DARK, 0.7)))
    return canvas


def pressed(colour, angle, size, glow):
    plain, dark, light = tones(colour)
    canvas = Canvas(SIDE, SIDE)
    context, shape = canvas.context, arrow(angle, size)
    paint(context, shape, mix(plain, dark, 0.45), mix(dark, NIGHT, 0.35), (-5, -7), OUTLINE)
    with_clip(context, shape, lambda: (fill(context, flame(angle, 0.62 * size), mix(dark, plain, glow)),
                                       ribs(context, angle, mix(dark, NIGHT, 0.4), 0.7)))
    return canvas


def confirmed(colour, angle, size, halo):
    """The lantern bursts into light; `halo` 0 to 1 is how far the light has spread."""
    plain, dark, light = tones(colour)
    side = 240
    canvas = Canvas(side, side)
    context = canvas.context
    context.translate((side - SIDE) / 2, (side - SIDE) / 2)
    shape = arrow(angle, size)
    for spread, alpha in ((58, 0.25), (34, 0.45)):
        stroke(context, shape, mix(plain, light, 0.3), OUTLINE * 2 + spread * halo, alpha)
    paint(context, shape, mix(plain, light, 0.62), plain, (-6, -8), OUTLINE)
    with_clip(context, shape, lambda: (fill(context, flame(angle, 0.72 * size), CREAM_LIGHT),
                                       ribs(context, angle, mix(plain, light, 0.4), 0.8)))
    return canvas


HOLD_WIDTH, BODY_HEIGHT, END_HEIGHT = 56, 44, 66


def streamer(colour, tail):
    """A paper streamer: the body's stripes run straight down, so that it can be stretched."""
    plain, dark, light = tones(colour)
    height = END_HEIGHT if tail else BODY_HEIGHT
    canvas = Canvas(HOLD_WIDTH, height)
    context, edge = canvas.context, OUTLINE
    if tail:
        shape = polygon([(edge, -40), (HOLD_WIDTH - edge, -40), (HOLD_WIDTH - edge, height - edge - 1),
                         (HOLD_WIDTH / 2, height - edge - 19), (edge, height - edge - 1)], [0, 0, 7, 5, 7])
    else:
        shape = polygon([(edge, -40), (HOLD_WIDTH - edge, -40), (HOLD_WIDTH - edge, height + 40),
                         (edge, height + 40)], 0)
    stroke(context, shape, INK, OUTLINE * 2)
    fill(context, shape, plain)

    def stripes():
        for left, width, tone in ((HOLD_WIDTH - edge - 8, 20, dark), (edge + 8, 15, mix(plain, light, 0.6))):
            fill(context, polygon([(left, -40), (left + width, -40), (left + width, height + 40), (left, height + 40)],
                                  0), tone)
    with_clip(context, shape, stripes)
    return canvas


def note_frames():
    frames = []
    for colour, _, angle in LANES:
        drawings = {flicker: note(colour, angle, flicker) for flicker in set(FLICKER)}
        steps = [flicker for flicker in FLICKER for _ in range(FLICKER_HOLD)]
        frames += [(f"{colour}{i:04}", drawings[flicker]) for i, flicker in enumerate(steps)]
    for colour, direction, angle in LANES:
        frames.append((f"arrow{direction.upper()}0000", receptor(angle)))
        for i, (size, glow) in enumerate(((0.86, 0.9), (0.90, 0.5), (0.93, 0.2), (0.94, 0.1))):
            frames.append((f"{direction} press{i:04}", pressed(colour, angle, size, glow)))
        for i, (size, halo) in enumerate(((1.16, 0.5), (1.12, 1.0), (1.06, 0.85), (1.03, 0.7))):
            frames.append((f"{direction} confirm{i:04}", confirmed(colour, angle, size, halo)))
        end = "pruple" if colour == "purple" else colour
        frames.append((f"{colour} hold piece0000", streamer(colour, tail=False)))
        frames.append((f"{end} end hold0000" if end == "pruple" else f"{colour} hold end0000",
                       streamer(colour, tail=True)))
    return frames


# Splashes: the light leaps out of the water.

SPLASH_SIZE, SPLASH_FRAMES = (346, 356), 7


def splash(colour, variant, time):
    """A crown of light spreads, tears open from its middle and throws drops. `time` runs from 0 to 1."""
    plain, dark, light = tones(colour)
    canvas = Canvas(*SPLASH_SIZE)
    context = canvas.context
    context.translate(SPLASH_SIZE[0] / 2, SPLASH_SIZE[1] / 2)
    context.scale(0.67, 0.67)
    out = 1 - (1 - time) ** 2.4
    lobes, turn = (9, 0.1) if variant == 1 else (7, 0.5)
    reach = 46 + 74 * out
    thickness = 1 - time ** 0.6
    if thickness > 0.12:
        crown = joined(lobed(reach, 0.13 + 0.1 * out, lobes, turn),
                       lobed(reach * (1 - thickness) * 0.98, 0.13 + 0.16 * out, lobes, turn, inwards=True))
        paint(context, crown, mix(plain, light, 0.25), dark, (-5, -7), 7 * thickness + 1)
        glow = joined(lobed(reach * (1 - 0.28 * thickness), 0.13 + 0.1 * out, lobes, turn),
                      lobed(reach * (1 - thickness * 0.8), 0.13 + 0.16 * out, lobes, turn, inwards=True))
        fill(context, glow, light)
    for i in range(lobes):
        angle = math.tau * i / lobes + turn
        speed = 0.84 + 0.16 * math.cos(i * 2.4 + variant)
        piece = drop if variant == 1 or i % 2 else spark
        piece(context, angle, 52 + 112 * out * speed, 1.25 - time ** 1.5 * 0.85, (plain, light, CREAM_LIGHT)[i % 3], dark)
    if time < 0.25:
        fill(context, star(0, 0, 58 * (1 - time), 27 * (1 - time), 8, turn), CREAM_LIGHT)
    return canvas


def lobed(radius, depth, lobes, turn, inwards=False):
    """A round puddle with fingers; traced backwards it cuts a hole."""
    points = []
    for i in range(lobes * 4):
        angle = math.tau * i / (lobes * 4) + turn
        reach = radius * (1 + depth * math.cos(lobes * (angle - turn)))
        points.append((reach * math.cos(angle), reach * math.sin(angle)))
    return blob(points[::-1] if inwards else points)


def drop(context, angle, distance, size, colour, shade):
    across, down = math.cos(angle), math.sin(angle)
    points = [(across * (distance + step * size), down * (distance + step * size)) for step in (-34, -12, 6)]
    paint(context, limb(points, [4 * size, 14 * size, 25 * size]), colour, shade, (-3 * size, -4 * size), 5.5 * size)


def spark(context, angle, distance, size, colour, shade):
    paint(context, star(math.cos(angle) * distance, math.sin(angle) * distance, 25 * size, 9 * size, 4, angle),
          colour, None, outline=5.5 * size)


def star(x, y, outer, inner, points, turn):
    corners = []
    for i in range(points * 2):
        reach, angle = (inner, outer)[i % 2], math.pi * i / points + turn
        corners.append((x + reach * math.cos(angle), y + reach * math.sin(angle)))
    return polygon(corners, outer * 0.08)


def splash_frames():
    return [(f"note splash {colour} {variant}{i:04}", splash(colour, variant, (i + 0.4) / SPLASH_FRAMES))
            for colour, _, _ in LANES for variant in (1, 2) for i in range(SPLASH_FRAMES)]


if __name__ == "__main__":
    frames = note_frames()
    write_sheet("NOTE_assets", frames, seamless=[name for name, _ in frames if "hold" in name])
    for colour, _, angle in LANES:
        save_picture(f"{colour}.png", note(colour, angle))
    write_sheet("noteSplashes", splash_frames())
