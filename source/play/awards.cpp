/*
 * Decides which award a run has earned and shows the panel for it. checkForAchievement() walks the
 * tags it is given, asks isEarned() about those still locked, then unlocks and returns the first
 * that passes. isEarned() tries the flawless week before the table of conditions, which read the
 * play state and global settings. The panel made by startAchievement() calls achievementEnd() when
 * it is done, and that may go on to end the song.
 */
#include "play/PlayState.h"

#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "shell/AchievementObject.h"
#include "shell/Achievements.h"
#include "song/WeekData.h"

bool PlayState::isUnaided() {
    return !ClientPrefs::getGameplaySetting("practice", false).toBool() &&
           !ClientPrefs::getGameplaySetting("botplay", false).toBool();
}

// The conditions are plain function pointers, so an entry can capture nothing: what it needs must
// come from play or from static state.
struct Award {
    const char* tag;
    bool (*isEarned)(const PlayState& play);
};
static constexpr Award AWARDS[] = {
    {"ur_bad", [](const PlayState& play) { return play.ratingPercent < 0.2 && !play.practiceMode; }},
    {"ur_good", [](const PlayState& play) { return play.ratingPercent >= 1 && PlayState::isUnaided(); }},
    {"roadkill_enthusiast", [](const PlayState&) { return Achievements::henchmenDeath >= 100; }},
    {"oversinging",
     [](const PlayState& play) { return play.boyfriend->holdTimer >= 10 && PlayState::isUnaided(); }},
    {"hype", [](const PlayState& play) { return !play.boyfriendIdled && PlayState::isUnaided(); }},
    {"two_keys",
     [](const PlayState& play) {
         // Counts the true entries, so a run with no key pressed passes just as one with two does.
         return play.keysPressed.filter([](bool wasPressed) { return wasPressed; }).length <= 2 &&
                PlayState::isUnaided();
     }},
    {"toastie",
     [](const PlayState&) {
         return !ClientPrefs::shaders && ClientPrefs::lowQuality && !ClientPrefs::globalAntialiasing;
     }},
    {"debugger",
     [](const PlayState&) {
         return Paths::formatToSongPath(PlaySession::SONG.song) == "test" && PlayState::isUnaided();
     }},
};

// "week1_nomiss", at the end of that week on the highest of the usual difficulties.
static bool isForFlawlessWeek(const PlayState& play, const String& tag) {
    const String week = WeekData::getWeekFileName();
    // An empty week name is turned away first, as it would be found in any tag. One miss, in this
    // song or earlier in the campaign, is enough to fail.
    return !week.isEmpty() && tag.contains(week.view()) && tag.endsWith("nomiss") &&
           PlaySession::isStoryMode && PlaySession::campaignMisses + play.songMisses < 1 &&
           CoolUtil::difficultyString() == "HARD" && PlaySession::storyPlaylist.length <= 1 &&
           !PlaySession::changedDifficulty && PlayState::isUnaided();
}

static bool isEarned(const PlayState& play, const String& tag) {
    if (isForFlawlessWeek(play, tag)) return true;
    for (const Award& award : AWARDS)
        if (tag == award.tag) return award.isEarned(play);
    return false;
}

String PlayState::checkForAchievement(Array<String> achievesToCheck) {
    if (PlaySession::chartingMode || cpuControlled || achievesToCheck.isNull()) return nullptr;
    for (const String& tag : achievesToCheck) {
        // Stops at the first award earned. Another one earned at the same moment stays locked
        // until a later call.
        if (Achievements::isAchievementUnlocked(tag) || !isEarned(*this, tag)) continue;
        Achievements::unlockAchievement(tag);
        return tag;
    }
    return nullptr;
}

void PlayState::startAchievement(String achieve) {
    const Ref<AchievementObject> panel = make<AchievementObject>(achieve, camOther);
    panel->onFinish = Function(this, [this] { achievementEnd(); });
    achievementObj = panel;
    add(achievementObj);
    trace("Giving achievement " + achieve);
}

void PlayState::achievementEnd() {
    achievementObj = nullptr;
    if (endingSong && !inCutscene) endSong();
}
