#pragma once

#include "flixel/text/FlxText.h"
#include "screens/MusicBeatState.h"
#include "widgets/Alphabet.h"

// The picture of an achievement, left of its row; a lock until it is earned.
class AttachedAchievement : public FlxSprite {
  public:
    AttachedAchievement(double x = 0, double y = 0, String name = "");

    Ref<FlxSprite> sprTracker;
    String tag;
    void changeAchievement(String tag);
    void reloadAchievementImage();
    void update(double elapsed) override;
    void destroy() override;
};

// What there is to earn, and what the player has.
class AchievementsMenuState : public MusicBeatState {
  public:
    inline static int curSelected = 0;

    Array<String> options; // one for each row
    Ref<GroupOf<Alphabet>> grpOptions;
    Array<Ref<AttachedAchievement>> achievementArray;
    Array<int> achievementIndex; // of each row's achievement
    Ref<flixel::text::FlxText> descText;

    void create() override;
    void update(double elapsed) override;
    void changeSelection(int change = 0);

  private:
    void addRow(int index);
    void fadeRows();
    Ref<FlxSprite> strip; // behind the description
    bool isLeaving = false;
};
