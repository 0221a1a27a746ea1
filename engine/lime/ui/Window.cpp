/*
 * Passes window properties and message boxes on to the platform host. Reads ask the host each
 * time, so no copy of size, place or title is kept here. Boxes first take from one shared
 * allowance, then run inside whileSilent(), which pauses the mixer for as long as the box is open.
 */
#include "lime/ui/Window.h"

#include "lime/app/Application.h"
#include "platform/log.h"

#include <algorithm>

namespace lime::ui {

using platform::host;

double Window::get_x() const { return host().position().x; }
double Window::get_y() const { return host().position().y; }
// Moves with the other coordinate as it stands now and returns the value given, not what the host
// made of it.
double Window::set_x(double value) { return move(value, y), value; }
double Window::set_y(double value) { return move(x, value), value; }
void Window::move(double x, double y) { host().setPosition({wholeNumber(x), wholeNumber(y)}); }
int Window::get_width() const { return host().size().width; }
int Window::get_height() const { return host().size().height; }
void Window::resize(int width, int height) {
    constexpr int LARGEST = 8192;
    // A width of 0 becomes 1 and one of 10000 becomes 8192.
    host().resize({std::clamp(width, 1, LARGEST), std::clamp(height, 1, LARGEST)});
}
String Window::get_title() const { return host().title(); }
String Window::set_title(String value) { return host().setTitle(value.std()), value; }
bool Window::get_fullscreen() const { return host().fullscreen(); }
bool Window::set_fullscreen(bool value) { return host().setFullscreen(value), value; }
double Window::get_frameRate() const { return host().frameRate(); }
double Window::set_frameRate(double value) { return host().setFrameRate(value), value; }

void Window::close() { app::Application::current->closeWindow(); }

// All sound stands still while the player reads.
template <class F> static auto whileSilent(F action) {
    platform::Mixer& mixer = app::Application::current->mixer();
    struct Silence {
        platform::Mixer& mixer;
        // Runs once the action's result is ready, and also when the action throws, so sound goes
        // on either way.
        ~Silence() { mixer.setPaused(false); }
    } silence{mixer};
    mixer.setPaused(true);
    return action();
}

void Window::alert(String message, String title) {
    if (!boxes.take()) return platform::log("Too many message boxes: " + message.std());
    whileSilent([&] { host().alert(message.std(), title.std()); });
}

bool Window::ask(String message, String title) {
    if (!boxes.take()) return false;
    return whileSilent([&] { return host().ask(message.std(), title.std()); });
}

} // namespace lime::ui
