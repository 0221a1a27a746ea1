"""The bug behind the hero: lives in row thirteen, knows one tune and can not stop."""

import random

from kit import blob, box, circle, curve, ellipse, fill, paint, stroke, with_clip
from palette import AMBER_LIGHT, CREAM_LIGHT, GREEN, GREEN_DARK, GREEN_LIGHT, INK, NIGHT_DARK, PURPLE, PURPLE_DARK, RED
from pixels import BLOSSOM_DARK
from rig import chain
from singer import Arm, Singer

SKIN, SKIN_DARK = GREEN, GREEN_DARK
SHELL, SHELL_DARK = PURPLE_DARK, NIGHT_DARK
TILES = BLOSSOM_DARK, PURPLE, AMBER_LIGHT, GREEN_LIGHT


def legs(context, pose):
    """It hovers, so they dangle."""
    for x, y, angle in ((-40, -150, 124), (40, -150, 56), (-20, -120, 104), (20, -120, 76)):
        points = chain((x, y), angle + pose.tail * 0.5, [-30 if x > 0 else 30] * 2, [34, 34, 26])
        stroke(context, curve(points, 0), INK, 24)
        stroke(context, curve(points, 0), GREEN_DARK, 10)


def trunk(context, pose):
    shell = ellipse(0, -210, 92, 116)
    paint(context, shell, SHELL, SHELL_DARK)
    chance = random.Random(13)

    def broken():
        for x in range(-90, 90, 24):
            for y in range(-330, -90, 24):
                if chance.random() < 0.24:
                    fill(context, box(x, y, 24, 24, 0), chance.choice(TILES))
        fill(context, ellipse(6, -186, 46, 84), GREEN)
        for y in (-236, -204, -172, -140):
            stroke(context, curve([(-44, y), (56, y)]), GREEN_DARK, 6)

    with_clip(context, shell, broken)


def claw(hand, direction, colours):
    return [(circle(*hand, 20), *colours)]


def head(context, pose):
    for side, bend in ((-1, -26), (1, 26)):
        points = chain((side * 34, -70), -90 + side * 24 + pose.ears * side * 0.5, [bend, bend * 1.6], [44, 40, 30])
        stroke(context, curve(points, 0), INK, 24)
        stroke(context, curve(points, 0), GREEN, 10)
        paint(context, box(points[-1][0] - 12, points[-1][1] - 12, 24, 24, 0), BLOSSOM_DARK)
    skull = blob([(0, -92), (84, -72), (116, 4), (76, 72), (0, 84), (-76, 72), (-116, 4), (-84, -72)])
    paint(context, skull, GREEN, GREEN_DARK)
    shift = pose.turn * 22
    with_clip(context, skull, lambda: fill(context, box(-120 + shift, -72, 60, 24, 0), GREEN_LIGHT))
    _eye(context, pose, shift - 42, 36)
    _eye(context, pose, shift + 48, 48)
    _mouth(context, pose, shift + 4, 34 + pose.nod * 8)


def _eye(context, pose, x, size):
    y = -18 + pose.nod * 12
    if pose.eyes in ("happy", "tight"):
        stroke(context, curve([(x - 18, y + 6), (x, y - 10), (x + 18, y + 6)], 0), INK, 6)
        return
    paint(context, box(x - size / 2 - 6, y - size / 2 - 6, size + 12, size + 12, 0), CREAM_LIGHT)
    pupil = size * 0.42
    fill(context, box(x - pupil / 2 + pose.turn * 9, y - pupil / 2 + pose.nod * 8, pupil, pupil, 0), RED)


def _mouth(context, pose, x, y):
    """A row of teeth like a waveform."""
    if pose.mouth < 0.2:
        zigzag = [(x - 36 + 12 * i, y + (10 if i % 2 else 0)) for i in range(7)]
        stroke(context, curve(zigzag, 0), INK, 6)
        return
    depth = 12 + 30 * pose.mouth
    fill(context, box(x - 42, y - 6, 84, depth, 0), INK)
    for i in range(-3, 4, 2):
        fill(context, box(x + i * 12 - 6, y - 6, 12, 12, 0), CREAM_LIGHT)
    fill(context, box(x - 18, y + depth - 18, 36, 6, 0), RED)


def broken_rows(image, number):
    """What is left of a picture when its memory leaks: some rows stand elsewhere, others twice."""
    chance = random.Random(number)
    result = image.copy()
    for _ in range(3):
        height, top = chance.choice((2, 3, 5)), chance.randrange(8, image.height - 26)
        band = image.crop((0, top, image.width, top + height))
        result.paste((0, 0, 0, 0), (0, top, image.width, top + height))
        result.paste(band, (chance.choice((-6, -4, -3, 3, 4, 6)), top))
    return result


ARM = dict(length=130, sleeve=(GREEN, GREEN_DARK), skin=(GREEN_LIGHT, GREEN), widths=(28, 26, 22), hand=claw)
GLITCH = Singer(
    trunk=trunk, head=head, neck=(0, -372), legs=legs, hip=-170, width=170, voice=140,
    near=Arm((74, -256), **ARM), far=Arm((-74, -256), **ARM),
    poses={"rest": dict(hop=24, near=50, far=130), "dip": dict(hop=10, nod=0.5, near=80, far=100),
           "rise": dict(hop=44, nod=-0.3, near=10, far=170), "UP": dict(hop=50, near=-50, far=-130)},
)
