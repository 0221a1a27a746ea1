#pragma once

#include "lime/app/Future.h"
#include "openfl/media/Sound.h"
#include "screens/MultiCallback.h"
#include "screens/MusicBeatState.h"

// The switch into and out of songs, which also sets the asset folder of the next screen. As a screen of its
// own it waits for asset libraries; only scripts open it.
class LoadingState : public MusicBeatState {
  public:
    static void loadAndSwitchState(Ref<FlxState> target, bool stopMusic = false);
    static Ref<FlxState> getNextState(Ref<FlxState> target, bool stopMusic = false); // gives the target
    static Ref<openfl::media::Sound> getSongPath(); // the instruments of the song in play
    static Ref<openfl::media::Sound> getVocalPath();

    LoadingState(Ref<FlxState> target, bool stopMusic, String directory);
    static constexpr double MIN_TIME = 1; // seconds that it shows, after its fade

    Ref<FlxState> target;
    bool stopMusic;
    String directory; // the library that the target needs besides "shared"
    Ref<MultiCallback> callbacks;
    double targetShit = 0; // how much has been loaded, 0 to 1
    Ref<FlxSprite> tembray, loadBar;

    void create() override;
    void update(double elapsed) override;
    void destroy() override;
    void onLoad();
    void checkLibrary(String library);
    void checkLoadSong(String path);
    static Ref<lime::app::Future> initSongsManifest();

  private:
    void startLoading();
};
