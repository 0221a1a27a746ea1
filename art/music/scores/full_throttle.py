"""The lever has four notches, and he has never seen a reason for the first three.

Hook: "Full THROT-tle! - Full THROT-tle! - round the buoy and back!" Each shout leaps further than the one before: a
fourth, a sixth, in the end an octave. The same tune again and again, and each time somebody pushes the lever:
everything jumps up a whole tone without asking. Round the buoy the arrows go in circles, there and back, and before
the last notch the engine dies for a bar.
"""

from bands.boat import CHUG, FILL, ONCE, ORGAN, RACE, SKY, TWANG, WAKE
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

START = "Em | Em | D | D | Em | Em | B7 | B7"
LEVER = "Em | C | G | D"

FULL_THROTTLE = """b4:2 > e5:4! e5:2 - b4 g5:4! g5:2 | -:2 g5! f#5 e5 d5 e5:4 b4:2 |
                   g5:4! g5:2 - b4 b5:4! b5:2 | -:2 a5! g5 f#5 e5 d5:4 -:2"""
FULL_SPEED = """b4:2 > e5:4!+ e5:1 g5 e5:2 b4 g5:4!+ g5:2 | g5:1! e5 g5 a5" f#5:2 e5:1 f#5" d5:2 e5:4 b4:2 |
                d5:4!+ d5:1 g5 d5:2 b4 g5:4!+ g5:2 | a5:1! f#5 a5 b5" g5:2 f#5:1 g5" e5:2 d5:4_ -:2"""
SECOND_SHOUTS = "-:8 g4:2 b4:4 b4:2 | -:16 | -:8 g4:2 d5:4 d5:2 | -:16"
HORN = dict(honk="." * 24 + "x.x.....")

FROGS = Layer("frogs", "-:8 e4:2 e4 - - |" * 6 + "-:8 f#4:2 f#4 - - | -:16", level=-7, side=-0.3, octave=-1)


def gear(number, who, loud, **more):
    """The refrain once, two semitones higher for each notch."""
    turns = [Turn(skipper=FULL_THROTTLE)] if who == "skipper" else \
        [Turn(bf=FULL_SPEED, skipper=SECOND_SHOUTS)] if number > 1 else [Turn(bf=FULL_SPEED)]
    return Section(f"{who}, notch {number}", LEVER, raised=2 * (number - 1), loud=loud,
        band=[CHUG, TWANG, ORGAN, SKY, WAKE], fill=FILL,
                   drums=RACE | HORN | dict(crash=ONCE, rise=ONCE, clap="....x.......x...") | more, turns=turns,
                   events=[(0, 0, "Add Camera Zoom", 0.04, 0.05), (2, 0, "Add Camera Zoom")]
                   + ([(3, 12, "Kill Henchmen")] if number == 3 else []))


SONG = Song("Full Throttle", tempo=164, opponent="skipper", player="bf-car", girlfriend="gf-car", place="limo",
    speeds=(1.7, 2.2, 2.7),
            gaps=(0.36, 0.16, 0.0), sections=[
    Section("it coughs", LEVER, loud=INTRO, band=[CHUG, Layer("surf", FULL_THROTTLE.partition("> ")[2], level=0)],
            drums=dict(kick="x...x...x...x...", hat="..x...x...x...x."), fill=FILL),
    Section("past the last jetty", START, breath=4, band=[CHUG, TWANG, WAKE], drums=RACE | dict(crash=ONCE), fill=FILL,
            turns=[
        Turn(skipper="e5:2! e5 - g5 - e5 d5 b4 | -:2 d5! e5:4 -:8"), Turn(bf="e5:2! e5 - g5 - e5 d5 b4 | -:2 d5! e5:4 -:8"),
        Turn(skipper="e5:2! e5 - b5 - a5 g5 e5 | -:2 g5! a5:4 -:8"),
        Turn(bf="d#5:2! d#5 - f#5 - a5 f#5 d#5 | b4:1! d#5 f#5 a5 b5:2 a5 f#5:4_ -"),
    ]),
    gear(1, "skipper", REFRAIN), gear(1, "fox", REFRAIN),
    Section("round the buoy", "Am | Am | Em | Em | C | C | B7 | B7", band=[CHUG, ORGAN, FROGS], drums=RACE,
            fill=FILL, turns=[
        Turn(skipper="a5:1! e5 c5 a5 e5 c5 a5 e5 c5:4! -"), Turn(bf="a5:1! e5 c5 a5 e5 c5 a5 e5 c5:4! -"),
        Turn(skipper="g5:1! e5 b4 g5 e5 b4 g5 e5 b4:4! -"), Turn(bf="g5:1! e5 b4 g5 e5 b4 g5 e5 b4:4! -"),
        Turn(skipper="g4:1! c5 e5 g4 c5 e5 g4 c5 e5:4! -"), Turn(bf="g4:1! c5 e5 g4 c5 e5 g4 c5 e5:4! -"),
        Turn(skipper="d#5:2! f#5 a5 b5 -:8"), Turn(bf="b5:1! f#5 d#5 b5 f#5 d#5 b5 f#5 d#5:2 f#5 b4:4+_"),
    ], events=[(0, 0, "Change Scroll Speed", 1.08, 1), (4, 0, "Add Camera Zoom")]),
    Section("the tank is nearly empty", "C | D | Em | B7", breath=8, loud=CALM, band=[SKY, WAKE],
            drums=dict(hat="x...x...x...x..."), fill=FILL, turns=[
        Turn(skipper="b4:4! e5:8 -:4 | b4:4! f#5:8 -:4"), Turn(bf="b4:4! g5:8_ e5:4 | d#5:2! f#5 a5 b5 -:8"),
    ], events=[(0, 0, "Set GF Speed", 2), (3, 8, "Set GF Speed", 1)]),
    gear(1, "skipper", REFRAIN), gear(2, "fox", REFRAIN), gear(3, "skipper", LAST_REFRAIN), gear(3, "fox", LAST_REFRAIN),
    Section("it stalls", "B7", raised=4, loud=INTRO, band=[Layer("engine", bass="1.1..1...1......", level=1)],
            drums=dict(kick="x.x..x...x......")),
    Section("there is a fifth notch", LEVER, raised=6, loud=LAST_REFRAIN, band=[CHUG, TWANG, ORGAN, SKY, WAKE],
            drums=RACE | HORN | dict(crash="x" + "." * 31, crowd="........x......."), fill=FILL,
            turns=[Turn(bf=FULL_SPEED, skipper=FULL_THROTTLE)],
            events=[(b, 0, "Add Camera Zoom", 0.04, 0.05) for b in range(4)] + [(3, 12, "Kill Henchmen")]),
    Section("out of petrol", "Em | Em", raised=6, loud=REFRAIN, band=[TWANG], drums=dict(kick="x.......x......."), turns=[
        Turn(skipper="b4:2 > e5:4! e5:2 -:10"), Turn(bf="b4:2 > e5:4!+ e5:2+^ -:10"),
    ]),
])
