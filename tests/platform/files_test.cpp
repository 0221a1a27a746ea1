/*
 * Checks the file layer on real folders: how names are matched regardless of letter case, how
 * writes and errors behave, and what a running script may touch. Each fixture enters a fresh
 * `game` folder, and make() sets up files without using the layer under test. The door tests
 * assign `scriptHome` from homeOf() to act as a script and set it to null to act as the player.
 * That pointer and `contentNames` are shared by the whole process, so the fixture resets both when
 * it goes.
 */
#include "platform/files/files.h"
#include "support/temporary_folder.h"

#include <gtest/gtest.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <sys/resource.h>
#include <sys/stat.h>
#include <thread>

namespace files = platform::files;
namespace fs = std::filesystem;

// Every test works in an empty folder of its own, as the game does in its folder.
struct Files : testing::Test {
    Files() { folder.enter("game"); }
    TemporaryFolder folder;

    // Past the file layer, as an unpacker or an editor would.
    static void make(const fs::path& path, const std::string& text = "") {
        if (path.has_parent_path()) fs::create_directories(path.parent_path());
        std::ofstream(path, std::ios::binary) << text;
    }
};

TEST_F(Files, AreFoundInAnyLetterCase) {
    // Two files that differ just in case: ICON.png matches neither exactly, and Icon.png is taken
    // because `I` sorts before `i`. The third file lies in a twin of the folder, so a search that
    // stops at the exactly named `images` would miss it.
    make("mods/Cool Mod/images/Icon.png", "1");
    make("mods/Cool Mod/images/icon.png", "2");
    make("mods/Cool Mod/Images/only here.png", "3");
    make("mods/Cool Mod/songs/Ünïted Беат.json", "4");
    struct {
        std::string path, contents;
    } cases[] = {
        {"mods/Cool Mod/images/icon.png", "2"}, // the exact name wins
        {"mods/Cool Mod/images/ICON.png", "1"}, // then the first in order
        {"Mods\\cool mod\\images/Icon.png", "1"},
        {"./mods/../MODS//cool mod/images/icon.png", "2"},
        {fs::current_path() / "MODS/cool mod/images/icon.png", "2"},
        {"mods/cool mod/images/Only Here.png", "3"}, // in the folder's twin
        {"mods/Cool Mod/songs/ÜNÏTED беат.json", "4"},
        {"mods/Cool Mod/songs/U\u0308ni\u0308ted Беат.json", "4"}, // as Macs write it
    };
    for (auto& [path, contents] : cases) {
        EXPECT_TRUE(files::exists(path)) << path;
        EXPECT_EQ(files::read(path), contents) << path;
    }
    for (const char* missing : {"", "mods/icon.png", "mods/Cool Mod/images/icon.png/x", "mods/Cool Mod/image",
                                "mods/Cool Mod/I\u0307mages/icon.png"})
        EXPECT_FALSE(files::exists(missing)) << missing;
    EXPECT_EQ(files::fullPath("MODS/cool mod/images"), fs::canonical("mods/Cool Mod/images"));
}

TEST_F(Files, ChangedFoldersAreSeenAtOnce) {
    fs::create_directory("mods");
    // Files come and go here faster than a folder's timestamp may change, so a listing trusted on
    // its timestamp alone could give an old answer.
    for (int round = 0; round < 200; round++) {
        std::string name = "Song" + std::to_string(round);
        EXPECT_FALSE(files::exists("mods/SONG" + std::to_string(round)));
        make("mods/" + name);
        EXPECT_TRUE(files::exists("mods/SONG" + std::to_string(round)));
        fs::remove("mods/" + name);
        EXPECT_FALSE(files::exists("mods/SONG" + std::to_string(round)));
    }
    // Also once the folder has been quiet long enough for its listing to be kept.
    std::this_thread::sleep_for(std::chrono::milliseconds(80));
    EXPECT_FALSE(files::exists("mods/LATE"));
    make("mods/Late");
    EXPECT_TRUE(files::exists("mods/LATE"));
}

TEST_F(Files, FoldersAreListedByNameIgnoringCase) {
    for (const char* name : {"b", "A", "a", "C", ".hidden"}) make(fs::path("songs") / name);
    // Names that are equal but for case fall back to their exact order, so `A` stands before `a`,
    // and both before `b` and `C`.
    EXPECT_EQ(files::list("Songs"), (std::vector<std::string>{".hidden", "A", "a", "b", "C"}));
    EXPECT_THROW(files::list("songs/A"), files::Error);
    EXPECT_THROW(files::list("nothing"), files::Error);
}

