/*
 * Declares an option list whose settings ClientPrefs also saves when the window closes, so that
 * changes made here are kept even if the player quits from within the list.
 */
#pragma once

#include "menus/GameplayOption.h"
#include "options/OptionList.h"
#include "settings/ClientPrefs.h"

// The modifiers of play: how fast, how strict, who plays.
class GameplayChangersSubstate : public options::OptionList {
  public:
    GameplayChangersSubstate();

    void getOptions();
    Ref<options::Option> getOptionByName(String name);
    void update(double elapsed) override;
    void onWindowClose() override { ClientPrefs::saveSettings(); }

  protected:
    double valueOnTheWay(double value) override;

  private:
    void fill();
    void addRow(int index);
    void limitScrollSpeed();
};
