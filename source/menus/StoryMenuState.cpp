/*
 * Runs the menu in which a week of songs is picked and started. create() fills loadedWeeks and
 * builds the picture from it; then takeInput() turns keys into changeWeek(), changeDifficulty() or
 * selectWeek(). changeWeek() sets up the list of difficulties but doesn't draw the label, so after
 * a move changeDifficulty() has to follow. curWeek and lastDifficultyName are static and outlive
 * the screen, and the final choice is handed on through PlaySession. week() needs a list that
 * isn't empty, which create(), takeInput() and the change methods test.
 */
#include "menus/StoryMenuState.h"

#include "menus/FreeplayState.h"
#include "menus/GameplayChangersSubstate.h"
#include "menus/MainMenuState.h"
#include "menus/ResetScoreSubState.h"
#include "menus/menu_tools.h"
#include "menus/story_picture.h"
#include "play/PlayState.h"
#include "screens/LoadingState.h"
#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "shell/DiscordClient.h"
#include "song/Highscore.h"
#include "song/PlaySession.h"
#include "widgets/game_text.h"

// ---- opening ----

void StoryMenuState::create() {
    Paths::freeOldAssets();
    PlaySession::isStoryMode = true;
    // Has to come before addWeeks(), which walks weeksList.
    WeekData::reloadWeekFiles(true);
    persistentUpdate = persistentDraw = true;
    DiscordClient::changePresence("In the Menus");

    add(storyBackdrop());
    grpWeekText = add(make<GroupOf<MenuItem>>());
    titleNames = add(make<FlxGroup>());
    add(blackStrip(0, STORY_BAR));
    grpLocks = add(make<GroupOf<FlxSprite>>());
    addWeeks();
    // Follows addWeeks(), because the arrows are placed beside the first title.
    addDifficulty();
    addBand();
    addTexts();
    notice = add(make<Notice>());

    // curWeek is kept from the last visit, and the list may have become shorter since then.
    if (curWeek >= loadedWeeks.length) curWeek = 0;
    if (lastDifficultyName.isEmpty()) lastDifficultyName = CoolUtil::defaultDifficulty;
    if (loadedWeeks.length > 0) {
        changeWeek();
        changeDifficulty();
    } else {
        difficultySelectors->visible = false;
        notice->say("There is no week to play", true);
    }
    MusicBeatState::create();
}

bool StoryMenuState::weekIsLocked(const String& name) { return isWeekLocked(name); }

static Ref<FlxSprite> part(double x, double y, const char* idle, const char* pressed = nullptr) {
    Ref<FlxSprite> sprite = make<FlxSprite>(x, y);
    sprite->frames = Paths::getSparrowAtlas("campaign_menu_UI_assets");
    sprite->animation->addByPrefix("idle", idle);
    if (pressed) sprite->animation->addByPrefix("press", pressed, 24, false);
    sprite->animation->play("idle");
    sprite->antialiasing = ClientPrefs::globalAntialiasing;
    return sprite;
}

// Mods may have no picture of a name: then letters stand in its place.
static Ref<AttachedText> writeName(const Ref<FlxSprite>& place, const String& name, double widest) {
    Ref<AttachedText> letters = make<AttachedText>(name, 0, 0, true);
    // Letters 800 wide with 400 allowed get min(0.8, 0.5) = 0.5; short names stay at 0.8. The
    // lower bound of 1 keeps an empty name from dividing by zero.
    letters->scaleX = letters->scaleY = std::min(0.8, widest / std::max(1., letters->width));
    letters->sprTracker = place;
    letters->copyAlpha = true;
    // The place has no picture to give it a size, so it takes that of the letters; centring, locks
    // and arrows are all laid out by it.
    place->width = letters->width;
    place->height = letters->height;
    return letters;
}

