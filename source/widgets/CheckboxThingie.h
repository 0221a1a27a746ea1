#pragma once

#include "prelude.h"

// A box that is ticked and unticked, left of its row's text.
class CheckboxThingie : public FlxSprite {
  public:
    CheckboxThingie(double x = 0, double y = 0, bool checked = false);

    PROPERTY(bool, daValue); // ticked
    bool get_daValue() const { return daValue_; }
    bool set_daValue(bool value);

    Ref<FlxSprite> sprTracker;
    bool copyAlpha = true;
    double offsetX = 0, offsetY = 0;

    void animationFinished(String name);
    void update(double elapsed) override;
    void destroy() override;

  private:
    void pose(const String& name);
    bool daValue_ = false;
};
