/*
 * Starts, feeds and ends the script behind a scripted screen. A null script is accepted by all
 * functions but giveScreen, so a screen can pass on its hooks without asking whether it has a
 * script.
 */
#include "scripting/screen_script.h"

#include "scripting/haxe_presets.h"
#include "settings/content_files.h"

namespace kavo::screen_script {

Ref<TembraHX> start(const String& folder, const String& name, const Function& primer) {
    Ref<TembraHX> script;
    for (const String& type : TembraHX::supportedFileTypes) {
        const String path = findContent(folder + "/" + name + "." + type);
        if (path.isNull()) continue;
        // Only one script is returned, so the earlier one is closed here. Its code has already
        // run, but its own "destroy" function isn't called.
        if (script) script->destroy();
        script = make<TembraHX>(path, primer);
    }
    return script;
}

void giveScreen(TembraHX& script, const char* variable, const Value& screen) {
    // Removed before the screen is set, so `variable` may itself be one of these names, such as
    // "game".
    for (const char* name : {"game", "indexOf", "addBehindBF", "addBehindGF", "addBehindDad", "PlayState"})
        script.remove(name);
    script.set(variable, screen);
    for (const char* name : {"controls", "add", "remove", "insert", "openSubState"})
        script.set(name, getProperty(screen, name));
}

void call(const Ref<TembraHX>& script, const char* hook, const Array<>& arguments) {
    if (script) script->runFunc(hook, arguments);
}

void count(const Ref<TembraHX>& script, const char* counter, int value, const char* hook) {
    if (script) script->set(counter, value);
    call(script, hook);
}

void end(const Ref<TembraHX>& script) {
    // Must come first: destroy() drops the interpreter that this function runs in.
    call(script, "destroy");
    if (script) script->destroy();
}

bool isBroken(const Ref<TembraHX>& script) { return !script || !script->loaded || script->hasFailed; }

// isBroken() goes first as it also covers null. An `update` that is still emptyHook means the
// script never defined one.
bool isWhole(const Ref<TembraHX>& script) { return !isBroken(script) && script->get("update") != emptyHook; }

} // namespace kavo::screen_script
