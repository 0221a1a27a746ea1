#pragma once

#include "openfl/display/Shader.h"

#include <functional>
#include <memory>

namespace platform {
class Renderer;
struct Rect;
} // namespace platform

namespace openfl::filters {

// Changes a whole picture: that of a camera, or of the game.
class BitmapFilter : public Object {
  public:
    HIDDEN virtual const platform::Effect* effect() { return nullptr; } // null: leaves the picture as it is
};

class ShaderFilter : public BitmapFilter {
  public:
    explicit ShaderFilter(Ref<display::Shader> shader) : shader(shader) {}
    Ref<display::Shader> shader;
    const platform::Effect* effect() override { return shader ? shader->effect() : nullptr; }
};

// Rows red, green, blue, alpha; columns times red, green, blue,
// alpha, plus an offset. Channels count 0 to 255.
class ColorMatrixFilter : public BitmapFilter {
  public:
    explicit ColorMatrixFilter(Array<double> matrix = nullptr);
    ~ColorMatrixFilter() override;
    PROPERTY(Array<double>, matrix);
    Array<double> get_matrix() const { return values; }
    Array<double> set_matrix(Array<double> value) { return values = value; }
    const platform::Effect* effect() override;

  private:
    Array<double> values;
    std::unique_ptr<platform::Effect> present;
};

// Draws what `content` draws, through all filters in turn, into an area of the present target. With filters
// the content is drawn on a picture of the area's size, from (0,
// 0); without any it is drawn as it is, at no cost.
void renderFiltered(platform::Renderer& renderer, const Array<Ref<BitmapFilter>>& filters,
                    const platform::Rect& area, const std::function<void()>& content);

class BlurFilter : public BitmapFilter { // can be made, draws nothing
  public:
    BlurFilter(double blurX = 4, double blurY = 4, int quality = 1)
        : blurX(blurX), blurY(blurY), quality(quality) {}
    double blurX, blurY;
    int quality;
};

} // namespace openfl::filters
