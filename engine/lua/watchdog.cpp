#include "lua/watchdog.h"

#include <lua.hpp>

#include <condition_variable>
#include <csignal>
#include <ctime>
#include <mutex>
#include <pthread.h>
#include <thread>

namespace lua {

namespace {

constexpr int SIGNAL = SIGURG; // nobody else uses it

std::atomic<lua_State*> running; // the innermost script
std::atomic<unsigned> outermostCalls;
std::atomic<bool> isStopping; // until the outermost call has returned

// Raised at every instruction, so that no pcall() of the script holds it up.
void stop(lua_State* stack, lua_Debug*) { luaL_error(stack, "the script took too long"); }

void stopRunning(int) { // on the game's thread, wherever that is in the script
    lua_State* stack = running;
    if (!stack) return;
    isStopping = true;
    lua_sethook(stack, stop, LUA_MASKCOUNT, 1);
}

class Watchdog {
  public:
    Watchdog() : game(pthread_self()) {
        struct sigaction action = {};
        action.sa_handler = stopRunning;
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
    double workOfGame() const {
        timespec time;
        clock_gettime(clock, &time);
        return double(time.tv_sec) + time.tv_nsec * 1e-9;
    }

    void watch() {
        unsigned seen = 0;
        double since = 0;
        std::unique_lock lock(mutex);
        while (!wake.wait_for(lock, std::chrono::milliseconds(500), [this] { return isOver; })) {
            if (!running || outermostCalls != seen) {
                seen = outermostCalls;
                since = workOfGame();
            } else if (workOfGame() - since > Watch::longest) {
                pthread_kill(game, SIGNAL);
            }
        }
    }

    const pthread_t game;
    clockid_t clock;
    std::mutex mutex;
    std::condition_variable wake;
    bool isOver = false;
    std::thread thread;
};

} // namespace

std::atomic<double> Watch::longest = 10;

Watch::Watch(lua_State* stack) : outer(running) {
    static Watchdog watchdog;
    if (!outer) ++outermostCalls;
    running = stack;
}

Watch::~Watch() {
    lua_State* stack = running;
    running = outer;
    if (!isStopping) return;
    lua_sethook(stack, nullptr, 0, 0);
    if (outer) lua_sethook(outer, stop, LUA_MASKCOUNT, 1); // the whole chain of calls goes
    else isStopping = false;
}

} // namespace lua
