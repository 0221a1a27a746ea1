/*
 * Writes records to disk through the saves functions or FlxSave, reads them back and compares
 * their text forms, under restrictions for scripts, damage and a second writer as well. A record
 * lives in memory while its save is open, so closing everything first makes the next open depend
 * on the file alone. Changes reach the disk in steps: the record is altered, the file is marked,
 * and finish waits until the writing is over. Messages to the player gather in the headless host,
 * and lines of the log in a string that the tests share.
 */
#include "flixel/util/FlxSave.h"
#include "platform/files/files.h"
#include "platform/files/lasting.h"
#include "platform/headless_host.h"
#include "platform/log.h"
#include "runtime/saves.h"
#include "runtime/script_rights.h"

#include <gtest/gtest.h>

#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <unistd.h>

namespace {

namespace files = platform::files;
using flixel::util::FlxSave;

struct Saves : testing::Test {
    // Runs after the members are set up, so the host is already in place. The log is emptied last,
    // which drops what earlier tests left in it.
    Saves() {
        platform::setLogListener([](std::string_view line) { log += line; });
        log.clear();
    }
    // The saves are closed while the host still exists, since the members are destroyed only after
    // this body. The host is then unset, so no pointer to a dead one remains.
    ~Saves() override {
        saves::closeAll();
        platform::setLogListener(nullptr);
        platform::setHost(nullptr);
    }
    // What is on the disk, as the next start finds it.
    static Record readAgain(const std::string& file) {
        // Without this, open could hand out the record still held in memory, and a test would pass
        // though nothing reached the disk.
        saves::closeAll();
        return saves::open(file);
    }
    // Joins data into the record held for the file, asks for it to be written and waits for the
    // end. Whether that succeeded isn't checked here, so tests of failures look at the messages or
    // the file.
    static void save(const std::string& file, const Record& data) {
        saves::join(file, data);
        saves::mark(file);
        saves::finish();
    }
    platform::HeadlessHost host;
    // The comma sets the host before fileOf asks for its folder. It relies on host being declared
    // above, as members are built in the order of their declaration.
    const std::string slot = (platform::setHost(&host), saves::fileOf("slot", "studio/game"));
    static inline std::string log;
};

// The text form shows 1.0 as "1", so kinds are compared on their own before the texts, which cover
// order and contents. The field named "{map}" has to come back as part of a record: as a map it
// would show as [a => 1]. The function can't be saved, is missing afterwards and is named in the
// log.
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

// Only the part that can't be written is dropped. The record inside itself keeps its field a and
// loses the inner reference, and the fields before and after come through in their order.
TEST_F(Saves, LeaveOutWhatWouldNeverEnd) {
    Record itself{{"a", 1}}, data{{"before", 1}};
    itself.set("itself", itself);
    Array<> doubled{1, 2, 3};
    // Each round makes a list that holds the former one twice. Memory holds about sixty small
    // lists, but written out they would be 3 * 2^60 numbers, so looking for circles alone wouldn't
    // be enough.
    for (int i = 0; i < 60; ++i) doubled = {doubled, doubled};
    data.set("itself", itself);
    data.set("doubled", doubled);
    data.set("after", 2);
    save(slot, data);
    EXPECT_EQ(Value(readAgain(slot)).text(), "{before: 1, itself: {a: 1}, after: 2}");
}

// Two objects bound to the same name and folder work on one record, so a field set through one is
// saved by the other. Before bind there is no file, and flush returns false.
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
    // Bound again because readAgain closed the save that it had been using.
    other->bind("keys", "studio");
    EXPECT_TRUE(other->erase());
    EXPECT_EQ(Value(readAgain(one->getFile())).text(), "{}");
}

// Parts of a path can't climb out of the save folder. Both ".." of "../.." turn into "save", while
// "../x" loses its slash and becomes the harmless name "..x". Colons and line breaks vanish, so
// "a:b" with a line break gives "ab". A plain name stays as it is.
TEST_F(Saves, StayInTheirFolder) {
    std::string folder = host.saveFolder() + "/";
    EXPECT_EQ(saves::fileOf("Kavo", "a/b"), folder + "a/b/Kavo");
    EXPECT_EQ(saves::fileOf("../x", "../.."), folder + "save/save/..x");
    EXPECT_EQ(saves::fileOf("a:b\n", "\\a\\"), folder + "a/ab");
    EXPECT_EQ(saves::validName("Kavo"), "Kavo");
}

