"""Nobody got on at the last stop, so the tram goes slowly and the cat lets the city sing.

Hook: "Half - past - MOOON": the church clock's two strokes, the first before its time, and a long bright note a seventh
up, which takes its time to come down again. Half the pace, twice the sky. In the middle the cat starts a round, and the
fox falls in a bar later. At the end his moon stands a whole tenth above the roofs.
"""

from bands.tram import GLOW, HALF, LAMPS, ONCE, PIANO
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

ROOFS = "Gmaj7 | Gmaj7 | Em9 | Em9 | Cmaj7 | Cmaj7 | D7sus4 | D7"
MOON = "Cmaj7 | D6 | Bm7 | Em9 | Cmaj7 | D6 | Gmaj7 | Gmaj7"

HALF_PAST_MOON = "g4:4 > g4:4! f#5:12 | e5:3! d5:1 b4:4 a4 f#4 | f#4:4! e5:12 | d5:3! b4:1 g4:4 b4 -"
AND_NOBODY_HOME = """g4:4 > g4:4!+ f#5:8 g5:2 a5 | b5:3!+ a5:1 f#5:2 e5 d5:4 b4 |
                     d5:2! e5 f#5 a5 g5:1 f#5 e5 d5 b4:4 | g4:2! b4 d5 f#5 g5:4+_ -"""
THE_MOON_ANSWERS = """-:8 e5:1! f#5 g5 a5 b5:2 g5 | -:8 f#5:1! e5 d5 b4 a4:2 d5 |
                      -:8 d5:1! e5 f#5 a5 b5:2 f#5 | -:4 g5:2! e5 b4:1 d5 e5 f#5 -:4"""
THE_WHOLE_SKY = """g4:4 > g4:4!+ b5:6+ a5:2 g5 e5 | d5:1! e5 f#5 a5 b5 a5 f#5 e5 d5:4 a5+ |
                   g5:2!+ f#5 d5 b4 d5:1 e5 f#5 a5 b5:2 f#5 | g5:4!+ d5:2 b4 g5:4+_ -"""
ROUND_CHORDS = "G6 | Em7 | G6 | Em7 | G6 | Em7 | G6 | Em7"
SILENCE = "-:16"
ROUND = "d5:4! b4:2 d5 e5:4 g5", "b5:6! a5:2 g5:8", "-:2 g5! e5 d5 b4:4 d5", "g4:4! b4:2 d5 e5:4 -"
ROUND_IN_A_HURRY = ('d5:4!+ b4:2 d5 e5:1 g5" e5:2 g5:4', 'b5:4!+ a5:1 b5" a5 g5 e5:2 g5 d5:4',
                    '-:2 g5:1! e5" d5:2 b4 g4:1 b4" d5 e5 g5:4+_')
LULL = dict(kick="x...............", rim="........x.......", shaker="..x...x...x...x.", rails="x" + "." * 31)
CHIME = Layer("vibes", "g4:4 > g4:4 -:12 | -:12 f#4:4 | f#4:4 -:12 | -:16", level=-7, octave=1, echo=0.3, room=0.4)
DEEP = Layer("bass", bass="1-----1-5---..<.", level=0.5)
SOFT_FILL = dict(kick="x.........x.x...", snare="........x.....xx", hat="x...x...x...x...")

