#pragma once

#include "prelude.h"

// The way into and out of songs: the asset folder that the chart's stage asks for is the one that the next
// screen searches first.
class LoadingState {
  public:
    static void loadAndSwitchState(Ref<FlxState> target, bool stopMusic = false);
    static Ref<FlxState> getNextState(Ref<FlxState> target, bool stopMusic = false); // gives `target`

    // The tracks of the chart in play.
    static Ref<openfl::media::Sound> getSongPath();
    static Ref<openfl::media::Sound> getVocalPath();
};
