/*
 * Scales stereo frames by a running gain that carries over between calls; blocks within range are
 * skipped at full gain.
 */
#include "platform/audio/limiter.h"
#include <algorithm>
#include <cmath>

namespace platform {

bool Limiter::tooLoud(const float* stereo, int frames) {
    int loud = 0;
    for (int i = 0; i < 2 * frames; ++i) loud |= std::abs(stereo[i]) > 1;
    return loud;
}

void Limiter::apply(float* stereo, int frames) {
    if (gain_ == 1 && !tooLoud(stereo, frames)) return;
    for (float* end = stereo + 2 * frames; stereo != end; stereo += 2) {
        const float peak = std::max(std::abs(stereo[0]), std::abs(stereo[1]));
        gain_ = std::min(1.0f, gain_ + recovery_);
        // A peak of 2 sets the gain to 0.5; getting back to 1 then takes half a second.
        if (peak * gain_ > 1) gain_ = 1 / peak;
        stereo[0] *= gain_;
        stereo[1] *= gain_;
    }
}

} // namespace platform
