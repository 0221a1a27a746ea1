/*
 * Checks that a button counts a click only if the mouse goes down and up on it while it is
 * visible. Events are injected one at a time with a frame after each, so the button sees every
 * step separately.
 */
#include "flixel/FlxCamera.h"
#include "flixel/input/FlxMouse.h"
#include "flixel/ui/FlxButton.h"
#include "support/test_game.h"

#include <gtest/gtest.h>

using namespace flixel;
using platform::EventKind;

TEST(Button, CountsPressesThatBeginAndEndOnIt) {
    TestGame game(200, 100);
    int clicks = 0;
    Ref<ui::FlxButton> button = game.add(make<ui::FlxButton>(10, 10, "Go", [&] { ++clicks; }));
    // The button is still hit at its place on the screen, so it doesn't scroll with the camera.
    FlxG::camera->scroll.x = 500;
    game.frame(); // nobody clicks what he hasn't seen
    // The third number is the running total of clicks, not those of this press. The button spans x
    // 10 to 89.
    struct {
        int downX, upX, clicks;
        bool visible;
    } presses[] = {
        {20, 30, 1, true}, {20, 150, 1, true}, {150, 20, 1, true}, {89, 10, 2, true}, {20, 20, 2, false}};
    for (auto& press : presses) {
        button->visible = press.visible;
        auto mouse = [&](EventKind kind, int x) {
            Player::host().inject(Player::host().now(), {.kind = kind, .x = x, .y = 15});
            game.frame();
        };
        mouse(EventKind::mouseMove, press.downX);
        // The overlap doesn't depend on visibility, but the highlight below does.
        EXPECT_EQ(FlxG::mouse->overlaps(button), press.downX < 90);
        EXPECT_EQ(button->status,
                  press.visible && press.downX < 90 ? ui::FlxButton::HIGHLIGHT : ui::FlxButton::NORMAL);
        mouse(EventKind::mouseDown, press.downX);
        mouse(EventKind::mouseMove, press.upX);
        mouse(EventKind::mouseUp, press.upX);
        EXPECT_EQ(clicks, press.clicks) << press.downX << " to " << press.upX;
    }
}
