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
