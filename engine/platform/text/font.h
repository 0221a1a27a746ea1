#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <tuple>
#include <vector>

namespace platform {

class Font;
struct FontFile;
using FontRef = std::shared_ptr<Font>;

// How much of each pixel a shape covers, 0 to 255.
struct Mask {
    int x = 0, y = 0; // of the top left pixel, from the pen's place on the base line
    int width = 0, height = 0;
    std::vector<std::uint8_t> cover;
};

struct Glyph {
    Mask letter;
    Mask border; // the letter and what lies around it; empty without a border
    double advance = 0;
};

// The letters of one font at one size, drawn when they are first asked for.
class Typeface {
  public:
    // Whole pixels. A line reaches `ascent` above its base line.
    int lineHeight, ascent;

    ~Typeface();

    // `fraction`: how far right of a whole pixel the pen stands, in quarters.
    const Glyph& glyph(char32_t character, int fraction = 0);

  private:
    friend class Font;
    struct Letters;
    explicit Typeface(std::unique_ptr<Letters> letters);

    std::unique_ptr<Letters> letters;
};
using TypefaceRef = std::shared_ptr<Typeface>;

// A font file in memory. Characters that it lacks come from the engine's own fonts, or else from the desktop's.
// For the game thread only.
class Font {
  public:
    // Null, and a log line that names the file, when it can't be read or makes no sense.
    static FontRef load(const std::string& path);
    static FontRef decode(std::string file, const std::string& name);
    // Part of the program. Made for size 8 and its multiples.
    static const FontRef& builtIn();

    bool has(char32_t character) const; // or one that it borrows from

    // `border`: width in pixels of what surrounds each letter.
    TypefaceRef typeface(double size, bool italic = false, double border = 0);

  private:
    explicit Font(std::shared_ptr<FontFile> file);
    void forgetUnused();

    std::shared_ptr<FontFile> file;
    std::map<std::tuple<double, bool, double>, TypefaceRef> typefaces; // by size, slant and border
};

} // namespace platform
