"""What the fox wears from week to week."""

from fox import SOCK_DARK, TIN, TIN_DARK, Outfit
from kit import box, circle, curve, ellipse, fill, limb, mix, paint, polygon, shade_of, stroke, with_clip
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_DARK, BLUE_LIGHT, CLIFF_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT,
    GREEN_DARK, INK, KITCHEN_LIGHT, MARKET_LIGHT, NIGHT, NIGHT_DARK, NIGHT_LIGHT, PURPLE_DARK, PURPLE_LIGHT, RED,
    RED_DARK, RED_LIGHT, ROOF_LIGHT, SUNSET_LIGHT,
)
from rig import joint

PINE = mix(GREEN_DARK, NIGHT, 0.4)
OILSKIN, OILSKIN_DARK = mix(AMBER, AMBER_LIGHT, 0.35), AMBER_DARK
BRASS, BRASS_DARK = mix(AMBER, CREAM_DARK, 0.35), mix(AMBER_DARK, NIGHT, 0.25)
SOOTY, SOOTY_DARK = mix(NIGHT, INK, 0.35), NIGHT_DARK
VEST = mix(RED, AMBER, 0.12)


def buttoned(cloth, shade, button, rows=(-112, -84, -56)):
    """A coat with a dark seam and a row of buttons."""

    def coat(context, trunk):
        paint(context, trunk, cloth, shade)
        with_clip(context, trunk, lambda: stroke(context, curve([(-22, -170), (-26, -90), (-20, -30)]), shade, 5))
        for y in rows:
            paint(context, circle(-12, y, 6), button, None, outline=3)

    return coat


# Winter market


def bobble_hat(context, pose):
    with joint(context, pose.turn * 8, -66, pose.turn * 5):
        dome = polygon([(-80, 0), (-66, -58), (0, -92), (66, -58), (80, 0)], [8, 40, 50, 40, 8])
        paint(context, dome, RED, RED_DARK)
        for x in (-44, 0, 44):
            with_clip(context, dome, lambda: stroke(context, curve([(x, 10), (x * 0.5, -90)]), CREAM, 9))
        paint(context, limb([(-84, 0), (0, -12), (84, 0)], [32, 34, 32]), CREAM, CREAM_DARK)
        with joint(context, 0, -78, pose.ears * 0.8):
            paint(context, circle(0, -14, 24), CREAM_LIGHT, CREAM_DARK)


# The lighthouse keeper's cliff


def rain_hat(context, pose):
    with joint(context, pose.turn * 8, -62, pose.turn * 5):
        brim = limb([(-112, 18), (-70, -6), (0, -14), (70, -6), (118, 22)], [20, 34, 34, 34, 24])
        crown = polygon([(-68, -6), (-54, -66), (0, -84), (54, -66), (68, -6)], [8, 34, 34, 34, 8])
        paint(context, crown, OILSKIN, OILSKIN_DARK)
        stroke(context, curve([(0, -80), (-5, -24)]), OILSKIN_DARK, 5)
        paint(context, brim, OILSKIN, OILSKIN_DARK)


# The last tram


def sweeps_hat(context, pose):
    with joint(context, 10 + pose.turn * 10, -76, 7 + pose.turn * 5 + pose.ears * 0.15):
        paint(context, polygon([(-40, -4), (-46, -84), (46, -84), (40, -4)], [4, 10, 10, 4]), SOOTY, SOOTY_DARK)
        paint(context, limb([(-62, 0), (0, 5), (62, 0)], [16, 18, 16]), SOOTY, SOOTY_DARK, shift=(0, -6))
        fill(context, polygon([(-39, -26), (39, -26), (37, -9), (-37, -9)], 2), RED)


def chimney_brush(context, pose):
    with joint(context, 30, -10, 44 + pose.scarf * 0.3):
        stroke(context, curve([(0, 20), (0, -170)]), INK, 20)
        stroke(context, curve([(0, 20), (0, -170)]), AMBER_DARK, 9)
        for angle in range(-105, 106, 30):
            with joint(context, 0, -170, angle):
                paint(context, polygon([(-9, -6), (0, -58), (9, -6)], 3), SOOTY, None, outline=5)
        paint(context, circle(0, -170, 15), NIGHT_LIGHT, None)


# The speedboat


def goggles(context, pose):
    with joint(context, pose.turn * 26, -68, pose.turn * 4):
        stroke(context, curve([(-90, 14), (-50, 0), (50, 0), (90, 14)]), INK, 24)
        stroke(context, curve([(-90, 14), (-50, 0), (50, 0), (90, 14)]), NIGHT_LIGHT, 12)
        for x in (-32, 32):
            lens = ellipse(x, -2, 32, 24)
            paint(context, lens, BLUE, BLUE_DARK)
            with_clip(context, lens, lambda: stroke(context, curve([(x - 22, 14), (x + 8, -26)]), BLUE_LIGHT, 10))


