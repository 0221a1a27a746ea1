/*
 * Gives a new Lua script its global variables before its functions are added and "onCreate" runs.
 * Fixed values stand in `constants`; the tables of Source name members that are read once from the
 * chart, the play state and the preferences. The set functions cover what needs a calculation or a
 * fallback. A later value replaces an earlier one of the same name, so the values already told to
 * other scripts come last.
 */
#include "scripting/TembraLua.h"

#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "settings/versions.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"
#include "song/WeekData.h"

// What scripts find in their global variables. The play state keeps many of them up to date later.

namespace {

struct Constant {
    const char* variable;
    Value value;
};
// `variable` is the name in Lua, `member` the name in the owner, often spelled differently, as in
// "downscroll" and "downScroll". Members are found by their text, so the compiler doesn't notice
// when one is renamed.
struct Source {
    const char *variable, *member;
};

// TembraLua::luaTrace() reads luaDebugMode and luaDeprecatedWarnings back from the script, so a
// script switches its messages by assigning to them.
const Constant constants[] = {
    {"isKavoEngine", true},
    {"luaDebugMode", false},
    {"luaDeprecatedWarnings", true},
    {"inChartEditor", false},
    {"startedCountdown", false},
    {"cameraX", 0},
    {"cameraY", 0},
    {"curBeat", 0},
    {"curStep", 0},
    {"topTimeSignature", 4},
    {"curDecBeat", 0},
    {"curDecStep", 0},
    {"score", 0},
    {"misses", 0},
    {"hits", 0},
    {"rating", 0},
    {"ratingName", ""},
    {"ratingFC", ""},
    {"inGameOver", false},
    {"updateUnderlay", false},
    {"mustHitSection", false},
    {"altAnim", false},
    {"gfSection", false},
    {"buildTarget", "windows"},
};

// Members of PlaySession::SONG.
constexpr Source FROM_CHART[] = {
    {"bpm", "bpm"},          {"scrollSpeed", "speed"},     {"songName", "song"},
    {"curStage", "stage"},   {"boyfriendName", "player1"}, {"dadName", "player2"},
    {"gfName", "gfVersion"},
};

// Members of the running play state, so a script sees changed values only when somebody sets them
// again.
constexpr Source FROM_PLAY_STATE[] = {
    {"healthGainMult", "healthGain"}, {"healthLossMult", "healthLoss"},
    {"playbackRate", "playbackRate"}, {"instakillOnMiss", "instakillOnMiss"},
    {"botPlay", "cpuControlled"},     {"practice", "practiceMode"},
    {"defaultBoyfriendX", "BF_X"},    {"defaultBoyfriendY", "BF_Y"},
    {"defaultOpponentX", "DAD_X"},    {"defaultOpponentY", "DAD_Y"},
    {"defaultGirlfriendX", "GF_X"},   {"defaultGirlfriendY", "GF_Y"},
};

// Only single values are listed, none of the lists and maps of ClientPrefs. One more row is enough
// to give scripts another preference.
constexpr Source FROM_PREFERENCES[] = {
    {"downscroll", "downScroll"},
    {"middlescroll", "middleScroll"},
    {"framerate", "framerate"},
    {"ghostTapping", "ghostTapping"},
    {"hideHud", "hideHud"},
    {"timeBarType", "timeBarType"},
    {"scoreZoom", "scoreZoom"},
    {"cameraZoomOnBeat", "camZooms"},
    {"flashingLights", "flashing"},
    {"noteOffset", "noteOffset"},
    {"healthBarAlpha", "healthBarAlpha"},
    {"noResetButton", "noReset"},
    {"lowQuality", "lowQuality"},
    {"shadersEnabled", "shaders"},
};

// `sources` is taken as a reference to the array itself, which keeps its length; the tables have
// 7, 12 and 14 rows.
void setAll(TembraLua& script, const auto& sources, const Value& owner) {
    for (const Source& source : sources) script.set(source.variable, getProperty(owner, source.member));
}

void setSong(TembraLua& script) {
    // Without a chart the name is null, and songPath below becomes null too instead of being
    // formatted.
    const String name = PlaySession::SONG.isNull() ? String() : PlaySession::SONG.song;
    const String difficulty = CoolUtil::difficulties[PlaySession::storyDifficulty];
    script.set("curBpm", Conductor::bpm);
    script.set("crochet", Conductor::crochet);
    script.set("stepCrochet", Conductor::stepCrochet);
    // 0 while no music is loaded.
    script.set("songLength", FlxG::sound->music ? FlxG::sound->music->length : 0);
    script.set("songPath", name.isNull() ? name : Paths::formatToSongPath(name));
    script.set("isStoryMode", PlaySession::isStoryMode);
    script.set("difficulty", PlaySession::storyDifficulty);
    script.set("difficultyName", difficulty);
    // A difficulty without a name is handed on as null, not formatted.
    script.set("difficultyPath", difficulty.isNull() ? difficulty : Paths::formatToSongPath(difficulty));
    script.set("weekRaw", PlaySession::storyWeek);
    // `week` is the entry in the list of weeks; weekRaw above is its index.
    script.set("week", WeekData::weeksList[PlaySession::storyWeek]);
    script.set("seenCutscene", PlaySession::seenCutscene);
}

void setVersions(TembraLua& script) {
    script.set("kavoEngineVersion", Versions::kavoEngineVersion);
    script.set("version", Versions::vexilEngineVersion.trim());
}

void setReceptors(TembraLua& script) {
    for (const char* place :
         {"defaultPlayerStrumX", "defaultPlayerStrumY", "defaultOpponentStrumX", "defaultOpponentStrumY"})
        for (int lane = 0; lane < 4; ++lane) script.set(String(place) + lane, 0);
}

} // namespace

void TembraLua::setStartingVariables() {
    set("Function_StopLua", Function_StopLua);
    set("Function_Stop", Function_Stop);
    set("Function_Continue", Function_Continue);
    // Goes before the steps that read real values, which may then replace a constant.
    for (const Constant& constant : constants) set(constant.variable, constant.value);
    setVersions(*this);
    setSong(*this);
    setReceptors(*this);
    setAll(*this, FROM_CHART, PlaySession::SONG);
    setAll(*this, FROM_PLAY_STATE, PlaySession::instance);
    // The preferences are static, so the class itself is the owner.
    setAll(*this, FROM_PREFERENCES, classFor<ClientPrefs>());
    set("screenWidth", FlxG::width);
    set("screenHeight", FlxG::height);
    set("scriptName", scriptName);
    set("currentModDirectory", Paths::currentModDirectory);
    // A script that is loaded in the middle of a song gets the present values here, in place of
    // the starting ones above.
    for (const String& name : PlaySession::toldToLuas.keys()) set(name, PlaySession::toldToLuas[name]);
}
