/*
 * Feeds short scripts to the hscript parser and interpreter and compares the text that comes back.
 * The tables of source and expected text go through check, which hands each row to run, and run
 * builds a new Parser and a new Interp, so no variable or function reaches the next row. A thrown
 * Error becomes a text too, which lets failures stand in the same tables as values. The tests of
 * syntax errors and of allowed types use a Parser directly, since they need its line or the
 * exception itself.
 */
#include "hscript/interp.h"
#include "runtime/error.h"

#include <gtest/gtest.h>

namespace {

using hscript::Interp;
using hscript::Parser;

// Errors from parsing and from running land in the same catch and come back as "error: " plus the
// message, so 5 % 0 gives "error: Mod by 0 Error.". Exceptions of other types pass through to the
// test framework.
String run(const char* code) {
    Ref<Parser> parser = make<Parser>();
    // Several rows carry types or metadata, and a new Parser throws on both until these flags are
    // set.
    parser->allowTypes = parser->allowMetadata = true;
    try {
        return make<Interp>()->execute(parser->parseString(code)).text();
    } catch (const Error& error) {
        return "error: " + error.message;
    }
}

// A row fixes how a value prints, not its type: a number 3 and a text '3' both match "3".
struct Case {
    const char* code;
    const char* result;
};

// EXPECT rather than ASSERT lets the rows after a failed one still run, and the printed source
// tells which row it was.
void check(std::initializer_list<Case> cases) {
    for (const Case& c : cases) EXPECT_EQ(run(c.code).view(), c.result) << c.code;
}

// A hexadecimal literal wraps to 32 bits, so 0xFFFFFFFF is -1, while the decimal 4294901760 keeps
// its value. A comprehension gives a map instead of a list when its body ends in key => value,
// even inside a block. One with while collects the value of its body, here n-- before the
// decrement, hence 3, 2, 1.
TEST(Script, Literals) {
    // The two rows with #if expect cpp and desktop to be set and web and js not to be. In the
    // second, desktop holds, so the branch for cpp is skipped although cpp holds as well, and the
    // + 5 after #end joins the 1 that was kept: 6.
    check({
        {"1_000 + 0x1F", "1031"},
        {"0xFFFFFFFF", "-1"},
        {"4294901760", "4294901760"},
        {"-2147483648", "-2147483648"},
        {".5 + 1e3 + 2.5e-1 + 1.", "1001.75"},
        {R"("tab\t\x41\u00e9\u{266A}\\")", "tab\tAé♪\\"},
        {"var name = 'Kim', lives = 3; 'Hi $name, ${lives > 1 ? '${lives} lives' : 'one life'} for $$5'",
         "Hi Kim, 3 lives for $5"},
        {"[1, [2.5, null], 'x', true,]", "[1,[2.5,null],x,true]"},
        {"['a' => 1, 'b' => 2]", "[a => 1, b => 2]"},
        {"{x: 1, 'y z': {}}", "{x: 1, y z: {}}"},
        {"var m:Map<String, Int> = []; m['k'] = 5; m", "[k => 5]"},
        {"[for (i in 0...5) if (i % 2 == 0) i * i]", "[0,4,16]"},
        {"[for (i in 0...3) for (j in 0...i) '$i$j']", "[10,20,21]"},
        {"[for (i in 0...3) { var square = i * i; 'n$i' => square; }]", "[n0 => 0, n1 => 1, n2 => 4]"},
        {"var n = 3; [while (n > 0) n--]", "[3,2,1]"},
        {"'A'.code + 'ö'.code", "311"},
        {"#if web 1 #elseif (cpp && !web) #if (web || js) 2 #else 3 #end #else 4 #end", "3"},
        {"#if desktop 1 #if web 2 #end #elseif cpp 3 #else 4 #end + 5", "6"},
        {"/* one */ 1 // two\n + /* three\n */ 2", "3"},
    });
}

// Ints are 32 bits wide and wrap, so 65536 * 65536 is 0, and a shift count is taken modulo 32, so
// 1 << 33 is 1 << 1. Modulo by zero throws for two Ints but gives NaN once a Float takes part. The
// bit operators share one level: 5 & 3 is 1, | 8 makes 9, ^ 1 makes 8, where the levels of C++
// would give 9.
TEST(Script, Operators) {
    // Operands are read from left to right, and a value once read is not changed by what follows:
    // a + (a = 1) with a = 5 is 6. The index in a[i++] += 10 is evaluated once, or i would skip an
    // element. The backslash in ?\?= keeps C++ before C++17 from reading the three characters as
    // the trigraph for #.
    check({
        {"2 + 3 * 4 % 3", "5"}, // % binds tighter than *
        {"7 / 2", "3.5"},
        {"6 / 2", "3"},
        {"2147483647 + 1", "-2147483648"},
        {"65536 * 65536", "0"},
        {"-7 % 3", "-1"},
        {"-7.5 % 2", "-1.5"},
        {"5.0 % 0", "NaN"},
        {"var zero = 0; 5 % zero", "error: Mod by 0 Error."},
        {"5 % 0", "error: Mod by 0 Error."},
        {"1 << 33", "2"},
        {"-16 >> 2", "-4"},
        {"-1 >>> 28", "15"},
        {"var a = 256; a >>= 2; a >>>= 1; a <<= 3; a |= 3; a &= ~1; a ^= 8; a", "266"},
        {"5 & 3 | 8 ^ 1", "8"}, // one level, from the left
        {"1 + 2 == 3 && !(2 > 3) || false", "true"},
        {"1 < 2 == true", "true"},
        {"'b' > 'a' && 'a' >= 'a' && 'Z' < 'a'", "true"},
        {"1 == 1.0", "true"},
        {"null == 0", "false"},
        {"null + 1", "1"},
        {"'a' + 1 + 2.5 + null + true", "a12.5nulltrue"},
        {"1 + 2 + 'a'", "3a"},
        {"null ?? null ?? 5", "5"},
        {"var a = null; a ?\?= 3; a ?\?= 4; a", "3"},
        {"var a = 0; var b = a++ + ++a; [a, b]", "[2,2]"},
        {"var a = [1, 2]; var i = 0; a[i++] += 10; a[i] -= 1; a", "[11,1]"},
        {"var a = 5; a = a + (a = 1); a", "6"},
        {"function f() { var a = 5; a = a + (a = 1); var b = 2; b -= b++; return [a, b, a + a++]; } f()",
         "[6,0,12]"},
        {"true ? 1 : false ? 2 : 3", "1"},
        {"var x; var y = x = 3; x + y", "6"},
        {"5 is Int && 5 is Float && !(5 is String) && !(null is Int) && 'a' is String && [] is Array",
         "true"},
        {"cast(5, Int) + cast 2", "7"},
        {"cast('a', Int)", "error: Class cast error"},
        {"(3 : Int) + 1", "4"},
        {"'x'.length", "1"},
        {"~5", "-6"},
        {"-(-5)", "5"},
    });
}

// A loop over a map goes through the keys it had at the start. Otherwise writing m[k + 10] inside
// it would add key 21 for 11, then 31, without end. A block or an if gives its last value as the
// result, a for loop gives null, and a return outside a function ends the script with its value.
TEST(Script, ControlFlow) {
    check({
        {"var s = 0; for (i in 0...10) { if (i == 3) continue; if (i == 6) break; s += i; } s", "12"},
        {"var s = ''; for (a in ['x', 'y']) for (b in 0...2) s += a + b; s", "x0x1y0y1"},
        {"var s = ''; for (k => v in ['a' => 1, 'b' => 2]) s += k + v; for (i => v in ['c']) s += i + v; s",
         "a1b20c"},
        {"var list = [1, 2, 3]; for (x in list) if (x < 3) list[x + 2] = x * 10; list", "[1,2,3,10,20]"},
        {"var m = [1 => 'a', 2 => 'b']; for (k => v in m) m[k + 10] = v; m",
         "[1 => a, 2 => b, 11 => a, 12 => b]"},
        {"var i = 0; while (true) if (++i > 4) break; i", "5"},
        {"var i = 10; do i++ while (i < 5); i", "11"},
        {"var i = 0; do { i++; if (i == 2) continue; } while (i < 5); i", "5"},
        {"var x = if (1 > 2) 'a' else if (2 > 1) 'b' else 'c'; x", "b"},
        {"if (false) 1", "null"},
        {"{ var a = 1; a + 1; }", "2"},
        {"var r = {}; r.a = 1; r", "{a: 1}"},
        {"for (i in 0...3) i", "null"},
        {"for (i in null) i", "error: Null Object Reference"},
        {"var f = 1; { var f = 2; f = 3; } f", "1"},
        {"if (true) trace; else 5; 1", "1"},
        {"return 3; 4", "3"},
        {"", "null"},
    });
}

// A bare name in a case compares with a variable that already exists: x is 3, so 7 falls through
// to 'another'. With a guard the same name takes the switched value instead, which is why case x
// if (x > 5) gives 7.
TEST(Script, Switch) {
    // A break inside a switch leaves the loop around it: 0 + 1 + 2 is 3, while going on to i = 4
    // would give 7. A default written first still gives way to a later case that matches. In [x,
    // 1] | [1, x] the first pattern fails on the 2, and x has to come from the second.
    check({
        {"switch ('b') { case 'a': 1; case 'b', 'c': 2; default: 3; }", "2"},
        {"var x = switch 9 { case 1 | 2: 'low'; case n if (n > 5): 'high $n'; case _: 'other'; }; x",
         "high 9"},
        {"switch (5) { case 1: 1; }", "null"},
        {"var x = 3; switch (7) { case x if (x > 5): x; case _: 'small'; }", "7"},
        {"var x = 3; switch (7) { case x: 'the same'; case _: 'another'; }", "another"},
        {"import haxe.Exception; try { throw new Exception('no'); } catch (e:Exception) e.message", "no"},
        {"var five = 5; switch (4) { case five: 'five'; default: 'no'; }", "no"},
        {"var s = 0; for (i in 0...5) switch (i) { case 3: break; default: s += i; } s", "3"},
        {"switch [1, 'x'] { case [2, _]: 'a'; case [n, 'x']: 'b$n'; case _: 'c'; }", "b1"},
        {"switch ({kind: 'hold', length: 4}) { case {kind: 'tap'}: 0; case {kind: 'hold', length: l}: l; }",
         "4"},
        {"switch ([1, 2]) { case [x, 1] | [1, x]: x; }", "2"},
        {"switch ('hello') { case _.length => 5: 'five'; default: 'no'; }", "five"},
        {"switch (null) { case {a: 1}: 1; case null: 2; }", "2"},
        {"switch (-1) { case -1: 'minus'; default: 'no'; }", "minus"},
        {"switch (2) { default: 'd'; case 2: 'two'; }", "two"},
    });
}

// A null argument takes the default, so add(1, null, 3) is 1 + 10 + 3, and surplus arguments are
// dropped. An arrow function gives the value of its block, but a named function without return
// gives null. Closures made in a loop own their i: raising the first one's leaves the others at 1
// and 2.
TEST(Script, Functions) {
    // A function can be called above its declaration, yet the declaration also takes its name over
    // from an earlier var, so late() gives 1 and not an error about 5. Recursion 40000 levels deep
    // has to finish, while endless recursion has to end as an Error. Types are parsed but not
    // enforced: f is declared to return a function and returns 1.
    check({
        {"function add(a, b = 10, ?c) return a + b + (c == null ? 0 : c); [add(1), add(1, 2), add(1, null, "
         "3), add(1, 2, 3, 4)]",
         "[11,3,14,6]"},
        {"function sum(first:Int, ...rest:Int) { for (r in rest) first += r; return first; } [sum(1), sum(1, "
         "2, 3)]",
         "[1,6]"},
        {"var double = x -> x * 2; var pair = (a, b) -> { var s = a + b; s; }; pair(double(2), 3)", "7"},
        {"function quiet() { 5; } quiet()", "null"},
        {"var made = [for (i in 0...3) () -> i++]; made[0](); [made[0](), made[1](), made[2]()]", "[1,1,2]"},
        {"function counter() { var n = 0; return {up: () -> ++n, get: function() return n}; } var c = "
         "counter(); c.up(); c.up(); c.get()",
         "2"},
        {"function outer() { function fact(n) return n < 2 ? 1 : n * fact(n - 1); return fact(5); } outer()",
         "120"},
        {"var three = late(2); function late(x) return x + 1; three", "3"},
        {"var late = 5; function late() return 1; late()", "1"},
        {"(function(x) return x + 1)(2)", "3"},
        {"function f(a, b) return '$a$b'; var g = f.bind(1); g(2)", "12"},
        {"function f() { var text = 'a'; var add = () -> text += 'b'; add(); add(); return text; } f()",
         "abb"},
        {"function f(x) { x.y = 5; } var r = {y: 1}; f(r); r.y", "5"},
        {"function f(n) { if (n == 0) return 0; return f(n - 1); } f(40000)", "0"},
        {"function f() return f() + 1; f()", "error: Stack overflow"},
        {"private static inline function f<T:Int>(x:Array<Map<String, Int>>):(Int, String)->Void return 1; "
         "f()",
         "1"},
        {"@:keep function f(@:nothing x) return @:here(1) x; f(2)", "2"},
        {"5(1)", "error: 5 is not a function"},
        {"nothing()", "error: Unknown variable: nothing"},
        {"var f = null; f()", "error: Null Object Reference"},
    });
}

// Writing past the end of a list fills the gap with null, and reading outside of it gives null. A
// missing field is null as well, but a field of null itself throws. After ?. on null the rest of
// the chain is skipped, so n?.x.y.z does not fail at .y, and an assignment through it does
// nothing.
TEST(Script, Members) {
    check({
        {"var r = {a: {b: [1, 2]}}; r.a.b[1] += 3; r.a.b[5] = 1; r", "{a: {b: [1,5,null,null,null,1]}}"},
        {"({a: 1}).missing", "null"},
        {"var n = null; n.x", "error: Null Object Reference"},
        {"var n = null; n.x = 1", "error: Null Object Reference"},
        {"var n = null; n[0]", "error: Null Object Reference"},
        {"var n = null; [n?.x, n?.x.y.z, n?.f(1 / 0), {a: 1}?.a]", "[null,null,null,1]"},
        {"var r = {n: null}; r.n?.x = 5; r.n?.f(); r", "{n: null}"},
        {"var r = {x: 1}; r.x++; --r.x; r.x *= 5; [r.x++, r.x]", "[5,6]"},
        {"var m = new Map<Int, String>(); m[1] = 'a'; m[2]", "null"},
        {"[1, 2][-1]", "null"},
    });
}

// A catch with a type that does not fit lets the value go on to the next catch or the next try
// outside, while a type the interpreter does not know catches what comes. In f(9000) each level
// passes through map, so script calls and library calls alternate on the way down and each level
// adds 1.
TEST(Script, Errors) {
    check({
        {"try { throw 'no'; } catch (e:Dynamic) 'caught ' + e", "caught no"},
        {"try { var n = null; n.x(); } catch (e) e.message", "Null Object Reference"},
        {"try throw {code: 5} catch (e:String) 'text' catch (e:Dynamic) e.code", "5"},
        {"var log = ''; try { try throw 1 catch (e:String) log += 'inner'; } catch (e:Int) log += 'outer' + "
         "e; log",
         "outer1"},
        {"function f(n) { if (n == 0) throw 'deep'; f(n - 1); } try f(100) catch (e) 'got $e'", "got deep"},
        {"function f(n) return n == 0 ? 0 : 1 + [n - 1].map(f)[0]; f(9000)", "9000"},
        {"for (i in 0...3) try { if (i == 1) throw i; } catch (e) return 'at $e'", "at 1"},
        {"try throw 1 catch (e:haxe.Exception) 'any'", "any"},
        {"try throw 1 catch (e:UnknownType) 'any'", "any"},
        {"try throw new haxe.Exception('new') catch (e) e.message + e.toString()", "newnew"},
        {"throw 'out'", "error: out"},
        {"var x = try 5 % 0 catch (e) -1; x", "-1"},
    });
}

// The first row adds 2, 3 and 16. Maps keep the order of insertion, so the keys come out as b, a.
// The calls to matched read the groups of the last match and need that call first. A variable of
// the script hides a library class of the same name.
TEST(Script, StandardLibrary) {
    check({
        {"Math.floor(2.7) + Std.int(Math.PI) + Std.parseInt('0x10')", "21"},
        {"haxe.Json.parse('{\"a\": [1, 2.0]}').a", "[1,2]"},
        {"using StringTools; ' x '.trim().lpad('0', 3) + 'abc'.startsWith('ab')", "00xtrue"},
        {"var r = ~/(\\w+)\\/(\\d)/i; r.match('a Song/7') ? r.matched(1) + r.matched(2) : 'no'", "Song7"},
        {"var list = [3, 1, 2]; list.sort((a, b) -> b - a); list.map(x -> x * 2).join('-')", "6-4-2"},
        {"Reflect.callMethod(null, Math.max, [2, 5])", "5"},
        {"[for (key in ['b' => 1, 'a' => 2].keys()) key]", "[b,a]"},
        {"var it = [1, 2].iterator(); var sum = 0; while (it.hasNext()) sum += it.next(); sum", "3"},
        {"Type.getClassName(Type.getClass('')) + (Type.getClass([]) == Array)", "Stringtrue"},
        {"var Math = {floor: x -> 'mine'}; Math.floor(1)", "mine"},
    });
}

// The expected length is 200000 times 4 letters plus 1088890 digits for the numbers 0 to 199999.
// No clock is read here, so copying shows as a very long run and not as a failed comparison.
TEST(Script, BuildsTextsInLinearTime) { // a copy for each addition would take minutes
    // In the second form the text is the leftmost operand of two additions and is then assigned to
    // itself, so both additions have to extend it in place.
    const char* ways[] = {"text += 'line' + i;", "text = text + 'line' + i;"};
    for (String way : ways) {
        String loop = "for (i in 0...200000) " + way;
        // The same loop runs on a variable of the script, on a local of a function and on a local
        // that a closure has captured.
        EXPECT_EQ(run(("var text = ''; " + loop + " text.length").c_str()), "1888890");
        EXPECT_EQ(run(("function f() { var text = ''; " + loop + " return text.length; } f()").c_str()),
                  "1888890");
        EXPECT_EQ(run(("function f() { var text = ''; (() -> { " + loop + " })(); return text.length; } f()")
                          .c_str()),
                  "1888890");
    }
}

// The line is where the maintainer of a script has to look: a missing ";" is reported on the line
// that lacks it, not on that of the next word, and an unclosed comment on the line that opens it.
// A missing "#end" is reported where the source ends. A function body inside a loop starts anew,
// so break is refused there.
TEST(Script, SyntaxErrorsTellTheLine) {
    const struct {
        const char* code;
        int line;
        const char* text;
    } cases[] = {
        {"var a = 1;\nvar b = ;", 2, "Unexpected \";\""},
        {"var a = 1\nvar b = 2;", 1, "Missing \";\""},
        {"foo(1,\n2", 2, "Unexpected end of the script, expected \",\""},
        {"class Foo {}", 1, "A script can't declare a class"},
        {"\n\n'abc", 3, "Unclosed text"},
        {"/* a\n\n", 1, "Unclosed comment"},
        {"5 = 6;", 1, "This can't be assigned to"},
        {"break;", 1, "\"break\" outside of a loop"},
        {"for (i in 0...5) { function() break; }", 1, "\"break\" outside of a loop"},
        {"function f() { static var n = 0; }", 1, "A local can't be static in a script"},
        {"1;\n#if cpp\n2;", 3, "Missing \"#end\""},
        {"#if (haxe > 4) 1; #end", 1, "A condition can only test names"},
        {"\n#else", 2, "Unexpected \"#else\""},
        {"'a ${1 +} b'", 1, "Unexpected \")\""},
        {"if (x) { \n 1; ", 2, "Unexpected end of the script, expected \"}\""},
        {"1 $ 2", 1, "Unexpected character \"$\""},
        {"var é = 1;", 1, "Unexpected character \"é\""},
        {"f(...list)", 1, "A list can't be spread over arguments; use Reflect.callMethod"},
    };
    for (const auto& c : cases) {
        // Made outside the try, because the handler still reads the line from it after the throw.
        Ref<Parser> parser = make<Parser>();
        try {
            parser->parseString(c.code, "mod.hx");
            // Reached only if the source was parsed without an error, which would otherwise pass
            // unnoticed.
            ADD_FAILURE() << "accepted: " << c.code;
        } catch (const Error& error) {
            EXPECT_EQ(parser->line, c.line) << c.code;
            // The name given to parseString opens the message, as in: mod.hx:1: Missing ";"
            EXPECT_EQ(error.message.std(), "mod.hx:" + std::to_string(c.line) + ": " + c.text);
        }
    }
}

// Both permissions are off in a new Parser. The same object is used again after two failed
// sources, so an error must leave nothing behind that disturbs the next parse.
TEST(Script, TypesAndMetadataHaveToBeAllowed) {
    Ref<Parser> parser = make<Parser>();
    EXPECT_THROW(parser->parseString("var a:Int = 1;"), Error);
    EXPECT_THROW(parser->parseString("@:keep var a = 1;"), Error);
    parser->allowTypes = parser->allowMetadata = true;
    // The >>>= here has to be split into three closing brackets and an assignment, although it is
    // an operator of its own elsewhere.
    EXPECT_NO_THROW(parser->parseString("@:keep var a:Null<Array<Array<Int>>>= 1; typedef Foo = {x:Int};"));
}

// Recursion over such sources would exhaust the native stack and end the process, so depth has to
// be limited and reported as an Error, which run turns into text.
TEST(Script, DeepNestingIsAnErrorAndNoCrash) {
    // A pair with an empty second half nests by prefixes alone, and one with an empty first half
    // grows a chain behind the 1, as in 1.x.x.x.
    const std::pair<const char*, const char*> levels[] = {
        {"(", ")"},
        {"[", "]"},
        {"{", "}"},
        {"-", ""},
        {"f(", ")"},
        {"if (a) ", ""},
        {"x -> ", ""},
        {"a + ", ""},
        {"'${", "}'"},
        {"a[", "]"},
        {"{a: ", "}"},
        {"", ".x"},
        {"", " + a"},
        {"", "()"},
        {"function() ", ""},
        {"!", ""},
        {"switch (1) { case 1: ", "}"},
        {"for (i in a) ", ""},
        {"a = ", ""},
        {"a ? b : ", ""},
        {"cast ", ""},
        {"return ", ""},
    };
    for (const auto& [open, close] : levels) {
        std::string code;
        for (int i = 0; i < 100000; ++i) code += open;
        code += "1";
        for (int i = 0; i < 100000; ++i) code += close;
        EXPECT_TRUE(run(code.c_str()).contains("nested too deeply")) << open << close;
    }
}

} // namespace
