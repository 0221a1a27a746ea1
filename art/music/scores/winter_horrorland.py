"""The power fails, and the ice on the fish counter has listened. It has no warmth, but it has a good ear.

Hook: "Cold! Cold! Co-o-old!" The market cry of the cocoa stall, frozen: the leap is a tritone now, and it shivers. It
sings after the fox, first half a bar behind him, then a beat, then an eighth, until it stands beside him. In the end
the fox gives it back warm, in major, and the ice begins to drip in time.
"""

from bands.market import ONCE, PARTY, RUN, SNOW
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

FROST = "Cm | Cm | Ab | Ab | Fm | Fm | G7 | G7"
FREEZER = "Cm | F#dim7 | Cm | G7 | Ab | Fm | F#dim7 | G7"
THAWING = "Cm | F#dim7 | Cm | G7 | Ab | Fm | F#dim7 | C7"
WARM = "F | Dm7 | Gm7 | C7 | Am7 | Dm7 | Gm7 C7 | F"

COLD_COLD = "c5:2! - c5 - gb5:3 f5:1 eb5:2 c5 | a4:2! c5 eb5:4 -:8 | c5:2! - c5 - gb5:3 f5:1 eb5:2 g4 | b4:2! d5 f5:4 -:8"
SHIVER = """eb5:1! g5 eb5 c5 eb5:2 g5 ab5:3 g5:1 f5:2 eb5 | c5:1! eb5 c5 ab4 c5 eb5 f5:2 ab5:4 - |
            a4:1! c5 eb5 c5 a4:2 eb5 gb5:3 f5:1 eb5:2 c5 |"""
HOT_AGAIN = """c5:2!+ c5:1 c5 c5:2+ a4 f5:3 e5:1 d5:2 c5 | a4:1! c5 d5 c5 d5:4+ -:2 a5:1 g5 f5:2 d5 |
               d5:2!+ d5:1 d5 d5:2+ bb4 g5:3 f5:1 e5:2 d5 | bb4:1! d5 e5 d5 e5:4+ -:2 bb5:1 a5 g5:2 e5"""
WARMS_YOU_TOO = """e5:2!+ e5:1 c5 e5:2 a5 a5:1 g5 f5 e5 f5:2 e5 | d5:1! e5 f5 a5 g5 f5 e5 d5 f5:2 a5:1 f5 d5:4 |
                   g5:1! f5 d5 f5 g5 a5 bb5 g5 e5:2 c5 e5 g5 | f5:16!_ & -:4 a4:2 - c5 - a4 -"""

GROAN = Layer("deep_bass", bass="1-------........", level=-1, room=0.3)
SKATES = Layer("deep_bass", bass="1.1.1.8.1.1.5.8.", level=1.5, ducked=0.35)
NEEDLES = Layer("celesta", broken="x.x.x.x.x.x.x.x.", level=-13, octave=1, side=0.35, echo=0.35, room=0.4)
RIM = Layer("glass", chords="x---------------", level=-13, octave=1, room=0.5)
STAB = Layer("synth", chords="x..x..x.....x...", level=-11, shorten=0.5, room=0.3, side=-0.25)

DRIPS = dict(drip="x.......x..x....", knock="x...............")
CRACK = dict(kick="x.....x...x.....", snare="........x.......", hat="x.o.x.o.x.o.x.o.", drip="....x.......x..x")
SLIDE = dict(kick="x..x..x...x..x..", snare="....x..o.o..x..o", hat="x.xxx.xxx.xxx.xx", sleigh="....x.......x...")
SMASH = dict(kick="x...x...x...x...", snare="x.x.xx.xx.x.xxxx", crash="x...............")

