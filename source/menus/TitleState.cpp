/*
 * Opens the game: loads saved settings, plays an intro in time with the music, then waits at the
 * title. create() either switches to the question about flashing or leads to startIntro(), which
 * builds the title and lays credGroup over it. Each frame followMusic() plays the beats that are
 * due, and skipIntro() removes the cover at beat 16, on a key or at once on a later visit.
 * Afterwards a key press leads through confirm() to the main menu. The static initialized tells a
 * first visit from a later one and must change only after startIntro() has read it.
 */
#include "menus/TitleState.h"

#include "menus/FlashingState.h"
#include "menus/MainMenuState.h"
#include "menus/StoryMenuState.h"
#include "menus/menu_tools.h"
#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Locale.h"
#include "settings/Paths.h"
#include "shell/Colorblind.h"
#include "song/Conductor.h"
#include "song/Highscore.h"
#include "song/WeekData.h"

using flixel::addons::transition::FlxTransitionableState;

// With flashing off the white keeps an opacity of 0x4C, 76 of 255, or about 30%.
static FlxColor flashColour() { return ClientPrefs::flashing ? 0xFFFFFFFFu : 0x4CFFFFFFu; }

// ---- opening ----

static void prepareRun() {
    Paths::freeOldAssets();
    Paths::pushGlobalMods();
    WeekData::loadTheFirstEnabledMod();
    FlxG::game->focusLostFramerate = 60;
    FlxG::sound->muteKeys = TitleState::muteKeys;
    FlxG::sound->volumeDownKeys = TitleState::volumeDownKeys;
    FlxG::sound->volumeUpKeys = TitleState::volumeUpKeys;
    FlxG::mouse->visible = false;
}

static void loadSaved() {
    Highscore::load();
    const Record& saved = FlxG::save->data;
    if (saved.isNull()) return;
    // Only on the first visit; later the saved value would undo what the player has chosen with F.
    if (!TitleState::initialized && saved["fullscreen"].toBool()) FlxG::set_fullscreen(true);
    // weekCompleted is a reference, so this fills Progress::weekCompleted, by which the story menu
    // decides on locks. A value of another kind leaves it as it is.
    if (saved["weekCompleted"].kind() == Value::Kind::Map)
        StoryMenuState::weekCompleted = saved["weekCompleted"].to<Map<String, bool>>();
}

static bool mustAskAboutFlashing() {
    // Once that screen has been left it isn't shown again in this run, even if no answer was
    // saved.
    return !FlashingState::leftState && (FlxG::save->data.isNull() || FlxG::save->data["flashing"].isNull());
}

void TitleState::create() {
    prepareRun();
    curWacky = FlxG::random->getObject(Array<>(getIntroTextShit())).to<Array<String>>();
    MusicBeatState::create();
    loadSaved();
    titleJSON = readScreenLayout("images/gfDanceTitle.json");
    persistentUpdate = persistentDraw = true;
    // Goes before the lookups in the next line, which need the language to be set up.
    kavo::Locale::init();
    texts = Array<String>{"introText1", "introText2", "introText3", "introText4"}.map(kavo::Locale::get);

    if (mustAskAboutFlashing()) {
        FlxTransitionableState::skipNextTransIn = FlxTransitionableState::skipNextTransOut = true;
        switchState(make<FlashingState>());
    } else if (initialized) {
        startIntro();
    } else {
        // During this second titleText is still null, which is why update() tests it before taking
        // keys or playing the intro.
        make<FlxTimer>()->start(1, Function(this, [this] { startIntro(); }));
    }
}

// ---- the picture ----

void TitleState::startIntro() {
    startMusic();
    kavo::Colorblind::updateFilter();
    addTitle();
    addPrompt();
    addIntro();
    // On the first visit initialized is still false here and the intro runs. Set any earlier, it
    // would end the intro at once and keep startMusic() silent.
    if (initialized) skipIntro();
    initialized = true;
}

void TitleState::startMusic() {
    if (!initialized && !FlxG::sound->music) {
        FlxG::sound->playMusic(Paths::music("freakyMenu"), 0);
        FlxG::sound->music->fadeIn(1, 0, 0.7);
    }
    // Outside the test, because the tempo is needed for the beats even when music is already
    // playing.
    Conductor::setFixedTempo(titleJSON["bpm"].toFloat());
}

// The layout is made for 720 pixels. In taller windows things stand as much further down as the backdrop
// allows.
static Ref<FlxSprite> sheetSprite(const Value& x, const Value& y, const String& sheet, double part = 0.5) {
    // In a window 960 high, a part of 0.5 moves the sprite down by 120 pixels and the prompt's
    // 0.75 by 180; at 720 both add nothing.
    Ref<FlxSprite> sprite = make<FlxSprite>(x.toFloat(), y.toFloat() + (FlxG::height - 720) * part);
    sprite->frames = Paths::getSparrowAtlas(sheet);
    sprite->antialiasing = ClientPrefs::globalAntialiasing;
    return sprite;
}

