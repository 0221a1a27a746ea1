/*
 * Edits a dialogue one line at a time and previews it with the speaker, bubble and typed text of
 * the game. Panel fields and keys write straight into the current line's record, then refresh as
 * much of the preview as the change affects. Choosing a line goes through changeText(), which
 * fills the fields and passes on to reloadCharacter(), reloadText() and showExpression() in turn.
 * These share curSelected and curAnim, and they count on the dialogue having at least one line,
 * which creating, removing and loading all preserve.
 */
#include "editors/DialogueEditorState.h"

#include "editors/MasterEditorMenu.h"
#include "editors/editor_files.h"
#include "settings/Paths.h"
#include "shell/DiscordClient.h"
#include "song/PlaySession.h"
#include "widgets/game_text.h"
#include "widgets/menu_parts.h"

namespace editors {

// ---- opening ----

void DialogueEditorState::create() {
    add(menuBackdrop(BACKDROP));
    defaultLine = DialogueLine{Record{{"sound", ""},
                                      {"speed", DEFAULT_SPEED},
                                      {"portrait", DialogueCharacter::DEFAULT_CHARACTER},
                                      {"boxState", DEFAULT_BUBBLETYPE},
                                      {"expression", "talk"},
                                      {"text", DEFAULT_TEXT}}};
    dialogueFile = DialogueDefinition{Record{{"dialogue", Array<DialogueLine>{copyDefaultLine()}}}};
    beginWork(dialogueFile);

    // Flixel draws in the order of adding: the bubble covers the speaker, and the typed text comes
    // in front of both.
    character = add(make<DialogueCharacter>());
    box = add(DialogueBoxVexil::makeBubble());
    addEditorBox();
    const auto addText = [this](double y, int size, const String& text) {
        return add(makeText(10, y, FlxG::width - 20, text, {.size = size, .alignment = "left", .border = 1}));
    };
    addText(
        10, 16,
        "Press O to remove the current dialogue line, Press P to add another line after the current one.");
    selectedText = addText(32, 24, "");
    animText = addText(62, 24, "");
    daText = add(DialogueBoxVexil::makeText());
    FlxG::mouse->visible = true;
    // Only now, because it writes into the fields, texts, speaker and bubble that were made above.
    changeText();
    MusicBeatState::create();
}

void DialogueEditorState::addEditorBox() {
    constexpr int WIDTH = 250;
    UI_box = makePanel({"Dialogue Line"}, FlxG::width - WIDTH - 10, 10, WIDTH, 210);
    UI_box->background->alpha = 0.8; // a speaker on the right stands behind it
    addDialogueLineUI();
    add(UI_box);
}

void DialogueEditorState::addDialogueLineUI() {
    PanelPage page(UI_box, "Dialogue Line");
    page.text(10, 42, "Interval/Speed (ms):");
    page.text(10, 2, "Character:");
    page.text(10, 82, "Sound file name:");
    page.text(10, 117, "Text:");
    page.text(84, 117, "(Enter: new line, Esc: done)");
    characterInputText = page.field(10, 20, 80, DialogueCharacter::DEFAULT_CHARACTER,
                                    Function(this, [this](const String& name) {
                                        line().portrait = name;
                                        // Only noted while the name is being typed;
                                        // keepExpression() acts on it when the field is left.
                                        speakerChanged = true;
                                        reloadCharacter();
                                    }));
    characterInputText->onEnd = Function(this, [this] { keepExpression(); });
    angryCheckbox = page.checkBox(130, 60, "Angry Textbox", false, Function(this, [this](bool isAngry) {
                                      line().boxState = isAngry ? "angry" : "normal";
                                      updateTextBox();
                                  }));
    speedStepper =
        page.stepper(10, 60, {0.005, 0, 0.5, 3}, DEFAULT_SPEED, Function(this, [this](double speed) {
                         line().speed = speed;
                         // The text is typed anew so that the new speed can be seen, while changes
                         // of sound or text show the finished line at once.
                         reloadText(false);
                     }));
    soundInputText = page.field(10, 100, 150, "", Function(this, [this](const String& name) {
                                    line().sound = name;
                                    reloadText(true);
                                }));
    lineInputText = page.field(10, 135, 200, DEFAULT_TEXT, Function(this, [this](const String& text) {
                                   line().text = text;
                                   reloadText(true);
                               }));
    lineInputText->lineBreak = "\\n";
    page.button(20, 160, "Load Dialogue", Function(this, [this] { loadDialogue(); }));
    page.button(140, 160, "Save Dialogue", Function(this, [this] { saveDialogue(); }));
}

// ---- what is seen ----

void DialogueEditorState::changeText(int change) {
    const int lines = dialogueFile.dialogue.length;
    // Needed even for a change of 0: when the last of three lines is removed, curSelected is still
    // 2 but only 0 and 1 exist.
    curSelected = wrapRow(curSelected + change, lines);
    selectedText->text = "Line: ("_s + (curSelected + 1) + " / " + lines + ") - Press A or D to scroll";
    characterInputText->text = line().portrait;
    // A line break appears in the field as a backslash and an n, the same mark that the field uses
    // for Enter.
    lineInputText->text = line().text.replace("\n", "\\n");
    soundInputText->text = line().sound;
    speedStepper->value = line().speed;
    angryCheckbox->checked = line().boxState == "angry";
    reloadCharacter();
}

void DialogueEditorState::reloadCharacter() {
    // The order matters: the figure is built from the definition just read, then placed, and the
    // bubble and the expression depend on the speaker that results.
    character->reloadCharacterJson(line().portrait);
    character->build();
    character->takePlace();
    updateTextBox();
    reloadText(false);
}

void DialogueEditorState::updateTextBox() {
    // Whatever isn't "angry" gets the normal bubble, including a state that this editor doesn't
    // know.
    DialogueBoxVexil::showBubble(box, *character, line().boxState == "angry" ? "angry" : "normal");
}

void DialogueEditorState::reloadText(bool skipDialogue) {
    DialogueBoxVexil::say(line(), *character, *daText);
    daText->delay = line().speed;
    // Before showExpression(), which hands finishedText to the speaker to choose how the face is
    // played.
    if (skipDialogue) daText->finishText();
    showExpression();

    const String text = line().text;
    const bool isShort = text.length < 3; // friends wouldn't see it
    // The empty text is tested first, since it is short too: "" gives "(Empty)", "Hi" gets three
    // spaces, and "Hey" goes out as it is.
    DiscordClient::changePresence("Dialogue Editor", text.isEmpty() ? "(Empty)"
                                                     : isShort      ? text + "   "
                                                                    : text);
}

// ---- expressions ----

// The line's own, or the first one of a speaker who has no such face.
void DialogueEditorState::showExpression() {
    const Array<PortraitAnimation> expressions = character->jsonFile.animations;
    curAnim = 0;
    // Runs backwards so that the first of several equal names wins: with "smile", "talk", "talk"
    // and a line that wants "talk", curAnim ends as 1. Without a match it stays 0, and the line
    // keeps the name it asked for.
    for (int i = expressions.length - 1; i >= 0; --i)
        if (!expressions[i].isNull() && expressions[i].anim == line().expression) curAnim = i;
    const PortraitAnimation shown = expressions[curAnim];
    // Stands when the speaker has no expressions or the chosen entry is null; otherwise it is
    // replaced below.
    animText->text = "ERROR! NO ANIMATIONS FOUND";
    if (shown.isNull()) return;
    character->playAnim(shown.anim, daText->finishedText);
    character->setPace(line().speed);
    animText->text = "Animation: " + shown.anim + " (" + (curAnim + 1) + " / " + expressions.length +
                     ") - Press W or S to scroll";
}

void DialogueEditorState::changeExpression(int change) {
    const Array<PortraitAnimation> expressions = character->jsonFile.animations;
    if (expressions.length == 0) return;
    // Counts from the face on screen, which needn't be the one named in the line. A change of 0
    // therefore writes the shown face into the line.
    const PortraitAnimation chosen = expressions[wrapRow(curAnim + change, expressions.length)];
    if (chosen.isNull()) return;
    line().expression = chosen.anim;
    showExpression();
}

// Another speaker takes the line with the face that shows. Not before the name is there: half of one may be
// somebody else's.
void DialogueEditorState::keepExpression() {
    // The flag is cleared even if the line names no expression, which is then left empty.
    // Otherwise, if the line says "talk" and the new speaker has only "smile", the line now says
    // "smile".
    if (std::exchange(speakerChanged, false) && !line().expression.isEmpty()) changeExpression(0);
}

// ---- changes ----

DialogueLine DialogueEditorState::copyDefaultLine() const { return DialogueLine{defaultLine.copy()}; }

void DialogueEditorState::addLine() {
    dialogueFile.dialogue.insert(curSelected + 1, copyDefaultLine());
    changeText(1);
}

void DialogueEditorState::removeLine() {
    // The same array as in the dialogue, not a copy: removing and pushing here change the dialogue
    // itself.
    Array<DialogueLine> lines = dialogueFile.dialogue;
    lines.remove(line());
    // Before changeText(), which reads the current line and so needs one to exist.
    if (lines.length == 0) lines.push(copyDefaultLine());
    changeText();
}

void DialogueEditorState::takeKeys() {
    const auto& pressed = *FlxG::keys->justPressed;
    if (pressed["SPACE"]) reloadText(false);
    if (pressed["ESCAPE"]) MasterEditorMenu::returnFromEditor();
    if (pressed["W"]) changeExpression(-1);
    if (pressed["S"]) changeExpression(1);
    if (pressed["D"]) changeText(1);
    if (pressed["A"]) changeText(-1);
    if (pressed["O"]) removeLine();
    else if (pressed["P"]) addLine();
}

void DialogueEditorState::update(double elapsed) {
    // Follows the text as the last frame left it. The keys come before the base update, so a text
    // that they restart already advances in this frame.
    character->follow(*daText);
    takeKeys();
    MusicBeatState::update(elapsed);
}

// ---- files ----

// That of the song that was played last.
static String folderOfSong() {
    return PlaySession::SONG.isNull() ? "data" : "data/" + Paths::formatToSongPath(PlaySession::SONG.song);
}

void DialogueEditorState::saveDialogue() {
    saveWork(dialogueFile, folderOfSong(), nameOfWork("dialogue.json"));
}

void DialogueEditorState::loadDialogue() {
    // The reference keeps the editor alive until a file has been chosen.
    chooseFile(folderOfSong(), [self = Ref<DialogueEditorState>(this)](const Record& record, const String&) {
        const Array<DialogueLine> lines = DialogueBoxVexil::linesOf(record);
        // Checked before anything is replaced, so a file without dialogue lines leaves the present
        // work as it was.
        if (lines.length == 0) return false;
        self->dialogueFile = DialogueDefinition{record};
        self->dialogueFile.dialogue = lines;
        // curSelected carries over: someone at the third line sees the third line of the loaded
        // dialogue, if it has that many.
        self->changeText();
        return true;
    });
}

} // namespace editors
