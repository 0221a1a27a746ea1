/*
 * Keeps the table of awards and the ways to earn one and look it up. The tag in the third column
 * ties things together: it is the key in achievementsMap and what getAchievementIndex() searches
 * for, while titles and descriptions are just for display.
 */
#include "shell/Achievements.h"

#include "settings/Paths.h"

// Changing a tag cuts it off from awards already earned under the old one; texts can change
// freely.
Array<Array<>> Achievements::achievementsStuff = {
    {"Freaky on a Mirdal Tavis", "Play on a Mirdal... Tavis.", "mirdal_tavis_play", true},
    {"She Calls Me Daddy Too", "Beat Week 1 on Hard with no Misses.", "week1_nomiss", false},
    {"No More Tricks", "Beat Week 2 on Hard with no Misses.", "week2_nomiss", false},
    {"Call Me The Hitman", "Beat Week 3 on Hard with no Misses.", "week3_nomiss", false},
    {"Lady Killer", "Beat Week 4 on Hard with no Misses.", "week4_nomiss", false},
    {"Missless Christmas", "Beat Week 5 on Hard with no Misses.", "week5_nomiss", false},
    {"Highscore!!", "Beat Week 6 on Hard with no Misses.", "week6_nomiss", false},
    {"God Effing Damn It!", "Beat Week 7 on Hard with no Misses.", "week7_nomiss", false},
    {"What a Tembra' Disaster!", "Complete a Song with a rating lower than 20%.", "ur_bad", false},
    {"Perfectionist", "Complete a Song with a rating of 100%.", "ur_good", false},
    {"Roadkill Enthusiast", "Watch the Henchmen die over 100 times.", "roadkill_enthusiast", false},
    {"Oversinging Much...?", "Hold down a note for 10 seconds.", "oversinging", false},
    {"Hyperactive", "Finish a Song without going Idle.", "hype", false},
    {"Just the Two of Us", "Finish a Song pressing only two keys.", "two_keys", false},
    {"Toaster Gamer", "Have you tried to run the game on a toaster?", "toastie", false},
    {"Debugger", "Beat the \"Test\" Stage from the Chart Editor.", "debugger", true},
};

// The name isn't checked against the table, and a repeated call plays the sound again. Nothing is
// written to disk here; the constructor of AchievementObject does that.
void Achievements::unlockAchievement(const String& name) {
    achievementsMap.set(name, true);
    FlxG::sound->play(Paths::sound("confirmMenu"), 0.7);
}

bool Achievements::isAchievementUnlocked(const String& name) { return achievementsMap[name]; }

// Compares tags, not titles: "ur_bad" gives 8, counted from 0.
int Achievements::getAchievementIndex(const String& name) {
    for (int i = 0; i < achievementsStuff.length; ++i)
        if (achievementsStuff[i][2] == Value(name)) return i;
    // Check for this before using the result as an index.
    return -1;
}
