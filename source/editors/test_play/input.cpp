/*
 * Turns keys into hits and misses while a chart is tried out. Key events, or in controller mode
 * the polling in keyShit, lead to pressLane and releaseLane; these let PlayingField pick the notes
 * of the lane and hand them to goodNoteHit. keyShit also plays the hold notes of the keys that are
 * down, once per frame. goodNoteHit marks a note as hit before it does anything else, so a note
 * reached by more than one of these ways counts once. The combo and the counts it changes are
 * shared with the screen's own handling of notes that go by.
 */
#include "editors/EditorPlayState.h"

#include "field/PlayingField.h"
#include "field/PopUp.h"
#include "field/receptors.h"
#include "field/song_clock.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"

using openfl::events::KeyboardEvent;

// What the keys do while a chart is tried out.
namespace editors {

// ---- keys ----

int EditorPlayState::getKeyFromEvent(int key) const {
    // -1 stands for no key and never matches, even if a binding contains it. A key bound to two
    // lanes plays the first.
    for (int lane = 0; key != -1 && lane < LANES; ++lane)
        if (keysArray[lane].contains(key)) return lane;
    return -1;
}

void EditorPlayState::onKeyPress(Ref<KeyboardEvent> event) {
    const int lane = getKeyFromEvent(event->keyCode);
    // A key that is held down sends further keyDown events. Only the one of the frame in which it
    // went down counts as a press.
    if (lane >= 0 && FlxG::keys->checkStatus(event->keyCode, input::JUST_PRESSED))
        pressLane(lane, event->age);
}

void EditorPlayState::onKeyRelease(Ref<KeyboardEvent> event) {
    if (const int lane = getKeyFromEvent(event->keyCode); lane >= 0) releaseLane(lane, event->age);
}

// `age`: milliseconds since the key moved, here and below.
void EditorPlayState::pressLane(int lane, double age) {
    // `moment` has to exist before notes are chosen and last to the end of the method, so that
    // choosing and judging both fall within it.
    const MomentOfKey moment(age, !startingSong);
    const Array<Ref<Note>> taken = PlayingField(*this).choose(lane);
    for (const Ref<Note>& note : taken) goodNoteHit(note);
    // A press that takes no note is a miss unless ghost tapping is on.
    if (taken.length == 0 && !ClientPrefs::ghostTapping) noteMiss();
    showPressed(playerStrums->at(lane), true);
}

void EditorPlayState::releaseLane(int lane, double age) {
    const MomentOfKey moment(age, !startingSong);
    // Only this lane is marked as held, for one last turn at its hold notes. Pieces that came due
    // between the last frame and the release are still played.
    Array<bool> held;
    held.set(lane, true);
    playHolds(held);
    showPressed(playerStrums->at(lane), false);
}

void EditorPlayState::playHolds(const Array<bool>& held) {
    PlayingField(*this).playHolds(held, [this](const Ref<Note>& piece) { goodNoteHit(piece); });
}

void EditorPlayState::keyShit() {
    Controls& keys = *controls;
    const bool held[LANES] = {keys.NOTE_LEFT, keys.NOTE_DOWN, keys.NOTE_UP, keys.NOTE_RIGHT};
    // In controller mode create adds no key listeners, so presses and releases are looked up here.
    // ACTIONS has to be in the same order as these arrays: left, down, up, right.
    if (ClientPrefs::controllerMode) {
        const bool pressed[LANES] = {keys.NOTE_LEFT_P, keys.NOTE_DOWN_P, keys.NOTE_UP_P, keys.NOTE_RIGHT_P};
        const bool released[LANES] = {keys.NOTE_LEFT_R, keys.NOTE_DOWN_R, keys.NOTE_UP_R, keys.NOTE_RIGHT_R};
        for (int lane = 0; lane < LANES; ++lane) {
            if (pressed[lane]) pressLane(lane, controls->byName[ACTIONS[lane] + "-press"_s]->age());
            if (released[lane]) releaseLane(lane, controls->byName[ACTIONS[lane] + "-release"_s]->age());
        }
    }
    playHolds({held[0], held[1], held[2], held[3]});
}

// ---- hits and misses ----

int EditorPlayState::sortHitNotes(Ref<Note> a, Ref<Note> b) const { return compareForPress(*a, *b); }

// A chart with a second voice track has the player on it; otherwise both singers share the first.
// The track stays silent until a later hit turns the voices up again.
void EditorPlayState::mutePlayer() { (PlaySession::SONG.needsVoices2 ? vocals2 : vocals)->volume = 0; }

void EditorPlayState::goodNoteHit(Ref<Note> note) {
    if (note->wasGoodHit) return;
    note->wasGoodHit = true;
    if (note->noteType == "Hurt Note") {
        // The combo goes to 0, the miss sound plays and the voice is muted, but the count ends
        // where it was: 4 becomes 5 and then 4 again.
        noteMiss();
        --songMisses; // it broke the combo, but nothing was missed
        if (!note->isSustainNote && !note->noteSplashDisabled) spawnNoteSplashOnNote(note);
    } else {
        if (!note->isSustainNote) {
            if (ClientPrefs::hitSounds != "OFF")
                FlxG::sound->play(Paths::sound("hitsounds/" + ClientPrefs::hitSounds.toLowerCase()));
            // The pop-up shows combo + 1, so it has to come before the combo is raised. Pieces of
            // a hold skip this block and only light the receptor.
            popUpScore(note);
            combo = std::min(combo + 1, 9999);
            ++songHits;
        }
        playerStrums->at(std::abs(note->noteData))->playAnim("confirm", true);
        for (const Ref<FlxSound>& voice : voices()) voice->volume = 1;
    }
    // Only a note's head is taken off the field at once; pieces of a hold stay after their hit.
    if (!note->isSustainNote) PlayingField(*this).discard(note);
}

// For presses without a note and for hurt notes. Notes that go by are counted in moveNotes,
// without the sound.
void EditorPlayState::noteMiss() {
    combo = 0;
    ++songMisses;
    FlxG::sound->play(Paths::soundRandom("missnote", 1, 3), FlxG::random->float_(0.1, 0.2));
    mutePlayer();
}

void EditorPlayState::popUpScore(Ref<Note> note) {
    // A note at 1000 hit at 1030 is off by 30. With a ratingOffset of 10 it is off by 20, while a
    // hit at 970 is then off by 40.
    const double error = std::abs(note->strumTime - Conductor::songPosition + ClientPrefs::ratingOffset);
    const Ref<Rating> earned = Conductor::judgeNote(note, error);
    if (earned->noteSplash && !note->noteSplashDisabled) spawnNoteSplashOnNote(note);
    PopUp popUp(*this, {.isBrief = true});
    popUp.removeLast();
    popUp.showRating(earned->image);
    popUp.showDigits(combo + 1);
    popUp.showError(error, usualRatingColors()[earned->name]);
}

void EditorPlayState::spawnNoteSplashOnNote(Ref<Note> note) {
    if (!ClientPrefs::noteSplashes || !note) return;
    if (const Ref<StrumNote> receptor = playerStrums->at(note->noteData))
        spawnNoteSplash(receptor->x, receptor->y, note->noteData, note);
}

void EditorPlayState::spawnNoteSplash(double x, double y, int lane, Ref<Note> note) {
    splash(*grpNoteSplashes, x, y, lane, note);
}

void EditorPlayState::StrumPlayAnim(bool isOpponent, int lane, double time) {
    // strumLineNotes has the opponent's receptors first, because create makes player 0 before
    // player 1. The bare lane number therefore finds the opponent's receptor there.
    flash((isOpponent ? strumLineNotes : playerStrums)->at(lane), time);
}

} // namespace editors
