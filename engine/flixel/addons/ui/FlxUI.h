#pragma once

#include "flixel/addons/ui/FlxUIGroup.h"

namespace flixel::addons::ui {

class FlxUITabMenu;

// Widgets tell the screen what the player does with them: getEvent(id, sender, data, params). That is for scripts; C++
// gives each widget a function of its own.
//
// | event | sent when the player |
// |---|---|
// | FlxUICheckBox::CLICK_EVENT | clicked the box; its callback has run |
// | FlxUINumericStepper::CHANGE_EVENT | changed the number, or ended typing one; it is within its bounds |
// | FlxUIInputText::CHANGE_EVENT | typed, deleted, cut or pasted |
// | FlxUIDropDownMenuCustom::CLICK_EVENT | chose an entry; its callback has run, `data` is its id |
//
// What code sets sends no event. While somebody types, and while a list is open, FlxG.keys and the controls
// report no key, and what a widget takes of the mouse FlxG.mouse doesn't report: screens need no guards.
class FlxUI : public FlxUIGroup {
  public:
    // A page of a tab menu. Its widgets stand relative to its top left corner until addGroup() places it.
    explicit FlxUI(Value data = nullptr, Ref<FlxUITabMenu> tabMenu = nullptr) {}

    using FlxUIGroup::add;
    Ref<FlxSprite> add(Ref<FlxSprite> sprite) override; // plain texts get the letters of the widgets

    // Calls getEvent() of the current screen.
    static void event(String name, Value sender, Value data = nullptr, Array<> params = nullptr);
};

} // namespace flixel::addons::ui
