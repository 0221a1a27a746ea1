/*
 * Builds the limousine stage and moves the second car, its dancers and the car that races past.
 * limoKillingState drives the event: killHenchmen starts it, sweep runs a pole across and throws
 * the dancers off, driveOff and comeBack take the car out to the right and in again, and settle
 * brings it to REST, where the event can start anew. update runs one state per frame. With low
 * quality the second car isn't built, and the entry points test for that.
 */
#include "play/stages/built_in_stages.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "shell/Achievements.h"

#include <algorithm>
#include <cmath>

// What limoKillingState tells.
enum { RIDES, IS_SWEPT, DRIVES_OFF, COMES_BACK, SETTLES };

static constexpr double DANCERS_APART = 370, REST = -150; // x of the second car

// ---- building ----

static void addDancers(PlayState& play) {
    play.grpLimoDancers = play.add(make<GroupOf<BackgroundDancer>>());
    for (int i = 0; i < 5; ++i) {
        const Ref<BackgroundDancer> dancer =
            make<BackgroundDancer>(130 + DANCERS_APART * i, play.bgLimo->y - 400);
        dancer->scrollFactor.set(0.4, 0.4);
        play.grpLimoDancers->add(dancer);
    }
}

// Whatever is far away moves together.
static Ref<BGSprite> addFar(PlayState& play, const char* image, double x, double y,
                            const char* animation = nullptr) {
    return addProp(play, {image, x, y, 0.4, 0.4}, animation, true);
}

static void addPiece(PlayState& play, const char* image, const String& animation, double x, double y) {
    play.grpLimoParticles->add(make<BGSprite>(image, x, y, 0.4, 0.4, Array<String>{animation}));
}

static void addSecondCar(PlayState& play) {
    constexpr double X = -500, Y = 220;
    // The order of adding is the order of drawing. bgLimo must also exist before addDancers, which
    // takes its height from it.
    play.limoMetalPole = addFar(play, "gore/metalPole", X, Y);
    play.bgLimo = addFar(play, "limo/bgLimo", REST, 480, "background limo pink");
    play.limoCorpse = addFar(play, "gore/noooooo", X, Y - 130, "Henchmen on rail");
    play.limoCorpseTwo = addFar(play, "gore/noooooo", X, Y, "henchmen death");
    addDancers(play);
    play.limoLight = addFar(play, "gore/coldHeartKiller", X - 180, Y - 80);
    play.grpLimoParticles = play.add(make<GroupOf<BGSprite>>());
    addPiece(play, "gore/stupidBlood", "blood", -400, -400); // its pictures are loaded then
    play.grpLimoParticles->at(0)->alpha = 0.01;
    play.resetLimoKill();
    play.precacheList.set("dancerdeath", "sound");
}

static void build(PlayState& play) {
    addProp(play, {"limo/limoSunset", -120, -50, 0.1, 0.1});
    if (!ClientPrefs::lowQuality) addSecondCar(play);
    // The limousine and the fast car are only made here. They join the scene later, in buildMiddle
    // and charactersReady, because their layers lie further forward.
    play.limo = make<BGSprite>("limo/limoDrive", -120, 550, 1, 1, Array<String>{"Limo stage"}, true);
    play.fastCar = make<BGSprite>("limo/fastCarLol", -300, 160);
    play.fastCar->active = true;
}

// ---- the car that races past ----

void PlayState::resetFastCar() {
    if (!fastCar) return;
    // Far off to the left, at a random height, standing still until a beat sends it off.
    fastCar->setPosition(-12600, FlxG::random->int_(140, 250));
    fastCar->velocity.x = 0;
    fastCarCanDrive = true;
}

void PlayState::fastCarDrive() {
    if (!fastCar) return;
    FlxG::sound->play(Paths::soundRandom("carPass", 0, 1), 0.7);
    // Between 30600 and 39600 pixels a second. Even the slowest gets from -12600 to 48600 in the
    // two seconds before it is put back, well past the screen.
    fastCar->velocity.x = FlxG::random->int_(170, 220) * 180;
    fastCarCanDrive = false;
    carTimer = make<FlxTimer>();
    carTimer->start(2, Function(this, [this] {
                        resetFastCar();
                        carTimer = nullptr;
                    }));
}

