/*
 * Types keys into the key binding and note colour pages and checks what they leave in ClientPrefs,
 * in the controls and in new notes. The fixture first puts those static settings back to a known
 * start, because the pages change them in place. A test then opens a page over the current state,
 * presses keys and compares the stored numbers.
 */
#include "game/game_test.h"
#include "objects/Note.h"
#include "options/ControlsSubState.h"
#include "options/NotesSubState.h"
#include "options/OptionsState.h"
#include "settings/ClientPrefs.h"
#include "settings/Locale.h"
#include "settings/PlayerSettings.h"

using options::ControlsSubState;
using options::NotesSubState;

namespace {

struct KeysAndColoursTest : GameTest {
    KeysAndColoursTest() {
        useAssets();
        ClientPrefs::arrowHSV = {{0, 0, 0}, {0, 0, 0}, {0, 0, 0}, {0, 0, 0}};
        ClientPrefs::keyBinds = ClientPrefs::copyBinds(ClientPrefs::keyBinds);
        ClientPrefs::loadDefaultKeys();
        kavo::Locale::init();
        PlayerSettings::init();
        ClientPrefs::reloadControls();
        player->fps(30);
    }
    // By its name, as the options do.
    template <class Page> Ref<Page> open(const char* name) {
        Ref<Page> page = createInstance(Class::resolve(name), nullptr, 0).to<Ref<Page>>();
        FlxG::state->openSubState(page);
        player->wait(0.5);
        return page;
    }
    // Each word is a full press of its own, so "ENTER J" first makes the page wait for a key and
    // then gives it J.
    void press(const char* keys) {
        for (const String& key : String(keys).split(" ")) player->press(key.std());
    }
    bool movesDown(const char* key) {
        player->down(key);
        player->frame();
        bool moves = PlayerSettings::player1->controls->UI_DOWN;
        // The release gets its own frame, or the next call would begin with the key still held.
        player->up(key);
        player->frame();
        return moves;
    }
};

TEST_F(KeysAndColoursTest, NewKeysCountAfterThePageAndInTheNextRun) {
    MusicBeatState::switchState(make<options::OptionsState>());
    ASSERT_TRUE(player->until("OptionsState", 3));
    player->wait(1);
    ControlsSubState::curSelected = 8; // down, in menus
    open<ControlsSubState>("options.ControlsSubState");
    press("ENTER J ESCAPE");
    player->wait(1);
    EXPECT_FALSE(FlxG::state->subState);
    EXPECT_TRUE(player->isCurrent("OptionsState"));
    EXPECT_TRUE(movesDown("J"));
    EXPECT_FALSE(movesDown("S"));
    EXPECT_TRUE(movesDown("DOWN"));

    // This changes the bindings in memory only. J stops working, and loadPrefs can bring it back
    // only from what the page saved.
    ClientPrefs::keyBinds = ClientPrefs::copyBinds(ClientPrefs::defaultKeys);
    ClientPrefs::reloadControls();
    EXPECT_FALSE(movesDown("J"));
    setProperty(Class::resolve("Main"), "gameInitialized", true);
    ClientPrefs::loadPrefs();
    EXPECT_TRUE(movesDown("J"));
}

TEST_F(KeysAndColoursTest, AnyKeyCanBeChosenAndTheUsualOnesComeBack) {
    auto page = open<ControlsSubState>("options.ControlsSubState");
    struct {
        const char *keys, *binds;
    } steps[] = {
        {"ENTER ESCAPE", "27,37"},      {"ENTER LEFT", "37,-1"}, // was the second key
        {"RIGHT ENTER ENTER", "37,13"}, {"UP ENTER", "65,37"},   // the last row
        {"DOWN ENTER K", "65,75"},      {"UP ENTER", "65,37"},
        {"DOWN ENTER ZERO", "65,48"}, // otherwise turns the sound off
    };
    // A is 65, LEFT 37 and ESCAPE 27, which is bound here instead of closing the page. Giving LEFT
    // to the first column while the second holds it empties the second to -1. UP from the first
    // row wraps to the row that restores 65,37, and DOWN wraps back.
    for (auto [keys, binds] : steps) {
        press(keys);
        EXPECT_EQ(ClientPrefs::keyBinds["note_left"].join(",").std(), binds) << keys;
        EXPECT_FALSE(FlxG::sound->muted) << keys;
    }
    press("ZERO");
    EXPECT_TRUE(FlxG::sound->muted);
    press("ZERO UP ENTER");
    // No key follows, so the wait must end by itself within 5.5 seconds and leave the old pair.
    press("DOWN ENTER");
    player->wait(5.5);
    EXPECT_FALSE(page->rebindingKey);
    EXPECT_EQ(ClientPrefs::keyBinds["note_left"].join(",").std(), "65,37");

    ControlsSubState::curSelected = 13; // ACCEPT: a key that goes back can't choose as well
    press("ENTER ESCAPE");
    EXPECT_FALSE(page->rebindingKey);
    EXPECT_EQ(ClientPrefs::keyBinds["accept"].join(",").std(), "32,13");
}

TEST_F(KeysAndColoursTest, NotesTakeTheNewColours) {
    open<NotesSubState>("options.NotesSubState");
    // On the second row, hue goes two steps down and saturation one up: -2 of 360 degrees and 1 of
    // 100 percent.
    press("DOWN ENTER LEFT LEFT ENTER RIGHT ENTER RIGHT");
    Ref<Note> note = make<Note>(0, 1);
    note->noteType = ""; // as the chart says
    EXPECT_DOUBLE_EQ(note->colorSwap->hue, -2 / 360.);
    EXPECT_DOUBLE_EQ(note->colorSwap->saturation, 0.01);

    player->down("RIGHT");
    player->wait(4);
    player->up("RIGHT");
    EXPECT_EQ(ClientPrefs::arrowHSV[1].join(",").std(), "-2,100,0");
    // ENTER ends the editing, then R clears the hue too, though the cursor stands on saturation.
    press("ENTER R");
    EXPECT_EQ(ClientPrefs::arrowHSV[1].join(",").std(), "0,0,0");
}

} // namespace
