"""The keeper's own song, at the top of the tower, with the great lamp turning. He has never lost it.

Two bars of his theme, two of an answer, faster each round; the refrain turns from minor to bright like the beam.
"""

from song import Layer, Section, Song, Turn

ONCE = "x" + "." * 127
STAIRS = "Em | Cmaj7 | Am7 | B7"
BEAM = "G | D | Em7 | Cmaj7 | G | D | Cmaj7 B7 | Em"

SHINE = "b4:2! d5 g5:4 f#5:2 g5 d5:4 | a4:2! d5 f#5:4 e5:2 f#5 d5:4"
SHINE_ON = "g4:2! b4 e5:4 d5:2 e5 b4:4 | c5:2! d5 e5 g5 e5:8"
OVER_HERE = """b4:2! d5 g5:4+ a5:2 g5 d5:4 | a4:2! d5 f#5:4+ a5:2 f#5 d5:4 |
               e5:1! g5 e5 c5 e5:2 g5 f#5:1 d#5 b4 d#5 f#5:2 a5 | g5:2! f#5 e5 b4 e5:8+^"""
BELOW_THE_BEAM = """g4:4 b4 d5 b4 | f#4 a4 d5 a4 | g4 c5 b4 d#5 | b4:2 a4 g4 f#4 g4:8"""

RUN = dict(kick="x.....x...x.....", snare="....x..o....x..o", hat="x.x.x.x.x.x.x.x.")
STORM = dict(kick="x..x..x...x..x..", snare="....x..o.o..x..o", ride="x.x.x.x.x.x.x.x.", tambourine="..x...x...x...x.")
ROLL = dict(kick="x...x...x...x...", snare="x.x.xx.xx.x.xxxx")
TOMS = dict(kick="x...x...x...x...", snare="....x...........", high_tom="......xx........", mid_tom="........xx.x....",
            low_tom="............x.xx")

ENGINE = Layer("deep_bass", bass="1.1.1.8.1.1.5.7.", level=-4, ducked=0.35)
LAMP = Layer("synth", broken="x.x.x.x.x.x.x.x.", level=-12, echo=0.3, side=0.3, shorten=0.5)
HORNS = Layer("brass", chords="x.....x.....x-..", level=-11, side=-0.25)
NIGHT = Layer("pad", chords="x---------------", level=-11, ducked=0.5)
FOG = Layer("foghorn", bass="1-----------....", level=-7, room=0.5)

CHOIR = Layer("owl", "b4:16 | a4 | b4 | c5 | b4 | a4 | c5:8 b4 | b4:16", level=-9, room=0.5)

