#pragma once

#include "flixel/input/InputFocus.h"
#include "flixel/text/FlxText.h"
#include "flixel/ui/Widget.h"

#include <functional>

namespace flixel::addons::ui {

// One line to type in. It has the keys from a click on it until Enter, Escape, or a click on something else.
class FlxUIInputText : public flixel::ui::Widget, private input::KeyTaker {
  public:
    FlxUIInputText(double x = 0, double y = 0, int width = 150, String text = "", int size = 8);

    static constexpr const char* CHANGE_EVENT = "change_input_text";
    PROPERTY(String, text);
    PROPERTY(bool, hasFocus);
    PROPERTY(int, caretIndex); // in letters; writing it ends the selection
    // What Enter puts at the caret, "" for nothing. Null: it ends the typing.
    String lineBreak = nullptr;
    HIDDEN Function onChange; // onChange(text), by the player
    HIDDEN Function onEnd;    // of the typing
    HIDDEN Function onTaken;  // see InputFocus::takeTyped(); for what doesn't count with every letter
    // Keys that mean something else here: true for those that it has dealt with.
    HIDDEN std::function<bool(std::string_view key)> takesInstead;

    void selectAll();

    String get_text() const { return text_; }
    String set_text(String value);
    bool get_hasFocus() const { return hasFocus_; }
    bool set_hasFocus(bool value);
    int get_caretIndex() const { return caret; }
    int set_caretIndex(int value);

    void draw() override;
    void destroy() override;
    HIDDEN void pointerDown(double x, double y) override;
    HIDDEN void pointerMoved(double x, double y) override;

  protected:
    void drawOn(FlxCamera& camera) override;
    bool takeKey(const input::KeyPress& key) override;
    bool wantsText() const override { return true; }
    void takeText(const std::string& typed) override;
    bool takePress(flixel::ui::Widget* widget) override;
    void loseKeys() override;
    void takeTyped() override { onTaken(); }

  private:
    void moveCaret(int index, bool selects);
    void insert(const String& piece); // in place of the selection
    bool takeShortcut(std::string_view key);
    String selection() const;
    int letterAt(double x) const;
    double placeOf(int letter) const; // from the start of the text
    void scrollToCaret();

    Ref<flixel::text::FlxText> letters;
    String text_;
    bool hasFocus_ = false;
    int caret = 0, anchor = 0; // the selection lies between them
    double scrolled = 0;
    int lastPress = -1000, lastMove = 0; // milliseconds
};

} // namespace flixel::addons::ui
