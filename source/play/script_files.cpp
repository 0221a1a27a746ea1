/*
 * Finds script files, starts them and ends them all together. Each start ends in startScript,
 * which sorts by file ending into luaArray or haxeArray, the lists that calls to scripts walk
 * through. Whole folders, single things such as a stage, the chart's note types and events, and
 * characters differ only in how their paths are found and whether repeats are refused. endScripts
 * empties both lists and the values recorded for scripts.
 */
#include "play/PlayState.h"
#include "play/content_folders.h"
#include "settings/content_files.h"

#include <set>

static bool isLua(const String& path) { return path.endsWith(".lua"); }

void PlayState::startScript(const String& path) {
    if (isLua(path)) luaArray.push(make<TembraLua>(path));
    else haxeArray.push(make<kavo::TembraHX>(path));
}

// All scripts in the folders of that name. A file's name counts once: the first folder that has it wins.
void PlayState::startScriptsIn(const String& folder) {
    std::set<std::string> started;
    std::vector<std::string> endings = {".lua"};
    for (const String& type : kavo::TembraHX::supportedFileTypes) endings.push_back("." + type.std());
    for (const String& place : foldersNamed(folder)) {
        for (const std::string& name : readFolder(place)) {
            const bool isScript = std::any_of(endings.begin(), endings.end(), [&](const std::string& ending) {
                return name.ends_with(ending);
            });
            // insert tells whether the name is new, so "a.lua" in a second folder is skipped.
            // "a.lua" and "a.hx" are different names and both start.
            if (isScript && started.insert(name).second) startScript(place + String(name));
        }
    }
}

// The scripts that belong to one thing: "stages/limo" has "stages/limo.lua" and "stages/limo.hx".
static String findScript(const String& thing, const String& type) { return findContent(thing + "." + type); }

void PlayState::startLuaScript(const String& thing) {
    if (const String path = findScript(thing, "lua"); !path.isNull()) startScript(path);
}

void PlayState::startHaxeScripts(const String& thing) {
    for (const String& type : kavo::TembraHX::supportedFileTypes)
        if (const String path = findScript(thing, type); !path.isNull()) startScript(path);
}

void PlayState::startScripts(const String& thing) {
    startLuaScript(thing);
    startHaxeScripts(thing);
}

// Those of the note types and events that the chart has.
void PlayState::startChartScripts() {
    Array<String> things;
    for (const String& type : noteTypeMap.keys()) things.push("custom_notetypes/" + type);
    for (const String& event : eventPushedMap.keys()) things.push("custom_events/" + event);
    // The names are copied and the tables emptied before anything starts, so entries that a
    // starting script might add aren't wiped.
    noteTypeMap.clear();
    eventPushedMap.clear();
    // Two passes, so that the Lua scripts of all things run before the first Haxe-syntax one.
    for (const String& thing : things) startLuaScript(thing);
    for (const String& thing : things) startHaxeScripts(thing);
}

template <class Script> static bool runs(const Array<Ref<Script>>& scripts, const String& path) {
    for (const Ref<Script>& script : scripts)
        if (script && script->scriptName == path) return true;
    return false;
}

// Once for each character, however often it comes.
void PlayState::startCharacterLua(String character) {
    const String thing = "characters/" + character;
    if (const String path = findScript(thing, "lua"); !path.isNull()) {
        // A running Lua script shows that this character has been here before, so the Haxe-syntax
        // files are passed over too.
        if (runs(luaArray, path)) return;
        startScript(path);
    }
    for (const String& type : kavo::TembraHX::supportedFileTypes) {
        const String path = findScript(thing, type);
        if (path.isNull()) continue;
        if (runs(haxeArray, path)) return;
        startScript(path);
    }
}

void PlayState::endScripts() {
    for (const Ref<TembraLua>& script : luaArray) {
        if (!script) continue;
        // The hook must come before stop, while the script can still answer. The lists are emptied
        // only after the last script, so the hooks still find the others there.
        script->call("onDestroy", {});
        script->stop();
    }
    for (const Ref<kavo::TembraHX>& script : haxeArray) {
        if (!script) continue;
        script->runFunc("destroy", {});
        script->destroy();
    }
    luaArray = {};
    haxeArray = {};
    PlaySession::toldToLuas = PlaySession::toldToHaxes = {};
    TembraLua::hscript = nullptr;
}
