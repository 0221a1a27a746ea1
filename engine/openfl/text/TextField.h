/*
 * Holds a text with its format, its layout and a picture of it. Setters that move letters refresh
 * the layout at once, while the picture waits until drawing needs it. Changing a format object
 * that was passed in has no effect until it is assigned again.
 */
#pragma once

#include "openfl/display/DisplayObject.h"
#include "platform/text/text_layout.h"

namespace openfl::text {

class TextFormat : public Object {
  public:
    TextFormat(String font = nullptr, int size = 12, int color = 0xFF000000, String align = "left")
        : font(font), size(size), color(color), align(align) {}
    String font; // the name of a registered one
    int size;
    // The default is above the range of int and is held as a negative number; painting casts it
    // back to unsigned.
    int color;
    String align; // "left", "center", "right"
};

// A text in window pixels, in a box of fixed size.
class TextField : public display::DisplayObject {
  public:
    TextField();

    PROPERTY(String, text);
    PROPERTY(int, textColor);
    PROPERTY(Ref<TextFormat>, defaultTextFormat); // reading gives a copy, writing copies in
    PROPERTY(bool, wordWrap);
    bool multiline = true, selectable = true;

    String get_text() const { return text_; }
    String set_text(String value);
    int get_textColor() const { return format->color; }
    int set_textColor(int value);
    Ref<TextFormat> get_defaultTextFormat() const;
    Ref<TextFormat> set_defaultTextFormat(Ref<TextFormat> value);
    bool get_wordWrap() const { return wordWrap_; }
    bool set_wordWrap(bool value);
    double get_width() const override;
    double get_height() const override;
    double set_width(double value) override;
    double set_height(double value) override;

    HIDDEN void render(platform::Renderer& renderer, const geom::Matrix& world,
                       const geom::ColorTransform& colours) override;
    HIDDEN void measure(Bounds& bounds, const geom::Matrix& world) const override;

  private:
    // Needed after each change to text, font, size, alignment, wrapping or width.
    void layOut();
    void paint(double scale);

    String text_ = "";
    Ref<TextFormat> format = make<TextFormat>();
    bool wordWrap_ = false;
    // Before the object's own scale, which the getters multiply in.
    double boxWidth = 100, boxHeight = 100;
    platform::TextLayout layout;
    Ref<display::Bitmap> picture; // null: to be painted
    // The scale `picture` was painted at; another one at drawing time means painting anew.
    double pictureScale = 1;
};

} // namespace openfl::text
