/*
 * Checks characters, their icons and the gliding bar without opening a screen. The fixture writes
 * a tiny sheet and character files, and the tests make the objects and call update with exact
 * seconds, so each limit can be tried from both sides. Behaviour also hangs on shared statics such
 * as PlaySession::playbackRate and Conductor::songPosition, which have to be set before the calls
 * that read them.
 */
#include "game/game_test.h"

#include "game/game_test.h"
#include "objects/Boyfriend.h"
#include "objects/HealthIcon.h"
#include "objects/SmoothBar.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"
#include "song/StageData.h"

namespace {

struct CharactersTest : GameTest {
    CharactersTest() {
        // Every frame covers the whole picture of 4 by 1, as only names and numbers of frames
        // matter here.
        picture("assets/images/sheet.png", 4, 1);
        std::string frames = "<TextureAtlas>";
        for (const char* name : {"idle", "left", "right", "sing", "miss"})
            for (int i = 0; i < 12; ++i)
                frames += "<SubTexture name=\""_s.std() + name + (i < 10 ? "000" : "00") + std::to_string(i) +
                          "\" x=\"0\" y=\"0\" width=\"4\" height=\"1\"/>";
        write("assets/images/sheet.xml", frames + "</TextureAtlas>");
        write("assets/characters/bf.json",
              file({{"idle", "idle"}, {"singLEFT", "sing"}, {"singLEFTmiss", "miss"}}));
        Conductor::changeBPM(120); // steps of 125 ms
    }
    // Statics outlive a test, so they are put back here; otherwise the next one would begin with
    // this one's song, rate and mods.
    ~CharactersTest() override {
        PlaySession::playbackRate = 1;
        PlaySession::SONG = nullptr;
        PlaySession::instance = nullptr;
        Paths::globalMods = {};
        Paths::currentTrackedAssets.clear();
    }
    static void picture(const std::string& path, int width, int height) {
        std::filesystem::create_directories(std::filesystem::path(path).parent_path());
        platform::Image(width, height, 0xFFFFFFFF).savePng(path);
    }
    // A character with these animations, each of 12 frames in half a second.
    static std::string file(std::initializer_list<std::pair<const char*, const char*>> animations,
                            const char* more = "") {
        std::string list;
        for (auto [name, prefix] : animations)
            list += std::string(list.empty() ? "" : ",") + R"({"anim":")" + name + R"(","name":")" + prefix +
                    R"(","fps":24,"offsets":[3,4]})";
        // Singing lasts 4 steps, which at 125 ms each is half a second, as long as the 12 frames
        // at 24 a second.
        return R"({"image":"sheet","scale":1,"sing_duration":4,"animations":[)" + list + "]" + more + "}";
    }
};

