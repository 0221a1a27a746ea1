/*
 * Shows lines of text with Yes and No below and lets the menu keys choose. The constructor places
 * everything unseen or faint, update() fades it in and handles the keys, and updateOptions()
 * redraws the two answers after each change. Yes runs accept() and then closes; No and the back
 * key just close.
 */
#include "screens/Question.h"

#include "widgets/menu_parts.h"

Question::Question(const Array<String>& lines, Function onYes) : whenYes(onYes) {
    bg = add(blackStrip(0, FlxG::height, 0));

    double y = 180 + (FlxG::height - 720) / 2.0;
    for (const String& text : lines) {
        const Ref<Alphabet> line = add(make<Alphabet>(0, y, text, true));
        // The line is measured at full size. On a screen 1280 wide, a long line of 1600 gets
        // min(0.8, 1024 / 1600) = 0.64.
        line->scaleX = std::min(text.length > 18 ? 0.8 : 1, FlxG::width * 0.8 / line->width);
        line->screenCenter(FlxAxes::X);
        line->alpha = 0;
        alphabetArray.push(line);
        y += 90;
    }
    yesText = add(make<Alphabet>(0, 0, "Yes", true));
    noText = add(make<Alphabet>(0, 0, "No", true));
    Question::updateOptions();
}

// A text takes a new size only at the world's corner.
static void showAnswer(Alphabet& text, double middleX, double middleY, bool isChosen) {
    text.setPosition(0, 0);
    text.scaleX = text.scaleY = isChosen ? 1 : 0.75;
    text.setPosition(middleX - text.width / 2, middleY - text.height / 2);
    text.alpha = isChosen ? 1 : 0.6;
}

void Question::updateOptions() {
    // The answers hang below the last line, so the question needs at least one.
    const double middle = FlxG::width / 2.0, y = alphabetArray[alphabetArray.length - 1]->y + 185;
    showAnswer(*yesText, middle - 200, y, onYes);
    showAnswer(*noText, middle + 200, y, !onYes);
}

void Question::update(double elapsed) {
    bg->alpha = std::min(bg->alpha + elapsed * 2, 0.9);
    for (const Ref<Alphabet>& line : alphabetArray) line->alpha += elapsed * 2.5;
    if (controls->UI_LEFT_P || controls->UI_RIGHT_P) {
        playMenuSound("scrollMenu");
        wantsYes = onYes = !onYes;
        updateOptions();
    }
    if (controls->BACK || controls->ACCEPT) {
        // Back wins when both keys arrive in the same frame.
        if (onYes && !controls->BACK) {
            // Lasts for accept() only. The rights noted at the opening apply if the player's own
            // key chose Yes; if only a script set `onYes`, the answer runs with a script's rights.
            const ScriptRights rights(wantsYes ? asking : ScriptRights::Of::Script);
            accept();
        }
        playMenuSound("cancelMenu");
        close();
    }
    MusicBeatSubstate::update(elapsed);
}
