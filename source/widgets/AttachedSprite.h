#pragma once

#include "prelude.h"

// A picture beside another sprite.
class AttachedSprite : public FlxSprite {
  public:
    // With `anim`, the beginning of its frames' names, `file` is a sheet.
    AttachedSprite(String file = nullptr, String anim = nullptr, String library = nullptr, bool loop = false);

    Ref<FlxSprite> sprTracker;
    double xAdd = 0, yAdd = 0, angleAdd = 0, alphaMult = 1;
    bool copyAngle = true, copyAlpha = true, copyVisible = false;

    void update(double elapsed) override;
    void destroy() override;
};
