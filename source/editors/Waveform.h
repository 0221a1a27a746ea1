#pragma once

#include "openfl/media/Sound.h"
#include "prelude.h"

#include <vector>

namespace editors {

// How loud a stretch of music is, from top to bottom. Only the rows that show are drawn.
class Waveform : public FlxSprite {
  public:
    Waveform(double x, double y) : FlxSprite(x, y) {}

    // All tracks together; null ones are silent.
    void show(Array<Ref<openfl::media::Sound>> tracks, double startTime, double endTime, int width,
              int height);

  protected:
    void drawOn(FlxCamera& camera) override;

  private:
    struct Row {
        double below = 0, above = 0; // the furthest sample to either side of 0, of both ears together
    };
    void add(const platform::SoundData& track, double startTime, double endTime);
    std::vector<Row> rows;
};

} // namespace editors
