#!/usr/bin/python3
"""The bands behind the figures of the story menu: each week's stage without its singers.

make_menu_bands.py [STAGE ...]
"""

import sys

from PIL import Image, ImageChops

from mockup import picture_of, put_planes
from planes import SCENERIES
from sheets import save_picture

SIZE = 1280, 386
BANDS = {  # the point of the world in the band's middle, and the zoom
    "mall": ((520, 545), 0.73),
    "spooky": ((820, 560), 0.66),
    "philly": ((700, 610), 0.92),
    "limo": ((600, 630), 0.92),
    "tank": ((540, 600), 0.8),
}


SAILS = "#2F8F88"  # white until somebody colours them


def band(stage):
    (x, y), zoom = BANDS[stage]
    view = Image.new("RGBA", SIZE, "black")
    for plane in SCENERIES[stage].planes:
        layer = Image.new("RGBA", SIZE)
        put_planes(layer, [plane], (x - SIZE[0] / 2, y - SIZE[1] / 2), zoom)
        if plane.key == "philly/window":
            layer = ImageChops.multiply(layer, Image.new("RGBA", SIZE, SAILS))
        view.alpha_composite(layer)
    if stage == "spooky":
        rain = picture_of("rain")
        rain = rain.resize([round(side * zoom) for side in rain.size])  # higher than the band
        for left in range(0, SIZE[0], rain.width):
            view.alpha_composite(rain, (left, 0))
    return view.convert("RGB")


if __name__ == "__main__":
    for stage in sys.argv[1:] or BANDS:
        save_picture(f"menubackgrounds/menu_{stage}.png", band(stage))