// First a script asks for the folder of another program and gets a file of its own below
// "scripts", which it may erase. Then it binds the game's save, where it can add progress but
// can't erase the file, lower a score, remove one or clear the volume.
TEST_F(Saves, OfScriptsTakeNothingFromOthers) {
    const std::string root = host.saveFolder() + "/", settings = root + "another-program/settings";
    files::createFolder(root + "another-program");
    files::write(settings, "precious");
    saves::folderOfScripts = "scripts";
    Ref<FlxSave> ofGame = make<FlxSave>(), ofScript = make<FlxSave>();
    ofGame->bind("scores", "game");
    saves::keep(ofGame->getFile(), "scores", Map<String>(), true);
    saves::keep(ofGame->getFile(), "volume", 1.0, false);
    Map<String, int> scores{{"a", 900}, {"b", 50}};
    ofGame->data.set("scores", scores);
    ofGame->data.set("volume", 0.5);
    ofGame->flush();
    saves::finish();
    {
        // The rights last as long as this object, so the block marks exactly what runs as a
        // script. The game's values are set and written before it.
        ScriptRights script(ScriptRights::Of::Script);
        ofScript->bind("settings", "another-program");
        EXPECT_EQ(ofScript->getFile(), root + "scripts/another-program~settings");
        ofScript->data.set("mine", 1);
        ofScript->flush();
        EXPECT_TRUE(ofScript->erase());

        ofScript->bind("scores", "game");
        EXPECT_FALSE(ofScript->erase());
        // Changes the very map that the game put into its data, as handles share their contents.
        // That is why no data.set follows for the scores.
        scores.set("a", 5);
        scores.remove("b");
        ofScript->data.set("volume", nullptr);
        ofScript->data.set("progress", 7);
        ofScript->flush();
    }
    const char* const saved = "{scores: [a => 900, b => 50], volume: 0.5, progress: 7}";
    EXPECT_EQ(Value(readAgain(ofGame->getFile())).text(), saved);
    EXPECT_EQ(files::read(settings), "precious");
}

// Five texts of 15 MiB make 75 MiB, too much for a script's save. The file keeps its state from
// before, {a: 1}, mark returns false for it, and the small save in the same folder is still
// written. The player gets no message.
TEST_F(Saves, OfScriptsHaveBounds) {
    const std::string large = saves::fileOf("large", "game"), small = saves::fileOf("small", "game");
    {
        const ScriptRights script(ScriptRights::Of::Script);
        const String text(std::string(15 << 20, 'x'));
        save(large, {{"a", 1}});
        save(large, {{"1", text}, {"2", text}, {"3", text}, {"4", text}, {"5", text}});
        save(small, {{"b", 2}});
        EXPECT_FALSE(saves::mark(large));
    }
    EXPECT_EQ(Value(readAgain(large)).text(), "{a: 1}"); // all or nothing
    EXPECT_EQ(Value(readAgain(small)).text(), "{b: 2}");
    EXPECT_TRUE(host.messages.empty());
}

// Outside of scripts, 30 MiB of text must not push out the small field that comes last. In the
// second half one key of the awards is itself 15 MiB long: that entry is left out, and the award
// beside it stays.
TEST_F(Saves, HaveRoomForWhatWasEarned) {
    const String text(std::string(15 << 20, 'x'));
    saves::keep(slot, "awards", Map<String>(), true);
    saves::keep(slot, "draft", "", false);
    save(slot, {{"awards", Map<String, bool>{{"a", true}}}, {"draft", text}, {"more", text}, {"last", 1}});
    EXPECT_EQ(readAgain(slot)["last"], Value(1));
    // Registered anew, because readAgain closed all saves.
    saves::keep(slot, "awards", Map<String>(), true);
    save(slot, {{"awards", Map<String, bool>{{"a", true}, {text, true}}}});
    EXPECT_EQ(Value(readAgain(slot)["awards"]).text(), "[a => true]");
}

