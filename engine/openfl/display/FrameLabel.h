#pragma once

#include "runtime/reflect.h"

namespace openfl::display {

// A name for a frame of a timeline.
class FrameLabel : public Object {
  public:
    FrameLabel(String name, int frame) : name(name), frame(frame) {}
    String name;
    int frame;
};

} // namespace openfl::display
