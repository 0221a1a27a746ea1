"""Under every new chart in the editor: plain bars that are easy to count."""

from song import Layer, Section, Song

SONG = Song("Test", tempo=150, loops=True, finished=True, drums=-9, music=("songs/test/Inst.ogg",), sections=[
    Section("workbench", "Am7 | Fmaj7 | C | G" + " | Am7 | Fmaj7 | C | G" * 3,
            band=[Layer("keys", chords="x-----x---x-----", level=-8), Layer("bass", bass="1---1-5-1---5-<-", level=-3),
                  Layer("marimba", broken="x.x.x.x.x.x.x.x.", level=-9, octave=1, side=0.3)],
            drums=dict(kick="x.......x.......", snare="....x.......x...", hat="x...x...x...x...",
                       crash="x" + "." * 63), plain=True),
])
