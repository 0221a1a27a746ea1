/*
 * Moves notes from the queue of a screen into its group, along the way to their receptors, and out
 * again. spawnNotes() takes them from the front of the queue, which has to be sorted by time.
 * moveNotes() places each living note, lets the screen act on it, clips holds and discards what is
 * too late. choose() and playHolds() find what keys may hit, both by canBeTaken(), and leave the
 * hit itself to the caller. All of it works directly on the lists of the screen, so the screen
 * must outlive the field.
 */
#include "field/PlayingField.h"

#include "song/Conductor.h"
#include "song/PlaySession.h"

#include <algorithm>
#include <cmath>

void PlayingField::spawnNotes(const OnNote& tell) const {
    while (waiting.length > 0 && !waiting[0]) waiting.shift(); // scripts leave gaps
    Ref<Note> next = waiting[0];
    if (!next) return;
    // Slow notes take longer to cross the screen, and there is more of it in tall windows.
    double window = spawnTime * std::max(1.0, FlxG::height / 720.0);
    // Speeds above 1 don't shorten the window. A spawnTime of 2000 in a window 1440 high gives
    // 4000 ms, and a song speed of 0.5 makes that 8000. The first note in the queue decides for
    // all that spawn in this call.
    window /= std::min(PlaySession::songSpeed, 1.0) * std::min(next->multSpeed, 1.0);
    for (; next && next->strumTime - Conductor::songPosition < window; next = waiting[0]) {
        notes.insert(0, next);
        next->spawned = true;
        tell(next);
        // Removed by value and not by position, because `tell` may have changed the front of the
        // queue.
        waiting.remove(next);
    }
}

// ---- places ----

// Hold pieces hang from their upper edge, so that under a receptor at the bottom they have to be moved. The
// numbers fit the sheets that all skins follow.
static double downscrollShift(Note& piece, double bpm) {
    double speed = PlaySession::songSpeed, beat = 60 / bpm * 1000, shift = 0;
    if (piece.isEndOfHold()) {
        shift += 10.5 * (beat / 400) * 1.5 * speed + 46 * (speed - 1);
        shift -= 46 * (1 - beat / 600) * speed;
        shift += PlaySession::isPixelStage ? 8 + (6 - piece.originalHeightForCalcs) * PlaySession::daPixelZoom
                                           : -19;
    }
    // The last two terms vanish at speed 1. At 100 bpm and speed 1 a middle piece moves by half a
    // swagWidth, and an end outside pixel stages by 23.625 - 19 = 4.625 more.
    return shift + Note::swagWidth / 2 - 60.5 * (speed - 1) + 27.5 * (bpm / 100 - 1) * (speed - 1);
}

static void follow(Note& note, const StrumNote& receptor, double bpm) {
    if (note.copyScaleX) note.scale.x = receptor.scale.x;
    if (note.copyScaleY) note.scale.y = receptor.scale.y;
    const double late = Conductor::songPosition - note.strumTime;
    // Before its time a note has a negative `late`. One that is 1000 ms early at speed 2 gets 900,
    // or -900 with downscroll. With a direction of 90 degrees that is 900 pixels below the
    // receptor, or above it.
    note.distance = (receptor.downScroll ? 0.45 : -0.45) * late * PlaySession::songSpeed * note.multSpeed;

    const double direction = receptor.direction * M_PI / 180;
    if (note.copyAngle) note.angle = receptor.direction - 90 + receptor.angle + note.offsetAngle;
    if (note.copyAlpha) note.alpha = receptor.alpha * note.multAlpha;
    if (note.copyX) note.x = receptor.x + note.offsetX + std::cos(direction) * note.distance;
    if (!note.copyY) return;
    note.y = receptor.y + note.offsetY + std::sin(direction) * note.distance;
    if (receptor.downScroll && note.isSustainNote) note.y += downscrollShift(note, bpm);
}

// A hold that is played ends at the middle of its receptor.
static void clip(Note& note, const StrumNote& receptor) {
    const bool isPlayed = !note.mustPress || note.wasGoodHit || (note.prevNote->wasGoodHit && !note.canBeHit);
    if (!receptor.sustainReduce || !note.isSustainNote || (!note.mustPress && note.ignoreNote) || !isPlayed)
        return;

    const double middle = receptor.y + note.offsetY + Note::swagWidth / 2;
    if (receptor.downScroll) {
        if (note.y - note.offset.y * note.scale.y + note.height < middle) return;
        // clipRect counts in pixels of the unscaled frame, hence the division. With the middle at
        // 600, the piece at 580 and a scale of 0.5, the last 40 rows of the frame stay.
        const double left = (middle - note.y) / note.scale.y;
        note.clipRect = make<FlxRect>(0, note.frameHeight - left, note.frameWidth, left);
    } else {
        if (note.y + note.offset.y * note.scale.y > middle) return;
        // Here the rows above the middle go: with the middle at 100, the piece at 80 and a scale
        // of 0.5, the first 40.
        const double gone = (middle - note.y) / note.scale.y;
        note.clipRect = make<FlxRect>(0, gone, note.width / note.scale.x, note.height / note.scale.y - gone);
    }
}

