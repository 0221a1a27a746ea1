#pragma once

#include "flixel/addons/display/FlxBackdrop.h"
#include "flixel/text/FlxText.h"
#include "options/Option.h"
#include "screens/MusicBeatSubstate.h"
#include "widgets/AttachedText.h"
#include "widgets/CheckboxThingie.h"

namespace options {

// A page of rows that are changed in place. Subclasses set the title and add their rows in the constructor.
class BaseOptionsMenu : public MusicBeatSubstate {
  public:
    inline static double checkerX = 0, checkerY = 0; // where the hub lets the pattern go on

    Ref<Option> curOption;
    int curSelected = 0;
    Array<Ref<Option>> optionsArray;
    Ref<flixel::addons::display::FlxBackdrop> checker;
    Ref<GroupOf<Alphabet>> grpOptions;
    Ref<GroupOf<CheckboxThingie>> checkboxGroup; // these two have their row as ID
    Ref<GroupOf<AttachedText>> grpTexts;
    Ref<FlxSprite> descBox;
    Ref<flixel::text::FlxText> descText;
    String title = "Options", rpcTitle = "Options Menu";
    int nextAccept = 5; // frames until keys that change something count
    double holdTime = 0, holdValue = 0;

    Ref<Option> addOption(Ref<Option> option);
    void create() override;
    void update(double elapsed) override;
    void destroy() override;
    void changeSelection(int change = 0);
    void updateTextFrom(Ref<Option> option);
    void clearHold();
    void reloadCheckboxes();

  private:
    void addTexts();
    void addRow(int index);
    void fadeRows();
    void changeOption(double elapsed);
    void step();
    void repeat(double elapsed);
    void reset();
};

} // namespace options
