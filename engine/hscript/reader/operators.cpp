/*
 * Reads expressions by the strength of their operators and folds those whose operands are
 * constants. An expression starts at the weakest binary level, which goes down through the prefix
 * operators to single values, and then looks for "?" or an assignment behind what it has read. An
 * assignment checks its target before it reads its value. Since the lexer leaves each ">" alone,
 * the operators that begin with it are put together here from tokens that touch.
 */
#include "hscript/operators.h"
#include "hscript/reader/syntax_reader.h"

namespace hscript {

struct BinaryOperator {
    std::string_view symbol;
    int strength;
    Syntax kind;
};
// A higher strength binds tighter: `a * b % c` is `a * (b % c)`, since 9 is above 8. Equal
// strengths group from the left, so `a | b & c` is `(a | b) & c`.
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
static constexpr int WEAKEST = 1, TYPE_TEST = 4;

// What can stand left of an assignment.
static Node* place(Node* target, int line) {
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

Node* SyntaxReader::expression() {
    Level level(*this);
    Node* left = binary(WEAKEST);
    int line = now().line;
    if (accept("?")) {
        Node* then = expression();
        expect(":");
        return node(Syntax::If, {left, then, expression()}, line);
    }
    // The value is read by expression() again, so `a = b = c` groups from the right.
    if (accept("=")) return assignment(left, Syntax::Assign, line);
    if (accept("\?\?=")) return assignment(left, Syntax::UpdateMissing, line);
    for (const BinaryOperator& each : BINARY)
        if (each.strength > TYPE_TEST && acceptUpdate(each.symbol)) return assignment(left, each.kind, line);
    return left;
}

// Takes operators as long as they are at least as strong as `weakest`. In `1 - 2 - 3` the right
// side of the first "-" is read with 8, so it stops before the second "-" (7), which then joins `1
// - 2` with 3. In `1 + 2 * 3` the "*" (8) is strong enough to stay on the right side.
Node* SyntaxReader::binary(int weakest) {
    Node* left = unary();
    for (;;) {
        int line = now().line;
        // "is" binds like a comparison but has a type path on its right, not an operand, so it
        // can't go through the table.
        if (now().isWord("is") && weakest <= TYPE_TEST) {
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
        Node* right = binary(isRightFirst ? found->strength : found->strength + 1);
        left = joined(found->kind, left, right, line);
    }
}

Node* SyntaxReader::joined(Syntax kind, Node* left, Node* right, int line) {
    Node* made = node(kind, {left, right}, line);
    if (left->kind != Syntax::Constant || right->kind != Syntax::Constant) return made;
    // Two constants become one while reading. If calculate gives no value, the operator stays in
    // the tree and is left for later.
    std::optional<Value> known = calculate(kind, left->value, right->value);
    if (!known) return made;
    made->kind = Syntax::Constant;
    made->value = *known;
    // The node is reused as a constant, so it must lose its operands and the depth they gave it.
    made->parts.clear();
    made->depth = 0;
    return made;
}

// Only looks, and puts the number of tokens into `length`; the caller moves on once it knows that
// the operator is strong enough.
const BinaryOperator* SyntaxReader::binaryOperator(size_t& length) const {
    length = 1;
    std::string_view symbol = now().text;
    if (now().kind != Token::Kind::Symbol) return nullptr;
    if (symbol == ">") {
        // `a >> b` gives length 2 and ">>". `a >= b` has one bracket and a touching "=", so it
        // gives length 2 and ">=". `a >>= b` gives null, which ends the operand and leaves the
        // tokens to acceptUpdate.
        length = closeBrackets();
        bool thenEqual = ahead(length).is("=") && ahead(length).touchesPrevious;
        if (thenEqual && length > 1) return nullptr; // an assignment
        if (thenEqual) ++length;
        symbol = thenEqual ? ">=" : std::string_view(">>>").substr(0, length);
    }
    for (const BinaryOperator& each : BINARY)
        if (each.symbol == symbol) return &each;
    return nullptr;
}

Node* SyntaxReader::unary() {
    Level level(*this);
    int line = now().line;
    if (accept("!")) return node(Syntax::Not, {unary()}, line);
    if (accept("~")) return node(Syntax::Complement, {unary()}, line);
    if (accept("++")) return increment(unary(), 1, false, line);
    if (accept("--")) return increment(unary(), -1, false, line);
    if (accept("-")) {
        Node* operand = unary();
        // A negated number becomes a constant itself, so that joined can go on folding with it.
        if (operand->kind != Syntax::Constant || !operand->value.isNumber())
            return node(Syntax::Negate, {operand}, line);
        return constant(negate(operand->value));
    }
    return primary();
}

Node* SyntaxReader::increment(Node* target, int amount, bool givesOld, int line) {
    // A chain is no place to assign to, but its inner part may be. The step moves inside, and a
    // new chain goes around the whole.
    if (target->kind == Syntax::Chain)
        return node(Syntax::Chain, {increment(target->parts[0], amount, givesOld, line)}, line);
    target = place(target, line);
    Node* made = node(Syntax::Increment, {target, constant(amount)}, line);
    made->flag = givesOld;
    made->assignsLocal |= target->kind == Syntax::Local;
    return made;
}

Node* SyntaxReader::assignment(Node* target, Syntax operation, int line) {
    if (target->kind == Syntax::Chain)
        return node(Syntax::Chain, {assignment(target->parts[0], operation, line)}, line);
    target = place(target, line);
    Node* value = expression();
    Node* made = nullptr;
    if (target->kind == Syntax::Local || target->kind == Syntax::Global) {
        // Only variables get Extend; `object.text += a` becomes an Update that keeps Add as its
        // operation.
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

// `text = text + a + b` adds to the text in its place, like `text += a`: see Syntax::Extend.
Node* SyntaxReader::extension(Node* target, Node* value, int line) {
    std::vector<Node*> operands;
    Node* first = value;
    // `text + a + b` is a sum whose left part is `text + a`. Going down the left side collects b,
    // then a, and stops at `text`; with the target added and the order reversed, the parts are
    // text, a, b.
    for (; first->kind == Syntax::Add; first = first->parts[0]) operands.push_back(first->parts[1]);
    bool isSame =
        first->kind == target->kind && first->variable == target->variable && first->name == target->name;
    // `text = a + text` starts with something else and `text = text` adds nothing, so both stay
    // plain assignments.
    if (!isSame || operands.empty()) return nullptr;
    operands.push_back(target);
    std::reverse(operands.begin(), operands.end());
    return node(Syntax::Extend, std::move(operands), line);
}

// "+=" is one token, ">>=" is three.
bool SyntaxReader::acceptUpdate(std::string_view symbol) {
    const Token& token = now();
    if (token.kind != Token::Kind::Symbol) return false;
    if (token.text != ">") {
        bool fits = token.text.size() == symbol.size() + 1 && token.text.starts_with(symbol) &&
                    token.text.back() == '=';
        return fits && (take(), true);
    }
    size_t length = closeBrackets();
    // The count must match exactly, so ">>>=" is never taken for ">>" with something behind it. A
    // single ">" with "=" is a comparison, not an update.
    if (symbol != std::string_view(">>>").substr(0, length) || length < 2) return false;
    if (!ahead(length).is("=") || !ahead(length).touchesPrevious) return false;
    position += length + 1;
    return true;
}

size_t SyntaxReader::closeBrackets() const { // how many ">" stand together here, up to 3
    size_t length = 1;
    while (length < 3 && ahead(length).is(">") && ahead(length).touchesPrevious) ++length;
    return length;
}

} // namespace hscript
