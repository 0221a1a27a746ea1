"""The lever has four notches, and he has never seen a reason for the first three.

Hook: "Full THROT-tle! - Full THROT-tle! - round the buoy and back!" Each shout leaps further than the one before: a
fourth, a sixth, in the end an octave. Each time somebody pushes the lever, everything jumps up a whole tone without
asking, and the fox finds more to shout. Round the buoy the arrows go in circles, there and back. Before the last notch
the engine dies for a bar; behind it the lever is pushed with every bar, until it comes off.
"""

from bands.boat import CHUG, FILL, ONCE, ORGAN, RACE, SKY, TWANG, WAKE
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

START = "Em | Em | D | D | Em | Em | B7 | B7"
LEVER = "Em | C | G | D"

FULL_THROTTLE = """b4:2 > e5:4! e5:2 - b4 g5:4! g5:2 | -:2 g5:1! a5 g5:2 f#5 d5 e5:4! b4:2 |
                   g5:4! g5:2 - b4 b5:4! b5:2 | -:2 a5! g5 f#5 e5 d5:4! -:2"""
THIRD_SHOUT = """b4:2 > e5:4! e5:2 - b4 b5:4! b5:2 | -:2 g5! a5 b5 c6 g5:4! d5:2 |
                 g5:4! g5:2 - d5 b5:4! b5:2 | -:2 a5! g5 f#5 a5 d5:4! -:2"""
FULL_SPEED = """b4:2 > e5:4!+ e5:1 g5" e5:2 b4 g5:4!+ g5:2 | -:2 g5:1! a5 g5:2 f#5" d5 e5:4! b4:2 |
                d5:4!+ d5:1 g5" d5:2 b4 g5:4!+ g5:2 | -:2 a5:1! b5 a5:2 g5 e5 d5:4!_ -:2"""
SECOND_NOTCH = """b4:2 > e5:2!+ g5" b5:4+ a5:2 g5" e5 b4 | c5:2! e5" g5:4+ f#5:1 g5" f#5 e5" c5:2 b4" |
                  d5:2!+ g5" b5:4+ a5:2 g5" d5 b4 | a4:1! d5 f#5 a5" f#5:2 d5:1 f#5" a5:4_ -"""
THIRD_NOTCH = """b4:2 > e5:1! g5 b5 e5 g5:2 b5:4!+ b5:2 a5" g5" | c5:1! e5 g5 c5 e5 g5 c6:2 g5:4+ f#5:2" e5 |
                 d5:1! g5 b5 d5 g5:2 b5:4! b5:2 a5" g5 | f#5:1! a5 f#5 d5 a4 d5 f#5:2 a5:4_ -"""
FIFTH_NOTCH = """b4:2 > e5:1! g5 e5 b4 e5:2 g5" b4 b5:4!+ a5:2 | -:2 g5:1! a5 g5 f#5 e5 g5 c5:2 e5:4! b4:2 |
                 d5:1! g5 d5 b4 d5:2 g5" d5 b5:4!+ a5:2 | -:2 a5:1! b5 a5 g5 f#5 e5 d5:2 f#5:4!_ -:2"""
TOO_FAR = """e5:1! f#5 g5 e5 b4:4 g5!+ e5 | f#5:1! g#5 a5 f#5 c#5 e5 f#5:2 a5:4! f#5 |
             g5:1! a5 bb5 g5 d5 f5 g5 a5 bb5:4!+ g5 | f#5:1! a5 f#5 d#5 b4 c#5 d#5 f#5 b5:6_ -:2"""
SECOND_SHOUTS = "-:8 g4:2 b4:4! b4:2 | -:16 | -:8 g4:2 d5:4! d5:2 | -:16"
HORN = dict(honk="." * 24 + "x.x.....")

FROGS = Layer("frogs", "-:8 e4:2 e4 - - |" * 6 + "-:8 f#4:2 f#4 - - | -:16", level=-7, side=-0.3, octave=-1)


LOWEST = -3
TURNS = {
    ("skipper", 1): Turn(skipper=FULL_THROTTLE), ("fox", 1): Turn(bf=FULL_SPEED),
    ("fox", 2): Turn(bf=SECOND_NOTCH, skipper=SECOND_SHOUTS),
    ("skipper", 3): Turn(skipper=THIRD_SHOUT), ("fox", 3): Turn(bf=THIRD_NOTCH, skipper=SECOND_SHOUTS),
}


def gear(who, number, loud):
    """The refrain once, two semitones higher for each notch."""
    return Section(f"{who}, notch {number}", LEVER, raised=LOWEST + 2 * (number - 1), loud=loud,
        band=[CHUG, TWANG, ORGAN, SKY, WAKE], fill=FILL,
                   drums=RACE | HORN | dict(crash=ONCE, rise=ONCE, clap="....x.......x..."), turns=[TURNS[who, number]],
                   events=[(0, 0, "Add Camera Zoom", 0.04, 0.05), (2, 0, "Add Camera Zoom")]
                   + ([(3, 12, "Kill Henchmen")] if number == 3 else []))


