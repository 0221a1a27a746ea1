#pragma once

#include "prelude.h"

// What the player has reached. Scripts know it as members of Achievements and StoryMenuState.
struct HIDDEN Progress {
    inline static Map<String, bool> achievementsMap; // awards by their tags
    inline static int henchmenDeath = 0;             // how many the player has watched
    inline static Map<String, bool> weekCompleted;   // by the names of the week files

    static void saveAwards();
    static void loadAwards(); // adds what is saved: nothing that was earned is ever lost
};
