#pragma once

#include <gtest/gtest.h>

// What a mod from a stranger may try. Each attack runs in a game of its own, with bounds on time and memory.
// Whatever it does, the game lives on and the player gets back to the menus.
struct Attack {
    const char* name;
    const char* file; // of the mod, which runs in the song: "scripts/it.lua"
    const char* code;
    const char* steps = "wait 1"; // what the player does then, see ./drive --help
    const char* wayBack = "press ENTER\nwait 0.5\npress UP\npress ENTER\nuntil FreeplayState 5";
};

// Scripts have a function steal(value), which tells that they got hold of something: anything but null is a
// failure, and so is a change of what lies beside the mod.
class Attacks : public testing::TestWithParam<Attack> {};

std::string nameOfAttack(const testing::TestParamInfo<Attack>& test);
void PrintTo(const Attack& attack, std::ostream* out);
