#pragma once

#include "prelude.h"

// A scene with an interface over it, and a third camera over both, on which fades are drawn.
struct HIDDEN SceneCameras {
    Ref<FlxCamera>&game, &hud, &other; // of the screen, where scripts find them
    void open() const;
};