void PlayingField::moveNotes(const OnNote& play, const OnNote& passed) const {
    const double bpm = PlaySession::SONG.bpm;
    const Array<Ref<StrumNote>> players = playerStrums.all(), opponents = opponentStrums.all();
    for (const Value& member : ListWalk(notes.members)) {
        const Ref<Note> note = objectAs<Note>(member);
        if (!note || !note->alive) continue;
        const Ref<StrumNote> receptor = (note->mustPress ? players : opponents)[note->noteData];
        if (receptor) follow(*note, *receptor, bpm);
        play(note);
        // `play` may have killed the note. Clipping waits until after that call, so that a change
        // of wasGoodHit counts in the same frame.
        if (!note->alive) continue;
        if (receptor) clip(*note, *receptor);

        // Fast notes are out of sight while they can still be hit.
        const double reach = note->mustPress ? Conductor::safeZoneOffset * note->lateHitMult : 0;
        // The longer of the two times wins. With a noteKillOffset of 100 and a reach of 160, a
        // note of the player stays until 160 ms after its time, one of the opponent until 100.
        if (Conductor::songPosition <= note->strumTime + std::max(noteKillOffset, reach)) continue;
        passed(note);
        discard(note);
    }
}

// ---- what happens to a note ----

static bool canBeTaken(const Note& note) {
    return note.alive && note.mustPress && note.canBeHit && !note.tooLate && !note.wasGoodHit &&
           !note.blockHit;
}

int compareForPress(const Note& a, const Note& b) {
    // Priority goes before time: a note with lowPriority comes after all others, even if it is due
    // earlier.
    if (a.lowPriority != b.lowPriority) return a.lowPriority ? 1 : -1;
    return FlxSort::byValues(FlxSort::ASCENDING, a.strumTime, b.strumTime);
}

Array<Ref<Note>> PlayingField::choose(int lane) const {
    Array<Ref<Note>> found;
    for (const Value& member : ListWalk(notes.members)) {
        Note* note = objectAs<Note>(member);
        if (!note || note->isSustainNote || note->noteData != lane) continue;
        note->lookAtClock();
        if (canBeTaken(*note)) found.push(note);
    }
    found.sort([](const Ref<Note>& a, const Ref<Note>& b) { return compareForPress(*a, *b); });

    auto isStacked = [](const Ref<Note>& a, const Ref<Note>& b) {
        return std::abs(a->strumTime - b->strumTime) < 1;
    };
    // Starts at 0 when nothing was found. Each note is compared with the first and not with its
    // neighbour, so of 1000, 1000.4 and 1001.2 ms only the first two are taken.
    int count = std::min(found.length, 1);
    while (count < found.length && isStacked(found[count], found[0])) ++count;
    return found.slice(0, count);
}

void PlayingField::playHolds(const Array<bool>& keysDown, const OnNote& hit) const {
    for (const Value& member : ListWalk(notes.members)) {
        const Ref<Note> note = objectAs<Note>(member);
        if (!note || !note->isSustainNote || !keysDown[note->noteData]) continue;
        note->lookAtClock();
        // `hit` has to set wasGoodHit or take the piece away, or the same piece is reported again
        // in the next frame.
        if (canBeTaken(*note)) hit(note);
    }
}

void PlayingField::discard(const Ref<Note>& note) const {
    note->active = note->visible = false;
    note->kill();
    // With `true` the group closes the gap instead of keeping an empty slot. The note must leave
    // the group before it is destroyed, or the group would go on updating and drawing it.
    notes.remove(note, true);
    note->destroy();
}

// The note itself is spared by its address. Heads match only heads and hold pieces only hold
// pieces, and a distance of exactly `within` is kept.
void PlayingField::discardCopies(const Note& note, double within) const {
    for (const Value& member : ListWalk(notes.members)) {
        Note* other = objectAs<Note>(member);
        if (other && other != &note && other->alive && other->noteData == note.noteData &&
            other->mustPress == note.mustPress && other->isSustainNote == note.isSustainNote &&
            std::abs(other->strumTime - note.strumTime) < within)
            discard(other);
    }
}
