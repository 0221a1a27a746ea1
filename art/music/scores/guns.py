"""The army has one cork gun for every man, and a string on every cork.

Hook: "I NEV-er, NEV-er, NEV-er miss a ..." - POP. Three boasts across the beat, each a step higher over the same low
note; the tune stops one note before its end, and a cork says it instead. The fox sings the note that was missing, and
that decides the battle. Before that both have called each other names, to the five notes of every schoolyard. Then it
is done properly: ten paces, and turn. In the end the admiral is out of corks, and the whole kitchen waits for a pop
that does not come.
"""

from bands.tin import CHARGE, DRIVE, MARCH, ONCE, OOM, PAH, RODS, ROLL, SHINE, STABS
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

TRENCH = "Em | Em | Em | Em | Am | Am | B7 | B7"
AIM = "Em | B7 | C | B7"
AIM_WELL = "Em | B7 Em | C Am | B7 Em"

NEVER_MISS = """b4:2 > g5:3! e5 a5! e5 b5:4! | a5:2 g5 f#5:4! -:6 b4:2 | g5:3! e5 a5! e5 c6:4! | b5:2 a5 d#5:4! -:8"""
HERE_IT_IS = """b4:2 > g5:2!+ b5:1" e5:2 f#5:1" a5:2!+ b5:1" e5:2 f#5:1" b5:4! | a5:2 g5 f#5:4 e5:4!+ -:2 b4:2 |
                g5:2!+ b5:1" e5:2 f#5:1" a5:2!+ c6:1" e5:2 a5:1" c6:4! | b5:2! a5 f#5:1 a5 f#5 d#5 e5:4!+_ -"""
HERE_ARE_TWO = """b4:2 > g5:1! a5 g5 e5:2 f#5:1 a5! b5 a5 e5:2 f#5:1 b5:4!+ | a5:2! g5 f#5:1 a5 f#5 d#5 e5:4!+ -:2 b4:2 |
                  g5:1! a5 g5 e5:2 f#5:1 a5! b5 a5 e5:2 a5:1 c6:4!+ | b5:1! c6 b5 a5 f#5:2 d#5 e5:4!+_ -"""
HERE_THEY_ALL_ARE = """b4:2 > g5:1! a5 b5 g5 e5 f#5 a5:2! b5:1 c6 a5 e5 b5:2!+ g5 |
                       a5:1! b5 a5 g5 f#5 a5 f#5 d#5 e5:4!+ -:2 b4:2 |
                       g5:1! a5 b5 g5 e5 f#5 a5:2! b5:1 c6 a5 e5 c6:2!+ a5 | b5:1! c6 b5 a5 f#5 g5 a5 f#5 e5:8!+_^"""
POP = dict(cork="." * 28 + "x...")
ALL_GUNS = CHARGE | POP | dict(clap="....x.......x...")
HIGH = Layer("piccolo", "b5:16 | a5:8 b5 | c6:16 | b5", level=-12)
BUGLE = Layer("tin_horn", """-:16 | -:8 b4:1 b4 e5:2 g5:4 | -:16 | -:8 b4:1 b4 e5:2 g5:4 |
                              -:16 | -:8 c5:1 c5 e5:2 a5:4 | -:16 | -:16""",
              level=-6, side=-0.3)

