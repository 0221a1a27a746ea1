#pragma once

#include "runtime/value.h"

// What `for` loops over: lists, maps, and whatever has an iterator.
namespace hscript {

// The state of a walk: a list, or an object with hasNext() and next().
Value elementsOf(const Value& collection);
Value pairsOf(const Value& collection); // key, value, key, value …

// False at the end. `position` counts in lists.
bool nextElement(const Value& state, Value& position, Value& element);
bool nextPair(const Value& state, Value& position, Value& key, Value& value);

} // namespace hscript