TEST_F(CharactersTest, StandsInForFilesThatCannotBeUsed) {
    write("assets/characters/broken.json", R"({"image": "broken")");
    write("assets/characters/list.json", "[1, 2]");
    write("assets/characters/blind.json", R"({"scale": 1})");
    write("assets/outside.json", R"({"image": "outside"})");
    write("mods/characters/mine.json", R"({"image": "mine", "scale": 1})"); // its sheet is missing
    write("assets/characters/mine.json", R"({"image": "the game's"})");
    struct {
        const char *name, *image, *logged;
    } cases[] = {
        {"nobody", "sheet", "no character nobody"},
        {"broken", "sheet", "assets/characters/broken.json"},
        {"list", "sheet", "assets/characters/list.json"},
        {"blind", "sheet", "assets/characters/blind.json"},
        {"../outside", "sheet", "../outside"},
        {"mine", "mine", "images/mine.png"},
    };
    for (auto [name, image, logged] : cases) {
        log.clear();
        Ref<Character> character = make<Character>(0, 0, name);
        EXPECT_EQ(character->imageFile, image);
        // The name stays the one asked for, even when another file stands in.
        EXPECT_EQ(character->curCharacter, name);
        EXPECT_NE(log.find(logged), log.npos) << log;
        // Playing and updating must work in each case, also without any frames.
        character->playAnim("singLEFT");
        character->update(1);
    }
    std::filesystem::remove("assets/characters/bf.json");
    make<Boyfriend>(0, 0)->update(1);
}

TEST_F(CharactersTest, MissingKeysHaveTheirDefaults) {
    write("assets/characters/bare.json",
          R"({"image": "sheet", "healthbar_colors": [10, 20], "position": ["7"],
        "animations": [{"anim": "idle", "name": "idle", "fps": 12.9, "offsets": [5]}, 3,
                       {"anim": "some", "name": "idle", "indices": [2, 40, 0], "offsets": [1, "2"], "hookToSongSpeed": true, "fps": 13}]})");
    PlaySession::playbackRate = 1.5;
    Ref<Character> bare = make<Character>(0, 0, "bare");
    EXPECT_EQ(bare->scale.x, 1);
    EXPECT_EQ(bare->singDuration, 4);
    // Two of three colours are no colour, so the default stands. A position is filled up instead:
    // "7" is read as a number and the second value becomes 0.
    EXPECT_EQ(bare->healthColorArray.join(","), "255,0,0");
    EXPECT_EQ(bare->positionArray.join(","), "7,0");
    // One offset of two is dropped altogether, while [1, "2"] is complete and gives 1,2.
    EXPECT_FALSE(bare->animOffsets.exists("idle"));
    EXPECT_EQ(bare->animOffsets["some"].join(","), "1,2");
    EXPECT_EQ(bare->animationsArray[0]["hookToSongSpeed"].kind(),
              Value::Kind::Bool); // saved with the character
    // 12.9 is cut to 12 and ignores the playback rate, since this animation is not hooked to the
    // song's speed.
    EXPECT_EQ(bare->animation->getByName("idle")->frameRate, 12);
    // Index 40 lies beyond the 12 frames and is left out; the order of the others stays.
    EXPECT_EQ(bare->animation->getByName("some")->frames.join(","), "2,0");
    // Hooked to the speed: 13 * 1.5 = 19.5, cut to 19.
    EXPECT_EQ(bare->animation->getByName("some")->frameRate, 19);
}

TEST_F(CharactersTest, DancesOnFromWhereItSang) {
    write("assets/characters/gf.json", file({{"danceLeft", "left"},
                                             {"danceRight", "right"},
                                             {"singLEFT", "sing"},
                                             {"singUP", "sing"},
                                             {"idle-calm", "idle"}}));
    Ref<Character> gf = make<Character>(0, 0, "gf");
    // With danceLeft and danceRight the character moves on every beat; with a single idle, further
    // down, on every second one.
    EXPECT_EQ(gf->danceEveryNumBeats, 1);
    gf->playAnim("singLEFT");
    EXPECT_EQ(gf->offset.y, 4);
    // An unknown animation must leave the offset of the one that shows.
    gf->playAnim("sad"); // which she doesn't know
    EXPECT_EQ(gf->offset.y, 4);
    gf->dance();
    EXPECT_EQ(gf->animation->name, "danceLeft");
    // After singLEFT alone danceLeft follows; singUP after it turns the side round, so now it is
    // danceRight.
    gf->playAnim("singLEFT"), gf->playAnim("singUP");
    gf->dance();
    EXPECT_EQ(gf->animation->name, "danceRight");
    gf->idleSuffix = "-calm";
    // The suffix alone changes nothing about the beats; they are worked out again here. There is
    // no danceLeft-calm, so idle-calm is used.
    gf->recalculateDanceIdle();
    EXPECT_EQ(gf->danceEveryNumBeats, 2);
    gf->dance();
    EXPECT_EQ(gf->animation->name, "idle-calm");
}

