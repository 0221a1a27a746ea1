/*
 * Makes one letter of a text, either as an animation of a sprite sheet or, where the table lacks
 * the character, as a picture painted from a font. The table is built once, before any letter, and
 * maps lower-case characters to animation names and offsets. The constructor looks the character
 * up, plays its animation, then fits the hit box and the base line, in that order. The letter
 * finds its text through a small shared object that both hold, so it can outlive the text.
 */
#include "widgets/AlphaCharacter.h"

#include "openfl/text/Font.h"
#include "platform/text/text_picture.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "widgets/Alphabet.h"

// ---- the characters of the sheet ----

static constexpr char ACCENTED[] = "áâãçéêíïñóôõúü";

// Marks an offset that isn't given. Zero can't do this, as it is a real offset, for example that
// of the bold quote.
static constexpr int NONE = -1000;
static constexpr struct {
    const char *character, *anim;
    int rise, riseBold; // pixels above the line
} PLACED[] = {
    {"á", nullptr, NONE, 36},
    {"é", nullptr, NONE, 34},
    {"í", nullptr, NONE, 35},
    {"ó", nullptr, NONE, 36},
    {"ú", nullptr, NONE, 32},
    {"ñ", nullptr, NONE, 27},
    {"ï", nullptr, NONE, 23},
    {"õ", nullptr, NONE, 30},
    {"ü", nullptr, NONE, 20},
    {"ê", nullptr, NONE, 35},
    {"ç", nullptr, 20, 5},
    {"ã", nullptr, NONE, 28},
    {"â", nullptr, NONE, 28},
    {"ô", nullptr, NONE, 35},
    {"&", nullptr, NONE, 2},
    {"(", nullptr, NONE, 5},
    {")", nullptr, NONE, 5},
    {"*", nullptr, 28, NONE},
    {"+", nullptr, 7, -12},
    {"-", nullptr, 16, -30},
    {"<", nullptr, NONE, 4},
    {">", nullptr, NONE, 4},
    {"'", "apostrophe", 32, NONE},
    {"\"", "quote", 32, 0},
    {"!", "exclamation", NONE, 10},
    {"?", "question", NONE, 4},
    {"¡", "reverse exclamation", NONE, 16},
    {"¿", "reverse question", NONE, 13},
    {".", "period", NONE, -44},
    {"❝", "start quote", 24, -5},
    {"❞", "end quote", 24, -5},
    {":", nullptr, 2, NONE},
    {";", nullptr, -2, NONE},
    {"]", nullptr, -1, NONE},
    {"^", nullptr, 28, NONE},
    {",", "comma", -6, NONE},
    {"\\", "back slash", 0, NONE},
    {"/", "forward slash", 0, NONE},
    {"~", nullptr, 16, NONE},
    {"ª", nullptr, 30, NONE},
    {"º", nullptr, 30, NONE},
};

static Map<String, Record> charactersOfSheet() {
    Map<String, Record> characters;
    // The null record still counts for `exists`. The constructor turns it into an empty one, so
    // the animation is named after the character itself and the offset stays {0, 0}.
    for (const String& plain : String("abcdefghijklmnopqrstuvwxyz0123456789_#$%@[|").split(""))
        characters.set(plain, nullptr);
    for (auto& [character, anim, rise, riseBold] : PLACED) {
        Record glyph;
        if (anim) glyph.set("anim", anim);
        if (rise != NONE) glyph.set("offsets", Array<double>{0, double(rise)});
        if (riseBold != NONE) glyph.set("offsetsBold", Array<double>{0, double(riseBold)});
        characters.set(character, glyph);
    }
    return characters;
}
Map<String, Record> AlphaCharacter::allLetters = charactersOfSheet();

// The length test also keeps out the empty string, which any string contains.
bool AlphaCharacter::specialCharCheck(const String& c) {
    return c.length == 1 && String(ACCENTED).contains(c.toLowerCase().view());
}

bool AlphaCharacter::isTypeAlphabet(const String& c) {
    // Setting bit 32 turns an ASCII capital into its small letter: 'A' is 65 and becomes 97. The
    // first byte of a character beyond ASCII keeps its high bit and so falls outside a to z.
    const char small = c.isEmpty() ? 0 : char(c.view()[0] | 32);
    return (small >= 'a' && small <= 'z') || specialCharCheck(c);
}

// ---- one letter ----

