#pragma once

#include "ApplicationMain.h"
#include "Player.h"
#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "openfl/Lib.h"
#include "platform/log.h"

#include <filesystem>

// The real game with an empty save folder, as what a bench before it has saved would change what is measured.
struct RealGame : Player {
    RealGame() : Player(openWithoutSaves) { frame(); }

  private:
    static void openWithoutSaves() {
        for (const auto& slots : std::filesystem::directory_iterator(host().saveFolder()))
            std::filesystem::remove_all(slots);
        platform::setLogListener([](std::string_view) {}); // figures are easier to find then
        ApplicationMain::open();
    }
};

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
