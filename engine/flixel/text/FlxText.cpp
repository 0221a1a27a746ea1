/*
 * Lays a text out as soon as something that affects its size changes, but paints the letters only
 * when they are drawn. Setters go through change and layOut, which drop the old picture; colour
 * setters drop the picture and keep the layout. drawOn paints again when the picture is missing or
 * its scale no longer fits, then shrinks it back to text pixels, so sharper letters don't alter
 * the size of the sprite.
 */
#include "flixel/text/FlxText.h"

#include "flixel/FlxCamera.h"
#include "flixel/FlxGame.h"
#include "openfl/text/Font.h"
#include "platform/graphics/renderer.h"
#include "platform/text/text_picture.h"

#include <algorithm>
#include <cmath>

namespace flixel::text {

using openfl::text::Font;
using util::FlxColor;

FlxText::FlxText(double x, double y, double fieldWidth, String text, int size, bool embeddedFont)
    : FlxSprite(x, y), text_(text.isNull() ? String("") : text), fieldWidth_(fieldWidth), size_(size) {
    layOut();
}

void FlxText::layOut() {
    const double border = borderStyle_ == FlxTextBorderStyle::NONE ? 0 : borderSize_;
    layout = platform::layOut(text_.view(), {Font::open(font_), double(size_), italic_, border},
                              platform::alignmentNamed(alignment_.view()), fieldWidth_);
    // Reset before the early return below, because another text can have exactly the same size and
    // still needs new letters.
    picture = nullptr;
    reach = -1;
    // An unchanged size leaves the hitbox and origin as the caller may have set them. A new size
    // overwrites both.
    if (layout.width == frameWidth && layout.height == frameHeight) return;
    frameWidth = layout.width;
    frameHeight = layout.height;
    width = frameWidth;
    height = frameHeight;
    centerOrigin();
}

// How many pixels of the window a pixel of the text will cover, as far as that is worth new letters.
double FlxText::enlargement() const {
    // Rounding the sprite's scale keeps one picture while it changes a little: 1.6 and 2.4 both
    // count as 2. With a game scale of 2 that asks for 4, but a text of size 200 is held to 400 /
    // 200 = 2. The limit doesn't go below 1, however large the text.
    const double sprite = std::max(std::abs(scale.x), std::abs(scale.y));
    const double wanted = FlxG::game->scale() * std::clamp(std::round(sprite), 1.0, 4.0);
    constexpr double largest = 400; // pixels; such letters look smooth however they are enlarged
    return std::min(wanted, std::max(1.0, largest / size_));
}

void FlxText::paint(double scale) {
    platform::TextPicture painted =
        platform::paint(layout, unsigned(int(textColor)), unsigned(int(borderColor_)), scale);
    picture = platform::Texture::create(painted.image);
    pictureScale = scale;
    // The painted image can begin elsewhere than the text does, so its place is kept in the
    // offset, in pixels of the picture and not of the text.
    letters->frame.set(0, 0, painted.image.width(), painted.image.height());
    letters->offset.set(painted.x, painted.y);
}

void FlxText::drawOn(FlxCamera& camera) {
    if (const double scale = enlargement(); !picture || scale != pictureScale) paint(scale);
    math::FlxRect clip;
    // clipRect is in text pixels while the frame is in picture pixels, so at a picture scale of 4
    // a clip width of 10 becomes 40.
    if (clipRect)
        clip.set(clipRect->x * pictureScale, clipRect->y * pictureScale, clipRect->width * pictureScale,
                 clipRect->height * pictureScale);
    const graphics::frames::FlxFrame::Part part = letters->part(clipRect ? &clip : nullptr);
    if (part.stored.width <= 0 || part.stored.height <= 0) return;

    platform::Quad quad = look();
    quad.texture = picture.get();
    quad.source = part.stored;
    // Undoes the picture scale before the sprite's placement is applied, which therefore works
    // with frameWidth and frameHeight in text pixels.
    const float shrink = float(1 / pictureScale);
    quad.matrix = platform::combine(platform::combine(part.place, {shrink, 0, 0, shrink, 0, 0}),
                                    placement(camera, frameWidth, frameHeight));
    // Letters would look ragged without smoothing, and blurred with it between two pixels of the window.
    quad.smooth = true;
    // True when one picture pixel covers one window pixel. The position is then moved to a whole
    // window pixel: with a window scale of 2, 10.3 becomes round(20.6) / 2 = 10.5. Enlarged or
    // turned text isn't moved, as it would jerk along in steps.
    if (const float window = float(FlxG::game->scale()); std::abs(quad.matrix.a * window - 1) < 0.001f) {
        quad.matrix.tx = std::round(quad.matrix.tx * window) / window;
        quad.matrix.ty = std::round(quad.matrix.ty * window) / window;
    }
    camera.drawQuad(quad);
}

double FlxText::measureReach() const { return FlxSprite::measureReach() + borderSize_; }

void FlxText::destroy() {
    picture = nullptr;
    FlxSprite::destroy();
}

template <class T> T FlxText::change(T& field, const T& value) {
    // Setting the same value again costs no layout and keeps the picture, so a text may be
    // assigned in every frame.
    if (field == value) return value;
    field = value;
    layOut();
    return value;
}

FlxText* FlxText::setFormat(String font, int size, FlxColor color, String alignment,
                            FlxTextBorderStyle borderStyle, FlxColor borderColor, bool embeddedFont) {
    // Goes through the setters, so up to four layouts can follow, for font, size, alignment and
    // border style.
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
    // A registered font is stored under its own name, so reaching it by another route doesn't
    // count as a change. Reading the font back can thus give another string than was assigned.
    const Ref<Font> registered = Font::find(value);
    return change(font_, registered ? registered->fontName : value);
}

FlxColor FlxText::set_borderColor(FlxColor value) {
    // Colours don't affect the layout, so it is enough to have the letters painted again.
    if (borderColor_ != value) picture = nullptr;
    return borderColor_ = value;
}

FlxColor FlxText::set_color(FlxColor value) {
    // The colour goes into the painted letters and isn't passed on to FlxSprite.
    if (textColor != value) picture = nullptr;
    return textColor = value;
}

} // namespace flixel::text
