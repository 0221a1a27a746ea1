/*
 * Runs a chart from a chosen time so that it can be tried out, and then goes back to the chart
 * editor. create takes over the chart's settings, then makes the receptors, the tracks and the
 * notes from that time on; update counts down a short lead-in, starts the tracks and from then on
 * keeps the clock with the music. Conductor::songPosition is that clock, and each frame sets it
 * before notes are spawned, moved and hit. startingSong tells the lead-in from the song, and the
 * voices must not be brought in line with the music before it is false. destroy undoes what would
 * outlive the screen, such as the key listeners.
 */
#include "editors/EditorPlayState.h"

#include "editors/ChartingState.h"
#include "editors/EditorLua.h"
#include "field/PlayingField.h"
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
#include "widgets/menu_parts.h"

using flixel::addons::display::FlxBackdrop;
using openfl::events::KeyboardEvent;

namespace editors {

// The lead-in lasts one beat at the tempo set when the screen is made. At 120 beats a minute that
// is 500 milliseconds, so a start at 8000 counts up from 7500. timerToStart is taken from
// startOffset, which has to be initialised before it.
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
    // Divided in place, so this method may run only once per screen. At a speed of 2 the distance
    // is halved.
    noteKillOffset /= chart.speed;
    PlaySession::playbackRate = 1;
    PlaySession::isPixelStage = StageData::getLayout(StageData::stageOf(chart)).isPixelStage;
    PlaySession::ratingsData = ratingsData = Rating::all();
    // Frames at 60 a second become milliseconds, the unit of songPosition.
    Conductor::safeZoneOffset = ClientPrefs::safeFrames / 60 * 1000;
}

void EditorPlayState::create() {
    instance = this;
    followChart();
    addBackdrop();
    for (const char* action : ACTIONS) keysArray.push(ClientPrefs::copyKey(ClientPrefs::keyBinds[action]));

    strumLine = make<FlxSprite>(0, receptorHeight());
    strumLineNotes = add(make<GroupOf<StrumNote>>());
    opponentStrums = make<GroupOf<StrumNote>>();
    playerStrums = make<GroupOf<StrumNote>>();
    // Player 0 goes first: StrumPlayAnim counts on the opponent's receptors being at the front of
    // strumLineNotes. The underlay below needs the player's first receptor.
    for (const int player : {0, 1}) generateStaticArrows(player);
    // The strip starts 25 pixels left of the player's first lane. It is twice as high as the
    // screen and centred: at a height of 720 it reaches from -360 to 1080.
    laneunderlay->setPosition(playerStrums->at(0)->x - 25, (FlxG::height - laneunderlay->height) / 2);
    grpNoteSplashes = add(make<GroupOf<NoteSplash>>());
    grpNoteSplashes->add(make<NoteSplash>(100, 100, 0))->alpha = 0; // its sheet is loaded now

    // This fills noteTypeMap and makes the notes, both of which the scripts of the next line need.
    generateSong(PlaySession::SONG.song);
    runNoteTypeScripts();
    addLines();
    FlxG::mouse->visible = false;
    if (!ClientPrefs::controllerMode) {
        // The functions are kept in members because destroy has to pass the same ones to take the
        // listeners off again.
        keyPressed = Function(this, [this](Ref<KeyboardEvent> event) { onKeyPress(event); });
        keyReleased = Function(this, [this](Ref<KeyboardEvent> event) { onKeyRelease(event); });
        FlxG::stage->addEventListener("keyDown", keyPressed);
        FlxG::stage->addEventListener("keyUp", keyReleased);
    }
    MusicBeatState::create();
}

void EditorPlayState::addBackdrop() {
    add(menuBackdrop(0xFF808080));
    add(checker);
    checker->scrollFactor.set(0.07, 0);
    checker->velocity.set(-27, -9.6);

    constexpr int WIDTH = 490;
    laneunderlay = add(make<FlxSprite>());
    laneunderlay->makeGraphic(WIDTH, FlxG::height * 2, FlxColor::BLACK);
    laneunderlay->alpha = ClientPrefs::underlayAlpha / 100.0;
    laneunderlay->scrollFactor.set(0, 0);
}

void EditorPlayState::generateStaticArrows(int player) {
    for (int lane = 0; lane < LANES; ++lane) {
        // Each receptor is in two groups. The group of its side finds it by lane, but only
        // strumLineNotes is added to the screen and draws it.
        const Ref<StrumNote> receptor = makeReceptor(lane, player, strumLine->y);
        (player == 1 ? playerStrums : opponentStrums)->add(receptor);
        strumLineNotes->add(receptor);
        receptor->postAddedToGroup();
    }
}

void EditorPlayState::addLines() {
    // Heights are given from the bottom edge, so the lines keep their distance from it on a screen
    // of another height.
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
    // A track that is missing or not wanted still gives a sound, though an empty one, so startSong
    // can treat all tracks alike. They are silent until then.
    const auto load = [](bool isWanted, const Ref<openfl::media::Sound>& track) {
        Ref<FlxSound> sound = make<FlxSound>();
        if (isWanted && track) sound->loadEmbedded(track);
        sound->volume = 0;
        return sound;
    };
    vocals = load(chart.needsVoices, tracks[1]);
    vocals2 = load(chart.needsVoices2, tracks[2]);
    // Without an instrumental, silence that lasts as long as the chart takes its place, so there
    // is still music to keep time by and an end to wait for. It is not looped, as a loop would
    // have no such end.
    FlxG::sound->playMusic(tracks[0] ? tracks[0] : makeSilence(silenceFor(SectionTimes(chart).end())), 0,
                           false);
    // Started and stopped at once: the music is loaded now and waits for startSong to set its time
    // and volume.
    FlxG::sound->music->pause();
    FlxG::sound->music->onComplete = Function(this, [this] { endSong(); });

    Conductor::changeBPM(chart.bpm);
    notes = add(make<GroupOf<Note>>());
    // Earlier notes are left out. The small margin keeps a note that lies right at startPos from
    // being lost to rounding.
    unspawnNotes = notesOfChart(chart, {.from = startPos - SectionTimes::ROUNDING}, noteTypeMap);
    generatedMusic = true;
}

