/*
 * Plugs virtual controllers into SDL and checks what Gamepads makes of the resulting events. The
 * fixture starts the controller subsystem before it makes Gamepads. Tests change a virtual pad and
 * then call events(), which has SDL look at the pads and passes the raw events through
 * translate().
 */
#include "platform/keys.h"
#include "platform/window/gamepads.h"

#include <SDL.h>
#include <gtest/gtest.h>

using namespace platform;

// Gamepads that SDL plays itself.
struct GamepadsTest : testing::Test {
    std::unique_ptr<Gamepads> gamepads;

    void SetUp() override {
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
        ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER), 0) << SDL_GetError();
        gamepads = std::make_unique<Gamepads>();
        // Real controllers may already hold slots, so the test compares pad numbers with each
        // other and not with 0.
        events(); // of real ones
    }
    void TearDown() override {
        gamepads.reset();
        SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
    }
    static int plugIn() {
        return SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX,
                                         SDL_CONTROLLER_BUTTON_MAX, 0);
    }
    std::vector<Event> events() {
        std::vector<Event> found;
        SDL_Event raw;
        SDL_GameControllerUpdate();
        while (SDL_PollEvent(&raw))
            if (std::optional<Event> event = gamepads->translate(raw)) found.push_back(*event);
        return found;
    }
};

TEST_F(GamepadsTest, KeepTheirSlots) {
    int first = plugIn(), second = plugIn();
    std::vector<Event> added = events();
    ASSERT_EQ(added.size(), 2u);
    EXPECT_EQ(added[1].kind, EventKind::gamepadAdded);
    EXPECT_EQ(added[1].pad, added[0].pad + 1);

    SDL_Joystick* pad = SDL_JoystickFromInstanceID(SDL_JoystickGetDeviceInstanceID(second));
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_START, 1);
    // The lowest raw value, -32768, has to arrive as exactly -1.0.
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_RIGHTY, -32768);
    std::vector<Event> used = events();
    bool pressed = false, pushed = false;
    for (const Event& event : used) {
        EXPECT_EQ(event.pad, added[1].pad);
        if (event.kind == EventKind::gamepadDown) pressed = event.code == gamepadCode("START");
        else if (event.value != 0) // SDL 3 tells of the others, too
            pushed = std::pair(event.axis, event.value) == std::pair(GamepadAxis::rightY, -1.0f);
    }
    EXPECT_TRUE(pressed && pushed);

    SDL_JoystickDetachVirtual(first);
    std::vector<Event> removed = events();
    // Other events may come before the removal, so just the last one is checked.
    ASSERT_FALSE(removed.empty());
    EXPECT_EQ(removed.back().kind, EventKind::gamepadRemoved);
    EXPECT_EQ(removed.back().pad, added[0].pad);
    // The new pad must get the slot set free, the lower of the two, and not one after the second
    // pad.
    plugIn();
    std::vector<Event> back = events();
    ASSERT_FALSE(back.empty());
    EXPECT_EQ(back[0].pad, added[0].pad);
}
