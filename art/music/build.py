#!/usr/bin/python3
"""Makes songs out of their scores: ./build.py [name ...]

For each score: instrumental, both voice tracks and a chart per difficulty, in the game's folders.
"""

import importlib
import sys
import time
from pathlib import Path

import charts
import studio
from dsp import decibels, loudness
from harmony import clashes
from measure import report
from song import sung_notes

HERE = Path(__file__).resolve().parent
ASSETS = HERE.parent.parent / "assets"
EXAMPLES = HERE.parent.parent / "examples"
MUSIC_LOUDNESS = -15.5      # about as loud as a song with its singers


def write_charts(song, folder):
    """Charts are refused when two hands could not play them."""
    name = song.title.lower().replace(" ", "-")
    notes, stage = sung_notes(song)
    wrong = []
    for level, ending in enumerate(charts.DIFFICULTIES):
        wrong += [f"{song.title}{ending}: {c}" for c in charts.complaints(song, notes, level)]
        charts.write(charts.chart(song, notes, stage, level), folder / "data" / name / f"{name}{ending}.json")
        played = charts.player_notes(song, notes, level)
        print(f"  {ending or '-normal':8} {len(played):4} notes for the player")
    if wrong:
        sys.exit("\n".join(wrong))


def write_sound(song, folder):
    name = song.title.lower().replace(" ", "-")
    sides = {"Voices": [s for s in studio.singers.SINGERS if s != "bf"], "Voices2": ["bf"]}
    tracks = {key: studio.even(studio.sing_side(song, names), studio.VOICE_CEILING) for key, names in sides.items()}
    band = studio.make_room(studio.play_band(song), sum(tracks.values()))
    tracks["Inst"] = studio.even(band, studio.BAND_CEILING)
    for key, track in tracks.items():
        studio.save(track, folder / "songs" / name / f"{key}.ogg", song.quality[key != "Inst"], song.title)


def write_music(song, folder):
    track = studio.even(studio.play_loop(song) if song.loops else studio.play_band(song), 0.8, MUSIC_LOUDNESS)
    for path in song.music:
        studio.save(track, folder / path, 3, song.title)
    print(f"  {loudness(track):.1f} LUFS, peak {decibels(abs(track).max()):.1f} dB")


def build(song, sound=True):
    began = time.time()
    folder = EXAMPLES / song.mod if song.mod else ASSETS
    print(f"{song.title}: {song.bars()} bars, {song.length():.1f} s")
    for clash in clashes(song):
        print("  ~", clash)
    if song.music:
        return write_music(song, folder)
    write_charts(song, folder)
    if sound:
        write_sound(song, folder)
        report(song, folder)
        print(f"  made in {time.time() - began:.0f} s")


if __name__ == "__main__":
    wanted = [a for a in sys.argv[1:] if not a.startswith("-")]
    for name in wanted or sorted(p.stem for p in (HERE / "scores").glob("*.py")):
        score = importlib.import_module(f"scores.{name}")
        for song in getattr(score, "SONGS", None) or [score.SONG]:
            build(song, sound="--charts" not in sys.argv)
