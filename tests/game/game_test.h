#pragma once

#include "lime/app/Application.h"
#include "platform/headless_host.h"
#include "prelude.h"

#include <gtest/gtest.h>

#include <filesystem>

// A running game without a display, with a blank screen, an empty folder and no saves. All tests share the
// window, which takes longest to make.
class GameTest : public testing::Test {
  protected:
    GameTest();
    ~GameTest() override;

    // A file below the game's folder; makes the folders on the way.
    static void write(const std::string& path, const std::string& text = "");
    static void press(const char* key, bool down = true); // in the next frame
    static void frame();

    static platform::HeadlessHost& host();
    static inline std::string log; // since the test began

  private:
    std::filesystem::path startFolder = std::filesystem::current_path(), folder;
};
