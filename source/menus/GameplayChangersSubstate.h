#pragma once

#include "menus/GameplayOption.h"
#include "screens/MusicBeatSubstate.h"
#include "widgets/AttachedText.h"
#include "widgets/CheckboxThingie.h"

// The modifiers of play: how fast, how strict, who plays.
class GameplayChangersSubstate : public MusicBeatSubstate {
  public:
    GameplayChangersSubstate();

    Ref<GameplayOption> curOption;
    int curSelected = 0;
    Array<Ref<GameplayOption>> optionsArray;
    Ref<GroupOf<Alphabet>> grpOptions;
    Ref<GroupOf<CheckboxThingie>> checkboxGroup; // these two have their row as ID
    Ref<GroupOf<AttachedText>> grpTexts;
    int nextAccept = 5; // frames until keys that change something count
    double holdTime = 0, holdValue = 0;

    void getOptions();
    Ref<GameplayOption> getOptionByName(String name);
    void changeSelection(int change = 0);
    void reloadCheckboxes();
    void updateTextFrom(Ref<GameplayOption> option);
    void clearHold();
    void update(double elapsed) override;

  private:
    void addRow(int index);
    void changeOption(double elapsed);
    void step();
    void repeat(double elapsed);
    void limitScrollSpeed();
    void reset();
};
