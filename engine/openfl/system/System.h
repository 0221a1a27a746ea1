#pragma once

#include "runtime/std/Sys.h"

namespace openfl::system {

class ALSO_NAMED("lime.system.System") System {
  public:
    static int64_t get_totalMemory(); // bytes in use; scripts read `System.totalMemory`
    static void gc() {}               // objects go when their last user does
    static void exit(int code) { Sys::exit(code); }
};

} // namespace openfl::system
