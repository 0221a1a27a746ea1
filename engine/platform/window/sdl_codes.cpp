/*
 * Turns SDL's keys and gamepad buttons into numeric codes, and finds the label of a key that has
 * its code only by position. A key is first looked up by what it types, through rows of
 * neighbouring codes and then a table of names; if that gives nothing, its place is read as on an
 * American keyboard and looked up the same way. labelOf runs this lookup over the whole current
 * layout to go back from a code to a key.
 */
#include "platform/window/sdl_codes.h"
#include "platform/keys.h"

#include <algorithm>

namespace platform {

template <class Id> struct Row {
    Id id;
    std::string_view name;
};

// Keys may share a name: both Shift keys become SHIFT, and SDLK_EQUALS counts as PLUS. Letters,
// digits, F1 to F12 and keypad 1 to 9 have no row, as codeOf computes them before it searches.
static constexpr Row<SDL_Keycode> keys[] = {
    {SDLK_KP_0, "NUMPADZERO"},
    {SDLK_KP_MULTIPLY, "NUMPADMULTIPLY"},
    {SDLK_KP_PLUS, "NUMPADPLUS"},
    {SDLK_KP_MINUS, "NUMPADMINUS"},
    {SDLK_KP_PERIOD, "NUMPADPERIOD"},
    {SDLK_KP_DIVIDE, "NUMPADSLASH"},
    {SDLK_KP_ENTER, "ENTER"},
    {SDLK_BACKSPACE, "BACKSPACE"},
    {SDLK_TAB, "TAB"},
    {SDLK_RETURN, "ENTER"},
    {SDLK_LGUI, "WINDOWS"},
    {SDLK_RGUI, "WINDOWS"},
    {SDLK_LSHIFT, "SHIFT"},
    {SDLK_RSHIFT, "SHIFT"},
    {SDLK_LCTRL, "CONTROL"},
    {SDLK_RCTRL, "CONTROL"},
    {SDLK_LALT, "ALT"},
    {SDLK_RALT, "ALT"},
    {SDLK_MODE, "ALT"}, // AltGr
    {SDLK_PAUSE, "BREAK"},
    {SDLK_CAPSLOCK, "CAPSLOCK"},
    {SDLK_ESCAPE, "ESCAPE"},
    {SDLK_SPACE, "SPACE"},
    {SDLK_PAGEUP, "PAGEUP"},
    {SDLK_PAGEDOWN, "PAGEDOWN"},
    {SDLK_END, "END"},
    {SDLK_HOME, "HOME"},
    {SDLK_LEFT, "LEFT"},
    {SDLK_UP, "UP"},
    {SDLK_RIGHT, "RIGHT"},
    {SDLK_DOWN, "DOWN"},
    {SDLK_INSERT, "INSERT"},
    {SDLK_DELETE, "DELETE"},
    {SDLK_NUMLOCKCLEAR, "NUMLOCK"},
    {SDLK_SCROLLLOCK, "SCROLL_LOCK"},
    {SDLK_PRINTSCREEN, "PRINTSCREEN"},
    {SDLK_APPLICATION, "MENU"},
    {SDLK_SEMICOLON, "SEMICOLON"},
    {SDLK_EQUALS, "PLUS"},
    {SDLK_PLUS, "PLUS"},
    {SDLK_COMMA, "COMMA"},
    {SDLK_MINUS, "MINUS"},
    {SDLK_PERIOD, "PERIOD"},
    {SDLK_SLASH, "SLASH"},
    {SDLK_BACKQUOTE, "GRAVEACCENT"},
    {SDLK_LEFTBRACKET, "LBRACKET"},
    {SDLK_BACKSLASH, "BACKSLASH"},
    {SDLK_RIGHTBRACKET, "RBRACKET"},
    {SDLK_QUOTE, "QUOTE"},
};

static constexpr Row<SDL_GameControllerButton> buttons[] = {
    {SDL_CONTROLLER_BUTTON_A, "A"},
    {SDL_CONTROLLER_BUTTON_B, "B"},
    {SDL_CONTROLLER_BUTTON_X, "X"},
    {SDL_CONTROLLER_BUTTON_Y, "Y"},
    {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, "LEFT_SHOULDER"},
    {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, "RIGHT_SHOULDER"},
    {SDL_CONTROLLER_BUTTON_BACK, "BACK"},
    {SDL_CONTROLLER_BUTTON_START, "START"},
    {SDL_CONTROLLER_BUTTON_LEFTSTICK, "LEFT_STICK_CLICK"},
    {SDL_CONTROLLER_BUTTON_RIGHTSTICK, "RIGHT_STICK_CLICK"},
    {SDL_CONTROLLER_BUTTON_GUIDE, "GUIDE"},
    {SDL_CONTROLLER_BUTTON_DPAD_UP, "DPAD_UP"},
    {SDL_CONTROLLER_BUTTON_DPAD_DOWN, "DPAD_DOWN"},
    {SDL_CONTROLLER_BUTTON_DPAD_LEFT, "DPAD_LEFT"},
    {SDL_CONTROLLER_BUTTON_DPAD_RIGHT, "DPAD_RIGHT"},
    {SDL_CONTROLLER_BUTTON_PADDLE1, "EXTRA_0"},
    {SDL_CONTROLLER_BUTTON_PADDLE2, "EXTRA_1"},
    {SDL_CONTROLLER_BUTTON_PADDLE3, "EXTRA_2"},
    {SDL_CONTROLLER_BUTTON_PADDLE4, "EXTRA_3"},
};

// Letters, digits and function keys stand in rows in both tables.
static std::optional<int> codeOf(SDL_Keycode key) {
    // The distance from the first of the row carries over: SDLK_c is 2 after SDLK_a, so its code
    // is that of A plus 2.
    if (key >= SDLK_a && key <= SDLK_z) return keyCode("A") + key - SDLK_a;
    if (key >= SDLK_0 && key <= SDLK_9) return keyCode("ZERO") + key - SDLK_0;
    if (key >= SDLK_F1 && key <= SDLK_F12) return keyCode("F1") + key - SDLK_F1;
    // SDL numbers keypad 0 after 9, not before 1, so it can't join this row and stands in the
    // table.
    if (key >= SDLK_KP_1 && key <= SDLK_KP_9) return keyCode("NUMPADONE") + key - SDLK_KP_1;
    if (key == SDLK_LESS) return 226; // scripts know no name for it
    auto row = std::ranges::find(keys, key, &Row<SDL_Keycode>::id);
    return row == std::end(keys) ? std::nullopt : std::optional(keyCode(row->name));
}

static SDL_Keycode onAmericanKeyboard(SDL_Scancode place) {
    // Both strings keep the order of SDL's scancodes, with 0 after 9. Q is 16 places after A and
    // gives 'q'; a character left out would shift those behind it.
    static constexpr char letters[] = "abcdefghijklmnopqrstuvwxyz1234567890";
    // The backslash stands twice because SDL has a second scancode for that key, right after the
    // first.
    static constexpr char signs[] = "-=[]\\\\;'`,./";
    if (place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_0) return letters[place - SDL_SCANCODE_A];
    if (place >= SDL_SCANCODE_MINUS && place <= SDL_SCANCODE_SLASH) return signs[place - SDL_SCANCODE_MINUS];
    if (place == SDL_SCANCODE_NONUSBACKSLASH) return SDLK_LESS; // the key that Americans lack
    return SDLK_UNKNOWN;
}

std::optional<int> codeOf(const SDL_Keysym& key) {
    std::optional<int> code = codeOf(key.sym);
    // A Russian key at the place of Q types a letter without a code, so the place decides and it
    // plays as Q.
    return code ? code : codeOf(onAmericanKeyboard(key.scancode));
}

std::string labelOf(int code) {
    constexpr SDL_Keycode latinEnd = 0x250; // keyboards of other scripts carry the American signs too
    std::string label;
    for (int place = 0; place < SDL_NUM_SCANCODES; ++place) {
        const SDL_Keysym key{SDL_Scancode(place), SDL_GetKeyFromScancode(SDL_Scancode(place))};
        // A key that types the letter itself ends the search, even if an earlier place has set a
        // label.
        if (codeOf(key.sym) == code) return "";
        // On a German keyboard the place of [ types ü, 0xFC, which becomes the label for LBRACKET.
        // A Cyrillic letter such as 0x444 is past latinEnd and gives none.
        if (codeOf(key) == code && key.sym < latinEnd) label = SDL_GetKeyName(key.sym);
    }
    return label;
}

std::optional<int> codeOf(SDL_GameControllerButton button) {
    auto row = std::ranges::find(buttons, button, &Row<SDL_GameControllerButton>::id);
    return row == std::end(buttons) ? std::nullopt : std::optional(gamepadCode(row->name));
}

} // namespace platform
