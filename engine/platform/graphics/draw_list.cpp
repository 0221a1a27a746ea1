/*
 * Starts a recording afresh, and moves its corners when the view changes: back through the old
 * view and on through the new one, without recording the quads again.
 */
#include "platform/graphics/draw_list.h"

namespace platform {

void DrawList::begin(const Matrix& view, const Area& clip) {
    batch.clear();
    this->view = view;
    this->clip = clip;
}

void DrawList::setView(const Matrix& next) {
    if (next == view) return;
    Matrix move = combine(inverse(view), next);
    for (Vertex& vertex : batch.vertices) {
        float x = vertex.x, y = vertex.y;
        vertex.x = move.a * x + move.c * y + move.tx;
        vertex.y = move.b * x + move.d * y + move.ty;
    }
    view = next;
}

} // namespace platform
