#include "api/lookup.h"
#include "platform/files/files.h"
#include "runtime/std/File.h"
#include "runtime/std/Json.h"
#include "settings/Paths.h"

// Dialogues and films, before or after the song.

using namespace api;

namespace {

// With the song's files, those of mods first.
String findDialogue(const String& name) {
    const String key = Paths::formatToSongPath(PlayState::SONG.song) + "/" + name;
    const String path = Paths::modsJson(key);
    return platform::files::exists(path.view()) ? path : Paths::json(key);
}

bool startDialogue(TembraLua& script, String name, String music) {
    const String path = findDialogue(name);
    script.luaTrace("startDialogue: Trying to load dialogue: " + path);
    if (!platform::files::exists(path.view())) {
        report(script, "startDialogue: Dialogue file not found");
        play()->startAndEnd();
        return false;
    }
    Record dialogue = haxe::Json::parse(sys::io::File::getContent(path)).to<Record>();
    Array<> lines = dialogue.isNull() ? Array<>(nullptr) : dialogue["dialogue"].to<Array<>>();
    if (lines.isNull() || !lines.length) {
        report(script, "startDialogue: Your dialogue file is badly formatted!");
        return false;
    }
    play()->startDialogue(dialogue, music);
    script.luaTrace("startDialogue: Successfully loaded dialogue", false, false, FlxColor::GREEN);
    return true;
}

bool startVideo(String name) { return play()->startVideo(name); }

const LuaFunctions functions = {
    {"startDialogue", lua::bind<startDialogue>},
    {"startVideo", lua::bind<startVideo>},
};

} // namespace
