#pragma once

#include "Player.h"
#include "prelude.h"
#include "support/leftovers.h"
#include "support/statics.h"
#include "support/temporary_folder.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <optional>

// A running game in an empty folder without saves; with a blank screen unless the test opens another one.
class GameTest : public testing::Test {
  protected:
    GameTest();
    explicit GameTest(const std::function<void()>& open);
    ~GameTest() override;

    // A file below the game's folder; makes the folders on the way.
    static void write(const std::string& path, const std::string& text = "");
    static void show(const Ref<FlxState>& screen); // at once, without the fade
    void useAssets(); // the game's own pictures and songs; without them every part has to do
    static void press(const char* key, bool down = true); // in the next frame
    static void frame();
    static bool isHeard(const char* sound); // one that was played once

    static platform::HeadlessHost& host() { return Player::host(); }
    static inline std::string log; // since the test began
    std::optional<Statics> statics{std::in_place};
    std::optional<Player> player;
    const std::filesystem::path startFolder = std::filesystem::current_path();

  private:
    TemporaryFolder folder;
};
