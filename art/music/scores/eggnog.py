"""The same stall, some mugs later: a waltz that has trouble with the kerb.

Hook: "One more egg-nog ... hic!" A run-up, a long sway, nothing - and a hiccup that jumps out a sixth above, on the beat
where nobody should sing. It climbs the stairs with a hiccup on every landing. In the end the whole hall has caught it.
"""

from bands.market import (SNOW, SWAY, SWING_THE_MUGS, TWINKLE, WALTZ_FILL, WALTZ_OOM, WALTZ_PAH, WALTZ_STRUM)
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

STAIRS = "G | G | Am | Am | D7 | Em | D7 | G"
ALLEY = "Em | Em | B7 | B7 | Am | Em | F#7 | B7"
GALLERY = "C | C | G | E7 | Am | D7 | G | G"

ONE_MORE = "b4:2 c5 > d5:8! b4:4 | -:4 g5:2! - c5 d5 | e5:8! c5:4 | -:4 a5:2! - d5 e5"
DOWN_AGAIN = "f#5:4! e5 d5 | g5:4! e5 b4 | d5:4! c5 a4 | g4:8! -:4"
ONE_MORE_FAST = """b4:2 c5 > d5:4!+ b4:2 d5" b4 g4" | -:4 g5:2! b5" c5 d5 | e5:4!+ c5:2 e5" c5 a4" | -:4 a5:2! c6" d5 e5 |"""
DOWN_AGAIN_FAST = 'f#5:4!+ e5:2 f#5" d5 e5" | g5:4!+ e5:2 g5" b4 e5" | d5:2! f#5" c5 d5" a4 c5" | g4:4! g5+^ -'
DOWN_THE_STAIRS = 'f#5:4! e5:2 a5!+ d5:4 | g5:4! e5:2 b5!+ b4:4 | d5:2! f#5" a5 c6 a5 f#5" | g4:10!_ & -:4 g5:2 -:6'
YOUR_HEALTH = 'a5:2!+ e5 c5" e5 a5 c6" | a5:2! f#5 d5" f#5 a5 f#5" | b5:4!+ g5:2 d5" g5 b5" | g5:8!_ -:4'
ONE_MORE_FOR_ALL = """b4:2 c5 > d5:2!+ e5 d5 b4 d5 g5" | g5:1! f#5" g5" a5" b5:4!+ c5:2 d5 |
                      e5:2!+ f#5 e5 c5 e5 a5" | a5:1! g5" a5" b5" c6:4!+ d5:2 e5 |
                      f#5:2! e5 f#5:1 g5" f#5" e5" d5:2 f#5" | g5:2! a5" b5 g5 e5 b4" |
                      c5:1! d5" e5" f#5" a5:2 f#5 d5 c5" | g4:10!_ & -:4 g5:2 -:2 b5 -"""
HIC = Layer("clarinet", "-:12 | -:4 g5:2 - -:4 | -:12 | -:4 a5:2 - -:4 | -:12 | -:12 | -:12 | -:8 b4:2 d5", level=-5,
    side=-0.3)
TUBA_RUNS = Layer("tuba", bass="1---3---5---8---5---3---", level=-1, shorten=0.6)

