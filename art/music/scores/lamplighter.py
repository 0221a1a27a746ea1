"""The keeper makes his evening round and expects no answer. Swinging, low in the knees.

Verse: a question in two bars, the same question a step higher. Refrain: three threes and a fall, "light the lamp".
"""

from song import Layer, Section, Song, Turn

ONCE = "x" + "." * 127
VERSE = "Gm7 | Cm7 | F7 | Bbmaj7 | Ebmaj7 | Am7b5 | D7 | Gm"
REFRAIN = "Ebmaj7 | F | Dm7 | Gm7 | Ebmaj7 | F | Cm7 D7 | Gm"

LIGHT_THE_LAMP = "d5:3! d5 eb5:2 d5:4 bb4 | c5:3! c5 d5:2 c5:4 a4 | a4:3! c5 d5:2 f5:4 d5 | d5:3 c5:1 bb4:2 a4 g4:8"
ALL_ALONG_THE_WATER = """d5:3!+ d5 eb5:2 g5:4 eb5 | f5:3!+ f5 eb5:2 f5:4 c5 |
                         eb5:2! d5:1 eb5 d5:2 c5 d5:1 eb5 d5 c5 a4:2 f#4 | g4:2 a4 bb4 d5 g5:8+^"""
BELOW_THE_WATER = """bb4:3 bb4 c5:2 eb5:4 bb4 | a4:3 a4 c5:2 a4:4 f4 |
                     c5:3 bb4 g4:2 f#4 a4 f#4 d4 | d4:2 f4 g4 bb4 d5:8"""

SWING = dict(kick="x.....x.x..o....", snare="....x.......x...", hat="x.oox.oox.oox.oo")
STEPS = dict(kick="x.......x.......", rim="....x..o....x...", shaker="x.oox.oox.oox.oo")
CROWD = SWING | dict(clap="....x.......x...", tambourine="..x...x...x...x.")
FILL = SWING | dict(snare="....x...x.x.xxxx", high_tom="..........x.....", low_tom="............x...")

WALK = Layer("bass", bass="1---5---8-5-3-<-", level=-3)
BOUNCE = Layer("bass", bass="1--1--5.8--5..<.", level=-3)
OFFBEATS = Layer("accordion", chords="..x...x...x...x.", level=-11, side=0.35, shorten=0.6)
GUITAR = Layer("guitar", chords="x..o..x...x..o..", level=-8, side=-0.4)
AIR = Layer("pad", chords="x---------------", level=-14, ducked=0.4)

SMALL_TALK = Layer("accordion", "-:16 | -:10 g5:1 f5 eb5:2 d5 | -:16 | -:10 f5:1 eb5 d5:2 c5 |"
                                "-:16 | -:10 c5:1 d5 eb5:2 c5 | -:16 | -:16", level=-6, side=-0.25, echo=0.2)
CHOIR = Layer("owl", "bb4:16 | a4 | a4 | bb4 | bb4 | c5 | bb4:8 a4 | g4:16", level=-11, room=0.5)

