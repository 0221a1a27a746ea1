#include "openfl/filters/BitmapFilter.h"

#include "platform/graphics/renderer.h"

namespace openfl::filters {

// The targets that are being drawn into: a camera with filters may lie in a game with filters.
static platform::TextureRef presentTarget;

void renderFiltered(platform::Renderer& renderer, const Array<Ref<BitmapFilter>>& filters, int width, int height,
                    const std::function<void()>& content) {
    std::vector<const platform::Effect*> effects;
    if (!filters.isNull())
        for (const Ref<BitmapFilter>& filter : filters)
            if (const platform::Effect* effect = filter ? filter->effect() : nullptr) effects.push_back(effect);
    if (effects.empty()) return content();

    platform::TextureRef outer = presentTarget;
    platform::TextureRef picture = platform::Texture::create(width, height), next;
    auto drawInto = [&](const platform::TextureRef& target) {
        presentTarget = target;
        renderer.setTarget(target);
        if (target != outer) renderer.clear({0, 0, 0, 0});
    };
    drawInto(picture);
    content();
    for (size_t i = 0; i + 1 < effects.size(); ++i) {
        if (!next) next = platform::Texture::create(width, height);
        drawInto(next);
        renderer.drawPicture(picture, effects[i]);
        std::swap(picture, next);
    }
    drawInto(outer);
    renderer.drawPicture(picture, effects.back());
}

ColorMatrixFilter::ColorMatrixFilter(Array<double> matrix) {
    set_matrix(matrix.isNull() ? Array<double>{1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0} : matrix);
}

Array<double> ColorMatrixFilter::set_matrix(Array<double> value) { return values = value; }

} // namespace openfl::filters
