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
    void addByPrefix(String name, String prefix, double frameRate = 30, bool looped = true,
                     bool flipX = false, bool flipY = false);
    void addByIndices(String name, String prefix, Array<int> indices, String postfix = "",
                      double frameRate = 30, bool looped = true, bool flipX = false, bool flipY = false);
    void addByNames(String name, Array<String> frameNames, double frameRate = 30, bool looped = true,
                    bool flipX = false, bool flipY = false);
    void findByPrefix(Array<Ref<graphics::frames::FlxFrame>> list, String prefix);
    Ref<FlxAnimation> getByName(String name);
    Array<Ref<FlxAnimation>> getAnimationList();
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

    // Thousands of notes have animations that they never play. So one is only made when somebody asks for it.
    struct Entry {
        String name;
        Array<int> frames;
        double frameRate;
        bool looped, flipX, flipY;
        Ref<FlxAnimation> made;
    };
    const Entry* find(const String& name) const;
    Entry* find(const String& name) { return const_cast<Entry*>(std::as_const(*this).find(name)); }
    Ref<FlxAnimation> animationOf(Entry& entry);

    void put(Entry entry);
    void setCurrent(const Ref<FlxAnimation>& next);
    void show(const FlxAnimation& animation);
    void reportEnd(const String& name);
    graphics::frames::FlxFramesCollection* sheet() const; // null without one
    FlxSprite* sprite;                                    // cleared by destroy() and by the end of the sprite
    std::vector<Entry> entries;                           // in the order in which they were added
    Ref<FlxAnimation> current;
    int shownFrame = 0;
    bool reportingEnd = false;
};

} // namespace flixel::animation
