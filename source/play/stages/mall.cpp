#include "play/stages/built_in_stages.h"

// The crowd dances, but while it cheers it doesn't.
static void dance(PlayState& play) {
    if (play.upperBoppers) play.upperBoppers->dance(true);
    if (play.bottomBoppers && play.heyTimer <= 0) play.bottomBoppers->dance(true);
    if (play.santa) play.santa->dance(true);
}

static void cheer(PlayState& play, double seconds) {
    if (!play.bottomBoppers) return;
    play.bottomBoppers->animation->play("hey", true);
    play.heyTimer = seconds;
}

extern const BuiltInStage mallStage = {
    .name = "mall", .girlfriend = "gf-christmas", .count = dance, .beatHit = dance, .cheer = cheer};
