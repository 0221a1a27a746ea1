#pragma once

#include "flixel/util/IFlxDestroyable.h"

#include <vector>

namespace flixel::system::frontEnds {
class CameraFrontEnd;
}

namespace flixel {

class FlxCamera;

// What can be updated and drawn. Thousands of objects rest, or are nowhere near the screen: all that a frame
// has to ask of those lies in the first 64 bytes of an object, that is in one line of the processor's cache.
class FlxBasic : public util::IFlxDestroyable {
  protected:
    bool moves = false;       // has a velocity or an acceleration
    bool animates = false;    // has animations
    bool scrollsFully = true; // has the scroll factor (1, 1)

  public:
    int ID = -1;         // free for the game
    bool active = true;  // false: not updated
    bool visible = true; // false: not drawn
    bool alive = true;
    bool exists = true; // false: neither updated nor drawn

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

    // A camera that shows something in this frame.
    struct Showing {
        const Counted* object;
        FlxCamera* camera;
    };
    HIDDEN inline static std::vector<Showing> showing;

  protected:
    float reach = 0; // no pixel is further from the object's position; below 0: has to be measured again
    Array<Ref<FlxCamera>> cameras_ = nullptr;

    // Calls the action with each camera that this object is to be drawn on.
    template <class F> void forEachCamera(F action) const {
        Ref<ArrayBody> list = cameras_.isNull() ? inherited : cameras_.getBody();
        for (int i = 0; list && i < list.get()->size(); ++i)
            for (const Showing& entry : showing)
                if (list.get()->at(i).isObject() && list.get()->at(i).rawBody() == entry.object)
                    action(*entry.camera);
    }
    // While a group draws, its members inherit its list.
    struct DrawingOn {
        explicit DrawingOn(const Array<Ref<FlxCamera>>& cameras) : before(inherited), now(cameras) {
            if (!cameras.isNull()) inherited = cameras.getBody();
        }
        ~DrawingOn() { inherited = before; }
        ArrayBody* before;
        Array<Ref<FlxCamera>> now; // held for as long as members refer to it
    };

  private:
    friend class system::frontEnds::CameraFrontEnd;
    inline static ArrayBody* inherited = nullptr; // at first the default draw targets
};

} // namespace flixel
