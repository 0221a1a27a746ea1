#include "scripting/ScriptableState.h"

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
    if (std::exchange(skipNextScript, false)) return;
    script = screen_script::start(folder, name, [this](Ref<TembraHX> script) {
        this->primer(script);
        temp(script);
    });
}

void ScriptableState::primer(Ref<TembraHX> script) { screen_script::giveScreen(*script, "state", this); }

// Nobody could leave a screen that is nothing but a script when that fails, and as a main menu it would be no
// way to the mods menu: then an error leads back to the game's own.
void ScriptableState::run(const char* hook, const Array<>& arguments, int patience) {
    screen_script::call(script, hook, arguments);
    failures = isAllScript && script && !script->failure.isNull() ? failures + 1 : 0;
    if (failures > patience) raise(script->failure);
}

void ScriptableState::create() {
    run("create");
    MusicBeatState::create();
}

void ScriptableState::createPost() { run("createPost"); }

void ScriptableState::update(double elapsed) {
    if ((*FlxG::keys->justPressed)["F8"]) switchState(makePreviousState());
    constexpr int PATIENCE = 180; // frames
    run("update", {elapsed}, PATIENCE);
    MusicBeatState::update(elapsed);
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
