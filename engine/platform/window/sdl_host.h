/*
 * Declares the host that runs the game in a desktop window through SDL. The constructor only
 * starts the clock; openWindow brings up the display, the window and the gamepads, and must come
 * before calls that act on the window. After that the game loops over nextEvent until it returns
 * nothing, draws, and calls present.
 */
#pragma once
#include "platform/host.h"

#include <memory>

namespace platform {

// The player's desktop: a window with an OpenGL compatibility context, keyboard, mouse, gamepads.
class SdlHost : public Host {
  public:
    SdlHost();
    ~SdlHost() override;

    std::int64_t now() const override;
    std::int64_t date() const override;
    std::optional<Event> nextEvent() override;
    void lookForInput() override;
    void present() override;
    double frameRate() const override;
    void setFrameRate(double framesPerSecond) override;

    void openWindow(const WindowSettings& settings) override;
    std::string title() const override;
    void setTitle(const std::string& title) override;
    Position position() const override;
    void setPosition(Position position) override;
    Size size() const override;
    void resize(Size size) override;
    Area room() const override;
    bool fullscreen() const override;
    void setFullscreen(bool fullscreen) override;
    void setCursorVisible(bool visible) override;
    void setTextInput(bool active) override;
    std::string keyLabel(int code) const override;

    void alert(const std::string& message, const std::string& title) override;
    bool ask(const std::string& message, const std::string& title) override;
    bool askForFile(const FileQuestion& question, bool saves) override;
    std::optional<std::string> clipboard() const override;
    void setClipboard(const std::string& text) override;
    std::string saveFolder() const override; // $XDG_DATA_HOME, else ~/.local/share
    bool isSeen() const override;
    bool wantsSoundDevice() const override { return true; }

  protected:
    bool launchBrowser(const std::string& address) override;

  private:
    // Defined in the source file, which keeps SDL's types out of this header. The destructor has
    // to be defined there too, since unique_ptr can delete only a complete type.
    struct State;
    std::unique_ptr<State> state;
};

} // namespace platform
