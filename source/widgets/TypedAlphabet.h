#pragma once

#include "widgets/Alphabet.h"

// A text that types itself, with a sound for its letters.
class TypedAlphabet : public Alphabet {
  public:
    TypedAlphabet(double x, double y, String text = "", double delay = 0.05, bool bold = false);

    Function onFinish; // each time the whole text has come to show
    bool finishedText = false;
    double delay; // seconds between two letters; 0: all at once
    String sound = "dialogue";
    double volume = 1;
    int _curLetter = -1; // the last one that was typed
    double _timeToUpdate = 0;

    String set_text(String value) override; // typing begins anew
    void resetDialogue();
    void showCharacterUpTo(int upTo);
    void finishText();
    void update(double elapsed) override;

  private:
    void typeOn();
    void finish();
    void playSound();
};
