#pragma once

#include "flixel/text/FlxText.h"
#include "flixel/ui/Widget.h"

namespace flixel::addons::ui {

// A box that is ticked or not, with a text beside it that can be clicked as well.
class FlxUICheckBox : public flixel::ui::Widget {
  public:
    // Null pictures: the kit's own. `labelWidth`: longer texts wrap.
    FlxUICheckBox(double x = 0, double y = 0, Value box = nullptr, Value mark = nullptr, String label = "",
                  int labelWidth = 100, Array<> params = nullptr, Function callback = nullptr);
    HIDDEN FlxUICheckBox(double x, double y, String label, int labelWidth, Function callback = nullptr);

    static constexpr const char* CLICK_EVENT = "click_check_box";
    bool checked = false;
    Function callback; // after a click, when `checked` is new

    Ref<flixel::text::FlxText> getLabel() const { return label; }

    void draw() override;
    void destroy() override;
    HIDDEN void pointerUp(bool isOver) override;

  protected:
    void drawOn(FlxCamera& camera) override;

  private:
    Ref<flixel::text::FlxText> label;
};

} // namespace flixel::addons::ui
