#include "editors/ChartingState.h"
#include "lime/app/Application.h"
#include "openfl/Lib.h"
#include "openfl/events/Event.h"
#include "runtime/std/Json.h"

using lime::app::Application;
using openfl::events::UncaughtErrorEvent;

namespace editors {

// ---- texts ----

// Other programs read these files too, and some of them take no bare control characters.
static String escapeControls(const String& json) {
    std::string escaped;
    for (const char letter : json.view()) {
        const bool isBare = letter >= 0 && letter < ' ' && letter != '\n' && letter != '\t';
        if (!isBare) escaped += letter;
        else escaped += std::string("\\u00") + "01"[letter >> 4] + "0123456789abcdef"[letter & 15];
    }
    return escaped;
}

static String textOf(const Record& song, const String& indent = nullptr) {
    return escapeControls(haxe::Json::stringify(Record{{"song", song}}, nullptr, indent));
}

// ---- the copy that outlives the editor ----

void ChartingState::autosaveSong() {
    const String text = textOf(_song);
    savedText = std::hash<std::string_view>()(text.view());
    FlxG::save->data.set("autosave", text);
    FlxG::save->flush();
}

void ChartingState::autosaveChanges() {
    if (savedText != std::hash<std::string_view>()(textOf(_song).view())) autosaveSong();
}

// However the editor ends, what was changed is kept.
void ChartingState::watchForEnd() {
    savedText = std::hash<std::string_view>()(textOf(_song).view());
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
    MusicBeatState::destroy();
}

} // namespace editors
