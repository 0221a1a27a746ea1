#pragma once

#include "flixel/addons/ui/FlxUI.h"
#include "flixel/addons/ui/FlxUI9SliceSprite.h"
#include "flixel/addons/ui/FlxUIButton.h"

namespace flixel::addons::ui {

// A panel of pages with a row of tabs at its top. See FlxUI.h for how to fill one.
class FlxUITabMenu : public FlxUIGroup {
  public:
    // `tabs`: records {name, label}. Null background: the kit's own panel.
    FlxUITabMenu(Ref<FlxUI9SliceSprite> background = nullptr, Array<> tabs = nullptr,
                 bool stretchTabs = true);
    // Tabs that are labelled with their names.
    HIDDEN static Array<> tabs(std::initializer_list<const char*> names);

    static constexpr int TAB_HEIGHT = 20;
    Ref<FlxUI9SliceSprite> background;
    PROPERTY(int, selected_tab);       // -1: none, also after writing one that doesn't exist
    PROPERTY(String, selected_tab_id); // its name

    void resize(double width, double height); // tabs included
    void addGroup(Ref<FlxUI> page);           // belongs to the tab of its name; (0, 0) lies below the tabs
    Ref<FlxUI> getTabGroup(String name) const;

    int get_selected_tab() const { return selected; }
    int set_selected_tab(int index);
    String get_selected_tab_id() const;
    String set_selected_tab_id(String name);
    // Of the panel; widgets may stand outside.
    double get_width() const override { return background->width; }
    double get_height() const override { return background->height; }

  private:
    void placeTabs();
    void showPages();
    Array<Ref<FlxUIButton>> handles;
    Array<Ref<FlxUI>> pages;
    bool stretches;
    int selected = 0;
};

} // namespace flixel::addons::ui
