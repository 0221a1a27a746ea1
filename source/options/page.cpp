/*
 * Puts a tinted picture, a drifting pattern and a dark strip behind a page; later parts are drawn
 * on top, so pages call this first.
 */
#include "options/page.h"

#include "options/OptionsState.h"
#include "settings/Paths.h"

using flixel::addons::display::FlxBackdrop;

Ref<FlxBackdrop> options::addPageBackdrop(FlxState& page) {
    page.add(menuBackdrop(0xFFEA71FD));
    Ref<FlxBackdrop> checker = page.add(make<FlxBackdrop>(Paths::image("Substate_Checker")));
    checker->setPosition(OptionsState::checkerX, OptionsState::checkerY);
    checker->velocity.set(-27, -9.6);
    checker->alpha = 0.5; // the rows count

    page.add(blackStrip(0, FlxG::height, 0.3));
    return checker;
}
