"""The tom-cat rings twice and leaves; whoever still sings on the roof has to run.

Hook: "Run-run-RUN, run-run-RUN ... HOME!" The wheels' own rhythm, two short and one long, three steps up the street,
and a word to hang on to the pole with. The last time the fox is late: he runs in the gaps of the cat, then past him.
"""

from bands.tram import FILL, GLOW, HORNS, LAMPS, ONCE, PIANO, ROLLING, SLAP, STREET, WALK
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

STOP = "Dm7 | Dm7 | Dm7 | Dm7 | Gm7 | Gm7 | A7 | A7"
TICKET = "Gm7 | C7 | Fmaj7 | Bbmaj7 | Em7b5 | A7 | Dm7 | A7"
RUN = "Dm7 | Bbmaj7 | Gm7 | A7"
RUN_HOME = "Dm7 | Bbmaj7 | Gm7 A7 | Dm7"

RUN_FOR_IT = "a4:1! a4 c5:2 c5:1 c5 d5:2! d5:1 d5 f5:2 e5 d5 | f5:10! -:6"
AND_AGAIN = "bb4:1! bb4 d5:2 d5:1 d5 f5:2! f5:1 f5 a5:2 g5 f5 | e5:10! -:6"
HOME = """a4:1!+ a4 c5:2 c5:1 c5 d5:2!+ d5:1 d5 f5:2 e5 d5 | f5:6!+ a5:1 g5 f5:2 d5 c5 d5 |
          bb4:1!+ bb4 d5:2 g5:1 f5 d5:2 c#5:1! e5 a5:2 g5 e5 | d5:2! f5 a5:6+ -"""
STILL_RUNNING = """-:16 | -:4 bb4:1! c5 d5 f5 a5 g5 f5 d5 f5:2+ - | -:16 | -:4 a4:1! c#5 e5 g5 a5 g5 e5 c#5 a4:4_"""
HOME_AT_LAST = """d5:1!+ d5 f5:2 f5:1 f5 a5:2!+ a5:1 a5 a5:2 g5 f5 | a5:6!+ bb5:1 a5 f5:2 d5 f5:1 g5 a5 f5 |
                  g5:1!+ g5 bb5:2 bb5:1 a5 g5:2 e5:1! g5 a5:2 g5 e5 | d5:2! f5 a5:8+_ -:4"""
BELL = dict(ding="x.x." + "." * 28)
TRUMPET = Layer("trumpet", "-:16 | -:8 d5:1 f5 a5:2 g5:4 | -:16 | -:8 d5:1 f5 a5:2 g5:4 | -:16 | -:8 d5:1 g5 bb5:2 a5:4 | "
                           "-:16 | -:16", level=-6, side=-0.25, echo=0.15)
TRUMPET_ALONE = Layer("trumpet", "-:4 bb5:2 a5 g5:1 f5 d5:2 f5:4 | e5:3 c5:1 g4:4 -:8", level=-2, echo=0.3, room=0.4)

