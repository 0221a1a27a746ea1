#pragma once

#include "objects/Boyfriend.h"
#include "screens/MusicBeatSubstate.h"

// The player has lost: the character falls, the camera glides to it, and then it is to try again or to leave.
class GameOverSubstate : public MusicBeatSubstate {
  public:
    GameOverSubstate(double x, double y, double cameraX, double cameraY);

    // What it shows and plays; stages and scripts have others.
    inline static String characterName = "bf-dead", deathSoundName = "mtt_loss_sfx",
                         loopSoundName = "gameOver", endSoundName = "gameOverEnd";
    static void resetVariables();
    HIDDEN static void usePixelArt();
    inline static Ref<GameOverSubstate> instance; // the last one that was opened

    Ref<Boyfriend> boyfriend;
    Ref<FlxPoint> camFollow;     // where the camera shall look
    Ref<FlxObject> camFollowPos; // where it looks
    bool updateCamera = false;
    bool playingDeathSound = false;
    String stageSuffix = "";
    bool isFollowingAlready = false;
    bool isEnding = false; // the player tries again

    void coolStartDeath(double musicVolume = 1);
    void endBullshit();

    void create() override;
    void update(double elapsed) override;

  private:
    void leave();
    void watchFall();
    void play(const Ref<openfl::media::Sound>& taunt);
    bool isLeaving = false;
};
