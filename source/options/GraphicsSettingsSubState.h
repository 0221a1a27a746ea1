/*
 * Declares the graphics page, with handlers for settings that take effect at once.
 */
#pragma once

#include "options/BaseOptionsMenu.h"

namespace options {

class GraphicsSettingsSubState : public BaseOptionsMenu {
  public:
    GraphicsSettingsSubState();
    void onChangeAntiAliasing();
    void onChangeFramerate();

  private:
    void addRows();
};

} // namespace options
