/*
 * Handles what breaks into a running song: a change of window focus, a sub-screen, the pause menu,
 * a death, or a departure to the editor or the menus. The shared switch is `paused`. Whoever wants
 * the song to stand still sets it before openSubState, which then halts the tracks, timers and
 * tweens; closeSubState wakes them and clears the flag. A sub-screen opened while it is false
 * halts nothing here.
 */
#include "play/PlayState.h"

#include "play/GameOverSubstate.h"
#include "play/PauseSubState.h"
#include "play/stages/built_in_stages.h"
#include "screens/CustomFadeTransition.h"
#include "screens/create_screen.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "shell/DiscordClient.h"
#include "song/Conductor.h"
#include "song/WeekData.h"

// ---- what friends see ----

static void showPresence(const PlayState& play, const String& details, bool withTimeLeft = false) {
    const String song = PlaySession::SONG.song + " (" + play.storyDifficultyText + ")";
    // Song time left. Divided by the rate below it becomes real time: 60000 ms left at a rate of 2
    // pass in 30000.
    const double left = play.songLength - Conductor::songPosition - PlaySession::delay();
    DiscordClient::changePresence(details, song, play.iconP2->getCharacter(), withTimeLeft,
                                  withTimeLeft ? left / play.playbackRate : 0);
}

void PlayState::onFocus() {
    if (health > 0 && !paused) showPresence(*this, detailsText, Conductor::songPosition > 0);
    MusicBeatState::onFocus();
}

void PlayState::onFocusLost() {
    if (health > 0 && !paused) showPresence(*this, detailsPausedText);
    MusicBeatState::onFocusLost();
}

// ---- standing still ----

static void pauseTracks(PlayState& play) {
    for (const Ref<FlxSound>& track : play.tracks()) track->pause();
}

// Kept apart from setMotion because doDeathCheck needs this part alone: openSubState has just
// halted it along with the rest, and there it is switched back on.
static void setScriptMotion(PlayState& play, bool runs) {
    for (const String& tag : play.modchartTweens.keys())
        if (const Ref<FlxTween> tween = play.modchartTweens[tag]) tween->active = runs;
    for (const String& tag : play.modchartTimers.keys())
        if (const Ref<FlxTimer> timer = play.modchartTimers[tag]) timer->active = runs;
}

static void setMotion(PlayState& play, bool runs) {
    for (const Ref<FlxTimer>& timer : {play.startTimer, play.finishTimer})
        if (timer && !timer->finished) timer->active = runs;
    if (play.songSpeedTween) play.songSpeedTween->active = runs;
    for (const Ref<Character>& character : {Ref<Character>(play.boyfriend), play.gf, play.dad})
        if (character && character->colorTween) character->colorTween->active = runs;
    shownStage().setMotion(play, runs);
    setScriptMotion(play, runs);
}

// A fade takes the place of the sub-screen from which the song is left. What that shows stays in sight until
// the screen is dark.
static void keepInSight(PlayState& play, FlxSubState& sub) {
    // The pieces taken over are drawn as members of the play state, so persistentDraw must be on.
    // If it was off, as after a death, the state's own members are hidden first, or they would
    // come back into view.
    if (!play.persistentDraw)
        for (const Ref<FlxBasic>& member : play.members)
            if (member) member->visible = false;
    play.persistentDraw = true;
    for (const Ref<FlxBasic>& member : sub.members.copy()) {
        if (!member) continue;
        // Without cameras of its own a piece would be drawn by those of the play state once it
        // belongs there.
        if (member->cameras.isNull()) member->cameras = sub.cameras;
        play.insert(play.length, member);
    }
    // Emptied so that the end of the sub-screen does not destroy pieces that now belong to the
    // play state.
    sub.members.clear();
}

void PlayState::openSubState(Ref<FlxSubState> sub) {
    const Ref<CustomFadeTransition> fade = cast<CustomFadeTransition>(sub);
    // Applies to a fade that leads out, over a sub-screen that is not a fade itself. The pieces
    // must change hands before the base class puts the fade in its place.
    if (fade && !fade->isTransIn && subState && !cast<CustomFadeTransition>(subState))
        keepInSight(*this, *subState);
    if (!fade) ++storiesBegun;
    if (paused) {
        pauseTracks(*this);
        setMotion(*this, false);
    }
    MusicBeatState::openSubState(sub);
}

void PlayState::closeSubState() {
    if (paused) {
        if (!startingSong) resyncVocals();
        setMotion(*this, true);
        // Cleared before the lanes and the scripts are dealt with, so they find the song running
        // again.
        paused = false;
        releaseLanesLetGo();
        callOnScripts("onResume");
        showPresence(*this, detailsText, startTimer && startTimer->finished);
    }
    MusicBeatState::closeSubState();
}

void PlayState::openPauseMenu() {
    persistentUpdate = false;
    persistentDraw = true;
    paused = true;
    const Ref<FlxPoint> place = boyfriend->getScreenPosition();
    openSubState(make<PauseSubState>(place->x, place->y));
    showPresence(*this, detailsPausedText);
}

// ---- the end of the song before its end ----

void PlayState::cancelMusicFadeTween() {
    const Ref<FlxSound> music = FlxG::sound->music;
    if (!music) return;
    // Cancelled before other music starts, since a fade still running would go on changing the
    // volume of this sound.
    if (music->fadeTween) music->fadeTween->cancel();
    music->fadeTween = nullptr;
}

void PlayState::openChartEditor() {
    persistentUpdate = false;
    paused = true;
    cancelMusicFadeTween();
    switchState(createScreen("editors.ChartingState"));
    PlaySession::chartingMode = true;
    DiscordClient::changePresence("Chart Editor", nullptr, nullptr, true);
}

bool PlayState::doDeathCheck(bool skipHealthCheck) {
    const bool isDue = (skipHealthCheck && instakillOnMiss) || health <= 0;
    // The scripts are asked last, so onGameOver is called only for a death that is otherwise
    // certain, and a false answer calls it off. With isDead set at the end, later calls stop here.
    if (!isDue || practiceMode || isDead || !callOnScripts("onGameOver", {}, false)) return false;

    boyfriend->stunned = true;
    ++PlaySession::deathCounter;
    paused = true;
    for (const Ref<FlxSound>& track : tracks()) track->stop();
    persistentUpdate = persistentDraw = false;
    const Ref<FlxPoint> place = boyfriend->getScreenPosition();
    const Array<double> own = boyfriend->positionArray;
    openSubState(
        make<GameOverSubstate>(place->x - own[0], place->y - own[1], camFollowPos->x, camFollowPos->y));
    setScriptMotion(*this, true); // what scripts have set in motion goes on over the new screen
    showPresence(*this, "Game Over - " + detailsText);
    return isDead = true;
}

void PlayState::returnToMenu() {
    PlaySession::changedDifficulty = PlaySession::chartingMode = false;
    WeekData::loadTheFirstEnabledMod();
    switchState(createScreen(PlaySession::isStoryMode ? "StoryMenuState" : "FreeplayState"));
    CustomFadeTransition::nextCamera = nullptr; // if nothing fades here, the menu's own fade would take it
    cancelMusicFadeTween();
    FlxG::sound->playMusic(Paths::music("freakyMenu"));
}
