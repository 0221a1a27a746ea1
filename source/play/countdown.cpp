/*
 * Leads a song from the end of its intro to its first beat. startCountdown() sets up the receptors
 * and the time bar, puts the song position before zero and starts a timer whose ticks show and
 * sound the count; startSong() starts the tracks, or goes back to the menu if the music has no
 * length. PlaySession::startOnTime links the two: a positive value makes startCountdown() leave
 * out the count, and startTracks() seeks by it once more before setting it to 0.
 */
#include "play/PlayState.h"

#include "play/stages/built_in_stages.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "shell/DiscordClient.h"
#include "song/Conductor.h"

// ---- the count-in ----

struct Count {
    // A pointer to a member, so that the table can name the field of PlayState in which countIn()
    // stores the sprite.
    Ref<FlxSprite> PlayState::*sprite;
    const char *usualImage, *pixelImage; // null: nothing to see
    const char* sound;

    const char* image() const { return PlaySession::isPixelStage ? pixelImage : usualImage; }
};
// Indexed by the tick, from 0. The timer runs five times, so the last tick, number 4, is past the
// end: the characters dance, but nothing is shown or played from here.
static constexpr Count COUNTS[] = {
    {&PlayState::countdownThreeLol, "3", nullptr, "intro3"},
    {&PlayState::countdownReady, "2", "pixelUI/ready-pixel", "intro2"},
    {&PlayState::countdownSet, "1", "pixelUI/set-pixel", "intro1"},
    {&PlayState::countdownGo, "go", "pixelUI/date-pixel", "introGo"},
};

// Needs isPixelStage and introSoundsSuffix to be settled, or it loads other assets than the count
// will use.
void PlayState::cacheCountdown() {
    for (const Count& count : COUNTS) {
        if (count.image()) Paths::image(count.image());
        Paths::sound(count.sound + introSoundsSuffix);
    }
}

// Shrinks away until the next beat.
static Ref<FlxSprite> showCount(PlayState& play, const char* image) {
    const bool isPixel = PlaySession::isPixelStage;
    Ref<FlxSprite> count = make<FlxSprite>(0, 0, Paths::image(image));
    count->scrollFactor.set(0, 0);
    // setGraphicSize() sets the scale, so it has to come before the factor of 0.75, which it would
    // otherwise overwrite.
    if (isPixel) count->setGraphicSize(wholeNumber(count->width * PlaySession::daPixelZoom));
    count->cameras = {play.camHUD};
    count->scale.set(count->scale.x * 0.75, count->scale.y * 0.75);
    count->screenCenter();
    count->antialiasing = ClientPrefs::globalAntialiasing && !isPixel;
    play.add(count);

    // Captures its own reference, so it removes this sprite whatever the field in PlayState holds
    // by then.
    Function leave = Function(&play, [&play, count] {
        play.remove(count, true);
        count->destroy();
    });
    // The scale has been reduced once already, so the sprite ends at 0.75 * 0.75 = 0.5625 of its
    // first scale.
    const Record end = {{"alpha", 0}, {"scale.x", count->scale.x * 0.75}, {"scale.y", count->scale.y * 0.75}};
    FlxTween::tween(count, end, Conductor::crochet / 1000,
                    {{"ease", FlxEase::cubeInOut}, {"onComplete", leave}});
    return count;
}

// The receptors fade in during the count-in, the first notes are there at once.
static void showNotes(PlayState& play) {
    for (const Ref<Note>& note : play.notes->all()) {
        if (!note || !note->alive || !(ClientPrefs::opponentStrums || note->mustPress)) continue;
        note->copyAlpha = false;
        // Opponent's notes are dimmed in middle scroll: a multAlpha of 0.6 becomes 0.21.
        note->alpha = note->multAlpha * (ClientPrefs::middleScroll && !note->mustPress ? 0.35 : 1);
    }
}

// One step of the timer: tick counts up and picks the entry of COUNTS, ticksLeft counts down and
// sets the beat of the dancing.
static void countIn(PlayState& play, int tick, int ticksLeft) {
    if (play.gf) play.gf->danceOnBeat(ticksLeft, play.gfSpeed);
    play.boyfriend->danceOnBeat(ticksLeft);
    play.dad->danceOnBeat(ticksLeft);
    shownStage().count(play);

    if (tick < int(std::size(COUNTS))) {
        const Count& count = COUNTS[tick];
        if (count.image()) play.*count.sprite = showCount(play, count.image());
        FlxG::sound->play(Paths::sound(count.sound + play.introSoundsSuffix), 0.6);
    }
    // Repeated at every tick, to catch notes that have joined the group since the last one.
    showNotes(play);
    play.callOnScripts("onCountdownTick", {tick});
}

// ---- before it ----

static void placeUnderlay(PlayState& play) {
    play.laneunderlay->x = play.playerStrums->at(0)->x - 25;
    play.laneunderlay->y = (FlxG::height - play.laneunderlay->height) / 2;
    // The setting is a percentage: 40 gives an alpha of 0.4.
    play.laneunderlay->alpha = ClientPrefs::underlayAlpha / 100.0;
}

