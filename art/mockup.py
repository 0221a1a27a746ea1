#!/usr/bin/python3
"""Shows a stage as the game's camera sees it.

mockup.py STAGE out.png [opponent|player|middle] [16:9|5:4] [animation]
"""

import json
import sys

from PIL import Image, ImageOps

from planes import SCENERIES
from sheets import ASSETS, IMAGES, read_sheet

SHAPES = {"16:9": (1280, 720), "5:4": (1280, 1024)}
SINGERS = {  # girlfriend, opponent, player; those who aren't drawn yet have a stand-in
    "mall": ("gf-christmas", "stallkeepers", "bf-christmas"),
    "mallEvil": ("gf-christmas", "icicle", "bf-christmas"),
    "spooky": ("gf-storm", "keeper", "bf-storm"),
    "philly": ("gf-roof", "conductor", "bf-roof"),
    "limo": ("gf-car", "skipper", "bf-car"),
    "tank": ("gf-tankmen", "admiral", "bf-tin"),
}
STAND_INS = "gf", "dad", "bf"


def load_json(path):
    return json.loads((ASSETS / path).read_text())


def picture_of(key, frames=""):
    """A picture, or the first frame of a sheet that begins with `frames`; None if nobody has drawn it."""
    path = IMAGES / f"{key}.png"
    if not path.exists():
        return None
    if frames:
        return next(image for name, image in read_sheet(key) if name.startswith(frames))
    return Image.open(path).convert("RGBA")


def figure(name, place, animation, is_player=False):
    """The character's picture, its corner in the world and the point that the camera takes for its middle."""
    record = load_json(f"characters/{name}.json")
    entries = {entry["anim"]: entry for entry in record["animations"]}
    entry = entries.get(animation) or entries.get("idle") or record["animations"][0]
    frames = read_sheet(record["image"])
    shown = [image for frame, image in frames if frame.startswith(entry["name"])]
    image = shown[min(len(shown) - 1, 3 if animation.startswith("sing") else 0)]
    if record["flip_x"] != is_player:
        image = ImageOps.mirror(image)
    corner = place[0] + record["position"][0], place[1] + record["position"][1]
    return image, corner, (corner[0] + image.width / 2, corner[1] + image.height / 2), record["camera_position"]


def singers_of(stage_name):
    drawn = lambda name: (ASSETS / f"characters/{name}.json").exists()
    return [name if drawn(name) else other for name, other in zip(SINGERS.get(stage_name, STAND_INS), STAND_INS)]


def show(stage_name, look_at="middle", shape="16:9", animation="idle"):
    stage, scenery, size = load_json(f"stages/{stage_name}.json"), SCENERIES[stage_name], SHAPES[shape]
    names = singers_of(stage_name)
    girlfriend = figure(names[0], stage["girlfriend"], "danceLeft")
    opponent = figure(names[1], stage["opponent"], animation if look_at == "opponent" else "idle")
    player = figure(names[2], stage["boyfriend"], animation if look_at == "player" else "idle", is_player=True)
    aims = {
        "player": (
            player[2][0] - 100 - player[3][0] + stage["camera_boyfriend"][0],
            player[2][1] - 100 + player[3][1] + stage["camera_boyfriend"][1],
        ),
        "opponent": (
            opponent[2][0] + 150 + opponent[3][0] + stage["camera_opponent"][0],
            opponent[2][1] - 100 + opponent[3][1] + stage["camera_opponent"][1],
        ),
    }
    aims["middle"] = tuple(sum(pair) / 2 for pair in zip(*aims.values()))
    scroll = aims[look_at][0] - size[0] / 2, aims[look_at][1] - size[1] / 2
    view = Image.new("RGBA", size, "black")
    put_planes(view, scenery.planes, scroll, stage["defaultZoom"], before_figures=False)
    for image, corner, _, _ in (girlfriend, opponent, player):
        put(view, image, corner, scroll, (1, 1), stage["defaultZoom"])
    put_planes(view, scenery.planes, scroll, stage["defaultZoom"], before_figures=True)
    return view


def put_planes(view, planes, scroll, zoom, before_figures=False):
    for plane in planes:
        image = picture_of(plane.key, plane.frames) if plane.before_figures == before_figures else None
        if image:
            image = ImageOps.mirror(image) if plane.mirrored else image
            image = image.resize((round(image.width * plane.scale), round(image.height * plane.scale)), Image.BILINEAR)
            put(view, image, plane.place, scroll, plane.scroll, zoom)


def put(view, image, place, scroll, factors, zoom):
    """As the game does: the picture's corner moves with the camera, then all is zoomed about the view's middle."""
    left, top = (
        round((at - moved * factor - side / 2) * zoom + side / 2)
        for at, moved, factor, side in zip(place, scroll, factors, view.size)
    )
    layer = Image.new("RGBA", view.size)
    layer.paste(image.resize((round(image.width * zoom), round(image.height * zoom)), Image.LANCZOS), (left, top))
    view.alpha_composite(layer)


if __name__ == "__main__":
    show(sys.argv[1], *sys.argv[3:]).convert("RGB").save(sys.argv[2])
