#pragma once

#include "prelude.h"

// A group of songs, from a file like "weeks/week1.json", and the list of all weeks.
class WeekData : public Object {
  public:
    WeekData(Record weekFile, String fileName);

    String folder = "";           // of the mod that it came from
    Array<Array<>> songs;         // [name, character of the icon, [red, green, blue], victory icon]
    Array<String> weekCharacters; // in the story menu: opponent, player, girlfriend
    String weekBackground;
    String weekBefore; // must be completed first, unless startUnlocked
    String storyName, weekName;
    Array<int> freeplayColor;
    bool startUnlocked, hiddenUntilUnlocked;
    bool hideStoryMode, hideFreeplay;
    String difficulties; // "Easy, Hard"; empty for the usual ones
    String fileName;     // without ".json"; its key everywhere

    HIDDEN Array<String> difficultyList() const; // a list of its own, never empty

    inline static Map<String, Ref<WeekData>> weeksLoaded;
    inline static Array<String> weeksList;               // in the order of the menus
    static void reloadWeekFiles(bool storyMode = false); // without the weeks that are hidden in this mode
    static Ref<WeekData> getCurrentWeek();               // null when there is none
    static String getWeekFileName();

    // The mod whose files count first.
    static void setDirectoryFromWeek(Ref<WeekData> week = nullptr);
    static void loadTheFirstEnabledMod();

    static Record createWeekFile(); // a new week, for the editor
    static Record getWeekFile(const String& path);
    static void addWeek(const String& name, const String& path, const String& root, int rootIndex,
                        int builtInRootCount);
};
