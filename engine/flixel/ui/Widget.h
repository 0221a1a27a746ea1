#pragma once

#include "flixel/FlxSprite.h"
#include "flixel/ui/look.h"

namespace flixel::ui {

// Something on the screen that can be clicked, see flixel/input/InputFocus.h. Places are pixels from its top
// left corner. Scroll factor 0: widgets stay where they are when the camera moves.
class Widget : public FlxSprite {
  public:
    Widget(double x, double y, double width, double height);

    String name; // free for its owner
    // Of its changes, to the screen's getEvent().
    bool broadcastToFlxUI = true;
    Array<> params = nullptr; // handed on with them

    HIDDEN virtual bool isAt(double x, double y) const { return x >= 0 && y >= 0 && x < width && y < height; }
    // The left button goes down on it, moves while it is held, goes up.
    HIDDEN virtual void pointerDown(double x, double y) {}
    HIDDEN virtual void pointerMoved(double x, double y) {}
    HIDDEN virtual void pointerUp(bool isOver) {}

    HIDDEN bool isUpdated() const; // in this frame: what rests below a question can't react

    void update(double elapsed) override;
    void draw() override;

  protected:
    void resizeBox(double width, double height);
    bool isUnderPointer() const;
    bool isHeld() const; // the press that began on it isn't over

    void paint(FlxCamera& camera, Part part, double x, double y, double width, double height,
               util::FlxColor tint = util::FlxColor::WHITE);
    void paint(FlxCamera& camera, Sign sign, double x, double y, double size, util::FlxColor colour);
    // A text or picture that belongs to it.
    void drawInside(FlxSprite& inner, double x, double y);

  private:
    void paint(FlxCamera& camera, const platform::TextureRef& picture, double x, double y, double width,
               double height, util::FlxColor tint);
    int updatedIn = -1; // frame number
};

} // namespace flixel::ui
