/*
 * Finds a built-in stage by walking the linked list; an unknown name or the optimization setting
 * gives one whose functions do nothing.
 */
#include "play/stages/built_in_stages.h"

#include "settings/ClientPrefs.h"

static const BuiltInStage bare = {.next = nullptr};

const BuiltInStage& stageNamed(const String& name) {
    for (const BuiltInStage* stage = BuiltInStage::first; stage; stage = stage->next)
        if (name == stage->name) return *stage;
    return bare;
}

const BuiltInStage& shownStage() {
    return ClientPrefs::optimization ? bare : stageNamed(PlaySession::curStage);
}
