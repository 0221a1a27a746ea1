/*
 * Turns host events into calls on widgets and on the one object that has the keys, and answers
 * whether a widget claimed the event. Each frame startDrawing() empties `places`, widgets fill it
 * through shows() and renew their hold on the keys through takeKeys(), and endDrawing() drops
 * whoever failed to appear. Events that come between two drawings are therefore tested against the
 * places of the last one. A press sets `holder`, which gets the moves and the release wherever the
 * pointer goes.
 */
#include "flixel/input/InputFocus.h"

#include "flixel/FlxCamera.h"
#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "flixel/system/frontEnds/FrontEnds.h"
#include "flixel/ui/Widget.h"
#include "platform/host.h"
#include "platform/keys.h"

namespace flixel::input {

using platform::EventKind;
using ui::Widget;

bool InputFocus::deliver(const platform::Event& event) {
    switch (event.kind) {
    case EventKind::mouseMove: movePointer(event.x, event.y); return false;
    // The pointer is moved first so that `under` fits this event's position. Other buttons press
    // nothing, but still count as the widget's when one is under the pointer.
    case EventKind::mouseDown: movePointer(event.x, event.y); return event.code == 0 ? press() : bool(under);
    case EventKind::mouseUp: movePointer(event.x, event.y); return event.code == 0 && endPress();
    case EventKind::mouseWheel: return taker && taker->takeWheel(event.y);
    case EventKind::keyDown: return pressKey(event.code, event.repeat);
    // True only for a key whose press the taker accepted, so the screen gets the releases of just
    // those presses that it saw.
    case EventKind::keyUp: watchModifiers(event.code, false); return takersKeys.erase(event.code) > 0;
    case EventKind::text:
        if (taker) taker->takeText(event.text);
        return true;
    case EventKind::focusLost:
        takersKeys.clear();
        shift = control = false;
        cancelPress();
        return false;
    default: return false;
    }
}

// ---- pointer ----

void InputFocus::startDrawing() {
    places.clear();
    takerDraws = false;
}

void InputFocus::shows(Widget& widget, FlxCamera& camera) { places.push_back({&widget, &camera}); }

void InputFocus::endDrawing() {
    // The list is emptied before it runs, so a drawLast() made inside one of these functions waits
    // for the next frame instead of changing the list being walked. They run before the checks
    // below because they may still call shows() or takeKeys().
    for (const Function& draw : std::exchange(lastToDraw, {})) draw();
    if (taker && !takerDraws) setTaker(nullptr, nullptr);
    if (holder && !find(holder.get())) cancelPress();
    lookUnderPointer();
}

// Forgets widgets and taker without calling pointerUp() or loseKeys(), unlike cancelPress() and
// setTaker().
void InputFocus::reset() {
    places.clear();
    under = holder = nullptr;
    if (taker) platform::host().setTextInput(false);
    taker = nullptr, takerObject = nullptr;
}

// The camera's view, the other way round, see FlxCamera.
InputFocus::Spot InputFocus::toWidget(const Place& place) const {
    const FlxCamera& camera = *place.camera;
    const Widget& widget = *place.widget;
    const double grown = camera.zoom - 1;
    // Zoom works around the middle of the camera. With a camera at 0, 1280 wide and zoom 2,
    // pointer 640 gives (640 + 640) / 2 = 640, while pointer 0 gives 320, the left edge of what is
    // visible. Scroll and the widget's own position are applied after that.
    return {(pointerX - camera.x + camera.width * grown / 2) / camera.zoom +
                camera.scroll.x * widget.scrollFactor.x - widget.x,
            (pointerY - camera.y + camera.height * grown / 2) / camera.zoom +
                camera.scroll.y * widget.scrollFactor.y - widget.y};
}

const InputFocus::Place* InputFocus::find(const Widget* widget) const {
    for (const Place& place : places)
        if (place.widget == widget) return &place;
    return nullptr;
}

// Later cameras lie above earlier ones, and within a camera the last drawn widget wins, hence both
// loops run backwards. The result points into `places` and is valid only until that list changes.
const InputFocus::Place* InputFocus::topmost() const {
    const Array<Ref<FlxCamera>> cameras = FlxG::cameras->list;
    for (int i = cameras.length - 1; i >= 0; --i)
        for (auto place = places.rbegin(); place != places.rend(); ++place) {
            // A widget may have been hidden or removed since it was drawn, so its flags are asked
            // again.
            if (place->camera != cameras[i] || !place->widget->exists || !place->widget->visible) continue;
            const Spot spot = toWidget(*place);
            if (place->widget->isAt(spot.x, spot.y)) return &*place;
        }
    return nullptr;
}

void InputFocus::lookUnderPointer() {
    const Place* top = topmost();
    under = top ? top->widget : nullptr;
}

void InputFocus::movePointer(int windowX, int windowY) {
    pointerX = (windowX - FlxG::game->x) / FlxG::game->scale();
    pointerY = (windowY - FlxG::game->y) / FlxG::game->scale();
    lookUnderPointer();
    if (const Place* held = holder ? find(holder.get()) : nullptr) {
        const Spot spot = toWidget(*held);
        // The extra reference keeps the widget alive should its handler lead to `holder` being
        // cleared.
        Ref<Widget>(holder)->pointerMoved(spot.x, spot.y);
    }
}

bool InputFocus::press() {
    // Both references outlast the calls below, which may replace `under` or the taker.
    Ref<Widget> target = under;
    Ref<FlxBasic> alive = takerObject;
    // A press that the taker keeps for itself has no holder, so the flag makes endPress() claim
    // the matching release as well.
    if (taker && taker->takePress(target.get())) return swallowsRelease = true;
    if (!target) return false;
    holder = target;
    if (const Place* place = find(target.get())) {
        const Spot spot = toWidget(*place);
        target->pointerDown(spot.x, spot.y);
    }
    return true;
}

bool InputFocus::endPress() {
    // `holder` is empty before pointerUp() runs, so isHolding() is already false inside the
    // handler. The argument is true only if the pointer is still over the widget that was pressed.
    if (Ref<Widget> released = std::exchange(holder, nullptr)) {
        released->pointerUp(under == released);
        return true;
    }
    return std::exchange(swallowsRelease, false);
}

void InputFocus::cancelPress() {
    if (Ref<Widget> held = std::exchange(holder, nullptr)) held->pointerUp(false);
}

// ---- keys ----

void InputFocus::setTaker(KeyTaker* next, FlxBasic* object) {
    // takeKeys() is repeated in every frame, so the usual call ends here without touching text
    // input.
    if (next == taker) return;
    KeyTaker* before = taker;
    Ref<FlxBasic> alive = takerObject;
    // The new taker is in place before the old one hears loseKeys(). If that one answers with
    // giveKeysBack(), it no longer matches `taker` and can't take the keys from its successor.
    // `alive` holds the old object until then.
    taker = next, takerObject = object;
    platform::host().setTextInput(next && next->wantsText());
    if (before) before->loseKeys();
}

void InputFocus::takeKeys(KeyTaker& next, FlxBasic& object) {
    setTaker(&next, &object);
    takerDraws = true;
}

void InputFocus::giveKeysBack(KeyTaker& from) {
    if (taker == &from) setTaker(nullptr, nullptr);
}

void InputFocus::watchModifiers(int code, bool isDown) {
    const std::string_view name = platform::keyName(code);
    if (name == "SHIFT") shift = isDown;
    if (name == "CONTROL") control = isDown;
}

// The key that ends the typing stays the taker's until it is released.
bool InputFocus::pressKey(int code, bool repeats) {
    watchModifiers(code, true);
    // A key that was already down when the taker got the keys goes on belonging to the screen: its
    // repeats are not typed.
    if (repeats && !takersKeys.contains(code)) return false;
    Ref<FlxBasic> alive = takerObject;
    if (taker && taker->takeKey({code, platform::keyName(code), repeats, shift, control}))
        takersKeys.insert(code);
    return takersKeys.contains(code);
}

} // namespace flixel::input
