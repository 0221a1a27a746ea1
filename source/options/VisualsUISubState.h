/*
 * Declares the page of display settings, whose private helpers each add rows while it is being
 * built.
 */
#pragma once

#include "options/BaseOptionsMenu.h"

namespace options {

class VisualsUISubState : public BaseOptionsMenu {
  public:
    VisualsUISubState();
    bool changedMusic = false; // the pause music is heard instead of the menu's
    void onChangeFPSCounter();
    void onChangePauseMusic();
    void destroy() override;

  private:
    void addRows();
    Ref<Option> addSwitch(const char* name, const char* description, const char* variable, bool usual);
    Ref<Option> addChoice(const char* name, const char* description, const char* variable, const char* usual,
                          Array<String> choices);
    // step is a fraction of 1: 0.05 moves the value by 5%.
    Ref<Option> addPercent(const char* name, const char* description, const char* variable, double step);
    void addNotesAndRatings();
    void addPlayScreen();
    // Also hooks its rows to onChangeFPSCounter(), so related rows belong inside it.
    void addInfoDisplay();
};

} // namespace options
