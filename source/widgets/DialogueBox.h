#pragma once

#include "flixel/addons/text/FlxTypeText.h"
#include "prelude.h"

// The talk before the songs of the hand-held game. Its lines are texts, ":dad:Hello" and ":bf:Bip"; the song
// decides how the box looks and sounds. The accept key goes on, after the last line `finishThing` is called.
class DialogueBox : public FlxTypedSpriteGroup {
  public:
    explicit DialogueBox(bool talkingRight = true, Array<String> dialogueList = nullptr);

    Ref<FlxSprite> box;
    String curCharacter = "";   // who speaks: "dad" and "bf" have portraits
    Array<String> dialogueList; // begins with the line that is shown
    Ref<addons::text::FlxTypeText> swagDialogue;
    Ref<text::FlxText> dropText;                                // its shadow
    Function finishThing, nextDialogueThing, skipDialogueThing; // after the end, a new line, a skipped one
    Ref<FlxSprite> portraitLeft, portraitRight, handSelect, bgFade;
    bool dialogueOpened = false, dialogueStarted = false;
    bool dialogueEnded = false; // the whole line shows
    bool isEnding = false;

    void startDialogue();
    void cleanDialog(); // takes the speaker off the line
    void update(double elapsed) override;

  private:
    struct Look;
    static const Look looks[];
    static const Look& chooseLook();
    void addPortraits();
    void addTexts();
    Ref<FlxSprite> addPixelArt(double x, double y, const Ref<FlxSprite>& picture);
    void appear();
    void takeAccept();
    void fadeAway();
    void finish();
    const Look& look;
    bool hasAppeared = false;
};
