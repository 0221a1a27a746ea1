/*
 * Runs small script programs through Interp and checks results, reported lines, imports, errors,
 * memory and rights. The fixture makes one interpreter for each test and a new parser for each
 * run, so definitions made by one run are there for the next and for callMethod(). Native
 * functions put into variables play the part of the game, which calls back into scripts. Errors
 * leave run() as exceptions, while the position stays readable afterwards.
 */
#include "hscript/interp.h"

#include "hscript/machine.h"
#include "lime/app/Application.h"
#include "openfl/Lib.h"
#include "platform/headless_host.h"
#include "platform/log.h"
#include "runtime/reflect.h"
#include "runtime/script_call.h"
#include "runtime/std/Process.h"

#include <gtest/gtest.h>

namespace {

using hscript::Interp;
using hscript::Parser;

std::string logged; // every line since the test began

class Interpreter : public testing::Test {
  protected:
    void SetUp() override {
        logged.clear();
        // Each line ends with a break, so tests can count messages by counting breaks.
        platform::setLogListener([](std::string_view line) { logged += std::string(line) + "\n"; });
    }
    void TearDown() override { platform::setLogListener(nullptr); }

    Value run(const char* code, const char* file = "mods/song.hx") {
        Ref<Parser> parser = make<Parser>();
        parser->allowTypes = true;
        return interp->execute(parser->parseString(code, file));
    }
    std::string errorOf(const char* code) {
        try {
            run(code);
            return "no error";
        } catch (const Error& error) {
            // The position is read after the exception has left the interpreter, which must
            // therefore leave it where the error happened.
            return error.message.std() + " at " + std::to_string(line());
        }
    }
    int line() const { return interp->posInfos().get("lineNumber", -1); }

