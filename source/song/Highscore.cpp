#include "song/Highscore.h"

#include "runtime/saves.h"
#include "runtime/script_rights.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "song/PlaySession.h"
#include "song/WeekData.h"

#include <algorithm>

// ---- what is shown, and what is earned ----

// Scripts may write into the lists of the game's save whatever they like. What the player has earned in songs is
// kept in a slot that they know nothing of, and shown again at the next start.
static Ref<FlxSave> earned, loadedFrom;

static bool isScore(double value) { return value > 0 && value <= 100'000'000; }

template <class T> static Map<String, T> earnedIn(Name name) {
    return earned->data[name].to<Map<String, T>>();
}

template <class T> static void loadMap(Name name, Map<String, T>& map) {
    const Value saved = FlxG::save->data[name];
    if (saved.kind() == Value::Kind::Map) map = saved.to<Map<String, T>>();
    else if (!saved.isNull()) trace("The saved " + std::string(name.view()) + " can't be read");

    if (earnedIn<T>(name).isNull()) { // a first start, or a save from before there was this slot
        Map<String, T> found;
        for (const String& key : map.keys())
            if (isScore(map[key])) found.set(key, map[key]);
        earned->data.set(name, found);
        earned->flush();
    }
    const Map<String, T> own = earnedIn<T>(name);
    for (const String& key : own.keys()) map.set(key, own[key]);
}

void Highscore::load() {
    const GameRights rights;
    if (std::exchange(loadedFrom, FlxG::save) != FlxG::save) {
        earned = make<FlxSave>();
        earned->bind("records", FlxG::save->path);
        saves::hide(earned->getFile());
    }
    loadMap("weekScores", weekScores);
    loadMap("songScores", songScores);
    loadMap("songRating", songRating);
}

// Whoever asks first must not write an empty list over the saved one.
static void loadOnce() {
    if (loadedFrom != FlxG::save) Highscore::load();
}

// ---- saving ----

template <class T> static void put(Name name, Map<String, T>& map, const String& key, T value) {
    map.set(key, value);
    FlxG::save->data.set(name, map);
    FlxG::save->flush();
}

template <class T> static void replace(Name name, Map<String, T>& map, const String& key, T value) {
    const GameRights rights; // a script may have ended the song
    earnedIn<T>(name).set(key, value);
    earned->flush();
    put(name, map, key, value);
}

template <class T> static T look(Name name, Map<String, T>& map, const String& key) {
    loadOnce();
    if (!map.exists(key)) put(name, map, key, T(0));
    return map[key];
}

static bool keepBest(Name name, Map<String, int>& map, const String& key, int score, bool isEarned) {
    loadOnce();
    const Map<String, int> known = isEarned ? earnedIn<int>(name) : map;
    if (known.exists(key) && known[key] >= score) return false;
    if (isEarned) replace(name, map, key, score);
    else put(name, map, key, score);
    return true;
}

// Whether the song in play can give so much. Scripts may count in their own way, up to a million as a rule.
static bool isEarnedNow(const String& key, int score) {
    constexpr double PERFECT = 400, WITH_BONUS = 10 * PERFECT, IN_ANY_SONG = 2'000'000;
    const ChartData& chart = PlaySession::SONG;
    if (chart.isNull() || key != Highscore::formatSong(chart.song, PlaySession::storyDifficulty))
        return false;
    double notes = 0;
    for (const Value& member : ListWalk(chart.notes))
        if (const Record section = member.to<Record>(); !section.isNull())
            notes += readList(section, "sectionNotes").length;
    return score <= std::max(notes * WITH_BONUS, IN_ANY_SONG);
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
    const bool isEarned = isEarnedNow(key, score);
    if (!keepBest("songScores", songScores, key, score, isEarned) || !(rating >= 0)) return;
    if (isEarned) replace("songRating", songRating, key, std::min(rating, 1.0));
    else put("songRating", songRating, key, rating);
}

void Highscore::saveWeekScore(const String& week, int score, int difficulty) {
    const bool isEarned = PlaySession::isStoryMode && week == WeekData::getWeekFileName() && isScore(score);
    keepBest("weekScores", weekScores, formatSong(week, difficulty), score, isEarned);
}

// The player's wish. A script only changes what is shown.
template <class T> static void reset(Name name, Map<String, T>& map, const String& key) {
    loadOnce();
    if (ScriptRights::areLimited()) put(name, map, key, T(0));
    else replace(name, map, key, T(0));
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
