"""The sea pulls: two knocks on the same note, then the ground goes and the third hangs far below.

Hook: "Un-der-TOW": three, three and a long way down. A dance floor on a pier; in the calm the owl leaves her radios
and sings the same three notes at half the pace. Then everybody stops for the knocks and comes down together with the
third note, until the fox has had enough of going under: where the keeper falls, he leaps.
"""

from bands.harbour import FLOOR, ONCE, PULL, ROLL
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

TIDE = "Am9 | Fmaj7 | Am9 | Fmaj7 | Cadd9 | G6 | Cadd9 | E7"
WAVES = "Am7 | Fmaj7 | Cadd9 | G6"

UNDERTOW = "e5:3! e5 a4:10 | c5:3! d5 e5:10 | g5:3! g5 c5:10 | e5:3! d5 b4:10"
WAVES_RUN_UP = """e5:3!+ e5 a4:6 a4:1 b4 c5 d5 | f5:3! e5 c5:6 c5:1 d5 e5 f5 |
                  g5:3!+ g5 c5:6 c5:1 d5 e5 g5 | a5:3!+ g5 d5:10"""

AND_THE_WAVES_BREAK = """e5:3!+ e5 a4:6 a4:1 b4 c5 d5 | f5:3! e5 c5:6 c5:1 d5 e5 f5 |
                         g5:3!+ g5 c6:4 b5:2 a5:1 g5 e5 d5 | a5:3!+ g5+ b5:6 a5:2 b5"""
AND_UP_AGAIN = "e5:3!+ e5+ a5:10 | c5:3!+ d5+ a5:10 | g5:3!+ g5+ c6:10 | e5:3!+ d5+ b5:10"

SAND = dict(kick="x.....x...x.....", rim="....x.......x..o", hat="x.oox.oox.oox.oo")
DEEP = Layer("bass", bass="1-----1-5-..8.5.", level=-1)
SPRAY = Layer("marimba", broken="x.xx.xx.x.xx.xx.", level=-9, octave=1, side=0.3, echo=0.25)
WATER = Layer("pad", chords="x---------------", level=-10, ducked=0.75)
STABS = Layer("synth", chords="x..x..x...x..x..", level=-11, ducked=0.4, shorten=0.6, room=0.3)
FEET = Layer("synth", "-:16 | -:8 c5:2 a4 -:4 | -:16 | -:8 c5:2 a4 -:4 | -:16 | -:8 d5:2 b4 -:4 | -:16 | -:16", level=-7,
             octave=1, echo=0.3, side=-0.3)
BREAKERS = [Layer("deep_bass", bass="......1--.1.8.5.", level=0.5), Layer("synth", chords="......x--.x..x..", level=-9, room=0.3),
            Layer("pad", chords="......x---------", level=-10)]
CRASHES = dict(kick="......x...x...x.", crash="......x.........", clap="............x...", shaker="......xoxoxoxoxo")
CHOIR = Layer("owl", "c5:16 | c5 | e5 | d5", level=-10, room=0.5)

