#pragma once

#include "prelude.h"

// Tells for three seconds, at the top left, what the player has earned, and saves it.
class AchievementObject : public FlxSpriteGroup {
  public:
    AchievementObject(String name, Ref<FlxCamera> camera = nullptr);

    Function onFinish; // once it has faded away
    Ref<FlxTween> alphaTween;
    void destroy() override;

  private:
    void fade(double to, double delay, Function onComplete);
};
