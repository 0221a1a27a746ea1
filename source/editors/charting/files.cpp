#include "editors/ChartingState.h"
#include "editors/editor_files.h"
#include "lime/app/Application.h"
#include "openfl/Lib.h"
#include "openfl/events/Event.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "song/PlaySession.h"
#include "song/Song.h"

using lime::app::Application;
using openfl::events::UncaughtErrorEvent;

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

void ChartingState::saveLevel() {
    sortEvents(*this);
    const String song = Paths::formatToSongPath(_song.song);
    saveRecord(fileOf(_song), "data/" + song, song + ".json");
}

void ChartingState::saveEvents() {
    sortEvents(*this);
    saveRecord(fileOf({{"events", _song.events}}), "data/" + Paths::formatToSongPath(_song.song),
               "events.json");
}

// What is in the editor stays when there is nothing better.
void ChartingState::loadJson(String song) {
    const String difficulty = CoolUtil::difficulties[PlaySession::storyDifficulty];
    const bool isUsual = difficulty.isNull() || difficulty == CoolUtil::defaultDifficulty;
    try {
        restartWith(Song::loadFromJson(isUsual ? song : song + "-" + difficulty, song));
    } catch (const Error& error) {
        tell(error.message);
    }
}

void ChartingState::loadAutosave() {
    if (FlxG::save->data["autosave"].isNull()) return tell("There is no autosave yet");
    try {
        restartWith(Song::parseJSONshit(FlxG::save->data["autosave"].toText()));
    } catch (const Error& error) {
        tell(error.message);
    }
}

void ChartingState::restartWith(const Record& song) {
    PlaySession::SONG = song;
    resetState();
}

// ---- the copy that outlives the editor ----

void ChartingState::autosaveSong() {
    const String text = jsonText(fileOf(_song));
    savedText = std::hash<std::string_view>()(text.view());
    FlxG::save->data.set("autosave", text);
    FlxG::save->flush();
}

void ChartingState::autosaveChanges() {
    if (savedText != std::hash<std::string_view>()(jsonText(fileOf(_song)).view())) autosaveSong();
}

// However the editor ends, what was changed is kept.
void ChartingState::watchForEnd() {
    savedText = std::hash<std::string_view>()(jsonText(fileOf(_song)).view());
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
