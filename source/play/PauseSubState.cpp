/*
 * Shows a list of labels as rows and acts on the label of the chosen one. menuItems is the list on
 * show and grpMenuShit holds its rows in the same order, so a change to the list needs regenMenu()
 * before the next selection. choose() compares labels and passes those it does not know to the
 * scripts. The time for "Skip Time" lives in curTime, which chooseTime() moves and skipTime()
 * applies, by a jump forward or by a restart.
 */
#include "play/PauseSubState.h"

#include "flixel/addons/transition/FlxTransitionableState.h"
#include "play/PlayState.h"
#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "song/Highscore.h"
#include "song/Song.h"
#include "widgets/game_text.h"
#include "widgets/menu_parts.h"

#include <cmath>

using flixel::addons::display::FlxBackdrop;
using flixel::text::FlxText;

// ---- opening ----

PauseSubState::PauseSubState(double, double) : curTime(std::max(0.0, Conductor::songPosition)) {
    build([&] { fill(); });
}

void PauseSubState::fill() {
    instance = this;
    listOptions();
    startMusic();
    // The lists exist by now and the rows do not, so an option that a script adds or removes in
    // this hook needs no call of regenMenu().
    PlayState::get_instance()->callOnScripts("onOpenPauseMenu");

    addBackground();
    const Ref<PlayState> play = PlayState::get_instance();
    struct {
        String text;
        double y, rest, delay;
    } const facts[] = {
        {PlaySession::SONG.song, 15, 20, 0.3},
        {CoolUtil::difficultyString(), 47, 52, 0.5},
        {"Blueballed: "_s + PlaySession::deathCounter, 79, 84, 0.7},
    };
    for (const auto& fact : facts) {
        const Ref<FlxText> label = addLabel(fact.text, fact.y);
        label->alpha = 0;
        // Each line fades in while it sinks five pixels, one after the other: the song from 15 to
        // 20 after 0.3 seconds, the difficulty from 47 to 52 after 0.5.
        FlxTween::tween(label, {{"alpha", 1}, {"y", fact.rest}}, 0.4,
                        {{"ease", FlxEase::quartInOut}, {"startDelay", fact.delay}});
    }
    practiceText = addLabel("PRACTICE MODE", 116);
    practiceText->visible = play->practiceMode;
    const Ref<FlxText> charting = addLabel("CHARTING MODE", 0);
    charting->y = FlxG::height - (charting->height + 20);
    charting->visible = PlaySession::chartingMode;

    grpMenuShit = add(make<GroupOf<Alphabet>>());
    regenMenu();
    cameras = {FlxG::cameras->list[FlxG::cameras->list.length - 1]};
}

void PauseSubState::listOptions() {
    if (CoolUtil::difficulties.length < 2) menuItemsOG.remove("Change Difficulty");
    if (PlaySession::chartingMode) {
        // Behind "Resume" and "Restart Song". place grows only for a label that goes in, so
        // leaving out "Skip Time" before the song has begun makes no gap: "End Song" then gets 3
        // instead of 4.
        int place = 2;
        const bool hasBegun = !PlayState::get_instance()->startingSong;
        for (const char* label :
             {"Leave Charting Mode", "Skip Time", "End Song", "Toggle Practice Mode", "Toggle Botplay"})
            if (hasBegun || label != "Skip Time"_s) menuItemsOG.insert(place++, label);
    }
    menuItems = menuItemsOG;
    // A copy, so that "BACK" does not end up among the difficulties of the game.
    difficultyChoices = CoolUtil::difficulties.copy();
    difficultyChoices.push("BACK");
}

void PauseSubState::startMusic() {
    String track = songName;
    // A script's songName goes first and is used as it stands; the player's setting counts when
    // that is null. With "None" the track stays null and nothing is loaded.
    if (track.isNull() && ClientPrefs::pauseMusic != "None")
        track = Paths::formatToSongPath(ClientPrefs::pauseMusic);
    if (!track.isNull()) pauseMusic->loadEmbedded(Paths::music(track), true, true);
    pauseMusic->volume = 0;
    // Starts somewhere in the first half, silent; update() raises the volume by 0.01 a second, so
    // it takes 50 seconds to reach 0.5.
    pauseMusic->play(false, FlxG::random->int_(0, int(pauseMusic->length / 2)));
    FlxG::sound->list->add(pauseMusic);
}

