#pragma once

#include "prelude.h"

class Alphabet;

// One letter of a text from a sprite sheet.
class AlphaCharacter : public FlxSprite {
  public:
    AlphaCharacter(double x, double y, String character, bool bold, Ref<Alphabet> parent);

    // All characters that the sheet has, in lower case. A record with `anim` names its animations, `offsets`
    // and `offsetsBold` move it right and up.
    static Map<String, Record> allLetters;
    static bool isTypeAlphabet(const String& c);
    static bool specialCharCheck(const String& c); // a letter with an accent

    PROPERTY(String, image); // the sheet
    String get_image() const { return image_; }
    String set_image(String value);
    READ_PROPERTY(Ref<Alphabet>, parent); // null when the text has gone
    Ref<Alphabet> get_parent() const;

    // How the text has placed it
    double alignOffset = 0;
    Array<double> letterOffset{0, 0};
    FlxPoint spawnPos{this, 0, 0}, spawnScale{this, 0, 0};
    int row = 0;
    double rowWidth = 0;

    void updateLetterOffset(); // letters that aren't bold stand on one line

    // A text holds its letters, so they must not hold it.
    struct Home : Counted {
        explicit Home(Alphabet* text) : text(text) {}
        Alphabet* text;
    };

  private:
    void play(const String& animation);
    bool drawFromFont(const String& character, bool bold);
    bool isBold, isFromFont = false;
    String image_;
    Ref<Home> home;
};
