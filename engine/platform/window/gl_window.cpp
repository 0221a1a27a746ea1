/*
 * Owns an SDL window together with its OpenGL context. The constructor sets the context's
 * attributes, then creates the window and then the context, and each step relies on the one
 * before. The window can later be exchanged for another while the context, and what was loaded
 * into it, lives on.
 */
#include "platform/window/gl_window.h"

#include <SDL.h>
#include <stdexcept>
#include <utility>

namespace platform {

static Uint32 flagsOf(const WindowSettings& settings) {
    const std::pair<bool, Uint32> flags[] = {
        {settings.resizable, SDL_WINDOW_RESIZABLE},
        {settings.borderless, SDL_WINDOW_BORDERLESS},
        {settings.fullscreen, SDL_WINDOW_FULLSCREEN_DESKTOP},
        {settings.hidden, SDL_WINDOW_HIDDEN},
        {settings.maximized, SDL_WINDOW_MAXIMIZED},
        {settings.minimized, SDL_WINDOW_MINIMIZED},
        {settings.alwaysOnTop, SDL_WINDOW_ALWAYS_ON_TOP},
        {settings.allowHighDPI, SDL_WINDOW_ALLOW_HIGHDPI},
    };
    Uint32 result = SDL_WINDOW_OPENGL;
    for (auto [wanted, flag] : flags)
        if (wanted) result |= flag;
    return result;
}

static std::runtime_error noWindow() {
    return std::runtime_error(std::string("The game can't open a window with OpenGL here: ") +
                              SDL_GetError());
}

GlWindow::GlWindow(const WindowSettings& settings) {
    // No alpha: some desktops would show through the window wherever the picture has less than full alpha.
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_COMPATIBILITY);
    // SDL reads these attributes when it creates the window and context, so they must be set
    // before both.
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, settings.depth ? 24 : 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, settings.stencil ? 8 : 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, settings.antialiasing > 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, settings.antialiasing);
    handle = SDL_CreateWindow(settings.title.c_str(), settings.x.value_or(SDL_WINDOWPOS_CENTERED),
                              settings.y.value_or(SDL_WINDOWPOS_CENTERED), settings.width, settings.height,
                              flagsOf(settings));
    if (!handle) throw noWindow();
    context = SDL_GL_CreateContext(handle);
    if (!context) {
        // The message is fetched before the window is destroyed, as that call may change SDL's
        // last error. The destructor doesn't run when a constructor throws, so the window is
        // destroyed by hand.
        const std::runtime_error error = noWindow();
        SDL_DestroyWindow(handle);
        throw error;
    }
    // Applies to the current context, which creating it has just made this one.
    SDL_GL_SetSwapInterval(settings.vsync);
}

GlWindow::~GlWindow() {
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(handle);
}

Size GlWindow::pixels() const {
    Size size;
    // With high DPI this can be larger than the window's size in screen units.
    SDL_GL_GetDrawableSize(handle, &size.width, &size.height);
    return size;
}

void GlWindow::replace(Size size) {
    // Only the OpenGL and resizable flags carry over; a borderless or fullscreen window comes back
    // without those. If creation fails, the old window stays in use.
    SDL_Window* next =
        SDL_CreateWindow(SDL_GetWindowTitle(handle), 0, 0, size.width, size.height,
                         SDL_GetWindowFlags(handle) & (SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE));
    if (!next) throw std::runtime_error(SDL_GetError());
    // The context moves to the new window before the old one goes, so it isn't left bound to a
    // destroyed window.
    SDL_GL_MakeCurrent(next, context);
    SDL_DestroyWindow(std::exchange(handle, next));
}

} // namespace platform
