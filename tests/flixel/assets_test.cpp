/*
 * Checks how assets are found by id and type, how absent ones are reported, and that a future
 * passes on a single result. The fixture moves into a temporary folder and fills it with small
 * files, which the lookups then read through relative paths.
 */
#include "openfl/utils/Assets.h"
#include "platform/files/files.h"
#include "support/temporary_folder.h"

#include <filesystem>
#include <gtest/gtest.h>

using openfl::utils::Assets;
namespace fs = std::filesystem;

// The order in the constructor matters: the folder is entered before anything is written, as the
// paths are relative, and the files are there before the libraries are registered.
struct AssetsTest : testing::Test {
    AssetsTest() {
        folder.enter();
        for (const char* path : {"assets/images/Icon.png", "assets/songs/one/Inst.ogg", "assets/data/list",
                                 "assets/data/a.json"}) {
            fs::create_directories(fs::path(path).parent_path());
            platform::files::write(path, "text");
        }
        Assets::registerLibraries();
    }
    TemporaryFolder folder;
};

TEST_F(AssetsTest, AreFoundByIdAndType) {
    struct Case {
        const char *id, *type;
        bool exists;
    };
    // Ids ignore case, folders don't count, and the type has to fit: a .png is no TEXT, but an
    // .ogg is found as MUSIC and as SOUND. A library before the colon narrows the search, so
    // "songs:" doesn't find a.json although the file exists.
    const Case cases[] = {
        {"assets/images/Icon.png", nullptr, true},
        {"assets/images/icon.png", "IMAGE", true},
        {"assets/images/Icon.png", "TEXT", false},
        {"assets/images", nullptr, false},
        {"assets/data/list", "TEXT", true},
        {"assets/songs/one/Inst.ogg", "MUSIC", true},
        {"songs:assets/songs/one/Inst.ogg", "SOUND", true},
        {"songs:assets/data/a.json", nullptr, false},
        {"nobody:assets/data/a.json", nullptr, false},
        {"data/a.json", nullptr, false},
        {nullptr, nullptr, false},
    };
    for (const Case& test : cases)
        EXPECT_EQ(Assets::exists(test.id, test.type), test.exists) << (test.id ? test.id : "null");
    EXPECT_EQ(Assets::list("TEXT").join(" "), "assets/data/a.json assets/data/list");
    // Written after the libraries were registered, and still found without registering again.
    platform::files::write("assets/data/new.txt", "");
    EXPECT_TRUE(Assets::exists("assets/data/new.txt"));
}

TEST_F(AssetsTest, AbsentOnesAreNamed) {
    EXPECT_EQ(Assets::getText("assets/data/a.json"), "text");
    // The plus turns each lambda into a plain function pointer, since the list needs a single
    // type.
    for (auto get : {+[](String id) { Assets::getText(id); }, +[](String id) { Assets::getImage(id); }}) {
        try {
            get("assets/nothing");
            ADD_FAILURE();
        } catch (const Error& error) {
            EXPECT_TRUE(error.message.contains("assets/nothing"));
        }
    }
    // The file exists but holds only "text", so the result is null and not an error.
    EXPECT_FALSE(Assets::getImage("assets/images/Icon.png")); // no picture at all
}

TEST_F(AssetsTest, FuturesReportOnce) {
    String told;
    Assets::loadSound("assets/nothing")->onError([&](String error) { told = error; });
    // The handler was attached after loadSound returned, and must have run by now without a frame
    // in between.
    EXPECT_TRUE(told.contains("assets/nothing"));
    int calls = 0;
    Ref<lime::app::Promise> promise = make<lime::app::Promise>();
    promise->future->onComplete([&](int value) { calls += value; });
    promise->complete(1)->complete(5)->error("late");
    promise->future->onComplete([&](int value) { calls += value; });
    // The first handler adds 1 and the late one gets the same 1. The 5 and the error come after
    // completion and reach nobody.
    EXPECT_EQ(calls, 2);
}
