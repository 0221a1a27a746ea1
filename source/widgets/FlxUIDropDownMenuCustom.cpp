/*
 * Builds a drop-down list from a header, a panel and a button for each entry, and handles
 * choosing, scrolling and closing. The header's button toggles showList, which shows or hides the
 * rows and takes or returns the keys. A click on a row runs onClickItem: choice, closing,
 * callback, event. updateButtonPositions sets the heights of the panel and the rows, and has to
 * run after a change of entries, scrolling or direction. The group holds the panel first, then the
 * entries in list order, then the header; setData relies on that.
 */
#include "widgets/FlxUIDropDownMenuCustom.h"

using flixel::addons::ui::FlxUI;
using flixel::addons::ui::FlxUIText;
using flixel::ui::Part;
using flixel::ui::Sign;

// ---- the header ----

namespace {

constexpr int ROW_HEIGHT = 20;

class ArrowButton : public flixel::addons::ui::FlxUIButton {
  protected:
    void drawOn(FlxCamera& camera) override {
        constexpr int SIZE = 9;
        // The button is as wide as the header, but only a square at its right end is painted: for
        // 120 by 20 it begins at x = 100.
        const double left = width - height;
        paint(camera, face(), left, 0, height, height);
        paint(camera, Sign::Down, left + (height - SIZE) / 2, (height - SIZE) / 2, SIZE, up_color);
    }
};

} // namespace

FlxUIDropDownHeader::FlxUIDropDownHeader(int width,
                                         Ref<flixel::addons::ui::FlxUI9SliceSprite> givenBackground,
                                         Ref<FlxUIText> givenText,
                                         Ref<flixel::addons::ui::FlxUIButton> givenButton)
    : background(givenBackground), text(givenText), button(givenButton) {
    if (!background)
        background = make<flixel::addons::ui::FlxUI9SliceSprite>(0, 0, width, ROW_HEIGHT, Part::Field);
    if (!button) button = make<ArrowButton>();
    button->resize(background->width, background->height);
    if (!text) text = make<FlxUIText>(0, 0);
    text->setFormat(flixel::ui::FONT, flixel::ui::TEXT_SIZE, button->up_color);
    text->setPosition(2, 1);
    // From x = 2 the text may be 120 - 20 - 3 = 97 wide, so it ends at 99, just before the arrow's
    // square.
    text->clipRect = make<FlxRect>(0, 0, background->width - background->height - 3, background->height);
    add(background);
    add(button);
    add(text);
}

// ---- building ----

FlxUIDropDownMenuCustom::FlxUIDropDownMenuCustom(double x, double y, Array<Ref<StrNameLabel>> entries,
                                                 Function callback, Ref<FlxUIDropDownHeader> givenHeader,
                                                 Ref<FlxUI9SliceSprite> givenPanel,
                                                 Array<Ref<FlxUIButton>> buttons)
    : FlxUIGroup(x, y), header(givenHeader ? givenHeader : make<FlxUIDropDownHeader>()),
      dropPanel(givenPanel), callback(callback) {
    const double width = header->background->width, height = header->background->height;
    if (!dropPanel) dropPanel = make<FlxUI9SliceSprite>(0, 0, width, height, Part::List);
    dropPanel->visible = false;
    add(dropPanel);
    // Ready-made buttons count only without entries. No click handler is set on them here, and
    // setData leaves the list as it is when given null.
    if (entries.isNull() && !buttons.isNull())
        for (const Ref<FlxUIButton>& button : buttons) {
            button->resize(width, height);
            button->x = 1;
            button->visible = false;
            list.push(add(button));
        }
    header->button->onUp->callback = Function(this, [this] { onDropdown(); });
    add(header);
    setData(entries);
}

Array<Ref<FlxUIDropDownMenuCustom::StrNameLabel>>
FlxUIDropDownMenuCustom::makeStrIdLabelArray(Array<String> texts, bool useIndexID) {
    Array<Ref<StrNameLabel>> entries;
    for (int i = 0; i < texts.length; ++i)
        entries.push(make<StrNameLabel>(useIndexID ? Value(i).text() : texts[i], texts[i]));
    return entries;
}

