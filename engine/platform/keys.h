#pragma once
#include <span>
#include <string_view>

// The numbers that key and gamepad events carry. Bindings, scripts and save files hold the same ones.
namespace platform {

struct CodeName {
    std::string_view name;
    int code;
};

std::span<const CodeName> keyNames();     // "A" 65, "ENTER" 13, …, also "ANY" -2 and "NONE" -1
std::span<const CodeName> gamepadNames(); // "A" 0, "START" 7, …, also "ANY" -2 and "NONE" -1

std::string_view keyName(int code); // no text (data() is null) for an unknown code
std::string_view gamepadName(int code);

constexpr int unknownCode = 0x7fffffff;
int keyCode(std::string_view name); // unknownCode for an unknown name; exact case
int gamepadCode(std::string_view name);

} // namespace platform