SONG = Song("Guns", tempo=160, opponent="admiral", player="bf-tin", girlfriend="gf-tankmen", place="tank",
    speeds=(2.0, 2.6, 3.1),
            gaps=(0.36, 0.15, 0.0), sections=[
    Section("corks in", AIM, loud=INTRO, drums=MARCH | POP, fill=ROLL,
            band=[OOM, PAH, Layer("piccolo", NEVER_MISS, level=-2)]),
    Section("behind the milk jug", TRENCH, breath=4, band=[DRIVE, PAH, BUGLE], drums=CHARGE | dict(crash=ONCE), fill=ROLL,
            turns=[
        Turn(admiral="g5:2! g5 e5 a5 g5:4! e5 | b4:1! e5 g5 e5 b4:2 e5 -:8"),
        Turn(bf="g5:2! g5 e5 a5 g5:4! e5 | b4:1! e5 g5 e5 b4:2 e5 -:8"),
        Turn(admiral="c5:2! c5 a4 d5 c5:4! a4 | e5:1! a5 c6 a5 e5:2 a5 -:8"),
        Turn(bf='f#5:2! f#5:1 a5" d#5:2 a5 f#5:4! d#5:2 f#5 | b4:1! d#5 f#5 a5 b5:2 a5 f#5:4_ -'),
    ]),
    Section("I never miss a", AIM + "|" + AIM_WELL, loud=REFRAIN, band=[DRIVE, PAH, STABS, RODS, SHINE],
            drums=CHARGE | POP | dict(crash=ONCE, rise=ONCE),
            fill=ROLL, turns=[Turn(admiral=NEVER_MISS), Turn(bf=HERE_IT_IS)],
            events=[(b, 12, "Add Camera Zoom", 0.04, 0.05) for b in (1, 3, 5, 7)]),
    Section("ten paces", "Em | Em | Em | Em", band=[Layer("bass", bass="1-------", level=0)], breath=10, loud=CALM,
            drums=dict(tin_drum="x...o...x...o...", ratchet="x" + "." * 31), turns=[
        Turn(admiral="e5:4! - f5 - | f#5:4! - g5 -", bf="-:4 b4:4! - c5 | -:4 c#5:4! - d5"),
        Turn(bf="-:2 d#5! - e5 - f5 - f#5 | -:4 g5:2! -:10", admiral="g#5:2! - a5 - a#5 - b5 - | e5:4! -:12"),
    ], events=[(0, 0, "Dadbattle Spotlight", 1), (2, 0, "Dadbattle Spotlight", 3), (3, 12, "Dadbattle Spotlight", 0)]),
    Section("and turn", "Em | C | D | B7", loud=REFRAIN, band=[DRIVE, PAH, STABS], fill=ROLL,
            drums=CHARGE | dict(cork="x" + "." * 31, crash=ONCE), turns=[
        Turn(bf="-:2 b5:1!+ g5 e5 g5 b5 g5 e5:2 g5 b4:4"), Turn(admiral="-:2 c6:1! g5 e5 g5 c6 g5 e5:2 g5 c5:4"),
        Turn(bf="""-:2 a5:1!+ f#5 d5 f#5 a5 f#5 d5:2 f#5 a5:1 f#5 d5 f#5 |
                   b5:1!+ f#5 d#5 f#5 b5:2 a5 f#5:1 a5 f#5 d#5 b4:4+_"""),
    ], events=[(0, 0, "Add Camera Zoom", 0.06, 0.06), (2, 0, "Add Camera Zoom")]),
    Section("a truce for tea", "C | G | Am | Em | C | G | Am | B7", breath=8, loud=CALM,
            band=[SHINE, Layer("toy_piano", broken="x...x...x...x...", level=-4, octave=1),
                  Layer("bass", bass="1-------5-------", level=0)],
            drums=dict(tin_drum="o.......o......."), fill=ROLL, turns=[
        Turn(gf="e5:4! f#5:2 g5 e5:8 | d5:4! b4 g4 -"), Turn(bf="c5:4! d5:2 e5 c5:8_ | b4:4! g4 e5 -"),
        Turn(gf="g5:4! f#5:2 e5 g5:8 | b5:4! g5 d5 -"), Turn(bf="c5:4! d5:2 e5 a5:8_ & -:3 e5 c5:2 | f#5:2! a5 f#5 d#5 -:8"),
    ], events=[(0, 0, "Set GF Speed", 2), (7, 8, "Set GF Speed", 1)]),
    Section("fire at will", AIM + "|" + AIM_WELL + "| Em | B7 Em | C | B7", raised=1, loud=LAST_REFRAIN, breath=8,
            band=[DRIVE, PAH, STABS, RODS, SHINE, HIGH], drums=ALL_GUNS | dict(crash="x" + "." * 63), turns=[
        Turn(admiral=NEVER_MISS), Turn(bf=HERE_ARE_TWO),
        Turn(admiral=NEVER_MISS, bf="-:16 | -:8 b4:1!+ d#5 f#5 a5 e5:4!+ | -:16 | -:12 e5:2!+^ -"),
    ], events=[(b, 12, "Add Camera Zoom", 0.04, 0.05) for b in range(1, 12, 2)]),
    Section("out of corks", AIM_WELL, raised=1, loud=LAST_REFRAIN, band=[DRIVE, PAH, STABS, RODS, SHINE, HIGH], fill=ROLL,
            drums=ALL_GUNS | dict(crash=ONCE, crowd="." * 30 + "x."), turns=[
        Turn(bf=HERE_THEY_ALL_ARE, admiral="b4:12 g4:4 | a4:8 g4:4 - | g4:8 a4 | a4:8 b4:4 -"),
    ], events=[(b, 0, "Add Camera Zoom", 0.05, 0.06) for b in range(4)]),
    Section("pop", "Em B7 | Em", raised=1, loud=REFRAIN, band=[DRIVE, PAH], drums=CHARGE,
            fill=dict(big_drum="x...............", cork="........x......."), turns=[
        Turn(admiral="g5:3! e5 a5:2 d#5:4 -"), Turn(bf="e5:4!+^ -:12"),
    ]),
])
