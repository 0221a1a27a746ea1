#pragma once
#include "platform/graphics/renderer.h"

namespace platform {

struct Vertex {
    float x, y, u, v;
    Colour tint; // premultiplied; alpha 0 adds to what lies below
};

// What only some quads need; lies beside the vertices, so that the others stay small.
struct Shade {
    Colour multiplier, offset; // not premultiplied
    float hue, saturation, brightness;
    float opacity; // 0 adds to what lies below
};

enum class Look : std::uint8_t { Plain, Full, Effect };

// All that quads must share to be drawn by one call.
struct Manner {
    Tile* tile; // null: plain white
    Look look;
    Blend blend;
    bool smooth;
    bool wholePicture; // drawn by a filter
    const Effect* effect;
};

struct Run {
    Manner manner; // its effect points to a passing object, the run keeps its own
    Effect effect;
    TextureRef texture; // kept alive until it is drawn; null for plain white
    bool tinted = false;
    std::size_t firstVertex, firstShade;
    int quads = 0;
};

// Quads waiting to be sent, in runs.
class Batch {
  public:
    static constexpr int longestRun = 16384; // four vertices each: as many as 16-bit indices reach

    bool empty() const { return runs.empty(); }
    void clear();

    // Nothing when the quad lies outside the clip rectangle.
    void add(const Quad& quad, const Matrix& view, const Area& clip);
    // `part` is what the tile shows of the quad's source, `place` takes the whole source to the target.
    void add(const Quad& quad, Tile* tile, const Rect& part, const Matrix& place, const Area& clip,
             bool wholePicture = false);

    // The run that the next quad goes into. `texture` owns the tile.
    Run& run(const Manner& manner, Texture* texture);
    // Room for the corners of one quad.
    Vertex* addVertices() {
        vertices.resize(vertices.size() + 4);
        return &vertices[vertices.size() - 4];
    }

    static constexpr Area whitePixel{0, 0, 1, 1};
    static Colour tint(const Colour& colour, bool adds) {
        float alpha = colour.alpha;
        return {colour.red * alpha, colour.green * alpha, colour.blue * alpha, adds ? 0 : alpha};
    }

    std::vector<Run> runs;
    std::vector<Vertex, UninitialisedAllocator<Vertex>> vertices;
    std::vector<Shade, UninitialisedAllocator<Shade>> shades;
};

} // namespace platform
