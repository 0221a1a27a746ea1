"""The stack of old radios that the owl sits on. Drawn on its ground line, 330 high."""

from dataclasses import dataclass
from typing import Callable

from kit import box, circle, curve, fill, mix, paint, polygon, stroke, with_clip
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, CREAM, CREAM_DARK, GREEN_DARK, INK, NIGHT, NIGHT_DARK, NIGHT_LIGHT, RED, RED_DARK,
)
from rig import joint

WOOD, WOOD_DARK = mix(mix(AMBER_DARK, RED_DARK, 0.45), NIGHT, 0.42), mix(
    mix(AMBER_DARK, RED_DARK, 0.5), NIGHT_DARK, 0.66
)
MINT, MINT_DARK = mix(GREEN_DARK, CREAM, 0.22), mix(GREEN_DARK, NIGHT, 0.4)
ROSE, ROSE_DARK = mix(RED_DARK, CREAM_DARK, 0.25), mix(RED_DARK, NIGHT_DARK, 0.4)
CLOTH = mix(NIGHT_DARK, RED_DARK, 0.15)


@dataclass(frozen=True)
class Seat:
    """What the owl sits on. `thump` from 0 to 1 is the beat in it, `needle` from -1 to 1 the place on its dials."""

    draw: Callable  # (context, thump, needle)
    perch: tuple  # where her feet are
    width: int  # of the shadow


def draw_radios(context, thump, needle):
    antenna(context, -190, -322, -14 - thump * 5, 150)
    antenna(context, 196, -300, 16 + thump * 6, 120)
    with joint(context, -96, -196, -1.5 * thump, 1 + 0.015 * thump, 1 - 0.03 * thump):
        draw_table_set(context, thump, needle)
    with joint(context, 142, -196, 2 * thump, 1 - 0.01 * thump, 1 + 0.03 * thump):
        _arched_set(context, thump, needle)
    with joint(context, 0, 0, 0, 1 + 0.012 * thump, 1 - 0.02 * thump):
        _cabinet(context, thump, needle)


def antenna(context, x, y, angle, length):
    with joint(context, x, y, angle):
        stroke(context, curve([(0, 20), (0, -length)]), INK, 16)
        stroke(context, curve([(0, 20), (0, -length)]), CREAM_DARK, 5)
        paint(context, circle(0, -length, 8), RED, RED_DARK, shift=(-3, -3))


def _cabinet(context, thump, needle):
    for x in (-216, 216):
        paint(context, polygon([(x - 18, -20), (x + 18, -20), (x + 12, 0), (x - 12, 0)], 4), WOOD_DARK)
    paint(context, box(-272, -192, 544, 180, 20), WOOD, WOOD_DARK)
    fill(context, box(-258, -180, 510, 10, 5), CREAM, 0.25)
    for x in (-182, 182):
        speaker(context, x, -100, 64, thump)
    _dial(context, -88, -164, 176, 56, needle)
    for x, turn in ((-62, -40), (0, 20), (62, 65)):
        _knob(context, x, -62, 20, turn + needle * 30)


def draw_table_set(context, thump, needle):
    paint(context, box(-150, -132, 300, 132, 34), ROSE, ROSE_DARK)
    grille = box(-128, -112, 150, 92, 18)
    paint(context, grille, CLOTH, outline=4)
    for i in range(6):
        with_clip(
            context, grille,
            lambda: stroke(context, curve([(-140, -100 + i * 16), (40, -100 + i * 16)]), ROSE, 5 + 3 * thump),
        )
    _dial(context, 36, -112, 92, 40, -needle)
    _knob(context, 58, -42, 15, 30)
    _knob(context, 106, -42, 15, -30 + needle * 40)


def _arched_set(context, thump, needle):
    arch = polygon([(-74, 0), (-74, -120), (0, -176), (74, -120), (74, 0)], [8, 60, 70, 60, 8])
    paint(context, arch, MINT, MINT_DARK)
    speaker(context, 0, -92, 42, 1 - thump)
    _knob(context, -34, -24, 12, needle * 50)
    _knob(context, 34, -24, 12, 20)
    fill(context, box(-14, -32, 28, 14, 4), AMBER_LIGHT)


def speaker(context, x, y, radius, thump):
    paint(context, circle(x, y, radius), CREAM_DARK, None, outline=5)
    fill(context, circle(x, y, radius * 0.86), CLOTH)
    fill(context, circle(x, y, radius * (0.6 + 0.14 * thump)), NIGHT_LIGHT)
    fill(
        context,
        circle(x - 2 - 3 * thump, y - 3 - 3 * thump, radius * (0.48 + 0.14 * thump)),
        mix(NIGHT_LIGHT, CREAM, 0.2),
    )
    fill(context, circle(x, y, radius * (0.2 + 0.07 * thump)), CLOTH)


def _dial(context, x, y, width, height, needle):
    glass = box(x, y, width, height, 10)
    paint(context, glass, AMBER_LIGHT, AMBER, shift=(-5, -6), outline=5)
    for i in range(1, 8):
        mark = x + width * i / 8
        stroke(context, curve([(mark, y + height * 0.62), (mark, y + height * (0.9 if i % 2 else 0.8))]), AMBER_DARK, 4)
    place = x + width * (0.5 + 0.36 * needle)
    stroke(context, curve([(place, y + 7), (place, y + height - 7)]), RED, 5)


def _knob(context, x, y, radius, turn):
    paint(context, circle(x, y, radius), CREAM, CREAM_DARK, shift=(-4, -5), outline=5)
    with joint(context, x, y, turn):
        stroke(context, curve([(0, -radius * 0.3), (0, -radius * 0.75)]), INK, 5)


RADIOS = Seat(draw_radios, (-20, -334), 566)