TEST_F(Files, WritingReplacesTheFileThatIsFound) {
    make("saves/Score.json", "old");
    // The length of 6 is given because the text holds a zero byte, at which a plain literal would
    // be cut off. The file keeps the name it has on disk, as the listing below shows.
    files::write("Saves\\score.json", std::string("new\0\r\n", 6));
    EXPECT_EQ(files::read("saves/Score.json"), std::string("new\0\r\n", 6));
    files::write("SAVES/Other.json", "");
    EXPECT_EQ(files::list("saves"), (std::vector<std::string>{"Other.json", "Score.json"}));

    files::createFolder("saves/New/Deep");
    files::createFolder("saves/new/deep");
    files::rename("saves/other.json", "saves/new/Deep/other.json");
    // Source and target are the same file when case is ignored, yet the new spelling must reach
    // the disk.
    files::rename("saves/new/deep/other.json", "saves/new/deep/OTHER.json");
    EXPECT_TRUE(fs::exists("saves/New/Deep/OTHER.json"));
    files::remove("saves/new/deep/other.JSON");
    EXPECT_TRUE(files::list("saves/New/Deep").empty());
}

TEST_F(Files, AFailedWriteLeavesTheOldFileAndIsReported) {
    make("save.json", "precious");
    // Going over the size limit would end the process with this signal; ignored, it lets the write
    // fail with an error instead.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit before, full;
    getrlimit(RLIMIT_FSIZE, &before);
    full = before;
    // Just the soft limit is lowered, so it can be raised again afterwards. Of the 5000 bytes at
    // most 1000 fit, which makes the write fail part of the way.
    full.rlim_cur = 1000; // as on a disk that runs full half-way
    setrlimit(RLIMIT_FSIZE, &full);
    EXPECT_THROW(files::write("save.json", std::string(5000, 'x')), files::Error);
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, SIG_DFL);
    EXPECT_EQ(files::read("save.json"), "precious");
    // The listing also proves that the failed write left no half-written file behind.
    EXPECT_EQ(files::list("."), std::vector<std::string>{"save.json"});

    EXPECT_THROW(files::write("no folder/save.json", ""), files::Error);
    EXPECT_THROW(files::write(".", ""), files::Error);
    EXPECT_THROW(files::write("/dev/null", ""), files::Error);
}

TEST_F(Files, ErrorsNameThePathAndTheReason) {
    try {
        files::read("mods/gone.json");
        FAIL();
    } catch (const files::Error& error) {
        EXPECT_STREQ(error.what(), "mods/gone.json: No such file or directory");
    }
    fs::create_directory("mods");
    EXPECT_THROW(files::read("mods"), files::Error);
    EXPECT_THROW(files::remove("mods"), files::Error);
    // Opening a pipe that has no writer would wait for one, so read() must refuse it rather than
    // hang the test.
    ASSERT_EQ(mkfifo("pipe", 0600), 0);
    EXPECT_THROW(files::read("pipe"), files::Error);
}

// Judges the name alone, without looking at the disk. A part that is exactly `..` is refused even
// where the path would stay inside, as in `a/..`, while `...` and `..a` are plain names. A colon
// counts after a single leading letter, so `what: a song` passes and `c:etc` does not.
TEST(FileNames, FromContentStayInTheirFolder) {
    for (const char* name :
         {"", "stage", "week/stage", "week\\stage", "...", "a..b", "..a/b", "what: a song"})
        EXPECT_TRUE(files::isContained(name)) << name;
    for (const char* name :
         {"/etc", "\\etc", "C:/etc", "c:etc", "..", "../x", "a/../../x", "a\\..\\x", "a/.."})
        EXPECT_FALSE(files::isContained(name)) << name;
}

struct ContentDoor : Files {
    ContentDoor() {
        files::contentNames = {.sharedFolders = {"data", "images", "scripts", "songs"},
                               .scriptEndings = {"lua", "hx"},
                               .companions = {"images/*.xml", "songs/*.xml"}};
    }
    ~ContentDoor() override {
        files::scriptHome = nullptr;
        files::contentNames = {};
    }
};

