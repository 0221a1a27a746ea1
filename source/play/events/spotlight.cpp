/*
 * Builds a dark layer, a beam of light and drifting smoke, and later shows, moves or hides them.
 * buildSpotlight must run first, because moveSpotlight and setDark use the sprites it leaves in
 * PlayState. The visibility of the dark layer serves as the record of whether the effect is on.
 */
#include "play/events/actions.h"
#include "settings/ClientPrefs.h"

// The stage goes dark, and a spotlight in the smoke falls on one of the singers.

static constexpr double LIGHT = 0.375, SMOKE = 0.7; // alpha

// Two clouds drift towards each other.
static Ref<BGSprite> cloud(double x, int direction) {
    Ref<BGSprite> cloud = make<BGSprite>("smoke", x, 660 + FlxG::random->float_(-20, 20), 1.2, 1.05);
    cloud->setGraphicSize(int(cloud->width * FlxG::random->float_(1.1, 1.22)));
    cloud->updateHitbox();
    cloud->velocity.x = direction * FlxG::random->float_(15, 22);
    // The cloud that drifts left is mirrored, so the two don't look alike.
    cloud->flipX = direction < 0;
    cloud->active = true;
    return cloud;
}

void buildSpotlight(PlayState& play, const String&, const String&) {
    play.dadbattleBlack = play.add(make<BGSprite>(nullptr, -800, -400, 0, 0));
    play.dadbattleBlack->makeGraphic(FlxG::width * 2, FlxG::height * 2, FlxColor::BLACK);
    play.dadbattleBlack->alpha = 0.25;

    play.dadbattleLight = play.add(make<BGSprite>("spotlight", 400, -400));
    play.dadbattleLight->alpha = LIGHT;
    play.dadbattleLight->blend = openfl::display::BlendMode::ADD;

    play.dadbattleSmokes->alpha = SMOKE;
    play.dadbattleSmokes->blend = openfl::display::BlendMode::ADD;
    play.add(play.dadbattleSmokes);
    play.dadbattleSmokes->add(cloud(-1350, 1));
    play.dadbattleSmokes->add(cloud(1750, -1));
    // Everything starts hidden, which setDark reads as switched off.
    play.dadbattleBlack->visible = play.dadbattleLight->visible = play.dadbattleSmokes->visible = false;
}

static void setDark(PlayState& play, bool isDark) {
    // Without this, a repeated event would change the zoom again. As it is, 0.9 becomes 1.02 when
    // it goes dark and 0.9 again afterwards.
    if (play.dadbattleBlack->visible == isDark) return;
    play.dadbattleBlack->visible = play.dadbattleLight->visible = isDark;
    play.defaultCamZoom += isDark ? 0.12 : -0.12;

    const Ref<FlxSpriteGroup> smoke = play.dadbattleSmokes;
    // A fade still running from the last switch-off would go on lowering the alpha and hide the
    // smoke at its end.
    FlxTween::cancelTweensOf(smoke);
    if (isDark) {
        smoke->visible = true;
        smoke->alpha = SMOKE;
    } else {
        FlxTween::tween(smoke, {{"alpha", 0}}, 1,
                        {{"onComplete", Function([smoke] { smoke->visible = false; })}});
    }
}

// 1 switches it on, 2 points at the opponent, 3 at the player, anything else switches it off.
void moveSpotlight(PlayState& play, const String& what, const String&) {
    const int number = wholeNumberIn(what);
    if (number < 1 || number > 3) return setDark(play, false);
    if (number == 1) setDark(play, !ClientPrefs::optimization); // which leaves nobody to be lit

    const Ref<Character> singer = number == 3 ? play.boyfriend : play.dad;
    const Ref<BGSprite> light = play.dadbattleLight;
    // The beam goes out for 0.12 seconds while it jumps, so it seems to be switched off and on
    // again.
    light->alpha = 0;
    make<FlxTimer>()->start(0.12, [light] { light->alpha = LIGHT; });
    // Centres the beam on the singer and puts its lower edge 50 pixels below theirs: with a singer
    // at y 100 and 400 high, a light 500 high goes to y 50 and ends at 550.
    light->setPosition(singer->getGraphicMidpoint()->x - light->width / 2,
                       singer->y + singer->height - light->height + 50);
}