Ref<flixel::addons::ui::FlxUIButton> FlxUIDropDownMenuCustom::makeListButton(int index, String label,
                                                                             String id) {
    const double width = header->background->width - 2, height = header->background->height - 1;
    // The click carries the place in the list, not the id, so setData can rename a button without
    // giving it a new callback.
    Ref<FlxUIButton> entry =
        make<FlxUIButton>(1, 0, label, Function(this, [this, index] { onClickItem(index); }));
    // The menu sends its own event from onClickItem, so the button's would be a second one for the
    // same click.
    entry->broadcastToFlxUI = false;
    entry->name = id;
    entry->faces[0] = Part::None;
    entry->faces[1] = entry->faces[2] = Part::RowOver;
    entry->over_color = entry->down_color = FlxColor::WHITE;
    entry->resize(width, height);
    entry->label->alignment = "left";
    entry->label->fieldWidth = 0;
    entry->autoCenterLabel();
    entry->label->clipRect = make<FlxRect>(0, 0, width - 2, height);
    for (const Ref<FlxPoint>& offset : entry->labelOffsets) offset->x += 2;
    return entry;
}

void FlxUIDropDownMenuCustom::setData(Array<Ref<StrNameLabel>> entries) {
    if (!entries.isNull()) {
        for (int i = 0; i < entries.length; ++i) {
            // Buttons are reused as far as they go; past the end the lookup has to give null,
            // which leads to a new one.
            if (Ref<FlxUIButton> entry = getBtnByIndex(i)) {
                entry->label->text = entries[i]->label;
                entry->name = entries[i]->name;
                continue;
            }
            Ref<FlxUIButton> entry = makeListButton(i, entries[i]->label, entries[i]->name);
            entry->visible = dropPanel->visible;
            list.push(entry);
            // With three entries present the panel is at 0 and the header at 4. The push makes
            // list.length 4, so the new entry takes that place and the header moves to 5. Removal
            // below closes its gap, or this count would no longer fit.
            insert(list.length, entry); // below the header
        }
        while (list.length > entries.length) remove(list.pop(), true)->destroy();
        // An empty array removes the rows but leaves the last choice and the header's text.
        if (entries.length > 0) selectSomething(entries[0]->name, entries[0]->label);
    }
    fitPanel();
}

void FlxUIDropDownMenuCustom::fitPanel() {
    dropPanel->resize(header->background->width, getPanelHeight());
    updateButtonPositions();
}

// ---- the choice ----

void FlxUIDropDownMenuCustom::selectSomething(String name, String label) {
    header->text->text = label;
    // The setters skip a value that is already set. If the new first entry has the old id "0" but
    // another label, only the second write updates selectedLabel_.
    selectedId = name;
    selectedLabel = label;
}

void FlxUIDropDownMenuCustom::choose(const Ref<FlxUIButton>& entry) {
    // Writes the fields behind the properties, because the setters themselves call this method.
    selectedId_ = entry->name;
    header->text->text = selectedLabel_ = entry->label->text;
}

String FlxUIDropDownMenuCustom::set_selectedId(String value) {
    if (selectedId_ == value) return value;
    if (Ref<FlxUIButton> entry = getBtnById(value)) choose(entry);
    return value;
}

String FlxUIDropDownMenuCustom::set_selectedLabel(String value) {
    if (selectedLabel_ == value) return value;
    for (const Ref<FlxUIButton>& entry : list)
        if (entry->label->text == value) {
            choose(entry);
            break;
        }
    return value;
}

Ref<flixel::addons::ui::FlxUIButton> FlxUIDropDownMenuCustom::getBtnByIndex(int index) const {
    return list[index];
}

Ref<flixel::addons::ui::FlxUIButton> FlxUIDropDownMenuCustom::getBtnById(String id) const {
    for (const Ref<FlxUIButton>& entry : list)
        if (entry->name == id) return entry;
    return nullptr;
}

void FlxUIDropDownMenuCustom::changeLabelByIndex(int index, String label) {
    if (Ref<FlxUIButton> entry = getBtnByIndex(index)) entry->label->text = label;
}

void FlxUIDropDownMenuCustom::changeLabelById(String id, String label) {
    if (Ref<FlxUIButton> entry = getBtnById(id)) entry->label->text = label;
}

void FlxUIDropDownMenuCustom::onClickItem(int index) {
    const Ref<FlxUIButton> entry = getBtnByIndex(index);
    // The id is copied and the list closed before the callback, which may replace the entries.
    // Clicking the present choice again calls it too.
    const String id = entry->name;
    choose(entry);
    showList(false);
    callback(id);
    if (broadcastToFlxUI) FlxUI::event(CLICK_EVENT, this, id, params);
}

// ---- the list ----