SONG = Song("Half Past Moon", tempo=142, swing=0.56, opponent="conductor", player="bf-roof", girlfriend="gf-roof",
    place="philly",
            speeds=(1.5, 1.9, 2.3), gaps=(0.4, 0.12, 0.0), tail=3.0, sections=[
    Section("the clock strikes", "Cmaj7 | D6 | Bm7 | Em9", loud=INTRO, drums=LULL, fill=SOFT_FILL,
            band=[GLOW, DEEP, Layer("vibes", HALF_PAST_MOON.partition("> ")[2], level=0, octave=1, echo=0.3, room=0.4)]),
    Section("over the roofs", ROOFS, breath=8, band=[GLOW, DEEP, PIANO], drums=LULL | dict(crash=ONCE), fill=SOFT_FILL,
            turns=[
        Turn(conductor="-:4 d5:2! e5 f#5:4 d5 | b4:6! a4:2 b4:8"), Turn(bf="-:4 d5:2! e5 f#5:4 d5 | b4:6! a4:2 b4:8_"),
        Turn(conductor="-:4 e5:2! g5 b5:4 g5 | e5:6! d5:2 e5:8"),
        Turn(bf="-:2 d5:2! e5 g5 a5 g5 e5 d5 | f#5:3! e5:1 d5:2 a4 d5:8+_"),
    ]),
    Section("half past moon", MOON, loud=REFRAIN, band=[GLOW, DEEP, PIANO, LAMPS, CHIME],
            drums=HALF | dict(crash=ONCE, rise=ONCE),
            fill=SOFT_FILL, turns=[Turn(conductor=HALF_PAST_MOON), Turn(bf=AND_NOBODY_HOME)],
            events=[(0, 0, "Philly Glow", 1), (2, 0, "Philly Glow", 2), (4, 0, "Philly Glow", 1), (6, 0, "Philly Glow", 2),
                    (7, 12, "Philly Glow", 0)]),
    Section("a window opens, and another", ROUND_CHORDS, band=[DEEP, PIANO, LAMPS], drums=HALF, fill=SOFT_FILL, breath=4,
            turns=[Turn(conductor=ROUND[0])]
            + [Turn(bf=behind, conductor=ahead) for behind, ahead in zip(ROUND, ROUND[1:] + ROUND[:1])]
            + [Turn(bf=behind, conductor=ahead) for behind, ahead in zip(ROUND_IN_A_HURRY, ROUND[1:3] + (SILENCE,))]),
    Section("only the owl is up", MOON, breath=4, loud=CALM, band=[GLOW, LAMPS],
            drums=dict(rails="x" + "." * 31), fill=SOFT_FILL, turns=[
        Turn(gf="g4:4 > g4:4! f#5:12 | e5:3! d5:1 b4:8 -:4"), Turn(bf="f#4:4 > f#4:4! e5:12_ | d5:3! b4:1 g4:8_ -:4"),
        Turn(gf="g4:4 > g4:4! g5:12 | f#5:3! e5:1 d5:8 -:4"), Turn(bf="a4:4 > b4:4! f#5:12_ | d5:2! b4 d5 e5 g5:4+_ -"),
    ], events=[(0, 0, "Set GF Speed", 2), (0, 0, "Dadbattle Spotlight", 1), (2, 0, "Dadbattle Spotlight", 3),
               (4, 0, "Dadbattle Spotlight", 2), (6, 0, "Dadbattle Spotlight", 3), (7, 8, "Set GF Speed", 1),
               (7, 12, "Dadbattle Spotlight", 0)]),
    Section("the whole sky", MOON + "|" + MOON, loud=LAST_REFRAIN, band=[GLOW, DEEP, PIANO, LAMPS, CHIME, Layer(
        "trumpet", "b4:16 | a4 | d5 | b4 | e5 | f#5 | d5 | b4", level=-8, room=0.5)],
            drums=HALF | dict(crash="x" + "." * 63, tambourine="....x.......x..."), fill=SOFT_FILL, turns=[
        Turn(conductor=HALF_PAST_MOON), Turn(bf=AND_NOBODY_HOME),
        Turn(conductor=HALF_PAST_MOON, bf=THE_MOON_ANSWERS),
        Turn(bf=THE_WHOLE_SKY, conductor="e5:16 | f#5 | d5 | d5"),
    ], events=[(b, 0, "Philly Glow", 1) for b in range(0, 16, 4)] + [(b, 0, "Philly Glow", 2) for b in range(2, 16, 4)]
            + [(15, 12, "Philly Glow", 0)]),
    Section("twenty-five to one", "Cmaj7 | Gmaj7", loud=CALM,
            band=[GLOW, Layer("vibes", "g4:4 > g4:4 -:12 | -:16", level=-3, octave=1, room=0.5)],
            drums=LULL, turns=[Turn(conductor="g4:4 > g4:4! f#5:12"), Turn(bf="-:4 d5 g5:8+_^")]),
])
