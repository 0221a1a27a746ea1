"""The crab of the example mod."""

import math

from kit import Canvas, blob, box, circle, curve, ellipse, fill, limb, mix, paint, stroke, with_clip
from palette import AMBER, AMBER_DARK, BLUE, BLUE_DARK, CREAM, CREAM_DARK, INK, NIGHT, RED, RED_LIGHT

WIDTH, HEIGHT = 720, 680
DECK = 470              # the crate's upper edge, where the crab stands

SHELL = mix(RED, AMBER, 0.42)
SHELL_DARK = mix(SHELL, NIGHT, 0.35)
BELLY = mix(SHELL, CREAM, 0.55)
WOOD = mix(AMBER_DARK, NIGHT, 0.22)

# A pose: body x, y, lean, squash; left claw x, y, turn; right claw x, y, turn; claws open; gaze x, y; mouth wide, high
REST = dict(x=0, y=0, lean=0, squash=1.0, lx=-165, ly=-70, lt=-20, rx=165, ry=-70, rt=20, open=14, gx=3, gy=0, mw=26, mh=5)
POSES = {
    "left": REST | dict(x=-34, y=4, lean=-9, lx=-225, ly=-118, lt=-62, rx=92, ry=-52, rt=-25, open=38, gx=-8, mw=30, mh=20),
    "down": REST | dict(y=34, squash=0.8, lx=-188, ly=8, lt=-120, rx=188, ry=8, rt=120, open=34, gy=7, mw=20, mh=26),
    "up": REST | dict(y=-36, squash=1.14, lx=-112, ly=-212, lt=12, rx=112, ry=-212, rt=-12, open=44, gy=-7, mw=32, mh=34),
    "right": REST | dict(x=34, y=4, lean=9, lx=-92, ly=-52, lt=25, rx=225, ry=-118, rt=62, open=38, gx=10, mw=34, mh=16),
}


def between(a, b, part):
    return {key: a[key] + (b[key] - a[key]) * part for key in a}


def thumb(context):
    paint(context, blob([(2, 8), (26, -12), (38, -50), (24, -74), (20, -42), (2, -16)]), SHELL, SHELL_DARK)


def finger(context):
    paint(context, blob([(-26, 12), (14, 14), (20, -12), (4, -38), (2, -78), (-30, -62), (-40, -20)]), SHELL, SHELL_DARK)


def claw(context, x, y, turn, opened, side):
    """Two fingers that hinge at the wrist; `side` mirrors it."""
    context.save()
    context.translate(x, y)
    context.rotate(math.radians(turn))
    context.scale(side, 1)
    context.save()
    context.rotate(math.radians(opened))
    thumb(context)
    context.restore()
    finger(context)
    context.restore()


def crate(context):
    for y in (DECK, DECK + 70, DECK + 140):
        paint(context, box(168, y, 384, 64, 8), WOOD, mix(WOOD, NIGHT, 0.3))
        stroke(context, curve([(230, y + 36), (310, y + 31), (410, y + 38)]), mix(WOOD, NIGHT, 0.35), 4)
    for x in (184, 504):
        paint(context, box(x, DECK - 8, 32, 212, 8), mix(WOOD, AMBER, 0.3), WOOD)
        for y in (DECK + 28, DECK + 98, DECK + 168):
            fill(context, circle(x + 16, y, 5), INK)


def eye(context, x, y, gaze, lid):
    paint(context, limb([(x * 0.55, -58), (x, y + 12)], [15, 13]), SHELL, SHELL_DARK)
    paint(context, circle(x, y, 23), CREAM, CREAM_DARK, shift=(-3, -4))
    fill(context, ellipse(x + gaze[0], y + gaze[1], 10, 12), INK)
    fill(context, circle(x + gaze[0] + 4, y + gaze[1] - 5, 4), CREAM)
    if lid:
        with_clip(context, circle(x, y, 23), lambda: fill(context, box(x - 30, y - 30, 60, 6 + 44 * lid, 0), SHELL_DARK))


