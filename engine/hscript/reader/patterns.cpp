/*
 * Reads a switch and the patterns of its cases. Patterns nest, and a plain name is the hard part:
 * it can be an enum value, a new variable or a known value to compare with, depending on its first
 * letter, on what is visible already and on whether a larger pattern surrounds it. The names that
 * a case captures are added to `visible` from patternNames on, which must be set before its
 * pattern is read.
 */
#include "hscript/reader/syntax_reader.h"

namespace hscript {

static constexpr int IN_PATTERN = 6; // the weakest operator there: a pattern has its own meaning for "|"

Node* SyntaxReader::switchCase() {
    int line = take().line;
    std::vector<Node*> parts = {expression()};
    expect("{");
    while (!accept("}")) parts.push_back(oneCase());
    return node(Syntax::Switch, std::move(parts), line);
}

Node* SyntaxReader::oneCase() {
    Level level(*this);
    Scope scope(*this);
    Node *tested = nullptr, *guard = nullptr;
    int line = now().line;
    if (acceptWord("case")) {
        patternNames = visible.size();
        // `case 1, 2` and `case 1 | 2` give the same AnyOf; longer rows nest to the left.
        tested = pattern();
        while (accept(",")) tested = node(Syntax::AnyOf, {tested, pattern()});
        if (acceptWord("if")) guard = condition();
    } else if (!acceptWord("default")) {
        unexpected("\"case\"");
    }
    expect(":");
    std::vector<Node*> statements;
    while (!now().isWord("case") && !now().isWord("default") && !now().is("}")) {
        // The statements have no closing bracket of their own, so without this check a source that
        // ends early would never leave the loop.
        if (now().kind == Token::Kind::End) unexpected("\"}\"");
        statement(statements);
    }
    // The tested part is null for a default, and the guard is null without an "if".
    return node(Syntax::Case, {tested, guard, node(Syntax::Block, std::move(statements))}, line);
}

Node* SyntaxReader::pattern() {
    Node* made = onePattern();
    while (accept("|")) made = node(Syntax::AnyOf, {made, onePattern()});
    return made;
}

Node* SyntaxReader::onePattern() {
    Level level(*this);
    if (acceptWord("var") || acceptWord("final")) return capture(Syntax::Capture, name());
    if (accept("[")) return node(Syntax::ListOf, patternsUntil("]"));
    if (startsRecord()) return recordPattern();
    if (now().is("(")) {
        take();
        Node* made = pattern();
        expect(")");
        return made;
    }
    bool isName = now().kind == Token::Kind::Name && !isOneOf(RESERVED, now().text) && !ahead().is(".") &&
                  now().text != "true" && now().text != "false" && now().text != "null";
    // The token behind the closing bracket decides: `f(_) => 3` is no enum value but an expression
    // whose result is matched, and goes on to valuePattern.
    if (isName && ahead().is("(") && !tokens[size_t(ahead().closing) + 1].is("=>")) { // Duo(true)
        Name called = name();
        take();
        Node* made = node(Syntax::EnumValue, patternsUntil(")"));
        made->name = called;
        made->flag = true;
        return made;
    }
    if (isName && !ahead().is("(") && !ahead().is("=>")) {
        if (now().text == "_") return take(), node(Syntax::Anything);
        bool isCapital = std::isupper((unsigned char)now().text[0]);
        // A name captured earlier in this case doesn't count as known, so a second alternative can
        // capture it again.
        bool isKnown = findVariable(now().text) && !nameOfThisCase(now().text);
        if (!isKnown && isCapital) {
            Node* made = node(Syntax::EnumValue);
            made->name = name();
            return made;
        }
        // A lone name may be meant as a constant. One within a larger pattern takes that part of the
        // value, one with a condition the value that the condition is about.
        if (!isCapital && (outerPatterns || ahead().isWord("if"))) return capture(Syntax::Capture, name());
        // Nothing of that name is visible, so the choice between a constant and a capture is left
        // open in the node. A known name goes on and is compared by value.
        if (!isKnown) return capture(Syntax::NameOrCapture, name());
    }
    return valuePattern();
}

Node* SyntaxReader::recordPattern() {
    take();
    std::vector<Name> names;
    std::vector<Node*> patterns;
    ++outerPatterns;
    listUntil("}", [&] {
        names.push_back(fieldName());
        expect(":");
        patterns.push_back(pattern());
    });
    --outerPatterns;
    Node* made = node(Syntax::RecordWith, std::move(patterns));
    made->names = std::move(names);
    return made;
}

// `_` is declared before the expression is read, so that the expression can refer to it. Operators
// weaker than IN_PATTERN stay unread.
Node* SyntaxReader::valuePattern() { // 5, FlxColor.RED, or an expression that is given the value: _.length =>
                                     // 3
    Variable* subject = declare("_");
    Node* value = binary(IN_PATTERN);
    if (!accept("=>")) {
        // Without "=>" there is no value for `_` to stand for, so it must not stay visible to the
        // guard and the statements of the case.
        visible.erase(std::find(visible.begin(), visible.end(), subject));
        return node(Syntax::Same, {value});
    }
    // Only one pattern is read here, so `_.length => 3 | 4` means `(_.length => 3) | 4`.
    Node* made = node(Syntax::Extract, {value, onePattern()});
    made->variable = subject;
    return made;
}

std::vector<Node*> SyntaxReader::patternsUntil(std::string_view end) {
    std::vector<Node*> patterns;
    // While this is above 0, a lone lower-case name is a capture, even if a variable of that name
    // is visible.
    ++outerPatterns;
    listUntil(end, [&] { patterns.push_back(pattern()); });
    --outerPatterns;
    return patterns;
}

Node* SyntaxReader::capture(Syntax kind, Name called) {
    Variable* variable = nameOfThisCase(called);
    Node* made = node(kind);
    made->name = called;
    // In `Left(x) | Right(x)` the second x finds the variable of the first, so the statements see
    // one x whichever side matched.
    made->variable = variable ? variable : declare(called);
    return made;
}

// The alternatives of one case give their parts the same names.
Variable* SyntaxReader::nameOfThisCase(Name called) const {
    // The search starts at patternNames, so a variable from outside the case is never reused; a
    // capture of the same name gets a new one.
    for (size_t i = patternNames; i < visible.size(); ++i)
        if (visible[i]->name == called) return visible[i];
    return nullptr;
}

} // namespace hscript
