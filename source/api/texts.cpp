/*
 * Makes texts for scripts, puts them on the current screen and reads or changes their properties.
 * makeLuaText stores a text in modchartTexts, and addLuaText shows it later and marks it with
 * wasAdded. The setters run through change, which finds its text with findOrReport as several
 * getters do. A name that leads to no text thus gives the script a message and a fallback result.
 */
#include "api/lookup.h"
#include "settings/Paths.h"

// Texts that scripts make, under tags. The setters and getters
// reach those of the play state too, by their names.

using namespace api;
using flixel::text::FlxText;

// A tag wins over a field of the play state, so a script's text that is tagged like such a field
// hides it from the setters and getters.
Ref<FlxText> TembraLua::getTextObject(String name) {
    const Ref<PlayState> game = play();
    if (game->modchartTexts.exists(name)) return game->modchartTexts[name];
    return getProperty(game, name).to<Ref<FlxText>>();
}

void TembraLua::resetTextTag(String tag) { endTagged(play()->modchartTexts, tag); }

namespace {

void makeLuaText(String tag, String text, int width, double x, double y) {
    // Dots are dropped before the tag is used, so "score.big" is stored as "scorebig" and has to
    // be asked for by that name.
    tag = tag.replace(".", "");
    TembraLua::resetTextTag(tag);
    play()->modchartTexts.set(tag, make<ModchartText>(x, y, text, width));
}

void addLuaText(String tag) {
    const Ref<ModchartText> text = play()->modchartTexts[tag];
    // A second call changes nothing, which keeps the text from being in the group twice. An
    // unknown tag is passed over without a message, unlike in the setters.
    if (!text || text->wasAdded) return;
    currentScreen().to<Ref<FlxTypedGroup>>()->add(text);
    text->wasAdded = true;
}

void removeLuaText(String tag, std::optional<bool> destroy) {
    removeTagged(play()->modchartTexts, tag, destroy.value_or(true));
}

bool luaTextExists(String tag) { return play()->modchartTexts.exists(tag); }

// The caller passes its own name as scripts know it, so that the message reads like "setTextSize:
// Object title doesn't exist!". The result is null after such a message, and callers have to test
// it.
Ref<FlxText> findOrReport(TembraLua& script, const char* function, const String& tag) {
    Ref<FlxText> text = TembraLua::getTextObject(tag);
    if (!text) report(script, String(function) + ": Object " + tag + " doesn't exist!");
    return text;
}

// Runs the given change only on a text that was found, and returns whether there was one. It calls
// the change before it returns, so the setters can let their lambdas hold parameters by reference.
template <class Change>
bool change(TembraLua& script, const char* function, const String& tag, Change change) {
    const Ref<FlxText> text = findOrReport(script, function, tag);
    if (text) change(*text);
    return bool(text);
}

bool setTextString(TembraLua& script, String tag, String string) {
    return change(script, "setTextString", tag, [&](FlxText& text) { text.text = string; });
}
bool setTextSize(TembraLua& script, String tag, int size) {
    return change(script, "setTextSize", tag, [&](FlxText& text) { text.size = size; });
}
bool setTextWidth(TembraLua& script, String tag, double width) {
    return change(script, "setTextWidth", tag, [&](FlxText& text) { text.fieldWidth = width; });
}
bool setTextBorder(TembraLua& script, String tag, int size, String color) {
    // Sets size and colour together but leaves the style of the border as it is.
    return change(script, "setTextBorder", tag, [&](FlxText& text) {
        text.borderSize = size;
        text.borderColor = colorFromText(color);
    });
}
bool setTextColor(TembraLua& script, String tag, String color) {
    return change(script, "setTextColor", tag, [&](FlxText& text) { text.color = colorFromText(color); });
}
bool setTextFont(TembraLua& script, String tag, String font) {
    return change(script, "setTextFont", tag, [&](FlxText& text) { text.font = Paths::font(font); });
}
bool setTextItalic(TembraLua& script, String tag, bool italic) {
    return change(script, "setTextItalic", tag, [&](FlxText& text) { text.italic = italic; });
}
bool setTextAlignment(TembraLua& script, String tag, String alignment) {
    alignment = alignment.trim().toLowerCase();
    return change(script, "setTextAlignment", tag, [&](FlxText& text) {
        // Whatever is neither "right" nor "center" falls back to "left": " Center " has become
        // "center" by now and is kept, "justify" is not.
        text.alignment = alignment == "right" || alignment == "center" ? alignment : "left";
    });
}

String getTextString(TembraLua& script, String tag) {
    const Ref<FlxText> text = TembraLua::getTextObject(tag);
    // A text whose string is null is treated like a missing one, which is why this getter does its
    // own test and report instead of using findOrReport.
    if (text && !text->text.isNull()) return text->text;
    report(script, "getTextString: Object " + tag + " doesn't exist!");
    return nullptr;
}
int getTextSize(TembraLua& script, String tag) {
    const Ref<FlxText> text = findOrReport(script, "getTextSize", tag);
    // A missing text gives -1, which a script can tell from a usual size; getTextWidth gives 0 in
    // that case.
    return text ? text->size : -1;
}
String getTextFont(TembraLua& script, String tag) {
    const Ref<FlxText> text = findOrReport(script, "getTextFont", tag);
    return text ? text->font : String();
}
double getTextWidth(TembraLua& script, String tag) {
    const Ref<FlxText> text = findOrReport(script, "getTextWidth", tag);
    return text ? text->fieldWidth : 0;
}

const LuaFunctions functions = {
    {"makeLuaText", lua::bind<makeLuaText>},     {"addLuaText", lua::bind<addLuaText>},
    {"removeLuaText", lua::bind<removeLuaText>}, {"luaTextExists", lua::bind<luaTextExists>},
    {"setTextString", lua::bind<setTextString>}, {"setTextSize", lua::bind<setTextSize>},
    {"setTextWidth", lua::bind<setTextWidth>},   {"setTextBorder", lua::bind<setTextBorder>},
    {"setTextColor", lua::bind<setTextColor>},   {"setTextFont", lua::bind<setTextFont>},
    {"setTextItalic", lua::bind<setTextItalic>}, {"setTextAlignment", lua::bind<setTextAlignment>},
    {"getTextString", lua::bind<getTextString>}, {"getTextSize", lua::bind<getTextSize>},
    {"getTextFont", lua::bind<getTextFont>},     {"getTextWidth", lua::bind<getTextWidth>},
};

} // namespace
