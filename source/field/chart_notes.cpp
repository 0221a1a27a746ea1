/*
 * Turns the sections of a chart into one list of notes sorted by time. NoteMaker goes through them
 * in the order of the chart: addSection() sets who sings, addNote() splits each entry into a head
 * and its hold pieces, and add() makes each note and links it to the one made before. The sorting
 * comes last, so these links follow the chart and not the sorted list.
 */
#include "field/chart_notes.h"

#include "field/receptors.h"
#include "settings/ClientPrefs.h"
#include "song/Conductor.h"
#include "song/note_types.h"

namespace {

constexpr int LANES = 4;
// More is a slip of the pen that would fill the memory.
constexpr int MOST_NOTES = 1'000'000;
constexpr double MOST_HOLD_PIECES = 4096; // a quarter of an hour

// Makes the notes of one chart.
class NoteMaker {
  public:
    // Keeps references to `wishes` and `types`, which must outlive the maker. The lower limit of
    // 0.01 prevents a division by zero: a step of 125 ms at speed 2.5 gives a lead of 50 ms, at
    // speed 0 one of 12500.
    NoteMaker(const ChartData& chart, const NoteWishes& wishes, Map<String, bool>& types)
        : wishes(wishes), types(types),
          holdLead(Conductor::stepCrochet / std::max(FlxMath::roundDecimal(chart.speed, 2), 0.01)) {}

    void addSection(const ChartSection& section) {
        playerSings = section.mustHitSection;
        girlfriendSings = section.gfSection;
        for (const ChartNote& entry : section.sectionNotes) addNote(entry);
    }

    Array<Ref<Note>> made;

  private:
    void addNote(const ChartNote& entry) {
        const int lane = entry.isNull() ? -1 : entry.lane;
        if (lane < 0) return; // an event of an old chart
        if (made.length >= MOST_NOTES) return;
        const double time = entry.time, length = entry.hold;
        if (time < wishes.from) return;
        // Lanes from 4 up belong to the side that doesn't lead the section. Lane 5 where the
        // player sings is lane 1 of the opponent.
        isPlayers = playerSings != (lane >= LANES);
        isGirlfriends = girlfriendSings && lane < LANES;
        type = typeOf(entry.type);

        const Ref<Note> head = add(time, lane % LANES, false);
        head->sustainLength = length;
        constexpr double ROUNDING = 1e-3; // files keep 15 digits of a length
        // Without the addition, a hold a hair shorter than four steps would lose one.
        const double steps = std::floor(length / Conductor::stepCrochet + ROUNDING);
        // Counts from 0 up to and including `steps`, so a hold of 500 ms with steps of 125 gets
        // five pieces, and one shorter than a step gets none.
        for (int step = 0; steps >= 1 && step <= std::min(steps, MOST_HOLD_PIECES); ++step) {
            const Ref<Note> piece =
                add(time + Conductor::stepCrochet * step + holdLead, head->noteData, true);
            head->tail.push(piece);
            piece->parent = head;
        }
        if (!type.isEmpty()) types.set(type, true);
    }

    static String typeOf(const Value& type) {
        // Charts may give the type as a text or as a place in noteTypeList.
        return type.isText() ? type.text() : noteTypeList[type.toInt()];
    }

    Ref<Note> add(double time, int lane, bool isHoldPiece) {
        const Ref<Note> note = make<Note>(time, lane, last, isHoldPiece, false,
                                          isPlayers ? wishes.playerSkin : wishes.opponentSkin);
        note->mustPress = isPlayers;
        note->gfNote = isGirlfriends;
        note->noteType = type;
        note->scrollFactor.set();
        if (isPlayers) note->x += FlxG::width / 2;
        else if (ClientPrefs::middleScroll) note->x += middleScrollShift(lane);
        made.push(note);
        // The next note gets this one as its predecessor. For a hold piece that is the head or the
        // piece before it, whose wasGoodHit the clipping in PlayingField reads.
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

Array<Ref<Note>> notesOfChart(const ChartData& chart, const NoteWishes& wishes, Map<String, bool>& types) {
    NoteMaker maker(chart, wishes, types);
    for (const ChartSection& section : chart.notes) maker.addSection(section);
    // PlayingField::spawnNotes() stops at the first note that isn't due yet, so one out of order
    // would hold up those behind it.
    maker.made.sort([](const Ref<Note>& a, const Ref<Note>& b) {
        return a->strumTime < b->strumTime ? -1 : a->strumTime > b->strumTime;
    });
    return maker.made;
}
