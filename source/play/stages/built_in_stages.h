#pragma once

#include "objects/props/scenery.h"
#include "play/PlayState.h"

// Scenery that is written in code; all other stages are a file with places and scripts. The rest of the game
// names none of them.
//
// For a new one write a file with one of these as a static variable, and tell in assets/stages/ where everybody
// stands, by which the chart editor knows it. What moves on it is a member of PlayState: it goes with its song
// then, and scripts reach it. A static variable would still be there in the next song.
struct HIDDEN BuiltInStage {
    using Act = void(PlayState&);
    static void nothing(PlayState&) {}

    const char* name = "";
    const char* girlfriend = "gf"; // where the chart names none

    // Layer upon layer
    Act* build = nothing;           // behind everybody; the characters don't exist yet
    Act* buildMiddle = nothing;     // between the girlfriend and the singers
    Act* buildForeground = nothing; // in front of everybody
    Act* charactersReady = nothing;

    // The song
    Act* count = nothing; // of the count-in
    Act* songStart = nothing;
    Act* beatHit = nothing;
    void (*update)(PlayState&, double elapsed) = [](PlayState&, double) {}; // every frame
    void (*cheer)(PlayState&, double seconds) = [](PlayState&, double) {};
    void (*setMotion)(PlayState&, bool runs) = [](PlayState&, bool) {}; // when the song is paused or goes on
    Ref<openfl::media::Sound> (*taunt)() = nullptr; // what is said when the player has lost

    // All of them, one after the other
    inline static constinit const BuiltInStage* first = nullptr;
    const BuiltInStage* next = std::exchange(first, this);
};

// One without anything when the name is that of no built-in stage.
const BuiltInStage& stageNamed(const String& name);
const BuiltInStage& shownStage(); // the same when the player wants no scenery