TEST_F(ContentDoor, ScriptsReadTheContentAndWriteBelowTheirMod) {
    make("../outside/secret", "secret");
    // This folder's path begins with the same letters as that of `game`, so a check that merely
    // compares the start of the text would let it through.
    make("../game twin/secret", "secret");
    make("../disk/Cool Mod/a.txt");
    make("../disk/Other/a.txt");
    make("../code/pack.json");
    make("../code/a.txt");
    make("assets/songs/a.txt");
    make("assets/week1/songs/b.txt");
    make("pack.json");
    make("play");
    make("modsList.txt");
    // Links placed below `Mods` really lie in `../disk`, so their relative targets start from
    // there.
    fs::create_directory_symlink("../disk", "Mods"); // on another disk
    fs::create_directory_symlink("../outside", "Mods/Door");
    // This target holds a pack.json and is accepted as a mod, unlike `Door`. The link to the
    // game's own folder below is refused although that has a pack.json too.
    fs::create_directory_symlink("../code", "Mods/Mine"); // as its author has it
    fs::create_directory_symlink("../outside", "../code/door");
    fs::create_directory_symlink(fs::current_path(), "Mods/game");
    // The target does not exist yet, so writing through this link would create a file outside.
    fs::create_symlink("../outside/not yet", "Mods/trap");
    fs::create_symlink("a.txt", "Mods/Cool Mod/harmless");
    ASSERT_EQ(mkfifo("Mods/pipe", 0600), 0);

    // `Nothing` means both uses are refused, `Reads` that just reading is granted, and `Writes`
    // that both are. Outside its own mod a script may add new files but not change those already
    // there, nor add scripts, companions or files that share a name with the game's own content.
    enum Answer { Nothing, Reads, Writes };
    const struct {
        std::string path;
        Answer answer;
    } cases[] = {
        {"mods/cool mod/a.txt", Writes},
        {"mods/cool mod/new", Writes},
        {"mods/cool mod/new.lua", Writes},
        {"mods\\Cool Mod/../Cool Mod/harmless", Writes},
        {"mods/new.txt", Writes},
        {"mods/new.LUA", Reads},
        {"mods/other/a.txt", Reads},
        {"mods/other/new.txt", Writes},
        {"mods/other/new.hx", Reads},
        {"mods/songs/a.txt", Reads}, // would stand before the game's own
        {"mods/other/songs/B.txt", Reads},
        {"mods/songs/c.txt", Writes},
        {"mods/Songs/cool/C.XML", Reads}, // would tell the game how to play its own
        {"mods/İmages/c.xml", Reads},
        {"mods/other/songs/c.xml", Reads},
        {"mods/mine/a.txt", Reads},
        {"mods/mine/new.txt", Writes},
        {"mods/mine/door/secret", Nothing},
        {"mods/game/play", Nothing},
        {"assets/songs/a.txt", Reads},
        {"assets/songs/new", Reads},
        {"mods", Reads},
        {"assets/songs", Reads},
        {"assets/new", Reads},
        {"modslist.txt", Reads},
        {"play", Nothing},
        {"new", Nothing},
        {".", Nothing},
        {"", Nothing},
        {"..", Nothing},
        {"/", Nothing},
        {"/etc/passwd", Nothing},
        {"mods/../play", Nothing},
        {"mods/cool mod/../../play", Nothing},
        {"mods/door/secret", Nothing},
        {"mods\\door\\new", Nothing},
        {"mods/trap", Nothing},
        {"mods/pipe", Nothing},
        {"../game twin/secret", Nothing},
        {"mods/../../outside/secret", Nothing},
        {std::string("mods/cool mod/a.txt\0", 20), Nothing},
    };
    auto isGranted = [](const std::string& path, files::Use use) {
        try {
            files::passage(path, use);
            return true;
        } catch (const files::Error&) {
            return false;
        }
    };
    files::scriptHome = files::homeOf("mods/Cool Mod/a.txt");
    // Each path is tried as it stands and joined to the current folder, and both must get the same
    // answer. Joining leaves an absolute path like /etc/passwd unchanged.
    for (const auto& [path, answer] : cases)
        for (const std::string& place : {path, (fs::current_path() / path).string()}) {
            EXPECT_EQ(isGranted(place, files::Use::Read), answer != Nothing) << place;
            EXPECT_EQ(isGranted(place, files::Use::Write), answer == Writes) << place;
        }
    EXPECT_FALSE(files::exists("play"));
    EXPECT_THROW(files::read("play"), files::Error);
    EXPECT_THROW(files::list("."), files::Error);
    EXPECT_THROW(files::write("play", ""), files::Error);
    EXPECT_THROW(files::remove("play"), files::Error);
    // A rename is checked at both ends: here the source is allowed and the target is not, and in
    // the next line it is the other way round.
    EXPECT_THROW(files::rename("mods/Cool Mod/a.txt", "play"), files::Error);
    EXPECT_THROW(files::rename("play", "mods/Cool Mod/a.txt"), files::Error);
    EXPECT_THROW(files::createFolder("new"), files::Error);
    files::scriptHome = nullptr;
    files::write("play", "new");
    EXPECT_EQ(files::read("play"), "new");
    EXPECT_FALSE(files::exists("mods/../../outside/secret")); // a name that content might bring
}

