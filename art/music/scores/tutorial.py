"""The first lesson. The owl sings each arrow by itself, then pairs, then all four as a ladder, then a real tune.

Hook: "Will you sing with me? Hoo-hoo!" Each question leaps higher than the one before, and each time the owl's own
two notes fall back into their nest. Before that somebody keeps whistling "Will you ..." when it is the player's turn.
Low notes point down and high ones up, here and in every song.
"""

from bands.harbour import AIR, BOUNCE, GROOVE, GUITAR, ONCE, PIANO, SLOW, SWAY
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

LESSON = "F | Dm7 | F | Dm7 | Bbmaj7 | C7 | Bbmaj7 | C7"
SING_WITH_ME = "F | Dm7 | C7 | C7 | Dm7 | Bbmaj7 | Gm7 C7 | F"

SOFT = [SLOW, Layer("keys", chords="x-----o-----x---", level=-7, side=0.2)]
WILL_YOU = Layer("whistle", "-:16 | -:12 c5:2 c5 | -:16 | -:16 | -:16 | -:12 c5:2 c5 | -:16 | -:16", level=-4, echo=0.2)
HOO_HOO = Layer("marimba", "-:16 | -:8 c5:4 a4 | -:16 | -:8 c5:4 a4 | -:16 | -:8 d5:4 bb4 | -:16 | -:8 d5:4 bb4",
                level=-5, side=-0.3, echo=0.25)

SONG = Song("Tutorial", tempo=100, swing=0.56, opponent="gf", speeds=(1.2, 1.5, 1.9), sections=[
    Section("radios warm up", "F | F | Dm7 | C7", loud=INTRO, drums=SWAY, band=SOFT + [
        Layer("whistle", "-:12 c5:2 c5 | f5:4 e5:2 d5 c5:8 | c5:4 a4:8 c5:2 c5 | g5:4 f5:2 e5 c5:8", level=-2, echo=0.2)]),
    Section("one by one", LESSON, band=SOFT + [WILL_YOU], drums=SWAY, turns=[
        Turn(gf="a4L:4 a4L a4L - | f4D f4D f4D -"), Turn(bf="a4L:4 a4L a4L - | f4D f4D f4D -"),
        Turn(gf="d5U:4 d5U d5U - | c5R c5R c5R -"), Turn(bf="d5U:4 d5U d5U - | c5R c5R c5R -"),
    ]),
    Section("pairs and the ladder", LESSON, breath=4, band=SOFT + [HOO_HOO], loud=CALM,
            drums=SWAY | dict(hat="..x...x...x...x."), fill=SWAY | dict(snare="........x.x.xxxx"), turns=[
        Turn(gf="a4L:4 f4D a4L f4D | d5U c5R d5U -"), Turn(bf="a4L:4 f4D a4L f4D | d5U c5R d5U -"),
        Turn(gf="f4D:4 a4L c5R d5U | e5U c5R g4D -"), Turn(bf="f4D:4 a4L c5R d5U | e5U c5R g4D -"),
    ]),
    Section("a real tune", SING_WITH_ME, band=[BOUNCE, GUITAR, PIANO, AIR], loud=REFRAIN,
            drums=GROOVE | dict(crash=ONCE), fill=GROOVE | dict(high_tom="........x.x.....", low_tom="............x.x."),
            turns=[
        Turn(gf="c5:2 c5 > f5:4! e5:2 d5 c5:8 | c5:4! a4:8 -:4"),
        Turn(bf="c5:2 c5 > g5:4! f5:2 e5 c5:8 | c5:4! bb4:8 -:4"),
        Turn(gf="c5:2 c5 > a5:4! g5:2 f5 d5:8 | f5:4! d5:8 -:4"),
        Turn(bf="bb4:2 d5 > f5:4! d5:2 bb4 g5:4 e5 | c5:4! f5:8+ -:4"),
    ], events=[(7, 4, "Hey!", "BF", 0.8)]),
    Section("together", SING_WITH_ME + "| Bbmaj7 C7 | F", loud=LAST_REFRAIN,
            band=[BOUNCE, GUITAR, PIANO, AIR, Layer("accordion", chords="x-------x-------", level=-12, side=0.3)],
            drums=GROOVE | dict(crash="x" + "." * 63, tambourine="..x...x...x...x."),
            fill=dict(kick="x...x...........", crash="....x...........", snare="x...x..........."), turns=[
        Turn(bf="""c5:2 c5 > f5:4!+ e5:2 d5 c5:4 f5 | c5:4! a4:8 c5:2 c5 | g5:4!+ f5:2 e5 c5:4 g5 | c5:4! bb4:8 c5:2 c5""",
             gf="-:8 a4 | f5:4 c5:8 -:4 | -:8 bb4 | e5:4 g4:8 -:4"),
        Turn(bf="""a5:4!+ g5:2 f5 d5:4 a5 | f5:4! d5:8 bb4:2 d5 | f5:4!+ d5:2 bb4 g5:4 e5 | f5:8! -:4 c5:2 c5""",
             gf="-:8 f5 | d5:4 bb4:8 -:4 | d5:8 bb4:4 c5 | a4:8 -"),
        Turn(bf="d5:4! f5 e5 g5 | c5:4! f5+^ -:8", gf="bb4:4 d5 c5 e5 | c5:4 a4 -:8"),
    ], events=[(9, 4, "Hey!", "", 1.2)]),
])
