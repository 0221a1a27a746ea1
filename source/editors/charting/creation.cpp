/*
 * Builds the editor when its state is created. create() takes the chart from PlaySession::SONG,
 * has it repaired, loads its tracks and adds the layers, where what is added later is drawn on
 * top. The steps lean on earlier ones: openChart() fills _song and the lists, loadSong() makes the
 * sounds whose volumes the panel reads. Only near the end are the copies begun and messages told.
 */
#include "editors/ChartingState.h"
#include "editors/editor_files.h"
#include "screens/CustomFadeTransition.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "shell/DiscordClient.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"
#include "song/Song.h"
#include "song/StageData.h"
#include "song/chart_repair.h"
#include "widgets/game_text.h"
#include "widgets/menu_parts.h"

using flixel::text::FlxText;

namespace editors {

// The bottom is where addPanel() ends the panel: 25 + 400 = 425.
static constexpr int PANEL_X = 660, PANEL_BOTTOM = 425;

ChartingState::ChartingState() { checker = make<addons::display::FlxBackdrop>(Paths::image("Free_Checker")); }

void ChartingState::create() {
    const String problems = openChart();
    DiscordClient::changePresence("Chart Editor", _song.song.replace("-", " "));
    readPreferences();
    addBackdrop();
    gridLayer = add(make<GroupOf<FlxSprite>>());
    waveformSprite = add(make<Waveform>(GRID_SIZE, 0));
    waveformSprite->color = 0xFF7F93C8;
    addIcons();
    makeRenderedGroups();
    FlxG::mouse->visible = true;

    loadSong();
    reloadGridLayer();
    bpmTxt = addInfo(1000, 50, "");
    addStrumLine();
    addHelp();
    addPanel();
    // Made long before, but added only now, so that notes lie over the grid and the strum line;
    // sustains go in before the notes, which would otherwise be covered by them.
    for (const Ref<FlxBasic>& group :
         std::initializer_list<Ref<FlxBasic>>{curRenderedSustains, curRenderedNotes, curRenderedNoteType,
                                              nextRenderedSustains, nextRenderedNotes})
        add(group);
    if (!(currentSongName == lastSong)) changeSection();
    lastSong = currentSongName;
    zoomTxt = addInfo(10, 10, "Zoom: 1 / 1");
    // Only now, so that the repairs and the sections added by openChart() count as the unchanged
    // chart.
    copies.begin(_song);
    const String otherWork = copies.otherWork();
    if (!problems.isEmpty()) tell("Left out:" + problems);
    else if (!otherWork.isNull()) tell("There is other work on " + otherWork + ": see Load Autosave");
    MusicBeatState::create();
}

// Nobody has to wait until the screen has faded in.
void ChartingState::openSubState(Ref<FlxSubState> sub) {
    persistentUpdate = CustomFadeTransition::reveals(sub);
    MusicBeatState::openSubState(sub);
}

// ---- the chart ----

static Record makeDefaultChart() {
    return {{"speed", 1},
            {"stage", "stage"},
            {"player1", "bf"},
            {"player2", "dad"},
            {"events", Array<>()},
            {"notes", Array<>()},
            {"splashSkin", "noteSplashes"},
            {"validScore", false},
            {"gfVersion", "gf"},
            {"bpm", 150},
            {"arrowSkin", ""},
            {"needsVoices", true},
            {"needsVoices2", false},
            {"song", "Test"}};
}

String ChartingState::openChart() {
    if (PlaySession::SONG.isNull()) {
        CoolUtil::difficulties = CoolUtil::defaultDifficulties.copy();
        PlaySession::SONG = makeDefaultChart();
    }
    _song = {PlaySession::SONG};
    // Set ahead of the look-ups below. A null mod leaves the current one; an empty one means no
    // mod and does replace it.
    if (const String mod = Song::originOf(_song).mod; !mod.isNull()) Paths::currentModDirectory = mod;
    // leftOut is emptied while it is read, so that it isn't told again for the next chart.
    const String problems =
        std::exchange(Song::leftOut, "") + (repairEvents(_song) + repairChart(_song, "Test")).c_str();
    Song::onLoadJson(_song);
    listNoteTypes();
    listEvents();
    nameNoteTypes();
    // There is always an empty section to go on to.
    while (_song.notes.length < 2 || _song.notes[_song.notes.length - 1].sectionNotes.length > 0)
        addSection();
    // There are two sections or more by now, so the range is valid. A curSec of 40 becomes 11 in a
    // chart of 12 sections.
    curSec = std::clamp(curSec, 0, _song.notes.length - 1);
    tempBpm = _song.bpm;
    // As it was opened; loadJson() puts it back when another title was typed to open that song.
    title = _song.song;
    currentSongName = Paths::formatToSongPath(_song.song);
    PlaySession::isPixelStage = StageData::getLayout(StageData::stageOf(_song)).isPixelStage;
    mapTempo();
    return problems;
}

// ---- what is seen ----

void ChartingState::addBackdrop() {
    add(menuBackdrop(0xFF222222));
    checker->color = 0xFF808080;
    // For 100 pixels of sideways scrolling it moves 7, and none for scrolling up or down; the
    // velocity lets it drift on its own.
    checker->scrollFactor.set(0.07, 0);
    checker->velocity.set(-27, -9.6);
    add(checker);
}

void ChartingState::addIcons() {
    constexpr double HEIGHT = 45, Y = -100;
    const Ref<FlxSprite> eventIcon = add(make<FlxSprite>(-GRID_SIZE - 5, -90, Paths::image("eventArrow")));
    eventIcon->setGraphicSize(30, 30);
    eventIcon->updateHitbox();
    // updateHeads() gives them their characters.
    leftIcon = add(make<HealthIcon>("face"));
    rightIcon = add(make<HealthIcon>("face"));
    for (const Ref<HealthIcon>& icon : {leftIcon, rightIcon}) {
        icon->scrollFactor.set(1, 1);
        // A width of 0 keeps the proportions: a picture 150 high is scaled by 45 / 150 = 0.3 both
        // ways.
        icon->setGraphicSize(0, HEIGHT);
        // Scaling alone leaves the hitbox at the old size, and the position set below would be
        // off.
        icon->updateHitbox();
    }
    leftIcon->setPosition(GRID_SIZE + 10, Y);
    rightIcon->setPosition(GRID_SIZE * 5.2, Y);
}

void ChartingState::makeRenderedGroups() {
    curRenderedSustains = make<GroupOf<FlxSprite>>();
    curRenderedNotes = make<GroupOf<Note>>();
    curRenderedNoteType = make<GroupOf<AttachedFlxText>>();
    nextRenderedSustains = make<GroupOf<FlxSprite>>();
    nextRenderedNotes = make<GroupOf<Note>>();
}

void ChartingState::addStrumLine() {
    strumLine = add(make<FlxSprite>(0, 50));
    strumLine->makeGraphic(GRID_SIZE * 9, 4);
    strumLine->color = 0xFFFF5570; // white would be lost on the grid

    quant = make<AttachedSprite>("chart_quant", "chart_quant");
    quant->animation->addByPrefix("q", "chart_quant", 0, false);
    quant->sprTracker = strumLine;
    quant->xAdd = -32;
    quant->yAdd = 8;
    add(quant);

    strumLineNotes = add(make<GroupOf<StrumNote>>());
    for (int i = 0; i < 8; ++i) {
        // The first of the nine cells stays free. Receptor 5 stands six cells in and shows
        // direction 5 % 4 = 1.
        const Ref<StrumNote> receptor =
            strumLineNotes->add(make<StrumNote>(GRID_SIZE * (i + 1), strumLine->y, i % 4, 0));
        receptor->setGraphicSize(GRID_SIZE, GRID_SIZE);
        receptor->updateHitbox();
        receptor->playAnim("static", true);
        receptor->scrollFactor.set(1, 1);
    }

    // Invisible; the camera follows it, so moving it scrolls the view.
    camPos = make<FlxObject>(strumLine->x + CAM_OFFSET, strumLine->y, 1, 1);
    FlxG::camera->follow(camPos);
    dummyArrow = add(make<FlxSprite>());
    dummyArrow->makeGraphic(GRID_SIZE, GRID_SIZE);
}

Ref<FlxText> ChartingState::addInfo(double x, double y, const String& line) {
    Ref<FlxText> info = add(make<FlxText>(x, y, 0, line, 16));
    // Without arguments both factors are 0: the text stays put on the screen.
    info->scrollFactor.set();
    return info;
}

void ChartingState::addPanel() {
    // From here on generateSong() calls applyVolumes(), which needs the boxes of addChartingUI();
    // no tracks may be loaded in between.
    UI_box =
        add(makePanel({"Song", "Section", "Note", "Events", "Charting"}, 640 + GRID_SIZE / 2, 25, 300, 400));
    addSongUI();
    addSectionUI();
    addNoteUI();
    addEventsUI();
    addChartingUI();
}

void ChartingState::addHelp() {
    static constexpr const char* LINES[] = {
        "W/S or Mouse Wheel - Change Conductor's strum time",
        "A/D - Go to the previous/next section",
        "Left/Right - Change Snap",
        "Up/Down - Change Conductor's Strum Time with Snapping",
        "Left Bracket / Right Bracket - Change Song Playback Rate (SHIFT to go Faster)",
        "ALT + Left Bracket / Right Bracket - Reset Song Playback Rate",
        "Hold Shift to move 4x faster",
        "Hold Control and click on an arrow to select it",
        "Z/X - Zoom in/out",
        "",
        "Esc - Test your chart inside Chart Editor",
        "Enter - Play your chart",
        "Q/E - Decrease/Increase Note Sustain Length",
        "Space - Stop/Resume song",
    };
    constexpr int SIZE = 12, DISTANCE = 20;
    double y = PANEL_BOTTOM + 8;
    for (const char* line : LINES) {
        text = text.isEmpty() ? String(line) : text + "\r\n\t\t\n" + line;
        // The empty line separates keys in text, but on the screen its place is used for one more
        // hint.
        const char* shown = *line ? line : "Enter or Esc in a text field - Back to these keys";
        add(makeText(PANEL_X, y, 0, shown, {.size = SIZE, .alignment = "left"}));
        y += DISTANCE;
    }
}

} // namespace editors
