/*
 * Lets scripts read and change score, health and rating, and start, end, restart, change or leave
 * the song. The values live in the play state, the chosen song and its difficulty in PlaySession,
 * from where they outlast a switch of states. The functions that leave the song stop the present
 * state from updating beneath a substate first, then ask for the switch.
 */
#include "api/lookup.h"
#include "platform/numbers.h"
#include "play/PauseSubState.h"
#include "screens/LoadingState.h"
#include "song/Conductor.h"
#include "song/Highscore.h"
#include "song/Song.h"

// Score, health and rating, and the way through the song.

using namespace api;
using flixel::addons::transition::FlxTransitionableState;

namespace {

// One template serves several counters: add<&PlayState::songScore> becomes addScore,
// add<&PlayState::songHits> addHits. The rating is worked out again after each change, so that it
// keeps up with the counters.
template <int PlayState::*counter> void add(int amount) {
    platform::add(play().get()->*counter, amount);
    play()->RecalculateRating();
}
template <int PlayState::*counter> void set(int value) {
    play().get()->*counter = value;
    play()->RecalculateRating();
}
template <int PlayState::*counter> int get() { return play().get()->*counter; }

// From here on values are written straight to the play state, with no RecalculateRating call after
// them.
void setHealth(double value) { play()->health = value; }
void addHealth(double amount) { play()->health += amount; }
double getHealth() { return play()->health; }
void setRatingPercent(double value) { play()->ratingPercent = value; }
void setRatingName(String value) { play()->ratingName = value; }
void setRatingFC(String value) { play()->ratingFC = value; }
void setUnderlayUpdate(bool value) { play()->updateUnderlay = value; }
double getSongPosition() { return Conductor::songPosition; }

// ---- The way through the song ----

bool triggerEvent(String name, String value1, String value2) {
    play()->triggerEventNote(name, value1, value2);
    // Given whatever the event did; the same holds for the other functions below that return true.
    return true;
}

bool startCountdown() {
    play()->startCountdown();
    return true;
}

bool endSong() {
    play()->KillNotes();
    play()->endSong();
    return true;
}

void loadSong(String name, std::optional<int> difficulty) {
    // An empty name means the present song, so it must be read before SONG is replaced.
    if (name.isEmpty()) name = PlaySession::SONG.song;
    int number = difficulty.value_or(-1);
    // No difficulty, or -1, keeps the present one. With 1 in force, a call with 2 loads at 2 and
    // stores it, so a later call without a number loads at 2 as well.
    if (number == -1) number = PlaySession::storyDifficulty;
    // Both session values have to be in place before the new PlayState is made below.
    PlaySession::SONG = Song::loadFromJson(Highscore::formatSong(name, number), name);
    PlaySession::storyDifficulty = number;

    // Held here so that the lines after the switch still reach the state being left, whatever
    // play() gives by then.
    const Ref<PlayState> game = play();
    game->persistentUpdate = false;
    LoadingState::loadAndSwitchState(make<PlayState>());
    // The old tracks would otherwise sound on while the next song loads; at volume 0 they stay
    // silent even if something resumes them.
    for (const Ref<FlxSound>& track : game->tracks()) {
        track->pause();
        track->volume = 0;
    }
}

bool restartSong(bool skipTransition) {
    play()->persistentUpdate = false;
    PauseSubState::restartSong(skipTransition);
    return true;
}

bool exitSong(bool skipTransition) {
    // Set before returnToMenu, since the transitions consult these flags when the states change.
    // Without skipTransition they are left as they are.
    if (skipTransition)
        FlxTransitionableState::skipNextTransIn = FlxTransitionableState::skipNextTransOut = true;
    const Ref<PlayState> game = play();
    game->persistentUpdate = false; // the song stands still
    game->paused = game->transitioning = true;
    PlayState::returnToMenu();
    return true;
}

// Each template is named with its counter here, so a new counter needs only its lines in this
// table.
const LuaFunctions functions = {
    {"addScore", lua::bind<add<&PlayState::songScore>>},
    {"addMisses", lua::bind<add<&PlayState::songMisses>>},
    {"addHits", lua::bind<add<&PlayState::songHits>>},
    {"setScore", lua::bind<set<&PlayState::songScore>>},
    {"setMisses", lua::bind<set<&PlayState::songMisses>>},
    {"setHits", lua::bind<set<&PlayState::songHits>>},
    {"getScore", lua::bind<get<&PlayState::songScore>>},
    {"getMisses", lua::bind<get<&PlayState::songMisses>>},
    {"getHits", lua::bind<get<&PlayState::songHits>>},
    {"setHealth", lua::bind<setHealth>},
    {"addHealth", lua::bind<addHealth>},
    {"getHealth", lua::bind<getHealth>},
    {"setRatingPercent", lua::bind<setRatingPercent>},
    {"setRatingName", lua::bind<setRatingName>},
    {"setRatingFC", lua::bind<setRatingFC>},
    {"setUnderlayUpdate", lua::bind<setUnderlayUpdate>},
    {"getSongPosition", lua::bind<getSongPosition>},
    {"triggerEvent", lua::bind<triggerEvent>},
    {"startCountdown", lua::bind<startCountdown>},
    {"endSong", lua::bind<endSong>},
    {"loadSong", lua::bind<loadSong>},
    {"restartSong", lua::bind<restartSong>},
    {"exitSong", lua::bind<exitSong>},
};

} // namespace
