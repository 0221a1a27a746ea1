/*
 * Saves the chart and its events as files and loads other charts. Song::originOf() tells where the
 * chart lies: folder() and nameOfFile() derive the proposed place from it, and noteSaved() updates
 * it once the file is written, for the next save or load. Loading ends in restartWith(), which
 * hands the chart over through PlaySession::SONG to a fresh state.
 */
#include "editors/ChartingState.h"
#include "editors/editor_files.h"
#include "platform/files/files.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "song/PlaySession.h"

namespace files = platform::files;

namespace editors {

static Record fileOf(const Record& song) { return {{"song", song}}; }

int ChartingState::sortByTime(Array<> a, Array<> b) const {
    return FlxSort::byValues(FlxSort::ASCENDING, a[0].toFloat(), b[0].toFloat());
}

static void sortEvents(ChartingState& editor) {
    editor._song.events.sort(
        [&](const ChartEvents& a, const ChartEvents& b) { return editor.sortByTime(a, b); });
}

// ---- where the chart belongs ----

static String folderOf(const String& song) { return "data/" + Paths::formatToSongPath(song); }

// Titles are compared as folders, so spellings that lead to the same folder count as one. False
// for a chart that has no file.
bool ChartingState::hasTitleOfFile() const {
    const String there = Song::originOf(_song).titleThere;
    return !there.isNull() && folderOf(there) == folderOf(_song.song);
}

String ChartingState::folder() const {
    const String file = Song::originOf(_song).file;
    return hasTitleOfFile() ? file.substr(0, file.lastIndexOf("/")) : folderOf(_song.song);
}

// Without its ending. A chart with another title stays the same difficulty.
String ChartingState::nameOfFile() const {
    const String song = Paths::formatToSongPath(_song.song);
    const Array<String> place = Song::originOf(_song).file.split("/"); // "data", the song, and the file
    if (place.length < 3) return song;
    // Takes off ".json". From "data/test/test-hard.json" comes "test-hard"; under the title
    // "other" the rest, "-hard", is kept: "other-hard".
    const String name = place[2].substr(0, place[2].length - 5);
    if (hasTitleOfFile()) return name;
    return name.startsWith(place[1].view()) ? song + name.substr(place[1].length) : song;
}

// Null when this isn't that file of the game.
static String modWith(const String& file, const String& path) {
    Array<String> mods = Paths::getModDirectories();
    // Stands for the mods folder itself; being empty and not null, it counts as found.
    mods.unshift("");
    for (const String& mod : mods) {
        const String place = Paths::mods(mod.isEmpty() ? file : mod + "/" + file);
        if (files::exists(place.view()) && files::fullPath(place.view()) == files::fullPath(path.view()))
            return mod;
    }
    return nullptr;
}

// ---- saving ----

void ChartingState::saveLevel() {
    sortEvents(*this);
    // The state is taken after sorting, as the file has it. Changes made until the callback runs
    // still count as unsaved.
    saveRecord(fileOf(_song), folder(), nameOfFile() + ".json",
               Function(this, [this, state = copies.state()](String name, String path) {
                   noteSaved(name, path, state);
               }));
}

void ChartingState::noteSaved(const String& name, const String& path, size_t state) {
    String file = folder() + "/" + name + ".json", mod = modWith(file, path);
    if (mod.isNull()) { // it may lie under another title
        const Array<String> place = path.split("/");
        file = folderOf(place[place.length - 2]) + "/" + name + ".json";
        mod = modWith(file, path);
    }
    // The origin and the copies stay as they were, so the chart still counts as unsaved.
    if (mod.isNull()) return; // a copy for somewhere else
    ChartOrigin origin = Song::originOf(_song);
    origin.file = file;
    origin.titleThere = _song.song;
    origin.mod = Paths::currentModDirectory = mod;
    title = _song.song;
    copies.noteSaved(state);
    cleared = 0;
    // What lies there belongs to no mod that could be switched off.
    if (mod.isEmpty() && files::exists(Paths::getPreloadPath(file).view()))
        tell("The game now plays " + Paths::mods(file) + " instead of its own");
}

void ChartingState::saveEvents() {
    sortEvents(*this);
    // No callback here: the chart itself still counts as unsaved.
    saveRecord(fileOf({{"events", _song.events}}), folderOf(_song.song), "events.json");
}

void ChartingState::autosaveSong() { copies.keep(); }

// ---- loading ----

// What is in the editor stays when there is nothing better.
void ChartingState::loadJson(String song) {
    const String difficulty = CoolUtil::difficulties[PlaySession::storyDifficulty];
    const bool isUsual = difficulty.isNull() || difficulty == CoolUtil::defaultDifficulty;
    // "test" on the difficulty "Hard" gives "test-Hard"; on the default one, "test".
    const String name = hasTitleOfFile() ? nameOfFile() : isUsual ? song : song + "-" + difficulty;
    const String place = folder() == folderOf(song) ? song : folder().substr(folder().lastIndexOf("/") + 1);
    try {
        const Record chart = Song::loadFromJson(name, place);
        // Only once loading has worked; destroy() then leaves the old chart to its copies under
        // its own title.
        _song.song = title; // the new one was typed to open that song
        restartWith(chart);
    } catch (const Error& error) {
        tell(error.message);
    }
}

void ChartingState::loadAutosave() {
    try {
        const Record chart = copies.former();
        if (chart.isNull()) tell("There is no autosave");
        else restartWith(chart);
    } catch (const Error& error) {
        tell(error.message);
    }
}

void ChartingState::restartWith(const Record& song) {
    PlaySession::SONG = song;
    resetState();
}

void ChartingState::destroy() {
    // Runs for restartWith() too, and before the base class takes the state apart.
    copies.end();
    MusicBeatState::destroy();
}

} // namespace editors
