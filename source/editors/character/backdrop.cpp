/*
 * Draws what stands behind the edited character, either a pixel school or the regular stage.
 * reloadBGs empties the layer and has one of two functions fill it from back to front; both ask
 * whether the character is a player, so the figures must have been made before.
 */
#include "editors/CharacterEditorState.h"
#include "flixel/ui/FlxButton.h"
#include "objects/props/BGSprite.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"

namespace editors {

// Players stand on the right of a stage: it moves to the left under them.
static void addSchool(CharacterEditorState& editor, bool isForPlayer) {
    constexpr int PIXEL = 6;
    // For a player the school moves 870 to the left and 220 up; the sky below moves by half of
    // that 870.
    const double left = editor.OFFSET_X - (isForPlayer ? 870 : 0), top = isForPlayer ? -220 : 0;
    const double skyX = editor.OFFSET_X - (isForPlayer ? 435 : 0) - 300;
    const Ref<FlxSprite> sky = editor.bgLayer->add(make<BGSprite>("weeb/weebSky", skyX, top, 0.1, 0.1));
    const int width = sky->frameWidth * PIXEL;
    editor.bgLayer->add(make<BGSprite>("weeb/weebSchool", left - 200, top + 6, 0.6, 0.9));
    editor.bgLayer->add(make<BGSprite>("weeb/weebStreet", left - 200, top, 0.95, 0.95));
    const Ref<FlxSprite> trees = editor.bgLayer->add(make<FlxSprite>(left - 580, top - 800));
    trees->frames = Paths::getPackerAtlas("weeb/weebTrees");
    trees->animation->add("treeLoop", CoolUtil::numberArray(19), 12);
    trees->animation->play("treeLoop");
    trees->scrollFactor.set(0.85, 0.85);

    // All layers get their width from the unscaled sky: a frame 300 wide gives 1800, and 2520 for
    // the trees.
    for (const Ref<FlxSprite>& layer : editor.bgLayer->all()) {
        layer->setGraphicSize(layer == trees ? int(width * 1.4) : width);
        // Scaling alone leaves the hitbox as it was, so it is measured again.
        layer->updateHitbox();
        layer->antialiasing = false;
    }
}

static void addStage(CharacterEditorState& editor, bool isForPlayer) {
    const double left = editor.OFFSET_X - (isForPlayer ? 670 : 0);
    editor.bgLayer->add(make<BGSprite>("stageback", left - 600, -300, 0.9, 0.9));
    const Ref<FlxSprite> floor = editor.bgLayer->add(make<BGSprite>("stagefront", left - 650, 500, 0.9, 0.9));
    floor->setGraphicSize(int(floor->width * 1.1));
    floor->updateHitbox();
}

void CharacterEditorState::reloadBGs() {
    bgLayer->clear();
    onPixelBG ? addSchool(*this, character->isPlayer) : addStage(*this, character->isPlayer);
    // The label names the other backdrop, to which the next press leads.
    changeBGbutton->label->text = onPixelBG ? "Regular BG" : "Pixel BG";
}

} // namespace editors
