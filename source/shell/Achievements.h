#pragma once

#include "settings/Progress.h"

// What players can earn, and what this one has.
class Achievements {
  public:
    static Array<Array<>>
        achievementsStuff; // in the order of the menu: [name, description, tag, hidden until earned]
    inline static Map<String, bool>& achievementsMap = Progress::achievementsMap;
    inline static int& henchmenDeath = Progress::henchmenDeath;

    static void loadAchievements() { Progress::loadAwards(); }
    static void unlockAchievement(const String& name); // with its sound; whoever shows it saves it
    static bool isAchievementUnlocked(const String& name);
    static int getAchievementIndex(const String& name); // -1 for a tag that nobody knows
};
