/*
 * Advances the song by one frame. PlayState::update lets scripts and the stage go first, then
 * moves the camera, reads the keys that leave the song, shows the health, runs the clock, and
 * finally spawns, judges and moves notes. The helpers above it share their state through PlayState
 * and Conductor::songPosition, which runClock sets before notes are handled. Scripts get a second
 * turn once the notes and events of the frame are done.
 */
#include "play/PlayState.h"

#include "field/PlayingField.h"
#include "field/song_clock.h"
#include "flixel/FlxGame.h"
#include "play/stages/built_in_stages.h"
#include "screens/create_screen.h"
#include "settings/ClientPrefs.h"
#include "song/Conductor.h"

#include <algorithm>
#include <cmath>

// ---- camera, characters ----

static void glideCamera(PlayState& play, double elapsed) {
    // The share of the remaining way covered in this frame: 1/60 of a second at speed and rate 1
    // gives 0.04. The upper limit keeps a long frame from carrying the camera past its target.
    const double part = std::clamp(elapsed * 2.4 * play.cameraSpeed * play.playbackRate, 0.0, 1.0);
    play.camFollowPos->setPosition(FlxMath::lerp(play.camFollowPos->x, play.camFollow->x, part),
                                   FlxMath::lerp(play.camFollowPos->y, play.camFollow->y, part));
}

// Somebody who never moves earns an award.
static void watchIdling(PlayState& play, double elapsed) {
    const Ref<FlxAnimation> shown = play.boyfriend->animation->curAnim;
    const bool isIdle = !play.startingSong && !play.endingSong && shown && shown->name.startsWith("idle");
    // Any other animation starts the count again, so 0.15 seconds must pass in one stretch.
    // Nothing here takes the flag back once it is set.
    play.boyfriendIdleTime = isIdle ? play.boyfriendIdleTime + elapsed : 0;
    if (play.boyfriendIdleTime >= 0.15) play.boyfriendIdled = true;
}

static void settleZoom(PlayState& play, double elapsed) {
    // The share of the extra zoom that stays: about 0.95 after 1/60 of a second with decay and
    // rate at 1. At 0 the camera is back at its default.
    const double left = std::clamp(1 - elapsed * 3.125 * play.camZoomingDecay * play.playbackRate, 0.0, 1.0);
    FlxG::camera->zoom = FlxMath::lerp(play.defaultCamZoom, FlxG::camera->zoom, left);
    play.camHUD->zoom = FlxMath::lerp(play.defaultHUDZoom, play.camHUD->zoom, left);
}

// ---- health ----

static void placeIcons(PlayState& play) {
    const kavo::SmoothBar& bar = *play.healthBar;
    // The bar fills from the right and its value runs from 0 to 2, so with x 100, width 600 and
    // value 1 the border lies at 400. It follows _lerpValue, not the health itself. At scale 1 the
    // icons then stand at 374 and 273.
    const double border = bar.x + bar.width * (1 - bar._lerpValue / 2);
    play.iconP1->x = border + (150 * play.iconP1->scale.x - 150) / 2 - 26;
    play.iconP2->x = border - 150 * play.iconP2->scale.x / 2 - 52;
}

static void chooseFace(PlayState& play, const char* who, HealthIcon& icon, bool isLosing, bool isWinning) {
    // A script that answers false keeps the face it has chosen.
    if (!play.callOnScripts("onIconUpdate", {who})) return;
    if (const Ref<FlxAnimation> faces = icon.animation->curAnim)
        faces->curFrame = isLosing ? 1 : isWinning ? 2 : 0;
}

// ---- the song clock ----

static void showTime(PlayState& play) {
    // Stays at zero until the song has got past the delay, so neither the bar nor the text shows a
    // negative time.
    const double now = std::max(0.0, Conductor::songPosition - PlaySession::delay());
    play.songPercent = now / play.songLength;
    const String type = ClientPrefs::timeBarType;
    const double shown = type.contains("Time Elapsed") ? now : play.songLength - now;
    // Whole seconds are taken before the rate is applied: 90500 ms become 90, and at a rate of 1.5
    // the text shows one minute.
    const String time =
        FlxStringUtil::formatTime(std::max(0.0, std::floor(shown / 1000)) / play.playbackRate);
    if (type.contains("and Time")) play.timeTxt->text = PlaySession::SONG.song + " (" + time + ")";
    else if (type != "Song Name") play.timeTxt->text = time;
}

static void runClock(PlayState& play) {
    if (play.startedCountdown) Conductor::songPosition += FlxG::elapsed * 1000 * play.playbackRate;
    if (play.startingSong) {
        // Until the count-in starts, the position is held at five crochets before zero. From then
        // on it climbs, and the song starts in the first frame that finds it at zero or later.
        if (!play.startedCountdown) Conductor::songPosition = -5 * Conductor::crochet;
        else if (Conductor::songPosition >= 0) play.startSong();
        return;
    }
    if (play.paused) return;
    if (!play.endingSong) stayWithMusic(FlxG::elapsed, play.playbackRate);
    const int ticks = FlxG::game->ticks;
    // The exchange stores the new tick count and hands back the old one, so this adds the
    // milliseconds since the last call that got this far.
    play.songTime += ticks - std::exchange(play.previousFrameTime, ticks);
    if (Conductor::lastSongPos != Conductor::songPosition) {
        // Meets the song position halfway: 1000 and 1020 give 1010.
        play.songTime = (play.songTime + Conductor::songPosition) / 2;
        Conductor::lastSongPos = Conductor::songPosition;
    }
    if (play.updateTime) showTime(play);
}

