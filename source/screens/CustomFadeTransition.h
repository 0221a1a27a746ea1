#pragma once

#include "screens/MusicBeatSubstate.h"

// A black band with a soft edge that slides down over the screen. The cover fade ends in black and then calls
// finishCallback; the reveal fade begins there and closes itself.
class CustomFadeTransition : public MusicBeatSubstate {
  public:
    CustomFadeTransition(double duration, bool isTransIn);

    Ref<FlxTween> leTween; // of a cover fade
    bool isTransIn;        // reveals
    Ref<FlxSprite> transBlack, transGradient;

    HIDDEN static bool reveals(const Ref<FlxSubState>& sub) { // whether it is such a fade
        const Ref<CustomFadeTransition> fade = cast<CustomFadeTransition>(sub);
        return fade && fade->isTransIn;
    }
    inline static Function finishCallback;   // asks for the pending switch; stays after its use
    inline static Ref<FlxCamera> nextCamera; // where the next fade is drawn, that one only

    void update(double elapsed) override;
    void destroy() override;

  private:
    void joinBlack(); // to the edge
};
