"""The storm takes the door, the hat and the hen, in this order. A jig, since one can't stand still in it.

Hook: "HOLD on to your own - HAT!" Five words bow down in the wind, and the last one flies off by itself, a sixth up;
then everything that went up comes tumbling down. When the hen goes too, the whole house is lifted by a tone, and the words
that bowed down rise with it.
"""

from bands.cliff import CHORD, GALE, JIG, JIG_BASS, JIG_FILL, JIG_MOTHS, JIG_PUMP
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

WIND = "Em | G | D | A | Em | D | G D | Em"
DOOR = "Em | Em | D | D | Em | Em | D | D"

HOLD_ON = "b4:2 > e5:4! g5:2 f#5 e5 d5 | b5:8! -:2 a4:2 | d5:4! f#5:2 e5 d5 c#5 | a5:8! -:4"
ALL_FALLS_DOWN = "g5:4! e5:2 f#5:4! d5:2 | e5:4! b4:2 d5:4! a4:2 | g4:2! b4 d5 g5 f#5 d5 | e5:8! -:4"
HOLD_ON_TIGHT = """b4:2 > e5:2!+ b4" g5 f#5 e5" d5 | b5:4! g5:2 b5:4 a4:2 | d5:2!+ a4" f#5 e5 d5" c#5 | a5:4!+ f#5:2 a5:4 -:2"""
UP_GOES_THE_HEN = """g5:2! f#5" e5 f#5 e5" d5 | e5:2! d5" b4 d5 b4" a4 | g4:2! b4" d5 g5 f#5" d5 | e5:4! b4:2 e5:4+_ -:2"""
UP_GOES_THE_HOUSE = """b4:2 > e5:4!+ f#5:2 g5 a5" b5 | b5:4! g5:2 d5 b4" a4 | d5:4!+ e5:2 f#5 g5" a5 | a5:4! e5:2 c#5 a4" b4 |
                       g5:2! b5" g5 e5:4 g5:2 | f#5:2! a5" f#5 d5 f#5" d5 | g5:2! d5" b4 f#5:4 a4:2 | e5:2 g5 b5:6!+_ -:2"""
FIDDLE = Layer("saw", "-:12 | -:2 b5 a5 g5 f#5 e5 | -:12 | -:2 a5 g5 f#5 e5 d5", level=-8, side=0.3)
GUSTS = dict(gust="x" + "." * 47)

