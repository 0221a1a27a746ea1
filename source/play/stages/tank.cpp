#include "play/stages/built_in_stages.h"
#include "settings/Paths.h"

static void dance(PlayState& play) {
    if (play.tankWatchtower) play.tankWatchtower->dance();
    if (!play.foregroundSprites) return;
    for (const Ref<BGSprite>& watcher : play.foregroundSprites->all()) watcher->dance();
}

static Ref<openfl::media::Sound> taunt() { return Paths::soundRandom("pelkGameover/pelkGameover-", 1, 25); }

extern const BuiltInStage tankStage = {
    .name = "tank", .girlfriend = "gf-tankmen", .songStart = dance, .beatHit = dance, .taunt = taunt};
