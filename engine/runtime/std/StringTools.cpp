/*
 * Trims and pads text. Both padding methods share filling(), which makes the fill alone, so that
 * each can put it on its own side; hex() pads through lpad().
 */
#include "runtime/std/StringTools.h"

#include <algorithm>
#include <cstdio>

static bool isBlank(char c) { return c == ' ' || (c >= 9 && c <= 13); }

String StringTools::ltrim(const String& text) {
    std::string_view rest = text.view();
    while (!rest.empty() && isBlank(rest.front())) rest.remove_prefix(1);
    // With nothing cut, the given String goes back and no new text is built.
    return rest.size() == text.view().size() ? text : String(rest);
}

String StringTools::rtrim(const String& text) {
    std::string_view rest = text.view();
    while (!rest.empty() && isBlank(rest.back())) rest.remove_suffix(1);
    return rest.size() == text.view().size() ? text : String(rest);
}

// As many whole copies of `fill` as reach the length.
static std::string filling(const String& text, const String& fill, int length) {
    std::string result;
    // An empty fill would never make `missing` smaller, and the loop would not end.
    if (fill.isEmpty()) return result;
    Room::needText(size_t(std::max(length, 0)) * fill.view().size());
    // For lpad("7", "ab", 4) `missing` goes 3, 1, -1, so two copies are added and "abab7" is
    // longer than asked.
    for (int64_t missing = int64_t(length) - text.length; missing > 0; missing -= fill.length)
        result += fill.view();
    return result;
}

String StringTools::lpad(const String& text, const String& fill, int length) {
    return filling(text, fill, length) + text.std();
}

String StringTools::rpad(const String& text, const String& fill, int length) {
    return text.std() + filling(text, fill, length);
}

String StringTools::hex(int number, int digits) {
    char text[16];
    // Read as unsigned, -1 gives "FFFFFFFF".
    std::snprintf(text, sizeof text, "%X", unsigned(number));
    return lpad(text, "0", digits);
}
