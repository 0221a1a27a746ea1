"""Behind the hero there was never anybody, only a bug. It knows one tune, his, and it hangs.

Hook: the level-up that never ends: "Look-at-my HAI-HAI-HAI-HAI-HAI". The long shining note sticks and stutters, slips
a half step and sticks again. Its saved game ends on wrong notes, and the fox puts them right; for a bar the whole
machine hangs on one. Then the tune runs backwards, until somebody pulls the batteries out in the middle of a word.
"""

from bands.handheld import BEAT, COMP, DRIVE, FILL, FLOOR, ONCE, PLAYERS, RIPPLE, RUN
from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, Layer, Section, Song, Turn

LOOP = "Bbm | Gb | Ebm | F7"
ERROR = "Bbm | Bbm | Bm | Bm | Bbm | Bbm | F7 | F7"

HANGS = "-:1 f4! bb4 db5 f5:3! f5 f5 e5:1 f5:2 | -:1 gb4! bb4 db5 gb5:3! gb5 gb5 f5:1 gb5:2"
AND_HANGS = "-:1 gb4! bb4 eb5 gb5:2! gb5 ab5 gb5 f5 eb5 | f5:2! f5 e5 f5 a4:4! -"
REBOOT = """-:1 f4! bb4 db5 f5:2!+ db5:1 f5:2 db5:1 f5:2 db5:1 e5 f5:2 |
            -:1 gb4! bb4 db5 gb5:2!+ db5:1 gb5:2 db5:1 gb5:2 db5:1 f5 gb5:2 |
            -:1 gb4! bb4 eb5 gb5:2!+ eb5:1 gb5:2 ab5 gb5 f5:1 eb5:2 | f5:2! eb5 c5 eb5 a4:4+_ -"""
REPAIR = """-:1 f4! bb4 db5 f5 db5 bb4 f5:2 db5:1 f5:2 db5:1 e5 f5:2 |
            -:1 gb4! bb4 db5 gb5 db5 bb4 gb5:2 db5:1 gb5 db5 bb4 f5 gb5:2 |
            -:1 gb4! bb4 eb5 gb5:1 eb5 bb4 gb5:2 eb5:1 bb5:2 ab5:1 gb5 f5:2 |
            f5:1! a4 c5 eb5 f5:2 e5 f5:1 eb5 c5 eb5 a4:4+_"""
BACKWARDS = """f5:2!+ e5:1 f5:2 db5:1 f5:2 db5:1 f5:3! db5:1 bb4 f4 - |
               gb5:2!+ f5:1 gb5:2 db5:1 gb5:2 db5:1 gb5:3! db5:1 bb4 gb4 - |
               gb5:2!+ f5:1 gb5:2 eb5:1 ab5:2 eb5:1 gb5:3! eb5:1 bb4 gb4 - |
               f5:2!+ e5:1 f5:2 c5:1 a5:2 f5:1 eb5:3! c5:1 a4 f4 -"""
BEEP = Layer("reed", "-:12 e6:1 - e6 - | -:16 | -:12 e6:1 - e6 - | -:16", level=-9, side=0.5)
EVERYBODY = [DRIVE, COMP, RIPPLE, BEEP, Layer("lead", "f5:8 db5 | gb5 db5 | eb5 gb5 | f5 eb5", level=-9, room=0.0)]

