"""How music is written in the scores. All lengths are sixteenths, sixteen to a bar.

Melodies: "a4:2 c5 e5:4 -:8 |"      pitch and octave, then a length that stays until the next one; `-` is a rest,
                                     `|` checks that the bar is full. What stands before `>` is a pick-up: it
                                     sounds before the first bar. Marks behind a note:
                                     `!` stays on Easy      `"` is charted on Hard only      `+` is a double on Hard
                                     `_` is held            `^` shouts "Hey!"       `*` is of the song's own type
                                     `L` `D` `U` `R` set the arrow, otherwise it follows the tune
          "a5:12_ & -:4 e5:2 d5 c5:4 |"  `&` goes back to where the note before it began: what follows moves beside it
                                     while it is held. Hard charts both; the others what is left when they are thinned
Chords:   "Dm9 | Gm7 C9 | Fmaj7"     chords of a bar share it evenly.
Strokes:  "x..o..x."                 `x` hard, `o` soft, `-` rings on, `.` silence.
Bass:     "1--.5.8."                 the chord's first, third, fifth, seventh or eighth; `<` leans on the next root.
"""

from dataclasses import dataclass, replace

BAR = 16
LETTERS = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}
MARKS = '!"+_^*LDUR'
BESIDE = "&"        # set by `melody` on what moves beside a held note
CHORDS = {
    "": (0, 4, 7), "m": (0, 3, 7), "6": (0, 4, 7, 9), "m6": (0, 3, 7, 9), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10),
    "maj7": (0, 4, 7, 11), "9": (0, 4, 7, 10, 14), "m9": (0, 3, 7, 10, 14), "maj9": (0, 4, 7, 11, 14),
    "add9": (0, 4, 7, 14), "madd9": (0, 3, 7, 14), "sus4": (0, 5, 7), "sus2": (0, 2, 7), "7sus4": (0, 5, 7, 10),
    "dim": (0, 3, 6), "dim7": (0, 3, 6, 9), "m7b5": (0, 3, 6, 10), "7b9": (0, 4, 7, 10, 13), "5": (0, 7),
    "aug": (0, 4, 8), "13": (0, 4, 10, 14, 21), "mmaj7": (0, 3, 7, 11),
}


@dataclass(frozen=True)
class Note:
    start: float
    length: float
    pitch: int
    marks: str = ""


@dataclass(frozen=True)
class Chord:
    start: int
    length: int
    root: int           # pitch class
    lowest: int         # pitch class of the bass
    tones: tuple        # semitones above the root


def pitch_class(name):
    value = LETTERS[name[0].lower()]
    return (value + name.count("#") - name[1:].count("b")) % 12


def pitch(name):
    octave = int(name[-1])
    return 12 * (octave + 1) + LETTERS[name[0]] + name.count("#") - name[1:].count("b")


def melody(text, transpose=0, bar=BAR):
    """-> (notes, length)"""
    notes, at, length, held = [], 0, 4, 0
    for word in text.replace("|", " | ").split():
        if word == "|":
            assert at % bar == 0, f"bar {at // bar + 1} is {at % bar} sixteenths long in: {text}"
            continue
        if word == ">":
            notes, at, held = [replace(n, start=n.start - at) for n in notes], 0, 0
            continue
        if word == BESIDE:
            at, held = notes[-1].start, notes[-1].start + notes[-1].length
            continue
        marks = "".join(m for m in word if m in MARKS)
        name, _, number = "".join(c for c in word if c not in MARKS).partition(":")
        length = int(number) if number else length
        if name != "-":
            notes.append(Note(at, length, pitch(name) + transpose, marks + BESIDE * (at < held)))
        at += length
    assert at % bar == 0, f"the last bar is {at % bar} sixteenths long in: {text}"
    return notes, at


def chords(text, raised=0, bar=BAR):
    """-> (chords, length)"""
    found, at = [], 0
    for names in (part.split() for part in text.split("|")):
        for name in names:
            name, _, below = name.partition("/")
            cut = 2 if name[1:2] in ("#", "b") else 1
            root = pitch_class(name[:cut])
            lowest = pitch_class(below) if below else root
            found.append(Chord(at, bar // len(names), (root + raised) % 12, (lowest + raised) % 12, CHORDS[name[cut:]]))
            at += bar // len(names)
    return found, at


def strokes(text, length):
    """A pattern repeated until `length` -> [(start, length, force)]"""
    pattern = text.replace(" ", "").replace("|", "")
    found = []
    for at in range(length):
        sign = pattern[at % len(pattern)]
        if sign in "xo":
            end = at + 1
            while end < length and pattern[end % len(pattern)] == "-":
                end += 1
            found.append((at, end - at, 1.0 if sign == "x" else 0.6))
    return found


def voicings(progression, centre=62):
    """Chords laid out so that the hands move as little as possible -> [[pitch, ...]]"""
    laid, before = [], None
    for chord in progression:
        tones = [t for t in chord.tones if not (len(chord.tones) > 4 and t == 0)]
        best = None
        for turn in range(len(tones)):
            classes = [(chord.root + t) % 12 for t in tones[turn:] + tones[:turn]]
            for octave in (3, 4, 5):
                notes = [12 * octave + classes[0]]
                for c in classes[1:]:
                    notes.append(notes[-1] + ((c - notes[-1]) % 12 or 12))
                cost = abs(sum(notes) / len(notes) - centre) * 0.5
                if before:
                    cost += sum(min(abs(n - b) for b in before) for n in notes)
                if best is None or cost < best[0]:
                    best = (cost, notes)
        before = best[1]
        laid.append(before)
    return laid


def bass_line(pattern, progression, length, lowest=31):
    """-> notes; the root lies in the octave above `lowest`."""
    pattern = pattern.replace(" ", "").replace("|", "")

    def root_of(chord):
        return lowest + (chord.lowest - lowest) % 12

    notes = []
    for at in range(length):
        sign = pattern[at % len(pattern)]
        if sign in "-.":
            continue
        index = max(i for i, c in enumerate(progression) if c.start <= at)
        chord, root = progression[index], root_of(progression[index])
        third = next((t for t in chord.tones if t in (3, 4, 5, 2)), 7)
        steps = {"1": 0, "8": 12, "3": third, "5": chord.tones[2] if len(chord.tones) > 2 else 7,
                 "7": next((t for t in chord.tones if t in (9, 10, 11)), 10), "0": -12}
        if sign == "<":
            following = root_of(progression[(index + 1) % len(progression)])
            value = following - 1 if following != root else root + 7
        else:
            value = root + steps[sign]
        end = at + 1
        while end < length and pattern[end % len(pattern)] == "-":
            end += 1
        notes.append(Note(at, end - at, value))
    return notes
