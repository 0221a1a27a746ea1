/*
 * Builds a battlefield with drifting clouds, a tank that rolls along an arc, soldiers on the run
 * and onlookers in the foreground. build creates the onlookers' group, but a hook of its own adds
 * it to the game. Once the characters are there, sendSoldiers derives soldiers from the recorded
 * shots. Beats and the song's start make watchtower and onlookers dance, and the frame hook drives
 * the tank.
 */
#include "objects/props/TankmenBG.h"
#include "play/stages/built_in_stages.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

#include <cmath>

static void addForegroundProp(PlayState& play, const char* image, double x, double y, double scrollX,
                              double scrollY, const char* animation, bool isDetail = false) {
    // At low quality the group simply has fewer members, which dance copes with because it walks
    // whatever is there.
    if (isDetail && ClientPrefs::lowQuality) return;
    play.foregroundSprites->add(make<BGSprite>(image, x, y, scrollX, scrollY, Array<String>{animation}));
}

static void build(PlayState& play) {
    addProp(play, {"tankSky", -400, -400, 0, 0});
    const double x = FlxG::random->int_(-700, -100), y = FlxG::random->int_(-20, 20);
    if (const Ref<BGSprite> clouds = addProp(play, {"tankClouds", x, y, 0.1, 0.1, 1, DETAIL})) {
        // Flixel applies velocity in update, which a group calls for active members only.
        clouds->active = true;
        clouds->velocity.x = FlxG::random->float_(5, 15);
    }
    addProp(play, {"tankMountains", -300, -20, 0.2, 0.2, 1.2, DETAIL});
    addProp(play, {"tankBuildings", -200, 0, 0.3, 0.3, 1.1, DETAIL});
    addProp(play, {"tankRuins", -200, 0, 0.35, 0.35, 1.1});
    addProp(play, {"smokeLeft", -200, -100, 0.4, 0.4, 1, DETAIL}, "SmokeBlurLeft", true);
    addProp(play, {"smokeRight", 1100, -100, 0.4, 0.4, 1, DETAIL}, "SmokeRight", true);
    play.tankWatchtower =
        addProp(play, {"tankWatchtower", 100, 50, 0.5, 0.5, 1, DETAIL}, "watchtower gradient color");
    play.tankGround = addProp(play, {"tankRolling", 300, 300, 0.5, 0.5}, "BG tank w lighting", true);
    play.tankmanRun = play.add(make<FlxTypedGroup>());
    addProp(play, {"tankGround", -420, -150, 1, 1, 1.15});
    // Puts the tank on its arc at once, unless a cutscene is running, instead of leaving it at
    // 300, 300 until the first frame.
    play.moveTank();

    play.foregroundSprites = make<GroupOf<BGSprite>>();
    addForegroundProp(play, "tank0", -500, 650, 1.7, 1.5, "fg");
    addForegroundProp(play, "tank1", -300, 750, 2, 0.2, "fg", DETAIL);
    addForegroundProp(play, "tank2", 450, 940, 1.5, 1.5, "foreground");
    addForegroundProp(play, "tank4", 1300, 900, 1.5, 1.5, "fg", DETAIL);
    addForegroundProp(play, "tank5", 1620, 700, 1.5, 1.5, "fg");
    addForegroundProp(play, "tank3", 1300, 1200, 3.5, 2.5, "fg", DETAIL);
}

// Some of the girlfriend's shots hit somebody.
static void sendSoldiers(PlayState& play) {
    if (!play.gf || play.gf->curCharacter != "pico-speaker" || ClientPrefs::lowQuality) return;
    const Ref<TankmenBG> first = make<TankmenBG>(20, 500, true);
    first->resetShit(20, 600, true);
    first->strumTime = 10;
    play.tankmanRun->add(first);
    for (const Array<>& shot : Array<Array<>>::of(TankmenBG::animationNotes.getBody())) {
        // About 16 shots in a hundred get a soldier, so the number differs from one run to the
        // next.
        if (!FlxG::random->bool_(16)) continue;
        // recycle returns a dead member if the group has one and makes a new one otherwise, so the
        // time and the position must be set in either case.
        const Ref<TankmenBG> soldier = cast<TankmenBG>(play.tankmanRun->recycle(classFor<TankmenBG>()));
        soldier->strumTime = shot[0].toFloat();
        soldier->resetShit(500, 200 + FlxG::random->int_(50, 100), shot[1].toFloat() < 2);
    }
}

// Along an arc over the horizon.
void PlayState::moveTank(double elapsed) {
    // During a cutscene the angle isn't advanced either, so the tank later goes on from where it
    // stood.
    if (!tankGround || inCutscene) return;
    tankAngle += elapsed * tankSpeed;
    // At a tankAngle of 0, place is 180 degrees and the tank is at tankX - 1500, 1300. At 90,
    // place is 270 degrees: the cosine is 0 and the sine -1, which gives tankX, 200, the top of
    // the arc, with a tilt of 15 degrees.
    const double place = (tankAngle + 180) * M_PI / 180;
    tankGround->angle = tankAngle - 90 + 15;
    tankGround->setPosition(tankX + 1500 * std::cos(place), 1300 + 1100 * std::sin(place));
}

static void dance(PlayState& play) {
    if (play.tankWatchtower) play.tankWatchtower->dance();
    for (const Ref<BGSprite>& watcher : play.foregroundSprites->all()) watcher->dance();
}

static Ref<openfl::media::Sound> taunt() { return Paths::soundRandom("pelkGameover/pelkGameover-", 1, 25); }

static const BuiltInStage tank = {
    .name = "tank",
    .girlfriend = "gf-tankmen",
    .build = build,
    .buildForeground = [](PlayState& play) { play.add(play.foregroundSprites); },
    .charactersReady = sendSoldiers,
    .songStart = dance,
    .beatHit = dance,
    .update = [](PlayState& play, double elapsed) { play.moveTank(elapsed); },
    .taunt = taunt,
};
