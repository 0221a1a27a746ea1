/*
 * Runs a Lua script against the screen that is showing, so that it can read and change that
 * screen's members. The constructor loads the file, hands over the starting variables and the
 * functions of the table below, and then calls "onCreate". Functions that take a member's name
 * look it up in FlxG::state on each call, so they act on whichever screen is there at that moment.
 * A null `lua` marks a script that failed to load or was stopped.
 */
#include "editors/EditorLua.h"

#include "lime/app/Application.h"
#include "scripting/ObjectPath.h"
#include "scripting/script_values.h"
#include "settings/ClientPrefs.h"
#include "shell/DiscordClient.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"
#include "song/chart.h"

namespace editors {

// ---- functions of the scripts ----

static Value member(const String& name) { return getProperty(FlxG::state, name); }

static Value readProperty(String path) { return ObjectPath::of(path)->readFrom(FlxG::state); }
static void writeProperty(String path, Value value) { ObjectPath::of(path)->writeTo(FlxG::state, value); }

// When elementOf finds nothing at the index, the script gets a null Value back and the property
// isn't looked up.
static Value readFromGroup(String group, int index, Value property) {
    const Value element = elementOf(member(group), index);
    return element.isNull() ? Value() : readFromElement(element, property);
}
static void writeToGroup(String group, int index, Value property, Value value) {
    writeToElement(elementOf(member(group), index), property, value);
}
static void removeFromGroup(String group, int index, bool keepAlive) {
    removeElement(member(group), index, keepAlive);
}

static int getColorFromHex(String color) { return colorFromText(color); }

// Takes pixels, where scaleObject takes factors. The hitbox is renewed afterwards because a
// sprite's width and height don't follow its scale by themselves. If the member isn't a sprite,
// nothing happens.
static void setGraphicSize(String name, int width, int height) {
    const Ref<FlxSprite> sprite = member(name).to<Ref<FlxSprite>>();
    if (!sprite) return;
    sprite->setGraphicSize(width, height);
    sprite->updateHitbox();
}
// Factors of the picture's own size: a frame 200 wide with x at 0.5 gets a hitbox 100 wide.
static void scaleObject(String name, double x, double y) {
    const Ref<FlxSprite> sprite = member(name).to<Ref<FlxSprite>>();
    if (!sprite) return;
    sprite->scale.set(x, y);
    sprite->updateHitbox();
}
static void updateHitbox(String name) {
    if (const Ref<FlxSprite> sprite = member(name).to<Ref<FlxSprite>>()) sprite->updateHitbox();
}

// The constructor adds each entry to the state under this name; a function above that isn't listed
// stays unknown to scripts.
static constexpr lua::NamedFunction FUNCTIONS[] = {
    {"getProperty", lua::bind<readProperty>},
    {"setProperty", lua::bind<writeProperty>},
    {"getPropertyFromGroup", lua::bind<readFromGroup>},
    {"setPropertyFromGroup", lua::bind<writeToGroup>},
    {"removeFromGroup", lua::bind<removeFromGroup>},
    {"getColorFromHex", lua::bind<getColorFromHex>},
    {"setGraphicSize", lua::bind<setGraphicSize>},
    {"scaleObject", lua::bind<scaleObject>},
    {"updateHitbox", lua::bind<updateHitbox>},
};

// ---- the script ----

EditorLua::EditorLua(String script) : lua(make<::lua::State>(*this)) {
    // A status other than 0 means failure, and the value is then the message. Dropping the state
    // leaves an object that can still be used: call gives Function_Continue and set does nothing.
    if (const ::lua::State::Outcome outcome = lua->load(script); outcome.status) {
        const String error = outcome.value.toText();
        lime::app::Application::current->window->alert(error, "Error on .LUA script!");
        trace("Error on .LUA script! " + error);
        lua = nullptr;
        return;
    }
    trace("Lua file loaded succesfully:" + script);
    // Variables and functions arrive after the load and before "onCreate", so a script can count
    // on them from "onCreate" on, but not while its file is being loaded.
    setStartingVariables();
    for (const ::lua::NamedFunction& function : FUNCTIONS) lua->add(function);
    DiscordClient::addLuaCallbacks(lua);
    call("onCreate", {});
}

// The values are taken once; a later change of tempo reaches the script only through set.
void EditorLua::setStartingVariables() {
    const ChartData song{PlaySession::SONG};
    const std::pair<const char*, Value> variables[] = {
        {"Function_Stop", Function_Stop},
        {"Function_Continue", Function_Continue},
        {"inChartEditor", true},
        {"curBpm", Conductor::bpm},
        {"bpm", song.bpm},
        {"scrollSpeed", song.speed},
        {"crochet", Conductor::crochet},
        {"stepCrochet", Conductor::stepCrochet},
        {"songLength", FlxG::sound->music ? FlxG::sound->music->length : 0},
        {"songName", song.song},
        {"screenWidth", FlxG::width},
        {"screenHeight", FlxG::height},
        {"downscroll", ClientPrefs::downScroll},
        {"middlescroll", ClientPrefs::middleScroll},
    };
    for (const auto& [name, value] : variables) set(name, value);
    // Makes sixteen names, "defaultPlayerStrumX0" to "defaultOpponentStrumY3". They hold 0, not
    // the places of the receptors.
    for (int lane = 0; lane < 4; ++lane)
        for (const char* place :
             {"defaultPlayerStrumX", "defaultPlayerStrumY", "defaultOpponentStrumX", "defaultOpponentStrumY"})
            set(String(place) + lane, 0);
}

// Function_Continue stands in for three cases: no script, an error, which is traced, and an event
// that returns nothing. The caller so never gets a null answer from an event.
Value EditorLua::call(String event, Array<> arguments) {
    if (!lua) return Function_Continue;
    const ::lua::State::Outcome outcome = lua->call(event, arguments);
    if (outcome.status) trace(event + ": " + outcome.value.toText());
    return outcome.status || outcome.value.isNull() ? Function_Continue : outcome.value;
}

void EditorLua::set(String variable, Value value) {
    if (lua) lua->set(variable, value);
}

bool EditorLua::getBool(String variable) const { return lua && lua->get(variable).text() == "true"; }

void EditorLua::stop() { lua = nullptr; } // closes at the end of the frame

} // namespace editors
