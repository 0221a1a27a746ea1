#pragma once
#include "platform/graphics/image.h"
#include "platform/text/text_layout.h"

namespace platform {

// The part of a text's box that holds anything.
struct TextPicture {
    Image image;
    int x = 0, y = 0; // of its top left corner in the box, in the picture's own pixels
};
// `scale`: how many pixels of the picture each pixel of the layout gets, so that enlarged texts stay sharp.
// Colours are 0xAARRGGBB. The letters are opaque whatever their
// colour says; a border of alpha 0 doesn't show.
TextPicture paint(const TextLayout& layout, std::uint32_t colour, std::uint32_t borderColour = 0,
                  double scale = 1);

} // namespace platform
