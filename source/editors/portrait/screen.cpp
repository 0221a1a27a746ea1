/*
 * Runs the screen on which a dialogue portrait is edited: it sets up the cameras, the portrait
 * with a sample speech bubble and two tinted ghosts, and turns keys into camera moves, animation
 * changes and offsets. The portrait's definition is the shared state, and reloadCharacter hands it
 * to the ghosts and rebuilds all three after a change. lastTab picks the mode: with "Animations"
 * open the ghosts and offsets are shown, otherwise the portrait and its bubble. update notices a
 * change of tab and calls turnPage before it reads the keys, so they act for the tab that is open.
 */
#include "editors/DialogueCharacterEditorState.h"
#include "editors/DialogueEditorState.h"
#include "editors/MasterEditorMenu.h"
#include "editors/editor_files.h"
#include "settings/content_files.h"
#include "shell/DiscordClient.h"
#include "widgets/game_text.h"
#include "widgets/menu_parts.h"

namespace editors {

const String DialogueCharacterEditorState::TIP_TEXT_MAIN =
    "JKLI - Move camera (Hold Shift to move 4x faster)\n"
    "Q/E - Zoom out/in\n"
    "R - Reset Camera\n"
    "H - Toggle Speech Bubble\n"
    "Space - Reset text";
const String DialogueCharacterEditorState::TIP_TEXT_OFFSET =
    "JKLI - Move camera (Hold Shift to move 4x faster)\n"
    "Q/E - Zoom out/in\n"
    "R - Reset Camera\n"
    "H - Toggle Ghosts\n"
    "WASD - Move Looping animation offset (Red)\n"
    "Arrow Keys - Move Idle/Finished animation offset (Blue)\n"
    "Hold Shift to move offsets 10x faster";

// ---- opening ----

void DialogueCharacterEditorState::create() {
    // The cameras come first, as the backdrop, the texts and the boxes are given theirs when they
    // are added.
    addCameras();
    // list[0] is the camera that addCameras puts in front of the others in the list. It is drawn
    // first and so lies beneath them.
    add(menuBackdrop(DialogueEditorState::BACKDROP))->cameras = {FlxG::cameras->list[0]};
    mainGroup = add(make<FlxSpriteGroup>());
    hudGroup = add(make<FlxSpriteGroup>());
    character = mainGroup->add(make<DialogueCharacter>());
    box = hudGroup->add(DialogueBoxVexil::makeBubble());
    daText = hudGroup->add(DialogueBoxVexil::makeText());
    daText->text = DEFAULT_TEXT;
    // The red ghost shows the looping animation and the blue one the idle animation, the colours
    // named in the tip text. Pointers to the members let one loop fill both.
    for (auto [ghost, colour] :
         {std::pair(&ghostLoop, FlxColor::RED), std::pair(&ghostIdle, FlxColor::BLUE)}) {
        *ghost = add(make<DialogueCharacter>());
        (*ghost)->color = colour;
        (*ghost)->isGhost = true;
    }
    addTexts();
    addEditorBox();
    FlxG::mouse->visible = true;
    // From here on the order matters: this needs the check boxes and builds the portrait, turnPage
    // then shows what belongs to the open tab, and beginWork gets the definition after that.
    updateCharTypeBox();
    turnPage();
    beginWork(file());
    MusicBeatState::create();
}

void DialogueCharacterEditorState::addCameras() {
    camGame = make<FlxCamera>();
    camHUD = make<FlxCamera>();
    // An opaque background would hide the cameras drawn below.
    camGame->bgColor = camHUD->bgColor = FlxColor::TRANSPARENT;
    FlxG::cameras->reset(camGame);
    // With false the camera is no default target, so only what names camHUD in its `cameras` is
    // drawn on it.
    FlxG::cameras->add(camHUD, false);
    FlxG::cameras->insert(make<FlxCamera>(), 0, false); // of the backdrop, which stays where it is
}

void DialogueCharacterEditorState::addTexts() {
    const auto addText = [this](double y, int size, const char* alignment) {
        Ref<text::FlxText> text =
            add(makeText(10, y, FlxG::width - 20, "", {.size = size, .alignment = alignment, .border = 1}));
        text->cameras = {camHUD};
        return text;
    };
    tipText = addText(10, 16, "right");
    offsetLoopText = addText(10, 32, "left");
    offsetIdleText = addText(46, 32, "left");
    animText = addText(22, 24, "left");
}

// ---- what is seen ----

PortraitAnimation DialogueCharacterEditorState::findExpression(const String& name) const {
    // Spaces around either name do not count, so " talk" finds "talk". The first match wins, and
    // without one the result is a null record, which callers have to test for.
    for (const PortraitAnimation& expression : file().animations)
        if (!expression.isNull() && expression.anim.trim() == name.trim()) return expression;
    return PortraitAnimation{nullptr};
}

void DialogueCharacterEditorState::reloadCharacter() {
    // The ghosts get the same definition, so that they match the portrait. Each one is built
    // before it takes its place.
    for (const Ref<DialogueCharacter>& portrait : {character, ghostLoop, ghostIdle}) {
        portrait->jsonFile = file();
        portrait->build();
        portrait->takePlace();
    }
    // browse(0) starts the current animation again on the rebuilt portrait and brings curAnim back
    // into range if the list has become shorter. The next call does the same for the list and the
    // ghosts.
    browse(0);
    reloadAnimationsDropDown();
    DiscordClient::changePresence("Dialogue Character Editor", "Editting: " + file().image);
}

void DialogueCharacterEditorState::updateCharTypeBox() {
    leftCheckbox->checked = character->isAt("left");
    centerCheckbox->checked = character->isAt("center");
    rightCheckbox->checked = character->isAt("right");
    reloadCharacter();
    // The bubble is chosen to suit the portrait, so it comes after the rebuild.
    updateTextBox();
}

void DialogueCharacterEditorState::updateTextBox() {
    DialogueBoxVexil::showBubble(box, *character, "normal");
}

void DialogueCharacterEditorState::browse(int change) {
    const Array<PortraitAnimation> expressions = file().animations;
    // This text stays if the list is empty; otherwise it is replaced below. A change of 0 plays
    // the current animation again.
    animText->text = "ERROR! NO ANIMATIONS FOUND";
    if (expressions.length == 0) return;
    curAnim = wrapRow(curAnim + change, expressions.length);
    const PortraitAnimation shown = expressions[curAnim];
    const String name = shown.isNull() ? "" : shown.anim;
    // The second argument asks for the idle animation, as for the blue ghost, so the portrait
    // rests once the text is finished.
    character->playAnim(name, daText->finishedText);
    animText->text = "Animation: " + name + " (" + (curAnim + 1) + " / " + expressions.length +
                     ") - Press W or S to scroll";
}

void DialogueCharacterEditorState::showGhosts() {
    const bool editsOffsets = lastTab == "Animations";
    // H switches hudGroup->visible, so hiding goes by alpha here: a bubble hidden with H is still
    // hidden when the player comes back to the tab.
    mainGroup->alpha = hudGroup->alpha = editsOffsets ? 0 : 1;
    // currentGhosts is 0 for both ghosts, half seen through at 0.6, 1 for the idle one alone and 2
    // for the looping one alone.
    ghostLoop->visible = editsOffsets && currentGhosts != 1;
    ghostIdle->visible = editsOffsets && currentGhosts != 2;
    ghostLoop->alpha = ghostIdle->alpha = currentGhosts == 0 ? 0.6 : 1;
}

void DialogueCharacterEditorState::showOffsets() {
    const PortraitAnimation shown = findExpression(curSelectedAnim);
    const auto describe = [&shown](const char* form, Name offsets) {
        return shown.isNull() ? ""_s : form + pairOf(shown[offsets]).join(",") + "]";
    };
    offsetLoopText->text = describe("Loop: [", "loop_offsets");
    offsetIdleText->text = describe("Idle: [", "idle_offsets");
    if (shown.isNull()) return;
    // Playing the animations again is how a moved offset gets to the ghosts, since moveOffsets
    // calls nothing else after its write.
    ghostLoop->playAnim(shown.anim);
    ghostIdle->playAnim(shown.anim, true);
}

void DialogueCharacterEditorState::turnPage() {
    // showGhosts reads lastTab, so it is stored first. Ghosts start again with both shown.
    lastTab = UI_mainbox->selected_tab_id;
    currentGhosts = 0;
    showGhosts();
    const bool editsOffsets = lastTab == "Animations";
    tipText->text = editsOffsets ? TIP_TEXT_OFFSET : TIP_TEXT_MAIN;
    offsetLoopText->visible = offsetIdleText->visible = editsOffsets;
    animText->visible = !editsOffsets;
    daText->resetDialogue();
    browse(0);
}

// ---- keys ----

// Left or up is 1, right or down -1: offsets count to the left and up.
static int direction(const char* forward, const char* back) {
    // Both keys pressed in the same frame cancel out and give 0.
    const auto& pressed = *FlxG::keys->justPressed;
    return pressed[forward] - pressed[back];
}

void DialogueCharacterEditorState::moveOffsets(Name offsets, int x, int y) {
    PortraitAnimation expression = findExpression(curSelectedAnim);
    // This is called in every frame of the tab. Without the test for no movement, showOffsets
    // would start the ghosts' animations afresh each time.
    if (expression.isNull() || (x == 0 && y == 0)) return;
    const int step = (*FlxG::keys->pressed)["SHIFT"] ? 10 : 1;
    const Array<double> place = pairOf(expression[offsets]);
    // With [4, 0], Shift and A give x = 1 and a step of 10, so [14, 0] is stored.
    expression.set(offsets, Array<double>{place[0] + x * step, place[1] + y * step});
    showOffsets();
}

void DialogueCharacterEditorState::moveView(double elapsed) {
    const auto& held = *FlxG::keys->pressed;
    // Pixels for this frame: at 60 frames a second 300 gives 5, and 1200 with Shift gives 20.
    const double way = (held["SHIFT"] ? 1200 : 300) * elapsed;
    camGame->scroll.x += (held["L"] - held["J"]) * way;
    camGame->scroll.y += (held["K"] - held["I"]) * way;
    // Zoom changes by a share of itself, so it feels even at any size, and stays between 0.1 and
    // 1.
    camGame->zoom = std::clamp(camGame->zoom * (1 + (held["E"] - held["Q"]) * elapsed), 0.1, 1.0);
}

void DialogueCharacterEditorState::takeKeys(double elapsed) {
    const auto& pressed = *FlxG::keys->justPressed;
    const bool editsOffsets = lastTab == "Animations";
    moveView(elapsed);
    if (editsOffsets) {
        moveOffsets("loop_offsets", direction("A", "D"), direction("W", "S"));
        moveOffsets("idle_offsets", direction("LEFT", "RIGHT"), direction("UP", "DOWN"));
    } else if (const int change = direction("S", "W")) {
        browse(change);
    }
    if (pressed["SPACE"] && !editsOffsets) {
        daText->resetDialogue();
        browse(0);
    }
    if (pressed["H"] && editsOffsets) {
        // Goes round through 0, 1 and 2.
        currentGhosts = wrapRow(currentGhosts + 1, 3);
        showGhosts();
    } else if (pressed["H"]) {
        hudGroup->visible = !hudGroup->visible;
    }
    if (pressed["R"]) {
        camGame->zoom = 1;
        camGame->scroll.set(0, 0);
        // R also brings back a bubble that was hidden with H.
        hudGroup->visible = true;
    }
    if (pressed["ESCAPE"]) MasterEditorMenu::returnFromEditor();
}

void DialogueCharacterEditorState::update(double elapsed) {
    if (UI_mainbox->selected_tab_id != lastTab) turnPage();
    character->follow(*daText);
    takeKeys(elapsed);
    MusicBeatState::update(elapsed);
}

} // namespace editors
