#pragma once

#include "platform/host.h"
#include "runtime/script_rights.h"
#include "runtime/value.h"

namespace lime::system {

class Clipboard {
  public:
    // Scripts read and write `Clipboard.text`; null when it holds no text. They read only what the game has
    // put there: people copy their passwords.
    static Value get_text() {
        if (ScriptRights::areLimited()) return own;
        std::optional<std::string> text = platform::host().clipboard();
        return text ? Value(*text) : Value();
    }
    static Value set_text(const String& text) {
        platform::host().setClipboard(text.std());
        return own = text;
    }

  private:
    inline static String own;
};

} // namespace lime::system
