"""What the owl sits on away from her stack of radios. Each is drawn on its ground line."""

from kit import blob, box, circle, curve, ellipse, fill, limb, mix, paint, shade_of, stroke, with_clip
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_DARK, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN_DARK, INK, NIGHT, NIGHT_DARK,
    NIGHT_LIGHT, PURPLE_DARK, RED, RED_DARK,
)
from radios import CLOTH, WOOD, WOOD_DARK, Seat, antenna, draw_table_set, speaker
from rig import joint

PINE, PINE_DARK = mix(GREEN_DARK, NIGHT, 0.25), mix(GREEN_DARK, NIGHT_DARK, 0.6)
BRASS, BRASS_DARK = mix(AMBER, CREAM_DARK, 0.3), AMBER_DARK


# Winter market: presents


def _present(context, x, width, height, paper, ribbon, jump):
    """Stands with its left foot at (x, 0); the lid jumps with the beat."""
    wrap = box(x, -height, width, height, 10)
    paint(context, wrap, *paper)
    middle = x + width * 0.5
    with_clip(context, wrap, lambda: fill(context, box(middle - 18, -height, 36, height, 0), ribbon))
    with joint(context, middle, -height, jump * 2):
        for side in (-1, 1):
            loop = blob([(0, -6), (side * 30, -46), (side * 62, -34), (side * 44, -8)])
            paint(context, loop, ribbon, shade_of(ribbon), outline=5)
        paint(context, limb([(-width / 2 - 8, 8), (width / 2 + 8, 8)], [26, 26]), *paper, shift=(0, -6))
        fill(context, box(-18, -5, 36, 26, 2), ribbon)


def _presents(context, thump, needle):
    with joint(context, 0, 0, 0, 1 + 0.012 * thump, 1 - 0.025 * thump):
        _present(context, -250, 500, 168, (PINE, PINE_DARK), RED, 0)
    with joint(context, 154, -168, 4 * thump):
        _present(context, -62, 124, 96, (BLUE, BLUE_DARK), CREAM, thump)
    with joint(context, -70, -174, -1.5 * thump, 1, 1 - 0.03 * thump):
        draw_table_set(context, thump, needle)


# The cliff: a sea chest and a gramophone


def _horn(context, thump):
    """Opens towards the listener."""
    paint(context, limb([(0, 0), (34, -60), (70, -110)], [18, 28, 46]), BRASS, BRASS_DARK)
    with joint(context, 96, -142, 34, 1 + 0.06 * thump, 1 + 0.06 * thump):
        petals = [(88, 0), (62, 50), (0, 66), (-62, 50), (-88, 0), (-62, -50), (0, -66), (62, -50)]
        paint(context, blob(petals), BRASS, BRASS_DARK)
        fill(context, ellipse(0, 0, 58, 42), BRASS_DARK)
        fill(context, ellipse(4, 4, 26, 18), CLOTH)


def _chest_and_gramophone(context, thump, needle):
    with joint(context, 150, -176, 0, 1, 1 - 0.04 * thump):
        with joint(context, 10, -58):
            _horn(context, thump)
        paint(context, ellipse(-4, -62, 74, 16), INK, None)
        stroke(context, curve([(-44, -63), (-4 + needle * 10, -66), (30, -62)]), RED, 7)
        paint(context, box(-84, -58, 160, 58, 10), WOOD, WOOD_DARK)
    with joint(context, -90, -176, -1.2 * thump):
        paint(context, box(-136, -56, 262, 56, 12), mix(RED_DARK, CREAM_DARK, 0.2), mix(RED_DARK, NIGHT, 0.5))
        paint(context, box(-116, -104, 224, 50, 12), NIGHT_LIGHT, NIGHT)
        for x in (-70, 64):
            fill(context, box(x - 8, -54, 16, 50, 2), CREAM_DARK)
            fill(context, box(x - 8, -100, 16, 44, 2), AMBER)
    with joint(context, 0, 0, 0, 1 + 0.01 * thump, 1 - 0.02 * thump):
        paint(context, box(-262, -172, 524, 172, 18), WOOD, WOOD_DARK)
        stroke(context, curve([(-260, -116), (260, -116)]), INK, 6)
        for x in (-190, 174):
            paint(context, box(x - 14, -174, 30, 174, 4), BRASS, BRASS_DARK, outline=5)
        paint(context, box(-34, -138, 68, 56, 10), BRASS, BRASS_DARK, outline=5)
        fill(context, circle(0, -114, 8), INK)


# The tram stop: a kiosk that is open as long as she plays


