#pragma once

#include "play/PlayState.h"

// A plain screen in front of the stage, whatever the zoom.
Ref<FlxSprite> coverView(PlayState& play, FlxColor colour);
