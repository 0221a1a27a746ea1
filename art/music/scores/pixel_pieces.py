"""What the hand-held game plays by itself: under its talk, after a defeat, and when the fox gets up again."""

from bands.handheld import BASS, BEAT, COMP, RIPPLE, WALK
from song import Layer, Section, Song

HEARTS = "Bb | Gm7 | Cm7 | F7"
WAIT = "Dm9 | Am7 | Bbmaj7 | A7 | Fadd9 | Dm7 | Em7b5 | A7"
HUM = """a4:6 d5 f5:4 | e5:4 d5 c5:8 | d5:6 a4 bb4:4 | a4:12 -:4 |
         g4:6 a4 c5:4 | a4:4 g4 f4:8 | e4:6 g4 e4:4 | a4:12 -:4"""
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
        Section("up", "D", band=[BASS, Layer("lead", "a4:1 d5 f#5 a5 f#5:2 a5 d6:8", level=-1, room=0.0)],
                drums=BEAT | dict(coin="......x.........")),
    ]),
]
