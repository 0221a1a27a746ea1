#pragma once

#include "prelude.h"

// What players can earn, and what this one has.
class Achievements {
  public:
    static Array<Array<>>
        achievementsStuff; // in the order of the menu: [name, description, tag, hidden until earned]
    inline static Map<String, bool> achievementsMap; // by tag
    inline static int henchmenDeath = 0;             // how many the player has watched

    static void loadAchievements(); // adds what is saved; nothing that was earned is ever lost
    static void unlockAchievement(const String& name); // with its sound; whoever shows it saves it
    static bool isAchievementUnlocked(const String& name);
    static int getAchievementIndex(const String& name); // -1 for a tag that nobody knows
};
