/*
 * Lays out the editor's two panels and ties their controls to the character file. The controls for
 * a character's looks write to characterFile first and then refresh as much as the change needs:
 * both figures, their places, the icon or the colour of the bar. reloadCharacterOptions goes the
 * other way and fills the controls from the file and the figure. The panels must be there before a
 * character is shown, since showing one writes to them.
 */
#include "editors/panel.h"
#include "editors/CharacterEditorState.h"
#include "editors/editor_files.h"
#include "settings/CoolUtil.h"
#include "settings/content_files.h"

using flixel::addons::ui::FlxUITabMenu;
using flixel::ui::FlxButton;

namespace editors {

void CharacterEditorState::addPanels() {
    UI_box = makePanel({"Settings"}, FlxG::width - 275, 25, 250, 120);
    // Placed by the first panel: it begins 100 further left and is 100 wider, so both end 25 from
    // the right edge.
    UI_characterbox =
        makePanel({"Character", "Animations"}, UI_box->x - 100, UI_box->y + UI_box->height, 350, 250);
    // Settings is added last and so drawn on top, because its open list may hang over the panel
    // below.
    for (const Ref<FlxUITabMenu>& panel : {UI_characterbox, UI_box}) {
        panel->cameras = {camMenu};
        add(panel);
    }
    // Has no label yet; reloadBGs sets it when the first character is shown.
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
                                         // The figures come first, as the backdrop asks the new
                                         // one whether it is a player.
                                         makeFigures();
                                         reloadBGs();
                                     }));
    // loadChar wants to know whether it is an opponent, hence the negation.
    page.button(140, 20, "Reload Char", Function(this, [this] { loadChar(!playableCheckbox->checked); }));
    page.redButton(140, 50, "Load Template",
                   Function(this, [this] { leaveWork(Function(this, [this] { loadTemplate(); })); }));
    charDropDown = page.list(10, 30, {}, daAnim, Function(this, [this](String name) {
                                 charDropDown->selectedLabel = daAnim; // until it is certain
                                 // Choosing the current character again reads its file anew and
                                 // keeps the side that is ticked. For another one the name
                                 // decides: "bf-car" opens as a player, "dad" as an opponent.
                                 if (name == daAnim) return loadChar(!playableCheckbox->checked);
                                 const String file = "characters/" + name + ".json",
                                              found = findContent(file);
                                 // If no file was found, the path that was looked for is passed on
                                 // instead of null.
                                 openCharacter(found.isNull() ? file : found, !name.startsWith("bf"));
                             }));
}

// ---- what it is like ----