// What the sheet lacks, in its manner: cream with a rim of ink, on the line of the others.
bool AlphaCharacter::drawFromFont(const String& character, bool bold) {
    constexpr unsigned CREAM = 0xFFFFF0DC, INK = 0xFF131A3C;
    const struct {
        double size, rim, height; // the last: of the sheet's capitals, rim included
    } look = bold ? decltype(look){86, 5, 71} : decltype(look){77, 3.5, 63};

    platform::FontRef font = openfl::text::Font::open("Segoe UI Bold");
    platform::TextLayout layout =
        platform::layOut(character.view(), {font, look.size, false, look.rim}, platform::Alignment::Left);
    // On false nothing of the sprite has changed yet, and the constructor goes on to the question
    // mark.
    if (layout.lines.empty() || layout.lines[0].letters.empty()) return false;
    if (!font->has(layout.lines[0].letters[0].character)) return false;
    platform::TextPicture drawn = platform::paint(layout, CREAM, INK);
    if (drawn.image.width() == 0) return false;

    const double above = layout.lines[0].baseLine + look.rim - drawn.y, below = drawn.image.height() - above;
    // Bold letters hang from the top of the row: with 90 pixels above the base line the offset is
    // 90 - 71 = 19, which lifts the picture so that its base line is 71 below the row's top. Other
    // letters stand on their lower edge, so one with 15 pixels below the base line is lowered by
    // 15.
    letterOffset = {0, bold ? above - look.height : -below};
    loadGraphic(make<openfl::display::BitmapData>(std::move(drawn.image)));
    return isFromFont = true;
}

AlphaCharacter::AlphaCharacter(double x, double y, String character, bool bold, Ref<Alphabet> parent)
    : FlxSprite(x, y), isBold(bold), home(parent ? parent->home : nullptr) {
    // Runs set_image, which loads the frames and takes the scale from the text. It needs `home`,
    // and must come before any animation is added.
    image = "alphabet";
    antialiasing = ClientPrefs::globalAntialiasing;

    const String capital = character.toUpperCase(), small = (bold ? capital : character).toLowerCase();
    // The small letter of the Turkish "İ" is an "i", whose capital is another.
    const bool isInSheet = allLetters.exists(small) && small.toUpperCase() == capital;
    if (!isInSheet && drawFromFont(bold ? capital : character, bold)) {
        updateHitbox();
        updateLetterOffset();
        return;
    }
    Record glyph = allLetters[isInSheet ? small : "?"];
    if (glyph.isNull()) glyph = Record();
    const bool hasCases = !bold && isTypeAlphabet(small);
    // "A" plays "a uppercase", "a" plays "a lowercase", "5" plays "5 normal", and in bold both "A"
    // and "a" play "a bold".
    const String style = bold                 ? " bold"
                         : !hasCases          ? " normal"
                         : small == character ? " lowercase"
                                              : " uppercase";
    if (!hasCases) letterOffset = glyph.get(bold ? "offsetsBold" : "offsets", letterOffset);

    play(glyph.get("anim", small) + style);
    if (!animation->curAnim) play("question"_s + (bold ? " bold" : " normal"));
    updateHitbox();
    updateLetterOffset();
}

void AlphaCharacter::play(const String& name) {
    animation->addByPrefix(name, name, 24);
    if (animation->exists(name)) animation->play(name, true);
}

Ref<Alphabet> AlphaCharacter::get_parent() const { return home ? home->text : nullptr; }

String AlphaCharacter::set_image(String value) {
    if (isFromFont) return image_ = value;
    // Read before the new frames are set, as they drop the animations made from the old ones.
    const String playing = animation->name;
    frames = Paths::getSparrowAtlas(image_ = value);
    if (Ref<Alphabet> text = parent) scale.set(text->scaleX, text->scaleY);
    // A new hit box sets the offset afresh, without the alignment's shift. If the old shift were
    // kept here, the next updateAlignment would subtract it a second time.
    alignOffset = 0;
    if (playing.isNull()) return value;
    play(playing);
    updateHitbox();
    updateLetterOffset();
    return value;
}

void AlphaCharacter::updateLetterOffset() {
    constexpr double LINE = 110; // below the letter's y
    // Moves the lower edge to 110 below y: a letter 60 high is drawn 50 lower. A second call would
    // add another 50, so updateHitbox must reset the offset before each one.
    if (isFromFont ? !isBold : animation->curAnim && !animation->name.endsWith("bold"))
        offset.y -= LINE - height;
}
