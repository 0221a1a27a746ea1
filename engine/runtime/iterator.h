#pragma once

#include "runtime/reflect.h"

// Walks a list for scripts: what `keys()` and `iterator()` give them.
class Iterator : public Object {
  public:
    HIDDEN explicit Iterator(Array<> items) : items(items) {}
    bool hasNext() const { return position < items.length; }
    Value next() { return items[position++]; }

  private:
    Array<> items;
    int position = 0;
};
