#pragma once

#include "platform/headless_host.h"

#include <SDL_video.h>

// A host with a window of its own. The window of the games before it is drawn into again afterwards.
class WindowedHost : public platform::HeadlessHost {
  public:
    WindowedHost(int width, int height) { openWindow({.title = "Test", .width = width, .height = height}); }
    ~WindowedHost() override { SDL_GL_MakeCurrent(window, context); }

  private:
    SDL_Window* const window = SDL_GL_GetCurrentWindow();
    const SDL_GLContext context = SDL_GL_GetCurrentContext();
};
