"""The ice on the fish counter, awake since the power failed. Somebody's dinner is still in it."""

from kit import circle, curve, ellipse, fill, mix, paint, polygon, stroke, with_clip
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_DARK, BLUE_LIGHT, CREAM, CREAM_DARK, CREAM_LIGHT, INK, NIGHT, PURPLE,
    RED, RED_DARK,
)
from rig import joint, turned
from singer import Arm, Singer

ICE, ICE_DARK = mix(BLUE_LIGHT, CREAM_LIGHT, 0.45), mix(BLUE, PURPLE, 0.35)
DEEP = mix(BLUE_DARK, NIGHT, 0.35)


def shards(context, pose):
    """Spikes on his back stand up when he gets loud."""
    spikes = (-130, -170, -62, 110), (-118, -290, -48, 150), (-70, -390, -28, 140), (128, -250, 58, 90)
    for x, y, angle, length in spikes:
        with joint(context, x, y, angle + pose.tail * 0.6 - pose.mouth * (6 if x < 0 else -6)):
            paint(context, polygon([(-34, 20), (-4, -length), (34, 20)], [6, 4, 6]), ICE, ICE_DARK, shift=(-12, 0))


def trunk(context, pose):
    shape = polygon(
        [(-78, -398), (76, -404), (140, -300), (128, -190), (166, -70), (140, 2), (-150, 2), (-170, -80), (-130, -196),
         (-146, -300)], 9
    )
    paint(context, shape, ICE, ICE_DARK, shift=(-22, -8))

    def inside():
        fill(context, polygon([(-78, -398), (-30, -250), (-130, -196), (-160, -300)], 2), CREAM_LIGHT, 0.75)
        fill(context, polygon([(-170, -80), (-110, -120), (-90, 10), (-160, 10)], 2), CREAM_LIGHT, 0.6)
        fill(context, polygon([(76, -404), (40, -280), (128, -190), (150, -300)], 2), BLUE, 0.25)

    with_clip(context, shape, inside)
    _dinner(context, pose)
    for x, depth in ((-120, 30), (-70, 18), (-20, 34), (40, 20), (96, 36)):  # meltwater has frozen again
        paint(context, polygon([(x - 20, -10), (x + 20, -10), (x, depth * 0.5)], [6, 6, 4]), ICE, None, outline=0)


def _dinner(context, pose):
    """A fish, not amused, in its own pocket of ice."""
    with joint(context, 4, -150, -12 + pose.tail * 0.3):
        fill(context, ellipse(0, 0, 98, 62), DEEP, 0.35)
        tail = polygon([(-44, 0), (-88, -34), (-76, 0), (-88, 34)], 6)
        body = ellipse(6, 0, 58, 34)
        paint(context, tail, AMBER, AMBER_DARK, outline=5)
        paint(context, body, AMBER, AMBER_DARK, outline=5)
        fill(context, circle(34, -8, 12), CREAM_LIGHT)
        fill(context, circle(34 + pose.turn * 5, -8 + pose.nod * 5, 6), INK)
        stroke(context, curve([(44, 14), (54, 10), (60, 15)]), INK, 5)
        stroke(context, curve([(-18, -10), (-8, 0), (-18, 10)]), AMBER_DARK, 5)
    stroke(context, curve([(-64, -196), (-40, -208)]), CREAM_LIGHT, 9)


def head(context, pose):
    shift, drop = pose.turn * 32, pose.nod * 18
    for x, angle, length in ((-66, -30, 92), (-26, -12, 132), (26, 7, 150), (68, 26, 100)):
        with joint(context, x, -58, angle + pose.ears * 0.25 * (1 if x > 0 else -1)):
            paint(context, polygon([(-30, 20), (2, -length), (30, 20)], [6, 4, 6]), ICE, ICE_DARK, shift=(-11, 0))
    skull = polygon([(-84, -78), (0, -96), (88, -74), (118, 0), (84, 84), (0, 104), (-86, 80), (-118, -4)], 9)
    paint(context, skull, ICE, ICE_DARK, shift=(-16, -10))
    with_clip(context, skull, lambda: fill(context, polygon([(-84, -78), (-20, -92), (-60, 20), (-118, -4)], 2),
                                           CREAM_LIGHT, 0.8))
    for side in (-1, 1):
        _eye(context, pose, shift * 1.2 + side * 46, -14 + drop, side)
    _mouth(context, pose, shift * 1.4, 40 + drop)


def _eye(context, pose, x, y, side):
    if pose.eyes in ("tight", "happy"):
        bend = 16 if pose.eyes == "tight" else 0
        points = [(x + side * 20, y - 16), (x - side * 18, y), (x + side * 20, y + 16)] if bend else [
            (x - 24, y + 10), (x, y - 14), (x + 24, y + 10)]
        stroke(context, curve(points, 0), DEEP, 13)
        return
    slit = polygon([(x - side * 30, y + 4), (x + side * 30, y - 24 + pose.lids * 14), (x + side * 24, y + 22),
                    (x - side * 14, y + 22)], 6)
    paint(context, slit, AMBER_LIGHT, AMBER)
    fill(context, ellipse(x + pose.turn * 8, y + 6 + pose.nod * 6, 7, 10), INK)


def _mouth(context, pose, x, y):
    """Icicles for teeth."""
    width, gape = 62, 14 + pose.mouth * 48
    shape = polygon([(x - width, y - 8), (x + width, y - 8), (x + width * 0.66, y + gape),
                     (x - width * 0.66, y + gape)], 8)
    paint(context, shape, DEEP)

    def teeth():
        if pose.mouth > 0.3:
            fill(context, ellipse(x, y + gape + 4, 36, 18), mix(RED, RED_DARK, 0.5))
        for i in range(5):
            tip = x - width + 12 + i * 25
            length = (20, 12, 17, 11, 20)[i] * (0.6 + 0.6 * pose.mouth)
            fill(context, polygon([(tip - 12, y - 12), (tip + 12, y - 12), (tip, y + length)], 1), CREAM_LIGHT)

    with_clip(context, shape, teeth)


def claws(hand, direction, colours):
    x, y = hand
    points = []
    for spread in (-34, 0, 34):
        tip = turned((x + 62, y), direction + spread, hand)
        left, right = (turned((x + 8, y + side * 15), direction + spread, hand) for side in (-1, 1))
        points.append((polygon([left, tip, right], [4, 3, 4]), *colours))
    return points


def price_tag(context, pose):
    with joint(context, 0, 0, pose.prop - pose.lean):
        stroke(context, curve([(0, 0), (4, 40)]), INK, 6)
        paint(context, polygon([(4, 34), (40, 56), (40, 118), (-32, 118), (-32, 56)], [4, 6, 6, 6, 6]), CREAM,
              CREAM_DARK, outline=5)
        stroke(context, curve([(-16, 80), (24, 80)]), RED_DARK, 7)
        stroke(context, curve([(-16, 98), (10, 98)]), RED_DARK, 7)


ARM = (ICE, ICE_DARK)
SINGER = Singer(
    trunk=trunk, head=head, neck=(14, -438), back=shards, width=400, hip=-40, voice=165,
    near=Arm((132, -270), 170, ARM, ARM, (46, 34, 40), claws),
    far=Arm((-126, -276), 170, ARM, ARM, (46, 34, 40), claws, held=price_tag),
    poses=dict(
        rest=dict(near=56, far=124, lids=0.4), dip=dict(near=70, far=110, squash=0.05), rise=dict(near=40, far=140),
        LEFT=dict(lean=-8), RIGHT=dict(lean=8),
    ),
)
