"""What the hand-held game plays by itself: under its talk, after a defeat, and when the fox gets up again."""

from bands.handheld import BASS, BEAT, COMP, RIPPLE, WALK
from song import Layer, Section, Song

HEARTS = "Bb | Gm7 | Cm7 | F7"
WAIT = "Dm9 | Bbmaj7 | Fadd9 | C6 | Gm9 | C7 | Dm9 | A7"
HUM = """a4:8 a4:4 c5 | f5:8 d5 | e5:6 d5:2 c5:4 a4 | g4:16 |
         bb4:8 bb4:4 d5 | g5:8 e5 | f5:6 e5:2 d5:4 c#5 | a4:16"""
SANDWICH = """f5:2 - d5 f5 bb5:4 a5:2 g5 | f5:2 - d5 bb4 d5:4 - | eb5:2 - c5 eb5 g5:4 f5:2 eb5 | d5:2 - c5 a4 c5:4 - |
              f5:2 - d5 f5 bb5:4 a5:2 g5 | f5:2 - g5 a5 bb5:4 - | g5:2 - eb5 c5 a5:4 f5:2 eb5 | d5:2 c5 bb4:4 -:8"""
SOUR = """f5:2 - db5 f5 bb5:4 a5:2 gb5 | f5:2 - db5 bb4 e5:4 - | eb5:2 - c5 eb5 gb5:4 f5:2 eb5 | db5:2 - c5 a4 c5:4 - |
          f5:2 - db5 f5 bb5:4 a5:2 gb5 | f5:2 f5 f5 f5 e5:4 - | gb5:2 - eb5 c5 a5:4 f5:2 eb5 | db5:2 c5 bb4:4 -:8"""
TICKS = dict(pixel_hat="x...x...x...x...", pixel_kick="x.......x.......")

SONGS = [
    Song("Lunchbox", tempo=118, loops=True, drums=-14, music=("music/Lunchbox.ogg",), sections=[
        Section("bread", HEARTS + "|" + HEARTS, band=[WALK, COMP, Layer("lead", SANDWICH, level=-2, room=0.0)], drums=TICKS),
        Section("apple", HEARTS + "|" + HEARTS, band=[WALK, COMP, Layer("reed", SANDWICH, level=-3, octave=1, room=0.0),
            RIPPLE], drums=TICKS),
    ]),
    Song("Lunchbox, forgotten", tempo=84, loops=True, drums=-12, music=("music/LunchboxScary.ogg",), sections=[
        Section("mould", "Bbm | Bbm | Ebm | F7 | Bbm | E | Ebm | F7",
            drums=dict(pixel_kick="x.....x.........", pixel_hat="x..x..x...x..x.."),
                band=[Layer("triangle", bass="1-------1-5-....", level=0),
                Layer("lead", SOUR, level=-3, octave=-1, echo=0.3),
                      Layer("reed", "-:16 | -:12 e6:1 - e6 - | -:16 | -:16 | -:16 | -:12 e6:1 - e6 - | -:16 | -:16",
                      level=-10, side=0.5)]),
    ]),
    Song("Continue?", tempo=100, loops=True, drums=-14, music=("music/gameOver-pixel.ogg",), sections=[
        Section("ten, nine, eight", WAIT, drums=TICKS, band=[
            Layer("triangle", bass="1-------5-------", level=0), Layer("lead", HUM, level=-3, room=0.0),
            Layer("reed", broken="x.x.x.x.x.x.x.x.", level=-11, side=0.3, echo=0.2)]),
    ]),
    Song("Continue!", tempo=100, tail=0.6, music=("music/gameOverEnd-pixel.ogg",), sections=[
        Section("up", "F", band=[BASS, Layer("lead", "c5:2 c5:1 d5 a5:3 f5:1 a5:8", level=-1, room=0.0)],
                drums=BEAT | dict(coin="......x.........")),
    ]),
]
