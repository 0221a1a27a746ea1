/*
 * Turns what a player does into events for a headless host and runs application frames so that the
 * game takes them in. Events carry a time in the host's microseconds; press(), type() and the
 * mouse run frames themselves, while down() and up() leave that to the next call. Loops that wait
 * stop once the application says that it is over. The last part finds values by dotted path, first
 * a class and then member by member, and songTime() relies on it to read the count-in's clock.
 */
#include "Player.h"

#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "flixel/FlxState.h"
#include "flixel/input/FlxGamepad.h"
#include "flixel/sound/FlxSound.h"
#include "flixel/system/frontEnds/SoundFrontEnd.h"
#include "platform/keys.h"

#include <cmath>
#include <cstdlib>

using flixel::FlxG;

// One host serves all players of the process and is made at the first call, so what one player
// leaves in it is there for the next.
platform::HeadlessHost& Player::host() {
    static platform::HeadlessHost host;
    return host;
}

// Empties what an earlier player left in the shared host, such as answers nobody asked for. The
// host is set before open(), so that the game starts on it, and the application is fetched
// afterwards, because open() is what makes it.
Player::Player(const std::function<void()>& open) {
    host().messages.clear();
    host().answers.clear();
    host().files.clear();
    host().addresses.clear();
    host().isWatched = false;
    platform::setHost(&host());
    open();
    application = lime::app::Application::current;
}

Player::~Player() {
    // Closes while the host is still set, so that whatever the application does at its end can
    // reach it.
    application->close();
    platform::setHost(nullptr);
}

// Once `over` is true the application is not asked for another frame, and `over` never goes back
// to false.
void Player::frame() { over = over || !application->frame(); }

void Player::wait(double seconds) {
    // 2.5 seconds are 2,500,000 microseconds of host time. The loop ends with the first frame that
    // reaches this, so it may go past it by part of a frame.
    int64_t end = host().now() + std::llround(seconds * 1e6);
    while (!over && host().now() < end) frame();
}

void Player::fps(double framesPerSecond) { host().setFrameRate(framesPerSecond); }

// Looks up the code and injects one event. `time` may lie ahead, as it does for pressAt(); no
// frame runs here.
void Player::key(bool isDown, const std::string& name, int64_t time) {
    using platform::EventKind;
    constexpr std::string_view ON_GAMEPAD = "PAD_";
    bool isOnGamepad = name.starts_with(ON_GAMEPAD);
    // A digit is its own code: "7" gives the character '7', which is 55.
    const bool isDigit = name.size() == 1 && std::isdigit((unsigned char)name[0]); // its name is a word
    const int code = isOnGamepad ? platform::gamepadCode(name.substr(ON_GAMEPAD.size()))
                     : isDigit   ? name[0]
                                 : platform::keyCode(name);
    // Raised before anything is injected or remembered, so an unknown name leaves no trace.
    if (code == platform::unknownCode) raise("There is no key \"" + name + "\"");
    if (name == "CONTROL") holdsControl = isDown;
    if (!isOnGamepad)
        return host().inject(time, {.kind = isDown ? EventKind::keyDown : EventKind::keyUp, .code = code});
    // Plugs the gamepad in when the game knows none with ID 0. It is stamped with the present and
    // not with `time`, which may lie ahead, so that the pad does not arrive after its key.
    if (!FlxG::gamepads->getByID(0)) host().inject(host().now(), {.kind = EventKind::gamepadAdded, .pad = 0});
    host().inject(time,
                  {.kind = isDown ? EventKind::gamepadDown : EventKind::gamepadUp, .code = code, .pad = 0});
}

void Player::down(const std::string& name) { key(true, name, host().now()); }
void Player::up(const std::string& name) { key(false, name, host().now()); }

// The frame between the two lets the game see the key held; the last one lets it see the release.
void Player::press(const std::string& name) {
    down(name);
    frame();
    up(name);
    frame();
}

void Player::send(platform::EventKind event) {
    host().inject(host().now(), {.kind = event});
    frame();
}

// ---- mouse and text ----

void Player::mouse(platform::EventKind kind, double x, double y) {
    // Game pixels become window pixels, and the half aims at the middle of a pixel. With an offset
    // of 0 and a scale of 1.5, game pixel 10 covers 15 to 16.5, and the event goes to 15.75,
    // rounded to 16.
    const flixel::FlxGame& game = *FlxG::game;
    host().inject(host().now(), {.kind = kind,
                                 .x = int(std::lround(game.x + (x + 0.5) * game.scale())),
                                 .y = int(std::lround(game.y + (y + 0.5) * game.scale()))});
    frame();
}

void Player::moveMouse(double x, double y) { mouse(platform::EventKind::mouseMove, x, y); }

