"""What the lightning shows on the cliff is as big as the house, made of wool, and has had no visitor since the flood.

Hook: "Hel-LOOO?" A fifth up and a long wait for the echo; then a sixth; then an octave, and all the words it has
saved up. First in minor, into the fog. When somebody answers, the same call turns major. In between it counts: one -
two! - there are two of you!
"""

from bands.cliff import CHORD, FEET, FILL, MOTHS, ONCE, PUMP, STOMP, WEB, WOOL
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

FOG = "Am | F | Am | E7 | Am | F | Dm E7 | Am"
COMPANY = "A | D | A | E7 | A | D | D E7 | A"

HELLO = "a4:4 > e5:12! a4:4 | f5:12! a4:4 | a5:8! g5:4 e5 | d5:4! c5 b4:8"
HELLO_YOURSELF = """a4:4 > e5:6!+ e5:2 c5 d5 e5 a4 | f5:6!+ f5:2 c5 d5 f5 a4 |
                    a5:4!+ f5:2 d5 g#5:4+ e5:2 b4 | c5:2! b4 a4 c5 a4:4+_ -"""
HELLO_MY_FRIEND = "a4:4 > e5:12! a4:4 | f#5:12! a4:4 | a5:8! g#5:4 e5 | d5:4! c#5 b4:8"
COME_IN = """a4:4 > e5:4!+ c#5:2 e5 c#5:1 d5 e5 c#5 a4:4 | f#5:4!+ d5:2 f#5 d5:1 e5 f#5 d5 a4:4 |
             a5:4!+ f#5:2 d5 g#5:1 a5 g#5 e5 d5:2 b4 | c#5:2! e5 a5 e5 a4:4+_ -"""
SIT_DOWN_EAT = """a4:4 > e5:4!+ c#5:2 e5 a5:1 e5 c#5 e5 a4:4 | f#5:4!+ d5:2 f#5 a5:1 f#5 d5 f#5 a4:4 |
                  a5:2!+ f#5" d5:1 e5 f#5:2 g#5:2+ e5" b4:1 d5 e5:2 | c#5:2! e5 a5 e5 a4:4+_ -"""
ECHO = Layer("saw", "-:8 e5:8 | -:8 f5:8 | -:16 | -:8 b4:8", level=-9, room=0.7, echo=0.3)
BRIGHT_ECHO = Layer("saw", "-:8 e5:8 | -:8 f#5:8 | -:16 | -:8 b4:8", level=-9, room=0.7, echo=0.3)

