#pragma once

#include "prelude.h"

namespace kavo {

// The texts of the interface in the player's language.
class Locale {
  public:
    inline static String selectedLocale;
    inline static Value localeObject;

    static void init();                   // reads the file of the chosen language, else the English one
    static String get(const String& key); // the key itself when there is no text
};

} // namespace kavo
