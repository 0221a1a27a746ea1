"""What is heard while a song runs: the count-in, misses, defeat."""

import numpy as np
from scipy import ndimage

from drums import KIT
from dsp import RATE, add, bandpass, noise, pan, seconds
from foley import in_room, slide, struck, timeline
from instruments import BAND
from singers import say, sing
from studio import stereo

COUNT_HEARD = 0.08      # seconds


def count(word, pitch, singer="bf"):
    """The fox counts in, dry and close. An ear takes the vowel's rise for the beat: it comes equally late in all."""
    voice = say(singer, pitch, word)
    loud = ndimage.uniform_filter1d(bandpass(voice, 250, 3000, 3) ** 2, seconds(0.012))
    rise = np.flatnonzero(loud[:loud.argmax()] < 0.4 * loud.max())[-1]      # what hisses before the vowel may be as loud
    out = np.zeros((2, seconds(0.6)))
    add(out, stereo(voice), seconds(COUNT_HEARD) - rise)
    return in_room(out, 0.08)


def counted(word, pitch):
    """With a tap on the beat itself."""
    return count(word, pitch) + struck(0.6, (0, "rim", 0.3))


def missed(pitch, syllable, fall):
    """A note that slips off the tongue."""
    t = timeline(0.3)
    voice = sing("bf", pitch, 0.22, syllable)
    n = np.arange(len(voice))
    slipping = np.interp(n * (1 - fall * n / len(voice)), n, voice) * np.exp(-n / RATE * 8)
    out = np.zeros((2, len(t)))
    add(out, stereo(slipping), 0, 2.0)
    add(out, stereo(KIT["knock"](0.7)), 0, 0.5)
    return out


def lost():
    """The voice goes, the megaphone follows, the water closes over both."""
    out = np.zeros((2, seconds(2.6)))
    add(out, stereo(slide(0.9, 900, 110, 1.5, 0.7)), 0, 0.35)
    voice = sing("bf", 74, 0.8, "bo")
    n = np.arange(len(voice))
    add(out, stereo(np.interp(n * (1 - 0.5 * n / len(voice)), n, voice)), 0, 1.3)
    splash = np.stack([bandpass(noise(seconds(1.2), side), 500, 4000) for side in (1, 2)])
    add(out, splash * np.exp(-timeline(1.2) * 5) * np.minimum(1, timeline(1.2) / 0.015), seconds(0.75), 1.2)
    add(out, stereo(KIT["low_tom"](1.0)), seconds(0.75), 1.0)
    add(out, stereo(BAND["foghorn"](33, 1.0, 0.7)), seconds(0.8), 0.8)
    for i in range(9):
        add(out, pan(slide(0.07, 320 + 60 * i, 700 + 90 * i, 30), (-1) ** i * 0.5), seconds(1.2 + 0.11 * i), 0.25)
    return in_room(out, 0.5)


SOUNDS = {
    "intro3": lambda: counted("th r ee", 66),
    "intro2": lambda: counted("t h oo", 66),
    "intro1": lambda: counted("w uh n", 66),
    "introGo": lambda: counted("g gh oh ou", 69) + struck(0.6, (0, "tambourine", 0.7)),
    "missnote1": lambda: missed(66, "do", 0.35),
    "missnote2": lambda: missed(63, "ba", 0.45),
    "missnote3": lambda: missed(61, "go", 0.3),
    "mtt_loss_sfx": lost,
}
