#pragma once

#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "lime/app/Application.h"
#include "openfl/Lib.h"
#include "platform/headless_host.h"

// One window for all: a game with an empty screen.
inline void openGame() {
    static platform::HeadlessHost host;
    platform::setHost(&host);
    if (lime::app::Application::current) return flixel::FlxG::state->clear();
    make<lime::app::Application>()->open({});
    openfl::Lib::current->addChild(make<flixel::FlxGame>(1280, 720, classFor<flixel::FlxState>()));
    lime::app::Application::current->frame();
}
