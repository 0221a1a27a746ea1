/*
 * Gives a note its picture, shapes the pieces of a hold and tells on each frame whether the note
 * can be hit. A hold is a chain: a new piece starts as the end and turns the piece before it into
 * a stretched body, so pieces have to be constructed in order. A new texture, or a type with a
 * sheet of its own, goes through reloadNote(), and names() supplies the lane's animations. When
 * drawn, a piece is cut where the next one overlaps it. update() keeps the hit state, which the
 * following piece of a hold reads too.
 */
#include "objects/Note.h"

#include "objects/note_skins.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"

#include <algorithm>

static constexpr int EDITOR_CELL = 40;            // of the chart editor's grid
static constexpr double FAR_AWAY = 2000;          // above the screen, until somebody places it
static constexpr double PIXEL_HOLD_WIDTH = 7;     // of the usual sheet
static constexpr double PIXEL_HOLD_STRETCH = 1.2; // with less, the background shows between two pieces

static ChartData chart() { return PlaySession::SONG.isNull() ? ChartData() : PlaySession::SONG; }

struct Note::Names {
    String scroll, hold, end;                   // animations
    String scrollFrames, holdFrames, endFrames; // what the names of their frames begin with
    Names(const String& colour)
        : scroll(colour + "Scroll"), hold(colour + "hold"), end(colour + "holdend"),
          scrollFrames(colour + "0"), holdFrames(colour + " hold piece"), endFrames(colour + " hold end") {}
};

Note::Names Note::names() {
    static const Names usual[] = {"purple"_s, "blue"_s, "green"_s, "red"_s};
    // The shared table serves lanes 0 to 3 until somebody reads colArray; that fills colArray_,
    // and from then on the names are built anew for each call.
    const bool isUsual = colArray_.isNull() && noteData >= 0 && noteData < int(std::size(usual));
    return isUsual ? usual[noteData] : Names(colArray[noteData]);
}

Note::Note(double time, int lane, Ref<Note> before, bool sustainNote, bool inEditor, String skin)
    : strumTime(time + (inEditor ? 0 : PlaySession::delay())), noteData(lane), isSustainNote(sustainNote),
      inEditor(inEditor), earlyHitMult(sustainNote ? 0.5 : 1), inEdit(inEditor) {
    noteSkeen = skin.isNull() ? "NOTE_assets" : skin;
    // A note with none before it points to itself, so prevNote isn't null; becomeHold() checks for
    // this case.
    prevNote = before ? before : Ref<Note>(this);
    x += (ClientPrefs::middleScroll ? PlaySession::STRUM_X_MIDDLESCROLL : PlaySession::STRUM_X) + 50;
    y -= FAR_AWAY;

    if (noteData >= 0) {
        texture = "";
        colorSwap = make<ColorSwap>();
        shader = colorSwap->shader;
        x += swagWidth * noteData;
        if (!isSustainNote && noteData < 4) animation->play(names().scroll);
    }
    if (isSustainNote && !inEditor) joinChain();
    prevNote->nextNote = this;
    if (isSustainNote) becomeHold();
    x += offsetX;
}

// ---- holds ----

bool Note::isEndOfHold() {
    const Ref<FlxAnimation> shown = animation->curAnim;
    return shown && shown->name.endsWith("end");
}

void Note::joinChain() {
    const Ref<Note> before = prevNote;
    // The parent is the note that starts the hold: the first piece takes the note before it, later
    // ones take over the parent of the piece before. A piece that is its own prevNote finds none.
    sustainParent = before->isSustainNote ? before->sustainParent : before;
    if (sustainParent) sustainParent->sustainChildren.push(this);
}

// The newest piece of a hold is its end. The one before it, an end until now, becomes a body one step long.
void Note::becomeHold() {
    alpha = multAlpha = 0.6;
    if (ClientPrefs::downScroll) flipY = true;
    copyAngle = copyScaleX = copyScaleY = false;

    // Half the old width is added and half the end's taken away, which centres the end: 110 and 36
    // give 55 - 18 = 37. updateHitbox() has to come in between, as it renews the width.
    offsetX += width / 2;
    animation->play(names().end);
    updateHitbox();
    offsetX -= width / 2;
    if (PlaySession::isPixelStage) offsetX += 30;

    if (const Ref<Note> before = prevNote; before != this && before->isSustainNote) {
        before->animation->play(before->names().hold);
        // At a stepCrochet of 150 and a songSpeed of 2 the body is stretched 1.5 * 1.05 * 2 = 3.15
        // times; the 1.05 makes the overlap.
        before->scale.y *= Conductor::stepCrochet / 100 * 1.05;
        before->scale.y *= PlaySession::songSpeed;
        // `height` is that of the new end, which isn't zoomed yet: a cell 6 high gives a factor of
        // 1.2.
        if (PlaySession::isPixelStage && height > 0) before->scale.y *= PIXEL_HOLD_STRETCH * 6 / height;
        before->updateHitbox();
    }
    if (PlaySession::isPixelStage) {
        // reloadNote() puts a hold's old scale.y back, so the zoom of the pixel sheet reaches the
        // height only here.
        scale.y *= PlaySession::daPixelZoom;
        updateHitbox();
    }
}

