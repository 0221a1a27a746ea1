#pragma once

#include "openfl/media/Sound.h"
#include "prelude.h"

namespace editors {

// How loud a stretch of music is, from top to bottom. Only what shows is looked at.
class Waveform : public FlxSprite {
  public:
    Waveform(double x, double y) : FlxSprite(x, y) {}

    // Null: nothing.
    void show(Ref<openfl::media::Sound> track, double startTime, double endTime, int width, int height);

  protected:
    void drawOn(FlxCamera& camera) override;

  private:
    struct Row {
        double below = 0, above = 0; // the furthest sample to either side of 0, of both ears together
    };
    Row measure(const platform::SoundData& data, int row) const;

    Ref<openfl::media::Sound> track;
    double startTime = 0, endTime = 0;
};

} // namespace editors
