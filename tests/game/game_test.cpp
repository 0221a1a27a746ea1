/*
 * Sets up a game for one test and takes it down again, and offers the steps tests share: writing
 * files, changing screens, pressing keys, running frames. Folder, assets and log come before the
 * player, so that the game opens inside them.
 */
#include "game/game_test.h"

#include "flixel/addons/transition/FlxTransitionableState.h"
#include "openfl/media/Sound.h"
#include "platform/keys.h"
#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "support/test_game.h"

#include <fstream>

namespace fs = std::filesystem;

GameTest::GameTest() : GameTest([] { openBlankGame(1280, 720); }) { frame(); }

GameTest::GameTest(const std::function<void()>& open) {
    folder.enter();
    fs::create_directory("assets");
    log.clear();
    platform::setLogListener([](std::string_view line) { log.append(line).append("\n"); });
    player.emplace(open);
}

GameTest::~GameTest() {
    // Player and statics are ended here rather than with the other members, because settings and
    // saves are cleared only after the game is gone.
    player.reset();
    statics.reset();
    PlayerSettings::reset(); // which is never null for others
    for (const fs::directory_entry& slots : fs::directory_iterator(host().saveFolder()))
        fs::remove_all(slots);
    platform::setLogListener(nullptr);
}

void GameTest::write(const std::string& path, const std::string& text) {
    // A bare file name has an empty parent path; made absolute, its parent is the current folder.
    fs::create_directories(fs::absolute(path).parent_path());
    std::ofstream(path, std::ios::binary) << text;
}

void GameTest::show(const Ref<FlxState>& screen) {
    flixel::addons::transition::FlxTransitionableState::skipNextTransOut = true;
    FlxG::switchState(screen);
    frame();
}

void GameTest::useAssets() {
    // The constructor made an empty folder of this name, which would be in the link's way.
    fs::remove_all("assets");
    fs::create_directory_symlink(startFolder / "assets", "assets");
}

void GameTest::press(const char* key, bool down) {
    using platform::EventKind;
    host().inject(0, {.kind = down ? EventKind::keyDown : EventKind::keyUp, .code = platform::keyCode(key)});
}

void GameTest::frame() { lime::app::Application::current->frame(); }

bool GameTest::isHeard(const char* sound) {
    // Compared by the sound itself, since a playing sound is matched through its buffer and not by
    // name.
    const Ref<openfl::media::Sound> wanted = Paths::sound(sound);
    for (const Ref<FlxSound>& heard : FlxG::sound->list->all())
        if (heard && heard->playing && heard->volume > 0 && heard->buffer == wanted) return true;
    return false;
}
