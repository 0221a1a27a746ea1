#pragma once
#include "platform/host.h"

#include <filesystem>
#include <memory>
#include <vector>

namespace platform {

// A host without display, sound card or player, for tests and scenarios. Its clock moves only in `nextEvent`,
// as far as the next event or frame, so that the game runs as fast as the machine allows and every run gives
// the same result.
//
//     HeadlessHost host;
//     host.inject(1'234'500, {.kind = EventKind::keyDown, .code = keyCode("LEFT")});
class HeadlessHost : public Host {
  public:
    HeadlessHost();
    ~HeadlessHost() override; // deletes its save folder

    // Delivers the event when the clock stands exactly at this time, between two frames if need be. Events of
    // one time keep the order in which they were injected; a time that has passed counts as now. An event with a
    // time of its own has happened then, and comes late.
    void inject(std::int64_t time, Event event);

    // What the game did to its surroundings, and what it will find there.
    struct Message {
        std::string title, text;
        bool question;
    };
    std::vector<Message> messages; // every message box, also logged
    std::vector<bool> answers;     // to the coming questions, first one first; No when there is none left
    // What file dialogs will answer, "" for none. When none is left there is no such dialog.
    std::vector<std::string> files;
    std::vector<std::string> addresses; // pages that the browser was asked for
    bool cursorVisible = true, textInput = false;
    bool isWatched = false; // by somebody who wants to see every picture
    int picturesShown = 0;
    Area screen{0, 0, 8192, 8192};

    std::int64_t now() const override;
    std::int64_t date() const override; // begins at noon of 1 January 2024 and follows the clock
    std::optional<Event> nextEvent() override;
    void lookForInput() override {}
    void present() override;
    double frameRate() const override;
    void setFrameRate(double framesPerSecond) override;

    // Gives a full OpenGL context without any display server. Tests that look at no picture can do without;
    // title, size and the rest work all the same.
    void openWindow(const WindowSettings& settings) override;
    std::string title() const override;
    void setTitle(const std::string& title) override;
    Position position() const override;
    void setPosition(Position position) override;
    Size size() const override;
    void resize(Size size) override;
    Area room() const override { return screen; }
    bool fullscreen() const override;
    void setFullscreen(bool fullscreen) override;
    void setCursorVisible(bool visible) override { cursorVisible = visible; }
    void setTextInput(bool active) override { textInput = active; }
    std::string keyLabel(int) const override { return ""; } // an American keyboard

    void alert(const std::string& message, const std::string& title) override;
    bool ask(const std::string& message, const std::string& title) override;
    bool askForFile(const FileQuestion& question, bool saves) override;
    std::optional<std::string> clipboard() const override;
    void setClipboard(const std::string& text) override;
    std::string saveFolder() const override; // its own, empty at first
    bool isSeen() const override { return isWatched; }
    bool wantsSoundDevice() const override { return false; }

  protected:
    bool launchBrowser(const std::string& address) override;

  private:
    struct State;
    std::unique_ptr<State> state;
};

} // namespace platform
