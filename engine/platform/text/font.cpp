/*
 * Turns characters into pictures of letters with FreeType, and borrows from other fonts what a
 * font lacks. A `Font` holds an opened file and hands out one `Typeface` for each size, slant and
 * border; a `Typeface` draws a glyph when it is first asked for and keeps it. The search for a
 * character goes from the font itself to the two built-in ones and then to those of the desktop,
 * found by fontconfig. Faces are shared between typefaces, so the size is set anew before each
 * drawing.
 */
#include "platform/text/font.h"

#include "platform/files/files.h"
#include "platform/log.h"
#include "platform/text/built_in_fonts.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <unordered_map>

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

namespace platform {

// Never closed: fonts live in statics, which end in no particular order.
static FT_Library library() {
    static FT_Library opened = [] {
        FT_Library result = nullptr;
        FT_Init_FreeType(&result);
        return result;
    }();
    return opened;
}

struct FontFile {
    // FreeType reads from these bytes as long as the face is open and makes no copy. The
    // destructor closes the face before the members go.
    std::string bytes;
    FT_Face face = nullptr;
    ~FontFile() { FT_Done_Face(face); }
};

// Null, and a log line, when the bytes are no font that can be drawn at any size.
static std::shared_ptr<FontFile> openFile(std::string bytes, const std::string& name) {
    auto file = std::make_shared<FontFile>();
    file->bytes = std::move(bytes);
    const auto* memory = reinterpret_cast<const FT_Byte*>(file->bytes.data());
    const FT_Error problem =
        FT_New_Memory_Face(library(), memory, FT_Long(file->bytes.size()), 0, &file->face);
    // The units per em are a divisor in the constructor of `Typeface`, so zero is refused here.
    if (!problem && FT_IS_SCALABLE(file->face) && file->face->units_per_EM) return file;
    const char* reason = problem ? FT_Error_String(problem) : "only has letters of fixed size";
    log(name + ": not a usable font" + (reason ? std::string(": ") + reason : ""));
    return nullptr;
}

static const std::shared_ptr<FontFile>& smallFile() {
    static const auto file = openFile(std::string(smallFont()), "built-in font");
    return file;
}

static const std::shared_ptr<FontFile>& plainFile() {
    static const auto file = openFile(std::string(plainFont()), "built-in font");
    return file;
}

// What a typeface draws with and has drawn. Sharing the file keeps the face open even when the
// `Font` is gone.
struct Typeface::Letters {
    std::shared_ptr<FontFile> file;
    double size;
    bool italic;
    double border;
    std::unordered_map<std::uint32_t, Glyph> drawn;
};

static Mask maskOf(const FT_BitmapGlyph glyph) {
    const FT_Bitmap& bitmap = glyph->bitmap;
    // FreeType counts the top upwards from the baseline, the mask downwards: a letter that rises
    // 12 pixels gets -12.
    Mask mask{glyph->left, -glyph->top, int(bitmap.width), int(bitmap.rows), {}};
    mask.cover.resize(std::size_t(mask.width) * mask.height);
    // Row by row, because `pitch`, the distance between rows in the bitmap, may be larger than the
    // width.
    for (int y = 0; y < mask.height; ++y)
        std::copy_n(bitmap.buffer + std::ptrdiff_t(y) * bitmap.pitch, mask.width,
                    mask.cover.begin() + std::ptrdiff_t(y) * mask.width);
    return mask;
}

static Mask render(FT_Glyph outline) {
    Mask mask;
    // With `false` the outline stays the caller's, and `outline` then points to a new bitmap
    // glyph, which is freed here. On failure the mask stays empty.
    if (FT_Glyph_To_Bitmap(&outline, FT_RENDER_MODE_NORMAL, nullptr, false) == 0) {
        mask = maskOf(FT_BitmapGlyph(outline));
        FT_Done_Glyph(outline);
    }
    return mask;
}

// A stroke along the edge of the letter, half of it outside.
static Mask renderBorder(FT_Glyph outline, double width) {
    FT_Stroker stroker;
    if (FT_Stroker_New(library(), &stroker)) return {};
    // The radius is in 64ths of a pixel: a border of 2 gives 128, and reaches 2 pixels to either
    // side of the edge.
    FT_Stroker_Set(stroker, FT_Fixed(std::lround(width * 64)), FT_STROKER_LINECAP_ROUND,
                   FT_STROKER_LINEJOIN_ROUND, 0);
    Mask mask;
    if (FT_Glyph_Stroke(&outline, stroker, false) == 0) {
        mask = render(outline);
        FT_Done_Glyph(outline);
    }
    FT_Stroker_Done(stroker);
    return mask;
}

static void slant(FT_Outline& outline) {
    // In 16.16 fixed point 0x3800 is 0.21875, so a point 16 pixels above the baseline moves 3.5 to
    // the right, and one on the baseline stays.
    const FT_Matrix lean{0x10000, 0x3800, 0, 0x10000};
    FT_Outline_Transform(&outline, &lean);
}

Typeface::Typeface(std::unique_ptr<Letters> given) : letters(std::move(given)) {
    const FT_Face face = letters->file->face;
    // Pixels per font unit. At size 20 with 1000 units, an ascender of 900 and a descender of -250
    // give an ascent of 18 and a line height of 23.
    const double scale = letters->size / face->units_per_EM;
    ascent = int(std::lround(face->ascender * scale));
    lineHeight = std::max(1, int(std::lround((face->ascender - face->descender) * scale)));
}

Typeface::~Typeface() = default;

// Those that fit the game's letters best come first.
static FcFontSet* desktopFonts() {
    FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>("sans-serif:bold"));
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult ignored;
    FcFontSet* fonts = FcFontSort(nullptr, wanted, false, nullptr, &ignored);
    FcPatternDestroy(wanted);
    // An empty set instead of null lets the caller loop without a check.
    return fonts ? fonts : FcFontSetCreate();
}

