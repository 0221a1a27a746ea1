/*
 * Plays the offset screen with simulated keys and mouse and checks what reaches ClientPrefs. The
 * fixture sets the offsets and key bindings first, then switches to the screen and waits until it
 * is current. One test follows the values through leaving the screen and loading them again; the
 * other drags a piece and compares the setting with the sprite.
 */
#include "game/game_test.h"
#include "options/NoteOffsetState.h"
#include "screens/create_screen.h"
#include "settings/ClientPrefs.h"
#include "settings/Locale.h"
#include "settings/PlayerSettings.h"

namespace {

struct NoteOffsetTest : GameTest {
    NoteOffsetTest() {
        useAssets();
        ClientPrefs::loadDefaultKeys();
        ClientPrefs::noteOffset = 498;
        ClientPrefs::comboOffset = {0, 0}; // of an old save
        kavo::Locale::init();
        PlayerSettings::init();
        ClientPrefs::reloadControls();
        player->fps(30);
        MusicBeatState::switchState(createScreen("options.NoteOffsetState"));
        player->until("NoteOffsetState", 3);
        player->wait(1);
    }
    void mouse(platform::EventKind kind, double x, double y) {
        host().inject(host().now(), {.kind = kind, .x = int(x), .y = int(y)});
        player->frame();
    }
};

TEST_F(NoteOffsetTest, WhatThePlayerSetsIsThereInTheNextRun) {
    player->down("SHIFT");
    for (const char* key : {"LEFT", "UP", "I"}) player->press(key);
    player->up("SHIFT");
    player->press("J");

    player->press("ENTER");
    player->press("RIGHT");
    EXPECT_EQ(ClientPrefs::noteOffset, 499);
    player->down("RIGHT");
    // A second of holding would go far past 500, so this checks the upper limit.
    player->wait(1);
    EXPECT_EQ(ClientPrefs::noteOffset, 500);
    player->press("ENTER");
    player->up("RIGHT");
    player->press("ENTER");
    player->press("LEFT");
    player->wait(1); // the key that was let go in the other mode moves nothing
    player->press("ESCAPE");
    ASSERT_TRUE(player->until("OptionsState", 3));

    // Wiped so that the values checked below can only come from the save.
    ClientPrefs::noteOffset = 0;
    ClientPrefs::comboOffset = {};
    setProperty(Class::resolve("Main"), "gameInitialized", true);
    ClientPrefs::loadPrefs();
    EXPECT_EQ(ClientPrefs::noteOffset, 499);
    const int expected[] = {-10, 10, 0, 0, -1, 10};
    for (int i = 0; i < 6; ++i) EXPECT_EQ(ClientPrefs::comboOffset[i], expected[i]) << i;
}

TEST_F(NoteOffsetTest, TheMouseMovesAPieceUntilItLetsGo) {
    using enum platform::EventKind;
    Ref<FlxSprite> digits = Value(FlxG::state).to<Ref<options::NoteOffsetState>>()->comboNums;
    const double x = digits->x + 5, y = digits->y + 5;
    mouse(mouseMove, x, y);
    mouse(mouseDown, x, y);
    mouse(mouseMove, x + 30, y - 20);
    mouse(mouseMove, x + 40, y - 25);
    mouse(mouseUp, x + 40, y - 25);
    mouse(mouseMove, x, y);
    // The setting counts upwards as positive while the sprite's y falls: 25 here is y - 25 there.
    EXPECT_EQ(ClientPrefs::comboOffset.join(","), "0,0,40,25");
    EXPECT_DOUBLE_EQ(digits->x, x + 35);
    EXPECT_DOUBLE_EQ(digits->y, y - 30);
}

} // namespace
