/*
 * Brings a chart that was read from a file into a regular shape and tells in one text what had to
 * be changed. The records and lists are changed in place, so the caller's chart is the repaired
 * one. repairChart goes through the sections and then the tempo and speed of the whole song,
 * repairEvents through the events; both drop unreadable entries with removeUnless and word the
 * number with counted.
 */
#include "song/chart_repair.h"

#include "runtime/std/Std.h"

static bool isList(const Value& value) { return value.kind() == Value::Kind::Array; }
// NaN fails the first test, infinity the second.
static bool isPositive(const Value& value) { return value.toFloat() > 0 && std::isfinite(value.toFloat()); }

// Some editors write numbers as texts.
static void readNumber(Record& record, Name name) {
    if (record[name].isText()) record.set(name, Std::parseFloat(record[name].toText()));
}

// A new list is put into the record before it is fetched from there, so that what the caller does
// to it shows in the chart.
static Array<> listIn(Record& record, Name name) {
    if (!isList(record[name])) record.set(name, Array<>());
    return record[name].to<Array<>>();
}

// Moves the good entries to the front in their order, then cuts off the rest. Of good, bad, good
// the third goes to place 1, the length becomes 2 and the result is 1. `kept` never passes `i`, so
// no entry is overwritten before it was looked at.
template <class F> static int removeUnless(Array<> list, F isGood) {
    int kept = 0, before = list.length;
    for (int i = 0; i < before; ++i)
        if (const Value entry = list[i]; isGood(entry)) list.set(kept++, entry);
    list.resize(kept);
    return before - kept;
}

static std::string counted(int count, const char* what) {
    return count == 0 ? "" : " " + std::to_string(count) + " " + what + ";";
}

static std::string repairNumber(Record& chart, Name name, double otherwise) {
    readNumber(chart, name);
    if (isPositive(chart[name])) return "";
    // Worded before the value is replaced, because it quotes the bad one.
    std::string problem = " " + std::string(name.view()) + " is " + chart[name].text().std() + ";";
    chart.set(name, otherwise);
    return problem;
}

std::string repairChart(Record chart, const String& songName) {
    if (!chart["song"].isText()) chart.set("song", songName);
    Array<> sections = listIn(chart, "notes");
    int badSections = 0, badNotes = 0, badTempos = 0;
    for (int i = 0; i < sections.length; ++i) {
        Record section = sections[i].to<Record>();
        // The new record must go into the list too; otherwise the repairs below would be lost with
        // the local one.
        if (section.isNull()) sections.set(i, section = Record()), ++badSections;
        badNotes += removeUnless(listIn(section, "sectionNotes"), isList);
        readNumber(section, "bpm");
        // Without a usable tempo the change itself is taken back, and the section keeps the tempo
        // of the one before.
        if (!section["changeBPM"].toBool() || isPositive(section["bpm"])) continue;
        section.set("changeBPM", false);
        ++badTempos;
    }
    return repairNumber(chart, "bpm", 100) + repairNumber(chart, "speed", 1) +
           counted(badSections, "sections are empty") + counted(badNotes, "notes can't be read") +
           counted(badTempos, "tempo changes have no tempo");
}

std::string repairEvents(Record chart) {
    if (chart["events"].isNull()) return ""; // an old chart
    const int bad = removeUnless(listIn(chart, "events"), [](const Value& entry) {
        if (!isList(entry)) return false;
        const Value events = entry.to<Array<>>()[1];
        // Single events that are no lists go without being counted, and an entry stays even when
        // its list ends up empty.
        if (isList(events)) removeUnless(events.to<Array<>>(), isList);
        return isList(events);
    });
    return counted(bad, "events can't be read");
}