Note::Extent Note::extent() const {
    // Scaling works about the origin: at y 100 with no offset, an origin of 20 and a scale of 2, a
    // frame 40 high spans 80 to 160.
    const double top = y - offset.y + origin.y * (1 - scale.y);
    return {top, top + frameHeight * scale.y};
}

FlxRect Note::partOfOwn() const {
    Extent own = extent(), shown = own;
    const Note* after = next.other.get();
    if (after && after->isSustainNote && after->exists && after->visible && std::abs(after->x - x) < 0.01 &&
        !angle && scale.y > 0) {
        const Extent other = after->extent();
        if (other.top > own.top && other.top < own.bottom && other.bottom >= own.bottom)
            shown.bottom = other.top;
        if (other.bottom > own.top && other.bottom < own.bottom && other.top <= own.top)
            shown.top = other.bottom;
    }
    // Lengths on the screen go back to pixels of the frame. If a piece from 0 to 100 at scale 2 is
    // overlapped from 95 on, 47.5 pixels are drawn, starting at 0, or at 2.5 when flipped, as the
    // frame then stands upside down.
    const double height = (shown.bottom - shown.top) / scale.y;
    const double start = (flipY ? own.bottom - shown.bottom : shown.top - own.top) / scale.y;
    return FlxRect(0, start, frameWidth, height);
}

// Pieces overlap a little, so that no gap can open. They let the background through: drawn twice, the overlap
// would be a bright line across the hold.
void Note::drawOn(FlxCamera& camera) {
    if (!isSustainNote || !frame_) return FlxSprite::drawOn(camera);
    FlxRect part = partOfOwn();
    if (clipRect) {
        const double left = std::max(part.x, clipRect->x), top = std::max(part.y, clipRect->y);
        part.set(left, top, std::min(part.right, clipRect->right) - left,
                 std::min(part.bottom, clipRect->bottom) - top);
    }
    drawFrame(camera, *frame_, &part);
}

void Note::resizeByRatio(double ratio) {
    const Ref<FlxAnimation> shown = animation->curAnim;
    if (!isSustainNote || !shown || shown->name.endsWith("end")) return;
    scale.y *= ratio;
    updateHitbox();
}

double Note::set_multSpeed(double factor) {
    // The ratio is taken from the factor in force, so going from 1 to 2 doubles a body and from 2
    // to 3 makes it 1.5 times as long.
    resizeByRatio(factor / multSpeed_);
    return multSpeed_ = factor;
}

// ---- pictures ----

String Note::set_texture(String sheet) {
    if (!(sheet == texture_)) reloadNote("", sheet, "");
    return texture_ = sheet;
}

void Note::reloadNote(String prefix, String texture, String suffix) {
    String skin = texture;
    if (skin.isEmpty()) skin = chart().arrowSkin;
    if (skin.isEmpty()) skin = inEdit ? "NOTE_assets" : noteSkeen;
    if (!suffix.isEmpty()) skin = skin + suffix;
    if (prefix.isNull()) prefix = "";

    // Kept because loading a sheet drops the animation and sizes the note anew; a hold would lose
    // the length it was stretched to.
    const String shown = animation->name;
    const double stretch = scale.y;
    if (PlaySession::isPixelStage) {
        loadPixelSheet(skin, prefix);
    } else {
        frames = Paths::getSparrowAtlas(noteSheet(skin, prefix));
        loadNoteAnims();
        antialiasing = ClientPrefs::globalAntialiasing;
    }
    if (isSustainNote) scale.y = stretch;
    updateHitbox();
    if (!shown.isNull()) animation->play(shown, true);
    if (inEditor) {
        setGraphicSize(EDITOR_CELL, EDITOR_CELL);
        updateHitbox();
    }
}

