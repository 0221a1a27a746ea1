#include "platform/window/event_ages.h"

#include <SDL_syswm.h>
#include <SDL_timer.h>
#include <chrono>
#include <utility>

namespace platform {

std::int64_t ageOf(std::uint32_t moment, std::int64_t clock) {
    constexpr std::int64_t longest = 10'000'000;
    const auto passed =
        std::int32_t(std::uint32_t(clock / 1000) - moment); // right when the count starts over, too
    const std::int64_t age =
        passed * std::int64_t(1000) + clock % 1000 - 500; // the middle of its millisecond
    return passed < 0 || age > longest ? 0 : std::max<std::int64_t>(age, 0);
}

static std::optional<std::uint32_t> timeOfKey(const SDL_SysWMmsg& message) {
#ifdef SDL_VIDEO_DRIVER_X11
    const XEvent& event = message.msg.x11.event;
    if (message.subsystem == SDL_SYSWM_X11 && (event.type == KeyPress || event.type == KeyRelease))
        return std::uint32_t(event.xkey.time);
#endif
    return std::nullopt;
}

std::int64_t EventAges::of(const SDL_Event& event) {
    using namespace std::chrono;
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE); // on top of SDL 3 this ends whenever gamepads or sound start
    if (event.type == SDL_SYSWMEVENT) keyMoved = timeOfKey(*event.syswm.msg);
    const bool isKey = event.type == SDL_KEYDOWN || event.type == SDL_KEYUP;
    if (const auto moment = isKey ? std::exchange(keyMoved, std::nullopt) : std::nullopt) {
        // Servers count their milliseconds on the clock that all programs of a machine share.
        return ageOf(*moment, duration_cast<microseconds>(steady_clock::now().time_since_epoch()).count());
    }
    return ageOf(event.common.timestamp, std::int64_t(SDL_GetTicks64()) * 1000 + 500);
}

} // namespace platform
