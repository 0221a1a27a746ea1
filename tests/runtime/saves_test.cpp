#include "flixel/util/FlxSave.h"
#include "platform/files/files.h"
#include "platform/headless_host.h"
#include "platform/log.h"
#include "runtime/saves.h"

#include <gtest/gtest.h>

namespace {

namespace files = platform::files;

struct Saves : testing::Test {
    Saves() {
        platform::setHost(&host);
        platform::setLogListener([](std::string_view line) { log += line; });
        log.clear();
    }
    ~Saves() override {
        platform::setLogListener(nullptr);
        platform::setHost(nullptr);
    }
    platform::HeadlessHost host;
    static inline std::string log;
};

TEST_F(Saves, KeepKindsAndOrder) {
    Record data{
        {"whole", 1},
        {"real", 1.0},
        {"exact", 0.1 + 0.2},
        {"endless", -1.0 / 0},
        {"text", "a\"\n♪"},
        {"list", Array<>{nullptr, true, 2.0}},
        {"map", Map<String, double>{{"x", 3.0}}},
        {"nearlyMap", Record{{"{map}", Record{{"a", 1}}}}},
        {"object", Function([] {})},
    };
    std::string file = saves::fileOf("slot", "studio/game");
    EXPECT_TRUE(saves::mark(file, data));
    EXPECT_EQ(saves::load(file)["whole"], Value(1)); // before it is written
    EXPECT_FALSE(files::exists(file));
    saves::writeMarked();
    Record read = saves::load(file);
    EXPECT_EQ(read["real"].kind(), Value::Kind::Float);
    EXPECT_EQ(read["whole"].kind(), Value::Kind::Int);
    EXPECT_EQ(read["exact"], data["exact"]);
    EXPECT_EQ(read["map"].kind(), Value::Kind::Map);
    EXPECT_FALSE(read.has("object"));
    EXPECT_NE(log.find("object"), std::string::npos);
    data.remove("object");
    EXPECT_EQ(Value(read).text(), Value(data).text());
}

TEST_F(Saves, HoldLiveReferencesUntilTheyAreReadAgain) {
    Ref<flixel::util::FlxSave> save = make<flixel::util::FlxSave>(), other = make<flixel::util::FlxSave>();
    EXPECT_FALSE(save->flush());
    EXPECT_TRUE(save->bind("keys", "studio"));
    Array<int> list{1};
    save->data.set("list", list);
    EXPECT_TRUE(save->flush());
    list.push(2);
    EXPECT_TRUE(other->bind("keys", "studio"));
    EXPECT_EQ(other->data["list"].text(), "[1,2]");
    list.push(3);
    EXPECT_EQ(other->data["list"].text(), "[1,2]");
    flixel::util::FlxSave::writeMarked();
    save->bind("keys", "studio");
    EXPECT_EQ(save->data["list"].text(), "[1,2,3]");
    EXPECT_TRUE(save->erase());
    other->bind("keys", "studio");
    EXPECT_EQ(Value(other->data).text(), "{}");
}

TEST_F(Saves, StayInTheirFolder) {
    std::string folder = host.saveFolder() + "/";
    EXPECT_EQ(saves::fileOf("Kavo", "a/b"), folder + "a/b/Kavo");
    EXPECT_EQ(saves::fileOf("../x", "../.."), folder + "save/save/..x");
    EXPECT_EQ(saves::fileOf("a:b\n", "\\a\\"), folder + "a/ab");
    EXPECT_EQ(saves::validName("Kavo"), "Kavo");
}

TEST_F(Saves, PutUnreadableFilesAside) {
    std::string file = saves::fileOf("slot", nullptr);
    files::write(file, "{\"a\": ");
    EXPECT_EQ(saves::load(file).fields().length, 0);
    EXPECT_EQ(files::read(file + ".broken"), "{\"a\": ");
    EXPECT_FALSE(files::exists(file));
    EXPECT_FALSE(log.empty());
}

TEST_F(Saves, TellOfAFailedWritingOnce) {
    std::string file = saves::fileOf("slot", "folder");
    files::write(host.saveFolder() + "/folder", "in the way");
    EXPECT_TRUE(saves::mark(file, Record()));
    saves::writeMarked();
    EXPECT_FALSE(log.empty());
    EXPECT_FALSE(saves::mark(file, Record()));
    EXPECT_TRUE(saves::mark(file, Record()));
    saves::writeMarked();
}

} // namespace
