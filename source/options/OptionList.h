#pragma once

#include "options/Option.h"
#include "screens/MusicBeatSubstate.h"
#include "widgets/AttachedText.h"
#include "widgets/CheckboxThingie.h"

namespace options {

// Rows of settings that are changed in place: what all such lists do with the keys. Subclasses make the rows.
class OptionList : public MusicBeatSubstate {
  public:
    Ref<Option> curOption;
    int curSelected = 0;
    Array<Ref<Option>> optionsArray;
    Ref<GroupOf<Alphabet>> grpOptions;
    Ref<GroupOf<CheckboxThingie>> checkboxGroup; // these two have their row as ID
    Ref<GroupOf<AttachedText>> grpTexts;
    int nextAccept = 5;     // frames until keys that change something count
    Ref<Option> heldOption; // whose value a held key changes
    double holdTime = 0, holdValue = 0;

    void update(double elapsed) override;
    void destroy() override;
    virtual void changeSelection(int change = 0);
    void updateTextFrom(Ref<Option> option);
    void clearHold();
    void reloadCheckboxes();

  protected:
    void addGroups();
    void addValue(int row, const Ref<AttachedText>& text);
    void addCheckbox(int row, double offsetX = 0, double offsetY = 0);
    // What is stored while a key is held and the value runs on.
    virtual double valueOnTheWay(double value) { return value; }
    virtual void reset(); // all rows

  private:
    void changeOption(double elapsed);
    void step(int way);
    void runOn(double seconds);
};

} // namespace options