void PauseSubState::addBackground() {
    const Ref<FlxSprite> shade = add(make<FlxSprite>());
    shade->makeGraphic(FlxG::width, FlxG::height, FlxColor::BLACK);
    shade->scale.set(1.1, 1.1);
    shade->updateHitbox();
    shade->screenCenter();
    shade->scrollFactor.set();
    checker = add(make<FlxBackdrop>(Paths::image("Substate_Checker")));
    checker->scrollFactor.set(0.07, 0);
    checker->velocity.set(-27, -9.6);
    for (const Ref<FlxSprite>& sprite : {shade, Ref<FlxSprite>(checker)}) {
        sprite->alpha = 0;
        FlxTween::tween(sprite, {{"alpha", 0.6}}, 0.4, {{"ease", FlxEase::quartInOut}});
    }
}

// In the top right corner.
Ref<FlxText> PauseSubState::addLabel(const String& text, double y) {
    Ref<FlxText> label = add(makeText(20, y, 0, text, {.size = 32, .alignment = "left"}));
    label->x = FlxG::width - (label->width + 20);
    return label;
}

// ---- the list ----

void PauseSubState::addOption(String label) {
    if (!menuItems.contains(label)) menuItems.push(label);
}

void PauseSubState::removeOption(String label) { menuItems.remove(label); }

void PauseSubState::regenMenu() {
    // Goes through a copy because remove() shortens the group under the loop; true closes the gap,
    // which keeps row i at entry i of menuItems.
    for (const Ref<Alphabet>& option : grpMenuShit->all().copy()) {
        option->kill();
        grpMenuShit->remove(option, true);
        option->destroy();
    }
    for (int i = 0; i < menuItems.length; ++i) {
        const Ref<Alphabet> option = make<Alphabet>(90, 320 + (FlxG::height - 720) / 2.0, menuItems[i], true);
        option->isMenuItem = true;
        option->targetY = i;
        option->snapToPosition();
        grpMenuShit->add(option);
        if (menuItems[i] == "Skip Time") addSkipTimeText(option);
    }
    curSelected = 0;
    changeSelection();
}

void PauseSubState::changeSelection(int change) {
    playMenuSound("scrollMenu", 0.4);
    const int count = menuItems.length;
    curSelected = wrapRow(curSelected + change, count);
    for (int i = 0; i < grpMenuShit->length; ++i) {
        const Ref<Alphabet> option = grpMenuShit->at(i);
        option->targetY = i - curSelected;
        option->alpha = i == curSelected ? 1 : 0.6;
        // Goes on only when "Skip Time" is the chosen row: its time starts again at the song's
        // position, so one chosen earlier is dropped when the player moves away and back.
        if (i != curSelected || option != skipTimeTracker) continue;
        curTime = std::max(0.0, Conductor::songPosition);
        updateSkipTimeText();
    }
}

// ---- every frame ----

void PauseSubState::update(double elapsed) {
    cantUnpause -= elapsed;
    if (pauseMusic->volume < 0.5) pauseMusic->volume += 0.01 * elapsed;
    MusicBeatSubstate::update(elapsed);
    updateSkipTextStuff();

    if (controls->UI_UP_P) changeSelection(-1);
    if (controls->UI_DOWN_P) changeSelection(1);
    if (menuItems[curSelected] == "Skip Time") chooseTime(elapsed);
    // The exchange stands first so that isNew is cleared whatever the rest says; the wait of 0.1
    // seconds counts only in controller mode.
    const bool isReady = !std::exchange(isNew, false) && (cantUnpause <= 0 || !ClientPrefs::controllerMode);
    if (controls->ACCEPT && isReady) choose();
}

void PauseSubState::destroy() {
    pauseMusic->destroy();
    MusicBeatSubstate::destroy();
}

// ---- choosing ----

void PauseSubState::choose() {
    const Ref<PlayState> play = PlayState::get_instance();
    // Taken before the list can change. After "BACK" the main list is shown again, but this label
    // still goes through the branches, fits none and reaches the scripts.
    const String label = menuItems[curSelected];
    if (menuItems == difficultyChoices) {
        if (curSelected < menuItems.length - 1) return changeDifficulty();
        menuItems = menuItemsOG;
        regenMenu();
    }

    if (label == "Resume") {
        close();
    } else if (label == "Change Difficulty") {
        menuItems = difficultyChoices;
        // Must come before regenMenu(), which destroys the row that skipTimeTracker points to.
        deleteSkipTimeText();
        regenMenu();
    } else if (label == "Toggle Practice Mode") {
        practiceText->visible = play->practiceMode = !play->practiceMode;
        PlaySession::changedDifficulty = true;
    } else if (label == "Restart Song") {
        restartSong();
    } else if (label == "Leave Charting Mode") {
        restartSong();
        PlaySession::chartingMode = false;
    } else if (label == "Skip Time") {
        skipTime();
    } else if (label == "End Song") {
        close();
        play->finishSong(true);
    } else if (label == "Toggle Botplay") {
        play->cpuControlled = !play->cpuControlled;
        PlaySession::changedDifficulty = true;
    } else if (label == "Exit to menu") {
        PlaySession::forgetAttempts();
        PlayState::returnToMenu();
    } else {
        play->callOnScripts("onPauseMenuSelect", {label});
    }
}

