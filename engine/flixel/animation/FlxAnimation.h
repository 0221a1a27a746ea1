#pragma once

#include "flixel/util/IFlxDestroyable.h"

namespace flixel::animation {

class FlxAnimationController;

// A row of frames of the sprite's sheet.
class FlxAnimation : public util::IFlxDestroyable {
  public:
    FlxAnimation(FlxAnimationController* parent, String name, Array<int> frames, double frameRate = 0,
                 bool looped = true, bool flipX = false, bool flipY = false);

    String name;
    PROPERTY(Array<int>, frames); // positions in the sheet
    PROPERTY(int, curFrame);
    READ_PROPERTY(int, numFrames);
    PROPERTY(double, frameRate); // 0: a still frame that its owner switches
    bool looped;
    bool flipX, flipY;
    bool finished =
        false; // only a non-looping one whose last frame has had its full time, or one that was told to end
    bool paused = true;
    bool reversed = false;

    void play(bool force = false, bool reversed = false, int frame = 0);
    void restart();
    void stop();
    void reset();
    void finish();
    void pause();
    void resume();
    void reverse();
    void update(double elapsed);
    void destroy() override;

    Array<int> get_frames();
    Array<int> set_frames(Array<int> value);
    int get_curFrame() const { return currentFrame; }
    int set_curFrame(int value);
    int get_numFrames() const { return sequence.length; }
    double get_frameRate() const { return rate; }
    double set_frameRate(double value) { return rate = value; }

  private:
    friend class FlxAnimationController;
    void advance();
    void end();
    FlxAnimationController* parent; // cleared by destroy() and by the end of the controller
    Array<int> sequence;
    bool isShared = true; // the sequence, with other sprites, until somebody asks for it
    int currentFrame = 0;
    double rate, timeInFrame = 0;
};

} // namespace flixel::animation
