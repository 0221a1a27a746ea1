#pragma once

#include "flixel/animation/FlxAnimation.h"
#include "flixel/graphics/frames/FlxFramesCollection.h"

namespace flixel {
class FlxSprite;
}

namespace flixel::animation {

// The animations of one sprite.
class FlxAnimationController : public util::IFlxDestroyable {
  public:
    explicit FlxAnimationController(FlxSprite* sprite);
    ~FlxAnimationController() override;

    inline static double globalSpeed = 1; // on all animations

    PROPERTY(Ref<FlxAnimation>, curAnim); // null before the first play and after new frames
    PROPERTY(int, frameIndex);            // in the sheet
    PROPERTY(String, frameName);
    PROPERTY(String, name); // of the current animation; writing plays
    PROPERTY(bool, paused);
    PROPERTY(bool, finished);
    READ_PROPERTY(int, numFrames);
    Function callback;       // (name, frame number, position in the sheet)
    Function finishCallback; // (name)

    // Frames that the sheet lacks are left out. When none is left nothing changes; an animation of that name
    // stays. Adding never starts one.
    void add(String name, Array<int> frames, double frameRate = 30, bool looped = true, bool flipX = false,
             bool flipY = false);
    void addByPrefix(String name, String prefix, double frameRate = 30, bool looped = true, bool flipX = false,
                     bool flipY = false);
    void addByIndices(String name, String prefix, Array<int> indices, String postfix = "", double frameRate = 30,
                      bool looped = true, bool flipX = false, bool flipY = false);
    void addByNames(String name, Array<String> frameNames, double frameRate = 30, bool looped = true, bool flipX = false,
                    bool flipY = false);
    void findByPrefix(Array<Ref<graphics::frames::FlxFrame>> list, String prefix);
    Ref<FlxAnimation> getByName(String name) const;
    Array<Ref<FlxAnimation>> getAnimationList() const;
    Array<String> getNameList() const;
    bool exists(String name) const;
    void remove(String name);
    void rename(String oldName, String newName);

    void play(String name, bool force = false, bool reversed = false, int frame = 0);
    void pause();
    void resume();
    void stop();
    void reset();
    void finish();
    void reverse();
    void update(double elapsed);
    void destroy() override;
    void destroyAnimations();

    Ref<FlxAnimation> get_curAnim() const { return current; }
    Ref<FlxAnimation> set_curAnim(Ref<FlxAnimation> animation);
    int get_frameIndex() const { return shownFrame; }
    int set_frameIndex(int frame);
    String get_frameName() const;
    String set_frameName(String name);
    String get_name() const { return current ? current->name : String(); }
    String set_name(String name);
    bool get_paused() const;
    bool set_paused(bool value);
    bool get_finished() const;
    bool set_finished(bool value);
    int get_numFrames() const;

  private:
    friend class FlxAnimation;
    friend class flixel::FlxSprite;
    void put(const String& name, const Array<int>& frames, double frameRate, bool looped, bool flipX, bool flipY);
    void setCurrent(const Ref<FlxAnimation>& next);
    void show(const FlxAnimation& animation);
    void reportEnd(const String& name);
    graphics::frames::FlxFramesCollection* sheet() const; // null without one
    FlxSprite* sprite; // cleared by destroy() and by the end of the sprite
    Map<String, Ref<FlxAnimation>> animations;
    Ref<FlxAnimation> current;
    int shownFrame = 0;
    bool reportingEnd = false;
};

} // namespace flixel::animation