static FT_Face openDesktopFont(FcPattern* font) {
    FcChar8* path = nullptr;
    int index = 0;
    FcPatternGetString(font, FC_FILE, 0, &path);
    FcPatternGetInteger(font, FC_INDEX, 0, &index);
    FT_Face face = nullptr;
    if (path) FT_New_Face(library(), reinterpret_cast<const char*>(path), index, &face);
    return face;
}

// Null when no font of the desktop can draw the character.
static FT_Face desktopFaceWith(char32_t character) {
    static const FcFontSet* fonts = desktopFonts();
    // Holds failures too, as null, so that a file that can't be opened is tried once.
    static std::unordered_map<FcPattern*, FT_Face> opened;
    for (FcPattern* font : std::span(fonts->fonts, std::size_t(fonts->nfont))) {
        FcCharSet* characters = nullptr;
        FcPatternGetCharSet(font, FC_CHARSET, 0, &characters);
        // The character set is known without opening the file, which spares loading fonts that
        // can't help.
        if (!characters || !FcCharSetHasChar(characters, character)) continue;
        auto [place, isNew] = opened.try_emplace(font);
        if (isNew) place->second = openDesktopFont(font);
        const FT_Face face = place->second;
        if (face && FT_IS_SCALABLE(face) && FT_Get_Char_Index(face, character)) return face;
    }
    return nullptr;
}

// The font that has the character: the own one when nobody has it, which then shows its mark for that.
static FT_Face faceWith(char32_t character, FT_Face own) {
    for (const FT_Face face : {own, plainFile()->face, smallFile()->face})
        if (FT_Get_Char_Index(face, character)) return face;
    const FT_Face face = desktopFaceWith(character);
    return face ? face : own;
}

