#pragma once

#include "runtime/reflect.h"

#include <vector>

// Puts back all public statics of the game's classes, as they were when it was made: tests of one process
// don't notice each other.
class Statics {
  public:
    Statics();
    ~Statics();

  private:
    struct Kept {
        const Member* member;
        Value value;
    };
    std::vector<Kept> kept;
};
