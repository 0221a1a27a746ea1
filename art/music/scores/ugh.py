"""A tin admiral inspects the breakfast table and finds a fox on it.

Hook: "Left! Right! Left! ... UGH!" He marches by the arrows that he names and, on the fourth step, he sees who is
standing there. Like every march it has a sweet trio; like every march it comes back to the trio with all its drums.
"""

from bands.tin import MARCH, ONCE, OOM, PAH, PARADE, RODS, ROLL, SHINE, STABS
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

TABLE = "G | G | Am | D7 | G | E7 | Am | D7"
STEP = "G | G D7 | D7 | D7 G | C | G | Am D7 | G"
TRIO = "C | C | G7 | G7 | G7 | G7 | C | C"

LEFT_RIGHT_LEFT = """d5L:4! g5R d5L - | g4D:4!^ -:2 a4:1 b4 c5:2 d5 c5 a4 |
                     d5L:4! a5R d5L - | a4D:4!^ -:2 b4:1 c5 d5:2 e5 d5 b4"""
SALUTE = """e5L:2!+ e5L:1" d5 e5R:2 g5" e5L c5 e5:1 g5" e5 c5" | d5:2!+ d5:1" c5 d5:2 g5" d5 b4 d5:1 g5" d5 b4" |
            c5:1! e5 a5 e5 c5:2 e5 a4:1 c5 f#5 c5 a4:2 d5 | b4:1! d5 g5 d5 b5:2 g5 d5:4+_ -"""
DISMISSED = """e5L:1! f5 g5 e5 c5:2 e5 g5:1 a5 g5 e5 c5:2+ e5 | d5L:1! e5 d5 b4 g4:2 b4 d5:1 e5 g5 e5 d5:2+ b4 |
               c5:1! d5 e5 c5 a4 b4 c5 a4 d5 e5 f#5 d5 a5:2+ f#5 | g5:1! a5 b5 a5 g5 f#5 e5 f#5 g5:8!_ & -:4 d5:2 b4"""
ABOUT_TURN = """d5L:4!+ g5R+ d5L+ -:1 d5 g5 b5 | g4D:4!+ -:2 a4:1 b4 c5 e5 d5 c5 b4 c5 a4 b4 |
                d5L:4!+ a5R+ d5L+ -:1 d5 f#5 a5 | a4D:4!+ -:2 b4:1 c5 d5 f#5 e5 d5 c5 d5 b4 c5"""
HONEY = "e5:8! d#5:4 e5 | g5:8! e5 | d5:8! c#5:4 d5 | f5:8! d5"
AND_A_FOX_IN_IT = """f5:12!_ & -:4 d5:2 b4 d5 b4 -:4 | a5:2! f5 d5 f5 b4:1 d5 f5 g5 f5:4 |
                     e5:12!_ & -:4 c5:2 g4 c5 g4 -:4 | c5:2! e5 g5 e5 c5:4+_ -"""
FIFE = Layer("piccolo", "-:16 | -:8 d5:1 e5 f#5 g5 a5:2 - | -:16 | -:8 g5:1 a5 b5 c6 d6:2 -", level=-8, octave=1, side=0.3)

