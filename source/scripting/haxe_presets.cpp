/*
 * Fills the variables of a Haxe-syntax interpreter. presetForAll gives the common classes, the
 * play state as `game`, and functions for the variables that scripts share. presetForScripts
 * builds on it and adds more classes, preloading functions, an empty function for each hook and
 * constants; during a song it also adds the play state's own functions and the values told to
 * scripts so far. A later entry replaces an earlier one of the same name, so the order of the
 * steps matters.
 */
#include "scripting/haxe_presets.h"

#include "platform/keys.h"
#include "screens/MusicBeatState.h"
#include "scripting/TembraHX.h"
#include "settings/Paths.h"
#include "song/PlaySession.h"

using Variables = hscript::Interp::Variables;

// Under the last part of their names. Those of higher floors are reached by name like everybody else's.
static void addClasses(Variables variables, std::initializer_list<std::string_view> names) {
    // For "flixel.FlxG" the last dot is at 6 and the name starts at 7: "FlxG". Without a dot, npos
    // + 1 wraps to 0 and the whole name stays, as for "Paths".
    for (std::string_view name : names) variables.set(name.substr(name.rfind('.') + 1), Class::resolve(name));
}

// ---- for all code ----

static Map<String> sharedVariables() {
    // The map belongs to the play state, so without one these functions raise an error instead of
    // losing the value silently.
    if (!PlaySession::instance) throwNullReference();
    return getProperty(PlaySession::instance, "variables").to<Map<String>>();
}

void presetForAll(Variables variables) {
    addClasses(variables, {"flixel.FlxG", "flixel.FlxSprite", "flixel.FlxCamera", "flixel.util.FlxTimer",
                           "flixel.tweens.FlxTween", "flixel.tweens.FlxEase", "PlayState", "Paths",
                           "Conductor", "ClientPrefs", "Character", "Alphabet", "PauseSubState",
                           "flixel.addons.display.FlxRuntimeShader", "shadertoy.FlxShaderToyRuntimeShader",
                           "openfl.filters.ShaderFilter", "StringTools"});
    // This is the play state of the moment. setVar, getVar and removeVar look theirs up anew at
    // each call.
    variables.set("game", PlaySession::instance);
    variables.set("setVar", Function([](String name, Value value) { sharedVariables().set(name, value); }));
    variables.set("getVar", Function([](String name) { return sharedVariables()[name]; }));
    variables.set("removeVar", Function([](String name) { return sharedVariables().remove(name); }));
}

// ---- for script files ----

// clang-format off
static constexpr const char* HOOKS[] = {
    "create", "createPost", "update", "updatePost", "destroy", "stepHit", "beatHit", "sectionHit", "getEvent",
    "startCountdown", "onCountdownStarted", "onCountdownTick", "onSongStart", "onEndSong",
    "onSpawnNote", "goodNoteHit", "opponentNoteHit", "noteHit", "noteMiss", "noteMissPress",
    "onKeyPress", "onKeyRelease", "onGhostTap", "onUpdateScore", "onRecalculateRating",
    "onEvent", "eventEarlyTrigger", "onMoveCamera", "onChangeCharacter", "onIconUpdate", "onHeadBop",
    "onNextDialogue", "onSkipDialogue", "onPause", "onResume", "onOpenPauseMenu", "onPauseMenuSelect",
    "onGameOver", "onGameOverStart", "onGameOverConfirm",
};
// clang-format on

