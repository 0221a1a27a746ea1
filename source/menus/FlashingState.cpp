/*
 * Shows a warning and waits for one answer: ACCEPT turns flashing off and saves that, BACK leaves
 * the setting as it is. Either way an effect on the text runs first, and its end leads to the
 * title.
 */
#include "menus/FlashingState.h"

#include "menus/TitleState.h"
#include "settings/ClientPrefs.h"
#include "widgets/game_text.h"
#include "widgets/menu_parts.h"

using flixel::addons::transition::FlxTransitionableState;

static constexpr char WARNING[] =
    "Hey, watch out!\n\r\n\t\t\tThis Mod contains some flashing lights!\n\r\n\t\t\tPress ENTER to "
    "disable them now or go to Options Menu.\n\r\n\t\t\tPress ESCAPE to ignore this "
    "message.\n\r\n\t\t\tYou've been warned!";

void FlashingState::create() {
    MusicBeatState::create();
    add(blackStrip(0, FlxG::height));
    warnText = add(makeText(0, 0, FlxG::width, WARNING, {.size = 32}));
    warnText->screenCenter(FlxAxes::Y);
}

void FlashingState::update(double elapsed) {
    // Read first, so if both keys come in one frame, the message is ignored and no setting
    // changes.
    const bool ignores = controls->BACK;
    if (!leftState && (ignores || controls->ACCEPT)) {
        leftState = true;
        FlxTransitionableState::skipNextTransIn = FlxTransitionableState::skipNextTransOut = true;
        ignores ? ignore() : disableFlashing();
    }
    MusicBeatState::update(elapsed);
}

static void backToTitle() { MusicBeatState::switchState(make<TitleState>()); }

void FlashingState::disableFlashing() {
    ClientPrefs::flashing = false;
    ClientPrefs::saveSettings();
    playMenuSound("confirmMenu");
    // The text flickers for 1 second and the timer adds 0.5, so the title follows after 1.5
    // seconds.
    FlxFlicker::flicker(warnText, 1, 0.1, false, true, [] { make<FlxTimer>()->start(0.5, backToTitle); });
}

void FlashingState::ignore() {
    playMenuSound("cancelMenu");
    FlxTween::tween(warnText, {{"alpha", 0}}, 1, {{"onComplete", Function(backToTitle)}});
}
