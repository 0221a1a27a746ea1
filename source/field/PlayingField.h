#pragma once

#include "objects/Note.h"
#include "objects/StrumNote.h"

#include <functional>

// Notes on their way to their receptors, for all screens on which a song is played. Such a screen keeps its
// fields under the names that scripts know, and lends them for a moment:
//
//     PlayingField field(*this);
//     field.spawnNotes();                                  // every frame
//     field.moveNotes([&](const Ref<Note>& note) { … });   // those of the opponent may play here
//     for (const Ref<Note>& note : field.choose(lane)) …   // when a key goes down
//
// What a hit or a miss means is up to the screen. Notes move at PlaySession::songSpeed; the chart is
// PlaySession::SONG, whose notes come from chart_notes.h.
class HIDDEN PlayingField {
  public:
    using OnNote = std::function<void(const Ref<Note>&)>;
    static void ignore(const Ref<Note>&) {}

    template <class Screen> explicit PlayingField(Screen& screen)
        : notes(*screen.notes), waiting(screen.unspawnNotes), playerStrums(*screen.playerStrums),
          opponentStrums(*screen.opponentStrums), spawnTime(screen.spawnTime),
          noteKillOffset(screen.noteKillOffset) {}

    // Brings in those whose time comes near.
    void spawnNotes(const OnNote& tell = ignore) const;
    // Puts each in its place, calls `play` for it, and takes away what has gone by, after a call of `passed`.
    void moveNotes(const OnNote& play, const OnNote& passed = ignore) const;

    // What a press takes: the first note of the lane, with those that a chart has stacked on it.
    Array<Ref<Note>> choose(int lane) const;
    // Calls `hit` for the pieces of holds that are due while the keys of their lanes are down.
    void playHolds(const Array<bool>& keysDown, const OnNote& hit) const;

    void discard(const Ref<Note>& note) const; // one on its way
    // The others of its lane that lie less than so many milliseconds from it.
    void discardCopies(const Note& note, double within) const;

  private:
    GroupOf<Note>& notes;
    Array<Ref<Note>>& waiting;
    GroupOf<StrumNote>&playerStrums, &opponentStrums;
    const double spawnTime, noteKillOffset;
};

// Of two notes that a press could take: below 0 when `a` comes first.
int compareForPress(const Note& a, const Note& b);
