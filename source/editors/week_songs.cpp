#include "editors/week_songs.h"

namespace editors {

static WeekSong newSong() { return WeekSong{Array<>{"", "dad", Array<int>{146, 113, 253}, false}}; }

WeekSongs::WeekSongs(const WeekDefinition& week) {
    for (const WeekSong& song : week.songs) known.set(song.name, song);
}

String WeekSongs::namesOf(const WeekDefinition& week) {
    return week.songs.map([](const WeekSong& song) { return song.name; }).join(", ");
}

void WeekSongs::rename(WeekDefinition& week, const String& text) {
    const Array<String> names = text.trim().split(",").map([](const String& name) { return name.trim(); });
    Array<WeekSong> left = week.songs.copy(), songs;

    for (const String& name : names) { // those that are called so now, or were
        WeekSong song = known[name];
        for (const WeekSong& present : left)
            if (present.name == name) song = present;
        if (!song.isNull() && !left.remove(song) && songs.contains(song)) song = WeekSong{song.copy()};
        songs.push(song);
    }
    for (int i = 0; i < names.length; ++i) {
        WeekSong song = songs[i];
        if (song.isNull()) song = left.length > 0 ? left.shift() : newSong(); // the one whose name changes
        song.name = names[i];
        songs.set(i, song);
    }
    for (const WeekSong& song : left) known.set(song.name, song);
    week.songs = songs;
}

} // namespace editors