SONG = Song("Ugh", tempo=138, opponent="admiral", player="bf-tin", girlfriend="gf-tankmen", place="tank",
    speeds=(1.9, 2.5, 3.0),
            gaps=(0.36, 0.13, 0.0), sections=[
    Section("somebody turns the key", "G | G D7 | D7 | D7 G", loud=INTRO, drums=MARCH, fill=ROLL, band=[
        OOM, PAH, Layer("piccolo", LEFT_RIGHT_LEFT, level=-2)]),
    Section("inspection", TABLE, breath=4, band=[OOM, PAH, FIFE], drums=MARCH | dict(crash=ONCE), fill=ROLL, turns=[
        Turn(admiral="d5:2 > g5:3! f#5:1 g5:2 d5 b4:1 c5 d5 b4 g4:2 - | b4:1! c5 d5 e5 d5:4 -:6 d5:2"),
        Turn(bf="d5:2 > g5:3! f#5:1 g5:2 d5 b4:1 c5 d5 b4 g4:2 - | b4:1! c5 d5 e5 d5:4 -:8"),
        Turn(admiral="g5:3! f#5:1 g5:2 e5 d5:1 e5 f5 d5 b4:2 - | g#4:1! b4 d5 e5 d5:4 -:8"),
        Turn(bf="a4:1! c5 e5 a5 e5 c5 a4:2 c5 e5 c5:4 | d5:1! f#5 a5 f#5 d5:2 f#5 a5:1 g5 f#5 e5 d5:4_"),
    ]),
    Section("left, right, left", STEP, loud=REFRAIN, band=[OOM, PAH, STABS, RODS, SHINE],
            drums=PARADE | dict(crash=ONCE, rise=ONCE), fill=ROLL,
            turns=[Turn(admiral=LEFT_RIGHT_LEFT), Turn(bf=SALUTE)],
            events=[(1, 0, "Add Camera Zoom", 0.05, 0.05), (3, 0, "Add Camera Zoom", 0.05, 0.05)]),
    Section("a spoonful of honey", TRIO, loud=CALM, breath=4, fill=ROLL,
            drums=dict(big_drum="x.......o.......", tambourine="....x.......x..."),
            band=[OOM, SHINE, Layer("toy_piano", broken="x...x...x...x...", level=-7, octave=1, side=-0.3)], turns=[
        Turn(gf=HONEY),
        Turn(bf="f5:4!+ e5:2 d5 b4:4 d5 | g5:4! f5:2 e5 d5:4 b4 | c5:2! e5 g5 e5 c5:4 g4 | e5:10+_ -:6"),
    ], events=[(0, 0, "Set GF Speed", 2), (7, 8, "Set GF Speed", 1)]),
    Section("boots against paws", "Em | B7 | Em | D7", loud=REFRAIN, band=[OOM, PAH, STABS], drums=PARADE, fill=ROLL, turns=[
        Turn(bf="-:8 b5:1! g5 e5 g5 b5:2 g5 | -:8 a5:1! f#5 d#5 f#5 a5:2 f#5", admiral="e4:4! g4 -:8 | d#4:4! f#4 -:8"),
        Turn(bf="-:8 b5:1! g5 e5 g5 b5 g5 e5:2 | d5:1! f#5 a5 f#5 d5:2 f#5 c6:2 a5 f#5:4+_", admiral="e4:4! g4 -:8 | -:16"),
    ], events=[(b, 0, "Screen Shake", "0.15, 0.008", "") for b in (0, 1, 2)]),
    Section("his spring runs down", "C | G | Am | D7", breath=8, loud=CALM,
            band=[SHINE, Layer("toy_piano", broken="x...x...x...x...", level=-4, octave=1)],
            drums=dict(ratchet="x.......x......."), fill=ROLL, turns=[
        Turn(admiral="d5L:4! g5R d5L - | g4D:8! -"), Turn(gf="c5:4! e5 c5 -", bf="-:16"),
        Turn(bf="d5:2! f#5 a5 f#5 d5:4_ -"),
    ], events=[(0, 0, "Dadbattle Spotlight", 1), (2, 0, "Dadbattle Spotlight", 0)]),
    Section("the whole box marches", STEP + "|" + TRIO + "|" + STEP, raised=1, loud=LAST_REFRAIN,
            band=[OOM, PAH, STABS, RODS, SHINE, FIFE], fill=ROLL,
            drums=PARADE | dict(crash="x" + "." * 63, crowd="." * 16 + "x" + "." * 15), turns=[
        Turn(admiral=LEFT_RIGHT_LEFT), Turn(bf=SALUTE),
        Turn(admiral=HONEY, bf="-:16 | -:8 g5:1!+ e5 c5 e5 g5:4 | -:16 | -:8 f5:1!+ d5 b4 d5 f5:4"),
        Turn(bf=AND_A_FOX_IN_IT, admiral="f5:8 d5:4 b4 | g5:8 f5 | e5 c5 | c5:12 -:4"),
        Turn(bf=ABOUT_TURN, admiral="b4:4 d5 b4 - | g4:4 -:12 | c5:4 f#5 c5 - | a4:4 -:12"),
        Turn(bf=DISMISSED, admiral="g4:8 e4 | b4 g4 | e5 c5 | b4:12 -:4"),
    ], events=[(b, 0, "Add Camera Zoom", 0.05, 0.05) for b in (1, 3, 8, 12, 17, 19)]),
    Section("ugh", "G | G", raised=1, loud=REFRAIN, band=[OOM, PAH], drums=MARCH,
            fill=dict(big_drum="x...............", cork="........x......."), turns=[
        Turn(admiral="d5L:4! g5R d5L -"), Turn(bf="g4D:4!+^ -:12"),
    ]),
])
