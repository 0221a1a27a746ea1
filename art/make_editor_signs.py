#!/usr/bin/python3
"""What the chart editor shows: the sign of an event, and a pennant for each snap."""

from PIL import ImageDraw, ImageFont

from kit import Canvas, box, mix, paint, polygon, save_picture
from palette import (AMBER, AMBER_DARK, AMBER_LIGHT, BLUE, BLUE_LIGHT, CREAM, GREEN, GREEN_LIGHT, INK, NIGHT_LIGHT,
                     PURPLE, PURPLE_LIGHT, RED, RED_LIGHT)
from sheets import ASSETS, write_sheet

# Notes in four beats; a family of colours for each way to divide a beat.
SNAPS = {4: RED, 8: BLUE, 12: PURPLE, 16: AMBER, 20: CREAM, 24: PURPLE_LIGHT, 32: AMBER_LIGHT, 48: GREEN,
         64: GREEN_LIGHT, 96: BLUE_LIGHT, 192: RED_LIGHT}


def event_sign():
    """A spark: something happens here."""
    canvas = Canvas(80, 80)
    paint(canvas.context, box(5, 5, 70, 70, 20), AMBER, AMBER_DARK, (-4, -5), 5)
    bolt = polygon([(47, 13), (20, 45), (37, 45), (31, 67), (60, 34), (43, 34)], 2)
    paint(canvas.context, bolt, CREAM, outline=5)
    return canvas


def snap_pennant(notes, colour):
    """Points at the line that is played. Drawn at the size at which it shows: every pixel of the digits counts."""
    canvas = Canvas(32, 24)
    paint(canvas.context, polygon([(1.5, 3), (24, 3), (30.5, 12), (24, 21), (1.5, 21)], 3), colour,
          mix(colour, NIGHT_LIGHT, 0.3), (-1, -2), 2)
    image = canvas.image()
    font = ImageFont.truetype(str(ASSETS / "fonts/engine/nokiafc22.otf"), 8)
    draw = ImageDraw.Draw(image)
    draw.fontmode = "1"
    draw.text((14, 12), str(notes), INK, font, "mm")
    return image


if __name__ == "__main__":
    save_picture("eventArrow.png", event_sign())
    write_sheet("chart_quant", [(f"chart_quant{i:04}", snap_pennant(*snap))
                                for i, snap in enumerate(SNAPS.items())])
