// Whoever gets through the song without a miss earns an award.

// Name, how to earn it, tag, whether it is hidden until then. Its picture is images/achievements/TAG.png.
// The menu's script says the same, so that it is listed before anybody has played the song.
var award = ['Sideways Star', 'Beat "Sidestep" without a miss.', 'sideways_star', false];
if (Achievements.getAchievementIndex(award[2]) < 0) Achievements.achievementsStuff.push(award);

function onEndSong() {
    if (game.songMisses > 0 || game.practiceMode || game.cpuControlled || Achievements.isAchievementUnlocked('sideways_star')) return;
    Achievements.unlockAchievement('sideways_star');
    game.startAchievement('sideways_star');
    return Function_Stop; // the song ends when everybody has seen it
}
