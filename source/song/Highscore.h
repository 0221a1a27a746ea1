#pragma once

#include "prelude.h"

// The best results of songs and weeks, for each difficulty. They are saved with every change. Scripts write what
// they like; from the next start on the player sees again what was earned in the songs.
class Highscore {
  public:
    inline static Map<String, int> weekScores, songScores;
    inline static Map<String, double> songRating; // accuracy of the best run, 0 to 1

    static void load();

    static int getScore(const String& song, int difficulty);
    static double getRating(const String& song, int difficulty);
    static int getWeekScore(const String& week, int difficulty);

    // Kept when they are better than before. Without a rating the old one stays.
    static void saveScore(const String& song, int score = 0, int difficulty = 0, double rating = -1);
    static void saveWeekScore(const String& week, int score = 0, int difficulty = 0);
    static void resetSong(const String& song, int difficulty = 0);
    static void resetWeek(const String& week, int difficulty = 0);

    // "dad-battle-hard": the key of a score and the name of the chart.
    static String formatSong(const String& song, int difficulty);
    static double floorDecimal(double value, int decimals);
};
