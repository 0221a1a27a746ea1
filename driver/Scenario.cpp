/*
 * Plays a scenario by taking its text line by line, looking up the first word in a table of steps
 * and handing the remaining words to the step it finds. A step pulls its arguments from that
 * stream in order and acts on the Player, on the host or on values found by name. It throws a
 * Failure when a word is missing or something does not hold. runScenario() catches these and the
 * game's Errors, prints the line with the reason and ends the run there.
 */
#include "Scenario.h"

#include "platform/log.h"
#include "play/PlayState.h"
#include "runtime/script_call.h"
#include "settings/CoolUtil.h"
#include "song/Song.h"

#include <cstdio>
#include <map>
#include <sstream>

// Written by hand beside the table `steps`: a step added or changed there needs its line here too.
const char* const scenarioHelp =
    R"(A scenario is a text file, a step a line; # begins a comment. Every run begins with an empty save.

  wait 2.5                             lets 2.5 seconds of game time pass
  press ENTER, press 7, down LEFT      keys by name; "up" lets them go; PAD_A, PAD_DPAD_UP: of a gamepad
  at 1234.5 press LEFT                 presses when the song stands at that millisecond
  at 1234.5 hold LEFT 600              and keeps the key down for so many milliseconds
  at 1234.5                            only waits for it
  click 640 360                        with the mouse, in game pixels; also "point" alone
  drag 100 50 300 50                   from one place to another
  wheel -1                             turns the wheel, up positive
  type abc def                         presses the keys of a text
  fill 640 360 abc def                 replaces what a text field holds, as with a click, the text, and Enter
  answer yes, answer no                to the next question
  answer mods/a.json, answer cancel    to the next file dialog
  resize 960 720                       gives the window another size
  focus off, focus on                  the player looks at another window, and comes back
  close                                the player closes the window
  play tutorial                        opens a song at once, as from freeplay
  until MainMenuState 10               waits for a screen, at most 10 seconds
  picture title.png                    saves what the window shows
  print PlayState.instance.songScore   prints a value
  set ClientPrefs.downScroll true      writes one
  expect PlayState.instance.combo == 3 fails, with both values, when it doesn't hold
  soon 10 PlayState.instance.paused == true  the same, but has 10 seconds to come true
  fps 144                              frame rate from here on
  patience 0.5                         seconds that a script may take from here on
)";

namespace {

// What a step throws when it fails. It carries the reason alone; runScenario() adds the name, the
// number and the line.
struct Failure {
    std::string text;
};

// Equality compares the values as they are, while the four orderings turn both sides into numbers
// first. Any other sign is an error of the scenario.
bool compare(const Value& a, const std::string& sign, const Value& b) {
    if (sign == "==") return a == b;
    if (sign == "!=") return !(a == b);
    double x = a.toFloat(), y = b.toFloat();
    if (sign == "<") return x < y;
    if (sign == "<=") return x <= y;
    if (sign == ">") return x > y;
    if (sign == ">=") return x >= y;
    throw Failure{"no comparison is written \"" + sign + "\""};
}

// Either side may be a value or something called by name.
Value valueOf(const std::string& text) {
    Value plain = parseValue(text);
    // Only unquoted text with a dot is looked up. "2.5" is already a number here, a word without a
    // dot stands for itself, and quotes keep "a.b" from being taken for a path.
    if (!plain.isText() || text.starts_with("\"") || text.find('.') == std::string::npos) return plain;
    return readPath(text);
}

std::string rest(std::istream& words) {
    std::string text;
    std::getline(words >> std::ws, text);
    // Cuts trailing blanks and the carriage return of Windows line ends. When nothing is left the
    // search gives npos, and npos + 1 is 0, which makes the result empty.
    return text.substr(0, text.find_last_not_of(" \t\r") + 1);
}

using Step = void (*)(Player&, std::istream&);

template <class T> T next(std::istream& words) {
    T value;
    // This also meets a word of the wrong kind, such as "abc" where a number is due.
    if (!(words >> value)) throw Failure{"something is missing"};
    return value;
}

// Keeps the words and not their values, so each call of holds() or check() looks at the game as it
// is then.
struct Expectation {
    explicit Expectation(std::istream& words)
        : left(next<std::string>(words)), sign(next<std::string>(words)), right(rest(words)) {}

    bool holds() const { return compare(valueOf(left), sign, valueOf(right)); }

    void check() const {
        // Both sides are read once, so the message shows the very values that were compared, as in
        // "PlayState.instance.combo is 2, not == 3".
        const Value a = valueOf(left), b = valueOf(right);
        if (!compare(a, sign, b))
            throw Failure{left + " is " + a.text().std() + ", not " + sign + " " + b.text().std()};
    }

