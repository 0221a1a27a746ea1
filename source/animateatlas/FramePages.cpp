/*
 * Packs frames of different sizes into shared textures, row by row. draw measures the object, has
 * findRoom reserve a rectangle, and renders the object into it; findRoom calls addPage when the
 * current page is full. The position, the row's height and the pixel total carry over from one
 * draw to the next.
 */
#include "animateatlas/FramePages.h"

#include "lime/app/Application.h"
#include "openfl/errors/Error.h"
#include "platform/graphics/renderer.h"

#include <algorithm>
#include <cmath>

namespace animateatlas {

static constexpr int PAGE_LENGTH = 2048, LONGEST_FRAME = 4096, GAP = 1;
static constexpr double MOST_PIXELS = 128e6;

void FramePages::addPage(int width, int height) {
    // Sizes a page for the frames still to come, as if all were like this one. With 10 left at 300
    // by 400, gap included, 6 columns fit into 2048 and 2 rows are enough: 1800 by 800. Larger
    // frames still get one column and one row.
    const int columns = std::clamp(framesLeft, 1, std::max(PAGE_LENGTH / width, 1)),
              rows = std::clamp((framesLeft + columns - 1) / columns, 1, std::max(PAGE_LENGTH / height, 1));
    pixels += double(columns * width) * (rows * height);
    // Tested before the texture is created, and against the sum of all pages.
    if (std::max(width, height) > LONGEST_FRAME || pixels > MOST_PIXELS)
        raise(make<openfl::errors::Error>("its frames are too large"));
    platform::TextureRef texture = platform::Texture::create(columns * width, rows * height);
    page = make<FlxGraphic>(nullptr, make<openfl::display::BitmapData>(texture));
    next = {}, rowHeight = 0;
}

FramePages::Place FramePages::findRoom(int width, int height) {
    width += GAP, height += GAP;
    // A new row starts below the tallest frame of the last one.
    if (page && next.x + width > page->width) next = {0, next.y + rowHeight}, rowHeight = 0;
    if (!page || width > page->width || next.y + height > page->height) addPage(width, height);
    const Place place = next;
    next.x += width;
    rowHeight = std::max(rowHeight, height);
    framesLeft--;
    return place;
}

Ref<FlxFrame> FramePages::draw(openfl::display::DisplayObject& object) {
    const Ref<openfl::geom::Rectangle> bounds = object.getBounds(&object);
    constexpr double TOLERANCE = 1e-4; // turned pictures end a hair before the pixel
    // An edge at 99.99995 counts as 100 instead of being cut to 99. The upper bound keeps the
    // conversion to int in range.
    const int right = int(std::min(bounds->x + bounds->width + TOLERANCE, 1e9)),
              bottom = int(std::min(bounds->y + bounds->height + TOLERANCE, 1e9));
    int left = std::max(0, wholeNumber(std::floor(bounds->x))),
        top = std::max(0, wholeNumber(std::floor(bounds->y)));
    // A frame that shows nothing still takes one pixel, so that the numbering of the frames has no
    // holes.
    const bool isEmpty = right <= left || bottom <= top;
    if (isEmpty) left = top = 0;
    const int width = isEmpty ? 1 : right - left, height = isEmpty ? 1 : bottom - top;
    const Place place = findRoom(width, height);

    platform::Renderer* renderer = lime::app::Application::current->renderer();
    if (renderer && !isEmpty && renderer->setTarget(page->bitmap->texture())) {
        renderer->setClip({float(place.x), float(place.y), float(width), float(height)});
        // Moves the visible corner to the reserved place: content that starts at 40 and goes to
        // 300 is shifted by 260.
        object.render(*renderer, {1, 0, 0, 1, double(place.x - left), double(place.y - top)}, {});
        renderer->setTarget(nullptr);
    }

    Ref<FlxFrame> frame = make<FlxFrame>(page);
    frame->frame.set(place.x, place.y, width, height);
    frame->offset.set(left, top);
    // Counts from the object's origin, so the trimmed margin is included: left 40 and width 100
    // give 140.
    frame->sourceSize.set(left + width, top + height);
    return frame;
}

} // namespace animateatlas