// A drag over no distance: the loop of moves there ends at once, which leaves the move, the press
// and the release.
void Player::click(double x, double y) { drag(x, y, x, y); }

// Moves in five steps, a frame each, so that the game sees the way and not just its ends: from 100
// to 300 it passes 140, 180, 220 and 260.
void Player::drag(double fromX, double fromY, double toX, double toY) {
    moveMouse(fromX, fromY);
    mouse(platform::EventKind::mouseDown, fromX, fromY);
    constexpr int STEPS = 5;
    for (int i = 1; i <= STEPS && (fromX != toX || fromY != toY); ++i)
        moveMouse(fromX + (toX - fromX) * i / STEPS, fromY + (toY - fromY) * i / STEPS);
    mouse(platform::EventKind::mouseUp, toX, toY);
    frame();
}

void Player::wheel(int steps) {
    host().inject(host().now(), {.kind = platform::EventKind::mouseWheel, .y = steps});
    frame();
}

// The key that bears a letter on an American keyboard; 0 for letters that need more than one.
static int keyOf(char letter) {
    // The signs that share a key, without and with Shift, and the key's code: both ";" and ":"
    // give 186.
    static constexpr std::pair<std::string_view, int> SIGNS[] = {
        {";:", 186}, {"=+", 187}, {",<", 188},  {"-_", 189}, {".>", 190},  {"/?", 191},
        {"`~", 192}, {"[{", 219}, {"\\|", 220}, {"]}", 221}, {"'\"", 222}, {" ", 32}};
    // The place of a sign is the digit below it: "%" stands at 5 and gives the code of '5'.
    constexpr std::string_view ABOVE_DIGITS = ")!@#$%^&*(";
    if (std::isalnum((unsigned char)letter)) return std::toupper(letter);
    if (size_t digit = ABOVE_DIGITS.find(letter); digit != std::string_view::npos) return '0' + int(digit);
    for (const auto& [letters, code] : SIGNS)
        if (letters.find(letter) != std::string_view::npos) return code;
    return 0;
}

void Player::type(const std::string& text) {
    using platform::EventKind;
    for (size_t i = 0, size = 1; i < text.size(); i += size) {
        // Takes in the bytes that continue a UTF-8 character, whose top bits are 10, so that a
        // letter of two bytes goes out as one text and is never cut.
        for (size = 1; i + size < text.size() && (text[i + size] & 0xC0) == 0x80;) ++size;
        const int code = keyOf(text[i]);
        if (code) host().inject(host().now(), {.kind = EventKind::keyDown, .code = code});
        // Text comes only while the game asks for it and Control is up; after down("CONTROL") the
        // same letters are mere shortcuts.
        if (host().textInput && !holdsControl)
            host().inject(host().now(), {.kind = EventKind::text, .text = text.substr(i, size)});
        frame();
        if (code) host().inject(host().now(), {.kind = EventKind::keyUp, .code = code});
        frame();
    }
}

// Control+A marks the old text so that one Backspace removes it. Control has to be up again before
// type(), or no text would come.
void Player::fill(double x, double y, const std::string& text) {
    click(x, y);
    down("CONTROL");
    press("A");
    up("CONTROL");
    press("BACKSPACE");
    type(text);
    press("ENTER");
}

// ---- the song ----

// The song's own clock; before the music plays, the count-in's.
static double songTime() {
    Ref<flixel::sound::FlxSound> music = FlxG::sound->music;
    // Music that is there but not playing counts as not begun, and the Conductor's clock is read
    // instead.
    return music && music->playing ? music->time : readPath("Conductor.songPosition").toFloat();
}
static double songSpeed() { return FlxG::sound->music ? FlxG::sound->music->pitch : 1; }

void Player::waitForSong(double songMilliseconds) {
    constexpr int64_t patience = 10'000'000;
    // Song time runs faster or slower with the pitch: 3000 ms ahead at pitch 1.5 are 2 seconds of
    // host time. Ten more seconds are granted before the song counts as stuck.
    int64_t latest =
        host().now() + std::llround((songMilliseconds - songTime()) / songSpeed() * 1000) + patience;
    // Stops as soon as one more frame would reach the goal: at 60 frames a second and pitch 1, a
    // goal of 1000 ms ends the wait at about 983 ms. A goal already passed ends it at once.
    while (!over && songTime() + 1000 / host().frameRate() * songSpeed() < songMilliseconds) {
        if (host().now() > latest) raise("The song does not get to "_s + songMilliseconds + " ms");
        frame();
    }
}

