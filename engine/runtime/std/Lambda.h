/*
 * Searches, changes and counts the items of a list or map without touching the container itself.
 * Each function works on the list that `array` makes, so even a short question costs a copy.
 * `exists`, `foreach` and `find` share `indexWhere`.
 */
#pragma once

#include "runtime/value.h"

// For lists, and for maps by their values.
class Lambda {
  public:
    static Array<> array(const Value& items); // a list of its own
    static Array<> map(const Value& items, const Function& change);
    static Array<> filter(const Value& items, const Function& keep);
    static Value find(const Value& items, const Function& test); // null when there is none
    static bool exists(const Value& items, const Function& test) {
        return indexWhere(items, test, true) >= 0;
    }
    static bool foreach (const Value& items, const Function& test) {
        // True when no item fails the test, so also for an empty list; `exists` gives false there.
        return indexWhere(items, test, false) < 0;
    }
    static bool has(const Value& items, const Value& item) { return indexOf(items, item) >= 0; }
    static int indexOf(const Value& items, const Value& item) { return array(items).indexOf(item); }
    static void iter(const Value& items, const Function& action);
    static Value fold(const Value& items, const Function& join, Value first); // join(item, result so far)
    static int count(const Value& items, const Function& test = nullptr);
    static bool empty(const Value& items) { return array(items).length == 0; }

  private:
    // The place of the first item for which the test gives `result`, or -1.
    static int indexWhere(const Value& items, const Function& test, bool result);
};
