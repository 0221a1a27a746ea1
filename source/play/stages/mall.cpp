/*
 * Sets up the mall scene and keeps its crowd moving. build stores the animated props in PlayState,
 * where the other hooks find them again. Countdown ticks and beats restart the bobbing, while
 * cheer hands the lower crowd to the "hey" animation until endCheering has counted heyTimer down.
 */
#include "play/stages/built_in_stages.h"

static void build(PlayState& play) {
    addProp(play, {"christmas/bgWalls", -1000, -500, 0.2, 0.2, 0.8});
    play.upperBoppers =
        addProp(play, {"christmas/upperBop", -240, -90, 0.33, 0.33, 0.85, DETAIL}, "Upper Crowd Bob");
    addProp(play, {"christmas/bgEscalator", -1100, -600, 0.3, 0.3, 0.9, DETAIL});
    addProp(play, {"christmas/christmasTree", 370, -250, 0.4, 0.4});
    play.bottomBoppers =
        addProp(play, {"christmas/bottomBop", -300, 140, 0.9, 0.9}, "Bottom Level Boppers Idle");
    play.bottomBoppers->animation->addByPrefix("hey", "Bottom Level Boppers HEY", 24, false);
    addProp(play, {"christmas/fgSnow", -600, 700});
    play.santa = addProp(play, {"christmas/santa", -840, 150}, "santa idle in fear");
    play.precacheList.set("Lights_Shut_off", "sound");
}

static void dance(PlayState& play) {
    if (play.upperBoppers) play.upperBoppers->dance(true);
    // A beat during a cheer would cut the "hey" animation short, so the lower crowd sits out until
    // the timer is spent.
    if (play.heyTimer <= 0) play.bottomBoppers->dance(true);
    play.santa->dance(true);
}

static void cheer(PlayState& play, double seconds) {
    play.bottomBoppers->animation->play("hey", true);
    play.heyTimer = seconds;
}

static void endCheering(PlayState& play, double elapsed) {
    // Zero means that nobody cheers; going on from there would restart the bobbing in every frame.
    if (play.heyTimer <= 0) return;
    play.heyTimer -= elapsed;
    if (play.heyTimer > 0) return;
    play.heyTimer = 0;
    play.bottomBoppers->dance(true);
}

static const BuiltInStage mall = {
    .name = "mall",
    .girlfriend = "gf-christmas",
    .build = build,
    .count = dance,
    .beatHit = dance,
    .update = endCheering,
    .cheer = cheer,
};
