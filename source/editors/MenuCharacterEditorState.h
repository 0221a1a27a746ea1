/*
 * Holds one figure's record, the widgets that edit it and the three places of the story menu, one
 * of which shows it.
 */
#pragma once

#include "flixel/addons/ui/FlxUICheckBox.h"
#include "flixel/addons/ui/FlxUIInputText.h"
#include "flixel/addons/ui/FlxUINumericStepper.h"
#include "flixel/addons/ui/FlxUITabMenu.h"
#include "screens/MusicBeatState.h"
#include "widgets/MenuCharacter.h"

namespace editors {

// Changes a figure of the story menu, and shows it there between its neighbours.
class MenuCharacterEditorState : public MusicBeatState {
  public:
    MenuCharacterEditorState();

    Ref<GroupOf<MenuCharacter>> grpWeekCharacters; // opponent, player, girlfriend
    // What is saved. The widgets and the figure are copies, refreshed by showFile and
    // reloadSelectedCharacter.
    MenuCharacterDefinition characterFile;
    Ref<text::FlxText> txtOffsets;
    // Shown in the places that are not being edited, in the order of grpWeekCharacters.
    Array<String> defaultCharacters = {"dad", "bf", "gf"};
    int curTypeSelected = 0; // the place where the figure stands

    Ref<addons::ui::FlxUITabMenu> UI_typebox, UI_mainbox;
    Ref<addons::ui::FlxUICheckBox> opponentCheckbox, boyfriendCheckbox, girlfriendCheckbox;
    Ref<addons::ui::FlxUIInputText> imageInputText, idleInputText, confirmInputText;
    Ref<addons::ui::FlxUINumericStepper> scaleStepper;
    Ref<addons::ui::FlxUICheckBox> flipXCheckbox;

    void create() override;
    void update(double elapsed) override;

    void addEditorBox();
    void addTypeUI();
    void addCharacterUI();
    void updateCharTypeBox();
    void updateCharacters();
    void reloadSelectedCharacter();
    void updateOffset();
    void saveCharacter();
    void loadCharacter();

  private:
    void addStage();
    void addTexts();
    void takeKeys();
    void move(double x, double y);
    void showFile(); // in the widgets
    // Looked up at each call, so it follows curTypeSelected; the group has to be filled by
    // addStage first.
    Ref<MenuCharacter> figure() const { return grpWeekCharacters->at(curTypeSelected); }
};

} // namespace editors
