#pragma once

#include "flixel/text/FlxText.h"
#include "screens/MusicBeatState.h"

// Asks, before anything flashes for the first time, whether it may.
class FlashingState : public MusicBeatState {
  public:
    inline static bool leftState = false; // answered in this run
    Ref<flixel::text::FlxText> warnText;

    void create() override;
    void update(double elapsed) override;

  private:
    void disableFlashing();
    void ignore();
};
