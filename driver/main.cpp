#include "ApplicationMain.h"
#include "Scenario.h"

#include <cstdio>
#include <fstream>
#include <iostream>
#include <sstream>

int main(int count, char** arguments) {
    if (count != 2 || std::string(arguments[1]) == "--help") {
        std::printf("./drive SCENARIO plays the game without a display.\n%s", scenarioHelp);
        return count == 2 ? 0 : 2;
    }
    std::ifstream file(arguments[1]);
    if (!file) {
        std::printf("%s can't be read\n", arguments[1]);
        return 2;
    }
    std::stringstream text;
    text << file.rdbuf();
    Player player([] { ApplicationMain::open(); });
    return runScenario(player, text.str(), arguments[1]);
}
