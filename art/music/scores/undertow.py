"""The sea pulls at every phrase: each wave runs up, breaks and falls back a step lower than it began.

A dance floor on a pier; in the calm between the waves the owl leaves her radios and sings two bars herself.
"""

from song import Layer, Section, Song, Turn

ONCE = "x" + "." * 127
TIDE = "Am9 | Fmaj7 | Cadd9 | G6"
WAVES = "Fmaj7 | G6 | Em7 | Am7 | Fmaj7 | G6 | Am7 | E7 Am"

WAVE = "e5:3! g5 a5:2 g5 e5 d5:4 | d5:3! e5 g5:2 e5 d5 b4:4"
WAVE_FALLS = "b4:3! d5 e5:2 d5 b4 g4:4 | a4:2! b4 c5 d5 e5:8"
BREAKERS = """e5:3!+ g5 a5:2 g5 e5 d5:4 | d5:3!+ e5 g5:2 e5 d5 b4:4 |
              c5:1! d5 e5 d5 c5:2 e5 a4:1 b4 c5 b4 a4:2 c5 | e5:2! d5 b4 g#4 a4:8+"""
BELOW_BREAKERS = """c5:3 e5 f5:2 e5 c5 a4:4 | b4:3 b4 d5:2 b4 g4 g4:4 |
                    a4:4 c5 e4 a4 | b4:2 b4 g#4 e4 e4:8"""

FLOOR = dict(kick="x...x...x...x...", clap="....x.......x...", open_hat="..x...x...x...x.", shaker="xooxxooxxooxxoox")
SAND = dict(kick="x.....x...x.....", rim="....x.......x..o", hat="x.oox.oox.oox.oo")
BUILD = dict(kick="x...x...x.x.x.x.", snare="x..x..x.x.x.xxxx")

PULL = Layer("deep_bass", bass="1..1..8.1..1.5.7", level=-5, ducked=0.5)
DEEP = Layer("bass", bass="1-----1-5-..8.5.", level=-3)
SPRAY = Layer("marimba", broken="x.xx.xx.x.xx.xx.", level=-8, octave=1, side=0.3, echo=0.25)
WATER = Layer("pad", chords="x---------------", level=-10, ducked=0.75)
CHOIR = Layer("owl", "c5:16 | b4 | b4 | c5 | c5 | b4 | a4 | b4:8 a4", level=-10, room=0.5)
STABS = Layer("synth", chords="x..x..x...x..x..", level=-13, ducked=0.4, shorten=0.6, room=0.3)

SONG = Song("Undertow", tempo=128, speeds=(1.4, 1.9, 2.4), sections=[
    Section("low water", TIDE, band=[SPRAY, WATER, Layer("whistle", "e5:6 d5:2 c5:8 | a4:12 c5:4 | d5:6 e5:2 g4:8 | b4:8 d5:8",
                                                         level=-5, echo=0.3, room=0.4)],
            drums=dict(kick="x...x...x...x...", hat="..x...x...x...x."), fill=BUILD),
    Section("it pulls", TIDE + "|" + TIDE, band=[DEEP, SPRAY, WATER], drums=SAND | dict(crash=ONCE), fill=SAND | BUILD,
            turns=[
        Turn(dad="""e5:2! -:1 e5 d5:2 c5 e5 - a4 b4 | c5:2! -:1 c5 b4:2 a4 c5:4 a4 |
                    g4:2! -:1 g4 a4:2 c5 d5 - e5 d5 | d5:6! b4:2 g4:4 -"""),
        Turn(bf="""e5:2! -:1 e5 d5:2 c5 e5:1 g5 e5 d5 e5:2 c5 | c5:2! -:1 c5 b4:2 a4 a4:1 b4 c5 b4 a4:2 c5 |
                   g4:2! -:1 g4 a4:2 c5 d5 e5 g5 e5 | d5:2! e5 d5 b4 g5:8+"""),
    ]),
    Section("it pulls harder", TIDE + "|" + TIDE, band=[PULL, SPRAY, WATER, STABS],
            drums=SAND | dict(kick="x...x...x...x...", clap="....x.......x..."), fill=BUILD, turns=[
        Turn(dad="a4:1! c5 e5 c5 a4:2 e5 - e5 d5 c5 | a4:1! c5 f5 c5 a4:2 f5 - f5 e5 c5"),
        Turn(bf="g4:1! c5 e5 c5 g4:2 e5 - e5 d5 c5 | g4:1! b4 d5 b4 g4:2 d5 g5:4+ d5"),
        Turn(dad="e5:1! d5 c5 b4 a4:2 c5 e5:3 d5 c5:2 | f5:1! e5 c5 a4 c5:2 f5 e5:3 c5 a4:2"),
        Turn(bf="g5:1! e5 d5 c5 g4:2 c5 e5:3 d5 c5:2 | b4:1! d5 g5 d5 b4:2 d5 g5:8+"),
    ], events=[(4, 0, "Add Camera Zoom")]),
    Section("the wave", WAVES, band=[PULL, STABS, WATER, SPRAY], drums=FLOOR | dict(crash=ONCE, rise=ONCE),
            fill=FLOOR | dict(snare="........x.x.xxxx"), turns=[Turn(dad=WAVE + "|" + WAVE_FALLS), Turn(bf=BREAKERS)],
            events=[(b, 0, "Add Camera Zoom") for b in range(0, 8, 2)]),
    Section("calm", "Fmaj7 | G6 | Am9 | E7sus4 E7",
            band=[Layer("keys", chords="x-------x-------", level=-6, room=0.5), WATER,
                  Layer("bass", bass="1---------------", level=-4)],
            drums=dict(kick="x...............", rim="........x.......", shaker="x.o.x.o.x.o.x.o."), fill=BUILD, turns=[
        Turn(gf="c5:6! a4:2 c5:8 | d5:6! b4:2 d5:8"),
        Turn(bf="e5:6! c5:2 a4:8 | a4:2! b4 d5 e5 g#5:8+"),
    ], events=[(0, 0, "Set GF Speed", 2), (3, 8, "Set GF Speed", 1)]),
    Section("high water", WAVES, band=[PULL, STABS, WATER, SPRAY, CHOIR,
                                       Layer("accordion", "a4:8 c5 | b4 g4 | g4 b4 | c5 a4 | c5 a4 | b4 d5 | c5 e5 | b4 a4",
                                             level=-6, side=-0.25)],
            drums=FLOOR | dict(crash="x" + "." * 63, rise=ONCE, tambourine="..x...x...x...x."),
            fill=FLOOR | dict(snare="........x.x.xxxx"), turns=[
        Turn(dad=WAVE), Turn(bf="b4:3!+ d5 e5:2 d5 b4 g4:4 | a4:1! b4 c5 d5 e5:2 c5 a4:1 b4 c5 d5 e5:4+"),
        Turn(bf=BREAKERS, dad=BELOW_BREAKERS),
    ], events=[(b, 0, "Add Camera Zoom") for b in range(0, 8, 2)]),
    Section("foam", "Am9 | Am9", band=[PULL, SPRAY, WATER], drums=FLOOR,
            fill=dict(kick="x.....x.........", clap="x.....x.........", crash="......x........."), turns=[
        Turn(dad="e5:2! -:1 e5 d5:2 c5 a4:4 -"), Turn(bf="e5:2! g5 e5 a5:10+^"),
    ], events=[(1, 6, "Hey!", "", 1.0)]),
])
