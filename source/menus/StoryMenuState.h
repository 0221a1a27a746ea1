#pragma once

#include "flixel/text/FlxText.h"
#include "screens/MusicBeatState.h"
#include "settings/Progress.h"
#include "song/WeekData.h"
#include "widgets/AttachedText.h"
#include "widgets/MenuCharacter.h"
#include "widgets/MenuItem.h"
#include "widgets/Notice.h"

// Weeks of songs that are played in a row.
class StoryMenuState : public MusicBeatState {
  public:
    inline static Map<String, bool>& weekCompleted = Progress::weekCompleted;
    inline static String lastDifficultyName = "";
    inline static int curWeek = 0;

    Ref<flixel::text::FlxText> scoreText;
    int curDifficulty = 1;
    Ref<flixel::text::FlxText> txtWeekTitle;
    Ref<FlxSprite> bgSprite;
    Ref<flixel::text::FlxText> txtTracklist;
    Ref<GroupOf<MenuItem>> grpWeekText; // one title for each week
    Ref<GroupOf<MenuCharacter>> grpWeekCharacters;
    Ref<GroupOf<FlxSprite>> grpLocks; // each has the number of its week as ID
    Ref<FlxGroup> difficultySelectors;
    Ref<FlxSprite> sprDifficulty, leftArrow, rightArrow;
    Array<Ref<WeekData>> loadedWeeks; // those that show
    bool movedBack = false, selectedWeek = false;
    bool stopspamming = false; // the choice has been celebrated
    Ref<FlxTween> tweenDifficulty;
    int lerpScore = 0, intendedScore = 0; // shown, saved

    void create() override;
    void update(double elapsed) override;
    void closeSubState() override;

    bool weekIsLocked(const String& name);
    void changeWeek(int change = 0);
    void changeDifficulty(int change = 0);
    void updateText();
    void selectWeek();

  private:
    Ref<WeekData> week() const { return loadedWeeks[curWeek]; }
    void addWeeks();
    void addLock(const MenuItem& title, int index);
    void addDifficulty();
    void addBand();
    void addTexts();
    void showScore(double elapsed);
    void takeInput();
    void leave();
    void open(Ref<FlxSubState> sub);
    void showDifficulty(const String& name);
    void showTracks();
    void celebrate();
    void placeLocks();

    Ref<FlxGroup> titleNames; // of weeks without a picture
    Ref<AttachedText> difficultyName;
    Ref<Notice> notice;
};
