/*
 * Puts nodes and variables into the lists of a Tree, deques whose elements keep their addresses as
 * more are added, so plain pointers can link them. Names are resolved while reading: declare()
 * adds to `visible`, a Scope cuts it back, and nameNode() asks findVariable() before it falls back
 * to a global or a class path. Using a local of an outer function also records the capture, which
 * relies on `function` being up to date.
 */
#pragma once

#include "hscript/reader/token_reader.h"

#include <cctype>

namespace hscript {

// Makes the nodes of the tree, and knows which names are locals at the place that is being read.
class TreeBuilder : protected TokenReader {
  protected:
    using TokenReader::TokenReader;

    Node* node(Syntax kind, std::vector<Node*> parts = {}, int line = 0) {
        Node& made = tree.nodes.emplace_back();
        made.kind = kind;
        made.line = line ? line : previous().line;
        for (const Node* part : parts) {
            // An optional part may be null. It keeps its place in `parts` but counts for neither
            // depth nor assignments.
            if (!part) continue;
            made.depth = std::max(made.depth, part->depth + 1);
            made.assignsLocal |= part->assignsLocal;
        }
        // Checked here as well as in Level, because loops such as the one in primary() make deep
        // trees without deep reading: every member in a.b.c puts one more node on top.
        if (made.depth > DEEPEST) throw SyntaxError{"The code is nested too deeply", made.line};
        made.parts = std::move(parts);
        return &made;
    }
    Node* constant(Value value) {
        Node* made = node(Syntax::Constant);
        made->value = std::move(value);
        return made;
    }

    struct Scope { // locals end with it
        explicit Scope(TreeBuilder& reader) : reader(reader), visible(reader.visible.size()) {
            ++reader.scopes;
        }
        ~Scope() {
            // Cuts off what was declared since the constructor. The variables themselves stay in
            // the tree, where nodes may still point to them.
            reader.visible.resize(visible);
            --reader.scopes;
        }
        TreeBuilder& reader;
        size_t visible;
    };
    bool isTopLevel() const { return function == tree.program && scopes == 0; }

    Variable* newVariable(Name name) { return &tree.variables.emplace_back(Variable{name, function}); }
    Variable* declare(Name name) { return visible.emplace_back(newVariable(name)); }

    Variable* findVariable(Name name) const {
        // From the back, so that an inner local hides an outer one of the same name.
        for (size_t i = visible.size(); i-- > 0;)
            if (visible[i]->name == name) return visible[i];
        return nullptr;
    }

    Node* variableNode(Variable* variable) {
        variable->isUsed = true;
        // Climbs from the function being read to the owner, which has to be that function or one
        // around it. If A owns x and C, inside B inside A, uses it, both C and B list x as
        // captured, and A doesn't.
        for (FunctionSyntax* user = function; user != variable->owner; user = user->outer) {
            variable->isShared = true;
            if (std::find(user->captured.begin(), user->captured.end(), variable) == user->captured.end())
                user->captured.push_back(variable);
        }
        Node* made = node(Syntax::Local);
        made->variable = variable;
        return made;
    }

    Node* named(Syntax kind, std::vector<Node*> parts, Name name) {
        Node* made = node(kind, std::move(parts));
        made->name = name;
        return made;
    }

    Node* nameNode(Name name) {
        // Locals go first: with a local `haxe` in sight, haxe.Json is just a field of it.
        if (Variable* variable = findVariable(name)) return variableNode(variable);
        Node* made = named(Syntax::Global, {}, name);
        size_t length = restOfClassName(name);
        if (!length) return made;
        std::string path(name.view());
        // Every round takes a dot and a name. For haxe.ds.StringMap the length is 4, which makes
        // the fields ds and StringMap on top of the global haxe; a member behind the class is left
        // to primary().
        for (size_t end = position + length; position < end;) {
            expect(".");
            path += "." + std::string(now().text);
            made = named(Syntax::Field, {made}, take().text);
        }
        made = named(Syntax::QualifiedName, {made}, name);
        made->value = String(path);
        return made;
    }

    // haxe.Json: a package begins with a small letter, the class in it with a capital. 0 for any other name.
    size_t restOfClassName(Name first) const {
        // isupper() is undefined for negative values other than EOF, which a plain char can hold;
        // hence the cast.
        if (std::isupper((unsigned char)first.view()[0])) return 0;
        // The first name is already taken, so ahead(0) is the dot behind it. In haxe.Json the
        // capital is found at i = 0, and 2 tokens are left to take.
        for (size_t i = 0; ahead(i).is(".") && ahead(i + 1).kind == Token::Kind::Name; i += 2)
            if (std::isupper((unsigned char)ahead(i + 1).text[0])) return i + 2;
        return 0;
    }

    Tree tree;
    FunctionSyntax* function = nullptr; // the one that is being read
    std::vector<Variable*> visible;     // inner ones last

  private:
    int scopes = 0;
};

} // namespace hscript
