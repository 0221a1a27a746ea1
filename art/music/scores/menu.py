"""The town's own tune. Four bars gather the band while the title's lines appear; on beat 17 the tune begins."""

from song import Layer, Section, Song

TUNE = """a4:3 d5 f5:2 e5 d5 c5:4 | d5:3 a4 -:2 a4 bb4 a4:4 | g4:3 a4 c5:2 a4 g4 f4:4 | e4:3 g4 e4:2 a4:8 |
          a4:3 d5 f5:2 e5 d5 c5:4 | d5:3 f5 -:2 f5 g5 a5:4 | bb5:3 a5 g5:2 f5 e5 d5:4 | e5:3 c#5 a4:2 d5:8"""
UNDER_TUNE = "Dm9 | Bbmaj7 | Fadd9 | C6 A7 | Dm9 | Bbmaj7 | Gm7 | A7 Dm"
WATER = """f5:6 d5:2 c5:4 d5 | e5:6 c5:2 g4:8 | c5:6 a4:2 g4:4 a4 | d5:3 e5 f5:10 |
           f5:6 d5:2 c5:4 d5 | g5:6 e5:2 c5:8 | d5:3 c5 bb4:2 a4:4 g4 | a4:3 b4 c#5:2 e5:8"""
UNDER_WATER = "Bbmaj7 | C6 | Am7 | Dm9 | Bbmaj7 | C6 | Gm9 | A7sus4 A7"

STRUM = "..x...x...x..x.."
GROOVE = dict(kick="x.....x.x.......", snare="....x.......x...", hat="x.o.x.o.x.o.x.oo", shaker="o.x.o.x.o.x.o.x.")
ONCE = "x" + "." * 127

SONG = Song("Harbour Lights", tempo=102, swing=0.57, loops=True, music=("music/freakyMenu.ogg",), sections=[
    Section("lamps are lit", "Dm9 | Bbmaj7 | Fadd9 | A7",
            band=[Layer("keys", chords="x-------x-----o-", level=-6, room=0.4),
                  Layer("marimba", broken="x..x..x...x..x..", level=-7, octave=1, echo=0.3, side=0.3),
                  Layer("bass", notes="-:16 | -:16 | f2:6 f2:2 c3:4 f2 | a2:6 a2:2 e2:4 c#3", level=-4)],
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
                  Layer("brass", chords="......x...x.....", level=-9, side=0.35),
                  Layer("bass", bass="1--1--5.1--.5.<.", level=-3),
                  Layer("guitar", chords=STRUM, level=-8, side=-0.4),
                  Layer("pad", chords="x---------------", level=-13, ducked=0.6)],
            drums=GROOVE | dict(clap="....x.......x...", tambourine="..x...x...x...x.", crash=ONCE, rise=ONCE),
            fill=dict(kick="x.....x.........", snare="....x...x.......", crash="............x...",
                high_tom="..........xx....")),
])
