#pragma once
#include <string>

struct SDL_Window;

namespace platform {

// Waits for the player, with the window as parent (may be null). `ask` is true only for Yes. Without a
// display the text is logged, and the answer is No.
void showAlert(SDL_Window* parent, const std::string& message, const std::string& title);
bool askYesNo(SDL_Window* parent, const std::string& message, const std::string& title);

} // namespace platform
