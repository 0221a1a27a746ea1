#include "runtime/script_call.h"

#include "platform/background.h"
#include "runtime/error.h"
#include "runtime/script_rights.h"

#include <algorithm>
#include <csignal>
#include <ctime>
#include <pthread.h>
#include <sys/resource.h>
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
        thread = std::jthread([this](const std::stop_token& end) { watch(end); });
    }
    static void start() {
        static Watchdog watchdog;
        (void)watchdog;
    }

  private:
    static constexpr int SIGNAL = SIGURG; // nobody else uses it
    static constexpr double TICK = 0.1;
    static constexpr double LONGEST_FRAME = 3; // times what a script may take: songs open in one frame

    enum class About { call, crowd, frame }; // a crowd: of short calls

    static void endScript(int) { // on the game's thread, so neither call nor frame can end meanwhile
        const bool isSameFrame = ScriptCall::frames == frame;
        const bool isSame = about == About::call    ? ScriptCall::turns == call
                            : about == About::crowd ? isSameFrame && ScriptCall::turns % 2
                                                    : isSameFrame;
        if (isSame) ScriptCall::end(ScriptCall::TOO_LONG), hasEnded = true;
    }

    double workOfGame() const {
        timespec time;
        clock_gettime(clock, &time);
        return double(time.tv_sec) + double(time.tv_nsec) * 1e-9 + ScriptCall::slept;
    }

    void watch(const std::stop_token& end) {
        double before = workOfGame();
        while (platform::pause(end, std::chrono::duration<double>(TICK))) {
            const double now = workOfGame(), worked = now - std::exchange(before, now);
            watchScripts(worked);
            watchCrowds(worked);
            watchFrames(worked);
        }
    }

    // Calls that end between two looks are no burden. All others are added up, because a script that takes
    // some seconds of every frame stops the game as well. Whoever comes after one that was ended has less
    // time, or a hundred of them would take a quarter of an hour.
    void watchScripts(double worked) {
        // Whoever sets another limit begins anew.
        if (const double longest = ScriptCall::longest; longest != measure)
            measure = longest, held = crowd = 0, patience = 1;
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
        crowd = 0;
        send(About::call);
    }

    // Thousands of short calls in each frame, as of timers, stop the game too: whichever runs has to end.
    void watchCrowds(double worked) {
        if (hasEnded.exchange(false)) crowd = 0;
        const bool isInFrame = frame % 2 && ScriptCall::frames == frame,
                   goesOn = isInFrame && ScriptCall::turns % 2;
        crowd = goesOn ? crowd + worked : std::max(0.0, crowd - TICK);
        if (crowd > ScriptCall::longest) send(About::crowd);
    }

    void watchFrames(double worked) {
        const unsigned now = ScriptCall::frames;
        frameWork = now == frame ? frameWork + worked : 0;
        frame = now;
        if (frameWork > ScriptCall::longest * LONGEST_FRAME) send(About::frame);
    }

    void send(About what) {
        about = what;
        pthread_kill(game, SIGNAL);
    }

    inline static std::atomic<unsigned> call = 0, frame = 0; // that are being timed
    inline static std::atomic<About> about = About::call;
    inline static std::atomic<bool> hasEnded = false;
    unsigned ended = 0; // a call
    double held = 0, crowd = 0, frameWork = 0, patience = 1, measure = 0;
    const pthread_t game;
    clockid_t clock;
    std::jthread thread; // the last: it uses the others
};

// Functions inside sort() or string.gsub, without end, eat more stack than a program has as a rule. With this
// much, the limits of the machines come first. Gives the part that may be taken when a script is called: what
// it calls itself needs the rest. Whoever allows the program more gets deeper: the sanitizers need it.
static size_t allowDeepCalls() {
    constexpr rlim_t NEEDED = 120 << 20, MOST = 1000 << 20;
    rlimit stack;
    if (getrlimit(RLIMIT_STACK, &stack) != 0) return 0;
    if (stack.rlim_cur < NEEDED) {
        stack.rlim_cur = std::min(NEEDED, stack.rlim_max);
        setrlimit(RLIMIT_STACK, &stack);
    }
    return std::min(MOST, stack.rlim_cur) / 4;
}

ScriptCall::ScriptCall() {
    static const size_t deepest = allowDeepCalls();
    const char* here = static_cast<const char*>(__builtin_frame_address(0));
    if (depth == 0) outermost = here;
    if (size_t(outermost - here) > deepest) raise("Scripts call each other too deeply");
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

bool ScriptCall::isFinal(const String& error) {
    return error.endsWith(TOO_LONG) || error.endsWith(TOO_MUCH) || error.endsWith(TOO_MANY);
}

void ScriptCall::needPlaceAfter(int waiting) {
    constexpr int MOST = 200'000; // of scripts: the game finds room for its own
    if (waiting < MOST || !ScriptRights::areLimited()) return;
    if (isRunning()) end(TOO_MANY);
    raise(TOO_MANY);
}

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
