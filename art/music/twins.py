"""Finds hooks that would be taken for each other: two bars with the same beats, and the same ups and downs."""

from song import LAST_REFRAIN, REFRAIN

ALIKE = 0.6         # share of beats and of steps that two hooks may have in common


def hook(song):
    """What is sung in the first two bars of the first refrain -> (beats on which a note begins, ups and downs)"""
    for section in song.sections:
        if section.turns and section.loud in (REFRAIN, LAST_REFRAIN):
            notes, _ = section.melody(next(iter(section.turns[0].lines.values())))
            notes = [n for n in notes if n.start < 2 * song.bar]
            rises = [(b.pitch > a.pitch) - (b.pitch < a.pitch) for a, b in zip(notes, notes[1:])]
            return {n.start / song.beat for n in notes}, rises
    return set(), []


def alike(one, other):
    (beats, rises), (other_beats, other_rises) = one, other
    steps = list(zip(rises, other_rises))
    return bool(steps) and len(beats & other_beats) >= ALIKE * len(beats | other_beats) \
        and sum(a == b for a, b in steps) >= ALIKE * len(steps)


def twins(song, songs):
    """-> titles of the songs whose hook is too much like this one's"""
    return [other.title for other in songs if other.title != song.title and alike(hook(song), hook(other))]
