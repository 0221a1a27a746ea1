#pragma once

#include "widgets/AlphaCharacter.h"

enum class Alignment { LEFT, CENTERED, RIGHT };

// Text from letters of a sprite sheet, in rows. As a menu item it glides to its place in a list.
class Alphabet : public FlxTypedSpriteGroup {
  public:
    Alphabet(double x, double y, String text = "", bool bold = true);
    ~Alphabet() override;

    inline static double Y_PER_ROW = 85;

    PROPERTY(String, text);
    bool bold; // one shape for capitals and small letters; counts from the next text on
    Array<Ref<AlphaCharacter>> letters; // in the order of the text, without spaces
    int rows = 0;
    PROPERTY(Alignment, alignment); // of each row, about the text's x
    PROPERTY(double, scaleX);
    PROPERTY(double, scaleY);

    // In a list
    bool isMenuItem = false;
    int targetY = 0; // its row, counted from the selected one
    bool changeX = true, changeY = true;
    FlxPoint distancePerItem{this, 20, 120}, startPosition;
    void snapToPosition();
    HIDDEN bool endsAbove(double edge) const; // else something that begins there would cut through its letters

    String get_text() const { return text_; }
    virtual String set_text(String value); // "\n" as two characters begins a row too
    void createLetters(String newText);
    void clearLetters();
    Alignment get_alignment() const { return alignment_; }
    Alignment set_alignment(Alignment value);
    void setAlignmentFromString(String name); // "left", "center", "right"
    void updateAlignment();
    double get_scaleX() const { return scaleX_; }
    double get_scaleY() const { return scaleY_; }
    double set_scaleX(double value); // from the left edge of the world, not of the text
    double set_scaleY(double value);

    void update(double elapsed) override;
    void draw() override;

  protected:
    String text_;
    double measureReach() const override;
    Alignment alignment_ = Alignment::LEFT;
    double scaleX_ = 1, scaleY_ = 1;

  private:
    friend AlphaCharacter;
    void fitLetters();
    Ref<AlphaCharacter> createLetter(double x, const String& character);
    void glide(double part); // of the way to its place in the list

    // A list may have hundreds of texts: letters move only while they are near the screen.
    bool isNearScreen = true;
    double missedTime = 0;
    Ref<AlphaCharacter::Home> home = make<AlphaCharacter::Home>(this);
};
