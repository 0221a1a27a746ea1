#include "editors/panel.h"
#include "editors/CharacterEditorState.h"
#include "editors/editor_files.h"
#include "settings/CoolUtil.h"

using flixel::addons::ui::FlxUIInputText;
using flixel::addons::ui::FlxUINumericStepper;
using flixel::addons::ui::FlxUITabMenu;
using flixel::ui::FlxButton;

namespace editors {

void CharacterEditorState::addPanels() {
    UI_box = makePanel({"Settings"}, FlxG::width - 275, 25, 250, 120);
    UI_characterbox =
        makePanel({"Character", "Animations"}, UI_box->x - 100, UI_box->y + UI_box->height, 350, 250);
    for (const Ref<FlxUITabMenu>& panel : {UI_characterbox, UI_box}) {
        panel->cameras = {camMenu};
        add(panel);
    }
    changeBGbutton = add(make<FlxButton>(FlxG::width - 360, 25, "", Function(this, [this] {
                                             onPixelBG = !onPixelBG;
                                             reloadBGs();
                                         })));
    changeBGbutton->cameras = {camMenu};
    addSettingsUI();
    addCharacterUI();
    addAnimationsUI();
}

// ---- which character ----

void CharacterEditorState::addSettingsUI() {
    PanelPage page(UI_box, "Settings");
    page.text(10, 12, "Character:");
    playableCheckbox = page.checkBox(10, 60, "Playable Character", false, Function(this, [this] {
                                         makeFigures();
                                         reloadBGs();
                                     }));
    page.button(140, 20, "Reload Char", Function(this, [this] {
                    leaveWork(Function(this, [this] { loadChar(!playableCheckbox->checked); }));
                }));
    page.redButton(140, 50, "Load Template",
                   Function(this, [this] { leaveWork(Function(this, [this] { loadTemplate(); })); }));
    charDropDown = page.list(10, 30, {}, daAnim, Function(this, [this](String name) {
                                 charDropDown->selectedLabel = daAnim; // until it is certain
                                 leaveWork(Function(this, [this, name] { chooseCharacter(name); }));
                             }));
}

// ---- what it is like ----

void CharacterEditorState::addCharacterUI() {
    PanelPage page(UI_characterbox, "Character");
    page.text(15, 12, "Image file name:");
    imageInputText = page.field(15, 30, 200, "");
    page.button(225, 27, "Reload Image", Function(this, [this] {
                    forgetSheet();
                    reloadCharacterImage();
                }));
    page.button(225, 57, "Get Icon Color", Function(this, [this] { takeIconColour(); }));
    page.text(15, 47, "Health icon name:");
    healthIconInputText = page.field(15, 65, 75, "");
    page.text(107, 47, "Noteskin name:");
    noteSkinInputText = page.field(107, 65, 75, "");

    constexpr PanelPage::Range PLACE = {10, -9000, 9000}, COLOUR = {20, 0, 255};
    page.text(15, 92, "Sing Animation length:");
    singDurationStepper = page.stepper(15, 110, "sing_duration", {0.1, 0, 999, 1}, 4);
    page.text(15, 132, "Scale:");
    scaleStepper = page.stepper(15, 150, "scale", {0.1, 0.05, 10, 1}, 1);
    page.text(205, 92, "Character X/Y:");
    positionXStepper = page.stepper(205, 110, "position", PLACE, 0);
    positionYStepper = page.stepper(265, 110, "position", PLACE, 0);
    page.text(205, 132, "Camera X/Y:");
    positionCameraXStepper = page.stepper(205, 150, "camera_position", PLACE, 0);
    positionCameraYStepper = page.stepper(265, 150, "camera_position", PLACE, 0);
    page.text(15, 172, "Health bar R/G/B:");
    healthColorStepperR = page.stepper(15, 190, "healthbar_colors", COLOUR, 0);
    healthColorStepperG = page.stepper(80, 190, "healthbar_colors", COLOUR, 0);
    healthColorStepperB = page.stepper(145, 190, "healthbar_colors", COLOUR, 0);

    flipXCheckBox = page.checkBox(95, 110, "Flip X", false, Function(this, [this](bool on) {
                                      characterFile.flip_x = on;
                                      makeFigures();
                                  }));
    hasVictoryCheckBox = page.checkBox(95, 130, "Has Victory Icon", false, Function(this, [this](bool on) {
                                           characterFile.hasVictory = on;
                                           leHealthIcon->show(characterFile.healthicon, on);
                                       }));
    noAntialiasingCheckBox = page.checkBox(95, 150, "No Antialiasing", false, Function(this, [this](bool on) {
                                               characterFile.no_antialiasing = on;
                                               makeFigures();
                                           }));
    page.button(225, 190, "Save Character", Function(this, [this] { saveCharacter(); }));
}

void CharacterEditorState::reloadCharacterOptions() {
    reloadCharacterDropDown();
    imageInputText->text = characterFile.image;
    healthIconInputText->text = characterFile.healthicon;
    noteSkinInputText->text = characterFile.noteSkin;
    singDurationStepper->value = characterFile.sing_duration;
    scaleStepper->value = characterFile.scale;
    positionXStepper->value = character->positionArray[0];
    positionYStepper->value = character->positionArray[1];
    positionCameraXStepper->value = character->cameraPosition[0];
    positionCameraYStepper->value = character->cameraPosition[1];
    flipXCheckBox->checked = characterFile.flip_x;
    noAntialiasingCheckBox->checked = characterFile.no_antialiasing;
    hasVictoryCheckBox->checked = characterFile.hasVictory;
    resetHealthBarColor();
    leHealthIcon->show(characterFile.healthicon, characterFile.hasVictory);
    reloadAnimationDropDown();
    showAnimation(animationDropDown->selectedLabel);
    updatePresence();
}

void CharacterEditorState::getEvent(String id, Value sender, Value, Array<>) {
    if (id == FlxUIInputText::CHANGE_EVENT) {
        if (sender == imageInputText) characterFile.image = imageInputText->text;
        if (sender == noteSkinInputText) characterFile.noteSkin = noteSkinInputText->text;
        if (sender == healthIconInputText) {
            characterFile.healthicon = healthIconInputText->text;
            leHealthIcon->show(characterFile.healthicon, characterFile.hasVictory);
            updatePresence();
        }
    } else if (id == FlxUINumericStepper::CHANGE_EVENT) {
        takeNumber(sender.to<Ref<FlxUINumericStepper>>()->name);
    }
}

void CharacterEditorState::takeNumber(const String& field) {
    if (field == "sing_duration") characterFile.sing_duration = singDurationStepper->value;
    if (field == "healthbar_colors") takeHealthColour();
    if (field == "position") characterFile.position = {positionXStepper->value, positionYStepper->value};
    if (field == "camera_position")
        characterFile.camera_position = {positionCameraXStepper->value, positionCameraYStepper->value};
    if (field.endsWith("position")) placeFigures();
    if (field == "scale") {
        characterFile.scale = scaleStepper->value;
        reloadCharacterImage();
    }
}

// ---- the colour of its half of the health bar ----

static FlxColor colourOf(const Array<int>& parts) { return FlxColor::fromRGB(parts[0], parts[1], parts[2]); }

void CharacterEditorState::resetHealthBarColor() {
    const Array<int> colour = character->healthColorArray;
    healthColorStepperR->value = colour[0];
    healthColorStepperG->value = colour[1];
    healthColorStepperB->value = colour[2];
    healthBarBG->color = colourOf(colour);
}

void CharacterEditorState::takeHealthColour() {
    characterFile.healthbar_colors = {int(healthColorStepperR->value), int(healthColorStepperG->value),
                                      int(healthColorStepperB->value)};
    healthBarBG->color = colourOf(characterFile.healthbar_colors);
}

void CharacterEditorState::takeIconColour() {
    const FlxColor colour = CoolUtil::dominantColor(leHealthIcon);
    healthColorStepperR->value = colour.red;
    healthColorStepperG->value = colour.green;
    healthColorStepperB->value = colour.blue;
    takeHealthColour();
}

} // namespace editors
