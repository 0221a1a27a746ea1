#pragma once

#include "flixel/addons/ui/FlxUI.h"
#include "flixel/addons/ui/FlxUI9SliceSprite.h"
#include "flixel/addons/ui/FlxUIButton.h"
#include "flixel/addons/ui/FlxUIText.h"
#include "flixel/addons/ui/StrNameLabel.h"
#include "flixel/input/InputFocus.h"
#include "prelude.h"

enum class FlxUIDropDownMenuDropDirection { Automatic, Down, Up };

// The part of a drop-down list that always shows: the present choice, and an arrow.
class FlxUIDropDownHeader : public flixel::addons::ui::FlxUIGroup {
  public:
    FlxUIDropDownHeader(int width = 120, Ref<flixel::addons::ui::FlxUI9SliceSprite> background = nullptr,
                        Ref<flixel::addons::ui::FlxUIText> text = nullptr,
                        Ref<flixel::addons::ui::FlxUIButton> button = nullptr);

    Ref<flixel::addons::ui::FlxUI9SliceSprite> background;
    Ref<flixel::addons::ui::FlxUIText> text;
    Ref<flixel::addons::ui::FlxUIButton> button; // over the whole header
};

// A choice from a list that opens below, over everything else. The wheel and the keys Up and Down scroll it;
// a press elsewhere, or Escape, only closes it.
//
//     make<FlxUIDropDownMenuCustom>(10, 30, FlxUIDropDownMenuCustom::makeStrIdLabelArray(names, true),
//                                   Function(this, [this](String id) { choose(names[std::atoi(id.c_str())]);
//                                   }))
class FlxUIDropDownMenuCustom : public flixel::addons::ui::FlxUIGroup, private flixel::input::KeyTaker {
  public:
    using FlxUI9SliceSprite = flixel::addons::ui::FlxUI9SliceSprite;
    using FlxUIButton = flixel::addons::ui::FlxUIButton;
    using StrNameLabel = flixel::addons::ui::StrNameLabel;

    // The first entry is chosen. `callback` is told the id of an entry that the player clicks.
    FlxUIDropDownMenuCustom(double x = 0, double y = 0, Array<Ref<StrNameLabel>> entries = nullptr,
                            Function callback = nullptr, Ref<FlxUIDropDownHeader> header = nullptr,
                            Ref<FlxUI9SliceSprite> dropPanel = nullptr,
                            Array<Ref<FlxUIButton>> buttons = nullptr);

    static constexpr const char* CLICK_EVENT = "click_dropdown";
    PROPERTY(bool, skipButtonUpdate); // the mouse doesn't reach the header
    // Writing either chooses the first entry that fits, without a callback; nothing changes when none does.
    PROPERTY(String, selectedId);
    PROPERTY(String, selectedLabel);
    int currentScroll = 0; // the first entry that shows
    bool canScroll = true;
    Ref<FlxUIDropDownHeader> header;
    Array<Ref<FlxUIButton>> list;     // an entry each: its `name` is the id
    Ref<FlxUI9SliceSprite> dropPanel; // visible while the list is open
    Array<> params = nullptr;         // handed on with the event
    PROPERTY(FlxUIDropDownMenuDropDirection, dropDirection);
    Function callback;

    // Entries for texts. Their ids are the texts, or their places in the list: "0", "1", …
    static Array<Ref<StrNameLabel>> makeStrIdLabelArray(Array<String> texts, bool useIndexID = false);
    void setData(Array<Ref<StrNameLabel>> entries); // the first one is chosen, without a callback
    void selectSomething(String name, String label);
    void changeLabelByIndex(int index, String label);
    void changeLabelById(String id, String label);
    Ref<FlxUIButton> getBtnByIndex(int index) const;
    Ref<FlxUIButton> getBtnById(String id) const;
    void showList(bool open);
    void onDropdown() { showList(!dropPanel->visible); }
    void onClickItem(int index);
    void updateButtonPositions();
    bool mouseOverlapping() const; // the header or the open list
    bool dropsUp() const;
    bool exceedsHeight() const;
    double getPanelHeight() const;
    Ref<FlxUIButton> makeListButton(int index, String label, String id);

    bool get_skipButtonUpdate() const { return header->button->skipButtonUpdate; }
    bool set_skipButtonUpdate(bool value) { return header->button->skipButtonUpdate = value; }
    String get_selectedId() const { return selectedId_; }
    String set_selectedId(String value);
    String get_selectedLabel() const { return selectedLabel_; }
    String set_selectedLabel(String value);
    FlxUIDropDownMenuDropDirection get_dropDirection() const { return dropDirection_; }
    FlxUIDropDownMenuDropDirection set_dropDirection(FlxUIDropDownMenuDropDirection value);

    void draw() override;
    void destroy() override;

  private:
    void choose(const Ref<FlxUIButton>& entry);
    void scroll(int change);
    void fitPanel();
    bool takeKey(const flixel::input::KeyPress& key) override;
    bool takeWheel(int steps) override;
    bool takePress(flixel::ui::Widget* widget) override;
    void loseKeys() override {}

    String selectedId_, selectedLabel_;
    FlxUIDropDownMenuDropDirection dropDirection_ = FlxUIDropDownMenuDropDirection::Down;
};