    // The order matters: members are initialised as they are declared here, and each initialiser
    // takes the next words from the stream.
    std::string left, sign, right;
};

// Maps the first word of a line to what it does. The lambdas capture nothing, which is what lets
// them turn into plain function pointers.
const std::map<std::string, Step> steps = {
    {"wait", [](Player& player, std::istream& words) { player.wait(next<double>(words)); }},
    {"press", [](Player& player, std::istream& words) { player.press(next<std::string>(words)); }},
    {"down", [](Player& player, std::istream& words) { player.down(next<std::string>(words)); }},
    {"up", [](Player& player, std::istream& words) { player.up(next<std::string>(words)); }},
    {"point",
     [](Player& player, std::istream& words) {
         // Read in declarations and not inside the call: C++ doesn't fix the order in which
         // arguments are evaluated, so y could take the first word.
         const double x = next<double>(words), y = next<double>(words);
         player.moveMouse(x, y);
     }},
    {"click",
     [](Player& player, std::istream& words) {
         const double x = next<double>(words), y = next<double>(words);
         player.click(x, y);
     }},
    {"drag",
     [](Player& player, std::istream& words) {
         double places[4];
         // The loop fixes the order of the four words, for the same reason as with "point".
         for (double& place : places) place = next<double>(words);
         player.drag(places[0], places[1], places[2], places[3]);
     }},
    {"wheel", [](Player& player, std::istream& words) { player.wheel(next<int>(words)); }},
    {"fill",
     [](Player& player, std::istream& words) {
         const double x = next<double>(words), y = next<double>(words);
         player.fill(x, y, rest(words));
     }},
    {"type", [](Player& player, std::istream& words) { player.type(rest(words)); }},
    {"answer",
     [](Player& player, std::istream& words) {
         // Answers are queued ahead of the question. "yes" and "no" go to the questions, anything
         // else to the file dialogs, and taking the rest of the line allows spaces in a file name.
         const std::string answer = rest(words);
         if (answer == "yes" || answer == "no") player.host().answers.push_back(answer == "yes");
         else player.host().files.push_back(answer == "cancel" ? "" : answer);
     }},
    {"resize",
     [](Player& player, std::istream& words) {
         // Two declarators are evaluated from left to right, so the width is the first word.
         const int width = next<int>(words), height = next<int>(words);
         player.host().resize({width, height});
         player.frame();
     }},
    {"focus",
     [](Player& player, std::istream& words) {
         // Any word but "on" takes the focus away.
         const bool isOn = next<std::string>(words) == "on";
         player.send(isOn ? platform::EventKind::focusGained : platform::EventKind::focusLost);
     }},
    {"close", [](Player& player, std::istream&) { player.send(platform::EventKind::close); }},
    {"fps", [](Player& player, std::istream& words) { player.fps(next<double>(words)); }},
    {"patience", [](Player&, std::istream& words) { ScriptCall::longest = next<double>(words); }},
    {"at",
     [](Player& player, std::istream& words) {
         double time = next<double>(words);
         std::string what;
         // With nothing after the time, the step only waits.
         if (!(words >> what)) return player.waitForSong(time);
         if (what != "press" && what != "hold") throw Failure{"after the time comes \"press\" or \"hold\""};
         std::string key = next<std::string>(words);
         // The key has been read already, so the length of a hold is the word after it. A plain
         // press lasts 50 ms.
         player.pressAt(time, key, what == "hold" ? next<double>(words) : 50);
     }},
    {"play",
     [](Player& player, std::istream& words) {
         const std::string song = next<std::string>(words);
         while (!FlxG::state) player.frame(); // the first screen would take its place
         // A copy, so that changes made to the list during the song leave the defaults alone.
         CoolUtil::difficulties = CoolUtil::defaultDifficulties.copy();
         PlaySession::SONG = Song::loadFromJson(song, song);
         // The song is set before the state is made. No frame runs after the switch, so a later
         // step has to let time pass.
         FlxG::switchState(make<PlayState>());
     }},
    {"until",
     [](Player& player, std::istream& words) {
         std::string screen = next<std::string>(words);
         double seconds = next<double>(words);
         if (!player.until(screen, seconds)) throw Failure{screen + " did not come"};
     }},
    {"picture",
     [](Player& player, std::istream& words) {
         std::string file = next<std::string>(words);
         // Taking the picture runs a frame, so the game is a little further on afterwards.
         if (!player.picture().savePng(file)) throw Failure{file + " can't be written"};
     }},
    {"print",
     [](Player&, std::istream& words) {
         std::string path = rest(words);
         std::printf("%s = %s\n", path.c_str(), readPath(path).text().c_str());
     }},
    {"set",
     [](Player&, std::istream& words) {
         std::string path = next<std::string>(words);
         // The value is the rest of the line, so a text may contain spaces.
         writePath(path, parseValue(rest(words)));
     }},
    {"expect", [](Player&, std::istream& words) { Expectation(words).check(); }},
    {"soon",
     [](Player& player, std::istream& words) {
         const double seconds = next<double>(words);
         const Expectation expectation(words);
         // When the time is up or the game has ended, check() compares once more, just to throw
         // the message with both values.
         if (!player.untilTrue([&] { return expectation.holds(); }, seconds)) expectation.check();
     }},
};

} // namespace

int runScenario(Player& player, const std::string& text, const std::string& name) {
    std::istringstream lines(text);
    std::string line;
    // Blank lines and comments count too, so the number printed is that of the line in the file.
    for (int number = 1; std::getline(lines, line); ++number) {
        // Cuts from the first # on, even inside quotes. Without one, find() gives npos and the
        // whole line stays.
        std::istringstream words(line.substr(0, line.find('#')));
        std::string step;
        if (!(words >> step)) continue;
        std::string problem;
        try {
            auto found = steps.find(step);
            if (found == steps.end()) throw Failure{"there is no step \"" + step + "\""};
            found->second(player, words);
            // A step that went well goes on to the next line here, so what follows the try block
            // is reached only after a failure.
            continue;
        } catch (const Failure& failure) {
            problem = failure.text;
        } catch (const Error& error) {
            problem = error.what();
        }
        // Shows the line as written, comment included. The steps after it are not run.
        std::printf("%s:%d: %s\n    %s\n", name.c_str(), number, line.c_str(), problem.c_str());
        return 1;
    }
    return 0;
}
