/*
 * Builds a song's notes and events from the raw chart record and holds the setters for what can
 * change while it runs. generateSong() sets speed, tempo and tracks, then gives each section to a
 * NoteMaker, which appends heads and hold pieces to unspawnNotes, while addEvents() fills
 * eventNotes. The tempo has to be set before the NoteMaker is made, since it takes the step length
 * from Conductor. generatedMusic comes last, and the setters for speed and rate look at it before
 * they touch notes or tracks.
 */
#include "play/PlayState.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "song/Conductor.h"
#include "song/Song.h"
#include "song/note_types.h"

namespace {

constexpr int lanes = 4;
constexpr double mostHoldPieces =
    4096; // a quarter of an hour: more is a slip of the pen that would fill the memory

// Makes the notes of one chart.
class NoteMaker {
  public:
    // Needs boyfriend and dad for their skins, and a play state that outlives it. The chart's
    // speed is held to at least 0.01 so that the division cannot be by zero: 150 ms a step at
    // speed 2 gives a holdLead of 75 ms.
    explicit NoteMaker(PlayState& play)
        : play(play), pending(play.unspawnNotes), playerSkin(skinOf(*play.boyfriend)),
          opponentSkin(skinOf(*play.dad)),
          holdLead(Conductor::stepCrochet /
                   std::max(FlxMath::roundDecimal(PlayState::SONG.get("speed", 1.0), 2), 0.01)) {}

    void addSection(const Record& section) {
        // These flags hold for the whole section; addNote() reads them for each of its entries.
        playerSings = section["mustHitSection"].toBool();
        girlfriendSings = section["gfSection"].toBool();
        for (const Value& entry : readList(section, "sectionNotes")) addNote(entry.to<Array<>>());
    }

  private:
    static String skinOf(const Character& singer) {
        return ClientPrefs::ignoreSkin ? "NOTE_assets" : singer.noteSkin;
    }

    // [milliseconds, lane 0 to 7, length of the hold, type]
    void addNote(const Array<>& entry) {
        // A null entry is given lane -1, so it leaves by the same test as an entry with a negative
        // lane.
        double lane = entry.isNull() ? -1 : entry[1].toFloat();
        if (lane < 0) return; // an event of an old chart
        double time = entry[0].toFloat(), length = entry[2].toFloat();
        // Lanes 0 to 3 belong to the side the section is for, 4 to 7 to the other. If the player
        // sings, lane 1 is the player's and lane 5 the opponent's; otherwise it is the reverse.
        isPlayers = playerSings != (lane >= lanes);
        isGirlfriends = girlfriendSings && lane < lanes;
        type = typeOf(entry[3]);

        Ref<Note> head = add(time, int(lane) % lanes, false);
        head->sustainLength = length;
        // Only full steps count, but the loop includes both ends: 600 ms at 150 ms a step gives 4
        // steps and five pieces, 0 to 4. A hold shorter than one step gets none.
        double steps = std::floor(length / Conductor::stepCrochet);
        for (int step = 0; steps >= 1 && step <= std::min(steps, mostHoldPieces); ++step) {
            // With a head at 1000, steps of 150 ms and a holdLead of 75, the pieces come at 1075,
            // 1225, 1375 and so on.
            Ref<Note> piece = add(time + Conductor::stepCrochet * step + holdLead, head->noteData, true);
            head->tail.push(piece);
            piece->parent = head;
        }
        // The map serves as a set: a type is listed once, however many notes have it.
        if (!type.isEmpty()) play.noteTypeMap.set(type, true);
    }

    static String typeOf(const Value& type) {
        // A type given as text is taken as it is; otherwise its number is an index into
        // noteTypeList.
        return type.isText() ? type.text() : noteTypeList[type.toInt()];
    }

    Ref<Note> add(double time, int lane, bool isHoldPiece) {
        // Each note is handed the one made just before it, so a hold's pieces must be made
        // straight after their head. The first note gets null.
        Ref<Note> note =
            make<Note>(time, lane, last, isHoldPiece, false, isPlayers ? playerSkin : opponentSkin);
        note->mustPress = isPlayers;
        note->gfNote = isGirlfriends;
        note->noteType = type;
        note->scrollFactor.set();
        // The player's notes move half a screen to the right. With middleScroll only the
        // opponent's get a shift of their own here.
        if (isPlayers) note->x += FlxG::width / 2;
        else if (ClientPrefs::middleScroll) note->x += PlayState::middleScrollShift(lane);
        pending.push(note);
        return last = note;
    }

    PlayState& play;
    Array<Ref<Note>>& pending;
    const String playerSkin, opponentSkin;
    const double holdLead; // by which the pieces of a hold come after their steps
    bool playerSings = false, girlfriendSings = false, isPlayers = false, isGirlfriends = false;
    String type;
    Ref<Note> last;
};

Record readEventsFile(const String& song) {
    if (!Paths::fileExists("data/" + song + "/events.json", "TEXT")) return nullptr;
    try {
        return Song::read("events", song);
    } catch (const Error& error) {
        platform::log(error.value.text().view());
        return nullptr;
    }
}

} // namespace

