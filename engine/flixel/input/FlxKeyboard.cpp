/*
 * Keeps one state record per key code and answers whether keys are held, just pressed or just
 * released. keyDown() and keyUp() feed the records with the time of each move, checkStatus() is
 * the lookup behind the lists, the named properties and the searches, and endFrame() closes the
 * frame for every key.
 */
#include "flixel/input/FlxKeyboard.h"

#include "platform/keys.h"

#include <algorithm>

namespace flixel::input::keyboard {

static constexpr int ANY = -2, NONE = -1;

bool FlxKeyList::operator[](const char* name) const {
    return keyboard->checkStatus(platform::keyCode(name), state);
}

Value FlxKeyList::get(String name) const {
    int code = platform::keyCode(name.view());
    if (code == platform::unknownCode) return {};
    // NONE is the opposite of ANY: true when no key is in the state.
    if (code == NONE) return !keyboard->checkStatus(ANY, state);
    return keyboard->checkStatus(code, state);
}

FlxKeyboard::FlxKeyboard()
    : pressed(make<FlxKeyList>(this, PRESSED)), justPressed(make<FlxKeyList>(this, JUST_PRESSED)),
      justReleased(make<FlxKeyList>(this, JUST_RELEASED)) {}

bool FlxKeyboard::checkStatus(int keyCode, int state) const {
    // Must come before the range test, which would take ANY for a key that is never held.
    if (keyCode == ANY) {
        for (const KeyState& key : keys)
            if (key.is(state)) return true;
        return false;
    }
    // Codes outside 1 to 319 count as released, so asking for RELEASED gives true and the other
    // states false.
    if (keyCode <= 0 || keyCode >= CODES) return state == RELEASED;
    return keys[keyCode].is(state);
}

// Any code outside the table, not just ANY, gives the latest time of all keys.
int64_t FlxKeyboard::cameInto(int state, int keyCode) const {
    if (keyCode > 0 && keyCode < CODES) return keys[keyCode].cameInto(state);
    int64_t latest = 0;
    for (const KeyState& key : keys) latest = std::max(latest, key.cameInto(state));
    return latest;
}

static bool any(const FlxKeyboard& keyboard, const Array<int>& codes, int state) {
    // A null list matches nothing, like an empty one.
    if (codes.isNull()) return false;
    for (int code : codes)
        if (keyboard.checkStatus(code, state)) return true;
    return false;
}
bool FlxKeyboard::anyPressed(Array<int> keyCodes) const { return any(*this, keyCodes, PRESSED); }
bool FlxKeyboard::anyJustPressed(Array<int> keyCodes) const { return any(*this, keyCodes, JUST_PRESSED); }
bool FlxKeyboard::anyJustReleased(Array<int> keyCodes) const { return any(*this, keyCodes, JUST_RELEASED); }

// The lowest code wins, not the earliest press: with 65 and 32 held the answer is 32.
static int first(const FlxKeyboard& keyboard, int codes, int state) {
    for (int code = 1; code < codes; ++code)
        if (keyboard.checkStatus(code, state)) return code;
    return -1;
}
int FlxKeyboard::firstPressed() const { return first(*this, CODES, PRESSED); }
int FlxKeyboard::firstJustPressed() const { return first(*this, CODES, JUST_PRESSED); }
int FlxKeyboard::firstJustReleased() const { return first(*this, CODES, JUST_RELEASED); }

void FlxKeyboard::reset() {
    // Sets each record to its initial value directly, without passing through release().
    for (KeyState& key : keys) key = {};
}

void FlxKeyboard::keyDown(int code, int64_t time) {
    if (code > 0 && code < CODES) keys[code].press(time);
}

bool FlxKeyboard::keyUp(int code, int64_t time) {
    // The range test comes first, so a code outside the table returns false and never reaches the
    // array.
    return code > 0 && code < CODES && keys[code].release(time);
}

Array<int> FlxKeyboard::heldKeys() const {
    Array<int> held;
    for (int code = 1; code < CODES; ++code)
        if (keys[code].is(PRESSED)) held.push(code);
    return held;
}

void FlxKeyboard::endFrame() {
    for (KeyState& key : keys) key.endFrame();
}

} // namespace flixel::input::keyboard
