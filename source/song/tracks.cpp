#include "song/tracks.h"

#include "settings/Paths.h"

using openfl::media::Sound;

static Ref<Sound> findTrack(const String& song, const char* track, Ref<Sound> (*find)(const String&)) {
    const bool exists = Paths::finds(
        "songs/" + Paths::formatToSongPath(song) + "/" + track + "." + Paths::SOUND_EXT, "SOUND");
    return exists ? find(song) : nullptr;
}

Array<Ref<Sound>> findTracks(const String& song) {
    return {findTrack(song, "Inst", Paths::inst), findTrack(song, "Voices", Paths::voices),
            findTrack(song, "Voices2", Paths::voices2)};
}

double silenceFor(double songEnd) {
    constexpr double MINUTE = 60'000;
    return std::min(songEnd + 10 * MINUTE, LONGEST_SILENCE);
}
