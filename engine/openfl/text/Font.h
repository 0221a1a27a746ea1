#pragma once

#include "platform/text/font.h"
#include "runtime/reflect.h"

namespace openfl::text {

// A font file under the name by which texts ask for it. The game's own are registered from the start.
class Font : public Object {
  public:
    Font(String path, String fontName) : path(path), fontName(fontName) {}
    String path;
    String fontName;

    static void registerFont(Ref<Font> font);
    static Ref<Font> find(String nameOrPath); // null: not registered

    // A registered name, an asset id or a file; never null: what is
    // missing or broken is a log line and the built-in font.
    HIDDEN static platform::FontRef open(const String& nameOrPath);
};

} // namespace openfl::text
