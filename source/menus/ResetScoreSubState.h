#pragma once

#include "objects/HealthIcon.h"
#include "screens/MusicBeatSubstate.h"
#include "widgets/Alphabet.h"

// Asks whether the score of a song, or of a week, is to be forgotten.
class ResetScoreSubState : public MusicBeatSubstate {
  public:
    // A week's place in WeekData.weeksList asks about the week, -1 about the song.
    ResetScoreSubState(String song, int difficulty, String character, int week = -1);

    Ref<FlxSprite> bg;
    Array<Ref<Alphabet>> alphabetArray; // the question
    Ref<HealthIcon> icon;               // of a song
    bool onYes = false;
    Ref<Alphabet> yesText, noText;
    String song;
    int difficulty, week;

    void update(double elapsed) override;
    void updateOptions();

  private:
    void addLine(const String& text, double y, double squeeze);
    void addIcon(const String& character, double squeeze);
    void fadeIn(double elapsed);
    void reset();
};
