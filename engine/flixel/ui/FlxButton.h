#pragma once

#include "flixel/text/FlxText.h"

namespace flixel::ui {

// A button for the mouse, fixed on the screen, with a text of its own. It may be resized.
class FlxButton : public FlxSprite {
  public:
    FlxButton(double x = 0, double y = 0, String label = "", Function onClick = nullptr);

    static constexpr int NORMAL = 0, HIGHLIGHT = 1, PRESSED = 2;
    int status = NORMAL;
    Ref<text::FlxText> label;
    Array<Ref<math::FlxPoint>> labelOffsets; // from the top left corner, for each status
    Function onClick;                        // a press that began here is released here

    void update(double elapsed) override;
    void draw() override;
    void destroy() override;

  private:
    void show(int newStatus);
    bool holdsPress = false;
};

} // namespace flixel::ui
