/*
 * Runs the game's window, input, clocks and desktop services on top of SDL. The centre is
 * nextEvent: it waits until the pacer says that a frame is due, hands out one event per call and
 * returns nothing when the frame should be drawn. Raw events go to the gamepads first and then to
 * State::translate, and get a time on the clock of now(). openWindow comes before the methods that
 * need a window; until then handle() is null. A file dialog runs beside the game, and its answer
 * arrives as an event.
 */
#include "platform/window/sdl_host.h"
#include "platform/frame_pacer.h"
#include "platform/log.h"
#include "platform/window/event_ages.h"
#include "platform/window/file_dialog_program.h"
#include "platform/window/gamepads.h"
#include "platform/window/gl_window.h"
#include "platform/window/message_box.h"
#include "platform/window/sdl_codes.h"

#include <SDL.h>
#include <chrono>
#include <cstdlib>
#include <map>
#include <stdexcept>
#include <thread>
#include <utility>

namespace platform {

using namespace std::chrono;

struct SdlHost::State {
    // The zero of now(), and so of event times and of the pacer's moments.
    steady_clock::time_point start = steady_clock::now();
    FramePacer pacer;
    bool lastEvents = false; // the frame is due, only what waits already is still delivered
    std::unique_ptr<GlWindow> window;
    // Stays null when SDL can't start its gamepad part; the game then runs without them.
    std::unique_ptr<Gamepads> gamepads;
    EventAges ages;
    // Set while a question is open; nextEvent clears it together with the answer or on quitting.
    std::unique_ptr<FileDialogProgram> fileDialog;

