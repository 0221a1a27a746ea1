/*
 * Changes the letter case of UTF-8 text character by character, through a function that maps one
 * code point to one other, so a letter never turns into two.
 */
#include "platform/files/letter_case.h"

#include <utf8proc.h>

namespace platform::files {

static std::string change(std::string_view text, utf8proc_int32_t (*change)(utf8proc_int32_t)) {
    std::string result;
    result.reserve(text.size());
    for (size_t at = 0; at < text.size();) {
        utf8proc_int32_t letter;
        utf8proc_uint8_t bytes[4];
        const auto rest = reinterpret_cast<const utf8proc_uint8_t*>(&text[at]);
        const auto length = utf8proc_iterate(rest, utf8proc_ssize_t(text.size() - at), &letter);
        // A byte that starts no valid character gives a length below 1; it is copied alone, and
        // decoding tries again at the next one.
        if (length > 0)
            result.append(bytes, bytes + utf8proc_encode_char(change(letter), bytes)), at += length;
        else result += text[at++];
    }
    return result;
}

std::string ignoringCase(std::string_view text) { return change(text, utf8proc_tolower); }
std::string inCapitals(std::string_view text) {
    constexpr int SHARP_S = 0xDF; // hardly any font has its capital
    return change(text, [](int letter) { return letter == SHARP_S ? letter : utf8proc_toupper(letter); });
}

} // namespace platform::files
