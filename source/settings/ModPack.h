#pragma once

#include "prelude.h"

// What a mod says about itself in its "pack.json". Missing and broken files leave the defaults.
class ModPack : public Object {
  public:
    explicit ModPack(const String& folder);
    static constexpr unsigned DEFAULT_COLOR = 0xFF665AFF;

    String folder;
    String name;
    String description = "No description provided.";
    FlxColor color = DEFAULT_COLOR;
    bool restart = false;             // the game must start anew after a change to this mod
    HIDDEN bool runsGlobally = false; // its files count whatever the current mod is
};
