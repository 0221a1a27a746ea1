/*
 * Gives the classes built on it a cursor over a token list that the constructor makes as a whole.
 * Reading goes through now(), ahead() and take(); accept() steps over a token that fits and
 * otherwise stays put, while expect() throws a SyntaxError with the line of the current token.
 * Types and metadata are read by the same steps but leave no nodes, and bracketed stretches in
 * them can be jumped over by way of the partner index in the opening token. The list is const, so
 * references to its tokens stay good while `position` moves.
 */
#pragma once

#include "hscript/reader.h"
#include "hscript/reader/lexer.h"

#include <algorithm>

namespace hscript {

inline constexpr int DEEPEST = 800; // levels of a source text; each takes some stack here and in the compiler

template <size_t SIZE> bool isOneOf(const std::string_view (&words)[SIZE], std::string_view word) {
    return std::find(std::begin(words), std::end(words), word) != std::end(words);
}

// Refused by name() but not by isFieldName(), so `default` can be a field name and not a variable.
inline constexpr std::string_view RESERVED[] = {
    "break",  "case",   "cast",     "catch", "continue", "default", "do",  "else",
    "final",  "for",    "function", "if",    "import",   "in",      "new", "package",
    "return", "switch", "throw",    "try",   "untyped",  "using",   "var", "while",
};

// Walks the tokens of a source, and over what has no meaning for a script: types and metadata.
class TokenReader {
  protected:
    TokenReader(std::string_view source, const ReaderOptions& options)
        : options(options), tokens(readTokens(source, options.firstLine)) {}

    const Token& now() const { return tokens[position]; }
    const Token& ahead(size_t count = 1) const {
        // Beyond the end this gives the last token, so looking far ahead needs no check: with 5
        // tokens and position 3, ahead(4) is token 4.
        return tokens[std::min(position + count, tokens.size() - 1)];
    }
    const Token& previous() const { return tokens[position ? position - 1 : 0]; }
    const Token& take() {
        const Token& token = now();
        // The End token is not passed, so repeated calls at the end keep giving it.
        if (token.kind != Token::Kind::End) ++position;
        return token;
    }
    bool accept(std::string_view symbol) { return now().is(symbol) && (take(), true); }
    bool acceptWord(std::string_view word) { return now().isWord(word) && (take(), true); }
    [[noreturn]] void fail(std::string text) const { throw SyntaxError{std::move(text), now().line}; }
    [[noreturn]] void unexpected(std::string_view wanted = {}) const {
        std::string found = now().kind == Token::Kind::End ? "Unexpected end of the script"
                            : now().kind == Token::Kind::Constant
                                ? "Unexpected " + std::string(now().value.text().view())
                                : "Unexpected \"" + std::string(now().text) + "\"";
        fail(wanted.empty() ? found : found + ", expected " + std::string(wanted));
    }
    void expect(std::string_view symbol) {
        if (!accept(symbol)) unexpected("\"" + std::string(symbol) + "\"");
    }
    template <class F> void listUntil(std::string_view end, F readItem) { // a comma may follow the last one
        while (!accept(end)) {
            readItem();
            // The end symbol is left for the loop's own test. So `a, b` and `a, b,` both pass,
            // while `a b` fails at b for want of a comma.
            if (!now().is(end)) expect(",");
        }
    }
    Name name() {
        if (now().kind != Token::Kind::Name || isOneOf(RESERVED, now().text)) unexpected("a name");
        return take().text;
    }
    // Sums with inserted expressions are no names, so 'a$b': 1 is refused.
    bool isFieldName(const Token& token) const {
        return token.kind == Token::Kind::Name ||
               (token.kind == Token::Kind::Constant && token.value.isText());
    }
    Name fieldName() {
        if (!isFieldName(now())) unexpected("a field name");
        const Token& token = take();
        return token.kind == Token::Kind::Name ? Name(token.text) : Name(token.value.to<String>());
    }

    void skipToPartner() { // behind the closing bracket
        // `closing` is an index into tokens, and 0 means no partner, since token 0 can't close
        // anything. A bracket whose partner is token 9 moves position to 10.
        if (!now().closing) unexpected();
        position = size_t(now().closing) + 1;
    }

    struct Level { // of nested reading
        explicit Level(TokenReader& reader) : reader(reader) {
            // Counted up before the test: 800 nested levels pass, the 801st fails.
            if (++reader.depth > DEEPEST) reader.fail("The code is nested too deeply");
        }
        ~Level() { --reader.depth; }
        TokenReader& reader;
    };

    // Types give their path, for the few places that can use it:
    // Array<Int> gives "Array", a function type nothing.
    std::vector<Name> type() {
        // Held during the recursion below, so that nested parameters and a long a->b->c both run
        // into DEEPEST before they use up the stack.
        Level level(*this);
        std::vector<Name> path;
        accept("?");
        accept("...");
        if (now().is("(") || now().is("{")) {
            skipToPartner();
        } else {
            path = dottedPath();
            if (now().is("<")) typeParameters();
        }
        // The arrow makes what came before it a parameter, so that path is dropped and Int->Void
        // gives an empty one. The recursion takes in further arrows.
        if (accept("->")) return type(), std::vector<Name>();
        return path;
    }
    std::vector<Name> dottedPath() {
        std::vector<Name> path = {name()};
        while (accept(".")) path.push_back(name());
        return path;
    }
    void typeParameters() {
        expect("<");
        // At least one type is needed and, unlike in listUntil(), the last comma needs one behind
        // it: <A,> fails in name().
        do {
            type();
            if (accept(":")) type(); // function first<T:FlxSprite>(…)
        } while (accept(","));
        expect(">");
    }
    std::vector<Name> optionalType() {
        // An empty path can mean no type at all or one without a path, such as (Int)->Void.
        if (!now().is(":")) return {};
        if (!options.allowTypes) fail("Type annotations are not allowed here");
        take();
        return type();
    }

    void metadata() { // @:name(arguments)
        while (now().is("@")) {
            if (!options.allowMetadata) fail("Metadata is not allowed here");
            take();
            accept(":");
            // Tested by kind and not with name(), so that reserved words pass, as in @:final.
            if (now().kind != Token::Kind::Name) unexpected("a name");
            take();
            while (accept(".")) take();
            // A bracket set apart from the name is not taken for its arguments: in @:a (b + c) the
            // sum is left to be read as code.
            if (now().is("(") && now().touchesPrevious) skipToPartner();
        }
    }

    const ReaderOptions options;
    const std::vector<Token> tokens;
    size_t position = 0;

  private:
    int depth = 0;
};

} // namespace hscript
