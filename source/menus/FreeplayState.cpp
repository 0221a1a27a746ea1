/*
 * Lists the songs of the open weeks and, for the chosen one, shows the saved best, plays a preview
 * or starts the game or the chart editor. songs, grpSongs and iconArray run in step, so
 * curSelected serves all three. changeSelection picks the song and its difficulties; where the
 * song has changed, changeDiff must follow to bring the label and PlaySession::storyDifficulty up
 * to date. Paths::currentModDirectory is shared: while the list is in use it belongs to the
 * selected song, and wakeNearIcons, which borrows it for others, puts it back.
 */
#include "menus/FreeplayState.h"

#include "editors/ChartingState.h"
#include "menus/GameplayChangersSubstate.h"
#include "menus/MainMenuState.h"
#include "menus/ResetScoreSubState.h"
#include "menus/menu_tools.h"
#include "play/PlayState.h"
#include "screens/LoadingState.h"
#include "screens/create_screen.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "shell/DiscordClient.h"
#include "song/Highscore.h"
#include "song/PlaySession.h"
#include "song/WeekData.h"
#include "song/tracks.h"
#include "widgets/game_text.h"

#include <cstdio>

using openfl::media::Sound;

// Takes the folder from Paths::currentModDirectory at the moment it is made, so that has to point
// at the song's mod by then.
SongMetadata::SongMetadata(String song, int week, String songCharacter, FlxColor color,
                           bool songCharHasVictory)
    : songName(song), week(week), songCharacter(songCharacter), songCharHasVictory(songCharHasVictory),
      color(color), folder(Paths::currentModDirectory.isNull() ? "" : Paths::currentModDirectory) {}

// ---- opening ----

void FreeplayState::create() {
    persistentUpdate = true;
    PlaySession::isStoryMode = false;
    WeekData::reloadWeekFiles(false);
    DiscordClient::changePresence("In the Menus");
    findSongs();
    WeekData::loadTheFirstEnabledMod();
    bg = add(menuBackdrop());
    addRows();
    addScore();
    add(helpLine("Press SPACE to listen to the Song / Press CTRL to open the Gameplay Changers Menu / "
                 "Press RESET to Reset your Score and Accuracy.",
                 16));
    notice = add(make<Notice>());

    // curSelected outlives the screen, and the list may have become shorter since the last visit.
    if (curSelected >= songs.length) curSelected = 0;
    if (lastDifficultyName.isEmpty()) lastDifficultyName = CoolUtil::defaultDifficulty;
    if (songs.length > 0) {
        bg->color = intendedColor = song()->color;
        // The order matters: changeSelection replaces the -1 in curDifficulty, and changeDiff then
        // turns that number into the name and the label.
        changeSelection();
        changeDiff();
    } else {
        notice->say("There is no song to play", true);
    }
    MusicBeatState::create();
}

bool FreeplayState::weekIsLocked(const String& name) { return isWeekLocked(name); }

void FreeplayState::addSong(String songName, int weekNum, String songCharacter, FlxColor color,
                            bool songCharHasVictory) {
    songs.push(make<SongMetadata>(songName, weekNum, songCharacter, color, songCharHasVictory));
}

static FlxColor colourOf(const WeekSong& song) {
    const Array<double> channels = song.shownColour();
    return FlxColor::fromRGB(int(channels[0]), int(channels[1]), int(channels[2]));
}

void FreeplayState::findSongs() {
    for (int i = 0; i < WeekData::weeksList.length; ++i) {
        // A locked week still uses up its number, so the week stored with a song is its place in
        // weeksList, not a count of open weeks.
        if (weekIsLocked(WeekData::weeksList[i])) continue;
        const Ref<WeekData> week = WeekData::weeksLoaded[WeekData::weeksList[i]];
        WeekData::setDirectoryFromWeek(week);
        for (const WeekSong& song : week->songs)
            addSong(song.name, i, song.icon, colourOf(song), song.hasVictory);
    }
}

