/*
 * Asks a yes-or-no question about one saved score and clears that score in accept(). The sign of
 * week picks the path: below zero it is the song with its icon and resetSong(), otherwise the
 * week's name and resetWeek(). For a week icon stays null, so the frame methods test it first.
 */
#include "menus/ResetScoreSubState.h"

#include "settings/CoolUtil.h"
#include "song/Highscore.h"
#include "song/WeekData.h"

static String nameOf(const String& song, int difficulty, int week) {
    const String name = week < 0 ? song : WeekData::weeksLoaded[WeekData::weeksList[week]]->weekName;
    return name + " (" + CoolUtil::difficulties[difficulty] + ")?";
}

ResetScoreSubState::ResetScoreSubState(String song, int difficulty, String character, int week)
    : Question({"Reset the score of", nameOf(song, difficulty, week)}), song(song), difficulty(difficulty),
      week(week) {
    if (week < 0) addIcon(character);
}

void ResetScoreSubState::addIcon(const String& character) {
    const Ref<Alphabet> subject = alphabetArray[1];
    const double squeeze = subject->text.length > 18 ? 0.8 : 1;
    // Text and icon shrink together: past 18 letters the shift is 60 * 0.8 = 48 pixels.
    subject->x += 60 * squeeze;
    icon = add(make<HealthIcon>(character));
    icon->setGraphicSize(int(icon->width * squeeze));
    icon->updateHitbox();
    icon->setPosition(subject->x - icon->width - 10 * squeeze, subject->y - 30);
    icon->alpha = 0;
}

void ResetScoreSubState::updateOptions() {
    Question::updateOptions();
    if (icon) icon->animation->curAnim->curFrame = onYes;
}

void ResetScoreSubState::update(double elapsed) {
    if (icon) icon->alpha += elapsed * 2.5;
    Question::update(elapsed);
}

void ResetScoreSubState::accept() {
    if (week < 0) Highscore::resetSong(song, difficulty);
    else Highscore::resetWeek(WeekData::weeksList[week], difficulty);
}
