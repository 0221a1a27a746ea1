#include "play/stages/built_in_stages.h"

#include "settings/ClientPrefs.h"

extern const BuiltInStage stageStage;

static const BuiltInStage* const stages[] = {&stageStage};

const BuiltInStage* shownStage() {
    if (ClientPrefs::optimization) return nullptr;
    for (const BuiltInStage* stage : stages)
        if (PlayState::curStage == stage->name) return stage;
    return nullptr;
}