    SDL_Window* handle() const { return window ? window->window() : nullptr; }
    std::map<SDL_Scancode, std::optional<int>> pressedAs; // the layout may change while a key is held
    std::optional<Event> translate(const SDL_Event& event);
    Event mouseEvent(EventKind kind, int x, int y, int button = 0) const;
};

SdlHost::SdlHost() : state(std::make_unique<State>()) {}

// The members of State would die only after this body, when SDL's video part is already shut down.
// So the window and gamepads go first by hand.
SdlHost::~SdlHost() {
    state->gamepads.reset();
    state->window.reset();
    SDL_QuitSubSystem(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER);
}

// Microseconds on a steady clock, so a change of the system's time can't make frames or events
// jump. date() is the one that follows the calendar.
std::int64_t SdlHost::now() const {
    return duration_cast<microseconds>(steady_clock::now() - state->start).count();
}

std::int64_t SdlHost::date() const {
    return duration_cast<microseconds>(system_clock::now().time_since_epoch()).count();
}

// Waits for an event until the given moment. The system wakes sleepers only about every millisecond when they
// wait for events, so the last stretch is slept in short naps with a look at the queue between them.
static bool waitForEvent(SDL_Event& event, microseconds left) {
    // With 10 ms left SDL waits 8 + 1 = 9 ms, and short naps cover the rest. The added 1 matters
    // at 2.5 ms, where the difference is cut to 0: a timeout of 0 would return at once and make
    // the caller spin.
    constexpr microseconds coarse = 2ms, nap = 250us;
    if (left > coarse)
        return SDL_WaitEventTimeout(&event, duration_cast<milliseconds>(left - coarse).count() + 1);
    if (SDL_PollEvent(&event)) return true;
    std::this_thread::sleep_for(std::min(left, nap));
    // Tells the caller only that nothing was read; it computes the time left anew and comes back.
    return false;
}

// Call it until it returns nothing, then draw: that result also starts the pacer's next frame. The
// dialog is asked once per call, before the queue, and is dropped with its answer, so that the
// answer is delivered once.
std::optional<Event> SdlHost::nextEvent() {
    if (std::optional<Event> answer = state->fileDialog ? state->fileDialog->answer() : std::nullopt) {
        state->fileDialog = nullptr;
        answer->time = now();
        return answer;
    }
    SDL_Event raw;
    for (;;) {
        // Computed in each round, since waits that end early and events that mean nothing to the
        // game both lead back here.
        microseconds left(state->pacer.due() - now());
        if (left > 0us && !state->lastEvents) {
            if (!waitForEvent(raw, left)) continue;
        } else {
            // Once the frame is due, the queue is filled one last time and then only emptied, so a
            // steady stream of mouse moves can't hold the frame back. The flag outlives the call:
            // with three usable events waiting, three calls return them and the fourth ends the
            // frame.
            if (!std::exchange(state->lastEvents, true)) SDL_PumpEvents();
            if (SDL_PeepEvents(&raw, 1, SDL_GETEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) < 1) break;
        }
        // The exchange clears fileDialog, so when the quit pushed back here is read again, it
        // passes this branch and becomes a close event.
        if (raw.type == SDL_QUIT && std::exchange(state->fileDialog, nullptr)) {
            // First the dialog closes, without an answer: the game may stay, and would wait for one.
            SDL_PushEvent(&raw);
            return Event{.kind = EventKind::fileAnswer, .time = now()};
        }
        const std::int64_t age = state->ages.of(raw);
        std::optional<Event> event = state->gamepads ? state->gamepads->translate(raw) : std::nullopt;
        if (!event) event = state->translate(raw);
        if (!event) continue;
        // The event gets the moment when it happened, not the one when it was read: with an age of
        // 3000 at time 50000 it is 47000.
        event->time = now() - age;
        return event;
    }
    state->lastEvents = false;
    state->pacer.beginFrame(now());
    return std::nullopt;
}

Event SdlHost::State::mouseEvent(EventKind kind, int x, int y, int button) const {
    int width, height;
    SDL_GetWindowSize(handle(), &width, &height);
    // SDL gives the mouse in window units, while the game counts pixels. In a window 800 units and
    // 1200 pixels wide, x = 100 becomes 100 * 1200 / 800 = 150.
    Size pixels = window->pixels();
    return {.kind = kind, .code = button, .x = x * pixels.width / width, .y = y * pixels.height / height};
}

std::optional<Event> SdlHost::State::translate(const SDL_Event& event) {
    switch (event.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP: {
        // Only a fresh press looks up the code; repeats and the release reuse it, so the game sees
        // the same key go up that went down. A release without a known press finds an empty entry
        // and is dropped.
        std::optional<int>& code = pressedAs[event.key.keysym.scancode];
        if (event.type == SDL_KEYDOWN && !event.key.repeat) code = codeOf(event.key.keysym);
        if (!code) return std::nullopt;
        EventKind kind = event.type == SDL_KEYDOWN ? EventKind::keyDown : EventKind::keyUp;
        return Event{.kind = kind, .code = *code, .repeat = event.key.repeat != 0};
    }
    case SDL_TEXTINPUT: return Event{.kind = EventKind::text, .text = event.text.text};
    case SDL_MOUSEMOTION: return mouseEvent(EventKind::mouseMove, event.motion.x, event.motion.y);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
        if (event.button.button > SDL_BUTTON_RIGHT) return std::nullopt;
        EventKind kind = event.type == SDL_MOUSEBUTTONDOWN ? EventKind::mouseDown : EventKind::mouseUp;
        // Left, middle and right become 0, 1 and 2; further buttons were dropped above.
        return mouseEvent(kind, event.button.x, event.button.y, event.button.button - SDL_BUTTON_LEFT);
    }
    case SDL_MOUSEWHEEL: return Event{.kind = EventKind::mouseWheel, .x = event.wheel.x, .y = event.wheel.y};
    case SDL_QUIT: return Event{.kind = EventKind::close};
    case SDL_WINDOWEVENT: break;
    default: return std::nullopt;
    }
    switch (event.window.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: {
        // The size is asked anew because the event carries window units, not pixels.
        Size size = window->pixels();
        return Event{.kind = EventKind::resize, .x = size.width, .y = size.height};
    }
    case SDL_WINDOWEVENT_EXPOSED: return Event{.kind = EventKind::uncovered};
    case SDL_WINDOWEVENT_FOCUS_GAINED: return Event{.kind = EventKind::focusGained};
    case SDL_WINDOWEVENT_FOCUS_LOST: return Event{.kind = EventKind::focusLost};
    default: return std::nullopt;
    }
}

// Only fills SDL's queue; nextEvent takes the events out later.
void SdlHost::lookForInput() { SDL_PumpEvents(); }

bool SdlHost::isSeen() const {
    // A window covered by others still counts as seen.
    return !(SDL_GetWindowFlags(state->handle()) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
}

void SdlHost::present() {
    if (state->window) state->window->present();
}

double SdlHost::frameRate() const { return state->pacer.rate(); }
void SdlHost::setFrameRate(double framesPerSecond) { state->pacer.setRate(framesPerSecond); }

void SdlHost::openWindow(const WindowSettings& settings) {
    SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1"); // input methods show themselves what isn't finished yet
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
    // Without a display SDL draws for nobody, and the game would run unseen. Whoever wants that says so.
    if (!SDL_GetHint(SDL_HINT_VIDEODRIVER) && SDL_GetCurrentVideoDriver() == std::string_view("offscreen"))
        throw std::runtime_error("No display");
    state->window = std::make_unique<GlWindow>(settings);
    setFrameRate(settings.frameRate);
    setTextInput(false); // SDL begins with it on

    // Gamepads are optional: a failure here is logged, while one of the display or window throws.
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) == 0) state->gamepads = std::make_unique<Gamepads>();
    else log(std::string("No gamepads: ") + SDL_GetError());
}

