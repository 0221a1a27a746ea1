"""The hero of the game has been admired by the same eight pixels of crowd for thirty years, and agrees with them.

Hook: the level-up jingle, sung at his own mirror: "Look-at-my HAIR!" Three quick steps off the beat and a long shining
note, a level higher each time. He can hold that note until the crowd faints. The fox can hold it longer, with one hand, and
plays the jingle with the other.
"""

from bands.handheld import BASS, BEAT, BOSSA, COMP, FILL, ONCE, PLAYERS, RIPPLE, WALK
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

MIRROR = "Bb | Gm7 | Cm7 | F7"
TOP_LEVEL = "Bb | Gm7 | Eb F7 | Bb"
POSE = "Eb | F | Gm | Gm | Eb | F | Bb | Bb"
SWOON = "Ebmaj7 | Ebmaj7 | Dm7 | Bb/D | Cm7 | Cm7 | F7sus4 | F7"

LOOK_AT_MY_HAIR = """-:1 f4! bb4 d5 f5:6! d5:2 c5 bb4 | -:1 g4! bb4 d5 g5:6! f5:2 d5 bb4 |
                     -:1 g4! c5 eb5 bb5:4! a5:2 g5 f5 eb5 | f5:3! eb5:1 d5:2 c5 d5:8"""
AND_AT_MINE = """-:1 f4! bb4 d5 f5:6!+_ d5:2 c5 bb4 | -:1 g4! bb4 d5 g5:6!+_ f5:2 d5 bb4 |
                 -:1 g4! c5 eb5 bb5:4!+ a5:1 bb5 a5 g5 f5:2 eb5 | f5:2! a5 f5:1 eb5 d5 eb5 f5 a5 c6:2 f5:4+_"""
NEXT_LEVEL = """-:1 f4! bb4 d5 f5:4!+ g5:1 f5 eb5 d5 c5:2 bb4 | -:1 g4! bb4 d5 g5:4!+ a5:1 g5 f5 eb5 d5 c5 bb4:2 |
                -:1 g4! c5 eb5 bb5:4!+ a5:1 bb5 a5 g5 f5 eb5 g5:2 | f5:1! g5 a5 c6 a5 g5 f5 eb5 f5:2 a5 c6:4+_"""
BONUS_LEVEL = """f4:1 bb4 d5 f5:3! bb4:1 d5 f5 bb5:3!+ a5:1 g5 f5 eb5 | g4:1 bb4 d5 g5:3! bb4:1 d5 g5 bb5:3!+ a5:1 g5 f5 d5 |
                 g4:1 bb4 eb5 g5:3! f5:1 eb5 a4 c5 f5 a5:3! c6:2 | bb5:16!_ & -:1 f4 bb4 d5 f5:2 d5 f5 d5 -:4"""
MIRRORED = "f5:8 d5 | d5 bb4 | eb5 c5 | c5 a4 |"
SPARKLE = Layer("reed", "-:8 f5:1 bb5 d6 - -:4 | -:8 g5:1 bb5 d6 - -:4 | -:16 | -:8 f5:1 a5 c6 f6 -:4", level=-6,
    side=0.3, echo=0.2)

