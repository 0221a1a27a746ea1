#pragma once

#include "flixel/util/IFlxDestroyable.h"

namespace flixel {

class FlxCamera;

// What can be updated and drawn.
class FlxBasic : public util::IFlxDestroyable {
  public:
    int ID = -1;          // free for the game
    bool active = true;   // false: not updated
    bool visible = true;  // false: not drawn
    bool alive = true;
    bool exists = true;   // false: neither updated nor drawn

    virtual void update(double elapsed) {}
    virtual void draw() {}
    virtual void kill() { alive = exists = false; }
    virtual void revive() { alive = exists = true; }
    void destroy() override;

    // The cameras it is drawn on. Null: those of the nearest enclosing group that has a list, else every
    // default draw target.
    PROPERTY(Array<Ref<FlxCamera>>, cameras);
    PROPERTY(Ref<FlxCamera>, camera); // the first of the list; writing makes a list of one
    Array<Ref<FlxCamera>> get_cameras() const { return cameras_; }
    virtual Array<Ref<FlxCamera>> set_cameras(Array<Ref<FlxCamera>> value) { return cameras_ = value; }
    Ref<FlxCamera> get_camera() const;
    Ref<FlxCamera> set_camera(Ref<FlxCamera> value);

    virtual String toString() const;

  protected:
    // The list to draw on now. Groups narrow what their members inherit while they draw (DrawingOn).
    const Array<Ref<FlxCamera>>& drawnOn() const;
    struct DrawingOn {
        explicit DrawingOn(const Array<Ref<FlxCamera>>& cameras);
        ~DrawingOn();
        Array<Ref<FlxCamera>> before;
    };

    Array<Ref<FlxCamera>> cameras_ = nullptr;
};

} // namespace flixel
