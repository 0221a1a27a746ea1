#pragma once

#include "prelude.h"
#include "runtime/fields.h"

struct HIDDEN WeekSong : Array<> {
    ITEM(0, String, name);
    ITEM(1, String, icon);          // the character's
    ITEM(2, Array<double>, colour); // red, green, blue
    ITEM(3, bool, hasVictory);      // the icon can win

    static WeekSong named(const String& name); // as a new one begins
    bool hasColour() const { return !colour.isNull() && colour.length > 2; }
    Array<double> shownColour() const;
};

// The file of a week; what a file may leave out is as the game takes it then.
struct HIDDEN WeekDefinition : Record {
    FIELD(Array<WeekSong>, songs);
    FIELD(Array<String>, weekCharacters);
    FIELD(String, weekBackground, "");
    FIELD(String, weekBefore, "");
    FIELD(String, storyName, "");
    FIELD(String, weekName, "");
    FIELD(String, difficulties, "");
    FIELD(bool, startUnlocked);
    FIELD(bool, hiddenUntilUnlocked);
    FIELD(bool, hideStoryMode);
    FIELD(bool, hideFreeplay);
};

// A group of songs, from a file like "weeks/week1.json", and the list of all weeks.
class WeekData : public Object {
  public:
    WeekData(Record weekFile, String fileName);

    String folder = ""; // of the mod that it came from
    Array<WeekSong> songs;
    Array<String> weekCharacters; // in the story menu: opponent, player, girlfriend
    String weekBackground;
    String weekBefore; // must be completed first, unless startUnlocked
    String storyName, weekName;
    Array<int> freeplayColor;
    bool startUnlocked, hiddenUntilUnlocked;
    bool hideStoryMode, hideFreeplay;
    String difficulties; // "Easy, Hard"; empty for the usual ones
    String fileName;     // without ".json"; its key everywhere
    HIDDEN String path;  // of the file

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