def life_vest(context, trunk):
    paint(context, trunk, CREAM, CREAM_DARK)
    for y in range(-150, -20, 26):
        with_clip(context, trunk, lambda: stroke(context, curve([(-70, y), (70, y - 6)]), BLUE_DARK, 9))
    for x, width in ((-54, 42), (-6, 62)):
        paint(context, box(x, -136, width, 82, 16), VEST, RED_DARK)
    for y in (-112, -78):
        stroke(context, curve([(-54, y), (56, y)]), INK, 11)
        fill(context, box(-18, y - 8, 17, 16, 4), CREAM)


# The kitchen table


def colander(context, pose):
    with joint(context, pose.turn * 8, -62, pose.turn * 5):
        for side in (-1, 1):
            stroke(context, curve([(side * 74, -22), (side * 106, -24), (side * 104, 0), (side * 78, 0)]), INK, 17)
            stroke(context, curve([(side * 74, -22), (side * 106, -24), (side * 104, 0), (side * 78, 0)]), TIN_DARK, 6)
        dome = polygon([(-84, 2), (-72, -58), (0, -86), (72, -58), (84, 2)], [6, 46, 60, 46, 6])
        paint(context, dome, TIN, TIN_DARK)
        for y, row in ((-22, (-54, -28, 0, 28, 54)), (-44, (-40, -14, 14, 40)), (-64, (-20, 4, 26))):
            for x in row:
                fill(context, ellipse(x, y + abs(x) * 0.1, 6, 6.5), SOCK_DARK)
        paint(context, limb([(-86, 0), (0, -9), (86, 0)], [17, 18, 17]), TIN, TIN_DARK, shift=(0, -5))


def breastplate(context, trunk):
    """A cake tin, held by tea towels."""
    paint(context, trunk, TIN, TIN_DARK)
    with_clip(context, trunk, lambda: stroke(context, curve([(-64, -96), (0, -88), (64, -98)]), TIN_DARK, 6))
    for x, y in ((-40, -78), (-14, -74), (14, -76), (-34, -52), (22, -52)):
        fill(context, circle(x, y, 4.5), INK)
    fill(context, ellipse(-26, -112, 9, 13, 20), CREAM_LIGHT, 0.8)


def wind_up_key(context, pose):
    """Nobody in the tin army shall notice that he isn't one of them."""
    with joint(context, 54, -40, -30, 1.35, 1.35):
        paint(context, box(-8, -9, 40, 18, 4), BRASS_DARK)
        with joint(context, 34, 0, 0, 1, 0.6 + 0.4 * abs(1 - pose.squash * 14)):
            for side in (-1, 1):
                paint(context, ellipse(18, side * 24, 21, 23), BRASS, BRASS_DARK)
                fill(context, ellipse(18, side * 24, 8, 9), INK)


OUTFITS = {
    "bf-christmas": Outfit(
        scarf=(RED, RED_DARK, CREAM), sleeves=(PINE, shade_of(PINE)), paws=CREAM_DARK, horn=(CREAM, CREAM_DARK),
        coat=buttoned(PINE, shade_of(PINE), AMBER), hat=bobble_hat, light=MARKET_LIGHT,
    ),
    "bf-storm": Outfit(
        scarf=(PURPLE_LIGHT, PURPLE_DARK, CREAM), sleeves=(OILSKIN, OILSKIN_DARK), trousers=(OILSKIN, OILSKIN_DARK),
        paws=mix(NIGHT, BLUE_DARK, 0.3), coat=buttoned(OILSKIN, OILSKIN_DARK, NIGHT_LIGHT), hat=rain_hat,
        light=CLIFF_LIGHT,
    ),
    "bf-roof": Outfit(
        scarf=(RED, RED_DARK, RED_LIGHT), sleeves=(SOOTY, SOOTY_DARK), trousers=(SOOTY, SOOTY_DARK),
        horn=(BRASS, BRASS_DARK), coat=buttoned(SOOTY, SOOTY_DARK, BRASS), hat=sweeps_hat, luggage=chimney_brush,
        light=ROOF_LIGHT,
    ),
    "bf-car": Outfit(
        scarf=(CREAM, CREAM_DARK, BLUE), stripe=(BLUE, BLUE_DARK), coat=life_vest, hat=goggles, light=SUNSET_LIGHT,
    ),
    "bf-tin": Outfit(
        scarf=(CREAM, CREAM_DARK, RED), trousers=(TIN, TIN_DARK), horn=(BRASS, BRASS_DARK), coat=breastplate,
        hat=colander, light=KITCHEN_LIGHT, luggage=wind_up_key,
    ),
}
