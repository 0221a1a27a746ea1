"""The keeper's own song, at the top of the tower, with the great lamp turning. He has never lost it.

Hook: "O-ver HERE!" Two steps of a run-up, a long flash, and the light falls away down the chord; every flash a step
higher, until it rolls over in threes. On the stairs keeper and fox overtake each other, a step with every bar. In the
last refrain the whole tower stands a third higher.
"""

from bands.harbour import ENGINE, ONCE, ROLL, STORM, TOMS
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

STAIRS = "Bm | Bm | Bm | Bm | Gmaj7 | Gmaj7 | Em7 | F#7"
BEAM = "D | A | Bm7 | Gmaj7 | D | A | Bm7 | G A"

OVER_HERE = """a4:2 b4 > d5:6! a4:2 f#4:4 a4:2 b4 | e5:6! c#5:2 a4:4 b4:2 c#5 |
               f#5:6! d5:2 b4:4 d5:2 c#5 | b4:3! d5 c#5 b4 a4:4"""
COME_HOME = "a4:2 b4 > d5:6!+ a4:2 f#4:4 a4:2 b4 | e5:6!+ c#5:2 a4:4 b4:2 c#5 | f#5:6!+ d5:2 b4:4 e5:2 f#5 | g5:3! f#5 e5 d5"
FLASHES = """a4:2 b4 > d5:4!+ f#5:1 e5 d5 b4 a4:4 a4:2 b4 | e5:4! a5:1 g5 e5 c#5 a4:4 b4:2 c#5 |
             f#5:4! g5:1 f#5 d5 b4 d5:4 e5:2 f#5 | g5:3!+ f#5 e5 d5 -:4"""
UP_THERE = """a4:2 b4 > d5:6!+ f#5:2 a5:4 a4:2 b4 | e5:6!+ a5:2 e5:4 b4:2 c#5 |
              f#5:2! d5 f#5 a5 f#5:4 e5:2 f#5 | g5:3!+ f#5 g5 a5+ -:4"""
BELOW = "f#4:8 d4 | a4 e4 | d5:8 f#4 | g4:3 b4 a4 f#4 e4:4"

RUN = dict(kick="x.....x...x.....", snare="....x..o....x..o", hat="x.x.x.x.x.x.x.x.")
LAMP = Layer("synth", broken="x.x.x.x.x.x.x.x.", level=-12, echo=0.3, side=0.3, shorten=0.5)
HORNS = Layer("brass", chords="x.....x.....x-..", level=-9, side=-0.25)
NIGHT = Layer("pad", chords="x---------------", level=-11, ducked=0.5)
LOW = Layer("bass", bass="1-..1-..1-..5-..", level=-2)
CHOIR = Layer("owl", "f#5:16 | e5 | d5 | d5", level=-9, room=0.5)

