/*
 * Gives scripts named save slots and access to files. A slot has to be opened with initSaveData
 * before the other save functions find it in the play state's modchartSaves; until then they
 * report it and do nothing more. File functions look among the mods before the game's own files,
 * unless the script asks otherwise, and failed writes and deletions end in a message instead of an
 * error.
 */
#include "api/lookup.h"
#include "runtime/std/File.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"

// Save slots of scripts, and files of the game's content.

using namespace api;
using sys::FileSystem;
using sys::io::File;

namespace {

// The caller passes the name scripts know it by, for the message; null tells it to stop.
Ref<FlxSave> findSave(TembraLua& script, const char* function, const String& name) {
    Ref<FlxSave> save = play()->modchartSaves[name];
    if (!save) report(script, String(function) + ": Save file not initialized: " + name);
    return save;
}

void initSaveData(TembraLua& script, String name) {
    // An open slot is left alone, so several scripts can ask for the same one without replacing
    // the save object the others use.
    if (play()->modchartSaves.exists(name)) {
        script.luaTrace("initSaveData: Save file already initialized: " + name);
        return;
    }
    const Ref<FlxSave> save = make<FlxSave>();
    save->bind(name, CoolUtil::getSavePath());
    play()->modchartSaves.set(name, save);
}

void flushSaveData(TembraLua& script, String name) {
    if (const Ref<FlxSave> save = findSave(script, "flushSaveData", name)) save->flush();
}

Value getDataFromSave(TembraLua& script, String name, String field, Value otherwise) {
    const Ref<FlxSave> save = findSave(script, "getDataFromSave", name);
    // The value in otherwise stands in for a slot that isn't open, not for a field missing from an
    // open one.
    return save ? save->data[field] : otherwise;
}

void setDataFromSave(TembraLua& script, String name, String field, Value value) {
    if (const Ref<FlxSave> save = findSave(script, "setDataFromSave", name)) save->data.set(field, value);
}

// ---- Files ----

bool checkFileExists(String name, bool absolute) {
    if (absolute) return FileSystem::exists(name);
    return FileSystem::exists(Paths::modFolders(name)) || FileSystem::exists(Paths::getPath(name, "TEXT"));
}

// False, with a message, where the system or the limits of scripts forbid it.
template <class Action>
bool attempt(TembraLua& script, const char* failure, const String& path, Action action) {
    // The action's own answer is passed through, so false without a message is possible too, as
    // when deleteFile finds nothing.
    try {
        return action();
    } catch (const Error& error) {
        report(script, failure + path + ": " + error.message);
        return false;
    }
}

bool saveFile(TembraLua& script, String path, String content, bool absolute) {
    return attempt(script, "saveFile: Error trying to save ", path, [&] {
        // A relative path is placed among the mods, never among the game's own files; with
        // absolute it is used as given.
        File::saveContent(absolute ? path : Paths::mods(path.isNull() ? "" : path), content);
        return true;
    });
}

bool deleteFile(TembraLua& script, String path, bool ignoreMods) {
    return attempt(script, "deleteFile: Error trying to delete ", path, [&] {
        // Stops at the first file found: if both places hold it, one call deletes the mod's copy
        // and a second call the game's. With ignoreMods a null takes the first place and is
        // skipped.
        for (const String& file :
             {ignoreMods ? String() : Paths::modFolders(path), Paths::getPath(path, "TEXT")}) {
            if (file.isNull() || !FileSystem::exists(file)) continue;
            FileSystem::deleteFile(file);
            return true;
        }
        return false;
    });
}

String getTextFromFile(String path, bool ignoreMods) {
    try {
        // Not run through attempt, which would report every file that is merely absent.
        return Paths::getTextFromFile(path, ignoreMods);
    } catch (const Error&) {
        return nullptr; // scripts ask this way whether a file is there
    }
}

Array<String> directoryFileList(String folder) {
    // The folder is taken as given, without a search among the mods; one that doesn't exist gives
    // an empty list.
    return FileSystem::exists(folder) ? FileSystem::readDirectory(folder) : Array<String>();
}

const LuaFunctions functions = {
    {"initSaveData", lua::bind<initSaveData>},
    {"flushSaveData", lua::bind<flushSaveData>},
    {"getDataFromSave", lua::bind<getDataFromSave>},
    {"setDataFromSave", lua::bind<setDataFromSave>},
    {"checkFileExists", lua::bind<checkFileExists>},
    {"saveFile", lua::bind<saveFile>},
    {"deleteFile", lua::bind<deleteFile>},
    {"getTextFromFile", lua::bind<getTextFromFile>},
    {"directoryFileList", lua::bind<directoryFileList>},
};

} // namespace
