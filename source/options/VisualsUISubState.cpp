/*
 * Builds a page of display settings and lets some of them take effect while it is open. The add
 * helpers tie each row to a ClientPrefs field and return its Option, so that the caller can still
 * set limits or a callback. Callbacks are attached to the colour filter, the info display rows and
 * the pause music. The last of these also sets changedMusic, which tells destroy() to bring back
 * the menu's music.
 */
#include "options/VisualsUISubState.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "shell/Colorblind.h"
#include "shell/FPS.h"

namespace options {

// ---- the rows ----

VisualsUISubState::VisualsUISubState() {
    // The titles and rows are set inside this callback, so they aren't there until build() has run
    // it.
    build([&] { addRows(); });
}

void VisualsUISubState::addRows() {
    title = "Visuals and UI";
    rpcTitle = "Visuals & UI Settings Menu";
    // The filter's callback is a plain function that needs nothing from this page, unlike the
    // music's below, which works on this object.
    addChoice("Colorblind filter: ",
              "Changes the filter used to make the game more accessible to colorblind people.",
              "colorblindFilter", "NONE", {"NONE", "DEUTERANOPIA", "PROTANOPIA", "TRITANOPIA"})
        ->onChange = Function(kavo::Colorblind::updateFilter);
    addNotesAndRatings();
    addPlayScreen();
    addInfoDisplay();
    addChoice("Pause Screen Song:", "What song do you prefer for the Pause Screen?", "pauseMusic", "Tea Time",
              {"None", "Breakfast", "Tea Time"})
        ->onChange = Function(this, [this] { onChangePauseMusic(); });
}

// variable has to be the exact name of a ClientPrefs field. It is looked up while the program
// runs, so the compiler won't notice a misspelling.
Ref<Option> VisualsUISubState::addSwitch(const char* name, const char* description, const char* variable,
                                         bool usual) {
    return addOption(make<Option>(name, description, variable, "bool", usual));
}

// The choices are stored as these very texts. If one is renamed, a preference that holds the old
// text no longer matches, and the row steps from the first choice. usual has to be among them,
// because a reset looks up its index.
Ref<Option> VisualsUISubState::addChoice(const char* name, const char* description, const char* variable,
                                         const char* usual, Array<String> choices) {
    return addOption(make<Option>(name, description, variable, "string", usual, choices));
}

Ref<Option> VisualsUISubState::addPercent(const char* name, const char* description, const char* variable,
                                          double step) {
    Ref<Option> option = addOption(make<Option>(name, description, variable, "percent", 1));
    // Set after construction, because the constructor gives percentages its own step and speed. At
    // 1.6 a second, a held key crosses the whole range from 0 to 1 in 0.625 seconds of running.
    option->changeValue = step;
    option->scrollSpeed = 1.6;
    return option;
}

void VisualsUISubState::addNotesAndRatings() {
    const Ref<Option> underlay = addOption(
        make<Option>("Scroll Underlay Opacity", "Opacity of underlay of notes", "underlayAlpha", "int", 0));
    // The constructor gives an int no limits, so both are set here. At the usual speed of 50 a
    // second, the range takes two seconds of running.
    underlay->minValue = 0;
    underlay->maxValue = 100;
    addSwitch("Note Splashes", "If unchecked, hitting \"Sick!\" notes won't show particles.", "noteSplashes",
              true);
    addSwitch("Ignore Custom Noteskin", "If checked, ignores any custom character-wise noteskin values.",
              "ignoreSkin", false);
    addSwitch("Show Note Timing Hitbox",
              "If checked, shows a small hitbox where your note hit in relation to the receptor.",
              "showNoteTimeHitbox", false);
    addSwitch("DrumVane Style Judgements", "If checked, DrumVane style judgement animations will be used.",
              "dvJudges", false);
    // Only the lower end changes; the upper one stays at 1, so the row runs from 25% to 100%.
    addPercent("Rating Scale", "How large the ratings should be.", "ratingScale", 0.05)->minValue = 0.25;
    addChoice("Rating Position", "Where the ratings are placed in the game.", "ratingPosition", "HUD",
              {"HUD", "WORLD"});
    addSwitch("Show Timing Counter", "If checked, the timing (in ms) counter will be shown.", "showMS", true);
}

void VisualsUISubState::addPlayScreen() {
    addSwitch("Smaller Icons", "If checked, the health icons will be smaler on the health bar.", "tinyIcons",
              false);
    addChoice("Icon Head Bop Style: ", "The style in which the icon heads will bop to the beat.", "bopStyle",
              "KAVO", {"KAVO", "VEXIL", "REACTIVE", "DISABLED"});
    addSwitch("Hide HUD", "If checked, hides most HUD elements.", "hideHud", false);
    addChoice(
        "Time Bar:", "What should the Time Bar display?", "timeBarType", "SN and Time Left",
        {"SN and Time Left", "SN and Time Elapsed", "Time Left", "Time Elapsed", "Song Name", "Disabled"});
    addSwitch("New Time Bar", "Toggles between the old and new time bar.", "newTimeBar", true);
    addSwitch("Flashing Lights", "Uncheck this if you're sensitive to flashing lights!", "flashing", true);
    addSwitch("Camera Zooms", "If unchecked, the camera won't zoom in on a beat hit.", "camZooms", true);
    addSwitch("Score Bar Zoom on Hit",
              "If unchecked, disables the Score bar zooming\neverytime you hit a note.", "scoreZoom", true);
    addSwitch("Show Score Text", "If unchecked, disables the Score text.", "showScoreBar", true);
    // One decimal fits the step of 0.1: a run that reaches 0.47 stores 0.5 and shows 50%.
    addPercent("Health Bar Transparency", "How much transparent should the health bar and icons be.",
               "healthBarAlpha", 0.1)
        ->decimals = 1;
}

void VisualsUISubState::addInfoDisplay() {
    // Remembers where this group begins, so that the loop at the end reaches these rows and leaves
    // earlier ones, such as the colour filter, with their own callbacks.
    const int first = optionsArray.length;
    addSwitch("Info Display", "If unchecked, hides Info Display.", "showFPS", true);
    addSwitch("Compact Info Display", "If checked, makes the Info Display more compact.", "compactFPS",
              false);
    addSwitch("Rainbow Info Display", "If checked, makes the Info Display cycle between a rainbow of colors.",
              "rainbowFPS", false);
    addChoice("Info Display Position: ", "The position the Info Display is in.", "fpsPosition", "BOTTOM LEFT",
              {"TOP LEFT", "BOTTOM LEFT"});
    addSwitch("Show Framerate", "If checked, the framerate will be in the Info Display.", "showFPSNum", true);
    addSwitch("Show Memory Usage", "If checked, current memory usage in MB will be in the Info Display.",
              "showMem", true);
    addSwitch("Show Kavo Engine Watermark",
              "If checked, the Kavo Engine watermark and version number will be in the Info Display.",
              "showKavo", true);
    // A row added above gets the callback without further work, but one set there by hand would be
    // replaced.
    for (int i = first; i < optionsArray.length; ++i)
        optionsArray[i]->onChange = Function(this, [this] { onChangeFPSCounter(); });
}

// ---- what is seen and heard at once ----

void VisualsUISubState::onChangeFPSCounter() {
    // The preference is already stored when this runs, so the display can read the new value.
    // Without a display there is nothing to refresh.
    if (kavo::FPS::shown) kavo::FPS::shown->updateFromPrefs();
}

void VisualsUISubState::onChangePauseMusic() {
    // Set for "None" as well: the menu's music is then silent and has to be started again on
    // leaving.
    changedMusic = true;
    if (ClientPrefs::pauseMusic != "None")
        FlxG::sound->playMusic(Paths::music(Paths::formatToSongPath(ClientPrefs::pauseMusic)));
    else if (FlxG::sound->music) FlxG::sound->music->volume = 0;
}

void VisualsUISubState::destroy() {
    // Tested so that the menu's music doesn't start over when the pause song was never touched.
    if (changedMusic) FlxG::sound->playMusic(Paths::music("freakyMenu"));
    BaseOptionsMenu::destroy();
}

} // namespace options
