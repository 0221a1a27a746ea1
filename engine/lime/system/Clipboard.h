#pragma once

#include "platform/host.h"
#include "runtime/value.h"

namespace lime::system {

class Clipboard {
  public:
    // Scripts read and write `Clipboard.text`; null when it holds no text.
    static Value get_text() {
        std::optional<std::string> text = platform::host().clipboard();
        return text ? Value(*text) : Value();
    }
    static Value set_text(const String& text) {
        platform::host().setClipboard(text.std());
        return text;
    }
};

} // namespace lime::system
