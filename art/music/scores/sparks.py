"""The wire over the tram is wet, and the cat has found out that it can be played.

Hook: "(tzk) HEY (tzk) HEY (tzk) hey-hey-hey!" The whole refrain is sung between the beats, where the sparks are; only
the last word comes down on a one, with everybody. Electricity does not wait for a verse: the refrain comes first.
"""

from bands.tram import FAST, FILL, GLOW, HORNS, LAMPS, ONCE, PIANO, SLAP, WALK
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

WIRE = "Cm | Cm | Cm | Cm | Fm | Fm | G7 | G7"
DUEL = "Cm | Cm | Cm | Cm | Ab | Ab | Bb | Bb | Cm | Ab | Fm | G7"
SPARKS = "Cm | Ab | Fm | G7"

BETWEEN_THE_BEATS = "-:2 g5! - g5 - g5 f5 eb5 | -:2 eb5! - eb5 - eb5 d5 c5 | -:2 ab5! - ab5 - ab5 g5 f5 | g5:4! d5 b4 -"
SHORT_CIRCUIT = """-:2 g5!+ eb5:1 f5 g5:2 -:2 g5!+ f5 eb5 | -:2 eb5!+ c5:1 d5 eb5:2 -:2 eb5!+ d5 c5 |
                   -:2 ab5!+ f5:1 g5 ab5:2 -:2 ab5!+ g5 f5 | g5:1! f5 d5 b4 g4:2 b4 d5:4+_ -"""
LIVE_WIRE = """-:2 g5!+ eb5:1 f5 g5:2 -:2 g5:1! f5 eb5 d5 eb5:2 | -:2 eb5!+ c5:1 d5 eb5:2 -:2 ab5! g5 eb5 |
               -:2 ab5!+ f5:1 g5 ab5:2 g5 ab5!+ g5 f5 | g5:1! f5 d5 b4 g4 b4 d5 f5 g5:4+_ -"""
TZK = dict(spark="x...x...x...x..." * 3 + "................")
SHRIEK = Layer("trumpet", "-:16 | -:12 c6:2 g5 | -:16 | -:12 c6:2 g5 | -:16 | -:12 c6:2 ab5 | -:16 | -:16", level=-7,
    side=-0.3)

