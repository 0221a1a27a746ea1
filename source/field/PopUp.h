#pragma once

#include "prelude.h"

// Places in ClientPrefs::comboOffset, where the player moves what
// a hit shows: x, and y after it, which grows upwards.
enum HIDDEN HitPiece { ratingOfHit = 0, digitsOfHit = 2, errorOfHit = 4 };
// Into its place on the screen, `x` from the line along which they all stand.
void placePiece(FlxObject& piece, double x, double y, HitPiece which);

Map<String, int> usualRatingColors(); // of the timing error
// It leaves the screen then.
void fadeAway(FlxState& screen, const Ref<FlxSprite>& sprite, double duration, double delay);

// What a hit shows: the rating, the combo in digits, the timing error. By default the pieces jump and fall;
// as "DV judges" they pop up in place, and each hit replaces those of the one before. The screen lends the
// fields in which scripts find them:
//
//     PopUp popUp(*this, {});
//     popUp.removeLast();
//     popUp.showRating(earned->image);
class HIDDEN PopUp {
  public:
    struct Look {
        double scale = usualScale();
        bool isPixelArt = false;
        Ref<FlxCamera> camera = nullptr;    // null: that of the screen
        Array<double> worldPlace = nullptr; // on a stage, in place of the player's offsets
        bool isBrief = false;               // leaves room for the next ones
    };
    template <class Screen> PopUp(Screen& screen, const Look& look)
        : look(look), screen(screen), rating(screen.rating), lastRating(screen.lastRating),
          numGroup(screen.numGroup), noteDiffGroup(screen.noteDiffGroup), ratingTween(screen.ratingTween),
          noteDiffTween(screen.noteDiffTween), diffTween2(screen.diffTween2) {}

    void removeLast();
    Ref<FlxSprite> showComboLabel();
    void showRating(const String& image);
    void showDigits(int combo);
    void showError(double milliseconds, FlxColor colour);

  private:
    static double usualScale();
    static bool playerWantsThemInPlace();
    void place(FlxObject& piece, double x, double y, HitPiece which) const;
    Ref<FlxSprite> makePiece(const String& image) const;
    void shrink(FlxSprite& piece, double pixelSize, double size) const;
    void popInPlace();

    const Look look;
    const bool staysInPlace = playerWantsThemInPlace();
    FlxState& screen;
    Ref<FlxSprite>&rating, &lastRating;
    Ref<FlxTypedGroup>&numGroup, &noteDiffGroup;
    Ref<FlxTween>&ratingTween, &noteDiffTween, &diffTween2;
};
