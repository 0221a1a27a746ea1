"""What the owl wears from week to week."""

from kit import blob, circle, curve, ellipse, fill, limb, mix, paint, polygon, stroke, with_clip
from owl import Outfit
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_DARK, BLUE_LIGHT, CLIFF_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN,
    GREEN_DARK, INK, KITCHEN_LIGHT, MARKET_LIGHT, NIGHT, NIGHT_LIGHT, RED, RED_DARK, ROOF_LIGHT, SUNSET_LIGHT,
)
from rig import joint
from seats import BOAT_SOUND, KIOSK, PRESENTS, SEA_CHEST, TIN_DRUM

STRAW, STRAW_DARK = mix(AMBER_LIGHT, CREAM_DARK, 0.35), mix(AMBER_DARK, CREAM_DARK, 0.4)


def wrapped_scarf(wool, shade, stripes):
    """Round the neck, one end on her chest."""

    def scarf(context, pose):
        with joint(context, 44 - pose.wind * 110, 78 - pose.wind * 8, pose.wind * 84 + pose.lean):
            end = limb([(0, 0), (12, 40), (6, 80 + pose.wind * 60)], [38, 42, 46])
            paint(context, end, wool, shade)
            for y in (40, 66):
                with_clip(context, end, lambda: stroke(context, curve([(-24, y), (46, y + 4)]), stripes, 10))
        paint(context, limb([(-92, 66), (0, 92), (92, 66)], [44, 50, 44]), wool, shade)

    return scarf


def holly(context, pose):
    with joint(context, 30 + pose.turn * 8, -132, pose.tufts * 0.2):
        for turn in (-32, 32):
            with joint(context, 0, 0, turn):
                leaf = polygon([(0, 4), (-15, -12), (-11, -24), (-22, -38), (-8, -48), (0, -72), (8, -48), (22, -38),
                                (11, -24), (15, -12)], 3)
                paint(context, leaf, GREEN_DARK, mix(GREEN_DARK, NIGHT, 0.4), outline=5)
        for x, y in ((-13, 0), (13, 0), (0, -16)):
            paint(context, circle(x, y, 12), RED, RED_DARK, shift=(-3, -4), outline=5)


def umbrella_hat(context, pose):
    """Keeps both wings free for the gramophone."""
    with joint(context, pose.turn * 8, -126, pose.tufts * 0.25 - pose.tilt * 0.3):
        stroke(context, curve([(0, 4), (0, -50)]), INK, 16)
        stroke(context, curve([(0, 4), (0, -50)]), CREAM_DARK, 5)
        hem = [(160, -38), (122, -54), (80, -40), (40, -56), (0, -42), (-40, -56), (-80, -40), (-122, -54), (-160, -38)]
        cover = polygon([(-150, -70), (-90, -122), (0, -142), (90, -122), (150, -70), *hem],
                        [30, 50, 60, 50, 30, 4, 16, 4, 16, 4, 16, 4, 16, 4])
        paint(context, cover, BLUE, BLUE_DARK)
        for side in (-1, 1):
            gore = polygon([(0, -150), (side * 70, -120), (side * 124, -30), (side * 42, -30)], 10)
            with_clip(context, cover, lambda: fill(context, gore, CREAM))
        stroke(context, curve([(0, -142), (0, -158)]), INK, 12)


def rain_cape(context, pose):
    shape = blob([(0, -190), (70, -164), (124, -60), (110, -26), (0, -14), (-110, -26), (-124, -60), (-70, -164)], 0.9)
    paint(context, shape, BLUE_DARK, NIGHT)
    for y in (-96, -62):
        paint(context, circle(-4, y, 9), AMBER, None, outline=4)


def beret(context, pose):
    with joint(context, -26 + pose.turn * 8, -124, -12 + pose.tufts * 0.2):
        stroke(context, curve([(4, -46), (10, -66)]), INK, 13)
        paint(context, blob([(-84, -6), (-66, -40), (0, -56), (70, -36), (80, -4), (0, 6)]), RED, RED_DARK)


def sun_hat(context, pose):
    with joint(context, pose.turn * 8, -112, pose.tufts * 0.15):
        paint(context, limb([(-168, 12), (-90, -6), (0, -12), (90, -6), (168, 12)], [22, 38, 42, 38, 22]), STRAW,
              STRAW_DARK)
        crown = polygon([(-78, -14), (-64, -78), (0, -92), (64, -78), (78, -14)], [4, 34, 40, 34, 4])
        paint(context, crown, STRAW, STRAW_DARK)
        with_clip(context, crown, lambda: stroke(context, curve([(-90, -24), (0, -34), (90, -24)]), RED, 24))


def swim_ring(context, pose):
    """A rubber duck that she wears."""
    ring = limb([(-112, -50), (-64, -22), (0, -12), (64, -22), (112, -50)], [52, 58, 60, 58, 52])
    paint(context, ring, AMBER_LIGHT, AMBER)
    with joint(context, -104, -78, -6 + pose.lean * 0.5):
        paint(context, circle(0, -10, 34), AMBER_LIGHT, AMBER)
        paint(context, limb([(-28, -8), (-52, -4)], [20, 12]), RED, RED_DARK, shift=(0, -4), outline=5)
        fill(context, ellipse(-10, -18, 5, 7), INK)


def teacup(context, pose):
    """The best helmet on the table."""
    with joint(context, pose.turn * 8, -122, 5 + pose.tufts * 0.2):
        stroke(context, ellipse(76, -46, 25, 27), INK, 25)
        stroke(context, ellipse(76, -46, 25, 27), CREAM_LIGHT, 13)
        cup = polygon([(-88, 6), (-58, -84), (58, -84), (88, 6)], [6, 34, 34, 6])
        paint(context, cup, CREAM_LIGHT, CREAM_DARK)
        for x in (-48, 0, 48):
            for dot_x, dot_y in ((-9, 0), (9, 0), (0, -9), (0, 9)):
                fill(context, circle(x + dot_x, -34 + dot_y, 6), BLUE)
            fill(context, circle(x, -34, 4), AMBER)
        paint(context, limb([(-40, -88), (40, -88)], [14, 14]), CREAM_LIGHT, CREAM_DARK, shift=(0, -4))
        stroke(context, curve([(-84, -4), (0, -10), (84, -4)]), BLUE, 6)


OUTFITS = {
    "gf-christmas": Outfit(
        phones=(CREAM_LIGHT, CREAM_DARK), scarf=wrapped_scarf(GREEN, GREEN_DARK, CREAM), hat=holly, seat=PRESENTS,
        light=MARKET_LIGHT,
    ),
    "gf-storm": Outfit(
        phones=(BLUE, BLUE_DARK), coat=rain_cape, hat=umbrella_hat, seat=SEA_CHEST, light=CLIFF_LIGHT,
    ),
    "gf-roof": Outfit(
        phones=(NIGHT_LIGHT, NIGHT), scarf=wrapped_scarf(RED, RED_DARK, CREAM), hat=beret, seat=KIOSK,
        light=ROOF_LIGHT,
    ),
    "gf-car": Outfit(
        phones=(BLUE_LIGHT, BLUE), coat=swim_ring, hat=sun_hat, seat=BOAT_SOUND, light=SUNSET_LIGHT,
    ),
    "gf-tankmen": Outfit(
        phones=(AMBER, AMBER_DARK), scarf=wrapped_scarf(CREAM, CREAM_DARK, BLUE), hat=teacup, seat=TIN_DRUM,
        light=KITCHEN_LIGHT,
    ),
}
