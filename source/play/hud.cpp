/*
 * Builds what lies over the stage: receptors, the time display, the health bar with its icons, and
 * the score. createStrumLine and createReceptorGroups come before generateStaticArrows, which
 * needs the height and the groups they make. The bars are bound to fields of PlayState by name, so
 * they follow songPercent and health without being told. showOnHUD comes last, as it sets the
 * camera of the objects the others have created.
 */
#include "field/receptors.h"
#include "play/PlayState.h"
#include "settings/ClientPrefs.h"
#include "widgets/game_text.h"

using flixel::ui::FlxBar;
using flixel::ui::FlxBarFillDirection;

// ---- receptors ----

void PlayState::createStrumLine() {
    strumLine =
        make<FlxSprite>(ClientPrefs::middleScroll ? PlaySession::STRUM_X_MIDDLESCROLL : PlaySession::STRUM_X,
                        receptorHeight());
    // The line isn't added to the screen here; generateStaticArrows takes the receptors' height
    // from it.
    strumLine->makeGraphic(FlxG::width, 10);
    strumLine->scrollFactor.set();

    laneunderlay = make<FlxSprite>();
    laneunderlay->makeGraphic(490, FlxG::height * 2);
    // Invisible at first, though already in place behind the receptors, which are added later.
    laneunderlay->alpha = 0;
    laneunderlay->color = FlxColor::BLACK;
    laneunderlay->scrollFactor.set();
    add(laneunderlay);
}

void PlayState::createReceptorGroups() {
    strumLineNotes = make<GroupOf<StrumNote>>();
    add(strumLineNotes);
    add(grpNoteSplashes);
    const Ref<NoteSplash> first = make<NoteSplash>(100, 100, 0); // loads the pictures before the first hit
    grpNoteSplashes->add(first);
    first->alpha = 0;
    opponentStrums = make<GroupOf<StrumNote>>();
    playerStrums = make<GroupOf<StrumNote>>();
}

void PlayState::generateStaticArrows(int player) {
    const Character& singer = player == 1 ? *boyfriend : *dad;
    for (int lane = 0; lane < 4; ++lane) {
        const Ref<StrumNote> receptor =
            makeReceptor(lane, player, strumLine->y, ClientPrefs::ignoreSkin ? String() : singer.noteSkin);
        // Outside story mode the lanes fade in one after another, starting after 0.5, 0.7, 0.9 and
        // 1.1 seconds. The alpha is kept first, because the tween has to end at the receptor's own
        // value, not at 1.
        if (!PlaySession::isStoryMode && !skipArrowStartTween) {
            double alpha = receptor->alpha;
            receptor->alpha = 0;
            FlxTween::tween(receptor, {{"alpha", alpha}}, 1,
                            {{"ease", FlxEase::circOut}, {"startDelay", 0.5 + 0.2 * lane}});
        }
        (player == 1 ? playerStrums : opponentStrums)->add(receptor);
        // The same receptor is in two groups: the one of its side for lookups by lane, and this
        // one, which is on the screen.
        strumLineNotes->add(receptor);
        receptor->postAddedToGroup();
    }
}

// ---- the time ----

// The count-in adds them to the screen.
void PlayState::createTimeBar() {
    const String type = ClientPrefs::timeBarType;
    const bool isShown = type != "Disabled", isName = type == "Song Name";
    // Downscroll moves the display to the lower edge: 676 on a screen 720 high, 19 from the top
    // otherwise.
    const double edge = ClientPrefs::downScroll ? FlxG::height - 44 : 19;

    timeTxt =
        makeText(FlxG::width * 0.5 + PlaySession::STRUM_X - 298, edge, 500, "", {.size = 32, .border = 2});
    if (isName) timeTxt->text = PlaySession::SONG.song;
    updateTime = isShown;

    timeBarBG = make<AttachedSprite>("timeBar");
    timeBarBG->setPosition(timeTxt->x + 50, timeTxt->y + timeTxt->height / 4);
    timeBarBG->color = FlxColor::BLACK;
    timeBarBG->xAdd = timeBarBG->yAdd = -4;
    // The bar is 8 pixels smaller than its background and set in by 4, which leaves an even frame.
    // It reads songPercent, written by showTime, as a share from 0 to 1.
    timeBar = make<FlxBar>(timeBarBG->x + 4, timeBarBG->y + 4, FlxBarFillDirection::LEFT_TO_RIGHT,
                           int(timeBarBG->width - 8), int(timeBarBG->height - 8), this, "songPercent", 0, 1);
    timeBar->createFilledBar(FlxColor::BLACK, FlxColor::WHITE);
    timeBar->numDivisions = 1600;
    // From here on the background follows the bar, and the offsets of -4 above keep the frame in
    // place.
    timeBarBG->sprTracker = timeBar;
    for (const Ref<FlxSprite>& part :
         {Ref<FlxSprite>(timeTxt), Ref<FlxSprite>(timeBarBG), Ref<FlxSprite>(timeBar)}) {
        part->scrollFactor.set();
        part->alpha = 0;
        part->visible = isShown;
    }

    // The bar was placed by the text, so the text can move away from it only now: above the bar in
    // downscroll, below it otherwise, with a gap of 3 pixels.
    if (ClientPrefs::newTimeBar)
        timeTxt->y = ClientPrefs::downScroll ? timeBarBG->y - timeTxt->height - 3
                                             : timeBarBG->y + timeBarBG->height + 3;
    if (isName || type.contains("and Time")) {
        timeTxt->size = 24;
        timeTxt->y += 3;
    }
}

