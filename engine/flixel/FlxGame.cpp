/*
 * Builds the parts behind FlxG and then drives them from the stage's enterFrame event. Each step
 * first decides whether the game rests, then carries out a requested screen switch, measures the
 * time, updates and draws. Because requests are only recorded until then, no screen is destroyed
 * in the middle of its own update. Drawing merely collects; render() later puts the collected
 * picture into the window. Input events come in through deliver(), which hands them to the focus,
 * keys, mouse or gamepads.
 */
#include "flixel/FlxGame.h"

#include "flixel/FlxCamera.h"
#include "flixel/addons/ui/FileChooser.h"
#include "flixel/input/FlxGamepad.h"
#include "flixel/input/FlxMouse.h"
#include "flixel/input/InputFocus.h"
#include "flixel/math/FlxRandom.h"
#include "flixel/system/frontEnds/FrontEnds.h"
#include "flixel/system/frontEnds/SoundFrontEnd.h"
#include "flixel/tweens/FlxTween.h"
#include "flixel/util/FlxTimer.h"
#include "lime/app/Application.h"
#include "lime/ui/FileDialog.h"
#include "openfl/Lib.h"
#include "platform/host.h"
#include "platform/log.h"
#include "runtime/script_call.h"

#include <algorithm>
#include <cmath>

