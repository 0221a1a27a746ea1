#include "editors/ChartingState.h"
#include "editors/editor_files.h"
#include "lime/app/Application.h"
#include "openfl/Lib.h"
#include "openfl/events/Event.h"
#include "platform/files/files.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "song/PlaySession.h"
#include "song/Song.h"

using lime::app::Application;
using openfl::events::UncaughtErrorEvent;
namespace files = platform::files;

namespace editors {

static Record fileOf(const Record& song) { return {{"song", song}}; }

// ---- files ----

int ChartingState::sortByTime(Array<> a, Array<> b) const {
    return FlxSort::byValues(FlxSort::ASCENDING, a[0].toFloat(), b[0].toFloat());
}

static void sortEvents(ChartingState& editor) {
    editor._song.events.sort(
        [&](const ChartEvents& a, const ChartEvents& b) { return editor.sortByTime(a, b); });
}

String ChartingState::folder() const { return "data/" + Paths::formatToSongPath(_song.song); }

// Of the file that the chart was loaded from or saved as, without its ending. New and renamed songs have none.
String ChartingState::nameOfFile() const {
    const String start = folder() + "/", file = Song::sourceOf(_song);
    return file.startsWith(start.view()) ? file.substr(start.length, file.length - start.length - 5) : ""_s;
}

void ChartingState::saveLevel() {
    sortEvents(*this);
    const String name = nameOfFile();
    saveRecord(fileOf(_song), folder(),
               (name.isEmpty() ? Paths::formatToSongPath(_song.song) : name) + ".json",
               Function(this, [this](String name, String path) { noteSaved(name, path); }));
}

void ChartingState::noteSaved(const String& name, const String& path) {
    const String file = folder() + "/" + name + ".json";
    if (!path.endsWith(file.view())) return; // a copy for somewhere else
    Song::setSource(_song, file);
    autosaveSong();
    FlxG::save->data.set("autosaveIsCopy", true);
    // What lies there belongs to no mod that could be switched off.
    if (path.endsWith(Paths::mods(file).view()) && files::exists(Paths::getPreloadPath(file).view()))
        tell("The game now plays " + Paths::mods(file) + " instead of its own");
}

void ChartingState::saveEvents() {
    sortEvents(*this);
    saveRecord(fileOf({{"events", _song.events}}), folder(), "events.json");
}

// What is in the editor stays when there is nothing better.
void ChartingState::loadJson(String song) {
    const String difficulty = CoolUtil::difficulties[PlaySession::storyDifficulty];
    const bool isUsual = difficulty.isNull() || difficulty == CoolUtil::defaultDifficulty;
    String name = nameOfFile();
    if (name.isEmpty()) name = isUsual ? song : song + "-" + difficulty;
    try {
        restartWith(Song::loadFromJson(name, song));
    } catch (const Error& error) {
        tell(error.message);
    }
}

void ChartingState::loadAutosave() {
    if (FlxG::save->data["autosave"].isNull()) return tell("There is no autosave yet");
    try {
        const Record song = Song::parseJSONshit(FlxG::save->data["autosave"].toText());
        Song::setSource(song, FlxG::save->data["autosaveFile"].toText());
        restartWith(song);
    } catch (const Error& error) {
        tell(error.message);
    }
}

void ChartingState::restartWith(const Record& song) {
    PlaySession::SONG = song;
    resetState();
}

// ---- the copy that outlives the editor ----

static size_t hashOf(const Record& song) {
    return std::hash<std::string_view>()((jsonText(song) + Song::sourceOf(song)).view());
}

void ChartingState::autosaveSong() {
    savedText = hashOf(_song);
    FlxG::save->data.set("autosave", jsonText(fileOf(_song)));
    FlxG::save->data.set("autosaveFile", Song::sourceOf(_song));
    FlxG::save->data.set("autosaveIsCopy", false); // of what lies in that file
    FlxG::save->flush();
}

void ChartingState::autosaveChanges() {
    if (savedText != hashOf(_song)) autosaveSong();
}

// After a crash it is the only copy of somebody's work, until there is new work on any song.
void ChartingState::mentionAutosave(const String& opened) {
    if (FlxG::save->data["autosaveIsCopy"].toBool()) return;
    try {
        ChartData kept = Song::parseJSONshit(FlxG::save->data["autosave"].toText());
        kept.validScore = _song.validScore; // reading has changed it
        if (jsonText(kept) != opened) tell("There is other work on " + kept.song + ": see Load Autosave");
    } catch (const Error&) { // there is none
    }
}

// However the editor ends, what was changed is kept.
void ChartingState::watchForEnd() {
    savedText = hashOf(_song);
    whenEnded = Function(this, [this] { autosaveChanges(); });
    Application::current->window->onClose->add(whenEnded);
    openfl::Lib::current->loaderInfo->uncaughtErrorEvents->addEventListener(
        UncaughtErrorEvent::UNCAUGHT_ERROR, whenEnded, false, 1); // before others end the program
}

void ChartingState::destroy() {
    if (whenEnded) autosaveChanges();
    Application::current->window->onClose->remove(whenEnded);
    openfl::Lib::current->loaderInfo->uncaughtErrorEvents->removeEventListener(
        UncaughtErrorEvent::UNCAUGHT_ERROR, whenEnded);
    whenEnded = nullptr;
    MusicBeatState::destroy();
}

} // namespace editors
