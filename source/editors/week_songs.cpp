#include "editors/week_songs.h"

#include "settings/content_files.h"

#include <vector>

namespace editors {

WeekSongs::WeekSongs(const WeekDefinition& week) {
    for (const WeekSong& song : week.songs) before.push({song.copy()});
}

bool WeekSongs::complete(WeekDefinition week) {
    Array<WeekSong> songs;
    for (const Value& entry : readList(week, "songs")) {
        WeekSong song = entry.isText() ? WeekSong::named(entry.text()) : entry.to<WeekSong>();
        if (song.isNull()) return false;
        if (song.hasColour())
            song.colour = song.shownColour().slice(0, 3).map(
                [](double part) { return std::clamp(std::round(part), 0.0, 255.0); });
        songs.push(song);
    }
    week.songs = songs;
    return true;
}

String WeekSongs::namesOf(const WeekDefinition& week) {
    return week.songs.map([](const WeekSong& song) { return song.name; }).join(", ");
}

// A name that nobody had belongs to the song after the last one, if that has lost its own, or else to a new one.
// Songs from files that give them no icon begin as new ones too.
void WeekSongs::rename(WeekDefinition& week, const String& text) const {
    constexpr int NOWHERE = -1;
    const Array<String> names = text.trim().split(",").map([](const String& name) { return name.trim(); });
    std::vector<int> places; // of each in `before`
    std::vector<bool> isTaken(size_t(before.length));
    for (const String& name : names) {
        int place = 0;
        while (place < before.length && (isTaken[size_t(place)] || !(before[place].name == name))) ++place;
        const bool exists = place < before.length;
        if (exists) isTaken[size_t(place)] = true;
        places.push_back(exists ? place : NOWHERE);
    }

    Array<WeekSong> songs;
    int next = 0;
    for (int i = 0; i < names.length; ++i) {
        int place = places[size_t(i)];
        if (place == NOWHERE && next < before.length && !isTaken[size_t(next)]) place = next;
        const bool isWhole = place != NOWHERE && !before[place].icon.isNull();
        WeekSong song = isWhole ? WeekSong{before[place].copy()} : WeekSong::named("");
        song.name = names[i];
        songs.push(song);
        if (place != NOWHERE) next = place + 1;
    }
    week.songs = songs;
}

} // namespace editors
