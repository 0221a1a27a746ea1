"""The people of the harbour town who watch, dance and cheer: one body, a record for each kind of animal."""

from dataclasses import dataclass, replace

from kit import blob, circle, curve, ellipse, fill, limb, mix, paint, polygon, stroke, with_clip
from make_harbour import LINE
from palette import AMBER, AMBER_DARK, CREAM, INK, NIGHT, RED_LIGHT
from rig import joint


@dataclass(frozen=True)
class Kind:
    fur: str
    muzzle: str
    ears: str = "round"
    face: str = "snout"


KINDS = {
    "seal": Kind("#8C9BB8", "#D5DCE8", "none", "whiskers"),
    "mouse": Kind("#B9A3B5", "#EBDDE4", "saucers"),
    "rabbit": Kind("#C9B08E", "#F3E6D0", "long"),
    "bear": Kind("#96684E", "#DDB790", "round"),
    "cat": Kind("#6C6F8F", "#D9D6E6", "pointed", "whiskers"),
    "duck": Kind("#E9E4D4", "#E9E4D4", "tuft", "bill"),
    "frog": Kind("#6FAF6B", "#CBE3A6", "eyes", "wide"),
    "badger": Kind("#5A5A6E", "#F0EBE2", "round", "stripe"),
}


@dataclass(frozen=True)
class Guest:
    """Somebody with clothes. `hat` is bobble, brim or nothing."""

    kind: str
    coat: str
    hat: str = ""
    hat_colour: str = "#C42B54"
    scarf: str = ""


@dataclass(frozen=True)
class Pose:
    """`lift` in pixels, `lean` in degrees, `arms` from 0 (hanging) to 1 (thrown up), eyes `shut` or open."""

    lift: float = 0
    lean: float = 0
    arms: float = 0
    squash: float = 1
    shut: bool = False
    singing: bool = False


REST = Pose()


def guest(context, x, foot, size, who, pose=REST, haze=("#1E2F5C", 0.0)):
    """Stands with the feet at (x, foot), 250 * size high; `haze` moves all colours towards the air between."""

    def air(colour):
        return mix(colour, *haze)

    kind = replace(KINDS[who.kind], fur=air(KINDS[who.kind].fur), muzzle=air(KINDS[who.kind].muzzle))
    line = LINE / size * 0.85
    with joint(context, x, foot, pose.lean, size / pose.squash**0.5, size * pose.squash):
        context.translate(0, -pose.lift)
        coat = air(who.coat)
        for side in (-1, 1):
            _arm(context, side, pose.arms, coat, kind.fur, line)
        body = blob([(-50, 4), (-62, -60), (-40, -122), (0, -134), (40, -122), (62, -60), (50, 4)], 0.9)
        paint(context, body, coat, mix(coat, NIGHT, 0.3), (-9, -6), line)
        for y in (-78, -46):
            fill(context, circle(0, y, 5), air(AMBER))
        with joint(context, 0, -132, -pose.lean * 0.6):
            _head(context, kind, pose, line)
            if who.hat:
                _hat(context, who.hat, air(who.hat_colour), air(CREAM), line)
        if who.scarf:
            scarf = air(who.scarf)
            paint(
                context,
                limb([(-42, -126), (0, -114), (42, -126)], [22, 25, 22]),
                scarf,
                mix(scarf, NIGHT, 0.3),
                (0, -6),
                line,
            )


def _arm(context, side, raised, coat, fur, line):
    hand = side * (66 + 22 * raised), -48 - 150 * raised
    elbow = side * (78 + 8 * raised), -82 - 34 * raised
    paint(context, limb([(side * 40, -104), elbow, hand], [28, 27, 22]), coat, mix(coat, NIGHT, 0.3), (-5, -4), line)
    paint(context, circle(*hand, 14), fur, outline=line)


def _head(context, kind, pose, line):
    shade = mix(kind.fur, NIGHT, 0.25)
    _ears(context, kind, shade, line)
    shape = blob([(-58, -42), (-46, -84), (0, -100), (46, -84), (58, -42), (38, -8), (0, 2), (-38, -8)])
    paint(context, shape, kind.fur, shade, (-7, -7), line)
    with_clip(context, shape, lambda: _markings(context, kind))
    eye_y = -96 if kind.ears == "eyes" else -56
    for x in (-23, 23):
        if kind.ears == "eyes" and not pose.shut:
            fill(context, circle(x, eye_y, 14), kind.muzzle)
        if pose.shut:
            stroke(context, curve([(x - 10, eye_y + 2), (x, eye_y - 6), (x + 10, eye_y + 2)]), INK, 5)
        else:
            fill(context, ellipse(x, eye_y, 6, 8.5), INK)
    _mouth(context, kind, pose, line)


