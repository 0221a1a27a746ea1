#pragma once

#include "objects/props/scenery.h"
#include "play/PlayState.h"

// Scenery that is written in code, one file for each stage; all other stages are a file with places and
// scripts. For a new one write its file and name it in built_in_stages.cpp.
struct HIDDEN BuiltInStage {
    const char* name;
    void (*build)(PlayState&);                   // behind the characters, who don't exist yet
    void (*addForeground)(PlayState&) = nullptr; // in front of them
    void (*charactersReady)(PlayState&) = nullptr;
    void (*update)(PlayState&, double elapsed) = nullptr; // every frame
    void (*beatHit)(PlayState&) = nullptr;
};

const BuiltInStage* shownStage(); // null when that on show is none of these, or the player wants no scenery
