#pragma once

#include "openfl/display/DisplayObject.h"

namespace lime::app {
class Application;
}

namespace openfl {

class Lib {
  public:
    NEVER_NULL static Ref<display::Sprite> current; // the root of all that is shown
    static Ref<lime::app::Application> application;
    static int getTimer(); // whole milliseconds since start
    // Opens a web page in the browser; anything but http and https is refused with a log line.
    static void getURL(Value request, String target = "_blank");
};

} // namespace openfl
