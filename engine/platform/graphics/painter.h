#pragma once
#include "platform/graphics/batch.h"
#include "platform/graphics/program.h"
#include "platform/graphics/texture.h"

namespace platform {

// Where the pixels go. The screen counts its rows from the bottom, textures from the top.
struct Target {
    unsigned framebuffer = 0; // 0: the screen
    int width = 0, height = 0;
    Area clip;
};

// Turns a batch into calls of OpenGL.
class Painter {
  public:
    Painter();
    ~Painter();
    Painter(const Painter&) = delete;

    void aim(const Target& target) const;
    void paint(const Batch& batch, const Target& target);

    int calls = 0;

  private:
    // Two pictures of the target's size, for blending that needs a copy.
    struct Sheet {
        unsigned name = 0, framebuffer = 0;
        int width = 0, height = 0;
        void fit(const Target& target);
    };

    void draw(const Run& run, const Target& target);
    void useEffect(const Run& run, const Target& target);
    void mix(const Run& run, const Batch& batch, const Target& target);

    Program plain_, full_;
    std::vector<std::unique_ptr<Program>> mixers_; // by blend mode, made when first used
    Tile white_, transparent_;
    Sheet layer_, below_;
    unsigned vertices_ = 0, shades_ = 0, indices_ = 0;
};

} // namespace platform