SONG = Song("Thorns", tempo=160, opponent="glitch-pixel", player="bf-pixel", girlfriend="gf-pixel", place="schoolEvil",
    voices=PLAYERS,
            speeds=(2.0, 2.5, 3.0), gaps=(0.36, 0.15, 0.0), tail=1.0, sections=[
    Section("the screen tears", LOOP, loud=INTRO, band=[DRIVE, Layer("lead", HANGS + "|" + AND_HANGS, level=-1)], fill=FILL,
            drums=dict(pixel_kick="x...x...x...x...", pixel_snare="................|............xxxx"),
            events=[(3, 8, "Trigger BG Ghouls")]),
    Section("wrong level", ERROR, breath=4, band=[DRIVE, BEEP, COMP], drums=RUN | dict(pixel_crash=ONCE), fill=FILL, turns=[
        Turn(glitch="bb4:2! bb4:1 bb4 db5:2 f5 - e5 f5 db5 | bb4:1! db5 bb4 db5 f5:2 - bb4:4 -"),
        Turn(bf="bb4:2! bb4:1 bb4 db5:2 f5 - e5 f5 db5 | bb4:1! db5 bb4 db5 f5:2 - bb4:4 -"),
        Turn(glitch="bb4:2! bb4:1 bb4 db5:2 f5 - e5 f5 ab5 | bb5:1! ab5 f5 ab5 bb5:2 - f5:4 -"),
        Turn(bf="a4:2! a4:1 c5 eb5:2 f5 - gb5 f5 eb5 | a5:1! f5 eb5 f5 a5:2 f5 c5:1 eb5 f5 eb5 a4:4+_"),
    ], events=[(2, 0, "Screen Shake", "0.2, 0.01", ""), (4, 0, "Trigger BG Ghouls")]),
    Section("it hangs", LOOP + "|" + LOOP, loud=REFRAIN, band=[DRIVE, COMP, RIPPLE, BEEP],
            drums=BEAT | dict(pixel_crash=ONCE), fill=FILL,
            turns=[Turn(glitch=HANGS + "|" + AND_HANGS), Turn(bf=REBOOT)],
            events=[(b, 0, "Add Camera Zoom") for b in range(0, 8, 2)] + [(3, 8, "Screen Shake", "0.2, 0.008",
            "0.2, 0.004")]),
    Section("corrupted save", "Bbm | Bbm | Gb | Gb | Ebm | Ebm | F7 | F7", band=[DRIVE, RIPPLE], drums=FLOOR, fill=FILL,
            turns=[
        Turn(glitch="f5:2! db5 bb4 db5 f5:1 e5 f5 e5 e5:4!"),
        Turn(bf='f5:2! db5:1 f5" bb4:2 db5:1 bb4" f5:1! gb5 f5 db5 f5:4!+'),
        Turn(glitch="gb5:2! db5 bb4 db5 gb5:1 g5 gb5 g5 g5:4!"),
        Turn(bf='gb5:2! db5:1 gb5" bb4:2 db5:1 bb4" gb5:1! ab5 gb5 db5 gb5:4!+'),
        Turn(glitch="bb5:2! gb5 eb5 gb5 bb5:1 a5 bb5 a5 a5:4!"),
        Turn(bf='bb5:2! gb5:1 bb5" eb5:2 gb5:1 eb5" bb5:1! ab5 gb5 eb5 bb5:4!+'),
        Turn(glitch="a5:2! f5 eb5 c5 b4:4! -"), Turn(bf="a5:1! f5 eb5 c5 a4 c5 eb5 f5 a5:4+ f5+"),
    ], events=[(0, 0, "Trigger BG Ghouls"), (4, 0, "Add Camera Zoom")]
            + [(b, 12, "Screen Shake", "0.2, 0.006", "0.2, 0.003") for b in (0, 2, 4)]),
    Section("a face in the static", "Gb | Ab | Bbm | Bbm", breath=4, loud=CALM,
            band=[Layer("triangle", bass="1-------1-------", level=0), RIPPLE],
            drums=dict(pixel_hat="x.......x..x...."), fill=FILL, turns=[
        Turn(glitch="-:1 f4! bb4 db5 f5:8! -:4 | -:1 eb4! ab4 c5 eb5:8! -:4"),
        Turn(bf="-:1 f4! bb4 db5 f5:12!_ & -:3 db5 bb4 - | bb5:2! f5 db5 f5 bb4 db5 f5 ab5"),
    ], events=[(0, 0, "Set GF Speed", 2), (3, 8, "Set GF Speed", 1)]),
    Section("game over, game over", LOOP + "|" + LOOP + "|" + LOOP, loud=LAST_REFRAIN, band=EVERYBODY,
            drums=RUN | dict(pixel_crash="x" + "." * 31), fill=FILL, turns=[
        Turn(glitch=HANGS + "|" + AND_HANGS), Turn(bf=REPAIR),
        Turn(glitch=HANGS + "|" + AND_HANGS,
             bf="""bb4:2!+ db5 f5 db5 bb4:1 db5 f5 db5 bb5:2+ f5" | bb4:2!+ db5 gb5 db5 bb4:1 db5 gb5 db5 bb5:2+ gb5 |
                   bb4:2!+ eb5 gb5 eb5 bb4:1 eb5 gb5 eb5 bb5:2+ gb5 | a4:2! c5 eb5 c5 f5:1 eb5 c5 eb5 a4:4+_"""),
    ], events=[(b, 0, "Add Camera Zoom") for b in range(0, 12, 2)] + [(b, 0, "Trigger BG Ghouls") for b in (0, 8)]
            + [(b, 8, "Screen Shake", "0.2, 0.008", "0.2, 0.004") for b in (3, 11)]),
    Section("nothing moves", "F7", loud=REFRAIN, band=[Layer("lead", "f5:1 " * 16, level=0, room=0.0),
            Layer("triangle", bass="1111111111111111", level=0, room=0.0)], drums=dict(pixel_snare="xxxxxxxxxxxxxxxx"),
            events=[(0, 0, "Screen Shake", "1.4, 0.004", "1.4, 0.002")]),
    Section("once more from the end", LOOP, loud=LAST_REFRAIN, band=EVERYBODY, drums=RUN | dict(pixel_crash="x" + "." * 31),
            fill=FILL, turns=[
        Turn(bf=BACKWARDS, glitch="bb4:2 bb4 bb4 bb4 -:8 |" * 3 + "a4:2 a4 a4 a4 -:8"),
    ], events=[(0, 0, "Add Camera Zoom"), (2, 0, "Add Camera Zoom"), (3, 8, "Trigger BG Ghouls")]),
    Section("the batteries", "Bbm | Bb", loud=REFRAIN, band=[Layer("triangle", bass="1.8.1.8.........", level=0), Layer(
        "lead", "-:16 | -:8 f5:1 bb5 d6 f6:5", level=-3)],
            drums=dict(pixel_kick="x...x...........", coin="................|........x......."), turns=[
        Turn(glitch="-:1 f4! bb4 db5 f5:2 f5 -:8"), Turn(bf="-:1 f4! bb4 d5 f5:4!+_^ -:8"),
    ], events=[(1, 8, "Hey!", "", 1.0)]),
])
