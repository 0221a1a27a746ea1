/*
 * Plays the edited chart from a given time on, judges presses, counts hits and misses, and goes
 * back to ChartingState. Conductor::songPosition is the clock that everything shares: a timer
 * drives it during the lead-in, then the frame time together with stayWithMusic. In each frame
 * PlayingField spawns and moves the notes and calls back here for those that the opponent plays or
 * the player misses. Presses come from keyboard events, or from polling in controller mode, and
 * both end in pressLane.
 */
#include "editors/EditorPlayState.h"

#include "editors/ChartingState.h"
#include "editors/EditorLua.h"
#include "field/PlayingField.h"
#include "field/PopUp.h"
#include "field/chart_notes.h"
#include "field/receptors.h"
#include "field/song_clock.h"
#include "platform/files/files.h"
#include "screens/LoadingState.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"
#include "song/StageData.h"
#include "song/section_times.h"
#include "song/silence.h"
#include "song/tracks.h"
#include "widgets/game_text.h"

using flixel::addons::display::FlxBackdrop;
using openfl::events::KeyboardEvent;

namespace editors {

static constexpr int LANES = 4;
static constexpr const char* ACTIONS[LANES] = {"note_left", "note_down", "note_up", "note_right"};

// Members are initialised in the order of their declaration, so startOffset is set before
// timerToStart copies it. With a beat of 500 ms and a start at 10000, the first update counts up
// from 9500.
EditorPlayState::EditorPlayState(double startPos)
    : checker(make<FlxBackdrop>(Paths::image("Free_Checker"))), startOffset(Conductor::crochet),
      startPos(startPos), timerToStart(startOffset) {
    Conductor::songPosition = startPos;
}

// ---- opening ----

// What notes and hits go by must not be that of the song played last.
void EditorPlayState::followChart() {
    const ChartData& chart = PlaySession::SONG;
    PlaySession::songSpeed = chart.speed;
    PlaySession::playbackRate = 1;
    PlaySession::isPixelStage = StageData::getLayout(StageData::stageOf(chart))["isPixelStage"].toBool();
    PlaySession::ratingsData = ratingsData = Rating::all();
    // Turns frames of a sixtieth of a second into milliseconds.
    Conductor::safeZoneOffset = ClientPrefs::safeFrames / 60 * 1000;
}

// The order matters: receptors read the height of strumLine, the underlay is placed by the
// player's first receptor, and the scripts need the notes and types that generateSong leaves.
// Things added later are drawn on top, which is why the text lines come after the notes.
void EditorPlayState::create() {
    instance = this;
    followChart();
    addBackdrop();
    // The position in keysArray is the lane, so ACTIONS has to keep the order left, down, up,
    // right that keyShit uses as well.
    for (const char* action : ACTIONS) keysArray.push(ClientPrefs::copyKey(ClientPrefs::keyBinds[action]));

    strumLine = make<FlxSprite>(0, receptorHeight());
    strumLineNotes = add(make<GroupOf<StrumNote>>());
    opponentStrums = make<GroupOf<StrumNote>>();
    playerStrums = make<GroupOf<StrumNote>>();
    for (int player : {0, 1}) generateStaticArrows(player);
    // The underlay is twice as high as the screen, so centring puts its top above the edge: on a
    // screen 720 high it is 1440 high and starts at -360.
    laneunderlay->setPosition(playerStrums->at(0)->x - 25, (FlxG::height - laneunderlay->height) / 2);
    grpNoteSplashes = add(make<GroupOf<NoteSplash>>());
    grpNoteSplashes->add(make<NoteSplash>(100, 100, 0))->alpha = 0; // its sheet is loaded now

    generateSong(PlaySession::SONG.song);
    runNoteTypeScripts();
    addLines();
    FlxG::mouse->visible = false;
    if (!ClientPrefs::controllerMode) {
        // The listeners are kept in members because destroy has to hand the same ones to
        // removeEventListener.
        keyPressed = Function(this, [this](Ref<KeyboardEvent> event) { onKeyPress(event); });
        keyReleased = Function(this, [this](Ref<KeyboardEvent> event) { onKeyRelease(event); });
        FlxG::stage->addEventListener("keyDown", keyPressed);
        FlxG::stage->addEventListener("keyUp", keyReleased);
    }
    MusicBeatState::create();
}

void EditorPlayState::addBackdrop() {
    Ref<FlxSprite> picture = add(make<FlxSprite>(0, 0, Paths::image("menuDesat")));
    picture->scrollFactor.set(0, 0);
    picture->color = 0xFF808080;
    add(checker);
    checker->scrollFactor.set(0.07, 0);
    checker->velocity.set(-27, -9.6);

    constexpr int WIDTH = 490;
    laneunderlay = add(make<FlxSprite>());
    laneunderlay->makeGraphic(WIDTH, FlxG::height * 2, FlxColor::BLACK);
    laneunderlay->alpha = ClientPrefs::underlayAlpha / 100.0;
    laneunderlay->scrollFactor.set(0, 0);
}

// Each receptor is in two groups, that of its side and strumLineNotes. Since create calls this for
// player 0 first, places 0 to 3 of strumLineNotes are the opponent's and 4 to 7 the player's, and
// StrumPlayAnim relies on it.
void EditorPlayState::generateStaticArrows(int player) {
    for (int lane = 0; lane < LANES; ++lane) {
        Ref<StrumNote> receptor = makeReceptor(lane, player, strumLine->y);
        (player == 1 ? playerStrums : opponentStrums)->add(receptor);
        strumLineNotes->add(receptor);
        receptor->postAddedToGroup();
    }
}

// Heights are given from the bottom edge: 50 on a screen 720 high puts the text at 670.
void EditorPlayState::addLines() {
    const auto line = [this](double x, double fromBottom, double width, const char* text, TextLook look) {
        return add(makeText(x, FlxG::height - fromBottom, width, text, look));
    };
    const TextLook look = {.size = 20, .border = 2};
    scoreTxt = line(0, 50, FlxG::width, "", look);
    scoreTxt->visible = !ClientPrefs::hideHud;
    sectionTxt = line(10, 140, FlxG::width - 20, "", look);
    beatTxt = line(10, 110, FlxG::width - 20, "", look);
    stepTxt = line(10, 80, FlxG::width - 20, "", look);
    line(0, 24, FlxG::width, "Press ESC to Go Back to Chart Editor", {.size = 16, .border = 2});
    showCounts();
}

void EditorPlayState::generateSong(String song) {
    const ChartData& chart = PlaySession::SONG;
    const Array<Ref<openfl::media::Sound>> tracks = findTracks(song);
    // A track that is missing or not wanted still gives a sound, just an empty one, so the code
    // that starts, mutes and pauses voices needs no null checks. Volume stays 0 until startSong.
    const auto load = [](bool isWanted, const Ref<openfl::media::Sound>& track) {
        Ref<FlxSound> sound = make<FlxSound>();
        if (isWanted && track) sound->loadEmbedded(track);
        sound->volume = 0;
        return sound;
    };
    vocals = load(chart.needsVoices, tracks[1]);
    vocals2 = load(chart.needsVoices2, tracks[2]);
    // Without a music file, silence as long as the chart takes its place, so there is still a time
    // to follow and an end to reach. It isn't looped, as the end of the music is what calls
    // endSong.
    FlxG::sound->playMusic(tracks[0] ? tracks[0] : makeSilence(silenceFor(SectionTimes(chart).end())), 0,
                           false);
    // Held until the lead-in is over; startSong sets the time and plays it.
    FlxG::sound->music->pause();
    FlxG::sound->music->onComplete = Function(this, [this] { endSong(); });

    Conductor::changeBPM(chart.bpm);
    notes = add(make<GroupOf<Note>>());
    // Starts at startPos, so the part of the chart before it brings no notes. The note types used
    // are collected in noteTypeMap for runNoteTypeScripts.
    unspawnNotes = notesOfChart(chart, {.from = startPos}, noteTypeMap);
    generatedMusic = true;
}

int EditorPlayState::sortByShit(Ref<Note> a, Ref<Note> b) const {
    return FlxSort::byValues(FlxSort::ASCENDING, a->strumTime, b->strumTime);
}

// Only what they do to the notes at first.
void EditorPlayState::runNoteTypeScripts() {
    for (const String& type : noteTypeMap.keys()) {
        const String file = "custom_notetypes/" + type + ".lua";
        const String path = Paths::modFolders(file);
        // The type's name becomes part of a path, so the file is tried only if isContained accepts
        // it and it exists. A type without a script is simply skipped.
        if (!platform::files::isContained(file.view()) || !platform::files::exists(path.view())) continue;
        // The constructor has already run "onCreate" on the notes in unspawnNotes; stopping at
        // once means that no later event reaches the script.
        make<EditorLua>(path)->stop();
    }
    noteTypeMap = nullptr;
}

// ---- the song ----

void EditorPlayState::startSong() {
    startingSong = false;
    const Ref<FlxSound> music = FlxG::sound->music;
    for (const Ref<FlxSound>& track : {music, vocals, vocals2}) {
        track->time = startPos;
        track->volume = 1;
        track->play();
    }
}

void EditorPlayState::returnToEditor() {
    for (const Ref<FlxSound>& track : {FlxG::sound->music, vocals, vocals2}) track->pause();
    LoadingState::loadAndSwitchState(make<ChartingState>());
}

void EditorPlayState::endSong() { returnToEditor(); }

// The voices go on where the music is.
void EditorPlayState::resyncVocals() {
    constexpr double MOST = 20; // milliseconds
    const Ref<FlxSound> music = FlxG::sound->music;
    for (const Ref<FlxSound>& voice : voices()) {
        // Leaves alone a voice that is shorter than the music's time, which includes an empty one,
        // and one that plays within 20 ms of it. With the music at 5000, a voice playing at 4985
        // goes on, while one at 4970 is set to 5000. A paused voice is started again even if its
        // time is right.
        if (music->time >= voice->length || (voice->playing && std::abs(voice->time - music->time) <= MOST))
            continue;
        voice->time = music->time;
        voice->play();
    }
}

void EditorPlayState::stepHit() {
    MusicBeatState::stepHit();
    // During the lead-in the music is paused, and resyncVocals would start the voices too early.
    if (!startingSong) resyncVocals();
}

void EditorPlayState::beatHit() {
    MusicBeatState::beatHit();
    // Notes farther from the receptors come first and are drawn beneath nearer ones: the lowest
    // first when notes rise, the highest first with downScroll.
    notes->sort(FlxSort::byY, ClientPrefs::downScroll ? FlxSort::ASCENDING : FlxSort::DESCENDING);
}

void EditorPlayState::onFocusLost() {
    // The voices were made here and not added to the sounds that FlxG pauses itself. onFocus
    // starts them again through resyncVocals.
    if (FlxG::autoPause)
        for (const Ref<FlxSound>& voice : voices()) voice->pause();
    MusicBeatState::onFocusLost();
}

void EditorPlayState::onFocus() {
    if (!startingSong) resyncVocals();
    MusicBeatState::onFocus();
}

// ---- frames ----

void EditorPlayState::update(double elapsed) {
    if ((*FlxG::keys->justPressed)["ESCAPE"]) returnToEditor();
    if (startingSong) {
        timerToStart -= elapsed * 1000;
        // The position reaches startPos just as the timer reaches 0: with startPos 10000 and 200
        // ms left it is 9800.
        Conductor::songPosition = startPos - timerToStart;
        if (timerToStart < 0) startSong();
    } else {
        Conductor::songPosition += elapsed * 1000;
        stayWithMusic(elapsed);
    }
    PlayingField(*this).spawnNotes();
    moveNotes();
    keyShit();
    showCounts();
    MusicBeatState::update(elapsed);
}

void EditorPlayState::moveNotes() {
    const PlayingField field(*this);
    // hitByOpponent makes sure that a note is answered once, though it is seen in every frame.
    // Pieces of a hold aren't discarded here, only whole notes.
    const auto playOpponents = [&](const Ref<Note>& note) {
        if (note->mustPress || !note->wasGoodHit || note->hitByOpponent || note->ignoreNote) return;
        for (const Ref<FlxSound>& voice : voices()) voice->volume = 1;
        StrumPlayAnim(true, note->noteData, flashOf(*note));
        note->hitByOpponent = true;
        if (!note->isSustainNote) field.discard(note);
    };
    const auto missIfUnhit = [&](const Ref<Note>& note) {
        constexpr double STACKED = 10;
        // A note that was hit still counts as missed when it is tooLate.
        if (!note->mustPress || (note->wasGoodHit && !note->tooLate)) return;
        // Comes before the test of ignoreNote, so that ignored notes are cleared too, without
        // costing a miss or the combo.
        field.discardCopies(*note, STACKED);
        if (note->ignoreNote) return;
        ++songMisses;
        combo = 0;
        mutePlayer();
    };
    field.moveNotes(playOpponents, missIfUnhit);
}

void EditorPlayState::showCounts() {
    scoreTxt->text = "Hits: "_s + songHits + " | Misses: " + songMisses;
    sectionTxt->text = "Section: "_s + curSection;
    beatTxt->text = "Beat: "_s + curBeat;
    stepTxt->text = "Step: "_s + curStep;
}

// ---- keys ----

int EditorPlayState::getKeyFromEvent(int key) const {
    // A key of -1 stands for no key and matches no lane, even if an unused bind holds -1 as well.
    // If a key is bound to two lanes, the lower one gets it.
    for (int lane = 0; key != -1 && lane < LANES; ++lane)
        if (keysArray[lane].contains(key)) return lane;
    return -1;
}

void EditorPlayState::onKeyPress(Ref<KeyboardEvent> event) {
    const int lane = getKeyFromEvent(event->keyCode);
    // The system repeats keyDown while a key is held; the test for JUST_PRESSED keeps the repeats
    // from counting as presses.
    if (lane >= 0 && FlxG::keys->checkStatus(event->keyCode, input::JUST_PRESSED)) pressLane(lane);
}

void EditorPlayState::onKeyRelease(Ref<KeyboardEvent> event) {
    if (const int lane = getKeyFromEvent(event->keyCode); lane >= 0)
        showPressed(playerStrums->at(lane), false);
}

// `age`: milliseconds since the press.
void EditorPlayState::pressLane(int lane, double age) {
    const double shown = Conductor::songPosition;
    // Notes are chosen and judged by the time that was heard when the key went down, so the clock
    // is set back for the moment and restored below. If it weren't restored, the notes would be
    // moved by the wrong time. A press at age 12 with 5000 heard is judged at 4988.
    Conductor::songPosition = heardSongTime(!startingSong) - age;
    const Array<Ref<Note>> taken = PlayingField(*this).choose(lane);
    for (const Ref<Note>& note : taken) goodNoteHit(note);
    // With ghostTapping off, a press that finds no note is a miss.
    if (taken.length == 0 && !ClientPrefs::ghostTapping) noteMiss();
    Conductor::songPosition = shown;
    showPressed(playerStrums->at(lane), true);
}

void EditorPlayState::keyShit() {
    Controls& keys = *controls;
    const bool held[LANES] = {keys.NOTE_LEFT, keys.NOTE_DOWN, keys.NOTE_UP, keys.NOTE_RIGHT};
    // create adds no keyboard listeners in this mode, so presses and releases are polled here.
    // Holds are played below in both modes.
    if (ClientPrefs::controllerMode) {
        const bool pressed[LANES] = {keys.NOTE_LEFT_P, keys.NOTE_DOWN_P, keys.NOTE_UP_P, keys.NOTE_RIGHT_P};
        const bool released[LANES] = {keys.NOTE_LEFT_R, keys.NOTE_DOWN_R, keys.NOTE_UP_R, keys.NOTE_RIGHT_R};
        for (int lane = 0; lane < LANES; ++lane) {
            if (pressed[lane]) pressLane(lane, controls->byName[ACTIONS[lane] + "-press"_s]->age());
            if (released[lane]) showPressed(playerStrums->at(lane), false);
        }
    }
    PlayingField(*this).playHolds({held[0], held[1], held[2], held[3]},
                                  [this](const Ref<Note>& piece) { goodNoteHit(piece); });
}

// ---- hits and misses ----

int EditorPlayState::sortHitNotes(Ref<Note> a, Ref<Note> b) const { return compareForPress(*a, *b); }

// The player sings on the second track if the chart has one, otherwise on the shared first one.
void EditorPlayState::mutePlayer() { (PlaySession::SONG.needsVoices2 ? vocals2 : vocals)->volume = 0; }

void EditorPlayState::goodNoteHit(Ref<Note> note) {
    if (note->wasGoodHit) return;
    note->wasGoodHit = true;
    if (note->noteType == "Hurt Note") {
        noteMiss();
        --songMisses; // it broke the combo, but nothing was missed
        if (!note->isSustainNote && !note->noteSplashDisabled) spawnNoteSplashOnNote(note);
    } else {
        if (!note->isSustainNote) {
            if (ClientPrefs::hitSounds != "OFF")
                FlxG::sound->play(Paths::sound("hitsounds/" + ClientPrefs::hitSounds.toLowerCase()));
            // Comes before the combo is raised, which is why popUpScore shows combo + 1: a fifth
            // hit in a row finds 4 and shows 5.
            popUpScore(note);
            combo = std::min(combo + 1, 9999);
            ++songHits;
        }
        playerStrums->at(std::abs(note->noteData))->playAnim("confirm", true);
        for (const Ref<FlxSound>& voice : voices()) voice->volume = 1;
    }
    if (!note->isSustainNote) PlayingField(*this).discard(note);
}

void EditorPlayState::noteMiss() {
    combo = 0;
    ++songMisses;
    FlxG::sound->play(Paths::soundRandom("missnote", 1, 3), FlxG::random->float_(0.1, 0.2));
    mutePlayer();
}

void EditorPlayState::popUpScore(Ref<Note> note) {
    // The offset is added before the sign is dropped: a note at 5000 hit at 5030 with an offset of
    // 10 is 20 ms off, not 40.
    const double error = std::abs(note->strumTime - Conductor::songPosition + ClientPrefs::ratingOffset);
    const Ref<Rating> earned = Conductor::judgeNote(note, error);
    if (earned->noteSplash && !note->noteSplashDisabled) spawnNoteSplashOnNote(note);
    PopUp popUp(*this, {});
    popUp.removeLast();
    popUp.showRating(earned->image);
    popUp.showDigits(combo + 1);
    popUp.showError(error, usualRatingColors()[earned->name]);
}

void EditorPlayState::spawnNoteSplashOnNote(Ref<Note> note) {
    if (!ClientPrefs::noteSplashes || !note) return;
    if (const Ref<StrumNote> receptor = playerStrums->at(note->noteData))
        spawnNoteSplash(receptor->x, receptor->y, note->noteData, note);
}

void EditorPlayState::spawnNoteSplash(double x, double y, int lane, Ref<Note> note) {
    splash(*grpNoteSplashes, x, y, lane, note);
}

void EditorPlayState::StrumPlayAnim(bool isOpponent, int lane, double time) {
    flash((isOpponent ? strumLineNotes : playerStrums)->at(lane), time);
}

// ---- leaving ----

void EditorPlayState::destroy() {
    if (FlxG::sound->music) FlxG::sound->music->stop();
    // A voice is still null if the screen is left before generateSong has made it. The music
    // belongs to FlxG::sound and is only stopped.
    for (const Ref<FlxSound>& voice : voices())
        if (voice) voice->destroy();
    FlxG::stage->removeEventListener("keyDown", keyPressed);
    FlxG::stage->removeEventListener("keyUp", keyReleased);
    MusicBeatState::destroy();
    // Another test play may have put itself there already and must not be cleared.
    if (instance == this) instance = nullptr;
}

} // namespace editors
