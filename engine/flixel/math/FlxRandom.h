#pragma once

#include "runtime/reflect.h"

namespace flixel::math {

// One generator; every draw advances it. FlxG.random is the game's own.
class FlxRandom : public Object {
  public:
    explicit FlxRandom(Value initialSeed = nullptr); // null: another one each time
    PROPERTY(int, initialSeed);
    int get_initialSeed() const { return seed; }
    int set_initialSeed(int value);

    SCRIPT_NAME("int")
    int int_(int min = 0, int max = 2147483647, Array<int> excludes = nullptr); // both ends included
    SCRIPT_NAME("float") double float_(double min = 0, double max = 1, Array<double> excludes = nullptr);
    SCRIPT_NAME("bool") bool bool_(double chance = 50);
    Value getObject(Array<> objects);
    void shuffle(Array<> objects);
    int color();

  private:
    double next(); // 0 or more, below 1
    int seed = 0;
    uint64_t state = 0;
};

} // namespace flixel::math