TEST_F(CharactersTest, ReturnsToItsDance) {
    Ref<Character> opponent = make<Character>(0, 0, "bf");
    opponent->playAnim("singLEFT");
    // The limit is 4.4 * 125 = 550 ms: 0.5 seconds fall short of it, and 0.56 in all go past it.
    opponent->update(0.5);
    EXPECT_EQ(opponent->animation->name, "singLEFT");
    opponent->update(0.06); // 4.4 steps
    EXPECT_EQ(opponent->animation->name, "idle");

    Ref<Boyfriend> player = make<Boyfriend>(0, 0);
    EXPECT_TRUE(player->flipX);
    player->playAnim("singLEFT");
    player->update(2);
    EXPECT_EQ(player->animation->name, "singLEFT"); // until the play state says so
    player->playAnim("singLEFTmiss");
    player->update(0.6);
    // The miss lasts half a second and is over by now; this update of no length notices it and
    // goes to idle, near its end at frame 10.
    player->update(0);
    EXPECT_EQ(player->animation->name, "idle");
    EXPECT_EQ(player->animation->curAnim->curFrame, 10);
    // The timer is cleared by the first update that finds the character no longer singing.
    player->update(0);
    EXPECT_EQ(player->holdTimer, 0);

    PlaySession::playbackRate = 2;
    player->playAnim("singLEFT");
    player->specialAnim = true;
    player->heyTimer = 0.6;
    // At double rate 0.29 seconds take 0.58 from the timer and leave 0.02. The next 0.02 take
    // 0.04, which ends the pose, and the timer stops at 0 instead of going below.
    player->update(0.29);
    EXPECT_TRUE(player->specialAnim);
    player->update(0.02);
    EXPECT_EQ(player->heyTimer, 0);
}

TEST_F(CharactersTest, ShootsAtNotes) {
    write("assets/characters/pico-speaker.json",
          file({{"shoot1", "idle"}, {"shoot2", "idle"}, {"shoot3", "idle"}, {"shoot4", "idle"}}));
    // The shots come from a chart of their own in the folder of the current song. Its notes are
    // out of order on purpose: 2000 stands before 1000.
    write(
        "assets/data/range/picospeaker.json",
        R"({"song": {"song": "Range", "bpm": 100, "speed": 1, "notes": [{"sectionNotes": [[2000, 3, 0], [1000, 1, 0]]}]}})");
    StageData::forceNextDirectory = "week7";
    PlaySession::SONG = Record{{"song", "Nowhere"}};
    // A song without such a chart gives no shots and no failure.
    EXPECT_EQ(make<Character>(0, 0, "pico-speaker")->animationNotes.length, 0);
    PlaySession::SONG = Record{{"song", "Range"}};
    Ref<Character> shooter = make<Character>(0, 0, "pico-speaker");
    // Loading the chart must not use up the folder that is set for the next stage.
    EXPECT_EQ(StageData::forceNextDirectory, "week7");
    StageData::forceNextDirectory = nullptr;

    Conductor::songPosition = 2001;
    // Both notes are due, but an update takes one, the earliest first: column 1 at 1000, then
    // column 3 at 2000. Either animation of a pair will do.
    for (const char* allowed : {"shoot1 shoot2", "shoot3 shoot4"}) {
        shooter->update(0.01);
        EXPECT_NE(std::string(allowed).find(shooter->animation->name.view()), std::string::npos);
    }
    // After 1.5 seconds an animation of half a second would be long over; it loops through frames
    // 9 to 11 instead.
    for (int i = 0; i < 3; ++i) shooter->update(0.5);
    EXPECT_GE(shooter->animation->curAnim->curFrame, 9); // the last three frames repeat
    // The destructor does not reset the position, so it is done here.
    Conductor::songPosition = 0;
}

// ---- icons ----

