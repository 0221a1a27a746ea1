#pragma once

#include "prelude.h"
#include "settings/ClientPrefs.h"
#include "shell/FPS.h"

// The game's document object: sets up the game, its saves, the player's input and the info display.
class Main : public openfl::display::Sprite {
  public:
    Main();

    int gameWidth = 1280, gameHeight = 720; // game pixels; the height follows the player's aspect ratio
    const Class* initialState;
    double zoom = -1;
    int framerate = 60;
    bool skipSplash = true, startFullscreen = false;
    Ref<FlxGame> game;

    inline static Ref<Main> instance;
    inline static Ref<kavo::FPS>& fpsVar = kavo::FPS::shown;
    inline static bool& gameInitialized = ClientPrefs::gameRuns;
    static Array<String> errorCrashFunnies;

    static void main();
    void init(Value event = nullptr); // once it is on the stage
    void setupGame();
    void onCrash(Ref<openfl::events::UncaughtErrorEvent> event); // where no menu helps, a report ends the process
    void __enterFrame(int deltaTime) override;

  private:
    void applyAspectRatio();
    static void windowResized(int width);
};
