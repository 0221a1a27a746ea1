/*
 * Builds the chart editor's page for the song as a whole and carries out some of the actions
 * behind its buttons. Controls start from the values in _song, and their callbacks write changes
 * straight back, so nothing has to collect the page before a save. The tempo takes a longer way
 * through changeTempo(), because the sections and their notes depend on it. Actions that throw
 * work away are wrapped in confirmed() and run from the Prompt it opens.
 */
#include "editors/ChartingState.h"
#include "editors/content_list.h"
#include "editors/editor_files.h"
#include "screens/Prompt.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"

namespace editors {

// Those that the game lists come first.
static Array<String> listNames(const char* kind, const char* listFile) {
    // The order of the list file is kept, and names found only as files are appended. The
    // contains() test keeps a name that is in both from showing twice.
    Array<String> names = CoolUtil::coolTextFile(Paths::txt(listFile));
    for (const String& name : listContent(kind, ".json", true).keys())
        if (!names.contains(name)) names.push(name);
    return names;
}

// The list file is read here as well, because the merged names no longer tell where they came
// from. A "bf-dead" found only as a file is dropped, but it stays when characterList names it.
static Array<String> characterNames() {
    const Array<String> named = CoolUtil::coolTextFile(Paths::txt("characterList"));
    return listNames("characters", "characterList").filter([&](const String& name) {
        return named.contains(name) || !name.endsWith("-dead"); // those are for the end of a song
    });
}

static Array<String> stageNames() {
    const Array<String> names = listNames("stages", "stageList");
    // With neither a list nor files the menu still has one entry.
    return names.length > 0 ? names : Array<String>{"stage"};
}

void ChartingState::addSongUI() {
    PanelPage page(UI_box, "Song");
    UI_songTitle = page.field(10, 10, 70, _song.song, Function(this, [this](String typed) {
                                  _song.song = typed;
                                  lastSong = Paths::formatToSongPath(typed); // it is still the same work
                              }));
    page.checkBox(10, 25, "Has Voice Track", _song.needsVoices,
                  Function(this, [this](bool on) { _song.needsVoices = on; }));
    page.checkBox(10, 43, "Has VoiceTrack2", _song.needsVoices2,
                  Function(this, [this](bool on) { _song.needsVoices2 = on; }));

    page.button(120, 8, "Save", Function(this, [this] { saveLevel(); }));
    page.button(206, 8, "Reload Audio", Function(this, [this] { reloadAudio(); }));
    page.button(120, 38, "Save Events", Function(this, [this] { saveEvents(); }));
    // The name is read from _song at the moment of the answer, so a title typed after the page was
    // built counts.
    page.button(206, 38, "Reload JSON",
                confirmed(Function(this, [this] { loadJson(_song.song.toLowerCase()); })));
    page.button(206, 68, "Load Autosave", Function(this, [this] { loadAutosave(); }));
    page.button(206, 98, "Load Events", Function(this, [this] { loadEvents(); }));
    page.redButton(320, 310, "Clear events", confirmed(Function(this, [this] { clearEvents(); })));
    page.redButton(320, 340, "Clear notes", confirmed(Function(this, [this] { clearNotes(); })));

    page.text(10, 55, "Song BPM:");
    // Both tempos are set inside the function given to changeTempo(), not before it: the position
    // in the music has to be measured with the old tempo first.
    page.stepper(10, 70, {1, 1, 400, 3}, _song.bpm, Function(this, [this](double tempo) {
                     changeTempo([=, this] { _song.bpm = tempBpm = tempo; });
                 }));
    page.text(10, 90, "Song Speed:");
    page.stepper(10, 105, {0.1, 0.1, 10, 1}, _song.speed,
                 Function(this, [this](double speed) { _song.speed = speed; }));

    page.text(10, 265, "Note Texture:");
    // This field has no callback. What is typed here reaches _song only with the "Change Notes"
    // button below, which also redraws the grid.
    noteSkinInputText = page.field(10, 280, 150, _song.arrowSkin);
    page.text(10, 300, "Note Splashes Texture:");
    noteSplashesInputText = page.field(10, 315, 150, _song.splashSkin,
                                       Function(this, [this](String skin) { _song.splashSkin = skin; }));
    page.button(15, 335, "Change Notes", Function(this, [this] {
                    _song.arrowSkin = noteSkinInputText->text;
                    updateGrid();
                }));

    // The menus are added from the lowest to the highest, since a group draws later members over
    // earlier ones and an upper list opens across those beneath it. Each gets its own copy of the
    // names, because fillList() may push the chosen name into the array it is given.
    const Array<String> characters = characterNames();
    page.text(10, 215, "Opponent:");
    page.list(10, 230, characters.copy(), _song.player2, Function(this, [this](String name) {
                  _song.player2 = name;
                  updateHeads();
              }));
    page.text(10, 175, "Girlfriend:");
    page.list(10, 190, characters.copy(), _song.gfVersion,
              Function(this, [this](String name) { _song.gfVersion = name; }));
    page.text(10, 135, "Boyfriend:");
    page.list(10, 150, characters.copy(), _song.player1, Function(this, [this](String name) {
                  _song.player1 = name;
                  updateHeads();
              }));
    page.text(150, 135, "Stage:");
    stageDropDown = page.list(150, 150, stageNames(), _song.stage,
                              Function(this, [this](String name) { _song.stage = name; }));
}

// Gives a new Function that only opens the question; the action itself is handed to the Prompt. It
// is captured by value, as it has to outlive this call, while ignoreWarnings is read through
// `this` at the click.
Function ChartingState::confirmed(Function action) {
    return Function(this, [=, this] {
        openSubState(make<Prompt>("This action will clear current progress.\n\nProceed?", 0, action, nullptr,
                                  ignoreWarnings));
    });
}

void ChartingState::reloadAudio() {
    currentSongName = Paths::formatToSongPath(UI_songTitle->text);
    loadSong();
    reloadGridLayer();
}

// A song without an events file is passed over silently. The file is read before anything is
// touched, so an Error thrown by reading leaves the present events in place and is only told.
// copies.keep() has to run while the old events are still in _song.
void ChartingState::loadEvents() {
    const String song = Paths::formatToSongPath(_song.song);
    if (!Paths::fileExists("data/" + song + "/events.json", "TEXT")) return;
    try {
        const ChartData file{Song::read("events", song)};
        copies.keep();
        _song.events = file.events;
        changeSection(curSec);
    } catch (const Error& error) {
        tell(error.message);
    }
}

// Each section gets a new array, and the events stay. The selection is dropped because its note
// would no longer belong to any section.
void ChartingState::clearNotes() {
    copies.keep();
    for (ChartSection section : _song.notes) section.sectionNotes = Array<ChartNote>();
    select(nullptr);
    updateGrid();
}

} // namespace editors
