"""The key is turned once too often, and everything on the table runs.

Hook: "Wind - it - up - and - up - and - UP!" Two long notes, four short, eight very short, and like a ratchet it goes
two steps up and one back: a spring that is wound until it lets go. Then the galop, with a squirrel at the cork gun,
and all the stairs of the cupboard in one breath. In the end it is wound once more, over two whole octaves.
"""

from bands.tin import CHARGE, DRIVE, GALLOP, ONCE, PAH, RODS, ROLL, SHINE, STABS
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

SPRING = "Dm | Dm | Bb | Bb | Gm | Gm | A7 | A7"
GALOP = "Dm | A7 Dm | F | C F | Gm | Dm | A7 | Dm"
STAIRS = "Dm | Gm | C | F | Bb | Em7b5 | A7 | A7"

WIND_IT_UP = """d5:4! f5 e5:2! g5 f5 a5 | g5:1! bb5 a5 g5 a5 f5 e5 c#5 d5:6! -:2 |
                f5:4! a5 g5:2! bb5 a5 c6 | bb5:1! a5 g5 bb5 a5 g5 f5 e5 f5:6! -:2"""
LET_GO = """bb5:2!+ bb5:1 a5 g5:2 bb5 a5:1 g5 f5 g5 d5:4 | a5:2!+ a5:1 g5 f5:2 a5 g5:1 f5 e5 f5 d5:4 |
            g5:1! e5 c#5 e5 g5 bb5 a5 g5 e5:2 c#5 a4 c#5 | d5:2!+ f5 a5 f5 d5:4+_ -"""
AND_UP = """d5:2!+ a5 f5+ a5 e5:1! g5 f5 a5 g5 bb5 a5:2 | g5:1! bb5 a5 g5 a5 f5 e5 c#5 d5:2 a4 d5:4_ |
            f5:2!+ c6 a5+ c6 g5:1! bb5 a5 c6 bb5 a5 g5:2 | bb5:1! a5 g5 bb5 a5 g5 f5 e5 f5:2 c5 f5:4_"""
IT_SNAPS = """g4:1! bb4 a4 c5 bb4 d5 c5 e5 d5 f5 e5:2 g5:1 f5 a5 g5 | a5:2! f5 d5+ f5 a5 f5 d5+ f5 |
              g4:1! bb4 a4 c#5 bb4 d5 c#5 e5 d5 f5 e5:2 g5:1 f5 a5 g5 | a5:2! c#5 d5:12!_ & -:3 a5:1 -:2 a5:1 -:3 a5:1 -"""
CREAK = 'd5:1! a5" f5 a5" e5 a5" g5 a5" f5:2 e5 d5:4!'
CRACK = 'e5:1!+ a5" g5 a5" e5 a5" c#5 a5" g5:2 e5 c#5:1 e5" g5 a5"'
DOWN_THE_STAIRS = """d5:1! a5 f5 a5 e5 a5 g5 a5 f5:2 d5" a5 f5" | g5:1! a5 bb5 a5 g5 f5 e5 d5 g5:2 bb5" d5 g5" |
                     c5:1! g5 e5 g5 d5 g5 f5 g5 e5:2 c5" g5 e5" | f5:1! g5 a5 g5 f5 e5 d5 c5 f5:2 a5" c5 f5" |
                     bb4:1! f5 d5 f5 c5 f5 e5 f5 d5:2 bb4" f5 d5" | e5:1! f5 g5 f5 e5 d5 c5 bb4 e5:2 g5" bb4 e5" |
                     a4:1!+ c#5 e5 g5 a5 g5 e5 c#5 a4:2 e5 g5 a5 | a5:1! g5 e5 c#5 a4:2 c#5 e5:4+_ -"""
SHOTS = "....x.......x..."
WHISTLES = Layer("piccolo", "-:16 | -:8 d6:1 c#6 d6 e6 f6:4 | -:16 | -:8 f6:1 e6 f6 g6 a6:4 | -:16 | -:16 | -:16 | -:16",
    level=-9, side=0.3)

