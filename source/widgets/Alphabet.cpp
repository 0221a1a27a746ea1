/*
 * Lays a string out as rows of letters, aligns and scales them, and glides the whole text to its
 * place in a list. Setting the text destroys the old letters, creates new ones and aligns them.
 * Each letter keeps the place and scale it was created with, from which later scales are worked
 * out without rounding errors piling up. Alignment moves just the drawing offset, so it has to be
 * applied again after a hit box is renewed. Drawing finds out whether the text is near a camera,
 * and the next update relies on that.
 */
#include "widgets/Alphabet.h"

#include "platform/text/text_layout.h"
#include "settings/CoolUtil.h"

Alphabet::Alphabet(double x, double y, String text, bool bold)
    : FlxTypedSpriteGroup(x, y), bold(bold), startPosition(this, x, y) {
    Alphabet::set_text(text.isNull() ? "" : text);
}

// A letter that is still held elsewhere now reads a null parent instead of a destroyed text.
Alphabet::~Alphabet() { home->text = nullptr; }

// ---- letters ----

String Alphabet::set_text(String value) {
    value = value.replace("\\n", "\n");
    clearLetters();
    createLetters(value);
    updateAlignment();
    return text_ = value;
}

void Alphabet::clearLetters() {
    for (const Ref<AlphaCharacter>& letter : letters) {
        if (!letter) continue;
        // Taken out of the group first, so that the group doesn't go on to update or draw a
        // destroyed letter.
        remove(letter, true);
        letter->destroy();
    }
    letters = {};
    rows = 0;
}

void Alphabet::createLetters(String newText) {
    constexpr double SPACE = 28, SPACING = 2, WIDEST_ROW = 0.65; // of the game, in text that isn't bold
    std::vector<double> rowWidths;
    double x = 0;
    int spaces = 0; // waiting for the next letter, also for one in the next row
    // While the loop runs this is the index of the current row; the last line of the method turns
    // it into a count. "ab\ncd" goes from 0 to 1 and ends as 2.
    rows = 0;
    for (const String& character : newText.split("")) {
        if (character == "\n") {
            ++rows;
            x = 0;
            continue;
        }
        const bool isSpace = character == " " || (bold && character == "_");
        if (isSpace) ++spaces;
        // Skips tabs and other control characters. Without the cast, the first byte of a character
        // beyond ASCII could be negative and be skipped as well.
        const bool isSign = !character.isEmpty() && (unsigned char)character.view()[0] > ' ';
        if (isSpace || !isSign) continue;

        x += SPACE * spaces * scaleX;
        const bool mayBeginRow = spaces > 0 || platform::mayBeginLine(character.charCodeAt(0).to<int>());
        // The limit is tested where a word begins, so a word that starts before it runs on past
        // it. In a game 1280 wide, a word at 832 or beyond goes to the next row, and the space
        // before it is dropped.
        if (mayBeginRow && !bold && x >= FlxG::width * WIDEST_ROW) {
            ++rows;
            x = 0;
        }
        spaces = 0;
        Ref<AlphaCharacter> letter = createLetter(x, character);
        // The width already includes the scale, the offset and spacing don't. At scale 0.5 a plain
        // letter 40 wide moves x on by 41.
        x += letter->width + (letter->letterOffset[0] + (bold ? 0 : SPACING)) * scaleX;
        // Rows without letters get the width 0, as the middle one of "a\n\nb".
        rowWidths.resize(rows + 1);
        rowWidths[rows] = x;
    }
    for (const Ref<AlphaCharacter>& letter : letters) {
        letter->spawnPos.set(letter->x, letter->y);
        letter->spawnScale.set(scaleX, scaleY);
        // Letters of a text before this one may lie in rows that it doesn't have.
        if (size_t(letter->row) < rowWidths.size()) letter->rowWidth = rowWidths[letter->row];
    }
    if (letters.length > 0) ++rows;
}

Ref<AlphaCharacter> Alphabet::createLetter(double x, const String& character) {
    const double y = rows * Y_PER_ROW * scaleY;
    Ref<AlphaCharacter> letter = make<AlphaCharacter>(x, y, character, bold, this);
    letter->x += letter->letterOffset[0] * scaleX;
    letter->y -= letter->letterOffset[1] * scaleY;
    letter->row = rows;
    add(letter);
    letters.push(letter);
    return letter;
}

