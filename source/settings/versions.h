#pragma once

#include "prelude.h"

// Of the engine. Scripts know them as members of MainMenuState.
struct HIDDEN Versions {
    inline static String kavoEngineVersion = "0.7.0", versionSuffix = "";
    inline static String vexilEngineVersion = "0.6.3"; // whose mods it plays
    inline static bool isNotFinal = false;             // shows the commit too
    static String commitHash;                          // of the build
};