SONG = Song("Stress", tempo=172, opponent="admiral", player="bf-holding-gf", girlfriend="pico-speaker", place="tank",
            speeds=(2.1, 2.7, 3.2), gaps=(0.34, 0.14, 0.0), sections=[
    Section("one turn too many", "Dm | A7 Dm | F | C F", loud=INTRO,
            drums=dict(big_drum="x.......x.......", ratchet="x......."), fill=ROLL,
            band=[GALLOP, PAH, Layer("toy_piano", WIND_IT_UP, level=0)]),
    Section("over the butter", SPRING, breath=4, band=[DRIVE, PAH, WHISTLES], drums=CHARGE | dict(crash=ONCE), fill=ROLL,
            shots="....x...........", turns=[
        Turn(admiral="a4:2 > d5:2! f5 d5:1 e5 f5:2 - a5 f5 d5 | e5:1! f5 e5 d5 c#5:2 a4 -:8"),
        Turn(bf="a4:2 > d5:2! f5 d5:1 e5 f5:2 - a5 f5 d5 | e5:1! f5 e5 d5 c#5:2 a4 -:8"),
        Turn(admiral="d5:2 > g5:2! bb5 g5:1 a5 bb5:2 - a5 g5 d5 | f5:1! g5 f5 d5 bb4:2 g4 -:8"),
        Turn(bf="e5:2 > a5:2! g5 a5:1 g5 e5:2 - g5 e5 c#5 | e5:1! g5 e5 c#5 a4:2 c#5 e5:4_ -"),
    ]),
    Section("wind it up", GALOP, loud=REFRAIN, band=[DRIVE, PAH, STABS, RODS, SHINE],
            drums=CHARGE | dict(crash=ONCE, rise=ONCE), fill=ROLL, shots=SHOTS,
            turns=[Turn(admiral=WIND_IT_UP), Turn(bf=LET_GO)],
            events=[(b, 0, "Add Camera Zoom", 0.04, 0.04) for b in range(0, 8, 2)]),
    *[Section(f"half a turn more, number {number + 1}", f"Dm | {over}", raised=number, band=[DRIVE, RODS],
              shots="x.......x.......", drums=CHARGE | dict(ratchet="x" + "." * 31),
              turns=[Turn(admiral=CREAK), Turn(bf=answer)],
              events=[(1, 0, "Add Camera Zoom", 0.02 + 0.01 * number, 0.03)])
      for number, (over, answer) in enumerate((("Dm", CREAK), ("A7", CRACK)) * 2)],
    Section("under the tea cosy", "Bb | C | Dm | A7", breath=8, loud=CALM,
            band=[SHINE, Layer("toy_piano", broken="x...x...x...x...", level=-10, octave=1)],
            drums=dict(ratchet="x......."), fill=ROLL, turns=[
        Turn(admiral="d5:4! a5 d5 - | e5:4! c6 e5 -"), Turn(bf="f5:4! d6 f5:8_ & -:2 a4 d5 a4 | e5:2! g5 a5 c#5 -:8"),
    ], events=[(0, 0, "Set GF Speed", 2), (3, 8, "Set GF Speed", 1)]),
    Section("everything runs", GALOP, raised=1, loud=REFRAIN, band=[DRIVE, PAH, STABS, RODS, SHINE], fill=ROLL,
            drums=CHARGE | dict(crash=ONCE, cork="....x.......x..."), shots=SHOTS,
            turns=[Turn(admiral=WIND_IT_UP), Turn(bf=LET_GO)],
            events=[(b, 0, "Add Camera Zoom", 0.04, 0.04) for b in range(0, 8, 2)]),
    Section("down all the stairs of the cupboard", STAIRS, raised=1, loud=REFRAIN, band=[DRIVE, PAH, SHINE], fill=ROLL,
            drums=CHARGE | dict(crash=ONCE), shots="x...............", turns=[Turn(bf=DOWN_THE_STAIRS)],
            events=[(b, 0, "Screen Shake", "0.1, 0.006", "") for b in range(0, 8, 2)]),
    Section("and up again", GALOP + "|" + GALOP, raised=2, loud=LAST_REFRAIN,
            band=[DRIVE, PAH, STABS, RODS, SHINE, WHISTLES], fill=ROLL,
            drums=CHARGE | dict(crash="x" + "." * 31, clap="....x.......x...", cork="..............x."),
            shots="....x.......x.x.", turns=[
        Turn(bf=AND_UP, admiral="f5:8 a4 | e5 d5 | d5 f5 | c5 a4"),
        Turn(bf=LET_GO, admiral="bb4:8 g4 | a4 f4 | c#5 e5 | f5:12 -:4"),
        Turn(admiral=WIND_IT_UP, bf="-:8 d5:2!+ e5 f5 g5 | -:8 d5:6+_ -:2 | -:8 d5:2!+ f5 g5 a5 | -:8 c5:6+_ -:2"),
        Turn(bf=IT_SNAPS),
    ], events=[(b, 0, "Add Camera Zoom", 0.04, 0.04) for b in range(0, 16, 2)]),
    Section("the key falls out", "Dm | Dm", raised=2, loud=REFRAIN, band=[GALLOP],
            drums=dict(ratchet="x.......", big_drum="x.......x......."), turns=[
        Turn(admiral="d5:4! a5 d5 -"), Turn(bf="d5:4!+ -:12"),
    ]),
])
