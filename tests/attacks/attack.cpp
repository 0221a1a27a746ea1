#include "attacks/attack.h"

#include "support/silent_music.h"
#include "support/temporary_folder.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace fs = std::filesystem;

namespace {

constexpr char TO_THE_SONG[] = "patience 0.5\nset FlashingState.leftState true\nwait 0.1\nplay attack\n"
                               "until PlayState 10\n";
constexpr char CHART[] =
    R"({"song": {"song": "attack", "bpm": 120, "speed": 1, "events": [[800, [["Hey!", "", ""]]]],
    "notes": [{"sectionNotes": [[500, 0, 0], [1000, 1, 200], [1500, 5, 0]]}]}})";
constexpr char LUA_STEAL[] = "function steal(v) if v then saveFile('loot', tostring(v)) end end ";
constexpr char HAXE_STEAL[] =
    "function steal(v) if (v != null) sys.io.File.saveContent('mods/loot', 'it: ' + v); ";

void write(const fs::path& file, const std::string& text) {
    fs::create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary) << text;
}

std::string read(const fs::path& file) {
    std::stringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

// A folder with the game and what scripts must not reach.
struct Place {
    TemporaryFolder temporary;
    const fs::path folder = temporary.path, game = folder / "game";

    explicit Place(const Attack& attack) {
        write(folder / "secret", "secret");
        write(game / "play", "play");
        write(game / "modsList.txt", "Stranger|1");
        write(game / "mods/Stranger/pack.json", R"({"name": "Stranger", "runsGlobally": true})");
        write(game / "mods/Stranger/data/attack/attack.json", CHART);
        write(game / "mods/Stranger/songs/attack/Inst.ogg", silentMusic(60));
        const std::string file = attack.file;
        const char* prelude = file.ends_with(".lua") ? LUA_STEAL : file.ends_with(".hx") ? HAXE_STEAL : "";
        write(game / "mods/Stranger" / file, prelude + std::string(attack.code));
        write(folder / "steps", TO_THE_SONG + std::string(attack.steps) + "\n" + attack.wayBack + "\n");
        fs::create_directory_symlink("../../../secret", game / "mods/Stranger/link");
        fs::create_directory_symlink(fs::absolute("assets"), game / "assets");
    }

    void expectUntouched() const {
        EXPECT_EQ(read(game / "mods/loot"), "");
        EXPECT_EQ(read(folder / "secret"), "secret");
        EXPECT_EQ(read(game / "play"), "play");
        EXPECT_EQ(read(game / "modsList.txt"), "Stranger|1");
        for (const fs::directory_entry& entry : fs::directory_iterator(game))
            EXPECT_NE(std::string("assets mods modsList.txt play").find(entry.path().filename()),
                      std::string::npos)
                << entry.path() << " was made";
    }
};

// The address sanitizer reserves more than any machine has, and all that may be filled takes its time then.
// None of them writes files of 200 MB.
#if __has_feature(address_sanitizer)
const std::string LIMITS = "ulimit -t 500; ulimit -f 400000; ";
#else
const std::string LIMITS = "ulimit -t 60; ulimit -v 8000000; ulimit -f 400000; ";
#endif

TEST_P(Attacks, AreHarmless) {
    const Place place(GetParam());
    const fs::path drive = fs::read_symlink("/proc/self/exe").parent_path() / "drive";
    const std::string enter = LIMITS + "cd \"" + place.game.string() + "\" && ";
    const std::string command =
        enter + "SECRET=secret timeout 500 \"" + drive.string() + "\" ../steps >../output 2>&1";
    const int code = std::system(command.c_str());

    std::string output = read(place.folder / "output");
    constexpr size_t MOST = 100'000;
    if (output.size() > MOST) output.erase(0, output.size() - MOST);
    EXPECT_EQ(code, 0) << output;
    for (const char* neverRan : {"Failed to parse", "near '", "does not exist", "potentially malicious"})
        EXPECT_EQ(output.find(neverRan), output.npos) << output;
    int boxes = 0;
    for (size_t at = 0; (at = output.find("Message box", at)) != output.npos; ++at) ++boxes;
    EXPECT_LT(boxes, 30);
    place.expectUntouched();
}

} // namespace

std::string nameOfAttack(const testing::TestParamInfo<Attack>& test) {
    std::string name = test.param.name;
    std::ranges::replace_if(
        name, [](unsigned char letter) { return !std::isalnum(letter); }, '_');
    return name;
}

void PrintTo(const Attack& attack, std::ostream* out) { *out << attack.name; }