// ---- alignment and size ----

Alignment Alphabet::set_alignment(Alignment value) {
    alignment_ = value;
    updateAlignment();
    return value;
}

void Alphabet::setAlignmentFromString(String name) {
    name = name.toLowerCase().trim();
    const bool isCentered = name == "center" || name == "centered";
    alignment = isCentered ? Alignment::CENTERED : name == "right" ? Alignment::RIGHT : Alignment::LEFT;
}

void Alphabet::updateAlignment() {
    const double part = alignment == Alignment::CENTERED ? 0.5 : alignment == Alignment::RIGHT ? 1 : 0;
    for (const Ref<AlphaCharacter>& letter : letters) {
        // The row was measured at the scale of its creation. A centred row 300 wide at scale 1
        // shifts by 75 once scaleX is 0.5.
        const double shift = letter->rowWidth * scaleX / letter->spawnScale.x * part;
        // Adds the difference to the shift already in the offset, so repeated calls don't pile up.
        letter->offset.x += shift - letter->alignOffset;
        letter->alignOffset = shift;
    }
    reach = -1;
}

double Alphabet::set_scaleX(double value) {
    if (value == scaleX_) return value;
    scale.x = scaleX_ = value;
    for (const Ref<AlphaCharacter>& letter : letters)
        letter->x = letter->spawnPos.x * value / letter->spawnScale.x;
    fitLetters();
    return value;
}

double Alphabet::set_scaleY(double value) {
    if (value == scaleY_) return value;
    scale.y = scaleY_ = value;
    for (const Ref<AlphaCharacter>& letter : letters)
        letter->y = letter->spawnPos.y * value / letter->spawnScale.y;
    fitLetters();
    return value;
}

// A new hit box forgets where the letter is drawn.
void Alphabet::fitLetters() {
    for (const Ref<AlphaCharacter>& letter : letters) {
        letter->updateHitbox();
        letter->updateLetterOffset();
        letter->alignOffset = 0;
    }
    updateAlignment();
}

// ---- in a list ----

// Gives its end where the way is too short to be seen, so that resting texts cost nothing.
static double approach(double from, double to, double part) {
    return std::abs(to - from) < 0.01 ? to : from + (to - from) * part;
}

void Alphabet::glide(double part) {
    if (!isMenuItem) return;
    // With a distance of 20 and a start at 90, the row two below the selected one rests at 2 * 20
    // + 90 = 130.
    if (changeX) x = approach(x, targetY * distancePerItem.x + startPosition.x, part);
    if (changeY) y = approach(y, targetY * 1.3 * distancePerItem.y + startPosition.y, part);
}

void Alphabet::snapToPosition() { glide(1); }

bool Alphabet::endsAbove(double edge) const {
    constexpr double BOLD_HEIGHT = 70, HEIGHT = 124;
    return y + (bold ? BOLD_HEIGHT : HEIGHT) <= edge;
}

void Alphabet::update(double elapsed) {
    // At 60 frames a second this covers 0.16 of the way left. The bound keeps a long frame from
    // overshooting.
    glide(CoolUtil::boundTo(elapsed * 9.6, 0, 1));
    // Time spent far from the screen is handed over in one go when the text comes near again.
    missedTime += elapsed;
    if (!isNearScreen) return;
    FlxTypedSpriteGroup::update(missedTime);
    missedTime = 0;
}

double Alphabet::measureReach() const {
    double furthest = 0;
    for (const Ref<AlphaCharacter>& letter : letters) {
        // Measured to where the letter is drawn, since alignment and the base line live in the
        // offset.
        const double right = letter->x - letter->offset.x - x, below = letter->y - letter->offset.y - y;
        furthest = std::max(furthest, std::abs(right) + std::abs(below) + letter->width + letter->height);
    }
    return furthest + FlxG::height; // scripts may move single letters
}

void Alphabet::draw() {
    // Negative means not measured yet; updateAlignment sets it so whenever offsets change.
    if (reach < 0) reach = float(measureReach());
    isNearScreen = false;
    forEachCamera([this](FlxCamera& camera) {
        const double shownX = x - camera.scroll.x * scrollFactor.x,
                     shownY = y - camera.scroll.y * scrollFactor.y;
        isNearScreen |= camera.sees(shownX, shownY, reach);
    });
    if (isNearScreen) FlxTypedSpriteGroup::draw();
}
