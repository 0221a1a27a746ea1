#pragma once

#include "prelude.h"
#include "runtime/fields.h"

class TypedAlphabet;

struct HIDDEN PortraitAnimation : Record {
    FIELD(String, anim, "");      // the expression's name
    FIELD(String, loop_name, ""); // how the names of its frames begin while it talks; empty: it never does
    FIELD(Array<double>, loop_offsets, Array<double>{0, 0}); // to the left and up
    FIELD(String, idle_name, "");                            // the same for the time after the text
    FIELD(Array<double>, idle_offsets, Array<double>{0, 0});
};

struct HIDDEN PortraitDefinition : Record {
    FIELD(String, image, "");        // the sheet, below images/dialogue/
    FIELD(String, dialogue_pos, ""); // "left", "center" or "right"; otherwise it stays out of sight
    FIELD(bool, no_antialiasing);
    FIELD(Array<double>, position, Array<double>{0, 0}); // to the right and down
    FIELD(double, scale);                                // 0: the sheet's own size
    FIELD(Array<PortraitAnimation>, animations, Array<PortraitAnimation>());
};

// A speaker in a dialogue, as "images/dialogue/bf.json" describes it. Each expression has two animations:
// "talk" while the text is being typed, "talk-IDLE" afterwards.
class DialogueCharacter : public FlxSprite {
  public:
    DialogueCharacter(double x = 0, double y = 0, String character = nullptr);

    inline static String IDLE_SUFFIX = "-IDLE";
    inline static String DEFAULT_CHARACTER = "bf"; // stands in for one without a file
    inline static double DEFAULT_SCALE = 0.7;

    PortraitDefinition jsonFile;
    Map<String, PortraitAnimation> dialogueAnimations; // by expression
    double startingPos = 0;                            // where it stands while it speaks: x, in the middle y
    bool isGhost = false;                              // talks without end
    String curCharacter;                               // as it was asked for

    void reloadCharacterJson(String character);
    void reloadAnimations();
    void playAnim(String animName = nullptr,
                  bool playIdle = false); // any one when there is none of that name
    bool animationIsLoop() const;         // it talks

    HIDDEN void build();     // the picture that jsonFile describes
    HIDDEN void takePlace(); // where it speaks, in the size that it has there
    HIDDEN bool isAt(const char* side) const { return jsonFile.dialogue_pos == side; }
    HIDDEN void setPace(double speed);             // of the mouth, as lines of dialogue give it
    HIDDEN void follow(const TypedAlphabet& text); // talks until the text is there
};
