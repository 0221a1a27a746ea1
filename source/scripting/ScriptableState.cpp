#include "scripting/ScriptableState.h"

#include "screens/create_screen.h"
#include "scripting/screen_script.h"

namespace kavo {

ScriptableState::ScriptableState(String name, String folder, Function primer) {
    build([&] { loadScript(name, folder, primer); });
}

void ScriptableState::loadScript(String name, String folder, Function primer) {
    if (name.isNull()) name = classOf(this)->name;
    if (folder.isNull()) folder = "states/extendable";
    madeWith = {name, folder};
    temp = primer;
    script = screen_script::start(folder, name, [this](Ref<TembraHX> script) {
        this->primer(script);
        temp(script);
    });
    if (isAllScript && !script)
        trace("There is no script " + folder + "/" + name + ": the screen stays empty");
}

void ScriptableState::primer(Ref<TembraHX> script) { screen_script::giveScreen(*script, "state", this); }

void ScriptableState::create() {
    screen_script::call(script, "create");
    MusicBeatState::create();
}

void ScriptableState::createPost() { screen_script::call(script, "createPost"); }

void ScriptableState::update(double elapsed) {
    if ((*FlxG::keys->justPressed)["F8"]) switchState(makePreviousState());
    screen_script::call(script, "update", {elapsed});
    // The script comes first, as its own way out may lead round in a circle: the latest wish counts.
    if (isAllScript && !screen_script::isWhole(script) && controls->BACK) goHome();
    MusicBeatState::update(elapsed);
}

// Home is the main menu; in place of a mod's that fails, the game's own. From another broken screen it is the mods menu,
// as the main menu may lead straight back.
void ScriptableState::goHome() {
    const bool isBroken = screen_script::isBroken(script);
    if (isBroken) screen_script::end(script); // or its own way out, in a later hook, would win
    if (madeWith[0] == "MainMenuState" && madeWith[1] == "states/override")
        __actualSwitchState(createScreen("MainMenuState"));
    else if (isBroken) __actualSwitchState(createScreen("ModsMenuState"));
    else switchState(createScreen("MainMenuState"));
}

void ScriptableState::updatePost(double elapsed) { screen_script::call(script, "updatePost", {elapsed}); }

void ScriptableState::stepHit() {
    screen_script::count(script, "curStep", curStep, "stepHit");
    MusicBeatState::stepHit();
}

void ScriptableState::beatHit() {
    screen_script::count(script, "curBeat", curBeat, "beatHit");
    MusicBeatState::beatHit();
}

void ScriptableState::sectionHit() {
    screen_script::count(script, "curSection", curSection, "sectionHit");
    MusicBeatState::sectionHit();
}

void ScriptableState::getEvent(String id, Value sender, Value data, Array<> params) {
    screen_script::call(script, "getEvent", {id, sender, data, params});
}

void ScriptableState::destroy() {
    screen_script::end(script);
    temp = nullptr;
    MusicBeatState::destroy();
}

} // namespace kavo
