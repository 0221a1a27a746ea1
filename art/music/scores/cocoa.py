"""A walrus and a puffin cry their wares across the fish hall, and the fox gives both of them back.

Hook: "Hot! Hot! Co-o-coa!" A market cry: two shouts with steam between them, a leap and a slide into the cup. Whoever
has heard it once orders one. The price is sung too: the stall goes down, the fox goes up, and they meet on one note.
"""

from bands.market import FILL, ONCE, OOM, PAH, PARTY, RUN, SNOW, STROLL, STRUM, TWINKLE
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

WARES = "F | F | F | F | Bb | Bb | C7 | C7"
HOT = "F | Dm7 | Gm7 | C7 | Am7 | Dm7 | Gm7 C7 | F"

HOT_HOT_COCOA = "c5:2! - c5 - f5:3 e5:1 d5:2 c5 | a4:2! c5 d5:4 -:8 | d5:2! - d5 - g5:3 f5:1 e5:2 d5 | bb4:2! d5 e5:4 -:8"
WARMS_YOUR_PAWS = """e5:2!+ - e5+ - a5:3 g5:1 f5:2 e5 | d5:2! f5 a5:4+ -:2 a5:1 g5" f5:2 d5 |
                     f5:3! d5:1" bb4:2 d5 e5:3 c5:1" bb4:2 g4 | a4:2! c5 f5:10_ & -:4 a4:2 c5 -:4"""
REFILL = """e5:2!+ e5:1 g5 e5:2+ c5 a5:3 g5:1 f5:2 e5 | d5:1! e5 f5 a5 g5 f5 e5 d5 f5:2 a5 d5 f5 |
            g5:1! f5 d5 f5 bb4:2+ d5 e5:1 f5 g5 bb5 a5 g5 e5 c5 | f5:12!_ & -:4 a4:2 c5 d5 c5 -:4"""
ANOTHER_ONE = """c5:2!+ c5:1 c5" c5:2 f5 f5:3 e5:1 d5:2 c5 | a4:1! c5 d5 c5 d5:4 -:2 a4:1 c5" d5:2 f5 |
                 d5:2!+ d5:1 d5" d5:2 g5 g5:3 f5:1 e5:2 d5 | bb4:1! d5 e5 d5 e5:4 -:2 g5:1 f5" e5:2 g5"""
SLURP = Layer("clarinet", "-:16 | -:8 a4:1 c5 d5 f5 a5:2 - | -:16 | -:8 bb4:1 c5 e5 g5 bb5:2 - |"
                          "-:16 | -:16 | -:16 | -:12 c5:1 e5 f5 a5", level=-5, side=-0.2)