void PlayState::generateSong(String dataPath) {
    songSpeedType = ClientPrefs::getGameplaySetting("scrolltype", "multiplicative").text();
    double chosenSpeed = ClientPrefs::getGameplaySetting("scrollspeed", 1).toFloat();
    // A chart without a speed counts as 1, and below, one without a tempo as 100.
    if (songSpeedType == "multiplicative") songSpeed = SONG.get("speed", 1.0) * chosenSpeed;
    else if (songSpeedType == "constant") songSpeed = chosenSpeed;
    Conductor::changeBPM(SONG.get("bpm", 100.0));
    curSong = SONG["song"].text();
    loadTracks();
    notes = make<GroupOf<Note>>();
    add(notes);

    if (Record file = readEventsFile(songName()); !file.isNull()) addEvents(file);
    NoteMaker maker(*this);
    for (const Record& section : readList<Record>(SONG, "notes")) maker.addSection(section);
    addEvents(SONG);

    // The order of making is not the order of time: a long hold's last pieces can lie after the
    // head of the next note. Equal times compare as 0.
    unspawnNotes.sort([](const Ref<Note>& a, const Ref<Note>& b) {
        return a->strumTime < b->strumTime ? -1 : a->strumTime > b->strumTime;
    });
    eventNotes.sort([this](const Record& a, const Record& b) { return sortByTime(a, b); });
    checkEventNote();
    generatedMusic = true;
}

void PlayState::loadTracks() {
    auto track = [this](const char* wanted, Ref<openfl::media::Sound> (*find)(const String&)) {
        Ref<FlxSound> sound = make<FlxSound>();
        if (SONG[wanted].toBool()) sound->loadEmbedded(find(curSong));
        sound->pitch = playbackRate;
        FlxG::sound->list->add(sound);
        return sound;
    };
    vocals = track("needsVoices", Paths::voices);
    vocals2 = track("needsVoices2", Paths::voices2);
    Paths::inst(curSong); // startSong() plays it
}

// Each entry is [milliseconds, [[name, value 1, value 2], …]].
void PlayState::addEvents(const Record& chart) {
    for (const Array<>& entry : readList<Array<>>(chart, "events")) {
        // Skips entries whose second part is not a list of events.
        if (entry.isNull() || entry[1].kind() != Value::Kind::Array) continue;
        for (const Array<>& parts : entry[1].to<Array<Array<>>>()) {
            if (parts.isNull()) continue;
            Record event = {{"strumTime", entry[0].toFloat() + ClientPrefs::noteOffset},
                            {"event", parts[0].toText()},
                            {"value1", parts[1].toText()},
                            {"value2", parts[2].toText()}};
            // The event is built with its plain time first, because eventNoteEarlyTrigger() is
            // given the whole event. With a noteOffset of 20 and an early trigger of 280, an event
            // at 1000 ends up at 740.
            event.set("strumTime", event["strumTime"].toFloat() - eventNoteEarlyTrigger(event));
            eventNotes.push(event);
            eventPushed(event);
        }
    }
}

int PlayState::sortByShit(Ref<Note> a, Ref<Note> b) const {
    return FlxSort::byValues(FlxSort::ASCENDING, a->strumTime, b->strumTime);
}

int PlayState::sortByTime(Record a, Record b) const {
    return FlxSort::byValues(FlxSort::ASCENDING, a.get("strumTime", 0.0), b.get("strumTime", 0.0));
}

// ---- what can change in the middle of a song ----

double PlayState::set_songSpeed(double speed) {
    // Going from speed 2 to 3 stretches the notes by 1.5. A ratio that is zero, negative, infinite
    // or not a number leaves them as they are.
    double stretch = speed / songSpeed_;
    if (generatedMusic && stretch > 0 && std::isfinite(stretch)) {
        for (const Ref<Note>& note : notes->all())
            if (note) note->resizeByRatio(stretch);
        for (const Ref<Note>& note : unspawnNotes) note->resizeByRatio(stretch);
    }
    // Shrinks as the speed grows: 350 at speed 1, 175 at speed 2.
    noteKillOffset = 350 / speed;
    return songSpeed_ = PlaySession::songSpeed = speed;
}

double PlayState::set_playbackRate(double rate) {
    // Before the song is generated there is nothing to change here, since loadTracks() gives new
    // tracks the stored rate.
    if (generatedMusic)
        for (const Ref<FlxSound>& track : tracks()) track->pitch = rate;
    playbackRate_ = PlaySession::playbackRate = rate;
    // Frames are sixtieths of a second, so 9 of them make 150 ms, or 300 ms of song time at rate
    // 2. The window thus lasts equally long for the player at any rate.
    Conductor::safeZoneOffset = ClientPrefs::safeFrames / 60 * 1000 * rate;
    setOnLuas("playbackRate", rate);
    return rate;
}

bool PlayState::set_cpuControlled(bool on) {
    // Stored first, so that updateScore() already runs under the new setting.
    cpuControlled_ = on;
    updateScore(false, true);
    return on;
}
