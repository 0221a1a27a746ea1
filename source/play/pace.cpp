#include "play/PlayState.h"
#include "settings/ClientPrefs.h"
#include "song/Conductor.h"

// How fast the notes come and how fast the song runs. Scripts and events change both in mid-song.

double PlayState::set_songSpeed(double speed) {
    const double stretch = speed / songSpeed_;
    if (generatedMusic && stretch > 0 && std::isfinite(stretch)) {
        for (const Ref<Note>& note : notes->all())
            if (note) note->resizeByRatio(stretch);
        for (const Ref<Note>& note : unspawnNotes)
            if (note) note->resizeByRatio(stretch);
    }
    noteKillOffset = 350 / speed;
    return songSpeed_ = PlaySession::songSpeed = speed;
}

// Whoever hears the music late hears it as late at another pace: more or less of the song has passed by then.
static void keepDelay(PlayState& play, double newRate) {
    const double more = ClientPrefs::noteOffset * (newRate - play.playbackRate);
    if (more == 0) return;
    for (const Array<Ref<Note>>& notes : {play.notes->all(), play.unspawnNotes})
        for (const Ref<Note>& note : notes)
            if (note) note->strumTime += more;
    for (Record event : play.eventNotes)
        if (!event.isNull()) event.set("strumTime", event["strumTime"].toFloat() + more);
}

double PlayState::set_playbackRate(double rate) {
    constexpr double SLOWEST = 0.05, FASTEST = 20;
    rate = std::isfinite(rate) ? std::clamp(rate, SLOWEST, FASTEST) : 1;
    if (generatedMusic) {
        for (const Ref<FlxSound>& track : tracks()) track->pitch = rate;
        keepDelay(*this, rate);
    }
    playbackRate_ = PlaySession::playbackRate = rate;
    Conductor::safeZoneOffset = ClientPrefs::safeFrames / 60 * 1000 * rate;
    setOnLuas("playbackRate", rate);
    return rate;
}
