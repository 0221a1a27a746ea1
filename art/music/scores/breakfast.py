"""For the pause menu: sun on the quay, fresh bread, somebody already whistles."""

from song import Layer, Section, Song

BREAD = "D | Gmaj7 | D | A7 | Bm7 | G | A7 | D"
HONEY = "G | A | F#m7 | Bm7 | G | A7 | D | D"
TUNE = """f#5:2 a5 f#5 d5 a4:4 d5 | b4:2 d5 g5 d5 b4:8 | f#5:2 a5 f#5 d5 a4:4 f#4 | g4:2 a4 b4 c#5 e5:8 |
          d5:3 f#5 a5:2 f#5:4 d5 | b4:3 d5 g5:2 d5:4 b4 | c#5:2 e5 g5 e5 c#5:4 a4 | d5:4 f#5 d5:8"""
SECOND = """g5:6 f#5:2 e5:4 d5 | e5:6 c#5:2 a4:8 | c#5:6 e5:2 c#5:4 a4 | b4:4 d5 f#5:8 |
            g5:6 f#5:2 e5:4 d5 | e5:4 a5 g5:2 e5 c#5:4 | d5:12 -:4 | -:16"""

SKIP = dict(kick="x.......x.x.....", rim="....x.......x..o", shaker="x.oox.oox.oox.oo")
STRUM = Layer("guitar", chords="x..ox.o.x..ox.o.", level=-10, side=-0.35)
BASS = Layer("bass", bass="1---5---8---5-<-", level=-4)
OFFBEATS = Layer("accordion", chords="..x...x...x...x.", level=-14, side=0.35, shorten=0.6)

SONG = Song("Breakfast", tempo=108, swing=0.58, loops=True, drums=-10,
            music=("music/breakfast.ogg", "shared/music/breakfast.ogg"), sections=[
    Section("bread", BREAD, band=[STRUM, BASS, Layer("marimba", TUNE, level=-2, room=0.3, echo=0.15)], drums=SKIP),
    Section("honey", HONEY, band=[STRUM, BASS, OFFBEATS, Layer("whistle", SECOND, level=-4, room=0.4, echo=0.2),
                                  Layer("marimba", broken="x.x.x.x.x.x.x.x.", level=-14, octave=1, side=0.3)], drums=SKIP),
    Section("more bread", BREAD, band=[STRUM, BASS, Layer("accordion", TUNE, level=-3),
                                       Layer("keys", chords="x-------x-------", level=-13)],
            drums=SKIP | dict(tambourine="..x...x...x...x.")),
    Section("more honey", HONEY, band=[STRUM, BASS, OFFBEATS, Layer("whistle", SECOND, level=-4, room=0.4, echo=0.2),
                                       Layer("keys", chords="x-------x-------", level=-13)], drums=SKIP),
])
