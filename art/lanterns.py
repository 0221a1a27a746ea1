"""Paper lanterns with ribs and a tassel, large enough to be looked at."""

from kit import box, circle, curve, ellipse, fill, mix, paint, stroke, with_clip
from make_harbour import LINE
from palette import AMBER_LIGHT, CREAM_LIGHT, INK, RED_DARK


def paper_lantern(context, x, y, size, colour):
    """Hangs with its hook at (x, y)."""
    middle = y + size * 0.75
    for reach, alpha in ((1.5, 0.08), (1.05, 0.12)):
        fill(context, circle(x, middle, size * reach), mix(colour, AMBER_LIGHT, 0.5), alpha)
    stroke(context, curve([(x, y - 2), (x, y + size * 0.2)]), INK, LINE)
    stroke(context, curve([(x, middle + size * 0.52), (x, middle + size * 0.78)]), RED_DARK, size * 0.07)
    shape = ellipse(x, middle, size * 0.56, size * 0.5)
    paint(context, shape, colour, outline=LINE)
    with_clip(context, shape, lambda: _light_and_ribs(context, x, middle, size, colour))
    for edge in (-0.52, 0.42):
        fill(context, box(x - size * 0.24, middle + size * edge, size * 0.48, size * 0.11, 2), INK)


def _light_and_ribs(context, x, y, size, colour):
    fill(context, ellipse(x, y + size * 0.06, size * 0.36, size * 0.38), mix(colour, AMBER_LIGHT, 0.55))
    fill(context, ellipse(x, y + size * 0.1, size * 0.18, size * 0.23), CREAM_LIGHT)
    for height in (-0.26, -0.09, 0.09, 0.26):
        rib = [(x + size * side, y + size * (height + 0.05 * (1 - abs(side) / 0.6))) for side in (-0.6, 0, 0.6)]
        stroke(context, curve(rib), mix(colour, RED_DARK, 0.35), max(1.5, size * 0.03))


def lantern_rope(context, start, end, sag, colours, size):
    """A slack rope with one lantern for each colour."""

    def place(part):
        x, y = (a + (b - a) * part for a, b in zip(start, end))
        return x, y + sag * 4 * part * (1 - part)

    stroke(context, curve([place(i / 12) for i in range(13)]), INK, LINE)
    for number, colour in enumerate(colours):
        paper_lantern(context, *place((number + 0.5) / len(colours)), size, colour)
