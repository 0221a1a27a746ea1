#pragma once

#include "play/PlayState.h"
#include "scripting/ObjectPath.h"
#include "scripting/script_values.h"

// How functions of the Lua interface find what a script names, and report what they can't find.
namespace api {

// One word: a script-made sprite (or text), a shared variable, or a member of the present screen.
template <class T = FlxSprite> Ref<T> findByName(const String& name, bool withTexts = false) {
    Ref<PlayState> play = PlayState::get_instance();
    if (Ref<FlxSprite> made = play ? play->getLuaObject(name, withTexts) : nullptr) return cast<T>(made);
    return getProperty(currentScreen(), name).template to<Ref<T>>();
}

// A path as "boyfriend.scale" or "notes.members[0]".
template <class T = FlxSprite> Ref<T> findByPath(const String& path) {
    return path.isNull() ? nullptr : ObjectPath::of(path)->findObject().template to<Ref<T>>();
}

// The tag of a script-made sprite or text, which may have dots, else a path.
Ref<FlxSprite> findByTagOrPath(const String& name);

// Of the running song; raises an error when there is none.
Ref<PlayState> play();

// Out of the screen that holds it, be that the play state or the game-over screen.
void takeFromScreen(const Ref<FlxSprite>& made);

// Ends the sprite or text that a script has made under this tag.
template <class T> void endTagged(Map<String, Ref<T>>& made, const String& tag) {
    Ref<T> object = made[tag];
    if (!object) return;
    object->kill();
    if (object->wasAdded) takeFromScreen(object);
    object->destroy();
    made.remove(tag);
}

// The same, or only takes it from the screen, so that the script can add it again.
template <class T> void removeTagged(Map<String, Ref<T>>& made, const String& tag, bool forGood) {
    if (forGood) return endTagged(made, tag);
    Ref<T> object = made[tag];
    if (!object || !object->wasAdded) return;
    takeFromScreen(object);
    object->wasAdded = false;
}

// "0, 1, 2"; what is no number counts as 0.
Array<int> indicesFrom(const String& text);

// In red, for scripts in debug mode.
void report(TembraLua& script, const String& text);
void reportDeprecated(TembraLua& script, const char* name, const char* instead);

} // namespace api
