#include "platform/audio/limiter.h"
#include <algorithm>
#include <cmath>

namespace platform {

void Limiter::apply(float* stereo, int frames) {
    for (float* end = stereo + 2 * frames; stereo != end; stereo += 2) {
        const float peak = std::max(std::abs(stereo[0]), std::abs(stereo[1]));
        gain_ += (1 - gain_) * recovery_;
        if (peak * gain_ > 1) gain_ = 1 / peak;
        stereo[0] *= gain_;
        stereo[1] *= gain_;
    }
}

} // namespace platform
