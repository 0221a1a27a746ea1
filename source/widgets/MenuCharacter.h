#pragma once

#include "prelude.h"
#include "runtime/fields.h"

struct HIDDEN MenuCharacterDefinition : Record {
    FIELD(String, image, "");                            // the sheet, below images/menucharacters/
    FIELD(String, idle_anim, "");                        // how the names of its frames begin
    FIELD(String, confirm_anim, "");                     // the same, for the moment when the week is chosen
    FIELD(Array<double>, position, Array<double>{0, 0}); // to the left and up
    FIELD(double, scale, 1);
    FIELD(bool, flipX);
};

// A character above the list of weeks, as "images/menucharacters/bf.json" describes it. Its animations are
// "idle" and, when hasConfirmAnimation, "confirm".
class MenuCharacter : public FlxSprite {
  public:
    MenuCharacter(double x, String character = "bf");

    inline static String DEFAULT_CHARACTER = "bf"; // stands in for one without a file

    String character; // empty: nobody shows
    bool hasConfirmAnimation = false;
    void changeCharacter(String character = "bf");
    HIDDEN void build(const MenuCharacterDefinition& file);

  private:
    String mod; // whose figure it is: others may have one of that name
};
