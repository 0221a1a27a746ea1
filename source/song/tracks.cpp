/*
 * Finds the sound files that a song has and waits until they are decoded.
 */
#include "song/tracks.h"

#include "settings/Paths.h"

using openfl::media::Sound;

static bool hasTrack(const String& folder, const char* track) {
    return Paths::finds("songs/" + folder + "/" + track + "." + Paths::SOUND_EXT, "SOUND");
}

bool hasMusic(const String& song) { return hasTrack(Paths::formatToSongPath(song), "Inst"); }

Array<Ref<Sound>> findTracks(const String& song) {
    // The second voice is also looked for under a simpler spelling of the folder: "Dad Battle"
    // becomes "dad-battle".
    const String folder = Paths::formatToSongPath(song), otherFolder = song.toLowerCase().replace(" ", "-");
    const bool hasSecondVoice = hasTrack(folder, "Voices2") || hasTrack(otherFolder, "Voices2");
    return {hasMusic(song) ? Paths::inst(song) : nullptr,
            hasTrack(folder, "Voices") ? Paths::voices(song) : nullptr,
            hasSecondVoice ? Paths::voices2(song) : nullptr};
}

bool areDecoded(const Array<Ref<Sound>>& tracks, std::chrono::milliseconds patience) {
    // One end for all tracks, so the patience is shared and not granted to each anew. With the
    // default of zero this only asks. A missing track doesn't hold up the others.
    const auto end = std::chrono::steady_clock::now() + patience;
    for (const Ref<Sound>& track : tracks)
        if (track && track->decoding().wait_until(end) == std::future_status::timeout) return false;
    return true;
}
