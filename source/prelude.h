#pragma once

// What every file of the game builds on, under short names.

#include "flixel/FlxCamera.h"
#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "flixel/FlxSprite.h"
#include "flixel/FlxState.h"
#include "flixel/effects/FlxFlicker.h"
#include "flixel/group/FlxTypedSpriteGroup.h"
#include "flixel/input/FlxAction.h"
#include "flixel/input/FlxGamepad.h"
#include "flixel/input/FlxKeyboard.h"
#include "flixel/input/FlxMouse.h"
#include "flixel/math/FlxMath.h"
#include "flixel/math/FlxRandom.h"
#include "flixel/sound/FlxSound.h"
#include "flixel/system/frontEnds/FrontEnds.h"
#include "flixel/system/frontEnds/SoundFrontEnd.h"
#include "flixel/tweens/FlxEase.h"
#include "flixel/tweens/FlxTween.h"
#include "flixel/util/FlxColor.h"
#include "flixel/util/FlxSave.h"
#include "flixel/util/FlxSort.h"
#include "flixel/util/FlxStringUtil.h"
#include "flixel/util/FlxTimer.h"
#include "openfl/Lib.h"
#include "runtime/trace.h"

using namespace flixel;
using namespace flixel::animation;
using namespace flixel::effects;
using namespace flixel::graphics;
using namespace flixel::graphics::frames;
using namespace flixel::group;
using namespace flixel::math;
using namespace flixel::sound;
using namespace flixel::tweens;
using namespace flixel::util;
