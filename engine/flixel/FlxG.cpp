/*
 * Holds the single instances that the rest of the engine reaches through FlxG, and forwards calls
 * to the running game and its window. Screen requests are only noted in the game, whose next step
 * carries them out. The save object that scripts get is kept apart from the game's own, and the
 * overlap test walks through nested groups until it has pairs to compare.
 */
#include "flixel/FlxG.h"

#include "flixel/FlxGame.h"
#include "flixel/input/FlxGamepad.h"
#include "flixel/input/FlxMouse.h"
#include "flixel/input/InputFocus.h"
#include "flixel/math/FlxRandom.h"
#include "flixel/system/frontEnds/FrontEnds.h"
#include "flixel/system/frontEnds/SoundFrontEnd.h"
#include "flixel/util/FlxSave.h"
#include "lime/app/Application.h"
#include "openfl/Lib.h"
#include "runtime/script_call.h"
#include "runtime/script_rights.h"

namespace flixel {

Ref<FlxGame> FlxG::game;
Ref<FlxState> FlxG::state;
Ref<FlxCamera> FlxG::camera;
Ref<openfl::display::Stage> FlxG::stage;
Ref<util::FlxSave> FlxG::save;
Ref<math::FlxRandom> FlxG::random;
Ref<math::FlxRect> FlxG::worldBounds;
Ref<system::frontEnds::CameraFrontEnd> FlxG::cameras;
Ref<system::frontEnds::BitmapFrontEnd> FlxG::bitmap;
Ref<system::frontEnds::SoundFrontEnd> FlxG::sound;
Ref<system::frontEnds::InputFrontEnd> FlxG::inputs;
Ref<system::frontEnds::SignalFrontEnd> FlxG::signals;
Ref<input::keyboard::FlxKeyboard> FlxG::keys;
Ref<input::mouse::FlxMouse> FlxG::mouse;
Ref<input::InputFocus> FlxG::focus;
Ref<input::gamepad::FlxGamepadManager> FlxG::gamepads;

// `standsFor` is the game's slot for which `save` was made or set. Once FlxG::save is another
// object the two differ, and get_save makes a new one.
static struct {
    Ref<util::FlxSave> save, standsFor;
} ofScripts;

Ref<util::FlxSave> FlxG::get_save() {
    if (ofScripts.save && ofScripts.standsFor == save) return ofScripts.save;
    GameRights rights; // the game's slot
    ofScripts = {make<util::FlxSave>(), save};
    // The new object opens the same record as the game's slot. Without a slot it stays unbound,
    // and is replaced as soon as there is one.
    if (save) ofScripts.save->bind(save->name, save->path);
    return ofScripts.save;
}
// Changes only what scripts see; FlxG::save stays as it is. Null is ignored.
Ref<util::FlxSave> FlxG::set_save(Ref<util::FlxSave> value) {
    if (value) ofScripts = {value, save};
    return value;
}

static int updateFramerate = 60;

int FlxG::get_drawFramerate() { return game ? game->framerate : 60; }
int FlxG::set_drawFramerate(int framesPerSecond) {
    // At least 1 is kept, so 0 is stored as 1, while the caller gets back the number it passed.
    game->framerate = std::max(framesPerSecond, 1);
    lime::app::Application::current->window->frameRate = game->framerate;
    return framesPerSecond;
}
int FlxG::get_updateFramerate() { return updateFramerate; }
int FlxG::set_updateFramerate(int framesPerSecond) { return updateFramerate = framesPerSecond; }
bool FlxG::get_fullscreen() { return lime::app::Application::current->window->fullscreen; }
bool FlxG::set_fullscreen(bool fullscreen) {
    return lime::app::Application::current->window->fullscreen = fullscreen;
}

void FlxG::switchState(Ref<FlxState> next) { game->requestState(next); }
// The new screen object is made right here, so there must be a current state; its create() waits
// for the switch.
void FlxG::resetState() { game->requestState(FlxState::makeAfresh(classOf(state.get()), state->madeWith)); }
void FlxG::resetGame() { game->requestReset(); }

static bool overlaps(const Ref<FlxBasic>& a, const Ref<FlxBasic>& b, const Function& onOverlap) {
    if (!a || !b || !a->exists || !b->exists) return false;
    const Level level;
    // The copy lets a callback add or remove members during the walk. Null means "not a group",
    // while an empty group gives an empty array and so no overlap.
    auto members = [](const Ref<FlxBasic>& object) -> Array<Ref<FlxBasic>> {
        if (Ref<group::FlxTypedGroup> group = cast<group::FlxTypedGroup>(object))
            return group->members.copy();
        return nullptr;
    };
    bool any = false;
    if (Array<Ref<FlxBasic>> inner = members(a); !inner.isNull()) {
        // `|=` doesn't stop at the first hit, so each pair gets its callback: groups of 2 and 3
        // plain objects make 6 tests. `a` is unpacked before `b`, which keeps the callback's
        // arguments in the caller's order.
        for (const Ref<FlxBasic>& member : inner) any |= overlaps(member, b, onOverlap);
        return any;
    }
    if (Array<Ref<FlxBasic>> inner = members(b); !inner.isNull()) {
        for (const Ref<FlxBasic>& member : inner) any |= overlaps(a, member, onOverlap);
        return any;
    }
    Ref<FlxObject> object = cast<FlxObject>(a);
    if (!object || !object->overlaps(b)) return false;
    onOverlap(a, b);
    return true;
}

bool FlxG::overlap(Ref<FlxBasic> a, Ref<FlxBasic> b, Function onOverlap) { return overlaps(a, b, onOverlap); }

Ref<openfl::display::DisplayObject> FlxG::addChildBelowMouse(Ref<openfl::display::DisplayObject> child, int) {
    return game->addChild(child);
}
Ref<openfl::display::DisplayObject> FlxG::removeChild(Ref<openfl::display::DisplayObject> child) {
    return game->removeChild(child);
}
void FlxG::openURL(String url, String target) { openfl::Lib::getURL(url, target); }

} // namespace flixel
