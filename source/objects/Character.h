#pragma once

#include "prelude.h"
#include "runtime/fields.h"

struct HIDDEN CharacterAnimation : Record {
    FIELD(String, anim, "null"); // the name that plays it
    FIELD(String, name, "null"); // how the names of its frames begin
    FIELD(Array<int>, indices);  // which of these frames; none: all
    FIELD(int, fps);
    FIELD(bool, loop);
    FIELD(Array<double>, offsets); // to the left and up
    FIELD(bool, hookToSongSpeed);  // faster in faster songs
};

struct HIDDEN CharacterDefinition : Record {
    FIELD(Array<CharacterAnimation>, animations);
    FIELD(String, image); // the sheet, below images/
    FIELD(double, scale, 1);
    FIELD(bool, flip_x);
    FIELD(bool, no_antialiasing);
    FIELD(Array<double>, position);
    FIELD(Array<double>, camera_position);
    FIELD(double, sing_duration, 4); // steps
    FIELD(String, healthicon);
    FIELD(bool, hasVictory);             // its icon has a winning face
    FIELD(Array<int>, healthbar_colors); // red, green, blue
    FIELD(String, noteSkin);
};

// Who sings and dances, as characters/NAME.json describes it. Callers say when to dance and what to sing.
class Character : public FlxSprite {
  public:
    inline static String DEFAULT_CHARACTER = "bf"; // stands in for those without a file

    Character(double x, double y, String character = "bf", bool isPlayer = false);
    HIDDEN explicit Character(const CharacterDefinition& file, bool isPlayer = false);
    // Of the character, or of the one that stands in for it.
    HIDDEN static CharacterDefinition fileOf(const String& character);

    Map<String, Array<double>> animOffsets; // x and y
    bool debugMode = false;                 // stands still and only plays what it is told
    bool isPlayer = false;
    String curCharacter = DEFAULT_CHARACTER;
    Ref<FlxTween> colorTween;

    double holdTimer = 0;     // seconds of singing since the last dance
    double heyTimer = 0;      // seconds left of "hey" or "cheer"
    bool specialAnim = false; // no dance interrupts it; set it after playAnim(), which clears it
    Array<> animationNotes;   // shots still to fire, as notes of a chart
    String noteSkin = "NOTE_assets";
    bool hasVictory = false; // its icon has a winning face
    bool stunned = false;
    double singDuration = 4; // steps that a sing pose lasts
    String idleSuffix = "";
    bool danceIdle = false; // dances to the left and to the right
    bool skipDance = false;

    String healthIcon = "face";
    Array<CharacterAnimation> animationsArray; // of the file
    Array<double> positionArray = {0, 0}, cameraPosition = {0, 0};
    bool hasMissAnimations = false;

    // As the file has them
    String imageFile = "";
    double jsonScale = 1;
    bool noAntialiasing = false;
    bool originalFlipX = false;
    Array<int> healthColorArray = {255, 0, 0};

    bool danced = false; // last to the right
    int danceEveryNumBeats = 2;
    bool settingCharacterUp = true;

    void playAnim(String animName, bool force = false, bool reversed = false, int frame = 0);
    void dance();
    // Unless it sings, and only on every so manieth beat: its own number, times `slowness`.
    HIDDEN void danceOnBeat(int beat, int slowness = 1);
    void addOffset(String name, double x = 0, double y = 0);
    void quickAnimAdd(String name, String prefix);
    void recalculateDanceIdle(); // after a change of idleSuffix
    void loadMappedAnims();
    int sortAnims(Array<> a, Array<> b) const; // notes by time
    // Where the camera looks while it sings, as the player or as the opponent.
    HIDDEN Ref<FlxPoint> cameraAim(bool asPlayer) const;
    HIDDEN bool hasHeldPose() const; // as long as a note's pose lasts

    void update(double elapsed) override;
    void destroy() override;

  private:
    void load(const CharacterDefinition& file);
    static Ref<FlxFramesCollection> findFrames(const String& image);
    void addAnimation(CharacterAnimation entry);
    void endSpecialAnimation(double elapsed);
    void fireShots();
    void returnToDance(double elapsed);
};