void StoryMenuState::addWeeks() {
    constexpr double WIDEST = 400; // leaves room for the difficulty
    for (const String& name : WeekData::weeksList) {
        const Ref<WeekData> week = WeekData::weeksLoaded[name];
        const bool isLocked = weekIsLocked(name);
        // Hidden weeks are left out before an index is taken, so loadedWeeks, grpWeekText and the
        // IDs of the locks keep counting alike. The index is therefore not the place in weeksList.
        if (isLocked && week->hiddenUntilUnlocked) continue;
        const int index = loadedWeeks.length;
        loadedWeeks.push(week);
        WeekData::setDirectoryFromWeek(week);

        const Ref<MenuItem> title = grpWeekText->add(make<MenuItem>(0, 0, name));
        if (title->width > WIDEST) {
            title->setGraphicSize(WIDEST);
            title->updateHitbox();
        }
        if (!title->graphic)
            titleNames->add(writeName(title, week->weekName.isEmpty() ? name : week->weekName, WIDEST));
        // With a title 100 high, the week at index 2 starts (100 + 20) * 2 = 240 pixels below the
        // first.
        title->y = STORY_BAR + 396 + (title->height + 20) * index;
        title->targetY = index;
        title->screenCenter(FlxAxes::X);
        if (isLocked) addLock(*title, index);
    }
}

void StoryMenuState::addLock(const MenuItem& title, int index) {
    const Ref<FlxSprite> lock = grpLocks->add(part(title.x + title.width + 10, 0, "lock"));
    // placeLocks() finds the title again by this number.
    lock->ID = index;
}

void StoryMenuState::addDifficulty() {
    const Ref<MenuItem> title = grpWeekText->at(0);
    // Without a week there is no title to stand beside, so the arrows start at 65% of the width.
    const double x = title ? title->x + title->width + 10 : FlxG::width * 0.65, y = STORY_BAR + 406;
    difficultySelectors = add(make<FlxGroup>());
    leftArrow = difficultySelectors->add(part(x, y, "arrow left", "arrow push left"));
    sprDifficulty = difficultySelectors->add(make<FlxSprite>(0, y));
    sprDifficulty->antialiasing = ClientPrefs::globalAntialiasing;
    rightArrow = difficultySelectors->add(part(x + 376, y, "arrow right", "arrow push right"));
}

void StoryMenuState::addBand() {
    add(storyBand());
    bgSprite = add(make<FlxSprite>(0, STORY_BAR));
    bgSprite->antialiasing = ClientPrefs::globalAntialiasing;
    grpWeekCharacters = add(storyFigures());
}

void StoryMenuState::addTexts() {
    const Ref<FlxSprite> heading =
        add(make<FlxSprite>(FlxG::width * 0.07, STORY_BAR + 425, Paths::image("Menu_Tracks")));
    heading->antialiasing = ClientPrefs::globalAntialiasing;
    txtTracklist =
        add(makeText(FlxG::width * 0.05, heading->y + 60, 0, "", {.size = 32, .colour = 0xFFE55777}));
    scoreText = add(makeText(10, 10, 0, "", {.size = 32, .alignment = "left"}));
    txtWeekTitle = add(makeText(0, 10, 0, "", {.size = 32, .alignment = "right"}));
    txtWeekTitle->alpha = 0.7;
}

// ---- choosing ----

void StoryMenuState::changeWeek(int change) {
    if (loadedWeeks.length == 0) return;
    if (change != 0) notice->hide(); // it was about the other week
    curWeek += change;
    // Both ends wrap: with 5 weeks, 5 becomes 0 and -1 becomes 4.
    if (curWeek >= loadedWeeks.length) curWeek = 0;
    else if (curWeek < 0) curWeek = loadedWeeks.length - 1;
    WeekData::setDirectoryFromWeek(week());
    // PlaySession wants the place in weeksList, which differs from curWeek as soon as a hidden
    // week comes earlier. The reset question reads the same number.
    PlaySession::storyWeek = WeekData::weeksList.indexOf(week()->fileName);

    const bool isOpen = !weekIsLocked(week()->fileName);
    difficultySelectors->visible = isOpen;
    leftArrow->visible = rightArrow->visible = week()->difficultyList().length > 1;
    for (int i = 0; i < grpWeekText->length; ++i) {
        // Rows count from the chosen week: with curWeek at 2, title 0 goes to -2 and title 2 to 0.
        grpWeekText->at(i)->targetY = i - curWeek;
        grpWeekText->at(i)->alpha = i == curWeek && isOpen ? 1 : 0.6;
    }
    bgSprite->visible = !week()->weekBackground.isEmpty();
    if (bgSprite->visible)
        bgSprite->loadGraphic(Paths::image("menubackgrounds/menu_" + week()->weekBackground));
    // This replaces the shared list of names, so an old index may mean something else; the number
    // is looked up again by the last chosen name.
    curDifficulty = offerDifficulties(*week(), lastDifficultyName);
    updateText();
}

