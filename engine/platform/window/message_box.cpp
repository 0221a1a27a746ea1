#include "platform/window/message_box.h"
#include "platform/log.h"

#include <SDL_error.h>
#include <SDL_messagebox.h>
#include <span>

namespace platform {

constexpr int yes = 1, no = 0;

static int show(SDL_Window* parent, const std::string& message, const std::string& title, Uint32 flags,
                std::span<const SDL_MessageBoxButtonData> buttons) {
    SDL_MessageBoxData box{flags,         parent, title.c_str(), message.c_str(), int(buttons.size()),
                           buttons.data()};
    int pressed = no;
    if (SDL_ShowMessageBox(&box, &pressed) == 0) return pressed;
    log("No message box (" + std::string(SDL_GetError()) + ") for \"" + title + "\": " + message);
    return no;
}

void showAlert(SDL_Window* parent, const std::string& message, const std::string& title) {
    constexpr Uint32 anyKey =
        SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT | SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;
    SDL_MessageBoxButtonData ok{anyKey, no, "OK"};
    show(parent, message, title, SDL_MESSAGEBOX_INFORMATION, {&ok, 1});
}

bool askYesNo(SDL_Window* parent, const std::string& message, const std::string& title) {
    SDL_MessageBoxButtonData buttons[] = {{SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT, no, "No"},
                                          {SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT, yes, "Yes"}};
    return show(parent, message, title, SDL_MESSAGEBOX_INFORMATION, buttons) == yes;
}

} // namespace platform
