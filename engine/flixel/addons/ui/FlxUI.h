#pragma once

#include "flixel/addons/ui/FlxUIGroup.h"

namespace flixel::addons::ui {

class FlxUITabMenu;

// ---- How to build an editor's panel ----
//
//     UI_box = make<FlxUITabMenu>(nullptr, FlxUITabMenu::tabs({"Song", "Notes"}));
//     UI_box->resize(300, 400);
//     UI_box->setPosition(660, 25);
//     add(UI_box);
//
//     Ref<FlxUI> page = make<FlxUI>(nullptr, UI_box);
//     page->name = "Song";                      // of its tab
//     page->add(make<FlxText>(10, 10, 0, "Speed:"));
//     speed = page->add(make<FlxUINumericStepper>(10, 25, 0.1, 1, 0.1, 10, 1));
//     page->add(make<FlxUICheckBox>(10, 50, "Loop", 100, Function(this, [this] { … })));
//     page->add(make<FlxButton>(10, 70, "Save", Function(this, [this] { … })));
//     UI_box->addGroup(page);                   // lists last, so that they open above the other widgets
//
//     void getEvent(String id, Value sender, Value data, Array<> params) override {
//         if (id == FlxUINumericStepper::CHANGE_EVENT && sender == speed) song->speed = speed->value;
//     }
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
