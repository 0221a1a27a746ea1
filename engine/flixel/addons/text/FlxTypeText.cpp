/*
 * Reveals a line character by character as time passes. resetText stores the line, start begins or
 * resumes typing, and update adds characters until it reports completion.
 */
#include "flixel/addons/text/FlxTypeText.h"

#include "flixel/FlxG.h"
#include "flixel/math/FlxRandom.h"

namespace flixel::addons::text {

FlxTypeText::FlxTypeText(double x, double y, int width, String text, int size, bool embeddedFont)
    : FlxText(x, y, width, "", size, embeddedFont) {
    resetText(text);
}

void FlxTypeText::resetText(String text) {
    line = text.isNull() ? String("") : text;
    typing = false;
    typed = 0;
    this->text = "";
}

void FlxTypeText::start(double delay, bool forceRestart) {
    this->delay = delay;
    // Otherwise typing resumes after the characters already shown.
    if (forceRestart) typed = 0;
    this->text = line.substr(0, typed);
    waited = 0;
    typing = true;
}

// Leaves typing on, so the next update finds the line complete and calls the callback.
void FlxTypeText::skip() {
    if (!typing) return;
    typed = line.length;
    text = line;
}

void FlxTypeText::update(double elapsed) {
    FlxText::update(elapsed);
    if (!typing) return;
    const int before = typed;
    // With a delay of 0.05, 0.12 seconds type two characters and carry 0.02 over.
    for (waited += elapsed; waited >= delay && typed < line.length; waited -= delay) ++typed;
    text = line.substr(0, typed);
    if (typed > before) playSound();
    if (typed < line.length) return;
    // Cleared before the callback, which may therefore call start again.
    typing = false;
    completeCallback();
}

void FlxTypeText::playSound() {
    if (sounds.isNull() || sounds.length == 0) return;
    if (Ref<sound::FlxSound> sound = sounds[FlxG::random->int_(0, sounds.length - 1)]) sound->play(true);
}

void FlxTypeText::destroy() {
    completeCallback = nullptr;
    sounds = nullptr;
    FlxText::destroy();
}

} // namespace flixel::addons::text
