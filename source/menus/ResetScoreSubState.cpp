#include "menus/ResetScoreSubState.h"

#include "menus/menu_tools.h"
#include "settings/CoolUtil.h"
#include "song/Highscore.h"
#include "song/WeekData.h"

ResetScoreSubState::ResetScoreSubState(String song, int difficulty, String character, int week)
    : song(song), difficulty(difficulty), week(week) {
    bg = add(make<FlxSprite>());
    bg->makeGraphic(FlxG::width, FlxG::height, FlxColor::BLACK);
    bg->scrollFactor.set(0, 0);
    bg->alpha = 0;

    String name = week < 0 ? song : WeekData::weeksLoaded[WeekData::weeksList[week]]->weekName;
    name = name + " (" + CoolUtil::difficulties[difficulty] + ")?";
    const double top = 180 + (FlxG::height - 720) / 2.0, squeeze = name.length > 18 ? 0.8 : 1;
    addLine("Reset the score of", top, 1);
    addLine(name, top + 90, squeeze);
    if (week < 0) addIcon(character, squeeze);

    yesText = add(make<Alphabet>(0, 0, "Yes", true));
    noText = add(make<Alphabet>(0, 0, "No", true));
    updateOptions();
}

void ResetScoreSubState::addLine(const String& text, double y, double squeeze) {
    const Ref<Alphabet> line = add(make<Alphabet>(0, y, text, true));
    line->scaleX = std::min(squeeze, FlxG::width * 0.8 / line->width);
    line->screenCenter(FlxAxes::X);
    line->alpha = 0;
    alphabetArray.push(line);
}

void ResetScoreSubState::addIcon(const String& character, double squeeze) {
    const Ref<Alphabet> subject = alphabetArray[1];
    subject->x += 60 * squeeze;
    icon = add(make<HealthIcon>(character));
    icon->setGraphicSize(int(icon->width * squeeze));
    icon->updateHitbox();
    icon->setPosition(subject->x - icon->width - 10 * squeeze, subject->y - 30);
    icon->alpha = 0;
}

// A text takes a new size only at the world's corner.
static void showAnswer(Alphabet& text, double middleX, double middleY, bool isChosen) {
    text.setPosition(0, 0);
    text.scaleX = text.scaleY = isChosen ? 1 : 0.75;
    text.setPosition(middleX - text.width / 2, middleY - text.height / 2);
    text.alpha = isChosen ? 1 : 0.6;
}

void ResetScoreSubState::updateOptions() {
    const double middle = FlxG::width / 2.0, y = alphabetArray[1]->y + 185;
    showAnswer(*yesText, middle - 200, y, onYes);
    showAnswer(*noText, middle + 200, y, !onYes);
    if (icon) icon->animation->curAnim->curFrame = onYes;
}

void ResetScoreSubState::fadeIn(double elapsed) {
    bg->alpha = std::min(bg->alpha + elapsed * 2, 0.9);
    for (const Ref<Alphabet>& line : alphabetArray) line->alpha += elapsed * 2.5;
    if (icon) icon->alpha += elapsed * 2.5;
}

void ResetScoreSubState::reset() {
    if (week < 0) Highscore::resetSong(song, difficulty);
    else Highscore::resetWeek(WeekData::weeksList[week], difficulty);
}

void ResetScoreSubState::update(double elapsed) {
    fadeIn(elapsed);
    if (controls->UI_LEFT_P || controls->UI_RIGHT_P) {
        playMenuSound("scrollMenu");
        onYes = !onYes;
        updateOptions();
    }
    if (controls->BACK || controls->ACCEPT) {
        if (onYes && !controls->BACK) reset();
        playMenuSound("cancelMenu");
        close();
    }
    MusicBeatSubstate::update(elapsed);
}