void StoryMenuState::updateText() {
    constexpr int LARGEST = 32, SMALLEST = 12;
    txtWeekTitle->text = week()->storyName.toUpperCase();
    // fitText() only shrinks, so without this a long name would leave the later ones small too.
    txtWeekTitle->size = LARGEST;
    fitText(*txtWeekTitle, FlxG::width - 460, STORY_BAR, SMALLEST);
    txtWeekTitle->x = FlxG::width - (txtWeekTitle->width + 10);

    for (int i = 0; i < grpWeekCharacters->length; ++i) {
        const String character = week()->weekCharacters[i];
        grpWeekCharacters->at(i)->changeCharacter(character.isNull() ? "" : character);
    }
    showTracks();
    intendedScore = Highscore::getWeekScore(week()->fileName, curDifficulty);
}

void StoryMenuState::showTracks() {
    constexpr int LARGEST = 32, SMALLEST = 15;
    const double width = FlxG::width * 0.29, height = FlxG::height - txtTracklist->y - 50;
    const Array<String> names =
        week()->songs.map([](const WeekSong& song) { return song.name.toUpperCase(); });
    txtTracklist->text = names.join("\n");
    txtTracklist->size = LARGEST;
    fitText(*txtTracklist, width, height, SMALLEST);
    // The last names give way to a count until the text fits. Of 20 songs it first tries 19 and
    // "AND 1 MORE", then 18 and "AND 2 MORE"; the first name stays in any case.
    for (int shown = names.length - 1; shown > 0 && txtTracklist->height > height; --shown)
        txtTracklist->text = names.slice(0, shown).join("\n") + "\nAND " + (names.length - shown) + " MORE";
    txtTracklist->screenCenter(FlxAxes::X);
    // Moves the middle of the list from 50% to 15% of the width. At the full 29% it then reaches
    // from 0.5% to 29.5%.
    txtTracklist->x -= FlxG::width * 0.35;
}

void StoryMenuState::changeDifficulty(int change) {
    if (loadedWeeks.length == 0) return;
    curDifficulty = wrapRow(curDifficulty + change, CoolUtil::difficulties.length);
    WeekData::setDirectoryFromWeek(week());
    // The name is kept and not the number, since number 1 may be another difficulty in the next
    // week.
    lastDifficultyName = CoolUtil::difficulties[curDifficulty];
    showDifficulty(lastDifficultyName);
    intendedScore = Highscore::getWeekScore(week()->fileName, curDifficulty);
}

void StoryMenuState::showDifficulty(const String& name) {
    const Ref<FlxGraphic> picture = Paths::image("menudifficulties/" + Paths::formatToSongPath(name));
    // The same picture is left alone, so moving between weeks doesn't restart the slide. Names
    // without a picture go on and are written anew each time.
    if (picture && picture == sprDifficulty->graphic) return;
    sprDifficulty->loadGraphic(picture);
    // Old letters leave the group first, or they would show through the new name.
    if (difficultyName) difficultySelectors->remove(difficultyName, true);
    difficultyName = picture ? nullptr : difficultySelectors->add(writeName(sprDifficulty, name, 300));
    // Centres the label between the outer edges of the arrows, so the width must be known by now,
    // from the picture or from writeName(). With arrows at 800 and 1176, each 48 wide, and a label
    // of 300: (800 + 1176 + 48 - 300) / 2 = 862.
    sprDifficulty->x = (leftArrow->x + rightArrow->x + rightArrow->width - sprDifficulty->width) / 2;
    sprDifficulty->y = leftArrow->y - 15;
    sprDifficulty->alpha = 0;
    // Two tweens at once would both write y and alpha.
    if (tweenDifficulty) tweenDifficulty->cancel();
    Function done = Function(this, [this] { tweenDifficulty = nullptr; });
    tweenDifficulty = FlxTween::tween(sprDifficulty, {{"y", leftArrow->y + 15}, {"alpha", 1}}, 0.07,
                                      {{"onComplete", done}});
}

// ---- frames ----

void StoryMenuState::update(double elapsed) {
    showScore(elapsed);
    if (!movedBack && !selectedWeek) takeInput();
    MusicBeatState::update(elapsed);
    // Comes after the base update, in which the titles move; earlier, the locks would trail them
    // by a frame.
    placeLocks();
}

