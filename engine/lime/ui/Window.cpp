#include "lime/ui/Window.h"

#include "lime/app/Application.h"

namespace lime::ui {

using platform::host;

double Window::get_x() const { return host().position().x; }
double Window::get_y() const { return host().position().y; }
double Window::set_x(double value) { return move(value, y), value; }
double Window::set_y(double value) { return move(x, value), value; }
void Window::move(double x, double y) { host().setPosition({wholeNumber(x), wholeNumber(y)}); }
int Window::get_width() const { return host().size().width; }
int Window::get_height() const { return host().size().height; }
void Window::resize(int width, int height) { host().resize({width, height}); }
String Window::get_title() const { return host().title(); }
String Window::set_title(String value) { return host().setTitle(value.std()), value; }
bool Window::get_fullscreen() const { return host().fullscreen(); }
bool Window::set_fullscreen(bool value) { return host().setFullscreen(value), value; }
double Window::get_frameRate() const { return host().frameRate(); }
double Window::set_frameRate(double value) { return host().setFrameRate(value), value; }

void Window::close() {
    onClose->dispatch();
    app::Application::current->exit(0);
}

// All sound stands still while the player reads.
template <class F> static auto whileSilent(F action) {
    platform::Mixer& mixer = app::Application::current->mixer();
    struct Silence {
        platform::Mixer& mixer;
        ~Silence() { mixer.setPaused(false); }
    } silence{mixer};
    mixer.setPaused(true);
    return action();
}

void Window::alert(String message, String title) {
    whileSilent([&] { host().alert(message.std(), title.std()); });
}

bool Window::ask(String message, String title) {
    return whileSilent([&] { return host().ask(message.std(), title.std()); });
}

} // namespace lime::ui