SONG = Song("Beacon", tempo=150, speeds=(1.6, 2.2, 2.8), gaps=(0.39, 0.19, 0.0), tail=2.4, sections=[
    Section("fog", "Em | Cmaj7 | Am7 | B7", band=[LAMP, NIGHT, Layer("foghorn", "e2:12 -:4 | -:16 | e2:12 -:4 | -:16",
                                                                     level=-6, room=0.5)],
            drums=dict(kick="x.......x.......|x.......x.......|x...x...x...x...|x...x...x...x...",
                       hat="................|..x...x...x...x.|x.x.x.x.x.x.x.x.|x.x.x.x.x.x.x.x."), fill=ROLL),
    Section("up the stairs", STAIRS + "|" + STAIRS, band=[ENGINE, LAMP, NIGHT], drums=RUN | dict(crash=ONCE), fill=TOMS,
            turns=[
        Turn(dad="""e5:2! e5 - d5 e5 g5 e5 d5 | c5:4! e5:2 d5 c5 b4 c5:4 |
                    a4:2! c5 e5 c5 d5 c5 b4 a4 | b4:6! d#5:2 f#5:8"""),
        Turn(bf="""e5:2! e5 - d5 e5:1 f#5 g5 f#5 e5:2 d5 | c5:4! e5:2 d5 c5:1 d5 e5 d5 c5:4 |
                   a4:2! c5 e5 a5 g5:1 f#5 e5 d5 c5:2 a4 | b4:2! d#5 f#5 d#5 f#5:8+"""),
    ]),
    Section("two at a time", "Em | Em | Cmaj7 | Cmaj7 | Am7 | Am7 | B7 | B7", band=[ENGINE, HORNS, LAMP, NIGHT],
            drums=STORM | dict(crash=ONCE), fill=ROLL, turns=[
        Turn(dad="e5:1! d5 e5 g5 e5:2 b4 e5:1 d5 e5 g5 a5:2 g5 | e5:3! d5 b4:2 e5:4 -"),
        Turn(bf="c5:1! b4 c5 e5 c5:2 g4 c5:1 b4 c5 e5 g5:2 e5 | c5:3! d5 e5:2 g5:4+ -"),
        Turn(dad="a4:1! b4 c5 e5 c5:2 a4 c5:1 d5 e5 a5 e5:2 c5 | a4:3! c5 e5:2 a5:4 -"),
        Turn(bf="b4:1! c#5 d#5 f#5 d#5:2 b4 d#5:1 e5 f#5 a5 f#5:2 d#5 | f#5:2! a5 f#5 d#5 b4:8+"),
    ], events=[(4, 0, "Add Camera Zoom")]),
    Section("the lamp turns", BEAM, band=[ENGINE, HORNS, NIGHT, LAMP,
                                          Layer("accordion", chords="x-------x-------", level=-13, side=0.3)],
            drums=STORM | dict(crash="x" + "." * 63, clap="....x.......x...", rise=ONCE), fill=TOMS,
            turns=[Turn(dad=SHINE + "|" + SHINE_ON), Turn(bf=OVER_HERE)],
            events=[(b, 0, "Add Camera Zoom") for b in range(0, 8, 2)]),
    Section("dark", "Em | Cmaj7 | Am7 | B7sus4 B7", band=[FOG, NIGHT, Layer("keys", broken="x.......x.......", level=-8,
                                                                           octave=1, echo=0.4, room=0.5)],
            drums=dict(knock="x.......x..x....", hat="....x.......x..."), fill=ROLL, turns=[
        Turn(dad="e5:12! d5:4 | c5:6! d5:2 e5:8"), Turn(bf="a4:6! c5:2 e5:8 | e5:4!+ f#5:4+ a5:8+"),
    ]),
    Section("bar for bar", "Em | Em | D | D | Cmaj7 | Cmaj7 | B7 | E7",
            band=[ENGINE, LAMP, Layer("brass", chords="x.....x.........", level=-10)],
            drums=RUN | dict(clap="....x.......x...", crash=ONCE, rise=ONCE), fill=ROLL, turns=[
        Turn(dad="b4:2! e5 g5:1 f#5 e5:2 b4 e5 g5 -"), Turn(bf="b4:2! e5 g5:1 f#5 e5:2 g5:1 f#5 e5:2 b4+ -"),
        Turn(dad="a4:2! d5 f#5:1 e5 d5:2 a4 d5 f#5 -"), Turn(bf="a4:2! d5 f#5:1 e5 d5:2 f#5:1 e5 d5:2 a4+ -"),
        Turn(dad="g4:2! c5 e5:1 d5 c5:2 g4 c5 e5 -"), Turn(bf="g4:2! c5 e5:1 d5 c5:2 e5:1 d5 c5:2 g4+ -"),
        Turn(dad="f#4:1! a4 b4 d#5 f#5:2 d#5 b4:1 d#5 f#5 a5 f#5:4"),
        Turn(bf="g#5:1! e5 d5 b4 d5:2 e5 g#5:1 a5 b5 a5 g#5:4+"),
    ], events=[(b, 0, "Add Camera Zoom") for b in (0, 2, 4, 6)]),
    Section("full light", BEAM, raised=2, band=[ENGINE, HORNS, NIGHT, LAMP, CHOIR,
                                      Layer("accordion", "d5:8 b4 | a4 d5 | b4 g4 | c5 e5 | d5 b4 | a4 f#4 | g4 f#4 | g4 b4",
                                            level=-6, side=0.3)],
            drums=STORM | dict(crash="x" + "." * 31, clap="....x.......x...", rise=ONCE), fill=TOMS, turns=[
        Turn(dad=SHINE), Turn(bf="g4:2! b4 e5:4+ d5:2 e5 b4:4 | c5:1! d5 e5 g5 e5:2 c5 e5:1 f#5 g5 f#5 e5:4+"),
        Turn(bf=OVER_HERE, dad=BELOW_THE_BEAM),
    ], events=[(b, 0, "Add Camera Zoom") for b in range(8)]),
    Section("morning", "Cmaj7 D | Em", raised=2, band=[ENGINE, HORNS, Layer("ship_bell", "-:16 | e5:16", level=-8, room=0.4), NIGHT],
            drums=STORM, fill=dict(kick="x...............", snare="x...............", crash="x..............."), turns=[
        Turn(bf="g5:2! e5 g5 e5 a5:2 f#5 d5 f#5", dad="e5:4 c5 d5 a4"), Turn(bf="e5:12+^ -:4", dad="b4:12 -:4"),
    ], events=[(1, 0, "Hey!", "", 1.4), (1, 0, "Add Camera Zoom", 0.05, 0.06)]),
])
