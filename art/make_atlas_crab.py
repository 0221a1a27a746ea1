#!/usr/bin/python3
"""Draws the crab once more in parts, half as large: as a texture atlas, and as the sheet that it has to look like.

Tests compare the two. Parts lie in parts, one is stored turned, arms are sheared, the far claw is darker.
"""

import math

from atlas import Atlas, element, keyframe, move
from crab import DECK, HEIGHT, POSES, REST, SHELL, SHELL_DARK, WIDTH, between, body, crate, finger, idle, stand, thumb
from kit import Canvas, limb, paint, write_sheet
from sheets import ASSETS

FIGURES = ASSETS.parent / "tests/scenarios/texture_atlas/mods/images/characters"
SCALE = 0.5
REACH = 100  # length of the drawn arm


def part(width, height, x, y, draw):
    """A picture in which the point (x, y) is the origin of what is drawn."""
    canvas = Canvas(int(width * SCALE), int(height * SCALE))
    canvas.context.scale(SCALE, SCALE)
    canvas.context.translate(x, y)
    draw(canvas.context)
    return canvas


def pictures():
    return {
        "crate": part(WIDTH, HEIGHT, 0, 0, crate),
        "legs": part(WIDTH, HEIGHT, 0, 0, lambda context: stand(context, WIDTH / 2, DECK - 78)),
        "calm": part(260, 260, 130, 160, lambda context: body(context, REST, 0.0)),
        "singing": part(260, 260, 130, 160, lambda context: body(context, POSES["up"], 0.0)),
        "arm": part(REACH + 40, 40, 20, 20, lambda context: paint(context, limb([(0, 0), (REACH, 0)], [26, 20]), SHELL, SHELL_DARK)),
        "finger": part(90, 120, 54, 94, finger),
        "thumb": part(60, 110, 12, 88, thumb),
    }


def placed(x, y, *rest):
    return move(x * SCALE, y * SCALE, *rest)


def claw():
    """Opens and closes in eight frames."""
    turns = [keyframe([element("thumb end", placed(0, 0, 14 + 26 * math.sin(math.pi * i / 8)))]) for i in range(8)]
    return [("finger", [keyframe([element("finger", placed(-54, -94))], 8)]), ("thumb", turns)]


def arm(pose, hand, side):
    """From the shoulder to where the pose has the claw, leaning as it stretches."""
    x, y = pose[hand + "x"] - side * 84, pose[hand + "y"]
    length, angle = math.hypot(x, y), math.degrees(math.atan2(y, x))
    return element("arm whole", placed(side * 84, 0, angle, length / REACH, 1, 0.25 * side))


def pose_layers(poses, mouths):
    """The body with all that hangs on it, frame by frame, in the order in which programs list layers."""
    middle = WIDTH / 2, DECK - 78
    layers = {"body": [], "claws": [], "arms": []}
    for i, (pose, mouth) in enumerate(zip(poses, mouths)):
        x, y = middle[0] + pose["x"], middle[1] + pose["y"]
        shell = placed(x, y, pose["lean"], 1 / math.sqrt(pose["squash"]), pose["squash"])
        layers["body"].append(keyframe([element(mouth, shell)]))
        layers["claws"].append(keyframe([
            element("claw", placed(x + pose["lx"], y + pose["ly"], pose["lt"]), (0.72, 0.72, 0.85), "loop", i % 8),
            element("claw", placed(x + pose["rx"], y + pose["ry"], pose["rt"], -1), (1, 1, 1), "playonce", i % 8)]))
        layers["arms"].append(keyframe([element("arms", placed(x, y), (1, 1, 1), "singleframe", i)]))
    return list(layers.items())


def main():
    moves = {"idle": [pose for pose, _ in idle()]}
    for lane, goal in POSES.items():
        moves[lane] = [between(REST, goal, share) for share in (0.55, 1.16, 0.98, 1.0)]
    poses = [pose for frames in moves.values() for pose in frames]
    mouths = ["calm whole" if name == "idle" else "singing whole" for name, frames in moves.items() for _ in frames]

    def whole(picture, x, y):
        return [("picture", [keyframe([element(picture, placed(x, y))])])]

    labels = [keyframe([], len(frames), f"crab {name}") for name, frames in moves.items()]
    still = [keyframe([element("legs", placed(0, 0)), element("crate", placed(0, 0))], len(poses))]
    atlas = Atlas(pictures(), {
        "clack": [("labels", labels), *pose_layers(poses, mouths), ("still", still)],
        "calm whole": whole("calm", -130, -160), "singing whole": whole("singing", -130, -160),
        "arm whole": whole("arm", -20, -20), "thumb end": whole("thumb", -12, -88),
        "claw": claw(),
        "arms": [("left", [keyframe([arm(pose, "l", -1)]) for pose in poses]),
                 ("right", [keyframe([arm(pose, "r", 1)]) for pose in poses])],
    }, turned=("singing", "arm"))
    atlas.write(FIGURES / "clack", "clack")
    write_sheet(FIGURES / "clack-sheet", atlas.frames("clack", int(WIDTH * SCALE), int(HEIGHT * SCALE)))


if __name__ == "__main__":
    main()