std::string SdlHost::title() const { return state->window ? SDL_GetWindowTitle(state->handle()) : ""; }
void SdlHost::setTitle(const std::string& title) { SDL_SetWindowTitle(state->handle(), title.c_str()); }

Position SdlHost::position() const {
    Position position{0, 0};
    SDL_GetWindowPosition(state->handle(), &position.x, &position.y);
    return position;
}

void SdlHost::setPosition(Position position) {
    SDL_SetWindowPosition(state->handle(), position.x, position.y);
}

Size SdlHost::size() const { return state->window ? state->window->pixels() : Size{0, 0}; }
void SdlHost::resize(Size size) { SDL_SetWindowSize(state->handle(), size.width, size.height); }

// Where the window's content can go: the screen without panels, less the window's frame. With a
// usable area of 1920 x 1050 at (0, 30), a title bar of 25 and edges of 1, the result is 1918 x
// 1024 at (1, 55).
Area SdlHost::room() const {
    constexpr SDL_Rect endless{0, 0, 1 << 20, 1 << 20};
    SDL_Rect screen;
    if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(state->handle()), &screen) != 0)
        screen = endless;
    int top = 0, left = 0, bottom = 0, right = 0; // stay so where the desktop doesn't tell
    SDL_PumpEvents();                             // a new window learns of its frame
    SDL_GetWindowBordersSize(state->handle(), &top, &left, &bottom, &right);
    return {screen.x + left, screen.y + top, screen.w - left - right, screen.h - top - bottom};
}

bool SdlHost::fullscreen() const {
    // This flag includes the bit of plain fullscreen, so either form gives true.
    return SDL_GetWindowFlags(state->handle()) & SDL_WINDOW_FULLSCREEN_DESKTOP;
}

void SdlHost::setFullscreen(bool fullscreen) {
    SDL_SetWindowFullscreen(state->handle(), fullscreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void SdlHost::setCursorVisible(bool visible) { SDL_ShowCursor(visible ? SDL_ENABLE : SDL_DISABLE); }
void SdlHost::setTextInput(bool active) {
    if (!active) return SDL_StopTextInput();
    SDL_Rect place{0, 0, 1, 20}; // a field is clicked before it is typed into: input methods open there
    SDL_GetMouseState(&place.x, &place.y);
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}
std::string SdlHost::keyLabel(int code) const { return labelOf(code); }

void SdlHost::alert(const std::string& message, const std::string& title) {
    showAlert(state->handle(), message, title);
}

bool SdlHost::ask(const std::string& message, const std::string& title) {
    return askYesNo(state->handle(), message, title);
}

// Then one click puts a dialog behind it, where nobody finds it, and tiling desktops open it there.
static bool fillsScreen(SDL_Window* window) {
    // Compared with the whole screen, so a maximized window beside a panel doesn't count. If the
    // bounds can't be read, the screen stays 0 x 0 and the window counts as filling it.
    SDL_Rect screen{}, shown{};
    SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(window), &screen);
    SDL_GetWindowSize(window, &shown.w, &shown.h);
    return shown.w >= screen.w && shown.h >= screen.h;
}

// True means only that the dialog is open; the choice comes later from nextEvent. On false no
// answer will follow.
bool SdlHost::askForFile(const FileQuestion& question, bool saves) {
    if (fillsScreen(state->handle())) return false;
    state->fileDialog = FileDialogProgram::open(question, saves);
    return state->fileDialog != nullptr;
}

std::optional<std::string> SdlHost::clipboard() const {
    if (!SDL_HasClipboardText()) return std::nullopt;
    // SDL allocates the text, so SDL_free must release it, which happens after the string has
    // copied it.
    std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? std::optional<std::string>(text.get()) : std::nullopt;
}

void SdlHost::setClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

std::string SdlHost::saveFolder() const {
    // A relative path there doesn't count, says the standard of the desktops.
    if (const char* folder = std::getenv("XDG_DATA_HOME"); folder && folder[0] == '/') return folder;
    const char* home = std::getenv("HOME");
    // Without HOME the path is relative to the working folder.
    return std::string(home ? home : ".") + "/.local/share";
}

bool SdlHost::launchBrowser(const std::string& address) {
    // Starts the desktop's opener with the address as its one argument; no shell reads it.
    if (SDL_OpenURL(address.c_str()) == 0) return true;
    log("No browser for " + address + ": " + SDL_GetError());
    return false;
}

} // namespace platform
