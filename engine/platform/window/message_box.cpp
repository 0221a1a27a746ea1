#include "platform/window/message_box.h"
#include "platform/log.h"

#include <SDL_error.h>
#include <SDL_messagebox.h>
#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <pthread.h>
#include <span>
#include <unistd.h>
#include <vector>

namespace platform {

// ---- the text ----

static bool beginsLetter(char c) { return (c & 0xC0) != 0x80; }
static size_t countLetters(std::string_view text) { return std::ranges::count_if(text, beginsLetter); }

static std::vector<std::string> breakLines(std::string_view text) {
    constexpr size_t LONGEST = 100;
    std::vector<std::string> lines(1);
    size_t letters = 0; // of the last line
    for (const char c : text) {
        if (c == '\n') {
            lines.emplace_back();
            letters = 0;
        } else if (c != '\r') {
            if (beginsLetter(c) && letters++ == LONGEST) {
                const size_t space = lines.back().rfind(' ');
                const std::string word = space == std::string::npos ? "" : lines.back().substr(space + 1);
                if (space != std::string::npos) lines.back().resize(space);
                lines.push_back(word);
                letters = countLetters(word) + 1;
            }
            lines.back() += c;
        }
    }
    return lines;
}

std::string inBox(std::string_view message) {
    constexpr size_t MOST = 24, AT_THE_END = 3;
    std::vector<std::string> lines = breakLines(message);
    if (lines.size() > MOST) {
        log(message);
        const size_t left = lines.size() - MOST + 1;
        const auto from = lines.begin() + (MOST - AT_THE_END - 1);
        *from = "... and " + std::to_string(left) + " more lines, see the log";
        lines.erase(from + 1, from + left);
    }
    std::string text;
    for (const std::string& line : lines) text += (&line == &lines.front() ? "" : "\n") + line;
    return text;
}

// ---- the box ----

constexpr int yes = 1, no = 0;
constexpr Uint32 anyKey = SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT | SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;

// On Wayland the box is a window of its own, which one that fills the screen would hide.
static int showInSight(const SDL_MessageBoxData& box, int& pressed) {
    const bool isHidden = box.window && SDL_GetCurrentVideoDriver() == std::string_view("wayland");
    const Uint32 mode = isHidden ? SDL_GetWindowFlags(box.window) & SDL_WINDOW_FULLSCREEN_DESKTOP : 0;
    if (mode) SDL_SetWindowFullscreen(box.window, 0);
    const int result = SDL_ShowMessageBox(&box, &pressed);
    if (mode) SDL_SetWindowFullscreen(box.window, mode);
    return result;
}

// In other locales SDL ends a line before the first letter that they lack.
static int showInUtf8(const SDL_MessageBoxData& box, int& pressed) {
    const char* locale = std::getenv("LC_ALL");
    const std::string before = locale ? locale : "";
    setenv("LC_ALL", "C.UTF-8", true);
    const int result = showInSight(box, pressed);
    setenv("LC_ALL", before.c_str(), true); // empty counts as none
    return result;
}

// On X11 a copy of the process shows the box, and the game waits for it. If the desktop ends meanwhile, Xlib calls
// exit() there, which would wait for threads that the copy doesn't have. Or all get SIGTERM, and the copy has nobody
// who looks at what SDL makes of it.
[[maybe_unused]] static const int copiesEndAtOnce = pthread_atfork(nullptr, nullptr, [] {
    std::atexit([] { _exit(1); });
    std::signal(SIGTERM, SIG_DFL);
});

static int show(SDL_Window* parent, const std::string& message, const std::string& title, Uint32 flags,
                std::span<const SDL_MessageBoxButtonData> buttons) {
    const std::string text = inBox(message);
    SDL_MessageBoxData box{flags, parent, title.c_str(), text.c_str(), int(buttons.size()), buttons.data()};
    int pressed = no;
    if (showInUtf8(box, pressed) == 0) return pressed;
    log("No message box (" + std::string(SDL_GetError()) + ") for \"" + title + "\": " + message);
    return no;
}

void showAlert(SDL_Window* parent, const std::string& message, const std::string& title) {
    SDL_MessageBoxButtonData ok{anyKey, no, "OK"};
    show(parent, message, title, SDL_MESSAGEBOX_INFORMATION, {&ok, 1});
}

// Who plays presses Enter all the time: Yes takes the mouse.
bool askYesNo(SDL_Window* parent, const std::string& message, const std::string& title) {
    SDL_MessageBoxButtonData buttons[] = {{anyKey, no, "No"}, {0, yes, "Yes"}};
    return show(parent, message, title, SDL_MESSAGEBOX_INFORMATION, buttons) == yes;
}

} // namespace platform
