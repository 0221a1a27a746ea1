/*
 * Shows the list of editors and opens the chosen one, with left and right choosing the mod folder
 * that they work in. The rows come from one table, whose index is also the selection, so open
 * needs no lookup by name. The folder is kept in Paths::currentModDirectory, which outlives this
 * screen. Before the chart editor opens, the song of the last play is checked against that folder.
 */
#include "editors/MasterEditorMenu.h"

#include "editors/CharacterEditorState.h"
#include "editors/ChartingState.h"
#include "editors/DialogueCharacterEditorState.h"
#include "editors/DialogueEditorState.h"
#include "editors/MenuCharacterEditorState.h"
#include "editors/WeekEditorState.h"
#include "editors/editor_files.h"
#include "menus/FreeplayState.h"
#include "menus/MainMenuState.h"
#include "platform/files/files.h"
#include "screens/LoadingState.h"
#include "screens/create_screen.h"
#include "settings/Paths.h"
#include "shell/DiscordClient.h"
#include "song/PlaySession.h"
#include "song/Song.h"
#include "song/WeekData.h"
#include "widgets/game_text.h"
#include "widgets/menu_parts.h"

namespace editors {

static constexpr struct Editor {
    const char* label;
    // A function rather than a screen, so an editor is built only when it is opened. The character
    // editor has its own lambda because its constructor takes arguments.
    Ref<FlxState> (*make)();
    bool needsAssets = false; // of the level that is played
} EDITORS[] = {
    {"Week Editor", makeScreen<WeekEditorState>},
    {"Menu Character Editor", makeScreen<MenuCharacterEditorState>},
    {"Dialogue Editor", makeScreen<DialogueEditorState>, true},
    {"Dialogue Portrait Editor", makeScreen<DialogueCharacterEditorState>, true},
    {"Character Editor",
     []() -> Ref<FlxState> { return make<CharacterEditorState>(Character::DEFAULT_CHARACTER, false); }, true},
    {"Chart Editor", makeScreen<ChartingState>, true},
};

// Keeps the order of EDITORS; open uses the selected row as an index into that table.
MasterEditorMenu::MasterEditorMenu() {
    for (const Editor& editor : EDITORS) options.push(editor.label);
}

// The switch and the music are in a callback, so leaveWork has control over when they happen. The
// music has to be started anew because open turned it down to 0.
void MasterEditorMenu::returnFromEditor() {
    leaveWork([] {
        switchState(make<MasterEditorMenu>());
        FlxG::sound->playMusic(Paths::music("freakyMenu"));
    });
}

void MasterEditorMenu::create() {
    FlxG::camera->bgColor = FlxColor::BLACK;
    DiscordClient::changePresence("Editors Main Menu");
    add(menuBackdrop(0xFF353535));
    grpTexts = add(make<GroupOf<Alphabet>>());
    for (int i = 0; i < options.length; ++i) {
        const Ref<Alphabet> entry = grpTexts->add(make<Alphabet>(90, 320, options[i], true));
        entry->isMenuItem = true;
        entry->targetY = i;
        entry->snapToPosition();
    }
    addDirectoryLine();

    for (const String& folder : Paths::getModDirectories()) directories.push(folder);
    // indexOf gives -1 for a folder that isn't in the list, and the first entry is taken instead.
    curDirectory = std::max(0, directories.indexOf(Paths::currentModDirectory));
    // Needs the filled list and the text made by addDirectoryLine, as it writes the folder's name
    // there.
    changeDirectory();
    changeSelection();
    FlxG::mouse->visible = false;
    persistentUpdate = true; // nobody has to wait until it has faded in
    MusicBeatState::create();
}

void MasterEditorMenu::addDirectoryLine() {
    constexpr int HEIGHT = 42;
    // On a screen 720 high the strip starts at 678 and its text at 682.
    add(blackStrip(FlxG::height - HEIGHT, HEIGHT, 0.6));
    directoryTxt = add(makeText(0, FlxG::height - HEIGHT + 4, FlxG::width, "", {.size = 32}));
}

void MasterEditorMenu::changeSelection(int change) {
    playMenuSound("scrollMenu", 0.4);
    // The sum can be -1 or one past the last row. wrapRow has to bring it back into range, since
    // open indexes EDITORS with it unchecked.
    curSelected = wrapRow(curSelected + change, options.length);
}

void MasterEditorMenu::changeDirectory(int change) {
    playMenuSound("scrollMenu", 0.4);
    curDirectory = wrapRow(curDirectory + change, directories.length);
    WeekData::setDirectoryFromWeek();
    const String chosen = directories[curDirectory];
    // Set after setDirectoryFromWeek, so that the choice has the last word. An empty entry sets
    // nothing here and shows that no folder is loaded.
    if (!chosen.isEmpty()) Paths::currentModDirectory = chosen;
    const String line =
        chosen.isEmpty() ? "< No Mod Directory Loaded >"_s : "< Loaded Mod Directory: " + chosen + " >";
    directoryTxt->text = line.toUpperCase();
}

// The chart editor shows the last song. One that has its file in a mod stays there, where its music is, and in another
// mod a new one begins.
static void bringSong() {
    if (PlaySession::SONG.isNull()) return;
    ChartOrigin origin = Song::originOf(PlaySession::SONG);
    // A song that belongs to no mod, or to the chosen one, is kept as it is.
    if (origin.mod.isNull() || origin.mod == Paths::currentModDirectory) return;
    const String place = Paths::mods(origin.mod + "/" + origin.file);
    // A song whose file is in mod A is dropped when mod B is chosen, and the chart editor then
    // finds no song.
    if (!origin.file.isNull() && platform::files::exists(place.view())) PlaySession::SONG = nullptr;
    else origin.mod = Paths::currentModDirectory;
}

void MasterEditorMenu::open() {
    const Editor& editor = EDITORS[curSelected];
    const Ref<FlxState> screen = editor.make();
    // Done between building the screen and switching to it, so the chart editor's create already
    // finds the song that was settled on. For other editors the cast gives null.
    if (cast<ChartingState>(screen)) bringSong();
    // Keeps the menu from taking more keys while a transition lies over it.
    persistentUpdate = false;
    if (editor.needsAssets) LoadingState::loadAndSwitchState(screen, false);
    else switchState(screen);
    if (FlxG::sound->music) FlxG::sound->music->volume = 0;
    FreeplayState::destroyFreeplayVocals();
}

void MasterEditorMenu::update(double elapsed) {
    if (controls->UI_UP_P) changeSelection(-1);
    if (controls->UI_DOWN_P) changeSelection(1);
    if (controls->UI_LEFT_P) changeDirectory(-1);
    if (controls->UI_RIGHT_P) changeDirectory(1);
    if (controls->BACK) {
        persistentUpdate = false;
        switchState(make<MainMenuState>());
    }
    if (controls->ACCEPT) open();

    for (int i = 0; i < grpTexts->length; ++i) {
        const Ref<Alphabet> entry = grpTexts->at(i);
        // Distance from the selected row: with row 2 selected, row 0 gets -2 and row 3 gets 1. It
        // is worked out after the keys are read, so a new selection shows in the same frame.
        entry->targetY = i - curSelected;
        entry->alpha = entry->targetY == 0 ? 1 : 0.6;
    }
    MusicBeatState::update(elapsed);
}

} // namespace editors
