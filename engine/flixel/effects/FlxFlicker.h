#pragma once

#include "flixel/FlxBasic.h"
#include "flixel/util/FlxTimer.h"

namespace flixel::effects {

// Shows and hides an object in turn.
class FlxFlicker : public util::IFlxDestroyable {
  public:
    // Without `forceRestart` an object that flickers already goes on as it was.
    static Ref<FlxFlicker> flicker(Ref<FlxBasic> object, double duration = 1, double interval = 0.04,
                                   bool endVisible = true, bool forceRestart = true,
                                   Function onComplete = nullptr);
    static bool isFlickering(Ref<FlxBasic> object);
    static void stopFlickering(Ref<FlxBasic> object);

    Ref<FlxBasic> object;
    bool endVisibility = true;
    Function completionCallback;
    Ref<util::FlxTimer> timer;
    void stop(); // without a callback
    void destroy() override { stop(); }
};

} // namespace flixel::effects
