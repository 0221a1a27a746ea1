#include "menus/menu_tools.h"

#include "menus/FreeplayState.h"
#include "menus/Notice.h"
#include "menus/StoryMenuState.h"
#include "platform/files/files.h"
#include "screens/LoadingState.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "song/Highscore.h"
#include "song/Song.h"
#include "song/WeekData.h"

void playMenuSound(const String& name, double volume) { FlxG::sound->play(Paths::sound(name), volume); }

Ref<FlxState> createScreen(const String& className) {
    const Class* type = Class::resolve(className);
    return type ? createInstance(type).to<Ref<FlxState>>() : nullptr;
}

Record readScreenLayout(const String& file) {
    for (const String& path : {Paths::modFolders(file), "assets/" + file}) {
        if (!platform::files::exists(path.view())) continue;
        if (Record layout = readRecord(path); !layout.isNull()) return layout;
    }
    return {};
}

bool isWeekLocked(const String& name) {
    Ref<WeekData> week = WeekData::weeksLoaded[name];
    return week && !week->startUnlocked && !week->weekBefore.isEmpty() &&
           !StoryMenuState::weekCompleted[week->weekBefore];
}

int offerDifficulties(const WeekData& week, const String& lastChosen) {
    CoolUtil::difficulties = week.difficultyList();
    for (const String& name : {lastChosen, CoolUtil::defaultDifficulty})
        if (int place = CoolUtil::difficulties.indexOf(name); place >= 0) return place;
    return 0;
}

Record loadChart(const String& song, int difficulty, Notice& notice) {
    try {
        return Song::loadFromJson(Highscore::formatSong(song, difficulty), song);
    } catch (const Error& error) {
        platform::log(error.what());
        notice.say(song + " has no chart for " + CoolUtil::difficulties[difficulty] + " that can be played");
        return nullptr;
    }
}

bool canPlaySongs(Notice& notice) {
    if (Class::resolve("PlayState")) return true;
    notice.say("Songs can be played in a later version");
    return false;
}

void enterSong(bool stopMusic) {
    LoadingState::loadAndSwitchState(createScreen("PlayState"), stopMusic);
    FreeplayState::destroyFreeplayVocals();
}

void fitText(flixel::text::FlxText& text, double width, double height, int smallest) {
    while (text.size > smallest && (text.width > width || text.height > height)) --text.size;
}