void FreeplayState::addRows() {
    constexpr double WIDEST = 980; // leaves room for the icon
    grpSongs = add(make<GroupOf<Alphabet>>());
    for (int i = 0; i < songs.length; ++i) {
        const Ref<Alphabet> row = grpSongs->add(make<Alphabet>(0, 0, songs[i]->songName, true));
        row->startPosition.set(90, (FlxG::height - 80) / 2);
        row->isMenuItem = true;
        row->targetY = i - curSelected;
        // A title 1400 wide is squeezed to 0.7 of its width, which is 980.
        if (row->width > WIDEST) row->scaleX = WIDEST / row->width;
        row->snapToPosition();

        // Made without a character; wakeNearIcons fills it in when the row comes near.
        iconArray.push(add(make<HealthIcon>("")));
        iconArray[i]->sprTracker = row;
    }
    WeekData::setDirectoryFromWeek();
}

void FreeplayState::addScore() {
    scoreText = makeText(FlxG::width * 0.7, 5, 0, "", {.size = 32, .alignment = "right"});
    scoreBG = add(make<FlxSprite>(scoreText->x - 6, 0));
    scoreBG->makeGraphic(1, 66, FlxColor::BLACK);
    scoreBG->alpha = 0.9;
    diffText = add(makeText(scoreText->x, scoreText->y + 36, 0, "", {.size = 24, .alignment = "left"}));
    // Made first, because the strip and the difficulty take their places from it, but added last,
    // so that it is drawn over the strip.
    add(scoreText);
}

// ---- choosing ----

void FreeplayState::changeSelection(int change, bool playSound) {
    if (songs.length == 0) return;
    if (playSound) playMenuSound("scrollMenu", 0.4);
    curSelected = wrapRow(curSelected + change, songs.length);

    tint(bg, song()->color, intendedColor, colorTween);
    for (int i = 0; i < songs.length; ++i) {
        grpSongs->at(i)->targetY = i - curSelected;
        grpSongs->at(i)->alpha = iconArray[i]->alpha = i == curSelected ? 1 : 0.6;
    }
    Paths::currentModDirectory = song()->folder;
    PlaySession::storyWeek = song()->week;
    curDifficulty = offerDifficulties(*WeekData::getCurrentWeek(), lastDifficultyName);
    intendedScore = Highscore::getScore(song()->songName, curDifficulty);
    intendedRating = Highscore::getRating(song()->songName, curDifficulty);
}

void FreeplayState::changeDiff(int change) {
    if (songs.length == 0) return;
    curDifficulty = wrapRow(curDifficulty + change, CoolUtil::difficulties.length);
    // The name, not the number, is what changeSelection hands to offerDifficulties when another
    // song is chosen.
    lastDifficultyName = CoolUtil::difficulties[curDifficulty];
    intendedScore = Highscore::getScore(song()->songName, curDifficulty);
    intendedRating = Highscore::getRating(song()->songName, curDifficulty);
    PlaySession::storyDifficulty = curDifficulty;
    diffText->text = "< " + CoolUtil::difficultyString() + " >";
    positionHighscore();
}

// ---- score ----

void FreeplayState::positionHighscore() {
    // On a screen 1280 wide, a text of 300 stands at 974. The strip is one pixel scaled to 1280 -
    // 974 + 6 = 312 and placed at 1280 - 156 = 1124; as it grows from its centre, it reaches from
    // about 968 to the right edge. The difficulty is centred on the same point, so the text must
    // be placed first.
    scoreText->x = FlxG::width - scoreText->width - 6;
    scoreBG->scale.x = FlxG::width - scoreText->x + 6;
    scoreBG->x = FlxG::width - scoreBG->scale.x / 2;
    diffText->x = int(scoreBG->x + scoreBG->width / 2) - diffText->width / 2;
}