SONG = Song("Eggnog", tempo=178, bar=12, opponent="stallkeepers", second="puffin", player="bf-christmas",
            girlfriend="gf-christmas", place="mall", speeds=(1.8, 2.3, 2.7), gaps=(0.36, 0.16, 0.0), sections=[
    Section("on one leg", "G | G | Am | Am | D7 | Em | D7 | G", loud=INTRO, band=[WALTZ_OOM, WALTZ_STRUM, Layer(
        "clarinet", ONE_MORE.partition("> ")[2] + "|" + DOWN_AGAIN, level=-1, echo=0.1)], drums=SWAY, fill=WALTZ_FILL),
    Section("one more", STAIRS + "|" + STAIRS, band=[WALTZ_OOM, WALTZ_PAH, HIC], drums=SWAY | dict(crash="x" + "." * 191),
            fill=WALTZ_FILL, turns=[
        Turn(walrus=ONE_MORE), Turn(puffin=DOWN_AGAIN), Turn(bf=ONE_MORE + "|" + DOWN_AGAIN),
    ]),
    Section("the alley leans", ALLEY + "|" + ALLEY, breath=4,
            band=[WALTZ_OOM, WALTZ_STRUM, Layer("marimba", broken="x.x.x.x.x.x.", level=-9, side=0.3)],
            drums=SWAY | dict(knock="x..........."), fill=WALTZ_FILL, turns=[
        Turn(walrus="e5:4! -:2 e5 d#5 e5 | b4:8! -:4 | d#5:4! -:2 d#5 c#5 d#5 | a4:8! -:4"),
        Turn(bf="e5:4! -:2 e5 d#5 e5 | b4:8! -:4 | d#5:4! -:2 d#5 c#5 d#5 | a4:8! -:4"),
        Turn(puffin='e5:2! f#5 g5 f#5 e5 d#5 | e5:4! b4 - | d#5:2! e5 f#5 e5 d#5 c#5 | d#5:4! b4 -'),
        Turn(bf='c5:2! e5" a5 e5" c5 e5" | g5:2! e5" b4 e5" g5:4 | a#4:2! c#5" e5 c#5" f#5 e5" | d#5:2! f#5" a5 f#5" b5:4+_'),
    ]),
    Section("mugs up", GALLERY + "|" + STAIRS, loud=REFRAIN, band=[TUBA_RUNS, WALTZ_PAH, WALTZ_STRUM, SNOW, TWINKLE],
            drums=SWING_THE_MUGS | dict(crash="x" + "." * 95, rise="x" + "." * 191), fill=WALTZ_FILL, turns=[
        Turn(walrus="g5:8! e5:4 | c5:4! e5 g5 | d5:8! b4:4 | g#4:4! b4 d5",
        puffin="e5:8 c5:4 | e5:8 -:4 | b4:8 g4:4 | e4:8 -:4"),
        Turn(bf="e5:8!+ c5:4 | a4:2! c5 f#5:4 d5 | g5:4!+ d5:2 b4 d5 b4 | g4:4! -:8"),
        Turn(bf=ONE_MORE_FAST + DOWN_AGAIN_FAST),
    ], events=[(b, 0, "Add Camera Zoom") for b in range(0, 16, 4)] + [(b, 4, "Hey!", "GF", 0.5) for b in (9, 11)]),
    Section("who left the door open", "Em | Em | C | C | Am | Am | B7 | B7", breath=8, loud=CALM, fill=WALTZ_FILL,
            band=[Layer("celesta", broken="x...x...x...", level=-5, octave=1, echo=0.3), SNOW,
            Layer("bass", bass="1-----------", level=-3)],
            drums=dict(sleigh="x...........", drip="......x.................x..............."), turns=[
        Turn(gf="b4:2 c5 > d5:8! b4:4 | -:4 g5:4! -"), Turn(bf="c5:2 d5 > e5:8! c5:4 | -:4 a5:4! -"),
        Turn(gf="d5:2 e5 > c5:8! a4:4 | e5:8! -:4"), Turn(bf="b4:2! d#5 f#5 a5 f#5 d#5 | b4:2! d#5 f#5 a5 b5:4+_"),
    ], events=[(0, 0, "Set GF Speed", 2), (7, 0, "Set GF Speed", 1)]),
    Section("the whole hall sways", STAIRS + "|" + GALLERY + "|" + STAIRS, raised=1, loud=LAST_REFRAIN,
            band=[TUBA_RUNS, WALTZ_PAH, WALTZ_STRUM, SNOW, TWINKLE, HIC],
            drums=SWING_THE_MUGS | dict(crash="x" + "." * 47, tambourine="..x...x...x.", crowd="." * 20 + "x..."),
            fill=WALTZ_FILL, turns=[
        Turn(walrus=ONE_MORE, puffin="-:12 | -:4 b5:2! - -:4 | -:12 | -:4 c6:2! - -:4"), Turn(bf=DOWN_THE_STAIRS),
        Turn(puffin="g5:8! e5:4 | c5:4! e5 g5 | d5:8! b4:4 | g#4:4! b4 d5"),
        Turn(bf=YOUR_HEALTH), Turn(bf=ONE_MORE_FOR_ALL, walrus=ONE_MORE + "|" + DOWN_AGAIN),
    ], events=[(b, 0, "Add Camera Zoom") for b in range(0, 24, 4)] + [(b, 4, "Hey!", "GF", 0.5) for b in (1, 3, 17, 19)]),
    Section("hic", "D7 | G", raised=1, loud=REFRAIN, band=[WALTZ_OOM, WALTZ_PAH], drums=SWING_THE_MUGS,
            fill=dict(kick="x...........", crash="x...........", mugs="........x..."), turns=[
        Turn(walrus="d5:4! b4 a4 | g4:4 -:8", bf="-:12 | -:8 g5:4!+^"),
    ], events=[(1, 8, "Hey!", "", 1.0)]),
])
