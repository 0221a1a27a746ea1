/*
 * Checks how Paths turns names into files across mods, levels and the game's own folders, and how
 * long it keeps loaded sounds and pictures. The last tests cover the mod list and the pack
 * descriptions. Tests write small files, set the static search state such as the current mod or
 * level, and compare the path or text that comes back. That state and the caches are shared by the
 * whole program, so the fixture clears them afterwards.
 */
#include "game/game_test.h"
#include "settings/ModList.h"
#include "settings/ModPack.h"
#include "settings/Paths.h"
#include "song/tracks.h"

using namespace std::string_literals;

namespace {

struct PathsTest : GameTest {
    ~PathsTest() override {
        // Sounds may still be loading in the background, so each is waited for before the lists
        // that hold them are emptied.
        for (const String& key : Paths::currentTrackedSounds.keys())
            Paths::currentTrackedSounds[key]->data(); // waits
        Paths::currentLevel = nullptr;
        Paths::currentModDirectory = "";
        Paths::globalMods = {};
        Paths::currentTrackedSounds.clear();
        Paths::currentTrackedAssets.clear();
        Paths::localTrackedAssets = {};
    }
};

TEST_F(PathsTest, CurrentModWinsThenGlobalOnesThenTheGame) {
    // Only First and Second are switched on and also ask to run globally. Mine and ../out have no
    // pack.json, Quiet's says nothing about it, Broken's cannot be parsed and is reported, and
    // NoFlag has no "|1". The mixed line ends must not stick to the names.
    write("modsList.txt", "Mine|1\r\nFirst|1\nSecond|1\nOff|0\nBroken|1\nQuiet|1\nNoFlag\n../out|1\n|1");
    for (const char* mod : {"First", "Second", "Off", "NoFlag"})
        write("mods/"s + mod + "/pack.json", R"({"runsGlobally": true})");
    write("mods/Broken/pack.json", "{");
    write("mods/Quiet/pack.json", "{}");
    EXPECT_EQ(Paths::pushGlobalMods().join(","), "First,Second");
    EXPECT_NE(log.find("mods/Broken/pack.json"), log.npos);

    write("mods/Mine/images/a.png"), write("mods/First/images/a.png"), write("mods/images/a.png");
    write("mods/First/images/b.png"), write("mods/Second/images/b.png");
    write("mods/Off/images/c.png"), write("mods/images/c.png");
    struct {
        // A mod that is off is still searched when it is the current one, as "Off" shows. If
        // nothing is found, the path in mods/images is returned anyway, so a result does not mean
        // that the file exists.
        const char *mod, *key, *path;
    } cases[] = {
        {"Mine", "a", "mods/Mine/images/a.png"},  {"", "a", "mods/First/images/a.png"},
        {"Mine", "b", "mods/First/images/b.png"}, {"Second", "b", "mods/Second/images/b.png"},
        {"Mine", "c", "mods/images/c.png"},       {"Off", "c", "mods/Off/images/c.png"},
        {"Mine", "none", "mods/images/none.png"},
    };
    for (auto [mod, key, path] : cases) {
        Paths::currentModDirectory = mod;
        EXPECT_EQ(Paths::modsImages(key), path) << mod;
    }
}

TEST_F(PathsTest, LevelsAreSearchedBeforeTheGame) {
    write("assets/week2/images/a.png"), write("assets/shared/images/a.png"),
        write("assets/shared/images/b.png");
    struct {
        // With a level set, its folder comes first, then shared, then the plain assets folder;
        // without one, shared is not searched either. A given library skips the search, and its
        // path is returned even without such a file. "preload" means the plain folder, which has
        // no prefix.
        const char *level, *file, *library, *id;
    } cases[] = {
        {nullptr, "images/a.png", nullptr, "assets/images/a.png"},
        {"Week2", "images/a.png", nullptr, "week2:assets/week2/images/a.png"},
        {"Week2", "images/b.png", nullptr, "shared:assets/shared/images/b.png"},
        {"Week2", "images/c.png", nullptr, "assets/images/c.png"},
        {"shared", "images/a.png", nullptr, "shared:assets/shared/images/a.png"},
        {"unknown", "images/b.png", nullptr, "shared:assets/shared/images/b.png"},
        {"Week2", "images/a.png", "songs", "songs:assets/songs/images/a.png"},
        {"Week2", "images/a.png", "preload", "assets/images/a.png"},
    };
    for (auto [level, file, library, id] : cases) {
        Paths::setCurrentLevel(level);
        EXPECT_EQ(Paths::getPath(file, "IMAGE", library), id) << level;
    }
}

TEST_F(PathsTest, FilesAreFoundWhereverTheyWouldBeReadFrom) {
    Paths::globalMods = {"Global"};
    write("mods/Global/data/a.txt", "global"), write("assets/data/a.txt", "game");
    write("mods/Global/data/b.txt", "b"), write("assets/shared/data/c.txt", "shared");
    Paths::setCurrentLevel("shared");
    struct {
        const char* key;
        bool ignoreMods;
        const char* text; // null: there is none
    } cases[] = {
        {"data/a.txt", false, "global"}, {"data/a.txt", true, "game"},    {"data/b.txt", false, "b"},
        {"data/b.txt", true, nullptr},   {"data/c.txt", false, "shared"}, {"data/d.txt", false, nullptr},
    };
    write("mods/data/e.txt", "mods"); // not of a global one
    // Ignoring mods shuts out the folders of single mods, but files lying directly in mods/ are
    // still found.
    EXPECT_TRUE(Paths::fileExists("data/e.txt", "TEXT", true));
    for (auto [key, ignoreMods, text] : cases) {
        // Both functions must agree: what is said to exist can be read, and what is not throws.
        EXPECT_EQ(Paths::fileExists(key, "TEXT", ignoreMods), text != nullptr) << key;
        if (text) EXPECT_EQ(Paths::getTextFromFile(key, ignoreMods), text);
        else EXPECT_THROW(Paths::getTextFromFile(key, ignoreMods), Error) << key;
    }
}

TEST_F(PathsTest, SongNamesKeepTheirOldFolders) {
    struct {
        const char *name, *folder;
    } cases[] = {{"Dad Battle", "dad-battle"},      {"a.b.c", "ab.c"}, {"x:y:z", "x-y:z"},
                 {"Hello World!?", "hello-world?"}, {"ÉTÉ", "été"},    {"ПЁС ΆΣΩ", "пёс-άσω"}};
    for (auto [name, folder] : cases) EXPECT_EQ(Paths::formatToSongPath(name), folder);
}

TEST_F(PathsTest, SecondVoicesMayLieInAFolderOfTheirOwn) {
    write("assets/songs/ab.c/Inst.ogg"), write("assets/songs/a.b.c/Voices2.ogg");
    // The order is instrumental, voices, second voices. The first is found in the shortened folder
    // ab.c, the last in a.b.c, which keeps its dots; a track without a file is null.
    const Array<Ref<openfl::media::Sound>> tracks = findTracks("A.B.C");
    EXPECT_TRUE(tracks[0]);
    EXPECT_FALSE(tracks[1]);
    EXPECT_TRUE(tracks[2]);
}

TEST_F(PathsTest, SoundsStayWhileTheScreenUsesThem) {
    // The colon in the folder's name must not be taken for the end of a library name.
    write("mods/Part 2: Night/sounds/a.ogg"), write("assets/shared/sounds/b.ogg"),
        write("assets/music/freakyMenu.ogg");
    Paths::setCurrentLevel("shared");
    Paths::currentModDirectory = "Part 2: Night";
    auto held = [] { return Paths::currentTrackedSounds.keys().join(" "); };
    auto sound = Paths::sound("a");
    EXPECT_EQ(Paths::sound("a"), sound);
    Paths::sound("b"), Paths::music("freakyMenu");
    EXPECT_EQ(held(),
              "mods/Part 2: Night/sounds/a.ogg assets/shared/sounds/b.ogg assets/music/freakyMenu.ogg");

    // The first call keeps all three, as they were used since the last one, and starts counting
    // anew. By the second only b was asked for again, so a goes; the menu music stays regardless.
    Paths::clearStoredMemory(); // a screen opens and asks for one of them
    Paths::sound("b");
    Paths::clearStoredMemory();
    EXPECT_EQ(held(), "assets/shared/sounds/b.ogg assets/music/freakyMenu.ogg");
}

TEST_F(PathsTest, PicturesOfModsComeAndGoBetweenFrames) {
    // It begins like a PNG but cannot be decoded, which has to give null and a line in the log,
    // not an exception.
    std::string picture = "\x89PNG no more";
    EXPECT_FALSE(Paths::image("a"));
    write("mods/images/a.png", picture);
    // A frame passes after each change on disk, before the picture is asked for again.
    frame();
    EXPECT_FALSE(Paths::image("a")); // broken, and said so
    EXPECT_NE(log.find("mods/images/a.png"), log.npos) << log;

    std::filesystem::remove("mods/images/a.png");
    std::vector<std::byte> png = platform::Image(2, 2).encodePng();
    write("assets/images/a.png", {reinterpret_cast<char*>(png.data()), png.size()});
    frame();
    Ref<FlxGraphic> graphic = Paths::image("a");
    ASSERT_TRUE(graphic);
    EXPECT_EQ(Paths::image("a"), graphic);
    EXPECT_EQ(graphic->key, "assets/images/a.png");

    FlxG::bitmap->add(make<openfl::display::BitmapData>(1, 1), false, "not through Paths");
    // Drops what was put into the cache without Paths, but keeps the picture asked for above. That
    // one is no longer marked as used afterwards, so clearUnusedMemory can remove it.
    Paths::clearStoredMemory();
    EXPECT_EQ(FlxG::bitmap->_cache.keys().join(" "), "assets/images/a.png");
    Paths::clearUnusedMemory();
    EXPECT_EQ(FlxG::bitmap->_cache.size() + Paths::currentTrackedAssets.size(), 0);
}

TEST_F(PathsTest, ModListKeepsOrderAndChoices) {
    // "images" is a content folder and not a mod, so it must not turn up in the list; neither must
    // the text file.
    for (const char* folder : {"images", "New", "Off", "Data"}) write("mods/"s + folder + "/x");
    write("mods/readme.txt");
    struct {
        // Known mods keep their place and new folders follow in alphabetical order, switched on.
        // Of two lines for Data the first counts, Gone stays without a folder, and a name without
        // a flag is off.
        const char *before, *after;
    } cases[] = {
        {"Off|0", "Off|0\nData|1\nNew|1"}, // a lone mod stays off too
        {"Data|0\nGone|1\nData|1\nOff", "Data|0\nGone|1\nOff|0\nNew|1"},
        {"", "Data|1\nNew|1\nOff|1"},
    };
    for (auto [before, after] : cases) {
        write("modsList.txt", before);
        writeModList(readModListWithNewFolders());
        // The path is taken from assets/, so it has to climb out to reach the list.
        EXPECT_EQ(Paths::getTextFromFile("../modsList.txt", true), after);
    }
}

TEST_F(PathsTest, PacksDescribeThemselves) {
    struct {
        const char *json, *name, *description;
        unsigned color;
    } cases[] = {
        {R"({"name": "Cool", "description": "Text", "color": [300, -5, 128]})", "Cool", "Text", 0xFFFF0080},
        {R"({"name": "Name", "description": "Description", "color": [10, 20]})", "Mod",
         "No description provided.", 0xFF665AFF},
        {R"([1])", "Mod", "No description provided.", 0xFF665AFF},
        {"{", "Mod", "No description provided.", 0xFF665AFF},
    };
    for (auto [json, name, description, color] : cases) {
        write("mods/Mod/pack.json", json);
        ModPack pack("Mod");
        EXPECT_EQ(pack.name, name) << json;
        EXPECT_EQ(pack.description, description) << json;
        EXPECT_EQ(int(pack.color), int(color)) << json;
    }
    // The pack lies one folder too deep, and the description has to tell the player which folder
    // to move.
    write("mods/Unpacked/Inner/pack.json", "{}");
    EXPECT_NE(ModPack("Unpacked").description.indexOf("move \"Inner\" up"), -1);
}

} // namespace
