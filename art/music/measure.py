"""Listens to the finished files, as the game will decode them, and says what it hears."""

import subprocess

import numpy as np
from scipy import signal

import charts
from dsp import OCTAVES, RATE, as_heard, decibels, loudness, octaves, seconds
from mastering import spans
from song import sung_notes

COVERED = 0.05      # share of the player's notes that a band may cover in a section


def read(path):
    raw = subprocess.run(["sox", str(path), "-t", "f32", "-c", "2", "-"], capture_output=True, check=True).stdout
    return np.frombuffer(raw, "<f4").reshape(-1, 2).T.astype(float)


def onset_errors(voice, times, window=0.05):
    """Milliseconds between each written note and the place near it where what follows is most louder than what was.

    Compares 10 ms on either side, long enough not to take the pulses of a low voice for notes.
    """
    mono = voice.mean(axis=0)
    span = seconds(0.01)
    rises = np.zeros(len(mono) // 32)
    for low, high in ((250, 900), (900, 2500), (2500, 7000)):
        band = signal.sosfilt(signal.butter(2, (low, high), "band", fs=RATE, output="sos"), mono)
        sums = np.concatenate((np.zeros(span), np.cumsum(band ** 2), np.full(span, (band ** 2).sum())))
        at = np.arange(len(rises)) * 32 + span
        before, after = sums[at] - sums[at - span], sums[at + span] - sums[at]
        rises += np.maximum(0, np.log((after + 0.003) / (before + 0.003)))
    errors = []
    for time in times:
        first = int((time - window) * RATE / 32)
        near = rises[max(0, first):int((time + window) * RATE / 32)]
        errors.append((max(0, first) + np.argmax(near)) * 32000 / RATE - time * 1000)
    return np.array(errors)


def clearness(voice, band, notes):
    """Share of notes that begin louder than the band where ears look for voices, 300 to 5000 Hz."""
    window = seconds(0.12)
    frequencies = np.fft.rfftfreq(window, 1 / RATE)
    speech = (frequencies > 300) & (frequencies < 5000)
    heard = 0
    for time, length in notes:
        first = seconds(time)
        parts = [np.abs(np.fft.rfft(t.mean(axis=0)[first:first + window] * np.hanning(window))) ** 2
                 for t in (voice, band) if t.shape[1] >= first + window]
        heard += len(parts) == 2 and parts[0][speech].sum() > 2 * parts[1][speech].sum()
    return heard / max(1, len(notes))


def describe_phrases(song, notes):
    """What makes tunes alike, and what makes answers hard to read."""
    phrases = {}
    for sung in notes:
        phrases.setdefault(sung.phrase, []).append(sung)
    on_one = sum(p[0].note.start == p[0].begin for p in phrases.values())
    print(f"  {on_one} of {len(phrases)} phrases begin on beat one")
    lanes = charts.sung_lanes(song, notes)
    repeated = kept = 0
    called = {}
    for _, phrase in sorted(phrases.items()):
        places = {charts.place_in_phrase(n): lanes[n] for n in phrase}
        if phrase[0].singer == "bf":
            same = places.keys() & called.keys()
            repeated += len(same)
            kept += sum(places[p] == called[p] for p in same)
        called = places
    print(f"  the player repeats {repeated} notes of a call on Hard, {kept} with the same arrow")


def describe_sections(song, notes, tracks):
    """-> names of the sections in which the band covers the player"""
    together, covered = sum(tracks.values()), []
    for section, first, last in spans(song, together.shape[1]):
        heard = {key: loudness(track[:, first:last]) for key, track in tracks.items()}
        voices = " ".join(f"{heard[key]:6.1f}" if heard[key] > -60 else "     -" for key in ("Voices", "Voices2"))
        own = [(n.time, n.length) for n in notes if n.singer == "bf" and first <= seconds(n.time) < last]
        below = 1 - clearness(tracks["Voices2"], tracks["Inst"], own) if own else 0
        covered += [section.name] * (below >= COVERED)
        print(f"  {section.name:24} {loudness(together[:, first:last]):6.1f} LUFS, wanted {section.loud:5.1f}; "
              f"band {heard['Inst']:6.1f}, voices {voices}; {below:4.0%} of the player's notes less than 3 dB over the band")
    return covered


def describe_syllables(song, notes, voice):
    """Each arrow has its syllable; none should stand out."""
    lanes = charts.sung_lanes(song, notes)
    levels = {}
    for sung, lane in lanes.items():
        if sung.singer == "bf":
            part = as_heard(voice[:, seconds(sung.time):seconds(sung.time + min(sung.length, 0.2))])
            levels.setdefault(lane, []).append(decibels(np.sqrt((part ** 2).mean())))
    print("  left, down, up, right: " + ", ".join(f"{np.median(levels[k]):.1f}" for k in sorted(levels)) + " dB")


def describe_colour(tracks):
    """Octaves of the whole, as a row of figures; from 85 Hz on a finished song falls by 1 to 3 from each to the next."""
    levels = zip(OCTAVES, octaves(sum(tracks.values())))
    print("  " + ", ".join(f"{f:.0f} Hz {level:.0f}" for f, level in levels) + " dB")


def report(song, folder):
    tracks = {key: read(folder / "songs" / song.folder() / f"{key}.ogg") for key in ("Inst", "Voices", "Voices2")}
    lengths = {t.shape[1] for t in tracks.values()}
    if len(lengths) > 1:
        print(f"  !! tracks differ in length: {lengths}")
        return
    notes, _ = sung_notes(song)
    covered = describe_sections(song, notes, tracks)
    describe_syllables(song, notes, tracks["Voices2"])
    describe_colour(tracks)
    peak = np.abs(sum(tracks.values())).max()
    print(f"  peak {decibels(peak):.1f} dB")
    problems = ["all tracks together clip"] if peak > 1 else []
    problems += [f"{name}: the band covers the player" for name in covered]
    for key, own in (("Voices", lambda s: s != "bf"), ("Voices2", lambda s: s == "bf")):
        sung = [n for n in notes if own(n.singer)]
        errors = onset_errors(tracks[key], [n.time for n in sung])
        late = np.abs(errors - np.median(errors)) > 15
        clear = clearness(tracks[key], tracks["Inst"], [(n.time, n.length) for n in sung])
        print(f"  {key:8} {len(sung)} notes, heard {np.median(errors):+.1f} ms from their place, "
              f"{late.sum()} more than 15 ms off, {clear:.0%} 3 dB over the band")
        if late.mean() > 0.03 or abs(np.median(errors)) > 8:
            problems.append(f"{key}: notes are not where the chart has them")
        if clear < 0.8:
            problems.append(f"{key}: the band covers the singers")
    for problem in problems:
        print("  !!", problem)
