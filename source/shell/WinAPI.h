#pragma once

#include "lime/app/Application.h"
#include "prelude.h"

class WinAPI {
  public:
    // True only for Yes.
    HIDDEN static bool messageBoxYN(const String& message, const String& caption) {
        return lime::app::Application::current->window->ask(message, caption);
    }
    // Makes one colour of the window transparent, where windows can do that: not here. Gives the style of the
    // window from before.
    static int setTransColor(int red, int green, int blue, int alpha = 0) { return 0; }
};
