"""The keeper makes his evening round and expects no answer. A shuffle, low in the knees.

Hook: "Light the lamp" - tap - "light the lamp" - tap: three notes and a gap that everybody claps into, while the street
falls away below them by half steps, one lamp after the other. The last time each of them throws its light up.
"""

from bands.harbour import AIR, BOUNCE, GUITAR, OFFBEATS, ONCE, STEPS, WALK
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

STREET = "Gm6 | Gm6 D7 | Gm6 | Gm6 D7 | Eb7 | Eb7 | D7 | D7"
LAMPS = "Gm Gm/F# | Gm/F C/E | Ebmaj7 Cm7 | D7sus4 D7"
LAST_LAMPS = "Gm Gm/F# | Gm/F C/E | Cm7 D7 | Gm"

LIGHT_THE_LAMP = "g5:3! d5:1 g5:2 - f#5:3! d5:1 f#5:2 - | f5:3! d5:1 f5:2 - e5:3! c5:1 e5:2 -"
ALL_ALONG_THE_WATER = "eb5:3! eb5:1 eb5:2 d5 c5:3 bb4:1 c5:2 eb5 | d5:10! -:6"
AND_GOOD_NIGHT = "eb5:3! c5:1 eb5:2 g5 f#5:3! d5:1 f#5:2 a5 | g5:6!+ -:2 d5 g4:4! -:2"
ONE_MORE_AND_ANOTHER = "g5:3!+ bb5:1 g5:2 d5 f#5:3! bb5:1 f#5:2 d5 | f5:3!+ bb5:1 f5:2 d5 e5:3! g5:1 e5:2 c5"
AND_GOOD_MORNING = "eb5:3! c5:1 eb5:2 g5 a5:3! f#5:1 a5:2 c6 | bb5:6!+ -:2 g5 d5:4! -:2"
BELOW = "bb4:3 g4:1 bb4:2 - a4:3 f#4:1 a4:2 - | bb4:3 g4:1 bb4:2 - c5:3 g4:1 c5:2 -"

SHUFFLE = dict(kick="x.....x.x.......", snare="....x.......x...", hat="x..ox..ox..ox..o", clap="......x.......x.")
FILL = SHUFFLE | dict(snare="....x...x.xxx.xx", high_tom="..........x.....", low_tom="............x...")
TAPS = Layer("marimba", "-:6 g4:2 -:6 f#4:2 | -:6 f4:2 -:6 e4:2 | -:16 | -:10 a4:1 c5 d5 f#5 a5:2", level=-6, side=0.3)
FOOTSTEPS = Layer("accordion", "-:16 | -:6 bb4:1 a4 g4:2 f#4 a4 d4 | -:16 | -:6 bb4:1 a4 g4:2 f#4 a4 d5 |"
                               "-:16 | -:8 bb4:2 g4 eb4:4 | -:16 | -:16", level=-4, side=-0.25, echo=0.15)
CHOIR = Layer("owl", "d5:8 d5 | d5 c5 | bb4 c5 | d5:16", level=-11, room=0.5)