namespace flixel {

FlxGame::FlxGame(int gameWidth, int gameHeight, const Class* initialState, int updateFramerate,
                 int drawFramerate, bool, bool startFullscreen)
    : initialState(initialState) {
    // Set before the rest because set_drawFramerate below writes through FlxG::game.
    FlxG::game = this;
    lime::app::Application::current->program = this;
    FlxG::width = gameWidth, FlxG::height = gameHeight;
    FlxG::stage = openfl::Lib::current->stage;
    FlxG::signals = make<system::frontEnds::SignalFrontEnd>();
    FlxG::cameras = make<system::frontEnds::CameraFrontEnd>();
    FlxG::bitmap = make<system::frontEnds::BitmapFrontEnd>();
    FlxG::inputs = make<system::frontEnds::InputFrontEnd>();
    FlxG::keys = make<input::keyboard::FlxKeyboard>();
    FlxG::mouse = make<input::mouse::FlxMouse>();
    FlxG::focus = make<input::InputFocus>();
    // A manager that is already there is kept; end() drops it, so a later game gets a new one.
    if (!FlxG::gamepads) FlxG::gamepads = make<input::gamepad::FlxGamepadManager>();
    FlxG::random = make<math::FlxRandom>();
    // Ten pixels of margin on each side: a game of 1280 by 720 gets -10 to 1290 across and -10 to
    // 730 down.
    FlxG::worldBounds = make<math::FlxRect>(-10, -10, gameWidth + 20, gameHeight + 20);
    tweens::FlxTween::globalManager = make<tweens::FlxTweenManager>();
    util::FlxTimer::globalManager = make<util::FlxTimerManager>();
    FlxG::cameras->reset();
    FlxG::sound = make<system::frontEnds::SoundFrontEnd>();
    soundTray = make<system::ui::FlxSoundTray>();
    lime::ui::FileDialog::showOwn = addons::ui::FileChooser::show;
    addChild(soundTray);

    FlxG::set_updateFramerate(updateFramerate);
    FlxG::set_drawFramerate(drawFramerate);
    if (startFullscreen) FlxG::set_fullscreen(true);
    lastUpdate = platform::host().now();
    // Gives the first scale and offset without waiting for a resize event. It dispatches
    // gameResized, so the signals must exist by now.
    windowResized();
    // Priority 1 puts the step before stage listeners that have the default priority of 0.
    FlxG::stage->addEventListener("enterFrame", Function(this, [this] { step(); }), false, 1);
}

// An error doesn't keep the next screen from coming, nor the game from ending.
void FlxGame::endScreen() {
    try {
        if (FlxG::state) FlxG::state->endSubState(), FlxG::state->destroy();
    } catch (const std::exception& error) {
        platform::log(std::string("A screen ends with an error: ") + error.what());
    }
}

void FlxGame::end() {
    tweens::FlxTween::globalManager->clear();
    util::FlxTimer::globalManager->clear();
    FlxG::sound->destroy(true);
    // The screen's own code runs here and may still use cameras and bitmaps, so these are emptied
    // and set to null only afterwards.
    endScreen();
    FlxG::cameras->list.clear();
    FlxG::cameras->defaults.clear();
    FlxG::bitmap->clearCache();
    FlxG::state = nullptr, FlxG::camera = nullptr;
    FlxG::sound = nullptr, FlxG::cameras = nullptr, FlxG::bitmap = nullptr;
    FlxG::focus = nullptr;
    FlxG::inputs = nullptr, FlxG::signals = nullptr, FlxG::gamepads = nullptr;
    FlxG::stage = nullptr, FlxG::game = nullptr;
    lime::app::Application::current->program = nullptr;
}

void FlxGame::windowResized() {
    Ref<lime::ui::Window> window = lime::app::Application::current->window;
    // The smaller ratio makes the whole game fit, and the rest becomes equal borders. A window of
    // 1920 by 1200 with a game of 1280 by 720 gives min(1.5, 1.67) = 1.5, x = 0 and y = (1200 -
    // 1080) / 2 = 60. Rounding down keeps the offset on whole pixels.
    windowScale = std::min(window->width / double(FlxG::width), window->height / double(FlxG::height));
    x = std::floor((window->width - FlxG::width * windowScale) / 2);
    y = std::floor((window->height - FlxG::height * windowScale) / 2);
    if (soundTray) soundTray->screenCenter();
    FlxG::signals->gameResized->dispatch(window->width, window->height);
    if (FlxG::state) FlxG::state->onResize(window->width, window->height);
}

void FlxGame::setFilters(Array<Ref<openfl::filters::BitmapFilter>> filters) { this->filters = filters; }

void FlxGame::windowCloses() {
    for (Ref<FlxState> state = FlxG::state; state; state = state->subState) {
        try {
            state->onWindowClose();
        } catch (const std::exception& error) { // the others have something to save too
            platform::log(std::string("While the window closes: ") + error.what());
        }
    }
}

// ---- one frame ----

// Each part for itself: where the game goes on after an error, the others still have their turn.
static void run(const std::function<void()>& part) { lime::app::Application::current->guard(part); }

// True only for a file dialog that isn't the game's own. With its own one the steps go on, but
// update just `dialog`.
bool FlxGame::waitsForDesktop() const { return lime::ui::FileDialog::isOpen() && !dialog; }

void FlxGame::step() {
    // Compared before frameNumber goes up, so this holds in the one step after a switch: a screen
    // that came in frame 8 is found while the counter still says 8.
    if (screenSince == frameNumber || Room::isFilling()) Container::freeCircles();
    int64_t now = platform::host().now();
    ticks = int(now / 1000);
    ++frameNumber;
    if (standsStill()) {
        // Moves along during the rest, so the first frame afterwards doesn't count the whole pause
        // as elapsed time.
        lastUpdate = now;
        return;
    }

    if ((requestedState || resetRequested) && !dialog) switchScreen();
    // Only requests to close are handled here, those without a requestedSubState. Opening one
    // waits for updateScreen.
    for (FlxState* state = FlxG::state.get(); state; state = state->subState.get())
        if (state->subStateRequested && !state->requestedSubState) state->carryOutSubStateRequest();
    // There is no screen yet if a dialog has held back the first switch.
    if (!FlxG::state) return;

    now = platform::host().now(); // a screen may have taken long to load
    // Microseconds to seconds, within limits: 16667 gives about 0.0167, while a load of two
    // seconds counts as 0.1, so nothing leaps ahead. The lower limit keeps `elapsed` above zero.
    FlxG::elapsed = std::clamp(double(now - lastUpdate) / 1e6, 0.0001, 0.1);
    lastUpdate = now;
    const double elapsed = FlxG::elapsed;

    FlxG::mouse->update();
    // The local reference keeps the dialog alive if its own update sets `dialog` to null.
    if (Ref<FlxState> onTop = dialog) run([=] { onTop->update(elapsed); });
    else updateAll(elapsed);
    draw();
}

void FlxGame::updateAll(double elapsed) {
    FlxG::signals->preUpdate->dispatch();
    run([=] { FlxG::sound->update(elapsed); });
    run([=] { tweens::FlxTween::globalManager->update(elapsed); });
    run([=] { util::FlxTimer::globalManager->update(elapsed); });
    run([=] { updateScreen(*FlxG::state); });
    if (soundTray->active) soundTray->update(elapsed * 1000);
    // After the screens, so that a camera follows its target to where it stands in this frame.
    FlxG::cameras->update(elapsed);
    FlxG::signals->postUpdate->dispatch();
}

void FlxGame::draw() {
    FlxG::cameras->startDrawing();
    FlxG::focus->startDrawing();
    run([] {
        // From the bottom screen to the top one, so that sub-screens lie over what opened them. A
        // covered screen is drawn only with persistentDraw.
        for (FlxState* state = FlxG::state.get(); state; state = state->subState.get())
            if (!state->subState || state->persistentDraw) state->draw();
    });
    if (dialog) run([this] { dialog->draw(); });
    run([] { FlxG::focus->endDrawing(); });
}

// Steps 5 to 7; a sub-screen may have one of its own.
void FlxGame::updateScreen(FlxState& state) {
    const Level level; // each may open one more as soon as it is there
    if (!state.subState || state.persistentUpdate) state.update(FlxG::elapsed);
    // Comes after the update, so a sub-screen requested there opens at once and gets its first
    // update in the same frame through the call below.
    state.carryOutSubStateRequest();
    if (state.subState) updateScreen(*state.subState);
}

void FlxGame::switchScreen() {
    // Cleared at once, so a reset requested while the old screen ends stays recorded for the next
    // step.
    const bool isReset = std::exchange(resetRequested, false);
    tweens::FlxTween::globalManager->clear();
    util::FlxTimer::globalManager->clear();
    FlxG::sound->destroy(isReset);
    FlxG::signals->preStateSwitch->dispatch();
    FlxG::focus->reset();
    endScreen();

    // Only now: the old screen's end may have asked for another one.
    Ref<FlxState> next = std::exchange(requestedState, nullptr);
    // A reset wins over any requested screen. The very first screen comes this way too, since
    // resetRequested starts as true.
    if (isReset) next = cast<FlxState>(initialState->create(nullptr, 0));

    FlxG::cameras->reset();
    FlxG::bitmap->clearCache();
    // Set before create(), which can then already reach its own screen through FlxG and finds
    // freshly reset cameras.
    FlxG::state = next;
    lime::app::Application::current->mayClose = nullptr;
    screenSince = frameNumber;
    next->create();
    FlxG::signals->postStateSwitch->dispatch();
}

void FlxGame::endFrame() {
    FlxG::keys->endFrame();
    FlxG::mouse->endFrame();
    // Buttons are let go while another window has the focus, too: the next frame that runs learns of it.
    if (!hasNoFocus) FlxG::gamepads->endFrame();
}

// ---- events ----

void FlxGame::deliver(const platform::Event& event) {
    using platform::EventKind;
    auto tellStage = [&event](const char* type, int code) {
        Ref<openfl::events::KeyboardEvent> told =
            make<openfl::events::KeyboardEvent>(type, true, true, 0, code);
        // Milliseconds between the event and its delivery, from times in microseconds: 3500
        // becomes 3.5.
        told->age = double(platform::host().now() - event.time) / 1000;
        FlxG::stage->dispatchEvent(told);
    };
    // Only presses are dropped. Releases still pass, so that a key held since before the dialog
    // doesn't stay down.
    if ((event.kind == EventKind::keyDown || event.kind == EventKind::mouseDown) && waitsForDesktop()) return;
    // The focus has the first turn; what it takes goes no further.
    if (FlxG::focus->deliver(event)) return;
    switch (event.kind) {
    case EventKind::keyDown:
        // Repeats don't reach the keys, but the stage hears of them.
        if (!event.repeat) FlxG::keys->keyDown(event.code, event.time);
        if (!dialog) tellStage("keyDown", event.code);
        break;
    case EventKind::keyUp:
        if (FlxG::keys->keyUp(event.code, event.time)) tellStage("keyUp", event.code);
        break;
    case EventKind::focusLost:
        // The releases would go to another window, so held keys are let go here, and the stage is
        // told, before the game pauses.
        for (int code : FlxG::keys->heldKeys()) {
            FlxG::keys->keyUp(code, event.time);
            tellStage("keyUp", code);
        }
        focusChanged(false);
        break;
    case EventKind::focusGained: focusChanged(true); break;
    case EventKind::gamepadAdded:
    case EventKind::gamepadRemoved:
    case EventKind::gamepadDown:
    case EventKind::gamepadUp:
    case EventKind::gamepadAxis: FlxG::gamepads->deliver(event); break;
    default: FlxG::mouse->deliver(event); break;
    }
}

void FlxGame::focusChanged(bool hasFocus) {
    Ref<lime::ui::Window> window = lime::app::Application::current->window;
    if (hasFocus) {
        FlxG::signals->focusGained->dispatch();
        // Asks for hasNoFocus and not for autoPause: a game that was paused goes on even if
        // autoPause was turned off meanwhile.
        if (hasNoFocus) {
            hasNoFocus = false;
            window->frameRate = framerate;
            FlxG::sound->onFocus();
        }
        if (FlxG::state) FlxG::state->onFocus();
    } else {
        FlxG::signals->focusLost->dispatch();
        if (FlxG::autoPause && !hasNoFocus) {
            hasNoFocus = true;
            window->frameRate = focusLostFramerate;
            FlxG::sound->onFocusLost();
        }
        if (FlxG::state) FlxG::state->onFocusLost();
    }
}

// ---- drawing ----

void FlxGame::render(platform::Renderer& renderer, const openfl::geom::Matrix& world,
                     const openfl::geom::ColorTransform& colours) {
    // The cameras' picture comes first and the sprite's children, such as the volume tray, lie
    // over it. Both are drawn inside one function so that the filters work on them together.
    auto content = [&] {
        FlxG::cameras->show(renderer);
        Sprite::render(renderer, world, colours);
    };
    platform::Rect window{0, 0, float(FlxG::stage->stageWidth), float(FlxG::stage->stageHeight)};
    openfl::filters::renderFiltered(renderer, filters, window, content);
}

} // namespace flixel
