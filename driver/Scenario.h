#pragma once

#include "Player.h"

// A play written down, a step a line; see ./drive --help for the steps.
// Gives 0, or 1 after printing the line that failed.
int runScenario(Player& player, const std::string& text, const std::string& name);
extern const char* const scenarioHelp;