int EditorPlayState::sortByShit(Ref<Note> a, Ref<Note> b) const {
    return FlxSort::byValues(FlxSort::ASCENDING, a->strumTime, b->strumTime);
}

// Only what they do to the notes at first.
void EditorPlayState::runNoteTypeScripts() {
    // A type without a script of its own is passed over. Where there is one, it is stopped as soon
    // as it has been made, so it gets no calls during the song.
    for (const String& type : noteTypeMap.keys()) {
        const String file = "custom_notetypes/" + type + ".lua";
        const String path = Paths::modFolders(file);
        if (!platform::files::isContained(file.view()) || !platform::files::exists(path.view())) continue;
        make<EditorLua>(path)->stop();
    }
    noteTypeMap = nullptr;
}

// ---- the song ----

void EditorPlayState::startSong() {
    startingSong = false;
    const Ref<FlxSound> music = FlxG::sound->music;
    // All tracks are put to the same time before they play, so the voices begin in step with the
    // music.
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
        // With the music at 5000, a voice playing at 5015 is left alone and one at 5030 is set
        // back to 5000. A voice that has stopped is started again, unless the music is already
        // past its end; this also leaves empty tracks alone.
        if (music->time >= voice->length || (voice->playing && std::abs(voice->time - music->time) <= MOST))
            continue;
        voice->time = music->time;
        voice->play();
    }
}

void EditorPlayState::stepHit() {
    MusicBeatState::stepHit();
    // During the lead-in the voices have to stay silent, and resyncVocals would start them.
    if (!startingSong) resyncVocals();
}

void EditorPlayState::beatHit() {
    MusicBeatState::beatHit();
    // Members later in the group are drawn on top. The order puts the notes nearest the receptors
    // last, whether these are at the top or at the bottom.
    notes->sort(FlxSort::byY, ClientPrefs::downScroll ? FlxSort::ASCENDING : FlxSort::DESCENDING);
}

void EditorPlayState::onFocusLost() {
    if (FlxG::autoPause)
        for (const Ref<FlxSound>& voice : voices()) voice->pause();
    MusicBeatState::onFocusLost();
}

void EditorPlayState::onFocus() {
    // Voices paused in onFocusLost are not playing, so this call both starts them and puts them
    // where the music is.
    if (!startingSong) resyncVocals();
    MusicBeatState::onFocus();
}

// ---- frames ----

void EditorPlayState::update(double elapsed) {
    if ((*FlxG::keys->justPressed)["ESCAPE"]) returnToEditor();
    if (startingSong) {
        timerToStart -= elapsed * 1000;
        Conductor::songPosition = startPos - timerToStart;
        // The timer ends a little below zero, so the clock may be up to a frame past startPos when
        // the tracks start there. stayWithMusic takes care of the clock from the next frame on.
        if (timerToStart < 0) startSong();
    } else {
        Conductor::songPosition += elapsed * 1000;
        stayWithMusic(elapsed);
    }
    // New notes are spawned before they are moved, and keys act on notes in their new places. The
    // counts come last and so include this frame's hits and misses.
    PlayingField(*this).spawnNotes();
    moveNotes();
    keyShit();
    showCounts();
    MusicBeatState::update(elapsed);
}

void EditorPlayState::moveNotes() {
    const PlayingField field(*this);
    // For notes of the opponent that are already marked as hit. hitByOpponent lets each one sing
    // and flash only once, which matters for hold pieces, as they stay on the field.
    const auto playOpponents = [&](const Ref<Note>& note) {
        if (note->mustPress || !note->wasGoodHit || note->hitByOpponent || note->ignoreNote) return;
        for (const Ref<FlxSound>& voice : voices()) voice->volume = 1;
        StrumPlayAnim(true, note->noteData, flashOf(*note));
        note->hitByOpponent = true;
        if (!note->isSustainNote) field.discard(note);
    };
    const auto missIfUnhit = [&](const Ref<Note>& note) {
        constexpr double STACKED = 10;
        // Notes the player hit in time are no misses; one that is marked too late counts even if
        // it was hit.
        if (!note->mustPress || (note->wasGoodHit && !note->tooLate)) return;
        // Notes lying within STACKED of this one go with it, so a pile of copies costs one miss.
        // This comes before the ignoreNote test: such notes leave the field too, but cost nothing.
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

// ---- leaving ----

void EditorPlayState::destroy() {
    if (FlxG::sound->music) FlxG::sound->music->stop();
    for (const Ref<FlxSound>& voice : voices())
        if (voice) voice->destroy();
    // The stage outlives this screen and would go on calling it with every key.
    FlxG::stage->removeEventListener("keyDown", keyPressed);
    FlxG::stage->removeEventListener("keyUp", keyReleased);
    keyPressed = keyReleased = nullptr;                         // they hold this screen
    for (const Ref<Note>& note : unspawnNotes) note->destroy(); // they hold each other
    MusicBeatState::destroy();
    // Another screen of this kind may have set `instance` to itself by now, and then it has to
    // keep it.
    if (instance == this) instance = nullptr;
}

} // namespace editors
