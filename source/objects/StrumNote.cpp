/*
 * Loads the picture of a receptor from a pixel grid or an atlas, depending on the stage, and plays
 * its animations. Assigning texture leads to reloadNote, which registers "static", "pressed" and
 * "confirm" for the lane and restarts what was showing. playAnim starts an animation, centres the
 * sprite anew and picks its colours, while update counts resetAnim down and then returns to
 * "static". A new receptor plays nothing until postAddedToGroup or playAnim is called.
 */
#include "objects/StrumNote.h"

#include "objects/Note.h"
#include "objects/note_skins.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "song/PlaySession.h"

#include <cstdlib>

StrumNote::StrumNote(double x, double y, int leData, int player, String skin, bool ignoreChartSkin)
    : FlxSprite(x, y), noteData(leData), player(player) {
    shader = colorSwap->shader;
    if (skin.isNull()) skin = "NOTE_assets";
    // A chart's skin of a single character counts as none.
    if (!ignoreChartSkin && !PlaySession::SONG.isNull())
        if (const String ofChart = PlaySession::SONG.arrowSkin; !ofChart.isEmpty() && ofChart.length > 1)
            skin = ofChart;
    // Goes through set_texture and so loads the sheet at once; noteData must be set by now, since
    // the animations depend on the lane.
    texture = skin;
    scrollFactor.set();
}

void StrumNote::postAddedToGroup() {
    playAnim("static");
    // Adds to the x given at construction, so a second call would shift the receptor again. Lane 2
    // of player 1 on a screen 1280 wide moves by 224 + 50 + 640 = 914.
    x += Note::swagWidth * noteData + 50 + FlxG::width / 2.0 * player;
    ID = noteData;
}

String StrumNote::set_texture(String sheet) {
    // The same name loads nothing. To load it again, say after a change of isPixelStage,
    // reloadNote has to be called directly.
    if (sheet == texture_) return sheet;
    texture_ = sheet;
    reloadNote();
    return sheet;
}

// ---- sheets ----

namespace {

struct LaneLook {
    const char *rest, *pressed, *confirm; // prefixes in a sheet
    int pixelConfirmRate;
};

constexpr LaneLook LANES[] = {
    {"arrowLEFT", "left press", "left confirm", 24},
    {"arrowDOWN", "down press", "down confirm", 24},
    {"arrowUP", "up press", "up confirm", 12},
    {"arrowRIGHT", "right press", "right confirm", 24},
};

constexpr const char* COLOURS[] = {"purple", "blue", "green", "red"};

} // namespace

void StrumNote::reloadNote() {
    // New frames discard the old animations, so the name is kept here and played again at the end.
    // It is null while nothing has played yet.
    const String shown = animation->name;
    if (PlaySession::isPixelStage) loadPixelSheet();
    else loadSheet();
    // The loaders only set the scale; this brings width and height in line with it.
    updateHitbox();
    if (!shown.isNull()) playAnim(shown, true);
}

void StrumNote::loadPixelSheet() {
    constexpr int COLUMNS = 4, ROWS = 5;
    const Ref<FlxGraphic> sheet = Paths::image(noteSheet(texture));
    loadGraphic(sheet, true, sheet ? sheet->width / COLUMNS : 0, sheet ? sheet->height / ROWS : 0);
    antialiasing = false;
    setGraphicSize(wholeNumber(width * PlaySession::daPixelZoom));

    // Other lane numbers fold onto the four looks: 5 gives 1, and so does -1.
    const int lane = std::abs(noteData) % 4;
    for (int i = 0; i < 4; ++i) animation->add(COLOURS[i], {COLUMNS + i});
    animation->add("static", {lane});
    // Frames count row by row, four to a row: lane 2 rests on 2, is pressed on 6 and 10 and
    // confirms on 14 and 18.
    animation->add("pressed", {COLUMNS + lane, 2 * COLUMNS + lane}, 12, false);
    animation->add("confirm", {3 * COLUMNS + lane, 4 * COLUMNS + lane}, LANES[lane].pixelConfirmRate, false);
}

void StrumNote::loadSheet() {
    frames = Paths::getSparrowAtlas(noteSheet(texture));
    antialiasing = ClientPrefs::globalAntialiasing;
    setGraphicSize(wholeNumber(width * 0.7));

    for (int i = 0; i < 4; ++i) animation->addByPrefix(COLOURS[i], LANES[i].rest);
    const LaneLook& look = LANES[std::abs(noteData) % 4];
    animation->addByPrefix("static", look.rest);
    animation->addByPrefix("pressed", look.pressed, 24, false);
    animation->addByPrefix("confirm", look.confirm, 24, false);
}

// ---- playing ----

bool StrumNote::isFlashing() const {
    return animation_ && animation_->name == "confirm" && !PlaySession::isPixelStage;
}

void StrumNote::playAnim(String anim, bool force) {
    animation->play(anim, force);
    centerOffsets();
    centerOrigin();
    // At rest it shows its own colours.
    if (!animation->curAnim || animation->name == "static") colorSwap->set(0, 0, 0);
    else colorSwap->takeColoursOf(noteData);
}

void StrumNote::update(double elapsed) {
    if (resetAnim > 0) {
        resetAnim -= elapsed;
        if (resetAnim <= 0) {
            playAnim("static");
            resetAnim = 0;
        }
    }
    // Frames of a flash differ in size, and it may be turned.
    if (isFlashing()) centerOrigin();
    FlxSprite::update(elapsed);
}
