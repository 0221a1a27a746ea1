"""Plays a score: the band into one stereo track, each side's singers into another, all equally long and loud."""

from dataclasses import replace
from functools import lru_cache

import numpy as np

import notation
import singers
from charts import sung_lanes
from drums import KIT, PLACES
from dsp import RATE, add, bandpass, compress, echo, gain, loudness, lowpass, pan, reverb, room, seconds
from instruments import BAND, MIDDLE
from mastering import VOICE_COLOUR, coloured, master
from song import sung_notes

TUNE_LOUDNESS = -18.0
HALL = room(1.7, 6500)
SMALL_ROOM = room(0.5, 8000, 0.004, seed=30)

# What a drummer adds at the end of every fourth bar without thinking.
SMALL_TURN = (("snare", 5, 0.3), ("snare", 1, 0.45), ("kick", 2, 0.7), ("rim", 1, 0.4), ("hat", 1, 0.7))


def stereo(sound):
    return sound if sound.ndim == 2 else np.stack((sound, sound))


def balance(sound, side):
    return stereo(sound) * np.array([[min(1, 1 - side)], [min(1, 1 + side)]])


def tunes_of(section):
    """Everything that is sung or played as a melody in a section: [(start, end, pitch)]"""
    lines, at = [(layer.notes, 0) for layer in section.band if layer.notes], 0
    for turn in section.turns:
        lines += [(text, at) for text in turn.lines.values()]
        at += max(section.melody(text)[1] for text in turn.lines.values())
    return [(start + n.start, start + n.start + n.length, n.pitch)
            for text, start in lines for n in section.melody(text)[0]]


def rubs(pitch, start, size, tunes):
    """Would this tone of a chord lie a semitone beside a tune, long enough to hurt?"""
    for begin, end, other in tunes:
        if (pitch - other) % 12 in (1, 11) and min(end, start + size) - max(begin, start) >= min(3, size / 2):
            return True
    return False


def notes_of(layer, section, progression, length, tunes=()):
    """-> [(start, length, pitch, force)]"""
    shift = 12 * layer.octave
    found = []
    if layer.notes:
        text, size = section.melody(layer.notes)
        for turn in range(0, length, size):
            found += [(turn + n.start, n.length, n.pitch, 1.0 if "!" in n.marks else 0.85)
                      for n in text if turn + n.start < length]
    if layer.bass:
        found += [(n.start, n.length, n.pitch, 1.0 if n.start % 8 == 0 else 0.85)
                  for n in notation.bass_line(layer.bass, progression, length)]
    voicings = notation.voicings(progression)

    def chord_at(place):
        return voicings[max(i for i, c in enumerate(progression) if c.start <= place)]

    for start, size, force in notation.strokes(layer.chords or ".", length):
        changes = [c.start for c in progression if start < c.start < start + size]
        for begin, end in zip([start] + changes, changes + [start + size]):
            tones = [p for p in chord_at(begin) if not rubs(p, begin, end - begin, tunes)]
            found += [(begin + 0.04 * i, end - begin, p, force) for i, p in enumerate(tones)]
    for i, (start, size, force) in enumerate(notation.strokes(layer.broken or ".", length)):
        tones = chord_at(start)
        order = tones + [tones[0] + 12] + tones[:0:-1]
        found.append((start, size, order[i % len(order)], force))
    return [(s, n, p + shift, f) for s, n, p, f in found]


@lru_cache(None)
def evened(instrument):
    """Gain that makes all instruments equally loud, so that a score's levels mean the same for each."""
    test = np.zeros((2, seconds(2.6)))
    for i, step in enumerate((0, 3, 7, 5, 0, 7, 10, 3)):
        add(test, stereo(BAND[instrument](MIDDLE[instrument] + step, 0.28, 0.8)), seconds(0.3 * i))
    return gain(TUNE_LOUDNESS - loudness(test))


def forget_tones():
    """Those of all songs together take gigabytes."""
    for tone in (*BAND.values(), *KIT.values(), singers.sing):
        tone.cache_clear()