def cap(context):
    """A small sailor's cap, always about to slip."""
    paint(context, blob([(-28, -80), (-36, -104), (-6, -118), (28, -112), (28, -82), (0, -76)]), CREAM, CREAM_DARK)
    paint(context, limb([(-30, -74), (0, -69), (30, -76)], [15, 17, 15]), BLUE, BLUE_DARK, shift=(-2, -4))


def crab(context, pose, lid=0.0, legs=True):
    centre_x, centre_y = WIDTH / 2 + pose["x"], DECK - 78 + pose["y"]
    if legs:
        stand(context, centre_x, centre_y)
    for side, hand, turn in ((-1, "l", "lt"), (1, "r", "rt")):
        x, y = centre_x + pose[hand + "x"], centre_y + pose[hand + "y"]
        elbow = (centre_x + side * 128 + (pose[hand + "x"] - side * 165) * 0.3, centre_y + 6 + pose[hand + "y"] * 0.1)
        paint(context, limb([(centre_x + side * 84, centre_y), elbow, (x, y)], [26, 24, 20]), SHELL, SHELL_DARK)
        claw(context, x, y, pose[turn], pose["open"], -side)
    context.save()
    context.translate(centre_x, centre_y)
    context.rotate(math.radians(pose["lean"]))
    context.scale(1 / math.sqrt(pose["squash"]), pose["squash"])
    body(context, pose, lid)
    context.restore()


def stand(context, centre_x, centre_y):
    """The legs, from wherever the body is to their places on the crate."""
    for side in (-1, 1):
        for i, reach in enumerate((78, 112, 142)):
            knee = (centre_x + side * (reach + 22), centre_y + 22 + i * 3)
            end = (WIDTH / 2 + side * reach * 1.08, DECK - 6)
            paint(context, limb([(centre_x + side * 74, centre_y + 24), knee, end], [20, 17, 9]), SHELL, SHELL_DARK)


def body(context, pose, lid):
    for x in (-66, 66):
        eye(context, x, -112, (pose["gx"], pose["gy"]), lid)
    shell = blob([(-112, -14), (-84, -62), (0, -78), (84, -62), (112, -14), (78, 44), (0, 60), (-78, 44)])
    paint(context, shell, SHELL, SHELL_DARK)
    with_clip(context, shell, lambda: fill(context, ellipse(-4, 56, 74, 40), BELLY))
    for x, y in ((-72, -30), (-56, -46), (70, -34)):
        fill(context, circle(x, y, 6), mix(SHELL, CREAM, 0.5))
    cap(context)
    mouth = ellipse(0, 4, pose["mw"], max(pose["mh"], 3))
    if pose["mh"] < 8:
        stroke(context, curve([(-pose["mw"], 0), (0, 10), (pose["mw"], 0)]), INK, 7)
    else:
        fill(context, mouth, INK)
        with_clip(context, mouth, lambda: fill(context, ellipse(0, 6 + pose["mh"], pose["mw"], pose["mh"] * 0.8), RED_LIGHT))


def picture(pose, lid=0.0):
    canvas = Canvas(WIDTH, HEIGHT)
    crate(canvas.context)
    crab(canvas.context, pose, lid)
    return canvas


def idle():
    """Down on the beat, up between, a step to the side and back."""
    for i in range(12):
        turn = 2 * math.pi * i / 12
        pose = REST | dict(x=13 * math.sin(turn), y=9 * math.cos(turn) + 3, squash=1 - 0.05 * math.cos(turn),
                           lean=3 * math.sin(turn), ly=-70 + 16 * math.sin(turn), ry=-70 - 16 * math.sin(turn),
                           open=14 + 12 * math.sin(turn) ** 2)
        yield pose, 1.0 if i == 7 else 0.0


def sung(goal):
    """A small dip first, then past the goal, then settled."""
    for part in (0.55, 1.16, 1.08, 0.98, 0.96, 1.0):
        yield between(REST, goal, part), 0.0


def portrait(context, x, y, scale, pose, lid):
    """Only the head, with the claws close to it."""
    close = pose | dict(lx=-92, ly=62, lt=6, rx=92, ry=62, rt=-6, open=16)
    context.save()
    context.translate(x, y)
    context.scale(scale, scale)
    context.translate(-WIDTH / 2, -(DECK - 78))
    crab(context, close, lid, legs=False)
    context.restore()
