#pragma once

#include "lime/ui/Window.h"
#include "platform/audio/mixer.h"
#include "platform/graphics/renderer.h"

namespace openfl::display {
class Stage;
}
namespace platform {
struct Event;
}

namespace lime::app {

// What runs in the window.
class HIDDEN Program {
  public:
    virtual void deliver(const platform::Event& event) = 0;
    virtual void windowResized() = 0;
    virtual void windowCloses() = 0;
    virtual void endFrame() = 0;
    virtual bool standsStill() const = 0; // then every picture is the same
    virtual void end() = 0;

  protected:
    ~Program() = default;
};

// The process: one window, one sound mixer, one loop.
class Application : public Object {
  public:
    Application();

    NEVER_NULL inline static Ref<Application> current;
    Map<String, String> meta; // build, company, file, name, packageName, version
    NEVER_NULL Ref<ui::Window> window;
    HIDDEN Program* program = nullptr;
    HIDDEN int presses = 0; // of keys and buttons so far

    // Opens the window on platform::host(), and the sound. Again after close(), it goes on with what is open.
    HIDDEN void open(const platform::WindowSettings& settings);
    // Runs frames until the window is closed or exit() was called; gives the exit code.
    HIDDEN int exec();
    // One frame: what has arrived, then update and drawing. False when the game has ended.
    HIDDEN bool frame();
    HIDDEN void exit(int code);
    HIDDEN void closeWindow();             // as the player's click on the close button
    HIDDEN std::function<bool()> mayClose; // asked before that click counts; ends with the screen
    // Runs game code. An error that it doesn't catch goes to the listeners of "uncaughtError", and further up
    // when there are none.
    HIDDEN void guard(const std::function<void()>& code);
    // Ends the game, so that another one can run in this process.
    HIDDEN void close();

    HIDDEN platform::Renderer* renderer() const { return picture.get(); } // null without a display
    HIDDEN platform::Mixer& mixer() { return sound; }
    // Called before the picture leaves for the screen, with a chance to read it back.
    HIDDEN std::function<void(platform::Renderer&)> beforePresent;

  private:
    void runFrame();
    void show();
    bool isPictureDue() const;
    void deliver(const platform::Event& event);
    Ref<openfl::display::Stage> stage;
    std::unique_ptr<platform::Renderer> picture;
    platform::Mixer sound;
    int64_t lastFrame = 0; // whole milliseconds
    int64_t lastPicture = 0;
    bool isPictureLost = true; // since then
    int code = 0;
    bool ended = false;
};

} // namespace lime::app
