#pragma once

#include "flixel/addons/ui/FlxUICheckBox.h"
#include "flixel/addons/ui/FlxUIInputText.h"
#include "flixel/addons/ui/FlxUINumericStepper.h"
#include "flixel/addons/ui/FlxUITabMenu.h"
#include "objects/HealthIcon.h"
#include "screens/MusicBeatState.h"
#include "song/WeekData.h"
#include "widgets/Alphabet.h"

namespace editors {

// The songs of the week that is edited, as freeplay lists them, with their icons and colours.
class WeekEditorFreeplayState : public MusicBeatState {
  public:
    explicit WeekEditorFreeplayState(Record weekFile = nullptr);

    WeekDefinition weekFile; // the same record as on the other page
    Ref<FlxSprite> bg;
    Ref<GroupOf<Alphabet>> grpSongs;
    Array<Ref<HealthIcon>> iconArray;
    int curSelected = 0;
    Ref<addons::ui::FlxUITabMenu> UI_box;
    Ref<addons::ui::FlxUINumericStepper> bgColorStepperR, bgColorStepperG, bgColorStepperB;
    Ref<addons::ui::FlxUIInputText> iconInputText;

    void create() override;
    void update(double elapsed) override;

    void addEditorBox();
    void addFreeplayUI();
    void changeSelection(int change = 0);
    void updateBG();

  private:
    WeekSong song() const { return weekFile.songs[curSelected]; } // null in a week without songs
    void addSong(const WeekSong& song, int index);
    void showSong();
    void showColour();
    void copyColour();
    void pasteColour();
    Ref<addons::ui::FlxUICheckBox> victoryCheckbox;
};

} // namespace editors
