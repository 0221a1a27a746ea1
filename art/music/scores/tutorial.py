"""The first lesson. The owl sings each arrow by itself, then pairs, then all four as a ladder, then a real tune.

Low notes point down and high ones up, here and in every song.
"""

from song import Layer, Section, Song, Turn

ONCE = "x" + "." * 127
LESSON = "F | Dm7 | F | Dm7 | Bbmaj7 | C7 | Bbmaj7 | C7"

SWAY = dict(kick="x.......x.......", rim="....x.......x...", shaker="x.o.x.o.x.o.x.o.")
GROOVE = dict(kick="x.....x.x.......", snare="....x.......x...", hat="x.o.x.o.x.o.x.oo", shaker="o.x.o.x.o.x.o.x.")
SOFT_BAND = [Layer("keys", chords="x-----o-----x---", level=-7, side=0.2),
             Layer("bass", bass="1-----5-1---5---", level=-4)]
FULL_BAND = [Layer("bass", bass="1--1--5.1--.5.<.", level=-3),
             Layer("guitar", chords="..x...x...x..x..", level=-7, side=-0.4),
             Layer("keys", chords="x--x--x---x-----", level=-9, side=0.3),
             Layer("pad", chords="x---------------", level=-13, ducked=0.5)]

SONG = Song("Tutorial", tempo=100, swing=0.56, opponent="gf", speeds=(1.2, 1.5, 1.9), sections=[
    Section("radios warm up", "F | C7",
            band=SOFT_BAND + [Layer("whistle", "a4:3 c5 f5:2 e5 c5 d5:4 | c5:3 bb4 g4:2 c5:8", level=-3, echo=0.2)],
            drums=SWAY),
    Section("one by one", LESSON, band=SOFT_BAND, drums=SWAY, turns=[
        Turn(gf="a4L:4 a4L a4L - | f4D f4D f4D -"), Turn(bf="a4L:4 a4L a4L - | f4D f4D f4D -"),
        Turn(gf="d5U:4 d5U d5U - | c5R c5R c5R -"), Turn(bf="d5U:4 d5U d5U - | c5R c5R c5R -"),
    ]),
    Section("pairs and the ladder", LESSON, band=SOFT_BAND + [
        Layer("marimba", broken="x.x.x.x.x.x.x.x.", level=-9, octave=1, side=-0.3, echo=0.2)],
            drums=SWAY | dict(hat="..x...x...x...x."), fill=SWAY | dict(snare="........x.x.xxxx"), turns=[
        Turn(gf="a4L:4 f4D a4L f4D | d5U c5R d5U c5R"), Turn(bf="a4L:4 f4D a4L f4D | d5U c5R d5U c5R"),
        Turn(gf="f4D:4 a4L c5R d5U | e5U c5R bb4L g4D"), Turn(bf="f4D:4 a4L c5R d5U | e5U c5R bb4L g4D"),
    ], events=[(7, 8, "Hey!", "BF", 0.6)]),
    Section("a real tune", "F | Dm7 | Gm7 | C7 | F | Dm7 | Gm7 C7 | F", band=FULL_BAND,
            drums=GROOVE | dict(crash=ONCE, rise=ONCE), fill=GROOVE | dict(high_tom="........x.x.....", low_tom="............x.x."),
            turns=[
        Turn(gf="a4:3 a4 c5:2 a4:4 f4 | d5:3 d5 c5:2 a4:8"),
        Turn(bf="bb4:3 bb4 d5:2 bb4:4 g4 | e5:3 e5 d5:2 c5:8"),
        Turn(gf="c5:2 a4 c5 a4 f5:4 c5 | d5:2 c5 a4 f4 a4:8"),
        Turn(bf='bb4:2 a4" g4 bb4" e5:4 c5 | a4:2 c5" a4 c5" f5:8+'),
    ], events=[(0, 0, "Add Camera Zoom"), (7, 8, "Hey!", "BF", 0.8)]),
    Section("together", "Bbmaj7 | C | Am7 | Dm7 | Bbmaj7 | C7 | F | F",
            band=FULL_BAND + [Layer("accordion", "f4:8 bb4 | g4 c5 | e4 a4 | f4 a4 | f4 bb4 | g4 bb4 | a4 c5 | a4:4 -:12",
                                    level=-6, side=0.25)],
            drums=GROOVE | dict(crash=ONCE, tambourine="..x...x...x...x."),
            fill=dict(kick="x...............", crash="x...............", snare="x..............."), turns=[
        Turn(bf="d5:4 d5:2 c5 d5:4 f5 | e5:4 e5:2 d5 c5:8+", gf="bb4:4 bb4:2 a4 bb4:4 d5 | c5:4 c5:2 b4 g4:8"),
        Turn(bf="c5:4 c5:2 a4 c5:4 e5 | d5:4 c5:2 a4 d5:8+", gf="a4:4 a4:2 e4 a4:4 c5 | a4:4 a4:2 f4 a4:8"),
        Turn(bf="d5:4 d5:2 c5 d5:4 f5 | g5:4 e5:2 d5 c5:8+", gf="bb4:4 bb4:2 a4 bb4:4 d5 | e5:4 d5:2 c5 g4:8"),
        Turn(bf="a4:2 c5 f5:4 c5:2 a4 c5:4 | f5:4+^ -:12", gf="f4:2 a4 c5:4 a4:2 f4 a4:4 | c5:4 -:12"),
    ], events=[(0, 0, "Add Camera Zoom"), (4, 0, "Add Camera Zoom"), (7, 0, "Hey!", "", 1.2)]),
])
