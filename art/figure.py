"""A singing figure: its movements drawn into one sheet, and the character file that plays them."""

import json
import os
from dataclasses import dataclass, field

from images import as_image
from kit import Canvas
from sheets import write_sheet

ASSETS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "assets")
FRAME_RATE = 24


@dataclass
class Move:
    """One animation. `frames` names its frames in the sheet; without poses it reuses another move's.

    From frame `settles` on each pose is held for two frames: slow movements lose nothing, and the sheet is smaller.
    """

    name: str
    frames: str
    poses: list = field(default_factory=list)
    loop: bool = False
    settles: int = 4

    def drawn_poses(self):
        return [
            self.poses[max(number - (number - self.settles) % 2, 0) if number > self.settles else number]
            for number in range(len(self.poses))
        ]


@dataclass
class Stand:
    """Where a figure stands in its frames: the canvas, the point under its feet, the size it is drawn at."""

    width: int
    height: int
    feet: tuple
    scale: float = 1


def draw_frames(draw, moves, stand, finish=lambda image, pose: image):
    """(name, image) for every pose of every move, numbered as the sheet wants it."""
    frames = []
    for move in moves:
        for number, pose in enumerate(move.drawn_poses()):
            canvas = Canvas(stand.width, stand.height)
            canvas.context.translate(*stand.feet)
            canvas.context.scale(stand.scale, stand.scale)
            draw(canvas.context, pose)
            frames.append((f"{move.frames}{number:04d}", finish(as_image(canvas), pose)))
    return frames


def write_character(name, sheet, moves, frames, **settings):
    """Writes the sheet `sheet` and the character file `name`, with its keys in the editor's order."""
    write_sheet(os.path.join(ASSETS, "images", sheet), frames)
    record = {
        "animations": [_entry(move) for move in moves],
        "no_antialiasing": False, "image": sheet,
        "position": [0, 0],
        "hasVictory": False, "healthicon": name, "flip_x": False,
        "healthbar_colors": [255, 255, 255],
        "camera_position": [0, 0],
        "noteSkin": "NOTE_assets", "sing_duration": 4, "scale": 1,
    }
    unknown = settings.keys() - record.keys()
    if unknown:
        raise ValueError(f"no such keys in a character file: {unknown}")
    write_json(os.path.join("characters", name + ".json"), {**record, **settings})


def write_json(path, record):
    path = os.path.join(ASSETS, path)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    with open(path, "w", encoding="utf-8") as file:
        json.dump(record, file, indent="\t")
        file.write("\n")


def bar_colour(colour):
    return [int(colour[i : i + 2], 16) for i in (1, 3, 5)]


def _entry(move):
    return {
        "hookToSongSpeed": False,
        "offsets": [0, 0],
        "indices": [],
        "fps": FRAME_RATE, "anim": move.name, "loop": move.loop, "name": move.frames,
    }
