/*
 * Fills the gameplay page: the rows with handlers or a step of their own are written out in
 * addRows(), the rest come from two tables. Each row names its setting by a string and brings its
 * usual value along. The two hitsound rows share one handler, playHitsound(), which reads the
 * chosen sound and volume back from ClientPrefs.
 */
#include "options/GameplaySettingsSubState.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

namespace options {

// addRows() goes through the table in order, so a line's place here is its place on the page.
static constexpr struct Switch {
    const char *name, *description, *variable;
    bool isUsuallyOn;
} SWITCHES[] = {
    {"Optimization", "Remove unnecessary graphics from the game.", "optimization", false},
    {"Controller Mode", "Check this if you want to play with\na controller instead of using your Keyboard.",
     "controllerMode", false},
    {"Downscroll", "If checked, notes go Down instead of Up, simple enough.", "downScroll", false},
    {"Middlescroll", "If checked, your notes get centered.", "middleScroll", false},
    {"Opponent Notes", "If unchecked, opponent notes get hidden.", "opponentStrums", true},
    {"Ghost Tapping",
     "If checked, you won't get misses from pressing keys\nwhile there are no notes able to be hit.",
     "ghostTapping", true},
    {"Disable Reset Button", "If checked, pressing Reset won't do anything.", "noReset", false},
};

// For the four hit windows the usual value is also the largest, so the player can only narrow
// them: Sick! goes from 45 down to 15. The rating offset goes both ways from 0.
static constexpr struct Time {
    const char *name, *description, *variable;
    int usual, least, most;
    double holdSpeed;
} TIMES[] = {
    {"Rating Offset",
     "Changes how late/early you have to hit for a \"Sick!\"\nHigher values mean you have to hit later.",
     "ratingOffset", 0, -30, 30, 20},
    {"Marv Hit Window",
     "Changes the amount of time you have\nfor hitting a blue-colored \"Sick!\" in milliseconds.",
     "marvWindow", 15, 5, 15, 10},
    {"Sick! Hit Window", "Changes the amount of time you have\nfor hitting a \"Sick!\" in milliseconds.",
     "sickWindow", 45, 15, 45, 15},
    {"Good Hit Window", "Changes the amount of time you have\nfor hitting a \"Good\" in milliseconds.",
     "goodWindow", 90, 15, 90, 30},
    {"Bad Hit Window", "Changes the amount of time you have\nfor hitting a \"Bad\" in milliseconds.",
     "badWindow", 135, 15, 135, 60},
};

GameplaySettingsSubState::GameplaySettingsSubState() {
    build([&] { addRows(); });
}

void GameplaySettingsSubState::addRows() {
    title = "Gameplay Settings";
    rpcTitle = "Gameplay Settings Menu";
    const Function play = Function(this, [this] { playHitsound(); });
    addOption(make<Option>("Hitsounds: ", "The sound that plays when you hit a note.", "hitSounds", "string",
                           "OFF", Array<String>{"OFF", "VORP", "TESSALUNE", "QUARVELL", "ZEB!RUNDO"}))
        ->onChange = play;
    addOption(
        make<Option>("Hitsound Volume: ", "The volume of your hitsounds.", "hitsoundVolume", "percent", 1))
        ->onChange = play;
    for (const Switch& row : SWITCHES)
        addOption(make<Option>(row.name, row.description, row.variable, "bool", row.isUsuallyOn));
    for (const Time& row : TIMES) {
        const Ref<Option> time =
            addOption(make<Option>(row.name, row.description, row.variable, "int", row.usual));
        // %v stands for the value, so 45 is shown as "45ms".
        time->displayFormat = "%vms";
        time->scrollSpeed = row.holdSpeed;
        time->minValue = row.least;
        time->maxValue = row.most;
    }
    const Ref<Option> frames = addOption(
        make<Option>("Safe Frames", "Changes how many frames you have for\nhitting a note earlier or late.",
                     "safeFrames", "float", 10));
    frames->scrollSpeed = 5;
    frames->minValue = 2;
    frames->maxValue = 10;
    // Steps of a tenth, so one step down from 10 gives 9.9, and there are 80 steps down to 2.
    frames->changeValue = 0.1;
}

void GameplaySettingsSubState::playHitsound() {
    // OFF is a choice without a sound, so it has to return before a path is built. The others
    // become names in small letters: VORP plays hitsounds/vorp.
    if (ClientPrefs::hitSounds == "OFF") return;
    FlxG::sound->play(Paths::sound("hitsounds/" + ClientPrefs::hitSounds.toLowerCase()),
                      ClientPrefs::hitsoundVolume);
}

} // namespace options