class Desk:
    """A mixing desk with four buses: dry, a hall, a small room and an echo."""

    def __init__(self, length):
        self.buses = np.zeros((4, 2, seconds(length)), np.float32)

    def put(self, sound, start, level=1.0, hall=0.0, small=0.0, delay=0.0):
        for bus, share in zip(self.buses, (1.0, hall, small, delay)):
            if share:
                add(bus, sound, start, level * share)

    def mix(self, echo_time):
        dry, hall, small, delay = self.buses
        out = dry + reverb(hall, HALL) + reverb(small, SMALL_ROOM)
        if delay.any():
            repeats = echo(delay, echo_time)
            out += repeats + 0.25 * reverb(repeats, HALL)
        return out


def with_edge(bass):
    """A small speaker plays no deep tone; the ear tells it by its upper ones."""
    if not bass.any():
        return bass
    level = np.sqrt((bass ** 2).mean())
    growl = np.tanh(3 * lowpass(bass, 250) / level + 1.5) * level
    return bass + 1.6 * bandpass(growl, 200, 900, 2)


def together(*desks):
    """One desk for all; drums, bass and the others are brought halfway to the same loudness."""
    heard = {desk: loudness(desk.buses[0]) for desk in desks if desk.buses.any()}
    for desk, level in heard.items():
        desk.buses *= gain(0.5 * (np.mean(list(heard.values())) - level))
    desks[0].buses = sum(desk.buses for desk in desks)
    return desks[0]


def ducking(kicks, samples):
    """A curve that dips to 0 at every kick and is back at 1 a little later."""
    curve = np.ones(samples)
    dip = 1 - np.exp(-np.arange(seconds(0.28)) / RATE * 14)
    for at in kicks:
        part = curve[at:at + len(dip)]
        np.minimum(part, dip[:len(part)], out=part)
    return curve


def drum_strokes(section, length):
    """-> (drum, start, force)"""
    return [s for s in all_strokes(section, length) if s[1] < length - section.breath]


def all_strokes(section, length):
    bars = length // section.bar
    last = length - section.bar
    for drum, pattern in section.drums.items():
        end = last if section.fill else length
        for start, _, force in notation.strokes(pattern, end):
            yield drum, start, force
    for bar in range(4, bars + 1 - bool(section.fill), 4) if not section.plain else ():
        for drum, before, force in SMALL_TURN:
            if drum in section.drums:
                yield drum, bar * section.bar - before, force
    for drum, pattern in section.fill.items():
        for start, _, force in notation.strokes(pattern, section.bar):
            yield drum, last + start, force


def play_band(song, mastered=True):
    drums, bass, others = (Desk(song.length()) for _ in range(3))
    kicks = [seconds(song.time(at + start)) for section, at, length in song.placed_sections()
             for drum, start, _ in drum_strokes(section, length) if "kick" in drum]
    duck = ducking(kicks, seconds(song.length()))
    random = np.random.default_rng(5)
    for section, at, length in song.placed_sections():
        progression, _ = section.progression()
        for drum, start, force in drum_strokes(section, length):
            force = round(force * random.uniform(0.94, 1.0), 2)
            stroke = stereo(KIT[drum](force))
            place = seconds(song.time(at + start)) - (stroke.shape[1] if drum == "rise" else 0)
            drums.put(stroke, place, PLACES[drum].level * gain(song.drums), PLACES[drum].hall, PLACES[drum].room)
        tunes = tunes_of(section)
        for layer in section.band:
            first = seconds(max(0, song.time(at - section.bar)))        # room for a pick-up
            bus = np.zeros((2, seconds(song.time(at + length)) - first + seconds(2.5)))
            for start, size, pitch, force in notes_of(layer, section, progression, length, tunes):
                size = min(size, length - section.breath - start)
                if size <= 0:
                    continue
                begin = song.time(at + start)
                sounding = round((song.time(at + start + size) - begin) * layer.shorten, 4)
                force = round(force * layer.force * random.uniform(0.95, 1.0), 2)
                add(bus, balance(BAND[layer.instrument](pitch, sounding, force), layer.side), seconds(begin) - first)
            if layer.ducked:
                curve = duck[first:first + bus.shape[1]]
                bus[:, :len(curve)] *= 1 - layer.ducked * (1 - curve)
            desk = bass if layer.bass else others
            desk.put(bus, first, evened(layer.instrument) * gain(layer.level), hall=layer.room, delay=layer.echo)
    forget_tones()
    bass.buses[0] = with_edge(bass.buses[0])
    mix = together(drums, bass, others).mix(song.step() * 3)
    return master(mix) if mastered else mix


