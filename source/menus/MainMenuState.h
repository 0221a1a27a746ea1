#pragma once

#include "flixel/addons/display/FlxBackdrop.h"
#include "scripting/ScriptableState.h"
#include "settings/versions.h"
#include "widgets/Notice.h"

// The hub: a column of entries, each of which leads to a screen.
class MainMenuState : public kavo::ScriptableState {
  public:
    MainMenuState();

    inline static String &kavoEngineVersion = Versions::kavoEngineVersion,
                         &versionSuffix = Versions::versionSuffix;
    inline static bool& isNotFinal = Versions::isNotFinal;
    inline static String &commitHash = Versions::commitHash,
                         &vexilEngineVersion = Versions::vexilEngineVersion;
    inline static int curSelected = 0;

    Record menuJson; // colours and places
    Ref<flixel::addons::display::FlxBackdrop> checker;
    Ref<GroupOf<FlxSprite>> menuItems;
    Ref<FlxCamera> camGame, camAchievement;
    Array<String> optionShit{"story_mode", "freeplay", "mods", "awards", "credits", "donate", "options"};
    Ref<FlxSprite> magenta; // flashes behind the chosen entry
    Ref<FlxObject> camFollow, camFollowPos;
    Array<int> debugKeys;
    bool selectedSomethin = false; // on the way to another screen

    void create() override;
    void update(double elapsed) override;
    void addOption(String name); // counts until create() has made the entries
    void changeItem(int change = 0);
    void giveAchievement();

  private:
    void addCameras();
    void addBackdrop();
    void addEntries();
    void addVersion();
    void rewardFridays();
    void takeInput();
    void openProjectPage();
    void fadeBehindStrip();
    void confirm();
    void open(const String& entry);

    Ref<Notice> notice;
    Array<Ref<FlxSprite>> fading; // the entries that reach the strip
};