    Ref<Interp> interp = make<Interp>();
};

TEST_F(Interpreter, KeepsWhatProgramsDefine) {
    // The script's own function of this name has to replace it in the next run.
    interp->variables.set("update", Function([] { return "native"; }));
    EXPECT_EQ(interp->callMethod("update").text(), "native");
    // Neither beats nor made is local to the function: made is set without var and becomes a
    // variable of the interpreter. The calls add up as 1 + 2 = 3, then 10 + 1 = 11 once beats is
    // set from outside, then 11 + 5 = 16.
    run("var beats = 1; function update(elapsed) { beats += elapsed; made = beats; return beats; }");
    EXPECT_EQ(interp->callMethod("update", {2}).text(), "3");
    // The name is put together at run time, to show that variables are found by their text and not
    // by a shared literal.
    interp->variables.set(String("be") + "ats", 10);
    EXPECT_EQ(interp->callMethod("update", {1, "surplus"}).text(), "11");
    EXPECT_EQ(interp->variables.get("made").text(), "11");
    EXPECT_EQ(run("update(5)").text(), "16");
    interp->variables.remove("beats");
    EXPECT_THROW(interp->callMethod("update", {1}), Error);
    EXPECT_EQ(logged, "");
    // A missing function and a variable that is no function both give null and one line in the log
    // instead of an exception.
    EXPECT_TRUE(interp->callMethod("nothing").isNull());
    EXPECT_TRUE(interp->callMethod("made").isNull());
    EXPECT_EQ(std::count(logged.begin(), logged.end(), '\n'), 2);
}

TEST_F(Interpreter, KeepsDefinitionsMadeBeforeAnError) {
    EXPECT_THROW(run("function first() return 1; var second = 2; throw 'x'; var third = 3;"), Error);
    EXPECT_EQ(interp->callMethod("first").text(), "1");
    EXPECT_TRUE(interp->variables.exists("second"));
    EXPECT_FALSE(interp->variables.exists("third"));
}

TEST_F(Interpreter, TellsTheLineOfErrors) {
    const std::pair<const char*, const char*> cases[] = {
        {"var a = 1;\nvar b = null;\nb.x", "Null Object Reference at 3"},
        {"function f()\n{\n  var n = null;\n  n.go(1,\n 2);\n}\nf();", "Null Object Reference at 4"},
        {"var list = [\n1,\n2 % 0\n]", "Mod by 0 Error. at 3"},
        {"for (i in 0...5)\n  if (i == 3)\n    throw 'i$i';", "i3 at 3"},
        {"try {\n throw 1;\n} catch (e) {\n throw 'second'; }", "second at 4"},
        {"var x = 1\n  + unknown;", "Unknown variable: unknown at 2"},
        {"[1].map(function(x) {\n throw 'inside'; });", "inside at 2"},
    };
    for (const auto& [code, message] : cases) EXPECT_EQ(errorOf(code), message) << code;
    // After a run that ends well no position is left over.
    run("1");
    EXPECT_EQ(line(), 0);
    EXPECT_EQ(interp->posInfos().get("fileName", ""), "");
}

TEST_F(Interpreter, KnowsThePositionWhileNativeCodeRuns) {
    std::string lines;
    interp->variables.set("here", Function([&] { lines += std::to_string(line()) + " "; }));
    // As a game function does it that runs hooks and reports their errors.
    interp->variables.set("hook", Function([&](String name) {
                              try {
                                  interp->callMethod(name);
                              } catch (const Error&) {
                                  lines += "failed at " + std::to_string(line()) + " ";
                              }
                          }));
    run("here();\nfunction good() {\n here();\n}\nfunction bad() {\n throw 1;\n}\n"
        "hook('good');\nhere();\nhook('bad');\nhere();");
    // The 9 and 11 show that the caller's position returns after a hook, even one that failed.
    // Inside the catch it is still 6, the line of the throw, so the game can report it.
    EXPECT_EQ(lines, "1 3 9 failed at 6 11 ");
}

TEST_F(Interpreter, Traces) {
    run("trace('a', 1.0, [null]);\nfunction f() trace({x: 1});\n\nf();");
    // The file goes without its folder, and 1.0 is printed as 1.
    EXPECT_EQ(logged, "song.hx:1: a, 1, [null]\nsong.hx:2: {x: 1}\n");
}

TEST_F(Interpreter, Imports) {
    platform::HeadlessHost host;
    platform::setHost(&host);
    // Creating an application below replaces the current one. It needs a window because a failed
    // import is told to the player in a message.
    Ref<lime::app::Application> application = lime::app::Application::current;
    make<lime::app::Application>()->window = make<lime::ui::Window>();
    run("import zoo.Dog;\nimport zoo . Dog;\nimport no.Such;\nimport zoo.Animal as Beast;\n"
        "import zoo.Mood; package some.where;");
    // Put back before the checks: the host is local, and a failing ASSERT would leave the test
    // early.
    lime::app::Application::current = openfl::Lib::application = application;
    platform::setHost(nullptr);
    EXPECT_EQ(logged.substr(0, logged.find('\n')),
              "song.hx:2: Class Dog already exists in the current script!");
    ASSERT_EQ(host.messages.size(), 1u);
    EXPECT_EQ(host.messages[0].title, "Haxe script error");
    EXPECT_EQ(host.messages[0].text, "Class / Enum at no.Such does not exist.");
    EXPECT_EQ(run("new Dog().name + new Beast('cat').name + new zoo.Animal().legs").text(), "dogcat4");
    EXPECT_EQ(run("switch (new Dog().mood) { case Wild: 1; case Calm: 2; }").text(), "2");
    EXPECT_EQ(run("Mood.Wild == zoo.Mood.Wild").text(), "true");
    EXPECT_EQ(run("new Dog() is Beast && !(new Beast() is Dog)").text(), "true");
    EXPECT_EQ(errorOf("new Nothing()"), "Class Nothing does not exist at 1");
    EXPECT_EQ(errorOf("no.Such.thing"), "Unknown variable: no at 1");
    // Capitalised names after a dot are plain fields here, not types: 1 + 4 gives 5 and 2 - 1
    // gives 1.
    EXPECT_EQ(run("var pet = {ID: 1, Size: {X: 2}}; pet.ID += 4; pet.Size.X--; [pet.ID, pet.Size.X]").text(),
              "[5,1]");
}

TEST_F(Interpreter, ReachesMembersOfTheGame) {
    // speed reads 30 after 3 was assigned, so access runs through the class's own accessors. legs
    // starts at 4, and spot.x is changed inside a nested object.
    EXPECT_EQ(run("import zoo.*; var d = new Dog(); d.speed = 3; d.legs += 1; d.spot.x -= 2; [d.speed, "
                  "d.legs, d.spot.x]")
                  .text(),
              "[30,5,-2]");
    EXPECT_EQ(run("Animal.doubled = 14; d.speak(2) + Animal.join('a', 1) + Animal.doubled").text(),
              "wuff2a114");
    // The closure looks at d when it is called, not when it is made, so it gives 9.
    EXPECT_EQ(run("d.onCall = () -> d.legs; d.legs = 9; d.onCall()").text(), "9");
    EXPECT_EQ(run("using zoo.Animal; 'x'.join(5)").text(), "x5");
    EXPECT_EQ(errorOf("d.legz = 1"), "Invalid field:legz at 1");
    EXPECT_EQ(errorOf("d.fly()").substr(0, 8), "There is");
    // Removing without the second argument leaves a gap, which the loop passes over. With true the
    // list shrinks under the running loop, and still neither of the two remaining members is
    // missed.
    EXPECT_EQ(run("import flixel.group.FlxTypedGroup; var group = new FlxTypedGroup(); var count = 0;"
                  "for (i in 0...3) group.add(new flixel.FlxBasic()); group.remove(group.members[1]);"
                  "for (member in group) { group.remove(member, true); count++; } count")
                  .text(),
              "2");
    run("d = null; group = null;");
}

TEST_F(Interpreter, RunsProgramsOfItsOwnWhileRunning) {
    interp->variables.set("eval", Function([&](String code) { return run(code.c_str()); }));
    // The inner program sees the interpreter's variables but not the locals of f. So the outer x
    // goes from 1 to 2 and y copies it, while the local x stays 5.
    EXPECT_EQ(
        run("var x = 1; function f() { var x = 5; eval('x = x + 1; var y = x;'); return x; } [f(), x, y]")
            .text(),
        "[5,2,2]");
    EXPECT_EQ(run("try eval('\\n\\nthrow 1') catch (e) 'caught $e'").text(), "caught 1");
}

TEST_F(Interpreter, HandlesErrorsOfCallbacks) {
    std::string handled;
    // The handler is for calls from native code with no one to catch: there the error goes to it
    // and the caller gets null. callMethod() throws instead, and a script's own try around map
    // comes first, so handled doesn't grow any further.
    interp->handleErrors(
        [&](Value error) { handled += error.text().std() + " at " + std::to_string(line()) + " "; });
    run("function f() {\n throw 'late'; }\nfunction g() return try [1].map(f) catch (e) 'caught';");
    Function callback = interp->variables.get("f").to<Function>(); // as a timer holds it
    EXPECT_TRUE(callback().isNull());
    EXPECT_EQ(handled, "late at 2 ");
    EXPECT_THROW(interp->callMethod("f"), Error);
    EXPECT_EQ(interp->callMethod("g").text(), "caught");
    EXPECT_EQ(handled, "late at 2 ");
}

TEST_F(Interpreter, EndlessRecursionThroughTheGameIsAnError) {
    // Each round passes through native code, so the depth must be limited across both kinds of
    // call. Otherwise the program's own stack would run out.
    interp->variables.set("again", Function([&] { interp->callMethod("f"); }));
    run("function f() again();");
    EXPECT_THROW(interp->callMethod("f"), Error);
    // The depth has been wound back, so the interpreter goes on working.
    EXPECT_EQ(run("1 + 1").text(), "2");
}

TEST_F(Interpreter, CanBeStopped) {
    interp->variables.set("stop", Function([] { ScriptCall::mustEnd = true; }));
    for (const char* loop :
         {"while (true) {}", "for (i in 0...2000000000) {}", "function f() { f(); f(); } f();"}) {
        // Each endless loop sits in a try inside another endless loop: a script must not be able
        // to catch the order to stop and carry on.
        std::string code = "stop(); while (true) try { " + std::string(loop) + " } catch (e) {}";
        EXPECT_EQ(errorOf(code.c_str()), "the script took too long at 1");
    }
    // The order ends with the run it stopped, and later programs aren't affected.
    EXPECT_EQ(run("[for (i in 0...3) i]").text(), "[0,1,2]");
}

TEST_F(Interpreter, EndsAfterItsLastCall) {
    // Destroys the interpreter while f is still running on it. The call must finish with its
    // variables intact, so x becomes 2. Afterwards they are gone, and a function kept from before
    // gives null.
    interp->variables.set("close", Function([&] { interp->destroy(); }));
    run("var x = 1; function f() { close(); x++; return x; } function g() return x;");
    Value kept = interp->variables.get("g");
    EXPECT_EQ(interp->callMethod("f").text(), "2");
    EXPECT_EQ(interp->variables.size(), 0);
    EXPECT_TRUE(kept.to<Function>()().isNull());
}

TEST_F(Interpreter, LeavesNothingBehind) {
    // Clears earlier leftovers first, so that the count covers this test alone.
    Object::freeUnused();
    int before = Object::living;
    // A variable of the same name as the package must not get in the way of the import.
    interp->variables.set("zoo", nullptr);
    // Builds circles on purpose: dog holds loop through onCall, and loop holds dog and itself.
    // fails() leaves by an error while its locals still hold objects.
    run("import zoo.Dog; var pet = new Dog();"
        "function keep() { var dog = new Dog(); var loop = null; loop = () -> [dog, loop]; dog.onCall = "
        "loop; pet.onCall = keep; }"
        "keep(); keep();"
        "function fails(dog) { var other = [new Dog(), dog]; for (x in other) x.name.y.z; }");
    EXPECT_THROW(run("fails(new Dog())"), Error);
    EXPECT_GE(Object::living, before + 3);
    interp = nullptr;
    Object::freeUnused();
    // One fewer than before, because the interpreter itself was counted then.
    EXPECT_EQ(Object::living, before - 1);
}

TEST_F(Interpreter, WhatOnlyCirclesHoldIsFreed) {
    run("import zoo.Dog; function f(x) {}");
    const auto living = [] {
        Container::freeCircles();
        Object::freeUnused();
        return Object::living;
    };
    const int before = living();
    // Each snippet makes an x that reaches itself in a different way: through a record, an array,
    // a map, bound arguments and a closure.
    for (const char* code : {"{dog: new Dog()}; x.self = x;", "[new Dog()]; x.push([x]);",
                             "['dog' => new Dog()]; x['self'] = x;", "{dog: new Dog()}; x.f = f.bind(x);",
                             "{dog: new Dog()}; x.f = () -> x;"}) {
        Value held = run(("function make() { var x = " + std::string(code) + " return x; } make()").c_str());
        // While held still points to it, the circle must survive the collection; dropping that
        // last outside reference frees it.
        EXPECT_GT(living(), before) << code;
        held = nullptr;
        EXPECT_EQ(living(), before) << code;
    }
}

TEST_F(Interpreter, StartsProgramsOnlyWhenAllowed) {
    // Made before programs are allowed. A function keeps the rights it was made with, so it is
    // still refused below, after permission has been given and the player agrees.
    Value start = run("function() return Sys.command('true')");
    EXPECT_EQ(errorOf("Sys.command('true')"), "This script is not allowed to start programs at 1");
    interp->allowPrograms();
    // Permission for the script isn't enough: the player is asked as well and can refuse.
    sys::io::Process::playerAllows = [](const String&) { return false; };
    EXPECT_EQ(errorOf("Sys.command('false')"), "The player doesn't want this program to start: false at 1");
    sys::io::Process::playerAllows = [](const String&) { return true; };
    EXPECT_THROW(start.to<Function>()(), Error);
    // The system's test command ends with 0 for a text that isn't empty.
    EXPECT_EQ(run("function allowed() return Sys.command('test', ['1']); allowed()"), Value(0));
    {
        // Code defined while these rights are in force stays a script's, even in an interpreter
        // that may start programs. It is refused both when an allowed program calls it and when
        // the game does.
        ScriptRights stranger(ScriptRights::Of::Script);
        run("function planted() return Sys.command('true');");
    }
    EXPECT_THROW(run("planted()"), Error);
    EXPECT_THROW(interp->callMethod("planted"), Error);
}

} // namespace
