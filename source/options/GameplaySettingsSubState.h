#pragma once

#include "options/BaseOptionsMenu.h"

namespace options {

class GameplaySettingsSubState : public BaseOptionsMenu {
  public:
    GameplaySettingsSubState();
    void playHitsound(); // as it will be heard in play

  private:
    void addRows();
};

} // namespace options
