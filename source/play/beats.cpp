/*
 * Keeps the running song in step: it reacts to new steps, beats and sections, and moves tracks and
 * notes when the place in the song changes. Steps compare the tracks with Conductor::songPosition
 * and call resyncVocals() on drift. Beats and sections look up the chart's section and pass its
 * tempo, flags and camera target on. lastStepHit and lastBeatHit keep the same step or beat from
 * being handled twice.
 */
#include "play/PlayState.h"

#include "field/PlayingField.h"
#include "play/stages/built_in_stages.h"
#include "settings/ClientPrefs.h"
#include "song/Conductor.h"

#include <cmath>

// ---- what the chart says about a moment ----

static ChartSection sectionAtStep(const ChartData& chart, int step) {
    // Holds the step at which the section ends. If sections last 16 steps each, it goes 16, 32,
    // and step 16 belongs to the second. A null section counts as 4 beats so that those after it
    // keep their place.
    int end = 0;
    for (const ChartSection& section : chart.notes) {
        end += Conductor::stepsOf(section.isNull() ? 4 : section.sectionBeats);
        if (step < end) return section;
    }
    // Past the last section the answer is a null section, which callers have to test for.
    return {nullptr};
}

static void enterSection(PlayState& play, const ChartSection& section) {
    // A tempo of zero or less is ignored. The change comes before the script values, because they
    // are read back from Conductor.
    if (section.changeBPM && section.bpm > 0) {
        Conductor::changeBPM(section.bpm);
        play.setOnLuas("curBpm", Conductor::bpm);
        play.setOnLuas("crochet", Conductor::crochet);
        play.setOnLuas("stepCrochet", Conductor::stepCrochet);
    }
    for (const char* flag : {"mustHitSection", "altAnim", "gfSection"})
        play.setOnLuas(flag, section[flag].toBool());
}

static bool followsSinger(const PlayState& play) {
    return play.generatedMusic && !play.endingSong && !play.isCameraOnForcedPos;
}

// ---- reactions ----

void PlayState::stepHit() {
    MusicBeatState::stepHit();
    // The clock moves later in the frame, the music has moved already.
    double expected = Conductor::songPosition + FlxG::elapsed * 1000 * playbackRate - Conductor::offset;
    // Song time passes faster at a higher rate, so the leeway grows with it: 20 ms at rate 1, 30
    // ms at 1.5.
    double tolerance = 20 * playbackRate;
    auto isOff = [&](const Ref<FlxSound>& track) {
        // A track shorter than the song is expected to rest at its end. Without the cap it would
        // count as off from there on and cause a resync at each step.
        return track && std::abs(track->time - std::min(expected, track->length)) > tolerance;
    };
    if (isOff(FlxG::sound->music) || (PlaySession::SONG.needsVoices && isOff(vocals)) ||
        (PlaySession::SONG.needsVoices2 && isOff(vocals2)))
        resyncVocals();

    // The drift check above runs even for a repeated step; the scripts below hear of a step once.
    if (curStep == lastStepHit) return;
    lastStepHit = curStep;
    setOnLuas("curStep", curStep);
    callOnScripts("onStepHit");
}

void PlayState::beatHit() {
    MusicBeatState::beatHit();
    // Refuses beats that lie behind the last one too, whereas stepHit() refuses only the same step
    // again.
    if (lastBeatHit >= curBeat) return;

    // Later notes lie under earlier ones.
    if (generatedMusic)
        notes->sort(FlxSort::byY, ClientPrefs::downScroll ? FlxSort::ASCENDING : FlxSort::DESCENDING);

    if (const ChartSection section = sectionAtStep(PlaySession::SONG, curStep); !section.isNull()) {
        enterSection(*this, section);
        if (followsSinger(*this)) moveCameraSection();
    }
    if (ClientPrefs::bopStyle != "DISABLED" && ClientPrefs::bopStyle != "REACTIVE" &&
        !ClientPrefs::optimization) {
        iconP1->bopIcon(curBeat % 2 == 0, "bf");
        iconP2->bopIcon(curBeat % 2 == 0, "dad");
    }
    if (gf) gf->danceOnBeat(curBeat, gfSpeed);
    boyfriend->danceOnBeat(curBeat);
    dad->danceOnBeat(curBeat);
    shownStage().beatHit(*this);

    lastBeatHit = curBeat;
    setOnLuas("curBeat", curBeat);
    callOnScripts("onBeatHit");
}

