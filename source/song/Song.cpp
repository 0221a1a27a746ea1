/*
 * Finds a chart file, reads it, repairs it and brings it into the present form. loadToPlay calls
 * loadToEdit, which calls loadFromJson, which calls read; failures travel back up as exceptions,
 * and loadToEdit swaps the technical text for a sentence to the player. Besides the chart, read
 * leaves two things behind: the problems in leftOut, and in origins the file, title and mod that
 * the chart came from.
 */
#include "song/Song.h"

#include "openfl/utils/Assets.h"
#include "platform/files/files.h"
#include "runtime/std/Json.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "song/Highscore.h"
#include "song/StageData.h"
#include "song/chart_repair.h"
#include "song/tracks.h"

Song::Song(String song, Array<> notes, double bpm) : song(song), notes(notes), bpm(bpm) {}

// ---- reading ----

static String textOf(const String& file) {
    if (!platform::files::isContained(file.view())) raise("the name leaves the folder of the charts");
    // A file among the mods wins over the asset of the same name.
    const String ofMod = Paths::modFolders(file);
    if (platform::files::exists(ofMod.view())) return platform::files::read(ofMod.view());
    const String id = Paths::getPath(file, "TEXT");
    if (!openfl::utils::Assets::exists(id)) raise("there is no such file");
    return openfl::utils::Assets::getText(id);
}

static String modWith(const String& file) {
    const String path = Paths::modFolders(file);
    if (!platform::files::exists(path.view())) return nullptr;
    const String folder = path.split("/")[1]; // of the mod, or "data"
    return folder == "data" ? ""_s : folder;
}

Record Song::parseJSONshit(const String& text) {
    const Value file = haxe::Json::parse(text);
    Record chart = file.kind() == Value::Kind::Record ? getField(file, "song").to<Record>() : nullptr;
    if (chart.isNull()) raise("there is no chart in it");
    chart.set("validScore", true);
    return chart;
}

// Callers hand over a name that was changed already; changed again it loses a second mark, "what?-is.-this"
// to "whatis.-this" and "whatis-this". Charts lie under either.
static String fileOf(const String& name, const String& folder) {
    const String start = "data/" + Paths::formatToSongPath(folder) + "/",
                 usual = Paths::formatToSongPath(name);
    // The usual name wins whenever its file exists. If neither file does, the usual path is
    // returned and the error names that one.
    const bool isChangedOnce = name != usual && !Paths::finds(start + usual + ".json", "TEXT") &&
                               platform::files::isContained(name.view()) &&
                               Paths::finds(start + name + ".json", "TEXT");
    return start + (isChangedOnce ? name : usual) + ".json";
}

Record Song::read(const String& name, const String& folder) {
    const String file = fileOf(name, folder);
    try {
        // Everything after the last brace is cut. Without a brace rfind gives npos, npos + 1 wraps
        // to 0, and the text is empty.
        const String text = textOf(file);
        // Some editors leave bytes behind the end.
        Record chart = parseJSONshit(text.view().substr(0, text.view().rfind('}') + 1));
        std::string problems = repairEvents(chart);
        if (name != "events") problems += repairChart(chart, folder);
        if (!problems.empty()) trace(file + ":" + String(problems));
        leftOut = problems;
        onLoadJson(chart);
        // A record is a handle: what is set here lands in the entry kept in origins.
        ChartOrigin origin = originOf(chart);
        origin.file = file;
        if (name != "events") origin.titleThere = chart["song"].text();
        origin.mod = modWith(file);
        return chart;
    } catch (const std::exception& error) {
        raise("Can't load the chart " + file + ": " + error.what());
    }
}

Record Song::loadFromJson(const String& name, const String& folder) {
    Record chart = read(name, folder);
    // Comes after read has succeeded, so a chart that fails leaves the next screen's folder alone.
    if (name != "events") StageData::loadDirectory(chart);
    return chart;
}

Record Song::loadToEdit(const String& song, int difficulty) {
    try {
        return loadFromJson(Highscore::formatSong(song, difficulty), song);
    } catch (const Error& error) {
        trace(error.what());
        raise(song + " has no chart for " + CoolUtil::difficulties[difficulty] + " that can be played");
    }
}

Record Song::loadToPlay(const String& song, int difficulty) {
    Record chart = loadToEdit(song, difficulty);
    // Asks by the title inside the chart, which may differ from the name it was chosen by.
    if (!hasMusic(chart["song"].text())) raise("The music of " + song + " is missing");
    return chart;
}

// ---- where charts belong ----

static std::vector<std::pair<Record, ChartOrigin>> origins; // of charts that somebody still has

ChartOrigin Song::originOf(const Record& chart) {
    for (const auto& [known, origin] : origins)
        if (known == chart) return origin;
    // A count of 1 means that only this list still holds the chart. The sweep runs when a new
    // chart is entered, so the list doesn't keep every chart ever loaded.
    std::erase_if(origins, [](const auto& entry) { return entry.first.getBody()->referenceCount() == 1; });
    return origins.emplace_back(chart, ChartOrigin{{{"copies", Array<>()}}}).second;
}

// ---- old charts ----

// Events used to be notes in a lane below 0.
static Array<> eventOf(const ChartNote& note) {
    // The note [1200, -1, "Hey!", "a", "b"] becomes [1200, [["Hey!", "a", "b"]]].
    Array<> events;
    events.push(Array<>{note[2], note[3], note[4]});
    return {note[0], events};
}

static void moveEvents(Array<ChartNote> notes, Array<>& events) {
    int kept = 0;
    // Walks a copy, since the kept notes move forward in the list itself: lanes 1, -1, 2 leave two
    // notes and one event.
    for (const ChartNote& note : notes.copy())
        if (note.lane < 0) events.push(eventOf(note));
        else notes.set(kept++, note);
    notes.resize(kept);
}

void Song::onLoadJson(Record chart) {
    if (chart["gfVersion"].isNull()) {
        chart.set("gfVersion", chart["player3"]);
        chart.set("player3", nullptr);
    }
    // A chart with an event list counts as converted, so a second call moves no notes.
    if (!chart["events"].isNull()) return;
    Array<> events;
    for (const ChartSection& section : ChartData{chart}.notes) moveEvents(section.sectionNotes, events);
    chart.set("events", events);
}
