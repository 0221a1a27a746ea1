"""What the tin admiral says before his songs, and after yours. Nobody understands a word, everybody understands him."""

import numpy as np

from dsp import add, bandpass, seconds
from foley import in_room
from singers import SINGERS, Singer, sing
from spoken import LINES, REMARKS, syllables
from studio import stereo

SINGERS["tin speech"] = Singer(0.86, 0.5, 0.05, ("de", "do", "da", "di"), 2.5, 0.1, 0.006, drive=2.4, presence=6.0, octave=-1)
PITCH = 60
TIN = 900, 2600  # where his chest rattles


def spoken(text, length):
    voice = np.zeros(seconds(length) + seconds(1))
    before = 0
    for syllable in syllables(text):
        note = sing("tin speech", PITCH + syllable.lift, syllable.length * 0.86, syllable.sound, 1.0, syllable.lift - before)
        add(voice, note, seconds(syllable.start))
        before = syllable.lift
    voice += 0.5 * bandpass(voice, *TIN)
    return in_room(stereo(voice[: seconds(length)]), 0.2)


def beep():
    """The fox has an answer, but no words."""
    out = np.zeros(seconds(0.9))
    for start, pitch, length, sound in ((0, 72, 0.12, "bi"), (0.16, 79, 0.42, "ba")):
        add(out, sing("bf", pitch, length, sound), seconds(start))
    return in_room(stereo(out), 0.2)


SOUNDS = {
    **{key: lambda text=text: spoken(text, 36) for key, text in LINES.items()},
    **{f"pelkGameover/pelkGameover-{i}": lambda text=text: spoken(text, 3) for i, text in enumerate(REMARKS, 1)},
    "bfBeep": beep,
}
