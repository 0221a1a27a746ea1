"""The owl hums the town's tune at half its pace until the fox gets up again."""

from song import Layer, Section, Song

NIGHT = "Dm9 | Am7 | Bbmaj7 | A7 | Fadd9 | Dm7 | Em7b5 | A7"
HUM = """a4:6 d5 f5:4 | e5:4 d5 c5:8 | d5:6 a4 bb4:4 | a4:12 -:4 |
         g4:6 a4 c5:4 | a4:4 g4 f4:8 | e4:6 g4 e4:4 | a4:12 -:4"""

BED = [Layer("keys", chords="x-------o-------", level=-9, room=0.5), Layer("pad", chords="x---------------", level=-14),
       Layer("owl", HUM, level=-2, room=0.5, echo=0.2)]
SNAPS = dict(rim="....x.......x...", kick="x.......o.......")

WAITING = Song("Lost Voice", tempo=100, swing=0.6, loops=True, drums=-12, music=("music/gameOver.ogg",), sections=[
    Section("alone", NIGHT, band=BED + [Layer("bass", bass="1---------------", level=-5)], drums=SNAPS),
    Section("not alone", NIGHT, band=BED + [Layer("bass", bass="1-----5-8---5-<-", level=-4),
                                            Layer("guitar", broken="x.x.x.x.x.x.x.x.", level=-11, side=-0.3, echo=0.2)],
            drums=SNAPS | dict(shaker="x.oox.oox.oox.oo", kick="x.....x.x.......")),
])
AGAIN = Song("Once More", tempo=100, swing=0.5, tail=0.8, music=("music/gameOverEnd.ogg",), sections=[
    Section("up", "D", band=[Layer("accordion", "a4:1 d5 f#5 a5 f#5:2 a5 d6:8", level=-1, room=0.4),
                             Layer("synth", chords="x---x-x---------", level=-9, room=0.3),
                             Layer("bass", bass="1---1-8---------", level=-3)],
            drums=dict(kick="x...x.x.........", snare="..xxx.x.........", crash="......x.........",
            tambourine="x.x.x.x.........")),
])
SONGS = [WAITING, AGAIN]