void PlayState::sectionHit() {
    MusicBeatState::sectionHit();
    if (const ChartSection section = PlaySession::SONG.notes[curSection]; !section.isNull()) {
        if (followsSinger(*this)) moveCameraSection();
        // The limit is tested before the bump, so the zoom can end a little above 1.35. With
        // defaultCamZoom and camZoomingMult at 1, the game camera gains 0.015 and the HUD 0.03.
        if (camZooming && FlxG::camera->zoom < 1.35 && ClientPrefs::camZooms) {
            FlxG::camera->zoom += defaultCamZoom * 0.015 * camZoomingMult;
            camHUD->zoom += 0.03 * camZoomingMult;
        }
        enterSection(*this, section);
    }
    setOnLuas("curSection", curSection);
    callOnScripts("onSectionHit");
}

// ---- the place in the song ----

// A track that is shorter rests at its end. One that is in its place is left alone: moving it could be heard.
static void playFrom(const Ref<FlxSound>& track, double time, double pitch) {
    time = std::min(time, track->length);
    // For a wanted time of 5000, a playing track at 5000.6 stays and one at 5002 is moved. A track
    // that is not playing is placed anew in either case.
    if (!track->playing || std::abs(track->time - time) > 1) {
        track->pause();
        track->time = time;
    }
    track->pitch = pitch;
    track->play();
}

std::vector<Ref<FlxSound>> PlayState::tracks() const {
    std::vector<Ref<FlxSound>> tracks = {FlxG::sound->music, vocals, vocals2};
    // Tracks that do not exist are taken out, so callers can use each entry without a null test.
    std::erase(tracks, nullptr);
    return tracks;
}

void PlayState::resyncVocals() {
    const Ref<FlxSound> music = FlxG::sound->music;
    if (finishTimer || endingSong || transitioning || !music) return;
    music->play();
    music->pitch = playbackRate;
    // The music leads: the clock takes its time and the voices then follow the clock. If the music
    // has no length, the clock keeps its own time.
    if (music->length > 0) Conductor::songPosition = music->time;
    playFrom(vocals, Conductor::songPosition, playbackRate);
    playFrom(vocals2, Conductor::songPosition, playbackRate);
}

void PlayState::setSongTime(double time) {
    time = std::max(time, 0.0);
    // The clock is set even during the count-in, when the tracks are left alone.
    Conductor::songPosition = songTime = time;
    if (startingSong) return; // the tracks begin when the count-in is over
    for (const Ref<FlxSound>& track : tracks()) playFrom(track, time, playbackRate);
}

void PlayState::clearNotesBefore(double time) {
    constexpr double MARGIN = 350;
    // With time 1000, a note at 1349 goes and one at 1350 stays, which leaves 350 ms free of notes
    // after the new place.
    auto isOver = [time](const Ref<Note>& note) { return note && note->strumTime - MARGIN < time; };
    auto end = [](const Ref<Note>& note) {
        note->active = note->visible = false;
        note->ignoreNote = true;
    };
    // The notes to keep are picked while all of them are whole, before the loop below destroys the
    // others.
    const Array<Ref<Note>> waiting =
        unspawnNotes.filter([&](const Ref<Note>& note) { return !isOver(note); });
    for (const Ref<Note>& note : unspawnNotes) {
        if (!isOver(note)) continue;
        end(note);
        note->kill();
        note->destroy();
    }
    unspawnNotes = waiting;
    // Walks a copy, so that discarding a note cannot upset the loop.
    for (const Ref<Note>& note : notes->all().copy()) {
        if (!isOver(note)) continue;
        end(note);
        PlayingField(*this).discard(note);
    }
}

void PlayState::KillNotes() {
    for (const Ref<Note>& note : notes->all().copy()) {
        if (note) PlayingField(*this).discard(note);
    }
    for (const Ref<Note>& note : unspawnNotes)
        if (note) note->destroy(); // they hold each other
    unspawnNotes = {};
    eventNotes = {};
}
