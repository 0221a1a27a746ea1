/*
 * Reads the operands of expressions: constants, names, values in brackets, `new`, `cast`, and
 * words such as `return`. primary() gets its start from simple(), which chooses by the kind of
 * token and looks ahead to recognise arrow functions, and then wraps that node in a loop with
 * whatever follows it. Nested expressions go back through expression(). The methods share the
 * token position, and some of them, such as newObject() and castTo(), count on their first word
 * being taken already.
 */
#include "hscript/reader/syntax_reader.h"

namespace hscript {

// With what follows it: members, indices, calls.
Node* SyntaxReader::primary() {
    // Returned without the loop below, so a bracket behind the closure is not read here as a call
    // of it.
    if (now().isWord("function")) return take(), closure(now().kind == Token::Kind::Name ? name() : Name(""));
    // Kept from compoundExpression(), so that simple() makes a record of {}.
    bool isEmptyRecord = now().is("{") && ahead().is("}");
    if (Node* compound = isEmptyRecord ? nullptr : compoundExpression()) return compound;
    Node* made = simple();
    bool isSafe = false;
    for (;;) {
        int line = now().line;
        if (now().is(".") || now().is("?.")) {
            bool stopsAtNull = take().is("?.");
            isSafe |= stopsAtNull;
            if (now().kind != Token::Kind::Name) unexpected("a name");
            // In a chain over several lines, a member gets the line of its own name, and a call
            // takes that line over from what it calls.
            line = now().line;
            made = member(made, take().text, stopsAtNull ? Syntax::SafeField : Syntax::Field, line);
        } else if (accept("[")) {
            made = node(Syntax::Index, {made, expression()}, line);
            expect("]");
        } else if (accept("(")) {
            std::vector<Node*> parts = {made};
            arguments(parts);
            made = node(Syntax::Call, std::move(parts), made->line);
        } else if (accept("++")) {
            made = increment(made, 1, true, line);
        } else if (accept("--")) {
            made = increment(made, -1, true, line);
        } else {
            // One Chain goes round everything, so a?.b.c becomes Chain(Field(SafeField(a, b), c))
            // and a null `a` skips .c as well.
            return isSafe ? node(Syntax::Chain, {made}, line) : made;
        }
    }
}

Node* SyntaxReader::member(Node* object, Name called, Syntax kind, int line) {
    // Worked out while reading, for constants alone: "a".code becomes 97, whereas s.code stays a
    // field.
    bool isCharacter = object->kind == Syntax::Constant && object->value.isText() && called.view() == "code";
    if (isCharacter) return constant(object->value.to<String>().charCodeAt(0)); // "a".code
    Node* made = node(kind, {object}, line);
    made->name = called;
    return made;
}

void SyntaxReader::arguments(std::vector<Node*>& out) { // behind the "("
    // Appends to `out`: a call has already put the function there as its first part, while `new`
    // starts with an empty list.
    listUntil(")", [&] {
        if (now().is("...")) fail("A list can't be spread over arguments; use Reflect.callMethod");
        out.push_back(expression());
    });
}

Node* SyntaxReader::simple() {
    metadata();
    switch (now().kind) {
    case Token::Kind::Constant: return constant(take().value);
    case Token::Kind::Regex: {
        Array<> pieces = take().value.to<Array<>>();
        // Syntax has no kind for a regex, so the literal becomes the same kind of node as new
        // EReg(…) with two constants.
        Node* made = node(Syntax::New, {constant(pieces[0]), constant(pieces[1])});
        made->names = {"EReg"};
        return made;
    }
    case Token::Kind::Name: return ahead().is("->") ? arrowFunction() : word();
    case Token::Kind::Symbol:
        if (now().is("(")) {
            // (a, b) -> a + b and (a + b) * 2 begin alike; the token behind the partner bracket
            // tells them apart. `closing` is tested first because 0 means there is no partner.
            if (now().closing && tokens[size_t(now().closing) + 1].is("->")) return arrowFunction();
            return inBrackets();
        }
        if (now().is("[")) return listOrMap();
        if (now().is("{")) return record();
        break;
    case Token::Kind::End: break;
    }
    unexpected();
}

Node* SyntaxReader::inBrackets() { // (a + b), (a : Type)
    expect("(");
    Node* made = expression();
    // The type is read and dropped, and the brackets leave no node either.
    optionalType();
    expect(")");
    return made;
}

Node* SyntaxReader::word() {
    // Noted before the operand is read, which may run on over further lines.
    int line = now().line;
    // true, false and null are not in RESERVED; without these tests nameNode() would look them up
    // like other names.
    if (acceptWord("true")) return constant(true);
    if (acceptWord("false")) return constant(false);
    if (acceptWord("null")) return constant(nullptr);
    if (acceptWord("new")) return newObject(line);
    if (acceptWord("cast")) return castTo(line);
    if (acceptWord("untyped")) return expression();
    if (acceptWord("throw")) return node(Syntax::Throw, {expression()}, line);
    if (acceptWord("return")) {
        // These tokens end a return without a value, as in `if (a) return else b()`. The node then
        // holds one null part.
        bool isBare = now().is(";") || now().is("}") || now().is(")") || now().kind == Token::Kind::End ||
                      now().isWord("else");
        return node(Syntax::Return, {isBare ? nullptr : expression()}, line);
    }
    if (now().isWord("break") || now().isWord("continue")) {
        // Tested before take(), so that the message and its line come from the word itself.
        if (!loops) fail("\"" + std::string(now().text) + "\" outside of a loop");
        return node(take().text == "break" ? Syntax::Break : Syntax::Continue);
    }
    return nameNode(name());
}

Node* SyntaxReader::newObject(int line) {
    std::vector<Name> path = dottedPath();
    // Read and dropped: new Map<String, Int>() keeps just the path {"Map"}.
    if (now().is("<")) typeParameters();
    expect("(");
    std::vector<Node*> parts;
    arguments(parts);
    Node* made = node(Syntax::New, std::move(parts), line);
    made->names = std::move(path);
    return made;
}

Node* SyntaxReader::castTo(int line) {
    // `cast x` leaves no node of its own; cast(x, T) makes a Cast with a type, and cast(x) one
    // without names.
    if (!now().is("(")) return expression(); // unchecked
    take();
    Node* made = node(Syntax::Cast, {expression()}, line);
    if (accept(",")) made->names = type();
    expect(")");
    return made;
}

} // namespace hscript