SONG = Song("Winter Horrorland", tempo=156, opponent="icicle", player="bf-christmas", girlfriend="gf-christmas",
    place="mallEvil",
            speeds=(1.9, 2.4, 2.9), gaps=(0.36, 0.15, 0.0), tail=2.6, sections=[
    Section("somebody turned off the light", "Cm | F#dim7 | Cm | G7", loud=INTRO, band=[
        GROAN, RIM, Layer("celesta", COLD_COLD, octave=1, level=-2, echo=0.4, room=0.6)],
            drums=DRIPS, fill=dict(kick="x.......x...x.x.", snare="........x.x.xxxx"), events=[(0, 0, "Set GF Speed", 2)]),
    Section("it has been listening", FROST, breath=4, band=[GROAN, NEEDLES, RIM], drums=CRACK | dict(crash=ONCE),
            fill=SMASH, turns=[
        Turn(icicle="-:4 c5:2! d5 eb5:4 g5:2 eb5 | d5:1! c5 d5 c5 g4:4 -:8"),
        Turn(bf="-:4 c5:2! d5 eb5:4 g5:2 eb5 | d5:1! c5 d5 c5 ab4:4 -:8"),
        Turn(icicle="-:4 f5:2! g5 ab5:4 g5:2 f5 | eb5:1! c5 eb5 c5 ab4:4 -:8"),
        Turn(bf="-:4 g4:2! b4 d5:4 f5:2 ab5 | g5:1! f5 g5 f5 d5:2 b4 g5:4+_ -"),
    ], events=[(0, 0, "Dadbattle Spotlight", 1), (2, 0, "Dadbattle Spotlight", 3), (4, 0, "Dadbattle Spotlight", 2),
               (6, 0, "Dadbattle Spotlight", 3), (7, 15, "Dadbattle Spotlight", 0), (7, 15, "Set GF Speed", 1)]),
    Section("cold, cold", FREEZER, loud=REFRAIN, band=[SKATES, STAB, NEEDLES, SNOW],
            drums=SLIDE | dict(crash=ONCE, rise=ONCE),
            fill=SMASH, turns=[Turn(icicle=COLD_COLD), Turn(bf=SHIVER + "b4:2! d5 f5 ab5 g5:8!_ & -:4 d5:2 b4")],
            events=[(b, 0, "Add Camera Zoom") for b in (0, 2, 4, 6)] + [(7, 8, "Screen Shake", "0.3, 0.006", "0.3, 0.003")]),
    Section("the echo comes closer", "Cm | Cm | Bb | Bb | Ab | Ab | G7 | G7", band=[SKATES, NEEDLES], drums=SLIDE, fill=SMASH,
            turns=[
        Turn(bf="c5:2! eb5 g5:4+ -:8 | d5:1! c5 d5 eb5 g5:4+ -:8", icicle="-:8 c5:2 eb5 g5:4 | -:8 d5:1 c5 d5 eb5 g5:4"),
        Turn(bf="bb4:2! d5 -:4 f5:2! d5 -:4 | bb4:1! d5 f5 d5 -:4 f5:1! d5 bb4 d5 -:4",
             icicle="-:4 bb4:2 d5 -:4 f5:2 d5 | -:4 bb4:1 d5 f5 d5 -:4 f5:1 d5 bb4 d5"),
        Turn(bf="""ab4:2! -:1 ab4" c5:2! -:1 c5" eb5:2! -:1 eb5" c5:2! - |
                   ab5:2! -:1 ab5" eb5:2! -:1 eb5" c5:2! -:1 c5" ab4:2! -""",
             icicle="-:2 ab4 - c5 - eb5 - c5 | - ab5 - eb5 - c5 - ab4"),
        Turn(bf="b4:2!+ d5+ f5+ ab5+ b5:4!+ ab5:2 f5 | g5:1! f5 d5 f5 g5:2 b4 d5:1 f5 ab5 f5 g5:4_",
             icicle="b4:2 d5 f5 ab5 b5:4 ab5:2 f5 | -:16"),
    ], events=[(4, 0, "Screen Shake", "0.3, 0.004", ""), (6, 0, "Screen Shake", "0.5, 0.008", "0.5, 0.003"),
               (6, 0, "Add Camera Zoom")]),
    Section("one candle", "F | Dm7 | Gm7 | G7", breath=8, loud=CALM,
            fill=dict(kick="x...x...x...x...", snare="x...x...x.x.xxxx"),
            band=[Layer("keys", chords="x-------x-------", level=-5, room=0.5), SNOW,
            Layer("bass", bass="1-------5-------", level=-3)],
            drums=dict(drip="x.......x.......", sleigh="....o.......o..."), turns=[
        Turn(gf="c5:4! - c5 - | f5:6! e5:2 c5:8"), Turn(bf="d5:4! - d5 - | g5:6!+ f5:2 d5 b4 d5 g5"),
    ], events=[(0, 0, "Dadbattle Spotlight", 1), (0, 0, "Dadbattle Spotlight", 3), (3, 15, "Dadbattle Spotlight", 0)]),
    Section("hot, hot", THAWING + "|" + WARM, loud=LAST_REFRAIN,
            band=[SKATES, STAB, NEEDLES, SNOW, Layer("brass", chords="x.....x.....x-..", level=-10)],
            drums=SLIDE | dict(crash="x" + "." * 63, clap="....x.......x...", rise=ONCE), fill=SMASH, turns=[
        Turn(icicle=COLD_COLD), Turn(bf=SHIVER + "bb4:2! e5 g5 bb5 g5:8!_ & -:4 e5:2 bb4",
        icicle="g4:8 c5 | ab4:8 c5:4 - | eb5:8 a4 | g4:8 bb4:4 -"),
        Turn(bf=HOT_AGAIN, icicle="a4:8 f4 | f4:6 -:10 | bb4:8 g4 | g4:6 -:10"),
        Turn(bf=WARMS_YOU_TOO, icicle="c5:8 e5 | f5:8 d5 | d5:8 c5 | a4:12 -:4"),
    ], events=[(b, 0, "Add Camera Zoom") for b in range(0, 16, 2)] + [(9, 8, "Hey!", "GF", 0.6),
        (11, 8, "Hey!", "GF", 0.6)]),
    Section("it drips in time", "F | F", loud=REFRAIN, band=[RUN, SNOW, NEEDLES], drums=PARTY | DRIPS,
            fill=dict(kick="x...............", crash="x...............", drip="x...x...x.x.x..."), turns=[
        Turn(icicle="c5:2! - c5 - f5:3 e5:1 d5:2 c5"), Turn(bf="a4:2! c5 f5:10+^ -:2"),
    ], events=[(1, 4, "Hey!", "", 1.4)]),
])
