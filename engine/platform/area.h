#pragma once

namespace platform {

struct Area { // in pixels
    int x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Area&) const = default;
};

} // namespace platform
