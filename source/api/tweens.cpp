/*
 * Starts tweens on objects, receptors and the window for scripts and keeps them in modchartTweens
 * under their tags. Each starter cancels the tween that holds its tag, finds its target and hands
 * over to start, or to FlxTween::color for a colour. Both ways take their ease and their callback
 * from options; the callback frees the tag and calls onTweenCompleted. The templates make one body
 * serve several script functions that differ in the property they move.
 */
#include "api/lookup.h"
#include "lime/app/Application.h"
#include "platform/numbers.h"

// Values that glide, under tags. All scripts hear when one has arrived.

using namespace api;

void TembraLua::cancelTween(String tag) {
    const Ref<FlxTween> tween = play()->modchartTweens[tag];
    if (!tween) return;
    // Cancelling doesn't run the completion callback, so the entry has to be removed here and the
    // scripts hear nothing.
    tween->cancel();
    tween->destroy();
    play()->modchartTweens.remove(tag);
}

// The tag's old tween is cancelled even if the path then leads to no object. A null path gives a
// null value without a search.
Value TembraLua::tweenShit(String tag, String path) {
    cancelTween(tag);
    return path.isNull() ? Value() : ObjectPath::of(path)->findObject();
}

// "quadInOut" in any letter case; linear for whatever else.
Function TembraLua::getFlxEaseByString(String name) {
    // Built once, at the first call, from the static fields of FlxEase: "quadInOut" is stored
    // under "quadinout", so " QuadInOut " finds it after lower-casing and trimming.
    static const Map<String, String> eases = [] {
        Map<String, String> byLowerCase;
        for (const String& ease : classFor<FlxEase>()->staticFields())
            byLowerCase.set(ease.toLowerCase(), ease);
        return byLowerCase;
    }();
    const String ease = name.isNull() ? name : eases[name.toLowerCase().trim()];
    return getProperty(classFor<FlxEase>(), ease.isNull() ? "linear" : ease).to<Function>();
}

namespace {

// Its tag is free again when the scripts hear of the end, so they can start the next one under it.
Record options(const String& tag, const String& ease) {
    // The tag is captured as a copy, because the callback runs long after the reference passed to
    // options has ended.
    Function completed = [tag] {
        play()->modchartTweens.remove(tag);
        play()->callOnLuas("onTweenCompleted", {tag});
    };
    return {{"ease", TembraLua::getFlxEaseByString(ease)}, {"onComplete", completed}};
}

// Expects that the tag has been freed. A tween still stored there would lose its entry and run on
// where cancelTween can't reach it.
void start(const String& tag, const Value& object, const char* property, double value, double duration,
           const String& ease) {
    play()->modchartTweens.set(tag,
                               FlxTween::tween(object, {{property, value}}, duration, options(tag, ease)));
}

Value findOrReport(TembraLua& script, const char* function, const String& tag, const String& path) {
    Value object = TembraLua::tweenShit(tag, path);
    if (object.isNull()) report(script, String(function) + ": Couldnt find object: " + path);
    return object;
}

struct ObjectTween {
    const char *function, *property;
};
// A template parameter that is a reference needs an object with static storage, so each kind is a
// named constant.
constexpr ObjectTween X{"doTweenX", "x"}, Y{"doTweenY", "y"}, ANGLE{"doTweenAngle", "angle"},
    ALPHA{"doTweenAlpha", "alpha"}, ZOOM{"doTweenZoom", "zoom"};

template <const ObjectTween& kind>
void tweenObject(TembraLua& script, String tag, String path, double value, double duration, String ease) {
    const Value object = findOrReport(script, kind.function, tag, path);
    if (!object.isNull()) start(tag, object, kind.property, value, duration, ease);
}

void doTweenColor(TembraLua& script, String tag, String path, String color, double duration, String ease) {
    const Value object = findOrReport(script, "doTweenColor", tag, path);
    if (object.isNull()) return;
    FlxColor from = getProperty(object, "color").toInt();
    // The object's alpha runs from 0 to 1 and is kept apart from its colour, so it is scaled and
    // rounded into the starting colour: 0.5 gives 127.5 + 0.5 = 128.
    from.alpha = platform::wholeWithin(0, getProperty(object, "alpha").toFloat() * 255 + 0.5, 255);
    play()->modchartTweens.set(tag, FlxTween::color(object.to<Ref<FlxSprite>>(), duration, from,
                                                    colorFromText(color), options(tag, ease)));
}

// ---- Receptors: 0 to 3 the opponent's, 4 to 7 the player's, and round again ----

Ref<StrumNote> receptorFor(const String& tag, int index) {
    TembraLua::cancelTween(tag);
    const auto& receptors = play()->strumLineNotes;
    // A remainder by zero is undefined in C++, so an empty group raises an error instead. The
    // tag's old tween is already cancelled by then.
    if (!receptors->length) raise("Mod by 0 Error.");
    // Negative indexes count as 0, and large ones wrap: with 8 receptors, 9 means the one at 1.
    return receptors->at(std::max(index, 0) % receptors->length);
}

// Named arrays, since a string literal can't be a template argument itself.
constexpr char NOTE_X[] = "x", NOTE_Y[] = "y", NOTE_ANGLE[] = "angle", NOTE_ALPHA[] = "alpha",
               NOTE_DIRECTION[] = "direction", NOTE_SCALE_X[] = "scale.x", NOTE_SCALE_Y[] = "scale.y";

template <const char* property>
void tweenNote(String tag, int index, double value, double duration, String ease) {
    if (const Ref<StrumNote> receptor = receptorFor(tag, index))
        start(tag, receptor, property, value, duration, ease);
}

constexpr char WINDOW_X[] = "x", WINDOW_Y[] = "y";

template <const char* property> void tweenWindow(String tag, double value, double duration, String ease) {
    // There is no path to look up here, so the tag is freed directly and not through tweenShit.
    TembraLua::cancelTween(tag);
    start(tag, lime::app::Application::current->window, property, value, duration, ease);
}

const LuaFunctions functions = {
    {"doTweenX", lua::bind<tweenObject<X>>},
    {"doTweenY", lua::bind<tweenObject<Y>>},
    {"doTweenAngle", lua::bind<tweenObject<ANGLE>>},
    {"doTweenAlpha", lua::bind<tweenObject<ALPHA>>},
    {"doTweenZoom", lua::bind<tweenObject<ZOOM>>},
    {"doTweenColor", lua::bind<doTweenColor>},
    {"noteTweenX", lua::bind<tweenNote<NOTE_X>>},
    {"noteTweenY", lua::bind<tweenNote<NOTE_Y>>},
    {"noteTweenAngle", lua::bind<tweenNote<NOTE_ANGLE>>},
    {"noteTweenAlpha", lua::bind<tweenNote<NOTE_ALPHA>>},
    {"noteTweenDirection", lua::bind<tweenNote<NOTE_DIRECTION>>},
    {"noteTweenScaleX", lua::bind<tweenNote<NOTE_SCALE_X>>},
    {"noteTweenScaleY", lua::bind<tweenNote<NOTE_SCALE_Y>>},
    {"windowTweenX", lua::bind<tweenWindow<WINDOW_X>>},
    {"windowTweenY", lua::bind<tweenWindow<WINDOW_Y>>},
    {"cancelTween", lua::bind<TembraLua::cancelTween>},
};

} // namespace
