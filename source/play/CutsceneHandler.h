#pragma once

#include "prelude.h"

// The timeline of a scene on the stage: actions at their times, and at the end the sprites that came for it
// leave. It joins the running song by itself and begins a frame later, so that all can be planned first.
class CutsceneHandler : public FlxBasic {
  public:
    CutsceneHandler();

    Array<Array<>> timedEvents; // [seconds, action], the next first
    Function finishCallback, finishCallback2;
    Function onStart;
    double endTime = 0;
    Array<Ref<FlxSprite>> objects; // leave at the end
    String music;                  // fades in at the start
    double cutsceneTime = 0;
    bool firstFrame = false; // it has passed

    void push(Ref<FlxSprite> spr);
    void timer(double time, Function func);
    int sortByTime(Array<> a, Array<> b) const;
    void update(double elapsed) override;
    void destroy() override;

  private:
    void begin();
    void end();
};
