#pragma once

#include "prelude.h"

// Small things that the whole game shares.
class CoolUtil {
  public:
    // An alpha for what has to be drawn before anybody sees it: then nothing hangs when it comes on.
    HIDDEN static constexpr double ALMOST_INVISIBLE = 0.00001;

    static Array<String> defaultDifficulties;
    inline static String defaultDifficulty = "Normal"; // its chart files carry no suffix
    inline static Array<String> difficulties;          // of the week or song in play
    HIDDEN inline static int difficulty = 1;           // the chosen one of these

    // The class of the screen that was left last. The base screen itself is never taken.
    static const Class* get_lastState();
    static const Class* set_lastState(const Class* value);

    static String difficultyString();                         // in capitals
    static String getDifficultyFilePath(Value num = nullptr); // "-hard"; null: the difficulty in play

    static double quantize(double f, double snap); // to the nearest 1/snap
    static double boundTo(double value, double min, double max);
    static Array<int> numberArray(int max, int min = 0); // without max
    static int dominantColor(Ref<FlxSprite> sprite);

    static Array<String> coolTextFile(const String& path); // trimmed lines; empty without the file
    static Array<String> listFromString(const String& string);

    static void precacheSound(const String& sound, const String& library = nullptr);
    static void precacheMusic(const String& sound, const String& library = nullptr);
    static void browserLoad(const String& site);
    static String getSavePath();
};
