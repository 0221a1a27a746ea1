"""Inside the hand-held game: the count-in, defeat, and the talk before songs."""

import numpy as np

from bands.handheld import coin, pixel_crash, pixel_kick, pixel_snare, rustle
from dsp import add, chipped, fade_ends, seconds
from foley import played, timeline
from singers import colour, sing
from sounds.play import count
from studio import stereo


def beeps(length, *notes):
    """(seconds, pitch, length) ... on the game's first voice"""
    return played(length, *[(start, "lead", pitch, size, 0.8) for start, pitch, size in notes])


def counted(word, pitch, beep):
    return count(word, pitch, "pixel_fox") + 0.35 * beeps(0.6, (0, beep, 0.08))


def lost():
    """Down the stairs, a pause, and the last pixel falls over."""
    out = beeps(1.9, *[(0.09 * i, pitch, 0.08) for i, pitch in enumerate((77, 74, 70, 74, 70, 65, 70, 65, 62))],
                (1.05, 50, 0.12), (1.2, 46, 0.4))
    add(out, stereo(pixel_crash(1.0)), seconds(0.82))
    return out


def stamped(times, force):
    out = np.zeros((2, seconds(times[-1] + 0.5)))
    for start in times:
        add(out, stereo(pixel_kick(force)), seconds(start))
        add(out, stereo(pixel_snare(force)), seconds(start), 0.8)
    return out


def falls_apart():
    """The hero holds his last note, hangs on it, and there is something else behind it; at 3.2 seconds all goes white."""
    out = np.zeros((2, seconds(5.0)))
    voice = colour("cross_hero", sing("cross_hero", 62, 1.3, "ha"))
    add(out, stereo(voice), 0, 2.0)
    for i in range(14):
        part = chipped(voice[seconds(0.5):seconds(0.5 + 0.11)], 4 + 2 * i)
        add(out, stereo(fade_ends(part)), seconds(1.25 + 0.125 * i), 2.0 + 0.1 * i)
    t = timeline(1.8)
    add(out, stereo(np.sign(np.sin(2 * np.pi * np.cumsum(90 * 2 ** (t * 2.2)) / 44100)) * t / 1.8), seconds(1.4), 0.35)
    add(out, stereo(rustle(1.8, 9, 1.7, 51)), seconds(3.2), 1.2)
    add(out, beeps(1.2, (0, 46, 0.9), (0, 52, 0.9)), seconds(3.2), 0.8)
    return out


SOUNDS = {
    "intro3-pixel": lambda: counted("th r ee", 66, 70),
    "intro2-pixel": lambda: counted("t h oo", 66, 70),
    "intro1-pixel": lambda: counted("w uh n", 66, 70),
    "introGo-pixel": lambda: counted("g gh oh ou", 69, 82),
    "mtt_loss_sfx-pixel": lost,
    "pixelText": lambda: beeps(0.05, (0, 76, 0.03)),
    "clickText": lambda: stereo(coin(0.8)),
    "ANGRY": lambda: stamped((0, 0.17, 0.34, 0.6), 1.0) + beeps(1.1, (0.6, 41, 0.35), (0.6, 47, 0.35)),
    "ANGRY_TEXT_BOX": lambda: stamped((0,), 1.0) + beeps(0.5, (0, 58, 0.05), (0.05, 52, 0.05), (0.1, 46, 0.2)),
    "Senpai_Dies": falls_apart,
}
