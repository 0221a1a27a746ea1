#include "flixel/addons/ui/FlxUI.h"

#include "flixel/FlxG.h"
#include "flixel/addons/ui/FlxUIState.h"

namespace flixel::addons::ui {

void FlxUI::event(String name, Value sender, Value data, Array<> params) {
    if (Ref<FlxUIState> screen = cast<FlxUIState>(FlxG::state)) screen->getEvent(name, sender, data, params);
}

} // namespace flixel::addons::ui