SONG = Song("Beacon", tempo=150, speeds=(1.6, 2.2, 2.8), gaps=(0.39, 0.19, 0.0), tail=2.4, sections=[
    Section("fog", "Bm | Gmaj7 | D | A", loud=INTRO, fill=ROLL,
            band=[NIGHT, LAMP, Layer("foghorn", "b1:12 -:4 | -:16 | b1:12 -:4 | -:16", level=-4, room=0.5),
                  Layer("brass", "-:16 | -:12 a4:2 b4 | d5:6 a4:2 f#4:4 a4:2 b4 | e5:12 -:4", level=-4, room=0.4)],
            drums=dict(kick="x.......x.......|x.......x.......|x...x...x...x...|x...x...x...x...",
                       hat="................|..x...x...x...x.|x.x.x.x.x.x.x.x.|x.x.x.x.x.x.x.x.")),
    Section("up the stairs", STAIRS, breath=4, band=[ENGINE, LAMP, NIGHT], drums=RUN | dict(crash=ONCE), fill=TOMS, turns=[
        Turn(dad="b4:3! d5 -:2 c#5:3! e5 -:2 | d5:2! f#5 e5 d5 b4:4 -"),
        Turn(bf="b4:3! d5 -:2 c#5:3! e5 -:2 | d5:2! f#5 e5 d5 b4:4 -"),
        Turn(dad="b4:3! d5 -:2 d5:3! g5 -:2 | f#5:2! g5 f#5 d5 b4:4 -"),
        Turn(bf="e5:3! g5 -:2 g5:3! b5 -:2 | a#5:1! f#5 e5 c#5 a#4:2 c#5 f#5:4 -"),
    ]),
    Section("the lamp turns", BEAM, loud=REFRAIN, band=[ENGINE, HORNS, NIGHT, LAMP],
            drums=STORM | dict(crash="x" + "." * 63, clap="....x.......x...", rise=ONCE), fill=TOMS,
            turns=[Turn(dad=OVER_HERE), Turn(bf=COME_HOME + " e5:4+_")],
            events=[(b, 0, "Add Camera Zoom") for b in range(0, 8, 2)]),
    Section("who is up first", "Bm | A/C# | D | Em | D/F# | G | F#7 | F#7", band=[ENGINE, LAMP, HORNS], fill=ROLL,
            drums=RUN | dict(clap="....x.......x...", crash=ONCE), turns=[
        Turn(dad="b4:2! b4 - d5 c#5 d5 b4:4"), Turn(bf='c#5:2! c#5:1 e5" -:2 e5 d5:1 c#5" e5:2 c#5:4'),
        Turn(dad="d5:2! d5 - f#5 e5 f#5 d5:4"), Turn(bf='e5:2! e5:1 g5" -:2 g5 f#5:1 e5" g5:2 e5:4'),
        Turn(dad="f#5:2! f#5 - a5 g5 a5 f#5:4"), Turn(bf='g5:2! g5:1 b5" -:2 b5 a5:1 g5" b5:2 g5:4'),
        Turn(dad="a#5:2! f#5 c#5 e5 -:8"), Turn(bf='a#5:1! f#5" c#5 e5" f#5:2 c#5 a#5:1 c#6" a#5 f#5" c#5:4_'),
    ], events=[(b, 0, "Add Camera Zoom") for b in range(0, 8, 2)]),
    Section("dark", "Bm | Bm | Gmaj7 | Gmaj7 | Em7 | Em7 | F#7sus4 | A7", breath=4, loud=CALM, fill=ROLL,
            band=[NIGHT, LOW, Layer("foghorn", """b1:12 -:4 | -:16 | g2:12 -:4 | -:16 |
                                                   e2:12 -:4 | -:16 | f#2:12 -:4 | a2:12 -:4""",
                                    level=-7, room=0.5),
                  Layer("keys", broken="x.......x.......", level=-7, octave=1, echo=0.4, room=0.5)],
            drums=dict(knock="x.......x..x....", hat="....x.......x..."), turns=[
        Turn(dad="a4:4 b4 > d5:14! -:2 | -:16"), Turn(bf="a4:4 b4 > d5:14! -:2 | b4:4! c#5 d5:8"),
        Turn(dad="b4:4 d5 > e5:14! -:2 | -:16"), Turn(bf="b4:4 d5 > e5:8! f#5:4 e5 | g5:4!+ f#5+ e5:8+"),
    ], events=[(0, 0, "Dadbattle Spotlight", 1), (2, 0, "Dadbattle Spotlight", 3), (4, 0, "Dadbattle Spotlight", 2),
               (6, 0, "Dadbattle Spotlight", 3), (7, 12, "Dadbattle Spotlight", 0)]),
    Section("full light", BEAM + "|" + BEAM, raised=3, loud=LAST_REFRAIN,
            band=[ENGINE, HORNS, NIGHT, LAMP, CHOIR],
            drums=STORM | dict(crash="x" + "." * 31, clap="....x.......x...", rise=ONCE, crowd="........x......."),
            fill=TOMS, turns=[
        Turn(dad=OVER_HERE), Turn(bf=COME_HOME + " -:4"), Turn(bf=FLASHES, dad=BELOW),
        Turn(bf=UP_THERE, dad=BELOW),
    ], events=[(b, 0, "Add Camera Zoom") for b in range(16)]),
    Section("morning", "D | D", raised=3, loud=REFRAIN,
            band=[ENGINE, HORNS, NIGHT, Layer("ship_bell", "d5:16", level=-8, room=0.4)],
            drums=STORM, fill=dict(kick="x...............", snare="x...............", crash="x..............."), turns=[
        Turn(dad="a4:2 b4 > d5:12! -:4"), Turn(bf="a4:2 b4 > d5:12+^ -:4"),
    ], events=[(1, 0, "Hey!", "", 1.4), (1, 0, "Add Camera Zoom", 0.05, 0.06)]),
])
