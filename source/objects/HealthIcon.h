#pragma once

#include "prelude.h"

// The small head of a character. Its owner chooses the face: 0
// normal, 1 losing, 2 winning where there is one.
class HealthIcon : public FlxSprite {
  public:
    HealthIcon(String character = "bf", bool isPlayer = false, bool hasVictory = false);

    Ref<FlxSprite> sprTracker; // keeps to the right of this one
    bool isOldIcon = false;
    bool isPlayer = false; // mirrored
    Ref<FlxPoint> offsets = make<FlxPoint>();
    SCRIPT_NAME("char") String character = ""; // as it was asked for
    bool hasVictory = false;
    Array<double> iconOffsets = {0, 0}; // centres the face on 150 x 150

    void changeIcon(String character, bool hasVictory = false); // the one that shows keeps its faces
    HIDDEN void show(String character, bool hasVictory);        // for editors, where that changes too
    HIDDEN void reload();                                       // from the disk
    void swapOldIcon();
    String getCharacter() const { return character; }

    void bopIcon(bool shrink = false, String who = nullptr); // on a beat; scripts may forbid it
    void runScaleUpdate(double elapsed);                     // back to its size

    void update(double elapsed) override;
    void updateHitbox() override;
    void destroy() override;
};
