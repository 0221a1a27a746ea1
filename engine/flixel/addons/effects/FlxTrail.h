#pragma once

#include "flixel/group/FlxTypedSpriteGroup.h"

namespace flixel::addons::effects {

// Fading copies of a sprite where it was a moment ago.
class FlxTrail : public group::FlxSpriteGroup {
  public:
    // Every `delay` frames the target is recorded. The newest record shows with `alpha`, each older one with
    // `diff` less. Null graphic: the target's own picture.
    explicit FlxTrail(Ref<FlxSprite> target, Value graphic = nullptr, int length = 10, int delay = 3,
                      double alpha = 0.4, double diff = 0.05);

    Ref<FlxSprite> target;
    int delay;
    void resetTrail(); // forgets all records
    void update(double elapsed) override;
    void destroy() override;

  private:
    void record(FlxSprite& copy) const;
    bool hasOwnPicture;
    int framesLeft;
    double newestAlpha, step;
};

} // namespace flixel::addons::effects
