/*
 * Reads a script as a row of statements up to the end token and hands over the finished tree. Each
 * statement is recognised by its first word, often together with the token behind it, and adds its
 * nodes to the list of the caller; what fits no declaration is read as an expression. Variables
 * and functions share one path that makes a global at the top level and a local elsewhere.
 */
#include "hscript/reader.h"
#include "hscript/reader/syntax_reader.h"

namespace hscript {

// Meaningful in a class only; in front of a function or variable of a script they change nothing.
static constexpr std::string_view MODIFIERS[] = {"public", "private", "static",
                                                 "inline", "dynamic", "extern"};
static constexpr std::string_view DECLARATIONS[] = {"class", "interface", "enum", "abstract"};

Tree SyntaxReader::read() {
    // The script itself is the first function of the tree and the one in hand until another
    // begins.
    tree.program = function = &tree.functions.emplace_back();
    std::vector<Node*> statements;
    while (now().kind != Token::Kind::End) statement(statements);
    tree.program->body = node(Syntax::Block, std::move(statements));
    // The tree is moved out, so a reader is good for one call; readSyntax makes a new one for each
    // source.
    return std::move(tree);
}

// Can add no node, as for ";" or a typedef, or several: `var a, b` adds two.
void SyntaxReader::statement(std::vector<Node*>& out) {
    Level level(*this);
    metadata();
    if (accept(";")) return;
    // The word counts as a declaration only with a name behind it, so `enum = 3` can still use it
    // as a name.
    if (ahead().kind == Token::Kind::Name && isOneOf(DECLARATIONS, now().text))
        fail("A script can't declare a " + std::string(now().text));
    while (ahead().kind == Token::Kind::Name && isOneOf(MODIFIERS, now().text)) {
        if (now().text == "static" && !isTopLevel()) fail("A local can't be static in a script");
        take();
    }

    if (now().isWord("var") || now().isWord("final")) declarations(out);
    else if (now().isWord("function") && ahead().kind == Token::Kind::Name) out.push_back(namedFunction());
    else if (now().isWord("import")) out.push_back(import());
    else if (now().isWord("using")) out.push_back(usingClass());
    else if (now().isWord("package")) packageName();
    else if (now().isWord("typedef") && ahead().kind == Token::Kind::Name) typeDefinition();
    else if (Node* compound = compoundExpression()) out.push_back(compound);
    else out.push_back(element());
    endStatement();
}

void SyntaxReader::endStatement() {
    // A "}" on either side ends a statement too: `{ a(); b() }` needs no ";" after b().
    if (accept(";") || previous().is("}") || now().is("}") || now().kind == Token::Kind::End) return;
    // The line is that of the token before, since the next one may stand much further down.
    throw SyntaxError{"Missing \";\"", previous().line};
}

void SyntaxReader::declarations(std::vector<Node*>& out) {
    take();
    do {
        Name called = name();
        std::vector<Name> type = optionalType();
        Node* initial = accept("=") ? expression() : nullptr;
        // An empty list is also how an empty map is written.
        bool isMap = !type.empty() && type.back().view() == "Map";
        // listOrMap sees no "=>" in `[]` and makes a list; the declared type is the only hint that
        // a map is meant.
        if (isMap && initial && initial->kind == Syntax::List && initial->parts.empty())
            initial->kind = Syntax::MapLiteral;
        // Added after its value has been read, so in a block the value of `var x = x` refers to an
        // x from further out.
        out.push_back(declaration(called, initial));
    } while (accept(","));
}

Node* SyntaxReader::declaration(Name called, Node* initial) {
    if (isTopLevel()) {
        // A global without a value gets a null constant, while a local keeps an empty part.
        Node* made = node(Syntax::DeclareGlobal, {initial ? initial : constant(nullptr)});
        made->name = called;
        return made;
    }
    Node* made = node(Syntax::Declare, {initial});
    made->variable = declare(called);
    return made;
}

Node* SyntaxReader::namedFunction() {
    take();
    int line = now().line;
    Name called = name();
    // The closure is read first, so the variable made by declaration is not yet visible within the
    // body.
    Node* made = declaration(called, closure(called));
    // The node is made after the whole body, so the line of the name has to be put in by hand.
    made->line = line;
    made->flag = true;
    return made;
}

Node* SyntaxReader::import() {
    take();
    Node* made = node(Syntax::Import);
    for (;;) {
        if (accept("*")) made->flag = true;
        else if (now().kind == Token::Kind::Name) made->names.push_back(take().text);
        else unexpected("a name");
        if (made->flag || !accept(".")) break;
    }
    if (made->names.empty()) unexpected();
    // `import a.b as c` is known as c, `import a.b` as b. With `import a.b.*` the names are a and
    // b, and the flag stands for the star.
    made->name = acceptWord("as") || acceptWord("in") ? name() : made->names.back();
    return made;
}

Node* SyntaxReader::usingClass() {
    take();
    Node* made = node(Syntax::Using);
    made->names = dottedPath();
    return made;
}

void SyntaxReader::packageName() {
    take();
    if (now().kind == Token::Kind::Name) dottedPath();
}

// The type is read to get past it and check its form; no node comes of it.
void SyntaxReader::typeDefinition() {
    if (!options.allowTypes) fail("Types are not allowed here");
    take();
    name();
    if (now().is("<")) typeParameters();
    expect("=");
    type();
}

Node* SyntaxReader::block() {
    Scope scope(*this);
    expect("{");
    std::vector<Node*> statements;
    while (!accept("}")) {
        // Without this check a block that is never closed would loop at the end token.
        if (now().kind == Token::Kind::End) unexpected("\"}\"");
        statement(statements);
    }
    return node(Syntax::Block, std::move(statements));
}

Tree readSyntax(std::string_view source, const ReaderOptions& options) {
    return SyntaxReader(source, options).read();
}

} // namespace hscript
