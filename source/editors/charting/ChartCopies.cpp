/*
 * Keeps copies of the chart being edited in a save slot of its own and gives them back. begin
 * notes a hash of the chart as known, and keepChanges writes a copy whenever the present hash
 * differs; closing the window, an uncaught error and end all lead there. A chart's origin lists
 * the names of its own copies, by which former steps back through versions. begin must come before
 * the rest, as it opens the slot and adds the listeners that end removes.
 */
#include "editors/charting/ChartCopies.h"

#include "editors/editor_files.h"
#include "lime/app/Application.h"
#include "openfl/Lib.h"
#include "openfl/events/Event.h"
#include "platform/host.h"
#include "runtime/saves.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

namespace editors {

using lime::app::Application;
using openfl::events::UncaughtErrorEvent;

// What the slot holds under each name: where the chart came from, and the chart itself as text.
struct ChartCopies::Copy : ChartOrigin {
    FIELD(bool, isWork); // or else the same as what was opened
    FIELD(String, title);
    FIELD(String, text); // as in a chart file
};

// ---- what has changed ----

// Whoever listens to a song past its end adds sections.
static bool isAsAdded(const ChartSection& section) {
    return section.sectionNotes.length == 0 && section.sectionBeats == 4 && section.mustHitSection &&
           !section.gfSection && !section.altAnim && !section.changeBPM;
}

// Sections at the end that are as the editor adds them don't count: of 12 sections with 3 such at
// the end, 9 are hashed. An added section in the middle does count.
size_t ChartCopies::state() const {
    int sections = chart.notes.length;
    while (sections > 0 && isAsAdded(chart.notes[sections - 1])) --sections;
    // The shortening is done on a copy; the chart keeps its sections.
    ChartData written = chart.copy();
    written.notes = chart.notes.slice(0, sections);
    return std::hash<std::string_view>()(jsonText(written).view());
}

// The game used to have one copy for all charts.
static void takeOver(FlxSave& slot) {
    Record main = FlxG::save->data;
    const Value file = main["autosaveFile"], text = main["autosave"];
    const bool isSaved = main["autosaveIsCopy"].toBool();
    // With this gone the next start finds no file and returns below, so the old copy is taken over
    // once at most.
    main.remove("autosaveFile");
    main.remove("autosaveIsCopy");
    if (file.isNull() || isSaved) return;
    try {
        const ChartData chart{Song::parseJSONshit(text.toText())};
        // Named "0", it counts as older than any copy named by the time.
        slot.data.set("0", Record{{"file", file},
                                  {"mod", Paths::currentModDirectory}, // it didn't know its own
                                  {"copies", Array<String>{"0"}},
                                  {"isWork", true},
                                  {"title", chart.song},
                                  {"text", text}});
        slot.flush();
    } catch (const Error& error) {
        trace("The autosave can't be read: "_s + error.what());
    }
}

void ChartCopies::begin(const ChartData& chart) {
    this->chart = chart;
    // Reads the member, so the chart must have been set.
    known = state();
    slot = make<FlxSave>();
    slot->bind("charts", ClientPrefs::SAVE_FOLDER);
    saves::hide(slot->getFile());
    takeOver(*slot);
    // True once the slot has been written, or if it holds nothing that could be lost.
    askUnless([this] { // the disk may be full
        keepChanges();
        saves::finish();
        return slot->data.fields().length == 0 || slot->flush();
    });
    // Held as a member, because end has to hand over the same function to have it removed.
    whenEnded = [this] { keepChanges(); };
    Application::current->window->onClose->add(whenEnded);
    openfl::Lib::current->loaderInfo->uncaughtErrorEvents->addEventListener(
        UncaughtErrorEvent::UNCAUGHT_ERROR, whenEnded, false, 1); // before others end the program
}

void ChartCopies::end() {
    if (!slot) return; // the editor hasn't opened
    keepChanges();
    Application::current->window->onClose->remove(whenEnded);
    openfl::Lib::current->loaderInfo->uncaughtErrorEvents->removeEventListener(
        UncaughtErrorEvent::UNCAUGHT_ERROR, whenEnded);
}

// ---- keeping ----

// Their names tell the time.
Array<String> ChartCopies::newestFirst() const {
    Array<String> names = slot->data.fields();
    // Compared as text, which is the order of time as long as the names have equally many digits.
    names.sort([](const String& a, const String& b) { return b.view().compare(a.view()); });
    return names;
}

ChartCopies::Copy ChartCopies::copyOf(const String& name) const {
    Record copy = slot->data[name].to<Record>();
    if (!copy.isNull() && copy["mod"].isNull()) copy.set("mod", ""); // as older games left it without a mod
    return {copy};
}

void ChartCopies::write(bool isWork) {
    constexpr int VERSIONS = 3;
    constexpr size_t MOST = 16 << 20; // bytes of all
    Record copies = slot->data;
    ChartOrigin origin = Song::originOf(chart);
    Array<String> own = origin.copies;
    // At most three versions of a chart are kept: a, b, c become b, c and the new one. This
    // happens before the others are listed, so the dropped one isn't among them.
    if (own.length == VERSIONS) copies.remove(own.shift());
    const Array<String> others = newestFirst();
    const int64_t last = others.length > 0 ? std::atoll(others[0].c_str()) : 0;
    // Must be later than all the others, even within one second or after the clock was set back:
    // if the newest is 1000 and it is still 1000, this one becomes 1001.
    own.push(std::to_string(std::max(platform::host().date() / 1000, last + 1)));
    if (origin.mod.isNull()) origin.mod = Paths::currentModDirectory;

    Copy copy{origin.copy()};
    copy.copies = own.copy();
    copy.isWork = isWork;
    copy.title = chart.song;
    copy.text = jsonText({{"song", chart}});
    copies.set(own[own.length - 1], copy);
    // A text larger than the limit leaves 0; without the min the subtraction would wrap round to a
    // huge number. The others then go from newest to oldest, and each stays if it fits: with 10 MB
    // left, copies of 6, 5 and 3 leave the first and the last.
    size_t room = MOST - std::min(MOST, copy.text.view().size());
    for (const String& other : others)
        if (const size_t size = copyOf(other).text.view().size(); size <= room) room -= size;
        else copies.remove(other);
    slot->flush();
    FlxG::save->data.set("autosave", copy.text);
    FlxG::save->flush();
    // Until the chart changes again keepChanges has nothing to do.
    known = state();
}

void ChartCopies::keep() {
    // An unchanged chart without copies gets one as well, marked as no work, so that there is
    // something to come back to.
    if (!keepChanges() && Song::originOf(chart).copies.length == 0) write(false);
}

bool ChartCopies::keepChanges() {
    if (state() == known) return false;
    write(true);
    return true;
}

void ChartCopies::noteSaved(size_t saved) {
    // saved is the state that went into the file. If the chart has changed since, its copies are
    // still needed.
    if (state() != saved) return; // the dialog lets the editor go on
    ChartOrigin origin = Song::originOf(chart);
    // The file now holds what these were kept for. Copies left from other sittings on the same
    // file stay but lose their mark, and nearestOther passes over them.
    for (const String& name : origin.copies) slot->data.remove(name);
    origin.copies = Array<String>();
    // Of older work on this file nobody has to be told any more.
    for (const String& name : slot->data.fields())
        if (Copy older = copyOf(name); older.file == origin.file && older.mod == origin.mod)
            older.isWork = false;
    slot->flush();
    known = saved;
}

// ---- giving back ----

// Of the same file, or else the newest of all.
String ChartCopies::nearestOther() const {
    const ChartOrigin origin = Song::originOf(chart);
    // Leaves out the chart's own versions and those that are no unsaved work.
    const Array<String> others = newestFirst().filter(
        [&](const String& name) { return copyOf(name).isWork && !origin.copies.contains(name); });
    const auto isOfChart = [&](const Copy& copy) {
        return copy.file == origin.file && copy.mod == Paths::currentModDirectory;
    };
    // A chart without a file can't be matched, so it gets the newest.
    if (!origin.file.isNull())
        for (const String& name : others)
            if (isOfChart(copyOf(name))) return name;
    // There may be none; both callers test for null.
    return others[0];
}

Record ChartCopies::former() {
    // Comes first, so that going back doesn't lose the present state: it is then the last of the
    // chart's own copies.
    const bool hasChanged = keepChanges();
    const Array<String> all = newestFirst(), own = Song::originOf(chart).copies;
    if (all.length == 0) return nullptr;
    // The next older copy of any chart, beginning again at the newest: with 30, 20 and 10 in the
    // slot, 20 leads to 10 and 10 to 30.
    const String older = all[(all.indexOf(own[own.length - 1]) + 1) % all.length];
    // If a copy was just written, the version before it is wanted, otherwise the next older one.
    // If that isn't in the slot, or the chart has no copies, nearestOther chooses.
    String wanted = hasChanged ? own[own.length - 2] : older;
    if (own.length == 0 || !all.contains(wanted)) wanted = nearestOther();
    const Copy copy = copyOf(wanted.isNull() ? all[0] : wanted);

    Record chart = Song::parseJSONshit(copy.text);
    // The text doesn't tell where it came from, so the origin is filled from what was kept beside
    // it. With its list of copies the chart goes on where that version stood.
    ChartOrigin origin = Song::originOf(chart);
    origin.file = copy.file;
    origin.titleThere = copy.titleThere;
    origin.mod = own.contains(wanted) ? Paths::currentModDirectory : copy.mod; // it may have moved meanwhile
    origin.copies = copy.copies.copy();
    return chart;
}

String ChartCopies::otherWork() const {
    static String told;
    if (Song::originOf(chart).copies.length > 0) return nullptr;
    const String other = nearestOther();
    // exchange stores the name and returns the one told before, so the same work is mentioned once
    // in a row: the first call gives its title, the next one nothing.
    return other.isNull() || other == std::exchange(told, other) ? String() : copyOf(other).title;
}

} // namespace editors