SONG = Song("Last Tram", tempo=116, swing=0.56, opponent="conductor", player="bf-roof", girlfriend="gf-roof", place="philly",
            speeds=(1.5, 1.9, 2.3), gaps=(0.4, 0.12, 0.0), sections=[
    Section("ding ding", RUN, loud=INTRO, band=[SLAP, PIANO, Layer("trumpet", RUN_FOR_IT + "|" + AND_AGAIN, level=-1)],
            drums=STREET | BELL, fill=FILL),
    Section("tickets, please", STOP, breath=4, band=[WALK, PIANO, TRUMPET], drums=STREET | dict(crash=ONCE), fill=FILL,
            turns=[
        Turn(conductor="-:2 d5! - f5 - d5 c5:1 d5 c5 a4 | c5:2 d5:4! -:10"),
        Turn(bf="-:2 d5! - f5 - d5 c5:1 d5 c5 a4 | c5:2 d5:4! -:10"),
        Turn(conductor="-:2 g5! - bb5 - g5 f5:1 g5 f5 d5 | f5:2 g5:4! -:10"),
        Turn(bf="-:2 a5! - g5 - e5 c#5:1 e5 c#5 a4 | c#5:2! e5 g5 a5:1 g5 e5:4_ -"),
    ]),
    Section("run for it", RUN + "|" + RUN_HOME, loud=REFRAIN, band=[SLAP, PIANO, GLOW, HORNS], fill=FILL,
            drums=ROLLING | BELL | dict(crash=ONCE, rise=ONCE),
            turns=[Turn(conductor=RUN_FOR_IT + "|" + AND_AGAIN), Turn(bf=HOME)],
            events=[(0, 0, "Philly Glow", 1), (1, 0, "Philly Glow", 2), (4, 0, "Philly Glow", 1), (5, 0, "Philly Glow", 2),
                    (7, 8, "Philly Glow", 0), (0, 0, "Add Camera Zoom"), (4, 0, "Add Camera Zoom")]),
    Section("a stop, and nobody gets in", "Gm7 | C7", band=[WALK, TRUMPET_ALONE], drums=STREET | BELL, loud=CALM),
    Section("the fox has lost his ticket", TICKET, band=[WALK, LAMPS, PIANO], fill=FILL, drums=ROLLING, turns=[
        Turn(bf="d5:3! bb4:1 d5:2 f5:4! e5:2 d5 c5 | e5:6! c5:2 g4:8_"),
        Turn(conductor="c5:3! a4:1 c5:2 e5:4! d5:2 c5 bb4 | d5:6! bb4:2 f4:8"),
        Turn(bf='bb4:2! d5:1" e5 g5:2 bb5:4! a5:1" g5 e5:2 d5 | c#5:2! e5:1 g5" a5:2 g5 e5:1 g5" e5 c#5" a4:4'),
        Turn(bf="f5:3!+ d5:1 f5:2 a5:4!+ g5:2 f5 e5 | c#5:2! e5 a5:4+_ -:8",
             conductor="d5:3 a4:1 d5:2 f5:4! e5:2 d5 c5 | a4:2 c#5 e5:4 -:8"),
    ], events=[(6, 0, "Add Camera Zoom")]),
    Section("the lights go by", "Bbmaj7 | C6 | Dm7 | A7", breath=6, loud=CALM,
            band=[GLOW, LAMPS, Layer("bass", bass="1-------5-------", level=-2)],
            drums=dict(rails="x.......x.......", hat="..x...x...x...x."), fill=FILL, turns=[
        Turn(gf="f5:6! d5:2 c5:8 | e5:6! c5:2 g4:8"), Turn(bf="f5:6! g5:2 a5:8_ | g5:2! e5 c#5 e5 a5:4+_ -"),
    ], events=[(0, 0, "Set GF Speed", 2), (3, 8, "Set GF Speed", 1)]),
    Section("everybody runs", RUN + "|" + RUN_HOME + "|" + RUN + "|" + RUN_HOME, loud=LAST_REFRAIN,
            band=[SLAP, PIANO, GLOW, HORNS, LAMPS], fill=FILL,
            drums=ROLLING | BELL | dict(crash="x" + "." * 63, clap="....x.......x...", crowd="." * 24 + "x...x..."), turns=[
        Turn(conductor=RUN_FOR_IT + "|" + AND_AGAIN), Turn(bf=HOME),
        Turn(conductor=RUN_FOR_IT + "|" + AND_AGAIN,
             bf=STILL_RUNNING),
        Turn(bf=HOME_AT_LAST, conductor="f4:8 a4 | d5:8 bb4 | d5:8 c#5 | a4:14 -:2"),
    ], events=[(b, 0, "Philly Glow", 1) for b in range(0, 16, 2)] + [(b, 0, "Philly Glow", 2) for b in range(1, 16, 2)]
            + [(b, 0, "Add Camera Zoom") for b in (0, 4, 8, 12)] + [(15, 12, "Philly Glow", 0)]),
    Section("doors closing", "Dm7 | Dm7", loud=REFRAIN, band=[SLAP, PIANO], drums=ROLLING,
            fill=dict(kick="x...x...........", ding="....x.x.........", crash="x..............."), turns=[
        Turn(conductor="a4:1! a4 c5:2 c5:1 c5 d5:2 f5:8"), Turn(bf="-:4 d5:2! - d5^ -:6"),
    ], events=[(1, 8, "Hey!", "", 0.8)]),
])
