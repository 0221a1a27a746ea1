#pragma once
#include "platform/graphics/batch.h"

namespace platform {

// Quads recorded now and drawn later, as often as need be: the picture of a camera.
class DrawList {
  public:
    // Starts over. The view takes the places of quads to pixels of the later target; what lies outside the
    // clip rectangle is left out.
    void begin(const Matrix& view, const Area& clip);
    void draw(const Quad& quad) { batch.add(quad, view, clip); }
    // What is recorded already moves along.
    void setView(const Matrix& view);

  private:
    friend class Renderer;
    Batch batch;
    Matrix view;
    Area clip;
};

} // namespace platform
