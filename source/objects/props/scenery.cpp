/*
 * Turns a table of props into sprites and adds them to a screen in the table's order, so later
 * ones are drawn over earlier ones.
 */
#include "objects/props/scenery.h"

#include "settings/ClientPrefs.h"

static constexpr Prop DEFAULT_STAGE[] = {
    {"stageback", -600, -200, 0.9, 0.9},
    {"stagefront", -650, 600, 0.9, 0.9, 1.1},
    {"stage_light", -125, -100, 0.9, 0.9, 1.1, DETAIL},
    {"stage_light", 1225, -100, 0.9, 0.9, 1.1, DETAIL, true},
    {"stagecurtains", -500, -300, 1.3, 1.3, 0.9, DETAIL},
};

Ref<BGSprite> addProp(FlxState& screen, const Prop& prop, const char* animation, bool loops) {
    if (prop.isDetail && ClientPrefs::lowQuality) return nullptr;
    Array<String> animations = nullptr;
    if (animation) animations = {animation};
    Ref<BGSprite> sprite =
        make<BGSprite>(prop.image, prop.x, prop.y, prop.scrollX, prop.scrollY, animations, loops);
    if (prop.scale != 1) {
        // The scale works on the picture's own width: 1.1 makes 1000 pixels 1100. Without the new
        // hitbox the picture would grow around its middle and no longer start at the prop's x and
        // y.
        sprite->setGraphicSize(wholeNumber(sprite->width * prop.scale));
        sprite->updateHitbox();
    }
    sprite->flipX = prop.flipX;
    screen.add(sprite);
    return sprite;
}

void addDefaultStage(FlxState& screen) {
    for (const Prop& prop : DEFAULT_STAGE) addProp(screen, prop);
}
