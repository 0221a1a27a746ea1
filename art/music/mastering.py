"""The last hand on a recording: colour, loudness from section to section, files."""

import subprocess

import numpy as np
from scipy import ndimage, signal

from dsp import OCTAVES, RATE, compress, gain, highpass, limit, limiting, loudness, octaves, seconds

OVER_BAND = 1.0     # decibels by which singers stand over the band

# Octaves from 42 Hz up, as finished records have them, and how far a mix is brought there: each keeps a face of its own.
BAND_COLOUR = (-8, -5.5, -6.5, -9, -11, -13, -15, -17, -22)
VOICE_COLOUR = (-60, -50, -14, -8, -5.5, -7, -10, -15, -22)
SHARE, MOST = 0.75, 6.0
CEILING = 0.89      # leaves room for what packing a file adds


def coloured(mix, wanted):
    """One gentle curve over the whole length. Octaves in which there is next to nothing stay as they are."""
    have = octaves(mix)
    change = np.where(have > -40, np.clip(SHARE * (np.array(wanted) - have), -MOST, MOST), 0)
    frequencies = np.concatenate(([0], np.geomspace(20, 20000, 200), [RATE / 2]))
    curve = np.interp(np.log(np.maximum(frequencies, 20)), np.log(OCTAVES), change)
    taps = signal.firwin2(4097, frequencies, 10 ** (curve / 20), fs=RATE)
    return signal.oaconvolve(mix, taps[None, :], mode="same", axes=1)


def master(mix):
    mix = coloured(highpass(mix, 32), BAND_COLOUR)
    return compress(mix * gain(-18 - loudness(mix)), -20, 2.0)


def make_room(band, voices):
    """Takes the band's middle back a little wherever somebody sings."""
    singing = ndimage.uniform_filter1d(np.abs(voices).max(axis=0), seconds(0.08))
    singing = ndimage.uniform_filter1d(np.minimum(1, singing / 0.05), seconds(0.12))
    middle = signal.sosfiltfilt(signal.butter(1, (380, 5000), "band", fs=RATE, output="sos"), band)
    return band - 0.4 * singing * middle


def spans(song, samples):
    """-> (section, first sample, last sample)"""
    for section, at, length in song.placed_sections():
        last = seconds(song.time(at + length))
        yield section, seconds(song.time(at)), last if at + length < song.bars() * song.bar else samples


def balanced(song, band, sides):
    """Makes each section as loud as its score says, all tracks played together, and no peak too high."""
    band_level, voice_level = np.ones(band.shape[1]), np.ones(band.shape[1])
    voices = sum(sides)
    for section, first, last in spans(song, band.shape[1]):
        played, sung = band[:, first:last], voices[:, first:last]
        over = gain(loudness(played) + OVER_BAND - loudness(sung)) if section.turns else 0.0
        whole = gain(section.loud - loudness(played + over * sung))
        band_level[first:last], voice_level[first:last] = whole, whole * over
    smooth = seconds(0.06)
    tracks = [band * ndimage.uniform_filter1d(band_level, smooth)]
    tracks += [side * ndimage.uniform_filter1d(voice_level, smooth) for side in sides]
    needed = limiting(np.max([np.abs(t).max(axis=0) for t in (sum(tracks), *tracks)], axis=0), CEILING)
    return [track * needed for track in tracks]


def even(track, ceiling, target):
    """Brings a track of its own to a loudness, without a peak above the ceiling."""
    for _ in range(4):
        track = limit(track * gain(target - loudness(track)), ceiling)
    return track


def save(track, path, quality=4, title=""):
    """Ogg Vorbis, the same bytes for the same music."""
    path.parent.mkdir(parents=True, exist_ok=True)
    track = np.atleast_2d(track)
    samples = np.round(np.clip(track, -1, 1) * 32767).astype("<i2").T.tobytes()
    subprocess.run(["oggenc", "-Q", "-r", "-R", str(RATE), "-C", str(len(track)), "-q", str(quality), "--serial", "1",
                    "-t", title, "-o", str(path), "-"], input=samples, check=True)