void TitleState::addTitle() {
    const String picture = titleJSON.get("backgroundSprite", "none");
    if (picture.isEmpty() || picture == "none") add(blackStrip(0, FlxG::height));
    else add(make<FlxSprite>(0, 0, Paths::image(picture)))->antialiasing = ClientPrefs::globalAntialiasing;

    swagShader = make<ColorSwap>();
    gfDance = add(sheetSprite(titleJSON["gfx"], titleJSON["gfy"], "gfDanceTitle"));
    Array<int> left = CoolUtil::numberArray(15);
    left.unshift(30);
    gfDance->animation->addByIndices("danceLeft", "gfDance", left, "", 24, false);
    gfDance->animation->addByIndices("danceRight", "gfDance", CoolUtil::numberArray(30, 15), "", 24, false);

    logoBl = add(sheetSprite(titleJSON["titlex"], titleJSON["titley"], "logoBumpin"));
    logoBl->animation->addByPrefix("bump", "logo bumpin", 24, false);
    logoBl->animation->play("bump");
    logoBl->updateHitbox();
    // Both share one shader, so turnHue() colours them together; the prompt has its own tint.
    for (const Ref<FlxSprite>& sprite : {gfDance, logoBl}) sprite->shader = swagShader->shader;
}

void TitleState::addPrompt() {
    titleRim = add(sheetSprite(titleJSON["startx"], titleJSON["starty"], "titleEnter", 0.75));
    titleRim->animation->addByPrefix("rim", "ENTER RIM");
    titleRim->animation->play("rim");
    titleRim->visible = titleRim->animation->exists("rim"); // not in the sheets of mods
    titleText = add(sheetSprite(titleJSON["startx"], titleJSON["starty"], "titleEnter", 0.75));
    const Array<Ref<FlxFrame>> tintable;
    for (const char* prefix : {"ENTER IDLE", "ENTER FREEZE"})
        titleText->animation->findByPrefix(tintable, prefix);
    // The sheet decides which names are used. One with neither prefix idles on "Press Enter to
    // Begin" and isn't tinted. A tintable one idles on "ENTER IDLE", and with flashing off it
    // answers a press with the frozen letters.
    newTitle = tintable.length > 0;
    const bool freezes = newTitle && !ClientPrefs::flashing;
    titleText->animation->addByPrefix("idle", newTitle ? "ENTER IDLE" : "Press Enter to Begin", 24);
    titleText->animation->addByPrefix("press", freezes ? "ENTER FREEZE" : "ENTER PRESSED", 24);
    titleText->animation->play("idle");
    titleText->updateHitbox();
}

void TitleState::addIntro() {
    credGroup = add(make<FlxGroup>());
    // Not added to the screen: the lines are drawn through credGroup. This group only keeps track
    // of them, for the next free row and for deleteCoolText().
    textGroup = make<FlxGroup>();
    blackScreen = credGroup->add(blackStrip(0, FlxG::height));

    credTextShit = make<Alphabet>(0, 0, "", true);
    credTextShit->screenCenter();
    credTextShit->visible = false;

    // Added after credGroup, so it is drawn in front of the black cover.
    skySpr = add(make<FlxSprite>(0, FlxG::height * 0.52, Paths::image("skyharbor_logo")));
    skySpr->visible = false;
    skySpr->setGraphicSize(int(skySpr->width * 0.8));
    skySpr->updateHitbox();
    skySpr->screenCenter(FlxAxes::X);
    skySpr->antialiasing = ClientPrefs::globalAntialiasing;
}

// ---- the lines of the intro ----

Array<Array<String>> TitleState::getIntroTextShit() {
    String text;
    try {
        text = Paths::getTextFromFile("data/introText.txt", true);
    } catch (const Error& error) {
        trace(error.what());
    }
    // Each row of the file is one joke, cut at "--": "one--two" gives {"one", "two"}, shown at
    // beats 9 and 11.
    return text.trim().split("\n").map([](const String& line) { return line.trim().split("--"); });
}

void TitleState::addLine(const String& text, int row, double offset) {
    constexpr int ROW = 60, WIDEST = 1200;
    constexpr double SIZE = 0.8; // so that rows don't touch
    // Before addIntro() there is nothing to write on, and the call does nothing.
    if (!credGroup || !textGroup) return;
    const Ref<Alphabet> line = make<Alphabet>(0, 0, text, true);
    // Only the width gives way: a line of 2000 gets 1200 / 2000 = 0.6, one of 1000 stays at 0.8.
    // The equal height keeps the rows even.
    line->scaleX = std::min(SIZE, WIDEST / line->width);
    line->scaleY = SIZE;
    line->screenCenter(FlxAxes::X);
    // At a height of 720 the first row is at 200 and row 2 at 320; an offset of -40 makes that
    // 280.
    line->y = (FlxG::height - 320) / 2 + row * ROW + offset;
    credGroup->add(line);
    textGroup->add(line);
}

void TitleState::createCoolText(Array<String> textArray, double offset) {
    for (int row = 0; row < textArray.length; ++row) addLine(textArray[row], row, offset);
}

void TitleState::addMoreText(String text, double offset) {
    if (textGroup) addLine(text, textGroup->length, offset);
}

