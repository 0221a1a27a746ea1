/*
 * Turns the name by which a text asks for a font into a loaded font. A registered name leads to
 * its path; anything else is taken as a path itself. Loaded fonts are kept by the name asked for,
 * so a later request skips the search.
 */
#include "openfl/text/Font.h"

#include "platform/files/files.h"
#include "platform/log.h"

#include <map>
#include <set>

namespace openfl::text {

static Array<Ref<Font>>& registered() {
    static Array<Ref<Font>> fonts{
        make<Font>("assets/fonts/pixel.otf", "Pixel Arial 11 Bold"),
        make<Font>("assets/fonts/Segoe.ttf", "Segoe UI"),
        make<Font>("assets/fonts/SegoeBold.ttf", "Segoe UI Bold"),
        make<Font>("assets/fonts/vcr.ttf", "VCR OSD Mono"),
        make<Font>("assets/fonts/engine/nokiafc22.otf", "nokiafc22"),
        make<Font>("assets/fonts/engine/monsterrat.ttf", "monsterrat"),
    };
    return fonts;
}

// Put in front, so `find` meets it before an earlier font of the same name.
void Font::registerFont(Ref<Font> font) { registered().unshift(font); }

Ref<Font> Font::find(String nameOrPath) {
    for (Ref<Font> font : registered())
        if (font->fontName == nameOrPath || font->path == nameOrPath) return font;
    return nullptr;
}

// An asset id may name a library before the path of the file.
static std::string fileOf(const String& path) {
    using platform::files::exists;
    // "fonts:assets/a.ttf" becomes "assets/a.ttf", unless a file exists under the whole name.
    const size_t colon = path.view().find(':');
    return colon == std::string_view::npos || exists(path.view()) ? path.std() : path.std().substr(colon + 1);
}

platform::FontRef Font::open(const String& nameOrPath) {
    if (nameOrPath.isEmpty()) return platform::Font::builtIn();
    static std::map<std::string, platform::FontRef, std::less<>> opened;
    if (auto found = opened.find(nameOrPath.view()); found != opened.end()) return found->second;

    const Ref<Font> font = find(nameOrPath);
    const std::string file = fileOf(font ? font->path : nameOrPath);
    if (!platform::files::exists(file)) {
        // Not kept: the file may still come.
        static std::set<std::string> missed;
        // `insert` reports true only the first time, so each missing file is logged once.
        if (missed.insert(file).second) platform::log("No font " + file);
        return platform::Font::builtIn();
    }
    platform::FontRef loaded = platform::Font::load(file);
    // A file that fails to load is kept as the built-in font and isn't tried again under this
    // name.
    return opened[nameOrPath.std()] = loaded ? loaded : platform::Font::builtIn();
}

} // namespace openfl::text
