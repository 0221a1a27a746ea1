#pragma once

#include "flixel/ui/FlxButton.h"
#include "menus/ModMetadata.h"
#include "screens/MusicBeatState.h"

// Switches mods on and off and puts them in order: files of the upper ones win.
class ModsMenuState : public MusicBeatState {
  public:
    inline static bool changedAThing = false;
    inline static int curSelected = 0;
    inline static FlxColor defaultColor = ModPack::DEFAULT_COLOR;

    Array<Ref<ModMetadata>> mods;
    Ref<FlxSprite> bg;
    FlxColor intendedColor;
    Ref<FlxTween> colorTween;
    Ref<flixel::text::FlxText> noModsTxt;
    Ref<AttachedSprite> selector; // the panel behind the selected mod
    Ref<flixel::text::FlxText> descriptionTxt;
    bool needaReset = false; // the game starts anew when the player leaves
    Ref<flixel::ui::FlxButton> buttonDown, buttonTop, buttonDisableAll, buttonEnableAll, buttonUp,
        buttonToggle;
    Array<Ref<flixel::ui::FlxButton>> buttonsArray;
    Ref<flixel::ui::FlxButton> installButton, removeButton;
    READ_PROPERTY(Array<Array<>>, modsList); // a copy: [folder, enabled], in the order of `mods`
    Array<Array<>> get_modsList() const;
    Array<Ref<FlxSprite>> visibleWhenNoMods, visibleWhenHasMods;
    double noModsSine = 0; // degrees
    bool canExit = true;
    int cornerSize = 11; // of the panel

    void create() override;
    void update(double elapsed) override;
    void destroy() override;
    void onWindowClose() override { saveTxt(); }
    void updateButtonToggle();
    void moveMod(int change, bool skipResetCheck = false); // round the ends
    void saveTxt();
    void changeSelection(int change = 0);
    void updatePosition(double elapsed = -1); // -1: at once
    void makeSelectorGraphic();

  private:
    Ref<ModMetadata> mod() const { return mods[curSelected]; }
    void addNoModsText();
    void addPanel();
    Ref<flixel::ui::FlxButton> addButton(double x, const char* text, int width,
                                         void (ModsMenuState::*action)());
    void addMods();
    void addMod(const String& folder);
    void bringToFront();
    void takeInput();
    void toggle();
    void moveUp() { moveMod(-1); }
    void moveDown() { moveMod(1); }
    void moveToTop();
    void switchAll(bool enabled);
    void disableAll() { switchAll(false); }
    void enableAll() { switchAll(true); }
    void leave();
    void restartGame();
    Ref<FlxSpriteGroup> help;
    bool isLeaving = false;
    int awakeBefore = 0;    // see ScriptCall
    Array<Array<>> choices; // of the player, whatever the mods would like
};
