/*
 * A line of text with a caret, a selection, the clipboard and sideways scrolling. A click sets
 * hasFocus, which asks FlxG::focus for the keys; takeKey() and takeText() then move the caret
 * through moveCaret() or change the text through insert(). What code assigns goes through
 * set_text() alone, while insert() also calls onChange and sends the event. The selection lies
 * between `caret` and `anchor`, and there is none when they are equal.
 */
#include "flixel/addons/ui/FlxUIInputText.h"

#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "flixel/addons/ui/FlxUI.h"
#include "platform/host.h"

#include <algorithm>

namespace flixel::addons::ui {

using flixel::ui::Part;

static constexpr int EDGE = 3; // from the box to what can show in it

FlxUIInputText::FlxUIInputText(double x, double y, int width, String text, int size)
    : Widget(x, y, width, size * 2.0), letters(make<flixel::text::FlxText>(0, 0, 0, "", size)) {
    // The narrow letters are smaller than those that sizes are given for.
    letters->setFormat(flixel::ui::FONT, wholeNumber(size * 1.25), flixel::ui::INK);
    // Filled in by draw() each time, so that only the part in view shows.
    letters->clipRect = make<math::FlxRect>();
    this->text = text;
    caret = anchor = text_.length;
}

// ---- text and caret ----

String FlxUIInputText::set_text(String value) {
    // Null becomes an empty text, so the length can be read everywhere.
    text_ = value.isNull() ? String("") : value;
    // A line break shows as a space, one letter for one letter, so an index into text_ also fits
    // the line that is laid out.
    letters->text = text_.replace("\n", " ");
    // A shorter text would leave both past its end: a caret at 8 goes to 5 when the new text has 5
    // letters.
    caret = std::min<int>(caret, text_.length);
    anchor = std::min<int>(anchor, text_.length);
    scrollToCaret();
    return value;
}

int FlxUIInputText::set_caretIndex(int value) {
    moveCaret(value, false);
    return caret;
}

// With `selects` the anchor stays behind and the selection reaches from it to the caret. Callers
// may pass caret - 1 or caret + 1 without a check, as the index is held within the text.
void FlxUIInputText::moveCaret(int index, bool selects) {
    caret = std::clamp<int>(index, 0, text_.length);
    if (!selects) anchor = caret;
    // The blinking counts from here, so a caret that has just moved is visible.
    lastMove = FlxG::game->ticks;
    scrollToCaret();
}

void FlxUIInputText::selectAll() {
    anchor = 0;
    moveCaret(text_.length, true);
}

String FlxUIInputText::selection() const {
    return text_.substring(std::min(caret, anchor), std::max(caret, anchor));
}

void FlxUIInputText::insert(const String& piece) {
    // Nothing to put in and nothing to remove, so nobody is told of a change.
    if (piece.isEmpty() && caret == anchor) return;
    // Read before `text` is assigned, because set_text() may pull caret and anchor in. With 2 to 4
    // selected in "abcdef", "X" gives "abXef" and the caret goes to 3.
    const int start = std::min(caret, anchor);
    text = text_.substring(0, start) + piece + text_.substring(std::max(caret, anchor));
    moveCaret(start + piece.length, false);
    onChange(text_);
    if (broadcastToFlxUI) FlxUI::event(CHANGE_EVENT, this, text_, params);
}

double FlxUIInputText::placeOf(int letter) const {
    const platform::TextLayout& layout = letters->letterPlaces();
    if (layout.lines.empty()) return EDGE;
    // The text has two free pixels of its own on each side.
    const platform::TextLayout::Line& line = layout.lines.front();
    // The index after the last letter gives the end of the line, where the caret stands behind the
    // text.
    return EDGE - 2 + line.x +
           (letter < int(line.letters.size()) ? line.letters[std::size_t(letter)].x : line.width);
}

int FlxUIInputText::letterAt(double x) const {
    // Passes each letter whose middle lies left of x, so a click goes to the nearer gap: a letter
    // from 3 to 9 is passed when x is above 6.
    int letter = 0;
    while (letter < text_.length && (placeOf(letter) + placeOf(letter + 1)) / 2 < x + scrolled) ++letter;
    return letter;
}

void FlxUIInputText::scrollToCaret() {
    const double place = placeOf(caret), room = width - 2 * EDGE;
    // Scrolls just as far as the caret needs: with a width of 150 the room is 144, so a caret at
    // 200 scrolls to 56. The next line takes back what would leave room unused behind the text: if
    // it now ends at 160, 56 becomes 16.
    scrolled = std::clamp(scrolled, place - room, std::max(0.0, place - EDGE));
    scrolled = std::max(0.0, std::min(scrolled, placeOf(text_.length) - room));
}

// ---- having the keys ----

bool FlxUIInputText::set_hasFocus(bool value) {
    if (value == hasFocus_) return value;
    if (value) {
        hasFocus_ = true;
        FlxG::focus->takeKeys(*this, *this);
    } else {
        // The flag isn't cleared here: loseKeys() does that, drops the selection and calls onEnd.
        FlxG::focus->giveKeysBack(*this);
    }
    return value;
}

void FlxUIInputText::loseKeys() {
    hasFocus_ = false;
    anchor = caret;
    onEnd();
}

bool FlxUIInputText::takePress(Widget* widget) {
    if (widget != this) hasFocus = false;
    return false;
}

void FlxUIInputText::pointerDown(double x, double) {
    constexpr int DOUBLE_CLICK = 400;
    // A second press within 400 ms selects everything. lastPress begins at -1000, so a first click
    // at tick 0 doesn't count as a second one.
    const bool isSecond = FlxG::game->ticks - lastPress < DOUBLE_CLICK;
    lastPress = FlxG::game->ticks;
    hasFocus = true;
    if (isSecond) selectAll();
    else moveCaret(letterAt(x), false);
}

void FlxUIInputText::pointerMoved(double x, double) { moveCaret(letterAt(x), true); }

void FlxUIInputText::takeText(const std::string& typed) { insert(typed); }

bool FlxUIInputText::takeShortcut(std::string_view key) {
    if (key == "A") selectAll();
    // Without a selection the clipboard keeps what it has.
    if ((key == "C" || key == "X") && caret != anchor) platform::host().setClipboard(selection().std());
    // An empty piece removes the selection.
    if (key == "X") insert("");
    if (key == "V")
        insert(String(platform::host().clipboard().value_or("")).replace("\r", "").replace("\n", ""));
    return true;
}

bool FlxUIInputText::takeKey(const input::KeyPress& key) {
    // Asked before anything else, so an owner can give a key another meaning, as the stepper does
    // with Up and Down.
    if (takesInstead && takesInstead(key.name)) return true;
    if (key.control) return takeShortcut(key.name);
    // Without Shift an arrow key only leaves the selection, towards its side: with 2 to 5
    // selected, LEFT goes to 2 and RIGHT to 5.
    const bool hasSelection = caret != anchor && !key.shift;
    if (key.name == "LEFT") moveCaret(hasSelection ? std::min(caret, anchor) : caret - 1, key.shift);
    if (key.name == "RIGHT") moveCaret(hasSelection ? std::max(caret, anchor) : caret + 1, key.shift);
    if (key.name == "HOME") moveCaret(0, key.shift);
    if (key.name == "END") moveCaret(text_.length, key.shift);
    if (key.name == "BACKSPACE" || key.name == "DELETE") {
        // Selects the letter beside the caret for insert() to remove. At the end of the text in
        // that direction the caret can't move, nothing gets selected and insert() returns at once.
        if (caret == anchor) moveCaret(caret + (key.name == "DELETE" ? 1 : -1), true);
        insert("");
    }
    if (key.name == "ESCAPE") hasFocus = false;
    if (key.name == "ENTER" && !key.repeats) {
        if (lineBreak.isNull()) hasFocus = false;
        else insert(lineBreak);
    }
    return true;
}

// ---- drawing ----

void FlxUIInputText::draw() {
    if (hasFocus_ && isUpdated()) FlxG::focus->takeKeys(*this, *this);
    Widget::draw();
    const double top = std::round((height - letters->height) / 2);
    // The clip moves with the scrolling and the letters move against it, so the window stays put:
    // scrolled by 10 it begins at 12 and the letters are drawn at -9, which makes 3, the EDGE.
    letters->clipRect->set(scrolled + 2, 0, width - 2 * EDGE, letters->height);
    drawInside(*letters, EDGE - 2 - scrolled, top);
}

void FlxUIInputText::drawOn(FlxCamera& camera) {
    paint(camera, hasFocus_ ? Part::ActiveField : Part::Field, 0, 0, width, height);
    if (!hasFocus_) return;
    const auto shown = [this](int letter) {
        // Ends of the selection that are scrolled out of view stop at the box.
        return std::clamp(placeOf(letter) - scrolled, 0.0, width - EDGE);
    };
    const double from = shown(std::min(caret, anchor)), to = shown(std::max(caret, anchor));
    if (caret != anchor) paint(camera, Part::Selection, from, 2, to - from, height - 4);
    constexpr int BLINK = 500;
    if ((FlxG::game->ticks - lastMove) / BLINK % 2 == 0)
        paint(camera, Part::Caret, shown(caret) - 1, 3, 1, height - 6);
}

void FlxUIInputText::destroy() {
    // Before the focus goes, as loseKeys() calls onEnd and the owner shouldn't hear of it any
    // more.
    onEnd = onTaken = onChange = nullptr;
    takesInstead = nullptr;
    hasFocus = false;
    letters->destroy();
    Widget::destroy();
}

} // namespace flixel::addons::ui
