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
    // The card's own arithmetic.
    Normal,
    Add,
    Multiply,
    Screen,
    Subtract,
    Erase,
    // These need a copy of what lies below, so each quad costs a few calls.
    Darken,
    Lighten,
    Difference,
    HardLight,
    Invert,
    Overlay,
};

// A program from GLSL 1.20 texts. The renderer makes and keeps them, see Renderer::program.
class Program;
struct Refusal;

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
    const Program* program = nullptr;
    std::vector<Uniform> uniforms;
    bool operator==(const Effect&) const = default;
};

// A rectangle of a picture, placed by a matrix.
struct Quad {
    Texture* texture = nullptr; // null: plain white
    Rect source;                // pixels of the texture, fractions allowed; for plain white just the size
    Matrix matrix;              // takes (0, 0)..(source.width, source.height) to its place in the view
    Colour multiplier;
    Colour offset{0, 0, 0, 0}; // added after multiplying, 0..255
    // Hue is turned (in full turns), saturation added, brightness
    // multiplied by 1 + the value. All 0: no change.
    float hue = 0, saturation = 0, brightness = 0;
    Blend blend = Blend::Normal;
    bool smooth = false;
    const Effect* effect =
        nullptr; // draws with this program instead; hue, saturation, brightness don't apply
};

class DrawList;

// One of four free corners, for what no matrix can place.
struct Corner {
    float x = 0, y = 0; // in the view
    float u = 0, v = 0; // pixels of the texture
    Colour colour;
};

// Draws quads in the order given. They are collected and sent to the card together for as long as the
// picture, the smoothing, the target, the clip rectangle, the program or a real change of blending allows;
// tints and additive blending never break a run, offsets and colour shifts at most once.
//
// Places are pixels of the target, counted from its top left corner, y down.
class Renderer {
  public:
    // Needs a current OpenGL 2.1 context with framebuffers, which must outlive it. Otherwise throws a
    // std::runtime_error that says what is missing. The latest renderer is the current one, to which new textures
    // belong.
    static std::unique_ptr<Renderer> create();
    ~Renderer();
    Renderer(const Renderer&) = delete;

    // Starts a picture on the screen, black, with the view and the clip rectangle reset.
    void begin(int screenWidth, int screenHeight);
    // Sends everything off. The caller swaps the window's buffers afterwards, and reads the screen before.
    void end() { flush(); }

    // Draws into a texture from here on; null: onto the screen. View and clip rectangle are reset. False when
    // the texture lies on several tiles or has no size: what is drawn then goes nowhere.
    bool setTarget(const TextureRef& texture);
    // Fills the clip rectangle; replaces alpha too.
    void clear(const Colour& colour);
    // Applied after the matrix of each quad.
    void setView(const Matrix& view) { view_ = view; }
    const Matrix& view() const { return view_; }
    // In pixels of the target, rounded to whole ones; the view doesn't move it.
    void setClip(const Rect& clip);
    void clearClip();

    // A texture that is the target itself is not drawn.
    void draw(const Quad& quad);
    // The corners in the order of a walk around them. The texture must fit on one tile.
    void draw(const Corner (&corners)[4], Texture* texture = nullptr, Blend blend = Blend::Normal,
              bool smooth = false);

    // What was recorded, in its own view.
    void draw(const DrawList& list);

    // A picture to draw into for a moment; it is used again once nobody holds it any more. It comes with
    // whatever was there before.
    TextureRef scratch(int width, int height);

    // Lays a whole picture over the whole target, or over a part of it, as filters do: `hasTransform` is
    // false, and v = 0 is the top row. The view doesn't move it.
    void drawPicture(const TextureRef& picture, const Effect* effect = nullptr, bool smooth = false,
                     const Rect& place = {});

    // Never null, and valid as long as the renderer. Texts are compiled at the first call and kept. When that
    // fails, what is drawn with the program looks as if it had none, and the first call tells why: `refusal`,
    // or else the log.
    const Program* program(std::string_view vertex, std::string_view fragment, Refusal* refusal = nullptr);

    // What the present target shows; the screen is opaque.
    Image read();

    // Calls that drew something since `begin`, for measuring.
    int drawCalls() const;

  private:
    friend class Texture;
    struct State;

    Renderer();
    void flush();

    static Renderer* current_;
    Renderer* before_; // is the current one again after this
    unsigned number_;
    int longestTexture_;
    Matrix view_;
    std::unique_ptr<State> state_;
};

} // namespace platform
