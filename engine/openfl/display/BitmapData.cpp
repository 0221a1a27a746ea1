/*
 * Keeps a picture as a colour and a size, an image being decoded, pixels in memory, a texture, or
 * a reference to another picture. read() brings the pixels into memory from whichever form there
 * is; image() does so for painting and cuts a lazy copy loose from its original. Painted areas are
 * gathered by changed() in unsent, until texture() or sendPart() uploads them. draw() goes the
 * other way: it changes the texture and drops the pixels, which read() fetches back on demand.
 */
#include "openfl/display/BitmapData.h"

#include "lime/app/Application.h"
#include "openfl/display/DisplayObject.h"
#include "openfl/errors/Error.h"
#include "platform/files/files.h"
#include "platform/graphics/renderer.h"
#include "platform/log.h"
#include "platform/numbers.h"

#include <algorithm>
#include <cmath>

namespace openfl::display {

// An opaque picture gets full alpha: 0x112233 becomes 0xFF112233. A size that isn't allowed leaves
// width and height at 0, for which draw() and sendPart() do nothing.
BitmapData::BitmapData(int width, int height, bool transparent, int fillColor)
    : plainColour(transparent ? int(fillColor) : int(fillColor) | int(0xFF000000)) {
    if (platform::Image::sizeAllowed(width, height)) width_ = width, height_ = height;
}

BitmapData::BitmapData(platform::Image image)
    : width_(image.width()), height_(image.height()), pixels(std::move(image)) {
    unsent = {0, 0, width_, height_};
    takeRoom();
}

BitmapData::BitmapData(platform::TextureRef texture)
    : width_(texture->width()), height_(texture->height()), texture_(std::move(texture)) {}

BitmapData::BitmapData(platform::PendingImage image)
    : width_(image.width), height_(image.height), decoding(std::move(image.pixels)) {
    takeRoom();
}

Ref<BitmapData> BitmapData::fromFile(String path) {
    std::optional<platform::PendingImage> image = platform::PendingImage::load(path.std());
    return image ? make<BitmapData>(std::move(*image)) : nullptr;
}

Ref<BitmapData> BitmapData::lazyCopy(Ref<BitmapData> original) {
    Ref<BitmapData> copy = make<BitmapData>(original->width, original->height);
    copy->original = original;
    return copy;
}

// ---- where the pixels are ----

const platform::Image& BitmapData::read() {
    if (original) return original->read();
    if (decoding.valid()) pixels = decoding.get();
    // The pixels may be on the card alone, or never made. A plain picture stops being plain here,
    // since isPlain() wants empty pixels.
    if (pixels.empty() && width_ > 0)
        pixels = texture_ ? texture_->read() : platform::Image(width_, height_, uint32_t(int(plainColour)));
    return pixels;
}

platform::Image& BitmapData::image() {
    if (original) {
        pixels = original->read();
        original = nullptr;
        changed();
    }
    // painted stays true: send() then keeps the pixels in memory, and further painting needn't
    // fetch them from the card.
    if (!std::exchange(painted, true)) takeRoom();
    read();
    return pixels;
}

// unsent is one rectangle around all changes. In a 10 by 10 picture, changed(8, 8, 5, 5) is cut to
// 2 by 2; changed(0, 0, 1, 1) after it makes unsent the whole picture. Empty or negative sizes add
// nothing.
void BitmapData::changed(int x, int y, int width, int height) {
    auto end = [](int start, int length) { return platform::add(start, length), start; };
    int left = std::clamp(x, 0, width_), top = std::clamp(y, 0, height_);
    int right = std::clamp(end(x, width), left, width_), bottom = std::clamp(end(y, height), top, height_);
    if (left == right || top == bottom) return;
    if (unsent.width > 0) {
        left = std::min(left, unsent.x), top = std::min(top, unsent.y);
        right = std::max(right, unsent.x + unsent.width), bottom = std::max(bottom, unsent.y + unsent.height);
    }
    unsent = {left, top, right - left, bottom - top};
}

void BitmapData::makeTexture() {
    if (texture_) return;
    // Comes before texture_ is set, because read() would otherwise fetch the pixels from the new
    // texture, which hasn't got them yet.
    read();
    texture_ = platform::Texture::reserve(width_, height_);
    unsent = {0, 0, width_, height_};
}

// Uploads the top rows of unsent and moves its top edge down, so a picture can go in several
// parts. Needs a texture, the pixels in memory and no more rows than unsent has.
void BitmapData::send(int rows) {
    if (unsent.width == 0) return;
    texture_->update(pixels, unsent.x, unsent.y, unsent.width, rows);
    unsent.y += rows;
    unsent.height -= rows;
    if (unsent.height > 0) return;
    unsent = {};
    // A picture from a file is rarely looked at again: the card keeps it alone.
    if (!painted && texture_->onCard()) pixels = {};
}

const platform::TextureRef& BitmapData::texture() {
    if (original) return original->texture();
    makeTexture();
    send(unsent.height);
    return texture_;
}

bool BitmapData::sendPart() {
    constexpr int PIXELS = 1 << 20;
    const bool isSent = texture_ && unsent.width == 0;
    // Asks without waiting; makeTexture() would hold up the caller until the decoder is done.
    const bool isDecoding =
        decoding.valid() && decoding.wait_for(std::chrono::seconds()) != std::future_status::ready;
    if (width_ == 0 || original || isPlain() || isSent || isDecoding) return false;
    makeTexture();
    // About a million pixels, but at least one row: a picture 2048 wide sends up to 512 rows at a
    // time.
    send(std::clamp(PIXELS / width_, 1, unsent.height));
    return true;
}

void BitmapData::dress(platform::Quad& quad) {
    if (original) return original->dress(quad);
    if (!isPlain() || quad.effect) { // shaders measure their picture
        quad.texture = texture().get();
        return;
    }
    quad.texture = nullptr;
    // The colour is alpha, red, green, blue from the top byte down. 0x80FF0000 leaves red as it
    // is, turns green and blue to 0 and multiplies alpha by 128/255.
    auto part = [this](int shift) { return float(plainColour >> shift & 255) / 255; };
    quad.multiplier.red *= part(16);
    quad.multiplier.green *= part(8);
    quad.multiplier.blue *= part(0);
    quad.multiplier.alpha *= part(24);
}

Ref<BitmapData> BitmapData::clone() {
    if (isPlain()) return make<BitmapData>(width_, height_, true, plainColour);
    return make<BitmapData>(platform::Image(read()));
}

void BitmapData::dispose() {
    // With width_ at 0 isPlain() is false, so no pixels are made from the old colour.
    width_ = height_ = 0;
    room.leave();
    pixels = {};
    texture_ = nullptr;
    original = nullptr;
    decoding = {};
    unsent = {};
}

// ---- painting ----

// Two of them still make an int.
static int whole(double value) {
    constexpr int FURTHEST = 1'000'000'000;
    return platform::wholeWithin(-FURTHEST, std::floor(value + 0.5), FURTHEST);
}

static platform::Area toArea(const geom::Rectangle& rect) {
    // The edges are rounded, not the size, so rectangles that touch still touch: x 0.4 and width
    // 1.2 give 0 to 2.
    int x = whole(rect.x), y = whole(rect.y);
    return {x, y, whole(rect.x + rect.width) - x, whole(rect.y + rect.height) - y};
}

void BitmapData::fillRect(Ref<geom::Rectangle> rect, int colour) {
    platform::Area area = toArea(*rect);
    // A plain picture that is covered entirely only changes its colour and needs no pixels.
    if (isPlain() && area.x <= 0 && area.y <= 0 && area.x + area.width >= width_ &&
        area.y + area.height >= height_) {
        plainColour = colour;
        return;
    }
    image().fill(area.x, area.y, area.width, area.height, uint32_t(colour));
    changed(area.x, area.y, area.width, area.height);
}

int BitmapData::getPixel32(int x, int y) {
    if (x < 0 || y < 0 || x >= width_ || y >= height_) return 0;
    const int colour = isPlain() ? plainColour : int(read().pixel(x, y));
    return uint32_t(colour) >> 24 ? colour : 0; // files hide any colour where nothing is seen
}

void BitmapData::setPixel32(int x, int y, int colour) {
    image().setPixel(x, y, uint32_t(colour));
    changed(x, y, 1, 1);
}

// `over` laid on `under`, neither premultiplied.
static uint32_t merge(uint32_t under, uint32_t over) {
    // Each colour is weighted by how much of it is seen. For 0x80FF0000 over 0xFF0000FF, above is
    // 128/255, below 127/255 and alpha 1, which gives 0xFF80007F.
    double above = (over >> 24) / 255.0, below = (under >> 24) / 255.0 * (1 - above), alpha = above + below;
    if (alpha <= 0) return 0;
    uint32_t merged = uint32_t(whole(alpha * 255)) << 24;
    for (int shift : {16, 8, 0}) {
        int a = over >> shift & 255, b = under >> shift & 255;
        merged |= uint32_t(whole((a * above + b * below) / alpha)) << shift;
    }
    return merged;
}

void BitmapData::copyPixels(Ref<BitmapData> source, Ref<geom::Rectangle> rect, Ref<geom::Point> point,
                            Ref<BitmapData> alphaSource, Ref<geom::Point> alphaPoint, bool mergeAlpha) {
    platform::Area from = toArea(*rect);
    int toX = whole(point->x), toY = whole(point->y);
    if (!alphaSource && !mergeAlpha) {
        const platform::Image& pixels = source->read();
        image().copy(pixels, from.x, from.y, from.width, from.height, toX, toY);
        changed(toX, toY, from.width, from.height);
        return;
    }
    // A copy, since source may be this picture, and the loop would then read pixels it has just
    // written.
    const platform::Image pixels = source->read();
    const platform::Image* mask = alphaSource ? &alphaSource->read() : nullptr;
    int maskX = alphaPoint ? whole(alphaPoint->x) : 0, maskY = alphaPoint ? whole(alphaPoint->y) : 0;
    platform::Image& target = image();
    // Only what lies in both pictures.
    int left = std::max({0, -from.x, -toX}), top = std::max({0, -from.y, -toY});
    int right = std::min({from.width, pixels.width() - from.x, width_ - toX});
    int bottom = std::min({from.height, pixels.height() - from.y, height_ - toY});
    for (int y = top; y < bottom; ++y) {
        for (int x = left; x < right; ++x) {
            uint32_t colour = pixels.pixel(from.x + x, from.y + y);
            if (mask) {
                // The two alphas multiply: 128 and 128 give 64. alphaPoint matches the corner of
                // rect, not that of the source.
                uint32_t alpha = (colour >> 24) * (mask->pixel(maskX + x, maskY + y) >> 24) / 255;
                colour = (colour & 0xFFFFFF) | alpha << 24;
            }
            target.setPixel(toX + x, toY + y,
                            mergeAlpha ? merge(target.pixel(toX + x, toY + y), colour) : colour);
        }
    }
    changed(toX, toY, from.width, from.height);
}

void BitmapData::setPixels(const geom::Rectangle& rect, const uint8_t* bytes, size_t size) {
    platform::Area area = toArea(rect);
    // Negative sizes are caught first, as size_t would make them huge. Dividing size avoids the
    // overflow that multiplying the area by 4 could bring.
    if (area.width < 0 || area.height < 0 || size / 4 < size_t(area.width) * size_t(area.height))
        raise(make<errors::Error>("End of file was encountered."));
    platform::Image& target = image();
    // bytes moves on for pixels outside the picture too, so the rows stay in step.
    for (int y = 0; y < area.height; ++y)
        for (int x = 0; x < area.width; ++x, bytes += 4)
            target.setPixel(area.x + x, area.y + y,
                            uint32_t(bytes[0]) << 24 | uint32_t(bytes[1]) << 16 | uint32_t(bytes[2]) << 8 |
                                bytes[3]);
    changed(area.x, area.y, area.width, area.height);
}

void BitmapData::draw(Ref<Object> source, Ref<geom::Matrix> matrix, Ref<geom::ColorTransform> colorTransform,
                      BlendMode blendMode, Ref<geom::Rectangle> clipRect, bool smoothing) {
    platform::Renderer* renderer =
        lime::app::Application::current ? lime::app::Application::current->renderer() : nullptr;
    if (!renderer || width_ == 0) return;
    // The target can't be its own source, so a copy is drawn.
    if (source == this) source = clone();
    // texture() of a lazy copy is the original's: without this step the drawing would land in the
    // original.
    if (original) image();
    if (!renderer->setTarget(texture())) {
        platform::log("This picture is too large to be drawn into");
        renderer->setTarget(nullptr);
        return;
    }
    if (clipRect)
        renderer->setClip(
            {float(clipRect->x), float(clipRect->y), float(clipRect->width), float(clipRect->height)});
    geom::Matrix world = matrix ? *matrix : geom::Matrix();
    geom::ColorTransform colours = colorTransform ? *colorTransform : geom::ColorTransform();
    if (Ref<BitmapData> picture = cast<BitmapData>(source)) {
        Ref<Bitmap> shown = make<Bitmap>(picture, PixelSnapping::AUTO, smoothing);
        shown->blendMode = blendMode;
        shown->render(*renderer, world, colours);
    } else if (Ref<DisplayObject> object = cast<DisplayObject>(source)) {
        // Neither the object's placement nor its alpha is added here, and blendMode and smoothing
        // aren't passed on.
        object->render(*renderer, world, colours);
    }
    renderer->setTarget(nullptr);
    // Nothing painted is lost, as texture() above left unsent empty; read() fetches the result
    // from the card.
    pixels = {}; // the card has the newer ones
}

} // namespace openfl::display
