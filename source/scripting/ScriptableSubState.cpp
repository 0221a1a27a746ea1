/*
 * Lets a mod's script run along with a sub-screen. Construction loads the script and gives it its
 * variables; after that the hooks call the script's function first and the base class second. At
 * the end the script is stopped before the base class cleans up, so it never meets a
 * half-destroyed sub-screen.
 */
#include "scripting/ScriptableSubState.h"

#include "scripting/screen_script.h"

namespace kavo {

// `temp` has to be set before loading, as the callback in loadScript() calls it.
ScriptableSubState::ScriptableSubState(String name, String folder, Function primer) : temp(primer) {
    build([&] { loadScript(name, folder, primer); });
}

void ScriptableSubState::loadScript(const String& name, const String& folder, const Function& primer) {
    script = screen_script::start(folder.isNull() ? "substates" : folder, name, [this](Ref<TembraHX> script) {
        // The sub-screen's own variables come first, so the caller's primer can replace them.
        this->primer(script);
        temp(script);
    });
    // The last camera is drawn on top of the others.
    camera = FlxG::cameras->list[FlxG::cameras->list.length - 1];
}

void ScriptableSubState::primer(Ref<TembraHX> script) {
    screen_script::giveScreen(*script, "subState", this);
    // Lets the script write close() without naming the sub-screen.
    script->set("close", getProperty(this, "close"));
}

void ScriptableSubState::create() {
    screen_script::call(script, "create");
    MusicBeatSubstate::create();
}

void ScriptableSubState::createPost() { screen_script::call(script, "createPost"); }

void ScriptableSubState::update(double elapsed) {
    // While the script is whole, BACK is left for it to handle.
    const bool isStuck = controls->BACK && !screen_script::isWhole(script);
    if (isStuck || (*FlxG::keys->justPressed)["F8"]) close();
    screen_script::call(script, "update", {elapsed});
    MusicBeatSubstate::update(elapsed);
}

void ScriptableSubState::updatePost(double elapsed) { screen_script::call(script, "updatePost", {elapsed}); }

void ScriptableSubState::stepHit() {
    screen_script::count(script, "curStep", curStep, "stepHit");
    MusicBeatSubstate::stepHit();
}

void ScriptableSubState::beatHit() {
    screen_script::count(script, "curBeat", curBeat, "beatHit");
    MusicBeatSubstate::beatHit();
}

void ScriptableSubState::sectionHit() {
    screen_script::count(script, "curSection", curSection, "sectionHit");
    MusicBeatSubstate::sectionHit();
}

void ScriptableSubState::destroy() {
    screen_script::end(script);
    temp = nullptr;
    MusicBeatSubstate::destroy();
}

} // namespace kavo
