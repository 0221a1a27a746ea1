#include "flixel/input/FlxKeyboard.h"

#include "platform/host.h"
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
    if (code == NONE) return !keyboard->checkStatus(ANY, state);
    return keyboard->checkStatus(code, state);
}

FlxKeyboard::FlxKeyboard()
    : pressed(make<FlxKeyList>(this, PRESSED)), justPressed(make<FlxKeyList>(this, JUST_PRESSED)),
      justReleased(make<FlxKeyList>(this, JUST_RELEASED)) {}

bool FlxKeyboard::checkStatus(int keyCode, int state) const {
    auto is = [state](const Key& key) { return state == PRESSED ? key.state > 0 : key.state == state; };
    if (keyCode == ANY) {
        for (const Key& key : keys)
            if (is(key)) return true;
        return false;
    }
    if (keyCode <= 0 || keyCode >= CODES) return state == RELEASED;
    return is(keys[keyCode]);
}

int64_t FlxKeyboard::pressTime(int keyCode) const {
    if (keyCode > 0 && keyCode < CODES) return keys[keyCode].pressTime;
    int64_t latest = 0; // of any key
    for (const Key& key : keys) latest = std::max(latest, key.pressTime);
    return latest;
}

static bool any(const FlxKeyboard& keyboard, const Array<int>& codes, int state) {
    if (codes.isNull()) return false;
    for (int code : codes)
        if (keyboard.checkStatus(code, state)) return true;
    return false;
}
bool FlxKeyboard::anyPressed(Array<int> keyCodes) const { return any(*this, keyCodes, PRESSED); }
bool FlxKeyboard::anyJustPressed(Array<int> keyCodes) const { return any(*this, keyCodes, JUST_PRESSED); }
bool FlxKeyboard::anyJustReleased(Array<int> keyCodes) const { return any(*this, keyCodes, JUST_RELEASED); }

static int first(const FlxKeyboard& keyboard, int codes, int state) {
    for (int code = 1; code < codes; ++code)
        if (keyboard.checkStatus(code, state)) return code;
    return -1;
}
int FlxKeyboard::firstPressed() const { return first(*this, CODES, PRESSED); }
int FlxKeyboard::firstJustPressed() const { return first(*this, CODES, JUST_PRESSED); }
int FlxKeyboard::firstJustReleased() const { return first(*this, CODES, JUST_RELEASED); }

void FlxKeyboard::reset() {
    for (Key& key : keys) key = {};
}

void FlxKeyboard::keyDown(int code) {
    if (code > 0 && code < CODES && (keys[code].state <= 0 || keys[code].releaseFollows))
        keys[code] = {JUST_PRESSED, false, platform::host().now()};
}

bool FlxKeyboard::keyUp(int code) {
    if (code <= 0 || code >= CODES || keys[code].state <= 0 || keys[code].releaseFollows) return false;
    if (keys[code].state == JUST_PRESSED) keys[code].releaseFollows = true;
    else keys[code].state = JUST_RELEASED;
    return true;
}

Array<int> FlxKeyboard::heldKeys() const {
    Array<int> held;
    for (int code = 1; code < CODES; ++code)
        if (keys[code].state > 0) held.push(code);
    return held;
}

void FlxKeyboard::endFrame() {
    for (Key& key : keys) {
        if (key.state == JUST_PRESSED) key.state = key.releaseFollows ? JUST_RELEASED : PRESSED;
        else if (key.state == JUST_RELEASED) key.state = RELEASED;
        key.releaseFollows = false;
    }
}

} // namespace flixel::input::keyboard