// ---- the event "Kill Henchmen" ----

static std::array<Ref<BGSprite>, 4> sweepers(const PlayState& play) {
    return {play.limoMetalPole, play.limoLight, play.limoCorpse, play.limoCorpseTwo};
}

void PlayState::resetLimoKill() {
    // The pole stands for the whole second car: without it there are no sweepers to hide.
    if (!limoMetalPole) return;
    for (const Ref<BGSprite>& sprite : sweepers(*this)) {
        sprite->x = -500;
        sprite->visible = false;
    }
}

void PlayState::killHenchmen() {
    // Ignored unless the car rides normally, so a second event can't restart a sweep or count
    // twice while the first is still going on.
    if (!limoMetalPole || !ClientPrefs::violence || limoKillingState != RIDES) return;
    limoMetalPole->x = -400;
    limoMetalPole->visible = limoLight->visible = true;
    limoCorpse->visible = limoCorpseTwo->visible = false;
    limoKillingState = IS_SWEPT;

    FlxG::save->data.set("henchmenDeath", ++Achievements::henchmenDeath);
    if (const String award = checkForAchievement({"roadkill_enthusiast"}); !award.isNull())
        startAchievement(award);
    else FlxG::save->flush();
}

static void throwOff(PlayState& play, int place, const FlxSprite& dancer) {
    if (place == 1) play.limoCorpse->visible = true;
    if (place == 2) play.limoCorpseTwo->visible = true;
    // The five dancers end differently: 0 and 3 fly to pieces, 1 and 2 reveal a corpse on the
    // pole, and 4 is merely moved away by sweep.
    if (place != 0 && place != 3) return;
    if (place == 0) FlxG::sound->play(Paths::sound("dancerdeath"), 0.5);
    const String end = place == 3 ? " spin 2 PINK" : " spin PINK";
    addPiece(play, "gore/noooooo", "hench leg" + end, dancer.x + 200, dancer.y);
    addPiece(play, "gore/noooooo", "hench arm" + end, dancer.x + 160, dancer.y + 200);
    addPiece(play, "gore/noooooo", "hench head" + end, dancer.x, dancer.y + 50);
    addPiece(play, "gore/stupidBlood", "blood", dancer.x - 110, dancer.y + 20);
    // The blood added just above is the last member, because clearPieces closes the gaps it makes
    // and add has no empty slot to fill.
    const Ref<BGSprite> splash = play.grpLimoParticles->at(play.grpLimoParticles->length - 1);
    splash->flipX = true;
    splash->angle = -57.5;
}

static void sweep(PlayState& play, double elapsed) {
    play.limoMetalPole->x += 5000 * elapsed;
    // The light and both corpses hang on the pole's position, so only the pole needs a speed.
    play.limoLight->x = play.limoMetalPole->x - 180;
    play.limoCorpse->x = play.limoLight->x - 50;
    play.limoCorpseTwo->x = play.limoLight->x + 35;
    for (int i = 0; i < play.grpLimoDancers->length; ++i) {
        const Ref<BackgroundDancer> dancer = play.grpLimoDancers->at(i);
        // Dancer 2 is hit once the light is past 370 * 2 + 170 = 910. The first test skips those
        // already thrown: they were moved two screen widths to the right, and would otherwise be
        // hit again on every frame.
        if (dancer->x >= FlxG::width * 1.5 || play.limoLight->x <= DANCERS_APART * i + 170) continue;
        throwOff(play, i, *dancer);
        dancer->x += FlxG::width * 2;
    }
    if (play.limoMetalPole->x <= FlxG::width * 2) return;
    play.resetLimoKill();
    play.limoSpeed = 800;
    play.limoKillingState = DRIVES_OFF;
}

