/*
 * Sets up the character editor's screen and answers its keys in every frame. create puts the
 * layers, pointer, health bar, texts and panels in place and then opens the first character, which
 * writes to all of these. Texts and health bar are drawn by one camera and the panels by another,
 * so moving or zooming the view of the figure leaves them alone. Keys move an unseen point that
 * the camera follows, or change the current animation and its offsets.
 */
#include "editors/CharacterEditorState.h"
#include "editors/MasterEditorMenu.h"
#include "editors/editor_files.h"
#include "flixel/system/debug/interaction/tools/GraphicCursorCross.h"
#include "flixel/ui/FlxButton.h"
#include "play/PlayState.h"
#include "screens/scene_cameras.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "shell/DiscordClient.h"
#include "widgets/game_text.h"

using flixel::text::FlxText;
using flixel::ui::FlxButton;

namespace editors {

// ---- opening ----

void CharacterEditorState::create() {
    PlaySession::playbackRate = 1; // of the last song; some animations follow it
    SceneCameras{camEditor, camHUD, camMenu}.open();
    camEditor->bgColor = 0xFF1C1F4A; // beyond the backdrop
    // Added before the figures, so that the backdrop is drawn behind them.
    bgLayer = add(make<GroupOf<FlxSprite>>());
    charLayer = add(make<GroupOf<Character>>());
    cameraFollowPointer =
        add(make<FlxSprite>(0, 0, make<flixel::system::debug::interaction::tools::GraphicCursorCross>()));
    cameraFollowPointer->setGraphicSize(40, 40);
    cameraFollowPointer->updateHitbox();
    addHealthBar();
    addTexts();

    camFollow = add(make<FlxObject>(0, 0, 2, 2));
    // From here on the view is moved by moving camFollow, not the camera itself.
    FlxG::camera->follow(camFollow);
    addPanels();
    // Needs everything made above: showing a character fills the layers and controls, tints the
    // bar and sets camFollow.
    openFirst();
    FlxG::mouse->visible = true;
    MusicBeatState::create();
}

// As in songs, the hero stands in: under his own name for a file that can't be read, which stays as it is, and
// as the beginning of somebody who has none.
void CharacterEditorState::openFirst() {
    for (const String& name : {daAnim, Character::DEFAULT_CHARACTER}) {
        const String file = findContent("characters/" + name + ".json");
        // A character without a file skips the default's file too and is begun below, under its
        // own name.
        if (file.isNull()) break;
        openCharacter(file, !name.startsWith("bf"));
        // openCharacter returns nothing. The figure exists only once a record has been accepted,
        // so it tells whether that worked.
        if (character) return;
    }
    showCharacter(Character::fileOf(daAnim), daAnim, !daAnim.startsWith("bf"));
    beginWork(characterFile);
}

void CharacterEditorState::addHealthBar() {
    healthBarBG = add(make<FlxSprite>(30, FlxG::height - 75, Paths::image("healthBar")));
    // Called without numbers this sets both factors to 0, and the bar doesn't scroll.
    healthBarBG->scrollFactor.set();
    healthBarBG->cameras = {camHUD};
    leHealthIcon = add(make<HealthIcon>("face"));
    leHealthIcon->y = FlxG::height - 150;
    leHealthIcon->cameras = {camHUD};
}

Ref<FlxText> CharacterEditorState::makeLine(double x, double y, const String& line, int size) {
    Ref<FlxText> text = makeText(x, y, 0, line, {.size = size, .alignment = "left", .border = 1});
    text->cameras = {camHUD};
    return text;
}

void CharacterEditorState::addTexts() {
    dumbTexts = add(make<GroupOf<FlxText>>());
    dumbTexts->cameras = {camHUD};
    textAnim = add(makeLine(300, 16, "", 32));

    constexpr int DISTANCE = 32, FROM_EDGE = 20;
    // Eight lines, 32 apart, put the last one 47 above the bottom: 271 less 7 times 32.
    double y = FlxG::height - 271;
    for (const char* line :
         {"E/Q - Camera Zoom In/Out", "R - Reset Camera Zoom", "JKLI - Move Camera",
          "W/S - Previous/Next Animation", "Space - Play Animation", "Arrow Keys - Move Character Offset",
          "T - Reset Current Offset", "Hold Shift to Move 10x faster"}) {
        const Ref<FlxText> help = add(makeLine(0, y, line, 12));
        // The width is known only after the text is made, so it is moved then, to end 20 from the
        // right edge.
        help->x = FlxG::width - FROM_EDGE - help->width;
        y += DISTANCE;
    }
}

void CharacterEditorState::updatePresence() {
    DiscordClient::changePresence("Character Editor", "Character: " + daAnim, leHealthIcon->getCharacter());
}

// ---- every frame ----

void CharacterEditorState::update(double elapsed) {
    takeKeys(elapsed);
    MusicBeatState::update(elapsed);
}

void CharacterEditorState::takeKeys(double elapsed) {
    const auto& pressed = *FlxG::keys->justPressed;
    // Nothing else is done in this frame, as the screen may be on its way out.
    if (pressed["ESCAPE"]) return leave();
    moveCamera(elapsed);
    // The camera moves without an animation too; the keys below need an entry to work on.
    if (currentAnimation().isNull()) return;
    if (pressed["W"]) chooseAnimation(-1);
    if (pressed["S"]) chooseAnimation(1);
    if (pressed["SPACE"]) playCurrent();
    if (pressed["T"]) setOffset(0, 0);

    const int step = (*FlxG::keys->pressed)["SHIFT"] ? 10 : 1;
    // Flixel subtracts an offset from the place where a sprite is drawn, so left and up add to it.
    if (pressed["LEFT"]) moveOffset(step, 0);
    if (pressed["RIGHT"]) moveOffset(-step, 0);
    if (pressed["UP"]) moveOffset(0, step);
    if (pressed["DOWN"]) moveOffset(0, -step);
}

void CharacterEditorState::moveCamera(double elapsed) {
    constexpr double SPEED = 500, SMALLEST = 0.1, BIGGEST = 3;
    const auto& held = *FlxG::keys->pressed;
    if ((*FlxG::keys->justPressed)["R"]) camEditor->zoom = 1;
    // Zooms by a share of the present zoom, so it feels alike at any size: in a frame of 0.02
    // seconds 2 becomes 2.04.
    if (held["E"]) camEditor->zoom = std::min(camEditor->zoom * (1 + elapsed), BIGGEST);
    // In a frame longer than a second the factor would be negative; the limit then gives 0.1.
    if (held["Q"]) camEditor->zoom = std::max(camEditor->zoom * (1 - elapsed), SMALLEST);

    // Goes by time, not frames: at 60 frames a second about 8 pixels, or 33 with Shift.
    const double way = SPEED * elapsed * (held["SHIFT"] ? 4 : 1);
    if (held["I"]) camFollow->y -= way;
    else if (held["K"]) camFollow->y += way;
    if (held["J"]) camFollow->x -= way;
    else if (held["L"]) camFollow->x += way;
}

void CharacterEditorState::leave() {
    if (!goToPlayState) return MasterEditorMenu::returnFromEditor();
    // Back to the song only through leaveWork. The pointer is hidden at that moment, not before,
    // as the editor needs it until then.
    leaveWork([] {
        FlxG::mouse->visible = false;
        switchState(make<PlayState>(false));
    });
}

} // namespace editors
