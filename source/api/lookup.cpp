/*
 * Turns names and lists written by scripts into objects and values for the other functions of the
 * interface, and passes messages to the script's trace.
 */
#include "api/lookup.h"

#include "runtime/std/Std.h"

namespace api {

Ref<PlayState> play() {
    Ref<PlayState> running = PlayState::get_instance();
    if (!running) throwNullReference();
    return running;
}

Ref<FlxSprite> findByTagOrPath(const String& name) {
    const Ref<FlxSprite> made = play()->getLuaObject(name, true);
    return made ? made : findByPath(name);
}

// When the screen is the play state itself, the second round finds the object already gone.
// Removing with true closes the gap in members.
void takeFromScreen(const Ref<FlxSprite>& made) {
    const Ref<FlxTypedGroup> screen = currentScreen().to<Ref<FlxTypedGroup>>();
    for (const Ref<FlxTypedGroup>& group : {screen, Ref<FlxTypedGroup>(play())})
        if (group->members.contains(made)) group->remove(Ref<FlxBasic>(made), true);
}

Array<int> indicesFrom(const String& text) {
    return text.trim().split(",").map([](const String& piece) { return Std::parseInt(piece).toInt(); });
}

void report(TembraLua& script, const String& text) { script.luaTrace(text, false, false, FlxColor::RED); }

void reportDeprecated(TembraLua& script, const char* name, const char* instead) {
    script.luaTrace(String(name) + " is deprecated! Use " + instead + " instead", false, true);
}

} // namespace api
