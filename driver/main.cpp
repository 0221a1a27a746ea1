/*
 * Plays one scenario file from the command line and ends with 0 when it went through, 1 when a
 * step failed, and 2 when the arguments are wrong or the file can't be read.
 */
#include "ApplicationMain.h"
#include "Scenario.h"
#include "settings/ClientPrefs.h"

#include <cstdio>
#include <fstream>
#include <sstream>

int main(int count, char** arguments) {
    if (count < 2 || count > 3 || std::string(arguments[1]) == "--help") {
        std::printf("./drive SCENARIO [SHAPE] plays the game without a display, in a window of the shape "
                    "16:9 or \"4:3\".\n%s",
                    scenarioHelp);
        // With a single argument, only --help leads here, and asking for help is no failure.
        return count == 2 ? 0 : 2;
    }
    std::ifstream file(arguments[1]);
    if (!file) {
        std::printf("%s can't be read\n", arguments[1]);
        return 2;
    }
    std::stringstream text;
    text << file.rdbuf();
    // Set before the player below opens the game.
    if (count == 3) ClientPrefs::aspectRatio = arguments[2];
    Player player([] { ApplicationMain::open(); });
    return runScenario(player, text.str(), arguments[1]);
}
