"""Things that stand around in the harbour, for backdrops: houses, lanterns, boats, clouds. All without outlines."""

import math

from kit import box, circle, curve, ellipse, fill, joined, limb, mix, polygon, stroke, with_clip
from palette import AMBER, AMBER_DARK, AMBER_LIGHT, CREAM, CREAM_LIGHT, NIGHT, NIGHT_DARK, RED, RED_DARK

WINDOW_GAP = 15


def house(context, dice, x, ground, width, height, wall, roof):
    """A gabled house with some of its windows lit. `x` is its left edge."""
    top = ground - height
    fill(context, box(x, top, width, height, 2), wall)
    fill(context, box(x + width * 0.72, top, width * 0.28, height, 2), mix(wall, NIGHT_DARK, 0.25))
    if dice.random() < 0.7:
        chimney = x + width * dice.choice((0.2, 0.7))
        fill(context, box(chimney, top - width * 0.46, width * 0.13, width * 0.4, 2), roof)
    fill(
        context,
        polygon([(x - 8, top + 3), (x + width * 0.5, top - width * 0.48), (x + width + 8, top + 3)], [3, 8, 3]),
        roof,
    )
    _windows(context, dice, x, top, width, height)


def _windows(context, dice, x, top, width, height):
    columns = max(1, int((width - WINDOW_GAP) // 38))
    size = (width - WINDOW_GAP) / columns - WINDOW_GAP
    tall = size * 1.25
    rows = int((height - 14) // (tall + 18))
    for row in range(rows):
        for column in range(columns):
            left = x + WINDOW_GAP + column * (size + WINDOW_GAP)
            _window(context, left, top + 16 + row * (tall + 18), size, tall, dice.random() < 0.62)


def _window(context, x, y, width, height, lit):
    if not lit:
        fill(context, box(x, y, width, height, 2), NIGHT_DARK, 0.55)
        return
    fill(context, box(x - 5, y - 5, width + 10, height + 10, 5), AMBER, 0.22)
    fill(context, box(x, y, width, height, 2), AMBER)
    fill(context, box(x, y + height * 0.5, width, height * 0.5, 2), AMBER_LIGHT)
    stroke(
        context,
        joined(
            curve([(x + width / 2, y), (x + width / 2, y + height)]),
            curve([(x, y + height / 2), (x + width, y + height / 2)]),
        ),
        AMBER_DARK, 3,
    )


def paper_lantern(context, x, y, size, colour, glow=1.0):
    """Hangs with its hook at (x, y)."""
    middle = y + size * 0.75
    for reach, alpha in ((1.5, 0.10), (1.05, 0.14)):
        fill(context, circle(x, middle, size * reach), mix(colour, AMBER_LIGHT, 0.5), alpha * glow)
    stroke(context, curve([(x, y - 2), (x, y + size * 0.2)]), NIGHT_DARK, max(2, size * 0.05))
    shape = ellipse(x, middle, size * 0.56, size * 0.5)
    fill(context, shape, colour)
    with_clip(context, shape, lambda: _ribs(context, x, middle, size, colour))
    for edge in (-0.48, 0.42):
        fill(context, box(x - size * 0.22, middle + size * edge, size * 0.44, size * 0.1, 2), NIGHT_DARK)
    stroke(context, curve([(x, middle + size * 0.52), (x, middle + size * 0.74)]), RED_DARK, max(2, size * 0.06))


def _ribs(context, x, y, size, colour):
    fill(context, ellipse(x, y + size * 0.06, size * 0.34, size * 0.36), mix(colour, AMBER_LIGHT, 0.55))
    fill(context, ellipse(x, y + size * 0.1, size * 0.17, size * 0.22), CREAM_LIGHT)
    for height in (-0.26, -0.09, 0.09, 0.26):
        stroke(
            context,
            curve(
                [
                    (x - size * 0.6, y + size * height),
                    (x, y + size * (height + 0.05)),
                    (x + size * 0.6, y + size * height),
                ]
            ),
            mix(colour, RED_DARK, 0.35),
            max(1.5, size * 0.03),
        )


def lantern_string(context, start, end, sag, colours, size, rope=NIGHT_DARK):
    """A slack rope from `start` to `end` with one lantern for each colour."""

    def place(t):
        return start[0] + (end[0] - start[0]) * t, start[1] + (end[1] - start[1]) * t + sag * 4 * t * (1 - t)

    stroke(context, curve([place(i / 12) for i in range(13)]), rope, max(3, size * 0.07))
    for number, colour in enumerate(colours):
        paper_lantern(context, *place((number + 0.5) / len(colours)), size, colour)


def lighthouse(context, x, ground, height):
    """Striped like its keeper's jersey."""
    base, top = height * 0.15, height * 0.1
    tower = polygon([(x - base, ground), (x - top, ground - height), (x + top, ground - height), (x + base, ground)], 3)
    fill(context, tower, CREAM)

    def stripes():
        for i in range(4):
            y = ground - height * (0.98 - i * 0.26)
            fill(
                context,
                polygon(
                    [
                        (x - base, y),
                        (x + base, y - 6),
                        (x + base, y + height * 0.13 - 6),
                        (x - base, y + height * 0.13),
                    ],
                    1,
                ),
                RED,
            )
        fill(
            context,
            polygon(
                [
                    (x + top * 0.2, ground - height),
                    (x + base, ground - height),
                    (x + base, ground),
                    (x + base * 0.3, ground),
                ],
                1,
            ),
            NIGHT, 0.35,
        )

    with_clip(context, tower, stripes)
    fill(context, box(x - top * 1.4, ground - height - 8, top * 2.8, 12, 3), NIGHT_DARK)
    fill(context, circle(x, ground - height * 1.08, height * 0.2), AMBER_LIGHT, 0.25)
    fill(context, box(x - top * 0.8, ground - height * 1.15, top * 1.6, height * 0.13, 3), AMBER_LIGHT)
    fill(
        context,
        polygon(
            [
                (x - top * 1.2, ground - height * 1.14),
                (x, ground - height * 1.27),
                (x + top * 1.2, ground - height * 1.14),
            ],
            4,
        ),
        RED_DARK,
    )


def sailing_boat(context, x, water, size, hull, sail):
    stroke(context, curve([(x, water - size * 0.1), (x, water - size * 1.35)]), NIGHT_DARK, size * 0.04)
    fill(
        context,
        polygon(
            [
                (x + size * 0.05, water - size * 1.3),
                (x + size * 0.6, water - size * 0.28),
                (x + size * 0.05, water - size * 0.28),
            ],
            6,
        ),
        sail,
    )
    fill(
        context,
        polygon(
            [
                (x - size * 0.06, water - size * 1.1),
                (x - size * 0.06, water - size * 0.28),
                (x - size * 0.42, water - size * 0.28),
            ],
            6,
        ),
        mix(sail, NIGHT, 0.25),
    )
    fill(
        context,
        polygon(
            [
                (x - size * 0.62, water - size * 0.2),
                (x + size * 0.7, water - size * 0.2),
                (x + size * 0.48, water + size * 0.06),
                (x - size * 0.46, water + size * 0.06),
            ],
            [4, 4, 14, 14],
        ),
        hull,
    )


def cloud(context, x, y, size, colour, alpha=1.0):
    puffs = [(-1.1, 0.1, 0.34), (-0.5, -0.12, 0.5), (0.15, -0.2, 0.56), (0.75, 0.0, 0.42), (1.25, 0.14, 0.26)]
    context.push_group()
    for puff_x, puff_y, radius in puffs:
        fill(context, circle(x + puff_x * size, y + puff_y * size, radius * size), colour)
    fill(
        context,
        limb([(x - 1.5 * size, y + 0.32 * size), (x + 1.6 * size, y + 0.32 * size)], [0.24 * size, 0.24 * size]),
        colour,
    )
    context.pop_group_to_source()
    context.paint_with_alpha(alpha)


def glints(context, dice, area, colour, count, longest, alpha=0.8):
    """Short flat strokes on the water, longer towards the viewer."""
    left, top, right, bottom = area
    for _ in range(count):
        depth = dice.random() ** 0.8
        x, y = dice.uniform(left, right), top + (bottom - top) * depth
        length = longest * (0.25 + 0.75 * depth) * dice.uniform(0.5, 1)
        stroke(context, curve([(x - length / 2, y), (x + length / 2, y)]), colour, 2 + 4 * depth, alpha)


def reflection(context, dice, x, top, bottom, width, colour, alpha=0.6):
    """A light's broken path on the water."""
    y = top
    while y < bottom:
        depth = (y - top) / (bottom - top)
        length = width * dice.uniform(0.5, 1) * (1 + depth * 0.8)
        drift = math.sin(y * 0.7) * width * 0.14
        stroke(
            context,
            curve([(x + drift - length / 2, y), (x + drift + length / 2, y)]),
            colour,
            3 + 3 * depth,
            alpha * (1 - depth * 0.6),
        )
        y += 9 + 7 * depth
