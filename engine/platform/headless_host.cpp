/*
 * Plays the machine around the game without a display or a user. Time is a number that moves only
 * in `nextEvent`, which jumps to the next event or frame without waiting, so a run doesn't depend
 * on the speed of the machine. Questions to the user are answered from lists filled beforehand,
 * and what the game shows or asks is recorded. A window is optional: until `openWindow` is called,
 * title, size and the rest are just remembered values.
 */
#include "platform/headless_host.h"
#include "platform/frame_pacer.h"
#include "platform/log.h"
#include "platform/window/gl_window.h"

#include <SDL.h>
#include <atomic>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <stdexcept>

namespace platform {

struct HeadlessHost::State {
    // In microseconds, as `date` shows by adding it to a time in them.
    std::atomic<std::int64_t> clock{0};
    FramePacer pacer;
    std::multimap<std::int64_t, Event> events; // equal times stay in the order of insertion

    // Null until `openWindow`; methods that use it check first.
    std::unique_ptr<GlWindow> window;
    std::string title;
    Position position{0, 0};
    Size size{1280, 720};
    bool fullscreen = false;

    // Without a value until `setClipboard`; the machine's own clipboard is not involved.
    std::optional<std::string> clipboard;
    std::string saveFolder;
};

HeadlessHost::HeadlessHost() : state(std::make_unique<State>()) {
    // Local dates in file names and texts have to be the same on every machine.
    setenv("TZ", "UTC", true);
    // Makes the C library take over the zone just set.
    tzset();
    std::string folder = (std::filesystem::temp_directory_path() / "saves-XXXXXX").string();
    // mkdtemp writes the real name over the six X, so `folder` is the path of the new folder
    // afterwards.
    if (!mkdtemp(folder.data())) throw std::runtime_error("No save folder at " + folder);
    state->saveFolder = folder;
}

HeadlessHost::~HeadlessHost() {
    if (state->window) {
        // The window needs SDL's video part, so it goes first. The quit answers the initialisation
        // in `openWindow`.
        state->window.reset();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    // With an error code the removal reports failure instead of throwing, which would end the
    // program in a destructor.
    std::error_code ignored;
    std::filesystem::remove_all(state->saveFolder, ignored);
}

std::int64_t HeadlessHost::now() const { return state->clock; }

std::int64_t HeadlessHost::date() const {
    constexpr std::int64_t noon = 1'704'110'400; // 2024-01-01 12:00 UTC
    // Adds the clock to a fixed noon, so a clock of 1'500'000 gives one and a half seconds past
    // twelve.
    return noon * 1'000'000 + now();
}

void HeadlessHost::inject(std::int64_t time, Event event) {
    // An event for the past is moved to the present, or it would turn the clock back. An event
    // that brings its own time keeps it, even when it is handed out later.
    time = std::max(time, now());
    if (event.time == 0) event.time = time;
    state->events.emplace(time, std::move(event));
}

std::optional<Event> HeadlessHost::nextEvent() {
    auto next = state->events.begin();
    // Events come first, including one at the very moment the frame is due. With a frame due at
    // 16'667 and an event at 10'000, the first call sets the clock to 10'000 and gives the event;
    // the second sets it to 16'667 and gives nothing, which tells the caller to run the frame.
    if (next == state->events.end() || next->first > state->pacer.due()) {
        state->clock = state->pacer.due();
        state->pacer.beginFrame(state->clock);
        return std::nullopt;
    }
    state->clock = next->first;
    // Moved out before `erase` destroys the entry.
    Event event = std::move(next->second);
    state->events.erase(next);
    return event;
}

void HeadlessHost::present() {
    // Counts without a window too.
    ++picturesShown;
    if (state->window) state->window->present();
}

double HeadlessHost::frameRate() const { return state->pacer.rate(); }
void HeadlessHost::setFrameRate(double framesPerSecond) { state->pacer.setRate(framesPerSecond); }

void HeadlessHost::openWindow(const WindowSettings& settings) {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // Ctrl+C ends a scenario at once
    // The override also wins over a driver named in the environment.
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
    state->window = std::make_unique<GlWindow>(settings);
    state->title = settings.title;
    // Takes the size that the window really got, which may differ from the settings.
    state->size = state->window->pixels();
    state->fullscreen = settings.fullscreen;
    setFrameRate(settings.frameRate);
}

std::string HeadlessHost::title() const { return state->title; }
void HeadlessHost::setTitle(const std::string& title) { state->title = title; }
Position HeadlessHost::position() const { return state->position; }
void HeadlessHost::setPosition(Position position) { state->position = position; }
bool HeadlessHost::fullscreen() const { return state->fullscreen; }
// Only remembered: the size stays and no resize event follows.
void HeadlessHost::setFullscreen(bool fullscreen) { state->fullscreen = fullscreen; }

Size HeadlessHost::size() const { return state->size; }

void HeadlessHost::resize(Size size) {
    // The window has its new size before the event is queued, so whoever handles the event finds
    // both in agreement. The event waits behind others already due at this time.
    if (state->window) state->window->replace(size);
    state->size = size;
    inject(now(), {.kind = EventKind::resize, .x = size.width, .y = size.height});
}

void HeadlessHost::alert(const std::string& message, const std::string& title) {
    log("Message box \"" + title + "\": " + message);
    messages.push_back({title, message, false});
}

bool HeadlessHost::ask(const std::string& message, const std::string& title) {
    // Takes the answers in order; once they run out, the answer is no.
    bool answer = !answers.empty() && answers.front();
    if (!answers.empty()) answers.erase(answers.begin());
    log("Question \"" + title + "\": " + message + (answer ? " Yes" : " No"));
    messages.push_back({title, message, true});
    return answer;
}

bool HeadlessHost::askForFile(const FileQuestion& question, bool saves) {
    // Without a prepared file the question counts as not asked, and no event follows. Otherwise
    // the file arrives through `nextEvent`, as it would from a dialog that answers later; `saves`
    // changes only the log.
    if (files.empty()) return false;
    log((saves ? "Asked where to save " : "Asked for a file, proposing ") + question.folder + "/" +
        question.name + ": " + files.front());
    inject(now(), {.kind = EventKind::fileAnswer, .text = files.front()});
    files.erase(files.begin());
    return true;
}

std::optional<std::string> HeadlessHost::clipboard() const { return state->clipboard; }
void HeadlessHost::setClipboard(const std::string& text) { state->clipboard = text; }
std::string HeadlessHost::saveFolder() const { return state->saveFolder; }

bool HeadlessHost::launchBrowser(const std::string& address) {
    // The address is only recorded; no browser starts.
    addresses.push_back(address);
    return true;
}

} // namespace platform
