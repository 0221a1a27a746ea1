"""Texture atlases: figures as animation programs export them, in parts that are put together while they are loaded.

A symbol is a list of layers, the uppermost first; a layer is a name and a list of keyframes; a keyframe has a
duration, perhaps a label, and elements. An element places a picture or a symbol:

    atlas = Atlas({"wing": picture}, {"bird": [("wing", [keyframe([element("wing", move(20, 30))])])]})
    atlas.write("images/characters/bird", "bird")
    atlas.frames("bird")  # the same, drawn here: what the game has to show
"""

import json
import math

import cairo
import numpy
from PIL import Image

from images import as_image
from sheets import IMAGES, pack, save_picture

SAME = (1, 0, 0, 1, 0, 0)  # a matrix: x' = a x + c y + tx, y' = b x + d y + ty


def move(x, y, angle=0, scale_x=1, scale_y=1, shear=0):
    """Sheared, scaled, turned by degrees, and moved, in this order."""
    sine, cosine = math.sin(math.radians(angle)), math.cos(math.radians(angle))
    lean = shear * scale_x
    return (cosine * scale_x, sine * scale_x, cosine * lean - sine * scale_y, sine * lean + cosine * scale_y, x, y)


def element(name, matrix=SAME, colours=(1, 1, 1), loop="loop", first=0):
    return dict(name=name, matrix=matrix, colours=colours, loop=loop, first=first)


def keyframe(elements, duration=1, label=None):
    return dict(elements=elements, duration=duration, label=label)


class Atlas:
    def __init__(self, pictures, symbols, turned=()):
        """`turned` names the pictures that are stored a quarter turn clockwise."""
        self.pictures = {name: as_image(picture) for name, picture in pictures.items()}
        self.symbols, self.turned = symbols, turned

    # The files

    def write(self, folder, main):
        stored = {name: picture.transpose(Image.ROTATE_270) if name in self.turned else picture
                  for name, picture in self.pictures.items()}
        places, width, height = pack({name: picture.size for name, picture in stored.items()})
        sheet, sprites = Image.new("RGBA", (width, height)), []
        for name, picture in stored.items():
            x, y = places[name]
            sheet.paste(picture, (x, y))
            sprites.append({"SPRITE": {"name": name, "x": x, "y": y, "w": picture.width, "h": picture.height,
                                       "rotated": name in self.turned}})
        save_picture(f"{folder}/spritemap.png", sheet)
        self._write_json(folder, "spritemap", {"ATLAS": {"SPRITES": sprites}})
        self._write_json(folder, "Animation", {
            "ANIMATION": self._symbol(main),
            "SYMBOL_DICTIONARY": {"Symbols": [self._symbol(name) for name in self.symbols if name != main]},
            "metadata": {"framerate": 24}})

    @staticmethod
    def _write_json(folder, name, content):
        # With the mark at the beginning that such programs write.
        (IMAGES / folder / f"{name}.json").write_text(json.dumps(content, separators=(",", ":")), encoding="utf-8-sig")

    def _symbol(self, name):
        layers = []
        for layer, keyframes in self.symbols[name]:
            frames, index = [], 0
            for key in keyframes:
                label = {"name": key["label"]} if key["label"] else {}
                frames.append({"index": index, "duration": key["duration"], **label,
                               "elements": [self._element(placed) for placed in key["elements"]]})
                index += key["duration"]
            layers.append({"Layer_name": layer, "Frames": frames})
        return {"SYMBOL_name": name, "TIMELINE": {"LAYERS": layers}}

    def _element(self, placed):
        if placed["name"] in self.pictures:
            x, y = placed["matrix"][4:]
            return {"ATLAS_SPRITE_instance": {"name": placed["name"], "Position": {"x": x, "y": y}}}
        names = ("m00", "m01", "m10", "m11", "m30", "m31")
        red, green, blue = placed["colours"]
        return {"SYMBOL_Instance": {
            "SYMBOL_name": placed["name"], "symbolType": "graphic", "loop": placed["loop"], "firstFrame": placed["first"],
            "Matrix3D": {key: round(value, 5) for key, value in zip(names, placed["matrix"])},
            "color": {"RedMultiplier": red, "greenMultiplier": green, "blueMultiplier": blue}}}

    # The same, drawn here

    def frames(self, main, width, height):
        """A name and a picture for each frame, called after the labels."""
        keyframes = next(keyframes for _, keyframes in self.symbols[main] if keyframes[0]["label"])
        frame = 0
        for key in keyframes:
            for number in range(key["duration"]):
                surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, width, height)
                self._draw(cairo.Context(surface), main, frame, (1, 1, 1))
                yield f"{key['label']}{number:04d}", surface
                frame += 1

    def _draw(self, context, name, frame, colours):
        for _, keyframes in reversed(self.symbols[name]):
            start = 0
            for key in keyframes:
                if start <= frame < start + key["duration"]:
                    for placed in key["elements"]:
                        self._draw_element(context, placed, frame - start, colours)
                start += key["duration"]

    def _draw_element(self, context, placed, age, colours):
        colours = tuple(own * outer for own, outer in zip(placed["colours"], colours))
        context.save()
        context.transform(cairo.Matrix(*placed["matrix"]))
        if placed["name"] in self.pictures:
            context.set_source_surface(_surface(self.pictures[placed["name"]], colours))
            context.paint()
        else:
            length = max(sum(key["duration"] for key in keyframes) for _, keyframes in self.symbols[placed["name"]])
            frame = placed["first"] + age
            frame = {"loop": frame % length, "playonce": min(frame, length - 1), "singleframe": placed["first"]}[placed["loop"]]
            self._draw(context, placed["name"], frame, colours)
        context.restore()


def _surface(image, colours):
    """Tinted, and as cairo keeps its pixels."""
    pixels = numpy.asarray(image).astype(numpy.float32)
    alpha = pixels[:, :, 3:] / 255
    tinted = pixels[:, :, :3] * colours * alpha
    rows = numpy.concatenate([tinted[:, :, ::-1], alpha * 255], axis=2).round().astype(numpy.uint8)
    return cairo.ImageSurface.create_for_data(bytearray(rows.tobytes()), cairo.FORMAT_ARGB32, image.width, image.height)
