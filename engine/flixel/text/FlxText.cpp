#include "flixel/text/FlxText.h"

#include "openfl/text/Font.h"
#include "platform/text/text_picture.h"

namespace flixel::text {

using graphics::FlxGraphic;
using graphics::frames::FlxFrameType;
using graphics::frames::FlxImageFrame;
using openfl::text::Font;
using util::FlxColor;

FlxText::FlxText(double x, double y, double fieldWidth, String text, int size, bool embeddedFont)
    : FlxSprite(x, y), text_(text.isNull() ? String("") : text), fieldWidth_(fieldWidth), size_(size) {
    // The frame is the text's box; its picture holds only the part with letters.
    graphic_ = make<FlxGraphic>(nullptr, nullptr);
    frames_ = make<FlxImageFrame>(graphic_);
    frame_ = frames_->frames[0];
    layOut();
}

void FlxText::layOut() {
    const double border = borderStyle_ == FlxTextBorderStyle::NONE ? 0 : borderSize_;
    layout = platform::layOut(text_.view(), {Font::open(font_), double(size_), italic_, border},
                              platform::alignmentNamed(alignment_.view()), fieldWidth_);
    painted = false;
    if (!frame_ || (layout.width == frameWidth && layout.height == frameHeight)) return;
    frameWidth = layout.width;
    frameHeight = layout.height;
    frame_->sourceSize.set(frameWidth, frameHeight);
    width = frameWidth;
    height = frameHeight;
    centerOrigin();
}

void FlxText::paint() {
    painted = true;
    platform::TextPicture picture =
        platform::paint(layout, unsigned(int(textColor)), unsigned(int(borderColor_)));
    frame_->type = picture.image.empty() ? FlxFrameType::EMPTY : FlxFrameType::REGULAR;
    frame_->frame.set(0, 0, picture.image.width(), picture.image.height());
    frame_->offset.set(picture.x, picture.y);
    graphic_->bitmap = make<openfl::display::BitmapData>(std::move(picture.image));
}

void FlxText::drawOn(FlxCamera& camera) {
    if (!painted && frame_) paint();
    FlxSprite::drawOn(camera);
}

template <class T> T FlxText::change(T& field, const T& value) {
    if (field == value) return value;
    field = value;
    layOut();
    return value;
}

FlxText* FlxText::setFormat(String font, int size, FlxColor color, String alignment,
                            FlxTextBorderStyle borderStyle, FlxColor borderColor, bool embeddedFont) {
    this->font = font;
    this->size = size;
    this->color = color;
    this->alignment = alignment;
    this->borderStyle = borderStyle;
    this->borderColor = borderColor;
    return this;
}

String FlxText::set_text(String value) { return change(text_, value.isNull() ? String("") : value); }
double FlxText::set_fieldWidth(double value) { return change(fieldWidth_, value); }
int FlxText::set_size(int value) { return change(size_, value); }
String FlxText::set_alignment(String value) { return change(alignment_, value); }
bool FlxText::set_italic(bool value) { return change(italic_, value); }
FlxTextBorderStyle FlxText::set_borderStyle(FlxTextBorderStyle value) { return change(borderStyle_, value); }
double FlxText::set_borderSize(double value) { return change(borderSize_, value); }

String FlxText::set_font(String value) {
    const Ref<Font> registered = Font::find(value);
    return change(font_, registered ? registered->fontName : value);
}

FlxColor FlxText::set_borderColor(FlxColor value) {
    if (borderColor_ != value) painted = false;
    return borderColor_ = value;
}

FlxColor FlxText::set_color(FlxColor value) {
    if (textColor != value) painted = false;
    return textColor = value;
}

} // namespace flixel::text