// Before and after there is something to lose.
TEST_F(Saves, KeepTheirKinds) {
    const Map<String, int> scores{{"a", 900}};
    // Each case saves before, then wrong over it, and compares what is left. An empty list can't
    // replace the map of scores, nor a text or NaN the number. In the third case only the entry
    // with NaN is refused: a stays 900 and b is added. A bool is accepted where a number was, as
    // the last case shows.
    const struct {
        Record before, wrong;
        const char* kept;
    } cases[] = {
        {{}, {{"scores", Array<>{}}, {"volume", 0.0 / 0}, {"keys", 5}}, "{}"},
        {{{"scores", scores}, {"volume", 1}},
         {{"scores", Array<>{}}, {"volume", "loud"}},
         "{scores: [a => 900], volume: 1}"},
        {{{"scores", scores}},
         {{"scores", Map<String>{{"a", 0.0 / 0}, {"b", 1}}}},
         "{scores: [a => 900, b => 1]}"},
        {{{"volume", 0.5}}, {{"volume", true}}, "{volume: true}"},
    };
    for (const auto& c : cases) {
        // Erased and closed first so that a case starts without the values of the one before; only
        // then are the defaults registered.
        saves::erase(slot);
        saves::closeAll();
        saves::keep(slot, "scores", Map<String>(), true);
        saves::keep(slot, "volume", 1.0, false);
        saves::keep(slot, "keys", Map<String>(), false);
        save(slot, c.before);
        save(slot, c.wrong);
        EXPECT_EQ(Value(readAgain(slot)).text().view(), c.kept);
    }
}

TEST_F(Saves, TakeDamagedEntriesFromTheVersionBefore) {
    save(slot, {{"scores", Map<String, int>{{"beacon", 900}, {"roses", 5}}}});
    saves::closeAll();
    std::string text = files::read(slot);
    files::write(files::lasting::formerVersion(slot), text);
    // Turns "beacon" into "xeacon", a key that looks as good as the old one. The score of 900 then
    // exists only in the former version and has to be found there.
    text[text.find("beacon")] = 'x';
    files::write(slot, text);
    saves::keep(slot, "scores", Map<String>(), true);
    EXPECT_EQ((saves::open(slot)["scores"].to<Map<String, int>>()["beacon"]), 900);
}

// Entries that can still be read come from the damaged file, the others from the former version.
// With 20 spoilt to "[0", a and c are found as 10 and 30, and b follows as 2 from the old file,
// hence at the end. An empty file or one of zero bytes yields the old values 1, 2 and 3.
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
        {whole.substr(0, whole.find("b")), "{a: 10, b: 2, c: 3}"},
    };
    // Makes the folder exist, as the files below are written directly into it.
    save(slot, {});
    int number = 0;
    for (const auto& c : cases) {
        saves::closeAll();
        host.messages.clear();
        files::write(files::lasting::formerVersion(slot), before);
        files::write(slot, c.contents);
        EXPECT_EQ(Value(saves::open(slot)).text().view(), c.found);
        ASSERT_EQ(host.messages.size(), 1u); // the player is told
        EXPECT_NE(host.messages[0].text.find("comes from the version before"), std::string::npos);
        // The second reading finds the same values without another message, so the first one has
        // already left a whole file behind.
        EXPECT_EQ(Value(readAgain(slot)).text().view(), c.found);
        EXPECT_EQ(host.messages.size(), 1u);
        // The former version has to stay as it was: replaced by the damaged contents, it couldn't
        // help the next time.
        EXPECT_EQ(files::read(files::lasting::formerVersion(slot)), before);
        // The first damaged file is kept as ".broken", the following ones as ".broken-2",
        // ".broken-3" and so on.
        const std::string aside = slot + ".broken" + (++number == 1 ? "" : "-" + std::to_string(number));
        EXPECT_EQ(files::read(aside), c.contents); // none takes the place of another
    }
}

// With a link at the save's path, the version before is still expected beside the link, under the
// name derived from slot, and holds 1 after 2 was saved.
TEST_F(Saves, BehindALinkHaveAFormerVersionToo) {
    save(slot, {{"a", 1}});
    std::filesystem::rename(slot, slot + ".elsewhere");
    std::filesystem::create_symlink(slot + ".elsewhere", slot);
    save(slot, {{"a", 2}});
    EXPECT_EQ(saves::decode(files::read(files::lasting::formerVersion(slot)))["a"], Value(1));
}

// A save that exists but can't be read opens empty, and the player is told. Writing that empty
// state over it would lose a. Once the file is back, the next save merges with it, and b comes
// first as it was in memory already.
TEST_F(Saves, AreNotWrittenWhereTheyCantBeRead) {
    save(slot, {{"a", 1}});
    saves::closeAll();
    std::filesystem::rename(slot, slot + ".hidden");
    files::createFolder(slot); // as good as a file without permission, for somebody who may do everything
    EXPECT_EQ(saves::open(slot).fields().length, 0);
    EXPECT_EQ(host.messages.size(), 1u);
    save(slot, {{"b", 2}});
    // Fails if the folder isn't empty, so this also shows that nothing was written into it.
    std::filesystem::remove(slot);
    std::filesystem::rename(slot + ".hidden", slot);
    save(slot, {{"b", 3}});
    EXPECT_EQ(Value(readAgain(slot)).text(), "{b: 3, a: 1}");
}

