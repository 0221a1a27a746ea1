#pragma once

#include "flixel/addons/display/FlxBackdrop.h"
#include "screens/MusicBeatSubstate.h"
#include "widgets/AttachedText.h"

namespace options {

// Lists the actions with their two keys each and lets the player choose others.
class ControlsSubState : public MusicBeatSubstate {
  public:
    ControlsSubState();

    inline static int curSelected = 1; // a row
    inline static bool curAlt = false; // the second key, not the first
    inline static String defaultKey;   // what the row says that brings the usual keys back

    int bindLength = 0;                // rows with keys
    Array<Array<String>> optionShit;   // for each row its label and, if it has keys, their name in the binds
    Ref<GroupOf<Alphabet>> grpOptions; // the labels
    Array<Ref<AttachedText>> grpInputs, grpInputsAlt; // first and second keys, of the rows that have some
    Ref<flixel::addons::display::FlxBackdrop> checker;
    bool rebindingKey = false; // the next key is the new one
    double bindingTime = 0;    // waited for it
    int nextAccept = 5;        // frames until ACCEPT counts

    void changeSelection(int change = 0);
    void changeAlt();
    bool unselectableCheck(int num, bool checkDefaultKey = false); // which is the answer for that row
    int getInputTextNum();                                         // the selected row's place among the keys
    void addBindTexts(Ref<Alphabet> optionText, int num);
    void reloadKeys();
    void update(double elapsed) override;

  private:
    Ref<AttachedText> waitingMark; // in place of the key that is being changed

    void addRow(int index);
    Ref<AttachedText> addKeyText(const Ref<Alphabet>& label, const String& text, bool isSecond);
    Ref<AttachedText> selectedKeyText(); // null beside the row without keys
    void highlight();
    void browse();
    void choose();
    void restoreDefaults();
    void startWaiting();
    void waitForKey(double elapsed);
    void stopWaiting();
    bool locksMenus(int key) const;
    void bind(int key);
};

} // namespace options
