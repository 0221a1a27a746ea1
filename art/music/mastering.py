"""The last hand on a recording: colour, loudness from section to section, files."""

import shutil
import subprocess
import sys

import numpy as np
from scipy import ndimage, signal

from dsp import OCTAVES, RATE, compress, gain, highpass, limit, limiting, loudness, octaves, seconds
from song import sung_notes

for tool, package in (("oggenc", "vorbis-tools"), ("sox", "sox")):
    if not shutil.which(tool):
        sys.exit(f"{tool} is missing: apt install {package}")

OVER_BAND = 0.0     # decibels by which a section's louder singer stands over the whole band
CLEAR = 6.0         # and his notes over the band's middle, where ears look for voices
MOST_ROOM = 8.0     # decibels that the band's middle gives way at most
BEHIND = 4.5        # decibels by which everybody else is softer while the player sings
SINGING = -35.0     # decibels; what is softer only rings on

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


def make_room(band, sides):
    """Takes the band's middle back where it would cover somebody who sings, and as far as that needs."""
    def middle(sound):
        return signal.sosfiltfilt(signal.butter(2, (200, 5500), "band", fs=RATE, output="sos"), sound)

    def level(sound):
        return 10 * np.log10(ndimage.uniform_filter1d(sound.mean(axis=0) ** 2, seconds(0.1)) + 1e-9)

    covering = middle(band)
    # A voice counts as loud as its notes are: between them the band would give way for nobody.
    sung = [ndimage.maximum_filter1d(level(middle(side)), seconds(0.2)) for side in sides]
    needed = np.max([np.where(heard > SINGING, level(covering) + CLEAR - heard, 0) for heard in sung], axis=0)
    needed = ndimage.maximum_filter1d(np.clip(needed, 0, MOST_ROOM), seconds(0.15))
    return band - (1 - gain(-ndimage.uniform_filter1d(needed, seconds(0.15)))) * covering


def spans(song, samples):
    """-> (section, first sample, last sample)"""
    for section, at, length in song.placed_sections():
        last = seconds(song.time(at + length))
        yield section, seconds(song.time(at)), last if at + length < song.bars() * song.bar else samples


def over_band(song, band, sides):
    """The gain that lifts singers over the band. What sounds before a section belongs to it: a pick-up is as loud."""
    levels, over = np.ones(band.shape[1]), 1.0
    for section, first, last in reversed(list(spans(song, band.shape[1]))):
        if section.turns:
            over = gain(loudness(band[:, first:last]) + OVER_BAND - max(loudness(side[:, first:last]) for side in sides))
        levels[first:last] = over
    return levels


def behind(song, samples):
    """The gain of those who sing with the player. A breath between his words changes nothing."""
    singing = np.zeros(samples)
    for sung in sung_notes(song)[0]:
        if sung.singer == "bf":
            singing[seconds(sung.time):seconds(sung.time + sung.length)] = 1
    singing = ndimage.grey_closing(singing, seconds(0.3))
    return gain(-BEHIND * ndimage.uniform_filter1d(singing, seconds(0.15)))


def balanced(song, band, sides):
    """Makes each section as loud as its score says, all tracks played together, and no peak too high.

    `sides` holds the player's singers last.
    """
    others, player = sides
    sides = [others * behind(song, band.shape[1]), player]
    smooth = seconds(0.06)
    lift = ndimage.uniform_filter1d(over_band(song, band, sides), smooth)
    sides = [side * lift for side in sides]
    tracks = [make_room(band, sides), *sides]
    whole, levels = sum(tracks), np.ones(band.shape[1])
    for section, first, last in spans(song, band.shape[1]):
        levels[first:last] = gain(section.loud - loudness(whole[:, first:last]))
    tracks = [track * ndimage.uniform_filter1d(levels, smooth) for track in tracks]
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
