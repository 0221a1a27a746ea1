#include "platform/numbers.h"
#include "play/PlayState.h"

#include "field/PlayingField.h"
#include "flixel/addons/transition/FlxTransitionableState.h"
#include "screens/LoadingState.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/Progress.h"
#include "song/Conductor.h"
#include "song/Highscore.h"
#include "song/Song.h"
#include "song/WeekData.h"

#include <cmath>

using flixel::addons::transition::FlxTransitionableState;

void PlayState::finishSong(bool ignoreNoteOffset) {
    updateTime = false;
    if (finishTimer) finishTimer->cancel();
    FlxG::sound->music->volume = vocals->volume = vocals2->volume = 0;
    vocals->pause();
    vocals2->pause();
    if (ClientPrefs::noteOffset <= 0 || ignoreNoteOffset) return endSong();
    finishTimer = make<FlxTimer>();
    finishTimer->start(ClientPrefs::noteOffset / 1000.0, Function(this, [this] { endSong(); }));
}

// ---- the result ----

// Those that nobody can hit any more, when the music ends before they have left the screen.
static void missLateNotes(PlayState& play) {
    for (const Value& member : ListWalk(play.notes->members)) {
        const Ref<Note> note = objectAs<Note>(member);
        if (!note || !note->alive || !note->tooLate || note->wasGoodHit || note->ignoreNote) continue;
        if (!play.cpuControlled) play.noteMiss(note);
        PlayingField(play).discard(note);
    }
}

// Whoever ends a song early pays for the notes that would have come.
static void chargeSkippedNotes(PlayState& play) {
    if (play.cpuControlled) return;
    double end = play.songLength - Conductor::safeZoneOffset;
    auto charge = [&](const Array<Ref<Note>>& notes) {
        for (const Ref<Note>& note : notes)
            if (note && note->mustPress && !note->ignoreNote && !note->wasGoodHit && note->strumTime < end)
                play.health -= 0.05 * play.healthLoss;
    };
    charge(play.notes->all());
    charge(play.unspawnNotes);
}

static void saveSongScore(const PlayState& play) {
    if (!PlaySession::SONG.validScore || !PlayState::isUnaided()) return;
    const double accuracy = std::isnan(play.ratingPercent) ? 0 : play.ratingPercent;
    Highscore::saveScore(PlaySession::SONG.song, play.songScore, PlaySession::storyDifficulty, accuracy);
}

static void saveWeek() {
    if (!PlayState::isUnaided()) return;
    const String week = WeekData::getWeekFileName();
    Progress::weekCompleted.set(week, true);
    if (PlaySession::SONG.validScore)
        Highscore::saveWeekScore(week, PlaySession::campaignScore, PlaySession::storyDifficulty);
    FlxG::save->data.set("weekCompleted", Progress::weekCompleted);
    FlxG::save->flush();
}

// ---- what comes next ----

static void switchOffTheLights(PlayState& play) {
    const Ref<FlxSprite> dark =
        make<FlxSprite>(-FlxG::width * FlxG::camera->zoom, -FlxG::height * FlxG::camera->zoom);
    dark->makeGraphic(FlxG::width * 3, FlxG::height * 3, FlxColor::BLACK);
    dark->scrollFactor.set(0, 0);
    play.add(dark);
    play.camHUD->visible = false;
    FlxG::sound->play(Paths::sound("Lights_Shut_off"));
}

static void enterNextSong() {
    PlayState::cancelMusicFadeTween();
    MusicBeatState::switchState(LoadingState::getNextState(make<PlayState>()));
}

// The next song of a week begins where this one ends: without a fade, and with the camera in its place.
static void playNextSong(PlayState& play) {
    const bool isDark = Paths::formatToSongPath(PlaySession::SONG.song) == "eggnog";
    const String song = PlaySession::storyPlaylist[0];
    trace("LOADING NEXT SONG");
    trace(Highscore::formatSong(song, PlaySession::storyDifficulty));
    PlaySession::SONG = Song::loadToPlay(song, PlaySession::storyDifficulty);

    FlxTransitionableState::skipNextTransIn = FlxTransitionableState::skipNextTransOut = true;
    PlayState::prevCamFollow = play.camFollow;
    PlayState::prevCamFollowPos = play.camFollowPos;
    FlxG::sound->music->stop();
    if (!isDark) return enterNextSong();
    switchOffTheLights(play);
    make<FlxTimer>()->start(1.5, enterNextSong);
}

static void goOnWithWeek(PlayState& play) {
    platform::add(PlaySession::campaignScore, play.songScore);
    platform::add(PlaySession::campaignMisses, play.songMisses);
    PlaySession::storyPlaylist.shift();
    if (PlaySession::storyPlaylist.length == 0) {
        saveWeek();
        return PlayState::returnToMenu();
    }
    try {
        playNextSong(play);
    } catch (const Error& missing) {
        PlaySession::notice = missing.message;
        PlayState::returnToMenu();
    }
}

static const Array<String> AWARDS_OF_SONGS = {"week1_nomiss", "week2_nomiss", "week3_nomiss", "week4_nomiss",
                                              "week5_nomiss", "week6_nomiss", "week7_nomiss", "ur_bad",
                                              "ur_good",      "hype",         "two_keys",     "toastie",
                                              "debugger"};

// A song that waits only for an award on show, a talk or what a script shows has been played to its end.
void PlayState::onWindowClose() {
    if (!endingSong || transitioning) return;
    while (!checkForAchievement(AWARDS_OF_SONGS).isNull()) {
    }
    Progress::saveAwards();
    callOnScripts("onEndSong"); // no answer holds it up any more
    saveSongScore(*this);
    if (!PlaySession::isStoryMode || PlaySession::chartingMode || PlaySession::storyPlaylist.length > 1)
        return;
    platform::add(PlaySession::campaignScore, songScore);
    saveWeek();
}

// Runs again whenever something that held it up is over: an award on show, a dialogue, a script.
void PlayState::endSong() {
    if (!startingSong && !endingSong && !inCutscene) { // who watches a scene misses nothing
        missLateNotes(*this);
        chargeSkippedNotes(*this);
        if (isDead || doDeathCheck()) return;
        for (const Ref<FlxSound>& track : tracks()) track->pause(); // scripts may end a song in its middle
    }
    timeBarBG->visible = timeBar->visible = timeTxt->visible = false;
    endingSong = true;
    canPause = camZooming = inCutscene = updateTime = false;
    PlaySession::deathCounter = 0;
    PlaySession::seenCutscene = false;

    if (achievementObj || vexilDialogue || showsFilm) return;
    if (const String award = checkForAchievement(AWARDS_OF_SONGS); !award.isNull())
        return startAchievement(award);
    if (!callOnScripts("onEndSong", {}, false) || transitioning) return;

    saveSongScore(*this);
    playbackRate = 1;
    if (PlaySession::chartingMode) return openChartEditor();
    transitioning = true;
    if (PlaySession::isStoryMode) return goOnWithWeek(*this);
    trace("WENT BACK TO FREEPLAY??");
    returnToMenu();
}
