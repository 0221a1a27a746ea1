#include "editors/MenuCharacterEditorState.h"

#include "editors/MasterEditorMenu.h"
#include "editors/editor_files.h"
#include "flixel/ui/FlxButton.h"
#include "menus/menu_tools.h"
#include "settings/Paths.h"
#include "shell/DiscordClient.h"

using flixel::addons::ui::FlxUI;
using flixel::addons::ui::FlxUICheckBox;
using flixel::addons::ui::FlxUIInputText;
using flixel::addons::ui::FlxUINumericStepper;
using flixel::addons::ui::FlxUITabMenu;
using flixel::text::FlxText;
using flixel::ui::FlxButton;

namespace editors {

static constexpr char FOLDER[] = "images/menucharacters";
static constexpr int OPPONENT = 0, PLAYER = 1;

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
    updateCharTypeBox();
    MusicBeatState::create();
}

// As in the story menu.
void MenuCharacterEditorState::addStage() {
    add(storyBackdrop());
    Ref<FlxSprite> band = add(make<FlxSprite>(0, 56));
    band->makeGraphic(FlxG::width, 386, 0xFFF9CF51);
    grpWeekCharacters = add(make<GroupOf<MenuCharacter>>());
    for (int i = 0; i < defaultCharacters.length; ++i) {
        const double left = FlxG::width * 0.25 * (1 + i) - 150;
        grpWeekCharacters->add(make<MenuCharacter>(left, defaultCharacters[i]))->y = 70;
    }
}

void MenuCharacterEditorState::addTexts() {
    txtOffsets = add(make<FlxText>(20, 10, 0, "[0, 0]", 32));
    txtOffsets->setFormat("VCR OSD Mono", 32, FlxColor::WHITE, "center");
    txtOffsets->alpha = 0.7;
    Ref<FlxText> help = add(make<FlxText>(0, 540, FlxG::width,
                                          "Arrow Keys - Change Offset (Hold shift for 10x speed)\n\n"
                                          "Space - Play \"Start Press\" animation (Boyfriend Character Type)",
                                          16));
    help->setFormat(Paths::font("vcr.ttf"), 16, FlxColor::WHITE, "center");
    help->scrollFactor.set(0, 0);
}

void MenuCharacterEditorState::addEditorBox() {
    constexpr int HEIGHT = 180, FROM_EDGE = 100, FROM_BOTTOM = 50;
    UI_typebox = make<FlxUITabMenu>(nullptr, FlxUITabMenu::tabs({"Character Type"}));
    UI_typebox->resize(120, HEIGHT);
    UI_typebox->setPosition(FROM_EDGE, FlxG::height - HEIGHT - FROM_BOTTOM);
    addTypeUI();
    add(UI_typebox);

    UI_mainbox = make<FlxUITabMenu>(nullptr, FlxUITabMenu::tabs({"Character"}));
    UI_mainbox->resize(240, HEIGHT);
    UI_mainbox->setPosition(FlxG::width - UI_mainbox->width - FROM_EDGE, FlxG::height - HEIGHT - FROM_BOTTOM);
    addCharacterUI();
    add(UI_mainbox);

    const Function load(this, [this] { loadCharacter(); }), save(this, [this] { saveCharacter(); });
    for (const Ref<FlxButton>& button : {make<FlxButton>(-60, 480, "Load Character", load),
                                         make<FlxButton>(60, 480, "Save Character", save)}) {
        button->x += (FlxG::width - button->width) / 2;
        add(button);
    }
}

void MenuCharacterEditorState::addTypeUI() {
    Ref<FlxUI> page = make<FlxUI>(nullptr, UI_typebox);
    page->name = "Character Type";
    const auto addChoice = [&](double y, const char* label, int type) {
        return page->add(make<FlxUICheckBox>(10, y, label, 100, Function(this, [this, type] {
                                                 curTypeSelected = type;
                                                 updateCharTypeBox();
                                             })));
    };
    opponentCheckbox = addChoice(20, "Opponent", OPPONENT);
    boyfriendCheckbox = addChoice(60, "Boyfriend", PLAYER);
    girlfriendCheckbox = addChoice(100, "Girlfriend", 2);
    UI_typebox->addGroup(page);
}

void MenuCharacterEditorState::addCharacterUI() {
    Ref<FlxUI> page = make<FlxUI>(nullptr, UI_mainbox);
    page->name = "Character";
    page->add(make<FlxText>(10, 2, 0, "Image file name:"));
    page->add(make<FlxText>(10, 37, 0, "Idle animation on the .XML:"));
    page->add(make<FlxText>(140, 2, 0, "Scale:"));
    flipXCheckbox = page->add(make<FlxUICheckBox>(10, 120, "Flip X", 100, Function(this, [this] {
                                                      characterFile.flipX = flipXCheckbox->checked;
                                                      figure()->flipX = flipXCheckbox->checked;
                                                  })));
    page->add(
        make<FlxButton>(140, 120, "Reload Char", Function(this, [this] { reloadSelectedCharacter(); })));
    page->add(make<FlxText>(10, 72, 0, "Start Press animation on the .XML:"));
    imageInputText = page->add(make<FlxUIInputText>(10, 20, 80));
    idleInputText = page->add(make<FlxUIInputText>(10, 55, 100));
    confirmInputText = page->add(make<FlxUIInputText>(10, 90, 100));
    scaleStepper = page->add(make<FlxUINumericStepper>(140, 20, 0.05, 1, 0.1, 30, 2));
    UI_mainbox->addGroup(page);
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
    Paths::forgetImage("menucharacters/" + characterFile.image);
    figure()->alpha = 1;
    figure()->build(characterFile);
    updateOffset();
    DiscordClient::changePresence("Menu Character Editor", "Editting: " + characterFile.image);
}

void MenuCharacterEditorState::updateOffset() {
    const Array<double> position = characterFile.position;
    figure()->offset.set(position[0], position[1]);
    txtOffsets->text = "["_s + position[0] + "," + position[1] + "]";
}

// ---- changes ----

void MenuCharacterEditorState::getEvent(String id, Value sender, Value, Array<>) {
    if (id == FlxUIInputText::CHANGE_EVENT) {
        if (sender == imageInputText) characterFile.image = imageInputText->text;
        if (sender == idleInputText) characterFile.idle_anim = idleInputText->text;
        if (sender == confirmInputText) characterFile.confirm_anim = confirmInputText->text;
    } else if (id == FlxUINumericStepper::CHANGE_EVENT && sender == scaleStepper) {
        characterFile.scale = scaleStepper->value;
        reloadSelectedCharacter();
    }
}

void MenuCharacterEditorState::move(double x, double y) {
    const Array<double> position = characterFile.position;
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
    const Ref<FlxAnimationController> player = grpWeekCharacters->at(PLAYER)->animation;
    if (player->name == "confirm" && player->finished) player->play("idle", true);
    MusicBeatState::update(elapsed);
}

// ---- files ----

void MenuCharacterEditorState::saveCharacter() {
    const Array<String> parts = imageInputText->text.trim().split("_");
    const String name = parts[parts.length - 1].toLowerCase().replace(" ", "");
    saveRecord(characterFile, FOLDER, fileNameFor(name, "character"));
}

void MenuCharacterEditorState::loadCharacter() {
    loadRecord(FOLDER, [self = Ref<MenuCharacterEditorState>(this)](const Record& record, const String&) {
        if (record["idle_anim"].isNull() || record["confirm_anim"].isNull()) return false;
        self->characterFile = MenuCharacterDefinition{record};
        self->showFile();
        self->reloadSelectedCharacter();
        return true;
    });
}

} // namespace editors
