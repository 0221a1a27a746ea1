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

Ref<BGSprite> addProp(PlayState& play, const Prop& prop) {
    if (prop.isDetail && ClientPrefs::lowQuality) return nullptr;
    Ref<BGSprite> sprite = make<BGSprite>(prop.image, prop.x, prop.y, prop.scrollX, prop.scrollY);
    if (prop.scale != 1) {
        sprite->setGraphicSize(int(sprite->width * prop.scale));
        sprite->updateHitbox();
    }
    sprite->flipX = prop.flipX;
    play.add(sprite);
    return sprite;
}
