/*
 * Reads the text of a script into a syntax tree by recursive descent. read takes statements until
 * the end of the text; these lead to bodies, patterns and expressions, and an expression goes down
 * through binary, unary and primary. Names are tied to variables while reading, so the order of
 * declaring, reading and closing scopes decides what a name means. Functions, loops,
 * comprehensions and patterns keep shared state about what surrounds the place in hand, and
 * whoever changes it has to put it back. Operators between two constants are worked out on the
 * spot where calculate can do it.
 */
#include "hscript/operators.h"
#include "hscript/tree_builder.h"

namespace hscript {

struct BinaryOperator {
    std::string_view symbol;
    int strength;
    Syntax kind;
};
// A greater strength binds tighter, and equal ones group from the left, except for "\?\?". The
// three bit operators share one strength, unlike in C: 1 | 2 & 4 is (1 | 2) & 4, which gives 0.
static constexpr BinaryOperator BINARY[] = {
    {"%", 9, Syntax::Modulo},        {"*", 8, Syntax::Multiply},
    {"/", 8, Syntax::Divide},        {"+", 7, Syntax::Add},
    {"-", 7, Syntax::Subtract},      {"<<", 6, Syntax::ShiftLeft},
    {">>", 6, Syntax::ShiftRight},   {">>>", 6, Syntax::ShiftRightUnsigned},
    {"&", 5, Syntax::And},           {"|", 5, Syntax::Or},
    {"^", 5, Syntax::Xor},           {"==", 4, Syntax::Equal},
    {"!=", 4, Syntax::NotEqual},     {"<", 4, Syntax::Less},
    {"<=", 4, Syntax::LessEqual},    {">", 4, Syntax::Greater},
    {">=", 4, Syntax::GreaterEqual}, {"&&", 3, Syntax::BothTrue},
    {"||", 2, Syntax::EitherTrue},   {"\?\?", 1, Syntax::Coalesce},
};
// binary(WEAKEST) takes every operator of the table. TYPE_TEST is the strength of `is`, and only
// operators above it are tried as updates such as "+=". IN_PATTERN lies just above "|", so that
// binary leaves this one to pattern().
static constexpr int WEAKEST = 1, TYPE_TEST = 4, IN_PATTERN = 6; // a pattern has its own meaning for "|"

// Meaningful in a class only; in front of a function or variable of a script they change nothing.
static constexpr std::string_view MODIFIERS[] = {"public", "private", "static",
                                                 "inline", "dynamic", "extern"};
static constexpr std::string_view DECLARATIONS[] = {"class", "interface", "enum", "abstract"};

// Good for one text only, because read() moves the finished tree out.
class Reader : TreeBuilder {
  public:
    Reader(std::string_view source, const ReaderOptions& options) : TreeBuilder(source, options) {}

    Tree read() {
        // The script itself is the outermost function, so code outside of any other has one to
        // belong to. Pointers to the elements of tree.functions are kept while more are added, so
        // the container must not move them when it grows.
        tree.program = function = &tree.functions.emplace_back();
        std::vector<Node*> statements;
        while (now().kind != Token::Kind::End) statement(statements);
        tree.program->body = node(Syntax::Block, std::move(statements));
        return std::move(tree);
    }

  private:
    // ---- statements ----

    void statement(std::vector<Node*>& out) {
        Level level(*this);
        metadata();
        if (accept(";")) return;
        // Such a word declares something only with a name behind it, so `abstract = 1` is not
        // refused here.
        if (ahead().kind == Token::Kind::Name && isOneOf(DECLARATIONS, now().text))
            fail("A script can't declare a " + std::string(now().text));
        while (ahead().kind == Token::Kind::Name && isOneOf(MODIFIERS, now().text)) {
            if (now().text == "static" && !isTopLevel()) fail("A local can't be static in a script");
            take();
        }

        // declarations adds to `out` itself, since `var a, b` makes two nodes. `package` and
        // `typedef` add none.
        if (now().isWord("var") || now().isWord("final")) declarations(out);
        else if (now().isWord("function") && ahead().kind == Token::Kind::Name)
            out.push_back(namedFunction());
        else if (now().isWord("import")) out.push_back(import());
        else if (now().isWord("using")) out.push_back(usingClass());
        else if (now().isWord("package")) packageName();
        else if (now().isWord("typedef") && ahead().kind == Token::Kind::Name) typeDefinition();
        else if (Node* compound = compoundExpression()) out.push_back(compound);
        else out.push_back(element());
        endStatement();
    }

