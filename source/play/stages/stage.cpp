#include "play/stages/built_in_stages.h"

static void build(PlayState& play) { addDefaultStage(play); }

extern const BuiltInStage stageStage = {.name = "stage", .build = build};
