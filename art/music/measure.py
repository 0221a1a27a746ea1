"""Listens to the finished files, as the game will decode them, and says what it hears."""

import subprocess

import numpy as np
from scipy import signal

from dsp import RATE, decibels, loudness, seconds
from song import sung_notes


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


def report(song, folder):
    name = song.title.lower().replace(" ", "-")
    tracks = {key: read(folder / "songs" / name / f"{key}.ogg") for key in ("Inst", "Voices", "Voices2")}
    lengths = {t.shape[1] for t in tracks.values()}
    together = sum(tracks.values()) if len(lengths) == 1 else None
    for key, track in tracks.items():
        print(f"  {key:8} {loudness(track):6.1f} LUFS, peak {decibels(np.abs(track).max()):5.1f} dB")
    print(f"  together {loudness(together):6.1f} LUFS, peak {decibels(np.abs(together).max()):5.1f} dB")
    problems = [] if len(lengths) == 1 else [f"tracks differ in length: {lengths}"]
    if np.abs(together).max() > 1:
        problems.append("all tracks together clip")
    notes, _ = sung_notes(song)
    for key, own in (("Voices", lambda s: s != "bf"), ("Voices2", lambda s: s == "bf")):
        sung = [n for n in notes if own(n.singer)]
        errors = onset_errors(tracks[key], [n.time for n in sung])
        late = np.abs(errors - np.median(errors)) > 15
        clear = clearness(tracks[key], tracks["Inst"], [(n.time, n.length) for n in sung])
        print(f"  {key:8} {len(sung)} notes, heard {np.median(errors):+.1f} ms from their place, "
              f"{late.sum()} more than 15 ms off, {clear:.0%} 3 dB over the band")
        if late.mean() > 0.03 or abs(np.median(errors)) > 8:
            problems.append(f"{key}: notes are not where the chart has them")
        if clear < 0.9:
            problems.append(f"{key}: the band covers the singers")
    for problem in problems:
        print("  !!", problem)
    return problems
