/*
 * Splits a source text into tokens in one pass, resolving `#if` branches and texts with inserted
 * expressions on the way, so that the parser meets neither. readUntil() alternates between
 * skipping blanks and reading a token or a directive, and calls itself through readText() and
 * readInserted() for `${…}`. All readers share `position` and `line` and append to `tokens`. Once
 * the list is complete, findPartners() links the brackets by index, which is why it has to come
 * last. Errors are thrown as SyntaxError with a line.
 */
#include "hscript/reader/lexer.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>

namespace hscript {

// Longest first: the first that fits is taken.
static constexpr std::string_view SYMBOLS[] = {
    "<<=", "...", "\?\?=", "->", "=>", "==",   "!=", "<=", "&&", "||", "<<", "++", "--", "+=", "-=", "*=",
    "/=",  "%=",  "|=",    "&=", "^=", "\?\?", "?.", "(",  ")",  "[",  "]",  "{",  "}",  ",",  ";",  ":",
    ".",   "=",   "<",     ">",  "+",  "-",    "*",  "/",  "%",  "!",  "~",  "&",  "|",  "^",  "?",  "@",
};
// What holds in `#if`. Whatever else is asked for does not.
static constexpr std::string_view CONDITIONS[] = {
    "cpp",     "sys", "desktop", "hscript",
#ifdef _WIN32
    "windows",
#else
    "linux",
#endif
};
// Bounds the recursion of condition() as well, where each "!" and each bracket is a level.
static constexpr int DEEPEST_TEXT = 50; // texts within the expressions within texts

static bool isNameStart(char c) { return std::isalpha((unsigned char)c) || c == '_'; }
static bool isNamePart(char c) { return std::isalnum((unsigned char)c) || c == '_'; }
static bool isDigit(char c) { return c >= '0' && c <= '9'; }

class Lexer {
  public:
    Lexer(std::string_view source, int line) : source(source), line(line) {}

    std::vector<Token> read() {
        readUntil('\0');
        if (openConditions) fail("Missing \"#end\"");
        add(Token::Kind::End, "end of file");
        findPartners();
        return std::move(tokens);
    }

  private:
    // Gives '\0' behind the end, so callers can look ahead without checking the length. A '\0'
    // within the source looks the same, so the end itself is tested with atEnd().
    char at(size_t ahead = 0) const {
        return position + ahead < source.size() ? source[position + ahead] : '\0';
    }
    bool atEnd() const { return position >= source.size(); }
    [[noreturn]] void fail(std::string text) const { throw SyntaxError{std::move(text), line}; }

    Token& add(Token::Kind kind, std::string_view text, Value value = {}) {
        Token token;
        token.kind = kind;
        token.text = text;
        token.line = line;
        token.value = std::move(value);
        // Tells `a b` from `ab`-like neighbours such as `a(`. The flag is cleared here and set
        // again by skipBlanks().
        token.touchesPrevious = !blankBefore;
        blankBefore = false;
        return tokens.emplace_back(std::move(token));
    }
    void addSymbol(std::string_view symbol) { add(Token::Kind::Symbol, symbol); }

    // Up to the closing bracket of an expression in a text, or to the end of the source.
    void readUntil(char end) {
        // `open` counts the braces within the expression, so in `${ {a: 1} }` the first "}" closes
        // the record and only the second ends the reading. Braces in nested texts are consumed by
        // readToken() and don't count.
        for (int open = 0;;) {
            skipBlanks();
            if (atEnd()) {
                if (end) fail("Unclosed ${ in a text");
                return;
            }
            if (end && at() == end && open == 0) return;
            if (at() == '{') ++open;
            if (at() == '}') --open;
            if (at() == '#') readDirective();
            else readToken();
        }
    }