SONG = Song("Lamplighter", tempo=112, swing=0.62, swung=4, speeds=(1.3, 1.7, 2.1), sections=[
    Section("the first lamps", LAMPS, loud=INTRO, drums=STEPS, fill=FILL, band=[
        WALK, GUITAR, TAPS, Layer("accordion", LIGHT_THE_LAMP + "|" + ALL_ALONG_THE_WATER, level=-1)]),
    Section("down the street", STREET, breath=4, band=[WALK, OFFBEATS, GUITAR, FOOTSTEPS], drums=STEPS | dict(crash=ONCE),
            fill=FILL,
            turns=[
        Turn(dad="-:2 g4! bb4 g4 d5:4 c#5 | d5:6! -:10"),
        Turn(bf="-:2 g4! bb4 g4 d5:4 c#5 | d5:6! -:10"),
        Turn(dad="-:2 g4! bb4 db5 eb5:3 db5:1 bb4:2 g4 | -:2 bb4 g4:4! -:8"),
        Turn(bf='-:2 a4! c5 eb5 d5:3 c5:1" a4:2 f#4 | -:2 a4 c5 d5 eb5 d5 f#5:4!'),
    ]),
    Section("light the lamp", LAMPS + "|" + LAST_LAMPS, band=[BOUNCE, OFFBEATS, GUITAR, AIR, TAPS], loud=REFRAIN,
            drums=SHUFFLE | dict(crash=ONCE, rise=ONCE), fill=FILL, turns=[
        Turn(dad=LIGHT_THE_LAMP + "|" + ALL_ALONG_THE_WATER), Turn(bf=LIGHT_THE_LAMP + "|" + AND_GOOD_NIGHT),
    ], events=[(0, 0, "Add Camera Zoom"), (4, 0, "Add Camera Zoom")]),
    Section("a match in the wind", "Cm | Cm | Gm | Gm | Cm | Cm | Am7b5 | D7", breath=4, loud=CALM, fill=FILL,
            band=[Layer("bass", bass="1.......1...5.<.", level=-1), Layer("guitar", chords="x.......x.......", level=-6),
                  Layer("accordion", "-:8 g5:1 f5 eb5 d5 -:4 | -:16 | -:8 d5:1 c5 bb4 a4 -:4 | -:16 | "
                                     "-:16 | -:16 | -:8 eb5:1 d5 c5 a4 -:4 | -:16", level=-7, side=-0.3)],
            drums=dict(kick="x.......x.......", knock="..........x.x...", rim="....x.......x..."), turns=[
        Turn(dad="c5:2 eb5:1 c5 > g5:8! -:8"), Turn(bf="c5:2 eb5:1 c5 > g5:4! f5:2 eb5 c5:4 -"),
        Turn(dad="bb4:2 d5:1 bb4 > g5:8! -:8"), Turn(bf="bb4:2 d5:1 bb4 > g5:4! f5:2 d5 bb4:4 -"),
        Turn(dad="c5:2 eb5:1 c5 > g5:2! eb5 c5:1 d5 eb5:2 g5:4 -"),
        Turn(bf="c5:2 eb5:1 c5 > g5:2! eb5 c5:1 d5 eb5:2 ab5:3 g5:1 -:4"),
        Turn(dad="a4:2 c5:1 a4 > eb5:8! -:8"), Turn(bf="a4:2 c5:1 a4 > eb5:2! f#5 a5:8+ -:4"),
    ]),
    Section("the whole pier", LAMPS + "|" + LAST_LAMPS, loud=LAST_REFRAIN,
            band=[BOUNCE, OFFBEATS, GUITAR, AIR, TAPS, CHOIR, Layer("brass", chords="......x.......x.", level=-9, side=0.2)],
            drums=SHUFFLE | dict(crash="x" + "." * 63, rise=ONCE, tambourine="..x...x...x...x.", crowd="......x.......x."),
            fill=FILL, turns=[
        Turn(bf=LIGHT_THE_LAMP + "| eb5:3! eb5:1 eb5:2 d5 c5:3 bb4:1 c5:2 eb5 | d5:4!+ -:4 a4:1 c5 d5 f#5 a5:4+_",
             dad=BELOW + "| g4:8 g4 | f#4:10 -:6"),
        Turn(bf=ONE_MORE_AND_ANOTHER + "|" + AND_GOOD_MORNING, dad=BELOW + "| g4:8 a4 | bb4:6 -:2 d5 g4:4! -:2"),
    ], events=[(0, 0, "Add Camera Zoom"), (4, 0, "Add Camera Zoom"), (7, 0, "Hey!", "", 0.8)]),
    Section("good night", "Gm Eb7 | D7 Gm", band=[BOUNCE, GUITAR, OFFBEATS], drums=SHUFFLE, loud=REFRAIN,
            fill=dict(kick="x...x...x.......", snare="..x...x.x.......", crash="........x......."), turns=[
        Turn(dad="g4:2! bb4 g4 d5 db5:4 bb4"), Turn(bf="a4:2! c5 eb5 f#5 g5:4+_^ -"),
    ], events=[(1, 8, "Hey!", "", 1.0)]),
])
