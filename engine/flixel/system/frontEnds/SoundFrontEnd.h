#pragma once

#include "flixel/group/FlxTypedGroup.h"
#include "flixel/sound/FlxSound.h"

namespace flixel::system::frontEnds {

// What the frame loop asks of the sound. The game writes its own front end, with volume keys and feedback, on it.
class SoundFrontEnd : public Object {
  public:
    Ref<sound::FlxSound> music; // null before the first music of a run
    Ref<group::GroupOf<sound::FlxSound>> list = make<group::GroupOf<sound::FlxSound>>();
    PROPERTY(double, volume);
    PROPERTY(bool, muted);
    virtual double get_volume() const { return 1; }
    virtual double set_volume(double value) { return value; }
    virtual bool get_muted() const { return false; }
    virtual bool set_muted(bool value) { return value; }

    virtual void update(double elapsed);
    virtual void destroy(bool force = false);
    virtual void onFocusLost();
    virtual void onFocus();

  protected:
    // Calls reachedEnd() of every sound whose end was heard, listed or not.
    void reportEnds();
};

} // namespace flixel::system::frontEnds
