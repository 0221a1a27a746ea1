"""An otter shows what his boat can do: it can touch the water as little as possible.

Hook: a stone that skips. "Hop ... hop .. hop . hop-hop - SPLASH!" Every bounce is shorter than the last (six, four,
three, two, one), and then the band falls into the water without the singer. Between two jumps
there is a shanty: whatever he sings, the frogs know the answer. In the end the fox throws the same stone upwards: each
bounce is higher than the last, and the splash that everybody waits for does not come. It comes later. Plop.
"""

from bands.boat import CHUG, FILL, ONCE, ORGAN, ROLL_ON, SKANK, SKY, SURF, TOMTOM, TWANG
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

BAY = "Am | Am | G | G | Am | Am | E7 | E7"
SHANTY = "Dm | Am | Dm | Am | F | Am | E7 | E7"
SKIP = "Am | F | G | Em | Am | F | E7 | Am"

HOP_HOP = "a5:6! a5:4 g5:3 e5:2 c5:1 | -:4 d5:2! c5 a4:8 | g5:6! g5:4 f5:3 d5:2 b4:1 | -:4 c5:2! b4 g4:8"
HOP_HIGHER = """a5:6!+ a5:4+ g5:3 e5:2 c5:1 | -:2 d5! e5:1 f5 g5 f5 e5 d5 c5:2 a4:4_ |
                b5:6!+ b5:4+ a5:3 g#5:2 e5:1 | -:4 a5:2! e5 c5 b4 a4:4_"""
OVER_SHE_GOES = "-:2 e5! - c5 d5:1 e5 d5 c5 a4:4!"
HOP_AND_HOP = """a5:6!+ a5:4+ g5:3 e5:2 c5:1 | -:2 d5:2! f5 a5 f5:1 e5" d5 c5" a4:4 |
                 g5:6!+ g5:4+ f5:3 d5:2 b4:1 | -:2 c5:2! e5 g5:1 f5" e5 d5" b4 a4" g4:4"""
IT_FLIES = """a4:6!+ c5:4+ e5:3 a5:2 c6:1 | -:4 c6:2! a5:1 g5 f5 g5 a5 g5 f5:4_ |
              g#4:6!+ b4:4+ e5:3 g#5:2 b5:1 | -:4 c6:2! b5 a5:1 b5 a5 g5 e5:4_"""
HOP_HOP_ONLY = "a5:6! a5:4 g5:3 e5:2 c5:1 | -:16 | g5:6! g5:4 f5:3 d5:2 b4:1 | -:16"
AND_UP_AGAIN = "-:16 | -:4 a4:1!+ c5 f5 a5 g5 f5 g5 a5 c6:4_ | -:16 | -:4 g4:1!+ b4 e5 g5 f5 e5 f5 g5 b5:4_"
OVER_THE_HARBOUR_WALL = """a5:6!+ a5:4+ g5:2 a5:1 g5" e5 g5" | c6:4!+ a5:2 c6 f5:1 g5" a5 g5" f5:4 |
                           b5:6!+ b5:4+ g#5:1 a5" b5 a5" g#5 e5 | c6:2!+ a5 e5 a5 c6:8_"""
SPLASH = dict(splash="." * 16 + "x" + "." * 15)
LICK = Layer("surf", """-:16 | -:8 a4:1 c5 d5 e5 g5:2 e5 | -:16 | -:8 g4:1 b4 d5 e5 g5:2 d5 |
                         -:16 | -:8 a4:1 c5 d5 e5 g5:2 e5 | -:16 | -:16""", level=-5, side=-0.2)
FROGS = Layer("frogs", """-:16 | -:2 c5 - a4 b4:1 c5 b4 a4 e4:4 | -:16 | -:2 c5 - a4 b4:1 c5 b4 a4 e4:4 |
                          -:16 | -:2 c5 - a4 b4:1 c5 b4 a4 e4:4 | -:12 e4:4 | -:12 g#4:4""", level=-4, side=-0.2, octave=-1)