SONG = Song("Full Throttle", tempo=164, opponent="skipper", player="bf-car", girlfriend="gf-car", place="limo",
    speeds=(1.7, 2.2, 2.7),
            gaps=(0.36, 0.16, 0.0), sections=[
    Section("it coughs", LEVER, raised=LOWEST, loud=INTRO,
            band=[CHUG, Layer("surf", FULL_THROTTLE.partition("> ")[2], level=0)],
            drums=dict(kick="x...x...x...x...", hat="..x...x...x...x."), fill=FILL),
    Section("past the last jetty", START, raised=LOWEST, breath=4, band=[CHUG, TWANG, WAKE],
            drums=RACE | dict(crash=ONCE), fill=FILL, turns=[
        Turn(skipper="e5:2! e5 - g5 - e5 d5 b4 | -:2 d5 e5:4! -:8"), Turn(bf="e5:2! e5 - g5 - e5 d5 b4 | -:2 d5 e5:4! -:8"),
        Turn(skipper="e5:2! e5 - b5 - a5 g5 e5 | -:2 g5 a5:4! -:8"),
        Turn(bf="d#5:2! d#5 - f#5 - a5 f#5 d#5 | b4:1! d#5 f#5 a5 b5:2 a5 f#5:4_ -"),
    ]),
    gear("skipper", 1, REFRAIN), gear("fox", 1, REFRAIN),
    Section("round the buoy", "Am | Am | Em | Em | C | C | B7 | B7", raised=LOWEST,
            band=[CHUG, ORGAN, FROGS], drums=RACE, fill=FILL, turns=[
        Turn(skipper="a5:1! e5 c5 a5 e5 c5 a5 e5 c5:4! -"), Turn(bf="a5:1! e5 c5 a5 e5 c5 a5 e5 c5:4! -"),
        Turn(skipper="g5:1! e5 b4 g5 e5 b4 g5 e5 b4:4! -"), Turn(bf="g5:1! e5 b4 g5 e5 b4 g5 e5 b4:4! -"),
        Turn(skipper="g4:1! c5 e5 g4 c5 e5 g4 c5 e5:4! -"), Turn(bf="g4:1! c5 e5 g4 c5 e5 g4 c5 e5:4! -"),
        Turn(skipper="d#5:2! f#5 a5 b5 -:8"), Turn(bf="b5:1! f#5 d#5 b5 f#5 d#5 b5 f#5 d#5:2 f#5 b4:4+_"),
    ], events=[(0, 0, "Change Scroll Speed", 1.08, 1), (4, 0, "Add Camera Zoom")]),
    Section("the tank is nearly empty", "C | D | Em | B7", raised=LOWEST, breath=8, loud=CALM,
            band=[SKY, WAKE], drums=dict(hat="x...x...x...x..."), fill=FILL, turns=[
        Turn(skipper="b4:4! e5:8 -:4 | b4:4! f#5:8 -:4"), Turn(bf="b4:4! g5:8_ e5:4 | d#5:2! f#5 a5 b5 -:8"),
    ], events=[(0, 0, "Set GF Speed", 2), (3, 8, "Set GF Speed", 1)]),
    gear("skipper", 1, REFRAIN), gear("fox", 2, REFRAIN),
    gear("skipper", 3, LAST_REFRAIN), gear("fox", 3, LAST_REFRAIN),
    Section("it stalls", "B7", raised=LOWEST + 4, loud=INTRO, band=[Layer("engine", bass="1.1..1...1......", level=1)],
            drums=dict(kick="x.x..x...x......")),
    Section("there is a fifth notch", LEVER + "| Em | F#m | Gm | B7", raised=LOWEST + 6, loud=LAST_REFRAIN,
            band=[CHUG, TWANG, ORGAN, SKY, WAKE], fill=FILL,
            drums=RACE | HORN | dict(crash="x" + "." * 31, crowd="........x......."), turns=[
        Turn(bf=FIFTH_NOTCH, skipper=FULL_THROTTLE), Turn(bf=TOO_FAR, skipper="g4:16 | a4 | bb4 | a4:12 -:4"),
    ],
            events=[(b, 0, "Add Camera Zoom", 0.04, 0.05) for b in range(8)] + [(3, 12, "Kill Henchmen")]),
    Section("out of petrol", "Em | Em", raised=LOWEST + 6, loud=REFRAIN, band=[TWANG],
            drums=dict(kick="x.......x......."), turns=[
        Turn(skipper="b4:2 > e5:4! e5:2 -:10"), Turn(bf="b4:2 > e5:4!+ e5:2+^ -:10"),
    ]),
])