SONG = Song("Sparks", tempo=150, swing=0.58, opponent="conductor", player="bf-roof", girlfriend="gf-roof", place="philly",
            speeds=(1.6, 2.1, 2.5), gaps=(0.39, 0.15, 0.0), sections=[
    Section("something hums", SPARKS, loud=INTRO, band=[WALK, PIANO, Layer("trumpet", BETWEEN_THE_BEATS, level=-1)],
            drums=dict(kick="x...x...x...x...", hat="..x...x...x...x.") | TZK, fill=FILL),
    Section("between the beats", SPARKS + "|" + SPARKS, loud=REFRAIN, band=[SLAP, PIANO, HORNS, GLOW],
            drums=FAST | TZK | dict(crash=ONCE, rise=ONCE),
            fill=FILL, turns=[Turn(conductor=BETWEEN_THE_BEATS), Turn(bf=SHORT_CIRCUIT)],
            events=[(b, 0, "Philly Glow", 1) for b in (0, 2, 4, 6)] + [(b, 0, "Philly Glow", 2) for b in (1, 3, 5, 7)]
            + [(3, 0, "Add Camera Zoom"), (7, 0, "Add Camera Zoom"), (7, 14, "Philly Glow", 0)]),
    Section("don't touch that", WIRE, breath=4, band=[WALK, PIANO, SHRIEK], drums=FAST | dict(crash=ONCE), fill=FILL, turns=[
        Turn(conductor="c5:2! eb5 -:1 c5 eb5:2 g5 f5 eb5 c5 | eb5:3! c5:1 g4:4 -:8"),
        Turn(bf="c5:2! eb5 -:1 c5 eb5:2 g5 f5 eb5 c5 | eb5:3! c5:1 g4:4 -:8"),
        Turn(conductor="f5:2! ab5 -:1 f5 ab5:2 g5 f5 eb5 c5 | f5:3! eb5:1 c5:4 -:8"),
        Turn(bf="g4:2! b4 -:1 d5 f5:2 ab5 g5 f5 d5 | b4:1! d5 f5 d5 g5:2 f5 d5:4+_ -"),
    ]),
    Section("wire to wire, ever shorter", DUEL, band=[WALK, LAMPS, PIANO], drums=FAST, fill=FILL, turns=[
        Turn(conductor="g5:1! f5 eb5 c5 - - - - g5 f5 eb5 c5 -:4 | bb4:2! c5 eb5:4 -:8"),
        Turn(bf="g5:1! f5 eb5 c5 - - - - g5 f5 eb5 c5 -:4 | bb4:2! c5 eb5:4 -:8"),
        Turn(conductor="ab5:1! g5 eb5 c5 -:4 ab5:2 g5 -:4"), Turn(bf="ab5:1! g5 eb5 c5 -:4 ab5:2 g5 -:4"),
        Turn(conductor="bb5:1! f5 d5 bb4 -:4 bb5:2 f5 -:4"), Turn(bf="bb5:1! f5 d5 bb4 -:4 bb5:2 f5 -:4"),
        Turn(bf="-:8 eb5:1! g5 eb5 c5 eb5:4 | -:8 c5:1! eb5 c5 ab4 c5:4",
             conductor="eb5:1! g5 eb5 c5 eb5:4 -:8 | c5:1! eb5 c5 ab4 c5:4 -:8"),
        Turn(bf="-:4 ab5:2! f5 -:4 f5:2 d5 | b4:1! d5 f5 d5 g5:2 f5 d5:4+_ -",
             conductor="f5:2! ab5 -:4 d5:2 f5 -:4 | -:16"),
    ], events=[(4, 0, "Add Camera Zoom"), (8, 0, "Add Camera Zoom"), (10, 0, "Add Camera Zoom")]),
    Section("the fuse", "Ab | Fm | Cm | G7", breath=8, loud=CALM,
            band=[GLOW, Layer("bass", bass="1-------........", level=0)], fill=FILL,
            drums=dict(spark="x...........x.x.", hat="x...x...x...x..."), turns=[
        Turn(conductor="c5:12! -:4 | ab4:12! -:4"), Turn(bf="eb5:8!_ g5:4 eb5 | d5:2! f5 g5 ab5 b5:4+_ -"),
    ], events=[(0, 0, "Dadbattle Spotlight", 1), (2, 0, "Dadbattle Spotlight", 3), (3, 12, "Dadbattle Spotlight", 0)]),
    Section("all the lights at once", SPARKS + "|" + SPARKS + "|" + SPARKS + "|" + SPARKS, loud=LAST_REFRAIN, raised=2,
            band=[SLAP, PIANO, HORNS, GLOW, LAMPS], drums=FAST | TZK | dict(crash="x" + "." * 63, clap="....x.......x...",
            crowd="." * 48 + "x...x..........."),
            fill=FILL, turns=[
        Turn(conductor=BETWEEN_THE_BEATS), Turn(bf=SHORT_CIRCUIT),
        Turn(conductor=BETWEEN_THE_BEATS, bf="""c5:4!+ c5+ c5+ - | ab4:4!+ ab4+ ab4+ - |
                                              f4:4!+ f4+ f4+ - | g4:2! b4 d5 f5 g5:4+_ -"""),
        Turn(bf=LIVE_WIRE, conductor="eb5:8 c5 | c5 ab4 | f5 c5 | b4:12 -:4"),
    ], events=[(b, 0, "Philly Glow", 1) for b in range(0, 16, 2)] + [(b, 0, "Philly Glow", 2) for b in range(1, 16, 2)]
            + [(b, 0, "Add Camera Zoom") for b in (3, 7, 11, 15)] + [(15, 14, "Philly Glow", 0)]),
    Section("dark", "Dm | Dm", loud=REFRAIN, band=[SLAP, PIANO], drums=FAST,
            fill=dict(kick="x...............", crash="x...............", spark="........x.x.x..."), turns=[
        Turn(conductor="-:2 a5! - a5 - a5 g5 f5"), Turn(bf="d5:4!+^ -:12"),
    ], events=[(1, 0, "Hey!", "", 0.8)]),
])
