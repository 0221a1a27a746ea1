/*
 * Runs the file dialog against a shell script that takes the place of zenity, and checks both the
 * answer that comes back and the arguments that went out. install() writes the script into a
 * temporary folder at the front of PATH, and ask() opens the dialog and polls it until there is an
 * answer.
 */
#include "platform/window/file_dialog_program.h"
#include "support/temporary_folder.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

using namespace platform;
namespace fs = std::filesystem;

// A stand-in for the desktop's dialog, which writes down its arguments.
struct FileDialogProgramTest : testing::Test {
    FileDialogProgramTest() {
        // `oldPath` and `folder` are members and so are ready before this body runs; the old value
        // has to be read before PATH changes.
        setenv("PATH", (folder.path.string() + ":" + oldPath).c_str(), true);
        unsetenv("XDG_CURRENT_DESKTOP");
    }
    ~FileDialogProgramTest() override { setenv("PATH", oldPath.c_str(), true); }
    void install(const std::string& name, const std::string& lines) {
        // The script first writes its arguments to `words`, one to a line, and then runs `lines`,
        // which decide its output and exit code.
        std::ofstream(folder.path / name)
            << "#!/bin/sh\nprintf '%s\\n' \"$@\" > " << folder.path.string() << "/words\n"
            << lines;
        fs::permissions(folder.path / name, fs::perms::owner_all);
    }
    Event ask(const FileQuestion& question) {
        std::unique_ptr<FileDialogProgram> dialog = FileDialogProgram::open(question, true);
        std::optional<Event> answer;
        while (!answer) answer = dialog->answer();
        return *answer;
    }
    const std::string oldPath = std::getenv("PATH");
    TemporaryFolder folder;
};

TEST_F(FileDialogProgramTest, GivesEveryOutcome) {
    struct {
        const char *lines, *path;
        int failed;
    } programs[] = {{"echo '/a b/it'\\''s.json'", "/a b/it's.json", 0}, {"exit 1", "", 0}, {"exit 5", "", 1}};
    for (const auto& program : programs) {
        install("zenity", program.lines);
        const Event answer = ask({folder.path.string(), "x.json", "json"});
        EXPECT_EQ(answer.text, program.path);
        EXPECT_EQ(answer.code, program.failed) << program.lines;
    }
}

TEST_F(FileDialogProgramTest, HandsNamesOverAsTheyAre) {
    install("zenity", "");
    ask({folder.path.string(), "$(rm -rf x) --help; `id`", "json"});
    std::ifstream words(folder.path / "words");
    std::string first, second;
    std::getline(words, first);
    std::getline(words, second);
    // A shell in between would have run the `$(...)` and the backticks or split the name at its
    // spaces; here it must arrive as one argument.
    EXPECT_EQ(second, "--filename=" + folder.path.string() + "/$(rm -rf x) --help; `id`");
}
