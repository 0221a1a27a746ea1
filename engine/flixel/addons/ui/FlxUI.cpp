/*
 * Gives plain texts the widgets' font as they are added, and passes events of widgets on to the
 * current screen if it is a FlxUIState.
 */
#include "flixel/addons/ui/FlxUI.h"

#include "flixel/FlxG.h"
#include "flixel/addons/ui/FlxUIState.h"
#include "flixel/text/FlxText.h"
#include "flixel/ui/look.h"

namespace flixel::addons::ui {

Ref<FlxSprite> FlxUI::add(Ref<FlxSprite> sprite) {
    constexpr int PLAIN_SIZE = 8;
    // Plain means no font and still size 8; a text with either of its own stays as it is.
    if (Ref<flixel::text::FlxText> label = cast<flixel::text::FlxText>(sprite);
        label && label->font.isNull() && label->size == PLAIN_SIZE) {
        label->font = flixel::ui::FONT;
        label->size = flixel::ui::TEXT_SIZE;
    }
    return FlxUIGroup::add(sprite);
}

void FlxUI::event(String name, Value sender, Value data, Array<> params) {
    if (Ref<FlxUIState> screen = cast<FlxUIState>(FlxG::state)) screen->getEvent(name, sender, data, params);
}

} // namespace flixel::addons::ui
