#pragma once

#include "hscript/reader/tree_builder.h"

namespace hscript {

struct BinaryOperator;

// Reads a source from its first token to its last. Each file of this folder holds one part of the language.
class SyntaxReader : TreeBuilder {
  public:
    SyntaxReader(std::string_view source, const ReaderOptions& options) : TreeBuilder(source, options) {}
    Tree read();

  private:
    // ---- statements.cpp ----

    void statement(std::vector<Node*>& out);
    void endStatement();
    void declarations(std::vector<Node*>& out);
    Node* declaration(Name called, Node* initial);
    Node* namedFunction();
    Node* import();
    Node* usingClass();
    void packageName();
    void typeDefinition();
    Node* block();

    // ---- branches.cpp ----

    // What ends with a body, so that no operator follows: `if (a) {} -b;` are two statements. Null when there
    // is none.
    Node* compoundExpression();
    Node* condition();
    Node* body();
    Node* element();
    Node* ifElse();
    Node* loopBody();
    Node* whileLoop();
    Node* doWhileLoop();
    Node* forLoop();
    Node* tryCatch();

    // ---- patterns.cpp ----

    Node* switchCase();
    Node* oneCase();
    Node* pattern();
    Node* onePattern();
    Node* recordPattern();
    Node* valuePattern();
    std::vector<Node*> patternsUntil(std::string_view end);
    Node* capture(Syntax kind, Name called);
    Variable* nameOfThisCase(Name called) const;

    // ---- functions.cpp ----

    Node* closure(Name called);
    Node* arrowFunction();
    FunctionSyntax* beginFunction(Name called);
    Node* endFunction(FunctionSyntax* made, int line);
    void parameters();

    // ---- operators.cpp ----

    Node* expression();
    Node* binary(int weakest);
    Node* joined(Syntax kind, Node* left, Node* right, int line);
    Node* unary();
    Node* increment(Node* target, int amount, bool givesOld, int line);
    Node* assignment(Node* target, Syntax operation, int line);
    Node* extension(Node* target, Node* value, int line);
    const BinaryOperator* binaryOperator(size_t& length) const;
    bool acceptUpdate(std::string_view symbol);
    size_t closeBrackets() const;

    // ---- values.cpp ----

    Node* primary();
    Node* member(Node* object, Name called, Syntax kind, int line);
    void arguments(std::vector<Node*>& out);
    Node* simple();
    Node* inBrackets();
    Node* word();
    Node* newObject(int line);
    Node* castTo(int line);

    // ---- literals.cpp ----

    bool startsRecord() const { return now().is("{") && isFieldName(ahead()) && ahead(2).is(":"); }
    Node* record();
    Node* listOrMap();
    Node* comprehension(int line);
    Node* collecting(Node* body, bool& isMap);

    size_t patternNames = 0; // where the names of the case in hand begin in `visible`
    int outerPatterns = 0, comprehensions = 0, loops = 0; // around the place in hand
    std::vector<int> outerLoops;                          // around each outer function
};

} // namespace hscript
