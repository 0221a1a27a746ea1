"""Nobody fainted. The hero picks the petals off his own bouquet and does not like what comes out.

Hook: "She LOVES me ... she loves me NOT!" The same five notes twice: the first time they hang in the air, the second
time they drop an octave and stamp. He counts the petals on one note, and loses patience with it.
"""

from bands.handheld import BEAT, COMP, DRIVE, FILL, FLOOR, ONCE, PLAYERS, RIPPLE, RUN
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

PETALS = "Gm | Eb | F | D7"
COUNT = "Gm | Gm | Gm | Gm | Cm | Cm | D7 | D7"

SHE_LOVES_ME = "d5:2 > g5:4! f5:2 d5:6! -:2 d5 | g5:2! f5 eb5 d5 g4:6! d5:2"
SHE_LOVES_ME_NOT = "a5:4! g5:2 f5:6! -:2 f5 | a5:2! g5 f#5 eb5 d5:4! -"
HE_LOVES_HIMSELF = """d5:2 > g5:3!+ f5:1 d5:2 g5:3! f5:1 d5:2 c5 d5 | g5:1! f5 eb5 d5 eb5:2 d5 g4:4+ bb4:2 d5 |
                      a5:3!+ g5:1 f5:2 a5:3! g5:1 f5:2 eb5 f5 | a5:1! g5 f#5 eb5 d5:2 c5 d5:4+_ -"""
LOVES_HIM_NOT = """d5:2 > g5:3!+ f5:1 d5 bb4 d5 f5 g5:2 f5 d5 bb4 | g5:1! bb5 a5 g5 f5:2 eb5 g4:4+ bb4:2 d5 |
                   a5:3!+ g5:1 f5 c5 f5 g5 a5:2 g5 f5 c5 | f#5:1! a5 c6 a5 f#5 eb5 c5 eb5 d5:4+_ -"""
NOT_NOT_NOT = """g5:1! a5 g5 f5 d5:2 bb4 g5:1 f5 eb5 d5 g4:4! | bb5:1! a5 g5 f5 eb5:2 g5 bb5:1 g5 f5 eb5 g4:4!+ |
                 c6:1! bb5 a5 g5 f5 g5 a5 f5 c5:2 f5 c6:4!+ | a5:1! c6 a5 g5 f#5 eb5 d5 c5 f#5:2 a5 d5:4!+_"""
ONE_FALLS = "g5:3! d5 eb5:2 f5:3! c5 d5:2 | eb5:3! bb4 c5:2 d5:4! -"
FALL = Layer("reed", broken="x..x..x.x..x..x.", level=-8, room=0.0, echo=0.25, side=0.3)
THUD = Layer("chip_chord", "-:16 | -:8 g3:4 - | -:16 | -:8 d3:4 -", level=-6, room=0.0)

