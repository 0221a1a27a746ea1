"""How hard songs are and how much they grow: from verse to last refrain, from week to week."""

import json
from bisect import bisect_left

import charts
from song import LAST_REFRAIN, sung_notes

WINDOW = 4000       # milliseconds
RUN = 170           # milliseconds between notes that are heard as one run
LONG_RUN = 7
WIDTH = 17          # of a column


def busiest(played, length):
    """-> (notes a second in the fullest four seconds, where their middle lies: 0 is the song's beginning, 1 its end)

    Of stretches that are equally full, the last one counts.
    """
    times = [n[0] for n in played]
    full, first = max(((bisect_left(times, t + WINDOW) - i, t) for i, t in enumerate(times)), default=(0, 0))
    return full * 1000 / WINDOW, (first + WINDOW / 2) / 1000 / length


def long_runs(played):
    """How many runs have seven notes or more."""
    times = sorted({round(n[0]) for n in played})
    lengths = [1]
    for before, time in zip(times, times[1:]):
        if time - before <= RUN:
            lengths[-1] += 1
        else:
            lengths.append(1)
    return sum(length >= LONG_RUN for length in lengths)


def beside_holds(played):
    """How many notes are hit while another is held."""
    return sum(any(t < time - 1 and time < t + hold for t, _, hold in played[:i]) for i, (time, _, _) in enumerate(played))


def new_bars(song):
    """-> (new, all) bars that the player has in the last refrain. New is what nobody sang before it, in any key."""
    raised = [section.raised for section, _, length in song.placed_sections() for _ in range(length // song.bar)]
    bars = {}
    for sung in sung_notes(song)[0]:
        bar, place = divmod(sung.note.start, song.bar)
        bars.setdefault((bar, sung.singer), set()).add((place, sung.note.pitch - raised[bar]))
    last = [range(at // song.bar, (at + length) // song.bar) for section, at, length in song.placed_sections()
            if section.loud == LAST_REFRAIN]
    known = [tune for (bar, _), tune in bars.items() if last and bar < last[0].start]
    own = [bars[bar, "bf"] for refrain in last for bar in refrain if (bar, "bf") in bars]
    return sum(tune not in known for tune in own), len(own)


def figures(song, notes):
    """What describes a song's charts, ready to be printed: a title and a value for each column of the table."""
    played = [charts.player_notes(song, notes, level) for level in range(len(charts.DIFFICULTIES))]
    full = [busiest(notes, song.length()) for notes in played]
    new, bars = new_bars(song)
    return {
        **{name: f"{rate:.1f} at {place:.0%}" for name, (rate, place) in zip(("Easy", "Normal", "Hard"), full)},
        "long runs": long_runs(played[charts.HARD]), "beside holds": beside_holds(played[charts.HARD]),
        "new bars": f"{new} of {bars}",
    }


def table(songs, weeks):
    """One line for each song in the order in which they are played."""
    titles = [entry[0] for week in (weeks / "weekList.txt").read_text().split()
              for entry in json.loads((weeks / f"{week}.json").read_text())["songs"]]
    for title in titles:
        row = {"notes a second": title, **figures(songs[title], sung_notes(songs[title])[0])}
        if title == titles[0]:
            print("  ".join(f"{name:>{WIDTH}}" for name in row))
        print("  ".join(f"{value:>{WIDTH}}" for value in row.values()))
