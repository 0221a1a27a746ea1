/*
 * Builds the two tabbed boxes of the portrait editor and ties their widgets to the definition in
 * character->jsonFile. A widget's callback writes its value there and, where the picture depends
 * on it at once, has the portrait rebuilt; showFile goes the other way and fills the widgets from
 * the definition. curSelectedAnim ties the drop-down list to the offset texts, while the name
 * typed in the text field decides which expression is updated or removed. The boxes have to be
 * built after the ghosts and the screen's texts, because filling the list also writes to those.
 */
#include "editors/DialogueCharacterEditorState.h"
#include "editors/editor_files.h"
#include "settings/Paths.h"
#include "settings/content_files.h"

using flixel::addons::ui::FlxUIInputText;
using flixel::addons::ui::FlxUITabMenu;

namespace editors {

static constexpr char FOLDER[] = "images/dialogue";

// ---- building ----

void DialogueCharacterEditorState::addEditorBox() {
    // At a screen height of 720 the boxes start at 490 and 420, and both end at 670. The second
    // starts at x 1020, just where the first one ends (900 + 120).
    constexpr int TYPE_HEIGHT = 180, MAIN_HEIGHT = 250, FROM_BOTTOM = 50;
    UI_typebox =
        makePanel({"Character Type"}, 900, FlxG::height - TYPE_HEIGHT - FROM_BOTTOM, 120, TYPE_HEIGHT);
    UI_mainbox = makePanel({"Animations", "Character"}, 1020, FlxG::height - MAIN_HEIGHT - FROM_BOTTOM, 200,
                           MAIN_HEIGHT);
    for (const Ref<FlxUITabMenu>& panel : {UI_typebox, UI_mainbox}) {
        // Q, E and JKLI change camGame alone, so on camHUD the boxes stay in place and in size.
        panel->cameras = {camHUD};
        add(panel);
    }
    // The three pages make the widgets that showFile fills, so they come first.
    addTypeUI();
    addAnimationsUI();
    addCharacterUI();
    UI_mainbox->selected_tab_id = "Character";
    showFile();
}

void DialogueCharacterEditorState::addTypeUI() {
    PanelPage page(UI_typebox, "Character Type");
    // The three boxes work as one choice. A click ignores the new check mark, stores the side and
    // lets updateCharTypeBox set all three marks again, so a click on the checked box leaves it
    // checked. The callback copies `side`, a pointer to a literal, and may therefore outlive this
    // method.
    const auto addSide = [&](double y, const char* label, const char* side) {
        return page.checkBox(10, y, label, false, Function(this, [this, side] {
                                 character->jsonFile.dialogue_pos = side;
                                 updateCharTypeBox();
                             }));
    };
    leftCheckbox = addSide(20, "Left", "left");
    centerCheckbox = addSide(60, "Center", "center");
    rightCheckbox = addSide(100, "Right", "right");
}

void DialogueCharacterEditorState::addAnimationsUI() {
    PanelPage page(UI_mainbox, "Animations");
    page.text(10, 12, "Animations:");
    page.text(15, 67, "Animation name:");
    page.text(15, 102, "Loop name on .XML file:");
    page.text(15, 142, "Idle/Finished name on .XML file:");
    // The three fields have no callback: what is typed in them reaches the definition only through
    // the Add/Update button.
    animationInputText = page.field(15, 85, 80, "");
    loopInputText = page.field(15, 120, 150, "");
    idleInputText = page.field(15, 160, 150, "");
    page.button(10, 190, "Add/Update", Function(this, [this] { updateExpression(); }));
    page.button(100, 190, "Remove", Function(this, [this] { removeExpression(); }));
    animationDropDown = page.list(10, 30, {}, "", Function(this, [this](String name) {
                                      // Both calls below look the expression up by
                                      // curSelectedAnim, so it is set first.
                                      curSelectedAnim = name;
                                      showOffsets();
                                      showExpression();
                                  }));
}

void DialogueCharacterEditorState::addCharacterUI() {
    PanelPage page(UI_mainbox, "Character");
    page.text(10, 12, "Image file name:");
    page.text(10, 62, "Position Offset:");
    page.text(10, 112, "Scale:");
    // Typing only stores the name. The picture follows at the next rebuild, for which Reload Image
    // is the direct way.
    imageInputText = page.field(
        10, 30, 80, "", Function(this, [this](const String& name) { character->jsonFile.image = name; }));
    // `axis` is 0 for x and 1 for y. The pair is read, changed in one place and stored whole, so
    // the other axis keeps its value: with [30, -10], setting y to 20 stores [30, 20].
    const auto place = [&](double x, int axis) {
        return page.stepper(x, 80, {10, -2000, 2000}, 0, Function(this, [this, axis](double pixels) {
                                Array<double> place = pairOf(file()["position"]);
                                place.set(axis, pixels);
                                character->jsonFile.position = place;
                                reloadCharacter();
                            }));
    };
    xStepper = place(10, 0);
    yStepper = place(90, 1);
    // Steps of 0.05 from 0.1 to 10, shown with two decimals. The lower limit keeps the scale above
    // zero, which showFile would take for no scale at all.
    scaleStepper = page.stepper(10, 130, {0.05, 0.1, 10, 2}, 1, Function(this, [this](double scale) {
                                    character->jsonFile.scale = scale;
                                    reloadCharacter();
                                }));
    noAntialiasingCheckbox = page.checkBox(90, 130, "No Antialiasing", false, Function(this, [this](bool on) {
                                               character->jsonFile.no_antialiasing = on;
                                               reloadCharacter();
                                           }));
    page.button(10, 190, "Reload Image", Function(this, [this] { reloadImage(); }));
    page.button(110, 190, "Load Character", Function(this, [this] { loadCharacter(); }));
    page.button(110, 165, "Save Character", Function(this, [this] { saveCharacter(); }));
}

// ---- the whole portrait ----

void DialogueCharacterEditorState::showFile() {
    // The values set here call no callbacks, so showing a definition does not write it back or
    // rebuild the portrait once per widget.
    const Array<double> position = pairOf(file()["position"]);
    imageInputText->text = file().image;
    xStepper->value = position[0];
    yStepper->value = position[1];
    // Without a scale the sheet keeps its size.
    scaleStepper->value = file().scale > 0 ? file().scale : 1 / DialogueCharacter::DEFAULT_SCALE;
    noAntialiasingCheckbox->checked = file().no_antialiasing;
    // This may move curSelectedAnim to another expression, so the text fields are filled after it.
    reloadAnimationsDropDown();
    showExpression();
}

// From the disk: a redrawn sheet shows at once.
void DialogueCharacterEditorState::reloadImage() {
    Paths::forgetImage("dialogue/" + file().image);
    reloadCharacter();
}

// ---- expressions ----

void DialogueCharacterEditorState::reloadAnimationsDropDown() {
    animationArray = {};
    for (const PortraitAnimation& expression : file().animations)
        if (!expression.isNull()) animationArray.push(expression.anim);
    // A choice that has gone falls back to the first name: with "talk" removed from "talk",
    // "angry", the choice becomes "angry". A choice still in the list is kept, also when another
    // expression has just been added.
    if (!animationArray.contains(curSelectedAnim)) curSelectedAnim = animationArray[0];
    fillList(*animationDropDown, animationArray, curSelectedAnim);
    showOffsets();
}

void DialogueCharacterEditorState::showExpression() {
    PortraitAnimation shown = findExpression(curSelectedAnim);
    // A name that is not found gives a null record. A default one takes its place, so the lines
    // below have fields to read.
    if (shown.isNull()) shown = PortraitAnimation{};
    animationInputText->text = shown.anim;
    loopInputText->text = shown.loop_name;
    idleInputText->text = shown.idle_name;
}

void DialogueCharacterEditorState::updateExpression() {
    // The typed name is the key, not the choice in the list. A known name gets new animation names
    // and keeps its offsets; an unknown one becomes a new expression with offsets of 0, 0.
    PortraitAnimation expression = findExpression(animationInputText->text);
    if (expression.isNull()) {
        expression = PortraitAnimation{Record{{"loop_name", ""},
                                              {"idle_offsets", Array<int>{0, 0}},
                                              {"idle_name", ""},
                                              {"anim", animationInputText->text.trim()},
                                              {"loop_offsets", Array<int>{0, 0}}}};
        character->jsonFile.animations = file().animations.concat({expression});
    }
    // `expression` stands for the record in the list, so these writes change the definition
    // itself, for a new entry as for an old one. They have to come before the rebuild that shows
    // them.
    expression.loop_name = loopInputText->text;
    expression.idle_name = idleInputText->text;
    reloadCharacter();
}

void DialogueCharacterEditorState::removeExpression() {
    // This too goes by the typed name, and a name that is not found changes nothing. The rebuild
    // picks another choice if the removed one was chosen, but the fields are left empty.
    const PortraitAnimation removed = findExpression(animationInputText->text);
    if (removed.isNull()) return;
    file().animations.remove(removed);
    reloadCharacter();
    for (const Ref<FlxUIInputText>& field : {animationInputText, loopInputText, idleInputText})
        field->text = "";
}

// ---- files ----

void DialogueCharacterEditorState::saveCharacter() {
    // The proposed name is the image name up to the first underscore, in lower case and without
    // spaces: "My Hero_Talk" gives "myhero".
    const String name = file().image.trim().split("_")[0].toLowerCase().replace(" ", "");
    saveWork(file(), FOLDER, nameOfWork(fileNameFor(name, "portrait")));
}

void DialogueCharacterEditorState::loadCharacter() {
    // The callback holds a reference to the screen, which keeps it alive while the player is
    // choosing. A record without dialogue_pos is turned down with false before anything has
    // changed.
    chooseFile(FOLDER, [self = Ref<DialogueCharacterEditorState>(this)](const Record& record, const String&) {
        if (record["dialogue_pos"].isNull()) return false;
        // The definition is replaced first, since all the steps below read it: reloadImage forgets
        // the sheet under the new image name, and the check boxes, bubble and fields then follow.
        self->character->jsonFile = PortraitDefinition{record};
        self->reloadImage();
        self->updateCharTypeBox();
        self->showFile();
        self->daText->resetDialogue();
        return true;
    });
}

String DialogueCharacterEditorState::ClipboardAdd(String prefix) const { return withClipboard(prefix); }

} // namespace editors
