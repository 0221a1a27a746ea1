#pragma once

#include "flixel/text/FlxText.h"
#include "screens/MusicBeatState.h"
#include "widgets/Alphabet.h"
#include "widgets/AttachedSprite.h"

// Who made the mods and the game. A row is [name, icon, description, link, colour, folder of the mod]; one
// with a name alone is a heading.
class CreditsState : public MusicBeatState {
  public:
    int curSelected = -1;
    Ref<GroupOf<Alphabet>> grpOptions;
    Array<Ref<AttachedSprite>> iconArray;
    Array<Array<String>> creditsStuff;
    Ref<FlxSprite> bg;
    Ref<flixel::text::FlxText> descText;
    FlxColor intendedColor;
    Ref<FlxTween> colorTween;
    Ref<AttachedSprite> descBox;
    double offsetThing = -75; // where the description slides in from
    bool quitting = false;
    double holdTime = 0;
    Ref<FlxTween> moveTween;
    Array<String> modsAdded; // read, or not to be read

    void create() override;
    void update(double elapsed) override;
    void changeSelection(int change = 0);
    void pushModCreditsToList(String folder);
    Value getCurrentBGColor(); // null when the row has none that can be read
    bool unselectableCheck(int index);

  private:
    void findRows();
    void addRow(int index);
    void addDescription();
    void showDescription();
    void takeInput(double elapsed);
    void placeRows(double elapsed);
};