    void skipBlanks() {
        // The flag is set after a round that skipped something, so it stays as it was if there is
        // no blank. Comments count as blanks.
        for (;; blankBefore = true) {
            if (at() == '\n') {
                ++line, ++position;
            } else if (!atEnd() &&
                       (std::isspace((unsigned char)at()) || source.substr(position, 3) == "\xEF\xBB\xBF")) {
                position += at() == '\xEF' ? 3 : 1;
            } else if (at() == '/' && at(1) == '/') {
                while (!atEnd() && at() != '\n') ++position;
            } else if (at() == '/' && at(1) == '*') {
                int start = line;
                size_t end = source.find("*/", position + 2);
                if (end == std::string_view::npos) throw SyntaxError{"Unclosed comment", start};
                for (; position < end + 2; ++position) line += at() == '\n';
            } else {
                return;
            }
        }
    }

    void readToken() {
        // The order matters: `.5` has to be tried as a number and `~/` as a regular expression
        // before "." and "~" can be taken as symbols.
        char c = at();
        if (isNameStart(c)) {
            add(Token::Kind::Name, word());
        } else if (isDigit(c) || (c == '.' && isDigit(at(1)))) {
            readNumber();
        } else if (c == '"' || c == '\'') {
            readText(c);
        } else if (c == '~' && at(1) == '/') {
            readRegex();
        } else {
            readSymbol();
        }
    }

    std::string_view word() {
        size_t start = position;
        while (isNamePart(at())) ++position;
        return source.substr(start, position - start);
    }

    // ---- #if condition … #elseif condition … #else … #end ----

    void readDirective() {
        ++position;
        std::string_view directive = word();
        if (directive == "if") {
            ++openConditions;
            // If the condition holds, reading simply goes on, and the next `#else` or `#elseif` of
            // this level leads to skipBranches(true).
            if (!condition()) skipBranches(false);
        } else if (openConditions == 0 ||
                   (directive != "else" && directive != "elseif" && directive != "end")) {
            fail("Unexpected \"#" + std::string(directive) + "\"");
        } else if (directive == "end") {
            --openConditions;
        } else {
            skipBranches(true); // the one before was taken
        }
    }

    // To the next branch that is taken, or to the end of all.
    void skipBranches(bool all) {
        // Skipped source is still read as tokens, so that an `#end` inside a text or comment isn't
        // taken for a directive. Those tokens are dropped at the end, back to this count. A
        // malformed token therefore fails even in a skipped branch.
        size_t kept = tokens.size();
        for (int inner = 0;;) {
            skipBlanks();
            if (atEnd()) fail("Missing \"#end\"");
            if (at() != '#') {
                readToken();
                continue;
            }
            ++position;
            std::string_view directive = word();
            // The condition is read for nested and already decided branches too, because reading
            // it is what moves the position past it.
            bool holds = directive == "else" || ((directive == "if" || directive == "elseif") && condition());
            // `inner` counts the nested `#if`s. In `#if foo a #if cpp b #end #else c #end` the
            // nested `#if` raises it to 1 and its `#end` lowers it to 0, so the `#else` belongs to
            // the outer level and reading resumes at `c`.
            if (directive == "if") ++inner;
            else if (directive == "end" && inner > 0) --inner;
            else if (directive == "end" && --openConditions >= 0) break;
            else if (inner == 0 && holds && !all) break;
        }
        tokens.erase(tokens.begin() + std::ptrdiff_t(kept), tokens.end());
    }

    bool condition(int level = 0) { // one name, or an expression in brackets
        if (level > DEEPEST_TEXT) fail("The condition is nested too deeply");
        skipBlanks();
        // "!" covers just the name or bracket behind it.
        if (at() == '!') return ++position, !condition(level + 1);
        if (at() != '(') {
            std::string_view name = word();
            if (name.empty()) fail("A condition can only test names");
            return std::find(std::begin(CONDITIONS), std::end(CONDITIONS), name) != std::end(CONDITIONS);
        }
        ++position;
        // "&&" and "||" have equal rank within a bracket and apply from left to right.
        bool result = condition(level + 1);
        for (skipBlanks(); at() != ')'; skipBlanks()) {
            bool isAnd = source.substr(position, 2) == "&&";
            if (!isAnd && source.substr(position, 2) != "||") fail("A condition can only test names");
            position += 2;
            // Read before it is combined, as a short circuit would leave its source unread.
            bool next = condition(level + 1);
            result = isAnd ? result && next : result || next;
        }
        ++position;
        return result;
    }

