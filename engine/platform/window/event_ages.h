#pragma once
#include <SDL_events.h>
#include <cstdint>
#include <optional>

namespace platform {

// Microseconds since a clock of whole milliseconds showed `moment`; `clock` is what it shows now, in
// microseconds. 0 when it can't have shown that: the moment is from the clock of another machine.
std::int64_t ageOf(std::uint32_t moment, std::int64_t clock);

// Tells how long ago events happened. SDL notes when it comes upon them, which may be late; but an X server says
// when a key moved.
class EventAges {
  public:
    // In microseconds. Wants to see every event, in the order of the queue.
    std::int64_t of(const SDL_Event& event);

  private:
    std::optional<std::uint32_t> keyMoved; // the key of the next event, in milliseconds of the X server
};

} // namespace platform