SONG = Song("Senpai", tempo=134, opponent="hero-pixel", player="bf-pixel", girlfriend="gf-pixel", place="school",
    voices=PLAYERS,
            speeds=(1.8, 2.3, 2.7), gaps=(0.36, 0.13, 0.0), sections=[
    Section("press start", MIRROR, loud=INTRO, band=[WALK, RIPPLE, Layer("lead", LOOK_AT_MY_HAIR, level=-2)], fill=FILL,
            drums=dict(pixel_hat="x...x...x...x...", coin="x" + "." * 31)),
    Section("he has arrived", SWOON, breath=4, band=[BASS, COMP, SPARKLE], drums=BOSSA | dict(pixel_crash=ONCE),
            fill=FILL, turns=[
        Turn(hero="-:2 bb4! - d5 f5:3 g5:1 f5:2 d5 | -:2 bb4! d5:1 eb5 d5:2 bb4:4 -"),
        Turn(bf="-:2 bb4! - d5 f5:3 g5:1 f5:2 d5 | -:2 bb4! d5:1 eb5 d5:2 bb4:4 -"),
        Turn(hero="-:2 c5! - eb5 g5:3 a5:1 g5:2 eb5 | -:2 c5! eb5:1 f5 eb5:2 c5:4 -"),
        Turn(bf="-:2 c5! - f5 a5:3 bb5:1 a5:2 f5 | eb5:1! f5 g5 a5 g5 f5 eb5:2 c5 f5 a5:4+_"),
    ]),
    Section("look at my hair", MIRROR + "|" + MIRROR, loud=REFRAIN, band=[BASS, COMP, RIPPLE, SPARKLE],
            drums=BEAT | dict(pixel_crash=ONCE),
            fill=FILL, turns=[Turn(hero=LOOK_AT_MY_HAIR), Turn(bf=AND_AT_MINE)],
            events=[(0, 0, "Add Camera Zoom"), (4, 0, "Add Camera Zoom")]),
    Section("he holds a pose", POSE, breath=12, band=[BASS, COMP, RIPPLE],
            drums=BEAT | dict(pixel_crash=ONCE, swoon="." * 56 + "x" + "." * 71), turns=[
        Turn(hero="-:1 g4! bb4 eb5 g5:10!_ -:2 | -:1 a4! c5 f5 a5:10!_ -:2 | -:1 bb4! d5 g5 bb5:16!_ -:12"),
        Turn(bf="""-:1 g4! bb4 eb5 g5:4!+ bb5:2 g5 eb5 g5 | -:1 a4! c5 f5 a5:4!+ c6:2 a5 f5 a5 |
                   -:1 bb4! d5 f5 bb5:28!_ & -:13 f4:1 bb4 d5 f5:8 -:4"""),
    ], events=[(0, 0, "Dadbattle Spotlight", 1), (2, 4, "Add Camera Zoom"), (4, 0, "Dadbattle Spotlight", 3),
                (6, 4, "Add Camera Zoom"), (7, 8, "Hey!", "GF", 0.6), (7, 15, "Dadbattle Spotlight", 0)]),
    Section("he bows to the owl", "Gm | Gm | Eb | Eb | Cm | Cm | F7 | F7", breath=4, loud=CALM, band=[WALK, RIPPLE],
            fill=FILL,
            drums=dict(pixel_hat="x...x...x...x...", pixel_kick="x.......x......."), turns=[
        Turn(hero="d5:1! eb5 d5 c5 d5:2 g5 -:4 d5"), Turn(gf="-:8 d5:4! g4"),
        Turn(hero="bb4:1! c5 bb4 a4 bb4:2 g5 -:4 bb4"), Turn(gf="-:8 bb4:4! g4"),
        Turn(bf="eb5:1! f5 eb5 d5 eb5:2 g5 -:4 eb5 | c5:1! d5 eb5 f5 g5 f5 eb5 d5 c5:2 eb5 c5:4"),
        Turn(bf="a4:1! c5 eb5 f5 a5 f5 eb5 f5 eb5:2 c5 a4:4 | f5:2! a5 f5:1 g5 a5 bb5 a5:4+ f5+"),
    ], events=[(0, 0, "Set GF Speed", 2), (7, 0, "Set GF Speed", 1)]),
    Section("everybody faints", MIRROR + "|" + MIRROR + "|" + TOP_LEVEL, loud=LAST_REFRAIN, raised=2, band=[
        BASS, COMP, RIPPLE, SPARKLE, Layer("lead", 2 * MIRRORED + "f5:8 d5 | d5 bb4 | g4 a4 | bb4:16", level=-8, room=0.0)],
            drums=BEAT | dict(pixel_crash="x" + "." * 63, coin="x" + "." * 31, swoon="." * 56 + "x" + "." * 7),
            fill=FILL, turns=[
        Turn(hero=LOOK_AT_MY_HAIR), Turn(bf=NEXT_LEVEL), Turn(bf=BONUS_LEVEL, hero="f4:8 d5 | d5 bb4 | g4 a4 | d5:12 -:4"),
    ], events=[(b, 0, "Add Camera Zoom") for b in (0, 4, 8)]),
    Section("he blows a kiss", "C F | C", loud=REFRAIN, band=[WALK, COMP], drums=BEAT,
            fill=dict(pixel_kick="x...x...x.......", coin="........x......."), turns=[
        Turn(hero="-:1 g4! c5 e5 g5:4! a5:2 g5 f5:4"), Turn(bf="-:1 g4! c5 e5 g5:4! c6+^ -"),
    ], events=[(1, 8, "Hey!", "", 1.0)]),
])
