#pragma once

#include "Player.h"
#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "openfl/Lib.h"

// One window for all, also for those that play the real game: a game with an empty screen.
inline void openGame() {
    using lime::app::Application;
    platform::setHost(&Player::host());
    if (flixel::FlxG::state) return flixel::FlxG::state->clear();
    if (!Application::current) make<Application>();
    Application::current->open({});
    openfl::Lib::current->addChild(make<flixel::FlxGame>(1280, 720, classFor<flixel::FlxState>()));
    Application::current->frame();
}
