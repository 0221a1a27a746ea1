#include "play/PlayState.h"
#include "settings/ClientPrefs.h"
#include "song/Conductor.h"

// How fast the notes come and how fast the song runs. Scripts and events change both in mid-song.

double PlayState::set_songSpeed(double speed) {
    const double stretch = speed / songSpeed_;
    if (generatedMusic && stretch > 0 && std::isfinite(stretch)) {
        for (const Ref<Note>& note : notes->all())
            if (note) note->resizeByRatio(stretch);
        for (const Ref<Note>& note : unspawnNotes) note->resizeByRatio(stretch);
    }
    noteKillOffset = 350 / speed;
    return songSpeed_ = PlaySession::songSpeed = speed;
}

double PlayState::set_playbackRate(double rate) {
    constexpr double SLOWEST = 0.05, FASTEST = 20;
    rate = std::isfinite(rate) ? std::clamp(rate, SLOWEST, FASTEST) : 1;
    if (generatedMusic)
        for (const Ref<FlxSound>& track : tracks()) track->pitch = rate;
    playbackRate_ = PlaySession::playbackRate = rate;
    Conductor::safeZoneOffset = ClientPrefs::safeFrames / 60 * 1000 * rate;
    setOnLuas("playbackRate", rate);
    return rate;
}
