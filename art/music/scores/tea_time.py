"""For the pause menu: the kettle, a few slow chords, rain at the window."""

from song import Layer, Section, Song

STEAM = "Fmaj9 | Em7 | Dm9 | G13 | Em7 | A7b9 | Dm9 | G7sus4"
BISCUITS = "Cmaj7 | Bm7b5 E7 | Am7 | Gm7 C7 | Fmaj7 | Fm6 | Em7 A7 | Dm7 G7"
TUNE = """a4:3 c5 e5:4 d5:2 c5:4 | b4:6 g4:2 b4:8 | f4:3 a4 c5:4 e5:2 d5:4 | b4:6 a4:2 e5:8 |
          g5:3 e5 d5:4 b4:2 g4:4 | a4:2 c#5 e5 g5 e5:8 | f5:3 e5 c5:4 a4:2 c5:4 | d5:6 c5:2 d5:8"""
SECOND = """e5:4 g5:2 e5 b4:8 | d5:2 f5 d5 b4 g#4:4 b4 | c5:6 b4:2 a4:8 | bb4:2 d5 f5 d5 e5:4 c5 |
            a4:4 c5:2 a4 e5:8 | ab4:4 c5:2 ab4 d5:8 | b4:4 g4 c#5 e5 | f5:4 d5 b4:8"""

BRUSHES = dict(kick="x.......o.x.....", rim="....o.......o...", shaker="x.oox.oox.oox.oo")
CHORDS = Layer("keys", chords="x--x------x-----", level=-10, room=0.35)
BASS = Layer("bass", bass="1-----5-8---5-<-", level=-4)
WARM = Layer("pad", chords="x---------------", level=-16)

SONG = Song("Tea Time", tempo=84, swing=0.62, loops=True, drums=-15,
            music=("music/tea-time.ogg", "shared/music/tea-time.ogg"), sections=[
    Section("steam", STEAM, band=[CHORDS, BASS, WARM, Layer("guitar", TUNE, level=-3, echo=0.2, room=0.3)], drums=BRUSHES),
    Section("biscuits", BISCUITS, band=[CHORDS, BASS, WARM, Layer("whistle", SECOND, level=-5, echo=0.25, room=0.45)],
            drums=BRUSHES),
    Section("steam again", STEAM, band=[CHORDS, BASS, WARM, Layer("marimba", TUNE, level=-2, echo=0.3, room=0.35),
                                        Layer("guitar", broken="x...x...x...x...", level=-12, side=-0.4)], drums=BRUSHES),
])