void Player::pressAt(double songMilliseconds, const std::string& name, double heldMilliseconds) {
    waitForSong(songMilliseconds);
    // What is left of the way becomes a moment inside the coming frame: 6 ms at pitch 1 are 6000
    // microseconds from now.
    int64_t moment = host().now() + std::llround((songMilliseconds - songTime()) / songSpeed() * 1000);
    key(true, name, moment);
    // The release is injected now too, for later. The hold counts in host time, whatever the
    // pitch.
    key(false, name, moment + std::llround(heldMilliseconds * 1000));
    while (!over && host().now() <= moment) frame();
}

bool Player::isCurrent(const std::string& screen) const {
    // Goes down the chain of sub-states, so a screen still counts as current while others are open
    // on top of it.
    for (flixel::FlxState* state = FlxG::state.get(); state; state = state->subState.get()) {
        const String& name = classOf(state)->name;
        // The name may be given with its package or without. The dot keeps "MenuState" from
        // matching a class called "MainMenuState".
        if (name == screen.c_str() || name.endsWith("." + screen)) return true;
    }
    return false;
}

bool Player::until(const std::string& screen, double seconds) {
    return untilTrue([&] { return isCurrent(screen); }, seconds);
}

// The condition is asked before the clock, so 0 seconds still give it one chance, and coming true
// at the last frame counts.
bool Player::untilTrue(const std::function<bool()>& condition, double seconds) {
    int64_t end = host().now() + std::llround(seconds * 1e6);
    while (!condition()) {
        if (over || host().now() >= end) return false;
        frame();
    }
    return true;
}

platform::Image Player::picture() {
    platform::Image image;
    // The callback refers to the local image and so must be taken off before the return. When the
    // game is over no frame runs, and the image stays as it was made.
    application->beforePresent = [&](platform::Renderer& renderer) { image = renderer.read(); };
    frame();
    application->beforePresent = nullptr;
    return image;
}

// ---- values by name ----

namespace {

struct Place { // `owner` has the member `name`; without an owner, `name` stands for nothing known
    Value owner;
    String name;
};

Value read(const Place& place) {
    if (place.owner.kind() == Value::Kind::Map) return place.owner.to<Map<String, Value>>()[place.name];
    Array<> list = place.owner.to<Array<>>();
    // Only a name that begins with a digit is an index; "length" of an array is read as a
    // property.
    bool isIndex = !list.isNull() && std::isdigit((unsigned char)place.name.c_str()[0]);
    return isIndex ? list[std::atoi(place.name.c_str())] : getProperty(place.owner, place.name);
}

// The class with the longest name that the path begins with, then members, one by one.
Place find(const String& path) {
    // Makes an index a name of its own: "FlxG.state.members[3].x" splits into FlxG, state,
    // members, [3] and x. The brackets are taken off when the name is used.
    std::string text = path.replace("[", ".[").std();
    Array<String> names = String(text).split(".");
    Value owner;
    int next = 0;
    std::string className;
    for (int i = 0; i < names.length; ++i) {
        className += (i ? "." : "") + names[i].std();
        const Class* type = Class::resolve(className);
        // Lets "FlxG" stand for "flixel.FlxG"; this is tried for the first name alone.
        if (!type && i == 0) type = Class::resolve("flixel." + className);
        // A later match replaces an earlier one, which makes the longest class name win. `next` is
        // the first name after it.
        if (type) owner = type, next = i + 1;
    }
    if (owner.isNull()) raise("Nothing is called \""_s + path + "\"");
    // Stops before the last name, which is handed back unread so that writePath() can set it. A
    // path that is just a class leaves no name, and readPath() then gives the class.
    for (; next + 1 < names.length; ++next)
        owner = read({owner, names[next].replace("[", "").replace("]", "")});
    return {owner, next < names.length ? names[next].replace("[", "").replace("]", "") : String()};
}

} // namespace

Value readPath(const String& path) {
    Place place = find(path);
    return place.name.isNull() ? place.owner : read(place);
}

void writePath(const String& path, const Value& value) {
    Place place = find(path);
    setProperty(place.owner, place.name, value);
}

Value parseValue(const String& text) {
    if (text == "true") return true;
    if (text == "false") return false;
    if (text == "null") return nullptr;
    char* end = nullptr;
    double number = std::strtod(text.c_str(), &end);
    // The number must take up the whole text, so "3 apples" stays text. Quotes make text of what
    // would be something else: "\"12\"" gives the text 12.
    if (text.isEmpty() || *end)
        return text.startsWith("\"") && text.endsWith("\"") ? text.substr(1, text.length - 2) : text;
    // "3" becomes an integer, while "3.0" stays a floating-point number because of its point.
    return number == int(number) && !text.contains(".") ? Value(int(number)) : Value(number);
}
