"""Reads a score the way a teacher would, and finds the notes that hurt."""

NAMES = "c c# d eb e f f# g ab a bb b".split()


def clashes(song):
    """Long or stressed notes that lie a semitone above a tone of their chord."""
    found = []
    for section, at, length in song.placed_sections():
        progression, _ = section.progression()
        lines = [(layer.instrument, section.melody(layer.notes), 0) for layer in section.band if layer.notes]
        start = 0
        for turn in section.turns:
            parts = [(singer, section.melody(text), start) for singer, text in turn.lines.items()]
            lines += parts
            start += max(size for _, (_, size), _ in parts)
        for who, (notes, size), begin in lines:
            for note in notes:
                place = note.start + begin
                chord = next((c for c in reversed(progression) if c.start <= place), progression[0])
                tones = {(chord.root + t) % 12 for t in chord.tones} | {chord.lowest}
                stressed = note.length >= 3 or (note.length == 2 and note.start % 4 == 0)
                if stressed and note.pitch % 12 not in tones and (note.pitch - 1) % 12 in tones:
                    found.append(f"{section.name}, bar {place // section.bar + 1}: {who} has {NAMES[note.pitch % 12]} "
                                 f"over {NAMES[chord.root]} {sorted(NAMES[t] for t in tones)}")
    return found
