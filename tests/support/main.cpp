#include "platform/fault_handler.h"
#include "platform/files/files.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>

// Ends with the name of the test that crashed, as the tests after it can't run any more.
static void onFault(const char* reason, const platform::Backtrace& stack) {
    const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info();
    for (const platform::SourceLine& line : stack.lines())
        std::printf("    %s\n", platform::toText(line).c_str());
    std::printf("[ CRASHED  ] %s.%s: %s\n", test ? test->test_suite_name() : "outside",
                test ? test->name() : "a test", reason);
    std::fflush(stdout);
}

int main(int count, char** arguments) {
    // Tests name files as seen from the project's folder, which holds that of the program.
    std::filesystem::current_path(platform::files::programFolder() + "/..");
    setenv("FONTCONFIG_FILE", std::filesystem::absolute("tests/support/fonts.conf").c_str(), true);
    testing::InitGoogleTest(&count, arguments);
    platform::setFaultHandler(onFault);
    return RUN_ALL_TESTS();
}
