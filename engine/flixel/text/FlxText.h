#pragma once

#include "flixel/FlxSprite.h"
#include "platform/text/text_layout.h"

namespace flixel::text {

enum class FlxTextBorderStyle { NONE, OUTLINE, OUTLINE_FAST };

// A text as a sprite. Sizes are right in the very next statement after any change; the picture is painted
// when it is first drawn with that content.
class FlxText : public FlxSprite {
  public:
    FlxText(double x = 0, double y = 0, double fieldWidth = 0, String text = nullptr, int size = 8,
            bool embeddedFont = true);

    PROPERTY(String, text);
    PROPERTY(double, fieldWidth); // 0 or less: as wide as the longest line; more: words wrap
    PROPERTY(int, size);          // pixels
    PROPERTY(String, font); // a file, an asset id or the name of a registered font; null: the built-in one
    PROPERTY(String, alignment); // "left", "center", "right"
    PROPERTY(bool, italic);
    PROPERTY(FlxTextBorderStyle, borderStyle);
    PROPERTY(double, borderSize); // pixels all round, fractions allowed
    PROPERTY(util::FlxColor, borderColor);

    FlxText* setFormat(String font = nullptr, int size = 8, util::FlxColor color = util::FlxColor::WHITE,
                       String alignment = "left", FlxTextBorderStyle borderStyle = FlxTextBorderStyle::NONE,
                       util::FlxColor borderColor = util::FlxColor::TRANSPARENT, bool embeddedFont = true);

    String get_text() const { return text_; }
    virtual String set_text(String value);
    double get_fieldWidth() const { return fieldWidth_; }
    double set_fieldWidth(double value);
    int get_size() const { return size_; }
    int set_size(int value);
    String get_font() const { return font_; }
    String set_font(String value);
    String get_alignment() const { return alignment_; }
    String set_alignment(String value);
    bool get_italic() const { return italic_; }
    bool set_italic(bool value);
    FlxTextBorderStyle get_borderStyle() const { return borderStyle_; }
    FlxTextBorderStyle set_borderStyle(FlxTextBorderStyle value);
    double get_borderSize() const { return borderSize_; }
    double set_borderSize(double value);
    util::FlxColor get_borderColor() const { return borderColor_; }
    util::FlxColor set_borderColor(util::FlxColor value);
    util::FlxColor get_color() const override { return textColor; }
    util::FlxColor set_color(util::FlxColor value) override; // of the letters; the border keeps its own

    HIDDEN const platform::TextLayout& letterPlaces() const { return layout; }

    void destroy() override;

  protected:
    void drawOn(FlxCamera& camera) override;
    double measureReach() const override;

  private:
    template <class T> T change(T& field, const T& value);
    void layOut();
    double enlargement() const;
    void paint(double scale);

    String text_ = "", font_, alignment_ = "left";
    double fieldWidth_, borderSize_ = 1;
    int size_;
    bool italic_ = false;
    FlxTextBorderStyle borderStyle_ = FlxTextBorderStyle::NONE;
    util::FlxColor textColor = util::FlxColor::WHITE, borderColor_ = util::FlxColor::TRANSPARENT;
    platform::TextLayout layout;
    platform::TextureRef picture; // of the letters alone; null: to be painted
    double pictureScale = 1;
    Ref<graphics::frames::FlxFrame> letters =
        make<graphics::frames::FlxFrame>(nullptr); // their place in the text
};

} // namespace flixel::text