    void readSymbol() {
        std::string_view rest = source.substr(position);
        for (std::string_view symbol : SYMBOLS) {
            // Comparing the first character is a cheap test before the full one.
            if (symbol.front() != rest.front() || !rest.starts_with(symbol)) continue;
            if (symbol == "?." && isDigit(at(2))) symbol = "?"; // a ?.5 : 1
            position += symbol.size();
            return addSymbol(symbol);
        }
        // Takes in the continuation bytes of UTF-8, so that the message shows a whole character.
        size_t length = 1; // in bytes
        while (length < rest.size() && (rest[length] & 0xC0) == 0x80) ++length;
        fail("Unexpected character \"" + std::string(rest.substr(0, length)) + "\"");
    }

    std::string digits(bool (*isPart)(char)) { // "_" may stand between digits
        std::string out;
        // `1_000` gives "1000". An "_" without a digit behind it is left in the source, where
        // readNumber() refuses it after a decimal number.
        for (; isPart(at()) || (at() == '_' && isPart(at(1))); ++position)
            if (at() != '_') out += at();
        return out;
    }

    void readNumber() {
        if (at() == '0' && (at(1) == 'x' || at(1) == 'X')) {
            position += 2;
            // Further digits are cut to the low 32 bits: 0x100000001 gives 1.
            std::string text = digits([](char c) { return std::isxdigit((unsigned char)c) != 0; });
            if (text.empty()) fail("A number without digits");
            // A pattern of 32 bits, so 0xFFFFFFFF is -1.
            add(Token::Kind::Constant, "number", int(uint32_t(std::strtoull(text.c_str(), nullptr, 16))));
            return;
        }
        std::string text = digits(isDigit);
        bool isFloat = false;
        if (at() == '.' && at(1) != '.' && !isNameStart(at(1))) { // neither 0...9 nor 5.method
            isFloat = true;
            ++position;
            text += '.' + digits(isDigit);
        }
        // An "e" counts as an exponent only with digits behind it. Otherwise it stays and fails
        // below as a letter after a number.
        if ((at() == 'e' || at() == 'E') &&
            (isDigit(at(1)) || ((at(1) == '-' || at(1) == '+') && isDigit(at(2))))) {
            isFloat = true;
            text += 'e';
            // For `1e-3` this copies the sign and steps over the "e", and the next line steps over
            // the sign. For `1e3` the next line alone steps over the "e".
            if (!isDigit(at(1))) text += at(1), ++position;
            ++position;
            text += digits(isDigit);
        }
        if (isNamePart(at())) fail("Unexpected \"" + std::string(1, at()) + "\" after a number");
        double number = std::strtod(text.c_str(), nullptr);
        // Whole numbers above the limit become floating, so 3000000000 keeps its value, while
        // 2147483648 still goes through the 32 bits and turns into -2147483648.
        if (isFloat || number > 2147483648.0) add(Token::Kind::Constant, "number", number);
        else
            add(Token::Kind::Constant, "number",
                int(uint32_t(number))); // 2147483648 is there for its minus sign
    }

    unsigned hexadecimal(int count) {
        unsigned code = 0;
        for (int i = 0; i < count; ++i, ++position) {
            if (!std::isxdigit((unsigned char)at())) fail("Invalid escape in a text");
            // Setting bit 0x20 makes a letter lower case, so "F" and "f" both give 15.
            code = code * 16 + unsigned(isDigit(at()) ? at() - '0' : (at() | 0x20) - 'a' + 10);
        }
        return code;
    }

    static void append(std::string& out, unsigned code) { out += String::fromCharCode(int(code)).view(); }

