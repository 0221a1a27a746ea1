/*
 * Builds the layers of the story picture: a backdrop aligned to the foot of the screen, a plain
 * band under the black bar and the row of figures.
 */
#include "menus/story_picture.h"

#include "widgets/menu_parts.h"

Ref<FlxSprite> storyBackdrop() {
    Ref<FlxSprite> backdrop = menuBackdrop(0xFF2B2554);
    backdrop->y = FlxG::height - backdrop->height;
    return backdrop;
}

Ref<FlxSprite> storyBand() {
    constexpr int HEIGHT = 386;
    Ref<FlxSprite> band = make<FlxSprite>(0, STORY_BAR);
    band->makeGraphic(FlxG::width, HEIGHT, 0xFFF9CF51);
    return band;
}

Ref<GroupOf<MenuCharacter>> storyFigures(const Array<String>& names) {
    Ref<GroupOf<MenuCharacter>> figures = make<GroupOf<MenuCharacter>>();
    // On a screen 1280 wide the figures start at 170, 490 and 810.
    for (int i = 0; i < names.length; ++i)
        figures->add(make<MenuCharacter>(FlxG::width * 0.25 * (1 + i) - 150, names[i]))->y = 70;
    return figures;
}
