#pragma once

#include "screens/MusicBeatState.h"
#include "settings/ClientPrefs.h"
#include "shaders/ColorSwap.h"
#include "widgets/Alphabet.h"

// The first screen. Reads what the whole run needs, tells on the beat who made the game, and waits for a key.
class TitleState : public MusicBeatState {
  public:
    inline static Array<int>&muteKeys = ClientPrefs::muteKeys, &volumeDownKeys = ClientPrefs::volumeDownKeys,
                  &volumeUpKeys = ClientPrefs::volumeUpKeys; // of the whole game
    inline static bool initialized = false;                  // the run has had its intro, or has it now
    inline static String updateVersion = "";
    inline static Array<String> texts;      // lines of the intro in the player's language
    inline static bool playJingle = false;  // scripts: the intro ends with the jingle of the saved word
    inline static bool closedState = false; // the main menu has been open

    Ref<FlxSprite> blackScreen;
    Ref<FlxGroup> credGroup; // hides the title as long as the intro lasts
    Ref<Alphabet> credTextShit;
    Ref<FlxGroup> textGroup;                                 // the lines that stand on the screen
    Ref<FlxSprite> skySpr;                                   // the portal's logo
    Array<FlxColor> titleTextColors{0xFF33FFFF, 0xFF3333CC}; // the prompt swings between them
    Array<double> titleTextAlphas{1, 0.64};
    Array<String> curWacky; // today's joke, in two lines
    Ref<FlxSprite> wackyImage;
    bool mustUpdate = false;

    double defaultCamZoom = 1;
    Record titleJSON; // places and tempo
    Ref<FlxSprite> logoBl, gfDance;
    bool danceLeft = false;
    Ref<FlxSprite> titleText; // "press enter"
    Ref<ColorSwap> swagShader;
    bool transitioning = false; // on the way to the main menu
    bool newTitle = false;      // the prompt's sheet has white letters, which can be tinted
    double titleTimer = 0;
    bool skippedIntro = false; // it is over, whoever ended it
    bool increaseVolume = false;

    void create() override;
    void update(double elapsed) override;
    void beatHit() override;

    void startIntro();
    void skipIntro();
    Array<Array<String>> getIntroTextShit(); // all jokes
    void createCoolText(Array<String> textArray, double offset = 0);
    void addMoreText(String text, double offset = 0);
    void deleteCoolText();

  private:
    Ref<FlxSprite> titleRim; // of the prompt, so that it stands out in all its colours
    void startMusic();
    void addTitle();
    void addPrompt();
    void addIntro();
    void addLine(const String& text, int row, double offset);
    void followMusic();
    void playIntro(int beat);
    void pulse(double elapsed);
    void confirm();
    void turnHue(double elapsed);
    void reveal(double flashTime);
    void endWithJingle();

    int introBeat = 0; // the last one that was played
};
