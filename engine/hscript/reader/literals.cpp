/*
 * Turns the literals in braces and square brackets into syntax nodes. A record keeps its field
 * names and its values in two lists of the same order. A square bracket first tells a loop from
 * plain elements; for a loop, the finished tree is walked once more to find where a turn hands
 * over its value.
 */
#include "hscript/reader/syntax_reader.h"

namespace hscript {

Node* SyntaxReader::record() {
    int line = now().line;
    expect("{");
    std::vector<Name> names;
    std::vector<Node*> values;
    listUntil("}", [&] {
        names.push_back(fieldName());
        expect(":");
        values.push_back(expression());
    });
    Node* made = node(Syntax::Record, std::move(values), line);
    made->names = std::move(names);
    return made;
}

Node* SyntaxReader::listOrMap() {
    int line = take().line;
    if (now().isWord("for") || now().isWord("while") || now().isWord("do")) return comprehension(line);
    std::vector<Node*> parts;
    bool isMap = false;
    listUntil("]", [&] {
        parts.push_back(expression());
        // The first element decides for the rest: in `[1 => 2, 3 => 4]` the "=>" after 1 makes a
        // map with the parts 1, 2, 3, 4. An empty `[]` stays a list.
        if (parts.size() == 1) isMap = now().is("=>");
        if (!isMap) return;
        expect("=>");
        parts.push_back(expression());
    });
    return node(isMap ? Syntax::MapLiteral : Syntax::List, std::move(parts), line);
}

// [for (i in 0...5) i * i]: the value of the innermost body is added on each turn.
Node* SyntaxReader::comprehension(int line) {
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

Node* SyntaxReader::collecting(Node* body, bool& isMap) {
    std::vector<Node*>& parts = body->parts;
    switch (body->kind) {
    case Syntax::ForRange:
    case Syntax::ForEach:
    case Syntax::While: parts.back() = collecting(parts.back(), isMap); break;
    case Syntax::DoWhile: parts[0] = collecting(parts[0], isMap); break;
    case Syntax::Block:
        if (!parts.empty()) parts.back() = collecting(parts.back(), isMap);
        break;
    case Syntax::If:
        parts[1] = collecting(parts[1], isMap);
        // Without an else this part is null and can't be walked into.
        if (parts[2]) parts[2] = collecting(parts[2], isMap);
        break;
    // A Yield that is already there makes the whole comprehension a map. A plain value is wrapped
    // below and leaves isMap as it is.
    case Syntax::Yield: isMap = true; break;
    case Syntax::Break:
    case Syntax::Continue: break;
    default: return node(Syntax::Yield, {body}, body->line);
    }
    return body;
}

} // namespace hscript
