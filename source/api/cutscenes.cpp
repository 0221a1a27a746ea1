/*
 * Starts dialogues and videos for scripts and tells them whether it worked. The play state does
 * the showing; the functions here find the dialogue file and turn a failure into a message.
 */
#include "api/lookup.h"
#include "platform/files/files.h"
#include "settings/Paths.h"
#include "settings/content_files.h"

// Dialogues and films, before or after the song.

using namespace api;

namespace {

// With the song's files, those of mods first.
String findDialogue(const String& name) {
    const String key = Paths::formatToSongPath(PlaySession::SONG.song) + "/" + name;
    const String path = Paths::modsJson(key);
    // The second path is returned unchecked, so the caller has to test whether the file is there.
    return platform::files::exists(path.view()) ? path : Paths::json(key);
}

bool startDialogue(TembraLua& script, String name, String music) {
    const String path = findDialogue(name);
    script.luaTrace("startDialogue: Trying to load dialogue: " + path);
    const bool exists = platform::files::exists(path.view());
    // A missing file is passed on as null, so the play state still gets its call. If nothing is
    // shown, exists decides which message the script sees.
    const bool isShown = play()->startDialogue(exists ? readRecord(path) : nullptr, music);
    if (isShown)
        script.luaTrace("startDialogue: Successfully loaded dialogue", false, false, FlxColor::GREEN);
    else if (exists) report(script, "startDialogue: Your dialogue file is badly formatted!");
    else report(script, "startDialogue: Dialogue file not found");
    return isShown;
}

bool startVideo(TembraLua& script, String name) {
    const bool isShown = play()->startVideo(name);
    if (!isShown) report(script, "startVideo: Video file not found: " + name);
    return isShown;
}

const LuaFunctions functions = {
    {"startDialogue", lua::bind<startDialogue>},
    {"startVideo", lua::bind<startVideo>},
};

} // namespace