SONG = Song("Cocoa", tempo=130, swing=0.56, opponent="stallkeepers", second="puffin", player="bf-christmas",
            girlfriend="gf-christmas", place="mall", speeds=(1.7, 2.2, 2.6), gaps=(0.36, 0.11, 0.0), sections=[
    Section("the shutters go up", "F | Dm7 | Gm7 | C7", loud=INTRO, drums=STROLL, fill=FILL,
            band=[OOM, STRUM, SLURP, Layer("celesta", HOT_HOT_COCOA, octave=1, level=-1, echo=0.15)]),
    Section("wares", WARES, breath=4, band=[OOM, PAH, STRUM], drums=STROLL | dict(crash=ONCE), fill=FILL, turns=[
        Turn(walrus="c5:2 c5 > f4:4! a4:2 c5:4! a4:2 f4:4"), Turn(puffin="-:2 c5:1! d5 f5:2 d5 c5:1 d5 f5 d5 c5:2 -"),
        Turn(bf="c5:2 c5 > f4:4! a4:2 c5:4! a4:2 f4:4 | -:2 c5:1! d5 f5:2 d5 c5:1 d5 f5 d5 c5:2 -"),
        Turn(walrus="d5:2 d5 > f4:4! bb4:2 d5:4! bb4:2 f4:4"), Turn(puffin="-:2 d5:1! f5 g5:2 f5 d5:1 f5 g5 f5 d5:2 -"),
        Turn(bf="d5:2 d5 > g4:4! bb4:2 e5:4! bb4:2 g4:4 | -:2 e5:1! g5 bb5:2 g5 e5:1 g5 bb5 g5 e5:2 c5"),
    ]),
    Section("hot, hot", HOT, loud=REFRAIN, band=[RUN, PAH, STRUM, SNOW, SLURP], drums=PARTY | dict(crash=ONCE, rise=ONCE),
            fill=FILL,
            turns=[Turn(walrus=HOT_HOT_COCOA), Turn(bf=WARMS_YOUR_PAWS)],
            events=[(0, 0, "Add Camera Zoom"), (1, 8, "Hey!", "GF", 0.6), (3, 8, "Hey!", "GF", 0.6),
            (4, 0, "Add Camera Zoom")]),
    Section("what does it cost", "F | Am | Gm | Bb | Dm | Dm | Bb C7 | F", fill=FILL,
            band=[Layer("tuba", bass="1.......1...5.<.", level=-1), Layer("guitar", chords="x.......x...x...", level=-8),
                  Layer("marimba", broken="x.xx.x.xx.x.xx.x", level=-9, side=0.3)],
            drums=dict(kick="x.......x.x.....", rim="....x.......x...", mugs="............x.x.", sleigh="x.o.x.o.x.o.x.o."),
            turns=[
        Turn(puffin='-:2 a5! a5 c6 a5:4 f5:2 a5'), Turn(bf='-:2 c5! c5 e5 c5:4 a4:2 c5'),
        Turn(walrus='-:2 g5! g5 bb5 g5:4 d5:2 g5'), Turn(bf='-:2 d5! d5 f5 d5:4 bb4:2 d5'),
        Turn(puffin='-:2 f5! f5 a5 f5:4 d5:2 f5'), Turn(bf='-:2 f5! f5 a5 f5:4 d5:2 f5'),
        Turn(bf='f5:2! d5:1 f5" bb5:2 d5 e5:1! g5" bb5 g5" e5:2 c5 | a5:2!+ f5:1 g5" a5 g5" f5 c5" f5:4!+_^ -',
             walrus="d5:4 f5 e5 c5 | a4:4 c5 f4 -"),
    ], events=[(4, 0, "Add Camera Zoom"), (7, 8, "Hey!", "GF", 0.6)]),
    Section("a warm corner", "Bbmaj7 | Am7 | Gm7 | C7sus4 C7", breath=4, loud=CALM, fill=FILL,
            band=[Layer("keys", chords="x-------x-------", level=-5, room=0.4), SNOW, TWINKLE,
            Layer("bass", bass="1-------5-------", level=-3)],
            drums=dict(sleigh="x...o...x...o...", rim="........x......."), turns=[
        Turn(gf="c5:4! - c5 - | f5:6! e5:2 c5:8"), Turn(bf="d5:4! f5 d5 - | g5:4! f5:2 e5 g5:4+ e5"),
    ], events=[(0, 0, "Set GF Speed", 2), (3, 8, "Set GF Speed", 1)]),
    Section("everybody orders", HOT + "|" + HOT, loud=LAST_REFRAIN,
            band=[RUN, PAH, STRUM, SNOW, SLURP, TWINKLE, Layer("brass", chords="............x-x-", level=-9, side=0.2)],
            drums=PARTY | dict(crash="x" + "." * 63, tambourine="..x...x...x...x.",
                               crowd="..x...x........." + "." * 16), fill=FILL, turns=[
        Turn(walrus=HOT_HOT_COCOA, puffin="-:16 | -:8 f5:2! a5 f5 - | -:16 | -:8 g5:2! bb5 g5 -"), Turn(bf=WARMS_YOUR_PAWS),
        Turn(bf=ANOTHER_ONE, walrus="a4:8 f4 | f4:6 -:10 | bb4:8 g4 | g4:6 -:10"),
        Turn(bf=REFILL, puffin="c5:4 - c5 - | f5:4 d5 - - | d5:4 bb4 c5 e5 | f5:8 -"),
    ], events=[(b, 0, "Add Camera Zoom") for b in (0, 4, 8, 12)] + [(b, 8, "Hey!", "", 0.6) for b in (1, 3, 9, 11, 15)]),
    Section("empty cups", "Bb C7 | F", loud=REFRAIN, band=[OOM, PAH, STRUM], drums=PARTY,
            fill=dict(kick="x...x...........", crash="....x...........", sleigh="x...x...x.x.x..."), turns=[
        Turn(walrus="bb4:2! d5 f5:4 e5:2 c5 bb4:4"), Turn(bf="a4:2! c5 f5:8+^ -:4"),
    ], events=[(1, 4, "Hey!", "", 1.2)]),
])