void PauseSubState::restartSong(bool immediate) {
    const Ref<PlayState> play = PlayState::get_instance();
    play->paused = true;
    for (const Ref<FlxSound>& track : play->tracks()) track->volume = 0;
    const Ref<PlayState> next = make<PlayState>(false);
    if (immediate) {
        flixel::addons::transition::FlxTransitionableState::skipNextTransOut = true;
        FlxG::switchState(next);
    } else {
        MusicBeatState::switchState(next);
    }
}

void PauseSubState::changeDifficulty() {
    const String song = PlaySession::SONG.song;
    try {
        // The rows stand in the order of the difficulties, so curSelected is the difficulty
        // itself. Loading comes before the other changes: if it throws, song and difficulty stay
        // and the menu remains open.
        PlaySession::SONG = Song::loadFromJson(Highscore::formatSong(song, curSelected), song);
    } catch (const Error& error) { // the song goes on as it is
        trace(error.what());
        FlxG::sound->play(Paths::sound("cancelMenu"));
        return;
    }
    PlaySession::storyDifficulty = curSelected;
    MusicBeatState::resetState();
    if (FlxG::sound->music) FlxG::sound->music->volume = 0;
    PlaySession::changedDifficulty = true;
    PlaySession::chartingMode = false;
}

// ---- another time ----

static double songLength() { return FlxG::sound->music ? FlxG::sound->music->length : 0; }

void PauseSubState::addSkipTimeText(const Ref<Alphabet>& option) {
    skipTimeText = add(makeText(0, 0, 0, "", {.size = 64, .border = 2}));
    skipTimeTracker = option;
    updateSkipTextStuff();
    updateSkipTimeText();
}

void PauseSubState::deleteSkipTimeText() {
    if (skipTimeText) {
        skipTimeText->kill();
        remove(skipTimeText);
        skipTimeText->destroy();
    }
    skipTimeText = nullptr;
    skipTimeTracker = nullptr;
}

void PauseSubState::updateSkipTextStuff() {
    if (!skipTimeText || !skipTimeTracker) return;
    skipTimeText->setPosition(skipTimeTracker->x + skipTimeTracker->width + 60, skipTimeTracker->y);
    skipTimeText->visible = skipTimeTracker->alpha >= 1;
}

void PauseSubState::updateSkipTimeText() {
    if (!skipTimeText) return;
    auto clock = [](double time) {
        // Whole seconds, rounded down: 83500 ms gives 83 and shows as 1:23.
        return FlxStringUtil::formatTime(std::max(0.0, std::floor(time / 1000)));
    };
    skipTimeText->text = clock(curTime) + " / " + clock(songLength());
}

// A second at each press; held, 45 a second, round the ends of the song.
void PauseSubState::chooseTime(double elapsed) {
    const KeyPair keys = KeyPair::leftRight(*controls);
    if (keys.pressed() != 0) playMenuSound("scrollMenu", 0.4);
    curTime += 1000 * keys.pressed() + 45000 * keys.running(holdTime, elapsed);
    // In a song of 120000 ms, a press to the right at 119500 gives 120500 and so 500; one to the
    // left at 500 gives -500 and so 119500. Without music the length is 0 and this changes
    // nothing.
    if (curTime >= songLength()) curTime -= songLength();
    else if (curTime < 0) curTime += songLength();
    updateSkipTimeText();
}

void PauseSubState::skipTime() {
    if (curTime < Conductor::songPosition) {
        // Going back takes a new play state with its notes built afresh; PlaySession outlives this
        // one and carries the time over.
        PlaySession::startOnTime = curTime;
        return restartSong(true);
    }
    if (curTime > Conductor::songPosition) {
        // Notes before the new time go first, so that the jump does not leave them behind as late
        // ones.
        PlayState::get_instance()->clearNotesBefore(curTime);
        PlayState::get_instance()->setSongTime(curTime);
    }
    close();
}