SONG = Song("Lamplighter", tempo=112, swing=0.6, speeds=(1.3, 1.7, 2.1), sections=[
    Section("the round begins", "Ebmaj7 | F | Cm7 D7 | Gm",
            band=[Layer("accordion", "d5:3 d5 eb5:2 g5:4 eb5 | f5:3 f5 eb5:2 f5:4 c5 | "
                                     "eb5:3 d5 c5:2 d5 c5 a4 f#4 | g4:2 a4 bb4 d5 g4:8", level=-1), WALK, GUITAR],
            drums=STEPS, fill=FILL),
    Section("question and answer", VERSE, band=[WALK, OFFBEATS, GUITAR, SMALL_TALK], drums=STEPS | dict(crash=ONCE), fill=FILL,
            turns=[
        Turn(dad="g4:4! bb4:2 d5 - d5 c5:1 d5 bb4:2 | c5:4! eb5:2 d5 c5:8"),
        Turn(bf='a4:4! c5:2 eb5 -:1 d5" eb5:2 d5:1 eb5 c5:2 | d5:3! eb5:1" f5:2 eb5 d5:8'),
        Turn(dad="g5:3! f5:1 eb5:2 d5 eb5:4 bb4 | c5:2! eb5 d5 c5 a4:8"),
        Turn(bf='f#5:3! eb5:1 d5:2 c5 d5:3 c5:1" a4:4 | bb4:1! a4" bb4 c5" d5:2 bb4 g4:4 g5+^'),
    ]),
    Section("light the lamp", REFRAIN,
            band=[BOUNCE, OFFBEATS, GUITAR, AIR, Layer("brass", chords="............x-x-", level=-11, side=0.2)],
            drums=CROWD | dict(crash=ONCE, rise=ONCE), fill=FILL,
            turns=[Turn(dad=LIGHT_THE_LAMP), Turn(bf=ALL_ALONG_THE_WATER)],
            events=[(0, 0, "Add Camera Zoom"), (4, 0, "Add Camera Zoom")]),
    Section("bar for bar", "Gm7 | Gm7 | Cm7 | Cm7 | D7 | D7 | Ebmaj7 F | D7sus4 D7",
            band=[Layer("bass", bass="1-.1..1-5-.5..<.", level=-3), Layer("keys", chords="x.....x...x.....", level=-9),
                  Layer("marimba", broken="..x..x..x..x..x.", level=-9, octave=1, side=-0.3, echo=0.2)],
            drums=dict(kick="x.....x.....x...", knock="x..x..x...x.x...", rim="....x.......x...", hat="..x...x...x...x."),
            fill=dict(kick="x...x...x...x...", snare="x.x.x.x.xxxxxxxx"), turns=[
        Turn(dad="g4:2! bb4 d5 f5 d5:1 eb5 d5 c5 bb4:2 -"), Turn(bf="g4:2! bb4 d5 f5 g5:1 f5 d5 f5 g5:2 -"),
        Turn(dad="c5:2! eb5 g5 eb5 c5:1 d5 eb5 d5 c5:2 -"), Turn(bf="c5:2! eb5 g5 eb5 f5:1 eb5 d5 eb5 c5:2 -"),
        Turn(dad="d5:3! d5 d5:2 c5 a4 f#4 a4 | c5:3! c5 c5:2 a4 f#4 d4:4"),
        Turn(bf="g5:3! g5 f5:2 f5 eb5 c5 a4 | g4:2 a4 c5 d5 f#5:4+ a5+"),
    ]),
    Section("the whole pier", REFRAIN,
            band=[BOUNCE, OFFBEATS, GUITAR, AIR, CHOIR,
                  Layer("accordion", "bb4:8 g4 | a4 f4 | f4 a4 | bb4 g4 | bb4 g4 | a4 c5 | g4 f#4 | g4 bb4", level=-5,
                        side=-0.2),
                  Layer("brass", chords="......x-....x-x-", level=-11, side=0.2)],
            drums=CROWD | dict(crash="x" + "." * 63, rise=ONCE), fill=FILL, turns=[
        Turn(dad="d5:3! d5 eb5:2 d5:4 bb4 | c5:3! c5 d5:2 c5:4 a4"),
        Turn(bf="a4:3! c5 d5:2 f5:4+ d5 | d5:3 c5:1 bb4:2 a4 g4:4 d5"),
        Turn(bf=ALL_ALONG_THE_WATER, dad=BELOW_THE_WATER),
    ], events=[(0, 0, "Add Camera Zoom"), (4, 0, "Add Camera Zoom"), (7, 8, "Hey!", "BF", 0.8)]),
    Section("good night", "Gm Ebmaj7 | D7 Gm", band=[BOUNCE, GUITAR, Layer("accordion", chords="x---x---x-x-x---", level=-5)],
            drums=SWING, fill=dict(kick="x...x...x.......", snare="..x...x.x.......", crash="........x......."), turns=[
        Turn(dad="g4:2! bb4 d5:4 g5:2 f5 eb5:4", bf="-:16"),
        Turn(bf="f#5:2! a5 f#5 d5 g5:4+^ -"),
    ], events=[(1, 8, "Hey!", "", 1.0)]),
])
