#include "runtime/script_call.h"

#include "runtime/error.h"

#include <condition_variable>
#include <csignal>
#include <ctime>
#include <mutex>
#include <pthread.h>
#include <thread>

// Looks twice a second at how long the outermost call has taken.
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

  private:
    static constexpr int SIGNAL = SIGURG; // nobody else uses it

    static void endScript(int) { // on the game's thread, so the call can't end meanwhile
        if (ScriptCall::turns != timed) return;
        ScriptCall::mustEnd = true;
        if (auto interrupt = ScriptCall::interrupt.load()) interrupt();
    }

    double workOfGame() const {
        timespec time;
        clock_gettime(clock, &time);
        return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
    }

    void watch() {
        double since = 0;
        std::unique_lock lock(mutex);
        while (!wake.wait_for(lock, std::chrono::milliseconds(500), [this] { return isOver; })) {
            unsigned now = ScriptCall::turns;
            if (now != timed || now % 2 == 0) {
                timed = now;
                since = workOfGame();
            } else if (workOfGame() - since > ScriptCall::longest) {
                pthread_kill(game, SIGNAL);
            }
        }
    }

    inline static std::atomic<unsigned> timed = 0; // the turn that is being timed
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
    static Watchdog watchdog;
    ++turns;
}
