"""There is a bridge over the canal. It is lower than the dancers on the roof of the second boat are tall.

Hook: "UP! UP! Left, right - DUCK!" The song shouts its own arrows, and whoever sings it ducks on the last word
whether he holds a keyboard or not. The second bridge is lower, and so is the song. The open sea has no bridges: there the
word that everybody ducks for is missing, and the fox sings the arrows the other way round, up and up. Then there is one.
"""

from bands.boat import FILL, ONCE, ORGAN, ROLL_ON, SKA, SKANK, SKY, TWANG
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

CANAL = "C | C | F | F | C | C | G7 | G7"
BRIDGE = "C | Am | F | G7"

UP_UP = "g5U:4! g5U! c5L:2 e5R - - | g4D:6! -:10 | a5U:4! a5U! c5L:2 e5R - - | g4D:6! -:10"
HEADS = """g5U:4!+ g5U!+ c5L:1 g4D" e5R g4D" c5L:2 e5R | g4D:4!+ c5L:2 e5R g5U e5R" g4D:4 |
           a5U:4!+ a5U!+ c5L:1 g4D" e5R g4D" c5L:2 e5R | g4D:4!+ b4L:2 d5R f5U d5R" g4D:4"""
MORE_HEADS = """g5U:4!+ g5U!+ c5L:1 g4D" e5R g4D" c5L:2 e5R | g4D:4!+ c5L:1 e5R" g5U e5R" c5L:2 e5R c5L:1" d5R" g4D:2 |
           a5U:4!+ a5U!+ c5L:1 g4D" e5R g4D" c5L:2 e5R | g4D:4!+ b4L:1 d5R" f5U d5R" b4L:2 d5R b4L:1" d5R" g4D:2"""
NO_BRIDGE = """g5U:4!+ g5U!+ c5L:1 e5R g5U e5R c5L:2 e5R | a5U:4!+ e5R:1 c5L" a5U e5R" c5L e5R" a5U:2" a5U:4 |
               a5U:4!+ a5U!+ c5L:1 f5R a5U f5R c5L:2 f5R | b5U:4!+ f5R:1 d5L" b5U f5R" d5L f5R" b5U:2" b5U:4"""
UP_AND_UP = """c5L:2! e5R:1 c5L" g5U e5R" c5L:2 g5U!+ e5R g5U e5R" | c5L:2! e5R:1 c5L" a5U e5R" c5L:2 a5U! e5R a5U e5R" |
               f5L:2! a5R:1 f5L" c6U a5R" f5L:2 c6U! a5R c6U a5R" | b4D:1! d5L f5R g5U b5 g5 f5 d5 b5U:8!+_"""
TROMBONE = Layer("brass", "-:16 | -:8 g4:2 e4 c4:4 | -:16 | -:8 g4:2 f4 d4:4", level=-5, side=-0.25)
FROGS = Layer("frogs", "-:8 c4:2 e4 g4:4 | -:16", level=-7, side=0.3, octave=-1)
FROG_SOLO = Layer("frogs", """c5:2 e5 g5:4 e5:2 g5 c5:4 | a4:2 c5 e5:4 c5:2 e5 a4:4 |
                              a4:1 c5 f5 a5 g5:2 f5 e5:1 f5 e5 d5 c5:4 | d5:16""", level=-1, octave=-1)
DUCK = dict(low_tom="." * 16 + "x" + "." * 15, splash="." * 24 + "x.......")
LAST_DUCKS = dict(low_tom="." * 16 + "x" + "." * 31 + "x" + "." * 143, splash="." * 24 + "x" + "." * 31 + "x" + "." * 135)

