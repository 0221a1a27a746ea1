/*
 * Plays the fall in steps that update() goes through: the camera starts to follow at a certain
 * frame of the animation, music or a spoken taunt starts when the animation is over, and a key
 * decides what comes next. Flags keep the steps from running twice, and the callbacks that come
 * later look at them to see what the player has chosen.
 */
#include "play/GameOverSubstate.h"

#include "play/stages/built_in_stages.h"
#include "settings/Paths.h"
#include "song/Conductor.h"

#include <algorithm>

static bool callOnScripts(const char* hook, const Array<>& arguments = {}) {
    return PlayState::get_instance()->callOnScripts(hook, arguments);
}

void GameOverSubstate::resetVariables() {
    characterName = "bf-dead";
    deathSoundName = "mtt_loss_sfx";
    loopSoundName = "gameOver";
    endSoundName = "gameOverEnd";
}

void GameOverSubstate::usePixelArt() {
    characterName = "bf-pixel-dead";
    deathSoundName = "mtt_loss_sfx-pixel";
    loopSoundName = "gameOver-pixel";
    endSoundName = "gameOverEnd-pixel";
}

GameOverSubstate::GameOverSubstate(double x, double y, double, double) {
    PlayState::get_instance()->setOnLuas("inGameOver", true);
    Conductor::songPosition = 0;
    Conductor::changeBPM(100);

    // Read here, before onGameOverStart is called: a script that sets characterName or
    // deathSoundName in that hook is too late, while the loop and end names are read when they are
    // played.
    boyfriend = add(make<Boyfriend>(x, y, characterName));
    boyfriend->x += boyfriend->positionArray[0];
    boyfriend->y += boyfriend->positionArray[1];
    boyfriend->playAnim("firstDeath");
    camFollow = boyfriend->getGraphicMidpoint();
    FlxG::sound->play(Paths::sound(deathSoundName));

    FlxG::camera->scroll.set();
    FlxG::camera->target = nullptr;
    // With the scroll at zero this is the middle of the view, so following it later starts without
    // a jump.
    camFollowPos = add(make<FlxObject>(FlxG::camera->width / 2.0, FlxG::camera->height / 2.0, 1, 1));
}

void GameOverSubstate::create() {
    instance = this;
    callOnScripts("onGameOverStart");
    MusicBeatSubstate::create();
}

// ---- waiting ----

void GameOverSubstate::update(double elapsed) {
    MusicBeatSubstate::update(elapsed);
    callOnScripts("onUpdate", {elapsed});
    if (updateCamera) {
        // A share of the remaining way: at 60 frames a second 0.01 of it, and after a hitch of 1.7
        // seconds all of it, but not more.
        const double part = std::clamp(elapsed * 0.6, 0.0, 1.0);
        camFollowPos->setPosition(FlxMath::lerp(camFollowPos->x, camFollow->x, part),
                                  FlxMath::lerp(camFollowPos->y, camFollow->y, part));
    }
    if (!isLeaving && controls->ACCEPT) endBullshit();
    if (!isLeaving && controls->BACK) leave();
    watchFall();
    if (const Ref<FlxSound> music = FlxG::sound->music; music && music->playing)
        Conductor::songPosition = music->time;
    callOnScripts("onUpdatePost", {elapsed});
}

void GameOverSubstate::watchFall() {
    constexpr int CAMERA_FRAME = 12;
    const Ref<FlxAnimation> fall = boyfriend->animation->curAnim;
    if (!fall || fall->name != "firstDeath") return;
    if (fall->curFrame >= CAMERA_FRAME && !isFollowingAlready) {
        FlxG::camera->follow(camFollowPos);
        updateCamera = isFollowingAlready = true;
    }
    if (!fall->finished || playingDeathSound || boyfriend->startedDeath) return;
    if (!isEnding && !isLeaving) {
        auto taunt = stageNamed(PlaySession::SONG.stage).taunt;
        // A stage may have no taunt, or one that gives no sound this time; both lead straight to
        // the music at full volume.
        if (const Ref<openfl::media::Sound> words = taunt ? taunt() : nullptr) play(words);
        else coolStartDeath();
    }
    boyfriend->startedDeath = true;
}

void GameOverSubstate::coolStartDeath(double musicVolume) {
    FlxG::sound->playMusic(Paths::music(loopSoundName), musicVolume);
}

// Somebody has a word to say about it; the music waits in the background.
void GameOverSubstate::play(const Ref<openfl::media::Sound>& taunt) {
    playingDeathSound = true;
    coolStartDeath(0.2);
    const Function raiseMusic = Function(this, [this] {
        // The taunt can outlast the choice, which has stopped the music by then.
        if (!isEnding && !isLeaving) FlxG::sound->music->fadeIn(0.2, 1, 4);
    });
    FlxG::sound->play(taunt, 1, false, nullptr, true, raiseMusic);
}

// ---- going on ----

void GameOverSubstate::endBullshit() {
    if (isEnding) return;
    isEnding = true;
    boyfriend->playAnim("deathConfirm", true);
    if (FlxG::sound->music) FlxG::sound->music->stop();
    FlxG::sound->play(Paths::music(endSoundName));
    // Leaving wins: BACK still works in the 2.7 seconds of waiting and fading after the confirm,
    // and then no new play state is opened.
    const Function tryAgain = Function(this, [this] {
        if (!isLeaving) MusicBeatState::switchState(make<PlayState>(false));
    });
    make<FlxTimer>()->start(0.7, [tryAgain] { FlxG::camera->fade(FlxColor::BLACK, 2, false, tryAgain); });
    callOnScripts("onGameOverConfirm", {true});
}

void GameOverSubstate::leave() {
    isLeaving = true;
    if (FlxG::sound->music) FlxG::sound->music->stop();
    PlaySession::forgetAttempts();
    PlayState::returnToMenu();
    callOnScripts("onGameOverConfirm", {false});
}
