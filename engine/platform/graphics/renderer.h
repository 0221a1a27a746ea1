#pragma once
#include "platform/graphics/geometry.h"
#include "platform/graphics/image.h"
#include "platform/graphics/texture.h"
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class Blend : std::uint8_t {
    Normal,
    Add,
    Multiply,
    Screen,
    Subtract,
    Erase, // plain arithmetic of the card
    Darken,
    Lighten,
    Difference,
    HardLight,
    Invert,
    Overlay, // need a copy of what lies below, so cost more
};

// A program from GLSL 1.20 texts. The renderer makes and keeps them, one for equal texts.
class Program;

// A value for a uniform of a program. Numbers are converted to the type that the program declares; fewer
// numbers than that type has components count as zeros. Names that the program lacks are skipped.
struct Uniform {
    std::string name;
    std::vector<double> numbers;
    TextureRef texture; // for samplers; null reads as transparent
    bool smooth = true; // for samplers
    bool operator==(const Uniform&) const = default;
};

// A program with its values. The renderer itself fills `bitmap`, `openfl_Matrix`, `openfl_TextureSize`,
// `hasTransform`, `hasColorTransform` and the attributes `openfl_Position`, `openfl_TextureCoord`,
// `openfl_Alpha` (always 1), `alpha`, `colorMultiplier`, `colorOffset`.
struct Effect {
    const Program* program = nullptr; // see Renderer::program
    std::vector<Uniform> uniforms;
};

// A rectangle of a picture, placed by a matrix.
struct Quad {
    Texture* texture = nullptr; // null: plain white
    Rect source;                // pixels of the texture, fractions allowed; for plain white just the size
    Matrix matrix;              // takes (0, 0)..(source.width, source.height) to its place in the view
    Colour multiplier;
    Colour offset{0, 0, 0, 0}; // added after multiplying, 0..255
    // Hue is turned (in full turns), saturation added, brightness multiplied by 1 + the value. All 0: no
    // change.
    float hue = 0, saturation = 0, brightness = 0;
    Blend blend = Blend::Normal;
    bool smooth = false;
    const Effect* effect =
        nullptr; // draws with this program instead; hue, saturation, brightness don't apply
};

// Four free corners, in the order of a walk around them, for what no matrix can place.
struct Corner {
    float x, y;         // in the view
    float u = 0, v = 0; // pixels of the texture
    Colour colour;
};

// Draws quads in the order given. They are collected and sent to the card together for as long as the
// picture, the smoothing, the target, the clip rectangle, the program or a real change of blending allows;
// tints, offsets, colour shifts and additive blending never break a run.
//
// Everything is measured in pixels of the target from its top left corner, y down, before the view is
// applied.
class Renderer {
  public:
    // Needs a current OpenGL 2.1 context with framebuffers. Otherwise null, and a log line that says what is
    // missing. One renderer at a time.
    static std::unique_ptr<Renderer> create();
    ~Renderer();
    Renderer(const Renderer&) = delete;

    // Starts a picture on the screen, black, with the view and the clip rectangle reset.
    void begin(int screenWidth, int screenHeight);
    // Sends everything off. The caller swaps the window's buffers afterwards, and reads the screen before.
    void end();

    // Draws into a texture from here on; null: onto the screen. View and clip rectangle are reset. A texture
    // too large for one tile can't be drawn into: log line and false, drawing then goes nowhere until the
    // next call.
    bool setTarget(const TextureRef& texture);
    // Fills the target, or its clip rectangle; replaces alpha too.
    void clear(Colour colour);
    // Applied after the matrix of each quad.
    void setView(const Matrix& view) { view_ = view; }
    const Matrix& view() const { return view_; }
    // In pixels of the target, rounded to whole ones; the view doesn't move it.
    void setClip(const Rect& clip);
    void clearClip();

    void draw(const Quad& quad);
    // Blending, texture and smoothing as for quads.
    void draw(const Corner (&corners)[4], Texture* texture = nullptr, Blend blend = Blend::Normal,
              bool smooth = false);

    // Lays a whole picture over the whole target, through `effect` when there is one. `hasTransform` is false
    // and v = 0 is the top row. The picture must not be the target.
    void drawPicture(const TextureRef& picture, const Effect* effect = nullptr, bool smooth = false,
                     Blend blend = Blend::Normal);

    // Never null. Texts are compiled at the first call and kept. When that fails, the compiler's message is
    // logged once and everything drawn with the program looks as if it had none.
    const Program* program(std::string_view vertex, std::string_view fragment);

    // What the present target shows.
    Image read();

    // Sent to the card since `begin`, for measuring.
    int drawCalls() const;

  private:
    struct State;
    Renderer();
    void flush();
    friend class Texture;

    Matrix view_;
    std::unique_ptr<State> state_;
};

} // namespace platform
