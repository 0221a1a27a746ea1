/*
 * Moves values over time: a tween counts its delay and duration, turns the elapsed share into an
 * eased progress and hands that to the apply of its kind. The factory functions create a tween and
 * put it into globalManager, which must exist by then. The manager updates the active tweens and
 * afterwards sweeps out the finished ones. Callbacks may cancel tweens in the middle of this, so
 * the finished flag is checked again after they run.
 */
#include "flixel/tweens/FlxTween.h"

#include "flixel/FlxSprite.h"
#include "platform/log.h"
#include "platform/numbers.h"
#include "runtime/script_call.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace flixel::tweens {

Ref<FlxTweenManager> FlxTween::globalManager;

FlxTween::FlxTween(double duration, Record options) : duration(duration) {
    // Without options the fields keep the defaults of their declarations.
    if (options.isNull()) return;
    ease = options.get("ease", Function());
    onStart = options.get("onStart", Function());
    onUpdate = options.get("onUpdate", Function());
    onComplete = options.get("onComplete", Function());
    startDelay = options.get("startDelay", 0.0);
    loopDelay = options.get("loopDelay", 0.0);
    type = options.get("type", ONESHOT);
    backwards = type & BACKWARD;
}

// The share of time, before easing. A duration of 0 counts as complete, which also avoids the
// division.
double FlxTween::get_percent() const { return duration > 0 ? std::clamp(passed / duration, 0.0, 1.0) : 1; }

void FlxTween::cancel() {
    active = false;
    // Needed besides the removal: a tween cancelled in its own onUpdate is still inside update,
    // which stops on this flag.
    finished = true;
    globalManager->remove(this);
}

void FlxTween::destroy() {
    cancel();
    onStart = onUpdate = onComplete = ease = nullptr;
}

void FlxTween::update(double elapsed) {
    passed += elapsed;
    // The start delay applies before the first run, the loop delay between later ones.
    double delay = executions > 0 ? loopDelay : startDelay;
    if (!running) {
        if (passed < delay) return;
        // Time beyond the delay counts for the run: with a delay of 0.5 and 0.51 passed, the run
        // starts at 0.01.
        passed -= delay;
        running = true;
        if (executions == 0) {
            // Runs once, after the start delay, so changes made to the object during the delay
            // still count as its starting values.
            begin();
            onStart(this);
        }
    }
    double time = duration > 0 ? std::min(passed / duration, 1.0) : 1;
    bool ends = time >= 1;
    double place = backwards ? 1 - time : time;
    // The last step skips the easing, so a run finishes exactly on 1, or on 0 when backwards,
    // whatever a custom ease returns there.
    progress = ends ? place : ease ? ease(place).toFloat() : place;
    apply(progress);
    onUpdate(this);
    if (!ends || finished) return;

    platform::add(executions);
    if (type & (PINGPONG | LOOPING)) {
        // Carries the surplus over: with a duration of 1 and 1.3 passed, 0.3 goes to the next run,
        // or to the loop delay if there is one. A frame longer than several runs still counts as
        // one execution.
        passed = duration > 0 ? std::fmod(passed, duration) : 0;
        running = loopDelay <= 0;
        if (type & PINGPONG) backwards = !backwards;
    } else {
        finished = true;
        active = false;
    }
    // Comes last, when the state for the next run or the end is already set, so changes made by
    // the callback aren't overwritten. Looping tweens call it after each completed run.
    onComplete(this);
}

// ---- the kinds of tweens ----

namespace {

// Fields of any object, by name.
class FieldTween final : public FlxTween {
  public:
    FieldTween(Value object, Record values, double duration, Record options)
        : FlxTween(duration, options), object(object), values(values) {}

  private:
    struct Field {
        Value owner;
        MemberSite site;
        double from, to;
    };

    void begin() override {
        for (const String& path : values.fields()) {
            // For "scale.x" the walk stops at the object's scale, and x is the name to set on it.
            // The owner is looked up this once, so the tween goes on writing to it even if the
            // object gets another scale.
            Value owner = object;
            Array<String> names = path.split(".");
            for (int i = 0; i + 1 < names.length; ++i) owner = getProperty(owner, names[i]);
            Name name = names[names.length - 1];
            Value from = getProperty(owner, name), to = values.get(path);
            if (!from.isNumber() || !to.isNumber()) {
                platform::log(("A tween leaves out \""_s + path + "\": it is no number there").view());
                // Only this field is dropped; the others are tweened as asked.
                continue;
            }
            fields.push_back({owner, MemberSite(name), from.toFloat(), to.toFloat()});
        }
    }

