#pragma once

#include "flixel/addons/ui/FlxUI.h"
#include "flixel/addons/ui/FlxUICheckBox.h"
#include "flixel/addons/ui/FlxUINumericStepper.h"
#include "flixel/addons/ui/FlxUITabMenu.h"
#include "widgets/FlxUIDropDownMenuCustom.h"

namespace editors {

// A panel with a tab for each of its pages. It keeps its place when the camera moves.
Ref<flixel::addons::ui::FlxUITabMenu> makePanel(std::initializer_list<const char*> tabs, double x, double y,
                                                int width, int height);

// Puts other texts into a list. What is chosen now gets a row if it has none.
void fillList(FlxUIDropDownMenuCustom& list, Array<String> texts, const String& chosen);

// A page under construction: each call puts one widget on it, at pixels from its top left corner, and says what
// it does when the player uses it. What code sets calls nothing.
class PanelPage {
  public:
    using FlxButton = flixel::ui::FlxButton;
    using FlxText = flixel::text::FlxText;
    using FlxUICheckBox = flixel::addons::ui::FlxUICheckBox;
    using FlxUIInputText = flixel::addons::ui::FlxUIInputText;
    using FlxUINumericStepper = flixel::addons::ui::FlxUINumericStepper;

    PanelPage(Ref<flixel::addons::ui::FlxUITabMenu> panel, const char* name);
    ~PanelPage(); // now the panel has it

    Ref<FlxText> text(double x, double y, const String& text);
    Ref<FlxButton> button(double x, double y, const char* label, Function onClick);
    Ref<FlxButton> redButton(double x, double y, const char* label,
                             Function onClick); // it destroys something
    Ref<FlxUICheckBox> checkBox(double x, double y, const char* label, bool checked,
                                Function onClick = nullptr,
                                int labelWidth = 100); // onClick(checked)
    Ref<FlxUIInputText> field(double x, double y, int width, const String& text,
                              Function onChange = nullptr); // onChange(text)

    struct Range {
        double step, min, max;
        int decimals = 0;
    };
    Ref<FlxUINumericStepper> stepper(double x, double y, Range range, double value,
                                     Function onChange = nullptr); // onChange(value)
    // choose(text). It opens above everything else on the page.
    Ref<FlxUIDropDownMenuCustom> list(double x, double y, Array<String> texts, const String& chosen,
                                      Function choose);

    template <class T> Ref<T> add(const Ref<T>& widget) { return page->add(widget); }

  private:
    Ref<flixel::addons::ui::FlxUITabMenu> panel;
    Ref<flixel::addons::ui::FlxUI> page;
};

} // namespace editors
