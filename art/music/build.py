#!/usr/bin/python3
"""Makes songs out of their scores: ./build.py [name ...] [--charts] [--parts] [--table]

For each score: instrumental, both voice tracks and a chart per difficulty, in the game's folders.
"""

import importlib
import sys
import time
from pathlib import Path

import charts
import curve
import measure
import studio
from dsp import decibels, loudness
from harmony import clashes
from mastering import balanced, even, save
from song import sung_notes
from twins import twins

HERE = Path(__file__).resolve().parent
ASSETS = HERE.parent.parent / "assets"
EXAMPLES = HERE.parent.parent / "examples"
MUSIC_LOUDNESS = -15.5      # about as loud as a song with its singers


def songs_of(name):
    score = importlib.import_module(f"scores.{name}")
    return getattr(score, "SONGS", None) or [score.SONG]


def score_names():
    return sorted(p.stem for p in (HERE / "scores").glob("*.py"))


def write_charts(song, folder):
    """Charts are refused when two hands could not play them."""
    name = song.folder()
    notes, stage = sung_notes(song)
    wrong = []
    for level, ending in enumerate(charts.DIFFICULTIES):
        wrong += [f"{song.title}{ending}: {c}" for c in charts.complaints(song, notes, level)]
        charts.write(charts.chart(song, notes, stage, level), folder / "data" / name / f"{name}{ending}.json")
        played = charts.player_notes(song, notes, level)
        rate, place = curve.busiest(played, song.length())
        print(f"  {ending or '-normal':8} {len(played):4} notes for the player, "
              f"{rate:.1f} a second in the fullest four seconds, at {place:.0%} of the song")
    if any(s.shots for s in song.sections):
        charts.write(charts.shots(song), folder / "data" / name / "picospeaker.json")
    new, bars = curve.new_bars(song)
    print(f"  {new} of the player's {bars} bars in the last refrain are new" + "  !! less than half" * (2 * new < bars))
    measure.describe_phrases(song, notes)
    for twin in twins(song, [other for score in score_names() for other in songs_of(score)]):
        print(f"  = its hook is close to that of {twin}")
    if wrong:
        sys.exit("\n".join(wrong))


def write_sound(song, folder):
    names = {n.singer for n in sung_notes(song)[0]}
    sides = [studio.sing_side(song, sorted(side)) for side in (names - {"bf"}, names & {"bf"})]
    tracks = balanced(song, studio.play_band(song), sides)
    for key, track in zip(("Inst", "Voices", "Voices2"), tracks):
        save(track, folder / "songs" / song.folder() / f"{key}.ogg", song.quality[key != "Inst"], song.title)


def write_music(song, folder):
    track = even(studio.play_loop(song) if song.loops else studio.play_band(song), 0.8, MUSIC_LOUDNESS)
    for path in song.music:
        save(track, folder / path, 3, song.title)
    print(f"  {loudness(track):.1f} LUFS, peak {decibels(abs(track).max()):.1f} dB")


def build(song, wishes):
    began = time.time()
    folder = EXAMPLES / song.mod if song.mod else ASSETS
    print(f"{song.title}: {song.bars()} bars, {song.length():.1f} s")
    for clash in clashes(song):
        print("  ~", clash)
    if "--parts" in wishes:
        return studio.balance_sheet(song)
    if song.music:
        return None if "--charts" in wishes else write_music(song, folder)
    write_charts(song, folder)
    if "--charts" not in wishes:
        write_sound(song, folder)
        measure.report(song, folder)
        print(f"  made in {time.time() - began:.0f} s")


if __name__ == "__main__":
    wanted = [a for a in sys.argv[1:] if not a.startswith("-")]
    if "--table" in sys.argv:
        sys.exit(curve.table({song.title: song for name in score_names() for song in songs_of(name)}, ASSETS / "weeks"))
    for name in wanted or score_names():
        for song in songs_of(name):
            if wanted or not song.finished:
                build(song, sys.argv[1:])
