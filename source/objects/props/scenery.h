#pragma once

#include "objects/props/BGSprite.h"

// A still picture of a stage.
struct HIDDEN Prop {
    const char* image;
    double x, y;
    double scrollX = 1, scrollY = 1;
    double scale = 1;
    bool isDetail = false; // left out at low quality
    bool flipX = false;
};
Ref<BGSprite> addProp(FlxState& screen, const Prop& prop); // null when it is left out

void addDefaultStage(FlxState& screen); // that of songs which name none