bool Font::has(char32_t character) const {
    // Index 0 is the mark for a missing character. It comes out only when `faceWith` found no font
    // and fell back to the own one, so this is also true for borrowed letters.
    return FT_Get_Char_Index(faceWith(character, file->face), character) != 0;
}

const Glyph& Typeface::glyph(char32_t character, int fraction) {
    // The lowest two bits hold the quarter of a pixel: "A", 65, at fraction 2 has the key 262.
    // References to entries survive later insertions in an unordered_map.
    auto [place, isNew] =
        letters->drawn.try_emplace(std::uint32_t(character) << 2 | std::uint32_t(fraction & 3));
    Glyph& glyph = place->second;
    // The entry exists before anything is drawn, so a character that fails below stays an empty
    // glyph and isn't tried again.
    if (!isNew) return glyph;

    const FT_Face face = faceWith(character, letters->file->face);
    // At 72 dots per inch a point is a pixel; size 12.5 is passed as 800 64ths.
    FT_Set_Char_Size(face, 0, FT_F26Dot6(std::lround(letters->size * 64)), 72, 72);
    if (FT_Load_Char(face, character, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) return glyph;
    FT_GlyphSlot slot = face->glyph;
    glyph.advance = double(slot->linearHoriAdvance) / 65536.0;
    // Letters of equal width stand on whole pixels, so that they look alike and digits don't tremble.
    if (FT_IS_FIXED_WIDTH(face)) glyph.advance = std::round(glyph.advance);
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE) return glyph;
    // Before the outline is copied, so that letter and border lean alike.
    if (letters->italic) slant(slot->outline);
    // Again in 64ths: fraction 3 moves the letter by 48, three quarters of a pixel.
    FT_Outline_Translate(&slot->outline, (fraction & 3) * 16, 0);

    FT_Glyph outline;
    // Takes a copy, from which both letter and border are made.
    if (FT_Get_Glyph(slot, &outline)) return glyph;
    glyph.letter = render(outline);
    if (letters->border > 0) glyph.border = renderBorder(outline, letters->border);
    FT_Done_Glyph(outline);
    return glyph;
}

Font::Font(std::shared_ptr<FontFile> file) : file(std::move(file)) {}

// Null, with a log line, when the file can't be read as well as when it is no usable font.
FontRef Font::load(const std::string& path) {
    try {
        return decode(files::read(path), path);
    } catch (const files::Error& error) {
        log(error.what());
        return nullptr;
    }
}

FontRef Font::decode(std::string bytes, const std::string& name) {
    auto file = openFile(std::move(bytes), name);
    return file ? FontRef(new Font(std::move(file))) : nullptr;
}

const FontRef& Font::builtIn() {
    static const FontRef font(new Font(smallFile()));
    return font;
}

TypefaceRef Font::typeface(double size, bool italic, double border) {
    constexpr double largest = 1000, widest = 100; // pixels; beyond lies a mistake, not a letter
    // Written so that NaN fails the comparison and becomes 1, and likewise 0 for the border; it
    // must not get into the key.
    size = size >= 1 ? std::min(size, largest) : 1;
    border = border > 0 ? std::min(border, widest) : 0;
    TypefaceRef& typeface = typefaces[{size, italic, border}];
    if (typeface) return typeface;
    typeface = TypefaceRef(new Typeface(std::make_unique<Typeface::Letters>(
        Typeface::Letters{.file = file, .size = size, .italic = italic, .border = border, .drawn = {}})));
    // This second reference keeps the new typeface from counting as unused in the next line.
    TypefaceRef made = typeface;
    forgetUnused();
    return made;
}

// Sizes that were only passed through, as by a tween.
void Font::forgetUnused() {
    // A count of 1 means that only the map holds it. Those in use stay, even if that leaves more
    // than 50.
    if (typefaces.size() > 50)
        std::erase_if(typefaces, [](const auto& entry) { return entry.second.use_count() <= 1; });
}

} // namespace platform
