#pragma once

#include "objects/HealthIcon.h"
#include "screens/Question.h"

// Asks whether the score of a song, or of a week, is to be forgotten.
class ResetScoreSubState : public Question {
  public:
    // A week's place in WeekData.weeksList asks about the week, -1 about the song.
    ResetScoreSubState(String song, int difficulty, String character, int week = -1);

    Ref<HealthIcon> icon; // of a song
    String song;
    int difficulty, week;

    void update(double elapsed) override;
    void updateOptions() override;

  protected:
    void accept() override;

  private:
    void addIcon(const String& character);
};
