#include "platform/graphics/batch.h"
#include "platform/graphics/blending.h"

namespace platform {

void Batch::clear() {
    runs.clear();
    vertices.clear();
    shades.clear();
}

static bool fits(const Run& run, const Manner& manner) {
    const Manner& other = run.manner;
    if (other.tile != manner.tile || other.blend != manner.blend || other.smooth != manner.smooth)
        return false;
    if (other.wholePicture != manner.wholePicture || run.quads == Batch::longestRun ||
        needsCopy(manner.blend))
        return false;
    if (manner.look == Look::Effect) return other.look == Look::Effect && run.effect == *manner.effect;
    // The full program draws plain quads as well.
    return other.look == manner.look || other.look == Look::Full;
}

Run& Batch::run(const Manner& manner, Texture* texture) {
    if (!runs.empty() && fits(runs.back(), manner)) return runs.back();
    Run& run = runs.emplace_back();
    run.manner = manner;
    if (manner.effect) run.effect = *manner.effect;
    if (texture) run.texture = texture->shared_from_this();
    run.firstVertex = vertices.size();
    run.firstShade = shades.size();
    return run;
}

} // namespace platform
