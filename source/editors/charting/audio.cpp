#include "editors/ChartingState.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "song/silence.h"

namespace editors {

constexpr double MINUTE = 60'000;

static bool hasTrack(const String& song, const char* track) {
    return Paths::finds("songs/" + song + "/" + track + "." + Paths::SOUND_EXT, "SOUND");
}

bool ChartingState::hasInstrumental() const { return hasTrack(currentSongName, "Inst"); }

void ChartingState::loadSong() {
    // All are asked for before the first is needed: they are decoded side by side.
    const bool isSilent = !hasInstrumental();
    Ref<openfl::media::Sound> inst =
        isSilent ? makeSilence(times.end() + 10 * MINUTE) : Paths::inst(currentSongName);
    const Ref<openfl::media::Sound> voices[] = {
        hasTrack(currentSongName, "Voices") ? Paths::voices(currentSongName) : nullptr,
        hasTrack(currentSongName, "Voices2") ? Paths::voices2(currentSongName) : nullptr};

    for (const Ref<FlxSound>& old : {vocals, vocals2})
        if (old) old->destroy();
    vocals = loadVoices(voices[0]);
    vocals2 = loadVoices(voices[1]);
    generateSong(inst);
    FlxG::sound->music->pause();
    moveMusic(sectionStartTime());
}

// Without a file: a sound that is silent whatever is done with it.
Ref<FlxSound> ChartingState::loadVoices(const Ref<openfl::media::Sound>& file) {
    return file ? FlxG::sound->load(file) : make<FlxSound>();
}

void ChartingState::generateSong(Ref<openfl::media::Sound> inst) {
    FlxG::sound->playMusic(inst, 0.6);
    FlxG::sound->music->onComplete = Function(this, [this] { startOver(); });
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
