/*
 * Gives scripts read and write access to members by path, either from the path alone or starting
 * at a group element, a class or a tagged sprite. ObjectPath does the walking; the functions here
 * choose the starting object and decide what a miss returns or reports. The drawing order
 * functions work on the screen's own member list, where a later place is drawn later, thus on top.
 */
#include "api/lookup.h"

// Every object of the game is within a script's reach, by the names of its members.

using namespace api;

// The path starts at the given element, not at the screen.
Value TembraLua::getGroupStuff(Value element, String path) const {
    return ObjectPath::of(path)->readFrom(element);
}
void TembraLua::setGroupStuff(Value element, String path, Value value) const {
    if (!element.isNull()) ObjectPath::of(path)->writeTo(element, value);
}

namespace {

Value readProperty(String path) { return ObjectPath::of(path)->read(); }

// True says that the write raised no error, not that a check was made.
bool writeProperty(String path, Value value) {
    ObjectPath::of(path)->write(value);
    return true;
}

// ---- Groups and lists ----

Value findGroup(const String& path) {
    // A path with a dot is walked; a single word is a member of the current screen.
    return path.contains(".") ? ObjectPath::of(path)->findObject() : getProperty(currentScreen(), path);
}

Value readFromGroup(TembraLua& script, String path, int index, Value property) {
    const Value element = elementOf(findGroup(path), index);
    if (element.isNull()) {
        report(script,
               "getPropertyFromGroup: Object #"_s + index + " from group: " + path + " doesn't exist!");
        return nullptr;
    }
    return readFromElement(element, property);
}

void writeToGroup(String path, int index, Value property, Value value) {
    writeToElement(elementOf(findGroup(path), index), property, value);
}

// Takes a plain member name of the current screen, as findGroup isn't used here.
void removeFromGroup(String name, int index, bool keepAlive) {
    removeElement(getProperty(currentScreen(), name), index, keepAlive);
}

// ---- Classes ----

Value readFromClass(String name, String path) { return ObjectPath::of(path)->readFrom(Class::resolve(name)); }

bool writeToClass(String name, String path, Value value) {
    ObjectPath::of(path)->writeTo(Class::resolve(name), value);
    return true;
}

// ---- Drawing order ----

Ref<FlxBasic> findOrdered(TembraLua& script, const char* function, const String& path) {
    Ref<FlxBasic> object = findByPath<FlxBasic>(path);
    if (!object) report(script, String(function) + ": Object " + path + " doesn't exist!");
    return object;
}

Ref<FlxTypedGroup> screen() { return currentScreen().to<Ref<FlxTypedGroup>>(); }

int getObjectOrder(TembraLua& script, String path) {
    const Ref<FlxBasic> object = findOrdered(script, "getObjectOrder", path);
    // -1 stands for a path that leads nowhere as well as for an object that isn't directly in the
    // screen's list, such as one inside a group.
    return object ? screen()->members.indexOf(object) : -1;
}

void setObjectOrder(TembraLua& script, String path, int position) {
    const Ref<FlxBasic> object = findOrdered(script, "setObjectOrder", path);
    if (!object) return;
    // Taken out first, so position counts in the list without the object: with A, B, C, moving A
    // to 2 leaves B, C and then gives B, C, A. The true closes the gap; otherwise an empty slot
    // would stay and shift the count.
    screen()->remove(object, true);
    screen()->insert(position, object);
}

// ---- Deprecated: script-made sprites only ----

Value readLuaSprite(TembraLua& script, String tag, String path) {
    reportDeprecated(script, "getPropertyLuaSprite", "getProperty");
    const Ref<ModchartSprite> sprite = play()->modchartSprites[tag];
    // No sprite under the tag gives nil without a message, where the writer below traces one.
    return sprite ? ObjectPath::of(path)->readFrom(sprite) : Value();
}

bool writeLuaSprite(TembraLua& script, String tag, String path, Value value) {
    reportDeprecated(script, "setPropertyLuaSprite", "setProperty");
    const Ref<ModchartSprite> sprite = play()->modchartSprites[tag];
    if (sprite) ObjectPath::of(path)->writeTo(sprite, value);
    else script.luaTrace("setPropertyLuaSprite: Lua sprite with tag: " + tag + " doesn't exist!");
    return bool(sprite);
}

const LuaFunctions functions = {
    {"getProperty", lua::bind<readProperty>},
    {"setProperty", lua::bind<writeProperty>},
    {"getPropertyFromGroup", lua::bind<readFromGroup>},
    {"setPropertyFromGroup", lua::bind<writeToGroup>},
    {"removeFromGroup", lua::bind<removeFromGroup>},
    {"getPropertyFromClass", lua::bind<readFromClass>},
    {"setPropertyFromClass", lua::bind<writeToClass>},
    {"getObjectOrder", lua::bind<getObjectOrder>},
    {"setObjectOrder", lua::bind<setObjectOrder>},
    {"getPropertyLuaSprite", lua::bind<readLuaSprite>},
    {"setPropertyLuaSprite", lua::bind<writeLuaSprite>},
};

} // namespace
