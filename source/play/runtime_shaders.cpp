#include "play/PlayState.h"

using flixel::addons::display::FlxRuntimeShader;

Ref<FlxRuntimeShader> PlayState::createRuntimeShader(String name) { return make<FlxRuntimeShader>(); }

bool PlayState::initLuaShader(String name, int glslVersion) { return false; }