void Note::loadPixelSheet(const String& skin, const String& kind) {
    constexpr int COLUMNS = 4;
    const int rows = isSustainNote ? 2 : 5;
    const Ref<FlxGraphic> sheet = Paths::image(noteSheet(skin, kind, isSustainNote ? "ENDS" : ""));
    const int cellWidth = sheet ? sheet->width / COLUMNS : 0, cellHeight = sheet ? sheet->height / rows : 0;
    if (isSustainNote && sheet) originalHeightForCalcs = double(sheet->height) / rows;
    loadGraphic(sheet, true, cellWidth, cellHeight);
    setGraphicSize(wholeNumber(width * PlaySession::daPixelZoom));
    loadPixelNoteAnims();
    antialiasing = false;
    if (!isSustainNote) return;
    // The shift of the last loading is taken back first, or it would add up with each reload. A
    // piece 9 wide at a zoom of 6 shifts by (9 - 7) * 6 / 2 = 6.
    offsetX += lastNoteOffsetXForPixelAutoAdjusting;
    lastNoteOffsetXForPixelAutoAdjusting = (width - PIXEL_HOLD_WIDTH) * PlaySession::daPixelZoom / 2;
    offsetX -= lastNoteOffsetXForPixelAutoAdjusting;
}

void Note::loadNoteAnims() {
    static const String purpleEnd = "purpleholdend",
                        purpleEndFrames = "pruple end hold"; // so spelt in every skin
    const Names lane = names();
    animation->addByPrefix(lane.scroll, lane.scrollFrames);
    if (isSustainNote) {
        animation->addByPrefix(purpleEnd, purpleEndFrames);
        animation->addByPrefix(lane.end, lane.endFrames);
        animation->addByPrefix(lane.hold, lane.holdFrames);
    }
    setGraphicSize(wholeNumber(width * 0.7));
    updateHitbox();
}

void Note::loadPixelNoteAnims() {
    const Names lane = names();
    // By default lane 2 has column 2, so a tap or an end takes index 6 from the second row and a
    // hold's body index 2 from the first.
    const int column = pixelInt_.isNull() ? noteData : pixelInt_[noteData], secondRow = column + 4;
    if (isSustainNote) {
        animation->add(lane.end, {secondRow});
        animation->add(lane.hold, {column});
    } else {
        animation->add(lane.scroll, {secondRow});
    }
}

Array<String> Note::get_colArray() {
    if (colArray_.isNull()) colArray_ = {"purple", "blue", "green", "red"};
    return colArray_;
}

Array<int> Note::get_pixelInt() {
    if (pixelInt_.isNull()) pixelInt_ = {0, 1, 2, 3};
    return pixelInt_;
}

// ---- types ----

String Note::set_noteType(String type) {
    noteSplashTexture = chart().splashSkin;
    // The lane's colours come first, since a type may replace them, and the splash copies what
    // results.
    if (colorSwap) colorSwap->takeColoursOf(noteData);
    // Negative lanes have no colorSwap, which applyType() uses without asking.
    if (noteData >= 0 && !(type == noteType_)) {
        applyType(type);
        noteType_ = type;
    }
    if (colorSwap) {
        noteSplashHue = colorSwap->hue;
        noteSplashSat = colorSwap->saturation;
        noteSplashBrt = colorSwap->brightness;
    }
    return type;
}

void Note::applyType(const String& type) {
    if (type == "Alt Animation") {
        animSuffix = "-alt";
    } else if (type == "GF Sing") {
        gfNote = true;
    } else if (type == "No Animation") {
        noAnimation = noMissAnimation = true;
    } else if (type == "Hurt Note") {
        ignoreNote = mustPress;
        reloadNote("HURT");
        noteSplashTexture = "HURTnoteSplashes";
        colorSwap->set(0, 0, 0);
        lowPriority = true;
        missHealth = isSustainNote ? 0.1 : 0.3;
        hitCausesMiss = true;
    }
}

// ---- in the song ----

bool Note::isInReach() const {
    const double zone = Conductor::safeZoneOffset, now = Conductor::songPosition;
    // With a zone of 160, the song at 1000 and a lateHitMult of 1, a tap is in reach between 840
    // and 1160, and a hold piece, whose earlyHitMult starts at 0.5, between 840 and 1080.
    return strumTime > now - zone * lateHitMult && strumTime < now + zone * earlyHitMult;
}

void Note::update(double elapsed) {
    FlxSprite::update(elapsed);
    const double zone = Conductor::safeZoneOffset, now = Conductor::songPosition;
    if (mustPress) {
        canBeHit = wasInReach = isInReach();
        if (strumTime < now - zone && !wasGoodHit) tooLate = true;
    } else {
        canBeHit = false;
        // Notes that aren't the player's count as hit when their time comes; a hold piece does so
        // already within its early reach, once the one before it has been hit.
        if (strumTime < now + zone * earlyHitMult &&
            (strumTime <= now || (isSustainNote && prevNote->wasGoodHit)))
            wasGoodHit = true;
    }
    if (tooLate && !inEditor && alpha > 0.3) alpha = 0.3;
}

void Note::destroy() {
    FlxSprite::destroy();
    // Later notes go on holding this one, so it must not hold those before it.
    prevNote = this;
    parent = nullptr;
    sustainParent = nullptr;
}
