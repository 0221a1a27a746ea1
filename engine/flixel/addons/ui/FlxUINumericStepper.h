#pragma once

#include "flixel/addons/ui/FlxUIButton.h"
#include "flixel/addons/ui/FlxUIGroup.h"
#include "flixel/addons/ui/FlxUIInputText.h"

namespace flixel::addons::ui {

// A number between two bounds: typed, or changed step by step with two buttons or the keys Up and Down.
class FlxUINumericStepper : public FlxUIGroup {
  public:
    FlxUINumericStepper(double x = 0, double y = 0, double stepSize = 1, double defaultValue = 0,
                        double min = -999, double max = 999, int decimals = 0);

    static constexpr const char* CHANGE_EVENT = "change_numeric_stepper";
    double stepSize, min, max;
    int decimals;
    PROPERTY(double, value); // held within the bounds
    Array<> params = nullptr;
    Ref<FlxUIInputText> text_field;
    HIDDEN Function onChange; // onChange(value), by the player

    double get_value() const { return value_; }
    double set_value(double value);

    void update(double elapsed) override;
    void destroy() override;

  private:
    Ref<FlxUIButton> addButton(double x, flixel::ui::Sign sign, int direction);
    void change(double wanted); // by the player
    void takeTypedNumber();
    double value_ = 0;
    Ref<FlxUIButton> minus, plus;
    double heldFor = 0;
};

} // namespace flixel::addons::ui
