#pragma once

#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "song/Rating.h"
#include "song/chart.h"

// What is played and how: chosen in the menus, handed on from song to song, read by everything that plays
// along. Scripts know all of it as members of PlayState.
class PlaySession {
  public:
    // The song
    inline static ChartData SONG = nullptr; // its chart; null before the first song
    inline static String curStage = "";
    inline static bool isPixelStage = false; // notes, numbers and countdown in pixel art
    inline static double daPixelZoom = 6;    // scale of pixel art
    inline static double startOnTime = 0;    // milliseconds into the song at which it starts

    // Where it was chosen
    inline static int& storyDifficulty = CoolUtil::difficulty;
    inline static bool isStoryMode = false;
    inline static int storyWeek = 0;           // position in WeekData.weeksList
    inline static Array<String> storyPlaylist; // songs of the week still to play
    inline static bool chartingMode = false;   // started from the chart editor

    // How it goes
    inline static int campaignScore = 0, campaignMisses = 0; // over the whole week
    inline static bool seenCutscene = false;
    inline static int deathCounter = 0;
    inline static bool changedDifficulty = false; // from the pause menu
    inline static String notice;                  // for the next menu to tell: why a song couldn't go on
    inline static bool inPlayState = false;       // the screen built last is a play state

    // Whoever leaves for a menu, or chooses there, begins anew.
    HIDDEN static void forgetAttempts() {
        deathCounter = 0;
        startOnTime = 0;
        seenCutscene = changedDifficulty = chartingMode = false;
    }

    // What icons, effects and scripts ask of the running play state. It is asked only while there is one.
    struct Answers {
        bool (*mayGoOn)(const char* hook, const Array<>& arguments); // false: a script of the song says no
        void (*show)(const String& report, FlxColor colour);         // on the screen, for modders
        void (*callEveryFrame)(const Function& update);              // with the frame's time
    };
    HIDDEN inline static Answers answers = {[](const char*, const Array<>&) { return true; },
                                            [](const String&, FlxColor) {}, [](const Function&) {}};

    // The variables that the running song has told its scripts: those that start late get them too.
    HIDDEN inline static Map<String> toldToLuas, toldToHaxes;

    // Of the running play state, for notes, characters and icons
    inline static Ref<FlxState> instance; // stays after its end, until the next one
    inline static double songSpeed = 1, playbackRate = 1;
    // By how much of the song notes, events and beats come later than the music is played: what the player set in
    // milliseconds is as long at any pace.
    HIDDEN static double delay() { return ClientPrefs::noteOffset * playbackRate; }
    inline static Array<Ref<Rating>> ratingsData; // the ratings that a hit can earn, best first
    inline static bool headsBop = true;
    inline static double iconSize = 1, headBopSpeed = 1;
    inline static int STRUM_X = 42, STRUM_X_MIDDLESCROLL = -278; // where the rows of receptors begin
};