// Merging compares three states: the one last read here, ours now and the one on the disk. Only we
// changed a, so 800 stays; both changed b, and the higher 700 wins over 600; c is taken over. The
// volume wasn't touched here, so the other copy's 0.2 replaces 0.5.
TEST_F(Saves, OfTwoCopiesOfTheGameAreMerged) {
    const auto dataWith = [](int a, int b, double volume) {
        return Record{{"scores", Map<String, int>{{"a", a}, {"b", b}}}, {"volume", volume}};
    };
    save(slot, dataWith(100, 100, 0.5));
    Record mine = saves::open(slot);
    // The other copy has a better score for "b", one for a song that is new here, and less volume.
    Record others = dataWith(100, 700, 0.2);
    // Works on the map inside the record, as to returns a handle to it and no copy.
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

// The file has to be read for merging only once the lock is held. If that happened earlier, c,
// which is written while ours waits, would be lost.
TEST_F(Saves, OfTwoCopiesAtTheSameMomentAreMerged) {
    save(slot, {{"scores", Map<String, int>{{"a", 1}}}});
    saves::open(slot)["scores"].to<Map<String, int>>().set("b", 2);
    saves::mark(slot);
    // A lock by flock belongs to the opened descriptor, not to the process, so this one also holds
    // up a writer in the same program.
    const int folder = open((host.saveFolder() + "/studio/game").c_str(), O_RDONLY);
    flock(folder, LOCK_EX); // as the other copy, which writes while ours already waits to do so
    saves::writeMarked();
    files::write(slot, saves::encode({{"scores", Map<String, int>{{"a", 1}, {"c", 3}}}}));
    // Closing gives the lock back. It has to come before finish, which waits for a writer that
    // itself waits for the lock.
    close(folder);
    saves::finish();
    EXPECT_EQ(Value(readAgain(slot)).text(), "{scores: [a => 1, b => 2, c => 3]}");
}

// The damage happens while the save is open. The record in memory is complete, so it is written,
// and the broken contents are set aside first.
TEST_F(Saves, AreWrittenOverWhatWasDamagedMeanwhile) {
    save(slot, {{"a", 1}});
    files::write(slot, "{broken");
    save(slot, {{"a", 2}});
    EXPECT_EQ(files::read(slot + ".broken"), "{broken");
    EXPECT_EQ(Value(readAgain(slot)).text(), "{a: 2}");
}

// A plain file stands where the folder should be, so the save can't be written. It remains
// pending: mark returns false, another finish adds no message, and after the obstacle is gone the
// saving of a different file writes it too.
TEST_F(Saves, AreWrittenAsSoonAsTheyCan) {
    const std::string inTheWay = host.saveFolder() + "/folder", file = saves::fileOf("slot", "folder");
    files::write(inTheWay, "");
    save(file, {{"a", 1}});
    ASSERT_EQ(host.messages.size(), 1u); // the player is told, once
    EXPECT_NE(host.messages[0].text.find("Not a directory"), std::string::npos);
    EXPECT_FALSE(saves::mark(file));
    saves::finish();
    EXPECT_EQ(host.messages.size(), 1u);
    std::filesystem::remove(inTheWay);
    save(slot, {{"b", 1}}); // the next one takes it along
    EXPECT_EQ(saves::decode(files::read(file))["a"], Value(1));

    // By now the path is a folder with a save in it, which remove would refuse, hence remove_all.
    std::filesystem::remove_all(inTheWay);
    files::write(inTheWay, "");
    save(file, {{"a", 2}});
    EXPECT_EQ(host.messages.size(), 2u); // that was another loss
}

TEST_F(Saves, TakeAwayWhatDeadProcessesLeft) {
    save(slot, {{"a", 1}});
    const std::string folder = host.saveFolder() + "/studio/game/";
    // Process numbers on Linux stay far below 999999999, so that one is surely dead. The second
    // file carries the number of the running process and must stay, as it could be in the middle
    // of a write.
    const std::string ofDead = folder + ".new-999999999-0",
                      own = folder + ".new-" + std::to_string(getpid()) + "-0";
    files::write(ofDead, "");
    files::write(own, "");
    files::lasting::cleanUp(folder);
    EXPECT_FALSE(files::exists(ofDead));
    EXPECT_TRUE(files::exists(own));
}

} // namespace
