#pragma once
#include "platform/area.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

enum class EventKind {
    keyDown,    // `code`, and `repeat` for those that the system sends while a key is held
    keyUp,      // `code`
    text,       // `text`: what was typed, UTF-8; only while text input is on
    mouseMove,  // `x`, `y`
    mouseDown,  // `x`, `y`, `code`: 0 left, 1 middle, 2 right
    mouseUp,    // the same
    mouseWheel, // `x`, `y`: steps, right and up positive
    resize,     // `x`, `y`: the new size in pixels
    uncovered,  // the desktop has lost what the window showed
    focusGained,
    focusLost,
    close,          // the player wants the window closed; it stays until the game ends
    fileAnswer,     // to `askForFile`: `text` is the path, "" when the player wants none;
                    // `code` 1: the dialog has failed
    gamepadAdded,   // `pad`; those plugged in before the start come before the first frame
    gamepadRemoved, // `pad`
    gamepadDown,    // `pad`, `code`
    gamepadUp,      // `pad`, `code`
    gamepadAxis,    // `pad`, `axis`, `value`
};

enum class GamepadAxis { leftX, leftY, rightX, rightY, leftTrigger, rightTrigger };

struct Event {
    EventKind kind;
    std::int64_t time = 0; // when it happened, on the clock of `Host::now`; the game may learn of it later
    int code = 0;          // of a key or a button, see keys.h
    bool repeat = false;
    int x = 0, y = 0; // mouse positions are pixels of the window
    int pad = 0;      // slot; the lowest free one when a gamepad is plugged in
    GamepadAxis axis = GamepadAxis::leftX;
    float value = 0; // sticks -1..1, right and down positive; triggers 0..1
    std::string text;
};

struct WindowSettings {
    std::string title;
    int width = 1280, height = 720;
    std::optional<int> x, y; // unset: the desktop decides
    double frameRate = 60;
    bool resizable = true, borderless = false, fullscreen = false, hidden = false;
    bool maximized = false, minimized = false, alwaysOnTop = false, allowHighDPI = false;
    int antialiasing = 0;
    bool depth = true, stencil = true, vsync = false;
};

struct FileQuestion {
    std::string folder, name; // where the dialog begins, and the name it proposes
    std::string ending;       // "json": other files don't show. "": all
};

struct Size {
    int width, height;
};
struct Position {
    int x, y;
};

// Everything that comes to the game from outside, and everything that leaves it for the desktop: time, keys,
// the window, message boxes. `SdlHost` is the player's desktop. `HeadlessHost` has a clock that moves only
// when told. The game runs the same on both:
//
//     host.openWindow(settings);
//     while (!ended) {
//         while (std::optional<Event> event = host.nextEvent()) deliver(*event);
//         update, draw
//         host.present();
//     }
//
// All of it belongs to the game thread; `now` may be asked from any thread.
class Host {
  public:
    virtual ~Host() = default;

    // Microseconds since the host was made. Never runs backwards.
    virtual std::int64_t now() const = 0;
    // Microseconds since 1970, UTC.
    virtual std::int64_t date() const = 0;

    // Waits for the next event or the next frame, whichever comes first; nothing means that the frame is due.
    // So a key reaches the game the moment it is pressed, not with the next frame, and can be judged by the
    // clock of the music. When the frame is late already, it gives what is waiting and then nothing.
    virtual std::optional<Event> nextEvent() = 0;
    // Between the parts of a frame: notes when what has arrived meanwhile came, as far as that isn't known.
    virtual void lookForInput() = 0;
    // Shows the picture that was drawn.
    virtual void present() = 0;
    virtual double frameRate() const = 0;
    virtual void setFrameRate(double framesPerSecond) = 0; // in force with the next frame

    // Opens the window and makes its OpenGL context current on this thread. Throws std::runtime_error with
    // the system's text when there is no display or no OpenGL.
    virtual void openWindow(const WindowSettings& settings) = 0;
    virtual std::string title() const = 0;
    virtual void setTitle(const std::string& title) = 0;
    virtual Position position() const = 0;
    virtual void setPosition(Position position) = 0;
    virtual Size size() const = 0;      // pixels of the picture
    virtual void resize(Size size) = 0; // the `resize` event follows, it is never delivered from inside
    virtual Area room() const = 0;      // where a window shows whole, with its frame
    virtual bool fullscreen() const = 0;
    virtual void setFullscreen(bool fullscreen) = 0;
    virtual void setCursorVisible(bool visible) = 0;
    // On while a text field has the focus. Off, keys take the short way past the input methods.
    virtual void setTextInput(bool active) = 0;

    // What stands on the key of a code on the player's keyboard, where keys.h names another sign; else "".
    virtual std::string keyLabel(int code) const = 0;

    // Both wait for the player. The caller pauses the sound meanwhile.
    virtual void alert(const std::string& message, const std::string& title) = 0;
    virtual bool ask(const std::string& message, const std::string& title) = 0; // true only for Yes

    // Shows the desktop's file dialog beside the game, for a file or for a place to save one; a `fileAnswer`
    // follows. False: there is no such dialog, or nobody would see it. Only one at a time.
    virtual bool askForFile(const FileQuestion& question, bool saves) = 0;

    virtual std::optional<std::string> clipboard() const = 0; // nothing when it holds no text
    virtual void setClipboard(const std::string& text) = 0;

    // Shows a web page in the player's browser. Anything but http:// and https:// is refused with a log line;
    // true when the browser was asked.
    bool openAddress(const std::string& address);

    // The folder that holds the save files of all games.
    virtual std::string saveFolder() const = 0;
    // Whether anybody sees the window now. If not, only pictures that somebody asks for are drawn.
    virtual bool isSeen() const = 0;
    // Whether to open the sound device. Without one the same mixer is driven by `now`, and films keep to it.
    virtual bool wantsSoundDevice() const = 0;

  protected:
    virtual bool launchBrowser(const std::string& address) = 0;
};

// The host that the game runs on. It has to be set before anything asks for it, and to outlive its users.
Host& host();
void setHost(Host* host);

} // namespace platform
