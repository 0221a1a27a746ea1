#pragma once

#include "flixel/ui/FlxButton.h"

namespace flixel::addons::ui {

class FlxButtonEvent : public Object {
  public:
    Function callback;
};

// A button of any size whose text may change colour with its status: an entry of a list, for example.
class FlxUIButton : public flixel::ui::FlxButton {
  public:
    FlxUIButton(double x = 0, double y = 0, String label = "", Function onClick = nullptr);

    Ref<FlxButtonEvent> onDown = make<FlxButtonEvent>(); // the mouse goes down on it
    Ref<FlxButtonEvent> onUp = make<FlxButtonEvent>();   // a press that began here is released here
    util::FlxColor up_color = flixel::ui::INK, over_color = flixel::ui::INK,
                   down_color = flixel::ui::INK; // of the text
    bool skipButtonUpdate = false;               // the mouse doesn't reach it
    // What it shows for each status.
    HIDDEN flixel::ui::Part faces[3] = {flixel::ui::Part::Button, flixel::ui::Part::ButtonOver,
                                        flixel::ui::Part::ButtonPressed};

    void resize(double width, double height);
    void autoCenterLabel(); // from top to bottom

    void draw() override;
    void destroy() override;
    HIDDEN bool isAt(double x, double y) const override;
    HIDDEN void pointerDown(double x, double y) override { onDown->callback(); }

  protected:
    flixel::ui::Part face() const override { return faces[status]; }
    void click() override {
        onUp->callback();
        FlxButton::click();
    }
};

} // namespace flixel::addons::ui
