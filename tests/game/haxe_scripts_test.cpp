/*
 * Runs Haxe scripts inside a game, first alone, then as code from text, then as whole screens. The
 * fixture writes a script to a file, loads it and catches its output: traces go to a string,
 * windows to the headless host's messages, and answers to questions are laid out beforehand in the
 * host. The screen tests write scripts that record the hooks called on them, switch screens
 * through the game's own route and then ask the current screen's script what it saw. Files stay
 * for the length of a test, so later steps may meet scripts written earlier.
 */
#include "game/game_test.h"
#include "menus/FreeplayState.h"
#include "menus/MainMenuState.h"
#include "runtime/script_call.h"
#include "screens/create_screen.h"
#include "scripting/HScript.h"
#include "scripting/ModdedState.h"
#include "scripting/ModdedSubState.h"
#include "settings/PlayerSettings.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"

using flixel::addons::transition::FlxTransitionableState;
using kavo::ModdedState;
using kavo::TembraHX;

namespace {

struct HaxeScriptTest : GameTest {
    HaxeScriptTest() {
        PlayerSettings::init();
        // The function captures nothing, which is why the text it adds to is static and has to be
        // emptied for each test.
        TembraHX::println = [](String line) { traced += line.std() + "\n"; };
        traced.clear();
        host().messages.clear();
    }
    ~HaxeScriptTest() override {
        // The host is shared between tests; an answer left over would agree to a question of the
        // next one.
        host().answers.clear();
        Conductor::songPosition = 0;
    }
    // Each call overwrites the same file, so messages and traces name mods/song.hx whichever code
    // is running.
    static Ref<TembraHX> script(const std::string& code) {
        write("mods/song.hx", code);
        return make<TembraHX>("mods/song.hx");
    }
    static inline std::string traced;
    std::vector<platform::HeadlessHost::Message>& messages = host().messages;
};

// ---- one script ----

TEST_F(HaxeScriptTest, RunsFunctionsByName) {
    auto song = script(
        "package;\nvar hits = 0;\nfunction goodNoteHit(a, b) { hits += a * b; trace(hits); return hits; }");
    EXPECT_TRUE(song->loaded);
    EXPECT_EQ(song->runFunc("goodNoteHit", {2, 3}), Value(6));
    EXPECT_EQ(traced, "mods/song.hx:3: 6\n");
    // Neither a missing function nor a name that isn't a function is an error: the result is null,
    // and no window opens, as the check of the messages below shows.
    EXPECT_TRUE(song->runFunc("update", {0.1}).isNull());
    EXPECT_TRUE(song->runFunc("noSuchFunction").isNull());
    EXPECT_TRUE(song->runFunc("curBeat").isNull());
    EXPECT_EQ(song->execute("hits + 1"), Value(7));
    song->set("hits", 12);
    EXPECT_EQ(song->get("hits"), Value(12));
    song->remove("hits");
    EXPECT_FALSE(song->interpVarExists("hits"));
    EXPECT_TRUE(messages.empty());

    // A destroyed script may be destroyed again and still be called. From then on it answers null
    // and takes no more values.
    song->destroy();
    song->destroy();
    song->set("hits", 1);
    EXPECT_TRUE(song->get("hits").isNull() && song->execute("1").isNull() && song->scriptName.isNull());
    EXPECT_TRUE(song->runFunc("goodNoteHit", {2, 3}).isNull());
}

TEST_F(HaxeScriptTest, KnowsTheGame) {
    // Code and the text of its result. They run one after another in the same script, so an import
    // made by one row is still there for those after it.
    struct {
        const char *code, *value;
    } presets[] = {
        {"FlxColor.WHITE", "-1"},
        {"FlxKey.F8 + FlxKey.MENU", "421"},
        {"Reflect.fields(FlxKey).length", "101"},
        {"[FlxAxes.X, Y, XY, FlxPoint.EPSILON]", "[1,16,17,0]"},
        {"[Function_Stop, Function_StopScript, Function_StopLua]", "[1,2,2]"},
        {"import flixel.math.FlxPoint; new FlxPoint(1, 2).y", "2"},
        {"import flixel.group.FlxSpriteGroup; new FlxSpriteGroup(500, 300).y", "300"},
        {"import flixel.effects.FlxFlicker; FlxFlicker.flicker(FlxG.camera).object.visible", "true"},
        {"script.scriptName", "mods/song.hx"},
        {"Json.stringify({a: 1})", "{\"a\":1}"},
        {"new FlxSprite(3).x", "3"},
        {"Type.getClassName(ModdedState)", "kavo.ModdedState"},
        {"script.interpVarExists('add') || script.interpVarExists('Function_Continue')", "false"},
    };
    // The mere word Reflect, even in a comment, brings up the question whether the script may run;
    // this is the answer to it.
    host().answers = {true};
    auto song = script("// Reflect");
    for (auto [code, value] : presets) EXPECT_EQ(song->execute(code).text().std(), value) << code;
}

TEST_F(HaxeScriptTest, TellsWhatIsWrongAndWhere) {
    struct {
        const char *code, *window, *title;
    } cases[] = {
        {"var a = 1;\nfunction f( {\n}", "Failed to parse the given code.\r\nmods/song.hx:2: ", ""},
        {"var a = null;\n\na.b();", "Error with script: mods/song.hx at line 3:\nNull Object Reference",
         "Haxe script error"},
        {"function update(e) {\n  nothing.x = 1;\n}",
         "Error with script: mods/song.hx at line 2:\nUnknown variable: nothing", "Haxe script error"},
        {"function update(e) {\n\n throw 'no ' + e; }", "Error with script: mods/song.hx at line 3:\nno 1",
         "Haxe script error"},
        {"function update(e)\n update(e);", "Error with script: mods/song.hx at line 2:\nStack overflow",
         "Haxe script error"},
        {"import no.Such;", "Class / Enum at no.Such does not exist.", "Haxe script error"},
    };
    // Update is called three times, but one window is expected: a script that fails in every frame
    // must not open one in every frame. Only the start of the text is compared, as more may follow
    // it. The thrown 'no 1' contains the argument 1 of the call.
    for (auto [code, window, title] : cases) {
        messages.clear();
        auto song = script(code);
        for (int i = 0; i < 3; ++i) EXPECT_TRUE(song->runFunc("update", {1}).isNull()) << code;
        ASSERT_EQ(messages.size(), 1u) << code;
        EXPECT_EQ(messages[0].text.substr(0, std::string(window).size()), window);
        EXPECT_EQ(messages[0].title, title);
    }
    // A file that can't be read leaves a script that isn't loaded, and a line in the log.
    EXPECT_FALSE(make<TembraHX>("mods/missing.hx")->loaded);
    EXPECT_NE(log.find("The script mods/missing.hx can't be read"), std::string::npos);
}

TEST_F(HaxeScriptTest, ErrorsDontFloodThePlayer) {
    auto song = script(
        "var count = 0; function update(e) throw 'error ' + ++count; function ask() script.execute('(');");
    // Three hundred errors of three sorts: one whose text changes with each count, a parse error
    // and an unknown import. Comparing texts alone would not hold back the first sort.
    for (int i = 0; i < 100; ++i) {
        song->runFunc("update", {1});
        song->runFunc("ask");
        song->execute("import no.Such;");
    }
    EXPECT_EQ(messages.size(), 6u);
    // The windows stop after six, but the log goes on to the last error.
    EXPECT_NE(log.find("error 100"), std::string::npos);
    messages.clear();
    // The script itself switches its windows off, before the function that throws is called.
    song = script("function update(e) throw 1; script.ignoreErrors = true;");
    song->runFunc("update");
    EXPECT_TRUE(messages.empty());
}

TEST_F(HaxeScriptTest, EndlessLoopsEndTheScript) {
    ScriptCall::longest = 0.1;
    // The inner loop stands in a try, and the outer one would start it again. The time limit must
    // therefore get past the script's own catch.
    auto song = script("function update(e)\n while (true) try { while (true) {} } catch (e) {}");
    song->runFunc("update");
    // Set back before the assertion, which leaves the test at once when it fails and would keep
    // the short limit.
    ScriptCall::longest = 10;
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_EQ(messages[0].text, "Error with script: mods/song.hx at line 2:\nthe script took too long");
    EXPECT_FALSE(song->loaded);
}

TEST_F(HaxeScriptTest, CallbacksMayFailToo) {
    // The function runs from the timer during a frame, long after the script was loaded and not
    // through runFunc. Its error must still name the script and the line. There is no song, so
    // game is null.
    auto song = script("new FlxTimer().start(0.1, function(timer) {\n game.x = 1; });");
    player->wait(0.2);
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_EQ(messages[0].text, "Error with script: mods/song.hx at line 2:\nNull Object Reference");
}

TEST_F(HaxeScriptTest, AsksBeforeItRunsSuspiciousCode) {
    constexpr char ONE[] = "var ran = true;\nfunction start() return Sys.command('true');";
    // No answer is laid out, which counts as a no: the script doesn't run, and its function gives
    // null.
    EXPECT_TRUE(script(ONE)->runFunc("start").isNull());
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_EQ(messages[0].title, "Potentially malicious code detected");
    EXPECT_EQ(messages[0].text, "This line of code are potentially malicious:\n\n"
                                "Line 2: function start() return Sys.command('true');\n\n"
                                "Would you like to continue executing the script?");

    // Replaces the list of words, yet the message below still names the first line twice, for
    // Reflect and for Process. The words that are built in count in addition to this list.
    TembraHX::possiblyMaliciousCode = Array<String>{"odd"};
    // One yes for the script, one for the program without arguments and one for it with an
    // argument. The fourth is left, so the refusal of the long argument further down isn't for
    // want of an answer.
    host().answers = {true, true, true, true};
    auto song = script("// Reflects, a Process\n/* odd */"_s.std() + ONE +
                       "\nfunction more(word) return Sys.command('true', [word]);");
    EXPECT_TRUE(String(messages[1].text)
                    .startsWith("These lines of code are potentially malicious:\n\n"
                                "Line 1: // Reflects, a Process\nLine 1: // Reflects, a Process\n"
                                "Line 2: /* odd */var ran"))
        << messages[1].text;
    EXPECT_EQ(messages.size(), 2u);
    EXPECT_EQ(song->runFunc("start"), Value(0));
    EXPECT_EQ(song->runFunc("start"), Value(0));
    ASSERT_EQ(messages.size(), 3u); // once for the program
    EXPECT_EQ(messages[2].text, "A mod wants to start this program:\n\ntrue\n\nMay it?");
    // The line break in the argument appears as a backslash and an n in the window, so an argument
    // can't add lines to the question.
    EXPECT_EQ(song->runFunc("more", {"in\nsight"}), Value(0));
    EXPECT_EQ(messages[3].text, "A mod wants to start this program:\n\ntrue in\\nsight\n\nMay it?");
    // A thousand characters are too many to show to the player, and the program isn't started.
    EXPECT_TRUE(song->runFunc("more", {std::string(1000, 'x')}).isNull());

    // The new function has the same name and the same text as the one agreed to, but it came in
    // through execute and not with the file that was shown.
    song->execute("function start() return Sys.command('true');"); // nobody has seen this
    EXPECT_TRUE(song->runFunc("start").isNull());
}

TEST_F(HaxeScriptTest, ThePlayersAnswerHoldsForScriptsThatOthersOpen) {
    write("mods/states/inner.hx",
          "function again() return Sys.command('true', ['1']); var result = again();");
    // One yes for the inner script and one for its program.
    host().answers = {true, true};
    auto outer = script(
        "var inner = new ModdedState('inner').script; function planted() return inner.runFunc('again');");
    Ref<TembraHX> inner = outer->get("inner").to<Ref<TembraHX>>();
    EXPECT_EQ(inner->get("result"), Value(0));
    // Called from the test, the inner function may start its program. Called by the outer script,
    // the very same function gives null: the answer doesn't pass to a caller the player wasn't
    // asked about.
    EXPECT_EQ(inner->runFunc("again"), Value(0));
    EXPECT_TRUE(outer->runFunc("planted").isNull());
}

TEST_F(HaxeScriptTest, LeavesNothingBehind) {
    const auto run = [] {
        // Functions that reach each other, themselves and the script form rings, and the thrown
        // one is held by the error as well. Destroying the script must undo them all; the frame
        // gives the game the chance to let go.
        auto song = script("var s = new FlxSprite(); function f() return s; s.ID = 3; var g = () -> [f, g, "
                           "script]; throw g;");
        song->runFunc("f");
        song->destroy();
        frame();
    };
    EXPECT_EQ(leftoversOf(run), Leftovers());
}

// ---- code of Lua scripts ----

TEST_F(HaxeScriptTest, RunsCodeFromText) {
    Ref<HScript> shared = make<HScript>();
    // Variables and functions last from one call to the next, and the function reads the present
    // value: add(2) is 3 with a = 1 and 7 with a = 5.
    EXPECT_EQ(shared->execute("var a = 1;\nfunction add(b) return a + b;\nreturn add(2);"), Value(3));
    EXPECT_EQ(shared->execute("a = 5; add(2)"), Value(7));
    try {
        // Errors are thrown to the caller here instead of being shown in a window. The stray
        // bracket is on the second line, hence the 2 in the message.
        shared->execute("a;\n)");
        FAIL();
    } catch (const Error& error) {
        EXPECT_TRUE(error.message.contains(":2:")) << error.message.std();
    }
    EXPECT_THROW(shared->execute("setVar('a', 1)"), Error); // there is no song
    EXPECT_THROW(shared->execute("Sys.command('true')"), Error);
}

// ---- screens ----

struct ScriptedScreenTest : HaxeScriptTest {
    // A script that writes down its hooks.
    static void writeScreen(const std::string& path, const std::string& more = "") {
        std::string code = more + "\nvar hooks = [];";
        for (std::string hook : {"create", "createPost", "stepHit", "beatHit", "sectionHit", "destroy"})
            code += "function " + hook + "() { hooks.push('" + hook + "'); " +
                    (hook == "destroy" ? "trace(hooks);" : "") + "}";
        write(path,
              code + "function update(e) hooks.push('update'); function updatePost(e) hooks.push('post');");
    }
    // Hides the fixture's show() and goes through MusicBeatState, the route on which scripts can
    // replace screens.
    void show(Ref<FlxState> screen) {
        FlxTransitionableState::skipNextTransIn = true;
        MusicBeatState::switchState(screen);
        frame();
    }
    // Finds the script by property name, so it works for each class of screen that has one.
    static std::string ask(const char* code) {
        return getProperty(FlxG::state, "script").to<Ref<TembraHX>>()->execute(code).text().std();
    }
};

TEST_F(ScriptedScreenTest, ScriptsMakeWholeScreens) {
    // The sprite is added while the script is being loaded, before create, and must be counted at
    // once and still be there later.
    writeScreen("mods/states/own.hx", "add(new FlxSprite()); var early = state.members.length;");
    // Before the start of the song, so the first frame brings no step or beat.
    Conductor::songPosition = -1;
    Conductor::changeBPM(120);
    show(make<ModdedState>("own"));
    EXPECT_EQ(ask("hooks"), "[create,createPost,update,post]");
    EXPECT_EQ(
        ask("[early, state.members.length, controls == state.controls, script.interpVarExists('game')]"),
        "[1,1,true,false]");
    player->wait(1); // the screen stands still under the fade
    ask("hooks = []");
    // At 120 beats a minute a beat takes 500 ms and a step 125, so this is step 4 and beat 1. The
    // position jumps over three steps, but stepHit is called once.
    Conductor::songPosition = 500;
    frame();
    EXPECT_EQ(ask("hooks"), "[update,stepHit,beatHit,post]");
    EXPECT_EQ(ask("[curStep, curBeat]"), "[4,1]");
    // Leaving the screen calls destroy, whose trace is checked next.
    show(make<FlxState>());
    EXPECT_EQ(traced, "mods/states/own.hx:2: [update,stepHit,beatHit,post,destroy]\n");
}

TEST_F(ScriptedScreenTest, SubScreensOpenOverTheirScreen) {
    writeScreen("mods/states/own.hx", "function createPost() openSubState(new ModdedSubState('popup'));");
    write("mods/states/own.hx",
          "function create() {} function createPost() openSubState(new ModdedSubState('popup'));");
    writeScreen("mods/substates/popup.hx", "function leave() close();");
    show(make<ModdedState>("own"));
    Ref<kavo::ModdedSubState> popup = cast<kavo::ModdedSubState>(FlxG::state->subState);
    ASSERT_TRUE(popup);
    // The sub-screen's script finds its own screen under the name subState.
    EXPECT_EQ(popup->script->execute("[subState == script.get('subState'), hooks[0], hooks[1]]").text(),
              "[true,create,createPost]");
    popup->script->runFunc("leave");
    frame();
    EXPECT_FALSE(FlxG::state->subState);
    FlxG::state->openSubState(make<kavo::ModdedSubState>("popup"));
    frame();
    press("F8");
    // The key only reaches the game in the next frame; the second one gives the sub-screen time to
    // go.
    frame(), frame();
    EXPECT_FALSE(FlxG::state->subState);
}

TEST_F(ScriptedScreenTest, ReplaceScreensOfTheGame) {
    writeScreen("mods/states/override/FreeplayState.hscript");
    // A ModdedState is itself made from a script, so a file with its name must not replace it. The
    // check on the class below holds this fast.
    writeScreen("mods/states/override/kavo.ModdedState.hx");
    show(make<FreeplayState>());
    EXPECT_EQ(classOf(FlxG::state.get())->name, "kavo.ScriptableState");
    EXPECT_EQ(ask("hooks[0]"), "create");
    show(make<ModdedState>("empty"));
    EXPECT_EQ(classOf(FlxG::state.get())->name, "kavo.ModdedState");
    // The working .hscript file still lies beside this one. A replacement that can't be parsed
    // leaves the game's own screen in place.
    write("mods/states/override/FreeplayState.hx", "function create() {"); // a mistake
    show(make<FreeplayState>());
    EXPECT_EQ(classOf(FlxG::state.get())->name, "FreeplayState");
}

// Also where their own way out leads back to them.
TEST_F(ScriptedScreenTest, BrokenOnesAreLeftWithBack) {
    write("mods/substates/popup.hx", "missing();");
    // Three ways to be stuck: an update that fails, a hook by a name that isn't called, and a
    // create that fails while update leads to another script.
    for (const char* code : {"function update(e) missing();", "function onUpdate(e) {}", // as Lua calls it
                             "function create() missing();\n"
                             "function update(e) if (controls.BACK) switchState(new ModdedState('own'));"}) {
        SCOPED_TRACE(code);
        write("mods/states/override/MainMenuState.hx", code);
        show(createScreen("MainMenuState"));
        // The sub-screen is broken too, so Back is needed twice: the first press closes it, the
        // second leaves the screen below.
        FlxG::state->openSubState(make<kavo::ModdedSubState>("popup"));
        frame();
        player->press("ESCAPE");
        EXPECT_FALSE(FlxG::state->subState);
        player->press("ESCAPE");
        EXPECT_TRUE(player->until("MainMenuState", 2));
    }

    // Its own way out would only open the same broken screen again, so Back has to lead to the
    // list of mods.
    write("mods/states/own.hx",
          "function create() missing();\n"
          "function updatePost(e) if (controls.BACK) switchState(new ModdedState('own'));");
    show(make<kavo::ModdedState>("own"));
    // A screen takes no keys while the fade runs.
    player->wait(1);
    player->press("ESCAPE");
    EXPECT_TRUE(player->until("ModsMenuState", 2));

    // Those that work lead where they mean to, or else to the main menu.
    write(
        "mods/states/own.hx",
        "import FreeplayState;\nfunction updatePost(e) if (controls.BACK) switchState(new FreeplayState());");
    show(make<kavo::ModdedState>("own"));
    player->wait(1);
    player->press("ESCAPE");
    EXPECT_TRUE(player->until("FreeplayState", 2));
    // This script works but has no way out of its own.
    write("mods/states/own.hx", "function create() {}");
    show(make<kavo::ModdedState>("own"));
    player->wait(1);
    player->press("ESCAPE");
    player->wait(2);
    // The replacement for the main menu from the loop above is still in its folder, so the screen
    // found here is one made with that name.
    EXPECT_EQ(FlxG::state->madeWith[0].text().std(), "MainMenuState"); // of the mod
}

// Lists of listeners take each method once.
TEST_F(ScriptedScreenTest, ListenToWhatTheyHaveListenedToBeforeARest) {
    write("mods/states/own.hx", "FlxG.signals.focusLost.add(FlxG.resetState);");
    show(make<ModdedState>("own"));
    // From here on the listener of the first screen rests: the next loss of focus must not reset
    // anything.
    ScriptCall::restCallbacks();
    const Ref<FlxState> screen = FlxG::state;
    FlxG::signals->focusLost->dispatch();
    frame();
    EXPECT_EQ(FlxG::state, screen);
    // The new screen adds the very same method. If the resting entry counted as present, the add
    // would be dropped and the screen would never be reset.
    show(make<ModdedState>("own"));
    const Ref<FlxState> next = FlxG::state;
    FlxG::signals->focusLost->dispatch();
    frame();
    EXPECT_NE(FlxG::state, next);
}

TEST_F(ScriptedScreenTest, ComeBackWithTheirScript) {
    writeScreen("mods/states/first.hx", "trace('made');");
    writeScreen("mods/states/override/FreeplayState.hx");
    auto pressF8 = [this] {
        player->wait(1); // for the end of the fade
        player->press("F8");
        player->wait(2);
    };
    show(make<ModdedState>("first"));
    show(make<FreeplayState>());
    show(make<ModdedState>("empty"));
    // No script was written for the empty screen, and F8 leads back to the last one that had a
    // script.
    pressF8();
    EXPECT_EQ(ask("script.scriptName"), "mods/states/override/FreeplayState.hx");
    show(make<ModdedState>("first"));
    // Only what the reset itself prints shall count; the first showing has already printed the
    // word.
    traced.clear();
    MusicBeatState::resetState();
    player->wait(2);
    EXPECT_EQ(ask("script.scriptName"), "mods/states/first.hx");
    // Equal first and last positions mean that the word isn't there twice, so the script wasn't
    // loaded a second time for the same reset.
    EXPECT_EQ(traced.find("made"), traced.rfind("made")); // once
    // The engine's own reset doesn't pass through MusicBeatState and must find the script again
    // all the same.
    FlxG::resetState();
    frame();
    EXPECT_EQ(ask("script.scriptName"), "mods/states/first.hx");
    pressF8();
    EXPECT_EQ(ask("script.scriptName"), "mods/states/first.hx");
}

TEST_F(ScriptedScreenTest, TheLastEndingWins) {
    write("mods/states/own.mtt", "trace('mtt');");
    write("mods/states/own.hscript", "trace('hscript');");
    write("assets/states/own.hscript", "trace('game');");
    write("assets/states/own.hx", "trace('hx');");
    // Making the screen is enough to run its scripts. All four run, those of the mod before those
    // of the game and .hx last, and the screen keeps the script that ran last.
    Ref<ModdedState> screen = make<ModdedState>("own");
    EXPECT_EQ(traced,
              "mods/states/own.mtt:1: mtt\nmods/states/own.hscript:1: hscript\nassets/states/own.hx:1: hx\n");
    EXPECT_EQ(screen->script->scriptName, "assets/states/own.hx");
    // The screen was never shown, so no switch will end it.
    screen->destroy();
}

} // namespace