SONG = Song("Low Bridge", tempo=152, swing=0.56, opponent="skipper", player="bf-car", girlfriend="gf-car", place="limo",
            speeds=(1.7, 2.2, 2.7), gaps=(0.38, 0.15, 0.0), sections=[
    Section("a sign goes by", BRIDGE, loud=INTRO, band=[ROLL_ON, SKANK, TROMBONE, Layer("surf", UP_UP, level=0)],
            drums=SKA, fill=FILL),
    Section("who reads signs", CANAL, breath=4, band=[ROLL_ON, SKANK, TWANG], drums=SKA | dict(crash=ONCE), fill=FILL,
            turns=[
        Turn(skipper="-:2 e5! g5 e5 c5 e5 d5:1 e5 d5 c5 | a4:2! c5 -:12"),
        Turn(bf="-:2 e5! g5 e5 c5 e5 d5:1 e5 d5 c5 | a4:2! c5 -:12"),
        Turn(skipper="-:2 g5! c6 g5 e5 g5 f5:1 g5 f5 e5 | d5:2! e5 -:12"),
        Turn(bf="-:2 f5! b5 f5 d5 f5 e5:1 f5 e5 d5 | b4:2! d5 f5:1 a5 g5 f5 d5:4_ -"),
    ]),
    Section("up, up, duck", BRIDGE + "|" + BRIDGE, loud=REFRAIN, band=[ROLL_ON, SKANK, TWANG, ORGAN, TROMBONE],
            drums=SKA | DUCK | dict(crash=ONCE, rise=ONCE), fill=FILL, turns=[Turn(skipper=UP_UP), Turn(bf=HEADS)],
            events=[(b, 0, "Add Camera Zoom", 0.03, 0.04) for b in (1, 3, 5, 7)] + [(3, 0, "Kill Henchmen")]),
    Section("left of the pillar, right of the pillar", "C | C | F | F | Bb | Bb | G7 | G7", band=[ROLL_ON, SKANK, FROGS],
            drums=SKA, fill=FILL, turns=[
        Turn(skipper="c5L:3! e5R c5L:2 e5R:3! c5L:5"), Turn(bf="c5L:3! e5R c5L:2 e5R:3! c5L:5"),
        Turn(skipper="c5L:3! f5R c5L:2 f5R:3! c5L:5"), Turn(bf='c5L:3! f5R:2 a5U:1" c5L:2 f5R:2! a5U:1" c5L:5'),
        Turn(skipper="d5L:3! f5R d5L:2 f5R:3! d5L:5"), Turn(bf='d5L:2! bb4D:1" f5R:2 bb5U:1" d5L:2 f5R:2! bb5U:1" d5L:5'),
        Turn(skipper="g5U:6! g4D:6! -:4"), Turn(bf='g5U:2! f5R:1" d5L" b4D:2 d5L:1" f5R" g5U:2 f5R:1" d5L" g4D:4+_'),
    ], events=[(4, 0, "Add Camera Zoom")]),
    Section("the frogs have a solo", BRIDGE, breath=14, band=[ROLL_ON, SKANK, FROG_SOLO],
            drums=SKA, fill=dict(low_tom="x...............", splash="x..............."),
            events=[(b, 0, "Add Camera Zoom") for b in (0, 2)] + [(3, 0, "Kill Henchmen")]),
    Section("it is dark under here", "Am | F | C | G7", breath=8, loud=CALM,
            band=[SKY, Layer("bass", bass="1-------5-------", level=0)],
            drums=dict(rim="....x.......x..."), fill=FILL, turns=[
        Turn(gf="g5:4! g5 c5 e5 | g4:12! -:4"), Turn(bf="g5:4!+ g5 c5 e5 | g4:4! b4:2 d5 f5:4_ -"),
    ], events=[(0, 0, "Set GF Speed", 2), (3, 8, "Set GF Speed", 1)]),
    Section("the next one is lower", BRIDGE + "|" + BRIDGE, raised=-2, loud=REFRAIN,
            band=[ROLL_ON, SKANK, TWANG, TROMBONE, FROGS], fill=FILL,
            drums=SKA | DUCK | dict(crash="x" + "." * 63, crowd="." * 16 + "x" + "." * 15), turns=[
        Turn(skipper=UP_UP), Turn(bf=MORE_HEADS),
    ], events=[(b, 0, "Add Camera Zoom", 0.03, 0.04) for b in (1, 3, 5, 7)] + [(b, 0, "Kill Henchmen") for b in (3, 7)]),
    Section("the open sea has no bridges", "|".join([BRIDGE] * 3), raised=2, loud=LAST_REFRAIN,
            band=[ROLL_ON, SKANK, TWANG, ORGAN, TROMBONE, SKY, FROGS], fill=FILL,
            drums=SKA | LAST_DUCKS | dict(crash="x" + "." * 63, clap="....x.......x...", crowd="." * 16 + "x" + "." * 15),
            turns=[
        Turn(skipper=UP_UP, bf="-:16 | -:8 c5L:2!+ e5R g5U:4_ | -:16 | -:8 b4L:2!+ d5R f5U:4"),
        Turn(bf=NO_BRIDGE, skipper="e5:16 | c5 | a4 | d5"), Turn(bf=UP_AND_UP, skipper="g4:16 | e5 | c5 | b4:12 -:4"),
    ], events=[(b, 0, "Add Camera Zoom", 0.03, 0.04) for b in range(1, 12, 2)]
            + [(3, 0, "Kill Henchmen")]),
    Section("duck", "C | C", raised=2, loud=REFRAIN, band=[ROLL_ON, SKANK], drums=SKA,
            fill=dict(kick="x...............", low_tom="x...............", splash="........x......."), turns=[
        Turn(skipper="g5U:4! g5U! c5L:2 e5R - -"), Turn(bf="g4D:6!+_^ -:10"),
    ], events=[(1, 0, "Hey!", "", 0.8), (1, 0, "Kill Henchmen")]),
])
