#pragma once
#include <string>
#include <string_view>

struct SDL_Window;

namespace platform {

// Waits for the player, with the window as parent (may be null). `ask` is true only for Yes. Without a
// display the text is logged, and the answer is No.
void showAlert(SDL_Window* parent, const std::string& message, const std::string& title);
bool askYesNo(SDL_Window* parent, const std::string& message, const std::string& title);

// The message in lines that leave room for the buttons on a small screen. Of a longer one the end stays, where
// questions stand; the log has it whole.
std::string inBox(std::string_view message);

} // namespace platform
