/*
 * Makes a hidden window with an OpenGL context and hands the turn back to the earlier context at
 * the end. Creating a context makes it current, so the earlier one is noted first.
 */
#include "platform/graphics/offscreen.h"
#include "platform/log.h"

#include <SDL.h>
#include <string>

namespace platform {

OffscreenContext::OffscreenContext(int width, int height)
    : windowBefore_(SDL_GL_GetCurrentWindow()), contextBefore_(SDL_GL_GetCurrentContext()) {
    // SDL chooses its driver when video starts, so the hint has to come before that.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_COMPATIBILITY);
        window_ = SDL_CreateWindow("", 0, 0, width, height, SDL_WINDOW_OPENGL);
        if (window_) context_ = SDL_GL_CreateContext(static_cast<SDL_Window*>(window_));
    }
    // Whichever step failed, the context is still null and SDL's last error tells why.
    if (!context_) log(std::string("No offscreen OpenGL: ") + SDL_GetError());
}

OffscreenContext::~OffscreenContext() {
    if (context_) SDL_GL_DeleteContext(context_);
    if (window_) SDL_DestroyWindow(static_cast<SDL_Window*>(window_));
    SDL_GL_MakeCurrent(static_cast<SDL_Window*>(windowBefore_), contextBefore_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void OffscreenContext::swap() { SDL_GL_SwapWindow(static_cast<SDL_Window*>(window_)); }

} // namespace platform
