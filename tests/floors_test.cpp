/*
 * Holds the folders of source and engine to the floors that ARCHITECTURE.md gives them: a folder
 * may include from its own floor or a lower one of the same house. readFloors turns the tables
 * into a map from folder to number, and forEachMatch feeds the matching lines of the code to a
 * check. Paths are relative, so the tests have to run in the folder that holds ARCHITECTURE.md,
 * source and engine.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>

namespace fs = std::filesystem;

namespace {

using Floors = std::map<std::string, int>;

// One cell may name several folders between backticks, and they share the floor. The key keeps its
// closing slash; a folder named twice keeps the later floor.
void addFolders(const std::string& places, int floor, Floors& floors) {
    static const std::regex FOLDER("`([^`]*/)`");
    for (std::sregex_iterator folder(places.begin(), places.end(), FOLDER), end; folder != end; ++folder)
        floors[(*folder)[1]] = floor;
}

// "source/menus/" -> 7, as the first table of ARCHITECTURE.md says; "engine/lua/" -> 4, its row from below in
// the second one.
Floors readFloors() {
    static const std::regex FLOOR(R"(\| (\d) \| ([^|]*) \|.*)"), ROOM(R"(\| (`[a-z]+/`[^|]*) \|.*)");
    Floors floors;
    std::vector<std::string> rooms;
    std::ifstream text("ARCHITECTURE.md");
    std::smatch row;
    for (std::string line; std::getline(text, line);) {
        if (std::regex_match(line, row, FLOOR)) addFolders(row[2], std::stoi(row[1]), floors);
        else if (std::regex_match(line, row, ROOM)) rooms.insert(rooms.begin(), row[1]);
    }
    for (size_t i = 0; i < rooms.size(); ++i) {
        Floors folders;
        addFolders(rooms[i], int(i + 1), folders);
        for (auto [folder, floor] : folders) floors["engine/" + folder] = floor;
    }
    return floors;
}

void forEachMatch(const fs::path& folder, const std::regex& pattern, auto check) {
    // Folders turn up here too, but reading them gives no lines. Of each line only the first match
    // counts.
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(folder)) {
        std::ifstream code(file.path());
        std::smatch found;
        for (std::string line; std::getline(code, line);)
            if (std::regex_search(line, found, pattern))
                check(found[1].str(), file.path().string() + ": " + line);
    }
}

struct FloorsTest : testing::TestWithParam<const char*> {};

TEST_P(FloorsTest, EachIncludesOnlyWhatStandsBelow) {
    const std::string house = GetParam();
    const Floors floors = readFloors();
    for (const fs::directory_entry& folder : fs::directory_iterator(house)) {
        if (!folder.is_directory()) continue;
        const std::string name = folder.path().string() + "/";
        // Stops at the first folder without a floor, which also keeps floors.at(name) below from
        // throwing.
        ASSERT_TRUE(floors.contains(name)) << name << " has no place in ARCHITECTURE.md";
        forEachMatch(folder, std::regex("^#include \"(\\w+/)"),
                     [&](const std::string& what, const std::string& where) {
                         // "menus/X.h" within source is looked up as "source/menus/". What is not
                         // a folder of the same house is not found and passes.
                         auto included = floors.find(house + "/" + what);
                         if (included != floors.end()) EXPECT_LE(included->second, floors.at(name)) << where;
                     });
    }
}

INSTANTIATE_TEST_SUITE_P(, FloorsTest, testing::Values("source", "engine"));

// Screens are opened by their names, also those of higher floors. Everything else has a header.
TEST(Floors, OnlyScreensAreFoundByTheirNames) {
    // The raw string needs a delimiter of its own, because the pattern contains a bracket followed
    // by a quote.
    static const std::regex BY_NAME(R"re(Class::resolve\("([\w.]+)"\))re"),
        SCREEN(R"(.*(State|[Ss]ubstate|SubState))");
    for (const fs::directory_entry& folder : fs::directory_iterator("source"))
        if (folder.is_directory())
            forEachMatch(folder, BY_NAME, [](const std::string& name, const std::string& where) {
                EXPECT_TRUE(std::regex_match(name, SCREEN)) << where;
            });
}

} // namespace
