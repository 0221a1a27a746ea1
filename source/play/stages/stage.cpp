/*
 * Offers the shared default scenery as a stage without further hooks.
 */
#include "play/stages/built_in_stages.h"

static void build(PlayState& play) { addDefaultStage(play); }

static const BuiltInStage stage = {.name = "stage", .build = build};