SONG = Song("Squall", tempo=120, bar=12, beat=6, opponent="keeper", player="bf-storm", girlfriend="gf-storm", place="spooky",
            speeds=(1.5, 1.9, 2.3), gaps=(0.4, 0.15, 0.0), sections=[
    Section("the door bangs", WIND, loud=INTRO, band=[JIG_BASS, JIG_PUMP,
            Layer("spinet", HOLD_ON.partition("> ")[2] + "|" + ALL_FALLS_DOWN, level=-1)],
            drums=JIG | GUSTS, fill=JIG_FILL, events=[(0, 0, "Rain", 1)]),
    Section("there goes the door", DOOR + "|" + DOOR, breath=2, band=[JIG_BASS, JIG_PUMP, FIDDLE],
            drums=JIG | GUSTS | dict(thunder="x" + "." * 191),
            fill=JIG_FILL, turns=[
        Turn(keeper="b4:2! e5 b4 -:2 b4 e5 | g5:4! e5:2 b4:4 -:2 | a4:2! d5 a4 -:2 a4 d5 | f#5:4! d5:2 a4:4 -:2"),
        Turn(bf="b4:2! e5 b4 -:2 b4 e5 | g5:4! e5:2 b4:4 -:2 | a4:2! d5 a4 -:2 a4 d5 | f#5:4! d5:2 a4:4 -:2"),
        Turn(keeper="e5:2! g5 e5 -:2 e5 g5 | b5:4! g5:2 e5:4 -:2 | d5:2! f#5 d5 -:2 d5 f#5 | a5:4! f#5:2 d5:4 -:2"),
        Turn(bf='e5:2! g5" e5 b4 e5" g5 | b5:4!+ g5:2 e5:4 -:2 | d5:2! f#5" d5 a4 d5" f#5 | a5:4!+ f#5:2 a5:4 -:2'),
    ]),
    Section("hold on to your hat", WIND + "|" + WIND, loud=REFRAIN, band=[JIG_BASS, JIG_PUMP, JIG_MOTHS, CHORD],
            drums=GALE | dict(crash="x" + "." * 95, rise="x" + "." * 191), fill=JIG_FILL,
            turns=[Turn(keeper=HOLD_ON + "|" + ALL_FALLS_DOWN), Turn(bf=HOLD_ON_TIGHT + "|" + UP_GOES_THE_HEN)],
            events=[(b, 0, "Add Camera Zoom") for b in (0, 4, 8, 12)]),
    Section("count the seconds", "Em | Em | C | C | Am | Am | B7 | B7",
            band=[Layer("bass", bass="1...........", level=0), CHORD],
            drums=dict(thunder="x" + "." * 47, clock="x.....o....."), fill=JIG_FILL, turns=[
        Turn(keeper="e5:2! - - b4 - - | e5:2! g5 e5 b4:4 -:2"), Turn(bf="e5:2! - - b4 - - | e5:2! g5 e5 b4:4 -:2"),
        Turn(keeper="c5:2! - - e5 - - | a5:2! e5 c5 a4:4 -:2"),
        Turn(bf='d#5:2! f#5" a5 f#5 d#5" b4 | d#5:2! f#5" a5 b5:4+ -:2'),
    ], events=[(0, 0, "Play Animation", "scared", "BF"), (4, 0, "Screen Shake", "0.4, 0.006", "0.4, 0.003")]),
    Section("the eye of the storm", "C | G | Am | Em | C | G | B7 | B7", breath=6, loud=CALM, fill=JIG_FILL,
            drums=dict(clock="x.....o....."),
            band=[CHORD, Layer("spinet", broken="x.....x.....", level=-6, octave=1, echo=0.3),
            Layer("bass", bass="1-----------", level=-2)],
            turns=[Turn(gf="e5:6! g5 | d5:12! | c5:6! e5 | b4:12!"),
            Turn(bf="e5:6! g5 | d5:8! e5:2 f#5 | d#5:2! f#5 a5 f#5 a5 b5 | f#5:4!+ a5:2 b5:4+_ -:2")],
            events=[(0, 0, "Rain", 0, 1), (0, 0, "Set GF Speed", 2), (7, 0, "Rain", 1, 2), (7, 0, "Set GF Speed", 1)]),
    Section("there goes the hen", WIND + "|" + WIND, loud=LAST_REFRAIN, breath=6,
            band=[JIG_BASS, JIG_PUMP, JIG_MOTHS, CHORD, FIDDLE],
            drums=GALE | GUSTS | dict(crash="x" + "." * 47, thunder="x" + "." * 287, crowd="." * 20 + "x..."), turns=[
        Turn(keeper=HOLD_ON), Turn(bf=UP_GOES_THE_HEN),
        Turn(keeper=HOLD_ON, bf='-:12 | -:2 b5! a5" g5 f#5" e5 | -:12 | -:2 a5! g5" f#5 e5" d5'),
        Turn(bf=UP_GOES_THE_HEN, keeper="b4:6 a4 | g4 e4 | d5 d5 | b4:12"),
    ], events=[(b, 0, "Add Camera Zoom") for b in range(0, 16, 4)]),
    Section("and the house", WIND, raised=2, loud=LAST_REFRAIN, band=[JIG_BASS, JIG_PUMP, JIG_MOTHS, CHORD, FIDDLE],
            drums=GALE | GUSTS | dict(crash="x" + "." * 47, thunder="x" + "." * 95, crowd="." * 20 + "x..."),
            fill=JIG_FILL, turns=[
        Turn(bf=UP_GOES_THE_HOUSE, keeper="b4:6 c5 | e5:12 | a4:6 b4 | d5:12 | b4:6 a4 | g4 e4 | d5 d5 | b4:12"),
    ], events=[(0, 0, "Screen Shake", "0.4, 0.006", "0.4, 0.003"), (0, 0, "Add Camera Zoom"), (4, 0, "Add Camera Zoom")]),
    Section("only the hat comes back", "Em | Em", raised=2, loud=REFRAIN, band=[JIG_BASS, JIG_PUMP], drums=GALE,
            fill=dict(kick="x...........", crash="x...........", gust="x..........."), turns=[
        Turn(keeper="b4:2 > e5:4! g5:2 f#5 e5 d5", bf="-:12"), Turn(bf="b5:8!+^ -:4"),
    ], events=[(0, 0, "Rain", 0.2, 3), (1, 0, "Hey!", "", 1.0)]),
])
