"""Under the tin admiral's speeches: polished boots, a drum that waits, a horn that can't."""

from bands.tin import MARCH, OOM, PAH, ROLL
from song import Layer, Section, Song

SONG = Song("Before the Parade", tempo=126, tail=0.8, music=("music/DISTORTO.ogg",), sections=[
    Section("attention", "Gm | Gm | D7 | D7 | Gm | Eb | D7 | Gm", drums=MARCH,
            fill=ROLL | dict(big_drum="x.......x......."), band=[
        OOM, PAH, Layer("piccolo", """g4:3 bb4:1 d5:4 g4:3 bb4:1 d5:4 | eb5:2 d5 c5 bb4 a4:4 - |
                                     f#4:3 a4:1 d5:4 f#4:3 a4:1 d5:4 | c5:2 bb4 a4 g4 f#4:4 - | g4:3 bb4:1 d5:4 g5:4 - | g5:2 f5 eb5 d5 eb5:4 - |
                                     d5:2 c5 a4 f#4 a4 c5 d5 f#5 | g5:4 d5 g4 -""", level=-3)]),
])
