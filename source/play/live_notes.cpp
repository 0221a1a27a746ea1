/*
 * Takes notes from the chart's list, moves them towards their receptors and ends them. spawnNotes
 * shifts notes from unspawnNotes into the group `notes` as their time comes near; moveNotes then
 * handles the living notes there in a fixed order. It places a note, lets the opponent or the bot
 * play it, cuts a hold at the receptor, and discards the note at the end of its stay. Cutting
 * follows playing because a hit can change wasGoodHit, and discarding comes last because the steps
 * before still need the note.
 */
#include "play/live_notes.h"

#include "play/PlayState.h"
#include "song/Conductor.h"

#include <algorithm>
#include <cmath>

void spawnNotes(PlayState& play) {
    Ref<Note> next = play.unspawnNotes[0];
    if (!next) return;
    // Slow notes take longer to cross the screen, and there is more of it in tall windows.
    double window = play.spawnTime * std::max(1.0, FlxG::height / 720.0);
    // With spawnTime 2000, a height of 1440 and a multSpeed of 1 the window is 4000 ms, and a song
    // speed of 0.5 makes it 8000. Speeds above 1 do not shorten it. The first note's multSpeed
    // counts for the whole call.
    window /= std::min(play.songSpeed, 1.0) * std::min(next->multSpeed, 1.0);
    // Stops at the first note too far off, so the list must be sorted by strumTime.
    for (; next && next->strumTime - Conductor::songPosition < window; next = play.unspawnNotes[0]) {
        // Put in front, so later notes are drawn beneath earlier ones.
        play.notes->insert(0, next);
        next->spawned = true;
        play.callNoteHooks({"onSpawnNote"}, next);
        play.unspawnNotes.remove(next);
    }
}

void holdNotesBack(PlayState& play) {
    for (const Value& member : ListWalk(play.notes->members))
        if (Note* note = objectAs<Note>(member); note && note->alive)
            note->canBeHit = note->wasGoodHit = false;
}

// ---- places ----

static bool isEndOfHold(Note& note) {
    Ref<FlxAnimation> shown = note.animation->curAnim;
    return shown && shown->name.endsWith("end");
}

// Hold pieces hang from their upper edge, so that under a receptor at the bottom they have to be moved. The
// numbers fit the sheets that all skins follow.
static double downscrollShift(const PlayState& play, Note& piece, double bpm) {
    // An ending piece off pixel stages at speed 1 and 150 bpm: a beat is 400 ms, so the shift is
    // 15.75 - 15.33 - 19, about -18.6. Half of swagWidth is then added, as for other pieces, and
    // the last two terms are zero at that speed.
    double speed = play.songSpeed, beat = 60 / bpm * 1000, shift = 0;
    if (isEndOfHold(piece)) {
        shift += 10.5 * (beat / 400) * 1.5 * speed + 46 * (speed - 1);
        shift -= 46 * (1 - beat / 600) * speed;
        shift +=
            PlayState::isPixelStage ? 8 + (6 - piece.originalHeightForCalcs) * PlayState::daPixelZoom : -19;
    }
    return shift + Note::swagWidth / 2 - 60.5 * (speed - 1) + 27.5 * (bpm / 100 - 1) * (speed - 1);
}

static void follow(const PlayState& play, Note& note, const StrumNote& receptor, double bpm) {
    if (note.copyScaleX) note.scale.x = receptor.scale.x;
    if (note.copyScaleY) note.scale.y = receptor.scale.y;
    double late = Conductor::songPosition - note.strumTime;
    // A note due in 1000 ms at a song speed of 2 and a multSpeed of 1 is 900 pixels away. With a
    // direction of 90 degrees it is that far below the receptor, or above it with downScroll,
    // where the distance is -900.
    note.distance = (receptor.downScroll ? 0.45 : -0.45) * late * play.songSpeed * note.multSpeed;

    double direction = receptor.direction * M_PI / 180;
    if (note.copyAngle) note.angle = receptor.direction - 90 + receptor.angle + note.offsetAngle;
    if (note.copyAlpha) note.alpha = receptor.alpha * note.multAlpha;
    if (note.copyX) note.x = receptor.x + note.offsetX + std::cos(direction) * note.distance;
    if (!note.copyY) return;
    note.y = receptor.y + note.offsetY + std::sin(direction) * note.distance;
    if (receptor.downScroll && note.isSustainNote) note.y += downscrollShift(play, note, bpm);
}

// A hold that is played ends at the middle of its receptor.
static void clip(Note& note, const StrumNote& receptor) {
    bool isPlayed = !note.mustPress || note.wasGoodHit || (note.prevNote->wasGoodHit && !note.canBeHit);
    if (!receptor.sustainReduce || !note.isSustainNote || (!note.mustPress && note.ignoreNote) || !isPlayed)
        return;

    double middle = receptor.y + note.offsetY + Note::swagWidth / 2;
    if (receptor.downScroll) {
        if (note.y - note.offset.y * note.scale.y + note.height < middle) return;
        double left = (middle - note.y) / note.scale.y;
        note.clipRect = make<FlxRect>(0, note.frameHeight - left, note.frameWidth, left);
    } else {
        if (note.y + note.offset.y * note.scale.y > middle) return;
        // The clip rectangle is measured in unscaled pixels: 56 pixels past the middle at a scale
        // of 0.7 cut 80 from the top of the frame.
        double gone = (middle - note.y) / note.scale.y;
        note.clipRect = make<FlxRect>(0, gone, note.width / note.scale.x, note.height / note.scale.y - gone);
    }
}

// ---- what happens to a note ----

static void playByItself(PlayState& play, const Ref<Note>& note) {
    if (!note->mustPress) {
        if (note->wasGoodHit && !note->hitByOpponent && !note->ignoreNote) play.opponentNoteHit(note);
    } else if (play.cpuControlled && !note->blockHit && note->canBeHit) {
        if (note->isSustainNote || note->strumTime <= Conductor::songPosition) play.goodNoteHit(note);
    }
}

static void endIfGone(PlayState& play, const Ref<Note>& note) {
    // Fast notes are out of sight while they can still be hit.
    double stay =
        std::max(play.noteKillOffset, note->mustPress ? Conductor::safeZoneOffset * note->lateHitMult : 0);
    // noteKillOffset is 100 ms at a speed of 3.5; a safe zone of 166 still keeps the player's note
    // for 166, given a lateHitMult of 1.
    if (Conductor::songPosition <= note->strumTime + stay) return;
    if (note->mustPress && !play.cpuControlled && !note->ignoreNote && !play.endingSong &&
        (note->tooLate || !note->wasGoodHit))
        play.noteMiss(note);
    note->active = note->visible = false;
    play.discardNote(note);
}

void moveNotes(PlayState& play) {
    double bpm = PlayState::SONG.get("bpm", 100.0);
    Array<Ref<StrumNote>> players = play.playerStrums->all(), opponents = play.opponentStrums->all();
    for (const Value& member : ListWalk(play.notes->members)) {
        Ref<Note> note = objectAs<Note>(member);
        if (!note || !note->alive) continue;
        Ref<StrumNote> receptor = (note->mustPress ? players : opponents)[note->noteData];
        if (receptor) follow(play, *note, *receptor, bpm);
        playByItself(play, note);
        if (receptor) clip(*note, *receptor);
        endIfGone(play, note);
    }
}
