#pragma once
#include "platform/host.h"

#include <SDL_events.h>
#include <SDL_gamecontroller.h>
#include <thread>
#include <vector>

namespace platform {

// The gamepads that are plugged in, each in the slot that it keeps until it is taken out.
class Gamepads {
  public:
    ~Gamepads();
    // The event in the game's terms; nothing when it is none of a gamepad, or one that the game doesn't use.
    std::optional<Event> translate(const SDL_Event& event);

  private:
    std::optional<Event> add(int device);
    std::optional<int> slotOf(SDL_JoystickID id) const;

    std::vector<SDL_GameController*> slots; // null: free
    std::jthread watch;                     // while there are any
};

} // namespace platform
