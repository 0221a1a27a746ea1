#pragma once

#include "animateatlas/SpriteMovieClip.h"

namespace animateatlas {

// Turns a texture atlas into frames that any sprite can play. They are called after the labels of the main
// animation: "idle0", "idle1", …
class AtlasFrameMaker {
  public:
    // From the folder images/ + key: the given labels, or all. Null, with a log line, when it can't be used.
    static Ref<FlxFramesCollection> construct(String key, Array<String> labels = nullptr,
                                              bool noAntialiasing = false);
    static Array<Ref<FlxFrame>> getFramesArray(Ref<displayobject::SpriteMovieClip> clip, String label);
};

} // namespace animateatlas
