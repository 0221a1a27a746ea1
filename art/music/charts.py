"""Charts out of what the singers sing, and the rules that keep them playable."""

import json
import math

from light import light_events
from notation import BESIDE, strokes

LEFT, DOWN, UP, RIGHT = range(4)
HEIGHT = (1, 0, 3, 2)                   # how high the arrow points: down, left, right, up
DIFFICULTIES = ("-easy", "", "-hard")
HARD = 2

# Per difficulty: seconds between two notes of one lane, notes within any second, notes at once.
SAME_LANE = (0.33, 0.22, 0.155)
PER_SECOND = (4, 7, 11)
TOGETHER = (1, 1, 2)
ONE_HAND = 4            # notes in a row for one hand, when they come faster than FAST seconds
FAST = (0.2, 0.2, 0.14)
HOLDING = 0.19          # seconds that a hand needs between two notes while one of its fingers holds another

LEAVING = 5.0           # what it costs to answer a call's note with another arrow


def lanes_of(holds, phrase, level, last=None, called=(), line=None):
    """Gives each note of a phrase the arrow that moves as the melody moves, by the cheapest path.

    `last` is the note before the phrase and its lane. `called` holds the lanes of the phrase that this one answers,
    `line` those of the notes beside which this one moves.
    """
    low, high = min(s.note.pitch for s in phrase), max(s.note.pitch for s in phrase)
    span = max(high - low, 5)
    middle = (low + high) / 2

    def place(sung, lane):
        asked = next((m for m in sung.note.marks if m in "LDUR"), None)
        if asked:
            return 0.0 if "LDUR".index(asked) == lane else 1000.0
        if line and not free(holds, sung, lane, line, level):
            return 1000.0
        if place_in_phrase(sung) in called:
            return 0.0 if called[place_in_phrase(sung)] == lane else LEAVING
        wanted = 1.5 + 4 * (sung.note.pitch - middle) / span
        return 0.55 * abs(HEIGHT[lane] - wanted)

    def move(before, lane, sung, lane_before):
        gap = sung.time - before.time - holds[before] / 1000
        rise = sung.note.pitch - before.note.pitch
        climb = HEIGHT[lane] - HEIGHT[lane_before]
        rushed = 0.8 if (lane < 2) == (lane_before < 2) and gap < FAST[level] else 0.0
        if rise == 0:
            return 0.0 if climb == 0 and gap >= 0.23 else 1.2 + rushed if climb else 9.0
        if climb == 0:
            return 2.5 if gap >= 0.3 else 12.0
        cost = 0.0 if (rise > 0) == (climb > 0) else 3.0
        return cost + rushed + 0.15 * abs(abs(climb) - min(3, 1 + abs(rise) // 4))

    costs = [place(phrase[0], lane) + (move(last[0], lane, phrase[0], last[1]) if last else 0) for lane in range(4)]
    trail = []
    for before, sung in zip(phrase, phrase[1:]):
        steps = [min((costs[b] + move(before, lane, sung, b), b) for b in range(4)) for lane in range(4)]
        trail.append([b for _, b in steps])
        costs = [cost + place(sung, lane) for lane, (cost, _) in enumerate(steps)]
    lane = min(range(4), key=costs.__getitem__)
    lanes = [lane]
    for back in reversed(trail):
        lane = back[lane]
        lanes.append(lane)
    return lanes[::-1]


def place_in_phrase(sung):
    return sung.note.start - sung.begin, sung.note.pitch


def weight(song, sung):
    """How much a note carries the tune; the heaviest stay when a chart is thinned out."""
    at = sung.note.start
    beat = 3 if at % (2 * song.beat) == 0 else 2.5 if at % song.beat == 0 else 1.5 if at % 2 == 0 else 0
    return beat + min(sung.note.length, 8) / 4 + (9 if "!" in sung.note.marks else 0)


def thinned(song, notes, level):
    """The heaviest notes, with time between the end of one and the singer's next."""
    def apart(one, other):
        first, second = sorted((one, other), key=lambda s: s.time)
        return second.time - first.time - hold_length(song, first, level) / 1000 >= song.gaps[level] - 0.002

    kept = []
    for sung in sorted(notes, key=lambda s: (-weight(song, s), s.time)):
        if all(apart(sung, other) for other in kept if other.singer == sung.singer):
            kept.append(sung)
    return kept


def hold_length(song, sung, level, until_next=0.0):
    """In milliseconds. The singer's next note begins after `until_next` seconds, but not before this one ends.

    The game draws one step more than it is told; the rest is time to reach the next note. Where that leaves nothing to
    hold, the note is hit like any other.
    """
    length = sung.note.length
    if length < 6 and "_" not in sung.note.marks:
        return 0
    step = song.step()
    steps = int(min(length - 2, (max(until_next, length * step) - song.gaps[level]) / step))
    shortest = song.beat / 4  # that the game draws: it counts four steps to each beat
    return round(steps * step * 1000 + 0.5, 3) if steps >= shortest else 0


def charted(song, notes, level):
    """-> {note: how long it is held} for all notes that a difficulty has"""
    if level != HARD:
        notes = thinned(song, [n for n in notes if '"' not in n.note.marks], level)

    def until_next(sung):
        return min((n.time - sung.time for n in notes if n.singer == sung.singer and n.time > sung.time), default=math.inf)

    return {n: hold_length(song, n, level, until_next(n)) for n in notes}


def set_lanes(holds, level):
    """-> {note: lane}"""
    lanes, last, called = {}, {}, {}
    for number in sorted({n.phrase for n in holds}):
        phrase = sorted((n for n in holds if n.phrase == number), key=lambda s: s.time)
        singer = phrase[0].singer
        beside = [n for n in phrase if level == HARD and BESIDE in n.note.marks]
        line = [n for n in phrase if n not in beside]
        lanes |= zip(line, lanes_of(holds, line, level, last.get(singer), called))
        if beside:
            lanes |= zip(beside, lanes_of(holds, beside, level, None, called, {n: lanes[n] for n in line}))
        last[singer] = phrase[-1], lanes[phrase[-1]]
        called = {place_in_phrase(n): lanes[n] for n in phrase}
    return lanes


def sung_lanes(song, notes):
    """-> {note: lane} for all that is sung: Hard leaves nothing out"""
    return set_lanes(charted(song, notes, HARD), HARD)


def chart_notes(song, notes, level):
    """-> [(singer, milliseconds, lane, hold, type)]"""
    holds, found = charted(song, notes, level), []
    lanes = set_lanes(holds, level)
    for sung, lane in lanes.items():
        kind = "Hey!" if "^" in sung.note.marks else song.own_type if "*" in sung.note.marks else \
            "Alt Animation" if sung.singer == song.second else ""
        both = [lane]
        if level == HARD and "+" in sung.note.marks:
            both += partner(holds, sung, lanes)
        found += [(sung.singer, round(sung.time * 1000, 3), arrow, holds[sung], kind) for arrow in both]
    return found


def free(holds, sung, lane, lanes, level):
    """Has the finger time for this note, whatever else its singer gives it to do?"""
    for other, taken in lanes.items():
        first, second = sorted((sung, other), key=lambda s: s.time)
        rest = second.time - first.time - holds[first] / 1000
        if other.singer == sung.singer and taken == lane and other is not sung and rest < SAME_LANE[level]:
            return False
    return True


def partner(holds, sung, lanes):
    """The other arrow of a double: one for each hand, and only where the finger is free in time."""
    other_hand = {LEFT: (RIGHT, UP), DOWN: (UP, RIGHT), UP: (DOWN, LEFT), RIGHT: (LEFT, DOWN)}[lanes[sung]]
    return [lane for lane in other_hand if free(holds, sung, lane, lanes, HARD)][:1]


def chart(song, notes, stage, level):
    bar_length = song.bar * song.step() * 1000
    sections, last = [], song.opponent
    for bar in range(song.bars()):
        last = stage[bar] or next((s for s in stage[bar:] if s), last)
        sections.append({
            "sectionNotes": [], "sectionBeats": song.bar // song.beat, "typeOfSection": 0, "mustHitSection": last == "bf",
            "gfSection": last == "gf" != song.opponent, "altAnim": False, "changeBPM": False, "bpm": song.tempo,
        })
    for singer, time, lane, hold, kind in sorted(chart_notes(song, notes, level), key=lambda n: n[1:3]):
        section = sections[min(len(sections) - 1, int((time + 1) // bar_length))]
        other_side = (singer == "bf") != section["mustHitSection"]
        section["sectionNotes"].append([time, lane + 4 * other_side, hold] + ([kind] if kind else []))
    events = {}
    for place, name, *values in light_events(song) + song.events():
        time = round(song.time(place) * 1000, 3)
        events.setdefault(time, []).append([name] + [str(v) for v in (values + ["", ""])[:2]])
    return {"song": {
        "song": song.title, "notes": sections, "events": [[t, e] for t, e in sorted(events.items())],
        "bpm": song.tempo, "needsVoices": True, "needsVoices2": True, "speed": song.speeds[level],
        "player1": song.player, "player2": song.opponent, "gfVersion": song.girlfriend, "stage": song.place,
        "arrowSkin": "", "splashSkin": "pixelUI/noteSplashes" if song.place.startswith("school") else "noteSplashes",
        "validScore": True,
    }}


def shots(song):
    """A chart whose notes are shots: they take turns between left and right, high and low."""
    times = [song.time(at + start) * 1000 for section, at, length in song.placed_sections()
             for start, _, _ in strokes(section.shots or ".", length)]
    notes = [[round(time, 3), (0, 3, 1, 2)[i % 4], 0] for i, time in enumerate(times)]
    section = {"sectionNotes": notes, "sectionBeats": 4, "mustHitSection": True}
    return {"song": {"song": song.title, "notes": [section], "events": [], "bpm": song.tempo, "needsVoices": False, "speed": 1}}


def player_notes(song, notes, level):
    return sorted(n[1:4] for n in chart_notes(song, notes, level) if n[0] == "bf")


def complaints(song, notes, level):
    """What two hands could not play, in words; an empty list is what we want."""
    found = []
    played = player_notes(song, notes, level)
    for i, (time, lane, hold) in enumerate(played):
        ahead = [n for n in played[i + 1:i + 40] if n[0] <= time + max(hold, 1000) + 1000]
        for later, other, _ in ahead:
            if other == lane and later < time + hold + SAME_LANE[level] * 1000 - 1:
                found.append(f"lane {lane} again after {later - time - hold:.0f} ms at {time:.0f}")
        same_hand = [t for t, other, _ in ahead if t < time + hold and other != lane and (other < 2) == (lane < 2)]
        if any(b - a < HOLDING * 1000 for a, b in zip([time] + same_hand, same_hand)):
            found.append(f"the hand that holds plays too fast from {time:.0f}")
        together = 1 + sum(1 for n in ahead if n[0] - time < 1)
        held = sum(1 for t, _, h in played[:i] if t < time - 1 and t + h > time)
        if together + held > TOGETHER[level]:
            found.append(f"{together} notes with {held} held at {time:.0f}")
        if 1 + sum(1 for n in ahead if n[0] - time < 1000) > PER_SECOND[level]:
            found.append(f"too many notes in the second from {time:.0f}")
        row = played[i:i + ONE_HAND + 1]
        if len(row) > ONE_HAND and len({lane < 2 for _, lane, _ in row}) == 1 and \
                all(b[0] - a[0] < FAST[level] * 1000 for a, b in zip(row, row[1:])):
            found.append(f"one hand plays {len(row)} fast notes from {time:.0f}")
    return found


def write(chart_record, path):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(json.dumps(chart_record, separators=(",", ":")))
