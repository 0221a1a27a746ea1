#pragma once

#include "options/Option.h"

// A gameplay modifier: a row of the list, and its value among ClientPrefs.gameplaySettings.
class GameplayOption : public options::Option {
  public:
    GameplayOption(String name, String variable, String type = "bool",
                   Value defaultValue = "null variable value", Array<String> options = nullptr)
        : Option(Place::Modifiers, name, "", variable, type, defaultValue, options) {}
};
