#pragma once

#include "objects/props/BGSprite.h"

constexpr bool DETAIL = true; // left out at low quality

// A piece of a stage and where it stands.
struct HIDDEN Prop {
    const char* image;
    double x, y;
    double scrollX = 1, scrollY = 1;
    double scale = 1;
    bool isDetail = false;
    bool flipX = false;
};
// With the name of an animation the image is a sheet. Null when the prop is left out.
Ref<BGSprite> addProp(FlxState& screen, const Prop& prop, const char* animation = nullptr,
                      bool loops = false);

void addDefaultStage(FlxState& screen); // that of songs which name none
