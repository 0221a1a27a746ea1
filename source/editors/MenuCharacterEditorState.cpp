/*
 * Edits one figure of the story menu, held in characterFile, and draws it in the chosen one of
 * three places while the other two show default figures, dimmed. Typing or clicking writes to
 * characterFile first, and reloadSelectedCharacter then builds the figure from it. Loading runs
 * the other way: the record replaces characterFile, showFile copies it to the widgets and the
 * figure is built again. Arrow keys change the position in the same record, so that saving writes
 * what is on screen.
 */
#include "editors/MenuCharacterEditorState.h"

#include "editors/MasterEditorMenu.h"
#include "editors/editor_files.h"
#include "editors/panel.h"
#include "flixel/ui/FlxButton.h"
#include "menus/story_picture.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "shell/DiscordClient.h"
#include "widgets/game_text.h"

using flixel::addons::ui::FlxUICheckBox;
using flixel::ui::FlxButton;

namespace editors {

static constexpr char FOLDER[] = "images/menucharacters";
// Places in grpWeekCharacters and in defaultCharacters alike; the three lists of names, figures
// and check boxes have to keep this order.
static constexpr int OPPONENT = 0, PLAYER = 1, GIRLFRIEND = 2;

// The fields that the widgets show all have a value here, so create can fill the panel and build a
// figure before any file is loaded.
MenuCharacterEditorState::MenuCharacterEditorState()
    : characterFile{Record{{"idle_anim", "M Dad Idle"},
                           {"image", "Menu_Dad"},
                           {"position", Array<int>{0, 0}},
                           {"flipX", false},
                           {"scale", 1},
                           {"confirm_anim", "M Dad Idle"}}} {}

// ---- opening ----

void MenuCharacterEditorState::create() {
    addStage();
    addTexts();
    addEditorBox();
    FlxG::mouse->visible = true;
    // Comes after the stage, the texts and the panel, because it ticks the boxes, rebuilds the
    // figures and writes the offset text.
    updateCharTypeBox();
    beginWork(characterFile);
    MusicBeatState::create();
}

void MenuCharacterEditorState::addStage() {
    add(storyBackdrop());
    add(storyBand());
    grpWeekCharacters = add(storyFigures(defaultCharacters));
}

void MenuCharacterEditorState::addTexts() {
    txtOffsets = add(makeText(20, 10, 0, "[0, 0]", {.size = 32}));
    txtOffsets->alpha = 0.7;
    add(makeText(0, 540, FlxG::width,
                 "Arrow Keys - Change Offset (Hold shift for 10x speed)\n\n"
                 "Space - Play \"Start Press\" animation (Boyfriend Character Type)",
                 {.size = 16}));
}

void MenuCharacterEditorState::addEditorBox() {
    constexpr int HEIGHT = 180, TYPE_WIDTH = 120, MAIN_WIDTH = 240, FROM_EDGE = 100;
    const int y = FlxG::height - HEIGHT - 50;
    UI_typebox = add(makePanel({"Character Type"}, FROM_EDGE, y, TYPE_WIDTH, HEIGHT));
    addTypeUI();
    UI_mainbox = add(makePanel({"Character"}, FlxG::width - MAIN_WIDTH - FROM_EDGE, y, MAIN_WIDTH, HEIGHT));
    addCharacterUI();

    const Function load(this, [this] { loadCharacter(); }), save(this, [this] { saveCharacter(); });
    for (const Ref<FlxButton>& button : {make<FlxButton>(-60, 480, "Load Character", load),
                                         make<FlxButton>(60, 480, "Save Character", save)}) {
        // The x given above is a distance from the centre. On a screen 1280 wide, a button 80 wide
        // goes to 600, and the first one then stands at 540.
        button->x += (FlxG::width - button->width) / 2;
        add(button);
    }
}

void MenuCharacterEditorState::addTypeUI() {
    PanelPage page(UI_typebox, "Character Type");
    const auto addChoice = [&](double y, const char* label, int type) {
        // The new state of the box is ignored. Clicking the ticked box again just selects the same
        // place, and updateCharTypeBox ticks it anew, so one of the three stays chosen.
        return page.checkBox(10, y, label, false, Function(this, [this, type] {
                                 curTypeSelected = type;
                                 updateCharTypeBox();
                             }));
    };
    opponentCheckbox = addChoice(20, "Opponent", OPPONENT);
    boyfriendCheckbox = addChoice(60, "Boyfriend", PLAYER);
    girlfriendCheckbox = addChoice(100, "Girlfriend", GIRLFRIEND);
}

void MenuCharacterEditorState::addCharacterUI() {
    PanelPage page(UI_mainbox, "Character");
    page.text(10, 2, "Image file name:");
    // Typing stores the name without drawing. The sheet is fetched when the figure is next built,
    // by Reload Char, a new scale or another place.
    imageInputText = page.field(10, 20, 80, "",
                                Function(this, [this](const String& name) { characterFile.image = name; }));
    page.text(10, 37, "Idle animation on the .XML:");
    idleInputText = page.field(
        10, 55, 100, "", Function(this, [this](const String& name) { characterFile.idle_anim = name; }));
    page.text(10, 72, "Start Press animation on the .XML:");
    confirmInputText = page.field(
        10, 90, 100, "", Function(this, [this](const String& name) { characterFile.confirm_anim = name; }));
    page.text(140, 2, "Scale:");
    scaleStepper = page.stepper(140, 20, {0.05, 0.1, 30, 2}, 1, Function(this, [this](double scale) {
                                    characterFile.scale = scale;
                                    reloadSelectedCharacter();
                                }));
    flipXCheckbox = page.checkBox(10, 120, "Flip X", false, Function(this, [this](bool on) {
                                      characterFile.flipX = on;
                                      // Set straight on the sprite, so that the sheet need not be
                                      // read again as it is for a new scale.
                                      figure()->flipX = on;
                                  }));
    page.button(140, 120, "Reload Char", Function(this, [this] { reloadSelectedCharacter(); }));
    // Last, since it writes to the widgets made above, which start out empty.
    showFile();
}

// ---- what is seen ----

void MenuCharacterEditorState::showFile() {
    imageInputText->text = characterFile.image;
    idleInputText->text = characterFile.idle_anim;
    confirmInputText->text = characterFile.confirm_anim;
    scaleStepper->value = characterFile.scale;
    flipXCheckbox->checked = characterFile.flipX;
}

void MenuCharacterEditorState::updateCharTypeBox() {
    const Ref<FlxUICheckBox> boxes[] = {opponentCheckbox, boyfriendCheckbox, girlfriendCheckbox};
    for (int i = 0; i < int(std::size(boxes)); ++i) boxes[i]->checked = i == curTypeSelected;
    updateCharacters();
}

// Puts the default figures back in all three places, the selected one too, and then builds the
// edited figure over its own. This is how a place that was left gets its default figure again.
void MenuCharacterEditorState::updateCharacters() {
    for (int i = 0; i < grpWeekCharacters->length; ++i) {
        const Ref<MenuCharacter> neighbour = grpWeekCharacters->at(i);
        neighbour->alpha = 0.2;
        neighbour->character = ""; // so that the same name counts as another one
        neighbour->changeCharacter(defaultCharacters[i]);
    }
    reloadSelectedCharacter();
}

// From the disk: a redrawn sheet shows at once.
void MenuCharacterEditorState::reloadSelectedCharacter() {
    // Has to come before build, or the figure could be made from the image still kept in memory.
    Paths::forgetImage("menucharacters/" + characterFile.image);
    figure()->alpha = 1;
    figure()->build(characterFile);
    updateOffset();
    DiscordClient::changePresence("Menu Character Editor", "Editting: " + characterFile.image);
}

void MenuCharacterEditorState::updateOffset() {
    const Array<double> position = pairOf(characterFile["position"]);
    figure()->offset.set(position[0], position[1]);
    txtOffsets->text = "[" + position.join(",") + "]";
}

// ---- changes ----

void MenuCharacterEditorState::move(double x, double y) {
    // Flixel subtracts offset when it draws, so a larger x moves the figure left. Left with shift
    // takes [0, 0] to [10, 0], and the figure goes 10 to the left; that is why takeKeys adds for
    // left and up.
    const Array<double> position = pairOf(characterFile["position"]);
    characterFile.position = {position[0] + x, position[1] + y};
    updateOffset();
}

void MenuCharacterEditorState::takeKeys() {
    const auto& pressed = *FlxG::keys->justPressed;
    if (pressed["ESCAPE"]) MasterEditorMenu::returnFromEditor();
    const int step = (*FlxG::keys->pressed)["SHIFT"] ? 10 : 1;
    if (pressed["LEFT"]) move(step, 0);
    if (pressed["RIGHT"]) move(-step, 0);
    if (pressed["UP"]) move(0, step);
    if (pressed["DOWN"]) move(0, -step);
    if (pressed["SPACE"] && curTypeSelected == PLAYER) figure()->animation->play("confirm", true);
}

void MenuCharacterEditorState::update(double elapsed) {
    takeKeys();
    // Space starts "confirm" in the player's place alone, so that place is watched whichever one
    // is selected now. Once the animation ends the figure goes back to "idle", if its sheet has
    // one.
    const Ref<FlxAnimationController> player = grpWeekCharacters->at(PLAYER)->animation;
    if (player->name == "confirm" && player->finished && player->exists("idle")) player->play("idle", true);
    MusicBeatState::update(elapsed);
}

// ---- files ----

void MenuCharacterEditorState::saveCharacter() {
    // The file is named after the last part of the image name: "Menu_Dad" gives "dad", and
    // "Menu_Big Bad" gives "bigbad". A name without an underscore is used whole.
    const Array<String> parts = imageInputText->text.trim().split("_");
    const String name = parts[parts.length - 1].toLowerCase().replace(" ", "");
    saveWork(characterFile, FOLDER, nameOfWork(fileNameFor(name, "character")));
}

void MenuCharacterEditorState::loadCharacter() {
    // The reference held by the callback keeps this state alive until a file has been chosen.
    chooseFile(FOLDER, [self = Ref<MenuCharacterEditorState>(this)](const Record& record, const String&) {
        // Checked before anything is replaced, so a record without both animation names leaves the
        // present figure as it was.
        if (record["idle_anim"].isNull() || record["confirm_anim"].isNull()) return false;
        self->characterFile = MenuCharacterDefinition{record};
        self->showFile();
        self->reloadSelectedCharacter();
        return true;
    });
}

} // namespace editors
