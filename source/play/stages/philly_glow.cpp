/*
 * Answers song events that darken the city and make it glow. buildGlow prepares hidden layers
 * right behind the street, and changeGlow then picks an action by number: 0 ends the glow, 1
 * changes its colour, 2 sets off a burst. The gradient's visible flag tells whether the glow is
 * on, and curLightEvent carries the chosen colour from one event to the next burst.
 */
#include "objects/props/PhillyGlowGradient.h"
#include "objects/props/PhillyGlowParticle.h"
#include "play/events/actions.h"
#include "settings/ClientPrefs.h"

// The city goes dark and glows in one of the colours of its windows, and so do the singers.

void buildGlow(PlayState& play, const String&, const String&) {
    if (!play.phillyStreet || !play.phillyWindow) return;
    // The index is read once, before anything is inserted. With the street at 5, the four layers
    // take 5 to 8 and push the street to 9, so it stays in front of them.
    const int street = play.members.indexOf(play.phillyStreet);

    play.blammedLightsBlack = play.insert(street, make<FlxSprite>(FlxG::width * -0.5, FlxG::height * -0.5));
    play.blammedLightsBlack->makeGraphic(FlxG::width * 2, FlxG::height * 2, FlxColor::BLACK);

    play.phillyGlowGradient = play.insert(street + 1, make<PhillyGlowGradient>(-400, 225));
    if (!ClientPrefs::flashing) play.phillyGlowGradient->intendedAlpha = 0.7;

    play.phillyGlowParticles = play.insert(street + 2, make<FlxTypedGroup>());
    play.precacheList.set("philly/particle", "image");

    play.phillyWindowEvent = play.insert(
        street + 3, make<BGSprite>("philly/window", play.phillyWindow->x, play.phillyWindow->y, 0.3, 0.3));
    // Repeats the 0.85 and the scroll factors that the stage passes for the real window, so that
    // the glowing copy covers it.
    play.phillyWindowEvent->setGraphicSize(int(play.phillyWindowEvent->width * 0.85));
    play.phillyWindowEvent->updateHitbox();

    play.blammedLightsBlack->visible = play.phillyWindowEvent->visible = false;
    play.phillyGlowGradient->visible = play.phillyGlowParticles->visible = false;
}

static FlxColor withAlpha(FlxColor colour, int alpha) {
    colour.alpha = alpha;
    return colour;
}

static void show(PlayState& play, bool isOn) {
    play.camGame->flash(withAlpha(FlxColor::WHITE, ClientPrefs::flashing ? 255 : 128), 0.15, nullptr, true);
    if (ClientPrefs::camZooms) {
        play.camGame->zoom += 0.5;
        play.camHUD->zoom += 0.1;
    }
    play.blammedLightsBlack->visible = play.phillyWindowEvent->visible = isOn;
    play.phillyGlowGradient->visible = play.phillyGlowParticles->visible = isOn;
}

// The groups, since singers may change while it glows.
static void tint(PlayState& play, FlxColor singers, FlxColor street) {
    for (const Ref<FlxSpriteGroup>& group : {play.boyfriendGroup, play.gfGroup, play.dadGroup})
        group->color = singers;
    play.phillyStreet->color = street;
}

static void switchOff(PlayState& play) {
    // An event that ends a glow which isn't on would otherwise still flash and jolt the cameras.
    if (!play.phillyGlowGradient->visible) return;
    show(play, false);
    // No colour has the index -1, so the next glow may choose among all of them.
    play.curLightEvent = -1;
    tint(play, FlxColor::WHITE, FlxColor::WHITE);
}

static void glowInNextColour(PlayState& play) {
    // The present colour is excluded, so two changes in a row can't look the same.
    play.curLightEvent = FlxG::random->int_(0, play.phillyLightsColors.length - 1, {play.curLightEvent});
    const FlxColor colour = play.phillyLightsColors[play.curLightEvent];
    if (!play.phillyGlowGradient->visible) show(play, true);
    else if (ClientPrefs::flashing) play.camGame->flash(withAlpha(colour, 64), 0.5, nullptr, true);

    // Particles of earlier bursts may still be in the air and have to change colour along with the
    // rest.
    for (const Value& particle : ListWalk(play.phillyGlowParticles->members))
        if (FlxSprite* sprite = objectAs<FlxSprite>(particle)) sprite->color = colour;
    play.phillyGlowGradient->color = play.phillyWindowEvent->color = colour;

    FlxColor singers = colour, street = colour;
    singers.saturation *= ClientPrefs::flashing ? 0.75 : 0.5;
    street.brightness *= 0.5;
    tint(play, singers, street);
}

static void burst(PlayState& play) {
    constexpr int ROWS = 3;
    constexpr double WIDTH = 2000;
    play.phillyGlowGradient->bop();
    // The gradient bops even at low quality; what is saved are the particles. The return must also
    // come before the colour is read, since curLightEvent is -1 after switchOff and that is no
    // index into the colours.
    if (ClientPrefs::lowQuality || !play.phillyGlowGradient->visible) return;
    const int count = FlxG::random->int_(8, 12);
    const double distance = WIDTH / count;
    const FlxColor colour = play.phillyLightsColors[play.curLightEvent];
    for (int row = 0; row < ROWS; ++row)
        for (int i = 0; i < count; ++i) {
            // With a count of 10 the columns are 200 apart, from -400 to 1400. Each particle
            // strays by at most 40, so neighbours in a row keep at least 120 between them.
            const double x = -400 + distance * i + FlxG::random->float_(-distance / 5, distance / 5);
            const double y =
                play.phillyGlowGradient->originalY + 200 + FlxG::random->float_(0, 125) + row * 40;
            play.phillyGlowParticles->add(make<PhillyGlowParticle>(x, y, colour));
        }
}

void changeGlow(PlayState& play, const String& what, const String&) {
    switch (wholeNumberIn(what)) {
    case 0: return switchOff(play);
    case 1: return glowInNextColour(play);
    case 2: return burst(play);
    }
}
