#pragma once

#include "flixel/text/FlxText.h"
#include "flixel/ui/Widget.h"

namespace flixel::ui {

// A button with a text: 80 × 20, and sharp at every size that setGraphicSize() gives it. `color` tints it. A
// picture of its own may have a frame for each status.
class FlxButton : public Widget {
  public:
    FlxButton(double x = 0, double y = 0, String label = "", Function onClick = nullptr);

    static constexpr int NORMAL = 0, HIGHLIGHT = 1, PRESSED = 2;
    int status = NORMAL;
    Ref<text::FlxText> label;
    Array<Ref<math::FlxPoint>> labelOffsets; // from the top left corner, for each status
    Function onClick;                        // a press that began here is released here
    HIDDEN Sign sign = Sign::None;           // instead of a text

    void update(double elapsed) override;
    void updateHitbox() override; // centres the label from top to bottom too
    void draw() override;
    void destroy() override;
    HIDDEN void pointerUp(bool isOver) override;

  protected:
    void drawOn(FlxCamera& camera) override;
    virtual void click() { onClick(); }
    virtual Part face() const;

  private:
    void showStatus();
};

} // namespace flixel::ui
