#pragma once

#include "flixel/addons/display/FlxBackdrop.h"
#include "screens/MusicBeatSubstate.h"
#include "shaders/ColorSwap.h"
#include "widgets/Alphabet.h"

namespace options {

// Lets the player change hue, saturation and brightness of each lane's notes.
class NotesSubState : public MusicBeatSubstate {
  public:
    NotesSubState();

    inline static int curSelected = 0;  // a lane
    inline static int typeSelected = 0; // hue, saturation, brightness

    Ref<flixel::addons::display::FlxBackdrop> checker;
    Ref<GroupOf<Alphabet>> grpNumbers; // three for each lane
    Ref<GroupOf<FlxSprite>> grpNotes;
    Array<Ref<ColorSwap>> shaderArray;
    double curValue = 0; // of the selected one, with the part that isn't shown yet
    double holdTime = 0;
    int nextAccept = 5; // frames until ACCEPT counts
    Ref<FlxSprite> blackBG;
    Ref<Alphabet> hsbText;
    int posX = 230;
    bool changingNote = false; // else the player chooses what to change

    void changeSelection(int change = 0);
    void changeType(int change = 0);
    void updateValue(double change = 0);
    void resetValue(int selected, int type);
    void update(double elapsed) override;

  private:
    void addLane(int lane);
    void showValue(int lane, int type);
    void highlightValue(double othersAlpha);
    void browse();
    void startChanging();
    void stopChanging();
    void changeValue(double elapsed);
};

} // namespace options
