#include "widgets/game_text.h"

#include "settings/Paths.h"

using text::FlxText, text::FlxTextBorderStyle;

Ref<FlxText> makeText(double x, double y, double width, const String& text, const TextLook& look) {
    Ref<FlxText> letters = make<FlxText>(x, y, width, text, look.size);
    letters->setFormat(Paths::font("vcr.ttf"), look.size, look.colour, look.alignment,
                       look.border > 0 ? FlxTextBorderStyle::OUTLINE : FlxTextBorderStyle::NONE,
                       FlxColor::BLACK);
    letters->borderSize = look.border;
    letters->scrollFactor.set();
    return letters;
}
