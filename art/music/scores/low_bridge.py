"""There is a bridge over the canal. It is lower than the dancers on the roof of the second boat are tall.

Hook: "UP! UP! Left, right - DUCK!" The song shouts its own arrows, and whoever sings it ducks on the last word
whether he holds a keyboard or not.
"""

from bands.boat import FILL, ONCE, ORGAN, ROLL_ON, SKA, SKANK, SKY, TWANG
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

CANAL = "C | C | F | F | C | C | G7 | G7"
BRIDGE = "C | Am | F | G7"

UP_UP = "g5U:4! g5U! c5L:2 e5R - - | g4D:6! -:10 | a5U:4! a5U! c5L:2 e5R - - | g4D:6! -:10"
HEADS = """g5U:4!+ g5U!+ c5L:2 e5R c5L:1" e5R" c5L:2 | g4D:4!+ -:2 c5L:1" d5R e5U:2 c5L g4D:4_ |
           a5U:4!+ a5U!+ c5L:2 e5R c5L:1" e5R" c5L:2 | g4D:4!+ -:2 b4L:1" d5R f5U:2 d5R g4D:4_"""
TROMBONE = Layer("brass", "-:16 | -:8 g4:2 e4 c4:4 | -:16 | -:8 g4:2 f4 d4:4", level=-5, side=-0.25)
DUCK = dict(low_tom="." * 16 + "x" + "." * 15, splash="." * 24 + "x.......")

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
    Section("left of the pillar", "Am | Am | F | F | Dm | Dm | G7 | G7", band=[ROLL_ON, SKANK, ORGAN], drums=SKA,
            fill=FILL, turns=[
        Turn(skipper="c5:1! e5 a5 e5 c5:2 a4 - e5 c5:4"), Turn(bf="c5:1! e5 a5 e5 c5:2 a4 - e5 c5:4"),
        Turn(skipper="c5:1! f5 a5 f5 c5:2 a4 - f5 c5:4"), Turn(bf="c5:1! f5 a5 f5 c5:2 a4 c5:1 f5 a5 f5 c5:4"),
        Turn(skipper="d5:1! f5 a5 f5 d5:2 a4 - f5 d5:4"), Turn(bf="d5:1! f5 a5 f5 d5:2 a4 d5:1 f5 a5 f5 d5:4"),
        Turn(skipper="b4:2! d5 f5 a5 -:8"), Turn(bf="b4:1! d5 f5 a5 g5:2 f5 d5:1 f5 g5 f5 b4:4+_"),
    ], events=[(4, 0, "Add Camera Zoom")]),
    Section("it is dark under here", "Am | F | C | G7", breath=8, loud=CALM,
            band=[SKY, Layer("bass", bass="1-------5-------", level=0)],
            drums=dict(rim="....x.......x..."), fill=FILL, turns=[
        Turn(gf="g5:4! g5 c5 e5 | g4:12! -:4"), Turn(bf="g5:4!+ g5 c5 e5 | g4:4! b4:2 d5 f5:4_ -"),
    ], events=[(0, 0, "Set GF Speed", 2), (3, 8, "Set GF Speed", 1)]),
    Section("the next one is lower", BRIDGE + "|" + BRIDGE + "|" + BRIDGE + "|" + BRIDGE, raised=2, loud=LAST_REFRAIN,
            band=[ROLL_ON, SKANK, TWANG, ORGAN, TROMBONE, SKY], fill=FILL,
            drums=SKA | DUCK | dict(crash="x" + "." * 63, clap="....x.......x...", crowd="." * 16 + "x" + "." * 15), turns=[
        Turn(skipper=UP_UP), Turn(bf=HEADS),
        Turn(skipper=UP_UP, bf="-:16 | -:8 c5L:2!+ e5R g5U:4_ | -:16 | -:8 b4L:2!+ d5R f5U:4"),
        Turn(bf=HEADS, skipper="e5:16 | c5 | f5 | d5"),
    ], events=[(b, 0, "Add Camera Zoom", 0.03, 0.04) for b in range(1, 16, 2)] + [(b, 0, "Kill Henchmen") for b in (3, 7,
        11, 15)]),
    Section("duck", "C | C", raised=2, loud=REFRAIN, band=[ROLL_ON, SKANK], drums=SKA,
            fill=dict(kick="x...............", low_tom="x...............", splash="........x......."), turns=[
        Turn(skipper="g5U:4! g5U! c5L:2 e5R - -"), Turn(bf="g4D:6!+_^ -:10"),
    ], events=[(1, 0, "Hey!", "", 0.8)]),
])