    void endStatement() {
        // No ";" is needed behind or before a "}" or at the end of the text. Otherwise the error
        // names the line of the last token read, since the next one may stand many lines below.
        if (accept(";") || previous().is("}") || now().is("}") || now().kind == Token::Kind::End) return;
        throw SyntaxError{"Missing \";\"", previous().line};
    }

    void declarations(std::vector<Node*>& out) {
        take();
        do {
            Name called = name();
            std::vector<Name> type = optionalType();
            // The initial value is read before the name is declared, so in `var a = a` the right
            // side can't mean the new local.
            Node* initial = accept("=") ? expression() : nullptr;
            // An empty list is also how an empty map is written.
            bool isMap = !type.empty() && type.back().view() == "Map";
            if (isMap && initial && initial->kind == Syntax::List && initial->parts.empty())
                initial->kind = Syntax::MapLiteral;
            out.push_back(declaration(called, initial));
        } while (accept(","));
    }

    Node* declaration(Name called, Node* initial) {
        if (isTopLevel()) {
            // Without a value a global gets the constant null, but a local gets an empty part,
            // which has to be tested for when a Declare node is used.
            Node* made = node(Syntax::DeclareGlobal, {initial ? initial : constant(nullptr)});
            made->name = called;
            return made;
        }
        Node* made = node(Syntax::Declare, {initial});
        made->variable = declare(called);
        return made;
    }

    Node* namedFunction() {
        take();
        int line = now().line;
        Name called = name();
        // The closure is read first, as an argument, and the name is declared after it. A local
        // function that calls itself therefore finds its name through `self`, which closure
        // declares inside of it.
        Node* made = declaration(called, closure(called));
        // The whole body has been read by now, so the line is set back to that of the name.
        made->line = line;
        made->flag = true;
        return made;
    }

    Node* import() {
        take();
        Node* made = node(Syntax::Import);
        for (;;) {
            if (accept("*")) made->flag = true;
            else if (now().kind == Token::Kind::Name) made->names.push_back(take().text);
            else unexpected("a name");
            if (made->flag || !accept(".")) break;
        }
        // `import *` gets here without a name, and back() below needs one. Without `as` or `in`
        // the script knows the type by the last part of its path: a.b.C becomes C.
        if (made->names.empty()) unexpected();
        made->name = acceptWord("as") || acceptWord("in") ? name() : made->names.back();
        return made;
    }
    Node* usingClass() {
        take();
        Node* made = node(Syntax::Using);
        made->names = dottedPath();
        return made;
    }
    void packageName() {
        take();
        if (now().kind == Token::Kind::Name) dottedPath();
    }
    // Only the form is checked. The definition is read to its end and leaves nothing in the tree.
    void typeDefinition() {
        if (!options.allowTypes) fail("Types are not allowed here");
        take();
        name();
        if (now().is("<")) typeParameters();
        expect("=");
        type();
    }

    // The body of a loop, a function or a branch: one statement without its ";".
    Node* body() {
        Level level(*this);
        Scope scope(*this);
        metadata();
        // `while (a);` has an empty block as its body. The ";" is not taken, so that it can still
        // end the statement around it.
        if (now().is(";")) return node(Syntax::Block);
        if (now().isWord("var") || now().isWord("final")) {
            std::vector<Node*> statements;
            declarations(statements);
            return node(Syntax::Block, std::move(statements));
        }
        if (Node* compound = compoundExpression()) return compound;
        return element();
    }

    // Within [for …] the value of a body may be `key => value`.
    Node* element() {
        Node* value = expression();
        // A Yield with two parts holds a key and its value. One with a single part is made by
        // collecting, for the elements of a list.
        return comprehensions && accept("=>") ? node(Syntax::Yield, {value, expression()}) : value;
    }

    Node* block() {
        Scope scope(*this);
        expect("{");
        std::vector<Node*> statements;
        while (!accept("}")) {
            if (now().kind == Token::Kind::End) unexpected("\"}\"");
            statement(statements);
        }
        return node(Syntax::Block, std::move(statements));
    }

    // Three tokens decide between a record and a block. `{}` does not count as a record here, so
    // it is an empty block as a statement or a body; primary makes the exception for values.
    bool startsRecord() const { return now().is("{") && isFieldName(ahead()) && ahead(2).is(":"); }

