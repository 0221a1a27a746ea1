#pragma once

#include "editors/panel.h"
#include "screens/MusicBeatState.h"
#include "widgets/DialogueBoxVexil.h"

namespace editors {

// Writes dialogues. The line that is being edited shows as it will in a song.
class DialogueEditorState : public MusicBeatState {
  public:
    inline static String DEFAULT_TEXT = "coolswag", DEFAULT_BUBBLETYPE = "normal";
    inline static double DEFAULT_SPEED = 0.05;
    HIDDEN static constexpr FlxColor BACKDROP = 0xFF9A9AB8; // also where portraits are made

    Ref<DialogueCharacter> character;
    Ref<FlxSprite> box;
    Ref<TypedAlphabet> daText;
    Ref<text::FlxText> selectedText, animText; // which line, which expression
    DialogueLine defaultLine;
    DialogueDefinition dialogueFile{nullptr};
    int curSelected = 0; // the line
    int curAnim = 0;     // its expression

    Ref<addons::ui::FlxUITabMenu> UI_box;
    Ref<addons::ui::FlxUIInputText> characterInputText, lineInputText, soundInputText;
    Ref<addons::ui::FlxUICheckBox> angryCheckbox;
    Ref<addons::ui::FlxUINumericStepper> speedStepper;

    void create() override;
    void update(double elapsed) override;

    void addEditorBox();
    void addDialogueLineUI();
    void changeText(int add = 0); // to another line
    void reloadCharacter();       // as its file is on the disk
    void updateTextBox();
    void reloadText(bool skipDialogue); // types the line again, or shows all of it
    DialogueLine copyDefaultLine() const;
    void saveDialogue();
    void loadDialogue();

  private:
    DialogueLine line() const { return dialogueFile.dialogue[curSelected]; }
    void takeKeys();
    void addLine();
    void removeLine();
    void changeExpression(int add);
    void showExpression();
    void keepExpression();
    bool speakerChanged = false; // while the name is being typed
};

} // namespace editors
