#pragma once

#include "lime/utils/Signal.h"
#include "platform/allowance.h"

namespace lime::ui {

// The desktop window. Where the desktop forbids moving it, the place is kept and reads back.
class Window : public Object {
  public:
    PROPERTY(double, x);
    PROPERTY(double, y);
    READ_PROPERTY(int, width);
    READ_PROPERTY(int, height);
    PROPERTY(String, title);
    PROPERTY(bool, fullscreen);
    PROPERTY(double, frameRate);
    Ref<lime::utils::Signal> onResize = make<lime::utils::Signal>(); // (width, height)
    Ref<lime::utils::Signal> onClose = make<lime::utils::Signal>();

    void resize(int width, int height);
    void move(double x, double y);
    void close(); // as the player's click on the close button
    // Waits for the player; all sound stands still meanwhile. One too many is only logged.
    void alert(String message, String title = nullptr);
    HIDDEN bool ask(String message, String title); // true only for Yes; one too many counts as No

    double get_x() const;
    double get_y() const;
    double set_x(double value);
    double set_y(double value);
    int get_width() const;
    int get_height() const;
    String get_title() const;
    String set_title(String value);
    bool get_fullscreen() const;
    bool set_fullscreen(bool value);
    double get_frameRate() const;
    double set_frameRate(double value);

  private:
    platform::Allowance boxes{20, 0.2}; // more of them would only keep the player from playing
};

} // namespace lime::ui