SONG = Song("Roses", tempo=158, opponent="hero-pixel-angry", player="bf-pixel", girlfriend="gf-pixel", place="school",
            voices=PLAYERS, speeds=(1.9, 2.4, 2.8), gaps=(0.36, 0.14, 0.0), sections=[
    Section("one petal", PETALS, loud=INTRO, band=[DRIVE,
            Layer("lead", "-:14 d5:2 | g5:4 f5:2 d5:6 -:2 d5 | a5:4 g5:2 f5:6 -:2 f5 | a5:2 g5 f#5 eb5 d5:4 -",
                                                              level=-2)],
            drums=dict(pixel_kick="x.......x.......", pixel_hat="..x...x...x...x."), fill=FILL,
            events=[(0, 0, "BG Freaks Expression")]),
    Section("he counts again", COUNT, breath=2, band=[DRIVE, COMP], drums=RUN | dict(pixel_crash=ONCE), fill=FILL, turns=[
        Turn(hero="d5:4! d5! d5! d5! | g5:3! f5:1 d5:2 c5 bb4:4 -"), Turn(bf="d5:4! d5! d5! d5! | g5:3! f5:1 d5:2 c5 bb4:4 -"),
        Turn(hero="eb5:2! eb5 eb5! eb5 eb5! eb5 eb5:4! | g5:3! f5:1 eb5:2 d5 c5:4 -"),
        Turn(bf="""f#5:2! f#5:1 a5" f#5:2! f#5:1 a5" f#5:2! f#5:1 a5" f#5:4! |
                   a5:1! g5 f#5 eb5 d5 c5 a4 c5 d5:2 f#5 d5:4+_"""),
    ]),
    Section("loves me, loves me not", PETALS + "|" + PETALS, loud=REFRAIN, band=[DRIVE, COMP, RIPPLE, THUD],
            drums=BEAT | dict(pixel_crash=ONCE),
            fill=FILL, turns=[Turn(hero=SHE_LOVES_ME + "|" + SHE_LOVES_ME_NOT), Turn(bf=HE_LOVES_HIMSELF)],
            events=[(b, 8, "Add Camera Zoom") for b in (1, 3, 5, 7)]),
    Section("petal by petal", "Eb Bb | Cm Gm | Eb Bb | Cm Gm | Gm F | Eb D7 | Gm F | Eb D7", band=[DRIVE, FALL],
            drums=FLOOR, fill=FILL, turns=[
        Turn(hero=ONE_FALLS), Turn(bf=ONE_FALLS), Turn(hero="bb5:3! g5 d5:2 a5:3! f5 c5:2 | g5:3! eb5 bb4:2 f#5:4! -"),
        Turn(bf="""bb5:2!+ g5:1 d5" g5:2 d5 a5:2!+ f5:1 c5" f5:2 c5 |
                   g5:2! eb5:1 bb4" eb5:2 bb4 f#5:1! a5 f#5 c5 d5:4+_"""),
    ], events=[(4, 0, "Add Camera Zoom")]),
    Section("one is left", "Gm | Eb | Cm | D7", breath=4, loud=CALM,
            band=[Layer("triangle", bass="1-------5-------", level=0), RIPPLE], fill=FILL,
            drums=dict(pixel_hat="x.......x......."), turns=[
        Turn(hero="d5:2 > g5:4! f5:2 d5:8 -:2 | -:16"),
        Turn(bf="d5:2 > g5:16!_ & -:4 eb5:2 d5 c5 -:6 | d5:2! f#5 a5 f#5 c5 d5 f#5 a5"),
    ]),
    Section("not, not, not", PETALS + "|" + PETALS + "|" + PETALS + "|" + PETALS, loud=LAST_REFRAIN,
            band=[DRIVE, COMP, RIPPLE, THUD],
            drums=RUN | dict(pixel_crash="x" + "." * 63), fill=FILL, turns=[
        Turn(hero=SHE_LOVES_ME + "|" + SHE_LOVES_ME_NOT), Turn(bf=LOVES_HIM_NOT),
        Turn(hero=SHE_LOVES_ME + "|" + SHE_LOVES_ME_NOT,
        bf="-:8 g5:1!+ f5 d5 f5 g5:4 | -:8 g4:4!+ - | -:8 a5:1!+ g5 f5 g5 a5:4 | -:8 d5:4!+ -"),
        Turn(bf=NOT_NOT_NOT, hero="bb4:8 d5 | g4 eb4 | c5 a4 | f#4:8 d4:4 -"),
    ], events=[(b, 8, "Add Camera Zoom") for b in range(1, 16, 2)]),
    Section("not", "Gm | Gm", loud=REFRAIN, band=[DRIVE, COMP], drums=BEAT,
            fill=dict(pixel_kick="x.......x.......", pixel_crash="........x......."), turns=[
        Turn(hero="d5:2 > g5:4! f5:2 d5:8 -:2"), Turn(bf="g5:2! f5 eb5 d5 g4:4!+ -"),
    ]),
])
