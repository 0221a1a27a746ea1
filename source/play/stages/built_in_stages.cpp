#include "play/stages/built_in_stages.h"

#include "settings/ClientPrefs.h"

extern const BuiltInStage limoStage, mallStage, mallEvilStage, phillyStage, schoolStage, schoolEvilStage,
    spookyStage, stageStage, tankStage;

static const BuiltInStage* const stages[] = {
    &stageStage,    &spookyStage, &phillyStage,     &limoStage, &mallStage,
    &mallEvilStage, &schoolStage, &schoolEvilStage, &tankStage,
};
static const BuiltInStage bare;

const BuiltInStage& stageNamed(const String& name) {
    for (const BuiltInStage* stage : stages)
        if (name == stage->name) return *stage;
    return bare;
}

const BuiltInStage& shownStage() {
    return ClientPrefs::optimization ? bare : stageNamed(PlaySession::curStage);
}

std::span<const BuiltInStage* const> builtInStages() { return stages; }
