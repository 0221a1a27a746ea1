#!/usr/bin/python3
"""Draws the cliff of the old keeper, who lives under an upturned boat. Lightning shows what else is there."""

import random

from figure import write_json
from kit import (
    Canvas,
    blob,
    box,
    circle,
    curve,
    ellipse,
    fill,
    limb,
    mix,
    paint,
    polygon,
    save_picture,
    stroke,
    with_clip,
    write_sheet,
)
from make_harbour import LINE, lantern
from palette import AMBER, AMBER_LIGHT, CREAM, CREAM_LIGHT, INK
from planes import canvas_of
from rig import joint

FLASH = "#E9F0C8"
STRIKE = (
    (0, 1.0),
    (2, 0.35),
    (4, 0.8),
    (7, 0.4),
    (10, 0.16),
    (13, 0.0),
)  # (frame, brightness), each held until the next
LENGTH = 14


class Cliff:
    """The whole view in a light between 0, a stormy night, and 1, the moment of the flash."""

    def __init__(self, flash):
        self.flash = flash
        self.canvas = canvas_of("spooky", "halloween_bg")
        self.context = self.canvas.context

    def lit(self, colour, amount=0.55):
        return mix(colour, FLASH, self.flash * amount)

    def part(self, shape, colour, shade=None, shift=(-8, -6)):
        paint(
            self.context,
            shape,
            self.lit(colour, 0.3),
            self.lit(shade or mix(colour, "#101C30", 0.42), 0.1),
            shift,
            LINE,
        )

    def draw(self):
        self.sky()
        self.sea()
        self.woolly_neighbour()
        self.lighthouse(-20, 764)
        self.boat_house(1560, 770)
        self.washing_line()
        self.ground()
        return self.canvas

    def sky(self):
        context, dice = self.context, random.Random(3)
        for y, colour in ((-200, "#1B2A44"), (60, "#22374F"), (190, "#2B475C"), (320, "#365867"), (440, "#47706F")):
            edge = [(x, y + dice.uniform(-18, 18)) for x in range(-400, 2200, 200)]
            fill(context, polygon([*edge, (2300, 1400), (-500, 1400)], 70), self.lit(colour))
        if self.flash > 0.7:
            bolt = [(1250, -140), (1202, 40), (1266, 62), (1190, 236), (1240, 254), (1176, 440)]
            for width, alpha in ((58, 0.16), (30, 0.3), (11, 1)):
                stroke(context, lambda c: [c.line_to(*point) for point in bolt], CREAM_LIGHT, width, alpha)
            stroke(
                context,
                lambda c: [c.line_to(*point) for point in ((1190, 236), (1110, 300), (1122, 360))],
                CREAM_LIGHT,
                6,
            )
        for x, y, size in (
            (-40, 40, 1.5),
            (480, -10, 1.7),
            (1010, 30, 1.5),
            (1500, -20, 1.9),
            (1850, 90, 1.3),
            (230, 150, 0.9),
        ):
            for drop, colour in ((15, "#17243A"), (0, "#2A3D55")):
                for shift, reach, height in ((-112, 104, 40), (0, 142, 62), (118, 96, 38)):
                    fill(
                        context, ellipse(x + shift * size, y + drop, reach * size, height * size), self.lit(colour, 0.4)
                    )

    def sea(self):
        context = self.context
        for row, colour in enumerate(("#3E6A70", "#315A66", "#264A5A", "#1D3B4D")):
            y = 560 + row * 42
            crests = [(x, y + (14 + row * 4) * (x // 90 % 2)) for x in range(-400, 2200, 90)]
            fill(context, polygon([*crests, (2300, 1400), (-500, 1400)], 34), self.lit(colour, 0.45))
            for x in range(-300, 2100, 360):
                at = x + row * 130
                stroke(context, curve([(at, y + 18), (at + 40, y + 8), (at + 84, y + 17)]), self.lit("#8FB8B0"), 5, 0.7)

    def woolly_neighbour(self):
        """By night a hill like others; in the flash it has eyes, and waves."""
        context, wool = self.context, mix("#213B49", "#0E1B2C", self.flash * 0.7)
        with joint(context, 650, 790, 0, 1.35, 1.35):
            for x, y, radius in (
                (0, -120, 92),
                (-80, -70, 74),
                (84, -70, 78),
                (-40, -170, 52),
                (38, -174, 54),
                (0, -200, 46),
            ):
                fill(context, circle(x, y, radius), wool)
            if self.flash < 0.3:
                return
            fill(context, limb([(-76, -110), (-128, -170), (-136, -236)], [44, 38, 34]), wool)
            for x in (-24, 24):
                fill(context, circle(x, -176, 14), AMBER_LIGHT)
                fill(context, circle(x + 3, -174, 6.5), INK)
            stroke(context, curve([(-18, -142), (0, -133), (18, -142)]), AMBER_LIGHT, 5)

    def lighthouse(self, x, foot):
        """Out of order: somebody has put a candle in."""
        context = self.context
        tower = polygon([(x - 74, 180), (x + 74, 180), (x + 112, foot), (x - 112, foot)], 4)
        self.part(tower, "#8C9A94", shift=(-34, 0))

        def bands():
            for y in (230, 400, 570):
                fill(
                    context,
                    polygon([(x - 140, y), (x + 140, y + 16), (x + 140, y + 92), (x - 140, y + 76)], 0),
                    self.lit("#2F6A70", 0.2),
                    0.9,
                )
            for patch in ((-30, 350), (36, 530), (-52, 690)):
                fill(context, box(x + patch[0], patch[1], 38, 18, 4), self.lit("#5E6F72", 0.2))

        with_clip(context, tower, bands)
        stroke(context, tower, INK, LINE)
        self.part(box(x - 98, 164, 196, 24, 8), "#4A6670")
        self.part(box(x - 52, 76, 104, 90, 8), "#2D4A58")
        fill(context, circle(x, 128, 58), AMBER, 0.14)
        self.part(box(x - 9, 118, 18, 42, 4), CREAM)
        fill(context, ellipse(x, 106, 8, 14), AMBER_LIGHT)
        self.part(polygon([(x - 72, 80), (x, 4), (x + 72, 80)], 10), "#2F6A70")
        for y in (290, 470):
            self.porthole(x, y, 23)

    def porthole(self, x, y, radius):
        fill(self.context, circle(x, y, radius * 1.9), AMBER, 0.12 * (1 - self.flash))
        self.part(circle(x, y, radius + 7), "#A37D4C")
        fill(self.context, circle(x, y, radius), mix(AMBER, CREAM_LIGHT, self.flash))
        stroke(self.context, circle(x, y, radius), INK, 3)
        for line in (((x - radius, y), (x + radius, y)), ((x, y - radius), (x, y + radius))):
            stroke(self.context, curve(line), INK, 4)

    def boat_house(self, x, foot):
        context = self.context
        self.part(box(x + 110, 230, 36, 150, 4), "#6A5B60")  # a stove pipe with a teapot for a cowl
        self.part(blob([(x + 88, 226), (x + 100, 196), (x + 128, 186), (x + 158, 198), (x + 166, 226)]), "#7E949B")
        self.part(limb([(x + 160, 214), (x + 184, 206), (x + 190, 190)], [14, 11, 9]), "#7E949B")
        self.part(box(x - 190, 520, 380, foot - 500, 4), "#6F6670", shift=(-40, 0))
        for y in range(560, foot, 46):
            stroke(context, curve([(x - 186, y), (x + 186, y)]), self.lit("#473F52", 0.1), 4)
        hull = blob(
            [
                (x - 290, 538),
                (x - 236, 420),
                (x - 120, 332),
                (x + 40, 306),
                (x + 190, 350),
                (x + 286, 470),
                (x + 300, 540),
                (x, 556),
            ],
            0.9,
        )
        self.part(hull, "#A04E4A", "#5F2F42", (-6, -34))

        def planks():
            for lift in (0, 52, 104, 156):
                arc = [
                    (x - 330, 548 - lift * 0.8),
                    (x - 120, 470 - lift),
                    (x + 60, 452 - lift),
                    (x + 330, 548 - lift * 0.8),
                ]
                stroke(context, curve(arc), self.lit("#5A2B3E", 0.1), 5)
            fill(
                context,
                polygon([(x - 320, 514), (x + 320, 514), (x + 320, 580), (x - 320, 580)], 0),
                self.lit(CREAM, 0.2),
                0.75,
            )

        with_clip(context, hull, planks)
        stroke(context, hull, INK, LINE)
        self.part(limb([(x - 210, 388), (x - 60, 304), (x + 90, 290), (x + 226, 372)], [10, 20, 20, 10]), "#5B4650")
        self.part(box(x - 44, 606, 92, foot - 600, 40), "#2F6A70")
        fill(context, circle(x + 28, 700, 6), AMBER)
        for side in (-118, 122):
            self.porthole(x + side, 634, 30)
        lantern(context, x - 72, 604, 0.8, AMBER)

    def washing_line(self):
        """Nobody took it in: long johns, a jumper for eight arms, one sock."""
        context = self.context
        for x in (1296, 262):
            self.part(box(x - 8, 560, 16, 230, 4), "#5B5058")
        stroke(context, curve([(92, 560), (180, 580), (262, 572)]), INK, 4)
        stroke(context, curve([(262, 572), (560, 662), (980, 662), (1296, 572)]), INK, 4)
        for side in (-1, 1):
            self.part(
                limb([(176 + side * 13, 604), (190 + side * 20, 660), (214 + side * 20, 706)], [27, 23, 18]), "#C4B5A4"
            )
        self.part(box(146, 574, 60, 38, 8), "#C4B5A4")
        self.part(limb([(1262, 580), (1272, 622), (1296, 630)], [21, 19, 16]), "#5F8F8A")

    def ground(self):
        context, dice = self.context, random.Random(9)
        edge = [(x, 760 + (x * 11 // 10) % 22) for x in range(-400, 2300, 110)]
        self.part(polygon([*edge, (2300, 1500), (-500, 1500)], 40), "#3E5F55", "#3E5F55")
        for y, colour in ((822, "#365449"), (924, "#2D483F"), (1040, "#253C37")):
            fill(
                context,
                polygon(
                    [
                        (-400, y),
                        (300, y - 14),
                        (900, y + 12),
                        (1500, y - 10),
                        (2300, y + 8),
                        (2300, 1500),
                        (-400, 1500),
                    ],
                    80,
                ),
                self.lit(colour, 0.3),
            )
        path = [(1380, 784), (1500, 784), (1290, 850), (1120, 960), (1060, 1250), (560, 1250), (840, 940), (1180, 838)]
        fill(context, polygon(path, 50), self.lit("#6B7A6B", 0.3), 0.5)
        for _ in range(44):
            x, y = dice.uniform(-180, 1900), dice.uniform(800, 1130)
            for lean in (-9, 0, 9):
                stroke(context, curve([(x + lean * 0.4, y), (x + lean + 7, y - 18)]), self.lit("#5E8A70", 0.4), 4)
        for number, x in enumerate((-130, -40, 60, 1700, 1790)):  # cabbages in a row, one has legs
            self.part(circle(x, 806, 27), "#7FA86F")
            stroke(context, curve([(x - 15, 812), (x, 792), (x + 15, 812)]), self.lit("#4B7555", 0.3), 4)
            if number == 2:
                for side in (-9, 9):
                    stroke(context, curve([(x + side, 832), (x + side, 848), (x + side + 8, 849)]), INK, 4)


def rain():
    """Drops that the game lets fall: they go on where the next picture begins."""
    side, dice = 640, random.Random(5)
    canvas = Canvas(side, side)
    for _ in range(46):
        x, y, size = dice.uniform(0, side), dice.uniform(0, side), dice.uniform(0.8, 1.5)
        for right in (0, side):
            for down in (0, -side):
                drop = curve([(x + right, y + down), (x + right - 15 * size, y + down + 51 * size)])
                stroke(canvas.context, drop, CREAM_LIGHT, 3 * size, 0.25 * size)
    return canvas


def frames():
    still = Cliff(0).draw().image()
    yield "halloweem bg0000", still
    for (start, flash), (end, _) in zip(STRIKE, [*STRIKE[1:], (LENGTH, 0)]):
        picture = Cliff(flash).draw().image() if flash else still
        for number in range(start, end):
            yield f"halloweem bg lightning strike{number:04}", picture


if __name__ == "__main__":
    drawn = list(frames())
    write_sheet("halloween_bg", drawn)
    save_picture("halloween_bg_low.png", drawn[0][1])
    save_picture("rain.png", rain())
    write_json(
        "stages/spooky.json",
        {
            "directory": "",
            "defaultZoom": 0.86,
            "isPixelStage": False,
            "boyfriend": [940, 100],
            "girlfriend": [560, 88],
            "opponent": [290, 100],
            "hide_girlfriend": False,
            "camera_boyfriend": [0, 80],
            "camera_opponent": [0, 60],
            "camera_girlfriend": [0, 30],
            "camera_speed": 1,
            "world_rating_position": [800, 115],
        },
    )
