#include "flixel/util/FlxSave.h"
#include "platform/files/files.h"
#include "platform/files/lasting.h"
#include "platform/headless_host.h"
#include "platform/log.h"
#include "runtime/saves.h"
#include "runtime/script_rights.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace {

namespace files = platform::files;
using flixel::util::FlxSave;

struct Saves : testing::Test {
    Saves() {
        platform::setLogListener([](std::string_view line) { log += line; });
        log.clear();
    }
    ~Saves() override {
        saves::closeAll();
        platform::setLogListener(nullptr);
        platform::setHost(nullptr);
    }
    // What is on the disk, as the next start finds it.
    static Record readAgain(const std::string& file) {
        saves::closeAll();
        return saves::open(file);
    }
    static void save(const std::string& file, const Record& data) {
        saves::join(file, data);
        saves::mark(file);
        saves::finish();
    }
    platform::HeadlessHost host;
    const std::string slot = (platform::setHost(&host), saves::fileOf("slot", "studio/game"));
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
    save(slot, data);
    Record read = readAgain(slot);
    EXPECT_EQ(read["real"].kind(), Value::Kind::Float);
    EXPECT_EQ(read["whole"].kind(), Value::Kind::Int);
    EXPECT_EQ(read["exact"], data["exact"]);
    EXPECT_EQ(read["map"].kind(), Value::Kind::Map);
    EXPECT_FALSE(read.has("object"));
    EXPECT_NE(log.find("object"), std::string::npos);
    data.remove("object");
    EXPECT_EQ(Value(read).text(), Value(data).text());
}

TEST_F(Saves, LeaveOutWhatWouldNeverEnd) {
    Record itself{{"a", 1}}, data{{"before", 1}};
    itself.set("itself", itself);
    Array<> doubled{1, 2, 3};
    for (int i = 0; i < 60; ++i) doubled = {doubled, doubled};
    data.set("itself", itself);
    data.set("doubled", doubled);
    data.set("after", 2);
    save(slot, data);
    EXPECT_EQ(Value(readAgain(slot)).text(), "{before: 1, itself: {a: 1}, after: 2}");
}

TEST_F(Saves, AreSharedByAllWhoOpenThem) {
    Ref<FlxSave> one = make<FlxSave>(), other = make<FlxSave>();
    EXPECT_FALSE(one->flush());
    EXPECT_TRUE(one->bind("keys", "studio"));
    EXPECT_TRUE(other->bind("keys", "studio"));
    one->data.set("one", 1);
    other->data.set("other", 2);
    EXPECT_TRUE(one->flush());
    other->data = {{"third", 3}}; // has to leave the others where they are
    EXPECT_TRUE(other->flush());
    EXPECT_EQ(Value(readAgain(one->getFile())).text(), "{one: 1, other: 2, third: 3}");
    other->bind("keys", "studio");
    EXPECT_TRUE(other->erase());
    EXPECT_EQ(Value(readAgain(one->getFile())).text(), "{}");
}

TEST_F(Saves, StayInTheirFolder) {
    std::string folder = host.saveFolder() + "/";
    EXPECT_EQ(saves::fileOf("Kavo", "a/b"), folder + "a/b/Kavo");
    EXPECT_EQ(saves::fileOf("../x", "../.."), folder + "save/save/..x");
    EXPECT_EQ(saves::fileOf("a:b\n", "\\a\\"), folder + "a/ab");
    EXPECT_EQ(saves::validName("Kavo"), "Kavo");
}

TEST_F(Saves, OfScriptsTakeNothingFromOthers) {
    const std::string root = host.saveFolder() + "/", settings = root + "another-program/settings";
    files::createFolder(root + "another-program");
    files::write(settings, "precious");
    saves::folderOfScripts = "scripts";
    Ref<FlxSave> ofGame = make<FlxSave>(), ofScript = make<FlxSave>();
    ofGame->bind("scores", "game");
    saves::keep(ofGame->getFile(), "scores", true);
    saves::keep(ofGame->getFile(), "volume", false);
    Map<String, int> scores{{"a", 900}, {"b", 50}};
    ofGame->data.set("scores", scores);
    ofGame->data.set("volume", 0.5);
    ofGame->flush();
    saves::finish();
    {
        ScriptRights script(ScriptRights::Of::Script);
        ofScript->bind("settings", "another-program");
        EXPECT_EQ(ofScript->getFile(), root + "scripts/another-program~settings");
        ofScript->data.set("mine", 1);
        ofScript->flush();
        EXPECT_TRUE(ofScript->erase());

        ofScript->bind("scores", "game");
        EXPECT_FALSE(ofScript->erase());
        scores.set("a", 5);
        scores.remove("b");
        ofScript->data.set("volume", nullptr);
        ofScript->data.set("progress", 7);
        ofScript->flush();
    }
    EXPECT_EQ(Value(readAgain(ofGame->getFile())).text(),
              "{scores: [a => 900, b => 50], volume: 0.5, progress: 7}");
    EXPECT_EQ(files::read(settings), "precious");
}

