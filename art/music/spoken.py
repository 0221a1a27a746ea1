"""What the tin admiral says: syllables with their times, for the mouth in his scenes and for the voice.

A line is text like "0.2 ba:3 da | 1.6 do:6": a phrase begins at a second, then follow syllables. Each lasts a tenth of
a second, or as many as its number says. A semitone mark (+4, -3) lifts or lowers the syllables from there on.
"""

from dataclasses import dataclass

UNIT = 0.1  # seconds


@dataclass(frozen=True)
class Syllable:
    start: float
    length: float
    sound: str
    lift: int


LINES = {
    "wellWellWell": "0.2 ba:3 -2 ba:3 -4 ba:6 | 1.7 +3 di da do:3 da di +5 da:5",
    "killYou": "0.2 da da -3 do:4 | 1.2 +4 di da di da -2 do:5 | 2.4 +6 di:2 +3 da:2 0 do:7 | 4.2 +7 ba:9",
    "tankSong2": "0.3 ba:3 ba:3 +5 da da da +7 di:6 | 2.4 +7 ba:3 +5 ba:3 +2 da da da 0 do:6"
                 " | 5.0 di da di da +5 do:3 +3 do:3 0 do:8 | 8.0 +7 ba:2 ba:2 +12 ba:10",
    "stressCutscene": "0.4 +5 ba:4 -2 ba:5 | 1.9 +3 di da di da +7 di:3 +2 da:4 | 3.6 0 do do +3 da:2 +6 di:5"
                      " | 5.4 -3 do:3 -1 do:3 +1 do:3 +4 da:7 | 7.6 +7 di da di da di da +9 di:6 | 9.6 0 ba:3 ba:3 ba:6"
                      " | 11.4 +4 da di da +2 do:3 -2 do:6 | 13.4 +8 di:2 +5 da:2 +2 do:8"
                      " | 19.8 +9 ba:7 | 21.2 +2 di da di da do:4 | 22.8 +5 da:2 +7 da:2 +9 da:5 | 24.6 0 do do do +6 di:6"
                      " | 26.6 +3 ba:3 +1 ba:3 -2 ba:8 | 28.6 +4 di da di da +8 di:9 | 32.6 +5 da da +10 ba:14",
}

# After a defeat he has one of 25 remarks: each beginning with each end.
BEGINNINGS = "0 +4 da da", "0 0 do:2 +5 da:2", "0 +7 di di di", "0 -2 ba:3", "0 +2 da do da"
ENDS = "+2 do -1 do:5", "+7 da:2 +4 da:2 0 do:4", "+9 di:6", "0 ba ba ba -5 bo:5", "+5 da di +8 da:2 +3 do:5"
REMARKS = [f"{beginning} {end}" for beginning in BEGINNINGS for end in ENDS]


def syllables(text):
    spoken = []
    for phrase in text.split("|"):
        start, *parts = phrase.split()
        time, lift = float(start), 0
        for part in parts:
            if part.lstrip("+-").isdigit():
                lift = int(part)
                continue
            sound, _, units = part.partition(":")
            length = int(units or 1) * UNIT
            spoken.append(Syllable(time, length, sound, lift))
            time += length
    return spoken


def mouth_at(line, time):
    """How far the mouth is open: not, half or wide. A scene needs few pictures, each held for a while."""
    for syllable in syllables(LINES[line]):
        share = (time - syllable.start) / syllable.length
        if 0 <= share < 1:
            return 1.0 if syllable.sound[1] == "a" and share < 0.7 else 0.5
    return 0.0
