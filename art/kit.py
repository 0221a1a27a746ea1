"""Drawing tools that all our picture scripts share.

Flat shapes, one shadow tone, one dark outline, round corners. A shape is a function that traces
a path on a cairo context, so the same shape can be filled, outlined, clipped to or shifted:

    canvas = Canvas(200, 200)
    paint(canvas.context, circle(100, 100, 60), AMBER, AMBER_DARK)
    save_picture("sun.png", canvas)

`write_sheet` and `contact_sheet` come from `sheets.py`.
"""

import math

import cairo

import palette
from images import SUPERSAMPLE, as_image
from sheets import contact_sheet, read_sheet, save_picture, write_sheet  # noqa: F401 (offered from here)

SHADE_SHIFT = (-7, -9)  # the light comes from the upper left, shadows lie on the lower right


class Canvas:
    """A transparent picture of width x height, drawn larger and shrunk at the end."""

    def __init__(self, width, height):
        self.width, self.height = width, height
        self.surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, width * SUPERSAMPLE, height * SUPERSAMPLE)
        self.context = cairo.Context(self.surface)
        self.context.scale(SUPERSAMPLE, SUPERSAMPLE)
        self.context.set_line_join(cairo.LINE_JOIN_ROUND)
        self.context.set_line_cap(cairo.LINE_CAP_ROUND)

    def image(self):
        return as_image(self)


# Colours

def rgba(colour, alpha=1.0):
    """'#RRGGBB' as four numbers from 0 to 1."""
    return tuple(int(colour[i:i + 2], 16) / 255 for i in (1, 3, 5)) + (alpha,)


def mix(colour, other, amount):
    """`colour`, moved towards `other` by `amount` from 0 to 1."""
    pairs = zip(rgba(colour)[:3], rgba(other)[:3])
    return "#" + "".join(f"{round(255 * (a + (b - a) * amount)):02X}" for a, b in pairs)


def shade_of(colour):
    """A shadow tone for colours that have none in the palette."""
    return mix(colour, palette.NIGHT, 0.32)


# Shapes

def circle(x, y, radius):
    return ellipse(x, y, radius, radius)


def ellipse(x, y, radius_x, radius_y, angle=0):
    def trace(context):
        context.save()
        context.translate(x, y)
        context.rotate(math.radians(angle))
        context.scale(radius_x, radius_y)
        context.new_sub_path()
        context.arc(0, 0, 1, 0, math.tau)
        context.close_path()
        context.restore()
    return trace


def polygon(points, radius=8):
    """Straight sides, corners rounded by `radius` (or one radius for each corner)."""
    count = len(points)
    radii = radius if isinstance(radius, (list, tuple)) else [radius] * count

    def trace(context):
        for i, corner in enumerate(points):
            before, after = points[i - 1], points[(i + 1) % count]
            start, end = _towards(corner, before, radii[i]), _towards(corner, after, radii[i])
            (context.line_to if i else context.move_to)(*start)
            _quadratic_to(context, start, corner, end)
        context.close_path()
    return trace


def box(x, y, width, height, radius=8):
    return polygon([(x, y), (x + width, y), (x + width, y + height), (x, y + height)], radius * 1.4)


def blob(points, tension=1.0):
    """A smooth closed curve through all points."""
    def trace(context):
        context.move_to(*points[0])
        _smooth_through(context, points, tension, closed=True)
        context.close_path()
    return trace


def curve(points, tension=1.0):
    """A smooth open line through all points, for `stroke`."""
    def trace(context):
        context.move_to(*points[0])
        _smooth_through(context, points, tension, closed=False)
    return trace


def limb(points, widths):
    """A tapering tube along a smooth line: tails, scarves, necks, arms. One width for each point."""
    spine = _sample_curve(points, widths)
    left, right = [], []
    for i, (x, y, width) in enumerate(spine):
        (ax, ay, _), (bx, by, _) = spine[max(i - 1, 0)], spine[min(i + 1, len(spine) - 1)]
        length = math.hypot(bx - ax, by - ay) or 1
        normal_x, normal_y = (by - ay) / length * width / 2, -(bx - ax) / length * width / 2
        left.append((x + normal_x, y + normal_y))
        right.append((x - normal_x, y - normal_y))

    def trace(context):
        context.move_to(*left[0])
        for point in left[1:]:
            context.line_to(*point)
        _cap(context, spine[-1], left[-1])
        for point in reversed(right):
            context.line_to(*point)
        _cap(context, spine[0], right[0])
        context.close_path()
    return trace


