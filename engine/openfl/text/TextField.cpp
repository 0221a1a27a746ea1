/*
 * Lays text out in a box and draws it from a kept picture. Changes to text, format, wrapping or
 * width go through `layOut`, which also drops the picture; the next `render` paints a new one.
 * Painting uses the scale seen on screen, and the picture is shrunk by the same factor to keep its
 * size.
 */
#include "openfl/text/TextField.h"

#include "openfl/text/Font.h"
#include "platform/text/text_picture.h"

#include <algorithm>
#include <cmath>

namespace openfl::text {

TextField::TextField() { layOut(); }

void TextField::layOut() {
    layout = platform::layOut(text_.view(), {Font::open(format->font), double(format->size)},
                              platform::alignmentNamed(format->align.view()), boxWidth, wordWrap_);
    picture = nullptr;
}

String TextField::set_text(String value) {
    if (text_ == value) return value;
    text_ = value;
    layOut();
    return value;
}

// Colour doesn't move letters, so only the picture is dropped and the layout stays.
int TextField::set_textColor(int value) {
    if (format->color != value) picture = nullptr;
    return format->color = value;
}

Ref<TextFormat> TextField::get_defaultTextFormat() const { return make<TextFormat>(*format); }

Ref<TextFormat> TextField::set_defaultTextFormat(Ref<TextFormat> value) {
    format = make<TextFormat>(*value);
    layOut();
    return value;
}

bool TextField::set_wordWrap(bool value) {
    wordWrap_ = value;
    layOut();
    return value;
}

double TextField::get_width() const { return boxWidth * scaleX; }
double TextField::get_height() const { return boxHeight * scaleY; }

double TextField::set_width(double value) {
    boxWidth = value;
    layOut();
    return value;
}

// No new layout: the height isn't part of it.
double TextField::set_height(double value) { return boxHeight = value; }

// With as many pixels as the window shows of it, so that enlarged letters stay sharp.
void TextField::paint(double scale) {
    platform::TextPicture painted = platform::paint(layout, unsigned(format->color), 0, scale);
    picture = make<display::Bitmap>(make<display::BitmapData>(std::move(painted.image)));
    // The painted offset counts picture pixels: at scale 2, an x of 4 is 2 units in the field.
    picture->x = painted.x / scale;
    picture->y = painted.y / scale;
    picture->scaleX = picture->scaleY = 1 / scale;
    pictureScale = scale;
}

void TextField::render(platform::Renderer& renderer, const geom::Matrix& world,
                       const geom::ColorTransform& colours) {
    constexpr double LARGEST = 16;
    // The length of the world's x axis: a 3 and b 4 give 5. Anything below 1 is painted at 1,
    // above 16 at 16.
    double scale = std::clamp(std::hypot(world.a, world.b), 1.0, LARGEST);
    if (!picture || scale != pictureScale) paint(scale);
    geom::Matrix place = picture->placement();
    place.concat(make<geom::Matrix>(world));
    // Whole pixels keep the letters from being smeared between two.
    place.tx = std::round(place.tx), place.ty = std::round(place.ty);
    picture->render(renderer, place, colours);
}

void TextField::measure(Bounds& bounds, const geom::Matrix& world) const {
    bounds.add(world, boxWidth, boxHeight);
}

} // namespace openfl::text
