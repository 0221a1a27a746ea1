/*
 * Keeps the names in force apart from those a costume lays over them: listen() runs a script on
 * the bare names and stores what it changes, putOn() lays the stored ones on top.
 */
#include "play/Defeats.h"

#include "play/GameOverSubstate.h"

static String* const NOW[] = {&GameOverSubstate::characterName, &GameOverSubstate::deathSoundName,
                              &GameOverSubstate::loopSoundName, &GameOverSubstate::endSoundName};

Defeats::Names Defeats::withoutCostume() const {
    Names names;
    // A name that no longer equals the worn one was set by somebody else since, so it stays.
    for (size_t i = 0; i < names.size(); ++i) names[i] = *NOW[i] == worn[i] ? usual[i] : *NOW[i];
    return names;
}

void Defeats::listen(const String& costume, const std::function<void()>& startScript) {
    const Names before = {*NOW[0], *NOW[1], *NOW[2], *NOW[3]}, plain = withoutCostume();
    for (size_t i = 0; i < plain.size(); ++i) *NOW[i] = plain[i];
    startScript();
    Names& own = ofCostumes[costume.std()];
    for (size_t i = 0; i < own.size(); ++i) {
        if (*NOW[i] != plain[i]) own[i] = *NOW[i];
        *NOW[i] = before[i];
    }
}

void Defeats::putOn(const String& costume) {
    usual = withoutCostume();
    worn = ofCostumes[costume.std()];
    for (size_t i = 0; i < worn.size(); ++i) *NOW[i] = worn[i].isNull() ? usual[i] : worn[i];
}
