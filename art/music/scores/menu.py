"""The town's own tune. Four bars gather the band while the title's lines appear; on beat 17 the tune begins.

Hook: "HUM-dinger HAR-bour": the name of the place, as one would call it from a boat. The owl hums the same five notes after a
defeat, at half the pace.
"""

from song import Layer, Section, Song

TUNE = """c5:4 c5:2 d5 a5:4 f5 | g5:3 f5:1 d5:2 f5 c5:8 | d5:4 d5:2 f5 bb5:4 g5 | a5:3 g5:1 e5:2 g5 c5:8 |
          c5:4 c5:2 d5 a5:4 f5 | c6:3 bb5:1 a5:2 f5 d5:8 | bb4:2 d5 g5 f5 e5 d5 c5 e5 | f5:12 -:4"""
UNDER_TUNE = "F | Dm7 | Bbmaj7 | C7 | F | Dm7 | Gm7 C7 | F"
WATER = """f5:6 d5:2 c5:4 d5 | e5:6 c5:2 g4:8 | c5:6 a4:2 g4:4 a4 | d5:3 e5 f5:10 |
           f5:6 d5:2 c5:4 d5 | g5:6 e5:2 c5:8 | d5:3 c5 bb4:2 a4:4 g4 | bb4:3 c5 d5:2 e5:8"""
UNDER_WATER = "Bbmaj7 | C6 | Am7 | Dm9 | Bbmaj7 | C6 | Gm9 | C7sus4 C7"

STRUM = "..x...x...x..x.."
GROOVE = dict(kick="x.....x.x.......", snare="....x.......x...", hat="x.o.x.o.x.o.x.oo", shaker="o.x.o.x.o.x.o.x.")
ONCE = "x" + "." * 127

SONG = Song("Harbour Lights", tempo=102, swing=0.57, loops=True, music=("music/freakyMenu.ogg",), sections=[
    Section("lamps are lit", "Dm9 | Bbmaj7 | Fadd9 | C7",
            band=[Layer("keys", chords="x-------x-----o-", level=-6, room=0.4),
                  Layer("marimba", broken="x..x..x...x..x..", level=-7, octave=1, echo=0.3, side=0.3),
                  Layer("bass", notes="-:16 | -:16 | f2:6 f2:2 c3:4 f2 | c3:6 c3:2 g2:4 e2", level=-4)],
            drums=dict(kick="x...............|x...............|x.......x.......|x...x...x...x...",
                       rim="................|....o.......o...|....x.......x...|....x.......x...",
                       hat="................|................|x.o.x.o.x.o.x.o.|x.o.x.o.x.o.x.o.",
                       snare="................|................|................|........x.x.xxxx")),
    Section("tune", UNDER_TUNE,
            band=[Layer("accordion", TUNE, room=0.2, echo=0.12),
                  Layer("bass", bass="1--1--5.1--.5.<.", level=-3),
                  Layer("guitar", chords=STRUM, level=-8, side=-0.4),
                  Layer("pad", chords="x---------------", level=-14, ducked=0.5)],
            drums=GROOVE | dict(crash=ONCE, rise=ONCE),
            fill=dict(kick="x.....x.x.......", snare="....x.....x.xxxx", high_tom="........x.......")),
    Section("water", UNDER_WATER,
            band=[Layer("whistle", WATER, level=-3, room=0.45, echo=0.25),
                  Layer("keys", chords="x--x--x---x-----", level=-11, side=0.2),
                  Layer("bass", bass="1-----5-8---5-<-", level=-3),
                  Layer("pad", chords="x---------------", level=-13, ducked=0.4)],
            drums=dict(kick="x.......x.x.....", rim="....x.......x..o", shaker="o.x.o.x.o.x.o.x.", hat="..x...x...x...x."),
            fill=dict(kick="x...x...x...x...", snare="x...x...x.x.xxxx")),
    Section("everybody", UNDER_TUNE,
            band=[Layer("accordion", TUNE, room=0.2, echo=0.12),
                  Layer("synth", TUNE, level=-6, octave=1, room=0.35),
                  Layer("owl", TUNE, level=-6, side=-0.2, room=0.3),
                  Layer("brass", chords="......x...x.....", level=-9, side=0.35),
                  Layer("bass", bass="1--1--5.1--.5.<.", level=-3),
                  Layer("guitar", chords=STRUM, level=-8, side=-0.4),
                  Layer("pad", chords="x---------------", level=-13, ducked=0.6)],
            drums=GROOVE | dict(clap="....x.......x...", tambourine="..x...x...x...x.", crash=ONCE,
                               rise=ONCE, crowd="." * 24 + "x.x....."),
            fill=dict(kick="x.....x.........", snare="....x...x.......", crash="............x...",
                high_tom="..........xx....")),
])
