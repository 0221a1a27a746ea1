/*
 * Carries awards and the count of watched deaths between memory and the save.
 */
#include "settings/Progress.h"

void Progress::saveAwards() {
    FlxG::save->data.set("achievementsMap", achievementsMap);
    FlxG::save->data.set("henchmenDeath", henchmenDeath);
    FlxG::save->flush();
}

void Progress::loadAwards() {
    if (!FlxG::save || FlxG::save->data.isNull()) return;
    const Value earned = FlxG::save->data["achievementsMap"];
    if (earned.kind() == Value::Kind::Map) {
        const Map<String, bool> saved = earned.to<Map<String, bool>>();
        // Merges instead of replacing: a saved false can't take back an award earned in memory.
        for (const String& tag : saved.keys())
            if (saved[tag]) achievementsMap.set(tag, true);
    } else if (!earned.isNull()) {
        trace("The saved achievements can't be read");
    }
    // A count already begun in memory wins over the saved one.
    if (henchmenDeath == 0) henchmenDeath = FlxG::save->data["henchmenDeath"].toInt();
}
