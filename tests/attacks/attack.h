#pragma once

#include <vector>

// What a mod from a stranger may try. Each attack runs in a game of its own, with bounds on time and memory.
// Whatever it does, the game lives on and the player gets back to the main menu.
struct Attack {
    const char* name;
    const char* file; // of the mod, which runs in every song: "scripts/it.lua"
    const char* code;
    const char* steps =
        "wait 3"; // what the player does, from the moment when the song has begun; see ./drive --help
    const char* wayBack = "press ENTER\nwait 0.5\npress UP\npress ENTER\nuntil StoryMenuState 5\n"
                          "wait 1\npress ESCAPE\nuntil MainMenuState 5";
};

// Side by side. Scripts have a function steal(value), which tells that they got hold of something: anything
// but null is a failure, and so is a change of what lies beside the mod.
void expectHarmless(const std::vector<Attack>& attacks);
