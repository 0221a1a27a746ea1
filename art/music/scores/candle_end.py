"""An old bat in a nightcap comes down the stairs with the last of his candle, because somebody sings on his cliff.

Hook: "Sh! Go to BED!" The first beat of every bar belongs to his finger on his lips; the tune comes in behind it,
goes up two steps and stamps on the third. When he asks who is up there, the owl says what owls say.
"""

from bands.cliff import BOUNCE, CHORD, CREEP, FILL, MOTHS, ONCE, PUMP, SHUFFLE, TIPTOE, WEB
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

STAIRS = "Dm | Dm6 | Dm | Dm6 | Gm | Gm | A7 | A7"
GO_TO_BED = "Dm | Gm6 | A7 | Dm | Dm | Gm6 | A7 | Dm"

SH = "-:4 d5:2! f5 a5:4 - | -:4 d5:2! g5 bb5:4 -"
CANDLES_BURNING_LOW = "a5:3! g5:1 e5:2 c#5 e5:3 d5:1 c#5:2 a4 | d5:8! -"
NO = """-:4 d5:2!+ f5 a5:2 f5:1 g5 a5:2 f5 | -:4 d5:2!+ g5 bb5:2 g5:1 a5 bb5:2 g5 |
        a5:3! g5:1 e5:2 c#5 e5:1 f5 e5 d5 c#5:2 a4 | d5:2! f5 a5:4+ d5+^ -"""
CREAK = Layer("saw", "-:12 a4:4 | -:12 b4:4 | -:12 a4:4 | -:12 b4:4 | -:16 | -:16 | -:16 | -:12 e5:4", level=-8, side=0.3)
SNORE = Layer("saw", "-:8 a5:8 | -:8 bb5:8 | -:16 | -:8 d5:8", level=-10, room=0.5)

SONG = Song("Candle End", tempo=120, swing=0.58, opponent="keeper", player="bf-storm", girlfriend="gf-storm", place="spooky",
            speeds=(1.4, 1.8, 2.2), gaps=(0.4, 0.13, 0.0), sections=[
    Section("a light on the stairs", "Dm | Gm6 | A7 | Dm", loud=INTRO, fill=FILL,
            band=[CREEP, Layer("spinet", SH + "|" + CANDLES_BURNING_LOW, level=-1, echo=0.15)],
            drums=TIPTOE | dict(hush="x..............."), events=[(0, 0, "Rain", 0.5)]),
    Section("the fourth step creaks", STAIRS, breath=4, band=[CREEP, CREAK, MOTHS], drums=TIPTOE | dict(thunder=ONCE),
            fill=FILL, turns=[
        Turn(keeper="-:2 a4! - bb4 - a4 -:4 | -:2 b4! - c5 b4:1 c5 b4:2 -:4"),
        Turn(bf="-:2 a4! - bb4 - a4 -:4 | -:2 b4! - c5 b4:1 c5 b4:2 -:4"),
        Turn(keeper="-:2 d5! - eb5 - d5 -:4 | g5:2! f5 d5:1 f5 d5 bb4 g4:4 -"),
        Turn(bf="-:2 e5! - f5 - e5 -:4 | a5:2! g5 e5:1 g5 e5 c#5 a4:2 c#5 e5 g5"),
    ]),
    Section("go to bed", GO_TO_BED, loud=REFRAIN, band=[BOUNCE, PUMP, MOTHS, CHORD],
            drums=SHUFFLE | dict(crash=ONCE, rise=ONCE),
            fill=FILL, turns=[Turn(keeper=SH + "|" + CANDLES_BURNING_LOW),
                Turn(bf=SH + "|" + "a5:3! g5:1 e5:2 c#5 e5:1 f5 e5 d5 c#5:2 a4 | d5:4! f5+ a5+ -")],
            events=[(0, 0, "Add Camera Zoom"), (4, 0, "Add Camera Zoom")]),
    Section("who? hoo!", "Bb | F | Bb | F | Gm | Dm | A7 | A7", band=[CREEP, WEB, PUMP], fill=FILL,
            drums=dict(kick="x.......x.x.....", rim="....x.......x...", clock="x.o.x.o.x.o.x.o."), turns=[
        Turn(keeper="d5:2! f5 -:2 d5 bb5:6 -:2"), Turn(gf="-:4 a5! f5 -"),
        Turn(bf="d5:2! f5 -:2 d5 bb5:6 -:2 | -:2 a5!+ -:2 f5!+ c5:1 d5 c5 a4 f5:4"),
        Turn(keeper="d5:2! g5 -:2 d5 bb5:6 -:2"), Turn(gf="-:4 a5! d5 -"),
        Turn(bf="e5:2! g5 -:2 e5 a5:1 g5 e5 c#5 a4:4 | -:2 a5!+ -:2 a5!+ g5:1 e5 c#5 e5 a4:4+_"),
    ], events=[(1, 4, "Hey!", "GF", 0.5), (5, 4, "Hey!", "GF", 0.5)]),
    Section("he yawns", "F | C | Bb | A7sus4 A7", breath=8, loud=CALM, fill=FILL,
            band=[CHORD, SNORE, Layer("bass", bass="1-------5-------", level=-2)],
            drums=dict(clock="x.......o......."), turns=[
        Turn(gf="-:4 c5! f5:8 | -:4 c5! g5:8"), Turn(bf="-:4 d5! f5:8 | e5:4! c#5 a4 a5+"),
    ], events=[(0, 0, "Set GF Speed", 2), (3, 8, "Set GF Speed", 1)]),
    Section("nobody goes to bed", GO_TO_BED + "|" + GO_TO_BED, loud=LAST_REFRAIN, band=[BOUNCE, PUMP, MOTHS, CHORD, WEB],
            drums=SHUFFLE | dict(crash="x" + "." * 63, clap="....x.......x...", thunder="x" + "." * 255), fill=FILL, turns=[
        Turn(keeper=SH + "|" + CANDLES_BURNING_LOW), Turn(bf=NO),
        Turn(keeper=SH, bf="d5:4!+ -:12 | d5:4!+ -:12"),
        Turn(bf="a5:3! g5:1 e5:2 c#5 e5:1 f5 e5 d5 c#5:2 e5 | f5:4!+ d5 a4 -", keeper="e5:8 c#5 | a4:8 -"),
        Turn(bf=NO, keeper="-:4 a4:2 d5 f5:4 - | -:4 bb4:2 d5 g5:4 - | e5:8 a4 | f4:8 a4:4 -"),
    ], events=[(b, 0, "Add Camera Zoom") for b in (0, 4, 8, 12)] + [(15, 8, "Hey!", "", 0.8)]),
    Section("puff", "Dm | Dm", loud=REFRAIN, band=[CREEP, MOTHS], drums=TIPTOE,
            fill=dict(hush="x...............", thunder="....x..........."), turns=[
        Turn(keeper="-:4 d5:2! f5 d5:4 -"), Turn(bf="-:4 d5:4+_ -:8"),
    ]),
])
