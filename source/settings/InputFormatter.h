#pragma once

#include "prelude.h"

class InputFormatter {
  public:
    static String getKeyName(int key); // short, for lists of key binds; "---" for none
};
