"""The song of the example mod: a crab's shanty, one step to the left, one to the right."""

from song import Layer, Section, Song, Turn

ONCE = "x" + "." * 127
JIG = dict(kick="x.......x.....x.", rim="....x..o....x..o", shaker="x.oox.oox.oox.oo")
STOMP = dict(kick="x...x...x...x...", clap="....x.......x...", tambourine="x.oox.oox.oox.oo", knock="x.....x.....x...")
FILL = STOMP | dict(snare="........x.x.xxxx")

BASS = Layer("bass", bass="1---5---8---5-<-", level=-3)
SQUEEZE = Layer("accordion", chords="..x...x...x...x.", level=-10, side=0.3, shorten=0.6)
STRUM = Layer("guitar", chords="x..ox..ox..ox..o", level=-9, side=-0.35)

SONG = Song("Sidestep", tempo=116, swing=0.62, opponent="clack", speeds=(1.4, 1.8, 2.2), mod="crab-shanty",
            place="high-tide", own_type="Pearl", quality=(1, -1), sections=[
    Section("here he comes", "F C | G7 C", band=[BASS, STRUM,
            Layer("accordion", "a4:4 c5 g4:2 c5 e5:4 | d5:2 b4 d5 f5 e5:4 c5")],
            drums=JIG),
    Section("one claw", "C | F | G7 | C | C | F | D7 G7 | C", band=[BASS, SQUEEZE, STRUM], drums=JIG | dict(crash=ONCE),
            fill=FILL, turns=[
        Turn(clack="c5:2! e5 g5 e5 c5:4 g4 | a4:2! c5 f5 c5 a4:8"),
        Turn(bf="b4:2! d5 f5 d5 b4:4 g4 | e5:2! d5 c5 e5 g5:8+*"),
        Turn(clack="g5:3! g5:1 e5:2 c5 e5:4 g4 | f5:3! f5:1 c5:2 a4 c5:8"),
        Turn(bf="f#5:2! d5 a4 d5 f5 d5 b4 g4 | c5:2! g4 c5 e5 c5:8+*"),
    ]),
    Section("side and side", "F | C | G7 | C | F | C | G7 | C", band=[BASS, SQUEEZE, STRUM],
            drums=STOMP | dict(crash="x" + "." * 63, rise=ONCE), fill=FILL, turns=[
        Turn(clack="a4:4! f4 a4:2 c5 f5:4 | g4:4! e4 g4:2 c5 e5:4 | b4:2! b4 d5 b4 g4:4 d5 | e5:2! c5 d5 b4 c5:8"),
        Turn(bf="""a4:4!+ f4 a4:1 c5 a4 c5 f5:4 | g4:4!+ e4 g4:1 c5 g4 c5 e5:4 |
                   b4:2! b4 d5:1 e5 d5 b4 g4:4 d5 | e5:2! c5 d5 b4 c5:8+*"""),
    ], events=[(b, 0, "Add Camera Zoom") for b in (0, 4)] + [(0, 0, "Tide", 60, 4)]),
    Section("snap", "Am | E7 | Am | E7", band=[BASS, STRUM, Layer("marimba", broken="x..x..x..x..x.x.", level=-9, octave=1)],
            drums=JIG, fill=FILL, turns=[
        Turn(clack="a4:2! c5 e5:1 d5 c5 b4 a4:4 -"), Turn(bf="g#4:2! b4 e5:1 d5 e5 d5 b4:4 -"),
        Turn(clack="a4:2! c5 e5:1 d5 c5 b4 a4:4 -"), Turn(bf="g#4:2! b4 e5:1 d5 e5 g#5 e5:4+ -"),
    ], events=[(0, 0, "Tide", 0, 3)]),
    Section("both claws", "F | C | G7 | C", band=[BASS, SQUEEZE, STRUM], drums=STOMP | dict(crash=ONCE, rise=ONCE),
            fill=dict(kick="x...x...x.......", clap="x...x...x.......", crash="........x......."), turns=[
        Turn(bf="""a4:4!+ f4 a4:1 c5 a4 c5 f5:4 | g4:4!+ e4 g4:1 c5 g4 c5 e5:4 |
                   b4:2! b4 d5:1 e5 d5 b4 g4:4 d5 | e5:4!+ g5+ c5:8+^""",
             clack="c5:4 a4 c5 a4 | e4 c5 e4 c5 | d5 b4 d5 b4 | c5 e5 g4:8"),
    ], events=[(0, 0, "Add Camera Zoom"), (0, 0, "Tide", 80, 2), (3, 8, "Hey!", "", 1.0)]),
])
