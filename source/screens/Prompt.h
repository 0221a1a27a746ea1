#pragma once

#include "flixel/ui/FlxButton.h"
#include "screens/MusicBeatSubstate.h"

// A question with two buttons, in the middle of the screen.
//
//     openSubState(make<Prompt>("Clear everything?", 0, Function(this, [this] { clear(); })));
class Prompt : public MusicBeatSubstate {
  public:
    // `acceptAtOnce`: the player doesn't want to be asked; the answer is yes.
    Prompt(String message = "", int defaultSelection = 0, Function onAccept = nullptr,
           Function onCancel = nullptr, bool acceptAtOnce = false, String acceptLabel = nullptr,
           String cancelLabel = nullptr);

    int selected; // kept for scripts
    Function okc, cancelc;
    String theText;
    bool goAnyway;
    Ref<FlxSprite> panel, panelbg;
    Ref<flixel::ui::FlxButton> buttonAccept, buttonNo;
    int cornerSize = 10;

    void create() override;
    void destroy() override;
    // A box of one colour with round corners.
    void makeSelectorGraphic(Ref<FlxSprite> sprite, int width, int height, FlxColor color);
    void drawCircleCornerOnSelector(Ref<FlxSprite> sprite, bool flipX, bool flipY, FlxColor color);
};