SONG = Song("Monster", tempo=138, opponent="monster", player="bf-storm", girlfriend="gf-storm", place="spooky", tail=2.6,
            speeds=(1.6, 2.0, 2.4), gaps=(0.4, 0.12, 0.0), sections=[
    Section("what the lightning showed", "Am | F | Am | E7", loud=INTRO, band=[
        Layer("organ", chords="x---------------", level=-6, room=0.5),
        Layer("saw", HELLO.partition("> ")[2], level=-2, room=0.6, echo=0.3)],
            drums=dict(thunder=ONCE, kick="x.......x.......", gust="x" + "." * 31), fill=FILL,
            events=[(0, 0, "Rain", 0.7), (0, 0, "Dadbattle Spotlight", 1), (0, 0, "Play Animation", "scared", "GF")]),
    Section("big feet", "Am | Am | Am | Am | F | F | E7 | E7", breath=4, band=[FEET, CHORD, MOTHS],
            drums=STOMP | dict(thunder=ONCE), fill=FILL, turns=[
        Turn(monster="a4:6! a4:2 c5:4 a4 | e5:6! d5:2 c5:4 -"), Turn(bf="a4:6! a4:2 c5:4 a4 | e5:6! d5:2 c5:4 -"),
        Turn(monster="a4:6! a4:2 c5:4 f5 | e5:6! c5:2 a4:4 -"),
        Turn(bf="b4:2! b4:1 c5 d5:2 b4 e5 e5:1 f5 e5:2 d5 | g#5:2! e5 b4 d5 e5:4+_ -"),
    ], events=[(2, 0, "Dadbattle Spotlight", 3), (4, 0, "Dadbattle Spotlight", 2), (6, 0, "Dadbattle Spotlight", 3),
               (7, 15, "Dadbattle Spotlight", 0)]),
    Section("hello?", FOG, loud=REFRAIN, band=[FEET, CHORD, PUMP, ECHO], drums=WOOL | dict(crash=ONCE, rise=ONCE), fill=FILL,
            turns=[Turn(monster=HELLO), Turn(bf=HELLO_YOURSELF)], events=[(b, 0, "Add Camera Zoom") for b in (0, 1, 4, 5)]),
    Section("it counts its visitors", "C | G | C | G | F | Am | E7 | E7", band=[
        Layer("bass", bass="1---5---1---5-<-", level=0), PUMP, WEB], drums=WOOL, fill=FILL, turns=[
        Turn(monster="c5:4! - e5! - | d5:2! d5 g5:4 d5:2 b4 g4 -"), Turn(bf="c5:4! - e5! - | d5:2! d5 g5:4 d5:2 b4 g4 -"),
        Turn(monster="f5:4! - a5! - | e5:2! e5 a5:4 e5:2 c5 a4 -"),
        Turn(bf="b4:2! - e5! - g#5! - b5! - | b5:1! g#5 e5 g#5 d5:2 e5 g#5:1 e5 d5 e5 b4:4+_"),
    ], events=[(4, 0, "Add Camera Zoom"), (6, 0, "Add Camera Zoom")]),
    Section("nobody?", "Am | F | Dm | E7sus4 E7", breath=4, loud=CALM, fill=FILL,
            drums=dict(clock="x.......o.......", gust="x" + "." * 31),
            band=[CHORD, Layer("spinet", broken="x.......x.......", level=-5, octave=1, echo=0.4, room=0.5)], turns=[
        Turn(monster="a4:4 > e5:14! -:2 | -:16"), Turn(gf="a4:4 > d5:14! -:2", bf="-:16"),
        Turn(bf="e5:2! e5 f#5 f#5 g#5 g#5 b5:4+_"),
    ], events=[(0, 0, "Dadbattle Spotlight", 1), (2, 0, "Dadbattle Spotlight", 0)]),
    Section("come in", COMPANY + "|" + COMPANY, loud=LAST_REFRAIN, band=[
        Layer("deep_bass", bass="1--1..5.1--1..5.", level=0, ducked=0.3), CHORD, PUMP, WEB, BRIGHT_ECHO],
            drums=WOOL | dict(crash="x" + "." * 63, clap="....x.......x..."), fill=FILL, turns=[
        Turn(monster=HELLO_MY_FRIEND), Turn(bf=COME_IN),
        Turn(monster=HELLO_MY_FRIEND, bf="""-:8 e5:2!+ c#5 e5 - | -:8 f#5:2!+ d5 f#5 - |
                                         a5:4!+ e5:2 a5 g#5:4+ e5:2 g#5 | d5:2! e5 c#5 d5 b4:4+_ -"""),
        Turn(bf=SIT_DOWN_EAT, monster="c#5:8 a4 | a4:8 d5 | d5:8 e5 | a4:12 -:4"),
    ], events=[(b, 0, "Add Camera Zoom") for b in (0, 1, 4, 5, 8, 9, 12, 13)] + [(15, 8, "Hey!", "", 0.8)]),
    Section("the kettle is on", "D E7 | A", loud=REFRAIN, band=[FEET, PUMP, MOTHS], drums=WOOL,
            fill=dict(kick="x...............", crash="x...............", low_tom="x..............."), turns=[
        Turn(monster="f#5:4! d5 e5 g#5"), Turn(bf="a5:10!+^ -:6", monster="a4:12 -:4"),
    ], events=[(1, 0, "Hey!", "", 1.4)]),
])