    // What ends with a body, so that no operator follows: `if (a) {} -b;` are two statements.
    Node* compoundExpression() {
        // A null result means that no token was taken, so the caller can go on and read an
        // expression from the same place.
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

    Node* condition() {
        expect("(");
        Node* made = expression();
        expect(")");
        return made;
    }

    Node* ifElse() {
        int line = take().line;
        Node* test = condition();
        Node* then = body();
        // The ";" in `if (a) b(); else c();` belongs to the branch. Without an `else` behind it,
        // it is left to end the whole statement.
        if (now().is(";") && ahead().isWord("else")) take();
        Node* otherwise = acceptWord("else") ? body() : nullptr;
        return node(Syntax::If, {test, then, otherwise}, line);
    }

    Node* loopBody() {
        // Counts only around the body, so a `break` within the condition of a loop is judged by
        // the loops outside of it.
        ++loops;
        Node* made = body();
        --loops;
        return made;
    }

    Node* whileLoop() {
        int line = take().line;
        Node* test = condition();
        return node(Syntax::While, {test, loopBody()}, line);
    }

    Node* doWhileLoop() {
        int line = take().line;
        Node* repeated = loopBody();
        // In `do a(); while (b)` the ";" still belongs to the body, which leaves it standing.
        accept(";");
        if (!acceptWord("while")) unexpected("\"while\"");
        return node(Syntax::DoWhile, {repeated, condition()}, line);
    }

    Node* forLoop() {
        int line = take().line;
        expect("(");
        Name first = name(), second;
        if (accept("=>")) second = name();
        if (!acceptWord("in")) unexpected("\"in\"");
        Node* from = expression();
        // No operator has the symbol "...", so the first expression stops in front of it and 0...n
        // falls into two.
        Node* end = accept("...") ? expression() : nullptr;
        expect(")");

        // Opened behind the range or list, so that the names of the loop can't be used there, and
        // before the body, which has to find them.
        Scope scope(*this);
        Variable* variable = declare(first);
        Variable* value = second ? declare(second) : nullptr;
        Node* made = end ? node(Syntax::ForRange, {from, end, loopBody()}, line)
                         : node(Syntax::ForEach, {from, loopBody()}, line);
        // Asked once both sides and the body have been read, so an error within them is reported
        // before this one.
        if (end && second) fail("A range has no keys");
        made->variable = variable;
        made->second = value;
        return made;
    }

    Node* tryCatch() {
        int line = take().line;
        std::vector<Node*> parts = {body()};
        if (now().is(";") && ahead().isWord("catch")) take();
        while (acceptWord("catch")) {
            expect("(");
            // Each handler has its own scope, so the caught variable ends with it and the next
            // `catch` may use the same name.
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
        // The first part is the guarded body and the handlers follow in their order, so a single
        // part means that there was none.
        if (parts.size() == 1) unexpected("\"catch\"");
        return node(Syntax::Try, std::move(parts), line);
    }

    // ---- switch ----

    Node* switchCase() {
        int line = take().line;
        // The round brackets of `switch (a)` are simply those of an expression, so they may be
        // left out.
        std::vector<Node*> parts = {expression()};
        expect("{");
        while (!accept("}")) parts.push_back(oneCase());
        return node(Syntax::Switch, std::move(parts), line);
    }

    Node* oneCase() {
        Level level(*this);
        Scope scope(*this);
        Node *tested = nullptr, *guard = nullptr;
        int line = now().line;
        if (acceptWord("case")) {
            // Names from here on in `visible` belong to the pattern of this case. A switch among
            // its statements may overwrite the number, as the pattern has been read by then.
            patternNames = visible.size();
            tested = pattern();
            while (accept(",")) tested = node(Syntax::AnyOf, {tested, pattern()});
            if (acceptWord("if")) guard = condition();
        } else if (!acceptWord("default")) {
            unexpected("\"case\"");
        }
        expect(":");
        std::vector<Node*> statements;
        // A case ends where the next one begins, without a `break`. The "}" stays for the loop in
        // switchCase, which ends with it.
        while (!now().isWord("case") && !now().isWord("default") && !now().is("}")) {
            if (now().kind == Token::Kind::End) unexpected("\"}\"");
            statement(statements);
        }
        // `tested` is null for `default`, and `guard` is null without an `if`.
        return node(Syntax::Case, {tested, guard, node(Syntax::Block, std::move(statements))}, line);
    }

    Node* pattern() {
        Node* made = onePattern();
        while (accept("|")) made = node(Syntax::AnyOf, {made, onePattern()});
        return made;
    }

    // The alternatives of one case give their parts the same names.
    Variable* nameOfThisCase(Name called) const {
        // The search begins at the names of this case, so a variable of the same name outside is
        // not taken over. In `case [a, 1] | [1, a]` both alternatives fill the same variable, and
        // the statements can use it whichever one fits.
        for (size_t i = patternNames; i < visible.size(); ++i)
            if (visible[i]->name == called) return visible[i];
        return nullptr;
    }
    Node* capture(Syntax kind, Name called) {
        Variable* variable = nameOfThisCase(called);
        Node* made = node(kind);
        made->name = called;
        made->variable = variable ? variable : declare(called);
        return made;
    }

    std::vector<Node*> patternsUntil(std::string_view end) {
        std::vector<Node*> patterns;
        // While this is above 0, onePattern takes a lone small name as a capture and not as a
        // possible constant.
        ++outerPatterns;
        listUntil(end, [&] { patterns.push_back(pattern()); });
        --outerPatterns;
        return patterns;
    }

    Node* onePattern() {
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
        // Reserved words, the three constants and the beginning of a path like FlxColor.RED are no
        // lone names and go on to valuePattern.
        bool isName = now().kind == Token::Kind::Name && !isOneOf(RESERVED, now().text) && !ahead().is(".") &&
                      now().text != "true" && now().text != "false" && now().text != "null";
        // The token behind the closing bracket tells a constructor with inner patterns from a call
        // such as `f(_) => 3`, whose result is to be matched.
        if (isName && ahead().is("(") && !tokens[size_t(ahead().closing) + 1].is("=>")) { // Duo(true)
            Name called = name();
            take();
            Node* made = node(Syntax::EnumValue, patternsUntil(")"));
            made->name = called;
            // Set for a constructor with brackets, to tell `Duo()` from the bare `Duo` below,
            // which has no inner patterns either.
            made->flag = true;
            return made;
        }
        if (isName && !ahead().is("(") && !ahead().is("=>")) {
            if (now().text == "_") return take(), node(Syntax::Anything);
            bool isCapital = std::isupper((unsigned char)now().text[0]);
            // A name captured earlier in the same case does not count as known, or the second
            // alternative would be compared with what the first one took.
            bool isKnown = findVariable(now().text) && !nameOfThisCase(now().text);
            if (!isKnown && isCapital) {
                Node* made = node(Syntax::EnumValue);
                made->name = name();
                return made;
            }
            // A lone name may be meant as a constant. One within a larger pattern takes that part of the
            // value, one with a condition the value that the condition is about.
            if (!isCapital && (outerPatterns || ahead().isWord("if"))) return capture(Syntax::Capture, name());
            // A small name that no variable has is left open: the node keeps the name as well as a
            // variable, so it can still become either. A known name is compared by its value
            // below.
            if (!isKnown) return capture(Syntax::NameOrCapture, name());
        }
        return valuePattern();
    }

    Node* recordPattern() {
        take();
        std::vector<Name> names;
        std::vector<Node*> patterns;
        ++outerPatterns;
        // Each turn adds one name and one pattern, so names[i] of the finished node always belongs
        // to parts[i].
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

    Node* valuePattern() { // 5, FlxColor.RED, or an expression that is given the value: _.length => 3
        // `_` has to be declared before the expression is read, though only the "=>" behind it
        // shows whether it was wanted. Without one the variable is taken out of sight again.
        Variable* subject = declare("_");
        Node* value = binary(IN_PATTERN);
        if (!accept("=>")) {
            visible.erase(std::find(visible.begin(), visible.end(), subject));
            return node(Syntax::Same, {value});
        }
        // The expression comes first and the pattern for its result second: `_.length => 3` keeps
        // `_.length` and 3.
        Node* made = node(Syntax::Extract, {value, onePattern()});
        made->variable = subject;
        return made;
    }

    // ---- functions ----

    Node* closure(Name called) {
        int line = previous().line;
        // Asked before beginFunction makes the new function the current one, as it is the place
        // around the function that counts.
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

    Node* arrowFunction() {
        int line = now().line;
        // Comes before the parameters, because they are added to whichever function is the current
        // one.
        FunctionSyntax* made = beginFunction("");
        {
            Scope scope(*this);
            if (now().is("(")) parameters();
            else made->parameters.push_back({declare(name())});
            expect("->");
            Node* value = body();
            // `x -> x * 2` has no `return` of its own, so its body is wrapped in one.
            made->body = node(Syntax::Return, {value}, value->line);
        }
        return endFunction(made, line);
    }

    FunctionSyntax* beginFunction(Name called) {
        FunctionSyntax* made = &tree.functions.emplace_back();
        made->name = called;
        made->outer = function;
        function = made;
        // Loops around a function don't count within it, so a `break` there can't leave a loop
        // outside. endFunction brings the number back, which is why both calls have to come in
        // pairs.
        outerLoops.push_back(std::exchange(loops, 0));
        return made;
    }
    Node* endFunction(FunctionSyntax* made, int line) {
        function = made->outer;
        loops = outerLoops.back();
        outerLoops.pop_back();
        Node* result = node(Syntax::Closure, {}, line);
        result->function = made;
        // The body hangs on the function and is no part of this node, so its depth is handed on
        // here.
        result->depth = made->body->depth + 1;
        return result;
    }

    void parameters() {
        expect("(");
        listUntil(")", [&] {
            // hasRest was set by the parameter before, so `(...rest, a)` fails when `a` is
            // reached.
            if (function->hasRest) fail("Nothing can follow the parameter that takes the rest");
            metadata();
            function->hasRest = accept("...");
            accept("?");
            Name called = name();
            optionalType();
            // Read before its own name is declared but after the earlier ones: in `(a, b = a)` the
            // default of `b` can use `a`.
            Node* initial = accept("=") ? expression() : nullptr;
            function->parameters.push_back({declare(called), initial});
        });
    }

    // ---- expressions ----

    Node* expression() {
        Level level(*this);
        Node* left = binary(WEAKEST);
        int line = now().line;
        if (accept("?")) {
            Node* then = expression();
            expect(":");
            // `a ? b : c` gives the same node as if and else. Both branches are whole expressions,
            // so a second "?" in the last one groups to the right.
            return node(Syntax::If, {left, then, expression()}, line);
        }
        if (accept("=")) return assignment(left, Syntax::Assign, line);
        if (accept("\?\?=")) return assignment(left, Syntax::UpdateMissing, line);
        for (const BinaryOperator& each : BINARY)
            if (each.strength > TYPE_TEST && acceptUpdate(each.symbol))
                return assignment(left, each.kind, line);
        return left;
    }

    // "+=" is one token, ">>=" is three.
    bool acceptUpdate(std::string_view symbol) {
        const Token& token = now();
        if (token.kind != Token::Kind::Symbol) return false;
        if (token.text != ">") {
            bool fits = token.text.size() == symbol.size() + 1 && token.text.starts_with(symbol) &&
                        token.text.back() == '=';
            return fits && (take(), true);
        }
        // The symbol must have exactly as many ">" as stand together, so ">>" does not fit the
        // beginning of ">>>=". For `a >>>= 1` the length is 3, and 4 tokens are passed. A length
        // of 1 is the comparison ">=".
        size_t length = closeBrackets();
        if (symbol != std::string_view(">>>").substr(0, length) || length < 2) return false;
        if (!ahead(length).is("=") || !ahead(length).touchesPrevious) return false;
        position += length + 1;
        return true;
    }
    size_t closeBrackets() const { // how many ">" stand together here, up to 3
        size_t length = 1;
        while (length < 3 && ahead(length).is(">") && ahead(length).touchesPrevious) ++length;
        return length;
    }

    Node* assignment(Node* target, Syntax operation, int line) {
        // The chain is taken off the target and put around the whole assignment, so that in `a?.b
        // = c` the storing stands inside of it.
        if (target->kind == Syntax::Chain)
            return node(Syntax::Chain, {assignment(target->parts[0], operation, line)}, line);
        target = place(target, line);
        Node* value = expression();
        Node* made = nullptr;
        // Only variables can use Extend. For a field or an element "+=" becomes an Update, which
        // keeps its operator in `operation`.
        if (target->kind == Syntax::Local || target->kind == Syntax::Global) {
            if (operation == Syntax::Add) made = node(Syntax::Extend, {target, value}, line);
            if (operation == Syntax::Assign) made = extension(target, value, line);
        }
        if (!made) {
            bool isUpdate = operation != Syntax::Assign && operation != Syntax::UpdateMissing;
            made = node(isUpdate ? Syntax::Update : operation, {target, value}, line);
            made->operation = operation;
        }
        made->assignsLocal |= target->kind == Syntax::Local;
        return made;
    }

    // What can stand left of an assignment.
    Node* place(Node* target, int line) const {
        switch (target->kind) {
        case Syntax::QualifiedName: return target->parts[0];
        case Syntax::Local:
        case Syntax::Global:
        case Syntax::Field:
        case Syntax::SafeField:
        case Syntax::Index: return target;
        default: throw SyntaxError{"This can't be assigned to", line};
        }
    }

    // `text = text + a + b` adds to the text in its place, like `text += a`: see Syntax::Extend.
    Node* extension(Node* target, Node* value, int line) {
        std::vector<Node*> operands;
        Node* first = value;
        // Sums nest to the left: `text + a + b` is (text + a) + b. The walk collects b and a and
        // ends at `text`; with the target added and the order reversed this gives text, a, b.
        for (; first->kind == Syntax::Add; first = first->parts[0]) operands.push_back(first->parts[1]);
        bool isSame =
            first->kind == target->kind && first->variable == target->variable && first->name == target->name;
        // `x = 1 + x` ends at the 1 and stays a plain assignment, because the order matters for
        // texts. `x = x` has nothing to add.
        if (!isSame || operands.empty()) return nullptr;
        operands.push_back(target);
        std::reverse(operands.begin(), operands.end());
        return node(Syntax::Extend, std::move(operands), line);
    }

    const BinaryOperator* binaryOperator(size_t& length) const {
        length = 1;
        std::string_view symbol = now().text;
        if (now().kind != Token::Kind::Symbol) return nullptr;
        if (symbol == ">") {
            length = closeBrackets();
            // ">=" comes as two tokens that touch, so its length becomes 2. With a space between
            // them the ">" stands alone.
            bool thenEqual = ahead(length).is("=") && ahead(length).touchesPrevious;
            if (thenEqual && length > 1) return nullptr; // an assignment
            if (thenEqual) ++length;
            symbol = thenEqual ? ">=" : std::string_view(">>>").substr(0, length);
        }
        for (const BinaryOperator& each : BINARY)
            if (each.symbol == symbol) return &each;
        return nullptr;
    }

    // Takes operators as long as they are at least as strong as `weakest`. In 1 + 2 * 3 the "+"
    // reads its right side with 8, which takes 2 * 3 whole. In a - b - c the first "-" also asks
    // for 8, so the second one is left to this loop and the result is (a - b) - c.
    Node* binary(int weakest) {
        Node* left = unary();
        for (;;) {
            int line = now().line;
            if (now().isWord("is") && weakest <= TYPE_TEST) {
                // Behind `is` stands the path of a type and no operand, so it is read here, and
                // the loop goes on: `a is B && c` tests the type first.
                take();
                left = node(Syntax::IsType, {left}, line);
                left->names = dottedPath();
                continue;
            }
            size_t length;
            const BinaryOperator* found = binaryOperator(length);
            if (!found || found->strength < weakest) return left;
            position += length;
            bool isRightFirst = found->kind == Syntax::Coalesce; // a ?? b ?? c
            // With its own strength the right side takes further operators of the same kind, which
            // makes a \?\? (b \?\? c).
            Node* right = binary(isRightFirst ? found->strength : found->strength + 1);
            left = joined(found->kind, left, right, line);
        }
    }

    Node* joined(Syntax kind, Node* left, Node* right, int line) {
        Node* made = node(kind, {left, right}, line);
        if (left->kind != Syntax::Constant || right->kind != Syntax::Constant) return made;
        // 2 * 3 becomes the constant 6, which may be folded again with its neighbour. Operators
        // for which calculate has no value, such as "%" and the comparisons, keep their two parts.
        std::optional<Value> known = calculate(kind, left->value, right->value);
        if (!known) return made;
        made->kind = Syntax::Constant;
        made->value = *known;
        made->parts.clear();
        made->depth = 0;
        return made;
    }

    Node* unary() {
        Level level(*this);
        int line = now().line;
        if (accept("!")) return node(Syntax::Not, {unary()}, line);
        if (accept("~")) return node(Syntax::Complement, {unary()}, line);
        if (accept("++")) return increment(unary(), 1, false, line);
        if (accept("--")) return increment(unary(), -1, false, line);
        if (accept("-")) {
            Node* operand = unary();
            if (operand->kind != Syntax::Constant || !operand->value.isNumber())
                return node(Syntax::Negate, {operand}, line);
            // `-5` is a constant and not a calculation, so joined can turn 2 * -5 into -10.
            return constant(negate(operand->value));
        }
        return primary();
    }

    Node* increment(Node* target, int amount, bool givesOld, int line) {
        if (target->kind == Syntax::Chain)
            return node(Syntax::Chain, {increment(target->parts[0], amount, givesOld, line)}, line);
        target = place(target, line);
        Node* made = node(Syntax::Increment, {target, constant(amount)}, line);
        // Tells `a++`, whose value is the old number, from `++a`, whose value is the new one.
        // Otherwise both give the same node.
        made->flag = givesOld;
        made->assignsLocal |= target->kind == Syntax::Local;
        return made;
    }

    // With what follows it: members, indices, calls.
    Node* primary() {
        if (now().isWord("function"))
            return take(), closure(now().kind == Token::Kind::Name ? name() : Name(""));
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
                line = now().line;
                made = member(made, take().text, stopsAtNull ? Syntax::SafeField : Syntax::Field, line);
            } else if (accept("[")) {
                made = node(Syntax::Index, {made, expression()}, line);
                expect("]");
            } else if (accept("(")) {
                std::vector<Node*> parts = {made};
                arguments(parts);
                // The called thing is the first part and the arguments follow. The line is that of
                // the called thing, even if the "(" stands further down.
                made = node(Syntax::Call, std::move(parts), made->line);
            } else if (accept("++")) {
                made = increment(made, 1, true, line);
            } else if (accept("--")) {
                made = increment(made, -1, true, line);
            } else {
                // One "?." is enough to wrap everything read so far: `a?.b.c` becomes a single
                // chain around both accesses, so the end of the chain lies behind `.c` and not
                // behind `.b`.
                return isSafe ? node(Syntax::Chain, {made}, line) : made;
            }
        }
    }

    Node* member(Node* object, Name called, Syntax kind, int line) {
        bool isCharacter =
            object->kind == Syntax::Constant && object->value.isText() && called.view() == "code";
        if (isCharacter) return constant(object->value.to<String>().charCodeAt(0)); // "a".code
        Node* made = node(kind, {object}, line);
        made->name = called;
        return made;
    }

    void arguments(std::vector<Node*>& out) { // behind the "("
        // `out` already holds the called thing for a Call and is empty for a New, so the arguments
        // are only ever added at its end.
        listUntil(")", [&] {
            if (now().is("...")) fail("A list can't be spread over arguments; use Reflect.callMethod");
            out.push_back(expression());
        });
    }

    Node* simple() {
        metadata();
        switch (now().kind) {
        case Token::Kind::Constant: return constant(take().value);
        case Token::Kind::Regex: {
            Array<> pieces = take().value.to<Array<>>();
            // A regex literal is read as if the script had written `new EReg` with the two pieces
            // as arguments.
            Node* made = node(Syntax::New, {constant(pieces[0]), constant(pieces[1])});
            made->names = {"EReg"};
            return made;
        }
        case Token::Kind::Name: return ahead().is("->") ? arrowFunction() : word();
        case Token::Kind::Symbol:
            if (now().is("(")) {
                // The token behind the closing bracket decides between the parameters of `(a, b)
                // -> a` and a plain `(a + b)`, so the inside is read only once. A `closing` of 0
                // stands for no partner.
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

    Node* inBrackets() { // (a + b), (a : Type)
        expect("(");
        Node* made = expression();
        // The type in `(a : Type)` is read and dropped; unlike `cast`, it leaves no node.
        optionalType();
        expect(")");
        return made;
    }

    Node* word() {
        int line = now().line;
        if (acceptWord("true")) return constant(true);
        if (acceptWord("false")) return constant(false);
        if (acceptWord("null")) return constant(nullptr);
        if (acceptWord("new")) return newObject(line);
        if (acceptWord("cast")) return castTo(line);
        // Passed over without effect, like the brackets around a value.
        if (acceptWord("untyped")) return expression();
        if (acceptWord("throw")) return node(Syntax::Throw, {expression()}, line);
        if (acceptWord("return")) {
            // None of these can begin a value, so the `return` has none. `else` is among them for
            // `if (a) return else b`.
            bool isBare = now().is(";") || now().is("}") || now().is(")") || now().kind == Token::Kind::End ||
                          now().isWord("else");
            return node(Syntax::Return, {isBare ? nullptr : expression()}, line);
        }
        if (now().isWord("break") || now().isWord("continue")) {
            if (!loops) fail("\"" + std::string(now().text) + "\" outside of a loop");
            return node(take().text == "break" ? Syntax::Break : Syntax::Continue);
        }
        return nameNode(name());
    }

    Node* newObject(int line) {
        std::vector<Name> path = dottedPath();
        if (now().is("<")) typeParameters();
        expect("(");
        std::vector<Node*> parts;
        arguments(parts);
        Node* made = node(Syntax::New, std::move(parts), line);
        made->names = std::move(path);
        return made;
    }

    Node* castTo(int line) {
        // `cast a` is the value itself and makes no node. With brackets a Cast node is made, whose
        // names stay empty when no type is given.
        if (!now().is("(")) return expression(); // unchecked
        take();
        Node* made = node(Syntax::Cast, {expression()}, line);
        if (accept(",")) made->names = type();
        expect(")");
        return made;
    }

    Node* listOrMap() {
        int line = take().line;
        if (now().isWord("for") || now().isWord("while") || now().isWord("do")) return comprehension(line);
        std::vector<Node*> parts;
        bool isMap = false;
        listUntil("]", [&] {
            parts.push_back(expression());
            // The first element decides for all: once it has a "=>", each further one must have it
            // too. Keys and values take turns, so [1 => 2, 3 => 4] gives the parts 1, 2, 3, 4, and
            // the size is 1 only behind the first key.
            if (parts.size() == 1) isMap = now().is("=>");
            if (!isMap) return;
            expect("=>");
            parts.push_back(expression());
        });
        return node(isMap ? Syntax::MapLiteral : Syntax::List, std::move(parts), line);
    }

    // [for (i in 0...5) i * i]: the value of the innermost body is added on each turn.
    Node* comprehension(int line) {
        // As long as this is above 0, element() accepts `key => value`. It is lowered again before
        // the "]", so the code behind is not affected.
        ++comprehensions;
        Node* loop = compoundExpression();
        --comprehensions;
        expect("]");
        bool isMap = false;
        loop = collecting(loop, isMap);
        Node* made = node(Syntax::Comprehension, {loop}, line);
        made->flag = isMap;
        return made;
    }

    // Follows the tree down to the values that a turn produces and wraps them in Yield. In [for (i
    // in 0...4) if (i % 2 == 0) i] it goes from the loop to the If and wraps `i`, so the list is
    // 0, 2. The result takes the place of `body` in its parent.
    Node* collecting(Node* body, bool& isMap) {
        std::vector<Node*>& parts = body->parts;
        switch (body->kind) {
        case Syntax::ForRange:
        case Syntax::ForEach:
        // The body is the last part of these loops, whatever their number of parts, but the first
        // part of a DoWhile.
        case Syntax::While: parts.back() = collecting(parts.back(), isMap); break;
        case Syntax::DoWhile: parts[0] = collecting(parts[0], isMap); break;
        case Syntax::Block:
            // Only the last statement of a block gives a value; those before it just run.
            if (!parts.empty()) parts.back() = collecting(parts.back(), isMap);
            break;
        case Syntax::If:
            parts[1] = collecting(parts[1], isMap);
            // Without an `else` a turn whose test fails adds nothing.
            if (parts[2]) parts[2] = collecting(parts[2], isMap);
            break;
        // Made by element() from `key => value`. A single one makes the whole comprehension a map.
        case Syntax::Yield: isMap = true; break;
        case Syntax::Break:
        case Syntax::Continue: break;
        default: return node(Syntax::Yield, {body}, body->line);
        }
        return body;
    }

    Node* record() {
        int line = now().line;
        expect("{");
        std::vector<Name> names;
        std::vector<Node*> values;
        // names[i] belongs to parts[i], as in a record pattern. `{}` gets here from primary and
        // leaves both lists empty.
        listUntil("}", [&] {
            names.push_back(fieldName());
            expect(":");
            values.push_back(expression());
        });
        Node* made = node(Syntax::Record, std::move(values), line);
        made->names = std::move(names);
        return made;
    }

    size_t patternNames = 0; // where the names of the case in hand begin in `visible`
    int outerPatterns = 0, comprehensions = 0, loops = 0; // around the place in hand
    std::vector<int> outerLoops;                          // around each outer function
};

// The source is only viewed and not copied on the way in, so it has to stay alive until this
// returns.
Tree readSyntax(std::string_view source, const ReaderOptions& options) {
    return Reader(source, options).read();
}

} // namespace hscript