void FreeplayState::showScore(double elapsed) {
    lerpScore =
        int(std::floor(lerpScore + (intendedScore - lerpScore) * CoolUtil::boundTo(elapsed * 24, 0, 1)));
    lerpRating += (intendedRating - lerpRating) * CoolUtil::boundTo(elapsed * 12, 0, 1);
    // Rounding down would stop the climb short: at 60 frames a second the step is 0.4 of the gap,
    // so a gap of 2 gives 0.8, which is cut to nothing. Within 10 the saved score is therefore
    // taken as it is.
    if (std::abs(lerpScore - intendedScore) <= 10) lerpScore = intendedScore;
    if (std::abs(lerpRating - intendedRating) <= 0.01) lerpRating = intendedRating;

    char percent[32];
    std::snprintf(percent, sizeof percent, "%.2f", Highscore::floorDecimal(lerpRating * 100, 2));
    scoreText->text = "PERSONAL BEST: "_s + lerpScore + " (" + percent + "%)";
    positionHighscore();
}

// ---- frames ----

void FreeplayState::update(double elapsed) {
    if (FlxG::sound->music && FlxG::sound->music->volume < 0.7) FlxG::sound->music->volume += 0.5 * elapsed;
    showScore(elapsed);
    takeInput(elapsed);
    startPreview(elapsed);
    wakeNearIcons();
    MusicBeatState::update(elapsed);
}

// A list may have hundreds of songs: an icon gets its picture, and measures its row, when that comes near.
void FreeplayState::wakeNearIcons() {
    constexpr double NEAR = 300;
    const String folder = Paths::currentModDirectory;
    for (int i = 0; i < iconArray.length; ++i) {
        const double y = grpSongs->at(i)->y;
        const Ref<HealthIcon> icon = iconArray[i];
        icon->active = icon->visible = y > -NEAR && y < FlxG::height + NEAR;
        // An empty character marks an icon without a picture yet, so one that has its picture is
        // not loaded again when it comes back into range.
        if (!icon->active || !icon->character.isEmpty()) continue;
        Paths::currentModDirectory = songs[i]->folder;
        icon->changeIcon(songs[i]->songCharacter, songs[i]->songCharHasVictory);
    }
    Paths::currentModDirectory = folder;
}

void FreeplayState::takeInput(double elapsed) {
    if (songs.length == 0) {
        if (controls->BACK) leave();
        return;
    }
    if (songs.length > 1) scroll(elapsed);
    // Stands apart from the chain below: if a direction and ACCEPT come in one frame, play() gets
    // the new difficulty.
    if (controls->UI_LEFT_P) changeDiff(-1);
    else if (controls->UI_RIGHT_P) changeDiff(1);

    if (controls->BACK) leave();
    else if (isJustPressed("CONTROL", "Y")) open(make<GameplayChangersSubstate>());
    else if (isJustPressed("SPACE", "X")) listen();
    else if (controls->ACCEPT) play();
    else if (controls->RESET) {
        open(make<ResetScoreSubState>(song()->songName, curDifficulty, song()->songCharacter));
        playMenuSound("scrollMenu");
    }
}

void FreeplayState::scroll(double elapsed) {
    if (const int rows = scrolledRows(*controls, holdTime, elapsed)) {
        changeSelection(rows);
        changeDiff();
    }
    if (const int wheel = FlxG::mouse->wheel) {
        playMenuSound("scrollMenu", 0.2);
        // One notch up gives a wheel of 1 and moves one row up, or three with SHIFT. The quieter
        // sound was played above, so changeSelection is told to keep silent.
        changeSelection(-wheel * ((*FlxG::keys->pressed)["SHIFT"] ? 3 : 1), false);
        changeDiff();
    }
}

void FreeplayState::leave() {
    persistentUpdate = false;
    if (colorTween) colorTween->cancel();
    playMenuSound("cancelMenu");
    switchState(make<MainMenuState>());
}

