"""The first lesson: the owl sings each arrow by itself, then two, then a tune. The player answers."""

from song import Layer, Section, Song, Turn

SWAY = "Fmaj7 | Dm7 | Gm7 | C7sus4 C7"

SONG = Song("Tutorial", tempo=100, opponent="gf", speeds=(1.3, 1.6, 2.0), sections=[
    Section("doors", "Fmaj7 | Dm7 | Gm7 | C7sus4 C7",
            band=[Layer("keys", chords="x-----o-----x---", level=0.5), Layer("bass", bass="1-----5-1---5---")],
            drums=dict(kick="x.......x.......", rim="....x.......x...", shaker="x.o.x.o.x.o.x.o.")),
    Section("lesson", SWAY + "|" + SWAY,
            band=[Layer("keys", chords="x-----o-----x---", level=0.5), Layer("bass", bass="1-----5-1---5---")],
            drums=dict(kick="x.......x.......", rim="....x.......x...", shaker="x.o.x.o.x.o.x.o."),
            turns=[Turn(gf="f4:4 f4 f4 f4 | d4 d4 d4 d4"), Turn(bf="f4:4 f4 f4 f4 | d4 d4 d4 d4"),
                   Turn(gf="a4:4 c5 a4 c5 | d5 c5 a4 f4"), Turn(bf="a4:4 c5 a4 c5 | d5 c5 a4 f4")]),
])