TEST_F(CharactersTest, FindsIconsWhereverPicturesAre) {
    picture("assets/images/icons/icon-face.png", 300, 150);
    picture("assets/images/icons/dad.png", 360, 180);
    picture("assets/images/icons/icon-dad.png", 300, 150);
    picture("assets/images/icons/icon-mum-pixel.png", 300, 100);
    picture("mods/Everywhere/images/icons/guest.png", 450, 150);
    Paths::globalMods = {"Everywhere"};
    // "dad" has two files, and the one without "icon-" wins: 360 / 2 = 180 wide and moved by (180
    // - 150) / 2 = 15. "guest" has a third face, 450 / 3 = 150. A name ending in "-pixel" is not
    // smoothed, and "nobody" gets the face.
    struct {
        const char* name;
        bool hasVictory;
        int width, height, faces;
        double moved;
        bool smooth;
    } cases[] = {
        {"dad", false, 180, 180, 2, 15, true},
        {"mum-pixel", false, 150, 100, 2, 0, false},
        {"guest", true, 150, 150, 3, 0, true},
        {"nobody", false, 150, 150, 2, 0, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Ref<HealthIcon> icon = make<HealthIcon>(c.name, true, c.hasVictory);
        // The same name again does nothing, even with the other number of faces, so the checks
        // below still see the first call.
        icon->changeIcon(c.name, !c.hasVictory); // it shows already
        EXPECT_EQ(icon->frameWidth, c.width);
        EXPECT_EQ(icon->frameHeight, c.height);
        EXPECT_EQ(icon->animation->getByName(c.name)->numFrames, c.faces);
        EXPECT_EQ(icon->offset.x, c.moved);
        EXPECT_EQ(icon->antialiasing, c.smooth);
        // "char" is a keyword in C++, so the property is read by its name as text.
        EXPECT_EQ(getProperty(icon, "char"), Value(c.name));
    }
}

TEST_F(CharactersTest, IconsBopAndEaseBack) {
    picture("assets/images/icons/icon-face.png", 300, 150);
    Ref<HealthIcon> icon = make<HealthIcon>("bf");
    struct {
        const char* style;
        bool shrink;
        double scale;
    } cases[] = {{"KAVO", true, 0.8}, {"KAVO", false, 1.2}, {"VEXIL", true, 1.2}, {"DISABLED", false, 1}};
    for (auto [style, shrink, scale] : cases) {
        ClientPrefs::bopStyle = style;
        icon->scale.set(1, 1);
        icon->bopIcon(shrink, "bf");
        EXPECT_EQ(icon->scale.x, scale) << style;
    }
    ClientPrefs::bopStyle = "KAVO";
    icon->scale.set(1, 1);
    // The hook refuses the bop for "dad", and the scale must then stay as it was.
    PlaySession::answers.mayGoOn = [](const char* hook, const Array<>& arguments) {
        return std::string_view(hook) != "onHeadBop" || arguments[0] != "dad"_s;
    };
    icon->bopIcon(false, "dad");
    EXPECT_EQ(icon->scale.x, 1);

    icon->scale.set(2, 1);
    icon->runScaleUpdate(1. / 60);
    // A sixtieth of a second covers 15 % of the way from 2 to 1.
    EXPECT_NEAR(icon->scale.x, 1.85, 1e-9);
    // A long update ends at 1 exactly and does not overshoot.
    icon->runScaleUpdate(1);
    EXPECT_EQ(icon->scale.x, 1);
}

// ---- the bar ----

TEST_F(CharactersTest, TheBarGlidesToItsValue) {
    using enum flixel::ui::FlxBarFillDirection;
    Ref<FlxSprite> holder = make<FlxSprite>();
    holder->alpha = 0.5;
    Ref<kavo::SmoothBar> bar = make<kavo::SmoothBar>(0, 0, LEFT_TO_RIGHT, 100, 10, holder, "alpha", 0, 1);
    EXPECT_EQ(bar->_lerpValue, 0.5); // nothing glides in
    holder->alpha = 1;
    // The first update still shows the old value. After that each covers two thirds of what is
    // left: 1/2 away, then 1/6, then 1/18.
    for (double shown : {0.5, 5. / 6, 17. / 18}) {
        bar->update(1. / 60);
        EXPECT_NEAR(bar->_lerpValue, shown, 1e-9);
    }
    // The percentage is at the goal already; only the value that is drawn lags behind.
    EXPECT_EQ(bar->percent, 100);
    // Six times the usual step would carry the bar past its goal, so it has to stop there.
    bar->update(0.1); // a stutter
    EXPECT_EQ(bar->_lerpValue, 1);

    Ref<kavo::SmoothBar> shifted = make<kavo::SmoothBar>(0, 0, LEFT_TO_RIGHT, 100, 10, nullptr, "", 1, 3);
    shifted->percent = 50;
    // The range starts at 1, not 0: 1 + 50 % of 2 = 2.
    EXPECT_EQ(shifted->value, 2);
}

} // namespace
