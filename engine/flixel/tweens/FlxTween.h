#pragma once

#include "flixel/math/FlxPoint.h"
#include "flixel/util/FlxColor.h"
#include "flixel/util/living.h"

namespace flixel {
class FlxSprite;
}

namespace flixel::tweens {

class FlxTweenManager;

// Flags, and scripts write them as numbers.
class FlxTweenType {
  public:
    static constexpr int PERSIST = 1, LOOPING = 2, PINGPONG = 4, ONESHOT = 8, BACKWARD = 16;
};

// Lets a number run from here to there. Start values are read when the delay is over. At the end the exact
// end value is written, then onComplete runs, once. Tweens end without a word at a screen switch.
class FlxTween : public util::IFlxDestroyable, public util::Living<FlxTween> {
  public:
    // {ease, startDelay, loopDelay, type, onStart, onUpdate, onComplete}; callbacks get the tween.
    // `values`: {x: 100, "scale.x": 2}, numbers reachable by name, written through their setters.
    static Ref<FlxTween> tween(Value object, Record values, double duration = 1, Record options = nullptr);
    static Ref<FlxTween> num(double from, double to, double duration = 1, Record options = nullptr,
                             Function setter = nullptr);
    static Ref<FlxTween> color(Ref<FlxSprite> sprite, double duration, util::FlxColor from, util::FlxColor to,
                               Record options = nullptr);
    static Ref<FlxTween> angle(Ref<FlxSprite> sprite, double from, double to, double duration = 1,
                               Record options = nullptr);
    static void cancelTweensOf(Value object, Array<String> fields = nullptr);
    NEVER_NULL static Ref<FlxTweenManager> globalManager;

    static constexpr int PERSIST = FlxTweenType::PERSIST, LOOPING = FlxTweenType::LOOPING,
                         PINGPONG = FlxTweenType::PINGPONG, ONESHOT = FlxTweenType::ONESHOT,
                         BACKWARD = FlxTweenType::BACKWARD;
    int type = ONESHOT;
    bool active = true; // false freezes it
    bool finished = false;
    double duration = 0;
    Function ease, onStart, onUpdate, onComplete;
    double startDelay = 0, loopDelay = 0;
    int executions = 0;
    READ_PROPERTY(double, percent);
    READ_PROPERTY(double, scale); // eased progress
    double get_percent() const;
    double get_scale() const { return progress; }

    void cancel(); // stops where it stands
    void destroy() override;

  protected:
    friend class FlxTweenManager;
    explicit FlxTween(double duration, Record options);
    virtual void begin() {}                // the delay is over
    virtual void apply(double progress) {} // 0 to 1, eased
    virtual bool concerns(const Value& object, const Array<String>& fields) const { return false; }
    void update(double elapsed);
    double passed = 0, progress = 0;
    bool running = false, backwards = false;
};

class FlxTweenManager : public Object {
  public:
    Array<Ref<FlxTween>> _tweens;
    void update(double elapsed);
    void clear(); // ends all without a word; finished ones let go of their callbacks too
    Ref<FlxTween> add(Ref<FlxTween> tween);
    void remove(Ref<FlxTween> tween);
    void forEach(Function action);
};

} // namespace flixel::tweens