def _ears(context, kind, shade, line):
    for side in (-1, 1):
        if kind.ears == "round":
            paint(context, circle(side * 44, -86, 19), kind.fur, shade, outline=line)
        elif kind.ears == "saucers":
            paint(context, circle(side * 52, -92, 31), kind.fur, shade, outline=line)
            fill(context, circle(side * 52, -92, 18), mix(RED_LIGHT, kind.fur, 0.45))
        elif kind.ears == "long":
            tip = side * 44, -168
            paint(
                context, limb([(side * 22, -84), (side * 28, -130), tip], [26, 30, 18]), kind.fur, shade, outline=line
            )
        elif kind.ears == "pointed":
            paint(
                context,
                polygon([(side * 12, -86), (side * 50, -132), (side * 58, -62)], 7),
                kind.fur,
                shade,
                outline=line,
            )
        elif kind.ears == "eyes":
            paint(context, circle(side * 24, -96, 20), kind.fur, shade, outline=line)
    if kind.ears == "tuft":
        stroke(context, curve([(2, -96), (6, -118), (20, -124)]), INK, 12 + 2 * line)
        stroke(context, curve([(2, -94), (6, -118), (20, -124)]), kind.fur, 12)


def _markings(context, kind):
    if kind.face == "stripe":
        fill(context, box_between(-16, -110, 16, 10), kind.muzzle)
        for side in (-1, 1):
            fill(context, ellipse(side * 52, -34, 22, 40), kind.muzzle)
    elif kind.face == "wide":
        fill(context, ellipse(0, 0, 52, 30), kind.muzzle)
    elif kind.face != "bill":
        fill(context, ellipse(0, -18, 32, 24), kind.muzzle)


def box_between(left, top, right, bottom):
    return polygon([(left, top), (right, top), (right, bottom), (left, bottom)], 12)


def _mouth(context, kind, pose, line):
    if kind.face == "bill":
        beak = mix(AMBER, kind.fur, 0.1)
        if pose.singing:
            paint(context, ellipse(0, -18, 20, 15), AMBER_DARK, outline=line)
        paint(context, ellipse(0, -32, 32, 11), beak, outline=line)
        return
    if kind.face == "wide":
        smile = [(-34, -42), (-20, -30), (0, -25), (20, -30), (34, -42)]
        if pose.singing:
            fill(context, blob([(-26, -38), (0, -34), (26, -38), (16, -14), (0, -8), (-16, -14)], 0.8), INK)
            fill(context, ellipse(0, -14, 11, 5), RED_LIGHT)
        stroke(context, curve(smile), INK, 5)
        return
    else:
        fill(context, ellipse(0, -32, 10, 7), INK)
    if pose.singing:
        fill(context, ellipse(0, -12, 12, 10), INK)
        fill(context, ellipse(0, -7, 7, 4), RED_LIGHT)
    if kind.face == "whiskers":
        for side in (-1, 1):
            for slope in (-4, 5):
                stroke(context, curve([(side * 30, -20 + slope * 0.4), (side * 58, -20 + slope)]), INK, 2.5, 0.7)


def _hat(context, shape, colour, trim, line):
    shade = mix(colour, NIGHT, 0.3)
    if shape == "bobble":
        paint(context, circle(6, -142, 15), trim, outline=line)
        paint(
            context,
            blob([(-50, -78), (-38, -120), (4, -134), (42, -118), (50, -78), (0, -88)], 0.9),
            colour,
            shade,
            (-6, -5),
            line,
        )
        paint(context, limb([(-48, -78), (0, -88), (48, -78)], [20, 22, 20]), trim, outline=line)
    elif shape == "brim":
        paint(context, polygon([(-34, -88), (-28, -128), (28, -128), (34, -88)], 10), colour, shade, (-6, 0), line)
        paint(context, limb([(-58, -82), (0, -92), (58, -82)], [13, 17, 13]), colour, shade, (0, -5), line)


# A crowd's beat: arrive within a third of a second, then hold

BEAT = (  # (frame, pose): each is drawn once and held until the next
    (0, Pose(lift=-6, squash=0.93, arms=0.1)),
    (2, Pose(lift=16, squash=1.04, arms=0.35, lean=3)),
    (4, Pose(lift=10, squash=1.02, arms=0.3, lean=4, shut=True)),
    (6, Pose(lift=0, squash=0.98, arms=0.16, lean=2, shut=True)),
    (8, Pose(arms=0.08)),
)
CHEER = (
    (0, Pose(lift=-10, squash=0.88, arms=0.3, shut=True)),
    (2, Pose(lift=46, squash=1.08, arms=0.95, shut=True, singing=True)),
    (5, Pose(lift=30, squash=1.03, arms=1, shut=True, singing=True)),
    (8, Pose(lift=4, squash=0.98, arms=0.96, singing=True)),
)


def swayed(pose, number):
    """Neighbours differ: every second one leans the other way, every third keeps the eyes open."""
    return replace(
        pose,
        lean=-pose.lean if number % 2 else pose.lean,
        shut=pose.shut and number % 3 != 0,
        arms=pose.arms * (0.75 + 0.25 * (number * 7 % 3) / 2),
    )


def held(prefix, moments, length, picture):
    """Sheet frames of an animation of which only some pictures are drawn: `picture(pose)` makes one."""
    frames = []
    for (start, pose), (end, _) in zip(moments, [*moments[1:], (length, None)]):
        image = picture(pose)
        frames += [(f"{prefix}{number:04}", image) for number in range(start, end)]
    return frames
