"""A song as its score tells it: sections with chords, a band and singers that take turns."""

from dataclasses import dataclass, field

import notation
from notation import BAR, Note

# How loud a section is, band and singers together, in LUFS. A refrain that doesn't lift isn't one.
INTRO, VERSE, CALM, REFRAIN, LAST_REFRAIN = -18.0, -16.0, -15.5, -14.5, -13.5


@dataclass(frozen=True)
class Layer:
    """One instrument of a section. `notes` is a melody; `chords` strokes the chords; `bass` walks below them."""
    instrument: str
    notes: str = ""
    chords: str = ""
    bass: str = ""
    broken: str = ""        # strokes that take the chord's tones one by one
    level: float = 0.0      # decibels; at 0 an instrument carries the tune
    force: float = 0.75
    side: float = 0.0
    octave: int = 0
    room: float = 0.2       # share that is sent into the reverb
    echo: float = 0.0
    ducked: float = 0.0     # how far the kick drum pushes it down
    shorten: float = 0.92


@dataclass(frozen=True)
class Turn:
    """Who sings while the camera looks at the first of them: Turn(dad="a3:4 ...", bf="...")"""
    lines: dict

    def __init__(self, **lines):
        object.__setattr__(self, "lines", lines)


@dataclass
class Section:
    name: str
    chords: str
    band: list = field(default_factory=list)
    drums: dict = field(default_factory=dict)
    fill: dict = field(default_factory=dict)        # drums of the last bar
    turns: list = field(default_factory=list)
    events: list = field(default_factory=list)      # (bar, sixteenth, name, value 1, value 2)
    raised: int = 0         # semitones that everybody goes up, for the last refrain
    shots: str = ""         # strokes at which the girlfriend's seat is defended, in the song "Stress"
    loud: float = VERSE
    breath: int = 0         # sixteenths at the end in which the band is silent, so that a pick-up stands alone
    plain: bool = False     # the drummer plays what is written and nothing else
    bar: int = BAR          # set by the song

    def progression(self):
        """-> (chords, length)"""
        return notation.chords(self.chords, self.raised, self.bar)

    def melody(self, text):
        """-> (notes, length)"""
        return notation.melody(text, self.raised, self.bar)


@dataclass
class Song:
    title: str
    tempo: float
    sections: list
    opponent: str = "dad"           # characters and stage, as the game's files are called
    player: str = "bf"
    girlfriend: str = "gf"
    place: str = "stage"
    second: str = ""                # the singer who moves the opponent's other arms, when two of them share a sheet
    own_type: str = ""              # of notes, with a script in custom_notetypes/
    voices: dict = field(default_factory=dict)  # singers who borrow another voice
    bar: int = BAR                  # 12 for a waltz
    beat: int = 4                   # sixteenths to a beat; 6 for a jig, with bars of 12
    swing: float = 0.5              # where the second of two swung notes falls
    swung: int = 2                  # sixteenths that a swung pair covers: 4 swings eighths, 2 sixteenths
    speeds: tuple = (1.6, 2.0, 2.4)     # scroll speed on Easy, Normal, Hard
    gaps: tuple = (0.42, 0.19, 0.0)      # seconds that must lie between two notes on Easy, Normal, Hard
    drums: float = -10.5             # decibels
    tail: float = 1.6               # seconds for the last chord to die away
    music: tuple = ()               # files of a piece without singers, below the game's folder
    loops: bool = False
    finished: bool = False          # its file stays as it is, unless it is asked for by name
    mod: str = ""                   # example mod that the song belongs to
    quality: tuple = (4, 2)         # of the band's and the singers' files

    def __post_init__(self):
        for section in self.sections:
            section.bar = self.bar

    def folder(self):
        return self.title.lower().replace(" ", "-")

    def voice(self, singer):
        return self.voices.get(singer, singer)

    def bars(self):
        return sum(s.progression()[1] // self.bar for s in self.sections)

    def step(self):
        return 60.0 / self.tempo / self.beat

    def time(self, sixteenths):
        """Seconds at a place in the score, swing included."""
        pair, inside = divmod(sixteenths, self.swung)
        half = self.swung / 2
        inside = inside * 2 * self.swing if inside < half else \
            self.swung * self.swing + (inside - half) * 2 * (1 - self.swing)
        return (pair * self.swung + inside) * self.step()

    def length(self):
        return self.bars() * self.bar * self.step() + (0 if self.loops else self.tail)

    def placed_sections(self):
        at = 0
        for section in self.sections:
            length = section.progression()[1]
            yield section, at, length
            at += length

    def events(self):
        """-> [(sixteenth, name, values ...)]"""
        return [(start + bar * self.bar + sixteenth, *event)
                for section, start, _ in self.placed_sections() for bar, sixteenth, *event in section.events]


@dataclass(frozen=True)
class Sung:
    singer: str
    note: Note
    time: float
    length: float           # seconds
    phrase: int             # counts the turns; notes of one phrase are set to lanes together
    begin: int              # sixteenth at which the phrase begins


def sung_notes(song):
    """Every syllable of the song, and for each bar who has the stage."""
    notes, stage, phrase = [], [None] * song.bars(), 0
    for section, start, length in song.placed_sections():
        at = start
        for turn in section.turns:
            longest = 0
            for singer, text in turn.lines.items():
                line, size = section.melody(text)
                longest = max(longest, size)
                phrase += 1
                for note in line:
                    begin = at + note.start
                    time = song.time(begin)
                    whole = song.time(begin + note.length) - time
                    notes.append(Sung(singer, Note(begin, note.length, note.pitch, note.marks), time, whole, phrase, at))
            for bar in range(at // song.bar, (at + longest) // song.bar):
                stage[bar] = next(iter(turn.lines))
            at += longest
        assert at - start <= length, f"{song.title}, {section.name}: the singers need {(at - start) / song.bar} bars"
    return sorted(notes, key=lambda n: (n.time, n.note.pitch)), stage
