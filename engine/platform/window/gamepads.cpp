/*
 * Keeps track of opened gamepads and turns SDL's controller events into the game's own. A pad's
 * place in the slot list is its number in those events, so places are emptied and reused but never
 * removed. While at least one slot is taken, a background thread makes SDL look at the devices
 * about every millisecond.
 */
#include "platform/window/gamepads.h"
#include "platform/log.h"
#include "platform/window/sdl_codes.h"

#include <SDL_error.h>
#include <algorithm>
#include <chrono>
#include <utility>

namespace platform {

// SDL gives events the time at which it comes upon them, and while a picture is drawn nobody else makes it look.
static void watchButtons(std::stop_token end) {
    for (; !end.stop_requested(); std::this_thread::sleep_for(std::chrono::milliseconds(1)))
        SDL_JoystickUpdate();
}

Gamepads::~Gamepads() {
    // Assigning an empty thread asks the old one to stop and waits for it, so it is gone before
    // the pads are closed.
    watch = {};
    for (SDL_GameController* pad : slots)
        if (pad) SDL_GameControllerClose(pad);
}

static SDL_JoystickID idOf(SDL_GameController* pad) {
    return SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(pad));
}

std::optional<int> Gamepads::slotOf(SDL_JoystickID id) const {
    auto holds = [id](SDL_GameController* pad) { return pad && idOf(pad) == id; };
    auto slot = std::ranges::find_if(slots, holds);
    return slot == slots.end() ? std::nullopt : std::optional(int(slot - slots.begin()));
}

std::optional<Event> Gamepads::add(int device) {
    SDL_GameController* pad = SDL_GameControllerOpen(device);
    if (!pad) return log(std::string("A gamepad can't be used: ") + SDL_GetError()), std::nullopt;
    // SDL counts how often a pad is opened; this close undoes only the second opening.
    if (slotOf(idOf(pad))) return SDL_GameControllerClose(pad), std::nullopt; // announced twice
    auto slot = std::ranges::find(slots, nullptr);
    // The first free slot is taken: {A, null, C} puts the new pad at 1, {A, B} at 2. Inserting may
    // move the list, so the iterator is renewed.
    if (slot == slots.end()) slot = slots.insert(slot, nullptr);
    *slot = pad;
    if (!watch.joinable()) watch = std::jthread(watchButtons);
    return Event{.kind = EventKind::gamepadAdded, .pad = int(slot - slots.begin())};
}

std::optional<Event> Gamepads::translate(const SDL_Event& event) {
    // Here `which` is a device index, good only for opening. In the events below it is the
    // instance id that slots are searched by.
    if (event.type == SDL_CONTROLLERDEVICEADDED) return add(event.cdevice.which);
    if (event.type < SDL_CONTROLLERAXISMOTION || event.type > SDL_CONTROLLERDEVICEREMOVED)
        return std::nullopt;
    std::optional<int> slot = slotOf(event.cdevice.which); // stands at the same place in all of them
    if (!slot) return std::nullopt;

    Event result{.pad = *slot};
    switch (event.type) {
    case SDL_CONTROLLERDEVICEREMOVED:
        SDL_GameControllerClose(std::exchange(slots[*slot], nullptr));
        // The last pad has gone, so the thread ends; adding another starts a new one.
        if (std::ranges::count(slots, nullptr) == std::ssize(slots)) watch = {};
        result.kind = EventKind::gamepadRemoved;
        return result;
    case SDL_CONTROLLERAXISMOTION:
        result.kind = EventKind::gamepadAxis;
        result.axis = GamepadAxis(event.caxis.axis); // the same order
        // The range is lopsided: -32768 / 32767 falls just below -1 and is raised to it.
        result.value = std::max(event.caxis.value / 32767.0f, -1.0f);
        return result;
    default:
        std::optional<int> code = codeOf(SDL_GameControllerButton(event.cbutton.button));
        if (!code) return std::nullopt;
        result.kind = event.type == SDL_CONTROLLERBUTTONDOWN ? EventKind::gamepadDown : EventKind::gamepadUp;
        result.code = *code;
        return result;
    }
}

} // namespace platform