// Scripts have no class for colours, keys and axes, which are whole numbers.
static Record colors() {
    // A script reads these as FlxColor.RED and so on. It is a plain record of numbers, so only the
    // names listed here exist.
    return {
        {"YELLOW", FlxColor::YELLOW}, {"WHITE", FlxColor::WHITE},     {"TRANSPARENT", FlxColor::TRANSPARENT},
        {"RED", FlxColor::RED},       {"PURPLE", FlxColor::PURPLE},   {"PINK", FlxColor::PINK},
        {"ORANGE", FlxColor::ORANGE}, {"MAGENTA", FlxColor::MAGENTA}, {"LIME", FlxColor::LIME},
        {"GREEN", FlxColor::GREEN},   {"GRAY", FlxColor::GRAY},       {"CYAN", FlxColor::CYAN},
        {"BROWN", FlxColor::BROWN},   {"BLUE", FlxColor::BLUE},       {"BLACK", FlxColor::BLACK}};
}

static Record keys() {
    Record codes;
    // Names come from the platform's table: a key added there reaches scripts as a member of
    // FlxKey without a change here.
    for (const platform::CodeName& key : platform::keyNames()) codes.set(key.name, key.code);
    return codes;
}

static Record axes() {
    return {{"X", FlxAxes::X}, {"Y", FlxAxes::Y}, {"XY", FlxAxes::XY}, {"NONE", FlxAxes::NONE}};
}

// Scripts put their objects into the song without naming it.
static void presetForSong(kavo::TembraHX& script) {
    // Taken from the play state by name, so add(sprite) in a script puts the sprite into the
    // running song. A function renamed there must be renamed here too.
    for (const char* name :
         {"add", "addBehindDad", "addBehindGF", "addBehindBF", "remove", "insert", "openSubState"})
        script.set(name, getProperty(PlaySession::instance, name));
    // Belongs to the list of members and not to the play state itself, hence the two steps.
    script.set("indexOf", getProperty(getProperty(PlaySession::instance, "members"), "indexOf"));
    // Lets a script that starts late know what earlier ones were told. It runs after the
    // constants, so a told value replaces a constant of the same name.
    for (const String& name : PlaySession::toldToHaxes.keys())
        script.set(name, PlaySession::toldToHaxes[name]);
}

// One shared object, because screen_script::isWhole() compares with it to see whether a script has
// its own update().
const Function emptyHook = [] {};

void presetForScripts(kavo::TembraHX& script) {
    // Needs a script whose interpreter is there; `interp` is null after a failed reading or
    // destroy().
    Variables variables = script.interp->variables;
    presetForAll(variables);
    addClasses(variables, {"DiscordClient", "flixel.text.FlxText", "haxe.Json", "Sys", "Std", "WinAPI",
                           "Note", "kavo.ModdedState", "kavo.ModdedSubState", "flixel.math.FlxPoint"});
    variables.set("preloadImage", Function([](String key) { return Paths::returnGraphic(key); }));
    variables.set("preloadSound", Function([](String key) { return Paths::sound(key); }));
    variables.set("preloadMusic", Function([](String key) { return Paths::returnSound("music", key); }));
    variables.set("switchState", MusicBeatState::switchState);

    // Calling a hook that the script leaves out then does nothing. Its own function of that name
    // takes the place of the empty one.
    for (const char* hook : HOOKS) variables.set(hook, emptyHook);
    // Function_StopScript and Function_StopLua are both 2, so a script may answer with either. The
    // counts are only starting values.
    const std::pair<const char*, Value> constants[] = {
        {"curBeat", 0},
        {"curStep", 0},
        {"curSection", 0},
        {"Function_Stop", 1},
        {"Function_StopScript", 2},
        {"Function_StopLua", 2},
        {"X", FlxAxes::X},
        {"Y", FlxAxes::Y},
        {"XY", FlxAxes::XY},
        {"FlxAxes", axes()},
        {"FlxColor", colors()},
        {"FlxKey", keys()},
    };
    for (const auto& [name, value] : constants) variables.set(name, value);
    // Outside the play state there is no song to take these from, and names like `add` stay
    // undefined here.
    if (PlaySession::inPlayState) presetForSong(script);
    // These two are set last, so that no told value can stand in their place.
    variables.set("script", Value(&script));
    variables.set("trace", getProperty(&script, "traace"));
}
