/*
 * A signal whose destruction just lets go of its listeners.
 */
#pragma once

#include "lime/utils/Signal.h"

namespace flixel::util {

class FlxSignal : public lime::utils::Signal {
  public:
    void destroy() { removeAll(); }
};

} // namespace flixel::util
