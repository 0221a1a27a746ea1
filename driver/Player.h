#pragma once

#include "lime/app/Application.h"
#include "platform/headless_host.h"

#include <functional>

// Somebody who plays without a display or a sound device: time moves only when told, as fast as the machine
// allows, and the save folder is empty at first. Tests and ./drive use it. Players of one process come one
// after the other and share the window, which takes long to make.
class Player {
  public:
    explicit Player(const std::function<void()>& open); // makes the game that is to be played
    ~Player();
    Player(const Player&) = delete;

    static platform::HeadlessHost& host();

    void frame();
    void wait(double seconds);
    void fps(double framesPerSecond);
    // Keys by their names, "ENTER"; those of a gamepad, which is plugged in then, as "PAD_A". They reach the
    // game before the next frame.
    void press(const std::string& key);
    void down(const std::string& key);
    void up(const std::string& key);
    // The mouse, in game pixels.
    void moveMouse(double x, double y);
    void click(double x, double y);
    void drag(double fromX, double fromY, double toX, double toY);
    void wheel(int steps); // up positive
    // Presses the key of each letter and gives its text, as a keyboard does.
    void type(const std::string& text);
    // Clicks on a text field, replaces what it holds, and ends with Enter.
    void fill(double x, double y, const std::string& text);
    void send(platform::EventKind event); // one that says everything by its kind
    // Waits until the clock of the song is less than a frame before this millisecond. Raises an error when it
    // never gets there.
    void waitForSong(double songMilliseconds);
    // Presses when the clock of the song stands at this millisecond, between two frames if need be. Waits for
    // it, not for the end of the press.
    void pressAt(double songMilliseconds, const std::string& key, double heldMilliseconds = 50);
    // Waits until a screen or sub-screen of this class is the current one; false when the time is over.
    bool until(const std::string& screen, double seconds);
    bool untilTrue(const std::function<bool()>& condition, double seconds);
    bool isCurrent(const std::string& screen) const;
    platform::Image picture(); // what the window shows
    bool ended() const { return over; }

  private:
    void mouse(platform::EventKind kind, double x, double y);
    void key(bool isDown, const std::string& name, int64_t time);
    Ref<lime::app::Application> application;
    bool over = false;
    bool holdsControl = false; // then keys give no text
};

// Values by name: "PlayState.instance.songScore", "FlxG.state.members[3].x".
Value readPath(const String& path);
void writePath(const String& path, const Value& value);
// A number, true, false, null, or the text itself.
Value parseValue(const String& text);