// ---- notes ----

// Nothing can be hit before the count-in.
static void holdNotesBack(PlayState& play) {
    for (const Value& member : ListWalk(play.notes->members))
        if (Note* note = objectAs<Note>(member); note && note->alive)
            note->canBeHit = note->wasGoodHit = false;
}

static void playByItself(PlayState& play, const Ref<Note>& note) {
    if (!note->mustPress) {
        // The game marks the note as good first, and hitByOpponent, set by opponentNoteHit, keeps
        // a sustain piece that stays on the field from being hit again every frame.
        if (note->wasGoodHit && !note->hitByOpponent && !note->ignoreNote) play.opponentNoteHit(note);
    } else if (play.cpuControlled && !note->blockHit && note->canBeHit) {
        // Pieces of a sustain are taken as soon as they can be hit; a note itself waits for its
        // exact time.
        if (note->isSustainNote || note->strumTime <= Conductor::songPosition) play.goodNoteHit(note);
    }
}

static void moveNotes(PlayState& play) {
    auto missIfUnhit = [&play](const Ref<Note>& note) {
        // A note counts as missed if it came too late or was never hit. Notes to be ignored,
        // automatic play and the end of the song cost nothing.
        if (note->mustPress && !play.cpuControlled && !note->ignoreNote && !play.endingSong &&
            (note->tooLate || !note->wasGoodHit))
            play.noteMiss(note);
    };
    PlayingField(play).moveNotes([&play](const Ref<Note>& note) { playByItself(play, note); }, missIfUnhit);
}

// ---- keys that leave the song ----

static void openCharacterEditor(PlayState& play) {
    play.persistentUpdate = false;
    play.paused = true;
    PlayState::cancelMusicFadeTween();
    MusicBeatState::switchState(createScreen("editors.CharacterEditorState", PlaySession::SONG.player2));
}

// Some shaders of scripts have a clock of their own.
static void updateShaders(PlayState& play, double elapsed) {
    for (const Function& update : play.shaderUpdates) update(elapsed);
    for (const String& path : play.shaderFixThing.keys())
        if (const Ref<shadertoy::FlxShaderToyRuntimeShader> shader = play.shaderFixThing[path])
            shader->update(elapsed);
}

// Scripts run in the middle of this and rely on its order.
void PlayState::update(double elapsed) {
    // The underlay follows the first receptor, so it keeps up when a script moves the receptors.
    if (const Ref<StrumNote> first = playerStrums->at(0); first && updateUnderlay)
        laneunderlay->x = first->x - 25;
    callOnScripts("onUpdate", {elapsed});
    shownStage().update(*this, elapsed);
    if (!inCutscene) {
        glideCamera(*this, elapsed);
        watchIdling(*this, elapsed);
    }
    MusicBeatState::update(elapsed);
    setOnLuas("curDecStep", curDecStep);
    setOnLuas("curDecBeat", curDecBeat);

    const bool canLeave = !endingSong && !inCutscene;
    // The scripts are asked last, so onPause is called just when a pause is otherwise possible;
    // their answer can still prevent it.
    if (controls->PAUSE && startedCountdown && canPause && !inCutscene && callOnScripts("onPause", {}, false))
        openPauseMenu();
    if (canLeave && FlxG::keys->anyJustPressed(debugKeysChart)) openChartEditor();

    if (!ClientPrefs::optimization && ClientPrefs::bopStyle != "DISABLED") {
        iconP1->runScaleUpdate(elapsed);
        iconP2->runScaleUpdate(elapsed);
    }
    placeIcons(*this);
    // Hits add health without a limit, and this brings it back to the bar's maximum before the
    // faces are chosen.
    health = std::min(health, 2.0);
    const bool isLosing = healthBar->percent < 20;
    const bool isWinning = healthBar->percent > 80;
    // One bar serves both: below 20 percent the player loses and the opponent wins, above 80 it is
    // the other way round. The winning face needs a character that has one.
    chooseFace(*this, "player", *iconP1, isLosing, isWinning && boyfriend->hasVictory);
    chooseFace(*this, "opponent", *iconP2, isWinning, isLosing && dad->hasVictory);

    if (canLeave && FlxG::keys->anyJustPressed(debugKeysCharacter)) openCharacterEditor(*this);
    runClock(*this);
    if (camZooming && startedCountdown) settleZoom(*this, elapsed); // before, a scene may look closer
    if (!ClientPrefs::noReset && controls->RESET && canReset && startedCountdown && !inCutscene &&
        !endingSong) {
        // Set just ahead of doDeathCheck, so the check sees it in the same frame.
        health = 0;
        trace("RESET = True");
    }
    doDeathCheck();
    // New notes are spawned before moveNotes, which can then place them in this very frame.
    PlayingField(*this).spawnNotes([this](const Ref<Note>& note) { callNoteHooks({"onSpawnNote"}, note); });
    if (startedCountdown && inCutscene) endSinging(); // nobody holds a pose through a whole talk
    if (generatedMusic && !inCutscene) {
        if (cpuControlled) endSinging();
        else keyShit();
        if (startedCountdown) moveNotes(*this);
        else holdNotesBack(*this);
    }
    checkEventNote();

    setOnLuas("cameraX", camFollowPos->x);
    setOnLuas("cameraY", camFollowPos->y);
    setOnLuas("botPlay", cpuControlled);
    callOnScripts("onUpdatePost", {elapsed});
    updateShaders(*this, elapsed);
    sendPictures();
}