    void readEscape(std::string& out) { // behind the backslash
        char c = at();
        ++position;
        switch (c) {
        case 'n': out += '\n'; return;
        case 'r': out += '\r'; return;
        case 't': out += '\t'; return;
        case '"':
        case '\'':
        case '\\':
        case '/': out += c; return;
        case 'x': return append(out, hexadecimal(2));
        case 'u': {
            if (at() != '{') return append(out, hexadecimal(4));
            size_t end = source.find('}', ++position);
            if (end == std::string_view::npos || end - position > 6) fail("Invalid escape in a text");
            append(out, hexadecimal(int(end - position)));
            ++position;
            return;
        }
        default:
            // A first digit of at most 3 keeps three digits within a byte: `\377` is (3 * 8 + 7) *
            // 8 + 7 = 255.
            if (c < '0' || c > '3') fail("Invalid escape \"\\" + std::string(1, c) + "\" in a text");
            unsigned code = unsigned(c - '0'); // octal, up to three digits
            for (int i = 0; i < 2 && at() >= '0' && at() <= '7'; ++i, ++position)
                code = code * 8 + unsigned(at() - '0');
            append(out, code);
        }
    }

    // 'You have $lives lives' becomes ("You have " + lives + " lives").
    void readText(char quote) {
        // Kept for the error, because `line` moves on with each line break in the text.
        int start = line;
        ++position;
        std::string piece;
        bool hasExpressions = false;
        for (;;) {
            if (atEnd()) throw SyntaxError{"Unclosed text", start};
            char c = at();
            if (c == quote) break;
            if (c == '\\') {
                ++position;
                readEscape(piece);
            } else if (c == '$' && quote == '\'' && at(1) == '$') {
                piece += '$';
                position += 2;
            } else if (c == '$' && quote == '\'' && (at(1) == '{' || isNameStart(at(1)))) {
                // The bracket opens at the first insertion only, and the piece before it is added
                // even if empty. So '$a$b' becomes ("" + (a) + "" + (b) + ""), a sum that starts
                // with a text.
                if (!hasExpressions) addSymbol("(");
                hasExpressions = true;
                add(Token::Kind::Constant, "text", String(piece));
                piece.clear();
                addSymbol("+");
                readInserted();
                addSymbol("+");
            } else {
                line += c == '\n';
                piece += c;
                ++position;
            }
        }
        ++position;
        add(Token::Kind::Constant, "text", String(piece));
        if (hasExpressions) addSymbol(")");
    }

    void readInserted() {
        if (++depth > DEEPEST_TEXT) fail("Texts are nested too deeply");
        ++position;
        // Brackets keep an expression such as `a ? b : c` whole within the sum.
        addSymbol("(");
        if (at() == '{') {
            ++position;
            readUntil('}');
            ++position;
        } else {
            // Reads one name and no more: in '$a.b' the ".b" remains text.
            readToken();
        }
        addSymbol(")");
        --depth;
    }

    void readRegex() { // ~/pattern/options
        position += 2;
        std::string pattern, options;
        for (; at() != '/'; ++position) {
            if (atEnd() || at() == '\n') fail("Unclosed regular expression");
            // `\/` gives a plain "/". Any other escape is copied with its backslash as a pair, so
            // in `\\/` the second backslash can't escape the "/" that ends the pattern.
            if (at() == '\\' && at(1) == '/') ++position;
            else if (at() == '\\') pattern += at(), ++position;
            pattern += at();
        }
        for (++position; std::isalpha((unsigned char)at()); ++position) options += at();
        add(Token::Kind::Regex, "regular expression", Array<>{pattern, options});
    }

    void findPartners() {
        // A stack of the brackets still open. In `f(a[0])` the "]" at 5 goes to the "[" at 3, then
        // the ")" at 6 to the "(" at 1. Brackets are paired by nesting alone, and their kinds
        // aren't compared.
        std::vector<size_t> open;
        for (size_t i = 0; i < tokens.size(); ++i) {
            const Token& token = tokens[i];
            if (token.is("(") || token.is("[") || token.is("{")) {
                open.push_back(i);
            } else if ((token.is(")") || token.is("]") || token.is("}")) && !open.empty()) {
                tokens[open.back()].closing = int(i);
                open.pop_back();
            }
        }
    }

    std::string_view source;
    size_t position = 0;
    int line, depth = 0, openConditions = 0;
    // Starts true, so the first token doesn't count as touching another.
    bool blankBefore = true;
    std::vector<Token> tokens;
};

std::vector<Token> readTokens(std::string_view source, int firstLine) {
    return Lexer(source, firstLine).read();
}

} // namespace hscript
