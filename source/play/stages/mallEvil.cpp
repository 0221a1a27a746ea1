/*
 * Lays out three props and describes a stage that has no beat or frame hooks of its own.
 */
#include "play/stages/built_in_stages.h"

static void build(PlayState& play) {
    addProp(play, {"christmas/evilBG", -400, -500, 0.2, 0.2, 0.8});
    addProp(play, {"christmas/evilTree", 300, -300, 0.2, 0.2});
    addProp(play, {"christmas/evilSnow", -200, 700});
}

static const BuiltInStage mallEvil = {.name = "mallEvil", .girlfriend = "gf-christmas", .build = build};
