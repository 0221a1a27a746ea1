#pragma once

#include "prelude.h"

// Who sings and dances, as characters/NAME.json describes it. Callers say when to dance and what to sing.
class Character : public FlxSprite {
  public:
    inline static String DEFAULT_CHARACTER = "bf"; // stands in for those without a file

    Character(double x, double y, String character = "bf", bool isPlayer = false);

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
    Array<Record> animationsArray; // of the file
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

    void update(double elapsed) override;
    void destroy() override;

  private:
    void load(const Record& file);
    static Ref<FlxFramesCollection> findFrames(const String& image);
    void addAnimation(Record entry);
    void endSpecialAnimation(double elapsed);
    void fireShots();
    void returnToDance(double elapsed);
};
