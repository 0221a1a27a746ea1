#include "api/lookup.h"

#include "runtime/std/Std.h"

#include <cstdlib>

namespace api {

Ref<PlayState> play() {
    Ref<PlayState> running = PlayState::get_instance();
    if (!running) throwNullReference();
    return running;
}

Ref<FlxSprite> findByTagOrPath(const String& name) {
    Ref<FlxSprite> made = play()->getLuaObject(name, true);
    return made ? made : findByPath(name);
}

void takeFromScreen(const Ref<FlxSprite>& made) {
    Ref<FlxTypedGroup> screen = currentScreen().to<Ref<FlxTypedGroup>>();
    for (const Ref<FlxTypedGroup>& group : {screen, Ref<FlxTypedGroup>(play())})
        if (group->members.contains(made)) group->remove(Ref<FlxBasic>(made), true);
}

FlxColor colorFromText(const String& text) {
    const std::string digits = text.startsWith("0x") ? text.std().substr(2) : "ff" + Value(text).text().std();
    size_t end = digits.find_first_not_of("0123456789abcdefABCDEF");
    unsigned long long number = std::strtoull(digits.substr(0, end).c_str(), nullptr, 16);
    return number > 0xFFFFFFFF ? 0xFFFFFFFF : unsigned(number);
}

Array<int> indicesFrom(const String& text) {
    return text.trim().split(",").map([](const String& piece) { return Std::parseInt(piece).toInt(); });
}

void report(TembraLua& script, const String& text) { script.luaTrace(text, false, false, FlxColor::RED); }

void reportDeprecated(TembraLua& script, const char* name, const char* instead) {
    script.luaTrace(String(name) + " is deprecated! Use " + instead + " instead", false, true);
}

} // namespace api