    // At progress 1 the target itself is set, because from + (to - from) can miss it by a rounding
    // error.
    void apply(double progress) override {
        for (Field& field : fields)
            field.site.set(field.owner,
                           progress == 1 ? field.to : field.from + (field.to - field.from) * progress);
    }

    // Names are compared with the whole path as given: a tween of "scale.x" is found by "scale.x"
    // but not by "x" or "scale". Without names, any tween of this object matches.
    bool concerns(const Value& wanted, const Array<String>& names) const override {
        if (!(wanted == object)) return false;
        if (names.isNull() || names.length == 0) return true;
        for (const String& name : names)
            if (values.has(name)) return true;
        return false;
    }

    void destroy() override {
        FlxTween::destroy();
        fields.clear();
        object = nullptr;
    }

    Value object;
    Record values;
    std::vector<Field> fields;
};

class NumberTween final : public FlxTween {
  public:
    NumberTween(double from, double to, double duration, Record options, Function setter)
        : FlxTween(duration, options), from(from), to(to), setter(setter) {}

  private:
    void apply(double progress) override { setter(progress == 1 ? to : from + (to - from) * progress); }
    double from, to;
    Function setter;
};

class ColorTween final : public FlxTween {
  public:
    ColorTween(Ref<FlxSprite> sprite, double duration, util::FlxColor from, util::FlxColor to, Record options)
        : FlxTween(duration, options), sprite(sprite), from(from), to(to) {}

  private:
    void apply(double progress) override {
        if (!sprite) return;
        util::FlxColor now = util::FlxColor::interpolate(from, to, progress);
        sprite->color = now;
        // The alpha comes from the colours too and replaces the sprite's own: 128 of 255 gives
        // about 0.5.
        sprite->alpha = now.alpha / 255.0;
    }
    // Ignores the names, so asking for a single field of the sprite cancels its colour tween as
    // well.
    bool concerns(const Value& wanted, const Array<String>&) const override {
        return wanted == Value(sprite);
    }
    Ref<FlxSprite> sprite;
    util::FlxColor from, to;
};

} // namespace

Ref<FlxTween> FlxTween::tween(Value object, Record values, double duration, Record options) {
    if (object.isNull() || values.isNull()) throwNullReference();
    return globalManager->add(make<FieldTween>(object, values, duration, options));
}

Ref<FlxTween> FlxTween::num(double from, double to, double duration, Record options, Function setter) {
    return globalManager->add(make<NumberTween>(from, to, duration, options, setter));
}

Ref<FlxTween> FlxTween::color(Ref<FlxSprite> sprite, double duration, util::FlxColor from, util::FlxColor to,
                              Record options) {
    return globalManager->add(make<ColorTween>(sprite, duration, from, to, options));
}

Ref<FlxTween> FlxTween::angle(Ref<FlxSprite> sprite, double from, double to, double duration,
                              Record options) {
    return num(from, to, duration, options, [sprite](double value) {
        if (sprite) sprite->angle = value;
    });
}

void FlxTween::cancelTweensOf(Value object, Array<String> fields) {
    // Walks a copy, since cancel takes tweens out of the list.
    for (const Ref<FlxTween>& tween : globalManager->_tweens.copy())
        if (tween->concerns(object, fields)) tween->cancel();
}

// ---- FlxTweenManager ----

Ref<FlxTween> FlxTweenManager::add(Ref<FlxTween> tween) {
    ScriptCall::needPlaceAfter(_tweens.length);
    _tweens.push(tween);
    return tween;
}

void FlxTweenManager::remove(Ref<FlxTween> tween) { _tweens.remove(tween); }

void FlxTweenManager::update(double elapsed) {
    for (const Value& entry : ListWalk(_tweens)) {
        FlxTween* tween = objectAs<FlxTween>(entry); // scripts reach the list
        if (tween && tween->active && !tween->finished) tween->update(elapsed);
    }
    // Sweeps after the walk, so tweens that end on their own don't shift the list under it.
    // Finished persistent tweens stay but aren't updated, and entries that are no tweens go too.
    _tweens.getBody()->removeIf([](const Value& entry) {
        const FlxTween* tween = objectAs<FlxTween>(entry);
        return !tween || (tween->finished && !(tween->type & FlxTween::PERSIST));
    });
}

void FlxTweenManager::clear() {
    _tweens.clear(); // first, or each would be looked for in it
    // Goes by FlxTween::all() because the manager's own list has just been emptied.
    for (Ref<FlxTween> tween : FlxTween::all()) tween->destroy();
    _tweens.clear();
}

void FlxTweenManager::forEach(Function action) {
    // Entries are passed on as they are, without the check for type or activity that update makes.
    for (const Value& entry : ListWalk(_tweens)) action(entry);
}

} // namespace flixel::tweens