SONG = Song("Spray", tempo=154, opponent="skipper", player="bf-car", girlfriend="gf-car", place="limo",
    speeds=(1.6, 2.1, 2.5),
            gaps=(0.39, 0.15, 0.0), sections=[
    Section("the rope is off", "Am | F | G | Em", loud=INTRO, band=[ROLL_ON, ORGAN, Layer("surf", HOP_HOP, level=0)],
            drums=TOMTOM | SPLASH, fill=FILL),
    Section("out of the bay", BAY, breath=4, band=[ROLL_ON, SKANK, LICK], drums=TOMTOM | dict(crash=ONCE), fill=FILL, turns=[
        Turn(skipper="e5:2 > a4:2! a4 c5:1 d5 e5:2 - e5 d5 c5 | d5:2! c5 a4:4 -:8"),
        Turn(bf="e5:2 > a4:2! a4 c5:1 d5 e5:2 - e5 d5 c5 | d5:2! c5 a4:4 -:8"),
        Turn(skipper="e5:2 > a4:2! a4 c5:1 d5 e5:2 - g5 e5 d5 | e5:2! d5 c5:4 -:8"),
        Turn(bf="e5:2 > g#4:2! g#4 b4:1 d5 e5:2 - e5 f5 g#5 | b5:2!+ g#5 e5:1 f5 e5 d5 b4:4_ -"),
    ]),
    Section("it skips", SKIP, loud=REFRAIN, band=[CHUG, TWANG, ORGAN, SKY],
            drums=SURF | SPLASH | dict(crash=ONCE, rise=ONCE), fill=FILL,
            turns=[Turn(skipper=HOP_HOP), Turn(bf=HOP_HIGHER)],
            events=[(b, 0, "Add Camera Zoom", 0.03, 0.04) for b in (1, 3, 5, 7)] + [(3, 4, "Kill Henchmen")]),
    Section("over she goes", SHANTY, band=[ROLL_ON, SKANK, FROGS], drums=TOMTOM | dict(clap="....x.......x..."), fill=FILL,
            turns=[
        Turn(skipper="d5:3! f5:1 a5:4! f5:2 d5 -:4"), Turn(bf=OVER_SHE_GOES),
        Turn(skipper="f5:3! a5:1 f5:4! d5:2 f5 -:4"), Turn(bf=OVER_SHE_GOES),
        Turn(skipper="a5:3! g5:1 f5:4! c5:2 a4 -:4"), Turn(bf=OVER_SHE_GOES),
        Turn(skipper="g#5:4! e5 b4 -"), Turn(bf='b4:1! d5" e5 g#5" b5:2 g#5 e5:1 g#5" e5 d5" b4:4+_'),
    ], events=[(b, 8, "Hey!", "GF", 0.4) for b in (1, 3, 5)]),
    Section("again, louder", SKIP.partition(" | Am")[0], loud=REFRAIN, band=[CHUG, TWANG, ORGAN, SKY], drums=SURF | SPLASH,
            fill=FILL, turns=[Turn(bf=HOP_AND_HOP)],
            events=[(1, 0, "Add Camera Zoom", 0.03, 0.04), (3, 4, "Kill Henchmen")]),
    Section("engine off", "F | G | Am | E7", breath=8, loud=CALM,
            band=[SKY, Layer("surf", broken="x...x...x...x...", level=-6, echo=0.3),
                                                                      Layer("bass", bass="1-------5-------", level=-1)],
            drums=dict(shaker="x...o...x...o..."), fill=FILL, turns=[
        Turn(gf="a5:6! g5:4 e5:6 | d5:12! -:4"), Turn(bf="a5:6!+ g5:4 e5:6 | g#5:2! b5 e5 g#5 -:8"),
    ], events=[(0, 0, "Set GF Speed", 2), (3, 8, "Set GF Speed", 1)]),
    Section("now the fox tells one", SHANTY, band=[ROLL_ON, SKANK, FROGS, TWANG], fill=FILL,
            drums=TOMTOM | dict(clap="....x.......x...", crash="x" + "." * 127), turns=[
        Turn(bf='d5:2! f5:1 d5" a5:2 f5:1 d5" f5:2 d5 a4:4'), Turn(skipper=OVER_SHE_GOES),
        Turn(bf='f5:2! a5:1 f5" d5:2 f5:1 a5" f5:2 d5 a4:4'), Turn(skipper=OVER_SHE_GOES),
        Turn(bf='a5:2! g5:1 f5" c5:2 f5:1 g5" a5:2 f5 c5:4'),
        Turn(bf=OVER_SHE_GOES, skipper="-:2 c5! - a4 b4:1 c5 b4 a4 e4:4"),
        Turn(bf='g#5:2!+ e5 b4 d5" g#5:2+ e5 b4 d5" | e5:1! g#5 b5 g#5 e5:2 d5 b4:4+_ -'),
    ], events=[(b, 8, "Hey!", "GF", 0.4) for b in (1, 3, 5)]),
    Section("it flies", SKIP + "|" + SKIP, loud=LAST_REFRAIN, band=[CHUG, TWANG, ORGAN, SKY, SKANK], fill=FILL,
            drums=SURF | dict(crash="x" + "." * 63, clap="....x.......x...", crowd="." * 20 + "x" + "." * 11,
                              splash="." * 16 + "x" + "." * 31 + "x" + "." * 207),
            turns=[
        Turn(skipper=HOP_HOP), Turn(bf=IT_FLIES), Turn(skipper=HOP_HOP_ONLY, bf=AND_UP_AGAIN),
        Turn(bf=OVER_THE_HARBOUR_WALL, skipper="c5:8 e5 | f5 c5 | e5 b4 | c5:12 -:4"),
    ], events=[(b, 0, "Add Camera Zoom", 0.03, 0.04) for b in range(1, 16, 2)] + [(7, 4, "Kill Henchmen"),
        (11, 4, "Kill Henchmen")]),
    Section("plop", "Am | Am", loud=REFRAIN, band=[CHUG, TWANG], drums=SURF,
            fill=dict(splash="x...............", kick="x...............", tambourine="........x......."), turns=[
        Turn(skipper="a5:6! a5:4 g5:3 e5:2 c5:1"), Turn(bf="-:8 a5:2!+^ -:6"),
    ], events=[(1, 8, "Hey!", "", 0.8)]),
])
