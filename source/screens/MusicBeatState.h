#pragma once

#include "flixel/addons/ui/FlxUIState.h"
#include "screens/song_step.h"
#include "settings/Controls.h"

// Base of every screen: counts steps, beats and sections from the song clock and calls the hooks.
// Subclasses that override create(), update() or stepHit() call the base version.
class MusicBeatState : public flixel::addons::ui::FlxUIState {
  public:
    MusicBeatState();

    int curSection = 0; // of the chart
    int stepsToDo = 0;  // the step at which the next section begins; 0 before the first look at the chart
    int curStep = 0;    // whole steps, below 0 during a count-in; four make a beat
    int curBeat = 0;
    double curDecStep = 0, curDecBeat = 0;  // with their fractions
    READ_PROPERTY(Ref<Controls>, controls); // of player one
    Ref<Controls> get_controls() const;

    inline static Ref<FlxCamera> camBeat; // the default camera of the screen that was created last
    static Function __exists;             // tells whether there is a file that replaces a screen

    void create() override; // opens the fade that uncovers the screen
    void update(double elapsed) override;

    // Hooks. At most one step and one beat a frame; every section that was passed.
    virtual void stepHit(); // calls beatHit() every fourth step
    virtual void beatHit() {}
    virtual void sectionHit() {}

    void updateCurStep();
    void updateBeat();
    void updateSection();
    void rollbackSection(); // after a jump back in the song
    double getBeatsOnSection() const;

    // The one road from screen to screen: a mod's script may take the target's place, and a fade covers the
    // change. The latest call wins. Asking for the current screen starts it afresh.
    static void switchState(Ref<FlxState> nextState);
    static void resetState();
    static Ref<MusicBeatState> getState();                    // null when the current screen is none
    HIDDEN static Ref<FlxState> makePreviousState();          // the screen that was left last, made afresh
    static void __actualSwitchState(Ref<FlxState> nextState); // without a look for a mod's script

  protected:
    virtual SongStep stepNow() const { return songStep(); }
};
