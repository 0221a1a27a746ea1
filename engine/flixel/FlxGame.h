#pragma once

#include "flixel/FlxG.h"
#include "flixel/FlxState.h"
#include "flixel/system/ui/FlxSoundTray.h"
#include "lime/app/Application.h"
#include "openfl/display/DisplayObject.h"
#include "openfl/filters/BitmapFilter.h"

namespace platform {
struct Event;
}

namespace flixel {

// Runs the screens. One frame, in this order:
//   1  a screen switch or reset that was asked for; else the end of a sub-screen
//   2  `elapsed` is measured, gamepads and mouse are looked at
//   3  sound: ends with their callbacks, volume keys
//   4  tweens, then timers
//   5  the screen's update, unless a sub-screen is open and persistentUpdate is off
//   6  a sub-screen that was asked for opens; one whose end was asked for since 1 goes
//   7  the sub-screen's update
//   8  the volume tray
//   9  cameras
//   10 drawing
// The stage's other listeners and the overlay follow, and the keys' "just" states end last. While a file
// dialog is open, all of this rests but the dialog, if it is the game's own.
class FlxGame : public openfl::display::Sprite, public lime::app::Program {
  public:
    // `initialState`: the class of the first screen, made in the first frame. The frame rates may be changed
    // at any time through FlxG.
    FlxGame(int gameWidth = 1280, int gameHeight = 720, const Class* initialState = nullptr,
            int updateFramerate = 60, int drawFramerate = 60, bool skipSplash = true,
            bool startFullscreen = false);

    int ticks = 0;               // whole milliseconds since start, taken once a frame
    int focusLostFramerate = 10; // while the window has no focus
    Ref<system::ui::FlxSoundTray> soundTray;
    // Lies over all screens, which stand still until it is null again.
    HIDDEN Ref<FlxState> dialog;
    // On the whole game picture, tray included.
    void setFilters(Array<Ref<openfl::filters::BitmapFilter>> filters);

    void render(platform::Renderer& renderer, const openfl::geom::Matrix& world,
                const openfl::geom::ColorTransform& colours) override;

    // For FlxG.
    HIDDEN void requestState(Ref<FlxState> next) {
        requestedState = next;
        resetRequested = false;
    }
    HIDDEN void requestReset() { resetRequested = true; }
    HIDDEN int framerate = 60;
    HIDDEN inline static int frameNumber = 0; // for answers that hold for one frame
    HIDDEN int screenSince = 0;               // the frame in which it came
    // Game pixels to window pixels.
    HIDDEN double scale() const { return windowScale; }

    // From the application.
    HIDDEN void step();
    HIDDEN void end() override;
    HIDDEN void endFrame() override;
    HIDDEN void deliver(const platform::Event& event) override;
    HIDDEN void windowResized() override;
    HIDDEN void windowCloses() override;
    HIDDEN bool standsStill() const override { return hasNoFocus || waitsForDesktop(); }

  private:
    void switchScreen();
    static void endScreen();
    void updateAll(double elapsed);
    void updateScreen(FlxState& state);
    void draw();
    void focusChanged(bool hasFocus);
    bool waitsForDesktop() const; // another program asks the player for a file

    const Class* initialState;
    Ref<FlxState> requestedState;
    bool resetRequested = true; // the first screen comes the same way
    bool hasNoFocus = false;    // with FlxG.autoPause
    int64_t lastUpdate = 0;     // microseconds
    double windowScale = 1;
    Array<Ref<openfl::filters::BitmapFilter>> filters = nullptr;
};

} // namespace flixel
