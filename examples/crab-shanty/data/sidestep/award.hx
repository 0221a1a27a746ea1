// Whoever gets through the song without a miss earns an award. The menu script says what it is called.

function onEndSong() {
    if (game.songMisses > 0 || game.practiceMode || game.cpuControlled || Achievements.isAchievementUnlocked('sideways_star')) return;
    Achievements.unlockAchievement('sideways_star');
    game.startAchievement('sideways_star');
    return Function_Stop; // the song ends when everybody has seen it
}
