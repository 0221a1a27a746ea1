/*
 * Turns JSON text into values in one pass. Reader moves `at` towards `end`: value() picks a method
 * by the next character, and record() and list() call it again, one level deeper, for what they
 * hold. next() looks without taking, and take() moves on only after a match. The first error
 * leaves through fail(), so no half-read value is returned.
 */
#include "runtime/error.h"
#include "runtime/script_call.h"
#include "runtime/std/Json.h"

#include <algorithm>
#include <charconv>

namespace {

// Holds pointers into the text instead of a copy, so the text must outlive the reader.
class Reader {
  public:
    explicit Reader(std::string_view text) : start(text.begin()), at(start), end(text.end()) {
        if (text.starts_with("\xEF\xBB\xBF")) at += 3;
    }

    Value document() {
        Value result = value(0);
        skipBlanks();
        if (at != end) fail("more text after the end");
        return result;
    }

  private:
    void skipBlanks() {
        while (at != end && (*at == ' ' || *at == '\n' || *at == '\t' || *at == '\r')) ++at;
    }
    char next() { // after white space; 0 at the end
        skipBlanks();
        return at == end ? 0 : *at;
    }
    bool take(char wanted) {
        if (next() != wanted) return false;
        ++at;
        return true;
    }

    Value value(int depth) {
        // Each level is a recursive call, so without a limit deeply nested text could use up the
        // stack.
        if (depth > haxe::Json::DEEPEST) fail("too many levels");
        ScriptCall::attend();
        switch (next()) {
        case '{': return record(depth);
        case '[': return list(depth);
        case '"': return text();
        case 't': return word("true", true);
        case 'f': return word("false", false);
        case 'n': return word("null", nullptr);
        default: return number();
        }
    }

    Value word(std::string_view letters, Value meaning) {
        if (!std::string_view(at, size_t(end - at)).starts_with(letters)) fail("an unknown word");
        at += letters.size();
        return meaning;
    }

    Value record(int depth) {
        Record result;
        ++at;
        if (take('}')) return result;
        do {
            if (next() != '"') fail("a key is missing");
            // The key must become a Name before value() runs: text() may give a view of
            // `unescaped`, which a later text overwrites.
            Name key = text();
            if (!take(':')) fail("\":\" is missing");
            result.set(key, value(depth + 1));
        } while (take(','));
        if (!take('}')) fail("\"}\" or \",\" is missing");
        return result;
    }

    Value list(int depth) {
        Array<> result;
        ++at;
        if (take(']')) return result;
        do result.push(value(depth + 1));
        while (take(','));
        if (!take(']')) fail("\"]\" or \",\" is missing");
        return result;
    }

    // Valid until the next call.
    std::string_view text() {
        // Without a backslash the answer is a view of the input and nothing is copied. The first
        // backslash switches to building the text in `unescaped`.
        const char* from = ++at;
        while (at != end && *at != '"' && *at != '\\') ++at;
        if (at != end && *at == '"') return {from, size_t(at++ - from)};
        unescaped.assign(from, at);
        while (at != end && *at != '"') {
            if (*at == '\\') escape();
            else unescaped += *at++;
        }
        if (at == end) fail("a text has no end");
        ++at;
        return unescaped;
    }

    void escape() {
        static constexpr std::string_view LETTERS = "\"\\/bfnrt", MEANINGS = "\"\\/\b\f\n\r\t";
        ++at;
        if (at == end) fail("a text has no end");
        // The two lists pair by position: "n" is at 5 in LETTERS and the line feed at 5 in
        // MEANINGS.
        if (size_t letter = LETTERS.find(*at); letter != LETTERS.npos) {
            unescaped += MEANINGS[letter];
            ++at;
            return;
        }
        if (*at != 'u') fail("an unknown escape");
        uint32_t code = fourDigits();
        bool isFirstHalf = code >= 0xD800 && code < 0xDC00;
        if (isFirstHalf && end - at > 1 && at[0] == '\\' && at[1] == 'u') {
            ++at;
            uint32_t second = fourDigits();
            // Two halves make one character. In hexadecimal, D83D and DE00 give 10000 + (3D << 10)
            // + 200 = 1F600.
            code = second >= 0xDC00 && second < 0xE000 ? 0x10000 + ((code - 0xD800) << 10) + (second - 0xDC00)
                                                       : 0xFFFD;
        } else if (code >= 0xD800 && code < 0xE000) {
            code = 0xFFFD; // half a character
        }
        unescaped += String::fromCharCode(int(code)).view();
    }

    uint32_t fourDigits() { // stands on the "u"
        uint32_t code = 0;
        // The "u" and its digits take 5 characters. If from_chars() stops before at + 5, one of
        // the four is no hexadecimal digit.
        if (end - at < 5 || std::from_chars(at + 1, at + 5, code, 16).ptr != at + 5)
            fail("four digits are missing");
        at += 5;
        return code;
    }

    Value number() {
        const char* from = at;
        if (at != end && *at == '-') ++at;
        const char* digits = at;
        int64_t whole = 0;
        while (at != end && isDigit(*at)) {
            // Digits after the eleventh are passed over but not added, so `whole` can't overflow.
            // decimal() reads such long numbers again from their start.
            if (at - digits < 11) whole = whole * 10 + (*at - '0');
            ++at;
        }
        if (at == digits) fail(from == end ? "the end comes too early" : "an unexpected character");
        if (*digits == '0' && at - digits > 1) fail("a number begins with 0");
        bool isWhole = at == end || (*at != '.' && *at != 'e' && *at != 'E');
        if (isWhole && *from == '-') whole = -whole;
        // A whole number that fits becomes an Int, any other a Float: 2147483647 is an Int,
        // 2147483648 a Float, and so is 1.0.
        if (isWhole && at - digits < 11 && whole == int(whole)) return int(whole);
        return decimal(from, isWhole);
    }

    Value decimal(const char* from, bool isWhole) {
        double value = 0;
        auto result = std::from_chars(from, end, value);
        if (result.ec == std::errc::result_out_of_range)
            value = std::strtod(std::string(from, result.ptr).c_str(), nullptr);
        at = result.ptr;
        // Refuses "1.", where reading ends on the point, and "1e", where it stops before the "e".
        bool endsWell = isDigit(at[-1]) && (isWhole || at == end || (*at != '.' && *at != 'e' && *at != 'E'));
        if (!endsWell) fail("an unfinished number");
        return value;
    }

    static bool isDigit(char c) { return c >= '0' && c <= '9'; }

    [[noreturn]] void fail(const char* what) {
        int line = 1 + int(std::count(start, at, '\n'));
        raise("JSON, line "_s + line + ": " + what);
    }

    // `at` is initialised from `start`, so `start` must be declared before it.
    const char *start, *at, *end;
    std::string unescaped;
};

} // namespace

Value haxe::Json::parse(const String& text) {
    if (text.isNull()) throwNullReference();
    return Reader(text.view()).document();
}