def play_loop(song):
    """Played three times; the middle round begins and ends among its like, so that the seam can't be heard."""
    thrice = play_band(replace(song, sections=song.sections * 3))
    return thrice[:, seconds(song.length()):][:, :seconds(song.length())]


def harmony_below(note, progression):
    """The chord's tone a third to a sixth under the tune."""
    chord = next(c for c in reversed(progression) if c.start <= note.start)
    classes = {(chord.root + t) % 12 for t in chord.tones}
    return next((p for p in range(note.pitch - 3, note.pitch - 10, -1) if p % 12 in classes), note.pitch - 12)


def sing_side(song, names):
    """All notes of one side's singers."""
    desk = Desk(song.length())
    notes, _ = sung_notes(song)
    lanes = sung_lanes(song, notes)
    progression = [notation.Chord(c.start + at, *list(vars(c).values())[1:])
                   for section, at, _ in song.placed_sections() for c in section.progression()[0]]
    for name in names:
        voice = np.zeros(seconds(song.length()))
        second = np.zeros_like(voice)
        throat = song.voice(name)
        syllables, octave = singers.SINGERS[throat].syllables, singers.SINGERS[throat].octave
        before = None
        for sung in (n for n in notes if n.singer == name):
            beside = notation.BESIDE in sung.note.marks
            length = round(max(0.06, sung.length - min(0.075, sung.length * 0.35)), 4)
            syllable = "he" if "^" in sung.note.marks else syllables[lanes[sung]]
            accent = 1.12 if sung.note.start % song.beat == 0 else 1.0
            follows = before and not beside and sung.time - before.time - before.length < 0.05
            slide = sung.note.pitch - before.note.pitch if follows else 0
            tone = singers.sing(throat, sung.note.pitch + 12 * octave, length, syllable, accent, slide)
            add(second if beside else voice, tone, seconds(sung.time))
            before = before if beside else sung
            if "+" in sung.note.marks:
                low = harmony_below(sung.note, progression)
                add(second, singers.sing(throat, low + 12 * octave, length, syllable, 0.7), seconds(sung.time))
        if not voice.any():
            continue
        voice, second = singers.colour(throat, voice), singers.colour(throat, second)
        wide = np.stack((voice, voice)) + pan(second, -0.35) + pan(np.roll(second, 400), 0.35) * 0.6
        desk.put(wide, 0, 1.0, hall=0.1, small=0.12, delay=0.09)
    forget_tones()
    mix = desk.mix(song.step() * 3)
    if not mix.any():
        return mix
    mix = coloured(mix, VOICE_COLOUR)
    return compress(mix * gain(-18 - loudness(mix)), -17, 2.5)


def balance_sheet(song):
    """Loudness of each instrument and of the drums alone, for whoever sets the levels."""
    names = sorted({layer.instrument for s in song.sections for layer in s.band})
    for name in names:
        alone = [replace(s, drums={}, fill={}, band=[b for b in s.band if b.instrument == name]) for s in song.sections]
        print(f"  {name:12} {loudness(play_band(replace(song, sections=alone), mastered=False)):6.1f}")
    alone = [replace(s, band=[]) for s in song.sections]
    print(f"  {'drums':12} {loudness(play_band(replace(song, sections=alone), mastered=False)):6.1f}")
