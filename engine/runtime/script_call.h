#pragma once

#include <atomic>
#include <functional>
#include <vector>

class String;

// Held during each call from the game into a script, whatever its language. Such calls may nest, as a script
// can reach code of the game that calls scripts again, but not without end: each level takes a part of the
// program's stack.
//
// A script that keeps the game waiting for many seconds, as an endless loop does, has to end with an error.
// What counts is the work of the processor: time in which the player reads a message box is free.
class ScriptCall {
  public:
    ScriptCall(); // raises an error at the limit
    ~ScriptCall() {
        if (--depth > 0) return;
        ++turns, mustEnd = false;
        if (!waiting.empty()) finish();
    }
    ScriptCall(const ScriptCall&) = delete;
    static bool isRunning() { return depth > 0; }
    // From now on, what scripts have left to the game so far doesn't happen: listeners, callbacks of timers and tweens.
    static void restCallbacks() { awakeSince = ++era; }
    inline static int era = 0, awakeSince = 0; // of earlier eras, all rest
    // Happens when the outermost call has returned; at once when none runs. It raises no error.
    static void afterwards(std::function<void()> action);

    // Held during each frame. One that takes much longer than any script may is caught in work that a script
    // has left behind, and ends with an error too.
    struct Frame {
        Frame();
        ~Frame() { ++frames, mustEnd = false; }
        Frame(const Frame&) = delete;
    };

    inline static std::atomic<double> longest = 10; // seconds; together, where many calls take long
    // Machines look at it in loops and calls. It stays until the outermost call has returned, so that no
    // script catches its way out.
    inline static std::atomic<bool> mustEnd = false;
    // For loops of the engine whose length scripts decide: raises an error when it is set.
    static void attend() {
        if (mustEnd.load(std::memory_order_relaxed)) [[unlikely]]
            raiseReason();
    }
    static void end(const char* reason); // the running script
    static constexpr char TOO_LONG[] = "the script took too long";
    static constexpr char TOO_MUCH[] = "the script filled too much memory";
    static constexpr char TOO_MANY[] = "the script started too many tweens or timers";
    static const char* why() { return reason; }
    // Before one joins those that wait: scripts may queue a whole song, but not start ever more of them.
    static void needPlaceAfter(int waiting);
    // Whether a script was ended for good, from the text of its error.
    static bool isFinal(const String& error);

    // Waits, which counts as work: the game stands still meanwhile.
    static void sleep(double seconds);

    // For a machine that can't look: runs on the game's thread the moment it is set, in the middle of
    // anything.
    inline static std::atomic<void (*)()> interrupt = nullptr;

  private:
    friend class Watchdog;
    [[noreturn]] static void raiseReason();
    static void finish();
    inline static int depth = 0;
    inline static std::vector<std::function<void()>> waiting;
    inline static const char* outermost = nullptr; // where its call lies on the stack
    inline static std::atomic<unsigned> turns = 0; // odd while a script runs
    inline static std::atomic<unsigned> frames = 0; // likewise
    inline static std::atomic<const char*> reason = TOO_LONG;
    inline static std::atomic<double> slept = 0;
};

// Held by functions that call themselves for what lies inside, or that call what a script has put there: what
// contains itself raises an error before the program's stack is used up.
class Level {
  public:
    Level() {
        ScriptCall::attend();
        if (depth == DEEPEST) [[unlikely]]
            refuse();
        ++depth;
    }
    ~Level() { --depth; }
    Level(const Level&) = delete;

  private:
    static constexpr int DEEPEST = 500;
    [[noreturn]] static void refuse();
    inline static int depth = 0;
};
