#pragma once

#include "flixel/FlxObject.h"

namespace openfl::display {
class DisplayObject;
class Stage;
} // namespace openfl::display
namespace flixel::util {
class FlxSave;
}
namespace flixel::math {
class FlxRandom;
}
namespace flixel::input::keyboard {
class FlxKeyboard;
}
namespace flixel::input::mouse {
class FlxMouse;
}
namespace flixel::input::gamepad {
class FlxGamepadManager;
}
namespace flixel::input {
class InputFocus;
}
namespace flixel::system::frontEnds {
class BitmapFrontEnd;
class CameraFrontEnd;
class InputFrontEnd;
class SignalFrontEnd;
class SoundFrontEnd;
} // namespace flixel::system::frontEnds

namespace flixel {

class FlxGame;
class FlxState;

// The way to everything that there is one of. Include the header of the part that you use.
class FlxG {
  public:
    inline static int width = 1280, height = 720; // game pixels, never the window's
    inline static double elapsed = 1.0 / 60;      // seconds, the same number during a whole frame
    inline static bool autoPause = true;          // stand still while the window has no focus
    inline static bool fixedTimestep = true;      // kept and read back; `elapsed` is always real time
    static constexpr bool renderTile = true, renderBlit = false;

    NEVER_NULL static Ref<FlxGame> game;
    NEVER_NULL static Ref<FlxState> state;
    NEVER_NULL static Ref<FlxCamera> camera; // the default one
    NEVER_NULL static Ref<openfl::display::Stage> stage;
    // The game's own slot. Scripts have another object for the same record, which they may bind to a slot of their
    // own: the player's scores don't move with it.
    HIDDEN static Ref<util::FlxSave> save;
    NEVER_NULL static Ref<math::FlxRandom> random;
    NEVER_NULL static Ref<math::FlxRect> worldBounds;
    NEVER_NULL static Ref<system::frontEnds::CameraFrontEnd> cameras;
    NEVER_NULL static Ref<system::frontEnds::BitmapFrontEnd> bitmap;
    NEVER_NULL static Ref<system::frontEnds::SoundFrontEnd> sound;
    NEVER_NULL static Ref<system::frontEnds::InputFrontEnd> inputs;
    NEVER_NULL static Ref<system::frontEnds::SignalFrontEnd> signals;
    NEVER_NULL static Ref<input::keyboard::FlxKeyboard> keys;
    NEVER_NULL static Ref<input::mouse::FlxMouse> mouse;
    NEVER_NULL static Ref<input::gamepad::FlxGamepadManager> gamepads;
    HIDDEN static Ref<input::InputFocus> focus; // which widget has the pointer, and which the keys

    // Properties, for scripts `FlxG.drawFramerate` and so on.
    static Ref<util::FlxSave> get_save();
    static Ref<util::FlxSave> set_save(Ref<util::FlxSave> value);
    static int get_drawFramerate();
    static int set_drawFramerate(int framesPerSecond);
    static int get_updateFramerate();
    static int set_updateFramerate(int framesPerSecond);
    static bool get_fullscreen();
    static bool set_fullscreen(bool fullscreen);

    // Recorded now, carried out before the next update; the latest request wins.
    static void switchState(Ref<FlxState> next);
    static void resetState();
    static void resetGame();

    static bool overlap(Ref<FlxBasic> a, Ref<FlxBasic> b, Function onOverlap = nullptr);
    static Ref<openfl::display::DisplayObject> addChildBelowMouse(Ref<openfl::display::DisplayObject> child,
                                                                  int index = 0);
    static Ref<openfl::display::DisplayObject> removeChild(Ref<openfl::display::DisplayObject> child);
    static void openURL(String url, String target = "_blank");
};

} // namespace flixel