void TitleState::deleteCoolText() {
    // Walks a copy, since removing from the list being walked would skip lines. Afterwards the
    // length is 0 again, so addMoreText() starts at the top row, as beat 12 needs.
    for (const Ref<FlxBasic>& line : textGroup->members.copy()) {
        credGroup->remove(line, true);
        textGroup->remove(line, true);
    }
}

void TitleState::playIntro(int beat) {
    // Beats without a case, such as 2, 6 and 10, leave the screen as it is.
    switch (beat) {
    case 1: return createCoolText({texts[0]});
    case 3: return addMoreText(texts[1]);
    case 4: return deleteCoolText();
    case 5: return createCoolText({texts[2]}, -40);
    case 7:
        addMoreText(texts[3], -40);
        skySpr->visible = true;
        return;
    case 8:
        deleteCoolText();
        skySpr->visible = false;
        return;
    case 9: return createCoolText({curWacky[0]});
    case 11: return addMoreText(curWacky[1]);
    case 12: deleteCoolText(); return addMoreText("Mirdal");
    case 13: return addMoreText("Tavis");
    case 14: return addMoreText("Tembra'");
    case 15: return addMoreText("Kavo Engine");
    case 16: return skipIntro();
    }
}

// ---- frames and beats ----

void TitleState::beatHit() {
    MusicBeatState::beatHit();
    FlxG::camera->zoom += 0.03;
    if (logoBl) logoBl->animation->play("bump", true);
    if (!gfDance) return;
    danceLeft = !danceLeft;
    // The flag has just been flipped, so the first beat plays "danceRight".
    gfDance->animation->play(danceLeft ? "danceRight" : "danceLeft");
}

// A slow frame may pass over beats; no line is left out for that.
void TitleState::followMusic() {
    while (!closedState && !skippedIntro && introBeat < curBeat) playIntro(++introBeat);
}

void TitleState::update(double elapsed) {
    if (FlxG::sound->music) Conductor::songPosition = FlxG::sound->music->time;
    if ((*FlxG::keys->justPressed)["F"]) FlxG::set_fullscreen(!FlxG::get_fullscreen());
    // Takes back the 0.03 that each beat adds to the zoom. A frame of 1/60 second keeps about 95%
    // of the excess; from 0.32 seconds on nothing is kept, and the bound stops it from swinging
    // below the default.
    const double kept = CoolUtil::boundTo(1 - elapsed * 3.125, 0, 1);
    FlxG::camera->zoom = defaultCamZoom + kept * (FlxG::camera->zoom - defaultCamZoom);

    if (titleText) {
        const bool pressed = controls->ACCEPT || isJustPressed("ENTER", "START");
        // One press does one thing: the first ends the intro, the next confirms, and further ones
        // are ignored while the second in confirm() runs.
        if (!pressed) pulse(elapsed);
        else if (!skippedIntro) skipIntro();
        else if (!transitioning) confirm();
    }
    turnHue(elapsed);
    MusicBeatState::update(elapsed);
    if (titleText) followMusic();
}

void TitleState::pulse(double elapsed) {
    constexpr double PERIOD = 2;
    if (!newTitle) return;
    titleTimer = std::fmod(titleTimer + CoolUtil::boundTo(elapsed, 0, 1), PERIOD);
    if (transitioning || !skippedIntro) return;
    // The timer runs from 0 to 2 and is folded into a way there and back. At 1.5 the way is 0.5,
    // which gives an alpha of 1 - 0.5 * 0.36 = 0.82.
    const double way = FlxEase::quadInOut(titleTimer < 1 ? titleTimer : PERIOD - titleTimer);
    titleText->color = FlxColor::interpolate(titleTextColors[0], titleTextColors[1], way);
    titleText->alpha = titleTextAlphas[0] + way * (titleTextAlphas[1] - titleTextAlphas[0]);
}

void TitleState::turnHue(double elapsed) {
    if (!swagShader) return;
    if (controls->UI_LEFT) swagShader->hue -= elapsed * 0.1;
    if (controls->UI_RIGHT) swagShader->hue += elapsed * 0.1;
}

// ---- leaving ----

void TitleState::confirm() {
    // Also stops pulse(), which would otherwise tint the prompt again after the reset below.
    transitioning = true;
    titleRim->visible = false;
    titleText->color = FlxColor::WHITE;
    titleText->alpha = 1;
    titleText->animation->play("press");
    FlxG::camera->flash(flashColour(), 1);
    playMenuSound("confirmMenu", 0.7);
    auto leave = [] {
        switchState(make<MainMenuState>());
        // Ends followMusic() as well, so no more lines are played.
        closedState = true;
    };
    make<FlxTimer>()->start(1, leave);
}

void TitleState::reveal(double flashTime) {
    remove(skySpr);
    remove(credGroup);
    FlxG::camera->flash(flashColour(), flashTime);
}

void TitleState::skipIntro() {
    // A key, beat 16 and startIntro() can all lead here; only the first call does anything, as the
    // cover can go just once.
    if (std::exchange(skippedIntro, true)) return;
    if (std::exchange(playJingle, false)) endWithJingle();
    else reveal(1);
}