void StoryMenuState::showScore(double elapsed) {
    // At 60 frames a second the part is 0.5, so 0 goes to 500, 750, 875 on the way to 1000. The
    // bound keeps a slow frame from overshooting.
    const double part = CoolUtil::boundTo(elapsed * 30, 0, 1);
    lerpScore = int(std::floor(lerpScore + (intendedScore - lerpScore) * part));
    // Rounding down would stop a rising score just short, as 999.5 falls back to 999; the last few
    // points are therefore jumped.
    if (std::abs(intendedScore - lerpScore) < 10) lerpScore = intendedScore;
    scoreText->text = "WEEK SCORE:"_s + lerpScore;
}

void StoryMenuState::placeLocks() {
    for (const Ref<FlxSprite>& lock : grpLocks->all()) {
        const Ref<MenuItem> title = grpWeekText->at(lock->ID);
        lock->y = title->y + (title->height - lock->height) / 2;
        lock->visible = lock->y > STORY_BAR + 304;
    }
}

void StoryMenuState::takeInput() {
    // With no week only leaving is possible, since all the rest calls week().
    if (loadedWeeks.length == 0) {
        if (controls->BACK) leave();
        return;
    }
    const bool up = controls->UI_UP_P, down = controls->UI_DOWN_P;
    if (up) changeWeek(-1);
    if (down) changeWeek(1);
    if (up || down) playMenuSound("scrollMenu");
    if (const int wheel = FlxG::mouse->wheel) {
        playMenuSound("scrollMenu", 0.4);
        // A positive wheel value goes back in the list. The call below then draws the difficulty
        // for the new week.
        changeWeek(-wheel);
        changeDifficulty();
    }
    rightArrow->animation->play(controls->UI_RIGHT ? "press" : "idle");
    leftArrow->animation->play(controls->UI_LEFT ? "press" : "idle");
    if (controls->UI_RIGHT_P) changeDifficulty(1);
    else if (controls->UI_LEFT_P) changeDifficulty(-1);
    else if (up || down) changeDifficulty();

    if (isJustPressed("CONTROL", "Y")) open(make<GameplayChangersSubstate>());
    else if (controls->RESET) open(make<ResetScoreSubState>("", curDifficulty, "", PlaySession::storyWeek));
    else if (controls->ACCEPT) selectWeek();
    else if (controls->BACK) leave();
}

void StoryMenuState::leave() {
    playMenuSound("cancelMenu");
    movedBack = true;
    switchState(make<MainMenuState>());
}

void StoryMenuState::open(Ref<FlxSubState> sub) {
    // Stops update() while the other screen is open, so one key press can't act in both.
    // closeSubState() turns it on again.
    persistentUpdate = false;
    openSubState(sub);
}

void StoryMenuState::closeSubState() {
    persistentUpdate = true;
    // Reads the saved score again, as the question may have cleared it. The difficulty stays,
    // being found by its name.
    changeWeek();
    MusicBeatState::closeSubState();
}

// ---- playing ----

void StoryMenuState::celebrate() {
    if (std::exchange(stopspamming, true)) return;
    playMenuSound("confirmMenu");
    if (ClientPrefs::flashing) grpWeekText->at(curWeek)->startFlashing();
    for (const Ref<MenuCharacter>& character : grpWeekCharacters->all())
        if (!character->character.isEmpty() && character->hasConfirmAnimation)
            character->animation->play("confirm");
}

void StoryMenuState::selectWeek() {
    if (weekIsLocked(week()->fileName)) return playMenuSound("cancelMenu");
    const Array<String> songs = week()->songs.map([](const WeekSong& song) { return song.name; });
    if (songs.length == 0) return notice->say("There is no song in this week");
    // The chart is loaded before PlaySession is touched. If that fails, loadChart() has shown the
    // reason and the menu goes on as before.
    const Record chart = loadChart(songs[0], curDifficulty, *notice);
    if (chart.isNull()) return playMenuSound("cancelMenu");

    // From here update() takes no more input, so nothing can change the choice during the second
    // before the song loads.
    selectedWeek = true;
    celebrate();
    PlaySession::forgetAttempts();
    PlaySession::storyPlaylist = songs;
    PlaySession::isStoryMode = true;
    PlaySession::storyDifficulty = curDifficulty;
    PlaySession::SONG = chart;
    PlaySession::campaignScore = PlaySession::campaignMisses = 0;
    make<FlxTimer>()->start(1, [] {
        LoadingState::loadAndSwitchState(make<PlayState>(), true);
        FreeplayState::destroyFreeplayVocals();
    });
}
