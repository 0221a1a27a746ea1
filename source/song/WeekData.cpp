/*
 * Turns the record of a week file into a WeekData and answers for the week that is chosen now. The
 * constructor copies the fields out of the record and drops songs without a name. The chosen week
 * is found in two steps, from PlaySession::storyWeek through weeksList to a name and from there
 * through weeksLoaded to the object, so both must be filled first. The last part sets
 * Paths::currentModDirectory, from a week's folder or from the list of mods.
 */
#include "song/WeekData.h"

#include "platform/files/files.h"
#include "settings/CoolUtil.h"
#include "settings/ModList.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "song/PlaySession.h"

WeekSong WeekSong::named(const String& name) {
    return {Array<>{name, "dad", Array<int>{146, 113, 253}, false}};
}

// A colour with fewer than three numbers is replaced as a whole by the 146, 113, 253 of named(),
// not filled up.
Array<double> WeekSong::shownColour() const {
    return numbersOf<double>(hasColour() ? (*this)[2] : named("")[2]);
}

// Songs without a name are passed over.
static Array<WeekSong> songsOf(const Record& week, const String& fileName) {
    Array<WeekSong> songs = readList<WeekSong>(week, "songs");
    // Null is tested first, since song[0] looks into the entry.
    Array<WeekSong> named =
        songs.filter([](const WeekSong& song) { return !song.isNull() && song[0].isText(); });
    if (named.length == songs.length) return songs;
    trace("weeks/" + fileName + ".json: some songs have no name");
    return named;
}

WeekData::WeekData(Record file, String fileName)
    : songs(songsOf(file, fileName)), weekCharacters(readList<String>(file, "weekCharacters")),
      weekBackground(file["weekBackground"].toText()), weekBefore(file["weekBefore"].toText()),
      storyName(file["storyName"].toText()), weekName(file["weekName"].toText()),
      freeplayColor(readList<int>(file, "freeplayColor")), startUnlocked(file["startUnlocked"].toBool()),
      hiddenUntilUnlocked(file["hiddenUntilUnlocked"].toBool()),
      hideStoryMode(file["hideStoryMode"].toBool()), hideFreeplay(file["hideFreeplay"].toBool()),
      difficulties(file["difficulties"].toText()), fileName(fileName) {}

Array<String> WeekData::difficultyList() const {
    Array<String> names;
    // "Easy, Hard" gives "Easy" and "Hard", and "Easy,," only "Easy". If nothing is left, a copy
    // of the default list goes out, so that a caller who changes it leaves the shared one alone.
    for (const String& name : difficulties.split(","))
        if (const String trimmed = name.trim(); !trimmed.isEmpty()) names.push(trimmed);
    return names.length > 0 ? names : CoolUtil::defaultDifficulties.copy();
}

Record WeekData::createWeekFile() {
    return {
        {"songs",
         Array<>{WeekSong::named("Bopeebo"), WeekSong::named("Fresh"), WeekSong::named("Dad Battle")}},
        {"hiddenUntilUnlocked", false},
        {"hideFreeplay", false},
        {"weekBackground", "stage"},
        {"difficulties", ""},
        {"weekCharacters", Array<>{"dad", "bf", "gf"}},
        {"storyName", "Your New Week"},
        {"weekName", "Custom Week"},
        {"freeplayColor", Array<>{146, 113, 253}},
        {"hideStoryMode", false},
        {"weekBefore", "tutorial"},
        {"startUnlocked", true},
    };
}

// ---- the chosen week ----

String WeekData::getWeekFileName() { return weeksList[PlaySession::storyWeek]; }
Ref<WeekData> WeekData::getCurrentWeek() {
    const String name = getWeekFileName();
    return name.isNull() ? nullptr : weeksLoaded[name];
}

// ---- the mod that counts first ----

void WeekData::setDirectoryFromWeek(Ref<WeekData> week) {
    // A week of the game itself has an empty folder and so clears the mod directory, just as null
    // does.
    Paths::currentModDirectory = week && !week->folder.isEmpty() ? week->folder : "";
}

void WeekData::loadTheFirstEnabledMod() {
    Paths::currentModDirectory = "";
    for (const ModListEntry& entry : readModList()) {
        // An enabled mod whose folder is gone is passed over and the next one gets its turn. With
        // none left, the directory stays empty.
        if (!entry.isEnabled() || !platform::files::isDirectory(("mods/" + entry.folder).view())) continue;
        Paths::currentModDirectory = entry.folder;
        return;
    }
}
