"""To set the delay by: nothing but the beat, dry and at once, a higher knock on every first.

Players have set theirs by the file as it is.
"""

from song import Layer, Section, Song

SONG = Song("Metronome Street", tempo=128, loops=True, finished=True, drums=-6,
            music=("music/offsetSong.ogg",), sections=[
    Section("tick", "Am7 | Fmaj7 | Dm7 | E7" + " | Am7 | Fmaj7 | Dm7 | E7" * 3,
            band=[Layer("marimba", chords="x---o---o---o---", level=-4, room=0),
                  Layer("bass", bass="1---1---1---1---", level=-4, room=0, shorten=0.5)],
            drums=dict(kick="x...x...x...x...", rim="x...............", hat="x...x...x...x...", snare="....x.......x..."),
            plain=True),
])
