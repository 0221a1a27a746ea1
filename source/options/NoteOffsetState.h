#pragma once

#include "flixel/text/FlxText.h"
#include "flixel/ui/FlxBar.h"
#include "objects/Character.h"
#include "screens/MusicBeatState.h"
#include "settings/ClientPrefs.h"
#include "widgets/Alphabet.h"

namespace options {

// A scene that moves to the beat. On it the player finds the delay between music and notes, and moves what a
// hit shows to where it doesn't disturb. The hub saves both.
class NoteOffsetState : public MusicBeatState {
  public:
    inline static int STRUM_X = 42, STRUM_X_MIDDLESCROLL = -278;

    Ref<Character> boyfriend, gf;
    Ref<FlxCamera> camHUD, camGame, camOther;
    Ref<text::FlxText> coolText; // unseen: the pieces stand around its x

    // What a hit shows, with its places in the list
    Ref<FlxSprite> rating;
    Ref<text::FlxText> noteDiffText;
    Ref<FlxTypedSpriteGroup> comboNums;
    Ref<GroupOf<text::FlxText>> dumbTexts;

    // The delay
    double barPercent = 0; // milliseconds, with the part that isn't stored
    int delayMin = 0, delayMax = 500;
    Ref<FlxSprite> timeBarBG;
    Ref<ui::FlxBar> timeBar;
    Ref<text::FlxText> timeTxt;
    Ref<Alphabet> beatText; // jumps on every fourth beat
    Ref<FlxTween> beatTween;
    double holdTime = 0;

    Ref<text::FlxText> changeModeText;
    bool onComboMenu = true; // else the delay is changed
    Value holdingObjectType; // place of the dragged piece's x in the list of offsets; null: none is dragged
    Ref<FlxPoint> startMousePos = make<FlxPoint>(), startComboOffset = make<FlxPoint>(); // of the drag
    Ref<FlxTween> zoomTween;
    int lastBeatHit = -1;
    Ref<FlxSprite> strumLine; // unseen: tells the receptors' height

    void create() override;
    void update(double elapsed) override;
    void onWindowClose() override { ClientPrefs::saveSettings(); }
    void beatHit() override;
    void repositionCombo();
    void createTexts();
    void reloadTexts();
    void updateNoteDelay();
    void updateMode();
    void generateStaticArrows(int player);

  private:
    void addCharacters();
    void addComboPieces();
    void addDelayBar();
    void addTitle();

    void moveByKeys();
    void drag();
    void grab();
    void resetCombo();
    void changeDelay(double elapsed);
    void setDelay(double milliseconds);
    void switchMode();
    void leave();
};

} // namespace options