SONG = Song("Undertow", tempo=128, speeds=(1.4, 1.9, 2.4), sections=[
    Section("low water", WAVES, loud=INTRO, band=[SPRAY, WATER, Layer("whistle", UNDERTOW, level=-3, echo=0.3, room=0.4)],
            drums=dict(kick="x...x...x...x...", hat="..x...x...x...x."), fill=ROLL),
    Section("at your feet", TIDE, breath=4, band=[DEEP, SPRAY, WATER, FEET], drums=SAND | dict(crash=ONCE),
            fill=SAND | ROLL, turns=[
        Turn(dad="-:2 a4! a4 c5 e5:3 d5:1 c5:2 a4 | -:4 c5:2! a4 -:8"),
        Turn(bf="-:2 a4! a4 c5 e5:3 d5:1 c5:2 a4 | -:4 c5:2! a4 -:8"),
        Turn(dad="-:2 g4! g4 c5 e5:3 d5:1 c5:2 g4 | -:4 d5:2! b4 -:8"),
        Turn(bf="-:2 g4! g4 c5 e5:3 d5:1 c5:2 e5 | g#5:4!+ -:2 e5 g#5:1 f#5 e5 d5 b4:4"),
    ]),
    Section("the wave", WAVES + "|" + WAVES, loud=REFRAIN, band=[PULL, STABS, WATER, SPRAY],
            drums=FLOOR | dict(crash=ONCE, rise=ONCE), fill=FLOOR | dict(snare="........x.x.xxxx"),
            turns=[Turn(dad=UNDERTOW), Turn(bf=WAVES_RUN_UP)],
            events=[(b, 0, "Add Camera Zoom") for b in range(0, 8, 2)]),
    Section("to and fro", "Am7 | Am7 | Fmaj7 | Fmaj7 | Dm7 | Dm7 | E7 | E7", fill=ROLL,
            band=[DEEP, WATER, Layer("synth", chords="..x...x...x...x.", level=-10, shorten=0.5, room=0.3)],
            drums=SAND | dict(kick="x...x...x...x...", clap="....x.......x..."), turns=[
        Turn(dad="a4:2 > e5:3! a4:1 g5:3! a4:1 e5:2 d5 -:4"), Turn(bf="a4:2 > e5:3! a4:1 g5:3! a4:1 e5:2 d5 -:4"),
        Turn(dad="a4:2 > f5:3! a4:1 g5:3! a4:1 f5:2 e5 -:4"), Turn(bf="a4:2 > f5:3! a4:1 g5:3! a4:1 f5:2 e5:1 c5 a4:2 -"),
        Turn(dad="d5:2 > a5:3! d5:1 a5:3! d5:1 g5:2 f5 -:4"), Turn(bf="d5:2 > a5:3! d5:1 a5:3! d5:1 g5:2 f5:1 e5 d5:2 -"),
        Turn(dad="b4:2 > e5:3! b4:1 g#5:3! b4:1 -:8"), Turn(bf="b4:2 > e5:3! b4:1 g#5:3! b4:1 a5:4+ g#5+"),
    ], events=[(4, 0, "Add Camera Zoom")]),
    Section("calm", "Fmaj7 | G6 | Am9 | Am9 | Fmaj7 | G6 | E7sus4 | E7", breath=4, loud=CALM, fill=ROLL,
            band=[Layer("keys", chords="x-------x-------", level=-5, room=0.5), WATER,
                  Layer("bass", bass="1---------------", level=-3)],
            drums=dict(kick="x...............", rim="........x.......", shaker="x.o.x.o.x.o.x.o."), turns=[
        Turn(gf="e5:6! e5 b4:16 -:4"), Turn(bf="c5:6! d5 e5:16 -:4"),
        Turn(gf="g5:6! g5 d5:16 -:4"), Turn(bf='a4:2! b4" d5 e5 a4 b4" d5 e5 | g#4:2! b4" e5 g#5 b4:1 d5 e5 g#5 a5:4+_'),
    ], events=[(0, 0, "Set GF Speed", 2), (7, 8, "Set GF Speed", 1)]),
    Section("two knocks", WAVES, loud=REFRAIN, band=BREAKERS, drums=CRASHES, turns=[
        Turn(dad=UNDERTOW, bf="""-:6 a4:1! b4 c5 d5 e5:6 | -:6 c5:1! d5 e5 f5 g5:6 |
                                 -:6 c5:1! d5 e5 f5 g5:6 | -:6 b4:1! d5 e5 g5 b5:6+"""),
    ], events=[(b, 6, "Add Camera Zoom", 0.04, 0.05) for b in range(4)]),
    Section("high water", WAVES + "|" + WAVES, loud=LAST_REFRAIN,
            band=[PULL, STABS, WATER, SPRAY, CHOIR, Layer("accordion", "a4:8 c5 | a4 c5 | e5 c5 | d5 b4", level=-7,
            side=-0.25)],
            drums=FLOOR | dict(crash="x" + "." * 63, rise=ONCE, tambourine="..x...x...x...x.", crowd="." * 26 + "x.x..."),
            fill=FLOOR | dict(snare="........x.x.xxxx"), turns=[
        Turn(bf=AND_UP_AGAIN, dad=UNDERTOW),
        Turn(bf=AND_THE_WAVES_BREAK, dad="c5:3 c5 a4:10 | a4:3 b4 c5:10 | e5:3 e5 g4:10 | c5:3 b4 g4:10"),
    ], events=[(b, 0, "Add Camera Zoom") for b in range(0, 8, 2)]),
    Section("foam", "Am9 | Am9", band=[PULL, SPRAY, WATER], drums=FLOOR, loud=REFRAIN,
            fill=dict(kick="x.....x.........", clap="x.....x.........", crash="......x........."), turns=[
        Turn(dad="e5:3! e5 a4:10"), Turn(bf="e5:3! e5 a5:10+^"),
    ], events=[(1, 6, "Hey!", "", 1.0)]),
])