def joined(*shapes):
    """Several shapes as one."""
    def trace(context):
        for shape in shapes:
            shape(context)
    return trace


# Painting

def fill(context, shape, colour, alpha=1.0):
    context.new_path()
    shape(context)
    context.set_source_rgba(*rgba(colour, alpha))
    context.fill()


def stroke(context, shape, colour=palette.INK, width=palette.OUTLINE, alpha=1.0):
    context.new_path()
    shape(context)
    context.set_source_rgba(*rgba(colour, alpha))
    context.set_line_width(width)
    context.stroke()


def paint(context, shape, colour, shade=None, shift=SHADE_SHIFT, outline=palette.OUTLINE):
    """One part: outline around it, fill, shadow along the side that `shift` points away from."""
    paint_joined(context, [(shape, colour, shade)], shift, outline)


def paint_joined(context, parts, shift=SHADE_SHIFT, outline=palette.OUTLINE):
    """Parts (shape, colour, shade) that grow into each other: one outline around all, none between."""
    for shape, _, _ in parts:
        if outline:
            stroke(context, shape, width=outline * 2)  # the inner half is covered by the fill
    for shape, colour, shade in parts:
        fill(context, shape, shade or colour)
        if shade:
            with_clip(context, shape, lambda: fill(context, shifted(shape, *shift), colour))


def shifted(shape, x, y):
    def trace(context):
        context.save()
        context.translate(x, y)
        shape(context)
        context.restore()
    return trace


def with_clip(context, shape, draw):
    """Runs `draw` so that it only paints inside the shape: stripes, patches, light."""
    context.save()
    context.new_path()
    shape(context)
    context.clip()
    draw()
    context.restore()


def drop_shadow(context, x, y, width, height=None, alpha=0.35):
    """The soft-edged oval under something that stands on the ground."""
    fill(context, ellipse(x, y, width / 2, (height or width * 0.16) / 2), palette.NIGHT_DARK, alpha)


# Path arithmetic

def _towards(start, target, distance):
    length = math.hypot(target[0] - start[0], target[1] - start[1]) or 1
    part = min(distance / length, 0.5)
    return start[0] + (target[0] - start[0]) * part, start[1] + (target[1] - start[1]) * part


def _quadratic_to(context, start, control, end):
    context.curve_to(start[0] + (control[0] - start[0]) * 2 / 3, start[1] + (control[1] - start[1]) * 2 / 3,
                     end[0] + (control[0] - end[0]) * 2 / 3, end[1] + (control[1] - end[1]) * 2 / 3, *end)


def _neighbours(points, i, closed):
    count = len(points)
    if closed:
        return points[i - 1], points[i], points[(i + 1) % count], points[(i + 2) % count]
    return points[max(i - 1, 0)], points[i], points[i + 1], points[min(i + 2, count - 1)]


def _smooth_through(context, points, tension, closed):
    for i in range(len(points) if closed else len(points) - 1):
        before, start, end, after = _neighbours(points, i, closed)
        pull = tension / 6
        context.curve_to(start[0] + (end[0] - before[0]) * pull, start[1] + (end[1] - before[1]) * pull,
                         end[0] - (after[0] - start[0]) * pull, end[1] - (after[1] - start[1]) * pull, *end)


def _sample_curve(points, widths, steps=10):
    samples = []
    knots = [(x, y, width) for (x, y), width in zip(points, widths)]
    for i in range(len(knots) - 1):
        before, start, end, after = _neighbours(knots, i, closed=False)
        for step in range(steps):
            t = step / steps
            samples.append(tuple(
                0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t ** 3)
                for a, b, c, d in zip(before, start, end, after)))
    return samples + [knots[-1]]


def _cap(context, centre, edge):
    """A half circle round the end of a limb, beginning at `edge`."""
    start = math.atan2(edge[1] - centre[1], edge[0] - centre[0])
    context.arc(centre[0], centre[1], centre[2] / 2, start, start + math.pi)
