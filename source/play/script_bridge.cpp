/*
 * Carries calls and variables from the game to the running Lua and Haxe-syntax scripts and sorts
 * their answers. callOnScripts asks both kinds through callAll and reduces the outcome to a bool,
 * where true means that nobody stopped the action. setOnLuas and setOnHaxes record a value in
 * PlaySession besides sending it, and setOnLuas passes it on to the Haxe side as well. Static
 * initialization fills PlaySession::answers with functions that reach the current PlayState.
 */
#include "play/PlayState.h"

namespace {

// Hooks that Haxe-syntax scripts know under a shorter name.
struct ShortName {
    std::string_view hook, forHaxe;
};
constexpr ShortName SHORT_NAMES[] = {
    {"onUpdate", "update"},         {"onUpdatePost", "updatePost"}, {"onStepHit", "stepHit"},
    {"onBeatHit", "beatHit"},       {"onSectionHit", "sectionHit"}, {"onStartCountdown", "startCountdown"},
    {"onCreatePost", "createPost"},
};

String nameForHaxe(std::string_view hook) {
    for (const ShortName& name : SHORT_NAMES)
        if (name.hook == hook) return name.forHaxe;
    return hook;
}

bool isStop(const Value& answer) { return answer == TembraLua::Function_Stop; }

// The last answer other than "continue" counts, but one "stop" beats all. Haxe-syntax scripts without the
// hook answer null, which counts where nobody has said more.
template <class Script, class Call> Value callAll(const Array<Ref<Script>>& scripts, bool ignoreStops,
                                                  const Array<String>& exclusions, Call call) {
    Value result = TembraLua::Function_Continue;
    bool stopped = false;
    for (int i = 0; i < scripts.length; ++i) { // a hook may start or remove scripts
        // The Ref is a copy, so the script outlives its own hook even if that removes it from the
        // array.
        const Ref<Script> script = scripts[i];
        if (!script || (!exclusions.isNull() && exclusions.contains(script->scriptName))) continue;
        const Value answer = call(*script);
        // This ends the round: later scripts aren't asked, and the answer itself isn't kept. With
        // ignoreStops it is treated like an ordinary value.
        if (!ignoreStops && answer == TembraLua::Function_StopLua) break;
        const bool isFirst = result == TembraLua::Function_Continue;
        // Answers of null, 5, null give 5: the first null replaces "continue", 5 replaces that
        // null, and the last null can't replace anything.
        if (!(answer == TembraLua::Function_Continue) && (isFirst || !answer.isNull())) result = answer;
        // Remembered apart from result, since a later script's answer may overwrite the "stop"
        // there.
        stopped = stopped || isStop(answer);
    }
    return stopped ? TembraLua::Function_Stop : result;
}

} // namespace

Value PlayState::callOnLuas(String hook, Array<> arguments, bool ignoreStops, Array<String> exclusions) {
    return callAll(luaArray, ignoreStops, exclusions,
                   [&](TembraLua& script) { return script.call(hook, arguments); });
}

Value PlayState::callOnHaxes(String hook, Array<> arguments, bool ignoreStops, Array<String> exclusions) {
    return callAll(haxeArray, ignoreStops, exclusions,
                   [&](kavo::TembraHX& script) { return script.runFunc(hook, arguments); });
}

bool PlayState::callOnScripts(const char* hook, const Array<>& arguments, bool ignoreStops) {
    // Both kinds are asked before the answers are joined, so a "stop" from Lua doesn't keep the
    // hook from the Haxe-syntax scripts.
    const bool luaStops = luaArray.length && isStop(callOnLuas(hook, arguments, ignoreStops));
    const bool haxeStops = haxeArray.length && isStop(callOnHaxes(nameForHaxe(hook), arguments, ignoreStops));
    return !luaStops && !haxeStops;
}

// Haxe-syntax scripts get the note itself, Lua scripts its place among the live ones and what matters of it.
void PlayState::callNoteHooks(std::initializer_list<const char*> hooks, const Ref<Note>& note) {
    if (luaArray.length) {
        // Taken once before the first hook. If a hook changes the list of notes, the next one
        // still gets the old place.
        const Array<> facts = {notes->members.indexOf(note), note->noteData, note->noteType,
                               note->isSustainNote};
        for (const char* hook : hooks) callOnLuas(hook, facts);
    }
    if (haxeArray.length)
        for (const char* hook : hooks) callOnHaxes(hook, {note});
}

void PlayState::setOnLuas(String variable, Value value) {
    // Recorded even when no script runs. The record lasts until endScripts empties it.
    PlaySession::toldToLuas.set(variable, value);
    for (const Ref<TembraLua>& script : luaArray)
        if (script) script->set(variable, value);
    setOnHaxes(variable, value);
}

void PlayState::setOnHaxes(String variable, Value value) {
    PlaySession::toldToHaxes.set(variable, value);
    for (const Ref<kavo::TembraHX>& script : haxeArray)
        if (script) script->set(variable, value);
}

Ref<FlxSprite> PlayState::getLuaObject(String tag, bool text) {
    // A tag may exist in several tables. Sprites win over texts, texts count only on request, and
    // variables come last.
    if (modchartSprites.exists(tag)) return modchartSprites[tag];
    if (text && modchartTexts.exists(tag)) return modchartTexts[tag];
    return variables[tag].to<Ref<FlxSprite>>();
}

void PlayState::addTextToDebug(String text, FlxColor color) {
    constexpr int LINE_HEIGHT = 20, MOST_LINES = 35;
    for (const Ref<DebugLuaText> line : luaDebugGroup->all())
        if (line && line->alive) line->y += LINE_HEIGHT;
    // New lines enter at index 0, so index 34 holds the oldest of 35. It leaves before the
    // insertion, which keeps the group at 35 lines. The second argument of remove closes the gap
    // instead of leaving an empty slot.
    if (const Ref<DebugLuaText> oldest = luaDebugGroup->at(MOST_LINES - 1)) {
        oldest->destroy();
        luaDebugGroup->remove(Ref<FlxBasic>(oldest), true);
    }
    luaDebugGroup->insert(0, make<DebugLuaText>(text, luaDebugGroup, color));
}

// ---- for what stands below ----

static const bool isAnswering = [] {
    PlaySession::answers.mayGoOn = [](const char* hook, const Array<>& arguments) {
        // Looked up at each call, because the PlayState changes from song to song. Without one
        // there is nobody to object, and the answer is true.
        const Ref<PlayState> play = PlayState::get_instance();
        return !play || play->callOnScripts(hook, arguments);
    };
    PlaySession::answers.show = [](const String& report, FlxColor colour) {
        if (const Ref<PlayState> play = PlayState::get_instance()) play->addTextToDebug(report, colour);
    };
    PlaySession::answers.callEveryFrame = [](const Function& update) {
        if (const Ref<PlayState> play = PlayState::get_instance()) play->shaderUpdates.push(update);
    };
    return true;
}();
