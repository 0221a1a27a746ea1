#pragma once

#include "runtime/value.h"

namespace flixel::addons::ui {

// An entry of a list: what it is called by code, and what the player reads.
class StrNameLabel : public Object {
  public:
    StrNameLabel(String name, String label) : name(name), label(label) {}
    String name, label;
};

} // namespace flixel::addons::ui
