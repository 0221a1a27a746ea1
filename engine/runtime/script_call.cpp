#include "runtime/script_call.h"

#include "runtime/error.h"

#include <algorithm>
#include <condition_variable>
#include <csignal>
#include <ctime>
#include <mutex>
#include <pthread.h>
#include <thread>

// Looks ten times a second at how long the game has been held up.
class Watchdog {
  public:
    Watchdog() : game(pthread_self()) {
        struct sigaction action = {};
        action.sa_handler = endScript;
        action.sa_flags = SA_RESTART;
        sigaction(SIGNAL, &action, nullptr);
        pthread_getcpuclockid(game, &clock);
        thread = std::thread([this] { watch(); });
    }
    ~Watchdog() {
        {
            std::lock_guard lock(mutex);
            isOver = true;
        }
        wake.notify_all();
        thread.join();
    }
    static void start() {
        static Watchdog watchdog;
        (void)watchdog;
    }

  private:
    static constexpr int SIGNAL = SIGURG; // nobody else uses it
    static constexpr double TICK = 0.1;
    static constexpr double LONGEST_FRAME = 3; // times what a script may take: songs open in one frame

    static void endScript(int) { // on the game's thread, so neither call nor frame can end meanwhile
        bool isSame = isAboutFrame ? ScriptCall::frames == frame : ScriptCall::turns == call;
        if (isSame) ScriptCall::end(ScriptCall::TOO_LONG);
    }

    double workOfGame() const {
        timespec time;
        clock_gettime(clock, &time);
        return double(time.tv_sec) + double(time.tv_nsec) * 1e-9 + ScriptCall::slept;
    }

    void watch() {
        double before = workOfGame();
        std::unique_lock lock(mutex);
        while (!wake.wait_for(lock, std::chrono::duration<double>(TICK), [this] { return isOver; })) {
            const double now = workOfGame(), worked = now - std::exchange(before, now);
            watchScripts(worked);
            watchFrames(worked);
        }
    }

    // Calls that end between two looks are no burden. All others are added up, because a script that takes
    // some seconds of every frame stops the game as well. Whoever comes after one that was ended has less
    // time, or a hundred of them would take a quarter of an hour.
    void watchScripts(double worked) {
        const unsigned now = ScriptCall::turns;
        if (now != call || now % 2 == 0) {
            call = now;
            held = std::max(0.0, held - TICK);
            patience = std::min(1.0, patience + TICK / 10);
            return;
        }
        held += worked;
        if (held <= ScriptCall::longest * patience) return;
        if (ended != now) patience = std::max(patience / 2, 0.02);
        ended = now;
        send(false);
    }

    void watchFrames(double worked) {
        const unsigned now = ScriptCall::frames;
        frameWork = now == frame ? frameWork + worked : 0;
        frame = now;
        if (frameWork > ScriptCall::longest * LONGEST_FRAME) send(true);
    }

    void send(bool aboutFrame) {
        isAboutFrame = aboutFrame;
        pthread_kill(game, SIGNAL);
    }

    inline static std::atomic<unsigned> call = 0, frame = 0; // that are being timed
    inline static std::atomic<bool> isAboutFrame = false;
    unsigned ended = 0; // a call
    double held = 0, frameWork = 0, patience = 1;
    const pthread_t game;
    clockid_t clock;
    std::mutex mutex;
    std::condition_variable wake;
    bool isOver = false;
    std::thread thread;
};

ScriptCall::ScriptCall() {
    if (depth == DEEPEST) raise("Scripts call each other too deeply");
    if (depth++ > 0) return;
    Watchdog::start();
    ++turns;
}

void ScriptCall::afterwards(std::function<void()> action) {
    if (isRunning()) waiting.push_back(std::move(action));
    else action();
}

void ScriptCall::finish() {
    for (const std::function<void()>& action : std::exchange(waiting, {})) action();
}

ScriptCall::Frame::Frame() {
    Watchdog::start();
    ++frames, mustEnd = false;
}

void ScriptCall::end(const char* why) {
    reason = why;
    mustEnd = true;
    if (auto function = interrupt.load()) function();
}

void ScriptCall::raiseReason() { raise(reason.load()); }

bool ScriptCall::isFinal(const String& error) { return error.endsWith(TOO_LONG) || error.endsWith(TOO_MUCH); }

void ScriptCall::sleep(double seconds) {
    constexpr double SLICE = 0.02;
    for (; seconds > 0; seconds -= SLICE) {
        attend();
        const double now = std::min(seconds, SLICE);
        std::this_thread::sleep_for(std::chrono::duration<double>(now));
        if (isRunning()) slept = slept + now;
    }
}

void Level::refuse() { raise("Too many levels inside each other: something may contain itself"); }
