#pragma once

#include "settings/Controls.h"

class PlayerSettings : public Object {
  public:
    PlayerSettings(int id, Value scheme);
    int id; // 0 for player one
    NEVER_NULL Ref<Controls> controls;
    void setKeyboardScheme(Value scheme) { controls->setKeyboardScheme(scheme); }

    NEVER_NULL inline static Ref<PlayerSettings> player1;
    // The whole game listens to these: player one's, who is made anew after a reset.
    HIDDEN static Ref<Controls> firstControls();
    inline static Ref<PlayerSettings> player2; // only with a second gamepad
    inline static int numPlayers = 0, numAvatars = 0;
    inline static Ref<FlxSignal> onAvatarAdd = make<FlxSignal>(), onAvatarRemove = make<FlxSignal>();
    static void init();
    static void reset();
};
