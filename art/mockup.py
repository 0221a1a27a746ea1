#!/usr/bin/python3
"""Shows a stage as the game's camera sees it: mockup.py out.png [opponent|player] [animation]"""

import json
import os
import sys

from PIL import Image, ImageOps

from figure import ASSETS
from sheets import read_sheet

VIEW = 1280, 720
PROPS = {  # picture, place, scroll, scale, mirrored; from back to front
    "stage": [
        ("stageback", (-600, -200), 0.9, 1, False),
        ("stagefront", (-650, 600), 0.9, 1.1, False),
        ("stage_light", (-125, -100), 0.9, 1.1, False),
        ("stage_light", (1225, -100), 0.9, 1.1, True),
        ("stagecurtains", (-500, -300), 1.3, 0.9, False),
    ],
}


def load_json(path):
    with open(os.path.join(ASSETS, path), encoding="utf-8") as file:
        return json.load(file)


def figure(name, place, animation, is_player=False):
    """The character's picture, its corner in the world and the point that the camera takes for its middle."""
    record = load_json(f"characters/{name}.json")
    entries = {entry["anim"]: entry for entry in record["animations"]}
    entry = entries.get(animation) or entries.get("idle") or entries["danceLeft"]
    frames = read_sheet(os.path.join(ASSETS, "images", record["image"]))
    shown = [image for frame, image in frames if frame.startswith(entry["name"])]
    image = shown[min(len(shown) - 1, 3 if animation.startswith("sing") else 0)]
    if record["flip_x"] != is_player:
        image = ImageOps.mirror(image)
    corner = place[0] + record["position"][0], place[1] + record["position"][1]
    return image, corner, (corner[0] + image.width / 2, corner[1] + image.height / 2), record["camera_position"]


def show(stage_name, look_at, animation, characters=("gf", "dad", "bf")):
    stage = load_json(f"stages/{stage_name}.json")
    girlfriend = figure(characters[0], stage["girlfriend"], "danceLeft")
    opponent = figure(characters[1], stage["opponent"], animation if look_at == "opponent" else "idle")
    player = figure(characters[2], stage["boyfriend"], animation if look_at == "player" else "idle", is_player=True)
    if look_at == "player":
        target = player[2][0] - 100 - player[3][0], player[2][1] - 100 + player[3][1]
    else:
        target = opponent[2][0] + 150 + opponent[3][0], opponent[2][1] - 100 + opponent[3][1]
    scroll = target[0] - VIEW[0] / 2, target[1] - VIEW[1] / 2
    view = Image.new("RGBA", VIEW, "black")
    for name, place, factor, scale, mirror in PROPS[stage_name]:
        image = Image.open(os.path.join(ASSETS, "images", name + ".png")).convert("RGBA")
        image = image.resize((round(image.width * scale), round(image.height * scale)), Image.BILINEAR)
        _put(view, ImageOps.mirror(image) if mirror else image, place, scroll, factor, stage["defaultZoom"])
    for image, corner, _, _ in (girlfriend, opponent, player):
        _put(view, image, corner, scroll, 1, stage["defaultZoom"])
    return view


def _put(view, image, place, scroll, factor, zoom):
    left = (place[0] - scroll[0] * factor - VIEW[0] / 2) * zoom + VIEW[0] / 2
    top = (place[1] - scroll[1] * factor - VIEW[1] / 2) * zoom + VIEW[1] / 2
    layer = Image.new("RGBA", VIEW)
    layer.paste(
        image.resize((round(image.width * zoom), round(image.height * zoom)), Image.LANCZOS), (round(left), round(top))
    )
    view.alpha_composite(layer)


if __name__ == "__main__":
    arguments = sys.argv[1:] + ["mockup.png", "opponent", "idle"][len(sys.argv) - 1 :]
    show("stage", arguments[1], arguments[2]).convert("RGB").save(arguments[0])
