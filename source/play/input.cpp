/*
 * Turns keys and controller buttons into hits, misses and the look of the receptors. Keyboard
 * events come in through onKeyPress and onKeyRelease, while keyShit asks for the controller and
 * for held lanes every frame; both ways meet in pressLane and releaseLane. These judge with the
 * age of the key's move, so the result depends less on when a frame happens to fall. Blocked lanes
 * take no notes.
 */
#include "play/PlayState.h"

#include "field/PlayingField.h"
#include "field/receptors.h"
#include "field/song_clock.h"
#include "flixel/FlxGame.h"
#include "settings/ClientPrefs.h"
#include "song/Conductor.h"

using flixel::input::JUST_PRESSED;

static bool isBlocked(const PlayState& play, int lane) { return play.strumsBlocked[lane]; }

// ---- presses ----

int PlayState::sortHitNotes(Ref<Note> a, Ref<Note> b) const { return compareForPress(*a, *b); }

static void judgePress(PlayState& play, int lane) {
    // A blocked lane takes nothing, so pressing it ends as a ghost tap like any press without a
    // note.
    const Array<Ref<Note>> taken =
        isBlocked(play, lane) ? Array<Ref<Note>>() : PlayingField(play).choose(lane);
    // Hitting one note can discard others chosen with it, since a harmful note clears its copies
    // through noteMiss; hence the look at alive.
    for (const Ref<Note>& note : taken)
        if (note->alive) play.goodNoteHit(note);
    if (taken.length > 0) return;
    play.callOnScripts("onGhostTap", {lane});
    play.noteMissPress(lane);
}

// `age`: milliseconds since the key moved, here and below.
static void pressLane(PlayState& play, int lane, double age) {
    if (play.cpuControlled || !play.startedCountdown || play.paused || play.inCutscene) return;
    if (!play.boyfriend->stunned && play.generatedMusic && !play.endingSong) {
        // Needs a name although nothing reads it: an unnamed object would be gone before
        // judgePress runs.
        const MomentOfKey moment(age, !play.startingSong, play.playbackRate);
        judgePress(play, lane);
        play.keysPressed.set(lane, true);
    }
    // The receptor reacts even when nothing was judged, for instance while the player is stunned
    // or the song is ending.
    if (!isBlocked(play, lane)) showPressed(play.playerStrums->at(lane), true);
    play.callOnScripts("onKeyPress", {lane});
}

static void playHolds(PlayState& play, const Array<bool>& held) {
    PlayingField(play).playHolds(held, [&play](const Ref<Note>& piece) {
        if (!isBlocked(play, piece->noteData)) play.goodNoteHit(piece);
    });
}

static bool judgesHolds(const PlayState& play) {
    return play.startedCountdown && !play.boyfriend->stunned && play.generatedMusic;
}

// Up to its end a press holds, whenever the last frame was.
static void releaseLane(PlayState& play, int lane, double age = 0) {
    if (play.cpuControlled || !play.startedCountdown || play.paused) return;
    if (judgesHolds(play) && !play.inCutscene) {
        const MomentOfKey moment(age, !play.startingSong, play.playbackRate);
        // Just this lane counts as held, so the pieces due up to the release are hit in it and
        // nowhere else.
        Array<bool> held;
        held.set(lane, true);
        playHolds(play, held);
    }
    showPressed(play.playerStrums->at(lane), false);
    play.callOnScripts("onKeyRelease", {lane});
}

// While the song stood still, nobody heard of it.
void PlayState::releaseLanesLetGo() {
    const Array<bool> held = parseKeys();
    for (int lane = 0; lane < held.length; ++lane) {
        const Ref<StrumNote> receptor = playerStrums->at(lane);
        // A receptor that isn't "static" still shows a press. If its key is up by now, the release
        // is made up for here, with an age of 0.
        if (!held[lane] && receptor && receptor->animation->name != "static") releaseLane(*this, lane);
    }
}

// ---- keys and actions ----

int PlayState::getKeyFromEvent(int key) const {
    // Answers -1 for an unknown key, which both event handlers ignore. A key listed for several
    // lanes belongs to the first of them.
    if (key == -1) return -1;
    for (int lane = 0; lane < keysArray.length; ++lane)
        if (keysArray[lane].contains(key)) return lane;
    return -1;
}

void PlayState::onKeyPress(Ref<openfl::events::KeyboardEvent> event) {
    const int lane = getKeyFromEvent(event->keyCode);
    // A key held down can send further events, and JUST_PRESSED lets the first one through. In
    // controller mode that check is left out.
    const bool isNew = ClientPrefs::controllerMode || FlxG::keys->checkStatus(event->keyCode, JUST_PRESSED);
    if (lane >= 0 && isNew) pressLane(*this, lane, event->age);
}

void PlayState::onKeyRelease(Ref<openfl::events::KeyboardEvent> event) {
    const int lane = getKeyFromEvent(event->keyCode);
    if (lane >= 0) releaseLane(*this, lane, event->age);
}

bool PlayState::getControl(String name) const { return getProperty(controls, name).toBool(); }

Array<bool> PlayState::parseKeys(String suffix) const {
    // The suffix picks the kind of state: none for held, "_P" for just pressed and "_R" for just
    // released, one entry per lane.
    return controlArray.map([&](String name) { return getControl(name + suffix); });
}

// ---- every frame ----

void PlayState::endSinging() {
    const Ref<FlxAnimation> shown = boyfriend->animation->curAnim;
    // Miss animations are left to play to their end, although their names begin with "sing" as
    // well.
    if (shown && boyfriend->hasHeldPose() && shown->name.startsWith("sing") && !shown->name.endsWith("miss"))
        boyfriend->dance();
}

static double ageOf(const PlayState& play, int lane, const char* move) {
    // Joins the lane's control name in lower case with the move, so "X" and "-press" look up
    // "x-press". An action that isn't found counts as happening now.
    Ref<Controls::Action> action = play.controls->byName[play.controlArray[lane].toLowerCase() + move];
    return action ? action->age() : 0;
}

void PlayState::keyShit() {
    const Array<bool> held = parseKeys();
    if (ClientPrefs::controllerMode) {
        const Array<bool> pressed = parseKeys("_P");
        for (int lane = 0; lane < pressed.length; ++lane)
            if (pressed[lane] && !isBlocked(*this, lane))
                pressLane(*this, lane, ageOf(*this, lane, "-press"));
    }

    // Presses come first, so a sustain whose head was hit a moment ago can already be held in this
    // frame.
    if (judgesHolds(*this)) {
        playHolds(*this, held);
        if (held.contains(true) && !endingSong) {
            if (const String award = checkForAchievement({"oversinging"}); !award.isNull())
                startAchievement(award);
        } else {
            // Without a held key, or once the song is ending, the singer may go back to dancing.
            endSinging();
        }
    }

    // Keyboard releases arrive as events, so asking for them here is needed just for a controller
    // or when a lane is blocked.
    if (!ClientPrefs::controllerMode && !strumsBlocked.contains(true)) return;
    const Array<bool> released = parseKeys("_R");
    // A blocked lane is let go as soon as any lane is released, so its receptor doesn't stay
    // pressed.
    for (int lane = 0; lane < released.length; ++lane)
        if (released[lane] || (isBlocked(*this, lane) && released.contains(true)))
            releaseLane(*this, lane, ageOf(*this, lane, "-release"));
}
