/*
 * Translates between the names and the numbers of keys and gamepad inputs, in both directions, by
 * searching one of two fixed tables from its start. The public functions differ only in the table
 * they pass to the two searches. A number means nothing without its table: 8 is BACKSPACE among
 * the keys and LEFT_STICK_CLICK on a gamepad. ANY and NONE are ordinary entries, with -2 and -1 in
 * both.
 */
#include "platform/keys.h"

#include <algorithm>

namespace platform {

// clang-format off
static constexpr CodeName keys[] = {
    {"ANY", -2}, {"NONE", -1}, {"A", 65}, {"B", 66}, {"C", 67}, {"D", 68}, {"E", 69}, {"F", 70}, {"G", 71},
    {"H", 72}, {"I", 73}, {"J", 74}, {"K", 75}, {"L", 76}, {"M", 77}, {"N", 78}, {"O", 79}, {"P", 80},
    {"Q", 81}, {"R", 82}, {"S", 83}, {"T", 84}, {"U", 85}, {"V", 86}, {"W", 87}, {"X", 88}, {"Y", 89},
    {"Z", 90}, {"ZERO", 48}, {"ONE", 49}, {"TWO", 50}, {"THREE", 51}, {"FOUR", 52}, {"FIVE", 53},
    {"SIX", 54}, {"SEVEN", 55}, {"EIGHT", 56}, {"NINE", 57}, {"F1", 112}, {"F2", 113}, {"F3", 114},
    {"F4", 115}, {"F5", 116}, {"F6", 117}, {"F7", 118}, {"F8", 119}, {"F9", 120}, {"F10", 121},
    {"F11", 122}, {"F12", 123}, {"NUMPADZERO", 96}, {"NUMPADONE", 97}, {"NUMPADTWO", 98},
    {"NUMPADTHREE", 99}, {"NUMPADFOUR", 100}, {"NUMPADFIVE", 101}, {"NUMPADSIX", 102}, {"NUMPADSEVEN", 103},
    {"NUMPADEIGHT", 104}, {"NUMPADNINE", 105}, {"NUMPADMULTIPLY", 106}, {"NUMPADPLUS", 107},
    {"NUMPADMINUS", 109}, {"NUMPADPERIOD", 110}, {"NUMPADSLASH", 111}, {"BACKSPACE", 8}, {"TAB", 9},
    {"ENTER", 13}, {"WINDOWS", 15}, {"SHIFT", 16}, {"CONTROL", 17}, {"ALT", 18}, {"BREAK", 19},
    {"CAPSLOCK", 20}, {"ESCAPE", 27}, {"SPACE", 32}, {"PAGEUP", 33}, {"PAGEDOWN", 34}, {"END", 35},
    {"HOME", 36}, {"LEFT", 37}, {"UP", 38}, {"RIGHT", 39}, {"DOWN", 40}, {"INSERT", 45}, {"DELETE", 46},
    {"NUMLOCK", 144}, {"SCROLL_LOCK", 145}, {"PRINTSCREEN", 301}, {"MENU", 302}, {"SEMICOLON", 186},
    {"PLUS", 187}, {"COMMA", 188}, {"MINUS", 189}, {"PERIOD", 190}, {"SLASH", 191}, {"GRAVEACCENT", 192},
    {"LBRACKET", 219}, {"BACKSLASH", 220}, {"RBRACKET", 221}, {"QUOTE", 222},
};

// The numbers are written out because they are not positions in the table: after EXTRA_3 at 29
// they go on at 34. Bindings and save files hold them, so an existing number has to stay.
static constexpr CodeName gamepadInputs[] = {
    {"ANY", -2}, {"NONE", -1}, {"A", 0}, {"B", 1}, {"X", 2}, {"Y", 3}, {"LEFT_SHOULDER", 4},
    {"RIGHT_SHOULDER", 5}, {"BACK", 6}, {"START", 7}, {"LEFT_STICK_CLICK", 8}, {"RIGHT_STICK_CLICK", 9},
    {"GUIDE", 10}, {"DPAD_UP", 11}, {"DPAD_DOWN", 12}, {"DPAD_LEFT", 13}, {"DPAD_RIGHT", 14},
    {"LEFT_TRIGGER_BUTTON", 15}, {"RIGHT_TRIGGER_BUTTON", 16}, {"LEFT_TRIGGER", 17}, {"RIGHT_TRIGGER", 18},
    {"LEFT_ANALOG_STICK", 19}, {"RIGHT_ANALOG_STICK", 20}, {"DPAD", 21}, {"TILT_PITCH", 22},
    {"TILT_ROLL", 23}, {"POINTER_X", 24}, {"POINTER_Y", 25}, {"EXTRA_0", 26}, {"EXTRA_1", 27},
    {"EXTRA_2", 28}, {"EXTRA_3", 29}, {"LEFT_STICK_DIGITAL_UP", 34}, {"LEFT_STICK_DIGITAL_RIGHT", 35},
    {"LEFT_STICK_DIGITAL_DOWN", 36}, {"LEFT_STICK_DIGITAL_LEFT", 37}, {"RIGHT_STICK_DIGITAL_UP", 38},
    {"RIGHT_STICK_DIGITAL_RIGHT", 39}, {"RIGHT_STICK_DIGITAL_DOWN", 40}, {"RIGHT_STICK_DIGITAL_LEFT", 41},
};
// clang-format on

static std::string_view nameOf(int code, std::span<const CodeName> names) {
    // Compares the `code` member of each entry; 65 among the keys gives "A". A code such as 300,
    // which has no entry, ends in the empty view.
    auto found = std::ranges::find(names, code, &CodeName::code);
    return found == names.end() ? std::string_view() : found->name;
}

// Letters must match exactly: "LEFT" gives 37, "left" gives unknownCode. A negative result is no
// sign of failure, since "NONE" is found and gives -1; compare with unknownCode instead.
static int codeOf(std::string_view name, std::span<const CodeName> names) {
    auto found = std::ranges::find(names, name, &CodeName::name);
    return found == names.end() ? unknownCode : found->code;
}

// The span looks into the static table, so it stays valid as long as the program runs.
std::span<const CodeName> keyNames() { return keys; }
std::span<const CodeName> gamepadNames() { return gamepadInputs; }
std::string_view keyName(int code) { return nameOf(code, keys); }
std::string_view gamepadName(int code) { return nameOf(code, gamepadInputs); }
int keyCode(std::string_view name) { return codeOf(name, keys); }
int gamepadCode(std::string_view name) { return codeOf(name, gamepadInputs); }

} // namespace platform