TEST_F(Saves, OutliveDamage) {
    const std::string before = saves::encode({{"a", 1}, {"b", 2}, {"c", 3}});
    const std::string whole = saves::encode({{"a", 10}, {"b", 20}, {"c", 30}}); // with a line for each entry
    std::string spoilt = whole;
    spoilt[spoilt.find("20")] = '[';
    const struct {
        std::string contents;
        const char* found;
    } cases[] = {
        {spoilt, "{a: 10, c: 30, b: 2}"},
        {"", "{a: 1, b: 2, c: 3}"},
        {std::string(40, '\0'), "{a: 1, b: 2, c: 3}"},
        {whole.substr(0, 15), "{a: 10, b: 2, c: 3}"},
    };
    save(slot, {});
    int number = 0;
    for (const auto& c : cases) {
        saves::closeAll();
        host.messages.clear();
        files::write(files::lasting::formerVersion(slot), before);
        files::write(slot, c.contents);
        EXPECT_EQ(Value(saves::open(slot)).text().view(), c.found);
        EXPECT_EQ(host.messages.size(), 1u); // the player is told
        EXPECT_EQ(Value(readAgain(slot)).text().view(), c.found);
        EXPECT_EQ(host.messages.size(), 1u);
        EXPECT_EQ(files::read(files::lasting::formerVersion(slot)), before);
        const std::string aside = slot + ".broken" + (++number == 1 ? "" : "-" + std::to_string(number));
        EXPECT_EQ(files::read(aside), c.contents); // none takes the place of another
    }
}

TEST_F(Saves, AreNotWrittenWhereTheyCantBeRead) {
    save(slot, {{"a", 1}});
    saves::closeAll();
    std::filesystem::rename(slot, slot + ".hidden");
    files::createFolder(slot); // as good as a file without permission, for somebody who may do everything
    EXPECT_EQ(saves::open(slot).fields().length, 0);
    EXPECT_EQ(host.messages.size(), 1u);
    save(slot, {{"b", 2}});
    std::filesystem::remove(slot);
    std::filesystem::rename(slot + ".hidden", slot);
    save(slot, {{"b", 3}});
    EXPECT_EQ(Value(readAgain(slot)).text(), "{b: 3, a: 1}");
}

TEST_F(Saves, OfTwoCopiesOfTheGameAreMerged) {
    const auto dataWith = [](int a, int b, double volume) {
        return Record{{"scores", Map<String, int>{{"a", a}, {"b", b}}}, {"volume", volume}};
    };
    save(slot, dataWith(100, 100, 0.5));
    Record mine = saves::open(slot);
    // The other copy has a better score for "b", one for a song that is new here, and less volume.
    Record others = dataWith(100, 700, 0.2);
    others["scores"].to<Map<String, int>>().set("c", 300);
    files::write(slot, saves::encode(others));
    Map<String, int> scores = mine["scores"].to<Map<String, int>>();
    scores.set("a", 800);
    scores.set("b", 600);
    saves::mark(slot);
    saves::finish();
    EXPECT_EQ(Value(readAgain(slot)).text(), "{scores: [a => 800, b => 700, c => 300], volume: 0.2}");

    // Nothing was changed here: what others write stays.
    files::write(slot, saves::encode(dataWith(1, 1, 1)));
    saves::mark(slot);
    saves::finish();
    EXPECT_EQ(readAgain(slot)["volume"], Value(1.0));
}

TEST_F(Saves, TellOfAFailedWritingOnce) {
    std::string file = saves::fileOf("slot", "folder");
    files::write(host.saveFolder() + "/folder", "in the way");
    saves::open(file).set("a", 1);
    EXPECT_TRUE(saves::mark(file));
    saves::finish();
    EXPECT_FALSE(log.empty());
    EXPECT_FALSE(saves::mark(file));
    EXPECT_TRUE(saves::mark(file));
}

TEST_F(Saves, TakeAwayWhatDeadProcessesLeft) {
    save(slot, {{"a", 1}});
    const std::string folder = host.saveFolder() + "/studio/game/";
    const std::string ofDead = folder + ".new-999999999-0",
                      own = folder + ".new-" + std::to_string(getpid()) + "-0";
    files::write(ofDead, "");
    files::write(own, "");
    files::lasting::cleanUp(folder);
    EXPECT_FALSE(files::exists(ofDead));
    EXPECT_TRUE(files::exists(own));
}

} // namespace
