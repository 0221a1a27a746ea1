#pragma once
#include "platform/graphics/image.h"
#include <future>

namespace platform {

// A picture whose size is known while another thread still decodes it. So the sheets of a screen are decoded
// side by side, and the screen is built meanwhile.
struct PendingImage {
    int width = 0, height = 0;
    std::future<Image> pixels; // of exactly this size

    // As `Image::load`. Only whole png files are left to another
    // thread: a damaged one has to be refused at once. One with a side that is longer gives nothing.
    static std::optional<PendingImage> load(const std::string& path, int longestSide = Image::maxSide);
};

} // namespace platform
