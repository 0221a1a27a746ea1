#pragma once

#include "editors/panel.h"
#include "screens/MusicBeatState.h"
#include "widgets/DialogueBoxVexil.h"

namespace editors {

// Makes the portraits of those who talk. The page "Character" shows one as it will speak, "Animations" both
// pictures of an expression over each other, to move them until they fit.
class DialogueCharacterEditorState : public MusicBeatState {
  public:
    static const String TIP_TEXT_MAIN, TIP_TEXT_OFFSET;
    inline static String DEFAULT_TEXT = "Lorem ipsum dolor sit amet";

    Ref<DialogueCharacter> character;            // its jsonFile is the record that is being edited
    Ref<DialogueCharacter> ghostLoop, ghostIdle; // the chosen expression while it talks, and afterwards
    Ref<FlxSprite> box;
    Ref<TypedAlphabet> daText;
    Ref<FlxSpriteGroup> mainGroup, hudGroup; // the portrait; bubble and text
    Ref<FlxCamera> camGame, camHUD;
    Ref<text::FlxText> tipText, offsetLoopText, offsetIdleText, animText;
    int curAnim = 0;        // the expression on the page "Character"
    String curSelectedAnim; // the one on the page "Animations", as its list shows
    int currentGhosts = 0;  // 1: only the silent one, 2: only the one that talks

    Ref<addons::ui::FlxUITabMenu> UI_typebox, UI_mainbox;
    String lastTab = "Character";
    Ref<addons::ui::FlxUICheckBox> leftCheckbox, centerCheckbox, rightCheckbox, noAntialiasingCheckbox;
    Ref<addons::ui::FlxUIInputText> imageInputText, animationInputText, loopInputText, idleInputText;
    Ref<addons::ui::FlxUINumericStepper> scaleStepper, xStepper, yStepper;
    Ref<FlxUIDropDownMenuCustom> animationDropDown;
    Array<String> animationArray; // in the list

    void create() override;
    void update(double elapsed) override;

    void reloadCharacter(); // with what the record says now
    void updateCharTypeBox();
    void updateTextBox();

    void addEditorBox();
    void addTypeUI();
    void addAnimationsUI();
    void addCharacterUI();
    void reloadAnimationsDropDown();
    void saveCharacter();
    void loadCharacter();
    String ClipboardAdd(String prefix = "") const;

  private:
    const PortraitDefinition& file() const { return character->jsonFile; }
    PortraitAnimation findExpression(const String& name) const; // null when there is none
    void addCameras();
    void addTexts();

    void takeKeys(double elapsed);
    void moveView(double elapsed);
    void moveOffsets(Name offsets, int x, int y);
    void turnPage();
    void browse(int change);
    void showGhosts();
    void showOffsets();

    void showFile(); // in the widgets
    void reloadImage();
    void showExpression(); // the chosen one, in the fields
    void updateExpression();
    void removeExpression();
};

} // namespace editors
