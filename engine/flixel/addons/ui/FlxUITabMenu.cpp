/*
 * A panel with a row of tabs and pages that belong to them by name, not by index. The constructor
 * makes the tabs, addGroup() brings the pages later. A press on a tab assigns selected_tab, whose
 * setter recolours the tabs and has showPages() compare the names.
 */
#include "flixel/addons/ui/FlxUITabMenu.h"

namespace flixel::addons::ui {

using flixel::ui::Part;

FlxUITabMenu::FlxUITabMenu(Ref<FlxUI9SliceSprite> given, Array<> tabs, bool stretchTabs)
    : background(given ? given : make<FlxUI9SliceSprite>(0, 0, 200, 200, Part::Panel)),
      stretches(stretchTabs) {
    add(background);
    if (!tabs.isNull())
        for (const Value& tab : tabs) {
            Ref<FlxUIButton> handle = make<FlxUIButton>(0, 0, getProperty(tab, "label").toText());
            handle->name = getProperty(tab, "name").toText();
            handle->faces[1] = handle->faces[2] = Part::OpenTab;
            handle->over_color = handle->down_color = util::FlxColor::WHITE;
            // The place that the push below gives this tab; the function keeps its own copy.
            const int index = handles.length;
            // On onDown, so a tab opens with the press and doesn't wait for the release.
            handle->onDown->callback = Function(this, [this, index] { selected_tab = index; });
            handles.push(add(handle));
        }
    // After the loop, as it also places the tabs.
    resize(background->width, background->height);
    selected_tab = 0;
}

Array<> FlxUITabMenu::tabs(std::initializer_list<const char*> names) {
    Array<> list;
    for (const char* name : names) list.push(Record{{"name", name}, {"label", name}});
    return list;
}

void FlxUITabMenu::resize(double width, double height) {
    background->resize(width, height);
    placeTabs();
}

void FlxUITabMenu::placeTabs() {
    constexpr double OWN_WIDTH = 80;
    double left = 0;
    for (int i = 0; i < handles.length; ++i) {
        // Each border is rounded from the whole width, so the row has no gaps and ends with the
        // panel: three tabs on 200 pixels end at 67, 133 and 200.
        const double right =
            stretches ? std::round(background->width * (i + 1) / handles.length) : left + OWN_WIDTH;
        handles[i]->setPosition(x + left, y);
        handles[i]->resize(right - left, TAB_HEIGHT);
        left = right;
    }
}

void FlxUITabMenu::addGroup(Ref<FlxUI> page) {
    // Shifted while the position still counts from the corner of the menu, which puts (0, 0) below
    // the tabs.
    page->y += TAB_HEIGHT;
    pages.push(add(page));
    // The page may belong to a tab that isn't open and has to be hidden at once.
    showPages();
}

Ref<FlxUI> FlxUITabMenu::getTabGroup(String name) const {
    for (const Ref<FlxUI>& page : pages)
        if (page->name == name) return page;
    return nullptr;
}

int FlxUITabMenu::set_selected_tab(int index) {
    // With three tabs 0 to 2 are kept, while 3 or -5 become -1 and no tab is open.
    selected = index >= 0 && index < handles.length ? index : -1;
    for (int i = 0; i < handles.length; ++i) {
        handles[i]->faces[0] = i == selected ? Part::OpenTab : Part::Tab;
        handles[i]->up_color = i == selected ? 0xFFFFFFFF : 0xFFB9C6E4;
    }
    showPages();
    return selected;
}

String FlxUITabMenu::get_selected_tab_id() const { return selected < 0 ? String() : handles[selected]->name; }

String FlxUITabMenu::set_selected_tab_id(String name) {
    int index = -1;
    // Backwards, so the first of several tabs with the same name wins. An unknown name leaves -1
    // and closes them all.
    for (int i = handles.length - 1; i >= 0; --i)
        if (handles[i]->name == name) index = i;
    selected_tab = index;
    return name;
}

void FlxUITabMenu::showPages() {
    // A hidden page is inactive too, so its widgets aren't updated. Pages that share a name show
    // together, though getTabGroup() finds only the first.
    for (const Ref<FlxUI>& page : pages) page->visible = page->active = page->name == selected_tab_id;
}

} // namespace flixel::addons::ui
