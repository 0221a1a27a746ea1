/*
 * Reads named functions, closures, arrow functions and their parameters into closure nodes. Both
 * readers work between beginFunction() and endFunction(), which have to be paired: the first makes
 * the new function current and puts the loop count aside, the second restores both. parameters()
 * adds to whichever function is current.
 */
#include "hscript/reader/syntax_reader.h"

namespace hscript {

Node* SyntaxReader::closure(Name called) {
    int line = previous().line;
    // Settled before beginFunction() makes another function the current one.
    bool isLocal = !isTopLevel() && !called.view().empty();
    FunctionSyntax* made = beginFunction(called);
    {
        Scope scope(*this);
        if (isLocal) made->self = declare(called);
        if (now().is("<")) typeParameters();
        parameters();
        optionalType();
        made->body = body();
    }
    return endFunction(made, line);
}

Node* SyntaxReader::arrowFunction() {
    int line = now().line;
    FunctionSyntax* made = beginFunction("");
    {
        Scope scope(*this);
        if (now().is("(")) parameters();
        else made->parameters.push_back({declare(name())});
        expect("->");
        Node* value = body();
        made->body = node(Syntax::Return, {value}, value->line);
    }
    return endFunction(made, line);
}

FunctionSyntax* SyntaxReader::beginFunction(Name called) {
    // Nested functions are added while this pointer is held, so the container must not move its
    // elements.
    FunctionSyntax* made = &tree.functions.emplace_back();
    made->name = called;
    made->outer = function;
    function = made;
    // Counts from zero, since a loop around a closure is not a loop of its body.
    outerLoops.push_back(std::exchange(loops, 0));
    return made;
}

Node* SyntaxReader::endFunction(FunctionSyntax* made, int line) {
    function = made->outer;
    loops = outerLoops.back();
    outerLoops.pop_back();
    Node* result = node(Syntax::Closure, {}, line);
    result->function = made;
    result->depth = made->body->depth + 1;
    return result;
}

void SyntaxReader::parameters() {
    expect("(");
    listUntil(")", [&] {
        if (function->hasRest) fail("Nothing can follow the parameter that takes the rest");
        metadata();
        function->hasRest = accept("...");
        accept("?");
        Name called = name();
        optionalType();
        Node* initial = accept("=") ? expression() : nullptr;
        function->parameters.push_back({declare(called), initial});
    });
}

} // namespace hscript