static void tellPlaces(PlayState& play, const String& side, const Ref<GroupOf<StrumNote>>& receptors) {
    for (int i = 0; i < receptors->length; ++i) {
        // Gives names such as defaultPlayerStrumX0, counted from 0 on each side.
        play.setOnLuas("default" + side + "StrumX" + i, receptors->at(i)->x);
        play.setOnLuas("default" + side + "StrumY" + i, receptors->at(i)->y);
    }
}

void PlayState::startCountdown() {
    if (startedCountdown) {
        callOnScripts("onStartCountdown");
        return;
    }
    inCutscene = false;
    // Leaving here keeps startedCountdown false and creates nothing, so a later call goes through
    // the whole sequence.
    if (!callOnScripts("onStartCountdown", {}, false)) return; // a script starts it later

    PlaySession::startOnTime = std::max(PlaySession::startOnTime, 0.0);
    if (skipCountdown || PlaySession::startOnTime > 0) skipArrowStartTween = true;
    generateStaticArrows(0);
    generateStaticArrows(1);
    add(timeBarBG);
    add(timeBar);
    add(timeTxt);
    placeUnderlay(*this);
    tellPlaces(*this, "Player", playerStrums);
    tellPlaces(*this, "Opponent", opponentStrums);

    startedCountdown = true;
    // Five beats of lead-in, one for each tick. With a crochet of 500 ms at normal speed it starts
    // at -2500, and the ticks fall near -2000, -1500, -1000, -500 and 0.
    Conductor::songPosition = -5 * Conductor::crochet;
    setOnLuas("startedCountdown", true);
    callOnScripts("onCountdownStarted");

    if (PlaySession::startOnTime > 0) {
        clearNotesBefore(PlaySession::startOnTime);
        setSongTime(PlaySession::startOnTime - 350);
    } else if (skipCountdown) {
        setSongTime(0);
    } else {
        const Function tick = Function(this, [this, count = 0](Ref<FlxTimer> timer) mutable {
            countIn(*this, count++, timer->loopsLeft);
        });
        startTimer = make<FlxTimer>();
        startTimer->start(Conductor::crochet / 1000 / playbackRate, tick, 5);
    }
    loadDefeat(); // while there is nothing to hit
}

// ---- the music begins ----

static void bop(PlayState& play) {
    if (ClientPrefs::bopStyle != "DISABLED" && ClientPrefs::bopStyle != "REACTIVE") {
        const bool isKavo = ClientPrefs::bopStyle == "KAVO";
        play.iconP1->bopIcon(isKavo, "bf");
        play.iconP2->bopIcon(isKavo, "dad");
    }
    if (!play.camZooming || !ClientPrefs::camZooms) return;
    // Keeps the bump small at either end: with a part of 0.015, a zoom of 0.8 gives 0.012 and a
    // zoom of 1.5 gives 0.01, both before camZoomingMult.
    auto bump = [&](double zoom, double part) {
        return (zoom <= 1 ? zoom * part : part / zoom) * play.camZoomingMult;
    };
    FlxG::camera->zoom += bump(play.defaultCamZoom, 0.015);
    play.camHUD->zoom += bump(play.defaultHUDZoom, 0.03);
}

static void startTracks(PlayState& play) {
    FlxG::sound->playMusic(Paths::inst(PlaySession::SONG.song), 1, false);
    const Ref<FlxSound> music = FlxG::sound->music;
    music->onComplete = Function(&play, [&play] { play.finishSong(); });
    play.songLength = music->length;
    play.playbackRate = play.playbackRate; // for the new music
    play.vocals->play();
    play.vocals2->play();
    // A start at 10000 ms seeks to 9500. The value may be cleared only after this, and clearing it
    // keeps the next song from starting there too.
    if (PlaySession::startOnTime > 0) play.setSongTime(PlaySession::startOnTime - 500);
    PlaySession::startOnTime = 0;
    // The tracks were started above even if the game is paused, so they have to be stopped again.
    if (!play.paused) return;
    for (const Ref<FlxSound>& track : play.tracks()) track->pause();
}

static void giveUp(PlayState& play) {
    for (const Ref<FlxSound>& track : play.tracks()) track->pause();
    play.endingSong = play.transitioning = true;
    play.canPause = false;
    PlaySession::notice = "The music of " + PlaySession::SONG.song + " can't be played";
    PlayState::returnToMenu();
}

void PlayState::startSong() {
    startingSong = false;
    previousFrameTime = FlxG::game->ticks;
    lastReportedPlayheadPosition = 0;
    startTracks(*this);
    // The length is known only once startTracks() has run. Without one, neither the stage nor the
    // scripts hear of a song start.
    if (songLength <= 0) return giveUp(*this);
    bop(*this);
    for (const Ref<FlxSprite>& part : {Ref<FlxSprite>(timeBar), Ref<FlxSprite>(timeTxt)})
        FlxTween::tween(part, {{"alpha", 1}}, 0.5, {{"ease", FlxEase::circOut}});
    shownStage().songStart(*this);

    // The length is given in real time: 120000 ms at a rate of 1.5 last 80000 ms.
    DiscordClient::changePresence(detailsText, PlaySession::SONG.song + " (" + storyDifficultyText + ")",
                                  iconP2->getCharacter(), true, songLength / playbackRate);
    setOnLuas("songLength", songLength);
    callOnScripts("onSongStart");
}
