/*
 * Opens character files and shows what they say as two figures, the character and a ghost behind
 * it for comparing poses. showCharacter takes over the record, has the figures made and only then
 * fills the panels and draws the backdrop, because those read the figures. Changes of position and
 * offset are passed on to the figures that are there, while a new image or list of animations has
 * both made anew.
 */
#include "editors/CharacterEditorState.h"
#include "editors/editor_files.h"
#include "settings/content_files.h"
#include "widgets/menu_parts.h"

namespace editors {

// ---- the character and its ghost ----

void CharacterEditorState::loadChar(bool asOpponent) {
    if (pathOfWork().isNull()) tell(daAnim + " has no file yet");
    else openCharacter(pathOfWork(), asOpponent);
}

void CharacterEditorState::openCharacter(const String& path, bool asOpponent) {
    openFile(path,
             [self = Ref<CharacterEditorState>(this), asOpponent](const Record& record, const String& name) {
                 // Without the name of an image the record is refused before anything in the
                 // editor has changed.
                 if (!record["image"].isText()) return false;
                 self->showCharacter(CharacterDefinition{record}, name, asOpponent);
                 return true;
             });
}

void CharacterEditorState::showCharacter(const CharacterDefinition& file, const String& name,
                                         bool asOpponent) {
    // Asked before daAnim changes. Opening the same character again leaves the camera where it is.
    const bool isOther = !character || !(name == daAnim);
    forgetPictures(); // also makes room, for whoever looks at them all
    daAnim = name;
    characterFile = file;
    const Array<CharacterAnimation> usable =
        file.animations.filter([](const CharacterAnimation& entry) { return !entry.isNull(); });
    // The array is put back just when null entries were found; otherwise the record stays
    // untouched.
    if (usable.length < file.animations.length) characterFile.animations = usable;
    // makeFigures reads this box, so it must be set before the image is loaded.
    playableCheckbox->checked = !asOpponent;
    curAnim = 0;
    reloadCharacterImage();
    reloadCharacterOptions();
    reloadBGs();
    if (isOther) lookAtFigure();
}

// From where songs look at opponents: there the backdrop is whole. Players would stand under the panel then.
void CharacterEditorState::lookAtFigure() {
    const Ref<FlxPoint> middle = character->getMidpoint();
    // The larger x wins, as a camera further right shows the figure further left: a middle at 700
    // and an aim at 550 give 700.
    camFollow->setPosition(std::max(middle->x, character->cameraAim(character->isPlayer)->x), middle->y);
}

void CharacterEditorState::reloadCharacterImage() {
    // The empty label makes reloadGhost, which makeFigures calls, hide the ghost.
    ghostDropDown->selectedLabel = "";
    makeFigures();
}

void CharacterEditorState::makeFigures() {
    charLayer->clear();
    // Added first, and so drawn behind the character.
    ghostChar = charLayer->add(make<Character>(characterFile, playableCheckbox->checked));
    character = charLayer->add(make<Character>(characterFile, playableCheckbox->checked));
    ghostChar->debugMode = character->debugMode = true;
    ghostChar->alpha = 0.6;
    ghostChar->color = 0xFF666688;
    // New figures know nothing of the old ones' place, ghost pose or animation, so all three are
    // set again.
    placeFigures();
    reloadGhost();
    playCurrent();
}

void CharacterEditorState::placeFigures() {
    character->positionArray = pairOf(characterFile["position"]);
    character->cameraPosition = pairOf(characterFile["camera_position"]);
    // Both figures go by the character's position; the ghost would not lie under it otherwise.
    for (const Ref<Character>& figure : {ghostChar, character})
        figure->setPosition(character->positionArray[0] + OFFSET_X + 100, character->positionArray[1]);
    updatePointerPos();
}

void CharacterEditorState::updatePointerPos() {
    const Ref<FlxPoint> aim = character->cameraAim(character->isPlayer);
    // Puts the middle of the pointer, not its corner, on the aim: 40 wide and aimed at 500, it
    // starts at 480.
    cameraFollowPointer->setPosition(aim->x - cameraFollowPointer->width / 2,
                                     aim->y - cameraFollowPointer->height / 2);
}

void CharacterEditorState::reloadGhost() {
    const String pose = ghostDropDown->selectedLabel;
    ghostChar->visible = !pose.isEmpty();
    character->alpha = ghostChar->visible ? 0.85 : 1;
    if (ghostChar->visible) ghostChar->playAnim(pose, true);
}

// ---- animations ----

CharacterAnimation CharacterEditorState::findAnimationByName(String name) const {
    // Of several entries with one name the first is found. Callers have to test the result, which
    // is a null entry if there is none.
    for (const CharacterAnimation& entry : characterFile.animations)
        if (entry.anim == name) return entry;
    return {nullptr};
}

void CharacterEditorState::chooseAnimation(int change) {
    curAnim = wrapRow(curAnim + change, characterFile.animations.length);
    playCurrent();
}

bool CharacterEditorState::hasPictures() const {
    // An entry can be in the file while the figure has no pictures for it, so both are asked.
    return !currentAnimation().isNull() && character->animation->exists(currentAnimation().anim);
}

void CharacterEditorState::playCurrent() {
    if (hasPictures()) character->playAnim(currentAnimation().anim, true);
    // Runs even if nothing could be played, as the text on the screen then has to show the error.
    genBoyOffsets();
}

void CharacterEditorState::moveOffset(double x, double y) {
    const Array<double> offsets = pairOf(currentAnimation()["offsets"]);
    // Adds to what the file says: [5, 0] moved by 10 and 0 becomes [15, 0].
    setOffset(offsets[0] + x, offsets[1] + y);
}

void CharacterEditorState::setOffset(double x, double y) {
    CharacterAnimation entry = currentAnimation();
    entry.offsets = {x, y};
    for (const Ref<Character>& figure : {ghostChar, character}) {
        figure->addOffset(entry.anim, x, y);
        // A figure in another pose goes on with it; the ghost often holds a different one.
        if (figure->animation->name == entry.anim) figure->playAnim(entry.anim);
    }
    genBoyOffsets();
}

void CharacterEditorState::genBoyOffsets() {
    constexpr int DISTANCE = 18;
    dumbTexts->clear();
    auto addLine = [this](const String& line) {
        // The number of lines so far gives the height: the first stands at 20, the next at 38,
        // then 56.
        dumbTexts->add(makeLine(10, 20 + DISTANCE * dumbTexts->length, line, 16));
    };
    for (const String& name : character->animOffsets.keys())
        addLine(name + ": [" + character->animOffsets[name].join(",") + "]");
    if (dumbTexts->length == 0) addLine("ERROR! No animations found.");

    const CharacterAnimation entry = currentAnimation();
    textAnim->text = entry.isNull() ? ""_s : hasPictures() ? entry.anim : entry.anim + " (ERROR!)";
}

} // namespace editors
