/*
 * Collects small helpers for the last screen, difficulties, numbers, colours, text lists, sounds,
 * links and the save folder. They are mostly independent of each other. The two difficulty
 * functions share one lookup, which reads the list and index kept in the class, and text files
 * pass through the same line splitter as plain strings.
 */
#include "settings/CoolUtil.h"

#include "lime/app/Application.h"
#include "openfl/display/BitmapData.h"
#include "platform/files/files.h"
#include "settings/Paths.h"
#include "settings/content_files.h"

#include <algorithm>
#include <map>

Array<String> CoolUtil::defaultDifficulties = {"Easy", "Normal", "Hard"};

// ---- screens ----

static const Class* lastState = nullptr;

const Class* CoolUtil::get_lastState() { return lastState ? lastState : Class::resolve("MainMenuState"); }

const Class* CoolUtil::set_lastState(const Class* value) {
    // Answers with the main menu but stores nothing, so the screen remembered before stays.
    if (value && value == Class::resolve("MusicBeatState")) return Class::resolve("MainMenuState");
    return lastState = value;
}

// ---- difficulties ----

static String difficultyName(const Value& number) {
    const int index = number.isNull() ? CoolUtil::difficulty : number.toInt();
    // A null entry falls back to the default name.
    const String name = CoolUtil::difficulties[index];
    return name.isNull() ? CoolUtil::defaultDifficulty : name;
}

String CoolUtil::difficultyString() { return difficultyName(nullptr).toUpperCase(); }

String CoolUtil::getDifficultyFilePath(Value num) {
    const String name = difficultyName(num);
    // With "Normal" as the default, "Normal" gives an empty suffix and "Hard" gives "-hard".
    return name == defaultDifficulty ? String("") : Paths::formatToSongPath("-" + name);
}

// ---- numbers and colours ----

double CoolUtil::quantize(double f, double snap) {
    trace(snap);
    // With f 0.3 and snap 4: 1.2 + 0.5 is 1.7, floored to 1, which gives 0.25. Halves go up, and
    // snap must not be 0.
    return std::floor(f * snap + 0.5) / snap;
}

// If min is above max, min wins.
double CoolUtil::boundTo(double value, double min, double max) { return std::max(min, std::min(max, value)); }

Array<int> CoolUtil::numberArray(int max, int min) {
    Array<int> numbers;
    for (int number = min; number < max; ++number) numbers.push(number);
    return numbers;
}

int CoolUtil::dominantColor(Ref<FlxSprite> sprite) {
    constexpr int BLACK = int(FlxColor::BLACK);
    const Ref<openfl::display::BitmapData> picture = sprite->pixels;
    std::map<int, int> counts;
    for (int x = 0; x < sprite->frameWidth; ++x)
        for (int y = 0; y < sprite->frameHeight; ++y)
            if (const int colour = picture->getPixel32(x, y)) ++counts[colour];
    // This entry also keeps the map from being empty, so a transparent or purely black picture
    // gives black.
    counts[BLACK] = 0; // outlines are no colour of their own
    auto isLess = [](auto& a, auto& b) { return a.second < b.second; };
    return std::max_element(counts.begin(), counts.end(), isLess)->first;
}

// ---- texts ----

Array<String> CoolUtil::coolTextFile(const String& path) {
    if (!platform::files::exists(path.view())) return {};
    const String text = readText(path);
    return text.isNull() ? Array<String>() : listFromString(text);
}

Array<String> CoolUtil::listFromString(const String& string) {
    // Trimming the whole first drops blank lines at both ends; those in between stay as empty
    // strings.
    return withoutMark(string).trim().split("\n").map([](const String& line) { return line.trim(); });
}

// ---- the rest ----

void CoolUtil::precacheSound(const String& sound, const String& library) { Paths::sound(sound, library); }
void CoolUtil::precacheMusic(const String& sound, const String& library) { Paths::music(sound, library); }

void CoolUtil::browserLoad(const String& site) {
    const bool hasScheme = site.startsWith("http://") || site.startsWith("https://");
    openfl::Lib::getURL(hasScheme ? site : "http://" + site);
}

String CoolUtil::getSavePath() {
    const Map<String, String>& meta = openfl::Lib::application->meta;
    return meta["company"] + "/" + FlxSave::validate(meta["file"]);
}
