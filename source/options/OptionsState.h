#pragma once

#include "flixel/addons/display/FlxBackdrop.h"
#include "screens/MusicBeatState.h"
#include "settings/ClientPrefs.h"
#include "widgets/Alphabet.h"

namespace options {

// The hub: a column of categories, each with a page of its own. What a page changes is saved when it closes.
class OptionsState : public MusicBeatState {
  public:
    static Array<String> options; // the categories, in the player's language
    inline static int curSelected = 0;
    inline static Ref<FlxSprite> menuBG;
    inline static double checkerX = 0, checkerY = 0; // where a page lets the pattern go on
    static Map<String, Function> things;             // what each category does

    Ref<flixel::addons::display::FlxBackdrop> checker;
    Ref<GroupOf<Alphabet>> grpOptions;
    Ref<Alphabet> selectorLeft, selectorRight;

    void create() override;
    void update(double elapsed) override;
    void onWindowClose() override { ClientPrefs::saveSettings(); }
    void openSubState(Ref<FlxSubState> sub) override;
    void closeSubState() override;
    void changeSelection(int change = 0);
    void openSelectedSubstate(String label);

  private:
    void listCategories();
    void addRows();
    void open(const Ref<FlxState>& page);
};

} // namespace options
