#pragma once

#include <atomic>

// Held during each call from the game into a script, whatever its language. Such calls may nest, as a script
// can reach code of the game that calls scripts again, but not without end: each level takes a part of the
// stack.
//
// A script that keeps the game waiting for many seconds, as an endless loop does, has to end with an error.
// What counts is the work of the processor: time in which the player reads a message box is free.
class ScriptCall {
  public:
    ScriptCall(); // raises an error at the limit
    ~ScriptCall() {
        if (--depth == 0) ++turns, mustEnd = false;
    }
    ScriptCall(const ScriptCall&) = delete;
    static bool isRunning() { return depth > 0; }

    inline static std::atomic<double> longest = 10; // seconds
    // Machines look at it in loops and calls. It stays until the outermost call has returned, so that no
    // script catches its way out.
    inline static std::atomic<bool> mustEnd = false;
    static constexpr char TOO_LONG[] = "the script took too long";
    // For a machine that can't look: runs on the game's thread the moment it is set, in the middle of
    // anything.
    inline static std::atomic<void (*)()> interrupt = nullptr;

  private:
    friend class Watchdog;
    static constexpr int DEEPEST = 100;
    inline static int depth = 0;
    inline static std::atomic<unsigned> turns = 0; // odd while a script runs
};
