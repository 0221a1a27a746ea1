/*
 * Checks that a stack trace names the right source lines, and that a crash is reported before the
 * process ends with code 1. The trace is taken through an inlined and a normal call whose line
 * numbers are noted beforehand. Crashes are caused on purpose in child processes, with handlers
 * that print, crash themselves or hang.
 */
#include "platform/backtrace.h"
#include "platform/fault_handler.h"

#include <gtest/gtest.h>

#include <csignal>
#include <cstdio>
#include <unistd.h>

using namespace platform;

[[gnu::always_inline]] static inline Backtrace inlined() { return Backtrace::here(); }
[[gnu::noinline]] static Backtrace called(int& line) {
    // Holds the number of the next line, so the call to inlined() must stay directly below;
    // `callersLine` in the test depends on its neighbour in the same way.
    line = __LINE__ + 1;
    Backtrace trace = inlined();
    return trace;
}

TEST(Backtrace, NamesFilesAndLinesInlinedCallsIncluded) {
    int line = 0, callersLine = __LINE__ + 1;
    std::vector<SourceLine> lines = called(line).lines();
    std::vector<std::string> texts;
    for (const SourceLine& entry : lines)
        if (entry.file == "backtrace_test.cpp") texts.push_back(toText(entry));
    ASSERT_GE(texts.size(), 3u);
    EXPECT_EQ(texts[1], "backtrace_test.cpp (line " + std::to_string(line) + ")");
    EXPECT_EQ(texts[2], "backtrace_test.cpp (line " + std::to_string(callersLine) + ")");
    EXPECT_TRUE(Backtrace().lines().empty());
}

static void report(const char* reason, const Backtrace& stack) {
    std::vector<SourceLine> lines = stack.lines();
    std::fprintf(stderr, "%s at %s in %s\n", reason, toText(lines.at(0)).c_str(), lines[0].function.c_str());
}

[[gnu::noinline]] static int endless(volatile int* depth) {
    if (*depth < 0) return 0;
    // The volatile local, passed on by address and read again after the call, keeps the recursion
    // from being turned into a loop, so the stack really runs out.
    volatile int here = *depth + 1;
    return endless(&here) + here;
}
[[gnu::noinline]] static void writeToNull() { *static_cast<volatile int*>(nullptr) = 1; }

static void overflow() {
    volatile int start = 0;
    endless(&start);
}
static void fail(const char*, const Backtrace&) { writeToNull(); }
static void hang(const char*, const Backtrace&) {
    std::raise(SIGALRM); // the ten seconds are over
    for (;;) pause();
}

TEST(FaultHandlerDeathTest, ReportsWhereItHappenedAndEndsTheProcess) {
    struct {
        void (*fault)();
        FaultHandler handler;
        const char* report;
    } cases[] = {
        {writeToNull, report, "Segmentation fault at backtrace_test.cpp \\(line [0-9]+\\) in writeToNull"},
        {overflow, report, "Segmentation fault at backtrace_test.cpp \\(line [0-9]+\\) in endless"},
        {std::abort, report, "Aborted at backtrace_test.cpp"},
        {writeToNull, fail, ""},
        {writeToNull, hang, ""},
    };
    // The handler is set inside the child process and leaves the test's own process alone. An
    // empty pattern matches whatever is printed, so for `fail` and `hang` just the exit code
    // counts.
    for (auto& [fault, handler, report] : cases)
        EXPECT_EXIT((setFaultHandler(handler), fault()), testing::ExitedWithCode(1), report);
}
