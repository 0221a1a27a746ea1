#pragma once

#include "flixel/addons/display/FlxBackdrop.h"
#include "flixel/text/FlxText.h"
#include "options/OptionList.h"

namespace options {

// A page of the options. Subclasses set the title and add their rows in the constructor.
class BaseOptionsMenu : public OptionList {
  public:
    inline static double checkerX = 0, checkerY = 0; // where the hub lets the pattern go on

    Ref<flixel::addons::display::FlxBackdrop> checker;
    Ref<FlxSprite> descBox;
    Ref<flixel::text::FlxText> descText;
    String title = "Options", rpcTitle = "Options Menu";

    Ref<Option> addOption(Ref<Option> option);
    void create() override;
    void update(double elapsed) override;
    void changeSelection(int change = 0) override;

  protected:
    void reset() override;

  private:
    void addTexts();
    void addRow(int index);
    void fadeRows();
};

} // namespace options
