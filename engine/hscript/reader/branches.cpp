/*
 * Reads the constructs that branch or repeat into tree nodes, by recursive descent over the
 * tokens. compoundExpression() picks a reader by the current word, and that reader takes the word
 * itself, keeping its line for the node. Their bodies go through body(), which comes back to
 * compoundExpression() for nested constructs. The bodies of loops pass through loopBody() first,
 * so that `loops` is raised while they are read.
 */
#include "hscript/reader/syntax_reader.h"

namespace hscript {

// Gives nullptr when no construct starts here, which sends body() on to element().
Node* SyntaxReader::compoundExpression() {
    if (now().is("{") && !startsRecord()) return block();
    if (now().kind != Token::Kind::Name) return nullptr;
    if (now().isWord("if")) return ifElse();
    if (now().isWord("for")) return forLoop();
    if (now().isWord("while")) return whileLoop();
    if (now().isWord("do")) return doWhileLoop();
    if (now().isWord("switch")) return switchCase();
    if (now().isWord("try")) return tryCatch();
    return nullptr;
}

Node* SyntaxReader::condition() {
    expect("(");
    Node* made = expression();
    expect(")");
    return made;
}

// The body of a loop, a function or a branch: one statement without its ";".
Node* SyntaxReader::body() {
    Level level(*this);
    Scope scope(*this);
    metadata();
    if (now().is(";")) return node(Syntax::Block);
    if (now().isWord("var") || now().isWord("final")) {
        // `var a = 1, b = 2` may give several statements while a body is a single node, so a block
        // holds them.
        std::vector<Node*> statements;
        declarations(statements);
        return node(Syntax::Block, std::move(statements));
    }
    if (Node* compound = compoundExpression()) return compound;
    return element();
}

// Within [for …] the value of a body may be `key => value`.
Node* SyntaxReader::element() {
    Node* value = expression();
    return comprehensions && accept("=>") ? node(Syntax::Yield, {value, expression()}) : value;
}

Node* SyntaxReader::ifElse() {
    int line = take().line;
    Node* test = condition();
    Node* then = body();
    // In `if (a) b; else c` the ";" is taken because "else" follows. Without an "else" it is left
    // to the caller.
    if (now().is(";") && ahead().isWord("else")) take();
    Node* otherwise = acceptWord("else") ? body() : nullptr;
    return node(Syntax::If, {test, then, otherwise}, line);
}

Node* SyntaxReader::loopBody() {
    ++loops;
    Node* made = body();
    --loops;
    return made;
}

Node* SyntaxReader::whileLoop() {
    int line = take().line;
    Node* test = condition();
    return node(Syntax::While, {test, loopBody()}, line);
}

Node* SyntaxReader::doWhileLoop() {
    int line = take().line;
    Node* repeated = loopBody();
    accept(";");
    if (!acceptWord("while")) unexpected("\"while\"");
    return node(Syntax::DoWhile, {repeated, condition()}, line);
}

Node* SyntaxReader::forLoop() {
    int line = take().line;
    expect("(");
    Name first = name(), second;
    if (accept("=>")) second = name();
    if (!acceptWord("in")) unexpected("\"in\"");
    Node* from = expression();
    Node* end = accept("...") ? expression() : nullptr;
    expect(")");

    // Opened behind the range, so that in `for (i in i...9)` the range means an outer `i` and the
    // body sees the new one.
    Scope scope(*this);
    Variable* variable = declare(first);
    Variable* value = second ? declare(second) : nullptr;
    Node* made = end ? node(Syntax::ForRange, {from, end, loopBody()}, line)
                     : node(Syntax::ForEach, {from, loopBody()}, line);
    if (end && second) fail("A range has no keys");
    made->variable = variable;
    made->second = value;
    return made;
}

Node* SyntaxReader::tryCatch() {
    int line = take().line;
    // The first part is the body of the try, and each later one is a catch, in source order.
    std::vector<Node*> parts = {body()};
    if (now().is(";") && ahead().isWord("catch")) take();
    while (acceptWord("catch")) {
        expect("(");
        Scope scope(*this);
        Variable* variable = declare(name());
        variable->isCaught = true;
        std::vector<Name> type = optionalType();
        expect(")");
        Node* handler = node(Syntax::Catch, {body()});
        handler->variable = variable;
        handler->names = std::move(type);
        parts.push_back(handler);
        if (now().is(";") && ahead().isWord("catch")) take();
    }
    if (parts.size() == 1) unexpected("\"catch\"");
    return node(Syntax::Try, std::move(parts), line);
}

} // namespace hscript