void CharacterEditorState::addCharacterUI() {
    PanelPage page(UI_characterbox, "Character");
    page.text(15, 12, "Image file name:");
    // Typing a name loads nothing; the new picture shows when the figures are next made, as by the
    // button beside it.
    imageInputText = page.field(15, 30, 200, "",
                                Function(this, [this](const String& name) { characterFile.image = name; }));
    page.button(225, 27, "Reload Image", Function(this, [this] {
                    // Without this the figures would be made from the pictures already loaded, and
                    // a redrawn file would not show.
                    forgetPictures();
                    reloadCharacterImage();
                }));
    page.button(225, 57, "Get Icon Color", Function(this, [this] { takeIconColour(); }));
    page.text(15, 47, "Health icon name:");
    healthIconInputText = page.field(15, 65, 75, "", Function(this, [this](const String& name) {
                                         // Stored before the icon is shown, so that the box for
                                         // the victory icon, which reads the name from the record,
                                         // finds the new one.
                                         characterFile.healthicon = name;
                                         leHealthIcon->show(name, characterFile.hasVictory);
                                         updatePresence();
                                     }));
    page.text(107, 47, "Noteskin name:");
    noteSkinInputText = page.field(
        107, 65, 75, "", Function(this, [this](const String& name) { characterFile.noteSkin = name; }));
    addNumbers(page);
    flipXCheckBox = page.checkBox(95, 110, "Flip X", false, Function(this, [this](bool on) {
                                      characterFile.flip_x = on;
                                      // Flipping, like antialiasing below, is taken from the
                                      // record when a figure is made, so both are made again.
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

void CharacterEditorState::addNumbers(PanelPage& page) {
    page.text(15, 92, "Sing Animation length:");
    singDurationStepper =
        page.stepper(15, 110, {0.1, 0, 999, 1}, 4,
                     Function(this, [this](double steps) { characterFile.sing_duration = steps; }));
    page.text(15, 132, "Scale:");
    scaleStepper = page.stepper(15, 150, {0.1, 0.05, 10, 1}, 1, Function(this, [this](double scale) {
                                    characterFile.scale = scale;
                                    // Goes through reloadCharacterImage, which also puts the ghost
                                    // away, unlike the boxes that call makeFigures directly.
                                    reloadCharacterImage();
                                }));
    // Makes a stepper for one number of a pair: field is the key in the record, axis 0 for x and 1
    // for y. The inner function holds both by value, as it is called long after this method has
    // returned.
    const auto place = [&](double x, double y, Name field, int axis) {
        return page.stepper(x, y, {10, -9000, 9000}, 0, Function(this, [this, field, axis](double pixels) {
                                // The pair is read, changed in one place and written back, so the
                                // other number stays: [30, -10] with axis 1 and 20 becomes [30,
                                // 20].
                                Array<double> place = pairOf(characterFile[field]);
                                place.set(axis, pixels);
                                characterFile.set(field, place);
                                // Reads the pairs back from the record, and therefore has to
                                // follow the change.
                                placeFigures();
                            }));
    };
    page.text(205, 92, "Character X/Y:");
    positionXStepper = place(205, 110, "position", 0);
    positionYStepper = place(265, 110, "position", 1);
    page.text(205, 132, "Camera X/Y:");
    positionCameraXStepper = place(205, 150, "camera_position", 0);
    positionCameraYStepper = place(265, 150, "camera_position", 1);
    const auto colour = [&](double x) {
        // The three share one function, which reads all of them again rather than taking the value
        // that changed.
        return page.stepper(x, 190, {20, 0, 255}, 0, Function(this, [this] { takeHealthColour(); }));
    };
    page.text(15, 172, "Health bar R/G/B:");
    healthColorStepperR = colour(15);
    healthColorStepperG = colour(80);
    healthColorStepperB = colour(145);
}

void CharacterEditorState::reloadCharacterOptions() {
    reloadCharacterDropDown();
    imageInputText->text = characterFile.image;
    healthIconInputText->text = characterFile.healthicon;
    noteSkinInputText->text = characterFile.noteSkin;
    singDurationStepper->value = characterFile.sing_duration;
    scaleStepper->value = characterFile.scale;
    // Places and colours are taken from the figure instead of the record, so makeFigures must have
    // run for this file.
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
    // Follows the refilling of the list, which settles the label that is read here.
    showAnimation(animationDropDown->selectedLabel);
    updatePresence();
}

// ---- the colour of its half of the health bar ----

static FlxColor colourOf(const Array<int>& parts) { return FlxColor::fromRGB(parts[0], parts[1], parts[2]); }

void CharacterEditorState::resetHealthBarColor() {
    // Changes the display only; the record gets a colour when takeHealthColour runs.
    const Array<int> colour = character->healthColorArray;
    healthColorStepperR->value = colour[0];
    healthColorStepperG->value = colour[1];
    healthColorStepperB->value = colour[2];
    healthBarBG->color = colourOf(colour);
}

void CharacterEditorState::takeHealthColour() {
    // Steppers hold fractions, the file whole numbers, so each part is cut to an int. The three
    // are written as a new array, whatever the old one looked like.
    characterFile.healthbar_colors = {int(healthColorStepperR->value), int(healthColorStepperG->value),
                                      int(healthColorStepperB->value)};
    healthBarBG->color = colourOf(characterFile.healthbar_colors);
}

void CharacterEditorState::takeIconColour() {
    const FlxColor colour = CoolUtil::dominantColor(leHealthIcon);
    // The steppers are set first because takeHealthColour reads the colour from them.
    healthColorStepperR->value = colour.red;
    healthColorStepperG->value = colour.green;
    healthColorStepperB->value = colour.blue;
    takeHealthColour();
}

} // namespace editors
