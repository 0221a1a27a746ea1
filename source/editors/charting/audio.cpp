#include "editors/ChartingState.h"
#include "song/Conductor.h"
#include "song/silence.h"
#include "song/tracks.h"

namespace editors {

using openfl::media::Sound;

static constexpr double MINUTE = 60'000;

// ---- the tracks ----

// Nobody should wait long for the editor: it is silent until the tracks are decoded.
void ChartingState::loadSong() {
    constexpr std::chrono::milliseconds PATIENCE(250);
    tracks = findTracks(_song.song);
    generateSong(areDecoded(tracks, PATIENCE));
    moveMusic(sectionStartTime());
}

void ChartingState::generateSong(bool isReady) {
    for (const Ref<FlxSound>& old : {vocals, vocals2})
        if (old) old->destroy();
    auto load = [=](const Ref<Sound>& track) {
        return isReady && track ? FlxG::sound->load(track) : make<FlxSound>(); // that one is silent
    };
    vocals = load(tracks[1]);
    vocals2 = load(tracks[2]);

    waitsForTracks = !isReady;
    const bool isSilent = !isReady || !tracks[0];
    FlxG::sound->playMusic(isSilent ? makeSilence(silenceFor(times.end())) : tracks[0], 0.6);
    FlxG::sound->music->onComplete = Function(this, [this] { startOver(); });
    if (UI_box) applyVolumes();
}

// Tracks that are decoded by now; more silence for a chart that has grown.
void ChartingState::updateTracks() {
    const bool isReady = waitsForTracks && areDecoded(tracks);
    const double silence = FlxG::sound->music->length;
    const bool isTooShort =
        !tracks[0] && silence < LONGEST_SILENCE - MINUTE && silence < times.end() + MINUTE;
    if (!isReady && !isTooShort) return;
    const double time = FlxG::sound->music->time;
    const bool wasPlaying = FlxG::sound->music->playing;
    generateSong(isReady || !waitsForTracks);
    moveMusic(time);
    if (wasPlaying) togglePlaying();
    reloadGridLayer();
}

// The music goes on from the top by itself.
void ChartingState::startOver() {
    changeSection();
    vocals->play();
    vocals2->play();
}

// ---- where it plays ----

void ChartingState::moveMusic(double time) {
    FlxG::sound->music->pause();
    FlxG::sound->music->time = time;
    Conductor::songPosition = time;
    syncVoices();
    updateCurStep();
}

void ChartingState::syncVoices() {
    for (const Ref<FlxSound>& track : {vocals, vocals2}) {
        track->pause();
        track->time = FlxG::sound->music->time;
    }
}

void ChartingState::togglePlaying() {
    const Ref<FlxSound> music = FlxG::sound->music;
    if (music->playing) {
        for (const Ref<FlxSound>& track : {music, vocals, vocals2}) track->pause();
        return;
    }
    syncVoices();
    for (const Ref<FlxSound>& track : {vocals, vocals2, music}) track->play();
}

} // namespace editors
