#pragma once

#include "flixel/util/IFlxDestroyable.h"
#include "flixel/util/living.h"

namespace flixel::util {

class FlxTimerManager;

// Counts time and reports at most once a frame, however many loops ended in it.
class FlxTimer : public IFlxDestroyable, public Living<FlxTimer> {
  public:
    explicit FlxTimer(Ref<FlxTimerManager> manager = nullptr); // null: the global one
    NEVER_NULL static Ref<FlxTimerManager> globalManager;

    double time = 0;
    int loops = 0;       // 0: endless
    bool active = false; // false: counts no time
    bool finished = false;
    Function onComplete; // (timer)
    READ_PROPERTY(int, elapsedLoops);
    READ_PROPERTY(int, loopsLeft); // -1, -2 … when endless
    READ_PROPERTY(double, elapsedTime);
    READ_PROPERTY(double, timeLeft);
    READ_PROPERTY(double, progress);
    int get_elapsedLoops() const { return loopsDone; }
    int get_loopsLeft() const { return loops - loopsDone; }
    double get_elapsedTime() const { return passed; }
    double get_timeLeft() const { return time - passed; }
    double get_progress() const { return time > 0 ? passed / time : 0; }

    FlxTimer* start(double time = 1, Function onComplete = nullptr, int loops = 1);
    FlxTimer* reset(double newTime = -1); // the old callback and loops
    void cancel();
    void destroy() override;

  private:
    friend class FlxTimerManager;
    void countLoops();
    Ref<FlxTimerManager> manager;
    double passed = 0;
    int loopsDone = 0;
    bool hasStarted = false; // once at least: a new timer isn't looked for among many
};

class FlxTimerManager : public Object {
  public:
    Array<Ref<FlxTimer>> _timers;
    void update(double elapsed);
    void clear(); // ends all without a word; finished ones let go of their callbacks too
    void add(Ref<FlxTimer> timer);
    void remove(Ref<FlxTimer> timer);
    void forEach(Function action);
};

} // namespace flixel::util
