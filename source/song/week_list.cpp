/*
 * Fills weeksList and weeksLoaded from the week files of the game and its mods. reloadWeekFiles
 * empties both, gets the folders from rootsOfWeeks and goes through them twice: first by the names
 * in the game's own weekList.txt, then folder by folder with its list and its files. take() loads
 * a week and passes over a name that is already there, so the order of the calls decides both
 * which file counts and where the week stands in the menus.
 */
#include "platform/files/files.h"
#include "settings/CoolUtil.h"
#include "settings/ModList.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "song/PlaySession.h"
#include "song/WeekData.h"

#include <unordered_set>

namespace files = platform::files;

// Weeks come from the game and from every mod that isn't switched off; of two with one name the first counts.

static constexpr int BUILT_IN_ROOTS = 2;

static Array<String> rootsOfWeeks() {
    if (Paths::areModsOut) return {"assets/"};
    // These two stay in front, as many as BUILT_IN_ROOTS says: whether a week belongs to a mod is
    // told by the place of its root in this list.
    Array<String> roots{"mods/", "assets/"};
    std::unordered_set<std::string> seen;
    auto add = [&](const String& folder) {
        if (seen.insert(folder.std()).second) roots.push("mods/" + folder + "/");
    };
    for (const ModListEntry& entry : readModList()) {
        // A mod that is switched off is marked as seen without becoming a root. That keeps the
        // loop over all mod directories below from adding it after all.
        if (entry.isDisabled()) seen.insert(entry.folder.std());
        else if (!Paths::ignoreModFolders.contains(entry.folder) &&
                 files::isDirectory(("mods/" + entry.folder).view()))
            add(entry.folder);
    }
    // Adds the folders that the mod list doesn't name, after those that it does.
    for (const String& folder : Paths::getModDirectories()) add(folder);
    return roots;
}

Record WeekData::getWeekFile(const String& path) {
    return files::exists(path.view()) && !files::isDirectory(path.view()) ? readRecord(path) : nullptr;
}

static void take(const String& name, const String& path, const String& root, bool isOfMod, bool storyMode) {
    if (WeekData::weeksLoaded.exists(name)) return;
    const Record file = WeekData::getWeekFile(path);
    if (file.isNull()) return;
    Ref<WeekData> week = make<WeekData>(file, name);
    // Cuts the name of the mod out of its root: "mods/abc/" gives "abc".
    if (isOfMod) week->folder = root.substring(root.indexOf("/") + 1, root.length - 1);
    week->path = path;
    // A hidden week isn't entered at all, so its name stays free and a later root may still supply
    // a week for it.
    if (storyMode ? week->hideStoryMode : week->hideFreeplay) return;
    WeekData::weeksLoaded.set(name, week);
    WeekData::weeksList.push(name);
}

void WeekData::addWeek(const String& name, const String& path, const String& root, int rootIndex,
                       int builtInRootCount) {
    take(name, path, root, rootIndex >= builtInRootCount, PlaySession::isStoryMode);
}

void WeekData::reloadWeekFiles(bool storyMode) {
    weeksList = {};
    weeksLoaded.clear();
    Array<String> roots = rootsOfWeeks();
    // The game's own order comes first, also for weeks that a mod replaces.
    for (const String& name : CoolUtil::coolTextFile("assets/weeks/weekList.txt"))
        for (int i = 0; i < roots.length; ++i)
            take(name, roots[i] + "weeks/" + name + ".json", roots[i], i >= BUILT_IN_ROOTS, storyMode);

    for (int i = 0; i < roots.length; ++i) {
        String folder = roots[i] + "weeks/";
        if (!files::isDirectory(folder.view())) continue;
        auto add = [&](const String& name) {
            addWeek(name, folder + name + ".json", roots[i], i, BUILT_IN_ROOTS);
        };
        // The folder's list goes before its files, so that the weeks it names keep its order; the
        // others follow as the folder is read.
        for (const String& name : CoolUtil::coolTextFile(folder + "weekList.txt")) add(name);
        for (const String file : readFolder(folder)) {
            if (!file.endsWith(".json")) continue;
            const String name = file.substr(0, file.length - 5);
            // Does nothing for a name that the lists above have already loaded.
            add(name);
            const Ref<WeekData> shown = weeksLoaded[name];
            // `shown` is null when the week is hidden or unreadable. Another path means that an
            // earlier root has taken the name.
            if (i >= BUILT_IN_ROOTS && shown && shown->path != folder + file)
                trace(folder + file + " doesn't show: " + shown->path + " has its name");
        }
    }
}
