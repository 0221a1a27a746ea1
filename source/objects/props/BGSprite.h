#pragma once

#include "prelude.h"

// A piece of scenery: a still picture, or a sheet whose first animation is danced on the beat.
class BGSprite : public FlxSprite {
  public:
    // With animation names, which are the beginnings of their frames' names, `image` is a sheet.
    BGSprite(String image, double x = 0, double y = 0, double scrollX = 1, double scrollY = 1,
             Array<String> animations = nullptr, bool loop = false);

    String idleAnim; // null without animations

    void dance(bool force = false);
};
