/*
 * Turns the loaded chart into what a song runs on: scroll speed, tempo, tracks, notes and events
 * in order of time. generateSong() depends on its order: loadTracks() reads curSong, and the
 * events are sorted and checked only after those of the events file and of the chart are both in.
 * generatedMusic is set last, as the sign to other methods that notes and tracks are there.
 */
#include "field/chart_notes.h"
#include "play/PlayState.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "song/Song.h"

// A missing file and one that cannot be read both give null, so a broken events file costs the
// song its extra events but does not stop it.
static Record readEventsFile(const String& song) {
    if (!Paths::fileExists("data/" + song + "/events.json", "TEXT")) return nullptr;
    try {
        return Song::read("events", song);
    } catch (const Error& error) {
        trace(error.value.text());
        return nullptr;
    }
}

static String textOf(const ChartEvents& entry, const ChartEvent& event) {
    // Two events are the same only if time, name and both values match. One at the same time with
    // another value gets a different text and stays.
    return Array<>{entry.time, event.name, event.value1, event.value2}.join("\n");
}

// Whoever saves a chart and its events has them in both files.
static void leaveOutEventsOf(const ChartData& chart, const ChartData& file) {
    Map<String, bool> known;
    for (const ChartEvents& entry : chart.events)
        if (!entry.isNull())
            for (const ChartEvent& event : entry.events)
                if (!event.isNull()) known.set(textOf(entry, event), true);
    for (ChartEvents entry : file.events)
        entry.events =
            entry.events.filter([&](const ChartEvent& event) { return !known.exists(textOf(entry, event)); });
}

void PlayState::generateSong(String dataPath) {
    songSpeedType = ClientPrefs::getGameplaySetting("scrolltype", "multiplicative").text();
    const double chosenSpeed = ClientPrefs::getGameplaySetting("scrollspeed", 1).toFloat();
    // With a chart speed of 2 and a chosen 1.5, multiplicative gives 3 and constant gives 1.5.
    // Under another type songSpeed stays as it was.
    if (songSpeedType == "multiplicative") songSpeed = PlaySession::SONG.speed * chosenSpeed;
    else if (songSpeedType == "constant") songSpeed = chosenSpeed;
    Conductor::changeBPM(PlaySession::SONG.bpm);
    curSong = PlaySession::SONG.song;
    loadTracks();
    notes = make<GroupOf<Note>>();
    add(notes);

    if (const Record file = readEventsFile(songName()); !file.isNull()) {
        leaveOutEventsOf(PlaySession::SONG, file);
        addEvents(file);
    }
    auto skinOf = [](const Character& singer) {
        return ClientPrefs::ignoreSkin ? "NOTE_assets" : singer.noteSkin;
    };
    // The skins are read from boyfriend and dad, so both must have been created by now.
    unspawnNotes = notesOfChart(PlaySession::SONG, {skinOf(*boyfriend), skinOf(*dad)}, noteTypeMap);
    addEvents(PlaySession::SONG);
    eventNotes.sort([this](const Record& a, const Record& b) { return sortByTime(a, b); });
    checkEventNote();
    generatedMusic = true;
}

void PlayState::loadTracks() {
    auto track = [this](const char* wanted, Ref<openfl::media::Sound> (*find)(const String&)) {
        Ref<FlxSound> sound = make<FlxSound>();
        // A track the chart does not ask for still gets a sound object, only with nothing loaded,
        // so vocals and vocals2 are not null afterwards.
        if (PlaySession::SONG[wanted].toBool()) sound->loadEmbedded(find(curSong));
        sound->pitch = playbackRate;
        FlxG::sound->list->add(sound);
        return sound;
    };
    vocals = track("needsVoices", Paths::voices);
    vocals2 = track("needsVoices2", Paths::voices2);
    Paths::inst(curSong); // startSong() plays it
}

void PlayState::addEvents(const ChartData& chart) {
    for (const ChartEvents& entry : chart.events) {
        if (entry.isNull()) continue;
        for (const ChartEvent& part : entry.events) {
            if (part.isNull()) continue;
            const Record event = {{"strumTime", entry.time + PlaySession::delay()},
                                  {"event", part.name},
                                  {"value1", part.value1},
                                  {"value2", part.value2}};
            eventNotes.push(event);
            // Called while loading and before the sort, so events arrive here in the order of
            // their source, not of their time.
            eventPushed(event);
        }
    }
}

int PlayState::sortByShit(Ref<Note> a, Ref<Note> b) const {
    return FlxSort::byValues(FlxSort::ASCENDING, a->strumTime, b->strumTime);
}

// An event without a strumTime counts as one at 0 and sorts among the earliest.
int PlayState::sortByTime(Record a, Record b) const {
    return FlxSort::byValues(FlxSort::ASCENDING, a.get("strumTime", 0.0), b.get("strumTime", 0.0));
}
