#include "song/Highscore.h"

#include "runtime/saves.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"

// ---- saving ----

static Ref<FlxSave> loadedFrom;

template <class T> static void loadMap(Name name, Map<String, T>& map) {
    const Value saved = FlxG::save->data[name];
    if (saved.kind() == Value::Kind::Map) map = saved.to<Map<String, T>>();
    else if (!saved.isNull()) trace("The saved " + std::string(name.view()) + " can't be read");
}

void Highscore::load() {
    loadedFrom = FlxG::save;
    loadMap("weekScores", weekScores);
    loadMap("songScores", songScores);
    loadMap("songRating", songRating);
}

// Whoever asks first must not write an empty list over the saved one.
static void loadOnce() {
    if (loadedFrom != FlxG::save) Highscore::load();
}

template <class T> static void put(Name name, Map<String, T>& map, const String& key, T value) {
    map.set(key, value);
    FlxG::save->data.set(name, map);
    FlxG::save->flush();
}

template <class T> static T look(Name name, Map<String, T>& map, const String& key) {
    loadOnce();
    if (!map.exists(key)) put(name, map, key, T(0));
    return map[key];
}

static bool keepBest(Name name, Map<String, int>& map, const String& key, int score) {
    loadOnce();
    const bool isBest = !map.exists(key) || map[key] < score;
    if (isBest) put(name, map, key, score);
    return isBest;
}

// ---- songs and weeks ----

int Highscore::getScore(const String& song, int difficulty) {
    return look("songScores", songScores, formatSong(song, difficulty));
}
double Highscore::getRating(const String& song, int difficulty) {
    return look("songRating", songRating, formatSong(song, difficulty));
}
int Highscore::getWeekScore(const String& week, int difficulty) {
    return look("weekScores", weekScores, formatSong(week, difficulty));
}

void Highscore::saveScore(const String& song, int score, int difficulty, double rating) {
    const String key = formatSong(song, difficulty);
    if (keepBest("songScores", songScores, key, score) && rating >= 0)
        put("songRating", songRating, key, rating);
}
void Highscore::saveWeekScore(const String& week, int score, int difficulty) {
    keepBest("weekScores", weekScores, formatSong(week, difficulty), score);
}

// All other changes can only make it better: no script takes from the player what is saved.
template <class T> static void reset(Name name, Map<String, T>& map, const String& key) {
    loadOnce();
    saves::letFall(FlxG::save->getFile(), name, key);
    put(name, map, key, T(0));
}

void Highscore::resetSong(const String& song, int difficulty) {
    reset("songScores", songScores, formatSong(song, difficulty));
    reset("songRating", songRating, formatSong(song, difficulty));
}
void Highscore::resetWeek(const String& week, int difficulty) {
    reset("weekScores", weekScores, formatSong(week, difficulty));
}

String Highscore::formatSong(const String& song, int difficulty) {
    return Paths::formatToSongPath(song) + CoolUtil::getDifficultyFilePath(difficulty);
}

double Highscore::floorDecimal(double value, int decimals) {
    const double parts = std::pow(10, std::max(0, decimals));
    return std::floor(value * parts) / parts;
}
