#pragma once
#include "platform/host.h"

#include <SDL_video.h>

namespace platform {

// A window of SDL with an OpenGL compatibility context, which is current on the thread that made it.
class GlWindow {
  public:
    // Throws std::runtime_error with the system's text.
    explicit GlWindow(const WindowSettings& settings);
    ~GlWindow();
    GlWindow(const GlWindow&) = delete;

    SDL_Window* window() const { return handle; }
    Size pixels() const;
    void present() { SDL_GL_SwapWindow(handle); }

    // For windows that can't change their size: puts a new one under the same context.
    void replace(Size size);

  private:
    SDL_Window* handle = nullptr;
    SDL_GLContext context = nullptr;
};

} // namespace platform