void FreeplayState::open(Ref<FlxSubState> sub) {
    // The list stands still while a sub-state is open; closeSubState sets it going again.
    persistentUpdate = false;
    openSubState(sub);
}

void FreeplayState::closeSubState() {
    // Reads score and rating again, as the sub-state may have reset them.
    changeSelection(0, false);
    persistentUpdate = true;
    MusicBeatState::closeSubState();
}

// ---- listening ----

static void destroy(Ref<FlxSound>& track) {
    if (!track) return;
    track->stop();
    track->destroy();
    track = nullptr;
}

// The leading :: picks the helper above; inside the class, destroy alone would mean the state's
// own method.
void FreeplayState::destroyFreeplayVocals() {
    ::destroy(vocals);
    ::destroy(vocals2);
}

void FreeplayState::listen() {
    if (instPlaying == curSelected) return;
    // Loaded before anything is stopped: if there is no chart, the preview that was playing goes
    // on.
    const ChartData chart = loadChart(song()->songName, curDifficulty, *notice);
    if (chart.isNull()) return playMenuSound("cancelMenu");
    destroyFreeplayVocals();
    if (FlxG::sound->music) FlxG::sound->music->volume = 0;
    PlaySession::SONG = chart;
    instPlaying = curSelected;

    // Must run while preview still holds the old sounds; after the assignment it would drop the
    // new ones from the cache instead.
    forgetPreview();
    preview = {Paths::inst(chart.song), chart.needsVoices ? Paths::voices(chart.song) : nullptr,
               chart.needsVoices2 ? Paths::voices2(chart.song) : nullptr};
    previewWaits = true;
    previewWaited = 0;
}

// Whole songs are large: only the one that is heard stays loaded.
void FreeplayState::forgetPreview() {
    for (const String& key : Paths::currentTrackedSounds.keys())
        if (preview.contains(Paths::currentTrackedSounds[key])) Paths::currentTrackedSounds.remove(key);
}

static Ref<FlxSound> startVocals(const Ref<Sound>& voices) {
    Ref<FlxSound> track = make<FlxSound>();
    // Without voices the track is made all the same, with no sound in it, so both vocals exist
    // once a preview has started.
    if (voices) track->loadEmbedded(voices);
    FlxG::sound->list->add(track);
    track->play();
    track->persist = true;
    track->looped = true;
    track->volume = 0.7;
    return track;
}

// Decoding takes some tenths of a second, in which the menu goes on. Only a slow machine is waited for.
void FreeplayState::startPreview(double elapsed) {
    constexpr double PATIENCE = 1;
    if (!previewWaits) return;
    previewWaited += elapsed;
    if (!areDecoded(preview) && previewWaited < PATIENCE) return;
    previewWaits = false;
    // Instrumental and voices are started in the same frame, so that they run together.
    FlxG::sound->playMusic(preview[0], 0.7);
    vocals = startVocals(preview[1]);
    vocals2 = startVocals(preview[2]);
}

// ---- playing ----

void FreeplayState::play() {
    const bool toEdit = (*FlxG::keys->pressed)["SHIFT"];
    // Checked before any state changes: without a chart the menu and its preview stay as they
    // were.
    const Record chart = loadChart(song()->songName, curDifficulty, *notice, toEdit);
    if (chart.isNull()) return playMenuSound("cancelMenu");
    persistentUpdate = false;
    if (colorTween) colorTween->cancel();
    PlaySession::forgetAttempts();
    PlaySession::SONG = chart;
    PlaySession::isStoryMode = false;
    PlaySession::storyDifficulty = curDifficulty;
    trace("CURRENT WEEK: " + WeekData::getWeekFileName());
    LoadingState::loadAndSwitchState(toEdit ? makeScreen<editors::ChartingState>() : makeScreen<PlayState>());
    if (FlxG::sound->music) FlxG::sound->music->volume = 0;
    // The vocals are static and persist through a change of screen, so they would go on sounding
    // in the next one.
    destroyFreeplayVocals();
}
