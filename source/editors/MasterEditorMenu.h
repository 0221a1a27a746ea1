#pragma once

#include "flixel/text/FlxText.h"
#include "screens/MusicBeatState.h"
#include "widgets/Alphabet.h"

namespace editors {

// The way to all editors. Left and right choose the mod whose files they look at first.
class MasterEditorMenu : public MusicBeatState {
  public:
    MasterEditorMenu();

    Array<String> options;
    Ref<GroupOf<Alphabet>> grpTexts;
    Array<String> directories{String()}; // null first: no mod
    int curSelected = 0, curDirectory = 0;
    Ref<text::FlxText> directoryTxt;

    HIDDEN static void returnFromEditor(); // with the menu's music

    void create() override;
    void update(double elapsed) override;
    void changeSelection(int change = 0);
    void changeDirectory(int change = 0);

  private:
    void addDirectoryLine();
    void open();
};

} // namespace editors
