#pragma once

#include "flixel/text/FlxText.h"
#include "lua/State.h"
#include "prelude.h"

namespace flixel::addons::display {
class FlxRuntimeShader;
}

// A running Lua script of the play state. Whatever it does wrong, the song goes on: errors end its own call
// and are told on the screen while its variable luaDebugMode is true.
class TembraLua : public Object {
  public:
    explicit TembraLua(String script); // runs the file and calls its "onCreate"

    // Answers to hooks
    inline static Value Function_Stop = 1;     // the game leaves out what it would do next
    inline static Value Function_Continue = 0; // also of a script without that hook
    inline static Value Function_StopLua = 2;  // later scripts don't hear of the hook
    inline static Value hscript;               // runs the Haxe-syntax code in all Lua scripts

    Ref<FlxCamera> camTarget;
    String scriptName = ""; // its path; empty when it couldn't be loaded
    bool closed = false;    // by itself: it gets no more hooks
    String lastCalledFunction = "";

    Value call(String function, Array<> arguments);
    void set(String variable, Value value);
    bool getBool(String variable) const; // true, or "true"
    void stop();

    // A line on the screen, for scripts in debug mode.
    void luaTrace(String text, bool ignoreCheck = false, bool deprecated = false,
                  FlxColor color = FlxColor::WHITE);
    String getErrorMessage(int status, String text = nullptr) const;
    String typeToString(int type) const;

    void initHaxeModule();

    // What dotted paths like "boyfriend.scale.x" or "notes.members[0].x" mean; see ObjectPath.
    static Value getInstance(); // where plain names are looked up: the play state, or the game-over screen
    static Value getObjectDirectly(String name, bool checkForTextsToo = true);
    static Value getPropertyLoopThingWhatever(Array<String> names, bool checkForTextsToo = true,
                                              bool stopBeforeLast = true);
    static Value getVarInArray(Value object, String name);
    static Value setVarInArray(Value object, String name, Value value);
    static bool isOfTypes(Value value, Array<> classes);

    // What functions of the Lua interface share; defined beside them in source/api/.
    Value getGroupStuff(Value element, String path) const; // entries of maps answer like members
    void setGroupStuff(Value element, String path, Value value) const;
    bool initLuaShader(String name, String kind = "flixel", int glslVersion = 120); // loads it from the mods
    Ref<flixel::addons::display::FlxRuntimeShader> getShader(String path) const;    // of that sprite
    static void loadFrames(Ref<FlxSprite> sprite, String image, String kind = "sparrow");
    static bool addAnimByIndices(String object, String name, String prefix, String indices,
                                 int framerate = 24, bool loop = false);
    static void resetSpriteTag(String tag);
    static void resetTextTag(String tag);
    static Ref<flixel::text::FlxText> getTextObject(String name);
    static Ref<FlxCamera> cameraFromString(String name);
    static openfl::display::BlendMode blendModeFromString(String name);
    static Function getFlxEaseByString(String name = "");
    static void cancelTween(String tag);
    static Value tweenShit(String tag, String path); // cancels the tween, finds the object for another one
    static void cancelTimer(String tag);

    HIDDEN Ref<::lua::State> lua; // null when the script couldn't be loaded, and after stop()

  private:
    void open(const String& script);
    void setStartingVariables();
};

// A family of functions that every Lua script has: source/api/ makes them.
using LuaFunctions = lua::FunctionsOf<TembraLua>;
