/*
 * Fills the graphics page with rows whose texts come from the language file. Three of them also
 * have a handler, so that a change reaches the running game at once instead of only being stored:
 * pausing on lost focus, antialiasing and framerate.
 */
#include "options/GraphicsSettingsSubState.h"

#include "settings/ClientPrefs.h"
#include "settings/Locale.h"

namespace options {

// Its texts stand in the language file under the start of their keys.
static Ref<Option> row(const String& texts, const char* variable, const char* type, Value usual,
                       Array<String> choices = nullptr) {
    // The start "shaders" gives the keys shadersGraphicsText and shadersGraphicsDesc. It is passed
    // apart from the setting's name because the two can differ, as with antialiasing and
    // globalAntialiasing.
    return make<Option>(kavo::Locale::get(texts + "GraphicsText"), kavo::Locale::get(texts + "GraphicsDesc"),
                        variable, type, usual, choices);
}

GraphicsSettingsSubState::GraphicsSettingsSubState() {
    build([&] { addRows(); });
}

void GraphicsSettingsSubState::addRows() {
    title = "Graphics";
    rpcTitle = "Graphics Settings Menu";
    addOption(row("aspectRatio", "aspectRatio", "string", "16:9", {"16:9", "16:10", "3:2", "4:3", "5:4"}));
    addOption(row("pauseOnFocusLost", "pauseOnFocusLost", "bool", true))->onChange =
        Function([] { FlxG::autoPause = ClientPrefs::pauseOnFocusLost; });
    addOption(row("persistentCaching", "persistentCaching", "bool", false));
    addOption(row("lowQuality", "lowQuality", "bool", false));
    addOption(row("antialiasing", "globalAntialiasing", "bool", true))->onChange =
        Function(this, [this] { onChangeAntiAliasing(); });
    addOption(row("shaders", "shaders", "bool", true));

    const Ref<Option> framerate = addOption(row("framerate", "framerate", "int", 60));
    framerate->minValue = 60;
    framerate->maxValue = 360;
    framerate->displayFormat = "%v FPS";
    framerate->onChange = Function(this, [this] { onChangeFramerate(); });
}

void GraphicsSettingsSubState::onChangeAntiAliasing() {
    // Covers the page's direct members. The conversion gives null for a member that isn't a
    // sprite, and texts, which are sprites too, are left as they are.
    for (const Ref<FlxBasic>& member : members) {
        const Ref<FlxSprite> sprite = Value(member).to<Ref<FlxSprite>>();
        if (sprite && !Value(member).to<Ref<flixel::text::FlxText>>())
            sprite->antialiasing = ClientPrefs::globalAntialiasing;
    }
}

void GraphicsSettingsSubState::onChangeFramerate() { ClientPrefs::applyFramerate(); }

} // namespace options
