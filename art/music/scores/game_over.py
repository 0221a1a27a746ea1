"""The owl hums the town's tune at half its pace until the fox gets up again."""

from song import Layer, Section, Song

NIGHT = "Dm9 | Bbmaj7 | Fadd9 | C6 | Gm9 | C7 | Dm9 | A7"
HUM = """a4:8 a4:4 c5 | f5:8 d5 | e5:6 d5:2 c5:4 a4 | g4:16 |
         bb4:8 bb4:4 d5 | g5:8 e5 | f5:6 e5:2 d5:4 c#5 | a4:16"""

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
    Section("up", "F", band=[Layer("accordion", "c5:2 c5:1 d5 a5:3 f5:1 a5:8", level=-1, room=0.4),
                             Layer("synth", chords="x---x-x---------", level=-9, room=0.3),
                             Layer("bass", bass="1---1-8---------", level=-3)],
            drums=dict(kick="x...x.x.........", snare="..xxx.x.........", crash="......x.........",
            tambourine="x.x.x.x.........")),
])
SONGS = [WAITING, AGAIN]
