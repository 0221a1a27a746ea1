#include "editors/ChartingState.h"
#include "editors/content_list.h"

namespace editors {

void ChartingState::listNoteTypes() {
    Array<String> names = noteTypeList.copy();
    for (const String& name : listContent("custom_notetypes", ".lua").keys())
        if (!names.contains(name)) names.push(name);
    for (int number = 0; number < names.length; ++number) {
        noteTypeMap.set(names[number], number);
        noteTypeIntMap.set(number, names[number]);
    }
}

// Whatever other tools have written behind it would become the type.
void ChartingState::dropEmptyType(ChartNote note) {
    if (note.length == 4 && note.type.toText().isEmpty()) note.pop();
}

// Old charts name types by their numbers. One that belongs to no type stays.
void ChartingState::nameNoteTypes() {
    for (const ChartSection& section : _song.notes) {
        for (ChartNote note : section.sectionNotes) {
            if (note.type.isNumber() && noteTypeIntMap.exists(note.type.toInt()))
                note.type = noteTypeIntMap[note.type.toInt()];
            dropEmptyType(note);
        }
    }
}

} // namespace editors
