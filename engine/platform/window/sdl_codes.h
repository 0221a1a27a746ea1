#pragma once
#include <SDL_gamecontroller.h>
#include <SDL_keyboard.h>
#include <optional>
#include <string>

namespace platform {

// The code of a key as in keys.h; nothing for keys that have none. The letter on the key counts. A key whose
// letter has no code, as on Cyrillic keyboards, counts by its place on an American one, so that four keys
// side by side play everywhere.
std::optional<int> codeOf(const SDL_Keysym& key);

// What stands on the key that has this code only by its place; "" when there is none.
std::string labelOf(int code);

std::optional<int> codeOf(SDL_GameControllerButton button);

} // namespace platform
