/*
 * Makes the tabbed panels of the editors and fills their pages with controls. A PanelPage opens a
 * page under the name of its tab, its methods add controls at the given places and return them for
 * later use, and its destructor hands the page to the panel. A page therefore joins its panel only
 * when the PanelPage goes out of scope.
 */
#include "editors/panel.h"

using flixel::addons::ui::FlxUI, flixel::addons::ui::FlxUITabMenu;

namespace editors {

Ref<FlxUITabMenu> makePanel(std::initializer_list<const char*> tabs, double x, double y, int width,
                            int height) {
    Ref<FlxUITabMenu> panel = make<FlxUITabMenu>(nullptr, FlxUITabMenu::tabs(tabs));
    panel->resize(width, height);
    panel->setPosition(x, y);
    // Without arguments this sets both factors to 0, so the panel stays put while the camera
    // scrolls.
    panel->scrollFactor.set();
    return panel;
}

void fillList(FlxUIDropDownMenuCustom& list, Array<String> texts, const String& chosen) {
    const String label = chosen.isNull() ? "" : chosen; // of a file that names none
    // A name that the list lacks, such as a character whose file is gone, is appended, so the menu
    // can show what the chart really says. A null name becomes an empty entry.
    if (!texts.contains(label)) texts.push(label);
    list.setData(FlxUIDropDownMenuCustom::makeStrIdLabelArray(texts));
    list.selectedLabel = label;
}

PanelPage::PanelPage(Ref<FlxUITabMenu> panel, const char* name)
    : panel(panel), page(make<FlxUI>(nullptr, panel)) {
    page->name = name;
}

PanelPage::~PanelPage() { panel->addGroup(page); }

Ref<PanelPage::FlxText> PanelPage::text(double x, double y, const String& text) {
    constexpr int SIZE = 9;
    Ref<FlxText> line = page->add(make<FlxText>(x, y, 0, text));
    line->setFormat(flixel::ui::FONT, SIZE);
    return line;
}

Ref<PanelPage::FlxButton> PanelPage::button(double x, double y, const char* label, Function onClick) {
    constexpr int MARGIN = 3, HEIGHT = 20;
    Ref<FlxButton> button = page->add(make<FlxButton>(x, y, label, onClick));
    // The old width is kept as the least one before the label is set free to measure its text. A
    // button 80 wide with a text of 90 becomes 96. setGraphicSize() only scales the picture;
    // updateHitbox() then brings width and height in line, and the label gets that final width.
    const double width = button->width;
    button->label->fieldWidth = 0; // as wide as the text
    button->setGraphicSize(std::max(width, button->label->width + 2 * MARGIN), HEIGHT);
    button->updateHitbox();
    button->label->fieldWidth = button->width;
    return button;
}

Ref<PanelPage::FlxButton> PanelPage::redButton(double x, double y, const char* label, Function onClick) {
    Ref<FlxButton> button = this->button(x, y, label, onClick);
    button->color = FlxColor::RED;
    button->label->color = FlxColor::WHITE;
    return button;
}

Ref<PanelPage::FlxUICheckBox> PanelPage::checkBox(double x, double y, const char* label, bool checked,
                                                  Function onClick, int labelWidth) {
    Ref<FlxUICheckBox> box = page->add(make<FlxUICheckBox>(x, y, label, labelWidth));
    box->checked = checked;
    // The callback holds a bare pointer, because a Ref to the box inside its own callback would
    // keep it alive forever. The state is read at the click and passed on.
    box->callback = [box = box.get(), onClick] { onClick(box->checked); };
    return box;
}

Ref<PanelPage::FlxUIInputText> PanelPage::field(double x, double y, int width, const String& text,
                                                Function onChange) {
    Ref<FlxUIInputText> field = page->add(make<FlxUIInputText>(x, y, width, text));
    field->onChange = onChange;
    return field;
}

Ref<PanelPage::FlxUINumericStepper> PanelPage::stepper(double x, double y, Range range, double value,
                                                       Function onChange) {
    Ref<FlxUINumericStepper> stepper =
        page->add(make<FlxUINumericStepper>(x, y, range.step, value, range.min, range.max, range.decimals));
    // The start value went in with the constructor, before there was a callback, so building a
    // page doesn't count as a change.
    stepper->onChange = onChange;
    return stepper;
}

Ref<FlxUIDropDownMenuCustom> PanelPage::list(double x, double y, Array<String> texts, const String& chosen,
                                             Function choose) {
    Ref<FlxUIDropDownMenuCustom> list = page->add(make<FlxUIDropDownMenuCustom>(x, y, nullptr, choose));
    // Works on the `texts` passed in, so a caller that shares one array between menus should hand
    // over copies.
    fillList(*list, texts, chosen);
    return list;
}

} // namespace editors