TEST_F(ContentDoor, KnowsWhatBelongsToAScript) {
    make("../code/pack.json");
    for (const char* script : {"mods/Cool Mod/scripts/a.lua", "mods/Cool Mod/a.lua", "mods/scripts/a.lua",
                               "mods/data/song/a.lua", "mods/a.lua", "assets/data/song/a.lua"})
        make(script);
    make("../code/scripts/a.lua");
    // Here `mods` is a real folder inside `game`, so the link has to climb two levels to reach
    // `code`.
    fs::create_directory_symlink("../../code", "mods/Mine");
    const std::string here = fs::current_path();
    // The home is the mod's real folder, with links followed and the case taken from the disk.
    // Scripts that lie directly in `mods` or in `mods/scripts`, those in `assets` and missing ones
    // have an empty home.
    const std::pair<const char*, std::string> cases[] = {
        {"mods/cool mod/scripts/a.lua", here + "/mods/Cool Mod"},
        {"mods/Cool Mod/a.lua", here + "/mods/Cool Mod"},
        {"mods/Mine/scripts/a.lua", fs::path(here).parent_path().string() + "/code"},
        {"mods/data/song/a.lua", here + "/mods/data/song"},
        {"mods/scripts/a.lua", ""},
        {"mods/a.lua", ""},
        {"assets/data/song/a.lua", ""},
        {"mods/gone.lua", ""},
    };
    for (const auto& [script, home] : cases) EXPECT_EQ(*files::homeOf(script), home) << script;
}

// What scripts have added to `mods` is theirs at every later start, until the player writes it.
TEST_F(ContentDoor, RemembersWhatScriptsHaveAdded) {
    make("mods/chart.json", "the player's");
    make("mods/Cool Mod/scripts/a.lua");
    make("mods/Other/a.txt");
    const auto isWritten = [](const char* file, const char* text) {
        try {
            files::write(file, text);
            return true;
        } catch (const files::Error&) {
            return false;
        }
    };
    files::scriptHome = files::homeOf("mods/Cool Mod/scripts/a.lua");
    EXPECT_FALSE(isWritten("mods/chart.json", "mine"));
    EXPECT_TRUE(isWritten("mods/progress.txt", "1"));
    // The file exists by now, but a script added it, so it may be written again, unlike the
    // player's chart.json.
    EXPECT_TRUE(isWritten("mods/progress.txt", "2"));
    // Had this been allowed, a script could enter chart.json as its own and then overwrite it.
    EXPECT_FALSE(isWritten("mods/.added-by-scripts", "+chart.json\n"));
    EXPECT_TRUE(isWritten("mods/Other/code.txt", "..."));
    // Without the record the home would be `mods/Other`, and text written by one mod's script
    // would run with the rights of another mod.
    EXPECT_EQ(*files::homeOf("mods/Other/code.txt"), ""); // for whoever runs it as a script
    files::createFolder("mods/new/folder");
    // The record has to follow the file to its new name, or the script could not remove it there.
    files::rename("mods/progress.txt", "mods/new/folder/progress.txt");
    files::remove("mods/new/folder/progress.txt");
    files::removeFolder("mods/new/folder");
    EXPECT_THROW(files::rename("mods/Cool Mod/scripts", "mods/scripts"), files::Error); // would run there
    EXPECT_TRUE(isWritten("mods/progress.txt", "3"));
    files::scriptHome = nullptr;
    // Writing without a script home makes the file the player's, so the same script is refused
    // when it comes back.
    EXPECT_TRUE(isWritten("mods/progress.txt", "by hand"));
    files::scriptHome = files::homeOf("mods/Cool Mod/scripts/a.lua");
    EXPECT_FALSE(isWritten("mods/progress.txt", "4"));
}
