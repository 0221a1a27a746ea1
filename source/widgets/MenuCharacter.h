#pragma once

#include "prelude.h"

// A character above the list of weeks, as "images/menucharacters/bf.json" describes it. Its animations are
// "idle" and, when hasConfirmAnimation, "confirm".
class MenuCharacter : public FlxSprite {
  public:
    MenuCharacter(double x, String character = "bf");

    inline static String DEFAULT_CHARACTER = "bf"; // stands in for one without a file

    String character; // empty: nobody shows
    bool hasConfirmAnimation = false;
    void changeCharacter(String character = "bf");

  private:
    void build(const Record& file);
};