void FlxUIDropDownMenuCustom::showList(bool open) {
    for (const Ref<FlxUIButton>& entry : list) entry->visible = entry->active = open;
    dropPanel->visible = open;
    currentScroll = 0;
    updateButtonPositions();
    if (open) FlxG::focus->takeKeys(*this, *this);
    else FlxG::focus->giveKeysBack(*this);
}

double FlxUIDropDownMenuCustom::getPanelHeight() const { return list.length * header->background->height; }

bool FlxUIDropDownMenuCustom::exceedsHeight() const {
    // Five rows of 20 need 100 below a header of 20: in a view 720 high they fit at y = 600, but
    // not at 601.
    return y + getPanelHeight() + header->background->height > FlxG::height;
}

bool FlxUIDropDownMenuCustom::dropsUp() const {
    return dropDirection_ == FlxUIDropDownMenuDropDirection::Up ||
           (dropDirection_ == FlxUIDropDownMenuDropDirection::Automatic && exceedsHeight());
}

FlxUIDropDownMenuDropDirection
FlxUIDropDownMenuCustom::set_dropDirection(FlxUIDropDownMenuDropDirection value) {
    dropDirection_ = value;
    updateButtonPositions();
    return value;
}

void FlxUIDropDownMenuCustom::updateButtonPositions() {
    constexpr double PARKED = -99999;
    const double row = header->background->height;
    // For a header at y = 30 and five rows of 20, the panel is at 50, or at -70 when it opens
    // upward. Scrolled by 2, entries 0 and 1 are parked far off and entry 2 takes the panel's top.
    dropPanel->y = header->background->y + (dropsUp() ? -getPanelHeight() : row);
    for (int i = 0; i < list.length; ++i)
        list[i]->y = i < currentScroll ? PARKED : dropPanel->y + (i - currentScroll) * row;
}

void FlxUIDropDownMenuCustom::scroll(int change) {
    // This also keeps clamp's bounds in order: with no entries the upper one would be -1. The last
    // entry can be scrolled up to the top row.
    if (list.length < 2 || !canScroll) return;
    currentScroll = std::clamp(currentScroll + change, 0, list.length - 1);
    updateButtonPositions();
}

bool FlxUIDropDownMenuCustom::takeWheel(int steps) {
    scroll(steps > 0 ? -1 : 1);
    return true;
}

// All keys but those for the volume: a screen's shortcuts rest while one chooses.
bool FlxUIDropDownMenuCustom::takeKey(const flixel::input::KeyPress& key) {
    // Tested first, so a volume key bound to Up or Down doesn't scroll.
    for (const Array<int>& codes :
         {FlxG::sound->muteKeys, FlxG::sound->volumeDownKeys, FlxG::sound->volumeUpKeys})
        if (codes.contains(key.code)) return false;
    if (key.name == "UP") scroll(-1);
    if (key.name == "DOWN") scroll(1);
    if (key.name == "ESCAPE") showList(false);
    return true;
}

bool FlxUIDropDownMenuCustom::mouseOverlapping() const {
    bool isOver = FlxG::focus->isOver(*header->button) || FlxG::focus->isOver(*dropPanel);
    for (const Ref<FlxUIButton>& entry : list) isOver |= FlxG::focus->isOver(*entry);
    return isOver;
}

bool FlxUIDropDownMenuCustom::takePress(flixel::ui::Widget*) {
    // A press on the header must go through: if it closed the list here, onDropdown would open it
    // again.
    if (mouseOverlapping()) return false;
    showList(false);
    return true;
}

// An open list lies over everything, whatever was added to the screen after it.
void FlxUIDropDownMenuCustom::draw() {
    if (!dropPanel->visible || !dropPanel->isUpdated()) return FlxUIGroup::draw();
    FlxG::focus->takeKeys(*this, *this);
    // The drawing runs later, so the cameras of this moment are collected and captured by value.
    Array<Ref<FlxCamera>> shownOn;
    forEachCamera([&](FlxCamera& camera) { shownOn.push(&camera); });
    FlxG::focus->drawLast(Function(this, [this, shownOn] {
        const DrawingOn narrowed(shownOn);
        // Names the group's own draw, since the override would only queue itself again.
        FlxUIGroup::draw();
    }));
}

void FlxUIDropDownMenuCustom::destroy() {
    // The focus has to let go of this object before it is taken apart.
    FlxG::focus->giveKeysBack(*this);
    FlxUIGroup::destroy();
    callback = nullptr;
}