def _kiosk(context, thump, needle):
    for y, width in ((-254, 112), (-274, 104), (-294, 110)):  # tomorrow's papers
        paint(context, box(146 - width / 2, y - 20, width, 22, 3), CREAM, CREAM_DARK, shift=(0, -6), outline=5)
    stroke(context, curve([(150, -316), (150, -256)]), RED_DARK, 6)
    with joint(context, -82, -252, -1.5 * thump, 1, 1 - 0.04 * thump):
        context.scale(0.9, 0.75)
        draw_table_set(context, thump, needle)
    paint(context, box(-214, -232, 440, 236, 8), PINE, PINE_DARK)
    window = box(-180, -192, 372, 128, 8)
    paint(context, window, AMBER, None)

    def display():
        fill(context, ellipse(0, -150, 190, 60), AMBER_LIGHT, 0.8)
        for x, colour in ((-164, RED), (-108, BLUE), (-52, CREAM), (4, PURPLE_DARK), (60, GREEN_DARK)):
            paint(context, box(x, -164, 46, 64, 3), colour, shade_of(colour), outline=4)
            fill(context, box(x + 8, -154, 30, 10, 1), CREAM_LIGHT)
        for x in (124, 152, 180):
            paint(context, limb([(x, -104), (x, -134), (x, -156)], [22, 22, 9]), GREEN_DARK, PINE, outline=4)
        fill(context, box(-190, -100, 400, 10, 0), INK)
        fill(context, box(-190, -90, 400, 40, 0), WOOD)

    with_clip(context, window, display)
    paint(context, box(-234, -256, 480, 36, 6), mix(PINE, CREAM_DARK, 0.4), PINE)


# The speedboat: a portable set on a cool box, a ring for whoever falls overboard


def _boat_sound(context, thump, needle):
    antenna(context, 150, -290, 20 + thump * 6, 120)
    with joint(context, 0, -148, 0, 1 + 0.02 * thump, 1 - 0.03 * thump):
        stroke(context, curve([(-150, -130), (-140, -176), (140, -176), (150, -130)]), INK, 22)
        stroke(context, curve([(-150, -130), (-140, -176), (140, -176), (150, -130)]), CREAM_DARK, 9)
        paint(context, box(-220, -148, 440, 148, 34), AMBER, AMBER_DARK)
        for x in (-142, 142):
            speaker(context, x, -72, 58, thump)
        paint(context, box(-58, -128, 116, 44, 8), CREAM_LIGHT, CREAM_DARK, outline=5)
        stroke(context, curve([(needle * 40, -122), (needle * 40, -92)]), RED, 6)
        for x in (-40, 0, 40):
            fill(context, box(x - 14, -62, 28, 22, 5), NIGHT_LIGHT)
    paint(context, box(-240, -144, 480, 144, 18), CREAM, CREAM_DARK)
    paint(context, box(-250, -152, 500, 40, 12), BLUE, BLUE_DARK)
    ring = (170, -54)
    stroke(context, circle(*ring, 46), INK, 42)
    stroke(context, circle(*ring, 46), CREAM_LIGHT, 30)
    context.set_dash([36, 36.3])
    context.set_line_cap(0)
    stroke(context, circle(*ring, 46), RED, 30)
    context.set_line_cap(1)
    context.set_dash([])


# The kitchen table: a tin drum on a biscuit tin


def _tin_drum(context, thump, needle):
    with joint(context, 0, -112, 0, 1 + 0.02 * thump, 1 - 0.04 * thump):
        shell = box(-190, -176, 380, 176, 12)
        paint(context, shell, RED, RED_DARK)
        zigzag = [(-200 + 50 * i, -146 if i % 2 else -26) for i in range(9)]
        stroke(context, curve(zigzag, 0), INK, 15)
        stroke(context, curve(zigzag, 0), CREAM, 6)
        for y in (-176, -16):
            paint(context, limb([(-194, y), (0, y + 7), (194, y)], [28, 28, 28]), BRASS, BRASS_DARK, shift=(0, -7))
        fill(context, ellipse(0, -186, 182, 9 + 4 * thump), CREAM_LIGHT)
    tin = box(-262, -112, 524, 112, 22)
    paint(context, tin, NIGHT_LIGHT, NIGHT)
    for x in range(-210, 240, 70):
        with_clip(context, tin, lambda: fill(context, circle(x, -44, 20), mix(AMBER, CREAM_DARK, 0.4)))
        for dot_x, dot_y in ((-7, -6), (7, -2), (-2, 8)):
            fill(context, circle(x + dot_x, -44 + dot_y, 3), PURPLE_DARK)
    paint(context, box(-272, -122, 544, 40, 12), mix(NIGHT_LIGHT, CREAM, 0.25), NIGHT_LIGHT, shift=(0, -8))
    fill(context, box(-240, -114, 300, 8, 4), AMBER_LIGHT, 0.5)


PRESENTS = Seat(_presents, (-70, -308), 520)
SEA_CHEST = Seat(_chest_and_gramophone, (-90, -282), 560)
KIOSK = Seat(_kiosk, (-82, -354), 470)
BOAT_SOUND = Seat(_boat_sound, (0, -326), 520)
TIN_DRUM = Seat(_tin_drum, (0, -300), 560)
