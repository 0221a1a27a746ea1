/*
 * Compiles the nodes that write to a local, a global, a field or an index. The general path goes
 * through `place`, which evaluates the object and index of the target once, then `load`, an
 * operation in a register and `store`, so that reading and writing meet the same target without
 * repeating side effects. Plain locals mostly skip this path and are changed in their own
 * register. Where a later part assigns a local, an earlier operand is copied first, to keep
 * evaluation from left to right.
 */
#include "hscript/compiler/function_compiler.h"

namespace hscript {

// Those whose last instruction alone writes the target, so that it can be a local which they read.
static bool writesLast(const Node* node) {
    return findOperator(ARITHMETIC, node->kind) || node->kind == Syntax::Constant ||
           node->kind == Syntax::Field || node->kind == Syntax::Index || node->kind == Syntax::Negate;
}

// Plain locals take the short way: `x = x + y` becomes one Add that reads and writes the register
// of x, as arithmetic writes its target last. Other values are computed elsewhere first, because
// they might overwrite x before they have read it.
void FunctionCompiler::assign(const Node* node, int target) {
    const Node *to = node->parts[0], *value = node->parts[1];
    if (isRegister(to) && writesLast(value)) {
        evaluate(value, placeOf(to->variable));
        return move(target, placeOf(to->variable));
    }
    Place where = place(to, value);
    bool wantsResult = target != NOWHERE;
    // A wanted result needs a register of its own: `store` may replace its content by what a
    // setter gave, and `operand` could have returned the register of a local, which would then
    // change too.
    int result = wantsResult ? reserve() : NOWHERE;
    if (wantsResult) evaluate(value, result);
    else result = operand(value);
    store(where, result, wantsResult);
    move(target, result);
}

void FunctionCompiler::update(const Node* node, int target) {
    const SimpleOperator& found = *findOperator(ARITHMETIC, node->operation);
    const Node *to = node->parts[0], *value = node->parts[1];
    // The short way reads the variable after the value has been evaluated. In `x += (x = 5)` that
    // would be the new x, so such a node goes on below, where `load` copies the old one first.
    if (isRegister(to) && !value->assignsLocal) {
        int variable = placeOf(to->variable);
        emitWithOperand(found.op, variable, variable, value, found.hasConstantTwin);
        return move(target, variable);
    }
    Place where = place(to, value);
    int result = reserve();
    load(where, result);
    // `load` has set the line to that of the target; the operation belongs to the line of the
    // whole node.
    line = node->line;
    emitWithOperand(found.op, result, result, value, found.hasConstantTwin);
    store(where, result, target != NOWHERE);
    move(target, result);
}

void FunctionCompiler::updateMissing(const Node* node, int target) {
    Place where = place(node->parts[0], node->parts[1]);
    int result = reserve();
    load(where, result);
    Jumps known;
    // Anything but null skips both the right side and the store, so neither its side effects nor a
    // setter run. The register then still holds the loaded value, which is the result.
    jumpIf(Op::IfNull, false, result, 0, known);
    evaluate(node->parts[1], result);
    store(where, result, target != NOWHERE);
    landHere(known);
    move(target, result);
}

void FunctionCompiler::increment(const Node* node, int target) {
    const Node* to = node->parts[0];
    int amount = constant(node->parts[1]->value);
    if (isRegister(to)) {
        int variable = placeOf(to->variable);
        // With the flag the result is the value from before: for x = 5 and an amount of 1 the
        // target gets 5 and x becomes 6. Without it, the move after the addition gives 6.
        if (node->flag) move(target, variable);
        emit(Op::AddConstant, variable, variable, amount);
        if (!node->flag) move(target, variable);
        return;
    }
    Place where = place(to, nullptr);
    // Two registers, since the old value must outlive the addition when the flag asks for it. Only
    // without the flag can the result of a setter matter.
    int result = reserve(), changed = reserve();
    load(where, result);
    line = node->line;
    emit(Op::AddConstant, changed, result, amount);
    store(where, changed, !node->flag && target != NOWHERE);
    move(target, node->flag ? result : changed);
}

// All operands first, then one addition after the other on the target itself. So a text that is built up
// in a loop has one holder and grows in place.
void FunctionCompiler::extend(const Node* node, int target) {
    const Node* to = node->parts[0];
    Place where{to};
    bool mayChange =
        std::any_of(node->parts.begin() + 1, node->parts.end(), [](auto part) { return part->assignsLocal; });
    // Works directly on the register of a plain local, unless an operand assigns a local; then the
    // old value is copied first and written back at the end.
    int value = isRegister(to) && !mayChange ? placeOf(to->variable) : reserve();
    bool isItself = isRegister(to) && value == placeOf(to->variable);
    if (!isItself) load(where, value);
    std::vector<int> operands;
    for (size_t i = 1; i < node->parts.size(); ++i) {
        int place = operand(node->parts[i]);
        // An operand that is the target itself would grow with it. With s = "ab", adding "c" and
        // then s has to give "abcab"; without the copy the second addition would see "abc" and
        // give "abcabc". A single addition reads both sides before it writes and needs none.
        if (place == value && node->parts.size() > 2) move(place = reserve(), value); // before it changes
        operands.push_back(place);
    }
    line = node->line;
    for (int operand : operands) {
        if (isRegister(to)) emit(Op::Add, value, value, operand);
        else if (to->kind == Syntax::Local) emit(Op::ExtendBox, value, placeOf(to->variable), operand);
        else emit(Op::ExtendGlobal, value, global(to->name), operand);
    }
    if (isRegister(to)) move(placeOf(to->variable), value);
    move(target, value);
}

FunctionCompiler::Place FunctionCompiler::place(const Node* node, const Node* later) {
    switch (node->kind) {
    case Syntax::Field:
    case Syntax::SafeField: return {node, fieldOwner(node, later)};
    case Syntax::Index: {
        // The object has to survive the index as well as `later`, so whichever of the two assigns
        // a local is passed on. In `a[i] = (i = 2)` the index is copied too, and the old i is
        // used.
        int object = operandBefore(node->parts[0], later && later->assignsLocal ? later : node->parts[1]);
        return {node, object, operandBefore(node->parts[1], later)};
    }
    default: return {node};
    }
}

void FunctionCompiler::load(const Place& place, int target) {
    const Node* node = place.node;
    line = node->line;
    if (node->kind == Syntax::Index) emit(Op::GetIndex, target, place.object, place.index);
    else if (node->kind == Syntax::Local || node->kind == Syntax::Global) expression(node, target);
    else emit(Op::GetField, target, place.object, member(node->name));
}

// With `wantsResult` the register gets what a setter gave.
void FunctionCompiler::store(const Place& place, int value, bool wantsResult) {
    const Node* node = place.node;
    line = node->line;
    switch (node->kind) {
    case Syntax::Index: emit(Op::SetIndex, value, place.object, place.index); return;
    case Syntax::Global: emit(Op::SetGlobal, value, global(node->name)); return;
    case Syntax::Local:
        // The register of a shared local holds a box that closures hold as well. A Move would
        // replace the box, and they would no longer see the change.
        if (node->variable->isShared) emit(Op::SetBox, placeOf(node->variable), value);
        else move(placeOf(node->variable), value);
        return;
    default: emit(wantsResult ? Op::AssignField : Op::SetField, value, place.object, member(node->name));
    }
}

} // namespace hscript
