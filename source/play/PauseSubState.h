#pragma once

#include "flixel/addons/display/FlxBackdrop.h"
#include "flixel/text/FlxText.h"
#include "screens/MusicBeatSubstate.h"
#include "widgets/Alphabet.h"

// The menu over a song that stands still. Scripts add options to it and answer when one of them is chosen.
class PauseSubState : public MusicBeatSubstate {
  public:
    PauseSubState(double x, double y);

    inline static String songName = "";        // its music, as a script wants it; null: as the player does
    inline static Ref<PauseSubState> instance; // the last one that was opened

    Ref<GroupOf<Alphabet>> grpMenuShit;
    Array<String> menuItems; // on show: one of the next two
    Array<String> menuItemsOG = {"Resume", "Restart Song", "Change Difficulty", "Exit to menu"};
    Array<String> difficultyChoices; // and "BACK"
    int curSelected = 0;
    Ref<flixel::addons::display::FlxBackdrop> checker;
    Ref<FlxSound> pauseMusic = make<FlxSound>();
    Ref<flixel::text::FlxText> practiceText;

    // "Skip Time": where to, in ms
    Ref<flixel::text::FlxText> skipTimeText;
    Ref<Alphabet> skipTimeTracker;
    double curTime;
    double holdTime = 0;      // seconds for which left or right has been held
    double cantUnpause = 0.1; // seconds for which a gamepad chooses nothing

    void addOption(String label);
    void removeOption(String label);
    void regenMenu();
    void changeSelection(int change = 0);
    void deleteSkipTimeText();
    void updateSkipTextStuff();
    void updateSkipTimeText();
    static void restartSong(bool immediate = false); // without fades

    void update(double elapsed) override;
    void destroy() override;

  private:
    void fill();
    void listOptions();
    void startMusic();
    void addBackground();
    Ref<flixel::text::FlxText> addLabel(const String& text, double y);
    void addSkipTimeText(const Ref<Alphabet>& option);
    void chooseTime(double elapsed);
    void choose();
    void changeDifficulty();
    void skipTime();
};
