#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>

namespace fs = std::filesystem;

namespace {

// "source/menus/" -> 7, as the first table of ARCHITECTURE.md says.
std::map<std::string, int> readFloors() {
    static const std::regex ROW(R"(\| (\d) \| ([^|]*) \|.*)"), FOLDER("`([^`]*/)`");
    std::map<std::string, int> floors;
    std::ifstream text("ARCHITECTURE.md");
    std::smatch row;
    for (std::string line; std::getline(text, line);) {
        if (!std::regex_match(line, row, ROW)) continue;
        const std::string places = row[2];
        for (std::sregex_iterator folder(places.begin(), places.end(), FOLDER), end; folder != end; ++folder)
            floors[(*folder)[1]] = std::stoi(row[1]);
    }
    return floors;
}

TEST(Floors, EachIncludesOnlyWhatStandsBelow) {
    const std::map<std::string, int> floors = readFloors();
    static const std::regex INCLUDE(R"re(#include "(\w+/).*)re");
    for (const fs::directory_entry& folder : fs::directory_iterator("source")) {
        if (!folder.is_directory()) continue;
        const std::string name = folder.path().string() + "/";
        ASSERT_TRUE(floors.contains(name)) << name << " has no floor in ARCHITECTURE.md";
        for (const fs::directory_entry& file : fs::recursive_directory_iterator(folder)) {
            std::ifstream code(file.path());
            std::smatch include;
            for (std::string line; std::getline(code, line);) {
                if (!std::regex_match(line, include, INCLUDE)) continue;
                auto included = floors.find("source/" + include[1].str());
                if (included != floors.end())
                    EXPECT_LE(included->second, floors.at(name)) << file.path() << ": " << line;
            }
        }
    }
}

} // namespace
