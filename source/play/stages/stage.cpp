#include "play/stages/built_in_stages.h"

static constexpr Prop props[] = {
    {"stageback", -600, -200, 0.9, 0.9},
    {"stagefront", -650, 600, 0.9, 0.9, 1.1},
    {"stage_light", -125, -100, 0.9, 0.9, 1.1, true},
    {"stage_light", 1225, -100, 0.9, 0.9, 1.1, true, true},
    {"stagecurtains", -500, -300, 1.3, 1.3, 0.9, true},
};

static void build(PlayState& play) {
    for (const Prop& prop : props) addProp(play, prop);
}

extern const BuiltInStage stageStage = {.name = "stage", .build = build};