static void driveOff(PlayState& play, double elapsed) {
    // The speed counts to the left. It falls from 800 through zero after 0.2 seconds, so the car
    // first surges forward and then drops back faster and faster, off the right side.
    play.limoSpeed -= 4000 * elapsed;
    play.bgLimo->x -= play.limoSpeed * elapsed;
    if (play.bgLimo->x <= FlxG::width * 1.5) return;
    play.limoSpeed = 3000;
    play.limoKillingState = COMES_BACK;
}

static void comeBack(PlayState& play, double elapsed) {
    // Slows from 3000 to 1000 within a second and no further, so the car is sure to arrive.
    play.limoSpeed = std::max(play.limoSpeed - 2000 * elapsed, 1000.0);
    play.bgLimo->x -= play.limoSpeed * elapsed;
    // The car runs past REST, which is -150, and settle then eases it back from there.
    if (play.bgLimo->x < -275) play.limoKillingState = SETTLES;
}

static void settle(PlayState& play, double elapsed) {
    // At 60 frames a second this covers 0.15 of the way: a gap of 125 shrinks to about 106. The
    // clamp keeps a long frame from overshooting. The last half pixel is skipped, as easing alone
    // would hardly ever arrive exactly.
    play.bgLimo->x = FlxMath::lerp(play.bgLimo->x, REST, std::clamp(elapsed * 9, 0.0, 1.0));
    if (std::abs(play.bgLimo->x - REST) > 0.5) return;
    play.bgLimo->x = REST;
    play.limoKillingState = RIDES;
}

// New dancers come with the car.
static void placeDancers(PlayState& play) {
    // With the car at rest this gives 370 * i - 150 + 280 = 370 * i + 130, the very places where
    // addDancers put them.
    for (int i = 0; i < play.grpLimoDancers->length; ++i)
        play.grpLimoDancers->at(i)->x = DANCERS_APART * i + play.bgLimo->x + 280;
}

static void clearPieces(PlayState& play) {
    // A copy is walked through, since remove changes the group's own list.
    for (const Ref<BGSprite>& piece : play.grpLimoParticles->all().copy()) {
        if (!piece->animation->finished) continue;
        play.grpLimoParticles->remove(Ref<FlxBasic>(piece), true);
        piece->destroy();
    }
}

// ---- frames and beats ----

static void update(PlayState& play, double elapsed) {
    if (!play.grpLimoParticles) return;
    clearPieces(play);
    // RIDES has no case: the car stands still then, and only finished pieces are cleared.
    switch (play.limoKillingState) {
    case IS_SWEPT: return sweep(play, elapsed);
    case DRIVES_OFF: return driveOff(play, elapsed);
    case COMES_BACK: comeBack(play, elapsed); return placeDancers(play);
    case SETTLES: settle(play, elapsed); return placeDancers(play);
    }
}

static void beatHit(PlayState& play) {
    if (play.grpLimoDancers)
        for (const Ref<BackgroundDancer>& dancer : play.grpLimoDancers->all()) dancer->dance();
    // A chance of ten percent on each beat, but only while the car waits at its start.
    // fastCarDrive clears the flag and resetFastCar sets it again.
    if (FlxG::random->bool_(10) && play.fastCarCanDrive) play.fastCarDrive();
}

static void setMotion(PlayState& play, bool runs) {
    // The timer exists only while the car is under way. It must rest with the song, or the car
    // would be put back during a pause.
    if (play.carTimer) play.carTimer->active = runs;
}

void sweepDancers(PlayState& play, const String&, const String&) { play.killHenchmen(); }

// Making this variable is enough to register the stage: the initializer of next links it into the
// list that stageNamed searches.
static const BuiltInStage limo = {
    .name = "limo",
    .girlfriend = "gf-car",
    .build = build,
    .buildMiddle = [](PlayState& play) { play.add(play.limo); },
    .charactersReady =
        [](PlayState& play) {
            // Gives the car its starting place before it becomes part of the scene, and allows the
            // first drive.
            play.resetFastCar();
            play.addBehindGF(play.fastCar);
        },
    .beatHit = beatHit,
    .update = update,
    .setMotion = setMotion,
};
