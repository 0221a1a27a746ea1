"""A singing figure: its movements drawn into one sheet, and the character file that plays them."""

import json
from dataclasses import dataclass, field

from kit import Canvas
from sheets import ASSETS, write_sheet

FRAME_RATE = 24


@dataclass
class Move:
    """One animation. `frames` names its frames in the sheet; without poses it reuses another move's.

    Pictures are what makes a song slow to load. A new one is drawn only at the frames in `drawn` (without it, at
    every frame) and held until the next. The first and the last show the poses at the ends, the others those in the
    middle of their time. `shake` pushes pictures sideways, frame by frame, which costs none.
    """

    name: str
    frames: str
    poses: list = field(default_factory=list)
    loop: bool = False
    drawn: tuple = ()
    shake: tuple = ()

    def pictures(self):
        """(pose, the frames that show it) for each picture to draw."""
        starts = self.drawn or range(len(self.poses))
        ends = [*starts[1:], len(self.poses)]
        middles = [(start + end - 1) // 2 for start, end in zip(starts[1:-1], ends[1:-1])]
        shown = [0, *middles, len(self.poses) - 1]
        return [(self.poses[pose], range(start, end)) for pose, start, end in zip(shown, starts, ends)]

    def push(self, number):
        return self.shake[number] if number < len(self.shake) else 0


@dataclass(frozen=True)
class Stand:
    """Where a figure stands in its frames: the canvas, the point under its feet, the size it is drawn at.

    The game reckons with frames as large as the canvas, or with `space`, (x, y, width, height), which arms may leave.
    """

    width: int
    height: int
    feet: tuple
    scale: float = 1
    space: tuple = ()

    @property
    def frame(self):
        return self.space or (0, 0, self.width, self.height)


def draw_frames(draw, moves, stand, finish=lambda image, pose: image, canvas_type=Canvas):
    """(name, image, space) for every frame of every move, numbered as the sheet wants it."""
    frames = []
    x, y, width, height = stand.frame
    for move in moves:
        for pose, numbers in move.pictures():
            canvas = canvas_type(stand.width, stand.height)
            canvas.context.translate(*stand.feet)
            canvas.context.scale(stand.scale, stand.scale)
            draw(canvas.context, pose)
            image = finish(canvas.image(), pose)
            for number in numbers:
                frames.append((f"{move.frames}{number:04d}", image, (x - move.push(number), y, width, height)))
    return frames


def write_character(name, sheet, moves, frames, offsets=(0, 0), **settings):
    """Writes the sheet `sheet` and the character file `name`, with its keys in the editor's order."""
    write_sheet(sheet, frames)
    record = {
        "animations": [_entry(move, offsets) for move in moves],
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
    write_json(f"characters/{name}.json", {**record, **settings})


def write_json(path, record):
    path = ASSETS / path
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(json.dumps(record, indent="\t") + "\n")


def bar_colour(colour):
    return [int(colour[i : i + 2], 16) for i in (1, 3, 5)]


def _entry(move, offsets):
    return {
        "hookToSongSpeed": False,
        "offsets": offsets,
        "indices": [],
        "fps": FRAME_RATE, "anim": move.name, "loop": move.loop, "name": move.frames,
    }
