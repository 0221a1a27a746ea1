#pragma once

#include "editors/week_songs.h"
#include "flixel/addons/ui/FlxUICheckBox.h"
#include "flixel/addons/ui/FlxUIInputText.h"
#include "flixel/addons/ui/FlxUITabMenu.h"
#include "screens/MusicBeatState.h"
#include "widgets/MenuCharacter.h"
#include "widgets/MenuItem.h"

namespace editors {

// Changes a week, and shows it as the story menu does. Its songs' icons and colours are changed on the page
// for freeplay, which edits the same record.
class WeekEditorState : public MusicBeatState {
  public:
    explicit WeekEditorState(Record weekFile = nullptr); // none: a new week

    Ref<text::FlxText> txtWeekTitle;
    Ref<FlxSprite> bgSprite, lock;
    Ref<text::FlxText> txtTracklist;
    Ref<GroupOf<MenuCharacter>> grpWeekCharacters;
    Ref<MenuItem> weekThing; // the week's title
    Ref<text::FlxText> missingFileText;
    WeekDefinition weekFile;

    Ref<addons::ui::FlxUITabMenu> UI_box;
    Ref<addons::ui::FlxUIInputText> songsInputText, backgroundInputText, displayNameInputText,
        weekNameInputText, weekFileInputText, opponentInputText, boyfriendInputText, girlfriendInputText;
    Ref<addons::ui::FlxUICheckBox> hideCheckbox;
    Ref<addons::ui::FlxUIInputText> weekBeforeInputText, difficultiesInputText;
    Ref<addons::ui::FlxUICheckBox> lockedCheckbox, hiddenUntilUnlockCheckbox;

    // For whichever of the two pages is shown
    inline static String weekFileName = "week1"; // without its ending
    inline static Record loadedWeek = nullptr;   // until the page has taken it over
    static void loadWeek();
    static void saveWeek(Record weekFile);

    void create() override;
    void update(double elapsed) override;

    void addEditorBox();
    void addWeekUI();
    void addOtherUI();
    void reloadAllShit();
    void updateText();
    void reloadBG();
    void reloadWeekThing();
    void recalculateStuffPosition();

    // Load, the other page, save: at the foot of both.
    HIDDEN static void addFileButtons(FlxState& page, const char* otherPage, Function open, Function save,
                                      int fromBottom);

  private:
    void addTitle();
    void addBand();
    void addTracks();
    void showLock();
    void showFileName();
    WeekSongs songs;
};

} // namespace editors
