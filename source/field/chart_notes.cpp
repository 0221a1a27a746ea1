#include "field/chart_notes.h"

#include "field/receptors.h"
#include "settings/ClientPrefs.h"
#include "settings/content_files.h"
#include "song/Conductor.h"
#include "song/note_types.h"

namespace {

constexpr int lanes = 4;
constexpr double mostHoldPieces =
    4096; // a quarter of an hour: more is a slip of the pen that would fill the memory

// Makes the notes of one chart.
class NoteMaker {
  public:
    NoteMaker(const Record& chart, const NoteWishes& wishes, Map<String, bool>& types)
        : wishes(wishes), types(types),
          holdLead(Conductor::stepCrochet /
                   std::max(FlxMath::roundDecimal(chart.get("speed", 1.0), 2), 0.01)) {}

    void addSection(const Record& section) {
        playerSings = section["mustHitSection"].toBool();
        girlfriendSings = section["gfSection"].toBool();
        for (const Value& entry : readList(section, "sectionNotes")) addNote(entry.to<Array<>>());
    }

    Array<Ref<Note>> made;

  private:
    // [milliseconds, lane 0 to 7, length of the hold, type]
    void addNote(const Array<>& entry) {
        double lane = entry.isNull() ? -1 : entry[1].toFloat();
        if (lane < 0) return; // an event of an old chart
        double time = entry[0].toFloat(), length = entry[2].toFloat();
        if (time < wishes.from) return;
        isPlayers = playerSings != (lane >= lanes);
        isGirlfriends = girlfriendSings && lane < lanes;
        type = typeOf(entry[3]);

        Ref<Note> head = add(time, int(lane) % lanes, false);
        head->sustainLength = length;
        double steps = std::floor(length / Conductor::stepCrochet);
        for (int step = 0; steps >= 1 && step <= std::min(steps, mostHoldPieces); ++step) {
            Ref<Note> piece = add(time + Conductor::stepCrochet * step + holdLead, head->noteData, true);
            head->tail.push(piece);
            piece->parent = head;
        }
        if (!type.isEmpty()) types.set(type, true);
    }

    static String typeOf(const Value& type) {
        return type.isText() ? type.text() : noteTypeList[type.toInt()];
    }

    Ref<Note> add(double time, int lane, bool isHoldPiece) {
        Ref<Note> note = make<Note>(time, lane, last, isHoldPiece, false,
                                    isPlayers ? wishes.playerSkin : wishes.opponentSkin);
        note->mustPress = isPlayers;
        note->gfNote = isGirlfriends;
        note->noteType = type;
        note->scrollFactor.set();
        if (isPlayers) note->x += FlxG::width / 2;
        else if (ClientPrefs::middleScroll) note->x += middleScrollShift(lane);
        made.push(note);
        return last = note;
    }

    const NoteWishes& wishes;
    Map<String, bool>& types;
    const double holdLead; // by which the pieces of a hold come after their steps
    bool playerSings = false, girlfriendSings = false, isPlayers = false, isGirlfriends = false;
    String type;
    Ref<Note> last;
};

} // namespace

Array<Ref<Note>> notesOfChart(const Record& chart, const NoteWishes& wishes, Map<String, bool>& types) {
    NoteMaker maker(chart, wishes, types);
    for (const Record& section : readList<Record>(chart, "notes")) maker.addSection(section);
    maker.made.sort([](const Ref<Note>& a, const Ref<Note>& b) {
        return a->strumTime < b->strumTime ? -1 : a->strumTime > b->strumTime;
    });
    return maker.made;
}
