#include "widgets/TypedAlphabet.h"

#include "settings/Paths.h"

TypedAlphabet::TypedAlphabet(double x, double y, String text, double delay, bool bold)
    : Alphabet(x, y, text, bold), delay(delay) {
    resetDialogue();
}

String TypedAlphabet::set_text(String value) {
    Alphabet::set_text(value);
    resetDialogue();
    return text;
}

void TypedAlphabet::resetDialogue() {
    _curLetter = -1;
    _timeToUpdate = 0;
    finishedText = false;
    for (const Ref<AlphaCharacter>& letter : letters) letter->visible = false;
}

void TypedAlphabet::showCharacterUpTo(int upTo) {
    const int end = upTo < letters.length ? upTo + 1 : letters.length;
    for (int i = std::max(_curLetter, 0); i < end; ++i)
        if (Ref<AlphaCharacter> letter = letters[i]) letter->visible = true;
}

void TypedAlphabet::finishText() {
    if (finishedText) return;
    showCharacterUpTo(letters.length - 1);
    playSound();
    finish();
}

void TypedAlphabet::finish() {
    finishedText = true;
    _timeToUpdate = 0;
    onFinish();
}

void TypedAlphabet::playSound() {
    if (!sound.isEmpty()) FlxG::sound->play(Paths::sound(sound), volume);
}

// At most one letter in a frame, unless all come at once.
void TypedAlphabet::typeOn() {
    constexpr double FAST = 0.025; // down to here only every second letter is heard
    if (delay > FAST || _curLetter % 2 == 0) playSound();
    const int last = letters.length - 1, next = delay > 0 && _curLetter < last ? _curLetter + 1 : last;
    showCharacterUpTo(next);
    _curLetter = next;
    _timeToUpdate = 0;
    if (next >= last) finish();
}

void TypedAlphabet::update(double elapsed) {
    if (!finishedText) {
        _timeToUpdate += elapsed;
        if (_timeToUpdate >= delay) typeOn();
    }
    Alphabet::update(elapsed);
}
