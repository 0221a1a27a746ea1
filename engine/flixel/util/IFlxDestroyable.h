#pragma once

#include "runtime/reflect.h"

namespace flixel::util {

// What can be taken out of play. destroy() is a state, not the end of the memory: it lets go of pictures,
// members and callbacks, may be called twice, and whoever still holds the object reads a harmless one.
class IFlxDestroyable : public Object {
  public:
    virtual void destroy() {}
};

} // namespace flixel::util
