/*
 * Saves a text through FileReference while the host stands in for the player, and checks which
 * event is heard and what lies on disk. The answer is laid down in the host before the save, and
 * the event comes in a later frame, never inside the call. Where the desktop offers no dialog, the
 * game shows its own and holds its updates until that is closed.
 */
#include "openfl/net/FileReference.h"
#include "platform/files/files.h"
#include "support/temporary_folder.h"
#include "support/test_game.h"

#include <gtest/gtest.h>

using openfl::net::FileReference;

struct FileReferenceTest : testing::Test {
    // What the player gets to hear after saving.
    std::string save(const std::string& answer, const char* text = "new") {
        std::string heard;
        Ref<FileReference> file = make<FileReference>();
        // The names are joined in the order heard, so a second event would show up as a longer
        // string.
        for (const char* event : {"complete", "cancel", "ioError"})
            file->addEventListener(event, [&heard, event] { heard += event; });
        game.host().files = {answer};
        file->folder = folder.path.string();
        file->save(text, "fox.json");
        EXPECT_EQ(heard, "") << "before the call has returned";
        game.frame();
        return heard;
    }
    std::string read(const char* name) { return platform::files::read((folder.path / name).string()); }

    TestGame game;
    TemporaryFolder folder;
};

TEST_F(FileReferenceTest, WritesWhatTheDialogAnswers) {
    // The answer has no ending, so the one of the proposed name fox.json is added: owl becomes
    // owl.json.
    EXPECT_EQ(save((folder.path / "owl").string()), "complete"); // the ending is added
    EXPECT_EQ(read("owl.json"), "new");
    EXPECT_EQ(save(""), "cancel");
    EXPECT_EQ(save((folder.path / "missing/owl.json").string()), "ioError");

    game.host().answers = {true};
    EXPECT_EQ(save((folder.path / "owl").string(), "newer"), "complete"); // after a question
    EXPECT_EQ(read("owl.json"), "newer");
    // Counts the messages of the whole test, so the first three saves asked nothing.
    EXPECT_EQ(game.host().messages.size(), 1u);
}

TEST_F(FileReferenceTest, GameStandsStillUntilTheAnswer) {
    int seen = 0;
    struct Counter : flixel::FlxBasic {
        explicit Counter(int& frames) : frames(frames) {}
        void update(double) override { ++frames; }
        int& frames;
    };
    game.add(make<Counter>(seen));
    make<FileReference>()->save("text", "fox.json"); // no dialog on this desktop: the game shows its own
    game.frames(5);
    EXPECT_EQ(seen, 0);
    game.press("ESCAPE");
    game.frame();
    EXPECT_GT(seen, 0);
}
