#pragma once

#include "runtime/value.h"

class Sys {
    static void write(const Value& text, std::string_view end);

  public:
    static String getCwd();                  // without a "/" at its end
    static Value getEnv(const String& name); // null when unset
    static Map<String, String> environment();
    static Array<String> args();
    static void sleep(double seconds);
    static double time(); // seconds since 1970
    static String systemName() { return "Linux"; }

    // Raw text on standard output. Functions in fields: they can be stored elsewhere and replaced.
    inline static Function println = [](const Value& text) { write(text, "\n"); };
    inline static Function print = [](const Value& text) { write(text, ""); };

    // Runs a program to its end and gives its exit code. Arguments are a list, never read by a shell.
    static int command(const String& program, const Array<String>& arguments = nullptr);
    [[noreturn]] static void exit(int code); // at once; marked save slots are still written

    HIDDEN inline static Array<String> arguments;       // of the game's own start
    HIDDEN inline static void (*scriptExits)() = [] {}; // before it does
};
