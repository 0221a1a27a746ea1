#include "support/temporary_folder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>

namespace fs = std::filesystem;

namespace {

const fs::path FOLDER = "tests/scenarios";

std::vector<std::string> scenarios() {
    std::vector<std::string> names;
    for (const fs::directory_entry& file : fs::directory_iterator(FOLDER))
        if (file.path().extension() == ".txt") names.push_back(file.path().stem());
    std::ranges::sort(names);
    return names;
}

// Plays a scenario in a program of its own, as ./drive does. If a folder has the scenario's name, what it
// holds lies beside the game: mods, for example.
struct ScenarioTest : testing::TestWithParam<std::string> {
    ScenarioTest() {
        if (fs::exists(FOLDER / GetParam()))
            fs::copy(FOLDER / GetParam(), folder.path, fs::copy_options::recursive);
        fs::create_directory_symlink(fs::absolute("assets"), folder.path / "assets");
    }
    TemporaryFolder folder;
};

TEST_P(ScenarioTest, Plays) {
    fs::path drive = fs::read_symlink("/proc/self/exe").parent_path() / "drive";
    fs::path scenario = fs::absolute(FOLDER / (GetParam() + ".txt"));
    std::string command =
        "cd " + folder.path.string() + " && \"" + drive.string() + "\" \"" + scenario.string() + "\" 2>&1";
    FILE* program = popen(command.c_str(), "r");
    std::string output;
    for (int letter; (letter = std::fgetc(program)) != EOF;) output += char(letter);
    EXPECT_EQ(pclose(program), 0) << output;
}

INSTANTIATE_TEST_SUITE_P(, ScenarioTest, testing::ValuesIn(scenarios()),
                         [](const auto& test) { return test.param; });

} // namespace
