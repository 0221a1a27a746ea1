#pragma once

#include "runtime/script_rights.h"
#include "screens/MusicBeatSubstate.h"
#include "widgets/Alphabet.h"

// A question over the darkened screen, for the keys of the menus. The answer is No until the player chooses Yes.
class Question : public MusicBeatSubstate {
  public:
    explicit Question(const Array<String>& lines, Function onYes = nullptr);

    Ref<FlxSprite> bg;
    Array<Ref<Alphabet>> alphabetArray; // the question
    bool onYes = false;
    Ref<Alphabet> yesText, noText;

    void update(double elapsed) override;
    virtual void updateOptions();

  protected:
    virtual void accept() { whenYes(); }

  private:
    Function whenYes;
    const ScriptRights::Asking asking = ScriptRights::current();
    bool wantsYes = false; // the player, whatever scripts make of `onYes`
};