// ---- health, icons and score ----

void PlayState::createHealthDisplay() {
    const bool isShown = !ClientPrefs::hideHud;

    healthBarBG = make<AttachedSprite>("healthBar");
    healthBarBG->setPosition((FlxG::width - healthBarBG->width) * 0.5,
                             FlxG::height * (ClientPrefs::downScroll ? 0.11 : 0.89));
    healthBarBG->scrollFactor.set();
    healthBarBG->visible = isShown;
    healthBarBG->xAdd = healthBarBG->yAdd = -4;
    add(healthBarBG);

    // Bound to health from 0 to 2 and filled from the right, the direction placeIcons relies on.
    healthBar = make<kavo::SmoothBar>(healthBarBG->x + 4, healthBarBG->y + 4,
                                      FlxBarFillDirection::RIGHT_TO_LEFT, int(healthBarBG->width - 8),
                                      int(healthBarBG->height - 8), this, "health", 0, 2);
    healthBar->scrollFactor.set();
    healthBar->numDivisions = 1000;
    healthBar->visible = isShown;
    healthBar->alpha = ClientPrefs::healthBarAlpha;
    add(healthBar);
    healthBarBG->sprTracker = healthBar;

    auto addIcon = [&](const Character& character, bool isPlayer) {
        Ref<HealthIcon> icon = make<HealthIcon>(character.healthIcon, isPlayer, character.hasVictory);
        // Measured from the bar, which must therefore exist before the icons.
        icon->y = healthBar->y - 75;
        icon->visible = isShown;
        icon->alpha = ClientPrefs::healthBarAlpha;
        add(icon);
        return icon;
    };
    iconP1 = addIcon(*boyfriend, true);
    iconP2 = addIcon(*dad, false);
    // With the new time bar this also colours timeBar, so createTimeBar has to run before this
    // method.
    reloadHealthBarColors();

    scoreTxt = makeText(0, healthBarBG->y + 26, FlxG::width, "", {.size = 16, .border = 1.25});
    scoreTxt->visible = isShown && ClientPrefs::showScoreBar;
    add(scoreTxt);
}

void PlayState::reloadHealthBarColors() {
    auto colourOf = [](const Character& character) {
        Array<int> parts = character.healthColorArray;
        // Keeps each part within a byte: 300 becomes 255 and -5 becomes 0.
        auto part = [&](int index) { return std::clamp(parts[index], 0, 255); };
        return FlxColor::fromRGB(part(0), part(1), part(2));
    };
    const FlxColor opponent = colourOf(*dad), player = colourOf(*boyfriend);
    // The first colour is the empty part, the second the filled one. As the bar fills from the
    // right, the player's colour grows from that side.
    healthBar->createFilledBar(opponent, player);
    healthBar->updateBar();
    if (!ClientPrefs::newTimeBar) return;
    timeBar->createGradientBar({int(FlxColor::BLACK)}, {player, opponent});
    timeBar->updateBar();
}

void PlayState::showOnHUD() {
    // The loop uses every entry without a check, so it needs the notes group and all displays to
    // exist already.
    for (const Ref<FlxBasic>& object : std::initializer_list<Ref<FlxBasic>>{
             strumLineNotes, laneunderlay, grpNoteSplashes, notes, healthBar, healthBarBG, iconP1, iconP2,
             scoreTxt, timeBar, timeBarBG, timeTxt})
        object->cameras = {camHUD};
}
