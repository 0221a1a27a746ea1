/*
 * Runs screens and the sub-screens on top of them. Requests to open or close wait until
 * carryOutSubStateRequest() ends the current sub-screen, then links, creates and announces the
 * next. A destroyed screen ends its sub-screen the same way, through endSubState().
 */
#include "flixel/FlxState.h"

#include "flixel/FlxCamera.h"
#include "flixel/FlxG.h"
#include "runtime/reflect.h"

namespace flixel {

util::FlxColor FlxState::get_bgColor() const { return FlxG::camera->bgColor; }
util::FlxColor FlxState::set_bgColor(util::FlxColor value) { return FlxG::camera->bgColor = value; }

// Whoever follows the sub-screens from here on comes to an end.
Ref<FlxSubState> FlxState::set_subState(Ref<FlxSubState> value) {
    // Checked before assigning, so an error leaves the old sub-screen in place.
    for (const FlxState* inner = value.get(); inner; inner = inner->openSub.get())
        if (inner == this) raise("A sub-screen can't lie in itself");
    return openSub = value;
}

Ref<FlxState> FlxState::makeAfresh(const Class* type, const Array<>& arguments) {
    const int count = arguments.isNull() ? 0 : arguments.length;
    return createInstance(type, count ? arguments.getBody()->data() : nullptr, count).to<Ref<FlxState>>();
}

void FlxState::openSubState(Ref<FlxSubState> sub) {
    if (sub == this) raise("A sub-screen can't open itself");
    // A later request replaces an earlier one.
    requestedSubState = sub;
    subStateRequested = true;
}

void FlxState::closeSubState() {
    requestedSubState = nullptr;
    subStateRequested = true;
}

void FlxState::endSubState() {
    Ref<FlxSubState> ending = subState;
    if (!ending) return;
    // Unlinked before the callback, so close() does nothing there. The callback runs before
    // destroy(), which clears it; the local references keep both alive.
    subState = nullptr;
    ending->parent = nullptr;
    Function callback = ending->closeCallback;
    callback();
    ending->destroy();
}

void FlxState::carryOutSubStateRequest() {
    if (!subStateRequested) return;
    // Cleared first, so requests made by the callbacks or create() survive for the next round.
    subStateRequested = false;
    Ref<FlxSubState> next = requestedSubState;
    requestedSubState = nullptr;
    if (next && next == subState) return;
    endSubState();
    if (!next) return;
    subState = next;
    next->parent = this;
    if (!next->created) {
        next->created = true;
        next->create();
    }
    next->openCallback();
}

void FlxState::destroy() {
    endSubState();
    // One that never opened may have something to say too: a fade still brings about its switch.
    if (Ref<FlxSubState> waiting = std::exchange(requestedSubState, nullptr)) waiting->destroy();
    FlxTypedGroup::destroy();
}

FlxSubState::FlxSubState(util::FlxColor bgColor) : background(bgColor) {}

void FlxSubState::close() {
    if (parent && parent->subState == this) parent->closeSubState();
}

void FlxSubState::draw() {
    // Filled before the members are drawn, so it covers what lies below but not them.
    if (background.alpha > 0) forEachCamera([this](FlxCamera& camera) { camera.fill(background); });
    FlxTypedGroup::draw();
}

void FlxSubState::destroy() {
    FlxState::destroy();
    closeCallback = openCallback = nullptr;
    parent = nullptr;
}

} // namespace flixel
