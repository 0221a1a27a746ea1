/*
 * Builds the page on which a character's animations are added, changed and removed. Choosing an
 * entry in the list copies it into the input fields; the buttons read those fields back, build a
 * new array and pass it to replaceAnimations, which refills the lists and makes the figures again.
 * What is typed or ticked here reaches the character file when Add/Update is pressed, not before.
 */
#include "editors/CharacterEditorState.h"
#include "editors/panel.h"
#include "runtime/std/Std.h"
#include "settings/content_files.h"

namespace editors {

void CharacterEditorState::addAnimationsUI() {
    PanelPage page(UI_characterbox, "Animations");
    page.text(15, 67, "Animation name:");
    animationInputText = page.field(15, 85, 80, "");
    page.text(185, 67, "Framerate:");
    animationNameFramerate = page.stepper(185, 85, {1, 0, 240}, 24);
    page.text(15, 102, "Animation on .XML/.TXT file:");
    animationNameInputText = page.field(15, 120, 150, "");
    animationLoopCheckBox = page.checkBox(185, 110, "Should it Loop?", false);
    hookToSongSpeedCheckBox = page.checkBox(185, 130, "Hook to Song Speed", false);
    page.text(15, 142, "ADVANCED - Animation Indices:");
    animationIndicesInputText = page.field(15, 160, 250, "");
    page.button(70, 190, "Add/Update", Function(this, [this] { addAnimation(); }));
    page.button(180, 190, "Remove", Function(this, [this] { removeAnimation(); }));

    page.text(165, 12, "Animation Ghost:");
    ghostDropDown = page.list(165, 30, {}, "", Function(this, [this] { reloadGhost(); }));
    page.text(15, 12, "Animations:");
    animationDropDown =
        page.list(15, 30, {}, "", Function(this, [this](String name) { showAnimation(name); }));
}

// What is chosen stays so while it is there.
void CharacterEditorState::reloadAnimationDropDown() {
    Array<String> names;
    for (const CharacterAnimation& entry : characterFile.animations) names.push(entry.anim);
    auto chosenIn = [&names](const Ref<FlxUIDropDownMenuCustom>& list, const String& otherwise) {
        return names.contains(list->selectedLabel) ? list->selectedLabel : otherwise;
    };
    // The ghost's list begins with an empty label, which reloadGhost takes as no ghost. It is
    // filled before names gets its placeholder, so "NO ANIMATIONS" can't be chosen as a pose.
    fillList(*ghostDropDown, Array<String>{""}.concat(names), chosenIn(ghostDropDown, ""));
    // Also gives the next line a names[0] to fall back on.
    if (names.length == 0) names.push("NO ANIMATIONS");
    fillList(*animationDropDown, names, chosenIn(animationDropDown, names[0]));
}

// The label is set even if no entry has this name, as with the placeholder; the input fields then
// keep what they held.
void CharacterEditorState::showAnimation(const String& name) {
    animationDropDown->selectedLabel = name;
    const CharacterAnimation entry = findAnimationByName(name);
    if (entry.isNull()) return;
    animationInputText->text = entry.anim;
    animationNameInputText->text = entry.name;
    animationIndicesInputText->text = entry.indices.join(",");
    animationNameFramerate->value = entry.fps;
    animationLoopCheckBox->checked = entry.loop;
    hookToSongSpeedCheckBox->checked = entry.hookToSongSpeed;
}

// ---- changes ----

static Array<int> readIndices(const String& text) {
    // Parts that aren't numbers, or are negative, are left out: "0,1,x,-2,5" gives 0, 1 and 5. An
    // empty text gives an empty array.
    Array<int> indices;
    for (const String& part : text.split(","))
        if (const Value index = Std::parseInt(part); !index.isNull() && index.toInt() >= 0)
            indices.push(index.toInt());
    return indices;
}

void CharacterEditorState::addAnimation() {
    const String name = animationInputText->text;
    // An entry that is there already is taken up again, so its offsets, which this page doesn't
    // show, outlast the update.
    CharacterAnimation entry = findAnimationByName(name);
    if (entry.isNull()) entry = {};
    entry.hookToSongSpeed = hookToSongSpeedCheckBox->checked;
    entry.offsets = pairOf(entry["offsets"]);
    entry.indices = readIndices(animationIndicesInputText->text);
    entry.fps = int(animationNameFramerate->value);
    entry.anim = name;
    entry.loop = animationLoopCheckBox->checked;
    entry.name = animationNameInputText->text;

    // Drops whatever had this name, duplicates too, before the entry goes to the end: updating the
    // second of idle, singLEFT, singUP gives idle, singUP, singLEFT.
    Array<CharacterAnimation> animations = characterFile.animations.filter(
        [&name](const CharacterAnimation& other) { return other.anim != name; });
    animations.push(entry);
    replaceAnimations(animations);
    showAnimation(name);
    trace("Added/Updated animation: " + name);
}

void CharacterEditorState::removeAnimation() {
    // Goes by the name typed in the field, not by the choice in the list.
    const CharacterAnimation entry = findAnimationByName(animationInputText->text);
    if (entry.isNull()) return;
    replaceAnimations(characterFile.animations.filter(
        [&entry](const CharacterAnimation& other) { return !(other == entry); }));
    trace("Removed animation: " + entry.anim);
}

// The one that plays goes on, or else the first that has pictures.
void CharacterEditorState::replaceAnimations(const Array<CharacterAnimation>& animations) {
    // Taken before the array is replaced, as curAnim may stand for another entry afterwards.
    const CharacterAnimation playing = currentAnimation();
    characterFile.animations = animations;
    reloadAnimationDropDown();
    // Has to come before the search below, which asks the new figure what has pictures.
    makeFigures();
    curAnim = 0;
    // Runs backwards, so that curAnim ends at the first entry with pictures unless the playing one
    // stops it. With pictures at 1, 3 and 4, and 3 playing, it goes to 4, then 3, and stops; if
    // the playing one was removed it ends at 1. With no pictures at all it stays 0.
    for (int i = animations.length - 1; i >= 0; --i) {
        if (!character->animation->exists(animations[i].anim)) continue;
        curAnim = i;
        if (animations[i] == playing) break;
    }
    playCurrent();
}

} // namespace editors
