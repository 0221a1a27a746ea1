/*
 * Builds a pixel-art school yard, with dancers in the background who move on the beat and change
 * their dance on an event. One width, the sky's own times daPixelZoom, sets the scale: the other
 * scenery uses it or a multiple of it, so the sky has to come first. The dancers are left out at
 * low quality.
 */
#include "play/GameOverSubstate.h"
#include "play/stages/built_in_stages.h"
#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"

// Only the width is given, so Flixel scales the height in proportion. updateHitbox has to follow,
// as it takes the hitbox from the new scale.
static void stretch(FlxSprite& layer, int width) {
    layer.antialiasing = false;
    layer.setGraphicSize(width);
    layer.updateHitbox();
}

static void addTrees(PlayState& play, int width) {
    const Ref<FlxSprite> trees = play.add(make<FlxSprite>(-580, -800));
    trees->frames = Paths::getPackerAtlas("weeb/weebTrees");
    trees->animation->add("treeLoop", CoolUtil::numberArray(19), 12);
    trees->animation->play("treeLoop");
    trees->scrollFactor.set(0.85, 0.85);
    stretch(*trees, width);
}

static void build(PlayState& play) {
    GameOverSubstate::usePixelArt();
    const Ref<BGSprite> sky = addProp(play, {"weeb/weebSky", 0, 0, 0.1, 0.1});
    const int width = wholeNumber(sky->width * PlaySession::daPixelZoom);
    stretch(*sky, width);
    stretch(*addProp(play, {"weeb/weebSchool", -200, 0, 0.6, 0.9}), width);
    stretch(*addProp(play, {"weeb/weebStreet", -200, 0, 0.95, 0.95}), width);
    if (const Ref<BGSprite> trees = addProp(play, {"weeb/weebTreesBack", -30, 130, 0.9, 0.9, 1, DETAIL}))
        stretch(*trees, wholeNumber(width * 0.8));
    addTrees(play, wholeNumber(width * 1.4));
    if (const Ref<BGSprite> petals =
            addProp(play, {"weeb/petals", -200, -40, 0.85, 0.85, 1, DETAIL}, "PETALS ALL", true))
        stretch(*petals, width);
    if (ClientPrefs::lowQuality) return;
    play.bgGirls = play.add(make<BackgroundGirls>(-100, 190));
    play.bgGirls->scrollFactor.set(0.9, 0.9);
    // The dancers are scaled from their own picture, not from the width of the yard.
    stretch(*play.bgGirls, wholeNumber(play.bgGirls->width * PlaySession::daPixelZoom));
}

static void beatHit(PlayState& play) {
    if (play.bgGirls) play.bgGirls->dance();
}

void changeFreaks(PlayState& play, const String&, const String&) { play.bgGirls->swapDanceType(); }

static const BuiltInStage school = {
    .name = "school", .girlfriend = "gf-pixel", .build = build, .beatHit = beatHit};
