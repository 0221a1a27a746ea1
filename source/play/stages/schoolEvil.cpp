/*
 * Shows a school with ghouls that stay hidden until an event calls for them. showGhouls restarts
 * their animation and reveals them, and hideGhouls checks in each frame whether it has ended. A
 * trail behind the opponent joins once the characters exist.
 */
#include "flixel/addons/effects/FlxTrail.h"
#include "play/GameOverSubstate.h"
#include "play/stages/built_in_stages.h"
#include "settings/ClientPrefs.h"

static void build(PlayState& play) {
    GameOverSubstate::usePixelArt();
    const Ref<BGSprite> school =
        ClientPrefs::lowQuality
            ? addProp(play, {"weeb/animatedEvilSchool_low", 400, 200, 0.8, 0.9})
            : addProp(play, {"weeb/animatedEvilSchool", 400, 200, 0.8, 0.9}, "background 2", true);
    school->scale.set(6, 6);
    school->antialiasing = false;

    play.bgGhouls = addProp(play, {"weeb/bgGhouls", -100, 190, 0.9, 0.9, PlaySession::daPixelZoom, DETAIL},
                            "BG freaks glitch instance");
    if (!play.bgGhouls) return;
    play.bgGhouls->visible = play.bgGhouls->antialiasing = false;
}

// Follows whoever sings against the player, also after a change of character.
struct OpponentsTrail : flixel::addons::effects::FlxTrail {
    explicit OpponentsTrail(PlayState& play) : FlxTrail(play.dad, nullptr, 4, 24, 0.3, 0.069), play(play) {}

    void update(double elapsed) override {
        // Clearing the trail before the target changes keeps images of the former character from
        // trailing the new one.
        if (target != play.dad) resetTrail();
        target = play.dad;
        FlxTrail::update(elapsed);
    }

    // Kept to look up dad in every update; the pointer given to the constructor would go on naming
    // the replaced character.
    PlayState& play;
};

// The trail takes dad in its constructor, so it can't be made in build.
static void addTrail(PlayState& play) { play.addBehindDad(make<OpponentsTrail>(play)); }

void showGhouls(PlayState& play, const String&, const String&) {
    play.bgGhouls->dance(true);
    play.bgGhouls->visible = true;
}

static void hideGhouls(PlayState& play, double) {
    if (play.bgGhouls && play.bgGhouls->animation->finished) play.bgGhouls->visible = false;
}

static const BuiltInStage schoolEvil = {
    .name = "schoolEvil",
    .girlfriend = "gf-pixel",
    .build = build,
    .charactersReady = addTrail,
    .update = hideGhouls,
};
