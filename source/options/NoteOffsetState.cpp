/*
 * Runs a small scene with music in which the player tunes two things: the offsets of the pieces
 * shown on a hit, and the note delay. onComboMenu decides which of them update() changes and
 * updateMode() shows; the parts of both are built in create() and stay in the scene. Offsets go
 * into ClientPrefs::comboOffset by keys or by dragging, and repositionCombo() must follow such a
 * write. The delay passes through setDelay(), which keeps barPercent, the setting and the text
 * together.
 */
#include "options/NoteOffsetState.h"

#include "field/PopUp.h"
#include "field/receptors.h"
#include "objects/props/scenery.h"
#include "options/OptionsState.h"
#include "screens/CustomFadeTransition.h"
#include "screens/scene_cameras.h"
#include "settings/ClientPrefs.h"
#include "settings/Locale.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "widgets/game_text.h"
#include "widgets/menu_parts.h"

#include <algorithm>
#include <cmath>

using flixel::text::FlxText;
using flixel::ui::FlxBar, flixel::ui::FlxBarFillDirection;

namespace options {

// A piece has its x at place and its y at place + 1. The stored y counts upwards, hence UP with 1
// and DOWN with -1.
static constexpr struct {
    const char* key;
    int place, way;
} MOVES[] = {
    {"LEFT", ratingOfHit, -1},     {"RIGHT", ratingOfHit, 1},  {"UP", ratingOfHit + 1, 1},
    {"DOWN", ratingOfHit + 1, -1}, {"A", digitsOfHit, -1},     {"D", digitsOfHit, 1},
    {"W", digitsOfHit + 1, 1},     {"S", digitsOfHit + 1, -1}, {"J", errorOfHit, -1},
    {"L", errorOfHit, 1},          {"I", errorOfHit + 1, 1},   {"K", errorOfHit + 1, -1},
};

// Halves go up on both sides of zero: 2.5 gives 3 and -2.5 gives -2.
static int nearest(double value) { return int(std::floor(value + 0.5)); }

// ---- what is shown ----

void NoteOffsetState::create() {
    // The cameras come first, since the receptors, the pieces and the bar are put on camHUD.
    // updateMode() has to wait until the parts it shows or hides exist.
    SceneCameras{camGame, camHUD, camOther}.open();
    camGame->scroll.set(120, 130);
    persistentUpdate = true;
    FlxG::sound->pause();
    addDefaultStage(*this);
    addCharacters();
    generateStaticArrows(0);
    generateStaticArrows(1);
    addComboPieces();
    addDelayBar();
    addTitle();
    updateMode();
    Conductor::changeBPM(128);
    FlxG::sound->playMusic(Paths::music("offsetSong"), 1, true);
    MusicBeatState::create();
}

void NoteOffsetState::addCharacters() {
    gf = make<Character>(400, 130, "gf");
    gf->scrollFactor.set(0.95, 0.95);
    boyfriend = make<Character>(770, 100, "bf", true);
    for (const Ref<Character>& character : {gf, boyfriend}) {
        character->x += character->positionArray[0];
        character->y += character->positionArray[1];
        add(character);
    }
}

// strumLine is made anew for each side and isn't added to the scene; the receptors take only its
// y.
void NoteOffsetState::generateStaticArrows(int player) {
    strumLine = make<FlxSprite>(ClientPrefs::middleScroll ? STRUM_X_MIDDLESCROLL : STRUM_X, receptorHeight());
    strumLine->makeGraphic(FlxG::width, 10);
    strumLine->scrollFactor.set();
    for (int lane = 0; lane < 4; ++lane) {
        const Ref<StrumNote> receptor = add(makeReceptor(lane, player, strumLine->y, "NOTE_assets", true));
        receptor->camera = camHUD;
        receptor->scrollFactor.set();
        receptor->postAddedToGroup();
    }
}

void NoteOffsetState::addComboPieces() {
    const double size = ClientPrefs::ratingScale;
    coolText = make<FlxText>(0, 0, 0, "", 32);
    coolText->screenCenter();
    coolText->x = FlxG::width * 0.35;

    auto makePiece = [&](const String& image, double x, double part) {
        Ref<FlxSprite> piece = make<FlxSprite>(x, 0, Paths::image(image));
        piece->camera = camHUD;
        // First the piece's own part of its width, then the player's size: at 100 wide, part 0.5
        // and size 0.8 the scale is 0.4. updateHitbox() comes after both, so that width is the 40
        // seen on screen, which grab() tests against.
        piece->setGraphicSize(int(piece->width * part));
        piece->scale.set(piece->scale.x * size, piece->scale.y * size);
        piece->updateHitbox();
        piece->antialiasing = ClientPrefs::globalAntialiasing;
        return piece;
    };
    rating = add(makePiece("sick", 0, 0.7));
    comboNums = add(make<FlxTypedSpriteGroup>());
    for (int i = 0; i < 3; ++i)
        comboNums->add(makePiece("num"_s + FlxG::random->int_(0, 9), size * 43 * i, 0.5));
    comboNums->camera = camHUD;

    noteDiffText =
        add(makeText(0, 0, 0, "XXX.XX ms", {.size = 32, .border = 1.25, .colour = FlxColor::YELLOW}));
    noteDiffText->scale.set(size, size);
    noteDiffText->updateHitbox();
    noteDiffText->camera = camHUD;

    dumbTexts = add(make<GroupOf<FlxText>>());
    dumbTexts->camera = camHUD;
    createTexts();
    repositionCombo();
}

void NoteOffsetState::createTexts() {
    constexpr double BELOW_RECEPTORS = 175;
    for (int i = 0; i < 6; ++i) {
        // Pairs of a heading and its numbers, with 24 more between pairs: y is 175, 205, 259, 289,
        // 343, 373.
        const double y = BELOW_RECEPTORS + 30 * i + 24 * (i / 2);
        const Ref<FlxText> text = dumbTexts->add(makeText(10, y, 0, "", {24, "left", 2}));
        text->camera = camHUD;
    }
}

void NoteOffsetState::addDelayBar() {
    beatText = add(make<Alphabet>(0, 0, kavo::Locale::get("beatHitDACText"), true));
    beatText->scaleX = beatText->scaleY = 0.6;
    beatText->x += 260;
    beatText->alpha = 0;
    beatText->acceleration.y = 250;

    const double farFromReceptors = ClientPrefs::downScroll ? 56 : FlxG::height - 120;
    timeTxt = makeText(0, farFromReceptors, FlxG::width, "", {.size = 32, .border = 2});
    // updateNoteDelay() writes barPercent back to the setting, so the stored delay must be loaded
    // first or it would be replaced by 0. It also needs timeTxt to exist.
    barPercent = ClientPrefs::noteOffset;
    updateNoteDelay();

    timeBarBG = make<FlxSprite>(0, timeTxt->y + timeTxt->height + 4, Paths::image("timeBar"));
    timeBarBG->color = FlxColor::BLACK;
    timeBarBG->setGraphicSize(int(timeBarBG->width * 1.2));
    timeBarBG->updateHitbox();
    timeBarBG->screenCenter(FlxAxes::X);
    // The bar reads its value from the field by name, so barPercent can't be renamed without
    // changing this string.
    timeBar = make<FlxBar>(0, timeBarBG->y + 4, FlxBarFillDirection::LEFT_TO_RIGHT, int(timeBarBG->width - 8),
                           int(timeBarBG->height - 8), this, "barPercent", delayMin, delayMax);
    timeBar->scrollFactor.set();
    timeBar->screenCenter(FlxAxes::X);
    timeBar->createFilledBar(FlxColor::BLACK, FlxColor::WHITE);
    // 500 ms over 800 divisions is 0.625 ms each, fine enough for a change of a single
    // millisecond.
    timeBar->numDivisions = 800;
    for (const Ref<FlxSprite>& part : std::initializer_list<Ref<FlxSprite>>{timeBarBG, timeBar, timeTxt}) {
        part->camera = camHUD;
        add(part);
    }
}

void NoteOffsetState::addTitle() {
    add(blackStrip(0, 40, 0.6))->camera = camHUD;
    changeModeText = add(makeText(0, 4, FlxG::width, "", {.size = 32}));
    changeModeText->camera = camHUD;
}

void NoteOffsetState::updateMode() {
    for (const Ref<FlxBasic>& piece :
         std::initializer_list<Ref<FlxBasic>>{rating, noteDiffText, comboNums, dumbTexts})
        piece->visible = onComboMenu;
    for (const Ref<FlxBasic>& part :
         std::initializer_list<Ref<FlxBasic>>{timeBarBG, timeBar, timeTxt, beatText})
        part->visible = !onComboMenu;
    const String title = kavo::Locale::get(onComboMenu ? "comboOffsetDACText" : "noteBeatDelayDACText");
    changeModeText->text =
        ("< " + title + " (" + kavo::Locale::get("acceptToSwitchDACText") + ") >").toUpperCase();
    FlxG::mouse->visible = onComboMenu;
}

// ---- the beat ----

void NoteOffsetState::beatHit() {
    MusicBeatState::beatHit();
    if (lastBeatHit == curBeat) return;
    lastBeatHit = curBeat;
    if (curBeat % 2 == 0) {
        boyfriend->dance();
        gf->dance();
    }
    // Beats 2, 6, 10 and so on pass. At 128 beats a minute they are 1.875 seconds apart, longer
    // than the one-second tweens below.
    if (curBeat % 4 != 2) return;

    FlxG::camera->zoom = 1.15;
    if (zoomTween) zoomTween->cancel();
    zoomTween = FlxTween::tween(
        FlxG::camera, {{"zoom", 1}}, 1,
        {{"ease", FlxEase::circOut}, {"onComplete", Function(this, [this] { zoomTween = nullptr; })}});
    beatText->alpha = 1;
    // The acceleration acts on the text all the time, so place and speed are set anew for each
    // jump. Thrown at 150 against 250, it rises 45 in 0.6 seconds and has faded before it is back
    // at 365, which takes 1.2.
    beatText->y = 365;
    beatText->velocity.y = -150;
    if (beatTween) beatTween->cancel();
    beatTween = FlxTween::tween(
        beatText, {{"alpha", 0}}, 1,
        {{"ease", FlxEase::sineIn}, {"onComplete", Function(this, [this] { beatTween = nullptr; })}});
}

// ---- the player's changes ----

void NoteOffsetState::update(double elapsed) {
    if (onComboMenu) {
        moveByKeys();
        drag();
        if (controls->RESET) resetCombo();
    } else {
        changeDelay(elapsed);
    }
    if (controls->ACCEPT) switchMode();
    if (controls->BACK) leave();
    // Set before the base class updates, so that it works with this frame's time in the music.
    Conductor::songPosition = FlxG::sound->music->time;
    MusicBeatState::update(elapsed);
}

// What is held in one mode is let go for the other, where nobody would notice its release.
void NoteOffsetState::switchMode() {
    onComboMenu = !onComboMenu;
    holdTime = 0;
    holdingObjectType = nullptr;
    updateMode();
}

void NoteOffsetState::leave() {
    for (const Ref<FlxTween>& running : {zoomTween, beatTween})
        if (running) running->cancel();
    persistentUpdate = false;
    CustomFadeTransition::nextCamera = camOther;
    switchState(make<OptionsState>());
    FlxG::sound->playMusic(Paths::music("freakyMenu"), 1, true);
    FlxG::mouse->visible = false;
}

// ---- the pieces that a hit shows ----

void NoteOffsetState::moveByKeys() {
    const int step = (*FlxG::keys->pressed)["SHIFT"] ? 10 : 1;
    bool moved = false;
    for (auto [key, place, way] : MOVES) {
        if (!(*FlxG::keys->justPressed)[key]) continue;
        // A press counts once, with no repeat while the key is held; SHIFT and DOWN take a y of 5
        // to -5.
        ClientPrefs::comboOffset.set(place, ClientPrefs::comboOffset[place] + way * step);
        moved = true;
    }
    if (moved) repositionCombo();
}

void NoteOffsetState::grab() {
    const struct {
        FlxSprite& piece;
        int place;
    } pieces[] = {{*comboNums, digitsOfHit}, {*rating, ratingOfHit}, {*noteDiffText, errorOfHit}};

    holdingObjectType = nullptr;
    startMousePos = FlxG::mouse->getScreenPosition(camHUD);
    // The first piece under the mouse wins, so where the digits lie over the rating, the digits
    // are taken. If none is hit, the place stays null and drag() does nothing.
    for (const auto& [piece, place] : pieces) {
        const double x = startMousePos->x - piece.x, y = startMousePos->y - piece.y;
        if (x < 0 || x > piece.width || y < 0 || y > piece.height) continue;
        holdingObjectType = place;
        startComboOffset->set(ClientPrefs::comboOffset[place], ClientPrefs::comboOffset[place + 1]);
        return;
    }
}

void NoteOffsetState::drag() {
    if (FlxG::mouse->justPressed) grab();
    if (FlxG::mouse->justReleased) holdingObjectType = nullptr;
    if (holdingObjectType.isNull() || !FlxG::mouse->justMoved) return;
    const Ref<FlxPoint> mouse = FlxG::mouse->getScreenPosition(camHUD);
    const int place = holdingObjectType.toInt();
    // Worked out from the start of the drag, so rounding doesn't add up. From an x of 20, moving
    // 15 to the right gives 35; from a y of 20, moving 10 down gives -(10 - 20) = 10.
    ClientPrefs::comboOffset.set(place, nearest(mouse->x - startMousePos->x + startComboOffset->x));
    ClientPrefs::comboOffset.set(place + 1, -nearest(mouse->y - startMousePos->y - startComboOffset->y));
    repositionCombo();
}

void NoteOffsetState::resetCombo() {
    for (int i = 0; i < ClientPrefs::comboOffset.length; ++i) ClientPrefs::comboOffset.set(i, 0);
    repositionCombo();
}

void NoteOffsetState::repositionCombo() {
    placePiece(*rating, -40, -60, ratingOfHit);
    placePiece(*comboNums, -90, 80, digitsOfHit);
    placePiece(*noteDiffText, 0, 0, errorOfHit);
    reloadTexts();
}

void NoteOffsetState::reloadTexts() {
    static constexpr const char* LABELS[] = {"ratingOffsetDACText", "numbersOffsetDACText",
                                             "judgementOffsetDACText"};
    for (int i = 0; i < std::min(dumbTexts->length, 6); ++i) {
        // Texts 2 and 3 both get place 2: the first shows the heading, the second comboOffset[2]
        // and comboOffset[3]. This counts on the list holding x, y pairs in the order of LABELS.
        const int place = i / 2 * 2;
        dumbTexts->at(i)->text = i == place ? kavo::Locale::get(LABELS[i / 2])
                                            : "["_s + ClientPrefs::comboOffset[place] + ", " +
                                                  ClientPrefs::comboOffset[place + 1] + "]";
    }
}

// ---- the delay ----

// A press is a millisecond; after half a second the delay runs.
void NoteOffsetState::changeDelay(double elapsed) {
    const KeyPair keys = KeyPair::leftRight(*controls);
    if (keys.pressed() != 0) setDelay(ClientPrefs::noteOffset + keys.pressed());
    // Runs at 100 ms a second, starting from barPercent because that keeps fractions. At 240
    // frames a second a step is about 0.42, which would be lost each time if added to the rounded
    // setting.
    if (const double seconds = keys.running(holdTime, elapsed)) setDelay(barPercent + 100 * seconds);
    if (controls->RESET) {
        // A key that is still held has to wait again before the delay runs on from 0.
        holdTime = 0;
        setDelay(0);
    }
}

void NoteOffsetState::setDelay(double milliseconds) {
    // Whatever the caller adds, barPercent stays between delayMin and delayMax: 499.5 plus 1.6
    // becomes 500.
    barPercent = std::clamp<double>(milliseconds, delayMin, delayMax);
    updateNoteDelay();
}

void NoteOffsetState::updateNoteDelay() {
    ClientPrefs::noteOffset = nearest(barPercent);
    timeTxt->text = kavo::Locale::get("currentOffsetDACText") + int(std::floor(barPercent)) + " ms";
}

} // namespace options
